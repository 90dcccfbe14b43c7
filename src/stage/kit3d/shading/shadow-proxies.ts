// Cheaper shapes that only the sun sees: heavy meshes cast their shadows through them.
import { BufferGeometry, Float32BufferAttribute, Mesh, type Object3D, SkinnedMesh, Vector3 } from 'three';
import { attempt } from '../../../game/core/report';
import { skinnedMeshesIn } from '../models/resources';
import { shadowLodOn } from '../switches';
import { shippedGeometry } from './smooth-mesh';

/** The sun's shadow camera renders this layer; the main camera does not. */
export const SHADOW_LAYER = 3;

export interface ShadowProxyJob {
  readonly mesh: Mesh;
  readonly thin?: boolean;
}

const CELLS = { solid: { width: 7, height: 14 }, thin: { width: 9, height: 18 } };
const PACE = { startMs: 1500, everyMs: 16, sliceMs: 6, vertices: 3000, corners: 9000 };

const proxies = new WeakMap<BufferGeometry, BufferGeometry>();

/** Creatures cast their shadow with a simpler mesh, if there is one: at least with the one they had before smoothing. */
export function addShadowTwins(scene: Object3D, simpler?: (skin: BufferGeometry) => BufferGeometry): void {
  if (!shadowLodOn()) return;
  for (const mesh of skinnedMeshesIn(scene)) {
    const shipped = shippedGeometry(mesh);
    const shape = simpler?.(shipped) ?? shipped;
    if (!mesh.castShadow || shape === mesh.geometry) continue;
    const twin = new SkinnedMesh(shape, mesh.material);
    twin.bind(mesh.skeleton, mesh.bindMatrix);
    twin.boundingSphere = mesh.boundingSphere;
    castThrough(mesh, twin, 'shadow-twin');
  }
}

/** Works through the jobs a few milliseconds at a time while `alive()` holds. Returns what stops it. */
export function buildShadowProxies(jobs: readonly ShadowProxyJob[], alive: () => boolean): () => void {
  const pending = jobs.map(runJob);
  const slice = (): void => {
    if (!alive()) return;
    const until = performance.now() + PACE.sliceMs;
    while (pending.length > 0 && performance.now() < until) {
      const step = attempt('stage.shadowProxy', () => pending[0].next());
      if (!step || step.done) pending.shift();
    }
    if (pending.length > 0) timer = setTimeout(slice, PACE.everyMs);
  };
  let timer = setTimeout(slice, PACE.startMs);
  return () => clearTimeout(timer);
}

/** Merges all vertices of a grid cell into one. Yields now and then, so that the work can be spread over frames. */
function* proxyGeometry(
  geometry: BufferGeometry,
  cell: number,
  cellHeight: number,
): Generator<void, BufferGeometry> {
  const { cellOf, centres } = yield* clusterVertices(geometry, cell, cellHeight);
  const { index } = geometry;
  const cellAt = (corner: number): number => cellOf[index ? index.getX(corner) : corner];
  const seen = new Set<number>();
  const corners: number[] = [];
  for (let corner = 0; corner + 2 < (index?.count ?? cellOf.length); corner += 3) {
    if (corner > 0 && corner % PACE.corners === 0) yield;
    const triangle = [cellAt(corner), cellAt(corner + 1), cellAt(corner + 2)];
    const [low, middle, high] = triangle.toSorted((a, b) => a - b);
    const key = low * 2 ** 34 + middle * 2 ** 17 + high;
    if (low === middle || middle === high || seen.has(key)) continue;
    seen.add(key);
    corners.push(...triangle);
  }
  const position = new Float32BufferAttribute(
    centres.flatMap((centre) => centre.toArray()),
    3,
  );
  // Shadows read no normals, but a shape without any would be given a shader of its own, in mid-fight.
  const proxy = new BufferGeometry()
    .setAttribute('position', position)
    .setAttribute('normal', position)
    .setIndex(corners);
  proxy.computeBoundingSphere();
  return proxy;
}

function* clusterVertices(geometry: BufferGeometry, cell: number, cellHeight: number) {
  const position = geometry.getAttribute('position');
  const slot = (value: number, size: number): number => (Math.floor(value / size) + 512) & 1023;
  const ids = new Map<number, number>();
  const cellOf = new Uint32Array(position.count);
  const sums: Vector3[] = [];
  const counts: number[] = [];
  const point = new Vector3();
  for (let vertex = 0; vertex < position.count; vertex++) {
    if (vertex > 0 && vertex % PACE.vertices === 0) yield;
    point.fromBufferAttribute(position, vertex);
    const key = (slot(point.x, cell) << 20) | (slot(point.y, cellHeight) << 10) | slot(point.z, cell);
    const id = ids.get(key) ?? ids.size;
    ids.set(key, id);
    sums[id] = (sums[id] ?? new Vector3()).add(point);
    counts[id] = (counts[id] ?? 0) + 1;
    cellOf[vertex] = id;
  }
  return { cellOf, centres: sums.map((sum, id) => sum.divideScalar(counts[id])) };
}

function* runJob({ mesh, thin }: ShadowProxyJob): Generator<void, void> {
  if (!mesh.parent) return;
  const cell = thin ? CELLS.thin : CELLS.solid;
  const source = mesh.geometry;
  const proxy = proxies.get(source) ?? (yield* proxyGeometry(source, cell.width, cell.height));
  proxies.set(source, proxy);
  if (mesh.parent) castThrough(mesh, new Mesh(proxy, mesh.material), 'shadow-proxy');
}

function castThrough(mesh: Mesh, standIn: Mesh, name: string): void {
  standIn.name = name;
  standIn.layers.set(SHADOW_LAYER);
  standIn.castShadow = true;
  standIn.frustumCulled = mesh.frustumCulled;
  mesh.castShadow = false;
  mesh.add(standIn);
}
