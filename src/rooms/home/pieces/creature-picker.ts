// A sheet of creatures to choose one from.
import './creature-picker.css';
import { icon } from '../../../base/ui/icons';
import { layer, Z } from '../../../base/ui/overlays';
import { classes, closestTo } from '../../../base/ui/page';
import { esc } from '../../../game/core/escape';
import { t } from '../../../game/core/texts';

/**
 * Opens a sheet of tiles and reports the one chosen. openCreaturePicker builds the sheet as a
 * string, with itemHTML writing each item's index into its tile. One click listener on the layer
 * turns that index back into the item, closes the sheet and calls onPick. The caller can also
 * close it through the returned function, which calls no onPick.
 */
export interface PickerItem {
  /** Handed back on a pick: a species id or a creature's uid. */
  key: string;
  name: string;
  /**
   * Goes into the page as it stands, unlike the name and type name, which are escaped; it must be
   * finished markup.
   */
  artHTML: string;
  typeName?: string;
  typeColor?: string;
  /**
   * Left out of the tile when missing or 0.
   */
  lvl?: number;
  prism?: boolean;
  selected?: boolean;
}

export interface PickerOptions {
  items: readonly PickerItem[];
  title?: string;
  subtitle?: string;
  onPick(key: string, item: PickerItem): void;
}

/** Returns a function that closes it. */
export function openCreaturePicker({ items, title, subtitle, onPick }: PickerOptions): () => void {
  const { el, close } = layer({
    className: 'mv-picker',
    z: Z.modal,
    html: `<div class="sheet-card">
      <header>
        <div class="grow">
          <h2 class="mv-sheet-hdr">${esc(title ?? t('duel.pick.title'))}</h2>
          ${subtitle ? `<p class="sub">${esc(subtitle)}</p>` : ''}
        </div>
        <button type="button" class="btn small plain" data-mx-close>${t('home.picker.done')}</button>
      </header>
      <div class="mv-pick-grid">${items.map(itemHTML).join('')}</div>
    </div>`,
  });
  el.dataset.mvPicker = '';
  el.addEventListener('click', (event) => {
    // A click outside the tiles gives Number(undefined), which is NaN, and so no item. The items
    // array must keep its order while the sheet is open, since the tiles know only their index.
    const item = items[Number(closestTo(event, '[data-pick]')?.dataset.pick)];
    // Closed before onPick runs, so a sheet opened from there is not opened under this one.
    if (item || closestTo(event, '[data-mx-close]')) close();
    if (item) onPick(item.key, item);
  });
  return close;
}

function itemHTML(item: PickerItem, index: number): string {
  // An aria-label replaces the button's visible text for screen readers, so only prism items get
  // one.
  const label = item.prism
    ? ` aria-label="${esc(t('home.picker.prismatic-aria', { name: item.name }))}"`
    : '';
  // For a prism item this takes the place of the type name, even if one was given.
  const kind = item.prism ? t('creature.rarity.prismCaps') : item.typeName;
  return `<button type="button" class="${classes('card', item.selected && 'on', item.prism && 'prism')}"
      data-pick="${index}" aria-pressed="${Boolean(item.selected)}" style="--tc:${esc(item.typeColor ?? '#666')}"${label}>
    ${item.selected ? `<span class="mv-pick-check">${icon('check', 24)}</span>` : ''}
    <span class="mv-pick-art">${item.artHTML}</span>
    <span class="card-name">${esc(item.name)}</span>
    <span class="mv-pick-facts">
      ${kind ? `<span class="tchip">${esc(kind)}</span>` : ''}
      ${item.lvl ? `<b>${t('mm.roster.level', { n: esc(item.lvl) })}</b>` : ''}
    </span>
  </button>`;
}
