// Pieces of SVG text for the menu art that is painted in code. The noise is a fixed hash, so the same call
// always draws the same picture.
import { mixColours } from '../../../game/core/colour';
import { sineHash } from '../../../game/core/noise';
import { TAU } from '../../../game/core/numbers';

/**
 * Offsets run from 0 to 1 along the gradient. A stop without an opacity gets no `stop-opacity`
 * attribute, which SVG draws as fully opaque.
 */
type GradientStop = readonly [offset: number, colour: string, opacity?: number];

interface Ellipse {
  cx: number;
  cy: number;
  rx: number;
  ry: number;
}

/**
 * `bump` is a length in the drawing's own units, and `seed` picks which uneven outline comes out.
 */
interface Scallops {
  scallops: number;
  bump: number;
  exponent?: number;
  seed?: number;
}

interface FurStrokes {
  count: number;
  length: number;
  colour: string;
  opacity: number;
  width: number;
  seed: number;
}

/**
 * The same ink that `shade` darkens towards, so outlines and shaded fills stay in one family.
 * Change both together.
 */
const OUT = '#2a1710';
const SHADE_TOWARD = { dark: '#2a1710', light: '#fffaec' };

export const MVArt = { OUT, uid, sineHash, lin, rad, fluff, tufts, glint, shadow, shade, crown };

/**
 * Ids have to differ across the whole page, because `url(#id)` looks in the document and not just
 * in its own SVG.
 */
let idsMade = 0;

/**
 * The count is shared by every prefix and written in base 36: the 36th id made, with the prefix
 * `cr`, is `cr10`.
 */
function uid(prefix = 'a'): string {
  idsMade += 1;
  return prefix + idsMade.toString(36);
}

/**
 * The coordinates are in the units of the drawing, not shares of the painted shape, so shapes that
 * use the same gradient show different parts of it.
 */
function lin(
  id: string,
  x1: number,
  y1: number,
  x2: number,
  y2: number,
  stops: readonly GradientStop[],
): string {
  const place = `x1="${x1}" y1="${y1}" x2="${x2}" y2="${y2}"`;
  return `<linearGradient id="${id}" gradientUnits="userSpaceOnUse" ${place}>${stopsText(stops)}</linearGradient>`;
}

/** The focus lies in the middle, unless `fx` and `fy` say otherwise. */
function rad(
  id: string,
  { cx, cy, r, fx, fy = cy }: { cx: number; cy: number; r: number; fx?: number; fy?: number },
  stops: readonly GradientStop[],
): string {
  // An `fx` alone moves the focus sideways, as `fy` then falls back to `cy`.
  const place = `cx="${cx}" cy="${cy}" r="${r}"${fx === undefined ? '' : ` fx="${fx}" fy="${fy}"`}`;
  return `<radialGradient id="${id}" gradientUnits="userSpaceOnUse" ${place}>${stopsText(stops)}</radialGradient>`;
}

/** Path data of a scalloped outline. An exponent of 2 gives an ellipse; larger ones square it off. */
function fluff({ cx, cy, rx, ry }: Ellipse, { scallops, bump, exponent = 2, seed = 1 }: Scallops): string {
  // The sign is taken apart first, because a fractional power of a negative number is NaN. With an
  // exponent of 4 the power is 0.5, so 0.707 at 45 degrees becomes about 0.84 and the corner
  // swells outward.
  const squared = (wave: number) => Math.sign(wave) * Math.abs(wave) ** (2 / exponent);
  const pointAt = (step: number, outward = 0) => {
    const angle = (TAU * step) / scallops;
    const [dx, dy] = [rx * squared(Math.cos(angle)), ry * squared(Math.sin(angle))];
    // `outward` is a length, so it is divided by the distance from the centre before it stretches
    // the point along its ray. The `|| 1` keeps an ellipse without size from dividing by zero.
    const stretch = 1 + outward / (Math.hypot(dx, dy) || 1);
    return pair(cx + dx * stretch, cy + dy * stretch);
  };
  const curves = Array.from({ length: scallops }, (_, index) => {
    const step = index + 1;
    // A quadratic curve reaches only halfway to its control point, hence the doubled bump. With a
    // hash between 0 and 1 the scallops stand out by roughly 0.7 to 1.3 times `bump`.
    return `Q${pointAt(step - 0.5, bump * 2 * (0.7 + 0.6 * sineHash(step, seed)))} ${pointAt(step)}`;
  });
  // The last curve ends after a full turn, where the first began, so `Z` adds no visible edge.
  return `M${pointAt(0)}${curves.join('')}Z`;
}

/** Short fur strokes spread evenly over an ellipse. */
function tufts(
  { cx, cy, rx, ry }: Ellipse,
  { count, length, colour, opacity, width, seed }: FurStrokes,
): string {
  const strokes = Array.from({ length: count }, (_, index) => {
    const angle = TAU * sineHash(index, seed);
    // The root evens out the spread, since area grows with the square of the radius. A hash of
    // 0.25 gives a reach of 0.5, so a quarter of the strokes fall in the inner half, which holds a
    // quarter of the area. The shifted seeds keep angle, reach and tilt from moving in step.
    const reach = Math.sqrt(sineHash(index, seed + 7));
    const tilt = -0.9 + 0.6 * sineHash(index, seed + 3);
    const start = pair(cx + Math.cos(angle) * rx * reach, cy + Math.sin(angle) * ry * reach);
    const across = Math.cos(tilt) * length;
    // The small `q` counts from the stroke's start, so these pairs are offsets.
    return `M${start}q${pair(across * 0.5, -length * 0.35)} ${pair(across, Math.sin(tilt) * length * 0.4)}`;
  });
  const pen = `stroke="${colour}" stroke-opacity="${opacity}" stroke-width="${width}" stroke-linecap="round"`;
  return `<path d="${strokes.join('')}" fill="none" ${pen}/>`;
}

/** A four-pointed sparkle. */
function glint(x: number, y: number, radius: number, colour = '#fff', opacity = 0.95): string {
  // The control points sit this near the centre on both axes, which pulls the four sides inward
  // between the points.
  const waist = 0.22 * radius;
  const outline =
    `M${pair(x, y - radius)}Q${pair(x + waist, y - waist)} ${pair(x + radius, y)}` +
    `Q${pair(x + waist, y + waist)} ${pair(x, y + radius)}Q${pair(x - waist, y + waist)} ${pair(x - radius, y)}` +
    `Q${pair(x - waist, y - waist)} ${pair(x, y - radius)}Z`;
  return `<path d="${outline}" fill="${colour}" opacity="${opacity}"/>`;
}

function shadow(id: string, cx: number, cy: number, rx: number, ry: number, opacity = 0.45): string {
  const dark = '#120804';
  const stops = stopsText([
    [0, dark, opacity],
    [0.55, dark, opacity * 0.5],
    [1, dark, 0],
  ]);
  const disc = `<ellipse cx="${cx}" cy="${cy}" rx="${rx}" ry="${ry}" fill="url(#${id})"/>`;
  // This gradient names no units, so it is fitted to the ellipse's box and fades to nothing right
  // at the rim, whatever the radii.
  return `<radialGradient id="${id}">${stops}</radialGradient>${disc}`;
}

/** From -1 (the ink) over 0 (unchanged) to 1 (warm white). */
function shade(colour: string, amount: number): string {
  return mixColours(colour, SHADE_TOWARD[amount < 0 ? 'dark' : 'light'], Math.abs(amount));
}

function crown(size: number, colour = '#ffd54a'): string {
  // Fresh ids for each crown, so that two crowns of different colours on one page do not paint
  // with each other's gradients.
  const [body, band] = [uid('cr'), uid('cr')];
  // The balls inherit the ink from the group around them and replace only its stroke width.
  const ball = (x: number, y: number, radius: number, fill: string, edge = 1) =>
    `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}" stroke-width="${edge}"/>`;
  return `<svg viewBox="0 0 24 24" width="${size}" height="${size}" aria-hidden="true">
    <defs>
      ${lin(body, 4, 4, 20, 19, [
        [0, shade(colour, 0.7)],
        [0.35, colour],
        [1, shade(colour, -0.55)],
      ])}
      ${lin(band, 0, 16, 0, 22, [
        [0, shade(colour, 0.2)],
        [1, shade(colour, -0.6)],
      ])}
    </defs>
    <g stroke="${OUT}" stroke-width="1.3" stroke-linejoin="round">
      <path d="M3 7.5L8 12L12 4.5L16 12L21 7.5L19.4 17H4.6Z" fill="url(#${body})"/>
      <path d="M4.8 10.6L7 12.6L7 15.6H5.6Z" fill="#fff" opacity=".45" stroke="none"/>
      <rect x="3.8" y="16.4" width="16.4" height="4.8" rx="1.4" fill="url(#${band})"/>
      ${ball(12, 18.8, 1.5, '#e8253a', 0.6)}${ball(7.4, 18.8, 1.1, '#2f86d6', 0.6)}${ball(16.6, 18.8, 1.1, '#2fa35a', 0.6)}
      ${ball(12, 3.8, 1.8, shade(colour, 0.5))}${ball(2.9, 7, 1.6, shade(colour, 0.5))}${ball(21.1, 7, 1.6, shade(colour, 0.3))}
    </g>
    ${glint(10.4, 11, 1.6)}
  </svg>`;
}

function stopsText(stops: readonly GradientStop[]): string {
  // Compared with undefined because an opacity of 0 must be written too: the outer stop of
  // `shadow` relies on it.
  const stopText = ([offset, colour, opacity]: GradientStop) =>
    `<stop offset="${offset}" stop-color="${colour}"${opacity === undefined ? '' : ` stop-opacity="${opacity}"`}/>`;
  return stops.map(stopText).join('');
}

/**
 * One decimal keeps the path text short: 3.14159 and 2.25 become `3.1 2.3`.
 */
function pair(x: number, y: number): string {
  return `${Math.round(x * 10) / 10} ${Math.round(y * 10) / 10}`;
}
