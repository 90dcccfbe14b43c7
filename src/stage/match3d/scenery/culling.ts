// Tighter view culling than one ball around a mesh: long walls and widely spread sprites rarely fill theirs.
import {
  Box3,
  type BufferGeometry,
  type Frustum,
  InstancedMesh,
  type Material,
  Mesh,
  type Sphere,
} from 'three';

const box = new Box3();

/** Casts and receives shadows, and is culled by its box. */
export class SolidMesh<Surface extends Material = Material> extends Mesh<BufferGeometry, Surface> {
  override castShadow = true;
  override receiveShadow = true;

  override intersectsFrustum(frustum: Frustum): boolean {
    if (!this.geometry.boundingBox) this.geometry.computeBoundingBox();
    const bounds = this.geometry.boundingBox;
    return bounds !== null && frustum.intersectsBox(box.copy(bounds).applyMatrix4(this.matrixWorld));
  }
}

/** Drawn only while one of its instances is in view. It must stay where it is built. */
export class SpreadMesh extends InstancedMesh {
  constructor(
    geometry: BufferGeometry,
    material: Material,
    private readonly reaches: readonly Sphere[],
  ) {
    super(geometry, material, reaches.length);
  }

  override intersectsFrustum(frustum: Frustum): boolean {
    for (const reach of this.reaches) {
      if (frustum.intersectsSphere(reach)) return true;
    }
    return false;
  }
}
