// Turns primitives and height functions into vertex-coloured parts that merge into one mesh.
import { BufferAttribute, BufferGeometry, type Color } from 'three';
import { smoothstep } from '../../../game/core/numbers';
import { boundsOf, type Outline, signedDistance } from './polygons';
import { creaseNormals } from './solids';

/** Not indexed, with exactly `position`, `normal`, `color` and `aGlow`. */
export type FormationPart = BufferGeometry;
/** Rules get a vertex's world position and the upward share of its normal, once per vertex, in order. */
export type ColorRule = (x: number, y: number, z: number, normalY: number) => Color;
export type GlowRule = (x: number, y: number, z: number, normalY: number) => number;
/** Height over a ground point that lies `depth` units inside the outline. */
export type HeightRule = (x: number, z: number, depth: number) => number;

export interface HeightfieldOptions {
  /** Smallest cell size. */
  step: number;
  maxVerts?: number;
  /** Crease angle in degrees; smooth without. */
  faceted?: number;
  /** Factor on the cell size, for coarse levels of detail. */
  detailScale?: number;
  fn: HeightRule;
  col: ColorRule;
  glow?: GlowRule;
}

// The mesh's rim dives under the floor, so no seam shows.
const SKIRT_DEPTH = 6;
const SKIRT_RISE = 4;

/** Consumes the geometry and appends it as a part. */
export function bakePiece(
  parts: FormationPart[],
  geometry: BufferGeometry,
  col: ColorRule,
  crease = 28,
  glow?: GlowRule,
) {
  const bare = new BufferGeometry()
    .setAttribute('position', geometry.getAttribute('position'))
    .setIndex(geometry.index);
  parts.push(paint(creaseNormals(bare, crease), col, glow));
}

/** Appends the height function over the outline as one part, and returns its largest height. */
export function heightfieldMesh(
  parts: FormationPart[],
  outline: Outline,
  options: HeightfieldOptions,
): number {
  const { step, maxVerts = 12000, faceted = 0, detailScale = 1, fn, col, glow } = options;
  const { width, depth } = boundsOf(outline);
  const cell = Math.max(step, Math.sqrt((width * depth) / maxVerts)) * detailScale;
  const { nodes, index } = gridOver(outline, cell, { alternates: true });
  if (index.length === 0) return 0;

  let top = 0;
  const positions = new Float32Array(nodes.length * 3);
  nodes.forEach((node, index) => {
    const height = node.depth > 0 ? Math.max(0, fn(node.x, node.z, node.depth)) : 0;
    top = Math.max(top, height);
    positions[index * 3] = node.x;
    positions[index * 3 + 1] = height + 0.15 - SKIRT_DEPTH * (1 - smoothstep(0, SKIRT_RISE, height));
    positions[index * 3 + 2] = node.z;
  });
  const mesh = new BufferGeometry()
    .setAttribute('position', new BufferAttribute(positions, 3))
    .setIndex(index);
  if (faceted > 0) {
    bakePiece(parts, mesh, col, faceted, glow);
  } else {
    // Smooth nodes look the same from all their cells, so they are painted once, before the split.
    mesh.computeVertexNormals();
    parts.push(paint(mesh, col, glow).toNonIndexed());
  }
  return top;
}

interface GridNode {
  x: number;
  z: number;
  /** Signed distance to the outline, positive inside. */
  depth: number;
}

/**
 * The upward triangles of every grid cell that has a corner inside the outline, with the nodes they use. Where their
 * diagonals alternate, a slope shows no grain.
 */
export function gridOver(
  outline: Outline,
  cell: number,
  { alternates = false } = {},
): { nodes: GridNode[]; index: number[] } {
  const box = boundsOf(outline);
  const columns = Math.ceil(box.width / cell) + 3;
  const rows = Math.ceil(box.depth / cell) + 3;
  const grid = Array.from({ length: columns * rows }, (_, at): GridNode => {
    const x = box.minX + ((at % columns) - 1) * cell;
    const z = box.minY + (Math.floor(at / columns) - 1) * cell;
    return { x, z, depth: signedDistance(x, z, outline) };
  });

  const nodes: GridNode[] = [];
  const index: number[] = [];
  const nodeNumbers = new Int32Array(grid.length).fill(-1);
  for (let row = 0; row < rows - 1; row++) {
    for (let column = 0; column < columns - 1; column++) {
      const a = row * columns + column;
      const [b, c, d] = [a + 1, a + columns, a + columns + 1];
      if (Math.max(grid[a].depth, grid[b].depth, grid[c].depth, grid[d].depth) <= 0) continue;
      const flipped = alternates && (column + row) % 2 === 0;
      for (const corner of flipped ? [a, c, d, a, d, b] : [a, c, b, b, c, d]) {
        if (nodeNumbers[corner] < 0) nodeNumbers[corner] = nodes.push(grid[corner]) - 1;
        index.push(nodeNumbers[corner]);
      }
    }
  }
  return { nodes, index };
}

function paint(geometry: BufferGeometry, col: ColorRule, glow?: GlowRule): BufferGeometry {
  const positions = geometry.getAttribute('position').array;
  const normals = geometry.getAttribute('normal').array;
  const colors = new Float32Array(positions.length);
  const glows = new Float32Array(positions.length / 3);
  for (let at = 0; at < positions.length; at += 3) {
    const x = positions[at];
    const y = positions[at + 1];
    const z = positions[at + 2];
    col(x, y, z, normals[at + 1]).toArray(colors, at);
    if (glow) glows[at / 3] = glow(x, y, z, normals[at + 1]);
  }
  geometry.setAttribute('color', new BufferAttribute(colors, 3));
  return geometry.setAttribute('aGlow', new BufferAttribute(glows, 1));
}
