// The cloud on the account tab, in two halves: who stands on it stands between them, feet sunk in.
import { drawing, type Markup } from '../../../base/ui/html';

/** Across, down and radius. Later puffs lie in front. */
type Puff = readonly [number, number, number];

const BACK: Puff[] = [
  [66, 72, 28],
  [256, 70, 30],
  [108, 58, 35],
  [214, 56, 36],
  [160, 57, 37],
];
const FRONT: Puff[] = [
  [34, 100, 21],
  [289, 99, 22],
  [112, 87, 37],
  [210, 85, 38],
  [161, 89, 38],
  [68, 91, 31],
  [255, 89, 32],
  [188, 109, 23],
  [134, 110, 22],
  [94, 108, 23],
  [228, 107, 23],
];
/** Sun from the upper left, a cool sky below. */
const PAINTS = `<radialGradient id="cloud-puff" cx=".36" cy=".22" r=".84">
  <stop offset=".15" stop-color="#fffdf0"/><stop offset=".55" stop-color="#f0f7fd"/>
  <stop offset=".82" stop-color="#c3ddf2"/><stop offset="1" stop-color="#98c0e3"/></radialGradient>
  <linearGradient id="cloud-dusk" x1=".42" y1=".3" x2=".58" y2="1">
  <stop stop-color="#5f8fc8" stop-opacity="0"/><stop offset="1" stop-color="#4f74b4" stop-opacity=".68"/></linearGradient>`;
const FOOTPRINT = '<ellipse class="footprint" cx="162" cy="56" rx="54" ry="12"/>';
const GLEAMS = '<path class="gleam" d="M48 74q7-6 15-6M92 63q8-6 17-6M142 65q8-7 18-7M192 60q8-6 17-6"/>';

export function cloudBack(): Markup {
  return cloudHTML(`<defs>${PAINTS}</defs>${heap(BACK)}${FOOTPRINT}`);
}

export function cloudFront(): Markup {
  const mask = `<mask id="cloud-front"><g fill="#fff">${circles(FRONT)}</g></mask>`;
  const dusk = '<rect y="40" width="320" height="96" fill="url(#cloud-dusk)" mask="url(#cloud-front)"/>';
  return cloudHTML(`${mask}${heap(FRONT)}${dusk}${GLEAMS}`);
}

function cloudHTML(content: string): Markup {
  return drawing(`<svg class="cloud" viewBox="0 0 320 136" aria-hidden="true">${content}</svg>`);
}

/** Only the outermost line shows: the puffs cover all others. */
function heap(puffs: readonly Puff[]): string {
  return `<g class="contour">${circles(puffs)}</g><g fill="url(#cloud-puff)">${circles(puffs)}</g>`;
}

function circles(puffs: readonly Puff[]): string {
  return puffs.map(([x, y, radius]) => `<circle cx="${x}" cy="${y}" r="${radius}"/>`).join('');
}
