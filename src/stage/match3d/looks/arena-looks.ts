// The look and the colour grades of a map. An unknown map looks like the coliseum.

import { Color } from 'three';
import { urlSwitch } from '../../../base/platform/address';
import type { LookId } from '../../../game/arenas/ids';
import { isOwnKey, own } from '../../../game/core/own';
import { mixHex } from '../../kit3d/geometry/colors';
import type { QualityTier } from '../../kit3d/quality/tiers';
import { readSepOn } from '../../kit3d/switches';
import { BASE_LOOKS } from './base-looks';
import { groundImageUrl, usesPaintedGround } from './ground';
import {
  ARENA_GRADES,
  evenly,
  FLOOR_GRADES,
  FLOOR_HUES,
  LOW_FLOOR,
  NEUTRAL_GRADE,
  PAINTED_GRADE,
  PAINTED_WATER,
  TEX_ALBEDO,
  WALL_MATERIALS,
  WINTER_HUES,
} from './map-tables';
import { tiledTexturePath } from './paths';
import { expandPlateArenas } from './plate-arenas';
import type { ArenaLook, ColorGrade, FloorHue, MapTable, Triple, WallMaterial } from './types';
import { isWinterMap, winterLook } from './winter';

const DEFAULT_ALBEDO: Triple = [0.33, 0.33, 0.33];
const UNGRADED_FLOOR: Triple = [1, 1, 1];
/** A calmer ground lets fighters and shots stand out. */
export const READSEP_GROUND_K = 0.88;
const READSEP_SAT_K = 0.87;
const gradesOff = urlSwitch('grade') === '0';

export const ARENA_LOOKS: MapTable<ArenaLook> = {
  ...expandPlateArenas<ArenaLook>(BASE_LOOKS, ({ id, label, base, biome }) => ({
    ...BASE_LOOKS[base],
    ...biome,
    id,
    label,
  })),
  'heist-temple': {
    ...BASE_LOOKS.coliseum,
    id: 'heist-temple',
    label: 'Sunken Nest Temple',
    accent: 0xffc65a,
    gasTint: 0xffb347,
  },
  'heist-ring': {
    ...BASE_LOOKS.passes,
    id: 'heist-ring',
    label: 'Monolith Ring',
    accent: 0xb6d24a,
    ambient: 'pollen',
  },
  'heist-garden': {
    ...BASE_LOOKS.commons,
    id: 'heist-garden',
    label: 'Hedge Garden',
    accent: 0x8bd35a,
    ambient: 'pollen',
  },
};

const HEIST_MAP_IDS = {
  heist: 'heist-temple',
  'heist:temple': 'heist-temple',
  'heist:ring': 'heist-ring',
  'heist:garden': 'heist-garden',
} as const;

export function heistMapId(arenaKind: string | null | undefined): LookId | undefined {
  return own(HEIST_MAP_IDS, arenaKind);
}

/** A map that is another one's layout looks like that one. A duel arena that only a newer peer knows is the neutral one. */
export function lookIdOf(mapId: string): LookId {
  if (mapId === 'oasis-clash') return 'oasis';
  if (isOwnKey(ARENA_LOOKS, mapId)) return mapId;
  return mapId.startsWith('duel_') ? 'duel_neutralarena' : 'coliseum';
}

export function arenaLook(mapId: LookId | null | undefined): ArenaLook {
  const row = own(ARENA_LOOKS, mapId) ?? BASE_LOOKS.coliseum;
  if (!usesPaintedGround(row.id)) return row;
  return isWinterMap(row.id) ? winterLook(paintedLook(row)) : paintedLook(row);
}

/** Painted ground brings its own colour, so its light is warmer and closer to white. */
function paintedLook(look: ArenaLook): ArenaLook {
  return {
    ...look,
    wall: WALL_MATERIALS[look.id]?.tex ?? look.wall,
    water: PAINTED_WATER[look.id] ?? look.water,
    hemiSky: mixHex(look.hemiSky, 0xfff2de, 0.6),
    hemiGround: mixHex(look.hemiGround, 0x8c7c68, 0.5),
    sunColor: mixHex(look.sunColor, 0xfff0d8, 0.5),
    hemiPower: look.hemiPower * 1.05,
  };
}

export function arenaGrade(mapId: LookId): ColorGrade {
  const textured = (gradesOff ? undefined : own(ARENA_GRADES, mapId)) ?? NEUTRAL_GRADE;
  const grade = usesPaintedGround(mapId) ? PAINTED_GRADE : textured;
  if (!readSepOn()) return grade;
  return {
    ...grade,
    groundK: grade.groundK * READSEP_GROUND_K,
    groundSat: grade.groundSat * READSEP_SAT_K,
    wallK: grade.wallK * READSEP_GROUND_K,
  };
}

/** Brightness, saturation and contrast of the painted floor. */
export function floorGrade(mapId: LookId, tier: QualityTier): Triple {
  if (urlSwitch('floorgrade') === '0') return UNGRADED_FLOOR;
  let [brightness, saturation, contrast] = own(FLOOR_GRADES, mapId) ?? UNGRADED_FLOOR;
  if (readSepOn()) {
    brightness *= READSEP_GROUND_K;
    saturation *= READSEP_SAT_K;
  }
  if (tier === 'low') {
    saturation *= LOW_FLOOR.saturation;
    contrast *= LOW_FLOOR.contrast;
  }
  return [brightness, saturation, contrast];
}

export function floorHue(mapId: LookId): FloorHue {
  return own(isWinterMap(mapId) ? WINTER_HUES : FLOOR_HUES, mapId) ?? evenly(UNGRADED_FLOOR);
}

/** `tint` is what the wall texture is multiplied by so that it averages to `avg`. */
export function wallTint(material: WallMaterial): { avg: Color; tint: Color } {
  const avg = new Color(material.col);
  const albedo = TEX_ALBEDO[material.tex] ?? DEFAULT_ALBEDO;
  const channels = avg.toArray().map((value, channel) => Math.min(3, value / albedo[channel]));
  return { avg, tint: new Color().fromArray(channels) };
}

/** The large pictures of an arena, which the loading screen fetches ahead. */
export function arenaTextureUrls(mapId: LookId, look: ArenaLook, mode?: string): string[] {
  const layersOf = (set: string) =>
    (['diff', 'nor', 'rough'] as const).map((layer) => tiledTexturePath(set, layer));
  if (usesPaintedGround(mapId)) return [groundImageUrl(mapId, mode)];
  return [
    ...new Set([...layersOf(look.floor), tiledTexturePath(look.floor2, 'diff'), ...layersOf(look.wall)]),
  ];
}
