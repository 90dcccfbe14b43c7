// The emote button over a match, and the wheel that it opens. The rest of the screen stays the match's.

import type { Lifetime } from '../../../base/platform/lifetime';
import { elementOf, html, type Markup, renderInto } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { iconImageHTML } from '../../../base/ui/markup';
import { classes } from '../../../base/ui/page';
import { setFields } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import { EMOTES, type Emote, emoteHTML } from './emotes';

/**
 * Draws the emote button and its wheel over a match and turns presses into calls to pick and mute,
 * which the caller supplies. What is open or resting sits in one small object, and change merges
 * new values into it and redraws the whole from there. The seats to mute are read from heard at
 * each draw, so someone who speaks while the wheel is open joins the list at the next redraw.
 */
export interface HeardSeat {
  slot: number;
  name: string;
  isMuted: boolean;
}

interface WheelOptions {
  /** Only who has spoken can be muted. */
  heard: ReadonlyMap<number, HeardSeat>;
  pick(index: number): void;
  mute(seat: HeardSeat): void;
  /** The pause after each emote. */
  restMs: number;
}

export function mountWheel(
  overlay: HTMLElement,
  life: Lifetime,
  { heard, pick, mute, restMs }: WheelOptions,
): void {
  const root = overlay.appendChild(elementOf(html`<div class="talk"></div>`));
  const wheel = { isOpen: false, isResting: false };

  function change(next: Partial<typeof wheel>): void {
    setFields(wheel, next);
    renderInto(root, [wheel.isOpen && wheelHTML(), buttonHTML()]);
  }

  // The discs are only marked aria-disabled and still take presses, so this check is what enforces
  // the pause. With a restMs of 2000, a press 1.5 seconds after the last emote does nothing,
  // though the wheel itself can be opened.
  function speak(index: number): void {
    if (wheel.isResting) return;
    pick(index);
    change({ isOpen: false, isResting: true });
    life.after(restMs, () => change({ isResting: false }));
  }

  // A second finger makes no click while the first is on the stick, so the press itself counts.
  function onPress(work: () => void) {
    // A tap sends pointerdown and then a click whose detail is 1, so work runs once, on the first.
    // A click made with the keyboard has detail 0 and no pointerdown before it, and runs work by
    // itself.
    return (event: MouseEvent) => (event.type === 'pointerdown' || event.detail === 0) && work();
  }

  function buttonHTML(): Markup {
    const toggle = onPress(() => change({ isOpen: !wheel.isOpen }));
    return html`<button type="button" class=${classes('talk-button', wheel.isResting && 'is-resting')} style="--ms:${restMs}ms"
      aria-label=${t('emote.button.label')} aria-expanded=${wheel.isOpen} @pointerdown=${toggle} @click=${toggle}>${iconImageHTML('emote/haha', 30)}</button>`;
  }

  function wheelHTML(): Markup {
    const disc = (emote: Emote, index: number) => {
      const press = onPress(() => speak(index));
      return html`<button type="button" class="talk-disc" data-emote=${emote.id} style="--c:${emote.colour};--n:${index}"
        aria-disabled=${wheel.isResting} @pointerdown=${press} @click=${press}>${emoteHTML(emote, 34)}</button>`;
    };
    // The shield takes presses beside the wheel and closes it.
    return html`<div class="talk-shield" @pointerdown=${() => change({ isOpen: false })}></div>
      <div class="talk-wheel" role="dialog" aria-label=${t('emote.wheel.label')}>
        <div class="talk-ring">${EMOTES.map(disc)}</div><div class="talk-mutes">${[...heard.values()].map(muteHTML)}</div>
      </div>`;
  }

  function muteHTML(seat: HeardSeat): Markup {
    // The flag changes inside the seat, not in wheel, so an empty change is needed to redraw the
    // label.
    const press = onPress(() => {
      mute(seat);
      change({});
    });
    return html`<button type="button" class=${classes('chip', seat.isMuted && 'is-muted')} @pointerdown=${press} @click=${press}>
      ${icon('sound', 16)}<span data-may-cut>${t(seat.isMuted ? 'emote.unmute' : 'emote.mute', { name: seat.name })}</span>
    </button>`;
  }

  life.add(() => root.remove());
  // The first draw; without it there would be no button to press.
  change({});
}
