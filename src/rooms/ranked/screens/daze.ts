// What surrounds the one that has fallen: the low dust it threw up, and stars.
import { drawing, html, type Markup } from '../../../base/ui/html';
import { INK } from '../../../base/ui/icons/palette';
import { starPath } from '../../../base/ui/icons/shapes';

type Puff = readonly [x: number, y: number, radius: number];

const PUFFS: readonly Puff[] = [
  [12, 37, 7],
  [25, 31, 12],
  [42, 28, 14],
  [59, 33, 11],
  [73, 35, 9],
  [86, 36, 9],
  [99, 36, 9],
  [112, 36, 9],
  [125, 35, 9],
  [139, 33, 11],
  [156, 27, 15],
  [174, 31, 12],
  [188, 37, 7],
];
/** Where one puff bulges out before another. */
const CURLS = ['M35 30q1-8 9-9', 'M148 30q2-9 11-9'];
const TONES = { lit: '#fffaf0', top: '#f6e9d2', foot: '#c4a68c', curl: '#b59a82' };
const OUTLINE = 3;

/** All puffs in one colour flow into one cloud. */
const cloud = (colour: string, lower = 0, wider = 0) =>
  PUFFS.map(
    ([x, y, radius]) => `<circle cx="${x}" cy="${y + lower}" r="${radius + wider}" fill="${colour}"/>`,
  ).join('');

const CLOUD = `<svg viewBox="0 0 200 48" aria-hidden="true">
  <linearGradient id="rk-dust" gradientUnits="userSpaceOnUse" x2="0" y1="14" y2="44"><stop stop-color="${TONES.top}"/><stop offset="1" stop-color="${TONES.foot}"/></linearGradient>
  ${cloud(INK, 0, OUTLINE)}${cloud(TONES.lit)}${cloud('url(#rk-dust)', 3, -2.5)}
  <path d="${CURLS.join('')}" fill="none" stroke="${TONES.curl}" stroke-width="3" stroke-linecap="round"/>
</svg>`;

const STAR = `<svg viewBox="0 0 32 32"><path d="${starPath(16, 17, 14, 6.6, 5)}" fill="#ffce4d" stroke="${INK}" stroke-width="2.6" stroke-linejoin="round"/></svg>`;
const STARS = [0, 1, 2, 3, 4];

export function dazeHTML(): Markup {
  return html`${drawing(CLOUD)}${STARS.map((place) => html`<i style="--n:${place}">${drawing(STAR)}</i>`)}`;
}
