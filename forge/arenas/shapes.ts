// The shapes a plan is written in. Each gives a fine outline that the solver later cuts down to its vertices.

import { FIELD } from '../../src/game/arenas/field';
import { distance } from '../../src/game/arenas/geometry';
import type { Point } from '../../src/game/arenas/types';
import { TAU } from '../../src/game/core/numbers';
import { at, between, grown, pointsOf, rounded, subdivided } from './outline';

/** `girth` is the solver's handle on how much ground the walls cover; 1 is the shape as written. */
export type Shape = (girth: number) => Point[];

const FINE_STEP = 12;
const BLOB_POINTS = 96;
const CAP_POINTS = 9;

export function onFieldEdge({ x, y }: Point): boolean {
  return x <= 0 || y <= 0 || x >= FIELD.W || y >= FIELD.H;
}

/** A lumpy oval. `lumps` is the depth of its dents as a share of the radius. */
export function rock(x: number, y: number, long: number, short: number, degrees = 0, lumps = 0.1): Shape {
  const turn = (degrees * Math.PI) / 180;
  const phase = x * 0.37 + y * 0.11;
  return (girth) =>
    Array.from({ length: BLOB_POINTS }, (_, index) => {
      const angle = (index / BLOB_POINTS) * TAU;
      const swell = 1 + lumps * (Math.sin(3 * angle + phase) * 0.7 + Math.sin(5 * angle + phase * 2.3) * 0.4);
      const along = Math.cos(angle) * long * swell * girth;
      const across = Math.sin(angle) * short * swell * girth;
      return {
        x: x + along * Math.cos(turn) - across * Math.sin(turn),
        y: y + along * Math.sin(turn) + across * Math.cos(turn),
      };
    });
}

/** A band of rock along a spine, cut off where it leaves the field. */
export function ridge(spine: string, thickness: number, roughness = 8): Shape {
  const path = easedPath(easedPath(easedPath(pointsOf(spine))));
  return (girth) => {
    const half = (thickness * girth) / 2;
    const band = [...flank(path, half), ...flank([...path].reverse(), half)];
    return roughened(subdivided(band, FINE_STEP), roughness).map(({ x, y }) => ({
      x: Math.min(FIELD.W, Math.max(0, x)),
      y: Math.min(FIELD.H, Math.max(0, y)),
    }));
  };
}

/** A freely drawn outline. Corners on or beyond the field's edge stay sharp. */
export function mass(corners: string, roughness = 8): Shape {
  return () => roughened(subdivided(rounded(pointsOf(corners), 2, onFieldEdge), FINE_STEP), roughness);
}

/** Exactly these vertices. */
export function exact(corners: string): Shape {
  return () => pointsOf(corners);
}

function easedPath(path: Point[]): Point[] {
  const inner = path
    .slice(1)
    .flatMap((point, index) => [0.25, 0.75].map((share) => between(at(path, index), point, share)));
  return [at(path, 0), ...inner.slice(1, -1), at(path, -1)];
}

/** One side of a band and the round cap at its far end, without the loops a tight bend would leave. */
function flank(path: Point[], half: number): Point[] {
  const headings = path.map((_, index) => {
    const from = at(path, Math.max(0, index - 1));
    const to = at(path, Math.min(path.length - 1, index + 1));
    return Math.atan2(to.y - from.y, to.x - from.x);
  });
  const beside = (point: Point, angle: number) => ({
    x: point.x + Math.sin(angle) * half,
    y: point.y - Math.cos(angle) * half,
  });
  const side = path
    .map((point, index) => beside(point, at(headings, index)))
    .filter((point) => path.every((spinePoint) => distance(spinePoint, point) > half * 0.99));
  const cap = Array.from({ length: CAP_POINTS }, (_, index) =>
    beside(at(path, -1), at(headings, -1) + (Math.PI * (index + 1)) / (CAP_POINTS + 1)),
  );
  return [...side, ...cap];
}

function roughened(outline: Point[], depth: number): Point[] {
  return grown(outline, (point) => {
    if (onFieldEdge(point)) return 0;
    const { x, y } = point;
    return depth * (Math.sin(x * 0.031 + y * 0.017) * 0.6 + Math.sin(y * 0.043 - x * 0.021 + 2) * 0.6);
  });
}
