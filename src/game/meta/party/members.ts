// Who sits in a party's room. The leader has fields of its own there, and each of the two guests a seat.
import type { Fields } from '../../wire/backend/documents';
import type { SeatCreature, SeatFields } from '../../wire/backend/documents/field-types';
import { seatedAt, seatField, seatWrite } from '../../wire/backend/seats';

export type PartyRoom = Fields<'room'>;
export type RoomWrite = Partial<PartyRoom>;
export type PartySeat = (typeof PARTY_SEATS)[number];
export type Place = 'host' | PartySeat;

export interface Member<At extends Place = Place> {
  place: At;
  uid: string;
  name: string;
  creature: SeatCreature | null;
  ready: boolean;
  /** In a match of its own, or not back yet from the party's last. */
  away: boolean;
}

export const PARTY_SEATS = [1, 2] as const;
export const FULL_PARTY = 1 + PARTY_SEATS.length;

export function guestsOf(room: PartyRoom): Member<PartySeat>[] {
  return PARTY_SEATS.filter((seat) => seatedAt(room, seat)).map((seat) => ({
    place: seat,
    uid: seatedAt(room, seat),
    name: room[seatField(seat, 'Name')] ?? '',
    creature: room[seatField(seat, 'Creature')] ?? null,
    ready: room[seatField(seat, 'Ready')] ?? false,
    away: room[seatField(seat, 'Away')] === true || room.partyAway?.includes(seatedAt(room, seat)) === true,
  }));
}

/** The leader first. */
export function membersOf(room: PartyRoom): Member[] {
  const { hostUid: uid, hostName: name = '', hostCreature: creature = null, hostReady: ready = false } = room;
  return [{ place: 'host', uid, name, creature, ready, away: false }, ...guestsOf(room)];
}

export function memberOf(room: PartyRoom, uid: string): Member | undefined {
  return membersOf(room).find((member) => member.uid === uid);
}

export function partySize(room: PartyRoom): number {
  return membersOf(room).length;
}

/** `placeWrite('host', { Ready: true })` is `{ hostReady: true }`. */
export function placeWrite(
  place: Place,
  fields: Partial<Pick<SeatFields, 'Creature' | 'Ready' | 'Away' | 'Chat' | 'Sug'>>,
): RoomWrite {
  if (place !== 'host') return seatWrite(place, fields);
  return Object.fromEntries(Object.entries(fields).map(([field, value]) => [`host${field}`, value]));
}

export function seatClearWrite(seat: PartySeat): RoomWrite {
  return seatWrite(seat, { Uid: '', Name: '', Creature: null, Ready: false, Away: false, TitleId: null });
}

/** In a match the guests stand right behind the leader, so a lone guest in the second seat moves up. */
export function closedRanks(room: PartyRoom): PartyRoom {
  const [first, second] = guestsOf(room);
  if (second || first?.place !== 2) return room;
  const movedUp = seatWrite(1, { Uid: first.uid, Name: first.name, Creature: first.creature });
  return { ...room, ...seatClearWrite(2), ...movedUp };
}
