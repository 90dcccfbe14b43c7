// Small drawings that only the match uses, moulded like the game's icons. Arrows point right.
import { glint, line, mark, piece } from '../../../../base/ui/icons/clay';
import { CREAM, INK } from '../../../../base/ui/icons/palette';

/**
 * In the 64 by 64 box of `svg`, the tip is at (57, 32), the notch at (22, 32) and the two barbs at
 * x 11, mirrored about y 32.
 */
const ARROWHEAD = 'M57 32L11 55L22 32L11 9z';

export function shardDrawing(): string {
  const facet = mark('M32 6L50 30L32 58z', '#5b21b6', 0.3);
  return svg(piece('M32 6L50 30L32 58L14 30z', '#c084fc') + facet + glint(25, 24, 5, 2.2, -55));
}

/** Takes the colour of the text around it. */
export function arrowDrawing(): string {
  return svg(
    line(ARROWHEAD, CREAM, 13, 0.55) +
      line(ARROWHEAD, INK, 8) +
      mark(ARROWHEAD, 'currentColor') +
      mark('M57 32L22 32L11 9z', '#fff', 0.35),
  );
}

export function advantageDrawing(): string {
  // The arc ends .01 beside its start, since SVG draws nothing for an arc whose two ends coincide.
  return svg(piece('M32 7a25 25 0 1 0 .01 0z', '#3fe07a') + line('M20 39L32 24L44 39', '#06210f', 8));
}

export function cloneDrawing(): string {
  const figure = 'M10 56V30C10 14 19 9 27 9S44 14 44 30V56L36 50L27 56L18 50z';
  const eyes = line('M21 27v5M33 27v5', INK, 5);
  // SVG paints in order, so the violet copy lies behind the cream figure, and only the front one
  // gets eyes.
  return svg(
    piece(figure, '#7c5ce0', { transform: 'translate(14 -1) scale(.95)' }) + piece(figure, CREAM) + eyes,
  );
}

function svg(shapes: string): string {
  return `<svg viewBox="0 0 64 64" aria-hidden="true">${shapes}</svg>`;
}
