// Draws a model as a cut-out sprite: one sun with cast shadows, dark creases, bright bevels, a darker edge.

import sharp, { type Sharp } from 'sharp';
import { clamp01, smoothstep } from '../../../src/game/core/numbers';
import { dot, length, scale, unit } from '../../kit/vector';
import { alongTones, blend, type Rgb, rgb } from '../colour';
import { noise } from '../noise';
import { axesAlong, plus, type Solid, type Vector } from './solids';

export interface Framing {
  pixels: number;
  /** Degrees above the ground. Billboards lean halfway to the camera; decals are seen from straight above. */
  pitch: number;
  /** Centred in its square, not standing on the bottom edge. */
  flat?: boolean;
  /** For a model that is laid on the ground as it is: the colour of its soft shadow there. */
  shadow?: number;
}

interface View {
  towards: Vector;
  right: Vector;
  up: Vector;
  left: number;
  top: number;
  /** Model units for each pixel. */
  step: number;
  size: number;
}

/**
 * The depth is measured along the view's towards, so greater means nearer. Pixels that no solid
 * covers keep -Infinity and the owner -1.
 */
interface Drawn {
  view: View;
  depth: Float32Array;
  owner: Int32Array;
}

const SUN = unit([-0.55, 0.78, 0.36]);
const SUPERSAMPLING = 2;
/** A decal is laid down large, and must not look like something to hide behind. */
const MARGIN = { standing: 0.025, flat: 0.2, shadowed: 0.17 };
const CREASE: Rgb = [34, 22, 52];
const WHITE: Rgb = [255, 255, 255];
/** A shadow on the ground falls as those of a match do, a little to the south-east. It stays fainter than what an
 * upright sprite cuts off. */
const GROUND_SHADOW = { sun: unit([-0.4, 1, -0.14]), opacity: 0.39, softness: 22 };
/**
 * Distances are in pixels of the shadow map and grow with the square root, which fills the disc
 * evenly. The first tap is its centre.
 */
const SHADOW_TAPS = Array.from({ length: 40 }, (_, tap) =>
  [Math.cos(tap * 2.4), Math.sin(tap * 2.4)].map((way) => way * GROUND_SHADOW.softness * Math.sqrt(tap / 40)),
);
/**
 * Distances are in model units, from 0.008 to about 0.069, so creases look the same at each sprite
 * size.
 */
const OCCLUSION_TAPS = Array.from({ length: 20 }, (_, tap) =>
  [Math.cos(tap * 2.4), Math.sin(tap * 2.4)].map((way) => way * (0.008 + tap * 0.0032)),
);

export function renderSprite(solids: Solid[], framing: Framing): Sharp {
  const pitch = (framing.pitch * Math.PI) / 180;
  const size = framing.pixels * SUPERSAMPLING;
  // A coarse first drawing serves to find the outline of the model, from which the next line
  // frames the real one. The third drawing looks from the sun and tells what lies in shadow.
  const rough = draw(solids, looseView(solids, [0, Math.sin(pitch), Math.cos(pitch)], 256));
  const seen = draw(solids, tightView(rough, size, framing));
  const lit = draw(solids, looseView(solids, SUN, 640));
  const pixels = new Uint8ClampedArray(size * size * 4);
  for (let index = 0; index < size * size; index++) {
    // An owner of -1 finds no solid, and the pixel stays transparent.
    const solid = solids[seen.owner[index]];
    if (solid) pixels.set([...shade(solid, seen, lit, index), 255], index * 4);
  }
  // The rim must come before the shadow. It grows into empty pixels next to filled ones, and a
  // shadow laid first would fill them.
  if (!framing.flat) outline(pixels, size);
  if (framing.shadow !== undefined) layShadow(pixels, solids, seen.view, rgb(framing.shadow));
  return sharp(pixels, { raw: { width: size, height: size, channels: 4 } }).resize(framing.pixels);
}

function looseView(solids: Solid[], towards: Vector, size: number): View {
  const [, beside] = axesAlong(towards);
  const right: Vector = towards[0] === 0 ? [1, 0, 0] : scale(beside, -1);
  const up: Vector = [
    towards[1] * right[2] - towards[2] * right[1],
    towards[2] * right[0] - towards[0] * right[2],
    towards[0] * right[1] - towards[1] * right[0],
  ];
  // The farthest any solid gets from the origin. A square of twice this size about the origin
  // holds the model from each direction.
  const reach = solids.reduce((most, solid) => Math.max(most, length(solid.centre) + solid.reach), 0);
  return { towards, right, up, left: -reach, top: reach, step: (2 * reach) / size, size };
}

function tightView({ view, owner }: Drawn, size: number, { flat, shadow }: Framing): View {
  const margin = flat ? MARGIN.flat : shadow === undefined ? MARGIN.standing : MARGIN.shadowed;
  const box = { left: view.size, right: 0, top: view.size, bottom: 0 };
  owner.forEach((solid, index) => {
    if (solid < 0) return;
    // One pixel is added on all sides, because the coarse drawing can miss the true edge by a part
    // of a pixel.
    box.left = Math.min(box.left, (index % view.size) - 1);
    box.right = Math.max(box.right, (index % view.size) + 1);
    box.top = Math.min(box.top, Math.floor(index / view.size) - 1);
    box.bottom = Math.max(box.bottom, Math.floor(index / view.size) + 1);
  });
  const side = Math.max(box.right - box.left, box.bottom - box.top) * (1 + 2 * margin);
  // Standing models keep half a margin below their foot, 1.25 percent of the side when the margin
  // is 0.025. The rest of the spare height goes above them.
  const top = flat ? (box.top + box.bottom - side) / 2 : box.bottom - side * (1 - margin / 2);
  const left = (box.left + box.right - side) / 2;
  return {
    ...view,
    left: view.left + left * view.step,
    top: view.top - top * view.step,
    step: (side * view.step) / size,
    size,
  };
}

function originOf({ right, up, left, top, step }: View, column: number, row: number): Vector {
  return plus(scale(right, left + column * step), up, top - row * step);
}

/**
 * The inverse of originOf for points in the view's plane. Depth along towards drops out, so points
 * on one line of sight share a pixel.
 */
function pixelOf({ right, up, left, top, step }: View, point: Vector): [column: number, row: number] {
  return [(dot(point, right) - left) / step, (top - dot(point, up)) / step];
}

function draw(solids: Solid[], view: View): Drawn {
  const { size, towards } = view;
  const depth = new Float32Array(size * size).fill(-Infinity);
  const owner = new Int32Array(size * size).fill(-1);
  solids.forEach((solid, number) => {
    const [middleColumn, middleRow] = pixelOf(view, solid.centre);
    const reach = solid.reach / view.step + 1;
    // No point of the solid can be nearer than this, so where something nearer is already drawn
    // the costly hit is skipped.
    const nearest = dot(solid.centre, towards) + solid.reach;
    for (
      let row = Math.max(0, Math.ceil(middleRow - reach));
      row < Math.min(size, middleRow + reach);
      row++
    ) {
      for (
        let column = Math.max(0, Math.ceil(middleColumn - reach));
        column < Math.min(size, middleColumn + reach);
        column++
      ) {
        const index = row * size + column;
        const far = depth[index] < nearest ? solid.hit(originOf(view, column, row), towards) : Number.NaN;
        // Written with a negation because any comparison with NaN is false, and so a NaN is
        // skipped as well. On a tie the earlier solid stays.
        if (!(far > depth[index])) continue;
        depth[index] = far;
        owner[index] = number;
      }
    }
  });
  return { view, depth, owner };
}

function depthAt({ view, depth }: Drawn, column: number, row: number): number {
  return depth[Math.round(row) * view.size + Math.round(column)] ?? -Infinity;
}

function shade(solid: Solid, seen: Drawn, lit: Drawn, index: number): Rgb {
  const { material } = solid;
  const column = index % seen.view.size;
  const row = Math.floor(index / seen.view.size);
  const at = plus(originOf(seen.view, column, row), seen.view.towards, seen.depth[index]);
  const blended = solid.normal(at);
  const normal = unit(blended);
  // Where the blended normal is shorter than 1, the surface is rounding an edge. The shortfall
  // gives the bevel, kept mostly to faces that look up.
  const bevel = smoothstep(0.015, 0.07, 1 - length(blended)) * smoothstep(-0.2, 0.5, normal[1]);
  // Full shadow still leaves 0.3 of the sun. The test point is moved off the surface by 0.012, or
  // the face would shadow itself.
  const sun =
    smoothstep(-0.15, 0.95, dot(normal, SUN)) * (0.3 + 0.7 * sunlight(lit, plus(at, normal, 0.012)));
  const closed = occlusion(seen, column, row) * (1 - (material.glow ?? 0));
  // A level top without bevel, crease, lift or glow gets 0.16 + 0.55 + 0.14 = 0.85 in the sun and
  // about 0.47 in full shadow.
  const level =
    0.16 +
    0.6 * sun +
    0.14 * normal[1] +
    0.26 * bevel -
    0.4 * closed +
    (solid.lift ?? 0) +
    0.3 * (material.glow ?? 0);
  const colour = alongTones(material.tones, clamp01(level));
  material.paint?.(colour, at, normal);
  if (material.cap) {
    // Noise frays the border of the cap, and creases push it back, so snow or moss stays off
    // sheltered spots. The cap goes over the paint and hides it.
    const facingUp =
      normal[1] + 0.5 * (noise(at[0] * 7 + 40, at[2] * 7 + at[1] * 5 + 40, 3) - 0.5) - closed * 0.5;
    blend(colour, alongTones(material.cap, clamp01(level)), smoothstep(0.66, 0.69, facingUp));
  }
  // Uses the level before clamping: whatever falls below 0 would be lost in the tones, but here it
  // still deepens the crease colour.
  blend(colour, CREASE, clamp01(closed * 0.42 - Math.min(0, level) * 0.5));
  const glint = smoothstep(0.94, 0.975, dot(normal, unit(plus(SUN, seen.view.towards))));
  return blend(colour, WHITE, (material.gloss ?? 0) * glint * sun);
}

function sunlight(lit: Drawn, at: Vector): number {
  const [column, row] = pixelOf(lit.view, at);
  const own = dot(at, SUN) + 0.022;
  let open = 0;
  // Nine taps in a square give shadows a soft edge in steps of a ninth. Empty pixels read as
  // -Infinity and count as open.
  for (let tap = 0; tap < 9; tap++) {
    if (depthAt(lit, column + ((tap % 3) - 1) * 1.6, row + (Math.floor(tap / 3) - 1) * 1.6) <= own) open++;
  }
  return open / 9;
}

/** Opposite taps are averaged, so a slanting face does not shade itself. */
function occlusion(seen: Drawn, column: number, row: number): number {
  const own = depthAt(seen, column, row);
  let closed = 0;
  for (const [dx, dy] of OCCLUSION_TAPS) {
    const across = dx / seen.view.step;
    const down = dy / seen.view.step;
    // The limits keep a distant background or a part far in front from outweighing the other taps.
    // An empty pixel counts as -0.1.
    const rise = (sign: number) =>
      Math.max(-0.1, Math.min(0.16, depthAt(seen, column + sign * across, row + sign * down) - own));
    closed += clamp01((rise(1) + rise(-1)) * 9);
  }
  return clamp01((closed / OCCLUSION_TAPS.length) * 1.5);
}

/** Fills what the model leaves free with its shadow on the ground. */
function layShadow(pixels: Uint8ClampedArray, solids: Solid[], view: View, colour: Rgb): void {
  const { sun, opacity, softness } = GROUND_SHADOW;
  // The ground has its own sun, so the map made for shading the model cannot be used again here.
  const shaded = draw(solids, looseView(solids, sun, 640));
  for (let index = 0; index < view.size ** 2; index++) {
    if (pixels[index * 4 + 3] > 0) continue;
    const origin = originOf(view, index % view.size, Math.floor(index / view.size));
    // Follows the line of sight to the height 0. This needs a view from above, since towards[1] is
    // the divisor.
    const ground = plus(origin, view.towards, -origin[1] / view.towards[1]);
    const [column, row] = pixelOf(shaded.view, ground);
    // Leaves out points whose taps could reach past the border of the map.
    if (Math.min(column, row) < softness || Math.max(column, row) > shaded.view.size - softness) continue;
    const own = dot(ground, sun);
    const closed = SHADOW_TAPS.filter(([dx, dy]) => depthAt(shaded, column + dx, row + dy) > own).length;
    // With all 40 taps covered the opacity is 0.39 of 255, about 99; with half of them covered it
    // is about 50.
    pixels.set([...colour, (255 * opacity * closed) / SHADOW_TAPS.length], index * 4);
  }
}

/** A thin rim in a darker tone of whatever it borders, so that the sprite holds on bright ground. */
function outline(pixels: Uint8ClampedArray, size: number): void {
  // A sprite of 256 pixels is drawn at 512, which gives three passes and a rim of three pixels
  // before it is scaled down.
  for (let pass = 0; pass < Math.round(size / 190); pass++) {
    // Reading from a copy keeps a pass from building on its own new pixels, so the rim grows by
    // exactly one pixel each time.
    const before = pixels.slice();
    // The first and last rows are left out so that the neighbours above and below exist.
    for (let index = size; index < size * (size - 1); index++) {
      if (before[index * 4 + 3] > 0) continue;
      const source = [index - 1, index + 1, index - size, index + size].find(
        (other) => before[other * 4 + 3] > 0,
      );
      if (source === undefined) continue;
      const colour: Rgb = [before[source * 4], before[source * 4 + 1], before[source * 4 + 2]];
      // The first pass mixes the colour halfway to the dark one. Later passes mix in nothing and
      // carry that result outwards, so the rim has an even tone.
      pixels.set([...blend(colour, rgb(0x241830), pass === 0 ? 0.5 : 0), 255], index * 4);
    }
  }
}
