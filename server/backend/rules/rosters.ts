// Who belongs to a match. The server notes it whenever a room is written, and still knows when the room is gone.
import { HOUR_MS } from '../../../src/game/core/time-units';
import type { Fields } from '../../../src/game/wire/backend/documents';
import { doc } from '../../../src/game/wire/backend/paths';
import { BackendError } from '../../../src/game/wire/backend/protocol';
import { SEATS, seatedAt, seatField, seatOf } from '../../../src/game/wire/backend/seats';
import type { Caller } from '../accounts';
import { MOST_ROSTERS, MOST_SEATS_OF_ADDRESS } from '../limits';
import type { Reader, Step } from '../store';
import { hiddenDoc, type Roster } from '../store/kinds';
import type { Access } from './rule';

/** A ranked match signals under "ranked-<match>" and is watched under "rk-<match>". */
const RANKED_KEY = /^(?:ranked|rk)-([^-]+)$/;
/** A room or a ranked match, and then the name of one peer. */
const CONNECTION = /^((?:ranked-|rk-)?[^-]+)(?:-(.+))?$/;
const MOST_MEMBERS = 100;
const RENEW_AFTER_MS = HOUR_MS;

/** The ids of rooms and matches must not blur the names of connections. */
export function isPlainId(id: string): boolean {
  return /^(?!ranked$|rk$)\w+$/.test(id);
}

export async function rosterOf(reader: Reader, roomKey: string): Promise<Roster | null> {
  const matchId = RANKED_KEY.exec(roomKey)?.[1];
  if (!matchId) return reader.read(hiddenDoc('roster', roomKey));
  const match = await reader.read(doc('rankedMatch', matchId));
  return match && { hostUid: match.p1Uid, members: [match.p1Uid, match.p2Uid], seats: {}, renewedAt: 0 };
}

export async function isHost({ uid, ids, reader }: Access): Promise<boolean> {
  return (await rosterOf(reader, ids[0]))?.hostUid === uid;
}

export async function isMember({ uid, ids, reader }: Access, who = uid): Promise<boolean> {
  return Boolean((await rosterOf(reader, ids[0]))?.members.includes(who));
}

/** Which end of a connection the caller is. Its messages tell a player's network address, so others are neither. */
export async function endOfConnection({ uid, ids, reader }: Access): Promise<'host' | 'guest' | null> {
  const [, roomKey, peer = ''] = CONNECTION.exec(ids[0]) ?? [];
  const roster = roomKey ? await rosterOf(reader, roomKey) : null;
  if (!roster) return null;
  if (roster.hostUid === uid) return 'host';
  if (peer.startsWith('spec-')) {
    const isFriendOfMember = () => reader.count({ kind: 'friend', within: [uid], ids: roster.members });
    return peer === `spec-${uid}` && (await isFriendOfMember()) ? 'guest' : null;
  }
  const seat = SEATS.find((number) => peer.startsWith(`s${number}`));
  if (seat) return roster.seats[seat] === uid ? 'guest' : null;
  const isAnothersRejoin = peer.startsWith('rejoin-') && !peer.startsWith(`rejoin-${uid}-`);
  return roster.members.includes(uid) && !isAnothersRejoin ? 'guest' : null;
}

/** The rooms in which the player has a seat right now. */
export async function roomsSatIn(reader: Reader, uid: string): Promise<string[]> {
  const known = (await reader.read(hiddenDoc('sitting', uid)))?.roomIds ?? [];
  const rooms = await Promise.all(known.map((roomId) => reader.read(doc('room', roomId))));
  return known.filter((_, index) => {
    const room = rooms[index];
    return room && seatOf(room, uid);
  });
}

/** After the caller has changed a room. */
export async function noteRoster(
  step: Step,
  { uid: caller, line }: Caller,
  roomId: string,
  room: Fields<'room'>,
): Promise<void> {
  const { hostUid } = room;
  const ownSeat = seatOf(room, caller);
  if (ownSeat) await noteSitting(step, caller, roomId);
  const known = await step.read(hiddenDoc('roster', roomId));
  const place = caller === hostUid ? 'host' : ownSeat;
  const hasMoved = place && known?.lines?.[place] !== line;
  const lines = { ...known?.lines, ...(place && { [place]: line }) };
  if (ownSeat && room.quickMatch) demandSeatsForOthers(room, lines, line);
  const seats = { ...known?.seats };
  const newcomers: string[] = [];
  for (const seat of SEATS) {
    const uid = seatedAt(room, seat);
    if (!uid || seats[seat] === uid) continue;
    seats[seat] = uid;
    newcomers.push(uid);
    if (room.private) await step.put(hiddenDoc('partyMate', hostUid, uid), {});
  }
  if (known && !newcomers.length && !hasMoved && step.now - known.renewedAt < RENEW_AFTER_MS) return;
  const guests = [...(known?.members.slice(1) ?? []), ...newcomers].slice(-MOST_MEMBERS);
  const members = [...new Set([hostUid, ...guests, ...Object.values(seats)])];
  await step.put(hiddenDoc('roster', roomId), { hostUid, members, seats, lines, renewedAt: step.now });
  if (!known) await step.trim('roster', hostUid, MOST_ROSTERS);
}

/**
 * Accounts that only sit there would keep out all who look for a match. Whoever leads a party needs seats for all of it at
 * once, or its last would be left alone.
 */
function demandSeatsForOthers(
  room: Fields<'room'>,
  lines: NonNullable<Roster['lines']>,
  line: string | null,
): void {
  const neighbours = SEATS.filter((seat) => seatedAt(room, seat) && lines[seat] === line);
  let needed = neighbours.length;
  for (const leader of neighbours) {
    const followers = SEATS.filter((seat) => room[seatField(seat, 'With')] === seatedAt(room, leader));
    needed += Math.max(0, (room[seatField(leader, 'Grp')] ?? 0) - followers.length);
  }
  if (line && lines.host !== line && needed > MOST_SEATS_OF_ADDRESS)
    throw new BackendError('permission-denied', 'seat');
}

async function noteSitting(step: Step, uid: string, roomId: string): Promise<void> {
  if ((await step.read(hiddenDoc('sitting', uid)))?.roomIds.includes(roomId)) return;
  await step.put(hiddenDoc('sitting', uid), { roomIds: [...(await roomsSatIn(step, uid)), roomId] });
}
