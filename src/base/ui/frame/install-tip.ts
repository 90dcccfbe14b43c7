// In a phone's browser, a line that tells how to put the game on the home screen, until it is dismissed.
import { esc } from '../../../game/core/escape';
import { keys } from '../../../game/core/keys';
import { t } from '../../../game/core/texts';
import { isMultiTouch } from '../../platform/device';
import { isNativeShell } from '../../platform/native-bridge';
import { localStore } from '../../platform/storage';
import { S } from '../../save/store';
import { icon } from '../icons';
import { pageElement } from '../page';

const APPLE_DEVICE = /iPhone|iPad|iPod/;

export function renderPwaTip(): void {
  const slot = pageElement('pwa-tip');
  slot.hidden = !tipIsDue();
  slot.innerHTML = slot.hidden ? '' : tipHTML();
  slot.querySelector('button')?.addEventListener('click', () => {
    localStore.set(keys.pwaTip, '1');
    slot.hidden = true;
  });
}

function tipIsDue(): boolean {
  const isMobile = /Android|Mobile/.test(navigator.userAgent) || isMultiTouch();
  const isInstalled =
    isNativeShell() || matchMedia('(display-mode: standalone), (display-mode: fullscreen)').matches;
  return isMobile && !isInstalled && S.welcomeDone && S.tutorialDone && !localStore.get(keys.pwaTip);
}

function tipHTML(): string {
  const words = t(APPLE_DEVICE.test(navigator.userAgent) ? 'nav.pwa.tipIos' : 'nav.pwa.tipOther');
  const label = esc(t('nav.pwa.dismiss'));
  return `<span>${words}</span><button type="button" class="iconbtn" aria-label="${label}">${icon('close', 16)}</button>`;
}
