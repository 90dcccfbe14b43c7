// Colours as three channels, for mixing paint.
import { channelsOf } from '../../../src/game/core/colour';
import { clamp01 } from '../../../src/game/core/numbers';

export type Rgb = readonly [number, number, number];
/** A material's lit and shaded side. */
export type Tones = readonly [lit: Rgb, shaded: Rgb];

export const WHITE: Rgb = [255, 255, 255];

export function rgb(hex: string): Rgb {
  return channelsOf(hex);
}

export function css(colour: Rgb, opacity = 1): string {
  return `rgba(${colour[0] | 0},${colour[1] | 0},${colour[2] | 0},${opacity})`;
}

export function mix(from: Rgb, to: Rgb, share: number): Rgb {
  const channel = (index: number) => from[index] + (to[index] - from[index]) * clamp01(share);
  return [channel(0), channel(1), channel(2)];
}

export function tones([lit, shaded]: readonly [string, string]): Tones {
  return [rgb(lit), rgb(shaded)];
}

/** Both sides of a material moved toward one colour, as distance does. */
export function veiled([lit, shaded]: Tones, veil: Rgb, share: number): Tones {
  return [mix(lit, veil, share), mix(shaded, veil, share)];
}
