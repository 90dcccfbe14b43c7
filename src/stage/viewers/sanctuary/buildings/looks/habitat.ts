// The habitat: a farm cottage on a grassy mound, with a pond and a paddock.
import { Matrix4 } from 'three';
import { solidHash } from '../../../../../game/core/noise';
import { clamp01, TAU } from '../../../../../game/core/numbers';
import { colorMix, type GroundPoint, pointBetween, shaded, type Tone } from '../../../../kit3d/geometry';
import type { Colourer } from '../../../../kit3d/props/mesh/mesh-builder';
import type { Triple } from '../../../../kit3d/props/mesh/space';
import { ledge, masonryWall } from '../kit/masonry';
import { rectanglePlan } from '../kit/plans';
import { gableRoof } from '../kit/roofs';
import { roundTower } from '../kit/round-tower';
import { box } from '../kit/solids';
import { timberWall } from '../kit/timber';
import { cylinder, dome, knob } from '../kit/turned';
import { barrel, fence, hayBale, sack, signpost } from '../parts/clutter';
import { grassTufts, pathStones, placeProp, shrub } from '../parts/greenery';
import { lampPost } from '../parts/lights';
import { doorPart, windowPart } from '../parts/openings';
import { flowerBox, flowerPot, flowerRow } from '../parts/study';
import type { FacilityBuildContext } from '../site';

/**
 * Adds a small farm to the given site, growing with the level: later levels keep the earlier
 * parts, enlarge the cottage and add more around it. Control runs once through buildHabitat, which
 * lays the mound and then calls a helper for each larger part. The helpers return nothing; they
 * write into the shared site, and the cottage also leaves a smoke anchor there. Positions are
 * plain numbers around the origin, so parts that touch must be moved together. FLOOR, at 0.12,
 * lies just under the mound's height of 0.13, so things standing near the middle are sunk in
 * slightly.
 */
const FLOOR = 0.12;
/**
 * Centre of the cottage in z. Its walls are 0.58 deep, so the front face comes to -0.22 + 0.29 =
 * 0.07, and the door and windows at 0.08 and 0.082 stand just proud of it. Those depths are
 * written out separately and have to follow any change here.
 */
const COTTAGE = -0.22;
/** By level. */
const COTTAGES = [
  { length: 0.74, wall: 0.36 },
  { length: 0.9, wall: 0.4 },
  { length: 1, wall: 0.44 },
  { length: 1, wall: 0.46 },
  { length: 1, wall: 0.48 },
  { length: 1.04, wall: 0.5 },
];
const ROOF = 0.32;
const MILL = { x: 0.66, z: -0.6, top: 1.12 };
const SIDES = [-1, 1];
const WATER = 0x3fb4e8;
const EARTH = 0x7a5a38;
/** Corners of the fence. */
const PADDOCK: readonly GroundPoint[] = [
  { x: 0.49, y: 0.11 },
  { x: 0.92, y: 0.09 },
  { x: 0.94, y: 0.41 },
  { x: 0.73, y: 0.75 },
  { x: 0.39, y: 0.73 },
];

/**
 * Level thresholds are cumulative, so level 6 runs through every branch. The fine flag is separate
 * from the level: without it the yard, shrubs and flower row are left out and the mound gets 12
 * segments instead of 20, while the larger level rewards still appear.
 */
export function buildHabitat(site: FacilityBuildContext): void {
  const { level, fine } = site;
  dome(site, [0, 0, 0], { radius: 1, height: 0.13, segments: fine ? 20 : 12 }, meadow(site, 14, EARTH), {
    rings: 3,
  });
  addCottage(site);
  if (fine) addYard(site);
  addPots(site);
  addPaddock(site);
  addPond(site);
  if (level > 1 && fine) {
    shrub(site, [0.2, FLOOR - 0.08, 0.84], 0.15, 4);
    shrub(site, [-0.88, FLOOR - 0.08, -0.2], 0.15, 3);
    flowerRow(site, [-0.3, FLOOR - 0.06, 0.82]);
  }
  if (level > 2) addShed(site);
  if (level > 3) placeProp(site, 'tree', 'meadow', 1, [-0.8, 0.05, -0.62], 0.78);
  if (level > 4) {
    addMill(site);
    placeProp(site, 'rockCluster', 'meadow', 2, [-0.88, 0.04, 0.12], 0.4);
  }
  if (level > 5) {
    placeProp(site, 'mushroom', 'hollow', 4, [0.34, 0.05, 0.84], 0.22);
    placeProp(site, 'mushroom', 'hollow', 5, [0.18, 0.05, 0.9], 0.16);
  }
  grassTufts(site, [0, 0.01, 0], 1, fine ? 12 : 4);
  // The path drops from 0.09 to 0.03 on its way out, following the mound as it falls away from the
  // door.
  pathStones(site, [0, 0.09, 0.46], [0, 0.03, 0.92], 4);
}

/** Grass in patches, over a rim of bare earth if that is given. */
export function meadow({ palette }: FacilityBuildContext, grain: number, rim?: Tone): Colourer {
  return ({ p, n, disp: ring }, colour) => {
    // Rounding splits the ground into square cells 1 / grain wide, about 0.07 for a grain of 14,
    // and points in the same cell share one hash. Height is left out, so a patch depends only on
    // where it lies on the ground.
    const patch = solidHash(Math.round(grain * p.x), Math.round(grain * p.z), 0) - 0.5;
    // Faces that look upwards get more of the light leaf colour. On level ground with a neutral
    // patch the share is 0.15 + 0.5 = 0.65; the clamp keeps steep or downward faces from leaving
    // the range of the mix.
    const grass = colorMix(palette.leaf, palette.leafHi, clamp01(0.15 + 0.5 * n.y + 0.3 * patch));
    // The rim is compared with undefined rather than tested for truth, so that a rim of colour 0,
    // plain black, still counts as given.
    colour.copy(ring === 0 && rim !== undefined ? shaded(rim, 1) : shaded(grass, 0.92));
    return 0;
  };
}

function addCottage(site: FacilityBuildContext): void {
  const { wood, woodLo, stoneLo } = site.palette;
  // Levels past the table reuse its last row: level 8 gives min(8, 6) - 1 = 5. The level must be a
  // whole number from 1 up, because 0 would look up row -1 and the destructuring would throw.
  const { length, wall } = COTTAGES[Math.min(site.level, COTTAGES.length) - 1];
  const eaves = FLOOR + wall;
  timberWall(site, [0, FLOOR, COTTAGE], [length, wall, 0.58]);
  gableRoof(site, [0, eaves, COTTAGE], { length, span: 0.58, height: ROOF }, 0, {
    rows: site.fine ? 6 : 4,
    eaves: 0.09,
    verge: 0.08,
    tile: 0.1,
    seed: 6,
    lip: 0.09,
  });
  doorPart(site, [0, FLOOR, 0.082], { width: 0.2, height: 0.22 });
  for (const side of SIDES) {
    const post = colorMix(wood, woodLo, 0.2);
    // The porch posts end at FLOOR + wall - 0.02, which is exactly the base of the small porch
    // roof below. At level 1 both are at 0.46.
    cylinder(site, [0.17 * side, FLOOR, 0.26], { radius: 0.022, height: wall - 0.02, segments: 6 }, post, {
      topRadius: 0.02,
    });
    if (!site.fine) continue;
    const window = { width: 0.12, height: 0.12, arched: false, shutters: true, glow: 1 };
    // Windows move outwards with the length of the house, clear of the door in the middle: at
    // level 3 they sit at 0.14 + 0.25 = 0.39 on either side.
    const x = (0.14 + length / 4) * side;
    windowPart(site, [x, FLOOR + 0.13, 0.08], 0, window);
    flowerBox(site, [x, FLOOR + 0.06, 0.12]);
  }
  // The quarter turn runs this ridge from front to back, so that the porch shows its gable above
  // the door while the main ridge runs sideways.
  gableRoof(site, [0, eaves - 0.02, 0.14], { length: 0.24, span: 0.36, height: 0.13 }, Math.PI / 2, {
    rows: 3,
    eaves: 0.04,
    verge: 0.04,
    tile: 0.1,
    seed: 2,
  });
  // The chimney starts at the eaves, hidden under the roof, and rises 0.62, well past the ridge at
  // 0.32. The cap's plan is narrower than the foot, 0.115 against 0.13, because the shaft tapers
  // on the way up.
  masonryWall(site, rectanglePlan(-0.3, -0.32, 0.13, 0.13), eaves, eaves + 0.62, { taper: 0.1, seed: 31 });
  ledge(
    site,
    rectanglePlan(-0.3, -0.32, 0.115, 0.115),
    { y: eaves + 0.58, height: 0.05, reach: 0.03 },
    stoneLo,
  );
  // The cap ends at eaves + 0.63, so smoke begins 0.05 above it. This height and the x and z
  // repeat the chimney's numbers and must move with them.
  site.anchors.push({ kind: 'smoke', x: -0.3, y: eaves + 0.68, z: -0.32, r: 0.05, color: 0xe8e0d0 });
  if (site.level > 1 && site.fine) for (const side of SIDES) addDormer(site, 0.27 * side, eaves);
}

function addDormer(site: FacilityBuildContext, x: number, eaves: number): void {
  // The dormer's foot is 0.12 above the eaves, inside the slope of the main roof. Its walls are
  // 0.12 deep, so the front lies at z + 0.06 and the window at z + 0.065 is just ahead of it.
  const [y, z] = [eaves + 0.12, -0.04];
  timberWall(site, [x, y, z], [0.17, 0.13, 0.12]);
  gableRoof(site, [x, y + 0.13, z], { length: 0.14, span: 0.17, height: 0.11 }, Math.PI / 2, {
    rows: 3,
    eaves: 0.035,
    verge: 0.03,
    tile: 0.08,
  });
  windowPart(site, [x, y + 0.03, z + 0.065], 0, { width: 0.07, height: 0.08, arched: false });
}

/** A mill behind the house; its sails come last. */
function addMill(site: FacilityBuildContext): void {
  const { plaster, roof, roofLo, gold } = site.palette;
  // A shallow copy with another palette makes the tower kit build in plaster instead of stone.
  // Mesh and anchors are still the same objects as in the original site, so the tower lands in the
  // same model, and the palette used by other parts is untouched.
  const plastered = {
    ...site,
    palette: { ...site.palette, stone: plaster, stoneLo: colorMix(plaster, 0xd8a860, 0.6) },
  };
  const { x, z, top } = MILL;
  roundTower(
    plastered,
    { x, z, radius: 0.24, bottom: 0.06, top },
    { taper: 0.25, windows: [top - 0.55], bands: [0.4], roof: { height: 0.34, light: roof, dark: roofLo } },
  );
  if (site.level < 6) return;
  // The hub is 0.3 in front of the tower's axis; with a radius of 0.24 that leaves 0.06 for the
  // sails to pass the wall.
  const hub: Triple = [x, top + 0.02, z + 0.3];
  for (let sail = 0; sail < 4; sail++) {
    // Sails point at 45, 135, 225 and 315 degrees. makeRotationZ overwrites the whole matrix, so
    // the position has to be set after it.
    const aim = new Matrix4().makeRotationZ(Math.PI / 4 + (sail * Math.PI) / 2).setPosition(...hub);
    site.mesh.within(aim, () => addSail(site));
  }
  knob(site, [hub[0], hub[1], hub[2] + 0.03], 0.05, gold, { glow: 0.3 });
}

/**
 * Draws one sail pointing up from the local origin; addMill's matrix turns it and carries it to
 * the hub. The cloth lies on one side of the arm only, so the four turned copies look like a
 * wheel.
 */
function addSail(site: FacilityBuildContext): void {
  const { wood, woodLo, cloth } = site.palette;
  box(site, [0, 0, 0], [0.034, 0.52, 0.03], woodLo);
  site.mesh.detail(() => {
    for (let strip = 0; strip < 4; strip++) {
      const tone = strip % 2 === 0 ? 0xfff4dc : colorMix(cloth, 0xffffff, 0.1);
      // Strips follow one another without gaps, from 0.13 to 0.13 + 4 * 0.095 = 0.51, just short
      // of the arm's end at 0.52.
      box(site, [0.07, 0.13 + 0.095 * strip, 0.004], [0.12, 0.095, 0.014], tone, { foot: 0.95 });
    }
    box(site, [0.135, 0.12, 0], [0.016, 0.39, 0.022], wood);
  });
}

function addYard(site: FacilityBuildContext): void {
  lampPost(site, [0.3, FLOOR, 0.28], 0.3, { glow: 1.2 });
  signpost(site, [0.42, FLOOR, 0.3], 0.34, 0.15);
  // The height here is absolute and not tied to FLOOR, so raising the ground or moving the
  // signpost means moving this knob by hand.
  site.mesh.detail(() => knob(site, [0.49, 0.38, 0.325], 0.03, 0xff9a4a));
  hayBale(site, [-0.46, FLOOR, 0.24], 0.08, 0.24, 0.2);
  sack(site, [-0.62, FLOOR, 0.08], 0.06);
  barrel(site, [0.56, FLOOR, 0.1], 0.065, 0.15);
}

function addPots(site: FacilityBuildContext): void {
  flowerPot(site, [-0.16, FLOOR, 0.4], 0xd8602c, 0xc88a4a);
  flowerPot(site, [0.04, FLOOR, 0.46], 0x3a8ad8, 0xff8a3a);
  if (site.level > 1) flowerPot(site, [0.2, FLOOR, 0.4], 0xd8602c, 0x8acd4a);
}

function addPaddock(site: FacilityBuildContext): void {
  // Dropping the first corner makes index point at the start of the side that ends in to. Four
  // sides give three points each, and the last corner is added afterwards, making 13. The first
  // corner is not repeated at the end.
  const posts = PADDOCK.slice(1).flatMap((to, index) =>
    [0, 0.33, 0.67].map((share) => pointBetween(PADDOCK[index], to, share)),
  );
  fence(site, [...posts, PADDOCK[PADDOCK.length - 1]], 0.24, -1, 0.03);
  const trough = { turn: 0.4, bevel: 0.008 };
  box(site, [0.8, FLOOR - 0.04, 0.48], [0.3, 0.09, 0.13], site.palette.wood, trough);
  // The trough is a solid block whose top is at FLOOR + 0.05. The water starts 0.005 below that
  // and ends 0.007 above it, so it shows; it needs the same turn to stay aligned.
  box(site, [0.8, FLOOR + 0.045, 0.48], [0.26, 0.012, 0.09], WATER, { turn: 0.4, glow: 0.3 });
  if (!site.fine) return;
  hayBale(site, [0.82, FLOOR - 0.04, 0.28], 0.09, 0.22, 0.5);
  hayBale(site, [0.6, FLOOR - 0.04, 0.55], 0.09, 0.22, -0.2);
}

function addPond(site: FacilityBuildContext): void {
  const { stone, stoneLo } = site.palette;
  cylinder(site, [-0.6, 0.09, 0.45], { radius: 0.28, height: 0.02, segments: 16 }, WATER, {
    deep: 0.8,
    low: 1,
    high: 1.1,
    glow: 0.3,
  });
  for (let rock = 0; rock < 12; rock++) {
    const angle = (rock * TAU) / 12;
    const radius = 0.05 + 0.02 * solidHash(rock, 2, 0);
    const tone = colorMix(stone, stoneLo, 0.5 * solidHash(rock, 5, 0));
    // Stones stand every 30 degrees on an ellipse of 0.3 by 0.24, the same 0.8 ratio as the pool's
    // deep value. Stone 0 is at z = 0.69, stone 3 at x = -0.3.
    const at = [-0.6 + Math.sin(angle) * 0.3, 0.09, 0.45 + Math.cos(angle) * 0.24] as const;
    knob(site, at, radius, tone, { tall: 0.65, sides: 5, flat: true });
  }
}

function addShed(site: FacilityBuildContext): void {
  timberWall(site, [0.7, FLOOR, -0.02], [0.3, 0.17, 0.24], 0xf0d8a8);
  gableRoof(site, [0.7, FLOOR + 0.17, -0.02], { length: 0.3, span: 0.24, height: 0.13 }, 0, {
    rows: 3,
    eaves: 0.05,
    verge: 0.04,
    tile: 0.09,
    seed: 3,
    thatch: true,
    light: 0xe0c060,
    dark: 0xb08a30,
  });
  // The dark doorway is a thin box centred at 0.115, ahead of the shed's front wall at -0.02 +
  // 0.12 = 0.10.
  site.mesh.detail(() => box(site, [0.7, FLOOR, 0.115], [0.14, 0.13, 0.02], 0x2a1a10));
}
