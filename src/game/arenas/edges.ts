// Refined wall outlines and rim walls, laid over a layout's own when a map is compiled with edges.

import { own } from '../core/own';
import { mapValues } from '../core/records';
import { dropCompiledCopies } from './catalogue';
import { EDGES } from './data/edges';
import { FIELD } from './field';
import { farthestVertex, vertexMean } from './geometry';
import { type StoredEdge, unpackPoints } from './stored';
import type { CompiledWall, EdgeTable, FieldFraction, Polygon, WallOverride } from './types';

const VISUAL_ONLY_EDGES = new Set(['mirror']);
/** An override made for another outline is told by its centre, as a fraction of the field. */
const CENTRE_TOLERANCE = 0.004;

export const SDMAPS_EDGES: EdgeTable = mapValues(EDGES, (walls) => ({
  walls: walls.map(unpackOverride),
  rim: [],
}));

let edgeTable = SDMAPS_EDGES;

/** Tests compile maps without refinements by passing an empty table. */
export function setEdgeTable(table: EdgeTable): void {
  edgeTable = table;
  dropCompiledCopies();
}

export function applyEdges(id: string, walls: CompiledWall[]): void {
  const edges = own(edgeTable, id);
  if (!edges) return;
  for (const override of edges.walls) {
    const wall = walls[override.i];
    if (!wall || !belongsTo(override, wall)) continue;
    if (!VISUAL_ONLY_EDGES.has(id)) wall.poly = inPixels(override.poly);
    holdVisibleOutline(wall, inPixels(override.vis));
  }
  for (const outline of edges.rim) {
    const poly = inPixels(outline);
    const centre = vertexMean(poly);
    walls.push({ ...centre, r: farthestVertex(poly, centre), kind: 'wall', poly, rim: true });
  }
}

/** Gives a wall its drawing outline so that snapshots and deep copies leave it out. */
export function holdVisibleOutline(wall: { vis?: Polygon }, outline: Polygon): void {
  Object.defineProperty(wall, 'vis', {
    value: outline,
    enumerable: false,
    writable: true,
    configurable: true,
  });
}

function belongsTo({ c: [x, y] }: WallOverride, wall: CompiledWall): boolean {
  const mean = vertexMean(wall.poly);
  return (
    Math.abs(mean.x / FIELD.W - x) <= CENTRE_TOLERANCE && Math.abs(mean.y / FIELD.H - y) <= CENTRE_TOLERANCE
  );
}

function inPixels(outline: readonly FieldFraction[]): Polygon {
  return outline.map(([x, y]) => ({ x: x * FIELD.W, y: y * FIELD.H }));
}

function unpackOverride({ centre, collision, visible = collision }: StoredEdge, index: number): WallOverride {
  const fractions = (flat: readonly number[]) =>
    unpackPoints(flat).map(({ x, y }): FieldFraction => [x / 1e4, y / 1e4]);
  return { i: index, c: fractions(centre)[0] ?? [0, 0], poly: fractions(collision), vis: fractions(visible) };
}
