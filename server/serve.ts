// Serves one built game. The folder is listed once at the start, so no address can reach a file
// outside it, and a missing file is a plain 404, never the app page.
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import sirv from 'sirv';

export interface ServeOptions {
  folder: string;
  /** 0 takes any free port. */
  port: number;
  host?: string;
}

export interface RunningServer {
  origin: string;
  close(): Promise<void>;
}

const THIS_MACHINE = '127.0.0.1';
const HASHED_FOLDER = '/code/';
const CACHE = {
  hashed: 'public, max-age=31536000, immutable',
  // Pictures, models and sounds keep their names: used at once, checked behind the player's back.
  media: 'public, max-age=3600, stale-while-revalidate=604800',
  page: 'no-cache',
};
const MEDIA = /\.(webp|jpg|png|svg|glb|m4a|mp3)$/;

export async function serveGame({ folder, port, host = THIS_MACHINE }: ServeOptions): Promise<RunningServer> {
  const serveFile = sirv(folder, { etag: true, brotli: true, gzip: true, setHeaders });
  const server = createServer((request, response) => {
    if (request.method !== 'GET' && request.method !== 'HEAD') refuse(response, 405, 'Method not allowed');
    else if (!hasUsableRange(request)) refuse(response, 416, 'Range not satisfiable');
    else serveFile(request, response, () => refuse(response, 404, 'Not found'));
  });
  await new Promise<void>((resolve, reject) => server.once('error', reject).listen(port, host, resolve));
  const address = server.address();
  const boundPort = typeof address === 'object' && address ? address.port : port;
  return {
    origin: `http://${host === THIS_MACHINE ? 'localhost' : host}:${boundPort}`,
    close: () =>
      new Promise((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };
}

function setHeaders(response: ServerResponse, path: string): void {
  response.setHeader('Cache-Control', cacheRule(path));
  response.setHeader('X-Content-Type-Options', 'nosniff');
  if (path.endsWith('.m4a')) response.setHeader('Content-Type', 'audio/mp4');
}

function cacheRule(path: string): string {
  if (path.startsWith(HASHED_FOLDER)) return CACHE.hashed;
  return MEDIA.test(path) ? CACHE.media : CACHE.page;
}

/** A range that ends before it starts would throw inside the file stream and take the server down. */
function hasUsableRange({ headers }: IncomingMessage): boolean {
  if (headers.range === undefined) return true;
  const [, first, last] = /^bytes=(\d+)-(\d*)$/.exec(headers.range) ?? [];
  return first !== undefined && (last === '' || Number(last) >= Number(first));
}

function refuse(response: ServerResponse, status: number, reason: string): void {
  response.writeHead(status, { 'Content-Type': 'text/plain' }).end(reason);
}
