// A server without a game, in a process of its own. Its parent may move its clock and ask what it has used.
import { Server, Socket } from 'node:net';
import { monitorEventLoopDelay } from 'node:perf_hooks';
import { fileURLToPath } from 'node:url';
import { prepareProcess } from '../../process';
import { serveGame } from '../../serve';
import { throwawaySettings } from '../settings';

const LOOK_EVERY_MS = 100;
const BYTES_PER_MEGABYTE = 2 ** 20;
const NANOSECONDS_PER_MS = 1e6;

let aheadMs = 0;
let heapBytes = 0;
const rounds = monitorEventLoopDelay({ resolution: 1 });
rounds.enable();
setInterval(() => {
  heapBytes = Math.max(heapBytes, process.memoryUsage().heapUsed);
}, LOOK_EVERY_MS).unref();

/** All here come from loopback. Its further addresses stand for the rest of the world: 127.0.113.9 for 203.0.113.9. */
const emit = Server.prototype.emit;
Server.prototype.emit = function (event: string, ...values: unknown[]) {
  const [socket] = values;
  if (event === 'connection' && socket instanceof Socket) {
    const remoteAddress = socket.remoteAddress?.replace(/^127(?!\.0\.0\.1$)/, '203');
    Object.defineProperty(socket, 'remoteAddress', { value: remoteAddress });
  }
  return emit.apply(this, [event, ...values] as unknown as Parameters<typeof emit>);
};

prepareProcess();
const server = await serveGame({
  folder: fileURLToPath(new URL('.', import.meta.url)),
  port: Number(process.env.PORT),
  settings: throwawaySettings(process.env),
  now: () => Date.now() + aheadMs,
});
// To see what the guard changes. Who never looks finds nobody who stands out.
if (process.env.UNGUARDED) server.backend.guard.close();

process.on('disconnect', () => process.exit());
process.on('message', async (advanceMs: number) => {
  aheadMs += advanceMs;
  if (advanceMs) await server.backend.sweep();
  const { userCPUTime, systemCPUTime, maxRSS } = process.resourceUsage();
  process.send?.({
    cpuMs: (userCPUTime + systemCPUTime) / 1000,
    peakMegabytes: maxRSS / 1024,
    heapMegabytes: heapBytes / BYTES_PER_MEGABYTE,
    longestRoundMs: rounds.max / NANOSECONDS_PER_MS,
  });
  rounds.reset();
});
process.send?.(server.origin);
