// What the player sees while the 3D sanctuary loads: a little island, and where this is.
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
    <svg class="sxl-isl" viewBox="0 0 320 200">
      <path class="sxl-rock" d="M38 92 L282 92 L252 128 L226 136 L204 172 L176 160 L158 194 L132 158 L104 164 L88 134 L62 126 Z" />
      <path class="sxl-rock2" d="M160 92 L282 92 L252 128 L226 136 L204 172 L176 160 L158 194 Z" />
      <path class="sxl-rim" d="M28 84 Q40 62 92 58 L228 58 Q280 62 292 84 Q284 102 250 101 Q232 112 206 103 Q176 114 148 104 Q112 113 92 102 Q44 104 28 84 Z" />
      <path class="sxl-top" d="M40 80 Q52 64 96 62 L224 62 Q268 64 280 80 Q262 92 160 93 Q58 92 40 80 Z" />
      <path class="sxl-path" d="M150 76 L176 76 Q186 86 204 92 L166 93 Q158 84 150 76 Z" />
      <path class="sxl-wall" d="M130 42 h64 v36 h-64 Z" />
      <path class="sxl-roof" d="M118 46 L142 14 H182 L206 46 Z" />
      <path class="sxl-roof2" d="M162 14 H182 L206 46 H172 Z" />
      <path class="sxl-lamp" d="M140 54 h12 v12 h-12 Z M172 54 h12 v12 h-12 Z" />
      <path class="sxl-door" d="M156 78 V62 q6 -8 12 0 V78 Z" />
      <g class="sxl-trunk"><path d="M82 60 h8 v18 h-8 Z" /><path d="M234 62 h8 v16 h-8 Z" /></g>
      <path class="sxl-tree" d="M86 10 L108 42 H100 L114 64 H58 L72 42 H64 Z" />
      <path class="sxl-tree" d="M238 26 L256 52 H250 L262 68 H214 L226 52 H220 Z" />
    </svg>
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
