// Stands kit pieces on the slabs of walls, within a triangle budget: a mass where there is room for one, else an
// accent, and now and then an edge piece beside it.
import { randomStream } from '../../../../game/core/rng';
import { between, chance, pickOne, plusMinus, pointBetween } from '../../../kit3d/geometry';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import type { Slab } from '../../scenery/stonework/slabs';
import { Heap } from './heap';
import type { DressingKit, KitOutline } from './types';

/** For a whole arena, of which the match camera sees about a sixth. */
const KIT_TRI_BUDGET: Record<QualityTier, number> = { high: 110000, medium: 55000, low: 55000 };

const ROOM = { least: 15, mass: 30, edge: 42 };
const ODDS = { bare: 0.15, mass: 0.6, edge: 0.6 };
/** A slender piece is scaled by its height, or it would tower over a wide slab. */
const TALLEST = 110;
/** A piece's radius is that of its farthest corner, and a slab's room that of its nearest edge. */
const SPREAD = 1.25;

/** One heap for each outline. */
export function layoutKit(
  kit: DressingKit,
  outlines: readonly KitOutline[],
  tier: QualityTier,
  maxTris = KIT_TRI_BUDGET[tier],
): Heap[] {
  const total = outlines.reduce((sum, { seats }) => sum + seats.length, 0) || 1;
  return outlines.map(({ seats, seed }) => {
    const heap = new Heap(kit, tier, randomStream(seed), (maxTris * seats.length) / total);
    for (const seat of seats) if (seat.room > ROOM.least && !chance(heap.rng, ODDS.bare)) dress(heap, seat);
    return heap;
  });
}

function dress(heap: Heap, { centre, top, room, flat }: Slab): void {
  const { rng } = heap;
  const masses = room > ROOM.mass && chance(rng, ODDS.mass) ? heap.piecesOf('mass') : [];
  const candidates = masses.length > 0 ? masses : heap.piecesOf('accent');
  if (candidates.length > 0) {
    const piece = pickOne(rng, candidates);
    const scale = Math.min((between(rng, 1, SPREAD) * room) / piece.radius, TALLEST / piece.height, 1.3);
    heap.place(piece, centre, top, scale);
  }

  const edges = heap.piecesOf('edge');
  if (masses.length > 0 || edges.length === 0 || room < ROOM.edge || !chance(rng, ODDS.edge)) return;
  const piece = pickOne(rng, edges);
  const at = pointBetween(centre, pickOne(rng, flat), 0.6);
  const outward = Math.atan2(at.x - centre.x, at.y - centre.y) + plusMinus(rng, 0.3);
  heap.place(piece, at, top, (0.45 * room) / piece.radius, outward);
}
