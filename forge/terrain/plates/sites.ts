// What a plate must know of its arena: size, walls, waters, and the lanes worn between them.

import type { SKRSContext2D } from '@napi-rs/canvas';
import { type Circle, compile, HEISTMAP, type Point } from '../../../src/game/arenas';
import { chamferedBox } from '../../../src/game/arenas/data/features';
import { distance } from '../../../src/game/arenas/geometry';
import { TAU } from '../../../src/game/core/numbers';
import { subdivided } from '../../arenas/outline';
import { noise } from '../noise';
import { distanceTo, type Field, type Size } from './field';
import { findLanes, smoothed } from './lanes';

export interface Site extends Size {
  walls: Point[][];
  waters: Point[][];
  bushes: Circle[];
  lanes: Point[][];
}

/**
 * The three fields are asked by position, as in `wall(x, y)`, and come from the outlines and lanes
 * of the same site, so they must be surveyed anew if those change.
 */
export interface Survey extends Site {
  wall: Field;
  water: Field;
  lane: Field;
}

type Symmetry = 'none' | 'mirror' | 'fourfold' | 'halfTurn';

export function survey(site: Site): Survey {
  // Lanes are open paths, so they are stroked: a fill would close each one and count the ground
  // inside its bends as lane.
  const lane = distanceTo(site, (pen) => {
    pen.lineWidth = 10;
    for (const path of site.lanes) {
      trace(pen, path);
      pen.stroke();
    }
  });
  return {
    ...site,
    wall: distanceToOutlines(site, site.walls),
    water: distanceToOutlines(site, site.waters),
    lane,
  };
}

/**
 * Only lays the path, and the caller strokes or fills it. The first `lineTo` after `beginPath`
 * acts as a `moveTo`, and an empty list draws nothing.
 */
export function trace(pen: SKRSContext2D, points: readonly Point[]): void {
  pen.beginPath();
  for (const { x, y } of points) pen.lineTo(x, y);
}

/** Lanes lead from the spawns to the hub and from each spawn to the next. `hub` is a fraction of the size. */
export function showdownSite(id: string, symmetry: Symmetry = 'none', hub: Point = { x: 0.5, y: 0.5 }): Site {
  const map = compile(id);
  if (!map) throw new Error(`no arena ${id}`);
  const { W: width, H: height } = map;
  const waters = [...map.ponds, ...map.water.map((body) => body.poly ?? [])];
  // Counts on the ponds standing last among the obstacles: of 12 obstacles with 3 ponds, the first
  // 9 are walls.
  const walls = map.obstacles.slice(0, map.obstacles.length - map.ponds.length).map((wall) => wall.poly);
  const angleOf = ({ x, y }: Point) => Math.atan2(y - height / 2, x - width / 2);
  // Sorted by angle round the middle, so that neighbours in the list are neighbours in the arena.
  // The copy keeps the map's own order.
  const ring = [...map.spawns].sort((a, b) => angleOf(a) - angleOf(b));
  const centre = { x: hub.x * width - 1, y: hub.y * height - 1 };
  // Walks to the hub come first, the longest ahead. With a symmetry only those that start in the
  // left half, or the upper left quarter, are kept, with 20 to spare for spawns on the middle
  // line; `withImages` supplies the rest.
  const walks = [
    ...ring.map((spawn): [Point, Point] => [spawn, centre]).sort((a, b) => distance(...b) - distance(...a)),
    ...ring.map((spawn, index): [Point, Point] => [spawn, ring[(index + 1) % ring.length]]),
  ].filter(
    ([from]) =>
      symmetry === 'none' ||
      (from.x <= width / 2 + 20 && (symmetry !== 'fourfold' || from.y <= height / 2 + 20)),
  );
  const size = { width, height };
  const lanes = findLanes(size, distanceToOutlines(size, [...walls, ...waters]), walks);
  return {
    width,
    height,
    walls,
    waters,
    bushes: map.bushes,
    lanes: withImages(lanes, size, symmetry),
  };
}

export function heistSite(id: string): Site {
  const { W: width, H: height, walls, pillars, bushes, lanes, vaults } = HEISTMAP.build(id);
  const box = (x: number, y: number, halfWidth: number, halfHeight: number, cut: number) =>
    chamferedBox(x - halfWidth, y - halfHeight, x + halfWidth, y + halfHeight, cut);
  // Out and back again: a, b, c becomes a, b, c, c, b, a, which ends where it began.
  const openPath = (path: Point[]) => subdivided([...path, ...[...path].reverse()], 24);
  return {
    width,
    height,
    walls: [
      ...walls.map(({ x, y, hw: halfWidth, hh: halfHeight }) => box(x, y, halfWidth, halfHeight, 8)),
      ...pillars.map(({ x, y, r: radius }) => box(x, y, radius, radius, radius * 0.58)),
    ],
    waters: [],
    bushes,
    lanes: Object.values(lanes).map((lane) => smoothed(openPath([vaults.A, ...lane, vaults.B]), 10)),
  };
}

/** An arena whose cover differs from match to match: only trails that wind from the middle to the edge. */
export function openSite(width: number, height: number, trails: number, firstAngle = 0): Site {
  const lanes = Array.from({ length: trails }, (_, trail) =>
    Array.from({ length: 70 }, (_, step) => {
      // The 70 points reach from 0 to 69 * 26 = 1794 from the middle, whatever the arena's size,
      // so a trail may run past the border.
      const reach = step * 26;
      const angle =
        firstAngle +
        (trail / trails) * TAU +
        (noise(reach / 330, trail * 3 + firstAngle, width) - 0.5) * 0.75;
      return { x: width / 2 + Math.cos(angle) * reach, y: height / 2 + Math.sin(angle) * reach };
    }),
  );
  return { width, height, walls: [], waters: [], bushes: [], lanes };
}

/**
 * Filled, so that the inside of an outline belongs to it as well as its rim.
 */
function distanceToOutlines(size: Size, outlines: Point[][]): Field {
  return distanceTo(size, (pen) => {
    for (const outline of outlines) {
      trace(pen, outline);
      pen.fill();
    }
  });
}

function withImages(lanes: Point[][], { width, height }: Size, symmetry: Symmetry): Point[][] {
  const flipped = (paths: Point[][], axes: 'x' | 'y' | 'xy') =>
    paths.map((path) =>
      path.map(({ x, y }) => ({
        x: axes.includes('x') ? width - x : x,
        y: axes.includes('y') ? height - y : y,
      })),
    );
  if (symmetry === 'none') return lanes;
  // A half turn keeps the lanes whole, as their images may cross the middle too.
  if (symmetry === 'halfTurn') return [...lanes, ...flipped(lanes, 'xy')];
  // Cut a little past the middle, so that a lane and its image overlap there: in a width of 1000,
  // a point at 510 stays and its image lies at 490.
  const ownPart = lanes.map((path) =>
    path.filter(({ x, y }) => x <= width / 2 + 13 && (symmetry === 'mirror' || y <= height / 2 + 13)),
  );
  const both = [...ownPart, ...flipped(ownPart, 'x')];
  // Flipping what is already doubled fills all four quarters.
  return symmetry === 'mirror' ? both : [...both, ...flipped(both, 'y')];
}
