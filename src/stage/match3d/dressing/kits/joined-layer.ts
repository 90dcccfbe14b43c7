// All instances of the kit pieces that are rare on a map, in one draw call: one for each kind would cost more than they
// are worth. Only those in view are drawn.
import {
  BufferAttribute,
  type BufferGeometry,
  DynamicDrawUsage,
  type Frustum,
  type Material,
  Mesh,
  Vector3,
} from 'three';
import { setFields } from '../../../../game/core/records';
import { mergeAll } from '../../../kit3d/geometry';
import type { FadingLayer, OwnedInstance } from './layer';
import { placementOf, reachOf } from './layer';

export class JoinedLayer implements FadingLayer {
  readonly mesh: Mesh;
  private readonly slots;
  /** Of the instances in view. */
  private readonly corners: BufferAttribute;

  constructor(
    instances: readonly OwnedInstance[],
    geometryOf: (instance: OwnedInstance) => BufferGeometry,
    material: Material,
    castShadow: boolean,
  ) {
    const parts = instances.map((instance) => placedCopy(geometryOf(instance), instance));
    let count = 0;
    this.slots = instances.map((instance, index) => {
      const from = count;
      count += parts[index].getAttribute('position').count;
      return { from, to: count, outline: instance.outline, reach: reachOf(instance, castShadow), fade: 1 };
    });
    this.corners = new BufferAttribute(
      Uint32Array.from({ length: count }, (_, vertex) => vertex),
      1,
    ).setUsage(DynamicDrawUsage);
    this.mesh = setFields(new Mesh(mergeAll(parts).setIndex(this.corners), material), {
      name: 'kit-rare',
      castShadow,
      receiveShadow: true,
      frustumCulled: false,
    });
  }

  cull(frustum: Frustum, fades: ArrayLike<number>): void {
    const { mesh, corners } = this;
    const faded = mesh.geometry.getAttribute('aFade');
    let drawn = 0;
    for (const slot of this.slots) {
      const { from, to, reach, outline } = slot;
      if (!frustum.intersectsSphere(reach)) continue;
      for (let vertex = from; vertex < to; vertex++) corners.setX(drawn++, vertex);
      const fade = fades[outline] ?? 1;
      if (fade === slot.fade) continue;
      slot.fade = fade;
      for (let vertex = from; vertex < to; vertex++) faded.setX(vertex, fade);
      faded.needsUpdate = true;
    }
    corners.needsUpdate = true;
    mesh.geometry.setDrawRange(0, drawn);
    mesh.visible = drawn > 0;
  }
}

function placedCopy(piece: BufferGeometry, instance: OwnedInstance): BufferGeometry {
  const { x, y, z, tint } = instance;
  const copy = piece.clone().applyMatrix4(placementOf(instance));
  const { count } = copy.getAttribute('position');
  const repeated = (values: readonly number[]) =>
    new BufferAttribute(
      Float32Array.from({ length: count * values.length }, (_, at) => values[at % values.length]),
      values.length,
    );
  return copy
    .setAttribute('aTint', repeated(tint))
    .setAttribute('aFade', repeated([1]))
    .setAttribute('aPivot', repeated(new Vector3(x, y, z).toArray()));
}
