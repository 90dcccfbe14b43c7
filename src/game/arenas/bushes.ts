// Settles bushes at compilation: out of the walls, away from the spawns, or off the map when there is no room.

import { cos, sin } from '../core/exact-math';
import { FIELD } from './field';
import {
  type Box,
  beyondBox,
  boundingBox,
  distance,
  distanceToOutline,
  insidePolygon,
  nearestOnOutline,
} from './geometry';
import type { Circle, Point, Polygon } from './types';

interface Blocker {
  outline: Polygon;
  box: Box;
}

const PUSH_PASSES = 12;
const PROBE_RADIUS_SHARE = 0.8;
/**
 * Leaving a bush alone takes less than accepting a new place for it: a bush of radius 50 may stay
 * with 25 units to the nearest outline, but a new place needs 42.5.
 */
const BAD_BELOW = { clearanceShare: 0.5, openCount: 6 };
const GOOD_FROM = { clearanceShare: 0.85, openCount: 12 };
const SEARCH = { step: 20, reach: 440, margin: 120, spawnDistance: 110 };

const PROBE_DIRECTIONS = directions(16);
const SEARCH_DIRECTIONS = directions(24);

export function blockersOf(outlines: readonly Polygon[]): Blocker[] {
  return outlines.map((outline) => ({ outline, box: boundingBox(outline) }));
}

/**
 * Moves the bush itself, in place. Leaving one wall can push it into the next, so passes repeat
 * until nothing moves, at most twelve times, since two close walls could pass it back and forth.
 */
export function pushOutOfBlockers(bush: Circle, blockers: readonly Blocker[]): void {
  const foot = { x: 0, y: 0 };
  for (let pass = 0; pass < PUSH_PASSES; pass++) {
    let moved = false;
    for (const { outline, box } of blockers) {
      if (beyondBox(box, bush.x, bush.y, bush.r)) continue;
      const inside = insidePolygon(outline, bush.x, bush.y);
      const gap = nearestOnOutline(outline, bush.x, bush.y, foot);
      if (!inside && gap >= bush.r) continue;
      // Puts the centre one radius from the foot, the nearest outline point. From inside the sign
      // flips: centre x 580, foot 600, gap 20, radius 50 gives 600 + (-20) * (-1 / 20) * 50 = 650.
      // The fallback to 1 avoids dividing by zero.
      const outwards = (inside ? -1 : 1) / (gap || 1);
      bush.x = foot.x + (bush.x - foot.x) * outwards * bush.r;
      bush.y = foot.y + (bush.y - foot.y) * outwards * bush.r;
      moved = true;
    }
    if (!moved) return;
  }
}

/** `spawnClearance` is the room kept between a bush's rim and a spawn; 0 keeps none. */
export function relocateBadBushes(
  bushes: Circle[],
  blockers: readonly Blocker[],
  spawns: readonly Point[],
  spawnClearance: number,
): void {
  // Runs backwards so that removing a bush does not shift those still to be visited.
  for (let index = bushes.length - 1; index >= 0; index--) {
    const bush = bushes[index];
    if (!bush) continue;
    // A reach of 0 switches the spawn test off, as no distance is below 0.
    const spawnDistance = spawnClearance > 0 ? bush.r + spawnClearance : 0;
    if (standsFree(bush, blockers, BAD_BELOW) && !hasSpawnWithin(spawns, bush, spawnDistance)) continue;
    const others = bushes.filter((other) => other !== bush);
    const place = findPlace(bush, (candidate) => {
      if (hasSpawnWithin(spawns, candidate, Math.max(SEARCH.spawnDistance, spawnDistance))) return false;
      // Bushes may overlap: two of radius 50 need just 50 units between their centres.
      if (others.some((other) => distance(other, candidate) < (other.r + bush.r) / 2)) return false;
      return standsFree(candidate, blockers, GOOD_FROM);
    });
    if (place) bushes[index] = place;
    else bushes.splice(index, 1);
  }
}

/**
 * Tries rings of 20 to 440 units, nearest first, with 24 places on each, so a bush moves no
 * further than the first ring that has a fitting place.
 */
function findPlace(bush: Circle, fits: (candidate: Circle) => boolean): Circle | undefined {
  const { step, reach, margin } = SEARCH;
  for (let ring = step; ring <= reach; ring += step) {
    for (const direction of SEARCH_DIRECTIONS) {
      const x = bush.x + direction.x * ring;
      const y = bush.y + direction.y * ring;
      if (x < margin || x > FIELD.W - margin || y < margin || y > FIELD.H - margin) continue;
      const candidate = { x, y, r: bush.r };
      if (fits(candidate)) return candidate;
    }
  }
  return undefined;
}

function hasSpawnWithin(spawns: readonly Point[], point: Point, reach: number): boolean {
  return spawns.some((spawn) => distance(spawn, point) < reach);
}

/**
 * Three tests: the centre is outside the blockers, their outlines keep a share of the radius away,
 * and enough of 16 probes at 0.8 of the radius hit open ground. Six suffice to stay, twelve are
 * needed for a new place.
 */
function standsFree({ x, y, r }: Circle, blockers: readonly Blocker[], least: typeof GOOD_FROM): boolean {
  const near = blockers.filter(({ box }) => !beyondBox(box, x, y, r));
  const blocked = (atX: number, atY: number) => near.some(({ outline }) => insidePolygon(outline, atX, atY));
  if (blocked(x, y)) return false;
  if (near.some(({ outline }) => distanceToOutline(outline, x, y) < r * least.clearanceShare)) return false;
  const probe = r * PROBE_RADIUS_SHARE;
  const open = PROBE_DIRECTIONS.filter(
    (direction) => !blocked(x + direction.x * probe, y + direction.y * probe),
  );
  return open.length >= least.openCount;
}

function directions(count: number): Point[] {
  return Array.from({ length: count }, (_, index) => {
    // Equal steps from the positive x axis: 22.5 degrees for 16 directions, 15 for 24.
    const angle = (index * Math.PI) / (count / 2);
    return { x: cos(angle), y: sin(angle) };
  });
}
