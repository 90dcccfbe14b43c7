// One egg as the host lists it for the egg viewer. Places and sizes are layout pixels of the window.
import { clamp01, finiteOr } from '../../../game/core/numbers';
import { isRecord } from '../../../game/core/records';

export interface EggPalette {
  c1: string;
  c2: string;
  c3: string;
  pat: string;
}

export interface EggViewEgg {
  id: number;
  cx: number;
  cy: number;
  /** The unit of its size: see `EGG_SIZE`. */
  ew: number;
  /** Clockwise, in radians. */
  rot: number;
  /** Left, top, right, bottom. */
  clip: number[] | null;
  /** The rows over which it sinks out of sight behind a nest's front. */
  fade: number[] | null;
  pal: Partial<Record<keyof EggPalette, unknown>> | null;
  rarity: string | null;
  /** The baby's species; empty shows none. */
  sp: string;
  art: string;
  /** How ripe it is, and how far taps have cracked it; both from 0 to 1. */
  p: number;
  frac: number;
  /** Counts the taps. */
  kick: number;
  burst: 0 | 1;
}

/** In units of `ew`. */
export const EGG_SIZE = { width: 1.07, height: 1.3 };

/** Entries without an id are left out. */
export function eggsOf(list: readonly unknown[]): EggViewEgg[] {
  return list.filter(isRecord).flatMap((egg) => (typeof egg.id === 'number' ? [cleaned(egg.id, egg)] : []));
}

function cleaned(id: number, egg: Record<string, unknown>): EggViewEgg {
  return {
    id,
    cx: finiteOr(egg.cx, 0),
    cy: finiteOr(egg.cy, 0),
    ew: finiteOr(egg.ew, 0),
    rot: finiteOr(egg.rot, 0),
    clip: numbersOf(egg.clip, 4),
    fade: numbersOf(egg.fade, 2),
    pal: isRecord(egg.pal) ? egg.pal : null,
    rarity: textOf(egg.rarity) || null,
    sp: textOf(egg.sp),
    art: textOf(egg.art),
    p: clamp01(finiteOr(egg.p, 0)),
    frac: clamp01(finiteOr(egg.frac, 0)),
    kick: finiteOr(egg.kick, 0),
    burst: egg.burst ? 1 : 0,
  };
}

function numbersOf(value: unknown, count: number): number[] | null {
  return Array.isArray(value) && value.length === count && value.every(Number.isFinite) ? value : null;
}

function textOf(value: unknown): string {
  return typeof value === 'string' ? value : '';
}
