// PLAY and the mode button. Holding PLAY opens the mode picker.
import { haptic } from '../../../base/ui/feel';
import { html, type Markup } from '../../../base/ui/html';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { openModePicker } from '../on-demand';
import { homeMode, homeTile } from './home-modes';

const LONG_PRESS = { ms: 450, slackPx: 12 };

const press = { x: 0, y: 0, hasFired: false };
let pressTimer: ReturnType<typeof setTimeout> | undefined;

export function playButtonsHTML(): Markup {
  const tile = homeTile();
  return html`<button type="button" id="lobOfflineBtn" class="btn" aria-haspopup="dialog" @click=${() => openModePicker()}>
      ${tile?.icon}<span>${tile?.name}<small>${t('home.mode.change')}</small></span>
    </button>
    <button type="button" id="onlineBtn" class="btn primary big" @click=${play}
        @pointerdown=${beginPress} @pointermove=${followPress} @pointerup=${endPress}
        @pointercancel=${endPress} @pointerleave=${endPress} @contextmenu=${(event: Event) => event.preventDefault()}>
      ${t('home.play.verb')}<small>${tile?.name}</small>
    </button>`;
}

function play(event: MouseEvent): void {
  // The release of a long press may land on the picker instead; a key press is never its tail.
  const endsLongPress = press.hasFired && event.detail > 0;
  press.hasFired = false;
  if (!endsLongPress) MV.DuelApp?.launchShowdown(homeMode());
}

function beginPress({ button, clientX: x, clientY: y }: PointerEvent): void {
  endPress();
  Object.assign(press, { x, y, hasFired: false });
  if (button === 0 && !MV.MVFtue2?.locked('modes')) pressTimer = setTimeout(fireLongPress, LONG_PRESS.ms);
}

function followPress({ clientX, clientY }: PointerEvent): void {
  if (Math.hypot(clientX - press.x, clientY - press.y) > LONG_PRESS.slackPx) endPress();
}

function endPress(): void {
  clearTimeout(pressTimer);
}

function fireLongPress(): void {
  press.hasFired = true;
  haptic('medium');
  openModePicker();
}
