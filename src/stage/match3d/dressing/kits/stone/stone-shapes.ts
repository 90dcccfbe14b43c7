// The raw shapes of the stone kits: rocks cut by planes, and masses stacked from rings.
import { type BufferGeometry, IcosahedronGeometry, Vector3 } from 'three';
import { mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { between, deform, fbmNoise3, plusMinus, type Random } from '../../../../kit3d/geometry';
import { type Level, squat, xf } from '../shaping';

interface RockOptions {
  /** Side planes, and the range of their distances from the centre. */
  planes?: number;
  lo?: number;
  hi?: number;
  /** Roughness. */
  amp?: number;
  flat?: number;
  /** Where the rock is cut off below. */
  sink?: number;
  /** Slope and distance of the top plane; the distance is drawn when absent. */
  tilt?: number;
  top?: number;
}

const ROCK_RADIUS = 1.08;
const spheres = new Map<number, BufferGeometry>();

/** A rock of about radius 1 with flat faces and sharp edges. */
export function polyRock(rng: Random, detail: number, options: RockOptions = {}): BufferGeometry {
  const { planes = 10, lo = 0.62, hi = 0.95, amp = 0.05, flat = 1, sink = -0.3, tilt = 0.35, top } = options;
  const cuts = Array.from({ length: planes }, () => ({
    normal: new Vector3(rng() - 0.5, (rng() - 0.3) * 1.1, rng() - 0.5).normalize(),
    distance: between(rng, lo, hi),
  }));
  cuts.push({
    normal: new Vector3(plusMinus(rng, tilt / 2), 1, plusMinus(rng, tilt / 2)).normalize(),
    distance: top ?? between(rng, 0.8, 0.92),
  });
  const offset = rng() * 50;
  return deform(unitSphere(detail), (vertex) => {
    let reach = ROCK_RADIUS;
    for (const { normal, distance } of cuts) {
      const facing = vertex.dot(normal);
      if (facing > 0.0001) reach = Math.min(reach, distance / facing);
    }
    vertex.multiplyScalar(
      reach * (1 + amp * (2 * fbmNoise3(2 * vertex.x + offset, 2 * vertex.y, 2 * vertex.z + offset, 3) - 1)),
    );
    vertex.y = Math.max(sink, vertex.y * flat);
  });
}

/** Two small stones in front of an edge piece of that length and depth. */
export function loosePebbles(
  level: Level,
  length: number,
  depth: number,
  size: number,
  flatness: number,
): BufferGeometry[] {
  return [0, 1].map(() =>
    xf(polyRock(level.rng, 1, { planes: 5 }), {
      at: [length * level.plusMinus(0.6), 0, depth * level.between(0.95, 1.25)],
      yaw: level.yaw(),
      scale: squat(size, flatness),
    }),
  );
}

/** Indexed, so that each corner is shaped once instead of once for each of its six faces. */
function unitSphere(detail: number): BufferGeometry {
  const sphere =
    spheres.get(detail) ??
    mergeVertices(new IcosahedronGeometry(1, detail).deleteAttribute('normal').deleteAttribute('uv'));
  spheres.set(detail, sphere);
  return sphere.clone();
}
