// What the thumbs rest on, the element gems of the own card, and the band behind "FINAL 3!".
import { ICONS } from '../../src/base/ui/icons';
import { glint, line, mark, piece } from '../../src/base/ui/icons/clay';
import { CREAM, deep, GOLD, INK, lit, TYPE_COLOURS } from '../../src/base/ui/icons/palette';
import { ellipse, leafBox, poly, starPath } from '../../src/base/ui/icons/shapes';
import { centred, dulled } from './shapes';

/**
 * The keys become part of the file names, as in `hud/medal_dash_on`.
 */
export const MEDALS = {
  dash: { face: '#2fa8dc', rim: '#d9f1f7', symbol: ICONS.dash },
  special: { face: '#ff8a3c', rim: '#ffe9c2', symbol: ICONS.spark },
  super: { face: '#a855f7', rim: GOLD, symbol: ICONS.star },
} as const;

export const GEM_SYMBOLS = {
  fire: ICONS.flame,
  water: ICONS.drop,
  nature: ICONS.leaf,
  storm: ICONS.spark,
  earth: ICONS.peak,
  shadow: ICONS.moon,
  ice: ICONS.shard,
  dim: () => piece(starPath(32, 32, 24, 9, 4), CREAM),
} as const;

export const BAND = { width: 1152, height: 128 } as const;

export function medal(name: keyof typeof MEDALS, ready: boolean): string {
  const { face, rim, symbol } = MEDALS[name];
  // Later shapes cover earlier ones: the face of radius 24 on the disc of 29.2 leaves a rim 5.2
  // units wide.
  const shapes =
    piece(ellipse(32, 32, 29.2), rim, { line: 2.7, lift: 2 }) +
    piece(ellipse(32, 32, 24), face, { line: 1.2, lift: 4.5, rim: 0.55 }) +
    glint(19, 17, 4, 1.7, -42) +
    centred(symbol(), 0.6);
  return ready ? shapes : dulled(shapes, 0.55);
}

/** A stone in a gold setting with the leaf cut. */
export function gem(type: keyof typeof GEM_SYMBOLS): string {
  // The test for `dim` also narrows the type, so that only the other seven names are looked up in
  // TYPE_COLOURS. A new gem therefore needs a colour there.
  const colour = type === 'dim' ? '#7d9aa3' : TYPE_COLOURS[type];
  return (
    piece(leafBox(4, 4, 56), GOLD, { line: 3.4, lift: 2.5 }) +
    piece(leafBox(9.5, 9.5, 45), colour, { line: 1.5, lift: 4 }) +
    mark('M27 10H48L10 48V27Q10 10 27 10z', lit(colour, 0.7), 0.25) +
    centred(GEM_SYMBOLS[type](), 0.6)
  );
}

/** The ring has a radius of 118 px in the 256 px picture. */
export function stickBase(): string {
  // 29.5 units at 4 px each give the 118 px, so the radius and the size of the picture can't
  // change separately.
  const ring = ellipse(32, 32, 29.5);
  // The pointer is drawn once at the top and turned about the middle (32, 32); a turn of 90 puts
  // it on the right.
  const pointer = (turn: number) =>
    `<g transform="rotate(${turn} 32 32)">${mark(poly('32,6.5 35.6,11 28.4,11', 1), CREAM, 0.75)}</g>`;
  return (
    '<radialGradient id="bowl"><stop offset=".45" stop-color="#0e2834" stop-opacity=".14"/>' +
    '<stop offset="1" stop-color="#0e2834" stop-opacity=".5"/></radialGradient>' +
    mark(ring, 'url(#bowl)') +
    line(ring, INK, 3.4, 0.45) +
    line(ring, CREAM, 1.6, 0.85) +
    [0, 90, 180, 270].map(pointer).join('')
  );
}

/** Its middle is left open: the page shows each stick's own colour through it. */
export function stickKnob(): string {
  const hole = ellipse(32, 31, 15);
  // White keeps and black removes, so the hole must be painted after the full square.
  const cut = `<mask id="open">${mark('M0 0H64V64H0z', '#fff')}${mark(hole, '#000')}</mask>`;
  const body = piece(ellipse(32, 32, 28), '#f7e3b8', { line: 3.8, lift: 5 });
  // The hole's outline and the glint stay outside the masked group. Inside it, the mask would cut
  // away the inner half of the line and the whole glint, which lies within the hole.
  return `${cut}<g mask="url(#open)">${body}</g>${line(hole, INK, 2.4)}${glint(26, 24, 4.5, 2.4)}`;
}

/** A dark ribbon with gold hems that fades out towards both ends. */
export function band(): string {
  const { width, height } = BAND;
  // Seven stops lie a sixth apart, so the ribbon is fully opaque over its middle third, from 384
  // to 768 of the 1152 px.
  const ends = [0, 0.55, 1, 1, 1, 0.55, 0]
    .map((opacity, index) => `<stop offset="${index / 6}" stop-color="#fff" stop-opacity="${opacity}"/>`)
    .join('');
  // Gold 6 px wide over ink 14 px wide leaves 4 px of ink on both sides.
  const hem = (y: number) => line(`M0 ${y}H${width}`, INK, 14) + line(`M0 ${y}H${width}`, GOLD, 6);
  // Slanted stripes 20 px wide, one every 52 px; each runs from y 116 up to y 12 and leans 30 px
  // to the right.
  const stripes = Array.from({ length: 24 }, (_, index) => `M${index * 52} 116l30-104h20l-30 104z`).join('');
  return (
    `<linearGradient id="ends">${ends}</linearGradient>` +
    `<mask id="fade"><rect width="${width}" height="${height}" fill="url(#ends)"/></mask>` +
    `<g mask="url(#fade)">${mark(`M0 10H${width}V${height - 10}H0z`, deep('#205d70', 1.15), 0.94)}` +
    `${mark(stripes, '#3b8796', 0.16)}${hem(10)}${hem(height - 10)}</g>`
  );
}
