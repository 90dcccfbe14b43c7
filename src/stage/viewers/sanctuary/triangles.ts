// For the debug handle: what the triangles in view belong to.
import { Frustum, InstancedMesh, Matrix4, Mesh, type Object3D, Points } from 'three';
import { inkMaterial } from './buildings';
import type { ViewStage } from './view-stage';

export function trianglesByCategory({ scene, camera, uniforms }: ViewStage): Record<string, number> {
  const inView = new Frustum().setFromProjectionMatrix(
    new Matrix4().multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse),
  );
  const sums: Record<string, number> = {};
  scene.traverseVisible((object) => {
    if (!(object instanceof Mesh || object instanceof Points)) return;
    const isInstanced = object instanceof InstancedMesh;
    if (object.frustumCulled && !isInstanced && !inView.intersectsObject(object)) return;
    const { index, attributes } = object.geometry;
    const corners = (index ?? attributes.position)?.count ?? 0;
    const category = object.material === inkMaterial(uniforms) ? 'ink' : categoryOf(object);
    const triangles = Math.round((corners / 3) * (isInstanced ? object.count : 1));
    sums[category] = (sums[category] ?? 0) + triangles;
  });
  return sums;
}

function categoryOf(object: Object3D): string {
  return object.userData.category ?? (object.parent ? categoryOf(object.parent) : 'other');
}
