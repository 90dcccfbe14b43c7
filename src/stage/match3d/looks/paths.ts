// Where an arena's sprites and tiled textures lie.
import type { LookId } from '../../../game/arenas/ids';
import { own } from '../../../game/core/own';
import { DRESSING3D_MAPS } from './map-tables';

export const GLOW_SPRITE = '/assets/vfx/glow-fire.webp';

export function obstacleSpritePath(name: string): string {
  return `/assets/terrain/obstacle/${name}.webp`;
}

export function tiledTexturePath(set: string, layer: 'diff' | 'nor' | 'rough'): string {
  return `/ph/${set}_${layer}.jpg`;
}

export function dressingDir(mapId: LookId): string {
  // `own` asks for a row, not for what is in it, so an empty row {} is enough to choose
  // "dressing3d". Without one, canyons gives /assets/terrain/dressing/canyons/.
  return `/assets/terrain/${own(DRESSING3D_MAPS, mapId) ? 'dressing3d' : 'dressing'}/${mapId}/`;
}
