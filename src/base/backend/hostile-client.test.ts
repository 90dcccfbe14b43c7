// Who may do what, as one table; and a client that sends anything at all.
import { expect, it } from 'vitest';
import { keysOf } from '../../game/core/records';
import { report } from '../../game/core/report';
import { CALL_REQUESTS } from '../../game/wire/backend/calls';
import { type DocumentRef, type Kind, PATHS } from '../../game/wire/backend/paths';
import { WIRE_VERSION } from '../../game/wire/backend/protocol';
import { QUERIES } from '../../game/wire/backend/queries';
import type { Query, Write } from '../../game/wire/backend/requests';
import { type Backend, doc, errorCodeOf, query, serverTime, write } from './index';
import { realBackend } from './testing/real-backend';
import * as sample from './testing/samples';

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;
const [YES, NO] = ['done', 'permission-denied'];
const { set, merge, update, delete: erase } = write;

/** A reference is read and a query listed. The rows run in order, each on what those before it have left. */
type Row = [who: Backend, does: DocumentRef | Query | Write | Write[], verdict: string];

function perform([who, does]: Row): Promise<unknown> {
  if ('kind' in does) return who.read(does);
  return 'name' in does ? who.list(does) : who.commit([does].flat());
}

const outcomeOf = (work: Promise<unknown>) => work.then(() => YES, errorCodeOf);

it('allows what the table allows, and refuses something for every kind of document', async () => {
  const server = await realBackend();
  // Ann hosts and Bob, her friend, is her guest. Cat is Bob's friend. Eve is nobody's.
  const [ann, bob, cat, eve] = await Promise.all([1, 2, 3, 4].map(() => server.player()));
  const [a, b, c, e] = [ann.uid, bob.uid, cat.uid, eve.uid];
  await sample.befriend(bob, ann);
  await sample.befriend(cat, bob);
  const now = ann.serverNow();
  const room = doc('room', 'r');
  const match = doc('rankedMatch', 'm');
  const claim = (uid: string) => ({ uid, name: 'Ann', createdAt: now });
  const asking = (uid: string, proof = {}) => ({ fromUid: uid, fromName: 'Eve', createdAt: now, ...proof });
  const friendship = [
    set(doc('friend', a, e), { name: 'E', since: now }),
    set(doc('friend', e, a), { name: 'A', since: now }),
  ];
  const signal = (from: string) => ({ kind: 'ice', ts: now, from, serverTs: now }) as const;
  const watching = (uid: string, hostUid: string) => ({ uid, hostUid, name: 'Cat', joinedAt: now });
  const result = (uid: string) => ({
    uid,
    place: 1,
    total: 2,
    placeTotal: 2,
    won: true,
    draw: false,
    t: now,
  });
  const vote = (uid: string) => ({ hostUid: a, kind: 'party', until: now, votes: { [uid]: now } }) as const;
  const complaint = { reporterUid: e, targetUid: a, targetName: 'Ann', reason: 'name', createdAt: now };
  const failure = { msg: 'x', where: 'y', ts: now, role: null, roomId: null, ua: '' };
  const seconds = { sec: 1, updatedAt: now };
  const ping = { fromName: 'Bob', at: serverTime(), n: 1, win: null };
  const hash = 'a'.repeat(64);

  const table: Row[] = [
    [eve, doc('chatConfig'), YES],
    [eve, merge(doc('chatConfig'), { freeTextEnabled: true }), NO],
    [eve, set(doc('seasonConfig'), {}), NO],
    [eve, erase(doc('render3dConfig')), NO],

    [ann, set(doc('user', a), { name: 'Ann', nameLower: 'ann', tag: '1234', reqFrom: 'code' }), YES],
    [ann, merge(doc('user', a), { name: 'Admin', nameLower: 'admin' }), NO],
    [ann, merge(doc('user', a), { nameLower: 'bob' }), NO],
    [ann, merge(doc('user', a), { wins: -1 }), 'invalid'],
    [ann, { how: 'merge', ref: doc('user', a), fields: { isAdmin: true } }, 'invalid'],
    [ann, { how: 'merge', ref: doc('user', a), fields: { '__proto__.wins': 1 } }, 'invalid'],
    [ann, doc('user', `${a}/private/profile`), 'invalid'],
    [ann, doc('user', 'a\nb'), 'invalid'],
    [eve, doc('user', a), YES],
    [eve, erase(doc('user', a)), NO],
    [bob, doc('privateProfile', a), YES],
    [bob, merge(doc('privateProfile', a), { watchers: 1 }), NO],
    [eve, doc('privateProfile', a), NO],
    [bob, doc('noticePreferences', a), NO],
    [ann, set(doc('cloudSave', a), sample.sampleSave('{}')), NO],
    [bob, doc('cloudSave', a), NO],
    [bob, doc('cloudSaveBackup', a), NO],
    // Not "not-found": that would tell whether she has one.
    [bob, update(doc('cloudSave', a), { rev: 2 }), NO],
    [bob, doc('device', a, 'phone'), NO],

    [ann, set(doc('username', 'ann'), claim(a)), YES],
    [eve, [erase(doc('username', 'ann')), set(doc('username', 'ann'), claim(e))], NO],
    [eve, set(doc('username', 'bob'), claim(e)), NO],
    [ann, set(doc('friendCode', 'ann#1234'), { ...claim(a), tag: '1234' }), YES],
    [eve, set(doc('friendCode', 'ann#1234'), { ...claim(e), tag: '1234' }), NO],
    [eve, set(doc('friendCode', 'ann#9999'), { ...claim(a), tag: '9999' }), NO],
    [eve, erase(doc('friendCode', 'ann#1234')), NO],
    [ann, set(doc('gameServiceLink', hash), { uid: a, at: now }), YES],
    [eve, set(doc('gameServiceLink', hash), { uid: e, at: now }), NO],

    [eve, friendship, NO],
    [eve, set(doc('request', a, e), asking(e)), NO],
    [eve, set(doc('request', a, e), asking(e, { code: 'eve#1234' })), NO],
    [eve, set(doc('request', a, c), asking(c, { code: 'ann#1234' })), NO],
    [eve, set(doc('request', a, e), asking(e, { code: 'ann#1234' })), YES],
    [eve, [...friendship, erase(doc('request', a, e))], NO],
    [ann, [friendship[0], erase(doc('request', a, e))], NO],
    [ann, friendship, NO],
    [cat, doc('request', a, e), NO],
    [cat, erase(doc('friend', a, b)), NO],
    [cat, query('friends', { uid: a }), NO],
    [ann, set(doc('declined', a, e), { at: now }), YES],
    [eve, set(doc('request', a, e), asking(e, { code: 'ann#1234' })), NO],
    [eve, erase(doc('declined', a, e)), NO],
    [bob, set(doc('blocked', b, e), { name: 'Eve', at: now }), YES],
    [eve, set(doc('request', b, e), asking(e)), NO],
    [eve, doc('blocked', b, e), NO],

    [bob, set(doc('invite', a, 'i'), sample.sampleInvite(bob, 'r')), YES],
    [bob, set(doc('invite', a, 'j'), sample.sampleInvite(cat, 'r')), NO],
    [cat, set(doc('invite', a, 'j'), sample.sampleInvite(cat, 'r')), NO],
    [cat, erase(doc('invite', a, 'i')), NO],
    [ann, set(doc('inviteReply', b, a), { roomId: 'r', status: 'seen', at: now }), YES],
    [cat, set(doc('inviteReply', b, a), { roomId: 'r', status: 'declined', at: now }), NO],
    [cat, set(doc('ping', a, c), ping), NO],
    [bob, set(doc('ping', a, b), ping), YES],
    [bob, set(doc('ping', a, b), ping), NO],
    [bob, erase(doc('ping', a, b)), NO],

    [eve, set(room, sample.sampleRoom(ann)), NO],
    [eve, set(doc('room', 'r-s1'), sample.sampleRoom(eve)), NO],
    [ann, set(room, sample.sampleRoom(ann, { guest1Uid: e })), NO],
    [ann, set(room, sample.sampleRoom(ann, { status: 'party', private: true, kickUid: e })), YES],
    [eve, update(room, { guest1Uid: e }), NO],
    [bob, update(room, { guest3Uid: b }), NO],
    [bob, update(room, { guest1Uid: c }), NO],
    [bob, update(room, { guest1Uid: b, hostReady: true }), NO],
    [bob, update(room, { guest1Uid: b }), YES],
    [bob, update(room, { guest2Uid: b }), NO],
    [bob, update(room, { guest1Ready: true }), YES],
    [cat, update(room, { guest1Uid: c }), NO],
    [cat, update(room, { guest1Uid: '' }), NO],
    [ann, update(room, { guest1Ready: false }), NO],
    [ann, update(room, { hostUid: e }), NO],
    [ann, update(room, { status: 'match' }), YES],
    [cat, update(room, { guest2Uid: c }), NO],
    [bob, erase(room), NO],
    [ann, update(room, { guest1Uid: '', guest1Ready: false }), YES],
    [ann, erase(room), YES],
    [eve, set(room, sample.sampleRoom(eve)), NO],

    [ann, set(doc('hostSignal', 'r-s1', '1'), signal(a)), YES],
    [bob, set(doc('hostSignal', 'r-s1', '2'), signal(b)), NO],
    [bob, set(doc('guestSignal', 'r-s1', '1'), signal(b)), YES],
    [bob, set(doc('guestSignal', 'r-s1', '2'), signal(c)), NO],
    [bob, query('hostSignals', { connection: 'r-s2' }), NO],
    [bob, query('hostSignals', { connection: `r-rejoin-${b}-1` }), YES],
    [bob, query('hostSignals', { connection: `r-rejoin-${c}-1` }), NO],
    [eve, query('guestSignals', { connection: 'r-s1' }), NO],
    [cat, set(doc('guestSignal', `r-spec-${c}`, '1'), signal(c)), YES],
    [eve, set(doc('guestSignal', `r-spec-${e}`, '1'), signal(e)), NO],
    [bob, query('guestSignals', { connection: `r-spec-${c}` }), NO],
    [cat, set(doc('spectator', 'r', c), watching(c, a)), NO],
    [cat, set(doc('spectator', 'r', c), watching(c, b)), YES],
    [bob, query('spectators', { roomId: 'r' }), NO],
    [bob, set(doc('rejoin', 'r', b), { uid: b, slot: 1, sigId: 's', joinedAt: now }), YES],
    [eve, set(doc('rejoin', 'r', e), { uid: e, slot: 1, sigId: 's', joinedAt: now }), NO],
    [bob, set(doc('dropResult', 'r', b), result(b)), NO],
    [ann, set(doc('dropResult', 'r', e), result(e)), NO],
    [ann, set(doc('dropResult', 'r', b), result(b)), YES],
    [bob, doc('dropResult', 'r', b), YES],
    [eve, set(doc('rematch', 'r'), vote(e)), NO],
    [bob, set(doc('rematch', 'r'), vote(a)), NO],
    [bob, set(doc('rematch', 'r'), vote(b)), YES],
    [bob, update(doc('rematch', 'r'), { go: { at: now } }), NO],
    [ann, update(doc('rematch', 'r'), { [`votes.${a}`]: now }), YES],
    [ann, update(doc('rematch', 'r'), { go: { at: now } }), YES],
    [bob, merge(doc('matchChat', 'r'), { [`c.${b}`]: { m: 1, n: now } }), YES],
    [ann, merge(doc('matchChat', 'r'), { [`c.${b}`]: { m: 2, n: now } }), NO],
    [eve, doc('matchChat', 'r'), NO],
    [bob, set(doc('matchMates', 'r'), { uids: [b, c], mode: 'quick', at: now }), NO],
    [bob, set(doc('matchMates', 'r'), { uids: [a, b], mode: 'quick', at: now }), YES],
    [bob, doc('matchMates', 'r'), NO],
    [bob, query('chatInbox', { roomId: 'r', uid: a }), NO],
    [
      bob,
      set(doc('chatMessage', 'r', b, 'x'), {
        id: 'x',
        kind: 'text',
        from: a,
        fromName: '',
        text: '',
        at: now,
      }),
      NO,
    ],

    [eve, set(doc('rankedQueue', e), sample.sampleQueueEntry(ann)), NO],
    [ann, set(doc('rankedQueue', a), sample.sampleQueueEntry(ann)), YES],
    [ann, set(match, sample.sampleMatch(ann, bob)), NO],
    [bob, set(doc('rankedQueue', b), sample.sampleQueueEntry(bob)), YES],
    [bob, set(match, sample.sampleMatch(ann, bob)), NO],
    [ann, set(match, { ...sample.sampleMatch(ann, bob), p2BanSp: 'voltfox' }), NO],
    [ann, set(match, sample.sampleMatch(ann, bob)), YES],
    [eve, match, NO],
    [bob, update(match, { mapId: 'tide', p2Roster: [], phase: 'ban', phaseDeadline: now }), YES],
    [ann, update(match, { mapId: 'tide', p1Roster: [], phase: 'ban', phaseDeadline: now + 40 }), YES],
    [ann, update(match, { p2BanSp: 'voltfox' }), NO],
    [bob, update(match, { p2BanSp: 'voltfox', phase: 'draft' }), YES],
    [bob, update(match, { p2BanSp: 'krakling' }), NO],
    [ann, update(match, { phase: 'ban' }), NO],
    [bob, update(match, { p1Eliminated: [true, true, true] }), NO],
    [bob, update(match, { winnerUid: b }), NO],
    [bob, set(doc('guestSignal', 'ranked-m', '1'), signal(b)), YES],
    [cat, set(doc('spectator', 'rk-m', c), watching(c, b)), YES],
    [bob, update(match, { phase: 'done', winnerUid: b }), NO],
    [bob, update(match, { phase: 'battle' }), YES],
    [ann, update(match, { p1Eliminated: [true, true, true], phase: 'done', winnerUid: a }), NO],
    [ann, update(match, { subBattleIdx: 1, phase: 'done', winnerUid: a }), YES],
    [bob, update(match, { winnerUid: b }), NO],
    [eve, query('rankedHistory', { uid: a }), NO],
    [eve, set(doc('leaderboardEntry', 'S1', e), sample.sampleBoardEntry(eve, 1)), YES],
    [eve, set(doc('leaderboardEntry', 'S1', e), sample.sampleBoardEntry(eve, 1.5)), 'invalid'],
    [eve, set(doc('leaderboardEntry', 'S1', e), { ...sample.sampleBoardEntry(eve, 1), name: 'B1tch' }), NO],
    [eve, set(doc('leaderboardEntry', 'S1', a), sample.sampleBoardEntry(ann, 0)), NO],
    [eve, erase(doc('hauntedSpeed', a)), NO],
    [eve, set(doc('hauntedDone', a), { uid: a, at: now }), NO],

    [ann, merge(doc('funnel', a), { open: now }), YES],
    [ann, doc('funnel', a), NO],
    [eve, set(doc('usageDay', a, '2026-05-04'), {}), NO],
    [eve, set(doc('playTime', a), seconds), NO],
    [eve, set(doc('playTimeDay', e, 'any name'), seconds), NO],
    [eve, doc('deviceInfo', a), NO],
    [eve, set(doc('report', 'one'), { ...complaint, reporterUid: b }), NO],
    [eve, set(doc('report', 'one'), { ...complaint, messages: [] }), NO],
    [eve, set(doc('report', 'one'), complaint), YES],
    [ann, set(doc('report', 'one'), { ...complaint, reporterUid: a }), NO],
    [eve, set(doc('clientError', 'one'), failure), YES],
    [eve, doc('clientError', 'one'), NO],
  ];

  for (const [index, row] of table.entries()) {
    expect(await outcomeOf(perform(row)), `row ${index}: ${JSON.stringify(row[1])}`).toBe(row[2]);
  }
  const kindOf = (does: Exclude<Row[1], Write[]>): Kind =>
    'kind' in does ? does.kind : 'name' in does ? QUERIES[does.name].kind : does.ref.kind;
  const refused = table.filter((row) => row[2] === NO).flatMap(([, does]) => [does].flat().map(kindOf));
  expect(keysOf(PATHS).filter((kind) => !refused.includes(kind))).toEqual([]);
});

it('opens and shuts its doors with time', async () => {
  const server = await realBackend();
  const [ann, bob] = await Promise.all([server.player(), server.player()]);
  const roomId = await sample.hostRoom(ann, { private: true });
  const ask = (proof = {}) => outcomeOf(sample.askToBeFriends(bob, ann.uid, proof));
  const invite = () => outcomeOf(ann.set(doc('invite', bob.uid, 'i'), sample.sampleInvite(ann, roomId)));
  const takeName = (who: Backend) =>
    outcomeOf(who.set(doc('username', 'ann'), { uid: who.uid, name: 'Ann', createdAt: serverTime() }));
  const verdicts = [await invite(), await takeName(ann)];

  await sample.sitDown(bob, roomId, 1);
  await bob.set(doc('matchMates', roomId), { uids: [ann.uid, bob.uid], mode: 'trio', at: serverTime() });
  await ann.set(doc('user', ann.uid), { name: 'Ann', nameLower: 'ann', tag: '1234', reqFrom: 'code' });
  verdicts.push(await invite(), await ask({ matchRoomId: roomId }));
  await ann.update(doc('user', ann.uid), { reqFrom: 'played' });
  verdicts.push(await ask({ matchRoomId: roomId }));
  await server.clock.advance(DAY + MINUTE);
  verdicts.push(await ask({ matchRoomId: roomId }), await takeName(bob));
  expect(verdicts).toEqual([NO, YES, YES, NO, YES, NO, NO]);

  await ann.set(doc('user', ann.uid), { name: 'Anna', nameLower: 'anna' });
  await ann.set(doc('declined', ann.uid, bob.uid), { at: serverTime() });
  await server.clock.advance(7 * DAY - MINUTE);
  expect([await takeName(bob), await invite(), await ask()]).toEqual([YES, NO, NO]);
  await server.clock.advance(MINUTE);
  expect(await ask()).toBe(YES);
});

it('lets a friend be pinged three times in ten minutes, half a minute apart', async () => {
  const server = await realBackend();
  const [ann, bob] = await Promise.all([server.player(), server.player()]);
  await sample.befriend(ann, bob);
  const ref = doc('ping', bob.uid, ann.uid);
  const pingAfter = async (seconds: number, n: number) => {
    await server.clock.advance(seconds * 1000);
    const win = n === 1 ? serverTime() : ((await ann.read(ref))?.win ?? null);
    return outcomeOf(ann.set(ref, { fromName: 'Ann', at: serverTime(), n, win }));
  };
  const verdicts = [];
  for (const [seconds, n] of [
    [0, 1],
    [0, 2],
    [30, 1],
    [0, 2],
    [30, 3],
    [30, 3],
    [510, 1],
  ]) {
    verdicts.push(await pingAfter(seconds, n));
  }
  expect(verdicts).toEqual([YES, NO, NO, YES, YES, NO, YES]);
});

it("ends a former friend's watch at its next delivery", async () => {
  const server = await realBackend();
  const [ann, bob] = await Promise.all([server.player(), server.player()]);
  await sample.befriend(bob, ann);
  const heard: unknown[] = [];
  const secret = doc('privateProfile', ann.uid);
  bob.watch(
    secret,
    (fields) => heard.push(fields),
    ({ code }) => heard.push(code),
  );
  await expect.poll(() => heard).toEqual([null]);
  await ann.commit([erase(doc('friend', ann.uid, bob.uid)), set(secret, { matchRoomId: 'hidden' })]);
  await expect.poll(() => heard).toEqual([null, NO]);
});

it('survives thousands of senseless frames without one failure of its own', async () => {
  const server = await realBackend();
  const ann = await server.player();
  await sample.hostRoom(ann);
  let seed = 21;
  const pick = <Value>(values: readonly Value[]): Value => {
    seed = (seed * 48_271) % 2_147_483_647;
    return values[seed % values.length];
  };
  const deep = JSON.parse(`${'['.repeat(20)}${']'.repeat(20)}`);
  const oddities = [
    null,
    true,
    -1,
    1e308,
    0.5,
    '',
    '\0',
    '\ud800',
    '__proto__',
    'constructor',
    "'; --",
    [],
    {},
    deep,
  ];
  const markers = [{ $: 'increment', by: 1e308 }, { $: 'remove' }, { $: 'serverTime' }, { $: 1 }];
  const spoil = (value: unknown): unknown => {
    if (pick([...'............!']) === '!') return pick(oddities);
    if (typeof value !== 'object' || !value) return value;
    return Array.isArray(value)
      ? value.map(spoil)
      : Object.fromEntries(Object.entries(value).map(([name, entry]) => [name, spoil(entry)]));
  };
  const frameOf = (uid: string) => {
    const kind = pick(keysOf(PATHS));
    const ref = {
      kind: pick([kind, kind, 'token']),
      ids: PATHS[kind]
        .split('*')
        .slice(1)
        .map(() => pick([uid, ann.uid, 'r'])),
    };
    const values = pick([
      {},
      { uid },
      { roomId: 'r' },
      { connection: '-' },
      { uids: [] },
      { season: 'S1', by: 'rp' },
    ]);
    const asked = { name: pick(keysOf(QUERIES)), values, limit: 5 };
    const name = pick(['wins', 'name', 'votes.x', 'wins.x', '__proto__', 'toString', 'p2Uid']);
    const fields = pick([
      {},
      { [name]: pick([...oddities, ...markers]) },
      sample.sampleRoom(ann, { hostUid: uid }),
    ]);
    const writes = [{ how: pick(['set', 'merge', 'update', 'delete']), ref, fields }];
    const request = pick([
      {},
      { provider: 'google' },
      { roomId: 'r', clientMsgId: 'm', kind: 'text', text: 'hi' },
    ]);
    const type = pick([
      'read',
      'list',
      'count',
      'watch',
      'unwatch',
      'commit',
      'commit',
      'commit',
      'call',
      'ping',
    ]);
    const call = { name: pick(keysOf(CALL_REQUESTS)), request };
    return { type, ref, query: asked, target: pick([ref, asked]), writes, expect: [], ...call };
  };

  report.clear();
  const codes = new Set<string>();
  for (let socket = 0; socket < 150; socket++) {
    await new Promise<void>((done) => {
      const send = (frame: unknown) => session.receive(JSON.stringify(frame));
      const session = server.running.accept({
        address: null,
        close: done,
        send(text) {
          const { type, uid, code, n } = JSON.parse(text);
          codes.add(code ?? type);
          if (n === 999) session.receive(pick(['', '{', 'null', '[]', '{"type":"hello","version":1}']));
          if (type !== 'welcome') return;
          for (let each = 1; each <= 40; each++)
            send({ type: '?', ...Object(spoil(frameOf(uid))), n: each % 30 });
          send({ type: 'read', n: 999 });
        },
      });
      send({ type: 'hello', version: WIRE_VERSION, token: null });
    });
  }
  expect([...codes]).toEqual(expect.arrayContaining(['reply', 'delivery', 'invalid', NO, 'not-found']));
  expect(report.list()).toEqual([]);
  expect(await ann.list(query('ownRooms', { uid: ann.uid }))).toHaveLength(1);
  expect(Object.keys(Object.prototype)).toEqual([]);
});
