// Hats painted for one form each. The game has no such pictures, so they are switched off and every hat is placed
// from its anchor; the table says which box of the art square a fitted picture would have to fill.
import { cachedImage } from '../../../base/ui/art/image-cache';
import { own } from '../../../game/core/own';
import { mapValues } from '../../../game/core/records';
import { isLoaded } from '../../fx2d/canvas';
import { HAT_ANCHORS } from '../measured/hat-anchors';
import { withBase } from './pictures';
import { PICTURE_SIZES } from './seats';
import { placeOnHead } from './wearing';

/** The head point, then the picture's corner and size, all in shares of the art square's side. */
type HatFit = Record<'ax' | 'ay' | 'ox' | 'oy' | 'w' | 'h', number>;

const USES_FITTED_PICTURES = false;

export const HAT_FITS = mapValues(PICTURE_SIZES, ([width, height], id) =>
  mapValues(HAT_ANCHORS, (anchor): HatFit | null => {
    const at = placeOnHead(id, anchor);
    if (!at) return null;
    const left = at.face > 0 ? at.st.sx : width - at.st.sx;
    const [ax, ay] = anchor;
    return {
      ax,
      ay,
      ox: at.x - left * at.s,
      oy: at.y - at.st.sy * at.sy,
      w: width * at.s,
      h: height * at.sy,
    };
  }),
);

export function fitOf(id: string, form: string): HatFit | null {
  const fits = USES_FITTED_PICTURES ? own(HAT_FITS, id) : undefined;
  return (fits && own(fits, form)) ?? null;
}

export function fitSrc(id: string, form: string): string {
  return withBase(`assets/creatures/hats/${encodeURIComponent(id)}/${encodeURIComponent(form)}.webp`);
}

/** The first call starts loading the picture. */
export function fitReady(id: string, form: string): boolean {
  return isLoaded(cachedImage(fitSrc(id, form)));
}
