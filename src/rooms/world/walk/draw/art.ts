// The pictures of a walk. Whatever has not arrived is drawn by hand meanwhile.
import { assetUrl } from '../../../../base/platform/assets';
import { artStageFor } from '../../../../base/ui/art/creature-pictures';
import { groundArt } from '../../../../base/ui/art/ground-art';
import { cachedImage } from '../../../../base/ui/art/image-cache';
import { isLoaded } from '../../../../stage/fx2d/canvas';
import { obstacleArt, pickupArt } from '../../../../stage/viewers/protocol/explore-art';
import type { Exploration } from '../state';
import { creatureArt } from './creature-art';

const pictures = new Map<string, HTMLImageElement>();

/** Null until it has loaded. Asking starts the load. */
export function pictureAt(path: string): HTMLImageElement | null {
  const image = pictures.get(path) ?? cachedImage(assetUrl(path));
  pictures.set(path, image);
  return isLoaded(image) ? image : null;
}

/** Of one that has been asked for: whether it may still come. */
export function isArriving(path: string): boolean {
  return pictures.get(path)?.complete === false;
}

/** Also of what is not in view yet, while the loading screen is up. */
export function warmArt({ place, chests, me, roamers }: Exploration): void {
  const scenery = [...place.obstacle, ...place.clutter].map(obstacleArt);
  for (const path of [groundArt(place.id), ...scenery, ...chests.map(({ kind }) => pickupArt(kind))])
    pictureAt(path);
  for (const { sp, stage } of [me, ...roamers]) creatureArt(sp, artStageFor({ stage }));
}
