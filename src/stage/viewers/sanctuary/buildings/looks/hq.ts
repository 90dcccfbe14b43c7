// The headquarters: a hall with two towers, from which a keep grows.
import { colorMix, scalePoly, shaded, type Tone } from '../../../../kit3d/geometry';
import { glowCrystal } from '../kit/crystal';
import { battlements, ledge, masonryWall, plinth, stoneFloor } from '../kit/masonry';
import { rectanglePlan, roundPlan, widerPlan } from '../kit/plans';
import { coneRoof, gableRoof } from '../kit/roofs';
import { roundTower } from '../kit/round-tower';
import { beam, box } from '../kit/solids';
import { cylinder } from '../kit/turned';
import { bannerPole } from '../parts/cloth';
import { barrel, crate } from '../parts/clutter';
import { landscaping } from '../parts/greenery';
import { lampPost } from '../parts/lights';
import { doorPart, towerWindow, windowPart } from '../parts/openings';
import { flowerBox } from '../parts/study';
import type { FacilityBuildContext } from '../site';

/**
 * Assembles a fortified hall whose outline changes with the level: a pyramid roof and side towers
 * at first, a keep through the roof from level 3, front walls from level 4 and a crystal crown
 * from level 5. buildHq works out the shared heights and trim colour once and hands them to the
 * helpers, so that walls, ledges and roofs meet. The helpers draw into the site and also push
 * smoke and spin anchors. Only addKeep returns something, the tip that addCrown stands on, so it
 * has to run first. FLOOR equals the plinth's two steps of 0.07.
 */
const FLOOR = 0.14;
const SIDES = [-1, 1];
/** By level: each one rises above the last. */
const TOWER_HEIGHTS = [0.66, 0.74, 0.84, 0.92, 1.02];
/**
 * These are absolute heights, unlike the tower heights, which are added to FLOOR. The two zeros
 * only keep the index in step with the level, since the keep is not built before level 3.
 */
const KEEP_TOPS = [0, 0, 1.52, 1.64, 1.74];

interface Heights {
  hall: number;
  roof: number;
  /** How high the hall's own roof rises. */
  rise: number;
}

export function buildHq(site: FacilityBuildContext): void {
  const { level, palette, fine } = site;
  // At level 1 the hall ends at 0.76 and its roof starts at 0.81; from level 2 on these are 0.84
  // and 0.89. The 0.05 between them is taken up by the cornice.
  const hall = FLOOR + (level > 1 ? 0.7 : 0.62);
  const heights = { hall, roof: hall + 0.05, rise: level > 1 ? 0.78 : 0.7 };
  // One trim colour for hall, porch and wings, so that they turn golden together at level 3.
  const gilt =
    level > 2 ? colorMix(palette.stone, palette.gold, 0.35) : colorMix(palette.stone, palette.stoneLo, 0.1);

  plinth(site, rectanglePlan(0, 0.02, 1.5, 1.3), 2, 0.07, 0.07);
  addHall(site, heights, gilt);
  addHallRoof(site, heights);
  addPorch(site, gilt);
  addSideTowers(site);
  // The flag moves up as the building grows: a pole on the roof at level 1, the side towers at
  // level 2, the keep at level 4.
  if (level === 1) bannerPole(site, [0.4, heights.roof + 0.3, -0.2], 0.34);
  if (level > 1 && fine) addDormers(site, heights.roof);
  // The 0 is a filler for levels without a keep. It is not used as a height, because addCrown
  // needs level 5 and the keep is there from level 3.
  const crown = level > 2 ? addKeep(site) : 0;
  if (level > 3) addWings(site, gilt);
  if (level > 4) addCrown(site, crown);
  if (fine) {
    barrel(site, [-0.74, FLOOR, 0.62], 0.07, 0.16);
    crate(site, [0.72, FLOOR, 0.66], 0.12, 0.3);
  }
  landscaping(site, { radiusX: 0.88, radiusZ: 0.76, z: 0.02, path: 0.93 });
}

/**
 * Levels beyond the list keep its last value: for five tower heights, level 7 reads index 4 and
 * gets 1.02. The level has to be at least 1, otherwise the result is undefined and turns the
 * heights into NaN.
 */
function byLevel(values: readonly number[], level: number): number {
  return values[Math.min(level, values.length) - 1];
}

function addHall(site: FacilityBuildContext, { hall }: Heights, gilt: Tone): void {
  const { palette, level, fine } = site;
  const plan = rectanglePlan(0, -0.1, 1.1, 0.8);
  masonryWall(site, plan, FLOOR, hall, { mossy: true, seed: 5 });
  ledge(
    site,
    plan,
    { y: FLOOR + 0.5, height: 0.03, reach: 0.012 },
    colorMix(palette.stone, palette.stoneLo, 0.1),
  );
  ledge(site, plan, { y: hall, height: 0.055, reach: 0.05 }, gilt, level > 2 ? 0.08 : 0);
  if (!fine) return;
  for (const side of SIDES) {
    addQuoins(site, side);
    windowPart(site, [0.4 * side, FLOOR + 0.26, 0.302], 0, {
      width: 0.12,
      height: 0.19,
      shutters: level > 1,
    });
    if (level > 1) flowerBox(site, [0.4 * side, FLOOR + 0.2, 0.34]);
  }
}

/** Large stones at the front corners. */
function addQuoins(site: FacilityBuildContext, side: number): void {
  const { stone, trim } = site.palette;
  for (let row = 0; row < 6; row++) {
    const long = row % 2 === 0;
    // Long and short stones alternate between the front and the side, as in a bonded corner. The
    // hall's corner is at x = 0.55, z = 0.3. A long stone is centred at 0.485 and 0.15 wide, so it
    // ends at 0.56; a short one ends at 0.57. Both therefore stand slightly out of the wall.
    const x = side * (0.55 - (long ? 0.065 : 0.02));
    // The tone repeats every three rows and the length every two, so the same pairing returns only
    // after six rows, which is the full height here.
    const tone = colorMix(stone, trim, 0.12 + 0.1 * (row % 3));
    const size = [long ? 0.15 : 0.08, 0.095, long ? 0.08 : 0.15] as const;
    box(site, [x, FLOOR + 0.1 * row, 0.3 - (long ? 0.02 : 0.065)], size, tone, { bevel: 0.012 });
  }
}

function addHallRoof(site: FacilityBuildContext, { roof, rise }: Heights): void {
  const { palette, level, fine } = site;
  // Four sides started at an eighth of a turn make a pyramid with its corners over the hall's
  // corners. A radius of 0.93 puts them at about 0.93 * 0.707 = 0.66 in x, some 0.11 outside the
  // wall.
  coneRoof(site, [0, roof, -0.1], [0.93, 0.72, rise], 4, {
    rows: fine ? 5 : 3,
    lip: 0.06,
    tile: 0.16,
    start: Math.PI / 4,
    seed: 3,
  });
  const gilded = level > 2;
  const rib = gilded ? palette.gold : shaded(palette.roofLo, 0.85);
  for (const x of SIDES) {
    // A coarse build draws only the two ribs at the front; a fine one draws four.
    for (const z of fine ? SIDES : [1]) {
      const corner = [0.69 * x, roof + 0.01, -0.1 + 0.53 * z] as const;
      beam(site, corner, [0, roof + rise - 0.05, -0.1], [0.06, 0.05], rib, { glow: gilded ? 0.1 : 0 });
    }
  }
  masonryWall(site, rectanglePlan(0.32, -0.28, 0.13, 0.13), roof + 0.1, roof + 0.52, { taper: 0.1, seed: 9 });
  // The cap uses 0.117 because the chimney's taper of 0.1 leaves 0.13 * 0.9 at the top.
  const cap = rectanglePlan(0.32, -0.28, 0.117, 0.117);
  ledge(site, cap, { y: roof + 0.5, height: 0.05, reach: 0.03 }, palette.stoneLo);
  site.anchors.push({ kind: 'smoke', x: 0.32, y: roof + 0.58, z: -0.28, r: 0.05, color: 0xd8d0c0 });
}

function addPorch(site: FacilityBuildContext, gilt: Tone): void {
  const { palette, level, fine } = site;
  // The porch reaches back to z = 0.28, 0.02 into the hall's front wall at 0.3, so no gap opens
  // between them. Its own front is at 0.64, and the door is set at 0.642.
  const plan = rectanglePlan(0, 0.46, 0.52, 0.36);
  masonryWall(site, plan, FLOOR, FLOOR + 0.5, { seed: 12 });
  ledge(site, plan, { y: FLOOR + 0.5, height: 0.045, reach: 0.04 }, gilt, level > 2 ? 0.08 : 0);
  gableRoof(site, [0, FLOOR + 0.545, 0.46], { length: 0.36, span: 0.52, height: 0.27 }, Math.PI / 2, {
    rows: fine ? 4 : 3,
    tile: 0.15,
    seed: 6,
    wall: colorMix(palette.stone, palette.stoneLo, 0.1),
    frame: palette.stoneLo,
  });
  doorPart(site, [0, FLOOR, 0.642], { width: 0.27, height: 0.34, gold: level > 2 });
  glowCrystal(site, [0, FLOOR + 0.63, 0.664], 0.034, 0.12, palette.accent, { glow: 1.6 });
  if (fine) for (const side of SIDES) lampPost(site, [0.3 * side, FLOOR, 0.72], 0.34);
}

function addSideTowers(site: FacilityBuildContext): void {
  const { level } = site;
  // Window heights are measured down from this top, so they climb with the tower: at level 1 the
  // top is 0.80 and the window is at 0.54.
  const top = FLOOR + byLevel(TOWER_HEIGHTS, level);
  for (const side of SIDES) {
    roundTower(
      site,
      { x: 0.62 * side, z: 0.3, radius: 0.17, bottom: FLOOR, top },
      {
        windows: [top - 0.26],
        slits: true,
        bands: [0.55],
        gold: level > 3,
        finial: level > 2,
        flag: level === 2,
        roof: { height: level > 4 ? 0.42 : 0.36 },
      },
    );
  }
}

function addDormers(site: FacilityBuildContext, roof: number): void {
  for (const side of SIDES) {
    const x = 0.3 * side;
    // The walls start 0.12 above the roof's base and are partly buried in its slope. Adding the
    // side to the seed gives the two dormers 19 and 21, so their stonework gets different seeds.
    masonryWall(site, rectanglePlan(x, 0.1, 0.2, 0.14), roof + 0.12, roof + 0.3, { seed: 20 + side });
    gableRoof(site, [x, roof + 0.3, 0.1], { length: 0.16, span: 0.2, height: 0.13 }, Math.PI / 2, {
      rows: 3,
      eaves: 0.04,
      verge: 0.03,
      tile: 0.1,
    });
    windowPart(site, [x, roof + 0.16, 0.175], 0, { width: 0.08, height: 0.1, arched: false });
  }
}

/** Returns the height of its roof's tip. */
function addKeep(site: FacilityBuildContext): number {
  const { palette, level, fine } = site;
  const top = byLevel(KEEP_TOPS, level);
  const sides = fine ? 10 : 8;
  const plan = roundPlan(0, -0.12, 0.27, sides);
  // Matches the taper of 0.1 in the wall below, so the ledge and deck fit the narrowed top and not
  // the wider foot.
  const crown = scalePoly(plan, 0.9);
  // The keep starts at FLOOR + 0.3, inside the hall, and so its foot is hidden while it breaks
  // through the roof.
  masonryWall(site, plan, FLOOR + 0.3, top, { stone: 0.14, taper: 0.1, mossy: true, seed: 31 });
  ledge(site, scalePoly(plan, 0.95), { y: top - 0.42, height: 0.035, reach: 0.02 }, palette.gold, 0.12);
  if (fine) {
    for (const y of [top - 0.33])
      towerWindow(site, { x: 0, z: -0.12, radius: 0.27, sides }, 0, y, { width: 0.09, height: 0.14 });
  }
  ledge(site, crown, { y: top - 0.05, height: 0.055, reach: 0.075 }, palette.gold, 0.12);
  const deck = widerPlan(crown, 0.07);
  // The ledge ends at top + 0.005; laying the floor 0.001 higher keeps the two faces from
  // flickering in the same plane.
  stoneFloor(site, deck, top + 0.006, colorMix(palette.stone, palette.stoneLo, 0.2));
  if (fine) battlements(site, deck, top, { merlon: 0.075, thick: 0.055 });

  // From level 5 the roof is golden and loses its finial, since addCrown puts a rod and crystals
  // on that spot.
  const royal = level > 4;
  const roof = royal
    ? { height: 0.46, light: palette.gold, dark: colorMix(palette.gold, palette.roofLo, 0.35), sag: 1.5 }
    : { height: 0.42 };
  roundTower(
    site,
    { x: 0, z: -0.12, radius: 0.2, bottom: top, top: top + 0.28 },
    {
      taper: 0.05,
      windows: [top + 0.1],
      bands: [0.8],
      gold: true,
      roof,
      flag: level === 4,
      finial: !royal,
    },
  );
  // Has to add up the same numbers as the upper tower. At level 5 that is 1.74 + 0.28 + 0.46 =
  // 2.48.
  return top + 0.28 + roof.height;
}

function addWings(site: FacilityBuildContext, gilt: Tone): void {
  for (const side of SIDES) {
    // Each wall runs from 0.32 to 0.72 on its side, which leaves the way to the door open between
    // them.
    const plan = rectanglePlan(0.52 * side, 0.66, 0.4, 0.08);
    masonryWall(site, plan, FLOOR, FLOOR + 0.2, { stone: 0.1, seed: 60 });
    ledge(site, plan, { y: FLOOR + 0.2, height: 0.03, reach: 0.02 }, gilt, 0.08);
    if (site.fine) battlements(site, plan, FLOOR + 0.23, { height: 0.07, merlon: 0.07, thick: 0.07 });
    bannerPole(site, [0.62 * side, FLOOR + 0.12, 0.49], 0.5, { long: 0.34, wide: 0.14 });
  }
}

function addCrown(site: FacilityBuildContext, tip: number): void {
  const { gold, accent } = site.palette;
  // The rod starts 0.02 below the tip and ends 0.10 above it, so it is rooted in the roof and
  // overlaps the crystal's foot at 0.09.
  cylinder(site, [0, tip - 0.02, -0.12], { radius: 0.012, height: 0.12, segments: 5 }, gold, { glow: 0.3 });
  glowCrystal(site, [0, tip + 0.09, -0.12], 0.07, 0.24, accent, { glow: 1.8 });
  for (const side of SIDES)
    glowCrystal(site, [0.055 * side, tip + 0.07, -0.1], 0.035, 0.14, accent, {
      glow: 1.6,
      left: -0.4 * side,
    });
  site.anchors.push({ kind: 'spin', x: 0, y: tip + 0.24, z: -0.12, r: 0.15, color: 0x6cf08a });
}
