// The winter dressing: who decides that it is on, and what it does to a look.

import { hostWindow, sharedSwitch } from '../../../base/platform/address';
import { askSeasonTwo } from '../../../base/platform/season-two';
import type { LookId } from '../../../game/arenas/ids';
import { funFlags } from '../../../game/core/flags';
import { attempt } from '../../../game/core/report';
import { mixHex } from '../../kit3d/geometry/colors';
import type { ArenaLook } from './types';

/** The maps that have a winter plate. */
const WINTER_GROUND_MAPS: ReadonlySet<string> = new Set(['canyons', 'mirror', 'bramble', 'rubble', 'oasis']);

/** Snow on walls: a little on every face, much on faces that point up. */
export const SNOW_TINT = { color: [0.88, 0.93, 1], base: 0.07, top: 0.8 } as const;

let forced = false;

/** Every match start sets this from its request, so a forced winter ends with the next match. */
export function setWinterForced(on: unknown): void {
  forced = Boolean(on);
}

export function winterOn(): boolean {
  if (forced) return true;
  if (typeof window === 'undefined') return false;
  const asked = sharedSwitch('winter');
  if (asked === '1' || asked === '0') return asked === '1';
  return attempt('arena.winter', hostIsDressed) ?? false;
}

export function isWinterMap(mapId: LookId): boolean {
  return WINTER_GROUND_MAPS.has(mapId) && winterOn();
}

export function winterLook(look: ArenaLook): ArenaLook {
  return {
    ...look,
    floor: 'snow_02',
    floorTile: 520,
    floorTint: 0xe2ecff,
    floor2: 'rock_ground_02',
    dirtBias: 0.12,
    floor2Tint: mixHex(look.floor2Tint, 0xaab6d8, 0.7),
    fog: mixHex(look.fog, 0xaabbe0, 0.6),
    hemiSky: mixHex(look.hemiSky, 0xdce8ff, 0.5),
    hemiGround: mixHex(look.hemiGround, 0x7888b0, 0.4),
    sunColor: mixHex(look.sunColor, 0xeef4ff, 0.5),
    gasTint: mixHex(look.gasTint, 0x8aa8ff, 0.4),
  };
}

/** A page that no app frames, such as the forge's studio, must look the same all year. */
function hostIsDressed(): boolean {
  return hostWindow() !== undefined && askSeasonTwo('dressingOn') && funFlags.on('s2WinterMaps');
}
