// Distance field to triangles: naive surface nets, with every vertex then moved onto the true surface.
import { evaluate, FAR, gradient, type Soft, settle, valueAt } from '../sculpt/field';
import { distance, unit, type V3 } from '../sculpt/vector';

export interface Surface {
  /** Each point with the shapes that can matter there. */
  readonly points: { at: V3; normal: V3; near: readonly Soft[] }[];
  /**
   * Indices into `points`, three to a triangle.
   */
  readonly triangles: number[];
}

interface Grid {
  readonly origin: V3;
  /**
   * Samples along each axis, one more than a multiple of `BLOCK`.
   */
  readonly size: V3;
  readonly cell: number;
  /**
   * Distances at the grid's points, negative inside the body, with x running fastest.
   */
  readonly values: Float32Array;
}

/** A cube of cells that the surface may pass through. */
interface Block {
  readonly corner: V3;
  readonly near: Soft[];
}

const BLOCK = 4;
/** Shapes this much farther than the nearest still tint and carry the skin. */
const INFLUENCE = 0.45;
/**
 * The bits of the index are the offsets along x, y and z: 5 is [1, 0, 1].
 */
const CORNERS = Array.from({ length: 8 }, (_, index): V3 => [index & 1, (index >> 1) & 1, index >> 2]);
/**
 * The twelve edges of a cell, each from the corner without a bit to the one with it, as in 5 to 7.
 */
const EDGES = CORNERS.flatMap((_, corner) =>
  [1, 2, 4].filter((bit) => !(corner & bit)).map((bit) => [corner, corner | bit]),
);

export function surfaceOf(softs: readonly Soft[], cell: number): Surface {
  const grid = gridAround(softs, cell);
  // All blocks must be sampled before the first crossing is sought, because cells on a block's
  // high side read samples that belong to its neighbours.
  const blocks = sampleBlocks(grid, softs);
  const surface: Surface = { points: [], triangles: [] };
  const pointOfCell = new Map<number, number>();
  for (const { corner, near } of blocks) {
    eachCell(corner, (x, y, z) => {
      const rough = crossing(grid, x, y, z);
      if (!rough) return;
      const at = settle(near, rough, 2, cell * 0.6);
      // `push` returns the new length, so one less is the index of the point just added.
      pointOfCell.set(
        indexOf(grid, x, y, z),
        surface.points.push({ at, normal: unit(gradient(near, at)), near }) - 1,
      );
    });
  }
  const strides = [1, grid.size[0], grid.size[0] * grid.size[1]];
  // Looks at the three grid edges that leave the low corner of each cell with a point. Where the
  // sign changes along one, the four cells round that edge are joined by two triangles.
  for (const here of pointOfCell.keys()) {
    for (const [axis, stride] of strides.entries()) {
      const solid = grid.values[here] < 0;
      // The comparison with 0 binds tighter than `===`, so this compares the two signs.
      if (solid === grid.values[here + stride] < 0) continue;
      const [strideAcross, strideUp] = [strides[(axis + 1) % 3], strides[(axis + 2) % 3]];
      const [a, b, c, d] = [here - strideAcross - strideUp, here - strideUp, here, here - strideAcross].map(
        (index) => pointOfCell.get(index) ?? -1,
      );
      // `c` is the cell itself and has a point for certain. The order of corners flips with the
      // side that is solid, so that the triangles face outwards.
      if (Math.min(a, b, d) >= 0)
        surface.triangles.push(...(solid ? [a, b, c, a, c, d] : [a, c, b, a, d, c]));
    }
  }
  return surface;
}

function gridAround(softs: readonly Soft[], cell: number): Grid {
  // Carving shapes take away and cannot enlarge the body, so they do not count for the bounds. At
  // least one solid shape is needed, or the bounds are infinite.
  const solid = softs.filter(({ carve }) => !carve);
  const low = (axis: number): number =>
    Math.min(...solid.map(({ center, reach }) => center[axis] - reach)) - cell * BLOCK;
  const high = (axis: number): number =>
    Math.max(...solid.map(({ center, reach }) => center[axis] + reach)) + cell * BLOCK;
  // Rounds up to whole blocks: an extent of 10 cells becomes 12 and so 13 samples.
  const cells = (axis: number): number => Math.ceil((high(axis) - low(axis)) / cell / BLOCK) * BLOCK + 1;
  const size: V3 = [cells(0), cells(1), cells(2)];
  return {
    origin: [low(0), low(1), low(2)],
    size,
    cell,
    values: new Float32Array(size[0] * size[1] * size[2]).fill(FAR),
  };
}

/** Fills the grid, exactly only near the surface, and returns the blocks there. */
function sampleBlocks(grid: Grid, softs: readonly Soft[]): Block[] {
  const { origin, size, cell, values } = grid;
  // A block reaches about 3.46 cells from its middle to a corner, so a radius of four cells covers
  // it.
  const radius = cell * BLOCK;
  const blocks: Block[] = [];
  for (let z = 0; z < size[2] - 1; z += BLOCK) {
    for (let y = 0; y < size[1] - 1; y += BLOCK) {
      for (let x = 0; x < size[0] - 1; x += BLOCK) {
        const middle = placeOf(grid, x + BLOCK / 2, y + BLOCK / 2, z + BLOCK / 2);
        const close = softs.filter(
          ({ center, reach }) => distance(middle, center) - reach < radius + INFLUENCE,
        );
        const value = valueAt(close, middle);
        // Deep inside no exact values are needed, but the sign is: left at `FAR`, these samples
        // would count as outside and raise a false surface within the body.
        if (value < -radius * 1.3)
          eachCell([x, y, z], (cellX, cellY, cellZ) =>
            values.fill(value, indexOf(grid, cellX, cellY, cellZ), indexOf(grid, cellX, cellY, cellZ) + 1),
          );
        if (Math.abs(value) > radius * 1.3) continue;
        // A narrower choice by true distance, with room for shapes that blend in from farther off.
        const near = close.filter(
          (soft) => soft.distance(...middle) < radius + Math.max(soft.blend * 1.5, 0.3),
        );
        blocks.push({ corner: [x, y, z], near });
        eachCell([x, y, z], (cellX, cellY, cellZ) => {
          values[indexOf(grid, cellX, cellY, cellZ)] = evaluate(
            near,
            origin[0] + cellX * cell,
            origin[1] + cellY * cell,
            origin[2] + cellZ * cell,
          );
        });
      }
    }
  }
  return blocks;
}

/** The mean of the places where the surface cuts a cell's edges. */
function crossing(grid: Grid, x: number, y: number, z: number): V3 | undefined {
  const values = CORNERS.map(
    (corner) => grid.values[indexOf(grid, x + corner[0], y + corner[1], z + corner[2])],
  );
  const sum = [0, 0, 0];
  let cuts = 0;
  for (const [from, to] of EDGES) {
    if (values[from] < 0 === values[to] < 0) continue;
    // Where a straight line between the two values meets 0: from -1 to 3 that is 0.25. The signs
    // differ, so the divisor cannot be 0.
    const share = values[from] / (values[from] - values[to]);
    for (let axis = 0; axis < 3; axis++)
      sum[axis] += CORNERS[from][axis] + (CORNERS[to][axis] - CORNERS[from][axis]) * share;
    cuts++;
  }
  return cuts ? placeOf(grid, x + sum[0] / cuts, y + sum[1] / cuts, z + sum[2] / cuts) : undefined;
}

/**
 * Counts through a block with x fastest: index 27 is the cell at +3, +2, +1.
 */
function eachCell([x, y, z]: V3, visit: (x: number, y: number, z: number) => void): void {
  for (let index = 0; index < BLOCK ** 3; index++)
    visit(x + (index % BLOCK), y + (Math.floor(index / BLOCK) % BLOCK), z + Math.floor(index / BLOCK ** 2));
}

/**
 * Must agree with the strides in `surfaceOf`, which step to neighbours by adding to this index.
 */
function indexOf({ size }: Grid, x: number, y: number, z: number): number {
  return x + size[0] * (y + size[1] * z);
}

/**
 * Fractions are allowed; block middles and crossings lie between samples.
 */
function placeOf({ origin, cell }: Grid, x: number, y: number, z: number): V3 {
  return [origin[0] + x * cell, origin[1] + y * cell, origin[2] + z * cell];
}
