// The whole shell: turned on a lathe, centred on the origin, narrower above than below.
import { type BufferGeometry, LatheGeometry, Vector2, Vector3 } from 'three';
import { TAU } from '../../../game/core/numbers';
import { EGG_SIZE } from '../protocol/eggs';

/** Vertices in one place are one vertex, so that triangles know their neighbours across the seam and the poles. */
export interface WeldedShell {
  points: Vector3[];
  normals: Vector3[];
  triangles: number[][];
}

const PROFILE_STEPS = 64;
const SEGMENTS = 96;
const WIDEST_AT = 0.44;
const WELD_STEPS = 5000;

export function shellGeometry(): BufferGeometry {
  const profile = Array.from({ length: PROFILE_STEPS + 1 }, (_, step) => profilePoint(step));
  const geometry = new LatheGeometry(profile, SEGMENTS);
  const { position, uv, normal } = geometry.attributes;
  for (let index = 0; index < position.count; index++) uv.setY(index, heightShare(position.getY(index)));
  geometry.normalizeNormals();
  normal.needsUpdate = true;
  return geometry;
}

export function weld(geometry: BufferGeometry): WeldedShell {
  const { position, normal } = geometry.attributes;
  const shell: WeldedShell = { points: [], normals: [], triangles: [] };
  const byPlace = new Map<string, number>();
  const welded = Array.from({ length: position.count }, (_, index) => {
    const point = new Vector3().fromBufferAttribute(position, index);
    const place = point.clone().multiplyScalar(WELD_STEPS).round().toArray().join();
    const known = byPlace.get(place);
    if (known !== undefined) return known;
    byPlace.set(place, shell.points.length);
    shell.normals.push(new Vector3().fromBufferAttribute(normal, index));
    return shell.points.push(point) - 1;
  });
  const corners = [...(geometry.index?.array ?? [])].map((index) => welded[index]);
  for (let first = 0; first < corners.length; first += 3) {
    const triangle = corners.slice(first, first + 3);
    // At the poles every other triangle has shrunk to a line.
    if (new Set(triangle).size === 3) shell.triangles.push(triangle);
  }
  return shell;
}

/** From -0.5 to 0.5; 0 faces the camera. */
export function azimuthShare({ x, z }: Vector3): number {
  return Math.atan2(x, z) / TAU;
}

export function heightShare(y: number): number {
  return y / EGG_SIZE.height + 0.5;
}

function profilePoint(step: number): Vector2 {
  const { width, height } = EGG_SIZE;
  const angle = (step / PROFILE_STEPS) * Math.PI;
  const belly = WIDEST_AT * height;
  const reach = step <= PROFILE_STEPS / 2 ? belly : height - belly;
  const radius = step % PROFILE_STEPS === 0 ? 0 : (width / 2) * Math.sin(angle);
  return new Vector2(radius, belly - reach * Math.cos(angle) - height / 2);
}
