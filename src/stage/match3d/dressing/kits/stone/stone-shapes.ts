// The raw shapes of the stone kits: rocks cut by planes, and masses stacked from rings.
import { type BufferGeometry, IcosahedronGeometry, Vector3 } from 'three';
import { mergeVertices } from 'three/addons/utils/BufferGeometryUtils.js';
import { between, deform, fbmNoise3, plusMinus, type Random, ridgedNoise3 } from '../../../../kit3d/geometry';
import type { Triple } from '../../../scene/looks';
import { type Level, ringOf, skin, squat, xf } from '../shaping';

export interface RockOptions {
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

/** Height, radius as a factor of `R`, and an offset in units of `R`. */
export interface MassRing {
  y: number;
  s: number;
  dx?: number;
  dz?: number;
}

export interface MassOptions {
  R: number;
  rings: readonly MassRing[];
  /** Vertices around. */
  M: number;
  /** Shifts the noise, and is the direction of the shear. */
  seed: number;
  gully: number;
  wob: number;
  shear: number;
  lean: number;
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

/** A mesa or a hoodoo: lumpier and more deeply gullied toward its top, open below. */
export function tierMass({ R, rings, M, seed, gully, wob, shear, lean }: MassOptions): BufferGeometry {
  const height = Math.max(1, rings[rings.length - 1].y);
  const corners = rings.map(({ y, s: width, dx = 0, dz = 0 }, ring) => {
    const up = y / height;
    const east = R * (shear * up * Math.cos(seed) + dx);
    const south = R * (shear * up * Math.sin(seed) + dz);
    return ringOf(M, (angle): Triple => {
      const [c, s] = [Math.cos(angle), Math.sin(angle)];
      const lump = fbmNoise3(1.3 * c + seed + 1.9 * ring, 1.3 * s + 2.3 * ring, 0.7 * seed + ring, 3);
      const crag = ridgedNoise3(3.4 * c + seed + ring, 3.4 * s, 0.7 * ring, 2) - 0.45;
      const broadGully = ridgedNoise3(2.3 * c + seed, 1.4 * up, 2.3 * s, 2);
      const fineGully = ridgedNoise3(6 * c + seed, 0.8 * up + 0.3 * ring, 6 * s, 2) - 0.35;
      const bulge = wob * ((1 + up) * (2 * lump - 1) + 0.9 * crag);
      const radius = R * width * (1 + bulge - gully * (up * broadGully + 0.9 * (0.25 + up) * fineGully));
      const waver =
        ring > 0 && ring < rings.length - 1 ? 2.2 * (fbmNoise3(3 * c + ring, 3 * s, seed, 2) - 0.5) : 0;
      return [east + c * radius, Math.max(0, y + waver + lean * R * c * up), south + s * radius];
    });
  });
  return skin(corners, [0, meanHeight(corners[corners.length - 1]), 0]);
}

export function meanHeight(ring: readonly Triple[]): number {
  return ring.reduce((sum, [, y]) => sum + y, 0) / ring.length;
}

/** Indexed, so that each corner is shaped once instead of once for each of its six faces. */
function unitSphere(detail: number): BufferGeometry {
  const sphere =
    spheres.get(detail) ??
    mergeVertices(new IcosahedronGeometry(1, detail).deleteAttribute('normal').deleteAttribute('uv'));
  spheres.set(detail, sphere);
  return sphere.clone();
}
