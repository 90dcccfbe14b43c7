// Heaps kit pieces over obstacles and along pond banks, within a triangle budget. Every pass ends at its first refusal.
import { clamp, smoothstep } from '../../../../game/core/numbers';
import { randomStream } from '../../../../game/core/rng';
import {
  between,
  boundsOf,
  centroid,
  distanceBetween,
  type GroundPoint,
  type Outline,
  perimeterOf,
  pickOne,
  plusMinus,
  pointInPoly,
  polyArea,
  pushedFrom,
  resampleLoop,
  scalePoly,
  scatterInPolygon,
  signedDistance,
  wobbleLoop,
} from '../../../kit3d/geometry';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { Heap, type KitInstance } from './heap';
import type { DressingKit, KitOutline, KitPiece } from './types';

/** For a whole arena, of which the match camera sees about a sixth. */
export const KIT_TRI_BUDGET: Record<QualityTier, number> = { high: 220000, medium: 110000, low: 90000 };

const FILL_HEIGHT = 30;
/** Counted on top of a wall's area, or the fill would use up a small wall's whole share. */
const WALL_WEIGHT = 14000;
/** Bank pieces stand on open ground, where a taller one would pass for cover. */
const TALLEST_ON_BANK = 64;
/** A bank's share goes by its length, a wall's by its area. */
const BANK_WEIGHT = 160;
const SECOND_PIECE_ODDS = 0.45;

/** One heap for each outline. */
export function layoutKit(
  kit: DressingKit,
  outlines: readonly KitOutline[],
  tier: QualityTier,
  maxTris = KIT_TRI_BUDGET[tier],
): Heap[] {
  const weights = outlines.map(({ kind, poly }) =>
    kind === 'pond' ? Math.sqrt(polyArea(poly)) * BANK_WEIGHT : polyArea(poly) + WALL_WEIGHT,
  );
  const total = weights.reduce((sum, weight) => sum + weight, 0) || 1;
  return outlines.map(({ kind, poly, seed, grow = 0 }, index) => {
    const heap = new Heap(kit, tier, randomStream(seed), (maxTris * weights[index]) / total);
    if (kind === 'pond') dressPond(heap, poly);
    else dressObstacle(heap, poly, grow);
    return heap;
  });
}

function dressObstacle(heap: Heap, poly: Outline, grow: number): void {
  const outline = wobbleLoop(poly, 8, heap.rng);
  placeMasses(heap, outline, grow);
  placeColumns(heap, poly);
  fillCore(heap, poly, grow);
  placeAccents(heap, outline);
  placeEdges(heap, outline);
}

function placeMasses(heap: Heap, outline: Outline, grow: number): void {
  const masses = heap.piecesOf('mass');
  const candidates = masses.length > 0 ? masses : heap.piecesOf('accent', 'edge');
  for (const site of sitesFor(heap, candidates, outline, [0.7, 1.8], 400, 0.72)) {
    const piece = heap.pick(candidates, site.r);
    const scale = Math.min(heap.scaleTo(piece, site.r), heap.scaleForDepth(piece, site.d + grow));
    if (!heap.place(piece, site, scale, { tall: 0.9 + 0.35 * smoothstep(10, 80, site.d), share: 0.4 }))
      return;
  }
}

/** Masonry alone is a pile of bricks; its columns make it a ruin, so they come before the budget runs out. */
function placeColumns(heap: Heap, poly: Outline): void {
  if (!heap.piecesOf('fill').some(({ masonry }) => masonry)) return;
  const columns = heap.piecesOf('accent').filter(({ radius, height }) => height > 4 * radius);
  for (const site of sitesFor(heap, columns, poly, [1.5, 3], 4, 1.9)) {
    const piece = pickOne(heap.rng, columns);
    if (!heap.place(piece, site, Math.min(1.1, site.d / 20), { tilt: 0.02, tall: 0.9, share: 0.7 })) return;
  }
}

function fillCore(heap: Heap, poly: Outline, grow: number): void {
  const fill = heap.piecesOf('fill').at(0);
  if (!fill) return;
  let open = gridInside(poly).filter((point) => !heap.instances.some((instance) => covers(instance, point)));
  while (open.length > 0) {
    const deepest = open.reduce((best, point) => (point.depth > best.depth ? point : best));
    const scale = heap.scaleForDepth(fill, deepest.depth + grow);
    const height = (heap.kit.fillHeight ?? FILL_HEIGHT) * (fill.masonry ? between(heap.rng, 0.75, 1.25) : 1);
    const tall = clamp(height / (fill.height * scale), 0.2, 1.8) * between(heap.rng, 0.92, 1.08);
    const yaw = fill.masonry ? alongOutline(poly, deepest) : undefined;
    const mound = heap.place(fill, deepest, scale, { tall, yaw, tilt: 0.03 });
    if (!mound) return;
    open = open.filter((point) => !covers(mound, point));
  }
}

function placeAccents(heap: Heap, outline: Outline): void {
  const accents = heap.piecesOf('accent');
  for (const site of sitesFor(heap, accents, scalePoly(outline, 0.86), [0.8, 1.4], 120, 0.7)) {
    if (heap.rng() < 0.3) continue;
    const piece = heap.pick(accents, site.r);
    if (!heap.place(piece, site, heap.scaleTo(piece, site.r), { tilt: 0.1, share: 0.9 })) return;
  }
}

function placeEdges(heap: Heap, outline: Outline): void {
  const edges = heap.piecesOf('edge');
  if (edges.length === 0) return;
  const radius = meanRadius(edges);
  const centre = centroid(outline);
  for (const point of resampleLoop(
    outline,
    clamp(Math.round(perimeterOf(outline) / (radius * 1.8)), 4, 70),
  )) {
    const piece = heap.pick(edges, radius);
    const scale = heap.scaleTo(piece, radius * between(heap.rng, 0.8, 1.3));
    const inset = Math.min(0.55 * piece.radius * scale, 0.9 * distanceBetween(centre, point));
    if (
      !heap.place(piece, pushedFrom(centre, point, -inset), scale, {
        yaw: outward(heap, centre, point),
        share: 0.97,
      })
    )
      return;
  }
}

function dressPond(heap: Heap, poly: Outline): void {
  const small = heap.piecesOf('edge', 'accent').filter(({ height }) => height <= TALLEST_ON_BANK);
  const candidates = small.length > 0 ? small : heap.piecesOf('mass');
  if (candidates.length === 0) return;
  const { rng } = heap;
  const radius = meanRadius(candidates);
  const centre = centroid(poly);
  const ashore = (point: GroundPoint, distance: number) => {
    const pushed = pushedFrom(centre, point, distance);
    return pointInPoly(pushed.x, pushed.y, poly) ? pushedFrom(centre, point, -distance) : pushed;
  };
  // No more places than the budget pays for, or the pieces would end part of the way round.
  const affordable = Math.floor(heap.affords(candidates) / (1 + SECOND_PIECE_ODDS));
  const places = Math.min(affordable, clamp(Math.round(perimeterOf(poly) / (radius * 1.7)), 6, 48));
  for (const point of resampleLoop(poly, places)) {
    const near = ashore(point, between(rng, 4, 18));
    const piece = heap.pick(candidates, radius);
    const scale = heap.scaleTo(piece, radius * between(rng, 0.7, 1.2));
    if (!heap.place(piece, near, scale, { yaw: outward(heap, centre, point) })) return;
    if (rng() >= SECOND_PIECE_ODDS) continue;
    const farther = ashore(point, between(rng, 26, 48));
    const smaller = heap.pick(candidates, 0.6 * radius);
    if (!heap.place(smaller, farther, heap.scaleTo(smaller, 0.6 * radius), { tilt: 0.1 })) return;
  }
}

/** `least` and `most` are factors on the smallest and the largest radius of the candidates. */
function sitesFor(
  heap: Heap,
  candidates: readonly KitPiece[],
  outline: Outline,
  [least, most]: [number, number],
  count: number,
  spacing: number,
) {
  if (candidates.length === 0) return [];
  const radii = candidates.map(({ radius }) => radius);
  return scatterInPolygon(
    outline,
    heap.rng,
    Math.min(...radii) * least,
    Math.max(...radii) * most,
    count,
    spacing,
  );
}

function gridInside(poly: Outline): (GroundPoint & { depth: number })[] {
  const box = boundsOf(poly);
  const step = clamp(Math.sqrt((box.width * box.depth) / 400), 10, 24);
  const points = [];
  for (let y = box.minY + step / 2; y < box.maxY; y += step) {
    for (let x = box.minX + step / 2; x < box.maxX; x += step) {
      if (pointInPoly(x, y, poly)) points.push({ x, y, depth: signedDistance(x, y, poly) });
    }
  }
  return points;
}

function covers({ piece, x, z, sx, sz }: KitInstance, point: GroundPoint): boolean {
  const footprint = piece.radius * Math.max(sx, sz) * (piece.role === 'fill' ? 0.9 : 0.5);
  return (point.x - x) ** 2 + (point.y - z) ** 2 < footprint ** 2;
}

/** The yaw that turns a piece's front away from the centre, roughly. */
function outward({ rng }: Heap, centre: GroundPoint, point: GroundPoint): number {
  return Math.atan2(point.x - centre.x, point.y - centre.y) + plusMinus(rng, 0.3);
}

/** The yaw that lays a piece along the stretch of the outline that is nearest to it. */
function alongOutline(poly: Outline, point: GroundPoint): number {
  const stations = resampleLoop(poly, Math.max(4, Math.round(perimeterOf(poly) / 20)));
  const distances = stations.map((station) => distanceBetween(station, point));
  const nearest = distances.indexOf(Math.min(...distances));
  const [from, to] = [stations.length - 1, 1].map((step) => stations[(nearest + step) % stations.length]);
  return Math.atan2(from.y - to.y, to.x - from.x);
}

function meanRadius(pieces: readonly KitPiece[]): number {
  return pieces.reduce((sum, { radius }) => sum + radius, 0) / pieces.length;
}
