// Takes art over to stills without the screens' help. One observer serves all surfaces, in a fixed order,
// so that they never fight over an image.
import { register } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { addressOf } from '../stills/addresses';
import { addedElements, onPreference } from '../stills/marks';
import { MVMapStill } from './map-stills';
import { allow, upgrade } from './match-stills';
import * as pageArt from './page-art';
import * as reveals from './reveals';

const MVMatchStill = { upgrade, allow };

declare module '../../../game/core/registry' {
  interface Modules {
    MVMatchStill: typeof MVMatchStill;
    MVMapStill: typeof MVMapStill;
  }
}

export function startSurfaces(): void {
  register('MVMatchStill', MVMatchStill);
  register('MVMapStill', MVMapStill);

  const observer = new MutationObserver((changes) => attempt('stills.observe', () => follow(changes)));
  // Naming `src` in the filter also turns on the watching of attributes.
  observer.observe(document.body, { childList: true, subtree: true, attributeFilter: ['src'] });
  onPreference((on) => {
    // The observer stays connected whatever the preference; turning 3D on only needs a fresh scan
    // for art already in the page.
    if (on) start();
    else pageArt.revertBackgrounds();
  });
  start();
}

function start(): void {
  scan(document);
  // Not waited for: the scan above paints no maps until the registry is there, and its arrival
  // refreshes the whole page.
  void MVMapStill.ready();
}

function scan(root: ParentNode): void {
  reveals.scan(root);
  pageArt.scan(root);
  MVMapStill.refresh(root);
}

function follow(changes: readonly MutationRecord[]): void {
  for (const { type, target } of changes) {
    if (type !== 'attributes' || !(target instanceof HTMLImageElement)) continue;
    // The stills code notes each address it sets in `s3dSrc`. Any other address was written by a
    // screen, and the image is taken over anew.
    if (addressOf(target) === target.dataset.s3dSrc) continue;
    pageArt.retake(target);
  }
  // An element may have been removed again before the observer reports it.
  for (const element of addedElements(changes)) if (element.isConnected) scan(element);
}
