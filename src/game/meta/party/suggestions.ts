// "Take this creature": a member writes it into its own place in the room, and the one it names is shown a card.
import { isSpeciesId, type SpeciesId } from '../../rules/creatures';
import { seatField } from '../../wire/backend/seats';
import { membersOf, type PartyRoom, type Place } from './members';

export interface Suggestion {
  fromName: string;
  sp: SpeciesId;
}

/** The newest time that was handled, by place. Empty at first. */
interface SeenSuggestions {
  times?: Map<Place, number>;
}

export const SUGGEST_COOLDOWN_MS = 5000;
const SUGGEST_FRESH_MS = 30_000;

/** Of what stood in the room before the first call, only the fresh counts. */
export function newSuggestions(
  room: PartyRoom,
  myUid: string,
  seen: SeenSuggestions,
  now: number,
): Suggestion[] {
  const isFirstLook = !seen.times;
  const times = seen.times ?? new Map<Place, number>();
  seen.times = times;
  return membersOf(room).flatMap(({ place, uid, name }) => {
    const written = place === 'host' ? room.hostSug : room[seatField(place, 'Sug')];
    if (!written || written.n <= (times.get(place) ?? 0)) return [];
    const { to, sp, n } = written;
    times.set(place, n);
    const isStale = isFirstLook && Math.abs(now - n) > SUGGEST_FRESH_MS;
    return uid !== myUid && to === myUid && !isStale && isSpeciesId(sp) ? [{ fromName: name, sp }] : [];
  });
}
