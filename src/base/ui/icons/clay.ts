// The clay every icon is moulded from: an ink outline, a deep base, a lighter face pushed up and left,
// and light on the top edge. The light comes from the upper left in the whole game.
import { deep, INK, lit } from './palette';

export interface PieceOptions {
  /** Outline width; 0 for details that sit inside another piece. */
  line?: number;
  /** How far the lit face is pushed; small pieces need less. */
  lift?: number;
  /** Strength of the light along the top edge. */
  rim?: number;
  transform?: string;
}

/** Inline icons share the document, so their gradients and clips need ids of their own. */
let piecesMade = 0;

/** One moulded piece: the building block of every icon. */
export function piece(path: string, colour: string, options: PieceOptions = {}): string {
  const { line: outlineWidth = 4, lift = 3.5, rim = 0.85, transform } = options;
  piecesMade += 1;
  const id = `mi${piecesMade.toString(36)}`;
  const outline = outlineWidth
    ? `<path d="${path}" fill="${INK}" stroke="${INK}" stroke-width="${outlineWidth * 2}" stroke-linejoin="round"/>`
    : '';
  return (
    `<g${transform ? ` transform="${transform}"` : ''}>${outline}` +
    `<defs><clipPath id="${id}-clip"><path d="${path}"/></clipPath>` +
    `<linearGradient id="${id}-face" x1="0" y1="0" x2=".25" y2="1"><stop stop-color="${lit(colour, 0.34)}"/>` +
    `<stop offset=".62" stop-color="${colour}"/></linearGradient>` +
    `<linearGradient id="${id}-rim" x1="0" y1="0" x2=".2" y2="1"><stop stop-color="#fffbe6" stop-opacity="${rim}"/>` +
    '<stop offset=".48" stop-color="#fffbe6" stop-opacity="0"/></linearGradient></defs>' +
    `<g clip-path="url(#${id}-clip)"><path d="${path}" fill="${deep(colour)}"/>` +
    `<path d="${path}" fill="url(#${id}-face)" transform="translate(${-lift * 0.45} ${-lift})"/>` +
    `<path d="${path}" fill="none" stroke="url(#${id}-rim)" stroke-width="${Math.max(2.4, lift * 1.5)}"/></g></g>`
  );
}

/** A flat mark on top of a piece: eyes, engravings, shadows. */
export function mark(path: string, colour = INK, opacity = 1): string {
  return `<path d="${path}" fill="${colour}"${opacityOf(opacity)}/>`;
}

export function line(path: string, colour = INK, width = 3.5, opacity = 1): string {
  const ends = 'stroke-linecap="round" stroke-linejoin="round"';
  return `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" ${ends}${opacityOf(opacity)}/>`;
}

/** A line with an ink outline, which is as wide as `inkWidth` in all. */
export function inkedLine(path: string, colour: string, width = 5, inkWidth = width + 7): string {
  return line(path, INK, inkWidth) + line(path, colour, width);
}

/** A wet spot of light. */
export function glint(cx: number, cy: number, rx = 4, ry = 2.4, turn = -35): string {
  const turned = `transform="rotate(${turn} ${cx} ${cy})"`;
  return `<ellipse cx="${cx}" cy="${cy}" rx="${rx}" ry="${ry}" fill="#fff" opacity=".88" ${turned}/>`;
}

function opacityOf(opacity: number): string {
  return opacity < 1 ? ` opacity="${opacity}"` : '';
}
