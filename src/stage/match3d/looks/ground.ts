// Which maps lie on a painted ground plate, and where its picture is.

import { sharedSwitch } from '../../../base/platform/address';
import type { LookId } from '../../../game/arenas/ids';
import type { MatchModeId } from '../../../game/wire/match-modes';
import { viewerSettings } from '../../kit3d/page/settings';
import { PLATE_ARENAS, plateArena, REGION_PREFIX } from './plate-arenas';
import { isWinterMap } from './winter';

const MAPS_FOLDER = '/assets/terrain/maps/';
const PLATED_MAPS = [
  'canyons',
  'mirror',
  'bramble',
  'rubble',
  'coliseum',
  'hollow',
  'passes',
  'heist-temple',
  'heist-ring',
  'heist-garden',
  'oasis',
  'commons',
  'santa',
];

const PAINTED_GROUND_MAPS: ReadonlySet<string> = new Set([
  ...PLATED_MAPS,
  ...PLATE_ARENAS.map((arena) => arena.id),
]);

const GROUND_PLATE_MAPS: ReadonlySet<string> = new Set([
  ...PLATED_MAPS,
  ...PLATE_ARENAS.filter((arena) => arena.plate).map((arena) => arena.id),
]);

/** The walls of a heist and the zones of an element war are made for painted ground, and look broken on any other. */
const PAINTED_MODES: readonly MatchModeId[] = ['heist', 'elementwar'];

let mustBePainted = false;

/** Every match start says its mode. */
export function fitGroundTo(mode: MatchModeId): void {
  mustBePainted = PAINTED_MODES.includes(mode);
}

export function usesPaintedGround(mapId: LookId): boolean {
  if (!PAINTED_GROUND_MAPS.has(mapId) || typeof location === 'undefined') return false;
  if (mustBePainted) return true;
  const asked = sharedSwitch('ground');
  if (asked === '3d' || asked === 'painted') return asked === 'painted';
  return viewerSettings().paintedGround;
}

export function hasGroundPlate(mapId: LookId): boolean {
  return GROUND_PLATE_MAPS.has(mapId);
}

/** The mutation has no map, and so a ground by its own name. */
export function groundImageUrl(mapId: LookId, mode?: string): string {
  if (mode === 'mutation') return `${MAPS_FOLDER}mutation_ground.webp`;
  const arena = plateArena(mapId);
  if (arena?.id.startsWith(REGION_PREFIX))
    return `/region-plates/${mapId.slice(REGION_PREFIX.length)}_ground.webp`;
  if (arena && !arena.plate) return `${MAPS_FOLDER}trainyard_baked.webp`;
  if (isWinterMap(mapId)) return `${MAPS_FOLDER}${mapId}_winter_ground.webp`;
  return `${MAPS_FOLDER}${mapId}_${hasGroundPlate(mapId) ? 'ground' : 'baked'}.webp`;
}
