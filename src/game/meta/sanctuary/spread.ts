// Buildings grow with their level, and labels with the language. This moves apart those that have come to overlap.

import { shuffled } from '../../core/chance';
import { setFields } from '../../core/records';
import type { Facility, SanctuaryMap } from '../save/parts/sanctuary';
import { layoutLevel, protectedRect, spill } from './footprints';
import { ISLAND_IDS, type IslandId } from './islands';
import { buildingArea, isFreeGround } from './land';
import { facilitiesOn } from './placement';
import {
  cheapest,
  contains,
  distance,
  gridOver,
  grown,
  overlap,
  overlapArea,
  type Point,
  type Rect,
  shifted,
} from './shapes';

/**
 * `shape` is relative to the facility's spot, and `start` is a copy of the position before any
 * push, because pushing writes straight into `facility`.
 */
interface Body {
  facility: Facility;
  shape: Rect;
  start: Point;
}
/**
 * One trial layout, kept apart from the map. `unresolved` sums overlap areas, and `displacement`
 * sums distances from each `start`.
 */
interface Arrangement {
  spots: Map<Body, Point>;
  unresolved: number;
  displacement: number;
}

const EDGE_INSET = 60;
const PUSH = { sweeps: 140, longestStep: 40, sidewaysShare: 0.6, hqShare: 0.1, widthBias: 1.15 };
const SEARCH = { step: 20, shuffles: 6, perDrift: 0.35, perSpill: 220, perUnresolved: 1000 };

/** True when anything moved. Costs next to nothing while nothing overlaps. */
export function spreadFacilities(map: SanctuaryMap): boolean {
  // `map` runs through every island before the check. Calling `some` on `spreadOn` would stop at
  // the first island that changed and leave the later ones overlapping.
  const moved = ISLAND_IDS.map((island) => spreadOn(map, island));
  return moved.includes(true);
}

function spreadOn(map: SanctuaryMap, island: IslandId): boolean {
  const bodies = facilitiesOn(map, island).map((facility) => ({
    facility,
    shape: protectedRect(facility.type, layoutLevel(facility)),
    start: { x: facility.x, y: facility.y },
  }));
  // Each pair appears once: three bodies give three pairs, while none or one gives an empty list
  // and ends the work below.
  const pairs = bodies.flatMap((first, index) => bodies.slice(index + 1).map((second) => [first, second]));
  const collide = ([first, second]: Body[]) => overlapArea(rectOf(first), rectOf(second)) > 0;
  if (!pairs.some(collide)) return false;

  // The inset limits the spots themselves, not the rectangles around them, which may still reach
  // past it.
  const area = grown(buildingArea(island), -EDGE_INSET);
  const allows = (spot: Point) => contains(area, spot) && isFreeGround(map, spot);
  // Parting one pair can drive a building into a third, so the sweeps repeat until nothing
  // collides or the limit is reached.
  for (let sweep = 0; sweep < PUSH.sweeps && pairs.some(collide); sweep++) {
    for (const pair of pairs) if (collide(pair)) pushApart(pair, allows);
  }
  rearrange(map, bodies, gridOver(area, SEARCH.step).filter(allows));
  return bodies.some(({ facility, start }) => distance(facility, start) > 0);
}

function rectOf({ shape, facility }: Body): Rect {
  return shifted(shape, facility);
}

function pushApart([first, second]: Body[], allows: (spot: Point) => boolean): void {
  const nudge = ({ facility }: Body, axis: keyof Point, by: number) => {
    const allowed = allows({ x: facility.x, y: facility.y, [axis]: facility[axis] + by });
    if (allowed) facility[axis] += by;
    return allowed;
  };
  // Equal coordinates count as `second` lying further along, so two buildings on the same spot
  // still get opposite directions.
  const away = (axis: keyof Point) => (second.facility[axis] >= first.facility[axis] ? 1 : -1);
  const depth = overlap(rectOf(first), rectOf(second));
  // The shallower overlap is the shorter way out, with a slight preference for x: depths of 11 by
  // 10 still go along x, since 11 <= 11.5.
  const axis = depth.x <= PUSH.widthBias * depth.y ? 'x' : 'y';
  // One unit beyond the depth leaves a gap instead of a shared edge. A depth of 12 gives a step of
  // 13, and one of 100 is cut to 40 and needs further sweeps.
  const step = Math.min(PUSH.longestStep, depth[axis] + 1);
  const push = away(axis) * step;
  const share = shareOf(first.facility, second.facility);
  // The shares add up to one step. If `first` is the hq and the step is 13, it yields 1.3 and the
  // other 11.7.
  const moves = [nudge(first, axis, -push * share), nudge(second, axis, push * (1 - share))];
  if (moves.includes(true)) return;
  const across = axis === 'x' ? 'y' : 'x';
  const sidestep = away(across) * step * PUSH.sidewaysShare;
  if (!nudge(second, across, sidestep)) nudge(first, across, -sidestep);
}

function shareOf(first: Facility, second: Facility): number {
  if (first.type === 'hq') return PUSH.hqShare;
  return second.type === 'hq' ? 1 - PUSH.hqShare : 0.5;
}

/** Pushing can get stuck, so the buildings are also set down one by one, in several orders. */
function rearrange(map: SanctuaryMap, bodies: Body[], ground: Point[]): void {
  // The anchor never enters `spots`, so it stays where the pushing left it and the others are
  // arranged around it.
  const anchor = bodies.find(({ facility }) => facility.type === 'hq') ?? bodies[0];
  const [first, ...rest] = ordersOf(
    bodies.filter((body) => body !== anchor),
    anchor,
  );
  const tried = [arrange(map, anchor, first, ground)];
  if (tried[0].unresolved > 0) tried.push(...rest.map((order) => arrange(map, anchor, order, ground)));
  const best = cheapest(
    tried,
    ({ unresolved, displacement }) => unresolved * SEARCH.perUnresolved + displacement,
  );
  // Positions are written only once a winner is chosen, because each trial measures from the
  // facilities' current places.
  for (const [{ facility }, { x, y }] of best?.spots ?? []) setFields(facility, { x, y });
}

function ordersOf(bodies: Body[], anchor: Body): Body[][] {
  const by = (key: (body: Body) => number) => [...bodies].sort((first, second) => key(first) - key(second));
  const shuffles = Array.from({ length: SEARCH.shuffles }, (_, index) => {
    // Fixed seeds make the shuffles repeatable: the same bodies in the same order give the same
    // trials.
    let state = (index + 1) * 7919;
    return shuffled(() => {
      state = (state * 1103515245 + 12345) >>> 0;
      return state / 2 ** 32;
    }, bodies);
  });
  return [
    by(({ facility }) => distance(facility, anchor.facility)),
    by(({ shape }) => -(shape.x1 - shape.x0) * (shape.y1 - shape.y0)),
    by(({ facility }) => facility.x),
    by(({ facility }) => facility.y),
    ...shuffles,
  ];
}

function arrange(map: SanctuaryMap, anchor: Body, order: Body[], ground: Point[]): Arrangement {
  const result: Arrangement = { spots: new Map(), unresolved: 0, displacement: 0 };
  const placed = [rectOf(anchor)];
  for (const body of order) {
    const { facility, shape, start } = body;
    // Counts only buildings already set down, so the earlier ones in an order get first pick of
    // the ground.
    const covered = (spot: Point) =>
      placed.reduce((sum, rect) => sum + overlapArea(shifted(shape, spot), rect), 0);
    // Weighs the move from the pushed place above the drift from the start: 100 from the one and
    // 200 from the other cost 100 + 70, before any spill.
    const bother = (spot: Point) =>
      distance(spot, facility) +
      SEARCH.perDrift * distance(spot, start) +
      SEARCH.perSpill * spill(map, facility.type, layoutLevel(facility), spot);
    let spot: Point = facility;
    if (covered(spot) > 0) {
      const free = ground.filter((point) => covered(point) === 0);
      // With no free point, the least covered one is taken, and with no ground at all the building
      // stays put.
      spot = cheapest(free, bother) ?? cheapest(ground, covered) ?? spot;
    }
    result.unresolved += covered(spot);
    result.displacement += distance(spot, start);
    result.spots.set(body, spot);
    placed.push(shifted(shape, spot));
  }
  return result;
}
