/*
 * Tests the limits on use and on connections with a fake clock and fake sockets. Two tests share
 * makeAllowance, whose `ask` queues a taker and notes in `served` when its turn came. The third
 * opens nine sockets from one address and reads off which were destroyed.
 */
import { EventEmitter } from 'node:events';
import type { Server } from 'node:net';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Allowance } from './allowance';
import { boundConnections } from './connections';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** Ten at once, then one each second, and never more than 8 s of debt. */
function makeAllowance() {
  const allowance = new Allowance(10, 1 / 1000, 8000);
  const served: string[] = [];
  const ask = (key: string, amount = 1, exits = new Set<() => void>()) => {
    void allowance.takeInTurn(amount, { key, exits }).then(() => served.push(key));
    return exits;
  };
  return { allowance, served, ask };
}

it('lets whoever comes after a flood wait for seconds', async () => {
  const { allowance, served, ask } = makeAllowance();
  // Debt stops at 8 s × 1 per second = 8, so the neighbour's turn falls between 7.9 and 8.1 s.
  expect(allowance.take(1_000_000)).toBe(8000);
  ask('neighbour');
  await vi.advanceTimersByTimeAsync(7900);
  expect(served).toEqual([]);
  await vi.advanceTimersByTimeAsync(200);
  expect(served).toEqual(['neighbour']);
});

it('serves those first who use little, and nobody waits for one who has left', async () => {
  const { allowance, served, ask } = makeAllowance();
  // 10 − 11 leaves a debt of 1, so serving starts after 1 s. Greedy turns rank at 3, 6 and 9, the
  // modest one at 1. After it 1 s passes, after the first greedy one 3 s, so two are served by 4.5
  // s.
  allowance.take(11);
  const exits = ['greedy', 'greedy', 'greedy'].map((key) => ask(key, 3));
  ask('modest');
  await vi.advanceTimersByTimeAsync(4500);
  expect(served).toEqual(['modest', 'greedy']);
  for (const exit of exits.flatMap((each) => [...each])) exit();
  ask('last');
  // Those who left used nothing up, so 'last' waits just for the 0.5 s still owed.
  await vi.advanceTimersByTimeAsync(1500);
  expect(served.slice(-1)).toEqual(['last']);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(allowance.isFull).toBe(true);
});

it('bounds the connections of each address, unless a proxy stands in between', () => {
  const openFrom = (trustedProxies: number, remoteAddress: string) => {
    const server = new EventEmitter();
    boundConnections(server as unknown as Server, {
      trustedProxies,
      playersPerAddress: 1,
    });
    const sockets = Array.from({ length: 9 }, () =>
      Object.assign(new EventEmitter(), { remoteAddress, destroy: vi.fn() }),
    );
    const open = (socket: (typeof sockets)[number]) => server.emit('connection', socket);
    for (const socket of sockets.slice(0, 8)) open(socket);
    sockets[0].emit('close');
    open(sockets[8]);
    return sockets.map(({ destroy }) => destroy.mock.calls.length).join('');
  };
  // Seven fit: the eighth is destroyed, and the ninth takes the place that the first gave up.
  expect(openFrom(0, '192.0.2.1')).toBe('000000010');
  expect([openFrom(1, '192.0.2.1'), openFrom(0, '127.0.0.1')]).toEqual(['000000000', '000000000']);
});
