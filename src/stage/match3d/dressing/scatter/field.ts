// The ground as the scatter sees it: what is open, what lies near cover, and where pieces stand already.
// One differing answer would shift every later piece, so only arithmetic that all engines share is used.

import { exp } from '../../../../game/core/exact-math';
import { valueNoise } from '../../../../game/core/noise';
import { smoothstep } from '../../../../game/core/numbers';
import type { ArenaObstacle, Circle } from '../../../../game/sim';
import { centroid, distToPoly, type GroundPoint, type Outline, pointInPoly } from '../../../kit3d/geometry';
import { watersOf } from '../ground-shapes';
import type { ArenaGround } from '../types';

/**
 * Free ground begins here on all four sides, and a point exactly on this line still counts as
 * free.
 */
export const MARGIN = 150;

/**
 * Clearances in game units, measured outward from the thing itself. `centre` is the odd one out: a
 * radius around the middle of the arena.
 */
const GAPS = { wall: 44, pond: 60, bush: 26, centre: 330 };
/**
 * At least as large as the widest spacing in `crowded`, which looks only one cell to each side. A
 * wider spacing than this would miss pieces two cells away.
 */
const CROWDING_CELL = 62;

interface Outlined extends Circle {
  poly: Outline;
}

export class ScatterField {
  readonly W: number;
  readonly H: number;
  readonly centre: GroundPoint;

  private readonly walls: Outlined[];
  private readonly boxes: ArenaObstacle[];
  private readonly ponds: Outlined[];
  private readonly covers: Circle[];
  private readonly bushes: readonly Circle[];
  /**
   * Positions of standing pieces by grid cell. `occupy` fills it, so what `crowded` answers
   * depends on the pieces entered before.
   */
  private readonly cells = new Map<number, GroundPoint[]>();

  constructor(
    { W, H, arena }: ArenaGround,
    private readonly spawns: readonly GroundPoint[],
    private readonly dressed: boolean,
  ) {
    this.W = W;
    this.H = H;
    this.centre = { x: W / 2, y: H / 2 };
    this.bushes = arena.bushes;
    this.walls = arena.obstacles.flatMap(({ x, y, r, poly }) =>
      poly && poly.length >= 3 ? [{ x, y, r, poly }] : [],
    );
    // Power crates come and go, and not every player's copy of the match has them in the same places.
    this.boxes = arena.obstacles.filter(({ poly, kind }) => !poly && kind !== 'powercrate');
    this.ponds = watersOf(arena).map(encircled);
    // Boxes are left out, so only outlined walls and ponds draw pieces to them in `coverWeight`.
    this.covers = [...this.walls, ...this.ponds].map(({ x, y, r }) => ({ x, y, r }));
  }

  /** Off the margin, walls, water, bushes and spawn points. */
  free(point: GroundPoint): boolean {
    const { x, y } = point;
    if (x < MARGIN || x > this.W - MARGIN || y < MARGIN || y > this.H - MARGIN) return false;
    return !(
      this.spawnWithin(point, this.dressed ? 150 : 120) ||
      within(this.bushes, point, GAPS.bush) ||
      this.inBox(point, GAPS.wall) ||
      this.walls.some((wall) => inSquare(wall, point, 70) && touches(wall.poly, point, GAPS.wall)) ||
      this.ponds.some((pond) => inSquare(pond, point, GAPS.pond) && touches(pond.poly, point, GAPS.pond))
    );
  }

  /** How many of the four ends of a cross around the point are free. */
  freeArms({ x, y }: GroundPoint, across: number, down = across): number {
    // The point itself is not tested, so a count of 4 says nothing about the middle of the cross.
    const ends = [
      { x: x + across, y },
      { x: x - across, y },
      { x, y: y + down },
      { x, y: y - down },
    ];
    return ends.filter((end) => this.free(end)).length;
  }

  /**
   * Ponds are not asked about here. Bushes get 30 less than the gap: a gap of 96 keeps a point 96
   * from a wall but only 66 from a bush's rim.
   */
  nearCover(point: GroundPoint, gap: number): boolean {
    return (
      this.walls.some(
        (wall) => inSquare(wall, point, gap) && distToPoly(point.x, point.y, wall.poly) < gap,
      ) ||
      this.inBox(point, gap) ||
      within(this.bushes, point, gap - 30)
    );
  }

  central(point: GroundPoint): boolean {
    return apart(point, this.centre) < GAPS.centre;
  }

  spawnWithin(point: GroundPoint, reach: number): boolean {
    return this.spawns.some((spawn) => apart(spawn, point) < reach);
  }

  /** 1 at the margin, 0 from 700 units inward. */
  edgeWeight({ x, y }: GroundPoint): number {
    // The nearest border alone decides, so a corner counts no more than the middle of a side.
    return 1 - smoothstep(MARGIN, 700, Math.min(x, y, this.W - x, this.H - y));
  }

  /** Peaks a little outside walls and ponds, where things would gather. */
  coverWeight(point: GroundPoint): number {
    let least = Number.POSITIVE_INFINITY;
    for (const cover of this.covers) {
      // Zero at 90 units outside the cover's circle, then counted in steps of 85. From 3 steps on,
      // 345 units past the rim, a cover no longer counts. On the rim itself the value is about
      // -1.06, which gives a weight of about 0.33.
      const offPeak = (apart(cover, point) - cover.r - 90) / 85;
      if (offPeak < 3) least = Math.min(least, offPeak * offPeak);
    }
    // With no cover in reach `least` is still infinite, and the weight is 0.
    return Number.isFinite(least) ? exp(-least) : 0;
  }

  crowded(point: GroundPoint): boolean {
    const spacing = this.dressed ? 44 : 62;
    for (let column = -1; column <= 1; column++) {
      for (let row = -1; row <= 1; row++) {
        if (this.cells.get(cellOf(point, column, row))?.some((other) => apart(other, point) < spacing))
          return true;
      }
    }
    return false;
  }

  occupy({ x, y }: GroundPoint): void {
    const cell = cellOf({ x, y });
    this.cells.set(cell, [...(this.cells.get(cell) ?? []), { x, y }]);
  }

  private inBox({ x, y }: GroundPoint, gap: number): boolean {
    // A box without half sizes is taken as a square that reaches `r` to each side.
    return this.boxes.some(
      (box) => Math.abs(x - box.x) < (box.hw ?? box.r) + gap && Math.abs(y - box.y) < (box.hh ?? box.r) + gap,
    );
  }
}

export function apart(a: GroundPoint, b: GroundPoint): number {
  // `Math.hypot` may round differently from engine to engine, and the comparisons built on this
  // distance must agree.
  const dx = a.x - b.x;
  const dy = a.y - b.y;
  return Math.sqrt(dx * dx + dy * dy);
}

/** 0 to 1, in broad patches: where pieces clump together. */
export function clumpMask({ x, y }: GroundPoint, seed: number): number {
  // The broad noise leads and the finer one frays its patches. Blends up to 0.4 give 0, those from
  // 0.66 give 1. The shifted seed keeps the two from repeating each other.
  return smoothstep(
    0.4,
    0.66,
    0.65 * valueNoise(x / 360, y / 360, seed) + 0.35 * valueNoise(x / 130, y / 130, seed + 5),
  );
}

function cellOf({ x, y }: GroundPoint, column = 0, row = 0): number {
  // One number per cell: the point (130, 70) lies in column 2, row 1, and gets 2 * 4096 + 1 =
  // 8193. Keys stay distinct as long as the rows span fewer than 4096.
  return (Math.floor(x / CROWDING_CELL) + column) * 4096 + Math.floor(y / CROWDING_CELL) + row;
}

function within(circles: readonly Circle[], point: GroundPoint, gap: number): boolean {
  return circles.some((circle) => apart(circle, point) < circle.r + gap);
}

/**
 * A cheap test that spares most points the walk along the outline. It must not turn away a point
 * that the exact test would accept, so the circle has to enclose the outline and the gap must be
 * no smaller than the exact one.
 */
function inSquare({ x, y, r }: Circle, point: GroundPoint, gap: number): boolean {
  return Math.abs(point.x - x) <= r + gap && Math.abs(point.y - y) <= r + gap;
}

function touches(poly: Outline, { x, y }: GroundPoint, gap: number): boolean {
  // The inside test catches points in the middle of a large shape, however far its edge is.
  return pointInPoly(x, y, poly) || distToPoly(x, y, poly) < gap;
}

function encircled(poly: Outline): Outlined {
  const { x, y } = centroid(poly);
  // The farthest corner sets the radius, so the circle holds the whole outline, as `inSquare`
  // needs.
  return { x, y, r: Math.max(0, ...poly.map((corner) => apart(corner, { x, y }))), poly };
}
