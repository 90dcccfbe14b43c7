// The sparks of a lava pond. Only their bubble cells are chosen here; the shader derives each flight from the time.
import { Float32BufferAttribute, Points, type ShaderMaterial, Vector4 } from 'three';
import { boundsOf, distToPoly, pointInPoly } from '../geometry';
import type { QualityTier } from '../quality/tiers';
import { hash01, type PondShape, pondScale, withPondAttributes } from './pond-geometry';

export const SPARK_COUNTS: Record<QualityTier, number> = { high: 14, medium: 6, low: 0 };
/** The lattice of the lava's bubbles: its cell size, and its shift for each unit of the seed. */
const LATTICE = { cell: 64, shift: 91 };
const SHORE_GAP = 22;
const JETS = [0, 1, 2];

/** Nothing for a pond that has no room for a bubble. */
export function sparkPoints(shape: PondShape, count: number, material: ShaderMaterial): Points | undefined {
  const cells = sparkCells(shape).slice(0, count);
  if (cells.length === 0) return undefined;
  const eachJet = (values: (cell: number[], jet: number) => number[]) =>
    cells.flatMap((cell) => JETS.flatMap((jet) => values(cell, jet)));
  const positions = eachJet(() => [shape.centre.x, 0, shape.centre.y]);
  const jetCells = eachJet((cell) => cell);
  const jets = eachJet((_, jet) => [jet]);
  const geometry = withPondAttributes(shape, positions)
    .setAttribute('aCell', new Float32BufferAttribute(jetCells, 2))
    .setAttribute('aJ', new Float32BufferAttribute(jets, 1));
  const points = new Points(geometry, material);
  const viewport = new Vector4();
  points.frustumCulled = false;
  points.onBeforeRender = (renderer) => {
    material.uniforms.uH.value = renderer.getCurrentViewport(viewport).w;
  };
  return points;
}

/** Column and row of every cell well inside the pond, in a seeded order. */
function sparkCells({ outline, centre, radius, seed }: PondShape): number[][] {
  const scale = pondScale(radius);
  const shift = LATTICE.shift * seed;
  const cellOf = (offset: number) => Math.floor((offset / scale + shift) / LATTICE.cell);
  const middleOf = (cell: number) => ((cell + 0.5) * LATTICE.cell - shift) * scale;
  const { minX, maxX, minY, maxY } = boundsOf(outline);
  const cells: number[][] = [];
  for (let row = cellOf(minY - centre.y) - 1; row <= cellOf(maxY - centre.y) + 1; row++) {
    for (let column = cellOf(minX - centre.x) - 1; column <= cellOf(maxX - centre.x) + 1; column++) {
      const [x, y] = [centre.x + middleOf(column), centre.y + middleOf(row)];
      if (pointInPoly(x, y, outline) && distToPoly(x, y, outline) > SHORE_GAP) cells.push([column, row]);
    }
  }
  const rank = ([column, row]: number[]) => hash01(73 * column + 179 * row + Math.round(1000 * seed));
  return cells.sort((a, b) => rank(a) - rank(b));
}
