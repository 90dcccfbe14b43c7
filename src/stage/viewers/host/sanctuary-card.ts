// What the player sees while the 3D sanctuary loads: the painting of its tab, and under its island where this is.
import { elementOf, html } from '../../../base/ui/html';
import { t } from '../../../game/core/texts';

const NIGHT = { from: 19, until: 6 };
const LEAVING_MS = 700;

export interface LoadingCard {
  /** Fades out first. */
  leave(): void;
  remove(): void;
}

export function showLoadingCard(canvas: HTMLElement, now: number): LoadingCard {
  const hour = new Date(now).getHours();
  const isNight = hour >= NIGHT.from || hour < NIGHT.until;
  const card = elementOf(html`<div class="sxl ${isNight ? 'sxl-night' : ''}" aria-hidden="true">
    <i class="sxl-land"></i>
    <div class="sxl-cap"><span class="sxl-name">${t('sanctuary.title')}</span><i class="sxl-spin"></i></div>
  </div>`);
  canvas.before(card);
  const remove = () => card.remove();
  return {
    remove,
    leave() {
      card.classList.add('sxl-out');
      setTimeout(remove, LEAVING_MS);
    },
  };
}
