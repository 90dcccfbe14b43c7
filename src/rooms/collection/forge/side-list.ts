// The species of which the player has copies. Those that do not fit beside the stage wait behind one button.
import { displayName, S } from '../../../base/save';
import { prismGemHTML } from '../../../base/ui/art/prismatic';
import { sfxPlay } from '../../../base/ui/feel';
import { html, type Markup } from '../../../base/ui/html';
import { emptyState } from '../../../base/ui/markup';
import { type Layer, openDialog } from '../../../base/ui/overlays';
import { locale, t } from '../../../game/core/texts';
import { type MergeGroup, mergeGroups } from '../../../game/meta/collection/copies';
import { forgeSpecies } from '../../../game/meta/collection/platforms';
import { SPECIES } from '../../../game/rules/creatures';
import { BAL } from '../../../game/rules/prism';
import { copyDotsHTML, stagePipsHTML, thumbnailHTML } from '../common/looks';
import { autoFill } from './actions';

/** In the order of the roster. */
export function groupsWithCopies(): MergeGroup[] {
  // The spread makes a new array, which lets callers sort the result in place.
  return [...mergeGroups(S).values()].filter(({ total }) => total >= 2);
}

/** `places` is how many rows there is room for. */
export function sideListHTML(places: number): Markup {
  const groups = sortedGroups();
  if (groups.length === 0) {
    const description = t('prism.forge.empty.collect', { n: BAL.COPIES });
    return html`<div class="panel glass pz-side is-empty">${emptyState({ icon: prismGemHTML(40), title: t('prism.forge.empty.title'), description })}</div>`;
  }
  // The button for the rest takes one place. With 7 groups and 4 places, 3 rows are shown and the
  // button says +4. At least one row stays, even for 0 places.
  const shown = groups.length > places ? groups.slice(0, Math.max(1, places - 1)) : groups;
  const onForge = forgeSpecies(S);
  const active = groups.find(({ sp }) => sp === onForge);
  // The species on the forge replaces the last row, so the number of rows and the hidden count
  // stay right. This touches only a slice, as an uncut list already contains it.
  if (active && !shown.includes(active)) shown.splice(-1, 1, active);
  const hidden = groups.length - shown.length;
  return html`<div class="pz-side">
    ${shown.map((group) => rowHTML(group))}
    ${hidden > 0 && html`<button type="button" class="btn plain" aria-label=${t('prism.forge.more.aria')} @click=${openAllRows}>+${hidden}</button>`}
  </div>`;
}

/**
 * The last row has no gap below it, so one gap is added to the height; the extra pixel absorbs
 * rounding. Rows of 72 with gaps of 10 in a height of 318 give 329 / 82, hence 4, and two columns
 * make that 8. A row height that is no number gives NaN, which the caller must handle.
 */
export function placesIn(pane: Element): number {
  const { gridTemplateColumns, gridAutoRows, rowGap } = getComputedStyle(pane);
  const [row, gap] = [Number.parseFloat(gridAutoRows), Number.parseFloat(rowGap)];
  return Math.floor((pane.clientHeight + gap + 1) / (row + gap)) * gridTemplateColumns.split(' ').length;
}

/**
 * Most free copies first, then the larger total, then the name, so equal groups have a settled
 * order.
 */
function sortedGroups(): MergeGroup[] {
  const byName = (a: MergeGroup, b: MergeGroup) =>
    SPECIES[a.sp].name.localeCompare(SPECIES[b.sp].name, locale());
  return groupsWithCopies().sort((a, b) => b.available - a.available || b.total - a.total || byName(a, b));
}

/**
 * `before` runs ahead of the filling; the dialog passes its `close`. Call this through an arrow in
 * `map`, or the index would arrive as `before`.
 */
function rowHTML({ sp, list, total, available, ready }: MergeGroup, before?: () => void): Markup {
  // The first copy lends the row its picture, name and stage, while the level shown is the highest
  // of the whole list and may be another copy's.
  const [best] = list;
  const facts = { name: displayName(best), free: available, need: BAL.COPIES, busy: total - available };
  const fill = () => {
    before?.();
    autoFill(sp);
  };
  return html`<button type="button" class="row choice pz-row" data-sp=${sp} aria-pressed=${sp === forgeSpecies(S)} @click=${fill}
      title=${facts.busy > 0 ? t('prism.forge.row.aria-busy', facts) : t('prism.forge.row.aria', facts)}>
    ${thumbnailHTML(best)}
    <span class="grow">
      <b data-fit>${facts.name}</b>
      <small>${t('prism.forge.lv', { n: Math.max(...list.map(({ lvl }) => lvl)) })} ${stagePipsHTML(best.stage)}</small>
      <small>${copyDotsHTML(total, available)} ×${total}</small>
    </span>
    ${ready && html`<span class="choice-mark">${prismGemHTML(20)}</span>`}
  </button>`;
}

/**
 * Lists all groups again, including those already beside the stage.
 */
function openAllRows(): void {
  sfxPlay('ui_tap');
  const content = ({ close }: Layer) =>
    html`<div class="choice-list choice-grid">${sortedGroups().map((group) => rowHTML(group, close))}</div>`;
  openDialog({ title: t('prism.forge.tab.merge'), className: 'choice-dialog', content });
}
