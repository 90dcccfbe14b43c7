// A copy of a loaded model that shares geometry and textures with it, and owns its skeleton and materials.
import type { Material, Object3D, Skeleton } from 'three';
import { clone } from 'three/addons/utils/SkeletonUtils.js';
import { meshesIn, skinnedMeshesIn } from './resources';

export function cloneModel(source: Object3D): Object3D {
  const copy = clone(source);
  shareSkeletons(source, copy);
  const copies = new Map<Material, Material>();
  const copyOf = (material: Material): Material => {
    const own = copies.get(material) ?? material.clone();
    copies.set(material, own);
    return own;
  };
  for (const mesh of meshesIn(copy))
    mesh.material = Array.isArray(mesh.material) ? mesh.material.map(copyOf) : copyOf(mesh.material);
  return copy;
}

/** Cloning gives each mesh a skeleton of its own; each would be computed and uploaded in every frame. */
function shareSkeletons(source: Object3D, copy: Object3D): void {
  const originals = skinnedMeshesIn(source);
  const shared = new Map<Skeleton, Skeleton>();
  skinnedMeshesIn(copy).forEach((mesh, i) => {
    mesh.skeleton = shared.get(originals[i].skeleton) ?? mesh.skeleton;
    shared.set(originals[i].skeleton, mesh.skeleton);
  });
}
