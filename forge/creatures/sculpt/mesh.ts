// Triangles with everything a creature's vertex carries, and the few things done to all of them alike.
import { type Rgb, rgb, shade } from './color';
import { add, cross, dot, length, mirror, step, sub, UP, unit, type V3, ZERO } from './vector';

/** Bone name -> share. */
export type Weights = Readonly<Record<string, number>>;

export interface Vertex {
  at: V3;
  normal: V3;
  color: Rgb;
  /** Drawn unlit, in full colour. */
  glow: boolean;
  /** 0 at a piece's root, 1 at its tip: spreads it over a chain of bones. */
  along: number;
  weights: Weights;
}

export interface Mesh {
  vertices: Vertex[];
  triangles: number[];
}

const INK = rgb('#0c0714');
const PAINTED_SUN = unit([-0.45, 0.8, 0.4]);

export function vertex(at: V3, color: Rgb, more: Partial<Vertex> = {}): Vertex {
  return { at, normal: UP, color, glow: false, along: 0, weights: {}, ...more };
}

/** A sheet of quads from rows of equal length. Seen from its front, rows go up and columns go right. */
export function sheet(rows: readonly (readonly Vertex[])[], closed = false): Mesh {
  const columns = rows[0].length;
  const triangles: number[] = [];
  for (let row = 0; row < rows.length - 1; row++) {
    for (let column = 0; column < (closed ? columns : columns - 1); column++) {
      const here = row * columns + column;
      const next = row * columns + ((column + 1) % columns);
      triangles.push(here, next, next + columns, here, next + columns, here + columns);
    }
  }
  return { vertices: rows.flat(), triangles };
}

export function join(meshes: readonly Mesh[]): Mesh {
  const whole: Mesh = { vertices: [], triangles: [] };
  for (const { vertices, triangles } of meshes) {
    const first = whole.vertices.length;
    for (const corner of vertices) whole.vertices.push(corner);
    for (const index of triangles) whole.triangles.push(index + first);
  }
  return whole;
}

export function reshape(mesh: Mesh, change: (corner: Vertex) => Partial<Vertex>): Mesh {
  return {
    vertices: mesh.vertices.map((corner) => ({ ...corner, ...change(corner) })),
    triangles: mesh.triangles,
  };
}

export function insideOut(mesh: Mesh): Mesh {
  return { vertices: mesh.vertices, triangles: mesh.triangles.slice().reverse() };
}

export function mirrored(mesh: Mesh): Mesh {
  return insideOut(reshape(mesh, ({ at, normal }) => ({ at: mirror(at), normal: mirror(normal) })));
}

/** Winds the triangles so that most of them show the side their normals name. */
export function woundByNormals(mesh: Mesh): Mesh {
  let agreement = 0;
  for (let index = 0; index < mesh.triangles.length; index += 3) {
    agreement += dot(faceNormal(mesh, index), mesh.vertices[mesh.triangles[index]].normal);
  }
  return agreement < 0 ? insideOut(mesh) : mesh;
}

export function smoothed(mesh: Mesh): Mesh {
  const sums = mesh.vertices.map(() => ZERO);
  for (let inner = 0; inner < mesh.triangles.length; inner += 3) {
    const normal = faceNormal(mesh, inner);
    for (const index of mesh.triangles.slice(inner, inner + 3)) sums[index] = add(sums[index], normal);
  }
  const vertices = mesh.vertices.map((corner, index) => ({
    ...corner,
    normal: length(sums[index]) > 1e-9 ? unit(sums[index]) : corner.normal,
  }));
  return { vertices, triangles: mesh.triangles };
}

/** Gives every triangle corners of its own, hence hard edges. */
export function faceted(mesh: Mesh): Mesh {
  const vertices: Vertex[] = [];
  for (let inner = 0; inner < mesh.triangles.length; inner += 3) {
    const normal = faceNormal(mesh, inner);
    if (length(normal) < 1e-7) continue;
    for (const index of mesh.triangles.slice(inner, inner + 3))
      vertices.push({ ...mesh.vertices[index], normal: unit(normal) });
  }
  return { vertices, triangles: vertices.map((_, index) => index) };
}

/** Unlit pieces carry a little painted light, so that overlapping flames stay apart. */
export function glowing(mesh: Mesh): Mesh {
  return reshape(mesh, ({ color, normal }) => ({
    glow: true,
    color: shade(color, 0.8 + 0.34 * dot(normal, PAINTED_SUN)),
  }));
}

/** The line round a small figure: its shape once more, larger by `width`, dark, and seen from the inside only. */
export function inkLine({ vertices, triangles }: Mesh, width: number): Mesh {
  const corners = new Map<string, number>();
  const welded = triangles.map((index) => {
    const place = vertices[index].at.join();
    const corner = corners.get(place) ?? index;
    corners.set(place, corner);
    return corner;
  });
  const shell = smoothed(compact(vertices, welded));
  return insideOut(
    reshape(shell, ({ at, normal }) => ({ at: step(at, normal, width), color: INK, glow: true })),
  );
}

/** Only the vertices that the given triangles use. */
export function compact(vertices: readonly Vertex[], triangles: Iterable<number>): Mesh {
  const kept: Mesh = { vertices: [], triangles: [] };
  const moved = new Map<number, number>();
  for (const index of triangles) {
    const place = moved.get(index) ?? kept.vertices.push(vertices[index]) - 1;
    moved.set(index, place);
    kept.triangles.push(place);
  }
  return kept;
}

function faceNormal({ vertices, triangles }: Mesh, first: number): V3 {
  const origin = vertices[triangles[first]].at;
  return cross(
    sub(vertices[triangles[first + 1]].at, origin),
    sub(vertices[triangles[first + 2]].at, origin),
  );
}
