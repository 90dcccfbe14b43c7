// The nursery: a giant nest around a round cottage, full of eggs.
import { solidHash } from '../../../../../game/core/noise';
import { TAU } from '../../../../../game/core/numbers';
import { colorMix } from '../../../../kit3d/geometry';
import type { Triple } from '../../../../kit3d/props/mesh/space';
import { glowCrystal } from '../kit/crystal';
import { ledge, masonryWall } from '../kit/masonry';
import { rectanglePlan, roundPlan } from '../kit/plans';
import { coneRoof } from '../kit/roofs';
import { beam, box } from '../kit/solids';
import { cylinder, dome, torus } from '../kit/turned';
import { bunting } from '../parts/cloth';
import { hayBale, ladder, sack, signpost } from '../parts/clutter';
import { grassTufts, pathStones, shrub } from '../parts/greenery';
import { lampPost } from '../parts/lights';
import { doorPart, towerWindow } from '../parts/openings';
import { eggPart } from '../parts/study';
import type { FacilityBuildContext } from '../site';
import { meadow } from './habitat';

/**
 * Builds the nursery piece by piece: a grassy mound first, then the nest rim, the cottage and the
 * eggs, with tufts and path stones last. Each helper draws into the one shared site and returns
 * nothing. The hut's side count and the distance to its flat faces are worked out once in
 * buildNursery, so that wall, roof, door, posts and path agree. The site's fine flag raises the
 * roundness and adds twigs, posts, windows, a chimney and the loose fittings.
 */
const FLOOR = 0.12;
const EAVES = 0.6;
const TWIG = 0x9a6a3a;
const STRAW = 0xb08a50;
const HONEY = 0xe0b878;
const HUT = { x: 0, z: -0.2, radius: 0.42 };
const EGGS = [
  { shell: 0xffb0c8, spots: 0xfff0f4 },
  { shell: 0xb0e0ff, spots: 0xffffff },
  { shell: 0xffe9a0, spots: 0xffffff },
  { shell: 0xc8f0b0, spots: 0xfff6d0 },
  { shell: 0xd8b8ff, spots: 0xffffff },
];
const MIDDLE_EGG = { shell: 0xffc8a0, spots: 0xfff0e0, glow: 0.2 };
const BIG_EGG = { shell: 0xfff0e0, spots: 0xff8ab0, glow: 0.15 };

export function buildNursery(site: FacilityBuildContext): void {
  const { fine } = site;
  const sides = fine ? 14 : 10;
  // Distance from the hut's centre to the middle of a flat side, which is shorter than the corner
  // radius: about 0.409 with 14 sides and 0.399 with 10. With the plain radius the door would
  // float in front of the wall.
  const wall = HUT.radius * Math.cos(Math.PI / sides);
  dome(site, [0, 0, 0], { radius: 1, height: 0.1, segments: fine ? 20 : 12 }, meadow(site, 12), { rings: 2 });
  addNestRim(site);
  if (fine) addTwigs(site);
  addHut(site, sides, wall);
  addEggNest(site);
  addBigEgg(site);
  if (fine) addFittings(site);
  grassTufts(site, [0, 0.01, 0], 1, fine ? 12 : 4);
  // The first stone lies 0.06 in front of the door wall, at z = -0.2 + 0.409 + 0.06, or about 0.27
  // in a fine build, so the path follows the hut if HUT moves.
  pathStones(site, [0, 0.1, HUT.z + wall + 0.06], [0, 0.06, 0.88], 4);
}

function addNestRim(site: FacilityBuildContext): void {
  const rings = [
    { radius: 0.9, y: 0.08, tube: 0.045 },
    { radius: 0.84, y: 0.13, tube: 0.04 },
    { radius: 0.78, y: 0.17, tube: 0.035 },
  ];
  for (const [index, { radius, y, tube }] of rings.entries()) {
    // The rings step inwards, upwards and thinner, and the blend towards dark brown goes 0, 0.25,
    // 0.5, so the inner ring is the darkest.
    const tone = colorMix(TWIG, 0x6a4a2a, 0.25 * index);
    torus(site, [0, y, 0], radius, tube, tone, { sides: site.fine ? 18 : 12, tubeSides: 5 });
  }
}

function addTwigs(site: FacilityBuildContext): void {
  for (let twig = 0; twig < 34; twig++) {
    // Each salt gives a twig its own independent number for one property, so reusing a salt would
    // tie two properties together.
    const chance = (salt: number) => solidHash(twig, salt, 0);
    const angle = (twig * TAU) / 34 + 0.1 * chance(1);
    // Angles count from the front (+z), so this leaves out twigs within about 57 degrees of it.
    // The path and both egg nests lie in that gap.
    if (Math.cos(angle) > 0.55) continue;
    const [near, far] = [0.66 + 0.1 * chance(2), 0.9 + 0.12 * chance(3)];
    const y = 0.14 + 0.12 * chance(4);
    const turned = angle + 0.35 * (chance(5) - 0.5);
    const from: Triple = [Math.sin(angle) * near, y, Math.cos(angle) * near];
    // The outer end is swung a little sideways and raised by at least 0.06, so twigs splay up and
    // out over the rim.
    const to: Triple = [Math.sin(turned) * far, y + 0.06 + 0.08 * chance(6), Math.cos(turned) * far];
    beam(site, from, to, [0.022, 0.02], colorMix(TWIG, 0x5a3a1a, 0.6 * chance(7)));
  }
}

function addHut(site: FacilityBuildContext, sides: number, wall: number): void {
  const { plaster, wood, woodLo } = site.palette;
  const { x, z, radius } = HUT;
  const plan = roundPlan(x, z, radius, sides);
  // A shallow copy with plaster in the stone slots makes masonryWall paint plaster. The mesh and
  // anchors are still the shared ones, and the real palette stays as it was for the stone chimney
  // below.
  const plastered = {
    ...site,
    palette: { ...site.palette, stone: plaster, stoneLo: colorMix(plaster, HONEY, 0.5) },
  };
  masonryWall(plastered, plan, FLOOR, EAVES + 0.02, { stone: 0.1, seed: 5 });
  ledge(site, plan, { y: EAVES - 0.04, height: 0.05, reach: 0.03 }, wood);
  doorPart(site, [x, FLOOR, z + wall + 0.004], { width: 0.2, height: 0.24 });
  coneRoof(site, [x, EAVES, z], [0.53, 0.53, 0.6], sides, {
    rows: site.fine ? 8 : 4,
    sag: 0.62,
    lip: 0.1,
    tile: 0.11,
    seed: 4,
  });
  cylinder(site, [x, EAVES + 0.56, z], { radius: 0.012, height: 0.12, segments: 5 }, woodLo);
  glowCrystal(site, [x, EAVES + 0.6, z], 0.06, 0.2, 0xffe08a, { glow: 1.4 });
  if (!site.fine) return;
  for (let post = 0; post < 6; post++) {
    // Snaps the wanted angle to the nearest face centre, so a post lies flat on the wall. With 14
    // sides a face is 0.449 wide: post 0 wants -1.05, which is -2.34 faces, and lands on -2, at
    // -0.898.
    const facet = Math.round(((post - 2.5) * 0.42 * sides) / TAU) * (TAU / sides);
    // Posts 2 and 3 both round to the front face, where the door is, and are dropped. Four posts
    // remain.
    if (Math.abs(facet) < 0.2) continue;
    const at: Triple = [x + Math.sin(facet) * wall, FLOOR, z + Math.cos(facet) * wall];
    box(site, at, [0.035, EAVES - FLOOR, 0.02], woodLo, { turn: facet });
  }
  const window = { width: 0.09, height: 0.1, arched: false, shutters: true };
  for (const angle of [-0.9, 0.9]) towerWindow(site, { x, z, radius, sides }, angle, 0.32, window);
  // The chimney starts at 0.7, above the eaves, so it rises from the roof and not from the ground.
  // Its smoke anchor sits 0.06 above the top, and both must move together.
  masonryWall(site, rectanglePlan(-0.3, -0.3, 0.1, 0.1), 0.7, 1.3, { taper: 0.1, seed: 31 });
  site.anchors.push({ kind: 'smoke', x: -0.3, y: 1.36, z: -0.3, r: 0.04, color: 0xf0e8d8 });
}

function addEggNest(site: FacilityBuildContext): void {
  const [x, z] = [0.36, 0.52];
  cylinder(site, [x, 0.07, z], { radius: 0.26, height: 0.1, segments: 14 }, STRAW, { topRadius: 0.27 });
  torus(site, [x, 0.17, z], 0.26, 0.04, STRAW, { sides: 14 });
  for (const [index, look] of EGGS.entries()) {
    // The fifth of a turn matches the five entries in EGGS. A sixth entry would land exactly on
    // the first egg, so change the divisor with the list.
    const angle = 0.5 + (index * TAU) / 5;
    eggPart(site, [x + Math.sin(angle) * 0.14, 0.15, z + Math.cos(angle) * 0.14], 0.085, {
      ...look,
      glow: 0.5,
    });
  }
  // Stands 0.05 higher than the ring of eggs around it, so that it shows above them.
  eggPart(site, [x, 0.2, z], 0.1, MIDDLE_EGG);
  for (let bale = 0; bale < 6; bale++) {
    const angle = (bale * TAU) / 6;
    // The angle is also passed as the bale's turn, so the six bales follow the curve of the nest.
    hayBale(site, [x + Math.sin(angle) * 0.25, 0.15, z + Math.cos(angle) * 0.25], 0.03, 0.1, angle);
  }
}

function addBigEgg(site: FacilityBuildContext): void {
  torus(site, [-0.52, 0.12, 0.42], 0.18, 0.045, STRAW, { sides: 12 });
  eggPart(site, [-0.52, 0.1, 0.42], 0.17, BIG_EGG);
}

function addFittings(site: FacilityBuildContext): void {
  lampPost(site, [-0.18, FLOOR - 0.02, 0.47], 0.42, { glow: 1.5, glass: 0xffb050 });
  bunting(site, [-0.34, 0.46, 0.2], [0.34, 0.48, 0.22], [0xff8ab0, 0xffe08a, 0xb0e0ff, 0xc8f0b0], 7, 0.07);
  ladder(site, [0.62, 0.1, -0.1], 0.3, 0.9, 0.16);
  shrub(site, [0.9, 0, -0.1], 0.13, 4);
  shrub(site, [-0.9, 0, 0], 0.12, 3);
  shrub(site, [-0.3, 0, 0.94], 0.12);
  sack(site, [0.7, 0.1, 0.16], 0.06, 0xf0d8a0);
  signpost(site, [-0.24, FLOOR - 0.04, 0.8], 0.3, 0.1, 0xf0d8a0);
}
