// Whether a foot lands in water, which decides between a splash and dust.
import { insidePolygon } from '../../../game/arenas/geometry';

interface Place {
  readonly x: number;
  readonly y: number;
}

interface WaterBody extends Place {
  readonly rx?: number;
  readonly ry?: number;
  readonly r?: number;
  readonly poly?: readonly Place[];
}

/** A match state is one. */
interface WateredWorld {
  readonly arena?: { readonly water?: readonly WaterBody[] };
  readonly rules?: { readonly livingArena?: { readonly pd?: readonly WaterBody[] } } | null;
}

export function inWater(world: WateredWorld, x: number, y: number): boolean {
  // A polygon of three or more points decides alone; otherwise the body is an ellipse, and `r`
  // stands in for a radius not given. With neither, the radius is 0 and nothing is covered.
  const covers = (body: WaterBody): boolean => {
    if (body.poly && body.poly.length > 2) return insidePolygon(body.poly, x, y);
    const rx = body.rx ?? body.r ?? 0;
    const ry = body.ry ?? body.r ?? 0;
    // The rim counts as water. With radii 4 and 2, a point 2 across and 1 down gives 0.25 + 0.25 =
    // 0.5, inside.
    return rx > 0 && ry > 0 && ((x - body.x) / rx) ** 2 + ((y - body.y) / ry) ** 2 <= 1;
  };
  return Boolean(world.arena?.water?.some(covers) || world.rules?.livingArena?.pd?.some(covers));
}
