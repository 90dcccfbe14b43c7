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
import { type PartyMode, USUAL_MODE } from '../../../game/meta/party/modes';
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

interface PartyState {
  lobby: Lobby | null;
  /** A room that is kept over its match, until the player is back in it. */
  kept: KeptRoom | null;
  snapshot: PartySnapshot | null;
  /** On the leader, after a vote for a rematch. */
  arrival: Arrival | null;
  /** On a guest: when it went back to the party for a rematch. */
  rematchAt: number | null;
  /** On a guest whose leader's page has ended: it may only be reloading, and its next invite is taken unasked. */
  lostLeader: { uid: string; until: number } | null;
  /** After a reload, until it is known whether the party still stands. */
  isComingBack: boolean;
  /** On the way into another's party: why the own one ends needs no word. */
  isMoving: boolean;
  /** The mode of the party that the next invite opens. */
  inviteMode: PartyMode;
}

export const party: PartyState = {
  lobby: null,
  kept: null,
  snapshot: null,
  arrival: null,
  rematchAt: null,
  lostLeader: null,
  isComingBack: false,
  isMoving: false,
  inviteMode: USUAL_MODE,
};

/** How long a guest counts on a leader whose page has ended, and comes unasked. */
export const REUNION_MS = 45_000;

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

/** Also right after a reload, before it is known who is. */
export function isAwaitingParty(): boolean {
  return party.isComingBack || returningMembers().length > 0;
}

export function awaitLostLeader(uid: string): void {
  party.lostLeader = { uid, until: serverNow() + REUNION_MS };
}

export function isLostLeader(uid: string): boolean {
  const { lostLeader, lobby } = party;
  return !lobby && lostLeader?.uid === uid && serverNow() < lostLeader.until;
}

export function setPartyReturn(snapshot: PartySnapshot | null): void {
  party.snapshot = snapshot;
  render();
}
