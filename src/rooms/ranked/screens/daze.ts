// What surrounds the one that has fallen: the dust it threw up, which hides its smile, and stars.
import { drawing, html, type Markup } from '../../../base/ui/html';
import { INK } from '../../../base/ui/icons/palette';
import { starPath } from '../../../base/ui/icons/shapes';

type Puff = readonly [x: number, y: number, radius: number];

const PUFFS: readonly Puff[] = [
  [62, 42, 28],
  [101, 35, 31],
  [140, 43, 28],
  [28, 63, 25],
  [173, 63, 24],
  [44, 86, 19],
  [158, 87, 18],
  [80, 84, 24],
  [120, 83, 25],
  [100, 66, 30],
  [56, 68, 20],
  [146, 68, 20],
  [11, 97, 9],
  [190, 98, 8],
];
/** Where one puff bulges out before another. */
const CURLS = ['M38 72q2-13 16-14', 'M84 62q4-15 21-13', 'M122 88q2-12 15-13'];
const TONES = { lit: '#fffaf0', top: '#f6e9d2', foot: '#c4a68c', curl: '#b59a82' };
const OUTLINE = 3.5;

/** All puffs in one colour flow into one cloud. */
const cloud = (colour: string, lower = 0, wider = 0) =>
  PUFFS.map(
    ([x, y, radius]) => `<circle cx="${x}" cy="${y + lower}" r="${radius + wider}" fill="${colour}"/>`,
  ).join('');

const CLOUD = `<svg viewBox="0 0 200 114" aria-hidden="true">
  <linearGradient id="rk-dust" gradientUnits="userSpaceOnUse" x2="0" y1="20" y2="112"><stop stop-color="${TONES.top}"/><stop offset="1" stop-color="${TONES.foot}"/></linearGradient>
  ${cloud(INK, 0, OUTLINE)}${cloud(TONES.lit)}${cloud('url(#rk-dust)', 3, -2.5)}
  <path d="${CURLS.join('')}" fill="none" stroke="${TONES.curl}" stroke-width="3.5" stroke-linecap="round"/>
</svg>`;

const STAR = `<svg viewBox="0 0 32 32"><path d="${starPath(16, 17, 14, 6.6, 5)}" fill="#ffce4d" stroke="${INK}" stroke-width="2.6" stroke-linejoin="round"/></svg>`;
const STARS = [0, 1, 2, 3, 4];

export function dazeHTML(): Markup {
  return html`${drawing(CLOUD)}${STARS.map((place) => html`<i style="--n:${place}">${drawing(STAR)}</i>`)}`;
}
