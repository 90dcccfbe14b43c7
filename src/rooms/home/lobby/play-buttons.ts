// PLAY and the mode button. Holding PLAY opens the mode picker.

import { haptic } from '../../../base/ui/feel';
import { isLocked } from '../../../base/ui/frame/locks';
import { html, type Markup } from '../../../base/ui/html';
import { trophyIconHTML } from '../../../base/ui/markup';
import { classes } from '../../../base/ui/page';
import { offered } from '../../../base/ui/slots';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { openModePicker } from '../on-demand';
import type { PlayButtons } from '../openings';
import { homeMode, homeTile } from './home-modes';

/**
 * Draws the lobby's two main buttons and tells a tap on PLAY from a hold. The PLAY handlers call
 * playButtons() again when they fire, so they act on what is offered at that moment, while the
 * mode button keeps the mode it was drawn with. A press runs from beginPress through followPress
 * and endPress, and the browser's click then reaches play. These handlers share the press record
 * and the timer, and hasFired tells play that the hold has already opened the picker.
 */
const LONG_PRESS = { ms: 450, slackPx: 12 };

const press = { x: 0, y: 0, hasFired: false };
let pressTimer: ReturnType<typeof setTimeout> | undefined;

export function playButtonsHTML(): Markup {
  const { label, sub, look, mode, paysTrophies } = playButtons();
  return html`<button type="button" id="lobOfflineBtn" class=${classes('btn', isLocked('modes') && 'is-withheld')}
        aria-haspopup="dialog" @click=${() => mode.open()}>
      ${mode.icon}<span><span data-fit="9">${mode.name}</span><small data-fit="8">${mode.note}</small></span>
    </button>
    <button type="button" id="onlineBtn" class=${classes('btn big', look === 'armed' ? 'yes' : 'primary', sub ? 'has-sub' : paysTrophies && 'has-note')}
        aria-disabled=${look === 'waiting'} @click=${play}
        @pointerdown=${beginPress} @pointermove=${followPress} @pointerup=${endPress}
        @pointercancel=${endPress} @pointerleave=${endPress} @contextmenu=${(event: Event) => event.preventDefault()}>
      <span data-fit="14">${label}</span>
      ${sub && html`<small data-fit="8" data-may-cut>${sub}</small>`}
      ${!sub && paysTrophies && html`<small data-fit="8">${trophyIconHTML(13)} ${t('lobby.play.earns-trophies')}</small>`}
    </button>`;
}

/** Every match against bots plays for trophies; of a party's match its own button tells. */
function playButtons(): PlayButtons & { paysTrophies?: boolean } {
  const tile = homeTile();
  // An offer for 'play' replaces the whole default, trophy note included. Otherwise guidedPlay is
  // spread last, so its sub and press win over the defaults, and without such an offer the spread
  // adds nothing.
  return (
    offered('play') ?? {
      label: t('home.play.verb'),
      paysTrophies: true,
      press: () => MV.DuelApp.launchShowdown(homeMode()),
      mode: { name: tile?.name ?? '', icon: tile?.icon, note: t('home.mode.change'), open: openModePicker },
      ...offered('guidedPlay'),
    }
  );
}

function play(event: MouseEvent): void {
  // The release of a long press may land on the picker instead; a key press is never its tail.
  const endsLongPress = press.hasFired && event.detail > 0;
  // If the release lands elsewhere, no click comes and the flag stays set until the next
  // pointerdown or click. A keyboard click has detail 0 and so still plays.
  press.hasFired = false;
  if (!endsLongPress) playButtons().press();
}

function beginPress({ button, clientX: x, clientY: y }: PointerEvent): void {
  // A second finger would otherwise overwrite the handle of a running timer, which could then no
  // longer be cancelled.
  endPress();
  setFields(press, { x, y, hasFired: false });
  if (button === 0 && !isLocked('modes')) pressTimer = setTimeout(fireLongPress, LONG_PRESS.ms);
}

function followPress({ clientX, clientY }: PointerEvent): void {
  // Measured from where the press began, not from the last move: an offset of 8 by 8 is about 11.3
  // px and keeps the timer, 9 by 9 is about 12.7 px and stops it.
  if (Math.hypot(clientX - press.x, clientY - press.y) > LONG_PRESS.slackPx) endPress();
}

function endPress(): void {
  clearTimeout(pressTimer);
}

function fireLongPress(): void {
  press.hasFired = true;
  haptic('medium');
  playButtons().mode.open();
}
