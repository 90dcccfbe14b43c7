// The Santa wheel as SVG, around its axle. The face has radius 100; its first slice starts at the top.
import { line, mark, piece } from '../../../base/ui/icons/clay';
import { GOLD, INK } from '../../../base/ui/icons/palette';
import { ellipse } from '../../../base/ui/icons/shapes';
import { TAU } from '../../../game/core/numbers';

/**
 * With five slices no two neighbours match, not even the last and the first, thanks to the single
 * green. Further slices start again from the top of the list.
 */
export const SLICE_COLOURS = ['#d62839', '#fbf7f0', '#d62839', '#fbf7f0', '#1f8a4c'];

/**
 * Five slices give 20 bulbs, 18 degrees apart. The number has to stay even, or odd and even bulbs
 * would not alternate all the way round.
 */
const BULBS_PER_SLICE = 4;
const TRIM = { line: 1.2, lift: 2 };

export const POINTER_DRAWING = `<svg viewBox="-18 -20 36 50">${[
  piece('M-13-9Q0-12 13-9L1.5 24Q0 26-1.5 24z', '#fbf7f0', TRIM),
  mark('M-11-3L12-7L10 0L-8.5 4zM-6.5 10L7.5 6L5 13L-4 16z', '#d62839'),
  piece(ellipse(0, -10, 6), GOLD, TRIM),
].join('')}</svg>`;

/** All that turns. The winner's outline is there from the start; the styles show it. */
export function faceDrawing(slices: number, winner: number): string {
  const each = (count: number, draw: (index: number) => string) =>
    Array.from({ length: count }, (_, index) => draw(index)).join('');
  // From the axle to the rim and clockwise along it. The arc is always drawn as the short one, so
  // a wheel needs at least two slices.
  const slice = (index: number) =>
    `M0 0L${at(index / slices, 100)}A100 100 0 0 1 ${at((index + 1) / slices, 100)}z`;
  const dividers = each(slices, (index) => `M0 0L${at(index / slices, 100)}`);
  const bulbs = each(slices * BULBS_PER_SLICE, (index) => {
    const place = `translate(${at(index / slices / BULBS_PER_SLICE, 107)})`;
    return `<circle class="sw-bulb ${index % 2 ? 'odd' : ''}" r="3.6" transform="${place}" stroke="${INK}"/>`;
  });
  // Painted in this order, later shapes over earlier ones: the gold dividers lie on wider dark
  // ones, which leaves a dark edge on both sides, and the winner's outline covers the dividers but
  // not the bulbs.
  return wheelSvg(
    mark(ellipse(0, 0, 116.5), INK),
    mark(ellipse(0, 0, 114), GOLD),
    line(ellipse(0, 0, 107), '#7a1420', 6),
    each(slices, (index) => mark(slice(index), SLICE_COLOURS[index % SLICE_COLOURS.length])),
    line(dividers + ellipse(0, 0, 100), INK, 3.6),
    line(dividers, GOLD, 1.6),
    `<g class="sw-winner">${line(slice(winner), '#fff3b0', 11, 0.5)}${line(slice(winner), '#ffd34d', 4.5)}</g>`,
    bulbs,
  );
}

/** What stands still over it: the gloss and the hub with its bow. */
export function fittingsDrawing(): string {
  // The gloss refers to its gradient by id, and ids hold for the whole page, so no other drawing
  // may use `sw-gloss`.
  return wheelSvg(
    `<radialGradient id="sw-gloss" cx=".38" cy=".34" r=".7"><stop stop-color="#fff" stop-opacity=".22"/>`,
    `<stop offset=".6" stop-color="#fff" stop-opacity="0"/><stop offset="1" stop-color="${INK}" stop-opacity=".4"/></radialGradient>`,
    mark(ellipse(0, 0, 114), 'url(#sw-gloss)'),
    piece(ellipse(0, 0, 17), '#1f8a4c', TRIM),
    mark('M-16-3H16V3H-16zM-3-16H3V16H-3z', GOLD),
    piece('M0 0C-6-11-15-8-14-2C-13 4-6 3 0 0C6 3 13 4 14-2C15-8 6-11 0 0z', GOLD, { line: 0.7, lift: 1 }),
    piece(ellipse(0, 0, 3.4), GOLD, { line: 0.7, lift: 1 }),
  );
}

/**
 * The origin is the axle. The widest disc has radius 116.5, which leaves 1.5 to the edge.
 */
function wheelSvg(...shapes: string[]): string {
  return `<svg viewBox="-118 -118 236 236">${shapes.join('')}</svg>`;
}

/**
 * Turns run clockwise from the top, and y grows downwards in SVG, hence the minus: 0 turns at
 * radius 100 is x 0, y -100, and a quarter turn is x 100, y 0.
 */
function at(turns: number, radius: number): string {
  return `${(Math.sin(turns * TAU) * radius).toFixed(2)} ${(-Math.cos(turns * TAU) * radius).toFixed(2)}`;
}
