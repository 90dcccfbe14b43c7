// `npm start`: builds if needed and serves the game with its backend. The README lists the settings.
import { readFileSync } from 'node:fs';
import { networkInterfaces } from 'node:os';
import { join } from 'node:path';
import { messageOf } from '../src/game/core/report';
import { EVERY_ADDRESS } from './backend/addresses';
import { demand, readBackendSettings, readSettingsFile } from './backend/settings';
import { openStore, placeOfStore, storeExists } from './backend/store/open';
import { buildIfStale } from './build';
import { BUILD_FOLDER } from './paths';
import { prepareProcess } from './process';
import { serveGame } from './serve';

const DEFAULT_PORT = 3000;
const HIGHEST_PORT = 65_535;
const LOOK_FOR_NPM_MS = 500;

let port = DEFAULT_PORT;
let host: string | undefined;

try {
  prepareProcess();
  readSettingsFile();
  port = Number(process.env.PORT || DEFAULT_PORT);
  host = process.env.HOST || undefined;
  demand(Number.isInteger(port) && port >= 0 && port <= HIGHEST_PORT, 'PORT must be a number up to 65535.');
  const settings = readBackendSettings(process.env);
  const isNew = !(await storeExists(settings));
  // A store that cannot be used is told of now, and not after the build.
  await (await openStore(settings)).driver.close();
  await buildIfStale();
  const server = await serveGame({ folder: BUILD_FOLDER, port, host, settings });
  // Under npm one Ctrl-C arrives twice, so the listeners stay.
  const stopped = new Promise((stop) => process.on('SIGINT', stop).on('SIGTERM', stop));
  void Promise.race([stopped, endOfNpm()]).then(server.close);
  // An operator sees here that a folder was forgotten or an update has not arrived.
  console.log(`The data is in ${placeOfStore(settings)}${isNew ? ', which is new and empty' : ''}`);
  const origin = server.origin.replace(EVERY_ADDRESS, networkAddress());
  console.log(`Morvalo, built ${buildTime()}, is running at ${origin}`);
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

/** A supervisor's signal may reach npm alone, whose shell then ends without passing it on. */
function endOfNpm(): Promise<void> {
  const parent = process.ppid;
  return new Promise((resolve) => {
    if (process.env.npm_lifecycle_event)
      setInterval(() => process.ppid === parent || resolve(), LOOK_FOR_NPM_MS).unref();
  });
}

function buildTime(): string {
  const page = readFileSync(join(BUILD_FOLDER, 'index.html'), 'utf8');
  return /mv-build-stamp" content="([^"]+)/.exec(page)?.[1] ?? 'at an unknown time';
}

function networkAddress(): string {
  const addresses = Object.values(networkInterfaces()).flat();
  return addresses.find((entry) => entry?.family === 'IPv4' && !entry.internal)?.address ?? 'localhost';
}
