// Clears the lanes. Of a layout only what lies near a wall or a pond is kept, and its small pieces move to the foot of it.
import { type GroundPoint, type Outline, pointInPoly, resamplePoly } from '../../../kit3d/geometry';
import { RESTRAINT } from '../restraint';
import type { ArenaGround } from '../types';
import { apart } from './field';

const STATION_STEP = 34;
/** How far from the outline a piece comes to stand. A pond has its bank between. */
const GAP = { wall: 14, pond: 56 };
/** So large a share of its width a landmark keeps off the outline, as far as the lanes allow, or it would stick in it. */
const LANDMARK_REACH = 0.3;

interface Station extends GroundPoint {
  gap: number;
  taken?: boolean;
}

/** `gaps` suit small pieces. Floor shapes, of the kind "gd", stay where they are. */
export function calmed<Piece extends GroundPoint & { kind?: string; w?: number }>(
  pieces: readonly Piece[],
  { arena }: Pick<ArenaGround, 'arena'>,
  gaps: typeof GAP = GAP,
): Piece[] {
  const ponds = arena.ponds ?? [];
  const walls = arena.obstacles.flatMap(({ poly, gate }) => (poly && gate === undefined ? [poly] : []));
  const stationsOf = (outline: Outline, gap: number) =>
    resamplePoly(outline, STATION_STEP).map((point): Station => ({ ...point, gap }));
  const isPond = (wall: Outline) => ponds.some((pond) => wall.some(({ x, y }) => pointInPoly(x, y, pond)));
  const stations = walls.flatMap((wall) => stationsOf(wall, isPond(wall) ? gaps.pond : gaps.wall));

  return pieces.flatMap((piece) => {
    if (piece.kind === 'gd') return [piece];
    const station = nearest(stations, piece);
    const distance = station ? apart(station, piece) : Number.POSITIVE_INFINITY;
    if (!station || station.taken || distance > RESTRAINT.gatheredFrom) return [];
    station.taken = true;
    const reach = piece.kind === 'lm' ? Math.min(GAP.pond, LANDMARK_REACH * (piece.w ?? 0)) : 0;
    const share = Math.min(1, Math.max(station.gap, reach) / distance);
    return [
      {
        ...piece,
        x: station.x + (piece.x - station.x) * share,
        y: station.y + (piece.y - station.y) * share,
      },
    ];
  });
}

function nearest(stations: readonly Station[], point: GroundPoint): Station | undefined {
  let best: Station | undefined;
  let least = Number.POSITIVE_INFINITY;
  for (const station of stations) {
    const squared = (station.x - point.x) ** 2 + (station.y - point.y) ** 2;
    if (squared < least) [best, least] = [station, squared];
  }
  return best;
}
