// The status badges under a fighter: one idea each on a round plate, readable at 24 px.
import { ICONS } from '../../src/base/ui/icons';
import { line, mark, piece } from '../../src/base/ui/icons/clay';
import { CREAM, INK } from '../../src/base/ui/icons/palette';
import { ellipse, poly, starPath } from '../../src/base/ui/icons/shapes';
import { SHIELD } from '../../src/base/ui/icons/silhouettes';
import { centred } from './shapes';

const ARROW_UP = poly('32,6 56,33 41,33 41,57 23,57 23,33 8,33', 3);
const SKULL = 'M32 7C47 7 56 17 56 29C56 37 51 42 46 44V56H18V44C13 42 8 37 8 29C8 17 17 7 32 7z';
const GHOST = 'M11 58V30C11 14 21 6 32 6S53 14 53 30V58L43 50L32 58L21 50z';
const WING = 'M8 54C8 28 26 10 59 8C58 17 53 22 46 25L52 27C49 35 43 38 36 39L40 42C33 51 22 54 8 54z';
const HOURGLASS = poly('13,7 51,7 51,16 37,32 51,48 51,57 13,57 13,48 27,32 13,16', 3);
const SPIRAL =
  'M33 33C27 37 24 28 31 24C41 20 47 31 42 40C35 51 17 46 15 33C13 18 27 9 40 12C48 14 53 20 55 26';
const SNOWFLAKE = [0, 60, 120]
  .map((turn) => `<path d="M32 7V57M25 12L32 19L39 12M25 52L32 45L39 52" transform="rotate(${turn} 32 32)"/>`)
  .join('');

/** The plate's colour, and what lies on it. */
const BADGES: Record<string, readonly [colour: string, symbol: () => string]> = {
  burn: ['#ff7a3c', ICONS.flame],
  poison: [
    '#43c463',
    () => cream(SKULL) + mark(ellipse(22, 30, 6.5) + ellipse(42, 30, 6.5)) + line('M27 48v7M37 48v7'),
  ],
  frozen: ['#6fb0f5', () => strokes(SNOWFLAKE, INK, 12) + strokes(SNOWFLAKE, '#fff', 5.5)],
  wet: ['#37bdf8', ICONS.drop],
  slow: ['#b070f5', () => cream(HOURGLASS) + mark('M32 38L44 51H20zM23 17H41L32 27z', '#e08312')],
  ink: ['#7d8ba3', () => piece(starPath(32, 32, 30, 16, 7, 8), '#27324a')],
  shield: [
    '#f5b83d',
    () => cream(SHIELD) + mark('M32 8C39 12 47 14 54 14C55 34 49 49 32 57z', '#e0a030', 0.45),
  ],
  buff: ['#ff9a26', () => cream(ARROW_UP)],
  phase: ['#818cf8', () => cream(GHOST) + line('M24 26v7M40 26v7', INK, 6.5)],
  fly: ['#56d99a', () => cream(WING) + line('M14 49C22 36 30 29 41 24', '#d0a868')],
  shrunk: ['#f87171', () => `<g transform="rotate(180 32 32)">${cream(ARROW_UP)}</g>`],
  blind: ['#9aa3b2', () => ICONS.eye() + line('M10 54L54 10', INK, 14) + line('M10 54L54 10', '#f2503f', 7)],
  dizzy: ['#fbbf24', () => line(SPIRAL, INK, 13) + line(SPIRAL, CREAM, 6)],
  reveal: ['#2aa8e8', ICONS.eye],
  more: ['#5b6a8f', () => ''],
  power: ['#a78bfa', ICONS.sword],
};

export function badgeDrawings(): [name: string, svg: string][] {
  return Object.entries(BADGES).map(([name, [colour, symbol]]) => [
    name,
    piece(ellipse(32, 32, 28), colour, { lift: 4 }) + centred(symbol(), 0.66),
  ]);
}

function cream(path: string): string {
  return piece(path, '#fff6dc', { line: 4.5, lift: 3, rim: 0.4 });
}

function strokes(paths: string, colour: string, width: number): string {
  return `<g fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round">${paths}</g>`;
}
