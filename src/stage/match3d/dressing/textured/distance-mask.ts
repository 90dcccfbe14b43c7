// Tells the textured floor where dirt gathers (red) and where it meets a wall (green).
import { DataTexture, LinearFilter } from 'three';
import { smoothstep } from '../../../../game/core/numbers';
import {
  boundsOf,
  fbm2,
  type Outline,
  type OutlineBounds,
  scalePoly,
  signedDistance,
} from '../../../kit3d/geometry';
import type { ArenaGround } from '../types';

/**
 * Bakes a small texture over the whole arena, one texel at a time. Each texel measures its
 * distance to walls, ponds and round obstacles, mixes that with noise for worn ground, and stores
 * dirt in red and closeness to a wall in green. Polygons carry a bounding box, so that distant
 * ones are passed over cheaply.
 */
const COLUMNS = 256;
const WALL_GROWTH = 1.08;
/**
 * Must not be smaller than the distances over which the fades below run, or they would end in a
 * hard step.
 */
const REACH = { wall: 150, pond: 70 };
const ROUND_RADIUS = 30;
const FAR = 1e9;

interface Bounded {
  outline: Outline;
  box: OutlineBounds;
}

/** `offset` shifts the noise. */
export function floorDistanceMask(
  { W, H, arena }: ArenaGround,
  look: { dirtBias: number },
  offset: number,
): DataTexture {
  const walls = arena.obstacles.flatMap(({ poly }) =>
    poly && poly.length >= 3 ? [bounded(scalePoly(poly, WALL_GROWTH))] : [],
  );
  const ponds = (arena.ponds ?? []).map(bounded);
  const rounds = arena.obstacles.filter((obstacle) => !obstacle.poly);
  // Keeps texels nearly square: an arena of 3000 by 2000 gets 171 rows.
  const rows = Math.max(1, Math.round((COLUMNS * H) / W));
  const texels = new Uint8Array(COLUMNS * rows * 4);

  for (let texel = 0; texel < COLUMNS * rows; texel++) {
    const x = (((texel % COLUMNS) + 0.5) / COLUMNS) * W;
    const y = ((Math.floor(texel / COLUMNS) + 0.5) / rows) * H;
    const toWall = distanceTo(walls, x, y, REACH.wall);
    // Stays far away when there are no round obstacles, which makes their share zero.
    let toRound = FAR;
    for (const round of rounds)
      toRound = Math.min(
        toRound,
        Math.sqrt((x - round.x) ** 2 + (y - round.y) ** 2) - (round.r || ROUND_RADIUS),
      );
    // The edges are given in falling order, so each fade is 1 close by and 0 far off. Beyond 110
    // from a wall the noise is not computed.
    const atFeet =
      (toWall < 110 ? smoothstep(110, 6, toWall) * (0.45 + 0.55 * fbm2(0.01 * x, 0.01 * y)) : 0) +
      0.8 * smoothstep(70, 4, distanceTo(ponds, x, y, REACH.pond)) +
      0.55 * smoothstep(55, 4, toRound);
    // The sum at the feet can pass 1 where a wall meets a pond, so the cap keeps the byte from
    // wrapping round.
    const dirt = Math.min(1, Math.max(wearAt(x, y, offset), atFeet) * (0.55 + look.dirtBias));
    texels[texel * 4] = Math.round(255 * dirt);
    texels[texel * 4 + 1] = Math.round(255 * smoothstep(REACH.wall, 0, toWall));
    texels[texel * 4 + 3] = 255;
  }

  const texture = new DataTexture(texels, COLUMNS, rows);
  texture.magFilter = LinearFilter;
  texture.minFilter = LinearFilter;
  texture.needsUpdate = true;
  return texture;
}

/** Winding paths and bare patches. */
function wearAt(x: number, y: number, offset: number): number {
  // A path follows the line where the noise is 0.5: full strength from 0.47 to 0.53, gone at 0.41
  // and 0.59.
  const onPath = smoothstep(0.12, 0, Math.abs(2 * fbm2(0.0021 * x + offset, 0.0021 * y) - 1) - 0.06);
  // Off the paths the second noise is skipped.
  const paths = onPath && onPath * (0.55 + 0.45 * fbm2(0.006 * x, 0.006 * y + offset));
  const patches = 0.9 * smoothstep(0.55, 0.72, fbm2(0.0035 * x + 2 * offset, 0.0035 * y + 5));
  return Math.max(paths, 0.8 * patches);
}

function bounded(outline: Outline): Bounded {
  return { outline, box: boundsOf(outline) };
}

/** 0 inside. Outlines farther than `reach` are not measured. */
function distanceTo(shapes: readonly Bounded[], x: number, y: number, reach: number): number {
  let nearest = FAR;
  for (const { outline, box } of shapes) {
    // The box is widened by `reach` on each side, so no outline within reach is missed.
    if (x < box.minX - reach || x > box.maxX + reach || y < box.minY - reach || y > box.maxY + reach)
      continue;
    nearest = Math.min(nearest, Math.max(0, -signedDistance(x, y, outline)));
  }
  return nearest;
}
