// A room keeps its nine guest seats as flat fields, so that two guests never write the same one.
import type { SeatFields } from './documents/field-types';

export const SEATS = [1, 2, 3, 4, 5, 6, 7, 8, 9] as const;
export const MAX_GUESTS = SEATS.length;
/** With the host's own. */
export const SEAT_COUNT = 1 + MAX_GUESTS;

export type Seat = (typeof SEATS)[number];

type AllSeats = { [Field in keyof SeatFields as `guest${Seat}${Field}`]: SeatFields[Field] };
type Seating = { hostUid: string } & { [Field in `guest${Seat}Uid`]?: string };

export function seatField<Field extends string>(seat: Seat, field: Field): `guest${Seat}${Field}` {
  return `guest${seat}${field}`;
}

/** `seatWrite(2, { Ready: true })` is `{ guest2Ready: true }`. */
export function seatWrite(seat: Seat, fields: Partial<SeatFields>): Partial<AllSeats> {
  return Object.fromEntries(Object.entries(fields).map(([field, value]) => [seatField(seat, field), value]));
}

/** The empty text when the seat is free. */
export function seatedAt(room: Seating, seat: Seat): string {
  return room[seatField(seat, 'Uid')] ?? '';
}

export function seatOf(room: Seating, uid: string): Seat | undefined {
  return SEATS.find((seat) => seatedAt(room, seat) === uid);
}

/** The host, then the guests in seat order. */
export function roomMemberUids(room: Seating): string[] {
  return [room.hostUid, ...SEATS.map((seat) => seatedAt(room, seat))].filter(Boolean);
}
