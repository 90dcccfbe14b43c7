// The cliff terrain as one mesh: fine near the edge, coarse far away, with no cells over the floor.
import { BufferGeometry, Float32BufferAttribute } from 'three';
import { smoothstep } from '../../../../game/core/numbers';
import { fbm2, hash2 } from '../../../kit3d/geometry';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { type CliffTerrain, rimDistance } from './cliffs';

/** The step between grid lines while the last one is nearer to the edge than `until`. */
const OUTWARD_STEPS = [
  { until: 200, step: 7 },
  { until: 460, step: 20 },
  { until: 900, step: 60 },
  { until: 2200, step: 160 },
];
/** The knots of the map's wavy border lie about this far apart. */
const ALONG_STEP = 40;
/**
 * Factors on the grid steps. The finest outward step of 7 becomes 8.75 on high and 21 on low.
 */
const COARSENESS: Record<QualityTier, { outward: number; along: number }> = {
  high: { outward: 1.25, along: 1 },
  medium: { outward: 2, along: 1 },
  low: { outward: 3, along: 2 },
};
const WARM_BAND = [1.1, 0.97, 0.88];
const PLAIN_BAND = [1, 1, 1];

/**
 * Walks the cells of a grid that reaches beyond the floor on all sides and creates a vertex when
 * the first cell asks for it. Neighbouring cells share vertices, which makes the computed normals
 * smooth.
 */
export function rimGeometry(W: number, H: number, cliff: CliffTerrain, quality: QualityTier): BufferGeometry {
  const columns = gridLines(W, quality);
  const rows = gridLines(H, quality);
  const positions: number[] = [];
  const outside: number[] = [];
  // -1 marks a grid point without a vertex. Points that lie only among skipped cells keep it and
  // never reach the buffers.
  const vertexNumbers = new Int32Array(columns.length * rows.length).fill(-1);
  const vertex = (column: number, row: number) => {
    const at = row * columns.length + column;
    if (vertexNumbers[at] < 0) {
      const [x, z] = [columns[column], rows[row]];
      positions.push(x, cliff.terrain(x, z), z);
      // `push` returns the new length, so one less is the new vertex's number. It also fits
      // `positions`, since both lists grow together.
      vertexNumbers[at] = outside.push(rimDistance(cliff.eff, x, z).d) - 1;
    }
    return vertexNumbers[at];
  };

  const index: number[] = [];
  for (let row = 0; row < rows.length - 1; row++) {
    for (let column = 0; column < columns.length - 1; column++) {
      // Testing a cell's first corner is enough, because grid lines run exactly through 0 and the
      // full size, so no cell straddles the floor's edge.
      if (columns[column] >= 0 && columns[column] < W && rows[row] >= 0 && rows[row] < H) continue;
      const [right, below] = [vertex(column + 1, row), vertex(column, row + 1)];
      // This order makes both triangles face up, given ascending grid lines. The slope tests in
      // the shader and in `paintBands` rely on it.
      index.push(vertex(column, row), below, right, right, below, vertex(column + 1, row + 1));
    }
  }
  const geometry = new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(positions, 3))
    .setAttribute('aOut', new Float32BufferAttribute(outside, 1))
    .setIndex(index);
  // Has to come before `paintBands`, which reads the normals.
  geometry.computeVertexNormals();
  if (cliff.frame.detail) paintBands(geometry);
  return geometry;
}

/**
 * The distance carries over from one band to the next, and a band may overshoot its limit by part
 * of a step: on high, 23 steps of 8.75 end at 201.25, and the steps of 25 continue from there.
 */
function gridLines(size: number, quality: QualityTier): number[] {
  const coarseness = COARSENESS[quality];
  const outward: number[] = [];
  let distance = 0;
  for (const { until, step } of OUTWARD_STEPS) {
    while (distance < until) {
      distance += step * coarseness.outward;
      outward.push(distance);
    }
  }
  // A side of 1000 gets 25 pieces of 40 on high and 13 of about 77 on low. Even a tiny side gets
  // two.
  const pieces = Math.max(2, Math.round(size / (ALONG_STEP * coarseness.along)));
  const along = Array.from({ length: pieces + 1 }, (_, piece) => (piece / pieces) * size);
  // The outward distances are negated and reversed so that the whole list ascends.
  return [...outward.map((out) => -out).reverse(), ...along, ...outward.map((out) => size + out)];
}

/** Light and dark rock layers on the steep faces. */
function paintBands(geometry: BufferGeometry): void {
  const position = geometry.getAttribute('position');
  const normal = geometry.getAttribute('normal');
  const colors: number[] = [];
  for (let index = 0; index < position.count; index++) {
    const [x, y, z] = [position.getX(index), position.getY(index), position.getZ(index)];
    // Layers are 26 high, and the sine bends them by up to two layers so that they do not run
    // level.
    const band = Math.floor(y / 26 + 2 * Math.sin(0.004 * x + 0.003 * z));
    const steep = 1 - smoothstep(0.5, 0.85, normal.getY(index));
    const streaks = 0.8 + 0.3 * fbm2((x + z) * 0.07, y * 0.012, 2);
    const value = (0.6 + 0.78 * hash2(band, 3.7)) * (0.55 + 0.7 * smoothstep(-60, 170, y)) * streaks;
    // One hash per layer picks its tint. Where the ground is flat, `steep` is 0 and the colour is
    // exactly 1, leaving the material's own colour untouched.
    for (const channel of hash2(band, 9.1) > 0.6 ? WARM_BAND : PLAIN_BAND)
      colors.push(1 + (value * channel - 1) * steep);
  }
  geometry.setAttribute('color', new Float32BufferAttribute(colors, 3));
}
