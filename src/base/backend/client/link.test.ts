// The client on a connection that fails. The wire between it and the real server is the test's, and so is the clock.
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { doc, errorCodeOf, increment } from '../index';
import { signedInPlayer } from '../testing/players';
import { realBackend, socketTo } from '../testing/real-backend';

// Only these are faked. What else the sockets and the server run on, such as `setImmediate`, goes
// on in real time.
beforeEach(
  () =>
    void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] }),
);
afterEach(() => void vi.useRealTimers());

/** The server reads in its own time. Meanwhile the clock of the test stands nearly still. */
const soon = (check: () => void) => vi.waitFor(check, { interval: 1 });

async function onFaultyWire() {
  const server = await realBackend();
  const wire = { isDown: false, openedAt: [] as number[], goMute() {}, rewrite: (text: string) => text };
  const ann = await signedInPlayer((events) => {
    // Each socket has its own, so `goMute` silences only the latest one and its successor can be
    // heard again.
    let isMute = false;
    wire.openedAt.push(Date.now());
    wire.goMute = () => {
      isMute = true;
    };
    const socket = socketTo(server.running, {
      ...events,
      opened: wire.isDown ? events.closed : events.opened,
      // Only this direction is cut: what the client sends still reaches the server.
      received: (text) => isMute || events.received(text),
    });
    // `rewrite` is looked up at each send, so a test can exchange it after the sign-in.
    return { ...socket, send: (text) => socket.send(wire.rewrite(text)) };
  });
  onTestFinished(ann.close);
  return { server, wire, ann };
}

it('is back and has caught up within 3 s of waking on a mute socket, and within 30 s without waking', async () => {
  const { server, wire, ann } = await onFaultyWire();
  const wins: unknown[] = [];
  ann.watch(doc('user', 'bob'), (fields) => wins.push(fields?.wins));
  await ann.read(doc('chatConfig'));

  wire.goMute();
  await server.put(doc('user', 'bob'), { wins: 1 });
  ann.wake();
  // A woken client gives its socket 2 s to answer and then opens another.
  await vi.advanceTimersByTimeAsync(2500);
  await soon(() => expect(wins).toEqual([undefined, 1]));

  wire.goMute();
  await server.put(doc('user', 'bob'), { wins: 2 });
  // The longest case: the next ping goes out up to 20 s later, and its answer is awaited for 10 s.
  await vi.advanceTimersByTimeAsync(30_000);
  await soon(() => expect(wins).toEqual([undefined, 1, 2]));

  ann.wake();
  await vi.advanceTimersByTimeAsync(120_000);
  // The first socket and one after each silence. Waking on a healthy socket and two minutes of
  // answered pings open no other.
  expect(wire.openedAt).toHaveLength(3);
});

it('asks an unanswered read again, but never sends a commit twice', async () => {
  const { server, wire, ann } = await onFaultyWire();
  const profile = doc('user', ann.uid);
  wire.goMute();
  const outcomes = Promise.all([
    ann.merge(profile, { wins: increment(1) }).catch(errorCodeOf),
    ann.read(profile),
  ]);
  // The commit must have reached the store before the socket is given up, or the test would not
  // show what happens to a change that was made but not answered.
  await vi.waitFor(async () => expect(await server.read(profile)).not.toBeNull(), {
    interval: 1,
    timeout: 9000,
  });
  ann.wake();
  await vi.advanceTimersByTimeAsync(2500);
  // The commit fails although it was made. The repeated read finds 1; a second sending would have
  // made it 2.
  expect(await outcomes).toEqual(['unavailable', { wins: 1 }]);
});

it('tries again after 0.5 to 15 s, and fails a request that has waited 10 s', async () => {
  const { wire, ann } = await onFaultyWire();
  wire.isDown = true;
  wire.goMute();
  ann.wake();
  // The second socket is opened at the end of these 2 s, so the read begins at the very moment of
  // `openedAt[1]`.
  await vi.advanceTimersByTimeAsync(2000);
  const failedAfter = ann
    .read(doc('chatConfig'))
    .catch((error) => [errorCodeOf(error), Date.now() - wire.openedAt[1]]);
  await vi.advanceTimersByTimeAsync(120_000);
  // Measured from the second opening on. The time before that is the patience with the mute socket
  // and no pause.
  const pauses = wire.openedAt.slice(2).map((time, index) => time - wire.openedAt[index + 1]);
  expect(await failedAfter).toEqual(['unavailable', 10_000]);
  // The first pause is drawn from 500 to 1000 ms. The upper bound doubles with each failure until
  // it reaches 15 s.
  expect([Math.min(...pauses) >= 500, pauses[0] <= 1000, Math.max(...pauses) <= 15_000]).toEqual([
    true,
    true,
    true,
  ]);
  // At the upper bound of 15 s the jitter takes away half at most, which leaves 7.5 s.
  expect(pauses.at(-1)).toBeGreaterThanOrEqual(7500);

  wire.isDown = false;
  // Waking does not wait for the rest of the pause.
  ann.wake();
  await soon(() => expect(ann.status).toBe('online'));
});

it("keeps the server's time on a device whose clock is wrong", async () => {
  const { server, ann } = await onFaultyWire();
  await server.clock.advance(-300_000);
  ann.wake();
  await vi.advanceTimersByTimeAsync(0);
  // Exact, because the test's clock stands still during the ping and no half round trip is added.
  expect(ann.serverNow() - Date.now()).toBe(-300_000);
});

it('gives up for good when the server has moved on', async () => {
  const { wire, ann } = await onFaultyWire();
  // The present socket has said its hello already, so this changes only that of the next one.
  wire.rewrite = (text) => text.replace(/"version":\d+/, '"version":0');
  wire.goMute();
  await vi.advanceTimersByTimeAsync(120_000);
  // The ping after 20 s stays unanswered, the second socket opens 10 s later, and its hello is
  // refused. No retry follows in the remaining time.
  expect([ann.status, wire.openedAt.length]).toEqual(['outdated', 2]);
  expect(await ann.read(doc('chatConfig')).catch(errorCodeOf)).toBe('unavailable');
});
