// Icons as SVG text on a 64 x 64 grid: `element.innerHTML = icon('coins', 28)`.
// To add one, give its silhouettes to `piece`, back to front, in the fitting table. Stay inside 6..58.
import { esc } from '../../../game/core/escape';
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
export function icon(name: IconName, size = 24, label = ''): string {
  const voice = label ? `role="img" aria-label="${esc(label)}"` : 'aria-hidden="true"';
  const measures = `viewBox="0 0 64 64" width="${size}" height="${size}" style="--i:${size}"`;
  return `<svg class="ico" xmlns="http://www.w3.org/2000/svg" ${measures} ${voice}>${ICONS[name]()}</svg>`;
}
