// The pictures of the map. Each is asked for when it is first drawn; until it has come, and if it never does, the
// painters draw something by hand.
import { assetUrl } from '../../../../base/platform/assets';
import { cachedImage } from '../../../../base/ui/art/image-cache';
import { isLoaded } from '../../../../stage/fx2d/canvas';

const images = new Map<string, HTMLImageElement>();
let settled = 0;

/** As a path for `assetUrl`. Null while there is none to draw. */
export function pictureAt(path: string): HTMLImageElement | null {
  const image = images.get(path) ?? ask(path);
  return isLoaded(image) ? image : null;
}

/** Whether it is still on its way: what is made from several pictures waits for them. */
export function isComing(path: string): boolean {
  return !(images.get(path) ?? ask(path)).complete;
}

/** Changes whenever a picture has come or failed, which changes what is drawn. */
export function picturesSettled(): number {
  return settled;
}

function ask(path: string): HTMLImageElement {
  const image = cachedImage(assetUrl(path));
  images.set(path, image);
  const count = () => {
    settled += 1;
  };
  if (image.complete) count();
  else for (const end of ['load', 'error']) image.addEventListener(end, count, { once: true });
  return image;
}
