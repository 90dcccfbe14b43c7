// The models under /models/props/, brought to unit size. Each arena keeps only those that it uses.
import { Box3, Vector3 } from 'three';
import { loadModelScene } from '../../../kit3d/models/model-loader';
import { meshesIn, texturesOf } from '../../../kit3d/models/resources';
import { flattenMesh, type LoadedProp } from '../../../kit3d/props/catalog';
import { type PropModelId, strewnModelPath } from './placement-table';

/** The whole model stands on the origin, and the longer side of its footprint is 1. */
export interface PropPart extends LoadedProp {
  height: number;
}

const loads = new Map<PropModelId, Promise<PropPart[]>>();

/** No parts when the file is missing; the next arena asks for it again. */
export function loadPropGlb(id: PropModelId): Promise<PropPart[]> {
  const loading = loads.get(id) ?? loadParts(id);
  loads.set(id, loading);
  return loading;
}

export function prunePropCache(kept: ReadonlySet<PropModelId>): void {
  for (const [id, loading] of loads) {
    if (kept.has(id)) continue;
    loads.delete(id);
    // A failed load was told to whoever asked for it.
    loading.then(freeParts, () => undefined);
  }
}

async function loadParts(id: PropModelId): Promise<PropPart[]> {
  const scene = await loadModelScene(strewnModelPath(id));
  if (!scene) {
    console.warn('prop', id, 'could not be loaded');
    loads.delete(id);
    return [];
  }
  const bounds = new Box3().setFromObject(scene, true);
  const size = bounds.getSize(new Vector3());
  const centre = bounds.getCenter(new Vector3());
  const scale = 1 / Math.max(size.x, size.z, 0.0001);
  return meshesIn(scene).map((mesh) => {
    const { geo, mat } = flattenMesh(mesh);
    geo.translate(-centre.x, -bounds.min.y, -centre.z).scale(scale, scale, scale);
    return { geo, mat, height: size.y * scale };
  });
}

function freeParts(parts: readonly PropPart[]): void {
  for (const { geo, mat } of parts) for (const resource of [geo, mat, ...texturesOf(mat)]) resource.dispose();
}
