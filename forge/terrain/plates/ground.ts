// Paints the large shapes of a plate, pixel by pixel: earth, paving, shores, and the mat over them.
// Tones meet in crisp steps, like the stones and bushes that will stand on them. The sun is up and to the left.

import { clamp, lerp, smoothstep } from '../../../src/game/core/numbers';
import { blend, type Rgb, rgb, tonesOf } from '../colour';
import { type Cell, circles, clouds, cobbles, humps, newCell, noise, slabs, softMin } from '../noise';
import { type Field, sampled } from './field';
import { iceMarks } from './ice';
import type { Court, Paving, PlateLook } from './look';
import type { Survey } from './sites';
import { bowAt, snowLayers, TRACED, troddenSnow } from './snow';

/**
 * Everything here works on signed depths in the arena's measure, whose sign says which side of an
 * edge a place is on, and turns them into tones with narrow steps. The bare shapes are worked out
 * first, the mat's edge is derived from them, and the painters then read both. A pixel is built
 * from below: earth layers, the mat's shadow, the mat, and water last. The functions handed out
 * keep no pixel state that a caller must respect, so places may be asked for in any order.
 */
export interface Ground {
  /** How far a place lies inside the mat; negative on bare earth. */
  matDepth: Field;
  /** Negative inside a paved or frozen court. */
  court: Field;
  colourAt(x: number, y: number): Rgb;
}

/**
 * A layer blends into the array it is given and returns nothing, so the order of calls decides
 * what ends up on top. A layer that has nothing to add at a place simply leaves the colour alone.
 */
type Layer = (colour: Rgb, x: number, y: number) => void;
type PlacedCourt = Court & { ry: number };

/** Clear ice: frost along the shore, a pale shelf, and steps down into the dark. How far from the shore each begins. */
const ICE = {
  frost: rgb(0xe2f8f8),
  steps: [
    [20, 0xb2e8ee],
    [84, 0x8cd6e2],
    [168, 0x6cc0d4],
  ],
  /** Each step throws its shadow on the next, and the far wall of a hollow is bright. */
  shadow: { x: 5, y: 9, colour: rgb(0x4a9cba), strength: 0.5 },
  sunlit: { x: 4, y: 6, colour: rgb(0xd8f8fa), strength: 0.5 },
} as const;
/** In a lake that is wider, one sees down to who lives there. */
const WIDE_LAKE = 300;
/** Least and greatest width of the snow round a lake. */
const LAKE_RIM = [66, 104] as const;
/** Snow drifts over a way here and there, so that none is a road. */
const DRIFTED = { wave: 210, from: 0.58, to: 0.68, reach: 150 } as const;
/** Snow is heaped against every wall, so far. */
const HEAP = [14, 48] as const;
/** The mat is thick: so far it throws its shadow on the earth. */
const LIP = { x: 8, y: 7 };
/** Paving is worn nearly flat: a stone with a hard edge would be as loud as a fighter. */
const PAVING = { joint: 0.12, stone: 0.72, bevel: 0.22 };
/** How much of its ripples, drifts and crust the face of a mat shows. */
const MAT_RELIEF = 0.42;
/** The tones of a mat meet in a seam. */
const GLADE_EDGE = 0.0025;

/** Goes from 0 to 1 where `value` passes `at`, within about one pixel. */
const step = (value: number, at: number, width = 0.8) => smoothstep(at - width, at + width, value);

/** `unit`: the side of a pixel in the arena's measure. */
export function groundOf(
  site: Survey,
  look: PlateLook,
  seed: number,
  { unit, withWater }: { unit: number; withWater: boolean },
): Ground {
  // A court's centre comes as a share of the site and is scaled here, but its radii are already in
  // the arena's measure. Without `ry` the court is as high as it is wide.
  const courts = (look.courts ?? []).map((court) => ({
    ...court,
    x: court.x * site.width,
    y: court.y * site.height,
    ry: court.ry ?? court.rx,
  }));
  const open = openGround(site, look, courts, seed);
  const matDepth = sampled(site, 2, (x, y) => open(x, y) + fringe(look, open(x, y), x, y, seed));
  const isPowder = look.material.surface === 'powder';
  const below = earthLayers(site, look, courts, open, matDepth, unit, seed);
  // Earth courts still push the mat back in `openGround`, but they don't count as courts for
  // callers. With no other court the reduction stays at Infinity, so no place is ever inside one.
  const floored = courts.filter((court) => court.floor !== 'earth');
  const court: Field = (x, y) =>
    floored.reduce((least, one) => Math.min(least, courtDistance(one, x, y)), Infinity);
  const [material, edgeOfMat] = isPowder
    ? snowLayers(site, look, matDepth, court, seed)
    : [matLayer(site, look, matDepth, seed), matShadow(look, matDepth)];
  const water = withWater ? waterLayer(site, look, seed) : undefined;
  return {
    matDepth,
    court,
    colourAt(x, y) {
      // For surfaces other than powder, `undefined` makes `step` fall back to its default width of
      // 0.8. Cover then runs from 0 at a depth of -0.8 to 1 at 0.8, and only in that narrow seam
      // are both earth and mat painted.
      const cover = step(matDepth(x, y), 0, isPowder ? TRACED : undefined);
      const colour: Rgb = [0, 0, 0];
      if (cover < 1) {
        for (const layer of below) layer(colour, x, y);
        edgeOfMat(colour, x, y);
      }
      // Where cover is 1 the earth was skipped and the colour is still black, so this blend has to
      // replace it entirely.
      if (cover > 0) blend(colour, material(x, y), cover);
      water?.(colour, x, y);
      return colour;
    },
  };
}

function matShadow({ earth }: PlateLook, depth: Field): Layer {
  const shadow = blend(rgb(earth.tones[0]), [0, 0, 0], 0.14);
  return (colour, x, y) => {
    // The depth is read up and to the left, so the shadow falls on earth below and to the right of
    // the mat. The second term draws a thin dark line on every side: bare earth at depth -2 gives
    // 0.5, which already counts as covered.
    const covered = Math.max(depth(x - LIP.x, y - LIP.y), depth(x, y) + 2.5);
    blend(colour, shadow, 0.36 * step(covered, 0));
  };
}

/**
 * Negative inside, zero on the rim. For an ellipse the value is scaled by the shorter radius and
 * so is a true distance only for circles: with radii 200 and 100, a place 300 to the side gives
 * (1.5 - 1) * 100 = 50, though the rim is 100 away.
 */
function courtDistance(
  { x, y, rx: radiusX, ry: radiusY, floor }: PlacedCourt,
  atX: number,
  atY: number,
): number {
  const dx = Math.abs(atX - x);
  const dy = Math.abs(atY - y);
  // A slab court is a rectangle. Off a corner this gives the larger of the two gaps, not the
  // diagonal: 30 and 40 give 40.
  if (floor === 'slabs') return Math.max(dx - radiusX, dy - radiusY);
  return (Math.sqrt((dx / radiusX) ** 2 + (dy / radiusY) ** 2) - 1) * Math.min(radiusX, radiusY);
}

/** How far a court keeps the mat away. Onto ice the snow drifts. */
function clearingOf({ floor }: Court, wander: number): number {
  if (floor === 'ice') return wander - 10;
  return floor === 'earth' ? wander : 16 + wander / 2;
}

/** The broad shape of the bare ground: lanes, courts, shores and the feet of walls, run together. */
function openGround(site: Survey, look: PlateLook, courts: PlacedCourt[], seed: number): Field {
  const isSnow = look.material.surface === 'powder';
  const isLaid = look.paving?.lanes === 'slabs' || look.material.surface === 'mown';
  return sampled(site, 6, (x, y) => {
    // Slab lanes and mown mats keep lanes where the survey has them; elsewhere the place is
    // shifted by noise before the lookup, which makes the lanes meander.
    const sway = isLaid ? 0 : 70;
    const laneX = x + sway * (noise(x / 210, y / 210, seed + 27) - 0.5);
    const laneY = y + sway * (noise(x / 210, y / 210, seed + 28) - 0.5);
    const lane = site.lane(laneX, laneY) - lerp(...look.laneWidth, noise(x / 280, y / 280, seed));
    const { wave, from, to, reach } = DRIFTED;
    // Added to the lane's depth to bury it. Noise of 0.63 lies halfway between the limits and adds
    // 75, which lifts a place at -60 to 15, under the snow.
    const drifted = isSnow
      ? reach * smoothstep(from, to, noise(x / wave, (y + bowAt(site, look, x, y)) / wave, seed + 33))
      : 0;
    const heap = lerp(...HEAP, noise(x / 130, y / 130, seed + 1)) - site.wall(x, y);
    // The large constant takes the foot of the wall out of the minimum. Other mats stop a little
    // short of walls, whereas snow is piled up against them by `heap`.
    const foot =
      look.sharedFloor || isSnow ? 999 : site.wall(x, y) - lerp(2, 38, noise(x / 130, y / 130, seed + 1));
    const shore = site.water(x, y) - lerp(26, 54, noise(x / 150, y / 150, seed + 2));
    const wander = 44 * (noise(x / 130, y / 130, seed + 3) - 0.5);
    const cleared = courts.map((court) => courtDistance(court, x, y) - clearingOf(court, wander));
    // The drift is added to the lane alone, before the other shapes join, so it cannot bury a
    // shore or a court.
    const depth = [foot, shore, ...cleared].reduce(
      (least, other) => softMin(least, other, 70),
      lane + drifted,
    );
    const lakes = courts.filter(({ floor }) => floor === 'ice');
    // A soft minimum of negated values, negated again, is a soft maximum.
    const snowed = isSnow ? -softMin(-depth, -heap, 40) : depth;
    return lakes.reduce((most, lake) => -softMin(-most, -rimDepth(lake, x, y, seed), 60), snowed);
  });
}

/** How far a place lies inside the ring of snow by which a lake is known, even where lanes lead to it. */
function rimDepth(lake: PlacedCourt, x: number, y: number, seed: number): number {
  const gap = lakeShore(lake, x, y, seed);
  // The ring is deepest halfway across. With a width of 80, a gap of 20 gives 20, 40 gives the
  // peak of 40, and 90 gives -10, outside the ring.
  return Math.min(gap, lerp(...LAKE_RIM, noise(x / 130, y / 130, seed + 32)) - gap);
}

/**
 * Both the snow rim and the ice are measured from this one bent shoreline. They must use the same
 * noise and seeds, or the ice would no longer fit under its snow.
 */
function lakeShore(lake: PlacedCourt, x: number, y: number, seed: number): number {
  return (
    courtDistance(lake, x, y) +
    90 * (noise(x / 170, y / 170, seed + 30) - 0.35) +
    26 * (noise(x / 62, y / 62, seed + 31) - 0.5)
  );
}

function fringe({ material }: PlateLook, depth: number, x: number, y: number, seed: number): number {
  // The fringe only has to shape the edge, so places far from it skip the noise.
  if (Math.abs(depth) > 60) return 0;
  if (material.surface === 'ripples') return 22 * (noise(x / 80 + y / 60, y / 34, seed + 4) - 0.5);
  if (material.surface === 'powder') {
    return 34 * (noise(x / 66, y / 66, seed + 4) - 0.5) + 9 * (noise(x / 29, y / 29, seed + 5) - 0.5);
  }
  if (material.surface === 'drifts') return 24 * (0.5 - humps(x / 66, y / 66, seed + 4));
  if (material.surface === 'mown') return 4 * (0.5 - humps(x / 16, y / 16, seed + 4));
  // Crust, moss and blades end here, with large lobes broken up by smaller ones.
  return 19 * (0.55 - humps(x / 46, y / 46, seed + 4)) + 9 * (0.55 - humps(x / 17, y / 17, seed + 5));
}

function earthLayer(site: Survey, look: PlateLook, open: Field, seed: number): Layer {
  const { dark, middle, light } = tonesOf(look.earth.tones);
  const { surface } = look.earth;
  const shine = rgb(look.earth.shine ?? look.earth.tones[2]);
  const patchiness = sampled(site, 12, (x, y) => clouds(x / 330, y / 330, seed + 6));
  const cell = newCell();
  return (colour, x, y) => {
    // Full strength replaces whatever was in the colour, so this layer has to be the lowest.
    blend(colour, middle, 1);
    const worn = open(x, y) + 34 * noise(x / 84, y / 52, seed + 7) + 9 * noise(x / 22, y / 14, seed + 8);
    blend(colour, dark, 0.26 * step(worn, 8));
    // The middle of a bare stretch is palest. At a `worn` of -20 the light tone gets 0.55; at -50,
    // where patchiness is above its threshold, both shares add up to 1.
    blend(
      colour,
      light,
      0.55 * step(-worn, 14) + 0.45 * step(-worn, 44) * step(patchiness(x, y), 0.42, 0.004),
    );
    blend(colour, dark, 0.07 * step(noise(x / 34, y / 11, seed + 9), 0.84, 0.03));
    if (surface === 'dirt') return;
    if (surface === 'wet' || surface === 'glassy') {
      const band =
        surface === 'wet'
          ? Math.sin(y / 9 + 9 * noise(x / 110, y / 110, seed))
          : noise((x + y) / 26, (x - y) / 240, seed) * 2 - 0.6;
      blend(colour, shine, 0.2 * step(band, 0.86, 0.07) * smoothstep(0.35, 0.55, patchiness(x, y)));
      return;
    }
    // The patches are read at an offset, so that the cracked areas don't coincide with the pale
    // ones above.
    const strength = smoothstep(0.5, 0.8, patchiness(x + 190, y + 90));
    if (strength === 0) return;
    cobbles(
      x + 7 * noise(x / 19, y / 19, seed),
      y + 7 * noise(y / 19, x / 19, seed),
      surface === 'molten' ? 78 : 52,
      seed,
      cell,
    );
    // The crack widens with strength: at 1 it covers edges below about 2.6, at 0.5 below about
    // 0.8. Toward the border of a cracked area the threshold drops below zero and the cracks run
    // out.
    const crack = step(-cell.edge, 1 - 3.6 * strength);
    blend(colour, light, 0.14 * strength * cell.lot);
    // The bounds are reversed, so the glow is strongest at the crack and gone 13 away from it.
    if (surface === 'molten') blend(colour, shine, 0.14 * strength * smoothstep(13, 0, cell.edge));
    blend(colour, surface === 'molten' ? shine : dark, crack * 0.36);
  };
}

function shoreLayer(site: Survey, look: PlateLook, seed: number): Layer {
  const { dark, middle, light } = tonesOf(look.shore);
  return (colour, x, y) => {
    // The band is mirrored inside the pond, so that its bed is plain ground where no mesh covers it.
    const outside = site.water(x, y);
    // Inside the pond the gap grows twice as fast: 10 inside gives 4, and from 43 inside it
    // reaches 70, where the band ends.
    const gap = Math.max(outside, -outside * 2 - 16);
    if (gap > 70) return;
    const uneven = gap + 14 * noise(x / 40, y / 40, seed + 10);
    // The three bands are nested and painted from widest to narrowest, so their order matters. An
    // uneven gap of 25 takes the light tone first and then the middle one over it.
    blend(colour, light, step(-uneven, -58));
    blend(colour, middle, step(-uneven, -32));
    blend(colour, dark, step(-uneven, -19));
  };
}

/** Everything that the mat can lie on, from below. */
function earthLayers(
  site: Survey,
  look: PlateLook,
  courts: PlacedCourt[],
  open: Field,
  matDepth: Field,
  unit: number,
  seed: number,
): Layer[] {
  const lakes = courts.filter((court) => court.floor === 'ice');
  const paved = courts.filter((court) => court.floor === 'circles' || court.floor === 'slabs');
  const isFrozen = look.earth.surface === 'ice';
  const emblems = lakes.flatMap(({ x, y, emblem }) => (emblem ? [{ x, y, r: emblem.radius }] : []));
  const depths = lakes.filter(({ rx, emblem }) => rx > WIDE_LAKE && !emblem);
  // The marks are drawn once on a canvas the size of the plate and shared by streams and lakes, so
  // they are made only when there is ice to show them.
  const marks = isFrozen || lakes.length > 0 ? iceMarks(site, emblems, depths, unit, seed) : undefined;
  const bareGround = () => {
    if (marks && isFrozen) return frozenStreams(open, marks);
    if (look.material.surface === 'powder') return troddenSnow(look, matDepth, seed);
    return earthLayer(site, look, open, seed);
  };
  // Paving goes over the shore, and lakes come last so that their ice covers whatever runs into
  // them.
  return [
    bareGround(),
    shoreLayer(site, look, seed),
    ...(look.paving ? [pavingLayer(site, look, look.paving, paved, seed)] : []),
    ...(marks ? lakes.map((lake) => lakeLayer(lake, marks, seed)) : []),
  ];
}

function pavingLayer(
  site: Survey,
  look: PlateLook,
  paving: Paving,
  courts: PlacedCourt[],
  seed: number,
): Layer {
  const paint = stonePainter(paving, rgb(look.earth.tones[0]), seed);
  const { size, missing } = paving;
  const cell = newCell();
  // The slabs are laid from the middle of the site, so the cell's centre comes back relative to
  // that middle. `cell` is shared and overwritten for each pixel.
  const laid = (x: number, y: number) =>
    slabs(x - site.width / 2, y - site.height / 2, size * 1.5, size, seed, cell);
  return (colour, x, y) => {
    const court = courts.find((candidate) => courtDistance(candidate, x, y) < 0);
    if (court) {
      if (court.floor === 'slabs') laid(x, y);
      else
        circles(
          ((x - court.x) * court.ry) / court.rx,
          y - court.y,
          court.ry / Math.round(court.ry / size),
          seed,
          cell,
        );
      // Stones that cross the rim are cut off there and get an edge along it.
      cell.edge = Math.min(cell.edge, -courtDistance(court, x, y));
      const inBand = court.floor === 'circles' && Math.hypot(cell.x, cell.y) > court.ry - size;
      // Multiplying the stone's lot and keeping the fraction yields a second chance value, the
      // same for all its pixels, so a stone is missing as a whole. The accented outer band has no
      // gaps.
      if ((cell.lot * 31) % 1 > missing / 3 || inBand) paint(colour, cell, x, y, inBand);
      return;
    }
    if (!paving.lanes || site.lane(x, y) > look.laneWidth[1] + size) return;
    laid(x, y);
    // From here on the stone's centre is tested, not the pixel, so that each slab is either kept
    // or dropped whole.
    const stoneX = cell.x + site.width / 2;
    const stoneY = cell.y + site.height / 2;
    // Mixing the stone's own chance with broad clouds makes the gaps gather in places. With
    // `missing` at 0.2 the limit is 0.35: a chance of 0.5 and a cloud of 0.2 give 0.32, so that
    // stone is lost.
    const lost =
      ((cell.lot * 31) % 1) * 0.4 + clouds(stoneX / 240, stoneY / 240, seed + 11) * 0.6 <
      0.25 + missing * 0.5;
    if (lost || site.lane(stoneX, stoneY) > look.laneWidth[0] + 8 || site.water(stoneX, stoneY) < 60) return;
    if (courts.every((other) => courtDistance(other, stoneX, stoneY) > size * 0.6))
      paint(colour, cell, x, y, false);
  };
}

function stonePainter({ tones, accent }: Paving, joint: Rgb, seed: number) {
  const { dark, middle, light } = tonesOf(tones);
  const accentColour = rgb(accent);
  return (colour: Rgb, cell: Cell, x: number, y: number, accented: boolean): void => {
    const edge = cell.edge - 2.2 * noise(x / 15, y / 15, seed + 12);
    const sunward = -(cell.towardsX * 0.7 + cell.towardsY * 0.7);
    // The middle tone is copied because `blend` writes into its first argument; without the copy
    // each pixel would alter the shared tone. A lot of 0.9 mixes in 0.16 of the light tone.
    const stone = blend([...middle], cell.lot > 0.5 ? light : dark, Math.abs(cell.lot - 0.5) * 0.4);
    blend(stone, accentColour, accented ? 0.8 : 0);
    blend(stone, light, 0.2 * step(noise(x / 30 + cell.lot * 50, y / 22, seed + 13), 0.66, 0.02));
    blend(
      stone,
      sunward > 0 ? light : dark,
      clamp(Math.abs(sunward) + 0.2, 0, PAVING.bevel) * step(-edge, -5),
    );
    // The joint reaches farther out than the stone, so a rim of it stays visible. Both are weaker
    // than 1 and let the ground show through.
    blend(colour, joint, PAVING.joint * step(edge, -2.5));
    blend(colour, stone, PAVING.stone * step(edge, 1.2));
  };
}

/** The lanes are frozen streams between the snow banks. */
function frozenStreams(open: Field, marks: Layer): Layer {
  const depth: Field = (x, y) => -open(x, y);
  return (colour, x, y) => {
    blend(colour, iceAt(depth, x, y), 1);
    marks(colour, x, y);
  };
}

/** Its shore lies under the snow round it. */
function lakeLayer(lake: PlacedCourt, marks: Layer, seed: number): Layer {
  const depth: Field = (x, y) => 40 * (noise(x / 90, y / 90, seed + 36) - 0.5) - lakeShore(lake, x, y, seed);
  return (colour, x, y) => {
    const gap = lakeShore(lake, x, y, seed);
    if (gap > LAKE_RIM[0]) return;
    const ice = iceAt(depth, x, y);
    marks(ice, x, y);
    // The ice ends at a gap of 33. Even the narrowest rim, 66 wide, is deepest there, so the snow
    // hides this edge.
    blend(colour, ice, step(-gap, -LAKE_RIM[0] / 2, TRACED));
  };
}

function iceAt(depth: Field, x: number, y: number): Rgb {
  const { frost, steps, shadow, sunlit } = ICE;
  const ice: Rgb = [...frost];
  const here = depth(x, y);
  const sunward = depth(x - shadow.x, y - shadow.y);
  const beyond = depth(x + sunlit.x, y + sunlit.y);
  // The steps must run from shallow to deep, since each paints over the one before. At the step of
  // 84, a place 90 deep whose sunward neighbour is only 80 deep takes the new tone and half the
  // shadow colour.
  for (const [from, tone] of steps) {
    const isBelow = step(here, from, TRACED);
    blend(ice, rgb(tone), isBelow);
    blend(ice, shadow.colour, shadow.strength * isBelow * step(-sunward, -from, TRACED));
    blend(ice, sunlit.colour, sunlit.strength * isBelow * step(-beyond, -from, TRACED));
  }
  return ice;
}

function matLayer(
  site: Survey,
  look: PlateLook,
  matDepth: Field,
  seed: number,
): (x: number, y: number) => Rgb {
  const own = tonesOf(look.material.tones);
  const verge = look.verge && tonesOf(look.verge);
  const drift = rgb(look.material.drift);
  const glades = sampled(site, 8, (x, y) => clouds(x / 400, y / 310, seed + 14));
  const hues = sampled(site, 16, (x, y) => clouds(x / 900, y / 760, seed + 16));
  const texture = matTexture(look, seed);
  return (x, y) => {
    const depth = matDepth(x, y);
    const tufts = look.material.surface === 'ripples' ? 0.5 : humps(x / 30, y / 24, seed + 18);
    // Below zero the verge's tones replace the mat's own. With glades and humps both at 0.5, a
    // place 60 from the water gives -59 and is verge, while one at 200 gives 81 and is not.
    const lush =
      verge && site.water(x, y) < 260
        ? site.water(x, y) + 170 * glades(x, y) + 22 * humps(x / 30, y / 30, seed) - 215
        : 99;
    const { dark, middle, light } = verge && lush < 0 ? verge : own;
    const colour = blend([...middle], drift, lush < 0 ? 0 : 0.75 * smoothstep(0.42, 0.68, hues(x, y)));
    // The added 0.0175 cancels the tufts' average pull: at 0.5, the fixed value for ripples, the
    // glade stays exactly as it was.
    const glade = glades(x, y) - 0.035 * tufts + 0.0175;
    blend(colour, light, 0.42 * step(glade, 0.58, GLADE_EDGE) + 0.25 * step(glade, 0.7, GLADE_EDGE));
    blend(
      colour,
      dark,
      0.36 * step(-glade, -0.36, GLADE_EDGE) +
        (look.sharedFloor ? 0 : 0.3 * smoothstep(120, 0, site.wall(x, y))),
    );
    // The verge has no texture, only a dark seam where `lush` lies between -6 and 0. Its value of
    // -2 is capped at 0.7 on the next line.
    const relief = lush < 0 ? -step(lush, -6) * 2 : MAT_RELIEF * texture(x, y, glade);
    blend(colour, relief > 0 ? light : dark, Math.min(0.7, Math.abs(relief)));
    if (depth > 10) return colour;
    // Where the mat gets deeper down and to the right, its edge faces up and to the left, toward
    // the sun, and is lit; other edges are shaded.
    const facesSun = matDepth(x + 4, y + 4) > matDepth(x - 4, y - 4);
    return blend(colour, facesSun ? light : dark, 0.55 * step(-depth, -6));
  };
}

/** Light (above 0) and shade (below 0) in the face of the mat. */
function matTexture({ material }: PlateLook, seed: number): (x: number, y: number, glade: number) => number {
  const cell = newCell();
  const waves = (x: number, y: number, length: number, glade: number) => {
    // JavaScript's remainder keeps the sign of its left side, so 100 is added to keep the phase
    // from going negative where coordinates do.
    const phase = ((y + x * 0.42) / length + 4.2 * clouds(x / 300, y / 300, seed + 19) + 100) % 1;
    const crest = 0.3 * smoothstep(0.3, 0.75, noise(x / 120, y / 60, seed + 20) + glade * 0.3);
    const width = 0.9 / length;
    // The last factor fades a band out as its crest flattens; otherwise a hairline would remain
    // where the crest is 0.
    const within = (from: number, to: number) =>
      smoothstep(-width, width, Math.min(phase - from, to - phase)) * smoothstep(0, 0.06, crest);
    return 0.55 * within(0.5 - crest, 0.5) - 0.36 * within(0.5, 0.5 + crest * 0.6);
  };
  switch (material.surface) {
    case 'ripples':
      return (x, y, glade) => waves(x, y, 44, glade);
    case 'drifts':
      return (x, y, glade) => waves(x, y, 120, glade - 0.6) * 0.9;
    case 'mown':
      // Two sets of diagonal stripes add up to -1, 0 or 1, which gives a chequered lawn of three
      // tones with a relief of at most 0.272.
      return (x, y) =>
        0.17 * (step(Math.sin((x + y) / 44), 0, 0.03) + step(Math.sin((x - y) / 44), 0, 0.03) - 1) * 1.6;
    case 'crust':
      return (x, y, glade) => {
        cobbles(x, y, 92, seed + 21, cell);
        const sunward = -(cell.towardsX + cell.towardsY) * 0.7;
        return (
          smoothstep(0.36, 0.52, glade) *
          (0.3 * (cell.lot - 0.5) + 0.45 * sunward * step(-cell.edge, -6) - 0.7 * step(-cell.edge, -1))
        );
      };
    case 'moss':
      return (x, y, glade) => {
        const rise = humps(x / 52, y / 42, seed + 22);
        const slope = humps((x - 5) / 52, (y - 5) / 42, seed + 22) - rise;
        return (
          smoothstep(0.4, 0.6, glade) *
          (0.3 * step(rise, 0.42, 0.02) * step(slope, 0.06, 0.02) -
            0.26 * step(rise, 0.48, 0.02) * step(-slope, 0.02, 0.02))
        );
      };
    // Painted by its own layer.
    case 'powder':
      return () => 0;
    case 'blades':
      return (x, y) =>
        0.14 *
        step(noise(x / 9 + y / 40, y / 24, seed + 23), 0.8, 0.05) *
        step(noise(x / 110, y / 90, seed + 24), 0.5, 0.1);
  }
}

function waterLayer(site: Survey, look: PlateLook, seed: number): Layer {
  const { dark, middle, light } = tonesOf(look.water);
  const foam = rgb(0xf2fffb);
  const cell = newCell();
  return (colour, x, y) => {
    // Positive in the water, the reverse of the survey's sign, with a little noise to roughen the
    // waterline.
    const depth = 5 * noise(x / 36, y / 36, seed) - site.water(x, y);
    if (depth < -1) return;
    const shelf = depth + 40 * noise(x / 110, y / 110, seed + 25);
    const water = blend(
      blend([...light], middle, step(shelf, 56)),
      dark,
      0.5 * step(shelf, 115) + 0.5 * step(shelf, 190),
    );
    cobbles(x + 30 * noise(x / 50, y / 50, seed), y * 1.3 + 30 * noise(y / 50, x / 50, seed), 96, seed, cell);
    blend(water, foam, 0.3 * step(-cell.edge, 1 - 5 * noise(x / 150, y / 150, seed + 26)));
    // One bright line of foam hugs the shore up to a depth of 6, and a fainter one follows between
    // 15 and 19.
    blend(water, foam, 0.9 * step(-depth, -6) + 0.45 * step(depth, 15) * step(-depth, -19));
    blend(colour, water, step(depth, 0));
  };
}
