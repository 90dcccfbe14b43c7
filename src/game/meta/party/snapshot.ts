// Every member's note of the party, taken as a match starts. Afterwards it says who is still awaited.
import { type Member, memberOf, membersOf, type PartyRoom } from './members';
import { modeOf, type PartyMode } from './modes';

export interface PartySnapshot {
  role: 'host' | 'guest';
  mode: PartyMode;
  hostUid: string;
  /** The others. */
  members: Member[];
  stage: 'match' | 'home';
  until: number;
  /** When each was last invited back. */
  sentAt: Map<string, number>;
  dropped: Set<string>;
}

export const RETURN_TTL_MS = 300_000;
const MATCH_MAX_MS = 1_200_000;
const RESEND_MS = 240_000;

/** Null for one who sits there alone, or not at all. */
export function snapshotParty(room: PartyRoom, myUid: string, now: number): PartySnapshot | null {
  const members = membersOf(room).filter(({ uid }) => uid !== myUid);
  if (!memberOf(room, myUid) || members.length === 0) return null;
  const role = room.hostUid === myUid ? 'host' : 'guest';
  return newSnapshot({ role, mode: modeOf(room), hostUid: room.hostUid, members }, now);
}

export function newSnapshot(
  party: Pick<PartySnapshot, 'role' | 'mode' | 'hostUid' | 'members'>,
  now: number,
): PartySnapshot {
  return { ...party, stage: 'match', until: now + MATCH_MAX_MS, sentAt: new Map(), dropped: new Set() };
}

export function markHome(snapshot: PartySnapshot, now: number): void {
  snapshot.stage = 'home';
  snapshot.until = now + RETURN_TTL_MS;
}

export function isLive(snapshot: PartySnapshot | null, now: number): snapshot is PartySnapshot {
  return snapshot !== null && now < snapshot.until;
}

/** A guest takes its own leader's invite unasked, but not while it is still on the results. */
export function rejoinDecision(snapshot: PartySnapshot | null, fromUid: string, now: number) {
  if (!isLive(snapshot, now) || snapshot.role !== 'guest' || snapshot.hostUid !== fromUid) return null;
  return snapshot.stage === 'home' ? 'join' : 'hold';
}

export function pendingMembers(
  snapshot: PartySnapshot | null,
  room: PartyRoom | undefined,
  now: number,
): Member[] {
  if (!isLive(snapshot, now) || snapshot.stage !== 'home') return [];
  return snapshot.members.filter(({ uid }) => !snapshot.dropped.has(uid) && !(room && memberOf(room, uid)));
}

/** Notes them as invited. */
export function invitesDue(snapshot: PartySnapshot, room: PartyRoom | undefined, now: number): Member[] {
  const awaited = snapshot.role === 'host' ? pendingMembers(snapshot, room, now) : [];
  const due = awaited.filter(({ uid }) => now - (snapshot.sentAt.get(uid) ?? -Infinity) >= RESEND_MS);
  for (const { uid } of due) snapshot.sentAt.set(uid, now);
  return due;
}

export function settled(snapshot: PartySnapshot, room: PartyRoom | undefined, now: number): boolean {
  return (
    now >= snapshot.until || (snapshot.stage === 'home' && pendingMembers(snapshot, room, now).length === 0)
  );
}
