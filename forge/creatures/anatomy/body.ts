// What every body plan hands back: places to hang things on, and names for the regions that take markings.
import type { Creature, Spot } from '../sculpt/creature';
import { cross, mix, rotate, SIDEWAYS, sub, unit, type V3 } from '../sculpt/vector';

export const HEAD = /^head|^jaw/;
export const TRUNK = /^spine|^neck|^coil/;
export const LEGS = /leg_|shin_|paw_|^foot_/;
export const ARMS = /arm|^hand/;
export const TAIL = /^tail/;

export const either = (...regions: RegExp[]): RegExp =>
  new RegExp(regions.map(({ source }) => source).join('|'));
export const TORSO = either(TRUNK, LEGS, ARMS, TAIL);

export interface Body {
  readonly chest: V3;
  readonly hips: V3;
  /** Radius of the chest. */
  readonly girth: number;
  /** t runs from the shoulders (0) to the rump (1); `around` from the spine (0) over the left flank to the belly (180). */
  back(t: number, around?: number): Spot;
}

export function trunkBones(c: Creature, hips: V3, chest: V3, head: V3): void {
  c.head = head;
  c.bone('spine_01', 'root', hips);
  c.bone('spine_02', 'spine_01', mix(hips, chest, 0.6));
  c.bone('neck', 'spine_02', mix(chest, head, 0.3));
  c.bone('head', 'neck', [head[0], head[1] - 0.45, head[2] - 0.2]);
}

export function trunkOf(c: Creature, hips: V3, chest: V3, girth: number): Body {
  const axis = unit(sub(hips, chest));
  const dorsal = cross(SIDEWAYS, axis);
  return {
    chest,
    hips,
    girth,
    back: (t, around = 0) => c.spot(/^spine|leg_/, mix(chest, hips, t), rotate(dorsal, axis, around)),
  };
}

/** The outside of a limb, between its joint and the next one. */
export function onLimb(c: Creature, bone: string, next: string, t: number, way: V3 = SIDEWAYS): Spot {
  return c.spot(new RegExp(`^${bone}$`), mix(c.joint(bone), c.joint(next), t), way);
}
