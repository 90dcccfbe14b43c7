// A sheet of creatures to choose one from.
import './creature-picker.css';
import { t } from '../../../game/core/texts';
import { type Content, html, type Markup, nothing } from '../html';
import { icon } from '../icons';
import { classes } from '../page';
import { type Layer, openLayer, Z } from './layers';

export interface PickerItem {
  /** A species id or a creature's uid. */
  key: string;
  name: string;
  art: Content;
  typeName?: string;
  typeColor?: string;
  /**
   * Left out, no level is shown; 0 is still shown, because the check is against undefined.
   */
  lvl?: number;
  prism?: boolean;
  selected?: boolean;
}

interface PickerOptions {
  items: readonly PickerItem[];
  title?: string;
  subtitle?: string;
  onPick(item: PickerItem): void;
}

/**
 * Each card closes the sheet and hands its item to `onPick`. The button in the header only closes,
 * so a caller that must know of a sheet left without a choice does not hear of it through
 * `onPick`.
 */
export function openCreaturePicker({ items, title, subtitle, onPick }: PickerOptions): Layer {
  const pick = (item: PickerItem, layer: Layer) => {
    // Closing comes first, so `onPick` may open a layer of its own without this call closing
    // anything after it.
    layer.close();
    onPick(item);
  };
  const content = (layer: Layer) => html`<div class="sheet-card">
    <header>
      <div class="grow">
        <h2 class="mv-sheet-hdr">${title ?? t('duel.pick.title')}</h2>
        ${subtitle && html`<p class="sub">${subtitle}</p>`}
      </div>
      <button type="button" class="btn small plain" @click=${layer.close}>${t('home.picker.done')}</button>
    </header>
    <div class="mv-pick-grid">${items.map((item) => itemHTML(item, () => pick(item, layer)))}</div>
  </div>`;
  return openLayer({ className: 'mv-picker', level: Z.modal, content });
}

function itemHTML(item: PickerItem, pick: () => void): Markup {
  // `nothing` leaves the attribute off, so an ordinary card is named by its visible text.
  const label = item.prism ? t('home.picker.prismatic-aria', { name: item.name }) : nothing;
  // Prismatic wins over the type: an item with both shows only the prismatic chip, and one with
  // neither shows none.
  const kind = item.prism ? t('creature.rarity.prismCaps') : item.typeName;
  return html`<button type="button" class=${classes('card', item.selected && 'on', item.prism && 'prism')}
      aria-pressed=${Boolean(item.selected)} aria-label=${label} style="--tc:${item.typeColor ?? '#666'}" @click=${pick}>
    ${item.selected && html`<span class="mv-pick-check">${icon('check', 24)}</span>`}
    <span class="mv-pick-art">${item.art}</span>
    <span class="card-name" data-fit>${item.name}</span>
    <span class="mv-pick-facts">
      ${kind && html`<span class="tchip">${kind}</span>`}
      ${item.lvl !== undefined && html`<b>${t('mm.roster.level', { n: item.lvl })}</b>`}
    </span>
  </button>`;
}
