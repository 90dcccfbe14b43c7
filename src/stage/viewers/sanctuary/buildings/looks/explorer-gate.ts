// The explorer gate: two towers and an arch of runes around a glowing portal.
import { Matrix4 } from 'three';
import { solidHash } from '../../../../../game/core/noise';
import { colorMix, shaded, type Tone } from '../../../../kit3d/geometry';
import type { Triple } from '../../../../kit3d/props/mesh/space';
import { glowCrystal } from '../kit/crystal';
import { ledge, masonryWall, plinth } from '../kit/masonry';
import { rectanglePlan, ringPlan, roundPlan } from '../kit/plans';
import { roundTower } from '../kit/round-tower';
import { beam, box } from '../kit/solids';
import { cone, cylinder, torus } from '../kit/turned';
import { bannerPole, bunting } from '../parts/cloth';
import { barrel, crate, signpost } from '../parts/clutter';
import { glowingArch } from '../parts/glowing-arch';
import { landscaping } from '../parts/greenery';
import { brazier } from '../parts/lights';
import type { FacilityBuildContext } from '../site';

const FLOOR = 0.12;
/**
 * Also the height at which the arch springs, so the towers and the arch move together.
 */
const TOWER_TOP = 1.12;
/**
 * The ends of the arch lie at x = -0.5 and 0.5, which are the middles of the two towers. The
 * radius and the 0.5 in `addTower` belong together.
 */
const ARCH = { radius: 0.5, z: -0.12 };
/**
 * The sign of x for each half of the gate. It also goes into seeds and hashes, so the halves are
 * mirrored in place but differ in their stones.
 */
const SIDES = [-1, 1];
const RUNES = [0x7ff0ff, 0xffc860];
const COMPASS = 0xe8b84a;
const PORTAL = [
  { tone: 0xfff2b0, glow: 1.6 },
  { tone: 0xffc24a, glow: 1.3 },
  { tone: 0xff8a1e, glow: 1.1 },
  { tone: 0xe0520c, glow: 0.9 },
];
/** By level, from the third. */
const TURRET_TOPS = [0.78, 1.08, 1.24, 1.38];

/**
 * The level decides what is added: banners and the arch's crystal from 2, turrets from 3, a
 * signpost from 4, the star and tower crystals from 5, gilding of stonework and roofs from 6.
 * Several small parts also need `fine`.
 */
export function buildExplorerGate(site: FacilityBuildContext): void {
  const { level, fine, palette } = site;
  // Two times 0.06 is `FLOOR`, the height on which the other parts stand. Change them together.
  plinth(site, ringPlan(0, 0.02, 1, 0.94, fine ? 14 : 10), 2, 0.06, 0.08);
  addCompass(site);
  for (const side of SIDES) {
    addTower(site, side);
    addFirePillar(site, side);
    // Standing stones belong to level 2 alone. From level 3 a turret takes about the same spot.
    if (level > 2) addTurret(site, side);
    else if (level > 1 && fine) addStandingStone(site, side);
  }
  addArch(site);
  glowingArch(site, [0, FLOOR, 0.04], { radius: 0.4, spring: 1, middle: 0.72 }, PORTAL);
  site.anchors.push({ kind: 'portal', x: 0, y: 0.795, z: 0.06, r: 0.4, color: 0xffb03a });
  addSteps(site);
  addCoins(site);
  if (fine) addCargo(site);
  if (level > 4 && fine)
    bunting(site, [-0.84, 0.74, 0.3], [-0.56, 1.02, -0.1], [palette.cloth, 0xffd24d, 0xffffff], 4, 0.05);
  landscaping(site, { radiusX: 0.96, radiusZ: 0.9, z: 0.02, path: 0.96 });
}

function giltOr(site: FacilityBuildContext, tone: Tone): Tone {
  return site.level > 5 ? site.palette.gold : tone;
}

function addCompass(site: FacilityBuildContext): void {
  torus(site, [0, FLOOR + 0.006, 0.42], 0.3, 0.012, COMPASS, { sides: 20, tubeSides: 4, glow: 0.2 });
  for (let mark = 0; mark < 4; mark++) {
    // The angle both places the mark on the ring and turns its box, so the long side of 0.09
    // points away from the middle.
    const turn = (mark * Math.PI) / 2;
    const at: Triple = [Math.sin(turn) * 0.3, FLOOR, 0.42 + Math.cos(turn) * 0.3];
    box(site, at, [0.03, 0.016, 0.09], COMPASS, { turn, glow: 0.2 });
  }
}

function addTower(site: FacilityBuildContext, side: number): void {
  const { palette, level, fine } = site;
  const { stone, stoneLo, trim } = palette;
  const x = 0.5 * side;
  const plan = rectanglePlan(x, ARCH.z, 0.26, 0.36);
  const wall = { course: 1.15 * site.course, stone: 0.12, mossy: true, seed: 12 + side };
  masonryWall(site, plan, FLOOR, TOWER_TOP, wall);
  ledge(site, plan, { y: FLOOR, height: 0.07, reach: 0.04 }, colorMix(stone, stoneLo, 0.3));
  ledge(site, plan, { y: 0.62, height: 0.03, reach: 0.015 }, colorMix(stone, trim, 0.2));
  const gilded = level > 5;
  ledge(
    site,
    plan,
    { y: 1.07, height: 0.06, reach: 0.05 },
    giltOr(site, colorMix(stone, stoneLo, 0.1)),
    gilded ? 0.2 : 0,
  );
  if (fine) {
    // The runes' z is the tower's middle plus half its depth of 0.36, so each box is half sunk in
    // the front face. The shift depends on `side` but the width does not: both towers have the
    // same widths, set off differently.
    for (let rune = 0; rune < 5; rune++) {
      const jitter = 0.06 * (solidHash(rune, side, 8) - 0.5);
      const width = 0.028 + 0.02 * solidHash(rune, 5, 0);
      const at: Triple = [x + jitter, 0.26 + 0.15 * rune, ARCH.z + 0.18];
      box(site, at, [width, 0.05, 0.012], RUNES[rune % 2], { glow: 1.5 });
    }
  }
  if (level > 1) bannerPole(site, [x, TOWER_TOP, 0.08], 0.34, { long: level > 3 ? 0.62 : 0.4 });
  if (level > 4) {
    // The sign of `left` follows the side, which mirrors the lean of the two crystals.
    const look = { glow: 1.4, left: -0.1 * side };
    glowCrystal(site, [x, TOWER_TOP + 0.01, ARCH.z], 0.07, 0.3, 0x7ab4ff, look);
  }
}

/** Round towers at the outer sides, which make a castle of the gate. */
function addTurret(site: FacilityBuildContext, side: number): void {
  const { gold, roofLo } = site.palette;
  const gilded = site.level > 5;
  // Level 3 reads index 0, and levels from 6 on share the last entry. A level below 3 would give a
  // negative index, so the caller's test has to stay.
  const top = TURRET_TOPS[Math.min(site.level, 6) - 3];
  const roof = gilded ? { light: gold, dark: colorMix(gold, roofLo, 0.3) } : {};
  // The window's height is absolute, not a share as the band's is: at level 3 it is 0.54. Bands
  // turn gold at level 5, one level before the roof.
  roundTower(
    site,
    { x: 0.78 * side, z: -0.26, radius: 0.17, bottom: FLOOR, top },
    { windows: [top - 0.24], bands: [0.5], gold: site.level > 4, roof: { height: 0.44, sag: 1.2, ...roof } },
  );
}

function addArch(site: FacilityBuildContext): void {
  const { stone, stoneLo } = site.palette;
  // Both counts are odd, so one stone sits exactly at the crown: index 5 of 11, or 3 of 7.
  const stones = site.fine ? 11 : 7;
  // Angle 0 is the end at +x, and PI the end at -x.
  const at = (angle: number): Triple => [
    Math.cos(angle) * ARCH.radius,
    TOWER_TOP + Math.sin(angle) * ARCH.radius,
    ARCH.z,
  ];
  const keystone = giltOr(site, shaded(stone, 1.12));
  const glow = site.level > 5 ? 0.25 : 0;
  for (let index = 0; index < stones; index++) {
    const [from, to] = [index, index + 1].map((joint) => (joint / stones) * Math.PI);
    const middle = index === (stones - 1) / 2;
    const tone = middle ? keystone : colorMix(stone, stoneLo, 0.1 + 0.4 * solidHash(index, 6, 0));
    const look = { up: [0, 0, 1] as const, glow: middle ? glow : 0 };
    // The stones are straight, so each is lengthened by 0.024 radians at both ends to overlap its
    // neighbours and close the joints. With `up` along z, 0.21 is the thickness across the arch
    // and 0.36 the depth, equal to that of the towers.
    beam(site, at(from - 0.024), at(to + 0.024), [0.21, 0.36], tone, look);
  }
  // Slightly deeper than the arch, 0.38 against 0.36, so that it stands out at the front and the
  // back.
  box(site, [0, 1.7, ARCH.z], [0.16, 0.12, 0.38], keystone, { bevel: 0.016, glow });
  if (site.level > 4) addStar(site);
  else if (site.level > 1) glowCrystal(site, [0, 1.8, ARCH.z], 0.09, 0.3, RUNES[0], { glow: 1.4 });
  if (!site.fine) return;
  for (let rune = 0; rune < 7; rune++) {
    const angle = ((rune + 0.5) * Math.PI) / 7;
    // Turns the rune so that its upright axis points away from the arch's centre; the fourth, at
    // the crown, is not turned at all. `setPosition` replaces just the translation, so the order
    // of the two calls matters: `makeRotationZ` would reset the position.
    const place = new Matrix4()
      .makeRotationZ(angle - Math.PI / 2)
      .setPosition(Math.cos(angle) * ARCH.radius, TOWER_TOP + Math.sin(angle) * ARCH.radius, ARCH.z + 0.18);
    // The box stands on its y, so -0.025, half its height, centres it on the arch's line.
    site.mesh.within(place, () =>
      box(site, [0, -0.025, 0.004], [0.035, 0.05, 0.012], RUNES[rune % 2], { glow: 1.4 }),
    );
  }
}

/** A compass star over the keystone. */
function addStar(site: FacilityBuildContext): void {
  const [y, z] = [1.98, ARCH.z];
  for (let ray = 0; ray < 8; ray++) {
    const angle = (ray * Math.PI) / 4;
    // Long gold rays at every quarter turn, short ones in the runes' first colour between them.
    const reach = ray % 2 === 0 ? 0.2 : 0.11;
    const tip: Triple = [Math.sin(angle) * reach, y + Math.cos(angle) * reach, z];
    spike(site, [0, y, z], tip, 0.05, ray % 2 === 0 ? site.palette.gold : RUNES[0]);
  }
}

/** Lies in the plane of the gate. */
function spike(site: FacilityBuildContext, from: Triple, tip: Triple, width: number, tone: Tone): void {
  // Turns the cone's axis from +y towards the tip. The arguments of `atan2` are x and then y
  // because the angle is measured from the vertical, and the minus sign is there because a
  // positive turn about z leads towards -x. The z of `tip` is not read.
  const aim = new Matrix4()
    .makeRotationZ(-Math.atan2(tip[0] - from[0], tip[1] - from[1]))
    .setPosition(...from);
  const length = Math.hypot(tip[0] - from[0], tip[1] - from[1]);
  site.mesh.within(aim, () =>
    cone(site, [0, 0, 0], { radius: width, height: length, segments: 4 }, tone, {
      low: 1,
      high: 1.15,
      glow: 0.5,
    }),
  );
}

function addSteps(site: FacilityBuildContext): void {
  const { stone, stoneLo } = site.palette;
  // The step by the portal is twice as high as the one before it, 0.05 against 0.025. They overlap
  // by 0.02 in z, which leaves no gap.
  box(site, [0, FLOOR, 0.1], [0.66, 0.05, 0.14], colorMix(stone, stoneLo, 0.15), { bevel: 0.01 });
  box(site, [0, FLOOR, 0.2], [0.56, 0.025, 0.1], colorMix(stone, stoneLo, 0.1));
}

function addFirePillar(site: FacilityBuildContext, side: number): void {
  const plan = roundPlan(0.84 * side, 0.3, 0.07, 8);
  masonryWall(site, plan, FLOOR, 0.48, { stone: 0.06, taper: 0.1, seed: 50 + side });
  // Set 0.01 below the top of the pillar, so that no gap shows under the brazier.
  brazier(site, [0.84 * side, 0.47, 0.3], 0.02, 1.2);
  site.anchors.push({ kind: 'smoke', x: 0.84 * side, y: 0.72, z: 0.3, r: 0.05, color: 0xffa030 });
}

function addStandingStone(site: FacilityBuildContext, side: number): void {
  const { stone, stoneLo } = site.palette;
  const turn = 0.15 * side;
  const at: Triple = [0.86 * side, FLOOR, -0.34];
  box(site, at, [0.14, 0.62, 0.1], colorMix(stone, stoneLo, 0.3), { turn, bevel: 0.02 });
  // The stone's front is at z = -0.29, and the runes reach back to -0.291 and so touch it. They
  // get the same `turn` as the stone to lie along its face.
  for (const [index, tone] of RUNES.entries())
    box(site, [at[0], 0.32 + 0.14 * index, -0.285], [0.04, 0.06, 0.012], tone, { turn, glow: 1.4 });
}

function addCoins(site: FacilityBuildContext): void {
  const { rng, palette, level } = site;
  const coins = level > 2 ? 9 : 5;
  for (let coin = 0; coin < coins; coin++) {
    // Each coin lies one thickness higher than the last, so they form a loose heap without
    // coinciding. Every coin draws two numbers from `site.rng`, 10 or 18 in all, so a change to
    // the count shifts what later parts draw.
    const at: Triple = [0.74 + 0.18 * (rng() - 0.5), FLOOR + 0.012 * coin, 0.06 + 0.14 * (rng() - 0.5)];
    cylinder(site, at, { radius: 0.04, height: 0.012, segments: 10 }, palette.gold, { glow: 0.25 });
  }
}

function addCargo(site: FacilityBuildContext): void {
  const { wood } = site.palette;
  if (site.level > 1) {
    crate(site, [0.68, FLOOR, -0.28], 0.14, -0.3);
    crate(site, [0.7, 0.246, -0.3], 0.1, 0.4);
    barrel(site, [-0.74, FLOOR, -0.14], 0.07, 0.17);
  }
  if (site.level > 2) {
    box(site, [-0.7, FLOOR, 0.5], [0.3, 0.17, 0.2], wood, { turn: 0.2, bevel: 0.01 });
    // A thin sheet on top of the box, which ends at `FLOOR + 0.17`. Both have the same turn, so
    // their edges stay parallel.
    box(site, [-0.7, FLOOR + 0.17, 0.5], [0.24, 0.006, 0.16], 0xf0dca8, { turn: 0.2 });
  }
  if (site.level > 3) signpost(site, [0.62, FLOOR, 0.66], 0.4, -0.3);
}
