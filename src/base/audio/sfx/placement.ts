// Where a sound stands against the listener: its side and how much of it arrives.
import { clamp } from '../../../game/core/numbers';

export interface PlaceOptions {
  x?: number;
  y?: number;
  /** From -1 to 1, for a sound without a position. */
  pan?: number;
  /** The player's own fighter makes it: never placed, full level. */
  own?: boolean;
  /** The player caused it: stays well audible however far away. */
  mine?: boolean;
}

interface Placement {
  pan: number;
  attenuation: number;
}

const CENTRED: Placement = { pan: 0, attenuation: 1 };
const SPAN = { least: 120, usual: 400 };
const HEARING = { farthestSpans: 2.6, falloff: 0.85, stereoWidth: 0.7 };
const LEAST_ATTENUATION = { mine: 0.7, important: 0.18 };
const IMPORTANT_PRIORITY = 5;

let listener: { x: number; y: number; span: number } | undefined;

/** `span` is the distance in the arena that counts as one listener's width. */
export function setListener(
  at: number | { x: number; y: number; span?: number },
  y = Number.NaN,
  span = 0,
): void {
  const next = typeof at === 'number' ? { x: at, y, span } : at;
  if (!Number.isFinite(next.x) || !Number.isFinite(next.y)) return;
  listener = { x: next.x, y: next.y, span: Math.max(SPAN.least, next.span || SPAN.usual) };
}

/** `undefined` when the sound is too far away to bother with. */
export function place({ x, y, pan, own, mine }: PlaceOptions, priority: number): Placement | undefined {
  if (x === undefined && pan) return { pan: clamp(pan, -1, 1), attenuation: 1 };
  if (own || x === undefined || y === undefined || !listener) return CENTRED;
  const sideways = (x - listener.x) / listener.span;
  const distance = Math.hypot(sideways, (y - listener.y) / listener.span);
  const isImportant = priority >= IMPORTANT_PRIORITY;
  if (distance > HEARING.farthestSpans && !isImportant && !mine) return undefined;
  const least = Math.max(mine ? LEAST_ATTENUATION.mine : 0, isImportant ? LEAST_ATTENUATION.important : 0);
  return {
    pan: clamp(sideways, -1, 1) * HEARING.stereoWidth,
    attenuation: Math.max(least, 1 / (1 + HEARING.falloff * distance * distance)),
  };
}
