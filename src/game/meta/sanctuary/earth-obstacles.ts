// The home island's obstacles: a random scatter in the start zone, and the painted ones on the four plots.

import { between, pickOne, type Random } from '../../core/chance';
import { cos, sin } from '../../core/exact-math';
import { TAU } from '../../core/numbers';
import { setFields } from '../../core/records';
import type { Obstacle, SanctuaryMap } from '../save/parts/sanctuary';
import { artRectIn3d } from './footprints';
import {
  blockRadius,
  inPlot,
  inStartZone,
  lockedPlots,
  obstacleWidth,
  PLOTS,
  type Plot,
  START_ZONE,
  standingObstacles,
  unlockClearedPlots,
} from './land';
import { boundsOf, distance, distanceToRect, type Point, shifted } from './shapes';

type Size = Obstacle['size'];

const EDGE_INSET = 85;
const FACILITY_CLEARANCE = 160;
/**
 * Asks for 12 to 16 obstacles: a draw of 0.5 adds floor(2.5) = 2 and makes 14. The cap on attempts
 * ends the search in a crowded zone, which then gets fewer.
 */
const SCATTER = { fewest: 12, spread: 5, attempts: 600 };
const RELOCATION = { version: 4, attempts: 200 };
/**
 * Repeats are weights: an even pick gives a small one in 3 of 8 draws and the largest in 1 of 8.
 */
const SIZE_BAG: readonly Size[] = ['s', 's', 's', 'm', 'm', 'l', 'l', 'xl'];
const LOOKS = [
  { type: 'tree', img: 'sapling' },
  { type: 'rock', img: 'boulder' },
  { type: 'bush', img: 'bush' },
];
/**
 * The order within a plot matters, because an obstacle's id is built from its position among that
 * plot's rows. Putting a row in the middle would shift the ids of those after it.
 */
const PAINTED: readonly [plot: string, type: string, size: Size, x: number, y: number, hitR: number][] = [
  ['w', 'tree', 'm', 635.4, 889.4, 70],
  ['w', 'bush', 'm', 561.2, 978.3, 63],
  ['w', 'bush', 'm', 677.1, 936, 58],
  ['w', 'bush', 's', 769.8, 1012.1, 55],
  ['n', 'bush', 'l', 1023.9, 386.4, 140],
  ['n', 'tree', 'l', 1222.1, 299.6, 120],
  ['n', 'bush', 'm', 1316.7, 333.5, 90],
  ['n', 'bush', 'm', 1195.1, 456.9, 90],
  ['e', 'bush', 'l', 1781.1, 854.9, 140],
  ['e', 'bush', 'l', 1643.3, 850.7, 140],
  ['e', 'bush', 'm', 1595.3, 707.6, 72],
  ['e', 'bush', 'm', 1647.3, 770, 60],
  ['e', 'bush', 's', 1704.8, 798.6, 55],
  ['s', 'tree', 'l', 1134.6, 1300.7, 140],
  ['s', 'bush', 'l', 1038, 1177.2, 140],
  ['s', 'bush', 's', 1259.4, 1184.7, 55],
];

/** The markers in the map make every step happen once. */
export function ensureEarthObstacles(map: SanctuaryMap, chance: Random): void {
  const locked = lockedPlots(map).map(({ id }) => id);
  if (!map.obstArtV) {
    // Empties the locked plots of what they held, so that the loop below finds them bare and fills
    // them with the painted obstacles.
    map.obstacles = map.obstacles.filter(({ plotId }) => !locked.includes(plotId ?? ''));
    map.obstArtV = 1;
  }
  for (const id of locked) {
    // This step has no marker of its own: a plot is filled when the list holds nothing for it.
    // Cleared obstacles remain in the list and count too, so they do not grow back.
    if (!map.obstacles.some(({ plotId }) => plotId === id)) map.obstacles.push(...paintedOn(id));
  }
  if (!map.centerObstSeeded) {
    map.obstacles.push(...scatter(map, chance));
    map.centerObstSeeded = true;
  }
  // A map without this marker counts as version 1. Painted obstacles, those with `isl` set and
  // those being cleared right now keep their places.
  if ((map.obstPosV ?? 1) < RELOCATION.version) {
    for (const obstacle of standingObstacles(map)) {
      if (!obstacle.art && !obstacle.isl && obstacle.clearEnd === null) relocate(map, obstacle, chance);
    }
    // Comes after the loop, because relocate may mark an obstacle as cleared, and that can be the
    // last one on its plot.
    unlockClearedPlots(map);
    map.obstPosV = RELOCATION.version;
  }
}

function paintedOn(plot: string): Obstacle[] {
  return PAINTED.filter(([id]) => id === plot).map(([plotId, type, size, x, y, hitR], index) => {
    return {
      id: `${plot}_${index}`,
      plotId,
      x,
      y,
      type,
      size,
      cleared: false,
      clearEnd: null,
      art: true,
      hitR,
    };
  });
}

function scatter(map: SanctuaryMap, chance: Random): Obstacle[] {
  const wanted = SCATTER.fewest + Math.floor(chance() * SCATTER.spread);
  const made: Obstacle[] = [];
  for (let attempt = 0; attempt < SCATTER.attempts && made.length < wanted; attempt++) {
    const size = pickOne(chance, SIZE_BAG);
    const spot = randomSpot(undefined, chance);
    // The look is drawn after this test, so a rejected attempt uses up draws for size and spot
    // alone. The id counts accepted obstacles and has no gaps.
    if (collides(map, made, spot, blockRadius({ size }))) continue;
    const look = pickOne(chance, LOOKS);
    made.push({
      id: `c_${made.length}`,
      plotId: null,
      ...spot,
      ...look,
      size,
      cleared: false,
      clearEnd: null,
    });
  }
  return made;
}

function relocate(map: SanctuaryMap, obstacle: Obstacle, chance: Random): void {
  const plot = PLOTS.find(({ id }) => id === obstacle.plotId);
  // Without leaving itself out, the obstacle would collide with itself at distance 0 and no
  // present place would pass.
  const others = standingObstacles(map).filter((other) => other !== obstacle);
  const isAllowed = (spot: Point) => keepsFromEdge(plot, spot) && !touchesBuilding(map, obstacle, spot);
  const isFree = (spot: Point) =>
    keepsFromEdge(plot, spot) && !collides(map, others, spot, blockRadius(obstacle));
  if (isFree(obstacle)) return;
  // Tries up to 200 spots under the strict rule, then up to 200 under the looser one, which lets
  // obstacles crowd each other but still keeps them off the pictures of buildings.
  for (const suits of [isFree, isAllowed]) {
    for (let attempt = 0; attempt < RELOCATION.attempts; attempt++) {
      const spot = randomSpot(plot, chance);
      if (!suits(spot)) continue;
      setFields(obstacle, spot);
      return;
    }
  }
  // With no spot found, the obstacle is given up as cleared, which is better than leaving it where
  // it cannot be tapped.
  obstacle.cleared = true;
}

function collides(map: SanctuaryMap, others: readonly Obstacle[], spot: Point, radius: number): boolean {
  return (
    map.facilities.some((facility) => distance(facility, spot) < FACILITY_CLEARANCE + radius) ||
    others.some((other) => distance(other, spot) < blockRadius(other) + radius)
  );
}

/** There it would be hidden, and its taps would go to the building. */
function touchesBuilding({ facilities }: SanctuaryMap, obstacle: Obstacle, spot: Point): boolean {
  return facilities.some(({ type, level, x, y }) => {
    const picture = shifted(artRectIn3d(type, level), { x, y });
    return distanceToRect(spot, picture) < obstacleWidth(obstacle) / 2;
  });
}

/** No plot means the start zone. */
function keepsFromEdge(plot: Plot | undefined, { x, y }: Point): boolean {
  if (!plot) return inStartZone({ x, y }, EDGE_INSET);
  // Tests the spot itself and the four points 85 to its left, right, top and bottom. Diagonal
  // corners are not tested.
  return [0, -EDGE_INSET, EDGE_INSET].every(
    (reach) => inPlot(plot, { x: x + reach, y }) && inPlot(plot, { x, y: y + reach }),
  );
}

function randomSpot(plot: Plot | undefined, chance: Random): Point {
  if (plot) {
    const { x0, y0, x1, y1 } = boundsOf(plot.outline);
    // Drawn from the box around the plot, so the point may lie outside the outline; the callers'
    // rules reject such spots.
    return { x: between(chance, x0, x1), y: between(chance, y0, y1) };
  }
  const angle = chance() * TAU;
  // The square root spreads the points evenly over the area. A draw of 0.25 gives half the radius,
  // and the inner half of an ellipse holds a quarter of its area; without the root they would
  // crowd the middle.
  const reach = Math.sqrt(chance());
  return {
    x: START_ZONE.x + cos(angle) * reach * (START_ZONE.radiusX - EDGE_INSET),
    y: START_ZONE.y + sin(angle) * reach * (START_ZONE.radiusY - EDGE_INSET),
  };
}
