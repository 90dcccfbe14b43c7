// Icons drawn in SVG on a 64 x 64 grid.
// To add one, give its silhouettes to `piece`, back to front, in the fitting table. Stay inside 6..58.
import { guard } from 'lit-html/directives/guard.js';
import { drawing, html, type Markup } from '../html';
import { ACTIONS } from './actions';
import { COMBAT } from './combat';
import { CONTROLS } from './controls';
import { CRESTS } from './crests';
import { ELEMENTS } from './elements';
import { PLACES } from './places';
import { TREASURES } from './treasures';

export const ICONS = { ...TREASURES, ...PLACES, ...CONTROLS, ...ACTIONS, ...COMBAT, ...ELEMENTS, ...CRESTS };

export type IconName = keyof typeof ICONS;

/**
 * The size is in phone pixels and grows with the screen like everything else.
 * Give a label when the icon stands alone; beside its own text it stays silent.
 */
export function icon(name: IconName, size = 24, label = ''): Markup {
  // Every moulding has ids of its own, so an icon that stays the same must not be moulded again.
  const picture = guard([name, size], () => drawing(iconSvg(name, size)));
  return label
    ? html`<span class="ico-named" role="img" aria-label=${label}>${picture}</span>`
    : html`${picture}`;
}

/** As SVG text, for a picture or a canvas. */
function iconSvg(name: IconName, size: number): string {
  const measures = `viewBox="0 0 64 64" width="${size}" height="${size}" style="--i:${size}"`;
  return `<svg class="ico" xmlns="http://www.w3.org/2000/svg" ${measures} aria-hidden="true">${ICONS[name]()}</svg>`;
}
