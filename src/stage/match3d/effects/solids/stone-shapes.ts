// The two stone shapes: a twisted six-sided spike of height 1 and a lumpy rock of height 1.15, both standing on 0.

import { BufferGeometry, Float32BufferAttribute, IcosahedronGeometry } from 'three';
import { sineHash } from '../../../../game/core/noise';
import { TAU } from '../../../../game/core/numbers';
import { deform } from '../../../kit3d/geometry/solids';

const SIDES = 6;
/**
 * From the foot up. The last radius is 0, so its six corners fall together in the tip.
 */
const SPIKE_RINGS = [
  { height: 0, radius: 1, twist: 0 },
  { height: 0.28, radius: 1.14, twist: 0.22 },
  { height: 0.66, radius: 0.5, twist: 0.45 },
  { height: 1, radius: 0, twist: 0.6 },
] as const;
const ROCK_HEIGHT = 1.15;

/**
 * Builds rings of corners and joins each to the one below. The foot stays open, and there are no
 * normals, as the stone shaders work out their own.
 */
export function spikeGeometry(): BufferGeometry {
  const corners: number[] = [];
  const triangles: number[] = [];
  for (const [ring, { height, radius, twist }] of SPIKE_RINGS.entries()) {
    for (let side = 0; side < SIDES; side++) {
      const angle = (side / SIDES) * TAU + twist + (hashNoise(13 * ring + side) - 0.5) * 0.3;
      const distance = radius * (0.86 + 0.28 * hashNoise(7 * ring + 3 * side));
      corners.push(Math.cos(angle) * distance, height, Math.sin(angle) * distance);
      const here = ring * SIDES + side;
      // The remainder closes the ring: for side 5 of ring 1, `here` is 11 and `next` is 6, which
      // gives the triangles 5, 11, 0 and 0, 11, 6.
      const next = ring * SIDES + ((side + 1) % SIDES);
      if (ring > 0) triangles.push(here - SIDES, here, next - SIDES, next - SIDES, here, next);
    }
  }
  return new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(corners, 3))
    .setIndex(triangles);
}

export function rockChunkGeometry(): BufferGeometry {
  // The new place must depend on the old one alone: triangles have their own copies of a shared
  // corner, and these have to land together.
  const rock = deform(new IcosahedronGeometry(1, 1), (vertex) => {
    const { x, y, z } = vertex;
    const bulge = 0.78 + 0.5 * hashNoise(3.1 * x + 5.7 * y + 7.3 * z);
    const height = y * (0.8 + 0.3 * hashNoise(9 * x + 4 * z)) - (y < -0.4 ? 0.15 : 0) + 0.1 * Math.max(0, y);
    vertex.set(x * bulge * (1 + 0.15 * Math.sin(4 * y)), height, z * bulge * (1 + 0.15 * Math.cos(4 * y)));
  });
  rock.computeBoundingBox();
  const low = rock.boundingBox?.min.y ?? -1;
  const high = rock.boundingBox?.max.y ?? 1;
  // Moved first, so that the foot is at 0 and stays there when scaled: from -0.9 to 1.1 becomes 0
  // to 2, then 0 to 1.15.
  return rock.translate(0, -low, 0).scale(1, ROCK_HEIGHT / (high - low), 1);
}

/** Rounded first: the copies of a corner differ in their last bits, and the rock would split along its edges. */
function hashNoise(value: number): number {
  // Thus 1.9999999 and 2.0000001 both count as 2.
  return sineHash(Math.round(value * 1000) / 1000, 1);
}
