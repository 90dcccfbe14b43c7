// Creature art on the app page: what the first screen needs. The rest is loaded on demand; see the README.
import { setFields } from '../../game/core/records';
import { register } from '../../game/core/registry';
import { report } from '../../game/core/report';
import { renderServices } from '../render-services';
import { followPreference as changeForms, MVPedestal, offerToLiveHost } from './pedestal';
import { podiumFeet } from './podium/podium-feet';
import { artFacesLeft, creatureArtScale, creatureStageScale } from './sprite/sizes';
import { MVStill } from './stills';
import { replaceFailedPictures } from './stills/load';
import { onPreference } from './stills/marks';
import { revertStills } from './stills/revert';

declare module '../render-services' {
  interface RenderServices {
    creatureArtScale?: typeof creatureArtScale;
    creatureStageScale?: typeof creatureStageScale;
    artFacesLeft?: typeof artFacesLeft;
  }
}
declare module '../../game/core/registry' {
  interface Modules {
    MVStill: typeof MVStill;
    MVPedestal: typeof MVPedestal;
    podiumFeet: typeof podiumFeet;
  }
}

/** Call before any screen is drawn. */
export function startCreatureArt(): void {
  register('MVStill', MVStill);
  register('MVPedestal', MVPedestal);
  register('podiumFeet', podiumFeet);
  setFields(renderServices, { creatureArtScale, creatureStageScale, artFacesLeft });
  replaceFailedPictures();
  onPreference(revertStills);
  onPreference(changeForms);
  window.addEventListener('mv3d-host-ready', offerToLiveHost);
}

/** Call once the rooms have built their markup. */
export function watchCreatureArt(): void {
  import('./surfaces')
    .then(({ startSurfaces }) => startSurfaces())
    .catch((error) => report('stills.surfaces', error));
}
