// Tiled roofs: round or hipped ones that end in a point, and saddles with their gables.
import type { Vector3 } from 'three';
import { solidHash } from '../../../../../game/core/noise';
import { clamp01, lerp } from '../../../../../game/core/numbers';
import { colorMix, distanceBetween, shaded, type Tone } from '../../../../kit3d/geometry';
import { point, type Triple } from '../../../../kit3d/props/mesh/space';
import { type FacilityBuildContext, standing } from '../site';
import { ringPlan } from './plans';
import { beam, box, quad } from './solids';

interface Tiles {
  rows?: number;
  /** How far each row reaches over the one below. */
  lip?: number;
  /**
   * The wished width of a tile; each row rounds to whole tiles.
   */
  tile?: number;
  seed?: number;
  /** The tiles' two tones; else the palette's. */
  light?: Tone;
  dark?: Tone;
}

interface ConeRoofOptions extends Tiles {
  /** Above 1 a hollow spire, below 1 a bulging cap. */
  sag?: number;
  /** How far the tip leans to the right. */
  curl?: number;
  /**
   * The angle of the first corner. Left out, `ringPlan` turns a flat side to the front.
   */
  start?: number;
}

interface GableRoofOptions extends Tiles {
  /** Over the walls at the eaves, and at the gables. */
  eaves?: number;
  verge?: number;
  thatch?: boolean;
  wall?: Tone;
  frame?: Tone;
}

interface SaddleSize {
  /** Along the ridge, and from wall to wall across it. */
  length: number;
  span: number;
  height: number;
}

/**
 * Independent of the tile rows, so more rows do not make the outline heavier.
 */
const OUTLINE_RINGS = 5;

/** Stands on `at`, which is the middle of its base. */
export function coneRoof(
  site: FacilityBuildContext,
  [x, base, z]: Triple,
  [radiusX, radiusZ, height]: Triple,
  sides: number,
  options: ConeRoofOptions = {},
): void {
  const { rows = 5, sag = 1, lip = 0.07, tile = 0.15, seed = 2, curl = 0, start } = options;
  const { light = site.palette.roof, dark = site.palette.roofLo } = options;
  const plan = ringPlan(0, 0, 1, 1, sides, start);
  // Halfway up, a sag of 1 leaves a width of 0.5, a sag of 2 leaves 0.25 and a sag of 0.5 leaves
  // 0.71. The floor of 0 matters because a negative base with a fractional power gives NaN.
  const widthAt = (share: number) => Math.max(0, 1 - share) ** sag;
  // Tiles and outline both take their points from here, so they follow the same sag and curl. The
  // lean grows with the square of the height: halfway up it is a quarter of `curl`.
  const spot = (side: number, along: number, width: number, share: number) => {
    const [from, to] = [plan[side], plan[(side + 1) % sides]];
    return point(
      x + lerp(from.x, to.x, along) * width * radiusX + curl * share ** 2,
      base + share * height,
      z + lerp(from.y, to.y, along) * width * radiusZ,
    );
  };
  site.mesh.detail(() => {
    for (let row = 0; row < rows; row++) {
      const [low, high] = [row / rows, (row + 1) / rows];
      // Only the lower edge is widened, so each row juts out over the top of the one below, and
      // the first row reaches past the given radius.
      const [lowWidth, highWidth] = [widthAt(low) * (1 + lip), widthAt(high)];
      for (let side = 0; side < sides; side++) {
        const [from, to] = [plan[side], plan[(side + 1) % sides]];
        // Counted anew for each row, so tiles keep about the same width as the roof narrows. With
        // six sides, a radius of 0.6 and the defaults, the first row has 4 tiles on a side and the
        // last has 1.
        const tiles = Math.max(1, Math.round((distanceBetween(from, to) * radiusX * lowWidth) / tile));
        const facing = point(((from.x + to.x) / 2) * radiusX, 0.6, ((from.y + to.y) / 2) * radiusZ);
        for (const [index, [left, right]] of staggered(tiles, row % 2 === 1).entries()) {
          // The factor 13 keeps the sides of different rows apart in the hash for roofs of up to
          // 13 sides. Lower rows lean a little more to the dark tone.
          const mix = 0.65 * solidHash(13 * row + side, index, seed) + 0.12 * (1 - low);
          const tone = colorMix(light, dark, mix);
          const corners = [
            spot(side, left, lowWidth, low),
            spot(side, right, lowWidth, low),
            spot(side, right, highWidth, high),
            spot(side, left, highWidth, high),
          ] as const;
          // The dark lower edge lies against the bright upper edge of the row below, which draws
          // the line between the rows.
          const tones = [0.64, 0.7, 1.14 + 0.1 * high, 1.08].map((factor) => shaded(tone, factor));
          quad(site, corners, [tones[0], tones[1], tones[2], tones[3]], facing);
        }
      }
    }
  });
  // Here the lip fades towards the tip instead of starting again at each row, so the outline is
  // smooth.
  outlineCone(site, sides, (side, ring) => {
    const share = ring / OUTLINE_RINGS;
    return spot(side, 0, widthAt(share) * (1 + lip * (1 - share)), share);
  });
}

/** Every other row is shifted by half a tile. */
function staggered(tiles: number, shifted: boolean): [left: number, right: number][] {
  // Four tiles become five when shifted: a half tile from 0 to 0.125, three whole ones, and a half
  // tile from 0.875 to 1. A single tile stays as it is.
  const count = shifted && tiles > 1 ? tiles + 1 : tiles;
  const shift = count > tiles ? 0.5 : 0;
  return Array.from({ length: count }, (_, index) => [
    clamp01((index - shift) / tiles),
    clamp01((index + 1 - shift) / tiles),
  ]);
}

function outlineCone(
  { mesh }: FacilityBuildContext,
  sides: number,
  spot: (side: number, ring: number) => Vector3,
): void {
  const corners: Vector3[] = [];
  // Straight below the tip at the height of the base, and so off the centre by `curl`.
  const middle = spot(0, OUTLINE_RINGS).setY(spot(0, 0).y);
  for (let side = 0; side < sides; side++) {
    const next = (side + 1) % sides;
    for (let ring = 0; ring < OUTLINE_RINGS; ring++) {
      corners.push(spot(side, ring), spot(next, ring), spot(next, ring + 1));
      // In the last ring both upper corners are the tip, so a second triangle would have no area.
      if (ring < OUTLINE_RINGS - 1)
        corners.push(spot(side, ring), spot(next, ring + 1), spot(side, ring + 1));
    }
    // Runs from `next` back to `side`, against the order of the slope, so that the bottom faces
    // down.
    corners.push(spot(next, 0), spot(side, 0), middle);
  }
  mesh.outlineOnly(corners);
}

/** Its ridge runs along x before it is turned. `at` is the middle of the wall tops. */
export function gableRoof(
  site: FacilityBuildContext,
  at: Triple,
  size: SaddleSize,
  turn: number,
  options: GableRoofOptions = {},
): void {
  const { eaves = 0.1, verge = 0.07 } = options;
  const reach = size.span / 2 + eaves;
  const saddle = {
    ridge: size.length + 2 * verge,
    reach,
    // The slope runs on past the walls to the eaves.
    rise: (size.height * reach) / (size.span / 2),
  };
  // Inside, x runs along the ridge and y 0 is the top of the walls. The outline has to be made in
  // here too, or it would not be moved and turned with the roof.
  standing(site, at, turn, () => {
    site.mesh.detail(() => {
      tileSaddle(site, saddle, options);
      addRidge(site, saddle, options);
    });
    site.mesh.detail(() => {
      addRafters(site, size, eaves);
      for (const end of [-1, 1]) addGable(site, size, saddle, end, options);
    });
    outlineSaddle(site, saddle);
  });
}

interface Saddle {
  /**
   * Includes the verge at both ends, so it is longer than the walls.
   */
  ridge: number;
  /**
   * From the ridge to the eaves, measured level.
   */
  reach: number;
  rise: number;
}

function tileSaddle(
  site: FacilityBuildContext,
  { ridge, reach, rise }: Saddle,
  { rows = 5, lip = 0.05, tile = 0.13, seed = 4, thatch = false, ...options }: GableRoofOptions,
): void {
  const { light = site.palette.roof, dark = site.palette.roofLo } = options;
  // A ridge of 1.3 gets 10 tiles, or 8 wider bundles of thatch. With at least 2, every other row
  // can be shifted, which `staggered` refuses to a single tile.
  const tiles = Math.max(2, Math.round(ridge / (thatch ? 1.3 * tile : tile)));
  // Lower corners first, then upper ones. Thatch has the weaker contrast, so its rows blend more.
  const shades = thatch ? [0.9, 0.9, 1.06, 1.04] : [0.64, 0.7, 1.16, 1.1];
  for (const slope of [-1, 1]) {
    for (let row = 0; row < rows; row++) {
      const [low, high] = [row / rows, (row + 1) / rows];
      for (const [index, ends] of staggered(tiles, row % 2 === 1).entries()) {
        const [left, right] = ends.map((share) => (share - 0.5) * ridge);
        const chance = solidHash(9 * row + (slope > 0 ? 1 : 0), index, seed);
        const tone = colorMix(light, dark, chance * (thatch ? 0.7 : 0.65) + 0.1 * (1 - low));
        // With a reach of 0.6 and the defaults, the first row runs from 0.63 in to 0.48. The last
        // row ends at 0, where both slopes meet under the ridge beam.
        const [front, back] = [slope * reach * (1 - low) * (1 + lip), slope * reach * (1 - high)];
        const corners = [
          point(left, rise * low, front),
          point(right, rise * low, front),
          point(right, rise * high, back),
          point(left, rise * high, back),
        ] as const;
        const tones = shades.map((factor) => shaded(tone, factor));
        quad(site, corners, [tones[0], tones[1], tones[2], tones[3]], point(0, 0.7, 0.7 * slope));
      }
    }
  }
}

function addRidge(
  site: FacilityBuildContext,
  { ridge, rise }: Saddle,
  { thatch = false, light = site.palette.roof, dark = site.palette.roofLo }: GableRoofOptions,
): void {
  // Thatch takes its ridge from the light tone and also gets bundles across it, while tiles are
  // capped in the dark tone.
  const tone = shaded(thatch ? light : dark, 0.9);
  box(site, [0, rise - 0.02, 0], [ridge + 0.02, 0.07, 0.1], tone, { bevel: 0.02 });
  if (!thatch) return;
  for (let bundle = 0; bundle < 6; bundle++) {
    const x = ((bundle + 0.5) / 6 - 0.5) * ridge;
    const straw = shaded(light, 0.8 + 0.2 * solidHash(bundle, 4, 0));
    box(site, [x, rise - 0.03, 0], [0.04, 0.09, 0.14], straw, { bevel: 0.01 });
  }
}

function addRafters(site: FacilityBuildContext, { length, span }: SaddleSize, eaves: number): void {
  // A length of 1 gets 8 rafters with 7 gaps, the outer ones at the ends of the walls. Dividing by
  // `count - 1` needs two rafters or more.
  const count = Math.round(length / 0.14) + 1;
  for (const slope of [-1, 1]) {
    for (let rafter = 0; rafter < count; rafter++) {
      const x = (rafter / (count - 1) - 0.5) * length;
      box(site, [x, -0.05, slope * (span / 2 + 0.8 * eaves)], [0.04, 0.04, 0.07], site.palette.woodLo);
    }
  }
}

function addGable(
  site: FacilityBuildContext,
  { length, span }: SaddleSize,
  { ridge, reach, rise }: Saddle,
  end: number,
  { wall = site.palette.plaster, frame = site.palette.woodLo }: GableRoofOptions,
): void {
  // The wall's triangle and its frame stand at the end of the walls, while the boards below use
  // `board`, which lies further out by the verge.
  const x = (end * length) / 2;
  // Takes back the stretch to the eaves, which gives `size.height` again.
  const peak = (rise * span) / 2 / reach;
  const foot = [-1, 1].map((side) => ({ at: point(x, 0, (side * span) / 2), colour: shaded(wall, 0.8) }));
  const apex = { at: point(x, peak, 0), colour: shaded(wall, 1.05) };
  site.mesh.triF(foot[0], foot[1], apex, point(end, 0, 0));
  const board = (end * ridge) / 2;
  for (const side of [-1, 1]) {
    beam(site, [board, 0, side * reach], [board, rise, 0], [0.03, 0.05], site.palette.wood);
    beam(site, [x, 0, (side * span) / 2], [x, peak, 0], [0.02, 0.035], frame);
  }
}

/** Both slopes, and a strip below each of the eaves. */
function outlineSaddle({ mesh }: FacilityBuildContext, { ridge, reach, rise }: Saddle): void {
  const half = ridge / 2;
  const corners = [-1, 1].flatMap((slope) => {
    // Swapping the ends for the back slope keeps the winding, so both slopes face outward.
    const [left, right] = [-half * slope, half * slope];
    const [a, b] = [point(left, 0, slope * reach), point(right, 0, slope * reach)];
    const [c, d] = [point(right, rise, 0), point(left, rise, 0)];
    const [e, f] = [point(right, 0, slope * (reach - 0.05)), point(left, 0, slope * (reach - 0.05))];
    // Six corners for the slope, then six for the strip, which is wound the other way to face
    // down.
    return [a, b, c, a, c, d, b, a, e, e, a, f];
  });
  mesh.outlineOnly(corners);
}
