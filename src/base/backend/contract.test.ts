// One contract for both stores, through the real client on real sockets. On PostgreSQL the players are spread over
// two processes.
import { afterAll, beforeAll, describe, expect, it, onTestFinished } from 'vitest';
import { readBackendSettings } from '../../../server/backend/settings';
import { openStore } from '../../../server/backend/store/open';
import { LISTENER_NAME } from '../../../server/backend/store/postgres';
import {
  askPostgres,
  type EmptyStore,
  emptyPostgres,
  emptySqlite,
  type ServerProcess,
  startServerProcess,
  TEST_DATABASE_URL,
} from '../../../server/backend/testing/processes';
import { faultyProxy } from '../../../server/backend/testing/proxy';
import { keysOf } from '../../game/core/records';
import { QUERIES, type QueryName } from '../../game/wire/backend/queries';
import type { Query } from '../../game/wire/backend/requests';
import { roomMemberUids, SEATS } from '../../game/wire/backend/seats';
import { type Backend, doc, errorCodeOf, increment, query, remove, serverTime, write } from './index';
import { type PlayerOptions, playerAt } from './testing/players';
import * as sample from './testing/samples';

const MINUTE = 60_000;
const PATIENT = { timeout: 120_000 };
const STORES = [
  { name: 'SQLite', make: emptySqlite, processes: 1, isThere: true },
  { name: 'PostgreSQL', make: emptyPostgres, processes: 2, isThere: Boolean(TEST_DATABASE_URL) },
];

/**
 * Turns a refusal into its error code, so that an expected one can be compared and an unimportant
 * one does not fail the test.
 */
const outcomeOf = (work: Promise<unknown>) => work.then(() => 'done', errorCodeOf);
const idsOf = (rows: { id: string }[]) => rows.map(({ id }) => id);

// Without the address the PostgreSQL half is filtered out below, and the run would otherwise look
// complete.
if (!TEST_DATABASE_URL) {
  process.stderr.write(
    'The backend was not tested on PostgreSQL: TEST_DATABASE_URL is not set (see .ci/services).\n',
  );
}

describe.each(STORES.filter(({ isThere }) => isThere))('on $name', ({ name, make, processes }) => {
  let store: EmptyStore;
  let servers: ServerProcess[] = [];
  let joined = 0;

  // All processes get the same environment and so work on one store.
  const startServers = () =>
    Promise.all(Array.from({ length: processes }, () => startServerProcess(store.environment)));
  // Every process has a clock of its own, so all must be moved together.
  const advance = async (ms: number) => void (await Promise.all(servers.map((server) => server.advance(ms))));
  const players = (count: number) => Promise.all(Array.from({ length: count }, () => player()));

  // Without an origin the players take turns: with two processes the first goes to server 0, the
  // second to 1, the third to 0. The count runs on from test to test. The server is looked up at
  // the call, so after a restart it is a new one.
  async function player(options?: PlayerOptions, origin = servers[joined++ % processes].origin) {
    const client = await playerAt(origin, options);
    onTestFinished(client.close);
    return client;
  }

  beforeAll(async () => {
    store = await make();
    servers = await startServers();
  }, 60_000);

  afterAll(async () => {
    // The processes go first, so that none still uses the store when it is removed.
    await Promise.all(servers.map((server) => server.kill()));
    await store.remove();
  });

  it('sets, merges, updates and deletes, and resolves markers', async () => {
    const [ann, bob] = await players(2);
    const profile = doc('user', ann.uid);
    // An update needs an existing document. The merge below creates it.
    expect(await outcomeOf(ann.update(profile, { wins: 1 }))).toBe('not-found');
    // An increment of a missing field starts at zero, so 2 here and 3 below make 5. The badge
    // holds a NUL, which PostgreSQL text cannot store, and half a surrogate pair, which UTF-8
    // cannot express; both must come back unchanged.
    await ann.merge(profile, {
      wins: increment(2),
      badges: ['a\u0000\ud800é'],
      lastSeen: serverTime(),
      online: false,
    });
    await ann.update(profile, { wins: increment(3), online: remove(), card: { f: 'oak', b: [], t: null } });
    // The removed `online` is absent, while the null and the empty list inside `card` are kept. A
    // precision of -5 lets the time differ by less than 50 s.
    expect(await bob.read(profile)).toEqual({
      wins: 5,
      badges: ['a\u0000\ud800é'],
      card: { f: 'oak', b: [], t: null },
      lastSeen: expect.closeTo(ann.serverNow(), -5),
    });
    // Unlike a merge, this replaces the whole document, so `wins` and the other fields are gone.
    await ann.set(profile, { losses: 1 });
    expect(await bob.read(profile)).toEqual({ losses: 1 });
    await ann.delete(profile);
    expect(await bob.read(profile)).toBeNull();
  });

  it("makes a commit whole or not at all, and one socket's commits in order", async () => {
    const [ann, bob] = await players(2);
    const own = write.set(doc('user', ann.uid), { wins: 1 });
    const error = { msg: '', where: '', ts: 1, role: null, roomId: null, ua: '' };
    // The second error record is refused only after the rest has been written.
    const tooMany = [own, ...['a', 'b'].map((id) => write.set(doc('clientError', ann.uid + id), error))];
    // Ann may write her own profile but not Bob's, and one refused write refuses the commit.
    expect(await outcomeOf(ann.commit([own, write.set(doc('user', bob.uid), {})]))).toBe('permission-denied');
    expect(await outcomeOf(ann.commit(tooMany))).toBe('too-many');
    // Both commits began with this valid write, so finding nothing shows that neither left a part
    // behind.
    expect(await bob.read(own.ref)).toBeNull();

    // None is awaited, so all thirty are under way together. The read that follows on the same
    // socket must come after the last of them.
    for (let wins = 1; wins <= 30; wins++) void ann.set(doc('user', ann.uid), { wins });
    expect(await ann.read(own.ref)).toEqual({ wins: 30 });
  });

  it('loses no count, by increments or by transactions from several devices', async () => {
    const device = { token: null };
    // One after the other, so that the later tabs find the token that the first was given and all
    // three share one account.
    const tabs = [await player({ device }), await player({ device }), await player({ device })];
    const profile = doc('user', tabs[0].uid);
    // Reads and then writes, so two at once would both write the same number if the store did not
    // notice the conflict.
    const addLoss = (tab: Backend) =>
      tab.transaction(async (step) =>
        step.merge(profile, { losses: ((await step.read(profile))?.losses ?? 0) + 1 }),
      );
    // Runs the work so many times in each of the three tabs, all at once: 40 gives 120 pieces of
    // work, 4 gives 12.
    const repeat = <Result>(times: number, work: (tab: Backend) => Promise<Result>) =>
      Promise.all(tabs.flatMap((tab) => Array.from({ length: times }, () => work(tab))));

    await repeat(40, (tab) => tab.merge(profile, { wins: increment(1) }));
    const outcomes = await repeat(4, (tab) => outcomeOf(addLoss(tab)));
    // A transaction may give up under such contention. That is allowed as long as it changes
    // nothing, so the count must match those that were not aborted.
    const made = outcomes.filter((outcome) => outcome !== 'aborted').length;
    expect(await tabs[0].read(profile)).toEqual({ wins: 120, losses: made });
    // Guards against a store that passes by aborting nearly everything: at least 5 of the 12 must
    // get through.
    expect(made).toBeGreaterThanOrEqual(5);
  });

  it('seats exactly nine of a hundred who race', async () => {
    // One host and a hundred racers.
    const [host, ...racers] = await players(101);
    const roomId = await sample.hostRoom(host, { code: 'RACE', private: false });
    const seated = await Promise.all(
      racers.map(async (racer) => {
        // Each racer tries one seat after the other and stops at the first success, so nobody sits
        // twice. Whoever finds all taken returns an empty list.
        for (const seat of SEATS)
          if ((await outcomeOf(sample.sitDown(racer, roomId, seat))) === 'done') return [racer.uid];
        return [];
      }),
    );
    const room = await host.read(doc('room', roomId));
    // The host comes first among the members and did not race, hence the slice. Each racer who was
    // told of a success must really sit in the room, and nobody else.
    expect(room && roomMemberUids(room).slice(1).sort()).toEqual(seated.flat().sort());
    expect(seated.flat()).toHaveLength(9);
  });

  it('gives a rival to only one of those who choose her at once', async () => {
    const [rival, ...suitors] = await players(9);
    // All are in the queue before the race begins, so that only the race decides who gets the
    // rival.
    for (const each of [rival, ...suitors])
      await each.set(doc('rankedQueue', each.uid), sample.sampleQueueEntry(each));
    // Every suitor writes a match under a new id. The writes do not meet in one document, and
    // still only one of the eight may be accepted.
    const outcomes = await Promise.all(
      suitors.map((each) =>
        outcomeOf(each.set(doc('rankedMatch', each.newId()), sample.sampleMatch(each, rival))),
      ),
    );
    expect(outcomes.filter((outcome) => outcome === 'done')).toHaveLength(1);
  });

  it('answers each query, once and live', async () => {
    // Some queries, such as those for open rooms and the ranked queue, are not bound to a player
    // and would also find what earlier tests left. This lets it grow old first.
    await advance(20 * MINUTE);
    const [ann, bob, cat] = await players(3);
    const { uid } = ann;
    const roomId = await sample.hostRoom(ann, { status: 'party', private: true });
    // Seat 1 is the one that Bob takes below.
    const connection = `${roomId}-s1`;
    const season = 'S7';
    const board = { season, by: 'rp' } as const;
    // The type demands an entry for every query name, so a new query without a case does not
    // compile. Each case pairs a query with the ids expected, in their order.
    const cases: { [Name in QueryName]: [Query<Name>, unknown[]][] } = {
      usersByIds: [[query('usersByIds', { uids: [bob.uid, 'nobody'] }), [bob.uid]]],
      onlineUsers: [[query('onlineUsers', {}), []]],
      requests: [[query('requests', { uid }), [cat.uid]]],
      friends: [[query('friends', { uid }), [bob.uid]]],
      blocked: [[query('blocked', { uid }), ['pest']]],
      invites: [[query('invites', { uid }), ['invite']]],
      inviteReplies: [[query('inviteReplies', { uid }), [bob.uid]]],
      pings: [[query('pings', { uid }), [bob.uid]]],
      openRooms: [
        [query('openRooms', { quickMatch: false }), ['newer', 'older']],
        [query('openRooms', { quickMatch: true }), ['quick']],
      ],
      roomsByCode: [[query('roomsByCode', { code: 'ABCD' }), ['older']]],
      ownRooms: [[query('ownRooms', { uid }), [roomId]]],
      rejoins: [[query('rejoins', { roomId }), [bob.uid]]],
      spectators: [[query('spectators', { roomId }), [cat.uid]]],
      hostSignals: [[query('hostSignals', { connection }), ['z', 'a']]],
      guestSignals: [[query('guestSignals', { connection }), ['join']]],
      chatInbox: [[query('chatInbox', { roomId, uid }), [expect.stringMatching(/^[0-9a-f]{32}$/)]]],
      rankedQueue: [
        [query('rankedQueue', {}), [uid, bob.uid]],
        [query('rankedQueue', { band: 2 }), [uid, bob.uid]],
        [query('rankedQueue', { band: 3 }), []],
      ],
      rankedLobbies: [
        [query('rankedLobbies', { uid, side: 'p1' }), []],
        [query('rankedLobbies', { uid, side: 'p2' }), ['match']],
      ],
      rankedHistory: [[query('rankedHistory', { uid, after: { id: 'm3', value: 3 } }, 1), ['m2']]],
      leaderboard: [
        [query('leaderboard', board), [cat.uid, bob.uid, uid]],
        [query('leaderboard', { season, by: 'trophies', above: 10 }), [uid, bob.uid]],
        [query('leaderboard', { ...board, after: { id: bob.uid, value: 2 } }), [uid]],
      ],
      leaderboardByIds: [[query('leaderboardByIds', { season, uids: [cat.uid] }), [cat.uid]]],
      hauntedSpeedBoard: [[query('hauntedSpeedBoard', {}), [uid, bob.uid, cat.uid]]],
    };
    // The position in this list ties each query to its place in `live` and in `expected`.
    const asked = keysOf(QUERIES).flatMap((each): [Query, unknown[]][] => cases[each]);
    const live: string[][] = [];
    for (const [index, [each]] of asked.entries()) {
      // The watches start before the records below are written, so most of their results have to
      // arrive as changes. Only the latest rows are kept.
      ann.watchList(each, ({ rows }) => {
        live[index] = idsOf(rows);
      });
    }
    // Nothing is written until each watch has had its first delivery. An empty list counts as one,
    // since it is truthy.
    await expect.poll(() => live.filter(Boolean).length, PATIENT).toBe(asked.length);

    const now = ann.serverNow();
    await sample.befriend(bob, ann);
    await sample.befriend(cat, bob);
    await sample.askToBeFriends(cat, uid);
    await sample.sitDown(bob, roomId, 1);
    await bob.call('chatSend', { roomId, clientMsgId: 'm', kind: 'preset', presetId: 'hi' });
    // Cat is marked online but was last seen 26 s ago, which matters for the count at the end.
    await cat.commit([
      write.set(doc('user', cat.uid), { online: true, lastSeen: now - 26_000 }),
      write.set(doc('room', 'quick'), sample.sampleRoom(cat, { code: 'QUIK', quickMatch: true })),
      write.set(doc('room', 'older'), sample.sampleRoom(cat, { code: 'ABCD' })),
      write.set(
        doc('room', 'newer'),
        sample.sampleRoom(cat, { code: 'NEWR', createdAt: 1, seenAt: now + MINUTE }),
      ),
      write.set(doc('spectator', roomId, cat.uid), {
        uid: cat.uid,
        hostUid: bob.uid,
        name: 'Cat',
        joinedAt: now,
      }),
    ]);
    // Five seconds back, so that `newer` clearly comes before `older` in the list of open rooms.
    await cat.update(doc('room', 'older'), { seenAt: now - 5000 });
    const signal = { kind: 'ice', from: uid, serverTs: now } as const;
    // The ids and the times of the signals run in opposite directions: `z` with 1 is expected
    // before `a` with 2, so an order by id would fail. In the queue Ann is 2 s old and Bob 4 s,
    // and Ann is expected first.
    await ann.commit([
      write.set(doc('blocked', uid, 'pest'), { name: 'Pest', at: now }),
      write.set(doc('hostSignal', connection, 'a'), { ...signal, ts: 2 }),
      write.set(doc('hostSignal', connection, 'z'), { ...signal, ts: 1 }),
      write.set(doc('rankedQueue', uid), { ...sample.sampleQueueEntry(ann), queuedAt: now - 2000 }),
    ]);
    // Bob writes what he sends to Ann, since his own uid stands in these records. Her watches must
    // show them although another player made the change, on PostgreSQL through another process.
    await bob.commit([
      write.merge(doc('user', bob.uid), { online: true, lastSeen: serverTime() }),
      write.set(doc('invite', uid, 'invite'), sample.sampleInvite(bob, roomId)),
      write.set(doc('inviteReply', uid, bob.uid), { roomId, status: 'seen', at: now }),
      write.set(doc('ping', uid, bob.uid), { fromName: 'Bob', at: serverTime(), n: 1, win: null }),
      write.set(doc('rejoin', roomId, bob.uid), { uid: bob.uid, slot: 1, sigId: 'again', joinedAt: now }),
      write.set(doc('guestSignal', connection, 'join'), { ...signal, from: bob.uid, ts: 1 }),
      write.set(doc('rankedQueue', bob.uid), { ...sample.sampleQueueEntry(bob), queuedAt: now - 4000 }),
    ]);
    // Bob is the first player of this match and Ann the second, so it is found for her on side
    // `p2` and not on `p1`.
    await bob.set(doc('rankedMatch', 'match'), sample.sampleMatch(bob, ann));
    // Ann, Bob and Cat get the ranks 1, 2 and 3. By points the board is Cat, Bob, Ann. The other
    // number falls from 30 over 20 to 10, so by trophies above 10 it is Ann, Bob: the bound itself
    // does not count.
    for (const [index, each] of [ann, bob, cat].entries()) {
      const rank = index + 1;
      const run = {
        uid: each.uid,
        name: 'Ann',
        nameLower: 'ann',
        sp: 'voltfox',
        ms: rank * 2e4,
        updatedAt: now,
      };
      await each.set(
        doc('leaderboardEntry', season, each.uid),
        sample.sampleBoardEntry(each, rank, 40 - rank * 10),
      );
      // With 20, 40 and 60 s the fastest comes first, which is the reverse of the board by points.
      await each.set(doc('hauntedSpeed', each.uid), run);
      // The history is expected from the latest back, so one row after `m3` is `m2`.
      await ann.set(doc('rankedHistory', uid, `m${rank}`), {
        matchId: 'm',
        opponentUid: 'bot',
        opponentName: 'Bot',
        won: true,
        rpDelta: 1,
        rpAfter: 1,
        rankAfter: 'Bronze',
        map: 'tide',
        matchDurationMs: 1,
        playedAt: rank,
      });
    }

    const expected = asked.map(([, ids]) => ids);
    // Asked once, after all writes, each query must give the same ids as its watch.
    expect(await Promise.all(asked.map(([each]) => ann.list(each).then(idsOf)))).toEqual(expected);
    // Polled, because the last changes may still be on their way to the watches.
    await expect.poll(() => live, PATIENT).toEqual(expected);
    // The list for this query is expected to be empty, and yet the count is 1: Bob was seen just
    // now, while Cat's 26 s are too long ago.
    expect(await ann.count(query('onlineUsers', {}))).toBe(1);
    // Bob with 2 and Cat with 3. Ann has exactly 1 and is not above it.
    expect(await ann.count(query('leaderboard', { ...board, above: 1 }))).toBe(2);
  });

  it('catches a watch up after a lost connection, and tells only what is different', async () => {
    const proxy = await faultyProxy(servers[0].origin);
    onTestFinished(proxy.close);
    const device = { token: null };
    // Only this client goes through the proxy. The other one, on the same account, keeps its
    // connection while this one is cut off, and on PostgreSQL it uses the other process.
    const away = await player({ device }, proxy.origin);
    const home = await player({ device }, servers[processes - 1].origin);
    const block = (id: string, at: number) => home.set(doc('blocked', home.uid, id), { name: id, at });
    await Promise.all(['stays', 'changes', 'goes'].map((id) => block(id, 1)));
    const told: string[][][] = [];
    const quiet: unknown[] = [];
    away.watchList(query('blocked', { uid: home.uid }), ({ added, changed, removed }) =>
      told.push([added, changed, removed].map(idsOf)),
    );
    // Watches a document that nobody changes, to show that the reconnect alone tells nothing.
    away.watch(doc('blocked', home.uid, 'stays'), (fields) => quiet.push(fields));
    // One first delivery for the list and one for the single document.
    await expect.poll(() => told.length + quiet.length, PATIENT).toBe(2);

    proxy.cut();
    // The client must have noticed the loss before anything changes, or a change could count as
    // missed that was never due on the old socket.
    await expect.poll(() => away.status, PATIENT).toBe('connecting');
    await Promise.all([
      block('changes', 2),
      block('comes', 1),
      home.delete(doc('blocked', home.uid, 'goes')),
    ]);
    // Asked while there is no socket, so it is held and sent after the next welcome. It is awaited
    // only after the mend, since a held request fails after 10 s.
    const waiting = away.set(doc('user', home.uid), { wins: 7 });
    proxy.mend();
    await waiting;
    // All three differences come in one delivery, and `stays` is not among them.
    await expect.poll(() => told[1], PATIENT).toEqual([['comes'], ['changes'], ['goes']]);
    expect(quiet).toEqual([{ name: 'stays', at: 1 }]);
  });

  it('lets documents expire from their last write, and tells their watchers', async () => {
    const [host, guest] = await players(2);
    const room = doc('room', await sample.hostRoom(host));
    const seen: unknown[] = [];
    guest.watch(room, (fields) => seen.push(fields));
    await advance(9 * MINUTE);
    // The client's `expireAt` of 1 is not what is stored: the read below finds it ten minutes
    // after `seenAt`.
    await host.update(room, { seenAt: serverTime(), expireAt: 1 });
    // Now the room is 18 minutes old, but its last write is only 9 minutes ago, so it must still
    // be there.
    await advance(9 * MINUTE);
    const kept = await guest.read(room);
    expect(Number(kept?.expireAt) - Number(kept?.seenAt)).toBe(10 * MINUTE);
    // This completes the ten minutes since the update.
    await advance(MINUTE);
    await expect.poll(() => seen.at(-1), PATIENT).toBeNull();
  });

  it("signs a deleted account's other device out", async () => {
    const device = { token: null };
    const first = await player({ device });
    // A copy with the token that the first was given: the same account, but on a device whose
    // token is stored apart.
    const second = await player({ device: { ...device } });
    const { uid } = first;
    await first.call('accountDelete', {});
    // The second device made no call itself. It must learn of the deletion and go on under another
    // account.
    await expect.poll(() => second.uid, PATIENT).not.toBe(uid);
  });

  it('leaves no trace of a deleted account, whoever writes to it in that moment', async () => {
    const friends = await players(10);
    // Lets strangers send friend requests, which each new account does below.
    for (const bob of friends) await bob.set(doc('user', bob.uid), { reqFrom: 'anyone' });
    const gone: string[] = [];
    const deleteWhileBefriended = async (bob: Backend) => {
      const ann = await player();
      gone.push(ann.uid);
      await ann.set(doc('user', ann.uid), { reqFrom: 'anyone' });
      await sample.askToBeFriends(ann, bob.uid);
      // This and the next request are started without waiting, so that they race with the
      // deletion. Either may be refused, and `outcomeOf` keeps that from failing the test.
      const accepted = outcomeOf(sample.acceptRequest(bob, ann.uid));
      const asked = outcomeOf(sample.askToBeFriends(bob, ann.uid));
      await Promise.all([ann.call('accountDelete', {}), accepted, asked]);
    };
    // Twelve rounds of ten make 120 deletions, enough chances to hit different moments of the
    // race.
    for (let round = 0; round < 12; round++) await Promise.all(friends.map(deleteWhileBefriended));
    // Opens the store directly, because a client could see only what the rules let it read.
    const { driver } = await openStore(readBackendSettings(store.environment));
    onTestFinished(() => driver.close());
    const rows = await driver.sql<{ collection: string; id: string }>('SELECT * FROM documents');
    // Searches the whole row as text, so a uid in an id or within another player's document is
    // found too.
    const traces = rows.filter((row) => gone.some((uid) => JSON.stringify(row).includes(uid)));
    expect(traces.map(({ collection, id }) => `${collection}/${id}`)).toEqual([]);
  });

  it.runIf(name === 'PostgreSQL')('merges one document in two round trips to the database', async () => {
    const address = new URL(store.environment.DATABASE_URL ?? '');
    // Stands between the server and its database and counts the round trips there, not those of
    // the player.
    const proxy = await faultyProxy(address.href);
    onTestFinished(proxy.close);
    // Changed only now, since the proxy had to be given the database's own port first.
    address.port = new URL(proxy.origin).port;
    const far = await startServerProcess({ DATABASE_URL: address.href });
    onTestFinished(far.kill);
    const ann = await player({}, far.origin);
    const profile = doc('user', ann.uid);
    const merge = () => ann.merge(profile, { wins: increment(1), online: true, lastSeen: serverTime() });
    // Creates the document and lets one-time work happen, so that the count covers only merges
    // into an existing one.
    await merge();
    const before = proxy.roundTrips();
    for (let times = 0; times < 10; times++) await merge();
    // Ten merges at two round trips each.
    expect(proxy.roundTrips() - before).toBe(20);
  });

  it.runIf(name === 'PostgreSQL')('misses nothing while its listening connection is cut', async () => {
    const [ann, bob] = await players(2);
    const seen: unknown[] = [];
    bob.watch(doc('user', ann.uid), (fields) => seen.push(fields));
    // The watch must be at work before the listeners are cut, or its first delivery could hide a
    // missed change.
    await expect.poll(() => seen, PATIENT).toEqual([null]);
    // Restricted to this database, so that listeners of others on the same PostgreSQL are left
    // alone.
    const listeners = `application_name = '${LISTENER_NAME}' AND datname = current_database()`;
    // The second argument makes PostgreSQL wait up to 5 s for each connection to end, so the write
    // below does not overtake the cut.
    const cut = `SELECT pg_terminate_backend(pid, 5000) FROM pg_stat_activity WHERE ${listeners}`;
    // One listener for each of the two processes.
    expect(await askPostgres(cut, store.environment.DATABASE_URL)).toHaveLength(2);
    await ann.set(doc('user', ann.uid), { wins: 1 });
    await expect.poll(() => seen, PATIENT).toEqual([null, { wins: 1 }]);
  });

  it('loses nothing that it answered, and leaves nothing half written, when it is killed', async () => {
    const devices = Array.from({ length: 12 }, () => ({ token: null, answered: 0 }));
    const writing = devices.map(async (device) => {
      const client = await player({ device });
      // Both counters grow in the same commit, so any difference between them later means that one
      // was stored by half.
      const both = [
        write.merge(doc('user', client.uid), { wins: increment(1) }),
        write.merge(doc('privateProfile', client.uid), { watchers: increment(1) }),
      ];
      // Closes the client at its first change of status, so it does not connect again and its loop
      // ends with a failed commit.
      client.onStatus(client.close);
      // Counts only answered commits. The next is sent after the answer, so each device has at
      // most one under way.
      while ((await outcomeOf(client.commit(both))) === 'done') device.answered++;
    });
    // Every device must be in the midst of writing when the servers are killed.
    await expect
      .poll(() => devices.every(({ answered }) => answered > 10), { ...PATIENT, interval: 5 })
      .toBe(true);
    // The loops are awaited as well, so that `answered` no longer changes when it is compared.
    await Promise.all([...servers.map((server) => server.kill()), ...writing]);
    // Read before `servers` is replaced by the new processes.
    const log = servers.map((server) => server.log()).join('');

    servers = await startServers();
    for (const device of devices) {
      const client = await player({ device });
      const wins = (await client.read(doc('user', client.uid)))?.wins;
      // The last commit may have been stored although its answer was lost: after 12 answers both
      // 12 and 13 are right, 11 would be a loss.
      expect([device.answered, device.answered + 1]).toContain(wins);
      expect(await client.read(doc('privateProfile', client.uid))).toEqual({ watchers: wins });
    }
    // Apart from lines about `store.listen`, the killed servers must have logged nothing.
    expect(log.split('\n').filter((line) => line && !line.includes('store.listen'))).toEqual([]);
  });
});
