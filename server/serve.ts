// One HTTP server for the built game and its backend. No request and no failed read may end the process.
import { createServer } from 'node:http';
import { report } from '../src/game/core/report';
import { type RunningBackend, startBackend } from './backend';
import { answerInTurn } from './backend/guard/web';
import { answerBackendRequest, mountBackend } from './backend/mount';
import { type BackendSettings, throwawaySettings } from './backend/settings';
import { refuse, staticFiles } from './static-files';

interface ServeOptions {
  folder: string;
  /** 0 takes any free port. */
  port: number;
  host?: string;
  /** Without them the backend forgets everything at its end. */
  settings?: BackendSettings;
  now?: () => number;
}

export interface RunningServer {
  origin: string;
  backend: RunningBackend;
  close(): Promise<void>;
}

const THIS_MACHINE = '127.0.0.1';
/** After a restart all players come back within seconds. */
const WAITING_CONNECTIONS = 4096;

export async function serveGame(options: ServeOptions): Promise<RunningServer> {
  const { folder, port, host = THIS_MACHINE, settings = throwawaySettings() } = options;
  const serveFile = staticFiles(folder);
  const server = createServer((request, response) =>
    answerInTurn(backend.guard, settings.trustedProxies, request, response, () => {
      if (answerBackendRequest(request, response)) return;
      serveFile(request, response).catch(() =>
        response.headersSent ? response.destroy() : refuse(response, 500, 'Could not read the file'),
      );
    }),
  );
  const backend = await startBackend(settings, options.now);
  let unmount = () => {};
  const close = async () => {
    const closed = new Promise((resolve) => server.close(resolve));
    server.closeAllConnections();
    unmount();
    await Promise.all([closed, backend.close()]);
  };
  try {
    await new Promise<void>((resolve, reject) =>
      server.once('error', reject).listen(port, host, WAITING_CONNECTIONS, resolve),
    );
    server.on('error', (error) => report('server.accept', error));
    unmount = await mountBackend(server, backend);
  } catch (error) {
    await close();
    throw error;
  }
  const address = server.address();
  const boundPort = typeof address === 'object' && address ? address.port : port;
  const name = host.includes(':') ? `[${host}]` : host;
  return { origin: `http://${host === THIS_MACHINE ? 'localhost' : name}:${boundPort}`, backend, close };
}
