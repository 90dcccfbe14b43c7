// The prism forge: a hall with a roaring furnace, a tall chimney, and a basin of coloured crystals.
import { Matrix4 } from 'three';
import { solidHash } from '../../../../../game/core/noise';
import { colorMix, scalePoly, shaded, type Tone } from '../../../../kit3d/geometry';
import type { Triple } from '../../../../kit3d/props/mesh/space';
import { glowCrystal } from '../kit/crystal';
import { ledge, masonryWall, plinth } from '../kit/masonry';
import { rectanglePlan } from '../kit/plans';
import { gableRoof } from '../kit/roofs';
import { beam, box } from '../kit/solids';
import { cone, cylinder, knob, torus } from '../kit/turned';
import { bannerPole } from '../parts/cloth';
import { barrel, crate } from '../parts/clutter';
import { glowingArch } from '../parts/glowing-arch';
import { landscaping } from '../parts/greenery';
import { lampPost } from '../parts/lights';
import { type FacilityBuildContext, standing } from '../site';

/**
 * Builds the forge from front to back on a stepped base: hall, furnace, chimney, then the working
 * gear in front and crystals on the roof. The helpers share nothing but the site they draw into
 * and the constants here, so their fit depends on matching numbers: the hall's front face lies at
 * z = 0.01, and furnace and tools are set just ahead of it. The site's level is not read, so the
 * forge looks the same at each one. The fine flag adds coals, floating shards and the stock.
 */
const FLOOR = 0.14;
const HALL_TOP = 0.84;
const HALL = 1.3;
const STEEL = 0x6a6e80;
const EMBER = 0xff7a20;
/**
 * Runs from pale with a strong glow to deep red with a weaker one. The order matters, as the whole
 * list goes to the arch as its layers.
 */
const FIRE = [
  { tone: 0xfff0a8, glow: 2.2 },
  { tone: 0xffc23a, glow: 1.9 },
  { tone: 0xff7a14, glow: 1.6 },
  { tone: 0xd83c08, glow: 1.2 },
];
const RAINBOW = [0xff4a5a, 0xff9a3a, 0xffe04a, 0x5af08a, 0x4ad8ff, 0xb07aff];
const BASIN: Triple = [0.52, FLOOR, 0.46];

export function buildPrismForge(site: FacilityBuildContext): void {
  // Two steps of 0.07 make the 0.14 of FLOOR, on which the hall, basin and gear stand.
  plinth(site, rectanglePlan(0, 0, 1.62, 1.4), 2, 0.07, 0.06);
  addHall(site);
  addFurnace(site);
  addChimney(site);
  addAnvil(site);
  addTrough(site);
  addBasin(site);
  addTools(site);
  addRoofCrystals(site);
  if (site.fine) addStock(site);
  landscaping(site, { radiusX: 0.96, radiusZ: 0.8, path: 0.9 });
}

function addHall(site: FacilityBuildContext): void {
  const { stone, stoneLo, woodLo } = site.palette;
  // With its centre at z = -0.3 and a depth of 0.62, the hall reaches from -0.61 to 0.01. The roof
  // below repeats this centre and depth and must change with it.
  const plan = rectanglePlan(0, -0.3, HALL, 0.62);
  masonryWall(site, plan, FLOOR, HALL_TOP, { mossy: true, seed: 6 });
  ledge(site, plan, { y: FLOOR, height: 0.06, reach: 0.03 }, colorMix(stone, stoneLo, 0.35));
  ledge(site, plan, { y: HALL_TOP - 0.02, height: 0.06, reach: 0.05 }, colorMix(stone, stoneLo, 0.2));
  // The roof starts at 0.88, which is where the upper ledge ends: 0.82 plus its height of 0.06.
  gableRoof(site, [0, HALL_TOP + 0.04, -0.3], { length: HALL, span: 0.62, height: 0.3 }, 0, {
    rows: site.fine ? 5 : 3,
    eaves: 0.1,
    verge: 0.08,
    tile: 0.12,
    seed: 11,
    wall: colorMix(stone, stoneLo, 0.15),
    frame: woodLo,
  });
}

function addFurnace(site: FacilityBuildContext): void {
  const { stone, stoneLo } = site.palette;
  glowingArch(site, [0, FLOOR, 0.02], { radius: 0.25, spring: 0.24, middle: 0.16 }, FIRE);
  // A point on a half circle of radius 0.31 around the height where the arch springs, FLOOR +
  // 0.24. Angle 0 is on the right, a quarter turn is the top at y = 0.69.
  const at = (angle: number): Triple => [Math.cos(angle) * 0.31, FLOOR + 0.24 + Math.sin(angle) * 0.31, 0.03];
  for (let index = 0; index < 9; index++) {
    const tone = colorMix(stone, stoneLo, 0.15 + 0.4 * solidHash(index, 3, 0));
    // Nine stones of 20 degrees each, and each starts where the last one ended. The odd count puts
    // stone 4, from 80 to 100 degrees, across the top as a keystone.
    const [from, to] = [(index / 9) * Math.PI, ((index + 1) / 9) * Math.PI];
    beam(site, at(from), at(to), [0.1, 0.1], tone, { up: [0, 0, 1] });
  }
  for (const side of [-1, 1]) {
    const jamb = colorMix(stone, stoneLo, 0.3);
    // The side posts are 0.25 high, 0.01 more than the spring of the arch, so they overlap the
    // lowest stones and leave no gap.
    box(site, [0.31 * side, FLOOR, 0.03], [0.11, 0.25, 0.1], jamb, { bevel: 0.01 });
  }
  box(site, [0, FLOOR + 0.012, 0.06], [0.56, 0.025, 0.12], STEEL);
  if (!site.fine) return;
  site.mesh.detail(() => {
    for (let coal = 0; coal < 6; coal++)
      knob(site, [-0.15 + 0.06 * coal, FLOOR + 0.05, 0.07], 0.03, 0xff5a10, {
        sides: 5,
        glow: 2,
        flat: true,
      });
  });
}

function addChimney(site: FacilityBuildContext): void {
  const { stone, stoneLo, trim } = site.palette;
  const plan = rectanglePlan(0.3, -0.45, 0.24, 0.24);
  // The wall tapers by 0.22, so its top is 0.78 of the plan, about 0.187 wide. The ledges use this
  // smaller outline to hug the neck, so the two numbers must add up to 1.
  const neck = scalePoly(plan, 0.78);
  // Starts at 0.66, below the hall's top of 0.84 and within its walls, which hides the foot of the
  // chimney.
  masonryWall(site, plan, 0.66, 1.76, { taper: 0.22, stone: 0.1, seed: 26 });
  ledge(site, neck, { y: 1.72, height: 0.07, reach: 0.05 }, colorMix(stone, stoneLo, 0.3));
  ledge(site, neck, { y: 1.54, height: 0.03, reach: 0.03 }, colorMix(stone, trim, 0.2));
  // The glowing disc lies just above the wall's end at 1.76 but below the rim's top edge at 1.79,
  // so it reads as fire inside the flue.
  cylinder(site, [0.3, 1.78, -0.45], { radius: 0.075, height: 0.012, segments: 8 }, EMBER, { glow: 2 });
  site.anchors.push({ kind: 'smoke', x: 0.3, y: 1.84, z: -0.45, r: 0.09, color: 0xbfb0d8 });
}

function addAnvil(site: FacilityBuildContext): void {
  const { wood, woodLo } = site.palette;
  const steel = shaded(STEEL, 1.15);
  site.mesh.detail(() => {
    // Everything in the callback is placed around the anvil's own foot, so the group moves and
    // turns as one.
    standing(site, [-0.5, FLOOR, 0.4], 0.2, () => {
      cylinder(site, [0, 0, 0], { radius: 0.13, height: 0.17, segments: 9 }, colorMix(wood, woodLo, 0.3), {
        topRadius: 0.12,
      });
      // From here the parts stack, each starting where the one below ends: 0.17, 0.2, 0.24, and
      // the hot bar at 0.29. A change of one height shifts all those above it.
      box(site, [0, 0.17, 0], [0.2, 0.03, 0.11], steel);
      box(site, [0, 0.2, 0], [0.1, 0.04, 0.07], steel);
      box(site, [0, 0.24, 0], [0.28, 0.05, 0.11], steel, { bevel: 0.008, top: 0.3 });
      // A quarter turn about z lays the cone's upward axis along -x, which makes the horn. The
      // position has to come second, because makeRotationZ resets the whole matrix. The cone's
      // base at -0.13 is inside the block, which ends at -0.14.
      const lying = new Matrix4().makeRotationZ(Math.PI / 2).setPosition(-0.13, 0.268, 0);
      site.mesh.within(lying, () =>
        cone(site, [0, 0, 0], { radius: 0.04, height: 0.14, segments: 8 }, shaded(STEEL, 1.1)),
      );
      box(site, [0.03, 0.29, 0], [0.14, 0.018, 0.03], EMBER, { glow: 2 });
      beam(site, [0.16, 0, 0.12], [0.12, 0.24, 0.06], [0.02, 0.02], wood);
      box(site, [0.12, 0.22, 0.06], [0.1, 0.05, 0.05], STEEL);
    });
  });
}

function addTrough(site: FacilityBuildContext): void {
  const { wood, woodLo } = site.palette;
  box(site, [-0.72, FLOOR, 0.02], [0.3, 0.13, 0.17], colorMix(wood, woodLo, 0.3), { turn: 0.2, bevel: 0.01 });
  // The trough is a solid box, so the water is a thin slab across its top. It shares the centre
  // and turn, and its smaller size leaves a rim of 0.025.
  box(site, [-0.72, FLOOR + 0.125, 0.02], [0.25, 0.012, 0.12], 0x3fb4e8, { turn: 0.2, glow: 0.4 });
}

function addBasin(site: FacilityBuildContext): void {
  const { stone, stoneLo, trim } = site.palette;
  const [x, y, z] = BASIN;
  cylinder(site, BASIN, { radius: 0.17, height: 0.1, segments: 10 }, colorMix(stone, stoneLo, 0.2), {
    topRadius: 0.2,
  });
  torus(site, [x, y + 0.1, z], 0.18, 0.022, trim, { sides: 12, glow: 0.3 });
  for (const [index, tone] of RAINBOW.entries()) {
    // Steps of 60 degrees spread the six colours evenly over a full turn. Another colour in
    // RAINBOW would need a smaller step.
    const angle = 0.5 + (index * Math.PI) / 3;
    // One factor scales both width and height, so the crystals differ in size but keep their
    // proportions.
    const size = 0.8 + 0.3 * solidHash(index, 9, 0);
    const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
    // The tilt uses the same sine and cosine as the position, so it turns with the crystal around
    // the ring. The first, at angle 0.5, gets forward 0.26 and left -0.14.
    const lean = { glow: 1.6, forward: 0.3 * cos, left: -0.3 * sin };
    glowCrystal(site, [x + 0.1 * sin, y + 0.08, z + 0.09 * cos], 0.048 * size, 0.3 * size, tone, lean);
  }
  glowCrystal(site, [x, y + 0.08, z], 0.07, 0.46, 0xffffff, { glow: 1.5 });
  site.anchors.push({ kind: 'prism', x, y: 0.42, z, r: 0.3, color: 0xffffff });
  if (!site.fine) return;
  for (let shard = 0; shard < 3; shard++) {
    const angle = 0.3 + 2.1 * shard;
    const at: Triple = [x + Math.sin(angle) * 0.28, y + 0.44 + 0.1 * shard, z + Math.cos(angle) * 0.2];
    // Picks the colours 1, 3 and 5. A fourth shard would ask for index 7, past the end of RAINBOW.
    glowCrystal(site, at, 0.028, 0.12, RAINBOW[2 * shard + 1], { glow: 1.6, left: 0.3 });
  }
}

function addTools(site: FacilityBuildContext): void {
  const { iron, wood, woodLo } = site.palette;
  site.mesh.detail(() => {
    // The bar begins inside the hall, behind its front at 0.01, and sticks out to z = 0.08.
    beam(site, [-0.57, 0.64, -0.2], [-0.57, 0.64, 0.08], [0.016, 0.016], iron);
    box(site, [-0.42, 0.4, 0.024], [0.2, 0.17, 0.02], colorMix(wood, woodLo, 0.3), { bevel: 0.006 });
    for (const x of [-0.47, -0.38]) {
      box(site, [x, 0.43, 0.04], [0.014, 0.1, 0.012], wood);
      box(site, [x, 0.51, 0.04], [0.05, 0.03, 0.02], shaded(STEEL, 1.3));
    }
  });
}

/** They have grown out of the roof, from all that is forged below. */
function addRoofCrystals(site: FacilityBuildContext): void {
  // Equals the roof's base at HALL_TOP + 0.04 plus its height of 0.3, so it must follow the
  // numbers in addHall. The crystals start 0.04 lower, so their feet are sunk in the tiles.
  const ridge = HALL_TOP + 0.34;
  for (const [index, tone] of [RAINBOW[4], RAINBOW[5], RAINBOW[0]].entries()) {
    const at: Triple = [-0.42 + 0.13 * index, ridge - 0.04, -0.28];
    const height = index === 1 ? 0.46 : 0.32;
    // Thickness grows with height: 0.098 for the tall middle one and 0.074 for its neighbours. The
    // lean of 0.35, 0, -0.35 fans them apart.
    glowCrystal(site, at, 0.17 * height + 0.02, height, tone, {
      glow: 1.4,
      left: 0.35 * (1 - index),
      forward: 0.1,
    });
  }
}

function addStock(site: FacilityBuildContext): void {
  const { gold } = site.palette;
  const bars: Tone[] = [0xc8ccd8, gold];
  site.mesh.detail(() => {
    for (let bar = 0; bar < 6; bar++) {
      // Three bars to a row and two rows. Bar 4 is in column 1 of the upper row, at x = -0.125 and
      // y = 0.18. The row pitch of 0.04 just clears the bar height of 0.036.
      const at: Triple = [-0.2 + 0.075 * (bar % 3), FLOOR + 0.04 * Math.floor(bar / 3), 0.42];
      // With three in a row, the odd and even bars swap places in the upper row, so each metal
      // lies on the other. The glow test relies on gold being second in the list.
      box(site, at, [0.07, 0.036, 0.05], bars[bar % 2], { bevel: 0.006, glow: bar % 2 === 1 ? 0.15 : 0 });
    }
    for (let coal = 0; coal < 8; coal++) {
      const at: Triple = [
        -0.74 + 0.1 * solidHash(coal, 1, 4),
        FLOOR + 0.02,
        0.55 + 0.1 * solidHash(coal, 2, 4),
      ];
      knob(site, at, 0.035, 0x24202c, { tall: 0.8, sides: 5, flat: true });
    }
  });
  barrel(site, [0.72, FLOOR, -0.1], 0.07, 0.17);
  crate(site, [0.74, FLOOR, 0.14], 0.13, 0.3);
  lampPost(site, [-0.3, FLOOR, 0.62], 0.34, { glow: 1.4 });
  lampPost(site, [0.2, FLOOR, 0.66], 0.34, { glow: 1.4 });
  bannerPole(site, [-0.74, FLOOR, -0.1], 0.86, { long: 0.5 });
}
