// The small arithmetic that every band needs.

export const TAU = Math.PI * 2;

export function clamp(value: number, low: number, high: number): number {
  return Math.max(low, Math.min(high, value));
}

export function clamp01(value: number): number {
  return clamp(value, 0, 1);
}

export function lerp(from: number, to: number, share: number): number {
  return from + (to - from) * share;
}

export function fract(value: number): number {
  return value - Math.floor(value);
}

export function smoothstep(lowEdge: number, highEdge: number, value: number): number {
  const share = clamp01((value - lowEdge) / (highEdge - lowEdge));
  return share * share * (3 - 2 * share);
}

/** For numbers from outside: anything that is not a finite number becomes the fallback. */
export function finiteOr<Fallback = number>(value: unknown, fallback: Fallback): number | Fallback {
  return typeof value === 'number' && Number.isFinite(value) ? value : fallback;
}

/** What `make` gives for 0, 1, 2 and so on, `count` times. */
export function times<Made>(count: number, make: (index: number) => Made): Made[] {
  return Array.from({ length: count }, (_, index) => make(index));
}
