// Where the land of a place rises in steps: their edges, and the stairs that lead up to them.
import { lerp, TAU, times } from '../../../game/core/numbers';
import { distance, type Round, type Spot } from '../../../game/meta/world/field';
import { GROUND_TILE } from './explore-art';
import type { MarkedLand, Terrace } from './explore-cliff';
import { bowsBeyond, isInside, ledAround } from './explore-outline';
import { findStairs, isOnStairs, reachOfStairs, type Stairs } from './explore-stairs';

/** One of a mesa's, from its foot up. */
interface Step extends Terrace {
  height: number;
  step: number;
  round: Round;
}

/** In shares of the field. The walker arrives on top of the first. */
const MESAS = [
  { x: 0.5, y: 0.5, reach: 0.33 },
  { x: 0.1, y: 0.16, reach: 0.22 },
  { x: 0.92, y: 0.2, reach: 0.21 },
  { x: 0.9, y: 0.88, reach: 0.22 },
  { x: 0.12, y: 0.86, reach: 0.22 },
];
/** In shares of the reach. */
const STEPS = [1, 0.7, 0.43];
/** In shares of the ground's picture, from step to step and from mesa to mesa. */
const SHIFT = { step: { x: 0.29, y: 0.41 }, mesa: { x: 0.17, y: 0.13 } };
/** A higher wall than this takes its room from the step above it, not from the land below. */
const USUAL_HEIGHT = 32;
/** Bays and spurs by how many go round, and how far they reach; then the broken edge itself. */
const OUTLINE = {
  corners: 46,
  flat: 0.92,
  bays: [
    [2, 0.05],
    [3, 0.06],
    [7, 0.045],
  ],
  broken: 0.045,
};
/** How far a pebble reaches from its middle, and a wall below its edge. */
const OVER_WALL = { aside: 14, above: 12, below: 8 };
/** On different steps. */
const STAIRS_APART = 150;
/** Level ground before the lowest stair. */
const LANDING = 8;
/** Land around a strike that must lie on one level. */
const LEVEL_GROUND = 44;
/**
 * What lies or stands there does so on one level. A chest's model stands a little south of its spot. Where several steps bow
 * around a thing, each goes farther than the one nearer to it.
 */
const CLEAR = { chest: 62, south: 14, obstacle: 16, farther: 12 };

/** In reaches of a mesa: what lies farther from its middle never meets its edges. */
const NEAR = 1.3;
/** How often a mesa is drawn at most, while things lie across its edges. */
const DRAWS = 5;
/** Where that is looked at: on so many sides of a thing, in shares of the land that it needs. */
const FOOT = { sides: 8, reach: 0.7 };

/** From the foot of each mesa up. */
export function stepsOn(land: MarkedLand, heights: readonly number[], chance: () => number): Step[] {
  const all = thingsOn(land);
  return MESAS.flatMap(({ x, y, reach }, mesa) => {
    const middle = { x: x * land.W, y: y * land.H };
    const things = all.filter((thing) => distance(thing, middle) < NEAR * reach * land.W + thing.r);
    let best = raiseMesa(mesa, land, things, heights, chance);
    let fewest = countAcross(best, things);
    for (let draw = 1; draw < DRAWS && fewest > 0; draw++) {
      const steps = raiseMesa(mesa, land, things, heights, chance);
      const across = countAcross(steps, things);
      if (across < fewest) [best, fewest] = [steps, across];
    }
    return best;
  });
}

function raiseMesa(
  mesa: number,
  { W, H }: MarkedLand,
  things: readonly Round[],
  heights: readonly number[],
  chance: () => number,
): Step[] {
  const { x, y, reach } = MESAS[mesa];
  const phase = TAU * chance();
  const drawn = STEPS.map((share, step) => {
    const height = heights[step];
    const round = { x: x * W, y: y * H - (height - USUAL_HEIGHT), r: reach * share * W };
    const shiftAlong = (axis: 'x' | 'y') =>
      GROUND_TILE * ((step + 1) * SHIFT.step[axis] + mesa * SHIFT.mesa[axis]);
    const shift = { x: shiftAlong('x'), y: shiftAlong('y') };
    return { edge: edgeOf(round, round.r, phase + share, chance), shift, height, step, round };
  });
  return clearOf(things, drawn);
}

/** How many things stand on several steps at once, or in a wall. */
function countAcross(steps: readonly Step[], things: readonly Round[]): number {
  return things.filter(({ x, y, r }) => {
    const [first, ...others] = times(FOOT.sides, (side) => {
      const angle = (TAU * side) / FOOT.sides;
      return levelSeenAt(steps, [], {
        x: x + FOOT.reach * r * Math.cos(angle),
        y: y + FOOT.reach * r * Math.sin(angle),
      });
    });
    return first === undefined || others.some((other) => other !== first);
  }).length;
}

/** Those of each step. */
export function stairsOn(steps: readonly Step[], land: MarkedLand): Stairs[][] {
  const found: Stairs[][] = [];
  for (const [level, { edge, height }] of steps.entries()) {
    const others = found.flat();
    const hasRoom = (corner: Spot) =>
      others.every((other) => distance(other, corner) > STAIRS_APART) && showsWhole(steps, level, corner);
    found.push(findStairs(edge, height, land, hasRoom));
  }
  return found;
}

/** Whether stairs would lie between the step below and all that is painted over this one. */
function showsWhole(steps: readonly Step[], level: number, { x, y }: Spot): boolean {
  const { step, height } = steps[level];
  const { half, below } = reachOfStairs(height);
  return [x - half, x + half].every((side) => {
    const [top, foot] = [y, y + below + LANDING].map((end) => ({ x: side, y: end }));
    const isCovered = steps
      .slice(level + 1)
      .some((later) =>
        [top, foot, { x: side, y: top.y - later.height }, { x: side, y: foot.y - later.height }].some(
          (spot) => isInside(later.edge, spot),
        ),
      );
    return !isCovered && (step === 0 || isInside(steps[level - 1].edge, foot));
  });
}

/** The last step that carries the spot and the land around it; none on a slope or on the land below. */
export function levelOf(steps: readonly Step[], { x, y }: Spot): number | undefined {
  const [level, ...around] = [
    [0, 0],
    [-1, 0],
    [1, 0],
    [0, -1],
    [0, 1],
  ].map(([aside, down]) => {
    const spot = { x: x + aside * LEVEL_GROUND, y: y + down * LEVEL_GROUND };
    return steps.findLastIndex(({ edge }) => isInside(edge, spot));
  });
  return around.every((other) => other === level) ? level : undefined;
}

/** The step whose land is seen there, -1 for the land below all; none where a wall or stairs are seen. */
export function levelSeenAt(
  steps: readonly Step[],
  stairs: readonly Stairs[],
  spot: Spot,
): number | undefined {
  const level = steps.findLastIndex(({ edge }) => isInside(edge, spot));
  const isCovered = steps
    .slice(level + 1)
    .some(({ edge, height }) =>
      [height / 2, height].some((up) => isInside(edge, { x: spot.x, y: spot.y - up })),
    );
  return isCovered || stairs.some((flight) => isOnStairs(flight, spot, 0)) ? undefined : level;
}

function edgeOf({ x, y }: Spot, reach: number, phase: number, chance: () => number): Spot[] {
  const { corners, flat, bays, broken } = OUTLINE;
  return times(corners, (corner) => {
    const angle = (TAU * (corner + 0.6 * chance())) / corners;
    const swing = bays.reduce((sum, [count, depth]) => sum + depth * Math.sin(count * (angle + phase)), 1);
    const away = reach * (swing + broken * lerp(-1, 1, chance()));
    return { x: x + Math.cos(angle) * away, y: y + Math.sin(angle) * flat * away };
  });
}

/** Each with the land that it needs around it. */
function thingsOn({ chests, obstacles }: MarkedLand): Round[] {
  return [
    ...obstacles.map(({ x, y, r }) => ({ x, y, r: r + CLEAR.obstacle })),
    ...chests.map(({ x, y }) => ({ x, y: y + CLEAR.south, r: CLEAR.chest })),
  ];
}

/** Leads the edges of a mesa around all things. Below an edge, its wall comes nearer than the edge itself. */
function clearOf(things: readonly Round[], drawn: readonly Step[]): Step[] {
  const wallsFrom = (from: number, to: number) =>
    drawn.slice(from, to).reduce((sum, { height }) => sum + height, 0);
  const levels: number[] = [];
  for (const [index, thing] of things.entries()) {
    // What leans on each other stands on the same step.
    const beside = things.findIndex((other) => distance(other, thing) < 0.8 * (other.r + thing.r));
    levels.push(
      beside < index
        ? levels[beside]
        : drawn.findLastIndex(({ edge, round, height }) =>
            bowsBeyond(edge, round, { ...thing, r: thing.r + height }),
          ),
    );
  }
  return drawn.map((one, step) => {
    const edge = things.reduce((bent: readonly Spot[], { x, y, r }, thing) => {
      const level = levels[thing];
      const isKept = step <= level;
      const walls = (isKept ? wallsFrom(step + 1, level + 1) : wallsFrom(level + 1, step + 1)) / 2;
      const others = isKept ? level - step : step - level - 1;
      const circle = { x, y: isKept ? y + walls : y - walls, r: r + walls + CLEAR.farther * others };
      return ledAround(bent, one.round, circle, isKept);
    }, one.edge);
    return { ...one, edge };
  });
}

/** It draws the same chances as the painter does, and must be given the same. */
export function wallsOf(
  land: MarkedLand,
  heights: readonly number[],
  chance: () => number,
): (spot: Spot) => boolean {
  const steps = stepsOn(land, heights, chance);
  const stairs = stairsOn(steps, land).flat();
  const { aside, above, below } = OVER_WALL;
  const isOnWall = ({ edge, height }: Step, { x, y }: Spot) => {
    const up = height + above;
    const isOn = isInside(edge, { x: x - aside, y: y - up });
    return [
      { x: x + aside, y: y - up },
      { x: x - aside, y: y + below },
      { x: x + aside, y: y + below },
    ].some((corner) => isInside(edge, corner) !== isOn);
  };
  return (spot) =>
    steps.some((step) => isOnWall(step, spot)) || stairs.some((flight) => isOnStairs(flight, spot, aside));
}
