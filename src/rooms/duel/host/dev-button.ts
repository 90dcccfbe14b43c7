// A developer's button that starts a Showdown past the rollout and device rules. Loaded only with `play3d=1`.

import { visibleInterval } from '../../../base/platform/visible-interval';
import { topLayer } from '../../../base/ui/overlays';
import { byId, isLaidOut, showElement } from '../../../base/ui/page';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { arm } from './decide';
import { busy } from './state';

const CHECK_EVERY_MS = 400;

export function addLaunchButton(): void {
  const button = setFields(document.createElement('button'), {
    id: 'play3dBtn',
    type: 'button',
    textContent: 'Play 3D',
  });
  button.addEventListener('click', () => {
    // Must come before the launch: it stamps the time that `isForced` checks, and the force lasts
    // 30 seconds, provided the `play3d` switch is on.
    arm();
    MV.DuelApp.launchShowdown('quick');
  });
  document.body.append(button);
  // Free means no 3D match is busy, the `game` element is not laid out and no overlay is open. It
  // is polled, so the button may lag behind by up to 400 ms.
  const isFree = () => !busy() && !isLaidOut(byId('game')) && !topLayer();
  visibleInterval(() => showElement(button, isFree()), CHECK_EVERY_MS);
}
