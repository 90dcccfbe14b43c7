// Which picture walks for a creature. The sprite painter knows where the painted art has its feet, so a still of the
// model is first fitted into the painted art's place.

import { artImageFor } from '../../../../base/ui/art/creature-pictures';
import { cachedImage } from '../../../../base/ui/art/image-cache';
import { clamp } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import { isStillAddress, painted } from '../../../../stage/creatures2d/stills/addresses';
import { isLoaded, newSurface } from '../../../../stage/fx2d/canvas';
import { alphaBounds, type OpaqueBox } from '../../../../stage/kit3d/models/stills';

/** A share of the picture that stays free along its edges. */
const RIM = 0.01;

/** By the still's address. An image that has not loaded is still being made. */
const fitted = new Map<string, HTMLImageElement>();

export function creatureArt(sp: string, letter: string): HTMLImageElement | null {
  const paintedArt = cachedImage(painted(sp, letter));
  const still = artImageFor(sp, letter);
  if (!isLoaded(still) || !isStillAddress(still.src)) return isLoaded(paintedArt) ? paintedArt : null;
  if (!fitted.has(still.src) && isLoaded(paintedArt)) fitted.set(still.src, refitted(still, paintedArt));
  const image = fitted.get(still.src);
  return isLoaded(image) ? image : still;
}

/** The scale and the shift that give the still the painted art's area, middle and feet. */
export function fitPlan(still: OpaqueBox, art: OpaqueBox): { k: number; ox: number; oy: number } {
  const [width, height] = [still.r - still.l, still.b - still.t];
  const sameArea = Math.sqrt(((art.r - art.l) * (art.b - art.t)) / (width * height));
  const k = Math.min(sameArea, (1 - 2 * RIM) / width, (1 - 2 * RIM) / height);
  return {
    k,
    ox: clamp((art.l + art.r - (still.l + still.r) * k) / 2, RIM - still.l * k, 1 - RIM - still.r * k),
    oy: clamp(art.b - still.b * k, RIM - still.t * k, 1 - RIM - still.b * k),
  };
}

function refitted(still: HTMLImageElement, art: HTMLImageElement): HTMLImageElement {
  const { naturalWidth: width, naturalHeight: height } = art;
  const { k, ox, oy } = fitPlan(alphaBounds(still), alphaBounds(art));
  const image = new Image();
  const pen = newSurface(width, height);
  pen?.drawImage(still, ox * width, oy * height, k * width, k * height);
  pen?.canvas.toBlob(
    (blob) => blob && setFields(image, { src: URL.createObjectURL(blob) }),
    'image/webp',
    0.92,
  );
  return image;
}
