// Colours are mixed in sRGB, which is how the eye judges a gradient; they turn linear only on export.
import { channelsOf, isHexColour } from '../../../src/game/core/colour';
import { clamp01 } from '../../../src/game/core/numbers';
import { mix, stretchAt, type V3 } from './vector';

export type Rgb = V3;
/** One colour as '#rrggbb', or a gradient from root to tip. */
export type Tint = string | readonly string[];

export function rgb(hex: string): Rgb {
  if (!isHexColour(hex)) throw new Error(`not a colour: ${hex}`);
  const [red, green, blue] = channelsOf(hex);
  return [red / 255, green / 255, blue / 255];
}

export function ramp(tint: Tint): (share: number) => Rgb {
  const stops = (typeof tint === 'string' ? [tint, tint] : tint).map(rgb);
  return (share) => {
    const [index, fraction] = stretchAt(stops.length, share);
    return mix(stops[index], stops[index + 1], fraction);
  };
}

/** Darkens without greying: shadows grow richer, and a little violet. */
export function shade(color: Rgb, light: number): Rgb {
  const [red, green, blue] = color;
  return mix(
    color,
    [red * (0.46 + 0.32 * red), green * (0.38 + 0.32 * green), blue * (0.54 + 0.28 * blue)],
    clamp01(1 - light),
  );
}

export function toLinear(channel: number): number {
  return channel <= 0.04045 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4;
}
