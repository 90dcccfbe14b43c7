// All instances of the kit pieces that are rare on a map, in one draw call: one for each kind would cost more than they
// are worth. Only those in view are drawn.
import {
  BufferAttribute,
  BufferGeometry,
  DynamicDrawUsage,
  type Frustum,
  InstancedMesh,
  type Material,
  type Mesh,
} from 'three';
import { setFields } from '../../../../game/core/records';
import type { FadingLayer, OwnedInstance } from './layer';
import { placementOf, reachOf } from './layer';

/** What a corner has, and how many numbers that is. */
const CORNER = [
  ['position', 3],
  ['normal', 3],
  ['color', 3],
  ['aGlow', 1],
  ['aTint', 3],
  ['aFade', 1],
  ['aPivot', 3],
] as const;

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
    let count = 0;
    this.slots = instances.map((instance) => {
      const from = count;
      count += geometryOf(instance).getAttribute('position').count;
      return { from, to: count, outline: instance.outline, reach: reachOf(instance, castShadow), fade: 1 };
    });
    const order = new Uint32Array(count);
    for (let vertex = 0; vertex < count; vertex++) order[vertex] = vertex;
    this.corners = new BufferAttribute(order, 1).setUsage(DynamicDrawUsage);
    const joined = new BufferGeometry().setIndex(this.corners);
    for (const [name, size] of CORNER)
      joined.setAttribute(name, new BufferAttribute(new Float32Array(size * count), size));
    for (const [index, { from, to }] of this.slots.entries())
      place(instances[index], geometryOf(instances[index]), joined, from, to);
    // The other layers are instanced, so that this one shares their shader.
    this.mesh = setFields(new InstancedMesh(joined, material, 1), {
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

/** Writes the piece into its part of the joined geometry, and moves it there. */
function place(
  instance: OwnedInstance,
  piece: BufferGeometry,
  joined: BufferGeometry,
  from: number,
  to: number,
): void {
  const { x, y, z, tint } = instance;
  const part = new BufferGeometry();
  for (const [name, size] of CORNER) {
    const own = joined.getAttribute(name).array.subarray(size * from, size * to);
    part.setAttribute(name, new BufferAttribute(own, size));
    if (piece.hasAttribute(name)) own.set(piece.getAttribute(name).array);
  }
  part.applyMatrix4(placementOf(instance));
  const { aTint, aFade, aPivot } = part.attributes;
  for (let corner = 0; corner < to - from; corner++) {
    aTint.setXYZ(corner, ...tint);
    aFade.setX(corner, 1);
    aPivot.setXYZ(corner, x, y, z);
  }
}
