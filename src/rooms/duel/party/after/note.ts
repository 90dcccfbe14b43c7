// What the next page must know to bring the player back into the party. A phone ends a page without a word, and an
// impatient player reloads it again on the way back: so the note stands until the player sits in a party, or has left it.
import { sessionStore } from '../../../../base/platform/storage';
import { keys } from '../../../../game/core/keys';
import { finiteOr } from '../../../../game/core/numbers';
import { isOwnKey } from '../../../../game/core/own';
import { isRecord } from '../../../../game/core/records';
import type { Member } from '../../../../game/meta/party/members';
import { PARTY_MODES, type PartyMode, USUAL_MODE } from '../../../../game/meta/party/modes';
import type { Membership } from '../state';

type Place = Pick<Membership, 'roomId' | 'uid' | 'hostUid'>;
type Friend = Pick<Member, 'uid' | 'name'>;

export interface PartyNote extends Place {
  mode: PartyMode;
  others: Friend[];
  /** By the leader, and without an answer yet. */
  invited: Friend[];
  /** The invites into that room, by document. A page that was killed has withdrawn none. */
  sent: [id: string, uid: string][];
  /** On the device's clock. */
  at: number;
}

/** Past this the others have gone on without the player. */
const LONGEST_ABSENCE_MS = 60_000;

export function keepNote(
  { roomId, uid, hostUid }: Place,
  mode: PartyMode,
  members: readonly Friend[],
  openInvites: readonly Friend[] = [],
  sent: Iterable<[id: string, uid: string]> = [],
): void {
  const [others, invited] = [members, openInvites].map((friends) =>
    friends.map((friend) => ({ uid: friend.uid, name: friend.name })),
  );
  const note: PartyNote = { roomId, uid, hostUid, mode, others, invited, sent: [...sent], at: Date.now() };
  sessionStore.setJson(keys.session.partyLeft, note);
}

export function forgetNote(): void {
  sessionStore.remove(keys.session.partyLeft);
}

/** The player has neither left the party since, nor sat down again. */
export function isNoteKept(): boolean {
  return sessionStore.get(keys.session.partyLeft) !== null;
}

/** A clock that was set back does not make it longer. */
export function absenceLeftMs({ at }: PartyNote): number {
  return LONGEST_ABSENCE_MS - Math.max(0, Date.now() - at);
}

export function readNote(): PartyNote | null {
  const note = soundNote(sessionStore.getJson(keys.session.partyLeft));
  return note && absenceLeftMs(note) >= 0 ? note : null;
}

function soundNote(stored: unknown): PartyNote | null {
  if (!isRecord(stored)) return null;
  const { roomId, uid, hostUid, at } = stored;
  if (typeof roomId !== 'string' || typeof uid !== 'string' || typeof hostUid !== 'string') return null;
  const mode = isOwnKey(PARTY_MODES, stored.mode) ? stored.mode : USUAL_MODE;
  const [others, invited] = [stored.others, stored.invited].map(soundFriends);
  return {
    roomId,
    uid,
    hostUid,
    mode,
    others,
    invited,
    sent: soundInvites(stored.sent),
    at: finiteOr(at, 0),
  };
}

function soundInvites(stored: unknown): PartyNote['sent'] {
  const invites = Array.isArray(stored) ? stored.filter(Array.isArray) : [];
  return invites.map(([id, uid]) => [String(id), String(uid)]);
}

function soundFriends(stored: unknown): Friend[] {
  const friends = Array.isArray(stored) ? stored.filter(isRecord) : [];
  return friends.map(({ uid, name }) => ({ uid: String(uid), name: String(name) }));
}
