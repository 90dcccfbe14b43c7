// Models of what grows. Each takes its chance from the sprite's own random stream.

import { lerp, TAU } from '../../../src/game/core/numbers';
import { scale, UP, unit } from '../../kit/vector';
import { BARK, BLOOMS, BONE, CACTUS, LEAVES, LOG_BARK, WOOD } from './materials';
import { ball, heading, type Material, oval, plus, prism, type Solid, stalk, type Vector } from './solids';

/**
 * Expected to give numbers from 0 up to but not including 1, as Math.random does.
 */
export type Random = () => number;
/**
 * The same stream gives the same sprite as long as the draws come in the same order. An added or
 * moved call of random changes what follows it.
 */
export type Model = (random: Random) => Solid[];

/**
 * In radians, about 137.5 degrees. Turning by it at each step keeps later directions from lining
 * up with earlier ones.
 */
const GOLDEN_ANGLE = 2.39996;

/**
 * Flattens one level, so make may return a single solid or a list. It runs in the order of the
 * index, which fixes the order of random draws.
 */
export function several(count: number, make: (index: number) => Solid | Solid[]): Solid[] {
  return Array.from({ length: count }, (_, index) => make(index)).flat();
}

export function together(...models: Model[]): Model {
  return (random) => models.flatMap((model) => model(random));
}

/** Evenly spread directions over the upper part of a ball, the first one straight up. */
function overDome(index: number, count: number, lowest: number, turn: number): Vector {
  // Equal steps in height cover equal areas of a ball, hence the lerp over height and the asin to
  // get an angle. The half step stays clear of both ends: 8 directions down to 0.45 have heights
  // from 0.966 to 0.484.
  return heading(index * GOLDEN_ANGLE + turn, Math.asin(lerp(1, lowest, (index + 0.5) / count)));
}

interface Leaf {
  from: Vector;
  direction: Vector;
  length: number;
  width: number;
  material: Material;
  /**
   * The share of its length by which the tip sinks.
   */
  droop?: number;
  /**
   * Added to the light level when the solid is shaded, so a negative number darkens.
   */
  lift?: number;
}

function leaf({ from, direction, length, width, material, droop = 0.25, lift = 0 }: Leaf): Solid[] {
  // Only the tip sinks, while the bow at 0.6 of the length stays on the straight line, so the leaf
  // bends in its outer part. A length of 0.2 with a droop of 0.25 lowers the tip by 0.05.
  const tip = plus(plus(from, direction, length), UP, -droop * length);
  const bow = plus(from, direction, length * 0.6);
  // The width starts at about 0.54 of its full value, is greatest a third of the way along and
  // ends at zero in a point.
  return stalk(
    [from, bow, tip],
    (share) => width * Math.sin(Math.PI * (0.12 + 0.88 * share) ** 0.8),
    material,
    0.3,
    lift,
  );
}

function blossom(at: Vector, facing: Vector, size: number, petals: Material): Solid[] {
  const petal = (index: number) => {
    const level = heading((index / 5) * TAU);
    // Takes away the part of the level direction that runs along facing, which lays the petal in
    // the plane of the flower. This needs facing to have length 1. The y term is left out because
    // level has no height.
    const along = unit(plus(level, facing, -(level[0] * facing[0] + level[2] * facing[2])));
    return oval(plus(at, along, size * 0.62), [size * 0.55, size * 0.42, size * 0.2], petals, {
      along,
      lift: 0.15,
    });
  };
  return [
    ...several(5, petal),
    ball(
      plus(at, facing, size * 0.1),
      size * 0.3,
      petals === BLOOMS.yellow ? BLOOMS.coral : BLOOMS.yellow,
      0.2,
    ),
  ];
}

export interface BushStyle {
  leaves: Material;
  /** Round leaves make soft clouds, pointed ones a shaggy shrub. */
  foliage?: 'round' | 'pointed';
  flowers?: Material;
  berries?: Material;
  twigs?: Material;
}

/** A mound of clumps, each dressed in leaves. */
export function bush(style: BushStyle, centre: Vector = [0, 0.16, 0], size = 1): Model {
  return (random) => {
    const turn = random() * TAU;
    // Gives 9 to 12 clumps.
    const count = 9 + Math.floor(random() * 4);
    const clumps = Array.from({ length: count }, (_, index) => {
      const [x, y, z] = overDome(index, count, -0.12, turn);
      const spread = lerp(0.29, 0.37, random()) * size;
      // Clumps are squashed a little in height and depth, and higher ones are lighter: the lift
      // goes from -0.04 at the level of the centre to 0.16 at the top.
      return {
        at: plus(centre, [x, y * 0.85, z * 0.85], spread),
        radius: lerp(0.16, 0.215, random()) * size,
        lift: y * 0.2 - 0.04,
      };
    });
    const dressed = clumps.flatMap(({ at, radius, lift }) => [
      ball(at, radius, style.leaves, lift - 0.06),
      ...several(24, (index) =>
        dressing(style, at, radius, overDome(index, 24, -0.4, random()), lift + random() * 0.12),
      ),
      ...ornaments(
        style,
        at,
        radius,
        unit(plus(plus(at, centre, -1), [random() - 0.5, 0.5, random()], 0.3)),
        random,
      ),
    ]);
    // A dark ball in the middle closes the gaps between clumps, so that they look like deep shade
    // and not like holes.
    return [ball(centre, 0.3 * size, style.leaves, -0.3), ...dressed];
  };
}

function dressing(
  { leaves, foliage }: BushStyle,
  at: Vector,
  radius: number,
  outwards: Vector,
  lift: number,
): Solid[] {
  // The leaf starts at 0.72 of the radius, inside the ball of its clump, so no gap shows at its
  // root.
  if (foliage === 'pointed')
    return leaf({
      from: plus(at, outwards, radius * 0.72),
      direction: unit(plus(outwards, UP, 0.3)),
      length: radius * 0.75,
      width: radius * 0.21,
      material: leaves,
      droop: 0.3,
      lift,
    });
  // On the sides the leaf points outwards and down, like a shingle. Subtracting 0.9 and not 1
  // matters at the very top: for a direction straight up the level part is zero, and the 0.1 left
  // over keeps unit from getting a vector without length.
  const along = unit(plus([outwards[0], 0, outwards[2]], UP, outwards[1] - 0.9));
  return [
    oval(plus(at, outwards, radius * 0.9), [radius * 0.4, radius * 0.3, radius * 0.17], leaves, {
      along,
      lift,
    }),
  ];
}

function ornaments(
  { flowers, berries, twigs }: BushStyle,
  at: Vector,
  radius: number,
  outwards: Vector,
  random: Random,
): Solid[] {
  // Lies beyond the round leaves, whose centres are at 0.9 of the radius, so that ornaments are
  // not buried.
  const surface = plus(at, outwards, radius * 1.14);
  const solids: Solid[] = [];
  // A style without flowers draws no number here, and the same goes for berries and twigs below.
  // Giving a style one more ornament therefore changes the chance of everything after it.
  if (flowers && random() < 0.7) solids.push(...blossom(surface, unit(plus(outwards, UP)), 0.046, flowers));
  if (berries && random() < 0.7)
    solids.push(
      ...several(3, (index) => ball(plus(surface, heading(index * 2.1), 0.026), 0.025, berries, 0.1)),
    );
  if (twigs && random() < 0.7)
    solids.push(
      ...branch(
        {
          from: at,
          direction: unit(plus(outwards, UP, 0.5)),
          length: radius * 1.35,
          radius: 0.028,
          forks: 1,
          material: twigs,
        },
        random,
      ),
    );
  return solids;
}

interface Branch {
  from: Vector;
  direction: Vector;
  length: number;
  radius: number;
  /** How often it divides. */
  forks: number;
  material: Material;
}

function branch({ from, direction, length, radius, forks, material }: Branch, random: Random): Solid[] {
  // Each call draws a new number, so the end and the two forks stray in different ways. The bit of
  // UP makes growth climb.
  const wander = (by: number) => unit(plus(plus(direction, heading(random() * TAU), by), UP, 0.15));
  const end = plus(from, wander(0.25), length);
  // The middle stays on the given direction while the end strays, which bends the branch. It thins
  // to 0.74 of its radius, the same factor its forks start with, so the joints fit.
  const own = stalk(
    [from, plus(from, direction, length / 2), end],
    (share) => radius * lerp(1, 0.74, share),
    material,
  );
  // The recursion ends here. With 2 forks one stem becomes 1 + 2 + 4 = 7 stalks.
  if (forks === 0) return own;
  // Pushes one fork to the left and one to the right along x, the direction in which a sprite
  // shows them spread apart.
  const sideways = (side: number) => unit(plus(wander(0.3), [side, 0, 0], 0.6));
  return [
    ...own,
    ...several(2, (index) =>
      branch(
        {
          from: end,
          direction: sideways(index * 2 - 1),
          length: length * 0.62,
          radius: radius * 0.74,
          forks: forks - 1,
          material,
        },
        random,
      ),
    ),
  ];
}

/** A dead shrub or, thick enough, a coral. */
export function branching(material: Material, radius: number, stems = 4, forks = 2): Model {
  return (random) =>
    several(stems, (index) => {
      // Four stems lean by -0.85, -0.28, 0.28 and 0.85. A single stem stands straight and must
      // skip the formula, which would divide by zero.
      const lean = stems === 1 ? 0 : (index / (stems - 1) - 0.5) * 1.7;
      return branch(
        {
          from: [lean * 0.1, radius, (index % 2) * 0.1],
          direction: unit([lean, 1, random() * 0.5 - 0.2]),
          length: 0.3,
          radius,
          forks,
          material,
        },
        random,
      );
    });
}

export function tree(leaves: Material): Model {
  // The trunk ends at 0.7, inside the crown centred at 0.82, so its top is hidden. The trunk draws
  // no chance; all of it goes to the crown.
  return together(
    () => [
      ...stalk(
        [
          [0, 0.05, 0],
          [0.04, 0.3, 0],
          [0, 0.7, 0],
        ],
        (share) => lerp(0.125, 0.08, Math.sqrt(share)),
        BARK,
      ),
      ...roots(0.24, BARK),
    ],
    bush({ leaves }, [0, 0.82, 0], 0.95),
  );
}

function roots(reach: number, bark: Material): Solid[] {
  // Six steps of 1.05 make 6.3, just about a full turn. Each root leaves the trunk at 0.45 of the
  // reach and comes down to the ground at the full reach.
  return several(6, (index) => {
    const way = heading(index * 1.05 + 0.5);
    return stalk(
      [plus([0, reach * 0.45, 0], way, reach * 0.4), plus([0, 0.03, 0], way, reach * 0.6), scale(way, reach)],
      (share) => reach * lerp(0.24, 0.11, share),
      bark,
    );
  });
}

/**
 * Stacked discs with radii of 1, 0.81, 0.62, 0.43 and 0.24 times the given one, in turn light and
 * dark. Each is 0.001 thicker than the one before; at equal thickness the first and largest would
 * hide the rest, since a later solid must be strictly nearer to be seen.
 */
function growthRings(centre: Vector, axis: Vector, radius: number, heart: Material): Solid[] {
  return several(5, (ring) =>
    prism(centre, scale(unit(axis), 0.008 + ring * 0.001), radius * (1 - ring * 0.19), heart, {
      lift: ring % 2 ? -0.22 : 0.05,
    }),
  );
}

export function stump(bark: Material = BARK, heart: Material = WOOD): Model {
  // The bark narrows to 0.35 * 0.86 = 0.30 at the top, and the rings reach 0.245, which leaves a
  // rim of bark around the wood.
  return () => [
    prism([0, 0, 0], [0, 0.42, 0], 0.35, bark, { sides: 11, taper: 0.86 }),
    ...growthRings([0, 0.42, 0], UP, 0.245, heart),
    ...roots(0.52, bark),
  ];
}

export const log: Model = () => {
  const axis: Vector = [0.82, 0, 0.42];
  const base: Vector = [-0.41, 0.19, -0.21];
  // The rings sit at the far end of the axis, which points to the right and towards the viewer, so
  // the cut face is seen.
  return [
    prism(base, axis, 0.19, LOG_BARK, { sides: 12 }),
    ...growthRings(plus(base, axis), axis, 0.155, WOOD),
    prism([-0.12, 0.3, -0.06], [-0.06, 0.2, 0], 0.06, BARK, { sides: 8, taper: 0.8 }),
    ...leaf({
      from: [-0.14, 0.42, -0.02],
      direction: unit([1, 0.8, 0.3]),
      length: 0.2,
      width: 0.05,
      material: LEAVES.meadow,
    }),
  ];
};

interface Rosette {
  width: number;
  /** The height of the flattest leaf's direction, where 1 is upright. */
  lowest: number;
  droop: number;
  at?: Vector;
  size?: number;
}

/** Leaves from one root: grass when narrow and steep, agave when broad, a fern when they droop. */
export function rosette(
  material: Material,
  count: number,
  { width, lowest, droop, at = [0, 0.03, 0], size = 1 }: Rosette,
): Model {
  return (random) =>
    several(count, (index) => {
      const way = overDome(index, count, lowest, 0);
      // Upright leaves neither sag nor lose light, while flatter ones get more of the droop and
      // less lift.
      return leaf({
        from: plus(at, [way[0], 0, way[2]], 0.1 * size),
        direction: way,
        length: lerp(0.45, 0.62, random()) * size,
        width: width * size,
        material,
        droop: droop * (1 - way[1]),
        lift: way[1] * 0.16,
      });
    });
}

export function fern(material: Material): Model {
  return () =>
    several(8, (frond) => {
      const way = overDome(frond, 8, 0.45, 1);
      const side = unit([-way[2], 0, way[0]]);
      return several(14, (index) => {
        // Leaflets come in pairs, one on each side, so 14 of them make 7 places from 0.25 to 0.94
        // along the frond. Their length shrinks from 0.17 to about 0.05 on the way.
        const share = 0.25 + Math.floor(index / 2) * 0.115;
        const at = plus(scale(way, share * 0.62), UP, 0.05 - share * share * 0.14);
        return leaf({
          from: at,
          direction: unit(plus(way, side, index % 2 ? 1.4 : -1.4)),
          length: 0.17 * (1.25 - share),
          width: 0.028,
          material,
          droop: 0.1,
          lift: share * 0.2,
        });
      });
    });
}

export function flowers(count: number, petals: Material, leaves: Material = LEAVES.meadow): Model {
  return together(rosette(leaves, 7, { width: 0.075, lowest: 0.25, droop: 0.3, size: 0.6 }), (random) =>
    several(count, (index) => {
      // Heads are spread evenly about the middle: three stand at x -0.27, 0 and 0.27. Odd ones are
      // raised by 0.18 so that neighbours do not cover each other.
      const head: Vector = [
        (index - (count - 1) / 2) * 0.27,
        lerp(0.42, 0.5, random()) + (index % 2) * 0.18,
        random() * 0.1,
      ];
      return [
        ...stalk([[0, 0, 0], [head[0] * 0.3, 0.3, 0], head], () => 0.018, leaves),
        ...blossom(plus(head, [0, 0.02, 0.03]), unit([0, 1, 0.7]), 0.15, petals),
      ];
    }),
  );
}

export function mushroom(at: Vector, size: number, cap: Material, tallness = 1): Model {
  const top = plus(at, UP, 0.5 * size * tallness);
  // The cap is cut off at the height of its centre, which leaves a dome. A flat, slightly wider
  // and darker oval closes it from below and forms the brim.
  return () => [
    ...stalk(
      [at, plus(at, [0.04, 0.25 * tallness, 0], size), top],
      (share) => size * lerp(0.13, 0.09, share),
      BONE,
    ),
    oval(top, [0.36 * size, 0.36 * size, 0.26 * size], cap, { cutBelow: top[1] }),
    oval(top, [0.365 * size, 0.365 * size, 0.06 * size], cap, { lift: -0.1 }),
  ];
}

export function mushrooms(cap: Material, tallness = 1): Model {
  return together(
    mushroom([-0.05, 0, 0], 1, cap, tallness),
    mushroom([0.3, 0, 0.24], 0.55, cap, tallness),
    mushroom([-0.3, 0, 0.3], 0.4, cap, tallness),
  );
}

export function cactus(height: number, arms: number, at: Vector = [0, 0, 0], radius = 0.13): Model {
  const top = plus(at, UP, height);
  return () => [
    ...stalk([at, plus(at, UP, height / 2), top], () => radius, CACTUS),
    ...several(arms, (arm) => {
      // Arms go right and left in turn, from shoulders at 0.36, 0.5 and 0.64 of the height. Their
      // own reach is fixed and does not shrink with a low cactus.
      const side = arm % 2 ? -1 : 1;
      const shoulder = plus(at, UP, height * (0.36 + arm * 0.14));
      return stalk(
        [shoulder, plus(shoulder, [side * 0.34, -0.03, 0]), plus(shoulder, [side * 0.3, 0.34, 0])],
        () => radius * 0.66,
        CACTUS,
      );
    }),
    ...blossom(plus(top, UP, radius), UP, 0.07, BLOOMS.pink),
  ];
}

export function thornVines(material: Material): Model {
  return (random) =>
    several(4, (vine) => {
      const way = heading(vine * 0.9 + 0.2);
      const [from, to] = [scale(way, -0.3), scale(way, lerp(0.3, 0.45, random()))];
      const height = lerp(0.5, 0.95, random());
      // Places thorns on a quadratic Bezier curve whose control point is the middle point given to
      // stalk below, so the two must change together. Halfway along, the curve is at half of
      // height. Shares from 1/7 to 6/7 keep the ends bare.
      const thorns = several(6, (index) => {
        const share = (index + 1) / 7;
        const at = plus(
          plus(scale(from, (1 - share) ** 2), to, share ** 2),
          UP,
          2 * share * (1 - share) * height,
        );
        return prism(at, scale(heading(random() * TAU, 0.7), 0.12), 0.026, BONE, { sides: 5, taper: 0.05 });
      });
      return [
        ...stalk([from, scale(UP, height), to], (share) => lerp(0.05, 0.03, share), material),
        ...thorns,
      ];
    });
}

export function puffballs(head: Material): Model {
  return together(rosette(LEAVES.lime, 9, { width: 0.07, lowest: 0.2, droop: 0.3, size: 0.7 }), () =>
    several(3, (index) => {
      const at: Vector = [(index - 1) * 0.28, index === 1 ? 0.82 : 0.55, index === 1 ? -0.05 : 0.08];
      // The tufts sit at 0.135 with a radius of 0.028, so they dip into the inner ball of 0.115
      // and do not float.
      const fluff = several(70, (seed) =>
        ball(plus(at, overDome(seed, 70, -0.8, 0), 0.135), 0.028, head, 0.2),
      );
      return [
        ...stalk([[0, 0, 0], [at[0] * 0.2, 0.35, 0], at], () => 0.017, LEAVES.lime),
        ball(at, 0.115, head, 0.1),
        ...fluff,
      ];
    }),
  );
}

/** Fallen leaves or petals. */
export function litter(count: number, ...materials: Material[]): Model {
  return (random) =>
    several(count, (index) => {
      // The square root spreads the leaves evenly over the disc instead of crowding its middle.
      // Each lies 0.004 higher than the one before, which settles which leaf covers which.
      const at = plus(
        scale(heading(index * GOLDEN_ANGLE), 0.42 * Math.sqrt((index + 0.3) / count)),
        UP,
        0.03 + index * 0.004,
      );
      // The colours are dealt out in turn, so at least one material must be given.
      return leaf({
        from: at,
        direction: heading(random() * TAU, 0.15),
        length: 0.24,
        width: 0.065,
        material: materials[index % materials.length],
        droop: 0.05,
        lift: random() * 0.15,
      });
    });
}

export function flowerBed(petals: Material, leaves: Material): Model {
  return together(litter(9, leaves), (random) =>
    several(6, (index) =>
      blossom(
        plus(scale(heading(index * GOLDEN_ANGLE + 1), 0.4 * Math.sqrt(index / 6)), UP, 0.14),
        UP,
        lerp(0.06, 0.085, random()),
        petals,
      ),
    ),
  );
}
