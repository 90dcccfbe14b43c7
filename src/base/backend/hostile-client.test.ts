// Who may do what, as one table; and a client that sends anything at all.
import { expect, it } from 'vitest';
import { RULES } from '../../../server/backend/rules';
import { firstInPath, nobody } from '../../../server/backend/rules/rule';
import { FILING } from '../../../server/backend/store/filing';
import { keysOf } from '../../game/core/records';
import { report } from '../../game/core/report';
import { CALL_REQUESTS } from '../../game/wire/backend/calls';
import { DOCUMENTS } from '../../game/wire/backend/documents';
import { textsIn } from '../../game/wire/backend/documents/texts';
import { type DocumentRef, type Kind, PATHS } from '../../game/wire/backend/paths';
import { WIRE_VERSION } from '../../game/wire/backend/protocol';
import { QUERIES } from '../../game/wire/backend/queries';
import type { Query, Write } from '../../game/wire/backend/requests';
import { type Backend, doc, errorCodeOf, query, serverTime, write } from './index';
import { realBackend } from './testing/real-backend';
import * as sample from './testing/samples';

/**
 * Times here are in milliseconds, as Date.now gives them.
 */
const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;
/**
 * A row's verdict is either done or an error code, so YES and NO are only the two commonest.
 * Malformed input has the code "invalid", which is written out in its rows and does not count as a
 * refusal in the check after the table.
 */
const [YES, NO] = ['done', 'permission-denied'];
/**
 * The word delete is reserved and can't name a constant, hence erase.
 */
const { set, merge, update, delete: erase } = write;

/** A reference is read and a query listed. The rows run in order, each on what those before it have left. */
type Row = [who: Backend, does: DocumentRef | Query | Write | Write[], verdict: string];

/**
 * Tells the shapes apart by their fields: a reference carries kind, a query carries name, and a
 * write or a list of writes has neither at its top level. A new shape with one of these fields
 * would be taken for the wrong thing here.
 */
function perform([who, does]: Row): Promise<unknown> {
  if ('kind' in does) return who.read(does);
  // A single write and a list both become one flat list and go out as one commit. Rows with
  // several writes therefore test them together, not one after another.
  return 'name' in does ? who.list(does) : who.commit([does].flat());
}

/**
 * Turns a rejection into its error code, so that a refusal is a value to compare and the test goes
 * on. What was read or listed is dropped; only the fact that it succeeded is kept.
 */
const outcomeOf = (work: Promise<unknown>) => work.then(() => YES, errorCodeOf);

// Runs the table against one backend, then checks that the table itself is complete: a kind added
// to PATHS fails this test until some row is refused for it.
it('allows what the table allows, and refuses something for every kind of document', async () => {
  const server = await realBackend();
  // Ann hosts and Bob, her friend, is her guest. Cat is Bob's friend. Eve is nobody's.
  const [ann, bob, cat, eve] = await Promise.all([1, 2, 3, 4].map(() => server.player()));
  const [a, b, c, e] = [ann.uid, bob.uid, cat.uid, eve.uid];
  await sample.befriend(bob, ann);
  // Friendship does not pass on. Ann and Cat stay strangers, and rows such as Cat's refused ping
  // to Ann depend on that.
  await sample.befriend(cat, bob);
  // Taken once, so that the rows agree on one moment. Some verdicts hang on the distance from it:
  // Bob's and Ann's ban phase ends at now + 25,000, and a queue entry dated a day ahead is
  // refused.
  const now = ann.serverNow();
  const room = doc('room', 'r');
  // The ids matter beyond these two lines. Connections and audiences are named after them: r-s1,
  // r-spec- and r-rejoin- belong to room r, ranked-m and rk-m to match m. Renaming one means
  // changing those rows as well.
  const match = doc('rankedMatch', 'm');
  const team = [{ ...sample.FIGHTER, uid: '1' }];
  // The name stays the same whoever claims, so that a claim by Eve differs from Ann's in its uid
  // alone.
  const claim = (uid: string) => ({ uid, name: 'Ann', createdAt: now });
  // The proof is what entitles the sender to ask. With none, or with Eve's own code, the request
  // to Ann is refused; with code ann#1234, which Ann has claimed by then, it is accepted.
  const asking = (uid: string, proof = {}) => ({ fromUid: uid, fromName: 'Eve', createdAt: now, ...proof });
  // A friendship is two documents, one under each account. Rows take the pair whole or only
  // friendship[0], Ann's half, to show that neither side can be written alone and that the request
  // must be erased in the same commit.
  const friendship = [
    set(doc('friend', a, e), { name: 'E', since: now }),
    set(doc('friend', e, a), { name: 'A', since: now }),
  ];
  const signal = (from: string) => ({ kind: 'ice', ts: now, from, serverTs: now }) as const;
  // Here hostUid is the player being watched, who need not host the room: Cat may watch by naming
  // her friend Bob, but not by naming Ann.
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
  // The voter's uid is a key inside votes. Bob sending vote(a) is thus a vote in Ann's name and is
  // refused, while vote(b) passes.
  const vote = (uid: string) => ({ hostUid: a, kind: 'party', until: now, votes: { [uid]: now } }) as const;
  // The reporter is Eve unless a row overrides it, which is how the rows test a report in
  // another's name.
  const complaint = { reporterUid: e, targetUid: a, targetName: 'Ann', reason: 'name', createdAt: now };
  const failure = { msg: 'x', where: 'y', ts: now, role: null, roomId: null, ua: '' };
  const seconds = { sec: 1, updatedAt: now };
  const ping = { fromName: 'Bob', at: serverTime(), n: 1, win: null };
  const hash = 'a'.repeat(64);
  // The first ten characters of the ISO form are the date in UTC, not in the local time zone, in
  // the form 2026-05-04.
  const today = new Date(now).toISOString().slice(0, 10);

  // The place of a row is part of its meaning. Eve's request with code ann#1234 is done at first,
  // then Ann writes a declined document, and the very same request is refused. Moving or removing
  // a row that succeeds can change verdicts far below it; a new row belongs where the state it
  // needs already holds.
  const table: Row[] = [
    [eve, doc('chatConfig'), YES],
    [eve, merge(doc('chatConfig'), { freeTextEnabled: true }), NO],
    [eve, set(doc('seasonConfig'), {}), NO],
    [eve, erase(doc('render3dConfig')), NO],

    [ann, set(doc('user', a), { name: 'Ann', nameLower: 'ann', tag: '1234', reqFrom: 'code' }), YES],
    [ann, merge(doc('user', a), { name: 'Admin', nameLower: 'admin' }), NO],
    [ann, merge(doc('user', a), { nameLower: 'bob' }), NO],
    [ann, merge(doc('user', a), { wins: -1 }), 'invalid'],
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
    [ann, [...friendship, merge(doc('request', a, e), { fromName: 'E' })], NO],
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
    [cat, set(doc('room', 'open'), sample.sampleRoom(cat, { code: 'OPEN' })), YES],
    [eve, set(doc('room', 'copy'), sample.sampleRoom(eve, { code: 'OPEN' })), NO],
    [eve, set(doc('room', 'copy'), sample.sampleRoom(eve, { code: 'OPEN', private: true })), YES],
    [eve, update(doc('room', 'copy'), { private: false }), NO],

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
    [bob, merge(doc('matchLeavers', 'r'), { [`left.${b}`]: now }), YES],
    [bob, merge(doc('matchLeavers', 'r'), { [`left.${a}`]: now }), NO],
    [eve, merge(doc('matchLeavers', 'r'), { [`left.${e}`]: now }), NO],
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
    [bob, set(doc('rankedQueue', b), { ...sample.sampleQueueEntry(bob), ticket: 'b' }), YES],
    [bob, set(match, sample.sampleMatch(ann, bob)), NO],
    [ann, set(match, { ...sample.sampleMatch(ann, bob), p2BanSp: 'voltfox' }), NO],
    [ann, set(match, { ...sample.sampleMatch(ann, bob), p2CalledAt: now - MINUTE }), NO],
    [ann, set(match, { ...sample.sampleMatch(ann, bob), p2Name: 'Loser' }), NO],
    [ann, set(match, { ...sample.sampleMatch(ann, bob), p2Ticket: 'a' }), NO],
    [ann, set(match, { ...sample.sampleMatch(ann, bob), p1Ticket: 'b', p2Ticket: 'b' }), NO],
    [cat, set(doc('rankedQueue', c), { ...sample.sampleQueueEntry(cat), rp: 850 }), YES],
    [ann, set(match, { ...sample.sampleMatch(ann, cat), p2Rp: 850 }), NO],
    [eve, set(doc('rankedQueue', e), { ...sample.sampleQueueEntry(eve), queuedAt: now + DAY }), NO],
    [eve, set(doc('rankedQueue', e), sample.sampleQueueEntry(eve)), YES],
    [ann, set(match, sample.sampleMatch(ann, bob)), YES],
    [ann, set(doc('rankedMatch', 'n'), sample.sampleMatch(ann, eve)), NO],
    [eve, set(doc('rankedMatch', 'n'), sample.sampleMatch(eve, ann)), NO],
    [eve, match, NO],
    [bob, update(match, { p2Roster: Array(1000).fill({ ...team[0], uid: '\0'.repeat(20) }) }), NO],
    [bob, update(match, { mapId: 'tide', p2Roster: team }), YES],
    [bob, update(match, { phase: 'ban', phaseDeadline: now + 25_000 }), NO],
    [ann, update(match, { mapId: 'tide', p1Roster: team, phase: 'ban', phaseDeadline: now }), NO],
    [ann, update(match, { mapId: 'tide', p1Roster: team, phase: 'ban', phaseDeadline: now + 25_000 }), YES],
    [ann, update(match, { phaseDeadline: now }), NO],
    [ann, update(match, { p2BanSp: 'voltfox' }), NO],
    [bob, update(match, { p2BanSp: 'voltfox' }), YES],
    [bob, update(match, { p2BanSp: 'krakling' }), NO],
    [bob, update(match, { phase: 'done', winnerUid: null }), NO],
    [ann, update(match, { p1BanSp: 'voltfox', phase: 'battle' }), NO],
    [ann, update(match, { p1BanSp: 'voltfox', phase: 'draft', phaseDeadline: now + 60_000 }), YES],
    [ann, update(match, { phase: 'ban' }), NO],
    [ann, update(match, { p2CalledAt: serverTime() }), NO],
    [bob, update(match, { p1Eliminated: [true, true, true] }), NO],
    [bob, update(match, { winnerUid: b }), NO],
    [bob, set(doc('guestSignal', 'ranked-m', '1'), signal(b)), YES],
    [cat, set(doc('spectator', 'rk-m', c), watching(c, b)), YES],
    [bob, update(match, { phase: 'done', winnerUid: b }), NO],
    [ann, update(match, { p1Picks: team }), YES],
    [bob, update(match, { p2Picks: team, phase: 'battle', phaseDeadline: null }), YES],
    [ann, update(match, { p2Ready: true }), NO],
    [ann, update(match, { p1Ready: true }), YES],
    [ann, update(match, { p1Ready: false }), NO],
    [bob, update(match, { p1CalledAt: now - MINUTE }), NO],
    [bob, update(match, { p1CalledAt: serverTime() }), YES],
    [ann, update(match, { p1Eliminated: [true, true, true], phase: 'done', winnerUid: a }), NO],
    [ann, update(match, { p2Eliminated: [true, true, true], phase: 'done', winnerUid: a }), YES],
    [bob, update(match, { winnerUid: b }), NO],
    [eve, query('rankedHistory', { uid: a }), NO],
    [eve, set(doc('leaderboardEntry', 'S1', e), sample.sampleBoardEntry(eve, 1)), YES],
    [eve, set(doc('leaderboardEntry', 'S1', e), sample.sampleBoardEntry(eve, 1.5)), 'invalid'],
    [eve, set(doc('leaderboardEntry', 'S1', a), sample.sampleBoardEntry(ann, 0)), NO],
    [eve, erase(doc('hauntedSpeed', a)), NO],
    [eve, set(doc('hauntedDone', a), { uid: a, at: now }), NO],

    [ann, merge(doc('funnel', a), { open: now }), YES],
    [ann, doc('funnel', a), NO],
    [eve, set(doc('usageDay', a, today), {}), NO],
    [ann, set(doc('usageDay', a, today), {}), YES],
    [ann, set(doc('usageDay', a, '2026-05-04'), {}), NO],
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

  // One at a time, since running rows together would lose the order they depend on. The label
  // counts from 0 and shows what was asked, though not by whom.
  for (const [index, row] of table.entries()) {
    expect(await outcomeOf(perform(row)), `row ${index}: ${JSON.stringify(row[1])}`).toBe(row[2]);
  }
  // A query counts for the kind of document it lists. Lists of writes are excluded by the type
  // because the caller flattens them first.
  const kindOf = (does: Exclude<Row[1], Write[]>): Kind =>
    'kind' in does ? does.kind : 'name' in does ? QUERIES[does.name].kind : does.ref.kind;
  // A refused commit counts for every kind it touches: the refused pair of friend documents with
  // an erased request covers both friend and request. Rows that end in "invalid" cover nothing,
  // because they fail on form and not on the question of who may.
  const refused = table.filter((row) => row[2] === NO).flatMap(([, does]) => [does].flat().map(kindOf));
  // Comparing the leftover kinds with an empty list makes a failure name the kinds that still lack
  // a refused row.
  expect(keysOf(PATHS).filter((kind) => !refused.includes(kind))).toEqual([]);
});

/** Today the rule for requests refuses such a commit as well, so no row above can tell. */
it('makes no friendship that leaves its request standing', async () => {
  // The rule is called directly with a made-up commit, so that no other rule can refuse first and
  // hide its answer. Only the store's reader is real.
  const { running } = await realBackend();
  // The parameter says whether Eve's request still exists once the commit is through.
  const mayBefriend = (exists: boolean) =>
    RULES.friend.write({
      uid: 'ann',
      ids: ['ann', 'eve'],
      reader: running.store.reader(),
      before: null,
      after: { name: 'Eve', since: 1 },
      // Answers what the rule asks about other documents of the same commit. A request was there
      // before and is there afterwards only if exists is true; anything else, such as the other
      // half of the friendship, is newly made.
      alongside: ({ kind }) =>
        kind === 'request' ? { existed: true, exists } : { existed: false, exists: true },
    });
  // With the request gone the friendship is allowed, and with the request left standing it is
  // refused.
  expect([await mayBefriend(false), await mayBefriend(true)]).toEqual([true, false]);
});

it('lets nobody write what is not fit for others where they read it', async () => {
  const server = await realBackend();
  const [ann, bob, cat] = await Promise.all([1, 2, 3].map(() => server.player()));
  // Ann needs a friend to invite and to ping, and an open request from Cat to accept. Without
  // these the writes below would be refused whatever the name, and the final YES would never come.
  await sample.befriend(bob, ann);
  await sample.askToBeFriends(cat, ann.uid);
  const [a, b, c, now] = [ann.uid, bob.uid, cat.uid, ann.serverNow()];
  const room = doc('room', await sample.hostRoom(ann, { private: true }));
  const board = doc('leaderboardEntry', 'S1', a);
  const entry = sample.sampleBoardEntry(ann, 1);
  // Each entry builds an otherwise permitted write that puts the given name where another player
  // reads it. Only the wording can then decide the verdict. The last one is a whole commit, since
  // accepting a friend takes both halves and the erased request.
  const wordings: ((name: string) => Write | Write[])[] = [
    (name) => update(room, { hostName: name }),
    (name) => set(board, { ...entry, name }),
    (name) => set(board, { ...entry, nameLower: name }),
    (name) => set(doc('rankedQueue', a), { ...sample.sampleQueueEntry(ann), name }),
    (name) => set(doc('invite', b, 'i'), { ...sample.sampleInvite(ann, room.ids[0]), fromName: name }),
    (name) => set(doc('ping', b, a), { fromName: name, at: now, n: 1, win: null }),
    (name) => [
      set(doc('friend', a, c), { name: 'Cat', since: now }),
      set(doc('friend', c, a), { name, since: now }),
      erase(doc('request', a, c)),
    ],
  ];
  // These two fields hold words and not a player's name, so they are tried only with the rude
  // texts and one harmless one.
  const otherWordings: typeof wordings = [
    (name) => update(room, { name }),
    (name) => update(room, { hostCreature: { ...sample.FIGHTER, em: name } }),
  ];
  // Runs the texts in order and returns their verdicts in that order. The acceptable text must
  // come last: accepting Cat uses up her request, and any refusal after that could be due to the
  // missing request instead of the name.
  const verdictsOn = async (wording: (typeof wordings)[number], texts: string[]) => {
    const verdicts = [];
    for (const text of texts) verdicts.push(await outcomeOf(ann.commit([wording(text)].flat())));
    return verdicts;
  };
  // Each spelling dodges a plain word search: a digit in place of a letter, full-width letters,
  // and a zero-width space with a combining stroke between the letters.
  const rude = ['B1tch!', 'ｄｉｃｋ', 'A big d\u200bi\u0335ck <3'];
  for (const wording of otherWordings)
    expect(await verdictsOn(wording, [...rude, 'Ann']), JSON.stringify(wording('…'))).toEqual([
      NO,
      NO,
      NO,
      YES,
    ]);
  // Names must pass more than the check for rude words: web addresses, phone numbers, official
  // titles and markup are refused too.
  const names = [...rude, 'evil.com', '0151 234567', 'Admin', '<b>', 'Ann'];
  // The slice serves only to count: eight names give seven refusals and one YES for the last.
  for (const wording of wordings)
    expect(await verdictsOn(wording, names), JSON.stringify(wording('…'))).toEqual([
      ...names.slice(1).map(() => NO),
      YES,
    ]);
});

/** Ids are looked up, and for words the rule above holds. So whoever adds a text must say which it is. */
it('knows the use of every text that one player can write and another can read', () => {
  // Finds out where a kind's owner comes from by filing a dummy document with telling ids. The
  // answer "first" means that the first id in its path is the owner. Kinds without accounts give
  // undefined and so never count as the owner's alone.
  const ownerOf = (kind: Kind) => {
    const filing: { accounts?(written: object): readonly (string | null)[] } = FILING[kind];
    return filing.accounts?.({ ids: ['first', 'second'], fields: {}, writer: 'writer' })[0];
  };
  // Leaves out kinds that nobody may read, that nobody may write, or that only their owner reads.
  // The rules are compared by identity, so a read rule that merely wraps firstInPath is treated as
  // open to others, and its texts are then checked as well.
  const isForOthers = (kind: Kind) => {
    const { read, write: mayWrite } = RULES[kind];
    const isOwnersAlone = read === firstInPath && ownerOf(kind) === 'first';
    return read !== nobody && mayWrite !== nobody && !isOwnersAlone;
  };
  // Each text becomes one line of use, kind and path, for example "name room guest9Name", so that
  // a failure shows which field is concerned.
  const texts = keysOf(DOCUMENTS)
    .filter(isForOthers)
    .flatMap((kind) => textsIn(DOCUMENTS[kind]).map(({ path, use }) => [use, kind, ...path].join(' ')));
  // Shows that the search finds texts at all. Without it, an empty result would pass the next
  // check too.
  expect(texts).toContain('name room guest9Name');
  // The use "connection" is accepted for the two signal kinds only. Anywhere else it is listed as
  // a failure, like any use outside name, words and id.
  expect(texts.filter((text) => !/^(name|words|id) |^connection (host|guest)Signal /.test(text))).toEqual([]);
});

// The helpers ask the same things again and again while friendship, room, settings and clock
// change around them. A verdict that differs from the one before is therefore due to what happened
// in between.
it('opens and shuts its doors with time', async () => {
  const server = await realBackend();
  const [ann, bob] = await Promise.all([server.player(), server.player()]);
  const roomId = await sample.hostRoom(ann, { private: true });
  const ask = (proof = {}) => outcomeOf(sample.askToBeFriends(bob, ann.uid, proof));
  const invite = () => outcomeOf(ann.set(doc('invite', bob.uid, 'i'), sample.sampleInvite(ann, roomId)));
  const takeName = (who: Backend) =>
    outcomeOf(who.set(doc('username', 'ann'), { uid: who.uid, name: 'Ann', createdAt: serverTime() }));
  // The entries of the list are awaited from left to right. Ann is refused the invitation to a
  // stranger and then takes her name, which Bob will try for later.
  const verdicts = [await invite(), await takeName(ann)];

  // Sitting in one room and being recorded as mates of one match lets Ann invite Bob. His request
  // still fails, because her setting accepts codes only, until it changes to "played".
  await sample.sitDown(bob, roomId, 1);
  await bob.set(doc('matchMates', roomId), { uids: [ann.uid, bob.uid], mode: 'trio', at: serverTime() });
  await ann.set(doc('user', ann.uid), { name: 'Ann', nameLower: 'ann', tag: '1234', reqFrom: 'code' });
  verdicts.push(await invite(), await ask({ matchRoomId: roomId }));
  await ann.update(doc('user', ann.uid), { reqFrom: 'played' });
  verdicts.push(await ask({ matchRoomId: roomId }));
  // One minute past a full day the shared match no longer counts as proof for a request.
  await server.clock.advance(DAY + MINUTE);
  verdicts.push(await ask({ matchRoomId: roomId }), await takeName(bob));
  // In order: invitation to a stranger, Ann's name, invitation after the match, request while
  // codes are demanded, request with "played", the same a day later, and Bob's grab for a name
  // that Ann still bears.
  expect(verdicts).toEqual([NO, YES, YES, NO, YES, NO, NO]);

  // Once Ann is called Anna, her former name can go to Bob, who was refused it above.
  await ann.set(doc('user', ann.uid), { name: 'Anna', nameLower: 'anna' });
  await ann.set(doc('declined', ann.uid, bob.uid), { at: serverTime() });
  // Brackets the end of a declined request: a minute short of seven days Bob is still refused, and
  // with that minute added he may ask again.
  await server.clock.advance(7 * DAY - MINUTE);
  expect([await takeName(bob), await invite(), await ask()]).toEqual([YES, NO, NO]);
  await server.clock.advance(MINUTE);
  expect(await ask()).toBe(YES);
});

it('lets an account miss ten friend codes in ten minutes, however it asks', async () => {
  const server = await realBackend();
  // Both players below get this same object, which makes the second a further connection of Eve's
  // account. The limit has to hold across the two.
  const device = { token: null };
  const [ann, eve] = [await server.player(), await server.player({ device })];
  const otherTab = await server.player({ device });
  // A claim on a code that is still free also reveals that it is free, so attempts to claim count
  // as misses like reads do.
  const claimed = (who: Backend, tag: string) =>
    set(doc('friendCode', `ann#${tag}`), { uid: who.uid, name: 'Ann', tag, createdAt: ann.serverNow() });
  await ann.commit([claimed(ann, '5000'), set(doc('user', ann.uid), { reqFrom: 'code' })]);
  await ann.set(doc('privateProfile', ann.uid), { tag: '5000' });
  const askWith = (code: string) => sample.askToBeFriends(eve, ann.uid, { code });
  // Twelve hits are more than the ten misses allowed. If hits were counted, the misses below would
  // already meet "too-many".
  for (let found = 0; found < 12; found++) await eve.read(doc('friendCode', 'ann#5000'));

  // Seven ways to learn whether a code exists: a read, a read from the other tab, a request with
  // the code as proof, a claim, a claim beside a second write, a deletion, and a read within a
  // transaction. A new way to reach friend codes belongs in this list.
  const misses: (() => Promise<unknown>)[] = [
    () => eve.read(doc('friendCode', 'ann#0001')),
    () => otherTab.read(doc('friendCode', 'ann#0002')),
    () => askWith('ann#0003'),
    () => eve.commit([claimed(eve, '0004')]),
    () => eve.commit([claimed(eve, '0005'), set(doc('chatConfig'), {})]),
    () => eve.delete(doc('friendCode', 'ann#0006')),
    () => eve.transaction((step) => step.read(doc('friendCode', 'ann#0007'))),
  ];
  // Some of these fail for reasons of their own, so only "too-many" is ruled out. They use up
  // seven of the ten.
  for (const miss of misses) expect(await outcomeOf(miss())).not.toBe('too-many');
  // Sent all at once, so that the count has to hold for lookups that overlap.
  const more = await Promise.all(Array.from({ length: 9 }, () => outcomeOf(misses[1]())));
  // Seven misses and nine more make sixteen. Ten are allowed, so at least six must be turned away.
  expect(more.filter((outcome) => outcome === 'too-many').length).toBeGreaterThanOrEqual(6);
  // Past the limit even the right code is refused; otherwise guessing could go on. Ten minutes
  // later the same request succeeds.
  expect(await outcomeOf(askWith('ann#5000'))).toBe('too-many');
  await server.clock.advance(10 * MINUTE);
  expect(await outcomeOf(askWith('ann#5000'))).toBe(YES);
});

it('seats an account in four rooms at a time', async () => {
  const server = await realBackend();
  const eve = await server.player();
  // Each call has a new player host a new room, so that Eve's own number of seats is the only
  // thing that differs between rounds.
  const sit = async () => {
    const roomId = await sample.hostRoom(await server.player());
    return { roomId, verdict: await outcomeOf(sample.sitDown(eve, roomId, 2)) };
  };
  const rooms = [];
  for (let round = 0; round < 5; round++) rooms.push(await sit());
  expect(rooms.map(({ verdict }) => verdict)).toEqual([YES, YES, YES, YES, NO]);
  const [{ roomId }] = rooms;
  // Leaving the first room brings Eve down to three seats. A new room makes it four again, and her
  // return to the first is then refused.
  await eve.update(doc('room', roomId), { guest2Uid: '' });
  expect([(await sit()).verdict, await outcomeOf(sample.sitDown(eve, roomId, 2))]).toEqual([YES, NO]);
});

it('lets a friend be pinged three times in ten minutes, half a minute apart', async () => {
  const server = await realBackend();
  const [ann, bob] = await Promise.all([server.player(), server.player()]);
  await sample.befriend(ann, bob);
  const ref = doc('ping', bob.uid, ann.uid);
  // The sender states the count n and the start of its window, win. A ping with n = 1 opens a
  // window at the server's time; a later one has to repeat the stored win, which is why it is read
  // first.
  const pingAfter = async (seconds: number, n: number) => {
    await server.clock.advance(seconds * 1000);
    const win = n === 1 ? serverTime() : ((await ann.read(ref))?.win ?? null);
    return outcomeOf(ann.set(ref, { fromName: 'Ann', at: serverTime(), n, win }));
  };
  const verdicts = [];
  // Traced in seconds: at 0 the first ping passes and a second at once is refused. At 30 starting
  // over with 1 is refused, but 2 passes; at 60 the third passes. At 90 there is no fourth. 90 +
  // 510 = 600, ten minutes after the window opened, so a new one may begin.
  for (const [seconds, n] of [
    [0, 1],
    [0, 2],
    [30, 1],
    [0, 2],
    [30, 3],
    [30, 3],
    [510, 1],
    // After a clock was set back nobody waits until it is there again.
    [-3600, 1],
  ]) {
    verdicts.push(await pingAfter(seconds, n));
  }
  expect(verdicts).toEqual([YES, NO, NO, YES, YES, NO, YES, YES]);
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
  // Ann has no private profile yet, so the first delivery is null. Waiting for it makes sure that
  // the watch stands before the friendship ends.
  await expect.poll(() => heard).toEqual([null]);
  // One commit ends the friendship and changes the watched document. If the right to read were
  // checked only when the watch began, the next delivery would bring Bob the hidden room.
  await ann.commit([erase(doc('friend', ann.uid, bob.uid)), set(secret, { matchRoomId: 'hidden' })]);
  await expect.poll(() => heard).toEqual([null, NO]);
});

it('survives thousands of senseless frames without one failure of its own', async () => {
  const server = await realBackend();
  const ann = await server.player();
  await sample.hostRoom(ann);
  // A fixed start gives the same sequence of picks on each run.
  let seed = 21;
  // A multiplicative generator: the first call turns 21 into 21 × 48,271 = 1,013,691. The products
  // stay below 2^53 and so are exact, and the seed never becomes 0, from which it could not
  // recover. The list must not be empty, or the index would be NaN.
  const pick = <Value>(values: readonly Value[]): Value => {
    seed = (seed * 48_271) % 2_147_483_647;
    return values[seed % values.length];
  };
  const deep = JSON.parse(`${'['.repeat(20)}${']'.repeat(20)}`);
  // Values that tend to break parsers and stores: a number near the largest double, a lone
  // surrogate, names found on every object's prototype, a quote that would end an SQL string, and
  // deep nesting.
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
  // Three proper markers and a malformed one. Adding 1e308 twice exceeds the largest double and
  // gives Infinity, which JSON cannot carry.
  const markers = [{ $: 'increment', by: 1e308 }, { $: 'remove' }, { $: 'serverTime' }, { $: 1 }];
  // Walks a value and now and then swaps a part for an oddity, at any depth and even the whole.
  // Most of each frame stays sound, so that it gets past the first checks and into the code behind
  // them.
  const spoil = (value: unknown): unknown => {
    if (pick([...'............!']) === '!') return pick(oddities);
    if (typeof value !== 'object' || !value) return value;
    return Array.isArray(value)
      ? value.map(spoil)
      : Object.fromEntries(Object.entries(value).map(([name, entry]) => [name, spoil(entry)]));
  };
  // Builds a frame that is nearly right. Its parts are drawn independently, so a query may come
  // with another query's values, or a write with fields of another kind.
  const frameOf = (uid: string) => {
    const kind = pick(keysOf(PATHS));
    // Splitting the path at its stars and dropping the first piece leaves one entry for each star,
    // so the number of ids fits the drawn kind.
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
    // A computed key named __proto__ makes an ordinary property instead of setting the prototype,
    // so the name really travels in the JSON.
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
    // Commits are listed three times to be drawn more often.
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
    // Carries the fields of every type at once, whichever type was drawn.
    return { type, ref, query: asked, target: pick([ref, asked]), writes, expect: [], ...call };
  };

  // Forgets earlier reports, so that the list at the end holds only what these frames cause.
  report.clear();
  const codes = new Set<string>();
  // 150 connections with 40 spoiled frames each make 6,000. A round ends only when the server
  // closes its connection, so a connection left open would stall the test.
  for (let socket = 0; socket < 150; socket++) {
    await new Promise<void>((done) => {
      const send = (frame: unknown) => session.receive(JSON.stringify(frame));
      // The callbacks below use session before its line is complete, which works because the
      // server first answers after the hello that follows.
      const session = server.running.accept({
        address: null,
        close: done,
        send(text) {
          const { type, uid, code, n } = JSON.parse(text);
          codes.add(code ?? type);
          // The answer to the closing read sets off a last frame that is broken JSON, no proper
          // frame, or a second hello. The server is expected to hang up on each of them.
          if (n === 999) session.receive(pick(['', '{', 'null', '[]', '{"type":"hello","version":1}']));
          if (type !== 'welcome') return;
          // Object turns a frame spoiled into null or a bare value into something that can be
          // spread, and the type "?" remains if none is left. As n is taken modulo 30, frames 31
          // to 40 reuse the numbers 1 to 10.
          for (let each = 1; each <= 40; each++)
            send({ type: '?', ...Object(spoil(frameOf(uid))), n: each % 30 });
          // The number 999 lies outside 0 to 29, so the answer to this read cannot be mistaken for
          // another.
          send({ type: 'read', n: 999 });
        },
      });
      send({ type: 'hello', version: WIRE_VERSION, token: null });
    });
  }
  // Shows that the frames reached the real work: some were answered, some delivered, and others
  // refused for different reasons. Had all failed at the door, the checks below would prove
  // little.
  expect([...codes]).toEqual(expect.arrayContaining(['reply', 'delivery', 'invalid', NO, 'not-found']));
  expect(report.list()).toEqual([]);
  // Ann is still served and her room still exists, although the frames kept naming her and room
  // documents.
  expect(await ann.list(query('ownRooms', { uid: ann.uid }))).toHaveLength(1);
  // An entry here would mean that a __proto__ in some frame had added a property to every object
  // in the process.
  expect(Object.keys(Object.prototype)).toEqual([]);
});
