// How a movement gets from 0 to 1. Progress outside that range is held at its ends.
import { clamp01, smoothstep } from './numbers';

export function easeInOut(progress: number): number {
  return smoothstep(0, 1, progress);
}

export function easeOutQuad(progress: number): number {
  return 1 - (1 - clamp01(progress)) ** 2;
}

export function easeOut(progress: number): number {
  return 1 - (1 - clamp01(progress)) ** 3;
}

/** Overshoots before it settles: by a tenth, or by a twentieth with a pull of 1.2. */
export function easeOutBack(progress: number, pull = 1.70158): number {
  if (progress <= 0) return 0;
  const rest = clamp01(progress) - 1;
  return 1 + (pull + 1) * rest ** 3 + pull * rest ** 2;
}
