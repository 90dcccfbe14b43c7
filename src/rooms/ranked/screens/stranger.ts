// Somebody who is yet to come: the outline of a trainer, for a place that nobody has taken.
import { drawing, html, type Markup } from '../../../base/ui/html';

/** What they wear on their heads. */
const HEADS = [
  '<path d="M8 13q0-9 8-9t8 9l5 1v2H8z"/>',
  '<circle cx="16" cy="4" r="3.6"/><circle cx="16" cy="12" r="7.6"/>',
  '<path d="M7 14L5 5l6 3 5-6 5 6 6-3-2 9z"/>',
  '<circle cx="16" cy="12" r="8"/><ellipse cx="26" cy="13" rx="3.4" ry="6" transform="rotate(-24 26 13)"/>',
  '<path d="M6 21q-1-17 10-17t10 17z"/>',
];
const BUST = '<circle cx="16" cy="13" r="7"/><path d="M3 33q0-12 13-12t13 12z"/>';

export function strangerHTML(which: number): Markup {
  const head = HEADS[which % HEADS.length];
  return html`<span class="friend-avatar"><span class="friend-picture">${drawing(`<svg viewBox="0 0 32 32" fill="currentColor" aria-hidden="true">${BUST}${head}</svg>`)}</span></span>`;
}
