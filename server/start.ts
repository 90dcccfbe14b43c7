// `npm start`: builds if needed and serves the game with its backend. The README lists the settings.
import { networkInterfaces } from 'node:os';
import { messageOf } from '../src/game/core/report';
import { demand, readBackendSettings } from './backend/settings';
import { openStore } from './backend/store/open';
import { buildIfStale } from './build';
import { BUILD_FOLDER } from './paths';
import { prepareProcess } from './process';
import { serveGame } from './serve';

const DEFAULT_PORT = 3000;
const HIGHEST_PORT = 65_535;
const EVERY_ADDRESS = '0.0.0.0';

const port = Number(process.env.PORT || DEFAULT_PORT);
const host = process.env.HOST || undefined;

try {
  prepareProcess();
  demand(Number.isInteger(port) && port >= 0 && port <= HIGHEST_PORT, 'PORT must be a number up to 65535.');
  const settings = readBackendSettings(process.env);
  // A store that cannot be used is told of now, and not after the build.
  await (await openStore(settings)).driver.close();
  await buildIfStale();
  const server = await serveGame({ folder: BUILD_FOLDER, port, host, settings });
  // Under npm one Ctrl-C arrives twice, so the listeners stay.
  const stopped = new Promise((stop) => process.on('SIGINT', stop).on('SIGTERM', stop));
  void stopped.then(server.close);
  console.log(`Morvalo is running at ${server.origin.replace(EVERY_ADDRESS, networkAddress())}`);
} catch (error) {
  console.error(sentenceFor(error));
  process.exitCode = 1;
}

function sentenceFor(error: unknown): string {
  const { code, syscall } =
    error instanceof Error ? (error as NodeJS.ErrnoException) : { code: '', syscall: '' };
  if (code === 'EADDRINUSE') return `Port ${port} is taken. Try another: PORT=${port + 1} npm start`;
  if (code === 'EACCES' && syscall === 'listen')
    return `This user may not open port ${port}; choose another PORT.`;
  if (code === 'EADDRNOTAVAIL' || syscall === 'getaddrinfo')
    return `HOST ${host} is no address of this machine.`;
  return messageOf(error);
}

function networkAddress(): string {
  const addresses = Object.values(networkInterfaces()).flat();
  return addresses.find((entry) => entry?.family === 'IPv4' && !entry.internal)?.address ?? 'localhost';
}
