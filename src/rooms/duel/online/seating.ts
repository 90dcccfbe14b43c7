// From the seats of a room to connections: the host opens one for each guest, and a guest answers.
import { backendIfOnline, type Fields } from '../../../base/backend';
import type { RoomService } from '../../../base/net/room-service';
import { getIceServers } from '../../../base/net/rooms';
import { DuelGuest, type DuelHost, type GuestOptions } from '../../../base/net/transport';
import { S } from '../../../base/save';
import { attempt, report } from '../../../game/core/report';
import { hostRefuses } from '../../../game/meta/social/watch';
import { SEATS, type Seat, seatedAt, seatField } from '../../../game/wire/backend/seats';
import { myCos } from '../cosmetics';
import type { OwnFighter } from '../types';
import { type SeatUids, social } from './hooks';

type RoomFields = Fields<'room'>;

export interface Seating {
  /** For every version of the room, until the match starts. */
  follow(room: RoomFields): void;
  /** The host's account, then those for whom a seat was opened. */
  uids(): SeatUids;
}

interface GuestRequest extends Omit<GuestOptions, 'localCreature' | 'cos' | 'iceServers'> {
  fighter?: OwnFighter;
  /** All the fighters of a series, for their hats. */
  picks?: readonly OwnFighter[];
}

/** What every host is made with. */
export async function hostBasics(fighter: OwnFighter) {
  return { localCreature: fighter, iceServers: await getIceServers(), refusesSpectators: hostRefuses(S) };
}

export async function connectGuest({ fighter, picks, ...options }: GuestRequest): Promise<DuelGuest> {
  const net = new DuelGuest({
    ...options,
    localCreature: fighter && {
      sp: fighter.sp,
      lvl: fighter.lvl,
      stage: fighter.stage,
      prism: fighter.prism,
    },
    cos: options.spectator ? null : attempt('cosmetics.own', () => myCos(fighter, picks)),
    iceServers: await getIceServers(),
  });
  net.start();
  options.signal.connect().catch((error) => report('net.signal.connect', error));
  return net;
}

/** A seat that changes hands, or whose guest comes back, gets a new connection. */
export function seatGuests(
  net: DuelHost,
  service: RoomService,
  roomId: string,
  peerOf: (seat: Seat, room: RoomFields) => string = (seat) => `s${seat}`,
): Seating {
  const owners = new Map<Seat, string>();
  let hostUid: string | null = null;

  function followSeat(seat: Seat, room: RoomFields): void {
    const uid = seatedAt(room, seat);
    const isSameGuest = uid === (owners.get(seat) ?? '');
    if (isSameGuest && (!uid || net.hasGuest(seat))) return;
    // Dropping tells the roster, whose listener may well come here again.
    owners.set(seat, uid);
    net.dropGuest(seat);
    if (uid && !net.hasGuest(seat))
      net.addGuestSlot(seat, service.makeSignal(roomId, 'host', peerOf(seat, room), { to: uid }));
  }

  return {
    follow(room) {
      hostUid = room.hostUid;
      if (!net.matchSetup) for (const seat of SEATS) followSeat(seat, room);
    },
    uids: () => [hostUid, ...SEATS.map((seat) => owners.get(seat) || null)],
  };
}

export function seatUidsFromRoom(room: RoomFields | null | undefined): SeatUids {
  return room ? [room.hostUid, ...SEATS.map((seat) => seatedAt(room, seat) || null)] : [];
}

/** The others become "recent players". */
export function noteRoomPlayers(room: (RoomFields & { id: string }) | null | undefined, mode: string): void {
  if (!room) return;
  const seats = [
    { uid: room.hostUid, name: room.hostName, creature: room.hostCreature ?? { sp: room.sp, stage: 0 } },
    ...SEATS.map((seat) => ({
      uid: seatedAt(room, seat),
      name: room[seatField(seat, 'Name')],
      creature: room[seatField(seat, 'Creature')],
    })),
  ];
  const others = seats.flatMap(({ uid, name, creature }) =>
    uid && creature && uid !== backendIfOnline()?.uid
      ? [{ uid, name, sp: creature.sp, stage: creature.stage }]
      : [],
  );
  attempt('friends.recent', () => social.notePlayers?.(others, mode, room.id));
}
