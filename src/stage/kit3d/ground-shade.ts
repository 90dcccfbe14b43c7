// The soft shadows that are painted under fighters and what they pick up: cool on snow, brownish on sand.
import { Color, SRGBColorSpace } from 'three';

/** What a shadow leaves of the ground's light: the sky still reaches it. */
const SKYLIGHT = new Color(0.018, 0.068, 0.3);

/** In the middle of a shadow. One colour for the whole arena, so that it doesn't flicker under a fighter who runs. */
export const groundShade = new Color(0);

/** `pixels` are a picture of the arena's ground. */
export function shadeGround(pixels: Uint8ClampedArray): void {
  const sums = [0, 0, 0];
  for (let at = 0; at < pixels.length; at++) if (at % 4 < 3) sums[at % 4] += pixels[at];
  const [red, green, blue] = sums.map((sum) => sum / (pixels.length / 4) / 255);
  groundShade.setRGB(red, green, blue, SRGBColorSpace).multiply(SKYLIGHT);
}

/** Where a frame is composed in linear light, a shadow must cover more to look as dark as on a plain screen. */
export const SHADE_COVER = /* glsl */ `
float shadeCover(float strength) {
  #ifdef TONE_MAPPING
    return strength;
  #else
    return 1.0 - (1.0 - strength) * (1.0 - strength);
  #endif
}`;
