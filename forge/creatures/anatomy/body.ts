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
  back(share: number, around?: number): Spot;
}

export function trunkBones(creature: Creature, hips: V3, chest: V3, head: V3): void {
  creature.head = head;
  creature.bone('spine_01', 'root', hips);
  creature.bone('spine_02', 'spine_01', mix(hips, chest, 0.6));
  creature.bone('neck', 'spine_02', mix(chest, head, 0.3));
  creature.bone('head', 'neck', [head[0], head[1] - 0.45, head[2] - 0.2]);
}

export function trunkOf(creature: Creature, hips: V3, chest: V3, girth: number): Body {
  const axis = unit(sub(hips, chest));
  const dorsal = cross(SIDEWAYS, axis);
  return {
    chest,
    hips,
    girth,
    back: (share, around = 0) =>
      creature.spot(/^spine|leg_/, mix(chest, hips, share), rotate(dorsal, axis, around)),
  };
}

/** The outside of a limb, between its joint and the next one. */
export function onLimb(
  creature: Creature,
  bone: string,
  next: string,
  share: number,
  way: V3 = SIDEWAYS,
): Spot {
  return creature.spot(new RegExp(`^${bone}$`), mix(creature.joint(bone), creature.joint(next), share), way);
}
