// A room, and all that hangs on its id. A seat is claimed by a plain update: these rules are what decides the race.
import { MINUTE_MS } from '../../../src/game/core/time-units';
import type { Fields } from '../../../src/game/wire/backend/documents';
import type { ROOM_DOCUMENTS } from '../../../src/game/wire/backend/documents/rooms';
import { SEATS, type Seat, seatedAt, seatField, seatOf } from '../../../src/game/wire/backend/seats';
import { PARTY_SEATS } from '../../../src/game/wire/backend/sizes';
import { MOST_SEATS_TAKEN } from '../limits';
import { endOfConnection, isHost, isMember, isPlainId, roomsSatIn, rosterOf } from './rosters';
import {
  type Access,
  anyone,
  areFriends,
  type Change,
  changedFields,
  hasBlocked,
  nobody,
  type Rule,
  type Rules,
  secondInPath,
} from './rule';

const LONGEST_VOTE_MS = MINUTE_MS;

const selfOrHost = (access: Access) => secondInPath(access) || isHost(access);
const isAboutCaller = ({ uid, ids, after }: Change<'rejoin' | 'spectator'>) =>
  ids[1] === uid && after.uid === uid;

export const ROOM_RULES: Rules<keyof typeof ROOM_DOCUMENTS> = {
  room: { read: anyone, write: mayWriteRoom, delete: ({ uid, before }) => !before || before.hostUid === uid },
  dropResult: {
    read: secondInPath,
    // The host writes this for somebody else, so membership is asked of the uid in the document,
    // not of the caller.
    write: async (change) =>
      change.after.uid === change.ids[1] && (await isHost(change)) && isMember(change, change.after.uid),
    delete: selfOrHost,
  },
  rejoin: {
    read: selfOrHost,
    write: (change) => isAboutCaller(change) && isMember(change),
    delete: selfOrHost,
  },
  spectator: {
    read: selfOrHost,
    // The watched player need not be the room's host: a member will do, provided that member and
    // the caller are friends.
    async write(change) {
      const { hostUid: watched } = change.after;
      if (!isAboutCaller(change)) return false;
      return (await isMember(change, watched)) && areFriends(change.reader, watched, change.uid);
    },
    delete: selfOrHost,
  },
  hostSignal: signalsOf('host'),
  guestSignal: signalsOf('guest'),
  rematch: { read: isMember, write: mayVote, delete: isHost },
  matchLeavers: {
    read: isMember,
    write: (change) =>
      changesOnlyOwnEntry(change.uid, change.before?.left, change.after.left) && isMember(change),
    delete: isHost,
  },
  matchChat: {
    read: isMember,
    write: (change) => changesOnlyOwnEntry(change.uid, change.before?.c, change.after.c) && isMember(change),
    delete: isHost,
  },
  chatMessage: { read: secondInPath, write: nobody, delete: nobody },
};

/**
 * Three cases: a room that does not exist yet, a change by its host, and a player who takes,
 * alters or leaves one seat.
 */
async function mayWriteRoom(change: Change<'room'>): Promise<boolean> {
  const { uid, ids, before, after, reader } = change;
  const changed = changedFields(before, after);
  const seats = SEATS.filter((seat) => changed.some((field) => isOfSeat(field, seat)));
  // A seat counts as touched once one of its fields changes. The host may touch it if it is empty
  // afterwards, which permits sending a guest away but not seating or editing one.
  const hostClearsAtMost = after.hostUid === uid && seats.every((seat) => !seatedAt(after, seat));
  if (!before) {
    // A roster can outlast its room, so an id with a known host is left to that host; without a
    // roster the caller passes this test.
    const { hostUid = uid } = (await rosterOf(reader, ids[0])) ?? {};
    return isPlainId(ids[0]) && hostUid === uid && hostClearsAtMost && hasCodeOfItsOwn(change);
  }
  if (before.hostUid === uid) return hostClearsAtMost && hasCodeOfItsOwn(change);

  const ownSeat = seatOf(before, uid);
  const seat = ownSeat ?? seatOf(after, uid);
  // Moving from seat 1 to seat 2 in one write fails here: ownSeat is 1, and the changed fields of
  // seat 2 do not belong to it.
  if (!seat || !changed.every((field) => isOfSeat(field, seat))) return false;
  if (ownSeat) return [uid, ''].includes(seatedAt(after, seat));
  if (!isOpenTo(before, seat, uid) || (before.private && (await hasBlocked(reader, before.hostUid, uid))))
    return false;
  // This room is not among those counted yet, hence the strict comparison: at a limit of 3, a
  // player seated in 2 may claim a third.
  return (await roomsSatIn(reader, uid)).length < MOST_SEATS_TAKEN;
}

/** Friends who type an open room's code must not land with a stranger who took the same. */
async function hasCodeOfItsOwn({ ids, before, after, reader }: Change<'room'>): Promise<boolean> {
  const isKept = before && isListed(before) && before.code === after.code;
  if (isKept || !isListed(after)) return true;
  const index = { column: 'b', label: after.code, order: 'DESC' } as const;
  // Two rows are enough: if one is this room itself, the other shows that a second room has the
  // code.
  return (await reader.rows({ kind: 'room', index }, 2)).every(({ id }) => id === ids[0]);
}

export function isListed(room: Fields<'room'>): boolean {
  return room.status === 'open' && !room.private;
}

function isOfSeat(field: string, seat: Seat): boolean {
  return field.startsWith(seatField(seat, ''));
}

function isOpenTo(room: Fields<'room'>, seat: Seat, uid: string): boolean {
  const exists = !room.private || seat <= PARTY_SEATS.length;
  return exists && !seatedAt(room, seat) && room.status !== 'match' && room.kickUid !== uid;
}

function signalsOf(end: 'host' | 'guest'): Rule<'hostSignal' | 'guestSignal'> {
  return {
    read: async (access) => (await endOfConnection(access)) !== null,
    write: async (change) =>
      !change.before && change.after.from === change.uid && (await endOfConnection(change)) === end,
    // Somebody at neither end gives null, turned into a text that matches no end. The host may
    // remove the guest's signals, but not the other way round.
    delete: async (removal) => ['host', end].includes((await endOfConnection(removal)) ?? ''),
  };
}

async function mayVote({ uid, ids, before, after, reader }: Change<'rematch'>): Promise<boolean> {
  const roster = await rosterOf(reader, ids[0]);
  if (!roster?.members.includes(uid) || after.hostUid !== roster.hostUid) return false;
  if (!changesOnlyOwnEntry(uid, before?.votes, after.votes) || after.until > reader.now + LONGEST_VOTE_MS)
    return false;
  // The first write sets up the vote; from then on hostUid, kind and until are fixed. Setting go
  // is up to the host at either stage.
  const open = [
    ...(before ? [] : ['hostUid', 'kind', 'until']),
    'votes',
    ...(uid === roster.hostUid ? ['go'] : []),
  ];
  return changedFields(before, after).every((field) => open.includes(field));
}

/**
 * An entry that vanishes counts as changed too, so nobody can drop another's. Where nothing was
 * there before, the first write may hold the caller's entry alone.
 */
function changesOnlyOwnEntry(uid: string, before: object | undefined, after: object): boolean {
  return changedFields(before, after).every((key) => key === uid);
}
