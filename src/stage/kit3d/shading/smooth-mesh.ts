// Subdivides a skinned mesh once, bending each new edge point along the surface, so that it looks round up close.
// A mesh with painted vertices is left alone: all of the forge's creatures are, and they have triangles enough.
import {
  BufferGeometry,
  Float32BufferAttribute,
  type Object3D,
  type SkinnedMesh,
  Uint16BufferAttribute,
  Vector2,
  Vector3,
} from 'three';
import { skinnedMeshesIn } from '../models/resources';

interface SmoothedGeometry {
  readonly geometry: BufferGeometry;
  /**
   * Counts the whole subdivided mesh, not just what was added.
   */
  readonly tris: number;
}

/** A bone's index and its weight. */
type Influence = [bone: number, weight: number];

interface Vertex {
  readonly position: Vector3;
  readonly normal: Vector3;
  readonly uv: Vector2;
  /**
   * Read vertices have four entries, zero weights included; edge points keep only weighted bones,
   * so they may have fewer.
   */
  readonly skin: readonly Influence[];
}

/**
 * Edge points get values for these attributes alone. Another one, such as a colour, would have no
 * values there, so its mesh is refused. A name added here also needs reading, blending and writing
 * below.
 */
const KNOWN_ATTRIBUTES = ['position', 'normal', 'uv', 'skinIndex', 'skinWeight'];
const SLOTS = [0, 1, 2, 3];
/** An edge point moves by at most this share of its edge's length. */
const MOST_BEND = 0.22;

const smoothed = new WeakMap<BufferGeometry, SmoothedGeometry | undefined>();

/** Answers the number of triangles added. Each smoothed mesh keeps its source as `shippedGeo`, for its shadow. */
export function smoothSkinnedScene(scene: Object3D): number {
  let added = 0;
  for (const mesh of skinnedMeshesIn(scene)) {
    const source = mesh.geometry;
    // Tests with `has`, because a refused geometry is stored as undefined and must not be examined
    // again for the next mesh that shares it.
    if (!smoothed.has(source)) smoothed.set(source, smoothSkinnedGeometry(source));
    const result = smoothed.get(source);
    if (!result) continue;
    // Call this once per scene: a second pass would subdivide the smoothed copy again and replace
    // the source noted here.
    mesh.userData.shippedGeo = source;
    // Each mesh gets its own copy, so that changing or disposing one leaves the cached result
    // intact.
    mesh.geometry = result.geometry.clone();
    // Each triangle became four, so three quarters of the result are new: 12 become 48, which adds
    // 36.
    added += result.tris * 0.75;
  }
  return added;
}

/** The mesh as it came, before smoothing. */
export function shippedGeometry({ userData, geometry }: SkinnedMesh): BufferGeometry {
  // Object3D.clone copies userData through JSON, which leaves no real BufferGeometry here; such a
  // clone falls back to its current geometry.
  const shipped: unknown = userData.shippedGeo;
  return shipped instanceof BufferGeometry ? shipped : geometry;
}

export function smoothSkinnedGeometry(source: BufferGeometry): SmoothedGeometry | undefined {
  const { index } = source;
  const plain = Object.keys(source.attributes).every((name) => KNOWN_ATTRIBUTES.includes(name));
  const morphs = Object.keys(source.morphAttributes).length > 0;
  if (!index || !plain || morphs || !source.hasAttribute('position') || !source.hasAttribute('normal'))
    return undefined;
  const vertices = readVertices(source);
  // The splitter appends to this same array. Source vertices keep their numbers, and the array is
  // complete only after the loop below.
  const split = edgeSplitter(vertices);
  const corners: number[] = [];
  for (let corner = 0; corner + 2 < index.count; corner += 3) {
    const [p, q, r] = [index.getX(corner), index.getX(corner + 1), index.getX(corner + 2)];
    const [pq, qr, rp] = [split(p, q), split(q, r), split(r, p)];
    // Three corner triangles and the middle one, all wound like the source, so front faces stay
    // front faces.
    corners.push(p, pq, rp, pq, q, qr, rp, qr, r, pq, qr, rp);
  }
  return { geometry: writeGeometry(source, vertices, corners), tris: corners.length / 3 };
}

function readVertices(source: BufferGeometry): Vertex[] {
  const { position, normal, uv, skinIndex, skinWeight } = source.attributes;
  // Missing uv or skin attributes read as zeros; they are dropped again when the geometry is
  // written.
  return Array.from({ length: position.count }, (_, i) => ({
    position: new Vector3().fromBufferAttribute(position, i),
    normal: new Vector3().fromBufferAttribute(normal, i).normalize(),
    uv: new Vector2(uv?.getX(i), uv?.getY(i)),
    skin: SLOTS.map(
      (slot): Influence => [skinIndex?.getComponent(i, slot) ?? 0, skinWeight?.getComponent(i, slot) ?? 0],
    ),
  }));
}

/** Appends one vertex for each edge. Its place depends only on the welded ends, so that seams do not crack. */
function edgeSplitter(vertices: Vertex[]): (a: number, b: number) => number {
  const byPlace = new Map<string, { id: number; position: Vector3; normal: Vector3 }>();
  // Vertices at exactly the same coordinates share one weld with a summed normal. On a box corner,
  // the copies with different face normals thus agree on one direction.
  const welds = vertices.map(({ position, normal }) => {
    const place = position.toArray().join();
    const weld = byPlace.get(place) ?? { id: byPlace.size, position, normal: new Vector3() };
    byPlace.set(place, weld);
    weld.normal.add(normal);
    return weld;
  });
  // Normals that cancel out stay zero here, which simply gives no bend.
  for (const weld of byPlace.values()) weld.normal.normalize();
  const made = new Map<number, number>();
  return (a, b) => {
    // The same for both directions: with 24 vertices, edges 3-7 and 7-3 both give 3 * 24 + 7 = 79.
    // Copies along a seam have other numbers, so each side gets its own point with its own normal
    // and uv.
    const key = Math.min(a, b) * welds.length + Math.max(a, b);
    const known = made.get(key);
    if (known !== undefined) return known;
    // A fixed order of the ends makes both sides of a seam compute the same sum in the same order,
    // down to the last bit.
    const [from, to] = [welds[a], welds[b]].sort((first, second) => first.id - second.id);
    made.set(key, vertices.length);
    vertices.push({
      position: curvedMidpoint(from, to),
      normal: midNormal(vertices[a], vertices[b]),
      uv: vertices[a].uv.clone().lerp(vertices[b].uv, 0.5),
      skin: mergeSkin([...vertices[a].skin, ...vertices[b].skin]),
    });
    return vertices.length - 1;
  };
}

function curvedMidpoint(
  from: Pick<Vertex, 'position' | 'normal'>,
  to: Pick<Vertex, 'position' | 'normal'>,
): Vector3 {
  const edge = to.position.clone().sub(from.position);
  // Each end pushes along its normal by an eighth of how far the edge leaves its tangent plane. On
  // a unit circle from (1, 0) to (0, 1) the bend is (0.125, 0.125), which lifts the midpoint from
  // (0.5, 0.5) to (0.625, 0.625). On a flat surface both products are 0.
  const bend = from.normal.clone().multiplyScalar(-edge.dot(from.normal) / 8);
  bend.addScaledVector(to.normal, edge.dot(to.normal) / 8).clampLength(0, MOST_BEND * edge.length());
  return bend.add(from.position).addScaledVector(edge, 0.5);
}

function midNormal(a: Vertex, b: Vertex): Vector3 {
  const edge = b.position.clone().sub(a.position);
  const sum = a.normal.clone().add(b.normal);
  const mirrored = sum.clone();
  // Mirrors the sum across the plane that halves the edge. If both normals are (0.6, 0.8) on an
  // edge along x, the tilts cancel to (0, 1), as in the middle of an S-curve. An edge without
  // length would divide by zero, so it is left unmirrored.
  if (edge.lengthSq() > 1e-12) mirrored.addScaledVector(edge, (-2 * edge.dot(sum)) / edge.lengthSq());
  return sum.multiplyScalar(0.25).addScaledVector(mirrored.normalize(), 0.5).normalize();
}

function mergeSkin(influences: readonly Influence[]): Influence[] {
  const byBone = new Map<number, number>();
  // A bone that moves both ends counts once, with its weights added.
  for (const [bone, weight] of influences) if (weight > 0) byBone.set(bone, (byBone.get(bone) ?? 0) + weight);
  const heaviest = [...byBone].sort((a, b) => b[1] - a[1]).slice(0, SLOTS.length);
  const total = heaviest.reduce((sum, [, weight]) => sum + weight, 0);
  // Dropping bones beyond the fourth loses weight, so the rest is scaled back to a sum of 1:
  // weights 1.5 and 0.5 become 0.75 and 0.25.
  return heaviest.map(([bone, weight]) => [bone, weight / total]);
}

function writeGeometry(
  source: BufferGeometry,
  vertices: readonly Vertex[],
  corners: number[],
): BufferGeometry {
  const floats = (size: number, read: (vertex: Vertex) => number[]) =>
    new Float32BufferAttribute(vertices.flatMap(read), size);
  // Fills unused slots with bone 0 at weight 0, since the attribute needs four numbers per vertex.
  const skinColumn = (column: 0 | 1) => (vertex: Vertex) =>
    SLOTS.map((slot) => vertex.skin[slot]?.[column] ?? 0);
  const attributes = {
    position: floats(3, (vertex) => vertex.position.toArray()),
    normal: floats(3, (vertex) => vertex.normal.toArray()),
    uv: floats(2, (vertex) => vertex.uv.toArray()),
    skinIndex: new Uint16BufferAttribute(vertices.flatMap(skinColumn(0)), 4),
    skinWeight: floats(4, skinColumn(1)),
  };
  const geometry = new BufferGeometry().setIndex(corners);
  for (const [name, attribute] of Object.entries(attributes))
    if (source.hasAttribute(name)) geometry.setAttribute(name, attribute);
  // Each triangle's four successors stand together in its old order, so a group at 6 with 3
  // corners becomes one at 24 with 12.
  for (const group of source.groups) geometry.addGroup(group.start * 4, group.count * 4, group.materialIndex);
  geometry.computeBoundingBox();
  geometry.computeBoundingSphere();
  return geometry;
}
