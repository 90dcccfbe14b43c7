// Each limit once.
import { once } from 'node:events';
import { setTimeout as pause } from 'node:timers/promises';
import { fileURLToPath } from 'node:url';
import { afterEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { WebSocket } from 'ws';
import { admit } from '../../../server/backend/accounts';
import { type Environment, throwawaySettings } from '../../../server/backend/settings';
import { hiddenDoc } from '../../../server/backend/store/kinds';
import { serveGame } from '../../../server/serve';
import { report } from '../../game/core/report';
import { WIRE_VERSION } from '../../game/wire/backend/protocol';
import { createClient } from './client';
import { doc, errorCodeOf, increment, query, write } from './index';
import { socketAddress } from './testing/players';
import { realBackend, socketTo } from './testing/real-backend';
import * as sample from './testing/samples';

const DAY = 86_400_000;
const MEGABYTE = 2 ** 20;
/**
 * The tests below swap the word `null` in this text for a token that is too long or too deeply
 * nested.
 */
const HELLO = JSON.stringify({ type: 'hello', version: WIRE_VERSION, token: null });

/** How many of `times` tries in a row succeed, and how the next one fails. */
async function untilRefused(times: number, work: (index: number) => Promise<unknown>) {
  // The tries run one after the other, never side by side, so the index of a refused try is also
  // the number that went through before it. Where 20 are allowed, tries 0 to 19 pass and try 20
  // gives `[20, 'too-many']`.
  for (let index = 0; index < times; index++) {
    const code = await work(index).then(() => null, errorCodeOf);
    if (code !== null) return [index, code];
  }
  // No second element here: a test that expects a pair also fails when a limit has gone missing
  // altogether.
  return [times];
}

// Fake timers are global to the process. They are put back here rather than in the tests, so that
// a failed test doesn't leave a frozen clock to the next one.
afterEach(() => vi.useRealTimers());

describe('an account', () => {
  it('is held to its paces, on whichever socket', async () => {
    // Some fill again within seconds.
    vi.useFakeTimers({ toFake: ['Date'] });
    // Only `Date` stands still. Real timers and sockets go on, so awaited work still finishes
    // while no time passes between two tries.
    const server = await realBackend();
    // Signing in writes the token into this object. Whoever passes the same object again enters
    // the same account through another socket, as the second tab does.
    const device = { token: null };
    const [ann, bob] = [await server.player({ device }), await server.player()];
    const tabs = [ann, await server.player({ device })];
    await sample.befriend(bob, ann);
    await bob.set(doc('user', bob.uid), {});
    const complaint = {
      reporterUid: ann.uid,
      targetUid: bob.uid,
      targetName: '',
      reason: 'name',
      createdAt: 1,
    };
    const failure = { msg: '', where: '', ts: 1, role: null, roomId: null, ua: '' };
    // The order of the five is the order of the counts below. Friend requests alternate between
    // both tabs: 20 in all means ten from each, whereas a count kept per socket would let all 30
    // through.
    const tryAll = async () => [
      await untilRefused(30, (index) => sample.askToBeFriends(tabs[index % 2], bob.uid)),
      await untilRefused(30, () =>
        ann.set(doc('invite', bob.uid, ann.newId()), sample.sampleInvite(ann, 'r')),
      ),
      await untilRefused(30, () => ann.set(doc('report', ann.newId()), complaint)),
      await untilRefused(30, () => ann.set(doc('clientError', ann.newId()), failure)),
      await untilRefused(50, () => ann.set(doc('rankedQueue', ann.uid), sample.sampleQueueEntry(ann))),
    ];
    const refusedAfter = (...counts: number[]) => counts.map((count) => [count, 'too-many']);
    expect(await tryAll()).toEqual(refusedAfter(20, 20, 20, 1, 40));
    await server.clock.advance(10 * 60_000);
    // Ten minutes bring back the invites, the error report and the queue entries in full. Friend
    // requests and complaints are still refused at the first try.
    expect(await tryAll()).toEqual(refusedAfter(0, 20, 0, 1, 40));
    // After a clock was set back nobody waits until it is there again.
    await server.clock.advance(-60 * 60_000);
    // Entry 3 is the error report, with one allowed. The clock now stands 50 minutes before the
    // start, since it went 10 forward and 60 back, and still one report goes through.
    expect((await tryAll())[3]).toEqual([1, 'too-many']);
  });

  it('keeps its three newest rooms, and is refused more of what must not be dropped', async () => {
    const server = await realBackend();
    const ann = await server.player();
    const rooms = [];
    // `unshift` puts the newest room first, which is the order that the query answers in. The
    // second between two rooms gives them different times, without which their order would be
    // open.
    for (let made = 0; made < 4; made++) {
      rooms.unshift(await sample.hostRoom(ann));
      await server.clock.advance(1000);
    }
    // All four rooms could be made. The oldest, now last in `rooms`, gave way to the fourth
    // instead of the fourth being refused.
    expect((await ann.list(query('ownRooms', { uid: ann.uid }))).map(({ id }) => id)).toEqual(
      rooms.slice(0, 3),
    );
    const blockSome = (count: number) =>
      ann.commit(
        Array.from({ length: count }, () =>
          write.set(doc('blocked', ann.uid, ann.newId()), { name: '', at: 1 }),
        ),
      );
    // A commit takes 20 writes at most, so 21 fail as a malformed request and not for lack of
    // space.
    expect(await untilRefused(1, () => blockSome(21))).toEqual([0, 'invalid']);
    // 25 commits of 20 make 500 blocked players. The 26th is refused, because dropping the oldest
    // entry would quietly unblock somebody.
    expect(await untilRefused(30, () => blockSome(20))).toEqual([25, 'too-many']);
  });

  it('may store a large save, but no other large document', async () => {
    const server = await realBackend();
    const ann = await server.player();
    // Written straight into the store, so that the account counts as linked without a sign-in at a
    // provider.
    await server.running.store.step(null, [], (step) =>
      step.put(hiddenDoc('account', ann.uid), { seenAt: step.now, linked: ['apple'] }),
    );
    // `é` takes two bytes in UTF-8. The first try, with 900,000 of them or 1.8 MB, fits; the
    // second is one letter longer and does not.
    const save = (extra: number) =>
      ann.set(doc('cloudSave', ann.uid), sample.sampleSave('é'.repeat(900_000 + extra)));
    // 1500 names of 64 characters are 96,000 characters, but 288,000 bytes in UTF-8, since `語`
    // takes three.
    const entry = { ...sample.sampleQueueEntry(ann), creatureIds: new Array(1500).fill('語'.repeat(64)) };
    expect(await untilRefused(2, save)).toEqual([1, 'invalid']);
    expect(await untilRefused(1, () => ann.set(doc('rankedQueue', ann.uid), entry))).toEqual([0, 'invalid']);
  });

  it('goes after 30 days unseen, unless it has a profile', async () => {
    const server = await realBackend();
    // Three separate objects, because each is to keep the token of its own account.
    const devices = [{ token: null }, { token: null }, { token: null }];
    const [idle, named, regular] = await Promise.all(devices.map((device) => server.player({ device })));
    await named.set(doc('user', named.uid), { name: 'Ann' });
    await idle.set(doc('funnel', idle.uid), { open: 1 });
    // All three leave on day 0, so that no open socket keeps an account in sight.
    for (const player of [idle, named, regular]) player.close();
    await server.clock.advance(20 * DAY);
    // `regular` shows up on day 20. On day 31 it has been away for 11 days, and `idle` for the
    // full 31.
    (await server.player({ device: devices[2] })).close();
    await server.clock.advance(11 * DAY);
    // A token whose account is gone leads to a new account, so a different uid shows that the old
    // one was removed.
    const back = await Promise.all(devices.map((device) => server.player({ device })));
    expect([idle, named, regular].map(({ uid }, index) => uid === back[index].uid)).toEqual([
      false,
      true,
      true,
    ]);
    // The documents of the account go with it.
    expect(await server.read(doc('funnel', idle.uid))).toBeNull();
  });
});

describe('a socket', () => {
  async function serve(environment: Environment = { TRUST_PROXY: '1' }) {
    const folder = fileURLToPath(new URL('testing', import.meta.url));
    // With port 0 the system picks a free one, so test files can run side by side. The address to
    // connect to then comes from `server.origin`.
    const server = await serveGame({ folder, port: 0, settings: throwawaySettings(environment) });
    onTestFinished(server.close);
    const connect = (forwardedFor: string) => {
      const headers = { 'X-Forwarded-For': forwardedFor };
      // An `error` event that nobody listens to is thrown by Node and would end the test run.
      // Sockets that the server cuts off may well emit one.
      return new WebSocket(socketAddress(server.origin), { headers }).on('error', () => {});
    };
    const open = async (forwardedFor = '') => {
      const socket = connect(forwardedFor);
      await once(socket, 'open');
      return socket;
    };
    // Resolves with the type of the next message, or with `closed` if the socket ends first. A
    // promise settles only once, so the later of the two events changes nothing. Ask one thing at
    // a time: the next message is taken for the answer, whatever it answers.
    const answerTo = (socket: WebSocket, text: string) =>
      new Promise<string>((resolve) => {
        socket
          .once('message', (data) => resolve(JSON.parse(String(data)).type))
          .once('close', () => resolve('closed'));
        socket.send(text);
      });
    return { server, connect, open, answerTo };
  }

  it('is closed when it says no hello, or answers no ping', async () => {
    // This comes before `serve`, so that the timers which the server sets are the fake ones.
    // `setImmediate` and the network stay real, or no frame would arrive.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] });
    const { open, answerTo } = await serve();
    const [shy, frozen] = [await open(), await open()];
    // Having said hello, this socket outlives the ten seconds that end the shy one.
    await answerTo(frozen, HELLO);
    vi.advanceTimersByTime(10_000);
    await once(shy, 'close');
    expect(await answerTo(frozen, '{"type":"ping","n":0}')).toBe('reply');
    // The 40 seconds pass in one synchronous stretch. The client has no chance to answer a ping in
    // between, though its library would do so by itself, and therefore looks frozen to the server.
    vi.advanceTimersByTime(40_000);
    await once(frozen, 'close');
  });

  it('is closed for 4 KB before its hello, or 4 MB afterwards', async () => {
    const { open, answerTo } = await serve();
    const [rude, large] = [await open(), await open()];
    // The token alone has 4096 characters, so the rest of the hello takes the frame over the
    // limit.
    expect(await answerTo(rude, HELLO.replace('null', `"${'x'.repeat(4096)}"`))).toBe('closed');
    expect(await answerTo(large, HELLO)).toBe('welcome');
    // Here too the padding alone is 4 MB, and the fields around it exceed that.
    const frame = JSON.stringify({ type: 'ping', n: 0, pad: 'x'.repeat(4 * MEGABYTE) });
    expect(await answerTo(large, frame)).toBe('closed');
  });

  it('is closed, also before its hello, for a frame that is nothing but structure', async () => {
    const { open, answerTo } = await serve();
    // The first opens a million brackets and closes none. The second is valid JSON and flat:
    // 60,000 zeros with their commas and brackets, 120,001 characters.
    const pads = [`${'['.repeat(1e6)}`, JSON.stringify(new Array(60_000).fill(0))];
    for (const pad of pads) {
      // A new socket for each, as the one before has been closed.
      const socket = await open();
      expect(await answerTo(socket, HELLO.replace('null', pad))).toBe('closed');
    }
  });

  it('is closed when it asks for much and reads nothing', async () => {
    const { server, open, answerTo } = await serve();
    // 300 replies of 200,000 characters come to 60 MB, far more than the buffers between the two
    // ends hold.
    const large = { note: 'x'.repeat(200_000) };
    await server.backend.store.step(null, [], (step) => step.put(doc('render3dConfig'), large));
    const glutton = await open();
    await answerTo(glutton, HELLO);
    // From here on the client takes nothing from the network, so the replies pile up on the
    // server's side.
    glutton.pause();
    for (let n = 1; n <= 300; n++)
      glutton.send(JSON.stringify({ type: 'read', n, ref: doc('render3dConfig') }));
    // A paused socket doesn't read that the other end has gone. Writing to the dead connection
    // does bring the failure to light, and with it the `close` event.
    const pings = setInterval(() => glutton.ping(), 20);
    await once(glutton, 'close').finally(() => clearInterval(pings));
  });

  it('has its pings answered at once, however busy its address is', async () => {
    const server = await realBackend({ PLAYERS_PER_ADDRESS: '10' });
    const address = '192.0.2.1';
    const neighbour = await server.player({ address });
    const answers: string[] = [];
    // Replies carry the number of their request, and the welcome has none. `answers` thus shows
    // the order in which they came.
    const send = (text: string) => void answers.push(JSON.parse(text).n ?? 'welcome');
    const session = server.running.accept({ address, send, close() {} });
    session.receive(HELLO);
    await expect.poll(() => answers).toEqual(['welcome']);
    // Refused reads turn into their error code. Otherwise the ones that nobody awaits would be
    // unhandled rejections.
    const reads = Array.from({ length: 400 }, () => neighbour.read(doc('chatConfig')).catch(errorCodeOf));
    // Once the 261st read has been answered, the address has been kept busy, and up to 139 reads
    // are still under way.
    await reads[260];
    session.receive(JSON.stringify({ type: 'read', ref: doc('chatConfig'), n: 1 }));
    session.receive(JSON.stringify({ type: 'ping', n: 2 }));
    // The read was sent before the ping and is answered after it: it waits behind those of the
    // neighbour, and the ping doesn't.
    await expect.poll(() => answers, { timeout: 20_000 }).toEqual(['welcome', 2, 1]);
  });

  it('that leaves has its last commits made, the rest forgotten, and then counts no more', async () => {
    const server = await realBackend();
    const device = { token: null };
    const { uid } = await server.player({ device });
    // One win for each commit that is made, so the final number counts the commits.
    const beat = write.merge(doc('user', uid), { wins: increment(1) });
    // Connections without an address share this line.
    const here = server.running.guard.line(null);
    const winsAfter = async (commits: number) => {
      await server.put(doc('user', uid), { wins: 0 });
      // The promise runs its function at once, so `begin` is the real one before the session can
      // send anything.
      let begin = () => {};
      const begun = new Promise<void>((resolve) => {
        begin = resolve;
      });
      const send = (text: string) => JSON.parse(text).n === 1 && begin();
      const session = server.running.accept({ address: null, send, close() {} });
      session.receive(JSON.stringify({ type: 'hello', version: WIRE_VERSION, token: device.token }));
      const ask = (n: number, request: object) => session.receive(JSON.stringify({ ...request, n }));
      // The reads go first to keep the line occupied. When the first of them is answered, the
      // commits behind them are still waiting.
      for (let n = 1; n <= 100; n++) ask(n, { type: 'read', ref: doc('chatConfig') });
      for (let n = 1; n <= commits; n++) ask(100 + n, { type: 'commit', writes: [beat], expect: [] });
      await begun;
      // Resolves only after the last commits have been made, so the read below sees the final
      // number.
      await session.end();
      // The one left is the player from the start of the test, which stays connected throughout.
      // The session that ended has left the line.
      expect([...here.connections].filter(({ kind }) => kind === 'player')).toHaveLength(1);
      return (await server.read(doc('user', uid)))?.wins;
    };
    // Five waiting commits are all made. Of 2000, 20 are made and the other 1980 forgotten, which
    // bounds the work that a departed socket leaves behind.
    expect([await winsAfter(5), await winsAfter(2000)]).toEqual([5, 20]);
  });

  it('that drops while a write waits has it made before those of the next one', async () => {
    const server = await realBackend();
    const device = { token: null };
    const before = await server.player({ device });
    const ref = doc('user', before.uid);
    let letBegin = () => {};
    const turn = new Promise<void>((resolve) => {
      letBegin = resolve;
    });
    // Only the first call gets the held promise, and later ones reach the real method. The older
    // write hangs while the newer is free to run.
    const turns = vi.spyOn(server.running.guard, 'turn').mockReturnValueOnce(turn);
    // Its socket closes before the answer, so a failure here is expected and says nothing about
    // the write.
    before.set(ref, { wins: 1, losses: 1 }).catch(() => {});
    // Closing any earlier might drop the connection before the server has the write at all.
    await vi.waitFor(() => expect(turns).toHaveBeenCalled());
    before.close();
    const newer = (await server.player({ device })).merge(ref, { wins: 2 });
    // Long enough for it to overtake the other.
    await Promise.race([newer, pause(100)]);
    letBegin();
    await newer;
    // Had the merge come first, the `set` would have replaced the document and left one win. Two
    // wins beside one loss prove the right order.
    await vi.waitFor(async () => expect(await server.read(ref)).toMatchObject({ wins: 2, losses: 1 }));
  });

  it('holds 500 watches, 10 of them on boards, and never waits for the first result of one', async () => {
    const server = await realBackend();
    const ann = await server.player();
    const [{ guest }] = server.running.guard.line(null).connections;
    const never = new Promise<void>(() => {});
    // Ann's own requests go ahead at once, while a turn asked for by anybody else never comes. If
    // a first result needed such a turn, the tries below would hang.
    vi.spyOn(server.running.guard, 'turn').mockImplementation((who) => (who === guest ? undefined : never));
    // Settles at the first news or at the refusal. The watch itself stays open, which is how the
    // tries add up.
    const watched = (watch: (heard: (news: unknown) => void, refused: (error: unknown) => void) => unknown) =>
      new Promise<unknown>((heard, refused) => watch(heard, refused));
    // A different `above` makes each a query of its own.
    const board = (above: number) => query('leaderboard', { season: 'S1', by: 'rp', above });
    const onBoard = (index: number) =>
      watched((heard, refused) => ann.watchList(board(index), heard, refused));
    expect(await untilRefused(20, onBoard)).toEqual([10, 'too-many']);
    const onDocument = () => watched((heard, refused) => ann.watch(doc('user', ann.newId()), heard, refused));
    // The ten boards are still held and count too: 10 + 490 = 500.
    expect(await untilRefused(600, onDocument)).toEqual([490, 'too-many']);
  });

  it('counts against the household that the trusted proxy names', async () => {
    const { open, answerTo } = await serve({ TRUST_PROXY: '1', PLAYERS_PER_ADDRESS: '3' });
    const enter = async (address: string) => answerTo(await open(address), HELLO);
    // The first address is the player's own claim, and the others all lie in one household's networks.
    const answers = [1, 2, 3, 4].map((index) => enter(`10.0.0.${index}, 2001:db8:0:${index}::1`));
    // Which of the four is turned away depends on who arrives last, hence the sorting.
    expect((await Promise.all(answers)).sort()).toEqual(['error', 'welcome', 'welcome', 'welcome']);
    expect(await enter('10.0.0.1, 2001:db8:0:100::1')).toBe('welcome');
  });

  it('stores only so much for good for one address, and goes on to store what is small or soon gone', async () => {
    const server = await realBackend({ PLAYERS_PER_ADDRESS: '1' });
    const [ann, bob] = [await server.player({ address: '192.0.2.1' }), await server.player()];
    const block = () => write.set(doc('blocked', ann.uid, ann.newId()), { name: '', at: 1 });
    const blockSome = () => ann.commit(Array.from({ length: 20 }, block));
    // 11 commits make 220 entries. A single account may hold 500, so it is the limit of the
    // address that stops her here.
    expect(await untilRefused(20, blockSome)).toEqual([11, 'too-many']);
    const counters = Object.fromEntries(Array.from({ length: 100 }, (_, index) => [`n${index}`, 1]));
    // The day by the server's clock, in UTC.
    const today = new Date(server.clock.now()).toISOString().slice(0, 10);
    const measure = () => ann.set(doc('usageDay', ann.uid, today), counters);
    expect(await untilRefused(1, measure)).toEqual([0, 'too-many']);
    // A small merge and a room still go through for the address that has just been refused.
    await ann.merge(doc('user', ann.uid), { wins: 1 });
    await sample.hostRoom(ann);
    // Bob has not come from that address, so its full store is no concern of his.
    await bob.commit(
      Array.from({ length: 20 }, () => write.set(doc('blocked', bob.uid, bob.newId()), { name: '', at: 1 })),
    );
  });

  it('that was let go comes back by itself, and nothing is lost', async () => {
    const server = await realBackend();
    const ann = await server.player({ address: '192.0.2.1' });
    const { uid } = ann;
    const wins: unknown[] = [];
    ann.watch(doc('user', 'bob'), (fields) => wins.push(fields?.wins));
    // The document doesn't exist yet, so the first news is `null`, noted as `undefined`.
    await expect.poll(() => wins).toEqual([undefined]);
    server.running.guard.free(1);
    await expect.poll(() => ann.status).toBe('connecting');
    // Changed while she is away. The watch has to bring this after the reconnect, without her
    // asking again.
    await server.put(doc('user', 'bob'), { wins: 1 });
    // Called without a connection, the merge waits for the next one instead of failing.
    await ann.merge(doc('user', uid), { wins: 2 });
    expect(await server.read(doc('user', uid))).toMatchObject({ wins: 2 });
    await expect.poll(() => wins).toEqual([undefined, 1]);
  });

  it('warns the operator once of a proxy that nobody has told it of', async () => {
    // The list is shared by everything in this process, so earlier entries have to go.
    report.clear();
    const { open } = await serve({});
    for (const address of ['192.0.2.1', '192.0.2.2']) await open(address);
    // An array must match in length as well: two addresses were named, and one warning was given.
    expect(report.list()).toMatchObject([{ msg: expect.stringContaining('TRUST_PROXY') }]);
  });

  it('tells a page that its network is full', async () => {
    const server = await realBackend({ PLAYERS_PER_ADDRESS: '1' });
    const first = await server.player({ address: '192.0.2.1' });
    const statuses: string[] = [];
    const late = createClient({
      openSocket: (events) => socketTo(server.running, events, '192.0.2.1'),
      tokens: { read: () => [], write: () => false },
    });
    onTestFinished(late.close);
    late.onStatus((status) => statuses.push(status));
    await expect.poll(() => statuses).toContain('crowded');
    await server.clock.advance(30 * 60_000);
    first.close();
    // Asks again now, rather than at the next of its own attempts.
    late.wake();
    await expect.poll(() => late.status, { timeout: 20_000 }).toBe('online');
  });

  it('lets a whole school in at once, and then one more every nine seconds', async () => {
    const server = await realBackend();
    const { store } = server.running;
    // Admission is called directly, so no sockets and no limit on open connections come into it.
    const comeIn = () => admit(store, [], '192.0.2.1');
    expect(await untilRefused(300, comeIn)).toEqual([200, 'too-many']);
    await server.clock.advance(9000);
    // 9000 ms bring back exactly one place. All 200 would take 1800 seconds, half an hour.
    expect(await untilRefused(300, comeIn)).toEqual([1, 'too-many']);
  });
});
