// Answers with the files of one built game. The folder is listed once at the start, so no address can reach a file
// outside it, and a missing file is a plain 404, never the app page.
import { readFileSync } from 'node:fs';
import { type FileHandle, open } from 'node:fs/promises';
import type { IncomingMessage, OutgoingHttpHeaders, ServerResponse } from 'node:http';
import { extname, join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { own } from '../src/game/core/own';
import { contentPolicy, inlineScriptsOf } from './content-policy';
import { filesBelow } from './files';

interface ByteRange {
  start: number;
  end: number;
}

const HASHED_FOLDER = 'code/';
/** Each page names its copy in the folder of its release. */
const LASTING_COPY = /name="mv-page" content="\/([^"]+)"/;
const CACHE = {
  hashed: 'public, max-age=31536000, immutable',
  // Pictures, models and sounds keep their names: used at once, checked behind the player's back.
  media: 'public, max-age=3600, stale-while-revalidate=604800',
  page: 'no-cache',
};
const MEDIA = /\.(webp|jpg|png|svg|glb|m4a|mp3)$/;
const ENCODINGS = [
  { name: 'br', ending: '.br' },
  { name: 'gzip', ending: '.gz' },
];
const TYPES = {
  '.html': 'text/html;charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.txt': 'text/plain',
  '.wasm': 'application/wasm',
  '.svg': 'image/svg+xml',
  '.webp': 'image/webp',
  '.jpg': 'image/jpeg',
  '.png': 'image/png',
  '.glb': 'model/gltf-binary',
  '.m4a': 'audio/mp4',
  '.mp3': 'audio/mpeg',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
};

export function staticFiles(
  folder: string,
): (request: IncomingMessage, response: ServerResponse) => Promise<void> {
  const files = new Set(filesBelow(folder).filter((path) => !/(^|\/)\.(?!well-known\/)/.test(path)));
  const pages = [...files].filter((path) => path.endsWith('.html'));
  const policyFor = contentPolicy(pages.flatMap((page) => inlineScriptsOf(join(folder, page))));
  // The next release may be built into this very folder while the server still gives this one.
  const lasting = new Map(pages.map((page) => [page, lastingCopyOf(join(folder, page))]));

  return async (request, response) => {
    if (request.method !== 'GET' && request.method !== 'HEAD')
      return refuse(response, 405, 'Method not allowed');
    const path = askedPath(request);
    if (!files.has(path)) return refuse(response, 404, 'Not found');
    const { range, host, 'accept-encoding': accepted = '' } = request.headers;
    const encoding = ENCODINGS.find(
      ({ name, ending }) => range === undefined && accepted.includes(name) && files.has(path + ending),
    );
    const copy = lasting.get(path);
    const stored = (copy && files.has(copy) ? copy : path) + (encoding?.ending ?? '');
    // A build that runs beside the server takes files away.
    const file = await open(join(folder, stored)).catch(() => null);
    if (!file) return refuse(response, 404, 'Not found');
    try {
      await send(request, response, file, {
        'Content-Type': own(TYPES, extname(path)) ?? 'application/octet-stream',
        'Cache-Control': cacheRule(path),
        'X-Content-Type-Options': 'nosniff',
        'Accept-Ranges': 'bytes',
        Vary: 'Accept-Encoding',
        ...(encoding && { 'Content-Encoding': encoding.name }),
        ...(/\.(html|js|svg)$/.test(path) && { 'Content-Security-Policy': policyFor(host) }),
      });
    } finally {
      await file.close();
    }
  };
}

export function refuse(response: ServerResponse, status: number, reason: string): void {
  response.writeHead(status, { 'Content-Type': 'text/plain' }).end(reason);
}

async function send(
  request: IncomingMessage,
  response: ServerResponse,
  file: FileHandle,
  headers: OutgoingHttpHeaders,
): Promise<void> {
  const { size, mtimeMs } = await file.stat();
  const tag = `W/"${size}-${Math.floor(mtimeMs)}"`;
  if (request.headers['if-none-match'] === tag) {
    response.writeHead(304, { ETag: tag, 'Cache-Control': headers['Cache-Control'] }).end();
    return;
  }
  const asked = request.headers.range;
  const range = asked === undefined ? { start: 0, end: size - 1 } : rangeWithin(asked, size);
  if (!range) {
    response.setHeader('Content-Range', `bytes */${size}`);
    return refuse(response, 416, 'Range not satisfiable');
  }
  response.writeHead(asked === undefined ? 200 : 206, {
    ...headers,
    ETag: tag,
    'Content-Length': range.end - range.start + 1,
    ...(asked !== undefined && { 'Content-Range': `bytes ${range.start}-${range.end}/${size}` }),
  });
  if (request.method === 'HEAD' || size === 0) response.end();
  else await pipeline(file.createReadStream(range), response);
}

/** One range in any of its three forms: "2-4", "2-" and "-5", the last five. */
function rangeWithin(header: string, size: number): ByteRange | null {
  const [, first = '', last = ''] = /^bytes=(\d*)-(\d*)$/.exec(header) ?? [];
  if (first === '' && last === '') return null;
  const start = first === '' ? Math.max(0, size - Number(last)) : Number(first);
  const end = first === '' || last === '' ? size - 1 : Math.min(size - 1, Number(last));
  return start <= end ? { start, end } : null;
}

function lastingCopyOf(page: string): string | undefined {
  return LASTING_COPY.exec(readFileSync(page, 'utf8'))?.[1];
}

function askedPath({ url = '/' }: IncomingMessage): string {
  try {
    const path = decodeURI(url.replace(/[?#].*/s, ''));
    return (path.endsWith('/') ? `${path}index.html` : path).slice(1);
  } catch {
    return '';
  }
}

function cacheRule(path: string): string {
  if (path.startsWith(HASHED_FOLDER)) return CACHE.hashed;
  return MEDIA.test(path) ? CACHE.media : CACHE.page;
}
