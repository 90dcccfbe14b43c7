// Trees of harsh places: burnt, bent by the wind, twisted, or grown of crystal.
import { type BufferGeometry, type Color, SphereGeometry, type Vector3 } from 'three';
import { clamp01, lerp, TAU, times } from '../../../../../game/core/numbers';
import { deform } from '../../../../kit3d/geometry';
import { curveTube, widen } from '../../../../kit3d/props/mesh/shapes';
import {
  catmullCurve,
  moved,
  placed,
  point,
  type Triple,
  UPRIGHT,
  unit,
} from '../../../../kit3d/props/mesh/space';
import { accentAt, blend, crystalOf, type PieceContext, plain, tone, upward, WHITE } from './context';
import { crystalShard } from './crystals';
import { bark, branch, emberBark, foliage, gem, onCircle, roots, shift, trunk } from './growth';
import { growLimb, type Limb } from './limbs';

const VOID_LEAF = tone(0x4a1c9a);

/**
 * Four limbs start just below the trunk's top, at heights from 0.88 to about 1.0 of 1.1, so their
 * feet are hidden in the wood. growLimb gets its shapes from ASH_GROWTH, which draws each limb,
 * forks it and dresses its tips. That constant stands further down, which works because it is read
 * when a tree is built, not when the module loads.
 */
function ashTree(context: PieceContext): void {
  const { rng, theme } = context;
  const height = 1.1;
  trunk(context, {
    points: [
      [0, 0, 0],
      [0.06, 0.45 * height, 0.04],
      [-0.04, height, 0],
    ],
    radius: [0.22, 0.1],
    flare: 0.9,
    sides: 6,
    paint: theme === 'ember' ? emberBark(context) : bark(context),
  });
  roots(context, 5, 0.08, 0.6);
  // The limbs stand a quarter turn apart, about 1.57, and the random part adds at most 0.6, so two
  // neighbours keep a gap of at least 0.97.
  times(4, (index) => {
    growLimb(context, ASH_GROWTH, {
      base: point(0, height * (0.8 + (0.15 * index) / 4), 0),
      angle: (index / 4) * TAU + rng() * 0.6,
      tilt: 0.55 + rng() * 0.5,
      length: 0.75 + rng() * 0.35,
      radius: 0.07,
      depth: 0,
    });
  });
}

const FLAME_HEART = tone(0xffd860);

/** A drop that ends in a point. */
function flame(radius: number): BufferGeometry {
  // The lower half has a rise of 0 and stays round. At the top rise is 1, which leaves a quarter
  // of the width and 2.1 times the height, so a radius of 0.12 gives a point 0.252 above the
  // centre. The rise is read before y changes, since both steps depend on it.
  const drop = deform(new SphereGeometry(radius, 7, 6), (vertex) => {
    const rise = Math.max(0, vertex.y / radius);
    widen(vertex, 1 - 0.75 * rise);
    vertex.y *= 1 + 1.1 * rise;
  });
  // The sphere's own normals no longer fit the stretched points.
  drop.computeVertexNormals();
  return drop;
}

const ASH_GROWTH = {
  addLimb(context: PieceContext, limb: Limb, place: Parameters<typeof context.builder.add>[1]): void {
    // The thin end has 0.35 of the limb's radius and a fork has 0.5 of it, so a fork covers the
    // end it grows from. For a radius of 0.07 that is 0.0245 against 0.035.
    const shape = branch(0.35 * limb.radius, limb.radius, limb.length);
    context.builder.add(shape, place, bark(context), { sway: 0.35 + 0.2 * limb.depth });
  },
  fork({ rng }: PieceContext, limb: Limb): Omit<Limb, 'base' | 'depth'>[] {
    // One child goes to each side, 0.7 to 1.4 away from the parent's angle, with at most 0.77 of
    // its length. The base and depth are left out of the result, so the caller has to supply them.
    return [-1, 1].map((side) => ({
      angle: limb.angle + side * (0.7 + rng() * 0.7),
      tilt: limb.tilt * (0.8 + rng() * 0.5),
      length: limb.length * (0.62 + rng() * 0.15),
      radius: 0.5 * limb.radius,
    }));
  },
  addTip(context: PieceContext, { x, y, z }: Vector3): void {
    const { builder, palette, theme } = context;
    if (theme !== 'ember') {
      // The same number as the height in ashTree. The range of the leaves, 0.55 to 2.64, is
      // measured from it, so the two should change together.
      const height = 1.1;
      foliage(context, {
        at: [x, y, z],
        size: [0.32, 0.2, 0.32],
        low: 0.5 * height,
        high: 2.4 * height,
        lumps: 0.22,
        detail: 1,
      });
      return;
    }
    builder.add(
      flame(0.12),
      placed([x, y, z]),
      ({ p }, colour) => {
        // The colour starts at the flame's centre and is fully the accent 0.2 above it, just short
        // of the point at 0.252. Below the centre the clamp holds the yellow heart.
        blend(colour, FLAME_HEART, accentAt(palette, 0), clamp01(5 * (p.y - y)));
        return 0.5;
      },
      { sway: 0.8 },
    );
  },
};

/** Its crown streams away from the wind. */
function windTree(context: PieceContext): void {
  const { builder, rng } = context;
  // The foot stands to one side because the tree reaches far the other way: the trunk ends at x
  // 0.4 and the last clump of the row is at 1.45.
  const [height, foot] = [1.35, -0.45];
  trunk(context, {
    points: [
      [foot, 0, 0],
      [foot + 0.08, 0.45 * height, 0],
      [foot + 0.4, 0.82 * height, 0.02],
      [foot + 0.85, 1.08 * height, 0],
    ],
    radius: [0.15, 0.075],
    flare: 0.4,
  });
  // The roots take no place of their own and grow around the origin, so the origin is moved to the
  // foot for them.
  builder.within(placed([foot, 0, 0]), () => roots(context, 4, 0.07, 0.5));
  const side = placed([foot + 0.1, 0.7 * height, 0], [0, 0, 1.15]);
  builder.add(branch(0.025, 0.055, 0.7), side, bark(context), { sway: 0.3 });
  const clumps = { low: 0.8 * height, high: 1.6 * height, sway: 1.4 };
  // The clumps form a row that shrinks downwind, from 0.5 wide to 0.3. Their step of 0.22 is less
  // than the smallest width, so the row stays closed.
  times(6, (index) => {
    const share = index / 5;
    const y = 1.08 * height - 0.12 * share + 0.1 * Math.sin(1.7 * index);
    foliage(context, {
      at: [foot + 0.8 + 0.22 * index, y, (rng() - 0.5) * 0.45],
      size: [0.5 - 0.2 * share, 0.3 - 0.07 * share, 0.36 - 0.1 * share],
      ...clumps,
      lumps: 0.22,
    });
  });
  foliage(context, {
    at: [foot + 0.95, 1.28 * height, 0],
    size: [0.45, 0.26, 0.34],
    ...clumps,
    lumps: 0.2,
    detail: 1,
  });
}

function twistTree(context: PieceContext): void {
  const { builder, rng, palette } = context;
  const height = 1.75;
  // Seven points with a divisor of 6 make the last share exactly 1. The trunk winds 5.2 radians,
  // about five sixths of a turn, while its distance from the axis grows from 0.068 to 0.238. The
  // foot thus stays near the middle, where the roots are.
  const spiral = Array.from({ length: 7 }, (_, index): Triple => {
    const share = index / 6;
    return onCircle(5.2 * share, 0.17 * (0.4 + share), height * share);
  });
  trunk(context, { points: spiral, radius: [0.2, 0.075], flare: 0.9 });
  roots(context, 5, 0.08, 0.6);
  // The spiral ends 0.238 away from the axis, so the arms and the crown take their place from its
  // last point and not from the centre.
  const top = point(...spiral[spiral.length - 1]);
  times(4, (index) => {
    const angle = (index / 4) * TAU + rng() * 0.5;
    const reach = 0.7 + rng() * 0.3;
    twistArm(context, top, point(...onCircle(angle, reach, 0.85 * height + 0.12 + rng() * 0.2)));
  });
  const clumps = { low: 0.5 * height, high: 2.2, tint: VOID_LEAF };
  foliage(context, { at: [top.x, 2.05, top.z], size: [0.7, 0.34, 0.7], ...clumps });
  // The gems hang free in the air around the tree, 0.45 to 0.95 from its axis and 0.7 to 2.0 high.
  times(5, () => {
    const angle = rng.angle();
    const at = onCircle(angle, 0.45 + rng() * 0.5, 0.7 + rng() * 1.3);
    builder.add(gem(0.05), placed(at, UPRIGHT, [1, 1.5, 1]), plain(accentAt(palette, 2), 1), {
      flat: true,
      sway: 2,
    });
  });
}

/** Bears a clump of leaves, with a glowing fruit on a thread beneath. */
function twistArm(context: PieceContext, top: Vector3, end: Vector3): void {
  const { builder, palette } = context;
  // lerp changes the vector it is called on, so it works on a clone: the four arms and the crown
  // all share top. The middle is lifted by 0.22 to make the arm arch, and the arm starts 0.2 below
  // the top to hide its joint in the trunk.
  const middle = point(...shift(top.clone().lerp(end, 0.5), 0, 0.22, 0));
  const bend = catmullCurve([point(...shift(top, 0, -0.2, 0)), middle, end]);
  const { geo } = curveTube(bend, 3, 5, (along) => 0.06 - 0.03 * along);
  builder.add(geo, undefined, bark(context), { sway: 0.3 });
  foliage(context, {
    at: shift(end, 0, 0, 0),
    size: [0.55, 0.26, 0.55],
    low: 0.9,
    high: 2.2,
    sway: 0.9,
    lumps: 0.2,
    tint: VOID_LEAF,
  });
  // The accent belongs to the palette, so it is cloned before it is darkened.
  const thread = plain(accentAt(palette, 0).clone().multiplyScalar(0.5), 0.2);
  // The thread is centred 0.3 below the arm's end and is 0.5 long, so it reaches down to 0.55. The
  // fruit's top is at 0.48, and the thread ends inside it.
  builder.add(branch(0.006, 0.006, 0.5, 3), placed([end.x, end.y - 0.3, end.z]), thread, { sway: 1 });
  builder.add(
    new SphereGeometry(0.1, 8, 5),
    placed([end.x, end.y - 0.6, end.z], UPRIGHT, [1, 1.2, 1]),
    ({ n }, colour) => {
      blend(colour, accentAt(palette, 1), WHITE, 0.35 * upward(n));
      return 1;
    },
    { sway: 1.2 },
  );
}

/**
 * These lengths hold before size enlarges the whole tree: a top of 1.3 ends up at about 1.75. The
 * top is the height of the tallest tip, not of the trunk.
 */
const CRYSTAL_TREE = { size: 1.35, height: 0.62, shards: [5, 7] as const, top: 1.3 };

/** A curved trunk that bears shards for a crown, the tallest in their middle. */
function crystalTree(context: PieceContext): void {
  const { builder, rng, theme } = context;
  const { size, height, shards, top } = CRYSTAL_TREE;
  const colours = crystalOf(theme);
  builder.within(placed([0, 0, 0], UPRIGHT, size), () => {
    // The trunk bows out by 0.12 to 0.2 at just under half its height and comes back to the axis
    // at its top, so the crown can sit there whatever the bend.
    const bend = point(...onCircle(rng.angle(), 0.12 + rng() * 0.08));
    trunk(context, {
      points: [
        [0, 0, 0],
        [bend.x, 0.45 * height, bend.z],
        [0.4 * bend.x, 0.85 * height, 0.4 * bend.z],
        [0, height, 0],
      ],
      radius: [0.13, 0.08],
      flare: 0.8,
      paint: crystalBark(context, colours[1], height),
    });
    roots(context, 5, 0.06, 0.42);
    // The crown starts 0.08 inside the trunk, which hides the feet of the shards.
    const crown = point(0, height - 0.08, 0);
    crystalShard(context, crown, unit(0.05, 1, 0.04), { length: top - crown.y, radius: 0.14, colours });
    // The middle shard is already drawn and counts as one of the number, so a draw of 6 leaves 5
    // to go around it. Those are at most 0.66 long against its 0.76.
    const around = rng.i(...shards) - 1;
    times(around, (index) => {
      const angle = (index / around) * TAU + rng() * 0.5;
      const tilt = lerp(0.55, 0.95, rng());
      // The tilt is measured from straight up, so 0 would be upright. The range of 0.55 to 0.95
      // spreads the shards without laying them flat.
      const direction = unit(
        Math.cos(angle) * Math.sin(tilt),
        Math.cos(tilt),
        Math.sin(angle) * Math.sin(tilt),
      );
      const length = 0.46 + rng() * 0.2;
      crystalShard(context, moved(crown, direction, 0.02), direction, {
        length,
        radius: 0.1 + rng() * 0.03,
        colours,
      });
    });
  });
}

/** The crystal's colour seeps down into the wood. */
function crystalBark(context: PieceContext, seep: Color, height: number) {
  const wood = bark(context, 0, height);
  return (at: Parameters<typeof wood>[0], colour: Color) => {
    // The wood has to come first, since it sets the colour that the seep is mixed into. The number
    // it returns is dropped in favour of the one below.
    wood(at, colour);
    // Below 0.35 of the height nothing seeps. At the top the share is 0.65, which mixes in 0.39 of
    // the crystal's colour and returns 0.325.
    const share = clamp01(at.p.y / height - 0.35);
    colour.lerp(seep, 0.6 * share);
    return 0.5 * share;
  };
}

export const STRANGE_TREES = { ashTree, windTree, twistTree, crystalTree };
