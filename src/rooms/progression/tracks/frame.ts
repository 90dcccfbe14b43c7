// What the trophy road and the pass share: drifting sparkles, and a track that scrolls sideways.
import './frame.css';
import { rnd } from '../../../base/ui/chance';
import { dragSideways, rollSideways } from '../../../base/ui/feel/sideways';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { between } from '../../../game/core/chance';
import { lowQuality } from '../claims/effects';

const SPARKLES = 50;
const SPARKLE_COLOURS = 3;

/** The style sheet moves them, so that they cost no script. */
const sparkles = Array.from({ length: SPARKLES }, (_, index) => {
  const seconds = between(rnd, 14, 40);
  const look = `left:${rnd() * 100}%;--size:${between(rnd, 0.2, 0.68)}rem;--drift:${between(rnd, -6, 6)}rem`;
  const timing = `animation-duration:${seconds}s;animation-delay:${-rnd() * seconds}s`;
  return html`<i style="${look};${timing};color:var(--sparkle-${index % SPARKLE_COLOURS})"></i>`;
});

export function sparklesHTML(kind: 'gold' | 'sky' | 'snow'): Content {
  return (
    !lowQuality() && html`<div class="track-sparkles track-${kind}" aria-hidden="true">${sparkles}</div>`
  );
}

export function trackHTML(className: string, label: string, stops: Content): Markup {
  return html`<ol class="track ${className}" tabindex="0" aria-label=${label} @wheel=${rollSideways} @pointerdown=${dragSideways}>${stops}</ol>`;
}

export function centreStop(root: HTMLElement, key: string | number): void {
  const stop = [...root.querySelectorAll<HTMLElement>('.track > li')].find(
    ({ dataset }) => dataset.stop === `${key}`,
  );
  const track = stop?.parentElement;
  if (stop && track) track.scrollLeft = stop.offsetLeft - (track.clientWidth - stop.offsetWidth) / 2;
}
