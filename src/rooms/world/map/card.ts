// One upright card of the map. The regions have one each, and a season may feature one of its own.
import { type Content, html, type Markup, nothing } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { classes } from '../../../base/ui/page';
import type { RegionState } from '../../../game/meta/world/visits';

export interface CardLook {
  /** Stands in `data-enter` while the card can be pressed. */
  id: string;
  state: RegionState;
  accent: string;
  /** Fills the card. */
  art: Content;
  emblem: Content;
  name: string;
  /** What is read aloud in place of all the rest. */
  label: string;
  top?: Content;
  /** Under the lock; it also marks the card as the next to open. */
  lockNote?: string;
  foot: Content;
  /** Its place in the row of cards that come in. */
  order?: number;
  /** Absent on a card that does nothing. */
  onPress?(): void;
}

export function cardHTML(look: CardLook): Markup {
  const { id, state, accent, label, lockNote, order = 0, onPress } = look;
  const face = html`${look.art}
    <span class="wm-top">${look.top}</span>
    <span class="wm-lock">${state === 'locked' && icon('lock', 34)}${lockNote && html`<span class="kicker">${lockNote}</span>`}</span>
    ${look.emblem}
    <span class="wm-name title">${look.name}</span>
    <span class="wm-foot">${look.foot}${onPress && html`<span class="wm-go">${icon('play', 16)}</span>`}</span>`;
  return html`<button type="button" class=${classes('wm-card', `is-${state}`, lockNote && 'is-next')} style="--c:${accent};--n:${order}"
    data-takes data-enter=${onPress ? id : nothing} aria-disabled=${onPress ? nothing : 'true'} @click=${onPress}>
    <span class="sr-only">${label}</span><span class="wm-face" aria-hidden="true">${face}</span>
  </button>`;
}
