// The training ground: a sand ring in a palisade, watched from a tower.
import { Matrix4 } from 'three';
import { solidHash } from '../../../../../game/core/noise';
import { TAU } from '../../../../../game/core/numbers';
import { colorMix, shaded, type Tone } from '../../../../kit3d/geometry';
import type { Triple } from '../../../../kit3d/props/mesh/space';
import { glowCrystal } from '../kit/crystal';
import { ledge, masonryWall, stoneFloor } from '../kit/masonry';
import { ringPlan, roundPlan } from '../kit/plans';
import { coneRoof, gableRoof } from '../kit/roofs';
import { beam, box } from '../kit/solids';
import { timberWall } from '../kit/timber';
import { cone, cylinder, knob, rising, turned } from '../kit/turned';
import { bannerPole, bunting } from '../parts/cloth';
import { barrel, crate, hayBale, ladder, sack } from '../parts/clutter';
import { grassTufts, shrub } from '../parts/greenery';
import { brazier } from '../parts/lights';
import { doorPart } from '../parts/openings';
import type { FacilityBuildContext } from '../site';

/**
 * Lays out the training ground as a ring: sand floor and palisade first, then the gate at the
 * front (+z), then equipment that the site's level unlocks step by step. Helpers draw into the
 * shared site and do not call each other, yet some depend on matching positions, such as the
 * braziers that move onto the pillars. Positions around the ring use sine for x and cosine for z,
 * so angle 0 is the gate. The fine flag adds more stakes, rails and loose clutter.
 */
const GROUND = 0.12;
const SIDES = [-1, 1];
const STEEL = 0xcfd6de;
/**
 * Each layer lies 0.005 above the one before, so the overlapping floors do not flicker. The first
 * one sits exactly at GROUND.
 */
const SAND = [
  { y: 0.12, radius: 0.94, depth: 0.94, x: 0, z: 0, tone: 0xe4c88c },
  { y: 0.125, radius: 0.62, depth: 0.6, x: 0.02, z: 0.04, tone: 0xcfa764 },
  { y: 0.13, radius: 0.3, depth: 0.3, x: 0.02, z: 0.04, tone: 0xe9d098 },
];
/**
 * Disc sizes from the outside in, paired by index with the five tones in addTarget. Both lists
 * need the same length.
 */
const TARGET = [0.16, 0.13, 0.09, 0.055, 0.025];
/**
 * The from field is the level at which a dummy first appears.
 */
const DUMMIES = [
  { x: -0.28, z: 0.2, turn: 0.1, from: 1 },
  { x: 0.2, z: -0.02, turn: -0.2, from: 2 },
  { x: -0.05, z: -0.28, turn: 0.3, from: 5 },
  { x: 0.52, z: 0.34, turn: 0, from: 6 },
];
/**
 * Compared with from, not with the site's level, so just the dummy unlocked at 6 is golden and the
 * earlier ones stay straw.
 */
const GOLDEN_FROM = 6;

export function buildTraining(site: FacilityBuildContext): void {
  const { level, fine, palette } = site;
  addArena(site);
  addPalisade(site);
  addGate(site);
  for (const { from, ...dummy } of DUMMIES)
    if (level >= from) addDummy(site, dummy.x, dummy.z, dummy.turn, from === GOLDEN_FROM);
  addWeaponRack(site);
  if (level > 1) addTarget(site);
  addHut(site);
  // The tower appears at level 3 with its deck 0.62 above ground and grows to 0.8 from level 5.
  if (level > 2) addWatchtower(site, level > 4 ? 0.8 : 0.62);
  if (level > 3) addPillars(site);
  if (level > 4) addBackBanners(site);
  if (fine) addClutter(site);
  if (level > 5) {
    addGateRoof(site);
    glowCrystal(site, [-0.02, 0.14, 0.46], 0.06, 0.26, palette.gold, { glow: 1.2 });
  }
  grassTufts(site, [0, 0, 0], 1, fine ? 14 : 4);
  shrub(site, [-0.98, 0, 0.5], 0.12, 2);
  shrub(site, [0.98, 0, 0.55], 0.11);
}

function addArena(site: FacilityBuildContext): void {
  const { wood, woodLo } = site.palette;
  const sides = site.fine ? 20 : 12;
  const rim = ringPlan(0, 0, 0.96, 0.96, sides, 0);
  masonryWall(site, rim, 0, 0.1, { course: 0.1, stone: 0.2, seed: 3, tint: wood });
  // The ledge ends at 0.09 + 0.03 = 0.12, level with the sand inside it.
  ledge(site, rim, { y: 0.09, height: 0.03, reach: 0.022 }, colorMix(wood, woodLo, 0.3));
  for (const { y, radius, depth, x, z, tone } of SAND)
    stoneFloor(site, ringPlan(x, z, radius, depth, sides, 0), y, tone);
}

function addPalisade(site: FacilityBuildContext): void {
  const { wood, woodLo } = site.palette;
  const stakes = site.fine ? 30 : 18;
  const spot = (stake: number, y: number): Triple => {
    // The half step keeps the exact front free: with 30 stakes the first stands at 6 degrees and
    // the last at -6.
    const angle = ((stake + 0.5) / stakes) * TAU;
    return [Math.sin(angle) * 0.9, y, Math.cos(angle) * 0.9];
  };
  for (let stake = 0; stake < stakes; stake++) {
    // Divides out the ring radius to get the plain sine and cosine back, so this 0.9 must equal
    // the one in spot.
    const [sin, , cos] = spot(stake, 0).map((value) => value / 0.9);
    // Leaves the gateway open. Of 30 stakes this drops those at 6 and -6 degrees, while the one at
    // 18 has a sine of 0.31 and stays. The cosine test stops the same gap from opening at the
    // back.
    if (cos > 0.8 && Math.abs(sin) < 0.24) continue;
    // Stakes facing the front shrink, by almost half next to the gate, while those at the sides
    // and back keep full height. The ring stays open to view.
    const height = (0.4 + 0.12 * solidHash(stake, 1, 0)) * (1 - 0.5 * Math.max(0, cos));
    const tone = colorMix(wood, woodLo, 0.15 + 0.5 * solidHash(stake, 2, 0));
    // Fewer stakes are made thicker to fill the same circle: the factor is 1.5 for 30 and 2.5 for
    // 18.
    const width = 1.5 * (30 / stakes);
    // Pairs of radius and height. The final radius of 0 closes the stake to a point 0.09 above its
    // shaft.
    const profile = [
      [0.036 * width, 0],
      [0.034 * width, height],
      [0, height + 0.09],
    ] as const;
    const paint = rising(tone, GROUND, height, { low: 0.62, high: 1.12 });
    turned(site, spot(stake, GROUND), profile, 6, paint, { start: stake });
    // Rails skip the front third of the ring. This also means that the next stake, to which a rail
    // runs, is never one of those left out for the gate.
    if (!site.fine || cos > 0.5) continue;
    for (const share of [0.35, 0.72]) {
      const y = GROUND + share * height;
      // For the last stake, stake + 1 is a full turn plus half a step, which is the first position
      // again, so the ring closes.
      beam(site, spot(stake, y), spot(stake + 1, y), [0.018, 0.13], shaded(woodLo, 1.1));
    }
  }
}

function addGate(site: FacilityBuildContext): void {
  const { wood, woodLo, gold } = site.palette;
  const gilded = site.level > 2;
  for (const side of SIDES) {
    const x = 0.24 * side;
    cylinder(
      site,
      [x, GROUND, 0.93],
      { radius: 0.055, height: 0.66, segments: 8 },
      colorMix(wood, woodLo, 0.3),
      { topRadius: 0.05 },
    );
    // The post ends at 0.78, so a knob of radius 0.06 centred at 0.84 rests right on it.
    knob(site, [x, 0.84, 0.93], 0.06, gilded ? gold : woodLo, { glow: gilded ? 0.2 : 0 });
    if (site.level > 1) bannerPole(site, [x, 0.52, 0.96], 0.3, { long: 0.42, wide: 0.14 });
    // Mirrored by side, the two blades cross at x = 0 and y = 0.835. The gold knob below covers
    // the crossing from slightly in front.
    const [from, to] = [[0.12 * side, 0.69, 0.975] as const, [-0.12 * side, 0.98, 0.975] as const];
    site.mesh.detail(() => beam(site, from, to, [0.034, 0.016], STEEL));
  }
  box(site, [0, 0.64, 0.93], [0.6, 0.07, 0.08], wood, { bevel: 0.012 });
  site.mesh.detail(() => knob(site, [0, 0.83, 0.985], 0.042, gold, { glow: 0.2 }));
}

function addDummy(site: FacilityBuildContext, x: number, z: number, turn: number, golden: boolean): void {
  const { woodLo, gold, trim, roof, roofLo } = site.palette;
  const straw = golden ? gold : 0xd8b878;
  const glow = golden ? 0.15 : 0;
  site.mesh.detail(() => {
    cylinder(site, [x, 0.13, z], { radius: 0.03, height: 0.46, segments: 6 }, woodLo, { topRadius: 0.026 });
    // Half the arm's length, 0.17, split along x and z. The crossbar runs from one side of the
    // post to the other, and the shield reuses the same numbers to stay on its end when the dummy
    // turns.
    const [sin, cos] = [Math.sin(turn) * 0.17, Math.cos(turn) * 0.17];
    beam(site, [x - cos, 0.445, z + sin], [x + cos, 0.445, z - sin], [0.032, 0.032], golden ? gold : woodLo, {
      glow,
    });
    // Radius and height of the straw body, which ends at y = 0.52. The post runs on to 0.59 and
    // bridges the gap to the head.
    const body = [
      [0.06, 0],
      [0.095, 0.07],
      [0.085, 0.16],
      [0.05, 0.22],
      [0, 0.23],
    ] as const;
    turned(site, [x, 0.29, z], body, 8, ({ n }, colour) => {
      colour.copy(shaded(straw, 0.8 + 0.25 * n.y));
      return glow;
    });
    // An open band of radius 0.099, just wider than the body's broadest 0.095, so it shows as a
    // belt.
    cylinder(site, [x, 0.385, z], { radius: 0.099, height: 0.03, segments: 8 }, golden ? trim : 0xc03a2e, {
      cap: false,
    });
    knob(site, [x, 0.61, z], 0.07, straw, { sides: 7, glow });
    // A quarter turn about x makes the flat disc face the front. The position is set afterwards
    // because makeRotationX resets the matrix.
    const shield = new Matrix4().makeRotationX(Math.PI / 2).setPosition(x + cos, 0.44, z - sin + 0.02);
    site.mesh.within(shield, () =>
      cylinder(site, [0, 0, 0], { radius: 0.06, height: 0.025, segments: 8 }, colorMix(roof, roofLo, 0.2)),
    );
  });
}

function addWeaponRack(site: FacilityBuildContext): void {
  const { wood, woodLo } = site.palette;
  site.mesh.detail(() => {
    for (const x of [-0.72, -0.32]) box(site, [x, GROUND, -0.36], [0.04, 0.4, 0.04], woodLo);
    for (const y of [0.24, 0.38]) box(site, [-0.52, GROUND + y - 0.02, -0.36], [0.44, 0.024, 0.03], wood);
    for (let spear = 0; spear < 5; spear++) {
      const x = -0.68 + 0.08 * spear;
      const top = spear % 2 === 0 ? 0.6 : 0.66;
      // The foot stands 0.06 in front of the rack and the top touches its line, so the spears
      // lean. Five steps of 0.08 from -0.68 keep them between the posts.
      beam(site, [x, 0.14, -0.3], [x, top, -0.36], [0.016, 0.016], wood);
      cone(site, [x, top - 0.01, -0.36], { radius: 0.022, height: 0.08, segments: 4 }, STEEL);
    }
  });
}

function addTarget(site: FacilityBuildContext): void {
  const { woodLo, gold } = site.palette;
  const tones: Tone[] = [0xf6ecd8, 0xd03a2e, 0xf6ecd8, 0xd03a2e, gold];
  site.mesh.detail(() => {
    for (const side of SIDES) {
      // The legs are 0.11 to each side at the ground and 0.04 at the top, like an easel.
      const foot = 0.52 + 0.11 * side;
      beam(site, [foot, GROUND, 0.03], [0.52 + 0.04 * side, 0.5, -0.03], [0.03, 0.03], woodLo);
    }
    // Slightly less than a quarter turn, so the target faces the front and tilts up by about 9
    // degrees.
    const facing = new Matrix4().makeRotationX(Math.PI / 2 - 0.15).setPosition(0.52, 0.42, -0.01);
    site.mesh.within(facing, () => {
      for (const [ring, radius] of TARGET.entries())
        cylinder(site, [0, 0.008 * ring, 0], { radius, height: 0.02, segments: 12 }, tones[ring]);
    });
  });
}

function addHut(site: FacilityBuildContext): void {
  timberWall(site, [-0.3, GROUND, -0.55], [0.56, 0.26, 0.34]);
  gableRoof(site, [-0.3, GROUND + 0.26, -0.55], { length: 0.56, span: 0.34, height: 0.2 }, 0, {
    rows: site.fine ? 4 : 3,
    eaves: 0.08,
    verge: 0.06,
    tile: 0.1,
    seed: 2,
  });
  doorPart(site, [-0.3, GROUND, -0.375], { width: 0.12, height: 0.2 });
  if (!site.fine) return;
  barrel(site, [-0.62, GROUND, -0.34], 0.06, 0.14);
  hayBale(site, [-0.62, GROUND, -0.18], 0.08, 0.2, 0.4);
}

function addWatchtower(site: FacilityBuildContext, height: number): void {
  const { wood, woodLo } = site.palette;
  const [x, z, deck] = [0.5, -0.5, GROUND + height];
  // A point at one corner of the tower, reach away from its centre line on both axes.
  const corner = (signX: number, signZ: number, reach: number, y: number): Triple => [
    x + signX * reach,
    y,
    z + signZ * reach,
  ];
  for (const signX of SIDES) {
    for (const signZ of SIDES) {
      const leg = colorMix(wood, woodLo, 0.2);
      // The legs lean in, from 0.14 at the ground to 0.1 under the deck.
      beam(site, corner(signX, signZ, 0.14, GROUND), corner(signX, signZ, 0.1, deck), [0.04, 0.04], leg);
      box(site, corner(signX, signZ, 0.14, deck), [0.03, 0.24, 0.03], woodLo);
    }
    // Runs from the low corner on one side to the high corner on the other. The two passes of the
    // loop form a cross on the front.
    beam(
      site,
      corner(-signX, 1, 0.13, GROUND + 0.08),
      corner(signX, 1, 0.11, deck - 0.08),
      [0.024, 0.02],
      woodLo,
    );
    // Side rails, one per pass. The front rail follows after the loop.
    beam(
      site,
      corner(signX, -1, 0.15, deck + 0.11),
      corner(signX, 1, 0.15, deck + 0.11),
      [0.024, 0.02],
      wood,
    );
  }
  beam(site, corner(-1, 1, 0.15, deck + 0.11), corner(1, 1, 0.15, deck + 0.11), [0.024, 0.02], wood);
  box(site, [x, deck, z], [0.34, 0.04, 0.34], wood, { bevel: 0.008 });
  // The height of the deck posts, 0.24, so the roof rests on them. Change both together.
  const roof = deck + 0.24;
  // The eighth of a turn lines up the four-sided roof with the square deck.
  coneRoof(site, [x, roof, z], [0.28, 0.28, 0.2], 4, { rows: 3, tile: 0.1, start: Math.PI / 4, seed: 8 });
  bannerPole(site, [x, roof + 0.18, z], 0.22, { wide: 0.14, long: 0.22 });
  ladder(site, [0.69, GROUND, -0.36], height, 0, 0.14);
}

function addPillars(site: FacilityBuildContext): void {
  for (const side of SIDES) {
    const plan = roundPlan(0.86 * side, 0.3, 0.085, 8);
    masonryWall(site, plan, 0, 0.78, { stone: 0.08, taper: 0.08, seed: 14 });
    // The cap ends at 0.79, the height at which addClutter places the braziers once the pillars
    // exist.
    ledge(site, plan, { y: 0.74, height: 0.05, reach: 0.04 }, site.palette.stoneLo);
  }
}

/** Tall ones behind the palisade. */
function addBackBanners(site: FacilityBuildContext): void {
  for (const angle of [-0.62, -0.3, 0.02, 0.34]) {
    // The minus sign puts the banners at the back, and 0.94 is just outside the stakes at 0.9.
    const at: Triple = [Math.sin(angle) * 0.94, 0, -Math.cos(angle) * 0.94];
    bannerPole(site, at, 1.02 + 0.05 * site.level, { long: 0.4, wide: 0.17 });
  }
}

/** A little roof of its own over the entrance. */
function addGateRoof(site: FacilityBuildContext): void {
  const { gold, roofLo } = site.palette;
  gableRoof(site, [0, 0.9, 0.93], { length: 0.5, span: 0.12, height: 0.09 }, 0, {
    rows: 2,
    eaves: 0.035,
    verge: 0.06,
    tile: 0.1,
    light: gold,
    dark: colorMix(gold, roofLo, 0.3),
  });
}

function addClutter(site: FacilityBuildContext): void {
  const { cloth } = site.palette;
  // The same level test that adds the pillars. The braziers then get a short stand of 0.05 on top
  // of them, in place of 0.38 on the ground.
  const raised = site.level > 3;
  for (const side of SIDES)
    brazier(site, [0.86 * side, raised ? 0.79 : GROUND, 0.3], raised ? 0.05 : 0.38, raised ? 1.3 : 1.1);
  if (site.level > 2)
    bunting(site, [-0.24, 0.8, 0.97], [-0.62, 0.5, 0.78], [cloth, 0xffd24d, 0xffffff], 5, 0.05);
  hayBale(site, [0.62, GROUND, 0.5], 0.09, 0.22, 0.3);
  hayBale(site, [-0.62, GROUND, 0.52], 0.09, 0.22, -0.4);
  crate(site, [0.72, GROUND, 0.12], 0.12, 0.3);
  sack(site, [0.74, GROUND, -0.04], 0.05);
}
