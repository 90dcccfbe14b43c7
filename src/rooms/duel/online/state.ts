// What online play remembers for the life of the page. None of it is stored.
import { Lifetime } from '../../../base/platform/lifetime';
import type { Fields } from '../../../game/wire/backend/documents';
import { roomMemberUids, SEATS, seatedAt, seatField } from '../../../game/wire/backend/seats';
import type { ArenaResultContext } from '../results/types';
import { duel } from '../state';
import type { OwnFighter } from '../types';

/** The people of one match, for what they do together on its results. */
export interface RematchScope {
  kind: 'party' | 'friendly';
  /** The id of the match's room. */
  key: string;
  hostUid: string;
  members: string[];
  names: Record<string, string>;
}

interface OnlineState extends Pick<ArenaResultContext, 'queueAgain' | 'chat'> {
  /** Of the running match, or the one whose results are showing. */
  rematch: RematchScope | null;
  /** What holds a room, a seat or a connection before a match. */
  activity: Lifetime | null;
}

export const online: OnlineState = { rematch: null, activity: null };

/** Says where the coming match is from, and so how it pays and where its results lead. */
export function prepareOnline(kind: 'quick' | 'friendly' | 'party', fighter: OwnFighter): void {
  Object.assign(online, { rematch: null, chat: null });
  duel.myFighter = fighter;
  duel.isQuickMatch = kind === 'quick';
  duel.isFunMatch = kind === 'friendly';
  duel.isPartyMatch = kind === 'party';
}

/** Ends the one before. A page that closes gives its room and its seat back too. */
export function beginActivity(): Lifetime {
  cancelActivity();
  const life = new Lifetime('lobby');
  life.listen(window, 'pagehide', () => life.end());
  online.activity = life;
  return life;
}

export function cancelActivity(): void {
  online.activity?.end();
}

/** Null for fewer than two people. */
export function makeRematchScope(
  kind: RematchScope['kind'],
  key: string,
  room: Fields<'room'>,
  given: readonly string[] = roomMemberUids(room),
): RematchScope | null {
  const members = [...new Set(given.filter(Boolean))];
  const guestNames = SEATS.map((seat) => [seatedAt(room, seat), room[seatField(seat, 'Name')] ?? '']);
  const names = Object.fromEntries(
    [[room.hostUid, room.hostName ?? ''], ...guestNames].filter(([uid]) => uid),
  );
  return members.length >= 2 ? { kind, key, hostUid: room.hostUid, members, names } : null;
}
