// Quick messages. Only a message's number travels, so no free text ever reaches another player.
import { t, td } from '../../core/texts';
import type { Fields } from '../../wire/backend/documents';
import { SEATS, seatField } from '../../wire/backend/seats';

/** Its number, and when it was sent on the server's clock. */
export type QuickChatEntry = NonNullable<Fields<'room'>['hostChat']>;

export interface ChatSeat {
  key: string;
  uid: string | undefined;
  name: string | undefined;
  c: QuickChatEntry | undefined;
}

interface FreshMessage extends Omit<ChatSeat, 'c'> {
  uid: string;
  m: number;
  text: string;
}

/** The newest time that was handled, by seat. Empty at first. */
interface SeenMessages {
  times?: Map<string, number>;
}

export const COOLDOWN_MS = 2500;
export const BUBBLE_MS = 4000;
const MAX_AGE_MS = 15_000;

export const CATEGORY_RANGES = [
  { id: 'hello', start: 0, end: 4 },
  { id: 'respond', start: 4, end: 10 },
  { id: 'play', start: 10, end: 16 },
  { id: 'casual', start: 16, end: 22 },
  { id: 'leaving', start: 22, end: 26 },
  { id: 'answer', start: 26, end: 27 },
] as const;

export function msgAt(index: number): string | null {
  return td(`chat.quick.msg.${index}`, '') || null;
}

export function labelOf({ id }: (typeof CATEGORY_RANGES)[number]): string {
  return t(`chat.quick.cat.${id}`);
}

export function roomEntries(room: Fields<'room'>, guestSeats: number = SEATS.length): ChatSeat[] {
  const guests = SEATS.slice(0, guestSeats).map((seat) => ({
    key: seatField(seat, 'Chat'),
    uid: room[seatField(seat, 'Uid')],
    name: room[seatField(seat, 'Name')],
    c: room[seatField(seat, 'Chat')],
  }));
  return [{ key: 'hostChat', uid: room.hostUid, name: room.hostName, c: room.hostChat }, ...guests];
}

/** What stood there before the first call is never shown, and neither is what was once skipped. */
export function freshMessages(
  seen: SeenMessages,
  seats: readonly ChatSeat[],
  { myUid, isBlocked, now }: { myUid: string; isBlocked?(uid: string): boolean; now: number },
): FreshMessage[] {
  const isFirstLook = !seen.times;
  const times = seen.times ?? new Map<string, number>();
  seen.times = times;
  return seats.flatMap(({ key, uid, name, c }) => {
    if (!c || c.n <= (times.get(key) ?? 0)) return [];
    times.set(key, c.n);
    const text = msgAt(c.m);
    const isShown = !isFirstLook && uid && uid !== myUid && !isBlocked?.(uid) && now - c.n <= MAX_AGE_MS;
    return isShown && text ? [{ key, uid, name, m: c.m, text }] : [];
  });
}
