// The magic library: a hall with a tower of crooked storeys under a curled spire.
import { Matrix4 } from 'three';
import { solidHash } from '../../../../../game/core/noise';
import { TAU } from '../../../../../game/core/numbers';
import { colorMix, shaded, type Tone } from '../../../../kit3d/geometry';
import { point, type Triple } from '../../../../kit3d/props/mesh/space';
import { glowCrystal } from '../kit/crystal';
import { ledge, masonryWall, plinth, stoneFloor } from '../kit/masonry';
import { rectanglePlan, widerPlan } from '../kit/plans';
import { coneRoof, gableRoof } from '../kit/roofs';
import { roundTower } from '../kit/round-tower';
import { beam, box } from '../kit/solids';
import { cone, cylinder, knob } from '../kit/turned';
import { bannerPole } from '../parts/cloth';
import { crate } from '../parts/clutter';
import { landscaping } from '../parts/greenery';
import { lampPost } from '../parts/lights';
import { doorPart, stainedGlass, windowPart } from '../parts/openings';
import { floatingBook } from '../parts/study';
import { type FacilityBuildContext, standing } from '../site';

/**
 * Builds a hall and, on its back half, a leaning stack of storeys that grows from two to four with
 * the level. buildMagicLibrary runs the helpers in turn; addTower returns the spire's tip, which
 * depends on the number of storeys, and addSpireTip needs that point to place its crystal. Storeys
 * are modelled around their own origin and put in place by standing, whereas the other parts use
 * the site's coordinates directly. Geometry and anchors gather in the shared site. FLOOR is the
 * top of the plinth, two steps of 0.07.
 */
const FLOOR = 0.14;
const HALL_TOP = 0.64;
const STOREY = 0.28;
const TOWER_Z = -0.2;
const SIDES = [-1, 1];
const ROSE = [0xff5a7a, 0x5aa8ff, 0xffd24a, 0x7af09a, 0xc07aff];
const COVERS = [0x8a2e3e, 0x2e5a8a, 0x6a8a2e, 0xc8a040, 0x7a3a9a];

export function buildMagicLibrary(site: FacilityBuildContext): void {
  const { level, fine } = site;
  plinth(site, rectanglePlan(0, 0.04, 1.3, 1.06), 2, 0.07, 0.06);
  addHall(site);
  const tip = addTower(site);
  addSpireTip(site, tip);
  addBooks(site);
  if (level > 3 && fine) addArch(site);
  if (fine) addReadingCorner(site);
  // Banners and turrets appear one side at a time, so the building is deliberately lopsided
  // between levels: left banner at 2, right banner and left turret at 4, right turret at 6.
  if (level > 1) bannerPole(site, [-0.62, FLOOR + 0.4, 0.4], 0.5, { long: 0.42 });
  if (level > 3) bannerPole(site, [0.52, FLOOR + 0.4, 0.4], 0.5, { long: 0.42 });
  if (level > 3) addTurret(site, -1, 1.16);
  if (level > 5) {
    addTurret(site, 1, 1.02);
    addCrystals(site);
  }
  landscaping(site, { radiusX: 0.9, radiusZ: 0.78, z: 0.04, path: 0.78 });
}

function addHall(site: FacilityBuildContext): void {
  const { palette, level, fine } = site;
  const { stone, stoneLo, gold, roof } = palette;
  const plan = rectanglePlan(0, 0.08, 0.96, 0.62);
  const gilded = level > 2;
  masonryWall(site, plan, FLOOR, HALL_TOP, { mossy: true, seed: 8 });
  ledge(site, plan, { y: FLOOR, height: 0.06, reach: 0.03 }, colorMix(stone, stoneLo, 0.3));
  const cornice = gilded ? colorMix(stone, gold, 0.4) : colorMix(stone, stoneLo, 0.1);
  ledge(site, plan, { y: HALL_TOP - 0.02, height: 0.05, reach: 0.05 }, cornice, gilded ? 0.1 : 0);
  // The roof starts where the cornice ends, at HALL_TOP + 0.03. After the quarter turn its length
  // covers the hall's depth of 0.62 and its span the width of 0.96, so the gable faces the front
  // and carries the rose window.
  gableRoof(site, [0, HALL_TOP + 0.03, 0.08], { length: 0.62, span: 0.96, height: 0.3 }, Math.PI / 2, {
    rows: fine ? 5 : 3,
    eaves: 0.07,
    verge: 0.08,
    tile: 0.14,
    seed: 9,
    wall: colorMix(stone, stoneLo, 0.1),
    frame: stoneLo,
  });
  addRoseWindow(site, [0, HALL_TOP + 0.17, 0.4], 0.085);
  doorPart(site, [0, FLOOR, 0.396], { width: 0.22, height: 0.3, gold: gilded });
  if (!fine) return;
  for (const side of SIDES) {
    stainedGlass(site, [0.34 * side, FLOOR + 0.1, 0.395], 0.15, 0.2);
    if (level === 1) continue;
    // These depths are the hall's back and front faces, 0.08 minus and plus 0.31, so from level 2
    // a pillar stands on each of the four corners. The cones begin at the pillar tops, 0.01 above
    // the foot of the roof.
    for (const z of [-0.23, 0.39]) {
      const height = HALL_TOP + 0.04 - FLOOR;
      const pillar = colorMix(stone, stoneLo, 0.1);
      cylinder(site, [0.5 * side, FLOOR, z], { radius: 0.06, height, segments: 8 }, pillar, {
        topRadius: 0.055,
      });
      cone(site, [0.5 * side, FLOOR + height, z], { radius: 0.08, height: 0.2, segments: 8 }, roof);
    }
  }
}

function addRoseWindow(site: FacilityBuildContext, [x, y, z]: Triple, radius: number): void {
  // Points run round the circle from the top, ten to a turn. Point 10 falls on point 0 again, so
  // the last wedge closes the ring without a special case.
  const rim = (wedge: number) =>
    point(x + Math.sin((wedge * TAU) / 10) * radius, y + Math.cos((wedge * TAU) / 10) * radius, z);
  site.mesh.detail(() => {
    // The quarter turn about x makes the cylinder's axis point forwards. The disc then reaches
    // from z - 0.02 to z - 0.005, which keeps it behind the glass, and its 1.25 times larger
    // radius shows as a stone border.
    const facing = new Matrix4().makeRotationX(Math.PI / 2).setPosition(x, y, z - 0.02);
    site.mesh.within(facing, () =>
      cylinder(site, [0, 0, 0], { radius: 1.25 * radius, height: 0.015, segments: 12 }, site.palette.stoneLo),
    );
    for (let wedge = 0; wedge < 10; wedge++) {
      // Five colours over ten wedges means that opposite wedges, such as 1 and 6, match.
      const tone = ROSE[wedge % ROSE.length];
      const [edge, core] = [shaded(tone, 1), shaded(tone, 1.1)];
      site.mesh.triF(
        { at: point(x, y, z), colour: core, glow: 1.2 },
        { at: rim(wedge), colour: edge, glow: 1.2 },
        { at: rim(wedge + 1), colour: edge, glow: 1.2 },
        point(0, 0, 1),
      );
    }
  });
}

/** Crooked storeys, each smaller and further to the right. Returns the spire's tip. */
function addTower(site: FacilityBuildContext): Triple {
  const { stone, stoneLo } = site.palette;
  // Levels 1 and 2 give two storeys, 3 and 4 give three, 5 and 6 four; the inner minimum stops it
  // there.
  const storeys = 1 + Math.min(3, Math.floor((site.level + 1) / 2));
  let x = 0;
  // The first storey begins a little below the hall's top, so its foot is buried in the hall's
  // roof.
  let y = HALL_TOP - 0.04;
  for (let storey = 0; storey < storeys; storey++) {
    const width = 0.56 - 0.05 * storey;
    // The sine swings the storeys to and fro while the second term adds a slow twist: the turns
    // come out near 0.09, 0.07, -0.02 and 0.29.
    const turn = 0.14 * Math.sin(2.3 * storey + 0.7) + 0.05 * storey;
    standing(site, [x, y, TOWER_Z], turn, () => addStorey(site, storey, width));
    // The sideways step itself grows, 0.04, 0.05, 0.06 and so on, which bends the tower instead of
    // tilting it evenly.
    x += 0.04 + 0.01 * storey;
    y += STOREY;
  }
  // The width of the topmost storey, worked out again so that the roof fits it. With four storeys
  // it is 0.56 - 0.15 = 0.41.
  const width = 0.56 - 0.05 * (storeys - 1);
  const rise = 0.6 + 0.06 * storeys;
  standing(site, [x, y, TOWER_Z], 0.05, () => {
    const wall = colorMix(stone, stoneLo, 0.1);
    gableRoof(site, [0, 0, 0], { length: 0.9 * width, span: width, height: 0.18 }, Math.PI / 2, {
      rows: 3,
      eaves: 0.06,
      verge: 0.06,
      tile: 0.12,
      seed: 3,
      wall,
    });
    coneRoof(site, [0, 0.04, 0], [0.58 * width, 0.58 * width, rise], 6, {
      rows: site.fine ? 7 : 4,
      sag: 1.35,
      curl: 0.2,
      lip: 0.07,
      tile: 0.13,
      seed: 6,
    });
  });
  // The 0.2 added to x follows the spire's curl, and 0.04 is the height at which the cone starts.
  // At level 1 the tip lies at about x = 0.29, y = 1.92.
  return [x + 0.2, y + 0.04 + rise, TOWER_Z];
}

function addStorey(site: FacilityBuildContext, storey: number, width: number): void {
  const { stone, stoneLo, gold } = site.palette;
  const plan = rectanglePlan(0, 0, width, 0.9 * width);
  const gilded = storey % 2 === 0;
  masonryWall(site, plan, 0, STOREY, { seed: 40 + storey });
  const cornice = gilded ? colorMix(stone, gold, 0.35) : colorMix(stone, stoneLo, 0.2);
  ledge(site, plan, { y: STOREY - 0.04, height: 0.05, reach: 0.045 }, cornice, gilded ? 0.1 : 0);
  // The next storey is narrower and shifted, so part of this top stays visible. The floor is
  // widened by 0.045, the cornice's reach, to close it right out to the edge.
  stoneFloor(site, widerPlan(plan, 0.045), STOREY + 0.008, stone);
  if (!site.fine) return;
  // Half of the storey's depth of 0.9 * width, plus a little so that the windows lie in front of
  // the stone.
  const front = 0.45 * width + 0.004;
  windowPart(site, [0, 0.1, front], 0, { width: 0.1, height: 0.1, glow: 1 });
  if (width <= 0.4) return;
  for (const side of SIDES)
    windowPart(site, [0.32 * width * side, 0.12, front], 0, { width: 0.055, height: 0.09, arched: false });
}

/** A slender round one at a back corner of the hall. */
function addTurret(site: FacilityBuildContext, side: number, top: number): void {
  roundTower(
    site,
    { x: 0.56 * side, z: -0.24, radius: 0.15, bottom: FLOOR, top },
    { windows: [top - 0.22], bands: [0.6], gold: true, roof: { height: 0.46, sag: 1.25 } },
  );
}

function addSpireTip(site: FacilityBuildContext, [x, y, z]: Triple): void {
  const { accent, gold } = site.palette;
  glowCrystal(site, [x, y - 0.03, z], 0.04, 0.17, accent, { glow: 1.7 });
  knob(site, [x, y - 0.02, z], 0.034, gold, { glow: 0.3 });
  site.anchors.push({ kind: 'spin', x, y: y + 0.05, z, r: 0.16, color: 0xd8a0ff });
}

function addBooks(site: FacilityBuildContext): void {
  // Two books float from level 3 and two more from level 5. Only the first one gets a spin anchor,
  // whose position repeats the book's and must move with it.
  if (site.level < 3) return;
  floatingBook(site, [-0.72, FLOOR + 0.95, 0.15], 0.5, 0x8a2e3e);
  floatingBook(site, [0.78, FLOOR + 1.15, -0.1], -0.6, 0x2e5a8a);
  site.anchors.push({ kind: 'spin', x: -0.72, y: FLOOR + 1, z: 0.15, r: 0.15, color: 0xffe0a0 });
  if (site.level < 5) return;
  floatingBook(site, [0.8, FLOOR + 1.55, -0.2], 0.9, 0x2e8a5a);
  floatingBook(site, [-0.5, FLOOR + 1.5, -0.35], -0.4, 0x7a3a9a);
}

function addArch(site: FacilityBuildContext): void {
  const { stone, stoneLo } = site.palette;
  // A half sine wave: the arch leaves the tower at x = -0.1, y = 0.64, peaks at 0.82 halfway and
  // is back at 0.64 at x = -0.44.
  const at = (share: number): Triple => [
    -0.1 - 0.34 * share,
    FLOOR + 0.5 + 0.18 * Math.sin(Math.PI * share),
    -0.2,
  ];
  // Five pieces cover the shares from 0 to 1. The sixth goes on to 1.2, down to about y = 0.53 and
  // x = -0.51, where it ends inside the left turret that appears at the same level.
  for (let piece = 0; piece < 6; piece++)
    beam(site, at(piece / 5), at(piece / 5 + 0.2), [0.05, 0.06], colorMix(stone, stoneLo, 0.25));
}

function addReadingCorner(site: FacilityBuildContext): void {
  const { wood, woodLo } = site.palette;
  site.mesh.detail(() => {
    box(site, [0.78, FLOOR - 0.06, 0.4], [0.34, 0.5, 0.14], colorMix(wood, woodLo, 0.3), { bevel: 0.01 });
    for (let row = 0; row < 3; row++) {
      const shelf = FLOOR + 0.15 * row - 0.03;
      box(site, [0.78, shelf, 0.474], [0.3, 0.132, 0.01], shaded(woodLo, 0.6));
      for (let book = 0; book < 7; book++) {
        const height = 0.1 + 0.03 * solidHash(book, row, 2);
        // Seven books are centred on the case: book 3 is in the middle and the outer ones are
        // 0.123 away. A step of 0.041 for a width of 0.036 leaves thin gaps.
        const x = 0.78 + (book - 3) * 0.041;
        box(site, [x, shelf, 0.482], [0.036, height, 0.03], coverOf(book, row));
      }
    }
  });
  site.mesh.detail(() => {
    for (let book = 0; book < 4; book++)
      box(site, [-0.7, FLOOR - 0.07 + 0.035 * book, 0.55], [0.15, 0.033, 0.11], COVERS[book], {
        turn: 0.2 * book,
      });
  });
  for (const side of SIDES) lampPost(site, [0.46 * side, FLOOR, 0.52], 0.4, { glow: 1.4 });
  crate(site, [-0.84, 0, 0.3], 0.12, 0.2);
}

function coverOf(book: number, row: number): Tone {
  // Works as long as the hash stays below 1; a value of 1 would index past the list. The 11
  // separates this draw from the one for the book's height, so colour and height are not linked.
  return COVERS[Math.floor(solidHash(book, row, 11) * COVERS.length)];
}

function addCrystals(site: FacilityBuildContext): void {
  for (let index = 0; index < 4; index++) {
    const at: Triple = [-0.9 + 0.12 * index, 0, 0.78 + 0.05 * (index % 2)];
    const height = 0.18 + 0.05 * (index % 3);
    // The lean goes from 0.18 through 0.06 and -0.06 to -0.18, so the row fans out evenly around
    // its middle.
    glowCrystal(site, at, 0.04, height, site.palette.glass, { glow: 1.3, left: (1.5 - index) * 0.12 });
  }
}
