// Who sits in a party's room. The leader has fields of its own there, and each guest a seat.
import type { Fields } from '../../wire/backend/documents';
import type { SeatCreature, SeatFields } from '../../wire/backend/documents/field-types';
import { seatedAt, seatField, seatWrite } from '../../wire/backend/seats';
import { PARTY_SEATS } from '../../wire/backend/sizes';

export type PartyRoom = Fields<'room'>;
export type RoomWrite = Partial<PartyRoom>;
export type PartySeat = (typeof PARTY_SEATS)[number];
export type Place = (typeof PLACES)[number];

export interface Member<At extends Place = Place> {
  place: At;
  uid: string;
  name: string;
  creature: SeatCreature | null;
  ready: boolean;
  /** In a match of its own, or not back yet from the party's last. */
  away: boolean;
}

export interface Guest extends Member<PartySeat> {
  /** Its number in the transport and in the match: the place in the ranks behind the leader, not the seat. */
  slot: number;
}

const PLACES = ['host', ...PARTY_SEATS] as const;
export const FULL_PARTY = PLACES.length;
/** Of a room where nobody sits but the leader. */
export const FREE_SEATS: RoomWrite = Object.assign({}, ...PARTY_SEATS.map(seatClearWrite));

export function guestsOf(room: PartyRoom): Guest[] {
  return PARTY_SEATS.filter((seat) => seatedAt(room, seat)).map((seat, index) => ({
    slot: index + 1,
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

/** Its guest's page has ended, and may only be reloading. */
export function isFreeForNow(room: PartyRoom, seat: PartySeat): boolean {
  return !seatedAt(room, seat) && room[seatField(seat, 'Away')] === true;
}

/** By its last word: the leader's page has ended, and may only be reloading. */
export function leaderMayBeBack(room: PartyRoom | undefined): boolean {
  return room?.partyAway?.includes(room.hostUid) === true;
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

/** In a match the guests stand right behind the leader, so whoever sits behind a free seat moves up. */
export function closedRanks(room: PartyRoom): PartyRoom {
  const ranks = guestsOf(room).map(({ uid: Uid, name: Name, creature: Creature }, index) =>
    seatWrite(PARTY_SEATS[index], { Uid, Name, Creature }),
  );
  return Object.assign({}, room, FREE_SEATS, ...ranks);
}
