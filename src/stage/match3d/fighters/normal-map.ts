// Gives a painted picture some roundness under the sun: a dome from its outline, relief from its brightness.

import { DataTexture, LinearFilter, Vector3 } from 'three';
import { clamp } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { readPixels } from '../../kit3d/models/stills';

/**
 * Turns a picture into heights and the heights into a texture of surface directions. Opacity,
 * blurred twice, gives the broad dome, and brightness, blurred once, the fine relief on it. Blurs
 * and slopes all read through one sampler that stops at the border.
 */
const DOME = { height: 9, blur: 6 };
const DETAIL = { height: 3.2, blur: 1 };

export function bakeNormalMap(picture: CanvasImageSource, side = 256): DataTexture | undefined {
  const pixels = readPixels(picture, side, side);
  if (!pixels) return undefined;
  const texture = new DataTexture(normalsOf(heightsOf(pixels, side), side), side, side);
  // The pixel rows start at the top, hence the flip; a data texture is uploaded only once
  // `needsUpdate` is set.
  return setFields(texture, {
    flipY: true,
    magFilter: LinearFilter,
    minFilter: LinearFilter,
    needsUpdate: true,
  });
}

function heightsOf(pixels: Uint8ClampedArray, side: number): Float32Array {
  const alpha = new Float32Array(side * side).map((_, i) => pixels[i * 4 + 3] / 255);
  // Weighted by opacity, so that colour hidden in transparent pixels raises no relief.
  const brightness = alpha.map(
    (a, i) => (a * (0.3 * pixels[i * 4] + 0.59 * pixels[i * 4 + 1] + 0.11 * pixels[i * 4 + 2])) / 255,
  );
  const dome = boxBlur(boxBlur(alpha, side, DOME.blur), side, DOME.blur);
  const detail = boxBlur(brightness, side, DETAIL.blur);
  return dome.map((height, i) => DOME.height * height + DETAIL.height * detail[i]);
}

function normalsOf(heights: Float32Array, side: number): Uint8Array {
  const bytes = new Uint8Array(side * side * 4).fill(255);
  const normal = new Vector3();
  for (let i = 0; i < heights.length; i++) {
    const at = (dx: number, dy: number): number => sample(heights, side, i, dx, dy);
    const slopeX = at(1, -1) + 2 * at(1, 0) + at(1, 1) - at(-1, -1) - 2 * at(-1, 0) - at(-1, 1);
    const slopeY = at(-1, 1) + 2 * at(0, 1) + at(1, 1) - at(-1, -1) - 2 * at(0, -1) - at(1, -1);
    // Rows count downward but the normal's y points up, hence the opposite signs. The fixed 1.6
    // sets the strength: heights rising by 1 per pixel to the right give a slope of 8, so -7.2
    // against 1.6. Level ground becomes the bytes 127, 127, 255.
    normal.set(-0.9 * slopeX, 0.9 * slopeY, 1.6).normalize();
    normal
      .addScalar(1)
      .multiplyScalar(127.5)
      .toArray(bytes, i * 4);
  }
  return bytes;
}

/**
 * Blurs along rows, then the result along columns: at radius 6 that is 26 reads a pixel, not 169.
 */
function boxBlur(values: Float32Array, side: number, radius: number): Float32Array {
  const pass = (source: Float32Array, dx: number, dy: number): Float32Array =>
    source.map((_, i) => {
      let sum = 0;
      for (let k = -radius; k <= radius; k++) sum += sample(source, side, i, dx * k, dy * k);
      return sum / (2 * radius + 1);
    });
  return pass(pass(values, 1, 0), 0, 1);
}

/**
 * Row and column are clamped apart, so a step beyond the right edge repeats the last pixel and
 * does not run into the next row.
 */
function sample(values: Float32Array, side: number, i: number, dx: number, dy: number): number {
  return values[clamp(Math.floor(i / side) + dy, 0, side - 1) * side + clamp((i % side) + dx, 0, side - 1)];
}
