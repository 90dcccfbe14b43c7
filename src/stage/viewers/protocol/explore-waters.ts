// Where the shallow water of a field runs, and how deep it is. It keeps clear of what stands on land.
import { distance, isPool, type Round } from '../../../game/meta/world/field';
import type { MarkedLand } from './explore-cliff';
import { ledPast } from './explore-detours';
import { type Heights, heightAt, measureHeights, softened } from './explore-heights';
import { type Course, type Stream, streamsOf } from './explore-streams';

interface Waters {
  channels: Stream[];
  /** World units from the shore, negative on land. */
  depths: Heights;
}

interface Flow {
  /** The width of its channels, in shares of the widest. */
  size: number;
  isMirrored: boolean;
  /** The kinds of obstacles that may stand in the water. */
  bathes: readonly string[];
}

/** The first two courses pass the place where the walker arrives. */
const COURSES: readonly Course[] = [
  {
    width: 150,
    through: [
      [0.7, -0.03],
      [0.68, 0.12],
      [0.76, 0.26],
      [0.7, 0.42],
      [0.66, 0.55],
      [0.76, 0.68],
      [0.88, 0.74],
      [1.03, 0.72],
    ],
  },
  {
    width: 110,
    through: [
      [0.68, 0.6],
      [0.56, 0.67],
      [0.43, 0.65],
      [0.33, 0.72],
      [0.2, 0.74],
      [0.1, 0.86],
      [-0.03, 0.9],
    ],
  },
  {
    width: 120,
    through: [
      [-0.03, 0.3],
      [0.1, 0.28],
      [0.2, 0.2],
      [0.34, 0.24],
      [0.5, 0.2],
      [0.7, 0.14],
    ],
  },
];
/** Either bank swings in and out, and is rounded off over so many spots of the grid to each side. */
const SWING = { reach: 3.5, wave: 29, slower: 47 };
const ROUNDED = 3;
/** Land around each thing, and around an islet's: in world units. Its foot or, for a pool, its rim: in radii. */
const CLEAR = { gap: 25, islet: 8, foot: 0.7, rim: 1.2, start: 130 };
/** The land that a chest lies on: its model stands a little south of its spot. */
const BAR = { r: 47, south: 14 };

/** Several ask for them, and the obstacles belong to one field only. */
const known = new WeakMap<MarkedLand['obstacles'], Waters>();

export function watersOf(land: MarkedLand, flow: Flow): Waters {
  const found = known.get(land.obstacles);
  if (found) return found;
  const channels = channelsOn(land, flow);
  const waters = { channels, depths: depthsOf(land, channels, flow) };
  known.set(land.obstacles, waters);
  return waters;
}

function channelsOn(land: MarkedLand, flow: Flow): Stream[] {
  const { size, isMirrored } = flow;
  const courses = COURSES.map(({ width, through }) => ({
    width: size * width,
    through: through.map(([x, y]) => [isMirrored ? 1 - x : x, y] as const),
  }));
  const { W, H } = land;
  return ledPast(streamsOf(courses, W, H), dryPlaces(land, CLEAR.gap, flow.bathes));
}

/** What stands on land, and where chests lie and the walker arrives, with so much land around it. */
export function dryPlaces(
  { W, H, obstacles, chests }: MarkedLand,
  gap: number,
  bathes: readonly string[] = [],
): Round[] {
  const onLand = obstacles.filter(({ kind }) => !bathes.includes(kind));
  return [
    ...onLand.map((thing) => ({ ...thing, r: (isPool(thing) ? CLEAR.rim : CLEAR.foot) * thing.r + gap })),
    ...chests.map(({ x, y }) => ({ x, y: y + BAR.south, r: BAR.r })),
    { x: W / 2, y: H / 2, r: CLEAR.start },
  ];
}

function depthsOf(land: MarkedLand, channels: readonly Stream[], flow: Flow): Heights {
  const water = measureHeights(land, ({ x, y }) => {
    let deepest = Number.NEGATIVE_INFINITY;
    for (const { line, width } of channels) {
      let nearest = Number.POSITIVE_INFINITY;
      for (const spot of line) nearest = Math.min(nearest, (spot.x - x) ** 2 + (spot.y - y) ** 2);
      deepest = Math.max(deepest, width / 2 - Math.sqrt(nearest));
    }
    const { reach, wave, slower } = SWING;
    return deepest + reach * (Math.sin(x / wave + y / slower) + Math.sin(y / wave - x / slower));
  });
  const rounded = softened(water, ROUNDED);
  // Where a stream found no way past, it runs around an islet.
  const islets = dryPlaces(land, CLEAR.islet, flow.bathes);
  return measureHeights(land, (spot) =>
    islets.reduce(
      (depth, islet) => Math.min(depth, distance(islet, spot) - islet.r),
      heightAt(rounded, spot),
    ),
  );
}
