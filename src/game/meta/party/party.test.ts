/*
 * Checks the rules of a party by calling them with plain values: the start, the return after a
 * match, invites and pings, and what the stage shows. Where a rule depends on time, the test hands
 * it the moment as a number, so no clock is faked and limits are tried at the exact millisecond.
 * The cases share one room of three and vary it by spreading changes over a copy. Some tests call
 * a rule several times on one snapshot or memory, and there the order of the calls matters.
 */
import { describe, expect, it } from 'vitest';
import { type Invite, invitesWorthKeeping, nextState } from './invites';
import {
  closedRanks,
  FREE_SEATS,
  FULL_PARTY,
  guestsOf,
  membersOf,
  type PartyRoom,
  seatClearWrite,
} from './members';
import { partyModesForSize } from './modes';
import { offlineSweep, returnPlan, sigPeer } from './persist';
import { type PingRecord, pingPlan } from './pings';
import { podiumsFor } from './podiums';
import { arrivalHold, decide, newVote } from './rematch';
import { invitesDue, markHome, rejoinDecision, settled, snapshotParty } from './snapshot';
import { countdownText, hostStartState, type PartyStartInput, pressStart } from './start';
import { newSuggestions } from './suggestions';

const MINUTE = 60_000;
/**
 * Ann leads, bob has seat 1 and cy seat 2. No ready or away fields are set, and `guestsOf` reads
 * their absence as false.
 */
const ROOM: PartyRoom = {
  name: 'Brave Voltfox',
  code: 'ABCD',
  sp: 'voltfox',
  em: '',
  status: 'party',
  createdAt: 0,
  hostUid: 'ann',
  hostName: 'Ann',
  guest1Uid: 'bob',
  guest1Name: 'Bob',
  guest2Uid: 'cy',
  guest2Name: 'Cy',
};
/**
 * The free seats must be spread last, so that their empty values overwrite bob and cy.
 */
const ALONE = { ...ROOM, ...FREE_SEATS };

describe('the start', () => {
  const guests = [{ name: 'Bob', ready: true }];
  // A party that may start. Each row below changes only what it names.
  const set: PartyStartInput = {
    guests,
    pendingNames: [],
    blockedCount: 0,
    awayNames: [],
    connectedSlots: 1,
    rmHold: false,
  };

  // Rows with two obstacles fix which one is told: a blocked guest comes before an absent one, an
  // absent one before a missing connection, and that before the hold of a rematch.
  it.each<[Partial<PartyStartInput>, string, boolean]>([
    [{}, 'START', true],
    [{ guests: [] }, 'START', false],
    [{ guests: [], pendingNames: ['Ana'] }, 'WAITING FOR ANA…', false],
    [{ blockedCount: 1, awayNames: ['Bob'] }, 'UPDATE NEEDED', false],
    [{ awayNames: ['Bob'], connectedSlots: 0 }, 'WAITING FOR BOB…', false],
    [{ connectedSlots: 0, rmHold: true }, 'CONNECTING…', false],
    [{ rmHold: true }, 'WAITING…', false],
  ])('%j reads %s', (changes, label, enabled) => {
    expect(hostStartState({ ...set, ...changes })).toMatchObject({ label, enabled });
  });

  it('asks before it starts without those who hold on', () => {
    const holding = ['Bob', 'Cy'].map((name) => ({ name, ready: false }));
    const state = hostStartState({ ...set, guests: holding, connectedSlots: 2 });
    expect(pressStart(state, false, 5)).toEqual({
      action: 'confirm',
      prompt: "Bob and Cy aren't ready. Start anyway?",
    });
    // The same state passes once the second argument is true. Pressed at 5, it sets the countdown
    // to 1005, a second later.
    expect(pressStart(state, true, 5)).toEqual({
      action: 'go',
      write: { hostReady: true, countdownAt: 1005 },
    });
    expect([countdownText(900, true), countdownText(2100, true), countdownText(900, false)]).toEqual([
      'GO!',
      '3',
      '1',
    ]);
  });

  it('offers a full party only what has room for it, and moves a lone guest up', () => {
    expect(partyModesForSize(2, { santa: false })).toEqual(['trio', 'duos', 'versus', 'heist']);
    expect(partyModesForSize(FULL_PARTY, { santa: true })).toEqual(['trio', 'heist', 'santa']);
    // With seat 1 cleared, cy is the only guest left in seat 2. `closedRanks` empties both seats
    // and writes cy into the first, hence place 1.
    expect(guestsOf(closedRanks({ ...ROOM, ...seatClearWrite(1) }))).toMatchObject([{ place: 1, uid: 'cy' }]);
  });
});

describe('after a match', () => {
  // Null is a room that is gone, undefined one that could not be read, so ann reuses the second
  // but not the first. In the last row bob still has his seat, but the changed leader is looked at
  // first.
  it.each<[PartyRoom | null | undefined, string, string]>([
    [null, 'ann', 'legacy'],
    [undefined, 'ann', 'host-reuse'],
    [{ ...ROOM, status: 'match' }, 'bob', 'guest-wait'],
    [undefined, 'bob', 'guest-wait'],
    [ROOM, 'bob', 'guest-rejoin'],
    [ALONE, 'bob', 'gone'],
    [{ ...ROOM, hostUid: 'eve' }, 'bob', 'legacy'],
  ])('plan %#', (room, uid, plan) => expect(returnPlan(room, uid, 'ann')).toBe(plan));

  it('gives each match its own signals, and frees a seat after a minute offline', () => {
    expect([sigPeer(1), sigPeer(2, 3)]).toEqual(['s1', 's2g3']);
    // The first sweep notes both at 0. The next ones list only bob, so cy is forgotten, and bob is
    // cleared at exactly 60 000 ms, not one earlier.
    const { state } = offlineSweep(new Map(), ['bob', 'cy'], 0);
    expect(offlineSweep(state, ['bob'], MINUTE - 1)).toEqual({ state: new Map([['bob', 0]]), clear: [] });
    expect(offlineSweep(state, ['bob'], MINUTE).clear).toEqual(['bob']);
  });

  it('has the leader invite the missing every four minutes, and a guest accept only its own leader', () => {
    const [leader, guest] = [snapshotParty(ROOM, 'ann', 0), snapshotParty(ROOM, 'bob', 0)];
    // `snapshotParty` can answer null, as it does for a leader alone. The throw also narrows both
    // types for the calls below.
    if (!leader || !guest) throw new Error('no snapshot');
    const due = (now: number, room = ALONE) => invitesDue(leader, room, now).map(({ uid }) => uid);
    // These must be asked before `markHome`: until then nobody is due an invite, and the guest
    // holds even its own leader's.
    expect([snapshotParty(ALONE, 'ann', 0), due(0), rejoinDecision(guest, 'ann', 0)]).toEqual([
      null,
      [],
      'hold',
    ]);
    markHome(leader, 0);
    markHome(guest, 0);
    // Both guests are due at 0 and nobody a minute later. After four minutes only bob is, because
    // cy sits in seat 1 by then.
    expect([due(0), due(MINUTE), due(4 * MINUTE, { ...ALONE, guest1Uid: 'cy' })]).toEqual([
      ['bob', 'cy'],
      [],
      ['bob'],
    ]);
    expect([settled(leader, ALONE, 0), settled(leader, ROOM, 0), settled(leader, ALONE, 5 * MINUTE)]).toEqual(
      [false, true, true],
    );
    expect(['ann', 'cy'].map((uid) => rejoinDecision(guest, uid, 0))).toEqual(['join', null]);
  });

  // Until 20 000 ms a missing member is waited for, and eve's vote does not stand in for cy's.
  // From then on ann and one other are enough, but neither ann alone nor the guests without her.
  it.each([
    [['ann', 'bob', 'cy'], 0, 'go'],
    [['ann', 'bob', 'eve'], 19_999, 'wait'],
    [['ann', 'bob'], 20_000, 'go'],
    [['bob', 'cy'], 20_000, 'fail'],
    [['ann'], 20_000, 'fail'],
  ])('votes of %j at %i ms: %s', (voters, now, verdict) => {
    // `votes` comes after the spread, so it replaces whatever `newVote` put there.
    const vote = {
      ...newVote('ann', 'party', voters[0], 0),
      votes: Object.fromEntries(voters.map((uid) => [uid, 0])),
    };
    expect(decide(vote, ['ann', 'bob', 'cy'], now)).toBe(verdict);
  });

  it('holds a rematch until its voters are ready, or its time is up', () => {
    const arrival = { voters: ['bob'], until: 15 };
    const holds = [
      arrivalHold(arrival, ROOM, 0),
      arrivalHold(arrival, { ...ROOM, guest1Ready: true }, 0),
      arrivalHold(arrival, ALONE, 15),
    ];
    expect(holds).toEqual([true, false, false]);
  });
});

describe('invites', () => {
  it('never go back a state', () => {
    // A final state such as `noanswer` ignores even a refusal, while `declined` turns any state
    // still in progress into `busy`.
    const steps = [
      nextState('seen', 'joining'),
      nextState('joining', 'seen'),
      nextState('noanswer', 'declined'),
      nextState('sent', 'declined'),
    ];
    expect(steps).toEqual(['joining', null, null, 'busy']);
  });

  it('are kept one for each sender, and only while they live', () => {
    // The first letter of the id is the sender, so a1 and a2 compete.
    const invite = (id: string, createdAt: number, expireAt: number): Invite => ({
      id,
      fromUid: id[0],
      fromName: '',
      roomId: 'r',
      code: '',
      mode: 'trio',
      createdAt,
      expireAt,
    });
    const invites = [invite('a2', 4, 90), invite('c1', 3, 9), invite('b1', 2, 50), invite('a1', 1, 40)];
    // By creation the order is a1, b1, c1, a2. At 10, c1 has expired at 9, and a2 replaces a1
    // because 90 is later than 40. A map keeps the place of a key that is set again, so a still
    // precedes b.
    expect(invitesWorthKeeping(invites, 10).map(({ id }) => id)).toEqual(['a2', 'b1']);
  });

  // The rows fix the edges: a ping exactly 30 s after the last is allowed, a fourth waits for the
  // window's ten minutes to end, and a window that lies an hour ahead of the clock is dropped.
  it.each<[PingRecord | null, number, object]>([
    [null, 0, { ok: true, newWindow: true, left: 2 }],
    [{ win: 0, n: 1, at: 0 }, 20_000, { ok: false, left: 2, waitMs: 10_000 }],
    [{ win: 0, n: 2, at: 30_000 }, MINUTE, { ok: true, newWindow: false, n: 3, left: 0 }],
    [{ win: 0, n: 3, at: MINUTE }, 90_000, { ok: false, left: 0, waitMs: 510_000 }],
    [{ win: 0, n: 3, at: MINUTE }, 10 * MINUTE, { ok: true, n: 1 }],
    [{ win: 60 * MINUTE, n: 3, at: 61 * MINUTE }, 0, { ok: true, n: 1 }],
  ])('a ping after %j at %i ms', (record, now, plan) => expect(pingPlan(record, now)).toMatchObject(plan));
});

describe('the stage', () => {
  it('shows a suggestion once, and an old one not to a newcomer', () => {
    const suggesting = (n: number, sp = 'voltfox') => ({ ...ROOM, hostSug: { to: 'bob', sp, n } });
    // One memory for all four calls: the repeated 2 stays hidden because it was shown just before.
    // The last suggestion has a new number but an unknown species.
    const seen = {};
    const shown = [suggesting(1), suggesting(2), suggesting(2), suggesting(3, 'unheard_of')].map(
      (room) => newSuggestions(room, 'bob', seen, 40_000).length,
    );
    expect(shown).toEqual([0, 1, 0, 0]);
    expect(['bob', 'cy'].map((uid) => newSuggestions(suggesting(30_000), uid, {}, 40_000).length)).toEqual([
      1, 0,
    ]);
  });

  it('fills the podiums with members, the awaited, the invited and then friends, each once', () => {
    const [ann, bob] = membersOf(ROOM);
    const invites = [{ uid: 'bob', name: 'Bob', state: 'sent' as const }];
    const nobody = { members: [], returning: [], invites: [], onlineFriends: [], canInvite: true };
    const kinds = (given: Partial<Parameters<typeof podiumsFor>[0]>) =>
      podiumsFor({ ...nobody, ...given }).map(({ kind }) => kind);
    expect(kinds({ invites, onlineFriends: [{ uid: 'bob' }, { uid: 'cy' }] })).toEqual([
      'inviting',
      'friend',
    ]);
    // Bob is awaited, invited and an online friend at once, yet gets one podium, under the first
    // of these kinds.
    expect(kinds({ returning: [bob], invites, onlineFriends: [{ uid: 'bob' }] })).toEqual([
      'returning',
      'empty',
    ]);
    expect(kinds({ members: [ann], canInvite: false })).toEqual(['member']);
  });
});
