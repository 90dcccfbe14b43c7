// Puts a hat on a skinned model. It hangs under the head bone, so it follows every animation.

import { Group, Matrix4, type MeshStandardMaterial, type Object3D, Vector3 } from 'three';
import { clamp, TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { bonesOf } from '../actor/bones';
import { cloneModel } from '../models/clone-model';
import { standardMaterials } from '../shading/hit-flash';
import { findHead, type Head, type HeadBox } from './find-head';
import { hatTemplate } from './hat-shapes';
import { type BodyPlan, bodyPlanFor, HAT3D_SEATS, type HatId, isHatId, OPEN_HATS } from './hat-tables';

export interface SeatedHat {
  readonly id: HatId;
  /** Fixed to the head bone. */
  readonly group: Group;
  /** Inside the group; free to wobble and grow. */
  readonly pivot: Group;
  readonly materials: readonly MeshStandardMaterial[];
  readonly box: HeadBox;
  update(dt: number): void;
  dispose(): void;
}

/** Too small to be seen. */
const TUCKED = 0.001;
/** Horns up to so high above the seat, in hat widths, would pierce a brim. */
const BRIM_REACH = 0.3;
const SMALLEST_SHARE = 0.65;
/** On a round skull a narrow brim sits higher. */
const SMALL_HATS_RISE = 0.25;
const HAT_WOBBLE = { gain: 0.0015, limit: 0.3, omega: TAU * 2.2, damping: 0.35, longestStep: 1 / 20 };

/** Null for an unknown hat or species, and for a model without a recognisable head. */
export function seatHat(
  model: Object3D,
  { id, sp, wobble }: { id: string; sp: string; wobble: boolean },
): SeatedHat | null {
  const plan = bodyPlanFor(sp);
  if (!isHatId(id) || !plan) return null;
  const head = findHead(model);
  if (!head) return null;
  const pivot = new Group().add(cloneModel(hatTemplate(id)));
  const group = setFields(new Group(), { name: 'hat3d', matrixAutoUpdate: false }).add(pivot);
  group.matrix.multiplyMatrices(head.inverseBind, seatMatrix(id, plan, head));
  head.bone.add(group);
  const materials = standardMaterials(pivot);
  const tucked = OPEN_HATS.has(id) ? [] : bonesOf(model).filter(({ name }) => name === 'crest');
  for (const bone of tucked) bone.scale.setScalar(TUCKED);
  const dispose = (): void => {
    for (const bone of tucked) bone.scale.setScalar(1);
    group.removeFromParent();
    for (const material of materials) material.dispose();
  };
  return {
    id,
    group,
    pivot,
    materials,
    box: head.box,
    update: wobble ? wobbler(group, pivot) : () => {},
    dispose,
  };
}

function seatMatrix(id: HatId, plan: BodyPlan, { box, horns }: Head): Matrix4 {
  const { k, drop, brim } = HAT3D_SEATS[id];
  const seat = new Matrix4()
    .makeRotationX(plan.pitch)
    .scale(new Vector3().setScalar(k * box.width))
    .setPosition(box.cx, box.top + (plan.up - drop) * box.height, box.cz + plan.fwd * box.depth);
  const size = sizeBetween(horns, seat, brim);
  const lift = SMALL_HATS_RISE * (1 - size);
  return seat.multiply(new Matrix4().makeScale(size, size, size).setPosition(0, lift, 0));
}

/** The share of its size at which a hat's brim fits between what rises beside it. */
function sizeBetween(horns: readonly Vector3[], seat: Matrix4, brim: number): number {
  if (brim === 0) return 1;
  const toHat = seat.clone().invert();
  const place = new Vector3();
  let free = brim;
  for (const horn of horns) {
    const { x, y, z } = place.copy(horn).applyMatrix4(toHat);
    if (y > 0 && y < BRIM_REACH) free = Math.min(free, Math.hypot(x, z));
  }
  return Math.max(SMALLEST_SHARE, free / brim);
}

/** Tilts the pivot on a spring, against the head's acceleration as measured in hat widths. */
function wobbler(group: Group, pivot: Group): (dt: number) => void {
  const [now, last, beforeLast, acceleration] = [new Vector3(), new Vector3(), new Vector3(), new Vector3()];
  const toHat = new Matrix4();
  const rates = { x: 0, z: 0 };
  let samples = 0;
  const spring = (axis: 'x' | 'z', push: number, dt: number): void => {
    const { gain, limit, omega, damping } = HAT_WOBBLE;
    const tilt = pivot.rotation[axis];
    rates[axis] +=
      (omega * omega * (clamp(gain * push, -limit, limit) - tilt) - 2 * damping * omega * rates[axis]) * dt;
    pivot.rotation[axis] = clamp(tilt + rates[axis] * dt, -limit, limit);
  };
  return (dt) => {
    if (!(dt > 0)) return;
    group.getWorldPosition(now);
    if (++samples > 2 && group.matrixWorld.determinant() !== 0) {
      toHat.copy(group.matrixWorld).setPosition(0, 0, 0).invert();
      acceleration
        .addVectors(now, beforeLast)
        .addScaledVector(last, -2)
        .divideScalar(dt * dt)
        .applyMatrix4(toHat);
      const step = Math.min(dt, HAT_WOBBLE.longestStep);
      spring('x', -acceleration.z, step);
      spring('z', acceleration.x, step);
    }
    beforeLast.copy(last);
    last.copy(now);
  };
}
