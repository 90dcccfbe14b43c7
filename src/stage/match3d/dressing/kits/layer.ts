// All instances of one kit piece in one draw call. Only those in view are handed to the graphics card.

import {
  type BufferGeometry,
  DynamicDrawUsage,
  type Frustum,
  InstancedBufferAttribute,
  InstancedMesh,
  type Material,
  Matrix4,
  type Mesh,
  Sphere,
  Vector3,
} from 'three';
import { setFields } from '../../../../game/core/records';
import { shareGeometry } from '../../../kit3d/geometry';
import type { Triple } from '../../looks';
import type { KitInstance } from './heap';

/** An instance, and the index of the outline that it belongs to. */
export interface OwnedInstance extends KitInstance {
  outline: number;
}

export interface FadingLayer {
  readonly mesh: Mesh;
  /** `fades` is by outline. */
  cull(frustum: Frustum, fades: ArrayLike<number>): void;
}

export class KitLayer implements FadingLayer {
  readonly mesh: InstancedMesh;
  private readonly slots: { outline: number; placement: Matrix4; tint: Triple; reach: Sphere }[];
  private readonly tints: InstancedBufferAttribute;
  private readonly fades: InstancedBufferAttribute;

  constructor(
    name: string,
    geometry: BufferGeometry,
    material: Material,
    instances: readonly OwnedInstance[],
    castShadow: boolean,
  ) {
    const attribute = (size: number) =>
      new InstancedBufferAttribute(new Float32Array(instances.length * size), size).setUsage(
        DynamicDrawUsage,
      );
    this.tints = attribute(3);
    this.fades = attribute(1);
    this.slots = instances.map((instance) => ({
      outline: instance.outline,
      tint: instance.tint,
      placement: placementOf(instance),
      reach: reachOf(instance, castShadow),
    }));
    const own = shareGeometry(geometry).setAttribute('aTint', this.tints).setAttribute('aFade', this.fades);
    this.mesh = setFields(new InstancedMesh(own, material, instances.length), {
      name,
      castShadow,
      receiveShadow: true,
      frustumCulled: false,
    });
    this.mesh.instanceMatrix.setUsage(DynamicDrawUsage);
    this.cull(undefined, []);
  }

  /** `fades` is by outline. Without a frustum everything is drawn. */
  cull(frustum: Frustum | undefined, fades: ArrayLike<number>): void {
    let drawn = 0;
    for (const { outline, placement, tint, reach } of this.slots) {
      if (frustum && !frustum.intersectsSphere(reach)) continue;
      this.mesh.setMatrixAt(drawn, placement);
      this.tints.setXYZ(drawn, tint[0], tint[1], tint[2]);
      this.fades.setX(drawn++, fades[outline] ?? 1);
    }
    this.mesh.count = drawn;
    this.mesh.visible = drawn > 0;
    this.mesh.instanceMatrix.needsUpdate = true;
    this.tints.needsUpdate = true;
    this.fades.needsUpdate = true;
  }
}

export function placementOf({ x, y, z, yaw, scale }: KitInstance): Matrix4 {
  return new Matrix4().makeRotationY(yaw).scale(new Vector3().setScalar(scale)).setPosition(x, y, z);
}

/** With a shadow, it is larger by the height of the piece's top: the shadow may fall into view. */
export function reachOf({ piece, x, y, z, scale }: KitInstance, castShadow: boolean): Sphere {
  const height = piece.height * scale;
  const reach = castShadow ? piece.radius * scale + y + height : Math.hypot(piece.radius * scale, height / 2);
  return new Sphere(new Vector3(x, y + height / 2, z), reach);
}
