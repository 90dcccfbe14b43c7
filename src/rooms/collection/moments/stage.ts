// The stage on which an evolution and a hatching play: the night of the creature's land, a plinth, light and motes.
import './stage.css';
import { habitatArt } from '../../../base/ui/art/habitat';
import { isLowQuality, reducedMotion } from '../../../base/ui/feel';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { times } from '../../../game/core/numbers';
import type { ElementId } from '../../../game/rules/creatures';

const MOTES = 10;

export function nightHTML(type: ElementId): Markup {
  return html`<img class="cx-land" src=${habitatArt(type)} alt=""><i class="cx-night"></i>`;
}

export function stageHTML(content: Content): Markup {
  const mote = (index: number) => {
    const drift = (8 + 3 * index) * (index % 2 ? 1 : -1);
    return html`<i class="cx-mote" style="left:${12 + 8 * index}%;--drift:${drift}px;animation-delay:${0.37 * index}s"></i>`;
  };
  return html`<div class="cx-stage">
    <i class="cx-rays"></i><i class="cx-glow"></i><i class="cx-plinth"></i>
    ${!isLowQuality() && !reducedMotion() && times(MOTES, mote)}${content}
  </div>`;
}

export function skipButtonHTML(label: string, skip: () => void): Markup {
  return html`<button type="button" class="btn small plain cx-skip" @click=${skip}>${label}${icon('play', 12)}</button>`;
}

/** Stars that fly out from the middle of the stage when they are put in. */
export function starBurstHTML(count: number): Content {
  if (reducedMotion()) return '';
  const star = (index: number) =>
    html`<i class="cx-star" style="--turn:${(index * 360) / count}deg;--far:${44 + ((index * 7) % 5) * 9}cqw"></i>`;
  return html`<i class="cx-ring"></i><i class="cx-ring"></i>${!isLowQuality() && times(count, star)}`;
}
