// The research lab: a round observatory whose dome turns, with tanks and an annex.
import { Matrix4 } from 'three';
import { solidHash } from '../../../../../game/core/noise';
import { clamp01, TAU } from '../../../../../game/core/numbers';
import { colorMix, shaded, type Tone } from '../../../../kit3d/geometry';
import type { Colourer } from '../../../../kit3d/props/mesh/mesh-builder';
import { placed, type Triple, UPRIGHT } from '../../../../kit3d/props/mesh/space';
import { glowCrystal } from '../kit/crystal';
import { ledge, masonryWall, plinth } from '../kit/masonry';
import { rectanglePlan, roundPlan } from '../kit/plans';
import { gableRoof } from '../kit/roofs';
import { beam, box } from '../kit/solids';
import { cylinder, dome, knob, torus } from '../kit/turned';
import { barrel, crate, sack } from '../parts/clutter';
import { landscaping } from '../parts/greenery';
import { lampPost } from '../parts/lights';
import { doorPart, windowPart } from '../parts/openings';
import { cogWheel, potion } from '../parts/study';
import type { FacilityBuildContext } from '../site';

/**
 * Assembles the observatory from the ground up, and its growth hangs on the site's level. That
 * level first sets the wall's top, which then carries the dome, telescope, armillary and dome
 * crystals, so they rise together; later levels add cogs, tanks, an annex and gilding. Helpers
 * draw into the shared site and receive heights as arguments, while ground pieces use FLOOR. The
 * dome's shape in DOME is read by several helpers, which compute points on the same curve. The
 * fine flag adds small parts such as windows, ribs and pipes.
 */
const FLOOR = 0.14;
/** The wall's height at level 0, and what every level adds. */
const WALL = { first: 0.41, each: 0.09 };
const DOME = { radius: 0.64, height: 0.46, segments: 16, rings: 5 };
/** How large it is at each level. */
const TELESCOPE = [0.85, 1.15, 1.35, 1.5, 1.6, 1.6];
/**
 * Handed as sway to the dome, its ribs, the telescope and the armillary. These must keep one
 * common value to stay together as they move.
 */
const TURNING = 2;
/** Height and radius of the telescope's rings. */
const TUBE_RINGS = [
  [0.04, 0.058],
  [0.22, 0.068],
  [0.4, 0.076],
];
const SIDES = [-1, 1];

const BRASS = 0xd8a850;
const DARK_BRASS = 0x8a6a30;
const COPPER = 0xb8683a;
const NIGHT_SKY = 0x15303c;
const GREEN = 0x5ff0a0;
const PINK = 0xff9ad0;

export function buildResearch(site: FacilityBuildContext): void {
  const { level, fine } = site;
  // Gives 0.64 at level 1 and 1.09 at level 6. The cap at 6 stops the growth there, and the same
  // cap keeps the telescope lookup inside its table.
  const wallTop = FLOOR + WALL.first + WALL.each * Math.min(level, 6);
  // Just inside the collar that addTower puts around the wall's top, which hides the seam under
  // the dome.
  const domeBase = wallTop + 0.02;
  plinth(site, roundPlan(0, 0, 0.84, fine ? 16 : 12), 2, 0.07, 0.07);
  addTower(site, wallTop);
  addDome(site, domeBase);
  addTelescope(site, domeBase, TELESCOPE[Math.min(level, 6) - 1]);
  if (level > 1) addCogs(site);
  if (level > 1 && fine) addBench(site);
  if (level > 1) addTank(site, 0.7, 0.2, 0.34, GREEN);
  // The pipes start from the green tank, so they share its level condition.
  if (level > 1 && fine) addPipes(site, wallTop);
  if (level > 2) addAnnex(site);
  if (level > 3) addTank(site, -0.74, 0.18, 0.4, PINK);
  if (level > 4) addArmillary(site, domeBase + DOME.height + 0.4);
  if (level > 5) addDomeCrystals(site, domeBase + DOME.height);
  if (fine) {
    for (const side of SIDES) lampPost(site, [0.3 * side, FLOOR, 0.7], 0.36, { glow: 1.2 });
    barrel(site, [0.5, FLOOR, 0.58], 0.07, 0.16);
    crate(site, [-0.82, FLOOR, 0.28], 0.12, 0.3);
    sack(site, [0.8, FLOOR, 0.48], 0.06);
  }
  landscaping(site, { radiusX: 0.88, radiusZ: 0.86, path: 0.9 });
}

function addTower(site: FacilityBuildContext, top: number): void {
  const { palette, level, fine } = site;
  const { stone, stoneLo, trim, gold } = palette;
  const sides = fine ? 16 : 12;
  // Distance to the middle of a flat wall face, about 0.588 with 16 sides and 0.580 with 12. Door
  // and windows are set by it, not by the corner radius of 0.6.
  const apothem = 0.6 * Math.cos(Math.PI / sides);
  const plan = roundPlan(0, 0, 0.6, sides);
  masonryWall(site, plan, FLOOR, top, { stone: 0.1, mossy: true, seed: 4 });
  ledge(site, plan, { y: FLOOR, height: 0.06, reach: 0.03 }, colorMix(stone, stoneLo, 0.3));
  ledge(site, plan, { y: FLOOR + 0.32, height: 0.03, reach: 0.014 }, colorMix(stone, trim, 0.2));
  const gilded = level > 5;
  ledge(
    site,
    plan,
    { y: top - 0.05, height: 0.06, reach: 0.06 },
    gilded ? gold : colorMix(stone, BRASS, 0.4),
    gilded ? 0.15 : 0,
  );
  // An uncapped collar from 0.01 below the wall's top to 0.04 above it. At radius 0.67 it is wider
  // than the dome's 0.64 and covers its foot.
  cylinder(site, [0, top - 0.01, 0], { radius: 0.67, height: 0.05, segments: sides }, shaded(stone, 0.8), {
    cap: false,
    flat: true,
  });
  doorPart(site, [0, FLOOR, apothem + 0.004], { width: 0.26, height: 0.36 });
  if (!fine) return;
  const lower = { width: 0.1, height: 0.18, shutters: true };
  const upper = { width: 0.07, height: 0.12 };
  for (const side of SIDES) {
    // Windows come with 16 sides, where a face spans 0.393. The angles 0.78 and 1.18 are close to
    // two and three faces from the door, so each window lies flat on its face.
    windowPart(site, onWall(0.78 * side, FLOOR + 0.2, apothem - 0.01), 0.78 * side, lower);
    // An upper window ends at y = 0.66. At level 1 the wall stops at 0.64, so it has no room until
    // level 2.
    if (level > 1) windowPart(site, onWall(1.18 * side, FLOOR + 0.4, apothem - 0.01), 1.18 * side, upper);
  }
}

function onWall(angle: number, y: number, reach: number): Triple {
  // Angle 0 is the front (+z), where the door is, and positive angles go towards +x.
  return [Math.sin(angle) * reach, y, Math.cos(angle) * reach];
}

function addDome(site: FacilityBuildContext, base: number): void {
  const { roof, roofLo, gold } = site.palette;
  const { radius, height, segments, rings } = DOME;
  // Colours the dome by ring and facet, and returns how strongly the spot glows.
  const paint: Colourer = ({ p, n, disp: ring, disp2: facet }, colour) => {
    const share = clamp01((p.y - base) / height);
    // The slot that the telescope looks through.
    if (facet === 0 && ring > 0) {
      colour.copy(shaded(NIGHT_SKY, 1));
      return 0.35;
    }
    // The darker roof tone fades with height: its share is about 0.55 at the foot and reaches zero
    // near 0.69 of the way up, give or take the noise of each facet.
    const patina = clamp01(0.55 - 0.8 * share + 0.4 * (solidHash(ring, facet, 0) - 0.5));
    // Odd facets are a little lighter. As the segment count is even, light and dark alternate all
    // the way round without a clash.
    const light = 0.88 + 0.1 * n.y + 0.08 * (facet % 2) + 0.2 * share;
    colour.copy(shaded(colorMix(roof, roofLo, patina), light));
    return 0;
  };
  // Starting half a segment back centres facet 0 on the front, in line with the telescope.
  const look = { rings, flat: true, sway: TURNING, start: -Math.PI / segments };
  dome(site, [0, base, 0], { radius, height, segments }, paint, look);
  // The dome's radius at 0.12 of its height, from the ellipse it follows: 0.64 * 0.993 + 0.005, or
  // about 0.640. The small extra keeps the ring outside the surface.
  const girdle = radius * Math.cos(Math.asin(0.12)) + 0.005;
  torus(site, [0, base + 0.12 * height, 0], girdle, 0.016, gold, { sides: 20, tubeSides: 4, glow: 0.1 });
  // The quarter step puts rib 0 at 11.25 degrees, which is one edge of the slot, and the others on
  // seams between facets too.
  if (site.fine) for (let rib = 0; rib < 8; rib++) addDomeRib(site, base, ((rib + 0.25) * TAU) / 8);
  cylinder(site, [0, base + height - 0.01, 0], { radius: 0.07, height: 0.05, segments: 8 }, BRASS);
  cylinder(site, [0, base + height, 0], { radius: 0.014, height: 0.2, segments: 5 }, 0x8a7a60);
  knob(site, [0, base + height + 0.2, 0], 0.035, gold, { glow: 0.3 });
}

function addDomeRib(site: FacilityBuildContext, base: number, angle: number): void {
  // A point on the dome's curve, from 0 at the foot to 1 at the top, lifted by 0.006 so the rib
  // does not sink into the facets.
  const at = (share: number): Triple => {
    const rise = (share * Math.PI) / 2;
    const reach = Math.cos(rise) * DOME.radius + 0.006;
    return [Math.sin(angle) * reach, base + Math.sin(rise) * DOME.height + 0.006, Math.cos(angle) * reach];
  };
  for (let piece = 0; piece < 4; piece++) {
    // Stops at 0.97, about 0.036 from the axis, so the rib ends meet under the brass cap of radius
    // 0.07.
    const [from, to] = [at((0.97 * piece) / 4), at((0.97 * (piece + 1)) / 4)];
    site.mesh.detail(() => beam(site, from, to, [0.03, 0.022], BRASS, { sway: TURNING }));
  }
}

/** Looks out of the slot, up and to the left. */
function addTelescope(site: FacilityBuildContext, domeBase: number, scale: number): void {
  const turning = { sway: TURNING };
  // Read from right to left: the tube tips forward, then to the left, then is scaled and moved.
  // Scaling happens around the pivot inside the dome, so a bigger telescope reaches further out of
  // the slot while its foot stays put.
  const place = placed([0, domeBase + 0.2, 0.36], UPRIGHT, scale).multiply(
    new Matrix4().makeRotationZ(0.62).multiply(new Matrix4().makeRotationX(0.62)),
  );
  site.mesh.within(place, () => {
    const tube = { topRadius: 0.066, ...turning };
    cylinder(
      site,
      [0, 0, 0],
      { radius: 0.046, height: 0.42, segments: 9 },
      colorMix(BRASS, DARK_BRASS, 0.15),
      tube,
    );
    for (const [y, radius] of TUBE_RINGS)
      cylinder(site, [0, y, 0], { radius, height: 0.03, segments: 9 }, 0xe0b060, turning);
    // The lens lies past the last ring, which ends at 0.43, and closes the wide end of the tube.
    cylinder(site, [0, 0.436, 0], { radius: 0.054, height: 0.008, segments: 9 }, site.palette.glass, {
      glow: 1.3,
      ...turning,
    });
  });
}

function addCogs(site: FacilityBuildContext): void {
  const z = 0.53;
  // The centres are about 0.13 apart, less than the two sizes of 0.1 and 0.065 together, so the
  // wheels overlap as if their teeth mesh.
  cogWheel(site, [-0.38, FLOOR + 0.5, z], 0.1, 10, BRASS);
  cogWheel(site, [-0.27, FLOOR + 0.43, z], 0.065, 8, 0xb08a40);
  if (site.level < 3) return;
  cogWheel(site, [0.4, FLOOR + 0.5, z], 0.09, 10, BRASS);
  cogWheel(site, [0.3, FLOOR + 0.44, z], 0.06, 8, 0xb08a40);
}

function addBench(site: FacilityBuildContext): void {
  const { wood, woodLo } = site.palette;
  box(site, [-0.62, FLOOR, 0.5], [0.36, 0.17, 0.16], colorMix(wood, woodLo, 0.2), { turn: 0.3 });
  box(site, [-0.62, FLOOR + 0.17, 0.5], [0.4, 0.025, 0.2], wood, { turn: 0.3, bevel: 0.006 });
  // The upper face of the bench: 0.17 for the body and 0.025 for the board. The potions step back
  // in z as x grows, to follow the bench's turn.
  const top = FLOOR + 0.195;
  potion(site, [-0.7, top, 0.52], 1.1, GREEN);
  potion(site, [-0.62, top, 0.5], 1.4, 0xff7ac8);
  potion(site, [-0.54, top, 0.48], 0.95, 0x6ac8ff);
}

function addTank(site: FacilityBuildContext, x: number, z: number, height: number, liquid: Tone): void {
  const bottom = FLOOR + 0.06;
  cylinder(site, [x, FLOOR, z], { radius: 0.15, height: 0.06, segments: 10 }, DARK_BRASS, {
    topRadius: 0.14,
  });
  // The liquid needs no caps, since the foot closes it below and the wider lid above.
  cylinder(site, [x, bottom, z], { radius: 0.115, height, segments: 10 }, liquid, {
    low: 0.8,
    high: 1.15,
    glow: 1.15,
    cap: false,
  });
  for (const share of [0.15, 0.85])
    torus(site, [x, bottom + share * height, z], 0.118, 0.012, BRASS, { sides: 10, tubeSides: 4 });
  const lid = bottom + height;
  dome(
    site,
    [x, lid, z],
    { radius: 0.125, height: 0.1, segments: 10 },
    ({ n }, colour) => {
      colour.copy(shaded(BRASS, 0.8 + 0.35 * n.y));
      return 0;
    },
    { rings: 3 },
  );
  for (let bubble = 0; bubble < 4; bubble++) {
    // The bubbles climb as they go round the front: angles -0.9 to 0.9 at 0.2, 0.4, 0.6 and 0.8 of
    // the height. At 0.11 from the axis they poke through the liquid's surface at 0.115.
    const angle = -0.9 + 0.6 * bubble;
    const place: Triple = [
      x + Math.sin(angle) * 0.11,
      bottom + (0.2 + 0.2 * bubble) * height,
      z + Math.cos(angle) * 0.11,
    ];
    knob(site, place, 0.016, 0xe8fff4, { sides: 5, glow: 0.8 });
  }
}

function addPipes(site: FacilityBuildContext, wallTop: number): void {
  const bend: Triple = [0.58, FLOOR + 0.72, 0.38];
  // Starts at the top of the green tank's lid: 0.06 foot + 0.34 liquid + 0.1 lid = 0.5 above
  // FLOOR. A change to that tank in buildResearch has to be repeated here.
  beam(site, [0.7, FLOOR + 0.5, 0.2], [0.7, FLOOR + 0.7, 0.2], [0.03, 0.03], COPPER);
  beam(site, [0.7, FLOOR + 0.7, 0.2], bend, [0.03, 0.03], COPPER);
  // Just this last stretch follows the wall. It falls from the bend at level 2, to y = 0.63, and
  // climbs to 0.99 at level 6.
  beam(site, bend, [0.42, wallTop - 0.1, 0.5], [0.03, 0.03], COPPER);
}

function addAnnex(site: FacilityBuildContext): void {
  const { stone, stoneLo } = site.palette;
  const plan = rectanglePlan(0.8, -0.12, 0.3, 0.4);
  masonryWall(site, plan, FLOOR, FLOOR + 0.3, { seed: 22 });
  ledge(site, plan, { y: FLOOR + 0.3, height: 0.04, reach: 0.035 }, colorMix(stone, stoneLo, 0.2));
  // The quarter turn runs the ridge along z, which is why length and span are the plan's 0.4 and
  // 0.3 in swapped order.
  gableRoof(site, [0.8, FLOOR + 0.34, -0.12], { length: 0.4, span: 0.3, height: 0.12 }, Math.PI / 2, {
    rows: 4,
    eaves: 0.07,
    verge: 0.05,
    tile: 0.1,
    seed: 5,
  });
  windowPart(site, [0.8, FLOOR + 0.12, 0.085], 0, { width: 0.1, height: 0.12, arched: false });
  const chimney = rectanglePlan(0.84, -0.24, 0.1, 0.1);
  masonryWall(site, chimney, FLOOR + 0.3, FLOOR + 0.8, { taper: 0.1, seed: 24 });
  site.anchors.push({ kind: 'smoke', x: 0.84, y: FLOOR + 0.88, z: -0.24, r: 0.05, color: 0xc8d8e0 });
}

/** A shining orb in three rings, over the dome. */
function addArmillary(site: FacilityBuildContext, orb: number): void {
  const tone = site.level > 5 ? site.palette.gold : BRASS;
  const look = { sides: 20, tubeSides: 4, glow: 0.3, sway: TURNING };
  knob(site, [0, orb, 0], 0.07, GREEN, { glow: 1.6, sway: TURNING });
  // One ring lies flat, one stands upright and one is tilted. Their radii of 0.19, 0.21 and 0.23
  // nest them, so the rings do not cut through each other.
  const turns = [
    placed([0, orb, 0]),
    placed([0, orb, 0], [Math.PI / 2, 0, 0]),
    placed([0, orb, 0], [Math.PI / 4, 0, Math.PI / 3]),
  ];
  for (const [index, turn] of turns.entries())
    site.mesh.within(turn, () => torus(site, [0, 0, 0], 0.19 + 0.02 * index, 0.011, tone, look));
  site.anchors.push({ kind: 'spin', x: 0, y: orb, z: 0, r: 0.2, color: 0x7ff0ff });
}

function addDomeCrystals(site: FacilityBuildContext, top: number): void {
  // The dome has already dropped by about 0.015 where the crystals stand, so a foot 0.03 below the
  // top is sunk in the surface.
  const foot = top - 0.03;
  glowCrystal(site, [0.14, foot, 0.1], 0.07, 0.3, site.palette.glass, { glow: 1.5, left: -0.4 });
  glowCrystal(site, [-0.14, foot, 0.08], 0.06, 0.26, GREEN, { glow: 1.5, left: 0.45 });
}
