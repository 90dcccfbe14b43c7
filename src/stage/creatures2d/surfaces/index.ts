// Takes art over to stills without the screens' help. One observer serves all surfaces, in a fixed order,
// so that they never fight over an image.
import { register } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { addressOf } from '../stills/addresses';
import { addedElements, onPreference } from '../stills/marks';
import { MVMapStill } from './map-stills';
import { allow, upgrade } from './match-stills';
import * as rewardArt from './reward-art';
import * as sliceStills from './slice-stills';

const MVRewardArt = { SURFACES: rewardArt.SURFACES, scan: rewardArt.scan };
const MVSliceStills = { surfaces: sliceStills.surfaces, scan: sliceStills.scan };
const MVMatchStill = { upgrade, allow };

declare module '../../../game/core/registry' {
  interface Modules {
    MVRewardArt: typeof MVRewardArt;
    MVSliceStills: typeof MVSliceStills;
    MVMatchStill: typeof MVMatchStill;
    matchStill: typeof MVMatchStill;
    MVMapStill: typeof MVMapStill;
  }
}

export function startSurfaces(): void {
  register('MVRewardArt', MVRewardArt);
  register('MVSliceStills', MVSliceStills);
  register('MVMatchStill', MVMatchStill);
  register('matchStill', MVMatchStill);
  register('MVMapStill', MVMapStill);

  const observer = new MutationObserver((changes) => attempt('stills.observe', () => follow(changes)));
  observer.observe(document.body, { childList: true, subtree: true, attributeFilter: ['src'] });
  onPreference((on) => {
    if (on) start();
    else sliceStills.revertBackgrounds();
  });
  start();
}

function start(): void {
  scan(document);
  void MVMapStill.ready();
}

function scan(root: ParentNode): void {
  rewardArt.scan(root);
  sliceStills.scan(root);
  MVMapStill.refresh(root);
}

function follow(changes: readonly MutationRecord[]): void {
  for (const { type, target } of changes) {
    if (type !== 'attributes' || !(target instanceof HTMLImageElement)) continue;
    if (addressOf(target) === target.dataset.s3dSrc) continue;
    rewardArt.retake(target);
    sliceStills.retake(target);
  }
  for (const element of addedElements(changes)) if (element.isConnected) scan(element);
}
