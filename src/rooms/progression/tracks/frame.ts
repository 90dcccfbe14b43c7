// What the trophy road and the pass share: drifting sparkles, and a track that scrolls sideways.
import { isLowQuality } from '../../../base/ui/feel';
import './frame.css';
import type { Lifetime } from '../../../base/platform/lifetime';
import { dragSideways, rollSideways } from '../../../base/ui/feel/sideways';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { findAll } from '../../../base/ui/page';
import { between } from '../../../game/core/chance';

const SPARKLES = 50;
const SPARKLE_COLOURS = 3;

/** The style sheet moves them, so that they cost no script. */
const sparkles = Array.from({ length: SPARKLES }, (_, index) => {
  const seconds = between(Math.random, 14, 40);
  const look = `left:${Math.random() * 100}%;--size:${between(Math.random, 0.2, 0.68)}rem;--drift:${between(Math.random, -6, 6)}rem`;
  const timing = `animation-duration:${seconds}s;animation-delay:${-Math.random() * seconds}s`;
  return html`<i style="${look};${timing};color:var(--sparkle-${index % SPARKLE_COLOURS})"></i>`;
});

export function sparklesHTML(kind: 'gold' | 'sky' | 'snow'): Content {
  return (
    !isLowQuality() && html`<div class="track-sparkles track-${kind}" aria-hidden="true">${sparkles}</div>`
  );
}

export function trackHTML(className: string, label: string, stops: Content): Markup {
  return html`<ol class="track ${className}" tabindex="0" aria-label=${label} @wheel=${rollSideways} @pointerdown=${dragSideways}>${stops}</ol>`;
}

/** Opens the track at a stop. When the screen is turned, what the player looks at stays in the middle. */
export function centreStop(root: HTMLElement, key: string | number, lifetime: Lifetime): void {
  const stops = findAll('.track > li', root);
  let looksAt = stops.find(({ dataset }) => dataset.stop === `${key}`);
  const track = looksAt?.parentElement;
  if (!track) return;
  let centredAt = 0;
  const centre = () => {
    if (looksAt) track.scrollLeft = looksAt.offsetLeft - (track.clientWidth - looksAt.offsetWidth) / 2;
    centredAt = track.scrollLeft;
  };
  lifetime.keep(new ResizeObserver(centre)).observe(track);
  lifetime.listen(track, 'scroll', () => {
    if (track.scrollLeft === centredAt) return;
    const middle = track.scrollLeft + track.clientWidth / 2;
    looksAt = stops.findLast(({ offsetLeft }) => offsetLeft <= middle);
  });
}
