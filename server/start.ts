// `npm start`: builds if needed and serves the game. PORT chooses the port; HOST=0.0.0.0 lets a phone join.
import { networkInterfaces } from 'node:os';
import { messageOf } from '../src/game/core/report';
import { BUILD_FOLDER } from '../tools/paths';
import { buildIfStale } from './build';
import { serveGame } from './serve';

const DEFAULT_PORT = 3000;
const EVERY_ADDRESS = '0.0.0.0';

const port = Number(process.env.PORT || DEFAULT_PORT);

try {
  await buildIfStale();
  const server = await serveGame({ folder: BUILD_FOLDER, port, host: process.env.HOST || undefined });
  console.log(`Morvalo is running at ${server.origin.replace(EVERY_ADDRESS, networkAddress())}`);
  for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => void server.close());
} catch (error) {
  const isPortTaken = error instanceof Error && 'code' in error && error.code === 'EADDRINUSE';
  const advice = `Port ${port} is taken. Try another: PORT=${port + 1} npm start`;
  console.error(isPortTaken ? advice : `Morvalo could not start: ${messageOf(error)}`);
  process.exitCode = 1;
}

function networkAddress(): string {
  const addresses = Object.values(networkInterfaces()).flat();
  return addresses.find((entry) => entry?.family === 'IPv4' && !entry.internal)?.address ?? 'localhost';
}
