// How a super moves through its time.
import { easeInOut, easeOut, easeOutBack } from '../../../game/core/easing';
import { clamp01, lerp, TAU } from '../../../game/core/numbers';
import type { Point } from '../engine';

export { clamp01, easeOut, lerp, TAU };

/** The gathering ends and the blow lands. */
export const IMPACT = 0.2;
/** The highest alpha of large soft fills, so that no super hides the creature in white. */
export const FILL_MAX = 0.42;
/** From this size on, in pixels, a fill counts as large. */
const LARGE = 110;

/** How far `time` has come between two moments, from 0 to 1. */
export function progress(time: number, from: number, to: number): number {
  return clamp01((time - from) / (to - from));
}

/** 1 until `from`, then softly down to 0 at `to`. */
export function fade(time: number, from: number, to: number): number {
  return 1 - smooth(progress(time, from, to));
}

export function easeIn(share: number): number {
  return share * share;
}

export const smooth = easeInOut;

/** 0 at both ends and 1 in the middle. */
export function bell(share: number): number {
  return Math.sin(Math.PI * clamp01(share));
}

/** Overshoots by a twentieth before it settles. */
export function springOut(share: number): number {
  return easeOutBack(share, 1.2);
}

export function fillCap(alpha: number, size: number): number {
  return Math.min(alpha, lerp(1, FILL_MAX, progress(size, LARGE, LARGE * 1.4)));
}

/** A point on the way between two places, thrown up by `height` in the middle. */
export function arcPoint(share: number, from: Readonly<Point>, to: Readonly<Point>, height: number): Point {
  return {
    x: lerp(from.x, to.x, share),
    y: lerp(from.y, to.y, share) - Math.sin(Math.PI * share) * height,
  };
}
