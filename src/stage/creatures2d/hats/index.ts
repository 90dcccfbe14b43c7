// Winter hats on 2D art. Loading this file puts them on the registry and starts fetching their pictures.
import { setFields } from '../../../game/core/records';
import './hats.css';
import { register } from '../../../game/core/registry';
import { renderServices } from '../../render-services';
import { HAT_ANCHORS } from '../measured/hat-anchors';
import { BY_ID, HATS, ids } from './catalogue';
import { draw, drawOnSprite } from './draw';
import { fitOf, fitReady, fitSrc, HAT_FITS } from './fits';
import { overlayHTML, wearerHTML, wrapHTML } from './markup';
import { iconSrc, preload, ready, setBase } from './pictures';
import { place, SEAT } from './seats';

export const hats = {
  HATS,
  BY_ID,
  ids,
  SEAT,
  place,
  fitOf,
  fitSrc,
  fitReady,
  draw,
  drawOnSprite,
  overlayHTML,
  wrapHTML,
  wearerHTML,
  iconSrc,
  preload,
  ready,
  setBase,
};

/**
 * Optional, since these fields are filled only when this module runs; readers have to allow for
 * their absence.
 */
declare module '../../render-services' {
  interface RenderServices {
    hats?: typeof hats;
    HAT_ANCHORS?: typeof HAT_ANCHORS;
    HAT_FITS?: typeof HAT_FITS;
  }
}
/**
 * Types the "MVHats" key for `register`; the two names must stay equal.
 */
declare module '../../../game/core/registry' {
  interface Modules {
    MVHats: typeof hats;
  }
}
setFields(renderServices, { hats, HAT_ANCHORS, HAT_FITS });
register('MVHats', hats);
// Runs with the default address. A later `setBase` drops these pictures, and each is then
// requested anew when a hat is next asked for or preloaded.
preload();
