// PLAY and the mode button. They live in the bottom bar; holding PLAY opens the mode picker.
import { setHtml } from '../../../base/ui/dom-writes';
import { mvHaptic } from '../../../base/ui/feel';
import { byId, pageElement } from '../../../base/ui/page';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { homeMode, homeTile } from './home-modes';
import { showModePicker } from './mode-picker';

/**
 * Adds the mode button and PLAY to the bottom bar, labels them after the home mode and tells a
 * press of PLAY from a hold. A press launches the home mode; a hold of 450 ms that drifts no more
 * than 12 px opens the picker. The timer leaves a flag for the click that may follow the release,
 * and that click is then swallowed. A mode chosen in the picker comes back as a repaint of both
 * buttons.
 */
const LONG_PRESS = { ms: 450, slackPx: 12 };

let longPressFired = false;

export function installPlayButtons(): void {
  pageElement('navTiles').insertAdjacentHTML(
    'afterend',
    `<button type="button" id="lobOfflineBtn" class="btn" aria-haspopup="dialog"></button>
    <button type="button" id="onlineBtn" class="btn primary big"></button>`,
  );
  const play = pageElement('onlineBtn');
  play.addEventListener('click', onPlayPress);
  pageElement('lobOfflineBtn').addEventListener('click', openModePicker);
  listenToLongPress(play);
}

export function openModePicker(): void {
  showModePicker(paintHomePlayButtons);
}

export function paintHomePlayButtons(): void {
  const [play, modeButton] = [byId('onlineBtn'), byId('lobOfflineBtn')];
  if (!play || !modeButton) return;
  const { name = '', icon = '' } = homeTile() ?? {};
  setHtml(play, `${t('home.play.verb')}<small>${name}</small>`);
  setHtml(modeButton, `${icon}<span>${name}<small>${t('home.mode.change')}</small></span>`);
}

function onPlayPress(event: MouseEvent): void {
  // The release of a long press may land on the picker instead; a key press is never its tail.
  const endsLongPress = longPressFired && event.detail > 0;
  // Cleared by whichever click comes first, so one hold swallows one click at most.
  longPressFired = false;
  if (!endsLongPress) MV.launchShowdown?.(homeMode());
}

function listenToLongPress(button: HTMLElement): void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let start = { x: 0, y: 0 };
  const stop = () => clearTimeout(timer);
  const fire = () => {
    longPressFired = true;
    mvHaptic('medium');
    openModePicker();
  };
  button.addEventListener('pointerdown', ({ button: pressed, clientX: x, clientY: y }) => {
    stop();
    // A hold whose release gave no click here leaves the flag set; a new press must not inherit
    // it.
    longPressFired = false;
    start = { x, y };
    // Only the main button starts a hold. While the modes are locked no timer runs, so a long
    // press ends as an ordinary one.
    if (pressed === 0 && !MV.MVFtue2?.locked('modes')) timer = setTimeout(fire, LONG_PRESS.ms);
  });
  button.addEventListener('pointermove', ({ clientX, clientY }) => {
    // The distance is measured in a straight line from the press: 9 px across and 9 px down make
    // about 12.7 and end the hold.
    if (Math.hypot(clientX - start.x, clientY - start.y) > LONG_PRESS.slackPx) stop();
  });
  for (const end of ['pointerup', 'pointercancel', 'pointerleave']) button.addEventListener(end, stop);
  // A long touch would otherwise also bring up the browser's own menu.
  button.addEventListener('contextmenu', (event) => event.preventDefault());
}
