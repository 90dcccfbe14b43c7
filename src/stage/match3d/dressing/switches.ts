// What the address and the feature flags say about the dressing. Each call looks again.

import { sharedSwitch } from '../../../base/platform/address';
import type { LookId } from '../../../game/arenas/ids';
import { funFlags } from '../../../game/core/flags';
import { finiteOr } from '../../../game/core/numbers';
import { KIT_WALL_MAPS } from '../looks';

/** Landmarks, stories, debris and floor shapes on top of the plain scatter. */
export function dressOn(): boolean {
  return funFlags.on('mapDress3d') && sharedSwitch('dress') !== '0';
}

/** Turns off the lighting moods and the ground detail together. */
export function detailOff(): boolean {
  return sharedSwitch('detail') === '0' || !funFlags.on('mapDetail3d');
}

/** Whether the map's walls are heaps of kit pieces: `kit=1` says so of every map, `kit=0` of none. */
export function kitWanted(mapId: LookId): boolean {
  const asked = sharedSwitch('kit');
  return asked === '1' || (asked !== '0' && KIT_WALL_MAPS.has(mapId));
}

/** Nothing when the switch is absent, empty or not a number. */
export function numberSwitch(name: string): number | undefined {
  const text = sharedSwitch(name);
  return text ? (finiteOr(Number(text), null) ?? undefined) : undefined;
}
