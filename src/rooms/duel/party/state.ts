// What the party remembers for the life of the page. Of all this only `after/note.ts` stores something.
import { serverNow } from '../../../base/backend';
import type { DuelHost } from '../../../base/net/transport';
import type { End, Lifetime } from '../../../base/platform/lifetime';
import { render } from '../../../base/ui/navigation';
import { funFlags } from '../../../game/core/flags';
import { type InvitedFriend, isFinal } from '../../../game/meta/party/invites';
import {
  guestsOf,
  type Member,
  type PartyRoom,
  type Place,
  type RoomWrite,
} from '../../../game/meta/party/members';
import type { Arrival } from '../../../game/meta/party/rematch';
import { type PartySnapshot, pendingMembers } from '../../../game/meta/party/snapshot';

export interface PendingInvite extends InvitedFriend {
  docId: string;
}

/** The player's place in a party's room. */
export interface Membership {
  roomId: string;
  uid: string;
  place: Place;
  hostUid: string;
  life: Lifetime;
  write(fields: RoomWrite): Promise<void>;
  watch(follow: (room: PartyRoom | null) => void): End;
  /** The leader removes the room, a guest frees the seat. Whose page ends may only be reloading, and says so by `mayBeBack`. */
  giveUp(options?: { mayBeBack: boolean }): Promise<void>;
}

/** A room that is kept over its match. */
export interface KeptRoom extends Membership {
  /** As a guest has last heard of it: once it is gone, this tells why. */
  lastRoom?: PartyRoom;
}

/** A party that is gathering. Its lifetime ends when it is left, and when its match starts. */
export interface Lobby extends Membership {
  /** The newest version. */
  room: PartyRoom;
  /** Only the leader has it here. */
  net: DuelHost | null;
  pending: Map<string, PendingInvite>;
  /** The friend whom each invite's document asks into this room. */
  sentInvites: Map<string, string>;
  /** On the leader: the guests whose page has ended a moment ago. */
  reloading: Map<string, { guest: Member; until: number }>;
  countdown: { at: number; life: Lifetime; hasFired: boolean } | null;
  /** The leader has written a countdown that the room may not show yet. */
  isStartSent: boolean;
  /** The connections then belong to the match. */
  hasStarted: boolean;
  /** The newest write of the player's fighter. */
  seatWrite: Promise<unknown>;
}

/** Whoever cares about the room makes one of these for each lobby. It is called for every version of the room. */
export type RoomFollower = (room: PartyRoom) => void;

/** Some may still be on the way back from the last match. */
interface Gathering {
  is: 'gathering';
  lobby: Lobby;
  snapshot: PartySnapshot | null;
  rematch: Arrival | null;
}

interface InMatch {
  is: 'in a match';
  snapshot: PartySnapshot;
  /** Not over a quick match, nor where somebody's page could not find back to it. */
  kept: KeptRoom | null;
}

/** From a match or after a reload, and not in a room yet. */
interface ComingBack {
  is: 'coming back';
  snapshot: PartySnapshot | null;
  kept: KeptRoom | null;
  rematch: Arrival | null;
  /** After a reload, until it is known whether the party still stands. */
  isUnsure: boolean;
}

/** The leader's page has ended, and may only be reloading: a guest takes its next invite unasked. */
interface AwaitingLeader {
  is: 'awaiting the leader';
  uid: string;
  until: number;
}

type PartyState = { is: 'alone' } | Gathering | InMatch | ComingBack | AwaitingLeader;

const ALONE: PartyState = { is: 'alone' };

let state: PartyState = ALONE;

/** How long a guest counts on a leader whose page has ended. */
export const REUNION_MS = 45_000;

/** For all to read: only the functions below lead from one state to another. What belongs to another state is null. */
export const party = {
  get state(): PartyState {
    return state;
  },
  get lobby(): Lobby | null {
    return state.is === 'gathering' ? state.lobby : null;
  },
  /** A room that is kept over its match, until the player is back in it. */
  get kept(): KeptRoom | null {
    return 'kept' in state ? state.kept : null;
  },
  /** The others as the match began, and afterwards who of them is still awaited. */
  get snapshot(): PartySnapshot | null {
    return 'snapshot' in state ? state.snapshot : null;
  },
  /** Those who have voted for another match with the player. */
  get rematch(): Arrival | null {
    return 'rematch' in state ? state.rematch : null;
  },
};

/** From anywhere into a room. Who was awaited on the way there is awaited in it. */
export function gatherIn(lobby: Lobby): void {
  const { snapshot, rematch } = party;
  const isSameParty = snapshot?.hostUid === lobby.hostUid;
  state = { is: 'gathering', lobby, snapshot: isSameParty ? snapshot : null, rematch };
  lobby.life.add(() => {
    if (party.lobby === lobby) comeBack(party.snapshot);
  });
}

/** From the lobby, or by a page that finds its match again. */
export function goIntoMatch(snapshot: PartySnapshot | null, kept: KeptRoom | null = null): void {
  state = snapshot ? { is: 'in a match', snapshot, kept } : ALONE;
  kept?.life.add(() => {
    if ('kept' in state && state.kept === kept) state.kept = null;
    endWayBackToNobody();
  });
}

/** From a match, from a room that was left, or by a page that was reloaded. */
export function comeBack(
  snapshot: PartySnapshot | null,
  { rematch = null, isUnsure = false }: Partial<Pick<ComingBack, 'rematch' | 'isUnsure'>> = {},
): void {
  state = { is: 'coming back', snapshot, kept: party.kept, rematch, isUnsure };
  endWayBackToNobody();
}

/** From a party whose leader's page has ended. Not for one who sits in another by now, plays, or is on the way back to one. */
export function awaitLostLeader(uid: string): void {
  if (state.is === 'alone' || state.is === 'awaiting the leader')
    state = { is: 'awaiting the leader', uid, until: serverNow() + REUNION_MS };
}

/** From anywhere. Whoever calls it has given up the room. */
export function beAlone(): void {
  state = ALONE;
}

/** Nobody is waited for any more. */
export function forgetOthers(): void {
  if (state.is === 'gathering' || state.is === 'coming back') state.snapshot = null;
  endWayBackToNobody();
  render();
}

export function forgetRematch(): void {
  if (state.is === 'gathering') state.rematch = null;
}

function endWayBackToNobody(): void {
  if (state.is === 'coming back' && !state.snapshot && !state.kept && !state.isUnsure) beAlone();
}

let lastMove: Promise<unknown> = Promise.resolve();

/**
 * Opening a party, leading it back from a match and going over to another's wait for each other, or the slower would undo the
 * quicker.
 */
export function inTurn<Result>(move: () => Promise<Result>): Promise<Result> {
  const moved = lastMove.then(move);
  lastMove = moved.catch(() => {});
  return moved;
}

export function leaderStartOn(): boolean {
  return funFlags.on('partyLeaderStart');
}

export function partyPersistOn(): boolean {
  return leaderStartOn() && funFlags.on('partyPersist');
}

export function ledLobby(): Lobby | null {
  return party.lobby?.place === 'host' ? party.lobby : null;
}

export function canInvite(): boolean {
  return party.lobby ? party.lobby.place === 'host' : party.snapshot?.role !== 'guest';
}

/** The lobby, once a guest sits in it. */
export function formedLobby(): Lobby | null {
  return party.lobby && guestsOf(party.lobby.room).length > 0 ? party.lobby : null;
}

/** Those invited who may still come. */
export function openInvites(): PendingInvite[] {
  return [...(party.lobby?.pending.values() ?? [])].filter(({ state }) => !isFinal(state));
}

/** A leader who is alone and waits for nobody plays on as if there were no party. */
export function standingLobby(): Lobby | null {
  return openInvites().length > 0 ? party.lobby : formedLobby();
}

/** Those who are still on the way back to the party. */
export function returningMembers(): Member[] {
  return pendingMembers(party.snapshot, party.lobby?.room, serverNow());
}

export function isUnsureOfParty(): boolean {
  return state.is === 'coming back' && state.isUnsure;
}

/** Also right after a reload, before it is known who is. */
export function isAwaitingParty(): boolean {
  return isUnsureOfParty() || returningMembers().length > 0;
}

export function isLostLeader(uid: string): boolean {
  return state.is === 'awaiting the leader' && state.uid === uid && serverNow() < state.until;
}
