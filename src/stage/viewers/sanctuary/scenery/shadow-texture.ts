// The soft blot that seats a piece on the ground.
import { DataTexture, LinearFilter, SRGBColorSpace } from 'three';
import { lerp } from '../../../../game/core/numbers';

const SIDE = 64;
const COLOUR = [20, 30, 10] as const;
/**
 * Opacity is 0.5 in the middle, falls to 0.2 at six tenths of the radius, and from there to 0 at
 * the rim.
 */
const STOPS = { middle: 0.5, at: 0.6, there: 0.2 };

let texture: DataTexture | undefined;

/** Made once, and kept. */
export function sceneryShadowTexture(): DataTexture {
  texture ??= makeTexture();
  return texture;
}

function makeTexture(): DataTexture {
  const pixels = new Uint8Array(SIDE * SIDE * 4);
  for (let index = 0; index < SIDE * SIDE; index++) {
    // Measured from pixel centres, so the blot is symmetric: columns run from -31.5 to 31.5 and
    // none lies at 0.
    const across = (index % SIDE) + 0.5 - SIDE / 2;
    const down = Math.floor(index / SIDE) + 0.5 - SIDE / 2;
    const opacity = opacityAt(Math.hypot(across, down) / (SIDE / 2));
    pixels.set([...COLOUR, Math.round(255 * opacity)], index * 4);
  }
  const blot = new DataTexture(pixels, SIDE, SIDE);
  blot.colorSpace = SRGBColorSpace;
  blot.magFilter = LinearFilter;
  blot.minFilter = LinearFilter;
  // Without this flag three.js would not upload the pixels.
  blot.needsUpdate = true;
  return blot;
}

/**
 * Takes the distance as a share of the radius: 0.3 gives 0.35, 0.8 gives 0.1. The corners lie
 * beyond 1 and stay clear.
 */
function opacityAt(distance: number): number {
  if (distance >= 1) return 0;
  return distance < STOPS.at
    ? lerp(STOPS.middle, STOPS.there, distance / STOPS.at)
    : lerp(STOPS.there, 0, (distance - STOPS.at) / (1 - STOPS.at));
}
