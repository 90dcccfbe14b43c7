// Winter hats on 2D art. Loading this file puts them on the registry and starts fetching their pictures.
import './hats.css';
import { register } from '../../../game/core/registry';
import { renderServices } from '../../render-services';
import { HAT_ANCHORS } from '../measured/hat-anchors';
import { BY_ID, HATS, ids } from './catalogue';
import { draw, drawOnSprite } from './draw';
import { overlayHTML, wrapHTML } from './markup';
import { iconSrc, preload, ready, setBase } from './pictures';
import { place, SEAT } from './seats';

export const hats = {
  ...{ HATS, BY_ID, ids, SEAT, place },
  ...{ draw, drawOnSprite, overlayHTML, wrapHTML, iconSrc, preload, ready, setBase },
};

declare module '../../../base/needs/stage' {
  interface RenderServices {
    hats?: typeof hats;
    HAT_ANCHORS?: typeof HAT_ANCHORS;
  }
}
declare module '../../../game/core/registry' {
  interface Modules {
    MVHats: typeof hats;
  }
}
Object.assign(renderServices, { hats, HAT_ANCHORS });
register('MVHats', hats);
preload();
