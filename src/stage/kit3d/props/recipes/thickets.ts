// Thickets, the bushes of an arena: a small scene for each theme, in one form for even variants and one for odd.
import { CircleGeometry, type Vector3 } from 'three';
import { TAU, times } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import { shaded } from '../../geometry/colors';
import type { Colourer } from '../mesh/mesh-builder';
import { around, placed, point, UPRIGHT } from '../mesh/space';
import { barkColour, flatColour } from '../paint/plants';
import { ruinArchPiece } from './arch';
import { addBall, type PropBuildContext, scatter, standAt } from './context';
import { blossoms, frondRing, grassRing, growBranch, type Lobe, leafShell } from './foliage';
import { hangingIvy, ivyStrands } from './ivy';
import { mushroomCluster } from './mushrooms';
import { ruinColumnPiece, ruinWallPiece, stoneBlock } from './ruins';
import { addRock, crystalSpikes, scatterPebbles, shardCluster } from './stones';
import { agaveRosette, cactusProp, coralCluster } from './succulents';
import { bushProp } from './trees';
import { thornLogPile } from './wood';

/**
 * The recipe table below takes its functions before their place in the file, which works because
 * function declarations are hoisted. Turning a scene into a const arrow would make the table fail
 * while the module loads.
 */
type Scene = (context: PropBuildContext, even: boolean) => void;

/** Every other theme grows meadow scrub. */
const THICKET_RECIPES: Record<string, Scene> = {
  frost: frostHedge,
  ember: embers,
  cinder: embers,
  hollow: fungusPatch,
  void: fungusPatch,
  desert: desertScrub,
  canyon: desertScrub,
  bramble: thornPile,
  ruin: overgrownRuin,
  storm: chargedRocks,
  reef: reefPatch,
  oasis: oasisScrub,
};
/**
 * Radius of the ember disc and also the divisor in its colourer, so the fade still ends at the rim
 * when the bed is resized.
 */
const EMBER_BED = 0.3;

/**
 * Picks a scene by palette id, and meadowScrub steps in when the lookup gives null or undefined.
 * Variants 0, 2 and 4 pass true for even; 1, 3 and 5 pass false.
 */
export function thicket(context: PropBuildContext): void {
  (own(THICKET_RECIPES, context.palette.id) ?? meadowScrub)(context, context.variant % 2 === 0);
}

function groundShade({ builder, palette }: PropBuildContext, radius: number): void {
  const paint = flatColour(shaded(palette.leafLo, 0.35), 0, 0);
  // The 0.004 lift keeps the disc from being coplanar with a floor at y = 0, where the two
  // surfaces would flicker.
  builder.add(disc(radius, 18), placed([0, 0.004, 0]), paint, { flat: true });
}

function fungusPatch(context: PropBuildContext, even: boolean): void {
  if (even) {
    groundShade(context, 0.36);
    frondRing(context, { count: 13, radius: 1, length: 0.78, width: 0.17, pitch: 0.55 });
    mushroomCluster(context, { n: 5, v: 0, rMax: 0.2, scale: 0.85 });
    addRock(context, { sx: 1.1, sy: 0.6, cuts: 4, size: 0.16, detail: 2, x: 0.3, z: 0.28 });
  } else {
    // Grass is off because both forms share the grassRing below; bushProp's default would add a
    // second ring. The tall factor stretches leafy bushes and has no effect on a dead palette,
    // where bushProp builds bare stems.
    bushProp(context, { v: 2, scale: 0.8, grass: false, tall: 1.4 });
    mushroomCluster(context, { n: 6, v: 2, rMin: 0.3, rMax: 0.46, scale: 0.65 });
  }
  grassRing(context, 16, [0.4, 0.6], [0.05, 0.14]);
}

function embers(context: PropBuildContext, even: boolean): void {
  (even ? firePit : rockPile)(context);
  rimPebbles(context, 7);
}

function thornPile(context: PropBuildContext, even: boolean): void {
  // Layouts 0 and 2 are the two piles that get three vines. The 0.9 scale is given to the pile
  // alone, so the grass ring outside the callback keeps its own 0.4 to 0.6 measure.
  standAt(context, { scale: 0.9 }, () => thornLogPile(context, even ? 0 : 2));
  grassRing(context, 14, [0.4, 0.6], [0.06, 0.16]);
}

function overgrownRuin(context: PropBuildContext, even: boolean): void {
  const { rng } = context;
  if (even) {
    ruinArchPiece(context, 1, { scale: 0.62, z: -0.2 });
    ruinWallPiece(context, { len: 0.5, courses: 2, cols: 2, x: 0.3, z: 0.12, yaw: -0.4 });
    stoneBlock(context, [0.34, 0.14, 0.28], placed(point(-0.22, 0.07, 0.15), [0, 0.15, 0]));
    // Stands on the block before it: that one is 0.14 high and centred at 0.07, so its top is at
    // 0.14, and this one's underside is 0.2 - 0.12 / 2 = 0.14. Change either height and the centre
    // must follow.
    stoneBlock(context, [0.26, 0.12, 0.22], placed(point(-0.2, 0.2, 0.15), [0, 0.3, 0.05]), 1.05);
    stoneBlock(context, [0.3, 0.1, 0.24], placed(point(0.22, 0.05, 0.2), [0.1, -0.3, 0.2]), 0.95);
    // The strands hang at z 0.3, just in front of the stacked blocks, whose front face is near
    // 0.15 + 0.14 = 0.29, and start at 0.3, a little over the stack's top at 0.26.
    ivyStrands(
      context,
      hangingIvy(context, { x0: -0.35, x1: -0.1, yTop: 0.3, yMin: 0.05, z: 0.3, count: 3 }),
    );
  } else {
    times(3, (k) => {
      // Builds three steps. Each block is 0.13 high, so centres at 0.065, 0.195 and 0.325 stack
      // without gaps. Depth shrinks by 0.1 a step while the centre moves back 0.05, so before
      // jitter the backs line up at z -0.25 and the fronts recede from 0.25 to 0.15 to 0.05.
      const at = point(rng.off(0.03), 0.065 + 0.13 * k, -0.05 * k);
      const placement = placed(at, [rng.off(0.03), rng.off(0.12), rng.off(0.02)]);
      stoneBlock(context, [0.8 - 0.2 * k, 0.13, 0.5 - 0.1 * k], placement, rng.r(0.9, 1.1));
    });
    ruinColumnPiece(context, { x: 0.28, z: 0.12, h: 0.55, r: 0.08, broken: true });
    bushProp(context, { v: 1, x: -0.32, z: 0.18, scale: 0.5, grass: false });
  }
  grassRing(context, 14, [0.4, 0.62], [0.06, 0.16]);
  // Each pass makes a fresh tuft, so the leaves spread round the ruin; the 0.2 keeps them out of
  // the very middle.
  scatter(context, 8, () => leafShell(context, tuft(context, 0.2, 0.05), 2, 0.06, 1));
}

function desertScrub(context: PropBuildContext, even: boolean): void {
  if (even) {
    addRock(context, { sx: 1.2, sy: 0.9, cuts: 5, size: 0.34, detail: 4, x: -0.12, z: -0.05 });
    addRock(context, { sx: 1.1, sy: 0.7, cuts: 4, size: 0.24, detail: 3, x: 0.3, z: 0.14 });
    addRock(context, { sx: 1, sy: 0.6, cuts: 4, size: 0.2, detail: 3, x: -0.25, z: 0.3 });
    cactusProp(context, { v: 1, x: 0.05, z: 0.2, scale: 0.62 });
    cactusProp(context, { v: 1, x: -0.38, z: -0.22, scale: 0.46 });
    agaveRosette(context, { x: 0.3, z: -0.2, scale: 0.7 });
  } else {
    bushProp(context, { v: 2, scale: 0.9, grass: false, tall: 1.5 });
    addRock(context, { sx: 1.1, sy: 0.7, cuts: 4, size: 0.26, detail: 3, x: -0.3, z: 0.22 });
    agaveRosette(context, { x: 0.3, z: 0.25, scale: 0.65 });
    cactusProp(context, { v: 1, x: 0.34, z: -0.2, scale: 0.5 });
  }
  grassRing(context, 12, [0.32, 0.6], [0.08, 0.2]);
  rimPebbles(context);
}

/**
 * The odd form is roughly the even one mirrored in x: the bush goes from -0.12 to 0.1 and the rock
 * from 0.3 to -0.3. The rock stays across from the bush, so move them together.
 */
function oasisScrub(context: PropBuildContext, even: boolean): void {
  if (even) {
    bushProp(context, { v: 2, scale: 0.75, grass: false, tall: 1.1, x: -0.12, z: -0.12 });
    agaveRosette(context, { x: 0.2, z: 0.12, spike: true });
    agaveRosette(context, { x: -0.3, z: 0.28, scale: 0.75 });
    addRock(context, { sx: 1.1, sy: 0.6, cuts: 4, size: 0.2, detail: 3, x: 0.3, z: -0.24 });
  } else {
    bushProp(context, { v: 1, scale: 0.85, grass: false, x: 0.1, z: -0.1 });
    agaveRosette(context, { x: -0.22, z: 0.16, spike: true });
    agaveRosette(context, { x: 0.32, z: 0.28, scale: 0.75 });
    addRock(context, { sx: 1.2, sy: 0.55, cuts: 4, size: 0.22, detail: 3, x: -0.3, z: -0.22 });
  }
  rimPebbles(context);
}

function frostHedge(context: PropBuildContext, even: boolean): void {
  if (even) {
    bushProp(context, { v: 2, scale: 1.1, grass: false, tall: 1.5 });
    shardCluster(context, { n: 3, hs: 0.9, x: 0.3, z: 0.24, scale: 0.55, base: false });
    shardCluster(context, { n: 2, hs: 0.8, x: -0.34, z: -0.12, scale: 0.45, base: false });
  } else {
    addRock(context, { sx: 1.2, sy: 0.6, cuts: 5, size: 0.4, detail: 4 });
    shardCluster(context, { n: 5, hs: 1, scale: 0.7, base: false });
    bushProp(context, { v: 1, x: -0.3, z: 0.25, scale: 0.55, grass: false });
  }
  grassRing(context, 12, [0.4, 0.62], [0.05, 0.12]);
}

/**
 * Leaves out the even flag, which TypeScript allows for a Scene, so both forms share this layout
 * and differ through their random draws.
 */
function chargedRocks(context: PropBuildContext): void {
  const { rng } = context;
  times(4, (k) => {
    // One rock per quarter turn. With a draw between 0 and 1 radian the angle stays inside its
    // 1.57 radian quarter, so the rocks keep their order round the ring.
    const { x, z } = around((k / 4) * TAU + rng(), rng.r(0.15, 0.32));
    addRock(context, {
      sx: 1.1,
      sy: rng.r(0.6, 0.9),
      cuts: 4,
      size: rng.r(0.2, 0.3),
      detail: 3,
      x,
      z: 0.85 * z,
    });
  });
  shardCluster(context, { n: 4, hs: 1, scale: 0.65, base: false });
  crystalSpikes(context, { n: 3, hs: 0.5, spread: 1.4, scale: 0.7, x: 0.1, z: 0.1 });
  rimPebbles(context);
}

function reefPatch(context: PropBuildContext, even: boolean): void {
  addRock(context, { sx: 1.2, sy: 0.55, cuts: 4, size: 0.4, detail: 3, x: -0.1 });
  addRock(context, { sx: 1, sy: 0.6, cuts: 4, size: 0.25, detail: 3, x: 0.3, z: 0.2 });
  // The forms differ in these two counts alone: 6 and 3 for even, 8 and 5 for odd.
  coralCluster(context, { scale: 0.9, ...(even ? { n: 6, kelp: 3 } : { n: 8, kelp: 5 }) });
  rimPebbles(context);
}

function meadowScrub(context: PropBuildContext, even: boolean): void {
  if (even) {
    // This bush keeps bushProp's default grass, which is why the scene has no grassRing of its
    // own.
    bushProp(context, { v: 0, scale: 1.2, tall: 1.2 });
    addRock(context, { sx: 1.1, sy: 0.7, cuts: 4, size: 0.24, detail: 3, x: 0.38, z: 0.18 });
  } else {
    bushProp(context, { v: 2, scale: 1.05, tall: 1.5 });
    // Grass is off here because the larger bush already brings a ring.
    bushProp(context, { v: 1, x: -0.34, z: 0.2, scale: 0.55, grass: false });
    addRock(context, { sx: 1.2, sy: 0.6, cuts: 4, size: 0.2, detail: 3, x: 0.34, z: -0.12 });
  }
  if (context.palette.bigLeaf)
    frondRing(context, { count: 8, radius: 1, length: 0.45, width: 0.12, pitch: 0.9 });
  scatter(context, 6, () => blossoms(context, tuft(context, 0.3, 0.08), 1, 'flower', 0.9));
}

function firePit(context: PropBuildContext): void {
  const { builder, palette, rng } = context;
  times(8, (k) => {
    // Eight stones stand 0.785 radians apart, so a jitter of 0.15 can't make neighbours swap
    // places. Their z is squashed by 0.9 below, the same factor as the ember bed's.
    const { x, z } = around((k / 8) * TAU + rng.off(0.15), rng.r(0.3, 0.38));
    const shape = { sx: rng.r(1, 1.3), sy: rng.r(0.6, 0.95), sz: rng.r(0.9, 1.1), cuts: rng.i(3, 5) };
    addRock(context, {
      ...shape,
      size: rng.r(0.15, 0.22),
      detail: 3,
      x,
      y: -0.01,
      z: 0.9 * z,
      ry: rng.angle(),
    });
  });
  const bed: Colourer = ({ p }, colour) => {
    // Runs from 0 at the centre to 1 at the rim. At half way the cover share is 0.9 - 0.55 = 0.35
    // and the returned value 0.8 - 0.5 = 0.3. Both would be negative at the rim, so Math.max stops
    // them at 0.
    const out = Math.hypot(p.x, p.z) / EMBER_BED;
    colour.lerpColors(palette.stoneLo, palette.cover, Math.max(0, 0.9 - 1.1 * out));
    return Math.max(0, 0.8 - out);
  };
  builder.add(disc(EMBER_BED, 14), placed([0, 0.01, 0], UPRIGHT, [1, 1, 0.9]), bed);
  const atTip = (at: Vector3) =>
    addBall(context, { at, size: rng.r(0.02, 0.03), paint: flatColour(palette.cover, 1, 0), sway: 0.6 });
  const stick = { n: 2, spread: 0.9, up: 0.1, decay: 0.7, segs: 4, sides: 4, sway: 0.8 };
  times(4, () => {
    const angle = rng.angle();
    // The negative radius turns the stick back towards the middle. The parts -0.6 and 0.8 already
    // make a unit vector, so it needs no normalize. A straight run of 0.4 goes 0.24 inwards and
    // 0.32 up, ending 0.06 from the axis.
    const inward = { start: around(angle, 0.3, 0.05), direction: around(angle, -0.6, 0.8) };
    const branch = { ...inward, length: rng.r(0.3, 0.42), radius: 0.022, depth: 1 };
    growBranch(context, branch, { ...stick, paint: barkColour(palette, 5), atTip });
  });
}

function rockPile(context: PropBuildContext): void {
  const { rng } = context;
  addRock(context, { sx: 1.2, sy: 0.85, cuts: 5, size: 0.38, detail: 4 });
  times(6, (k) => {
    const { x, z } = around((k / 6) * TAU + rng(), rng.r(0.3, 0.42));
    const shape = { sx: rng.r(0.9, 1.3), sy: rng.r(0.55, 0.9), cuts: rng.i(3, 5), size: rng.r(0.16, 0.26) };
    // The slight negative y sinks the outer rocks so their undersides don't show.
    addRock(context, { ...shape, detail: 3, x, y: -0.015, z: 0.85 * z });
  });
  bushProp(context, { v: 0, scale: 0.8, x: 0.02, z: -0.04, grass: false });
}

function rimPebbles(context: PropBuildContext, count = 6): void {
  scatterPebbles(context, count, [0.4, 0.65], [0.03, 0.06]);
}

/** An unseen little lobe near the ground, for leaves or a flower to sit on. */
function tuft({ rd }: PropBuildContext, nearest: number, y: number): Lobe {
  // Draws from rd, not from the rng that shapes the rocks and steps. The distance runs from
  // nearest to 0.5, so nearest should stay below 0.5; the callers pass 0.2 and 0.3.
  return { centre: around(rd.angle(), rd.r(nearest, 0.5), y), radii: point(0.05, 0.05, 0.05) };
}

function disc(radius: number, segments: number): CircleGeometry {
  // CircleGeometry faces +z, and a quarter turn back about x makes it face up. The opposite sign
  // would turn its front to the ground.
  return new CircleGeometry(radius, segments).rotateX(-Math.PI / 2);
}
