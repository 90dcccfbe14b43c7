// Darkens a prop's vertex colours where its own parts, or the ground, keep the sky away.
import { Vector3 } from 'three';
import type { MeshRecord } from '../../src/stage/kit3d/props/mesh/mesh-builder';

/**
 * Estimates how much open sky each vertex sees and scales its colour by that. The triangles are
 * first sampled into a set of filled grid cells; rays from each vertex then march through that set
 * until they meet a cell, the ground or their end. The colours are changed in place.
 */
const CELL = 1 / 56;
const RAYS = 40;
/**
 * In cells. The first steps are skipped so that a surface does not shade itself; the last probe
 * lies 13 cells out, about 0.23.
 */
const MARCH = { from: 2, to: 14 };
const DARKEST = 0.42;
/** The ground throws light back, so it takes less than a leaf does. */
const GROUND_SHARE = 0.45;
/**
 * A spiral with even steps in height, which spreads the rays evenly over the sphere.
 */
const DIRECTIONS = Array.from({ length: RAYS }, (_, k) =>
  new Vector3().setFromSphericalCoords(1, Math.acos(1 - (2 * (k + 0.5)) / RAYS), 2.39996 * k),
);

/** For a mesh of unit size. Glowing parts keep their colour, and get a little more. */
export function bakeOcclusion({ n, P, N, C, G }: MeshRecord): void {
  const filled = filledCells(P);
  const [at, normal] = [new Vector3(), new Vector3()];
  for (let vertex = 0; vertex < n; vertex++) {
    const open = openness(filled, at.fromArray(P, 3 * vertex), normal.fromArray(N, 3 * vertex));
    // Half open gives 0.42 + 0.66 * 0.5 = 0.75, fully open 1.08. A glow of 1 lifts the result to
    // 1.25.
    const light = Math.max(DARKEST + (1.08 - DARKEST) * open, 1.25 * G[vertex]);
    for (let channel = 0; channel < 3; channel++) C[3 * vertex + channel] *= light;
  }
}

function openness(filled: ReadonlySet<number>, at: Vector3, normal: Vector3): number {
  const start = at.clone().addScaledVector(normal, CELL);
  let [open, total] = [0, 0];
  for (const direction of DIRECTIONS) {
    // Rays along the normal count most; those behind the surface count nothing and are not
    // marched.
    const weight = Math.max(0, direction.dot(normal));
    total += weight;
    if (weight > 0) open += weight * lightAlong(filled, start, direction);
  }
  return open / total;
}

function lightAlong(filled: ReadonlySet<number>, start: Vector3, direction: Vector3): number {
  const probe = new Vector3();
  for (let step = MARCH.from; step < MARCH.to; step++) {
    probe.copy(start).addScaledVector(direction, step * CELL);
    if (probe.y < 0) return 1 - GROUND_SHARE;
    if (filled.has(cellOf(probe))) return 0;
  }
  return 1;
}

function filledCells(positions: Float32Array): Set<number> {
  const filled = new Set<number>();
  const sample = new Vector3();
  for (let first = 0; first < positions.length; first += 9) {
    const [a, b, c] = [0, 3, 6].map((corner) => new Vector3().fromArray(positions, first + corner));
    // At least 1.5 samples per cell, so no cell is skipped along an edge: a side of 0.1 gives 9
    // steps. The lower bound of one cell keeps tiny triangles from dividing by zero.
    const steps = Math.ceil((1.5 * Math.max(a.distanceTo(b), a.distanceTo(c), CELL)) / CELL);
    b.sub(a).divideScalar(steps);
    c.sub(a).divideScalar(steps);
    for (let u = 0; u <= steps; u++) {
      for (let v = 0; u + v <= steps; v++)
        filled.add(cellOf(sample.copy(a).addScaledVector(b, u).addScaledVector(c, v)));
    }
  }
  return filled;
}

function cellOf({ x, y, z }: Vector3): number {
  // Packs three cell numbers into one key. Keys stay distinct while x and z lie within 128 cells
  // of the middle, about 2.28 units.
  return (Math.floor(y / CELL) * 256 + Math.floor(x / CELL) + 128) * 256 + Math.floor(z / CELL) + 128;
}
