// Darkens the crevices, the foot and the underside of a piece, by looking around each vertex in a coarse grid of it.
import { Box3, type BufferGeometry, Vector3 } from 'three';
import { smoothstep } from '../../../../../game/core/numbers';

/**
 * Dims baked vertex colours by how closed in each vertex is. `voxelAO` boxes the whole geometry,
 * `SurfaceGrid` marks the cells its triangles cross, and then each vertex sends probes out along
 * its normal into that grid. Triangles are read as nine numbers in a row, so the geometry must
 * have no index. The colours are overwritten, so a second call darkens them again.
 */
const GRID = { cellsAcross: 26, smallestCell: 1.4, padding: 7, sampleStep: 0.6 };
/** Distances are in cells. */
const PROBES = [1.9, 3.2, 5, 7.5].flatMap((distance, ring) =>
  [0, 0.7, -0.7].map((aside) => ({ distance, aside, weight: 1 / (1 + 0.6 * ring) })),
);
const TOTAL_WEIGHT = PROBES.reduce((sum, { weight }) => sum + weight, 0);

/** Multiplies the vertex colours in place. */
export function voxelAO(geometry: BufferGeometry, strength: number): void {
  const positions = geometry.getAttribute('position').array;
  const normals = geometry.getAttribute('normal').array;
  const colors = geometry.getAttribute('color').array;
  const box = new Box3().setFromArray(positions);
  const grid = new SurfaceGrid(positions, box);
  const normal = new Vector3();
  for (let at = 0; at < positions.length; at += 3) {
    // Strength 0.6 with 0.3 of the probe weight hit gives 1 - 0.225 = 0.775; full cover would give
    // 0.25, which the floor lifts to 0.28. `normal` is filled here and read again for the
    // underside below.
    const crevice = Math.max(0.28, 1 - strength * grid.occlusion(at, normal.fromArray(normals, at)) * 1.25);
    // For a piece 100 high the shade at the foot ends at 21: the factor is 0.6 on the ground, 0.8
    // at 10.5 and 1 from there up.
    const foot = 0.6 + 0.4 * smoothstep(0, 5 + 0.16 * box.max.y, positions[at + 1]);
    const factor = crevice * foot * (0.82 + 0.18 * Math.min(1, 0.5 * normal.y + 0.85));
    for (let channel = at; channel < at + 3; channel++) colors[channel] *= factor;
  }
}

const side = new Vector3();

/** The cells that a surface passes through. */
class SurfaceGrid {
  /** The vertices in cell units. */
  private readonly points: Float64Array;
  private readonly size: Vector3;
  private readonly marked: Uint8Array;

  constructor(positions: ArrayLike<number>, box: Box3) {
    const extent = box.getSize(new Vector3());
    const cell = Math.max(GRID.smallestCell, Math.max(extent.x, extent.y, extent.z) / GRID.cellsAcross);
    const least = box.min.toArray();
    this.points = new Float64Array(positions.length);
    for (let at = 0; at < positions.length; at++)
      this.points[at] = (positions[at] - least[at % 3]) / cell + GRID.padding;
    // Changes `extent` itself, so the cell size has to be worked out first.
    this.size = extent
      .divideScalar(cell)
      .ceil()
      .addScalar(2 * GRID.padding);
    this.marked = new Uint8Array(this.size.x * this.size.y * this.size.z);
    for (let at = 0; at < positions.length; at += 9) this.markTriangle(at);
  }

  /** The weighted share of the probes above the vertex that meet the surface. */
  occlusion(at: number, normal: Vector3): number {
    const { points } = this;
    // A nearly vertical normal has almost no x and z, too little for the other formula to give a
    // steady direction. Both results are perpendicular to the normal.
    if (Math.abs(normal.y) > 0.9) side.set(0, normal.z, -normal.y).normalize();
    else side.set(-normal.z, 0, normal.x).normalize();
    let hits = 0;
    // The nearest probes are 1.9 cells off the surface, more than a cell's diagonal of 1.73, so a
    // flat face does not shade itself.
    for (const { distance, aside, weight } of PROBES) {
      const cell = this.cellAt(
        points[at] + (normal.x + side.x * aside) * distance,
        points[at + 1] + (normal.y + side.y * aside) * distance,
        points[at + 2] + (normal.z + side.z * aside) * distance,
      );
      // The farthest probes reach 9.2 cells, past the padding of 7, and whatever leaves the grid
      // counts as open.
      if (cell >= 0) hits += weight * this.marked[cell];
    }
    return hits / TOTAL_WEIGHT;
  }

  private markTriangle(a: number): void {
    const { points } = this;
    const [b, c] = [a + 3, a + 6];
    const longest = Math.max(this.edgeLength(a, b), this.edgeLength(b, c), this.edgeLength(c, a));
    // Keeps samples within 0.6 of a cell of each other along the edges. A longest edge of 3 cells
    // gives 5 steps and 21 points; the minimum of one step avoids a division by zero.
    const steps = Math.max(1, Math.ceil(longest / GRID.sampleStep));
    for (let i = 0; i <= steps; i++) {
      for (let k = 0; k <= steps - i; k++) {
        const u = i / steps;
        const v = k / steps;
        const w = 1 - u - v;
        const x = points[a] * u + points[b] * v + points[c] * w;
        const y = points[a + 1] * u + points[b + 1] * v + points[c + 1] * w;
        const z = points[a + 2] * u + points[b + 2] * v + points[c + 2] * w;
        this.marked[this.cellAt(x, y, z)] = 1;
      }
    }
  }

  private edgeLength(from: number, to: number): number {
    const { points } = this;
    return Math.sqrt(
      (points[from] - points[to]) ** 2 +
        (points[from + 1] - points[to + 1]) ** 2 +
        (points[from + 2] - points[to + 2]) ** 2,
    );
  }

  /** -1 outside the grid. */
  private cellAt(x: number, y: number, z: number): number {
    const { size } = this;
    if (x < 0 || y < 0 || z < 0 || x >= size.x || y >= size.y || z >= size.z) return -1;
    return (Math.floor(z) * size.y + Math.floor(y)) * size.x + Math.floor(x);
  }
}
