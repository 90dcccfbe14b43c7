// In a phone's browser, a line that tells how to put the game on the home screen, until it is dismissed.
import { keys } from '../../../game/core/keys';
import { t } from '../../../game/core/texts';
import { isMultiTouch } from '../../platform/device';
import { isNativeShell } from '../../platform/native-bridge';
import { localStore } from '../../platform/storage';
import { S } from '../../save/store';
import { html, type Markup, renderInto } from '../html';
import { icon } from '../icons';
import { pageElement } from '../page';
import { rich } from '../rich-text';

const APPLE_DEVICE = /iPhone|iPad|iPod/;

export function drawInstallTip(): void {
  const line = pageElement('pwa-tip');
  // The attribute also decides the content: a hidden line is rendered with false, which empties
  // it.
  line.hidden = !tipIsDue();
  renderInto(line, !line.hidden && tipHTML());
}

function tipIsDue(): boolean {
  // A tablet may send the user agent of a desktop browser, with neither word in it, so touch
  // counts as well.
  const isMobile = /Android|Mobile/.test(navigator.userAgent) || isMultiTouch();
  const isInstalled =
    isNativeShell() || matchMedia('(display-mode: standalone), (display-mode: fullscreen)').matches;
  // A newcomer gets through the welcome and the tutorial first. Whatever non-empty value is stored
  // under the key keeps the tip away.
  return isMobile && !isInstalled && S.welcomeDone && S.tutorialDone && !localStore.get(keys.pwaTip);
}

function tipHTML(): Markup {
  const words = rich(APPLE_DEVICE.test(navigator.userAgent) ? 'nav.pwa.tipIos' : 'nav.pwa.tipOther');
  return html`<span>${words}</span>
    <button type="button" class="iconbtn" aria-label=${t('nav.pwa.dismiss')} @click=${dismiss}>${icon('close', 16)}</button>`;
}

function dismiss(): void {
  // Stored before the redraw, because `tipIsDue` reads the key again and that is what hides the
  // line.
  localStore.set(keys.pwaTip, '1');
  drawInstallTip();
}
