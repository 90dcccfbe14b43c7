// Choosing by hand who stands on one platform.

import { mvNow } from '../../../base/platform/clock';
import { type CreatureRecord, commit, displayName, S } from '../../../base/save';
import { prismGemHTML } from '../../../base/ui/art/prismatic';
import { sfxPlay } from '../../../base/ui/feel';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { emptyState, iconImageHTML, RARITY_LABEL } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { type Layer, openDialog, toast } from '../../../base/ui/overlays';
import { commaList } from '../../../game/core/lists';
import { t } from '../../../game/core/texts';
import { recallWorker } from '../../../game/meta/collection/busy';
import {
  type MergeContext,
  type MergeGroup,
  mergeContext,
  mergeGroups,
  type Protection,
  protections,
} from '../../../game/meta/collection/copies';
import { forgeSpecies, standingUids } from '../../../game/meta/collection/platforms';
import { SPECIES } from '../../../game/rules/creatures';
import { BAL } from '../../../game/rules/prism';
import { stagePipsHTML, thumbnailHTML } from '../common/looks';
import { busyText, placeInSlot, refuseOtherSpecies } from './actions';
import { groupsWithCopies } from './side-list';

/**
 * Runs the dialog that puts one creature on one platform. `openSlotPicker` holds the choice and
 * builds a `Picking` at each drawing, which is handed down to the chips. A tap on a free chip goes
 * back through `choose`, which redraws the dialog; only the confirm button places the creature.
 * When a species already stands on the forge its copies alone can be chosen, otherwise those of
 * each species with at least two.
 */
interface Picking {
  context: MergeContext;
  placed: readonly (string | null)[];
  chosen?: string;
  choose(uid: string): void;
}

const MOST_OTHERS = 6;

/**
 * Each kind is the last part of a text key, so a new `Protection` needs a text of its own.
 */
export function protectionsText(kinds: readonly Protection[]): string {
  return commaList(kinds.map((kind) => t(`prism.forge.prot.${kind}`)));
}

/**
 * An empty list gives `false` instead of an element, so callers can put the result straight into a
 * template.
 */
export function protectedStarHTML(kinds: readonly Protection[]): Content {
  return (
    kinds.length > 0 &&
    html`<span title=${protectionsText(kinds)}>${iconImageHTML('ui/star', 13, protectionsText(kinds))}</span>`
  );
}

/**
 * The choice lives in this closure and is gone with the dialog. `choose` may name `picker` before
 * its declaration because it runs only on a tap, after `openDialog` has returned.
 */
export function openSlotPicker(slot: number): void {
  let chosen: string | undefined;
  const choose = (uid: string) => {
    chosen = uid;
    sfxPlay('ui_tap');
    picker.redraw();
  };
  const confirm = (layer: Layer) => {
    layer.close();
    // Repeats the condition that disables the button, so nothing is placed without a choice.
    if (chosen) placeInSlot(slot, chosen);
  };
  const content = (layer: Layer) => {
    // Made anew at each redraw: `chosen` is copied by value, so an older object would keep showing
    // the former choice.
    const picking = { context: mergeContext(S), placed: standingUids(S), chosen, choose };
    const onForge = forgeSpecies(S);
    // Without a species on the forge, or without a group for it, the list of all species is shown.
    const group = onForge && mergeGroups(S).get(onForge);
    return html`<div class="choice-list col-y">${group ? oneSpeciesHTML(group, picking) : anySpeciesHTML(picking)}</div>
      <div class="mv-actions">
        <button type="button" class="btn primary" ?disabled=${!chosen} @click=${() => confirm(layer)}>${t('prism.forge.pick.confirm')}</button>
      </div>`;
  };
  const picker = openDialog({ title: t('prism.forge.pick.title'), className: 'choice-dialog', content });
}

function oneSpeciesHTML({ sp, list, total }: MergeGroup, picking: Picking): Markup {
  const others = groupsWithCopies()
    .filter((other) => other.sp !== sp)
    .slice(0, MOST_OTHERS);
  // Marked with `aria-disabled` rather than `disabled`, so that a tap still arrives and can be
  // answered with a refusal.
  const otherHTML = ({ list: [best], total }: MergeGroup) =>
    html`<button type="button" class="row choice" aria-disabled="true" @click=${refuseOtherSpecies}>
      ${thumbnailHTML(best)}<span class="grow"><b>${displayName(best)}</b><small>×${total}</small></span>
    </button>`;
  // The closing note appears once each listed copy stands on a platform. A busy copy that is not
  // placed keeps it away.
  return html`<p class="sub">${t('prism.forge.pick.sub', { name: SPECIES[sp].name, need: BAL.COPIES, total })}</p>
    ${chipsHTML(list, picking)}
    ${list.every(({ uid }) => picking.placed.includes(uid)) && html`<p>${t('prism.forge.pick.none')}</p>`}
    ${others.length > 0 && html`<h3>${t('prism.forge.pick.others')}</h3><div class="choice-grid">${others.map(otherHTML)}</div>`}`;
}

function anySpeciesHTML(picking: Picking): Markup {
  // Free copies count before the total: 3 free of 3 comes ahead of 2 free of 5.
  const groups = groupsWithCopies().sort((a, b) => b.available - a.available || b.total - a.total);
  if (groups.length === 0)
    return emptyState({
      icon: prismGemHTML(40),
      title: t('prism.forge.empty.title'),
      description: t('prism.forge.empty.own'),
    });
  const groupHTML = ({ sp, list, total, ready }: MergeGroup) => html`<div class="row-x">
      <h3>${SPECIES[sp].name}</h3><small>${t('prism.forge.pick.copies', { n: total })}</small>
      ${ready && html`<span class="pz-badge">${prismGemHTML()}${t('prism.forge.ready')}</span>`}
    </div>
    ${chipsHTML(list, picking)}`;
  return html`${groups.map(groupHTML)}<p class="sub">${t('prism.forge.pick.foot')}</p>`;
}

function chipsHTML(copies: readonly CreatureRecord[], picking: Picking): Markup {
  return html`<div class="choice-grid">${copies.map((copy) => chipHTML(copy, picking))}</div>`;
}

function chipHTML(creature: CreatureRecord, { context, placed, chosen, choose }: Picking): Markup {
  const { uid, sp, lvl, stage } = creature;
  const busy = context.busy.get(uid);
  // Being busy comes before standing on the forge, so a creature with both reasons shows the busy
  // one.
  const why = busy ? busyText(busy) : placed.includes(uid) && t('prism.forge.why.on-forge');
  const tap = () => {
    // A working creature is called back instead of chosen; it takes another tap to choose it. That
    // is also why its chip is not marked as disabled below.
    if (busy === 'working') recall(creature);
    else if (why) toast(t('prism.forge.toast.why', { why }));
    else choose(uid);
  };
  return html`<button type="button" class="row choice" data-uid=${uid} aria-pressed=${uid === chosen} aria-disabled=${Boolean(why) && busy !== 'working'} @click=${tap}>
    ${thumbnailHTML(creature)}
    <span class="grow">
      <b>${displayName(creature)} ${protectedStarHTML(protections(creature, context))}</b>
      <small>${t('prism.forge.lv', { n: lvl })} ${stagePipsHTML(stage)}</small>
      <small>${why || RARITY_LABEL[SPECIES[sp].rarity]}</small>
      ${busy === 'working' && html`<small>${t('prism.forge.recall')}</small>`}
    </span>
  </button>`;
}

function recall(creature: CreatureRecord): void {
  // When the save refuses the recall, no toast or sound claims success and nothing is redrawn.
  if (!commit((save) => ({ ok: recallWorker(save, creature.uid, mvNow()) })).ok) return;
  toast(t('prism.forge.toast.recalled', { name: displayName(creature) }));
  sfxPlay('ui_tap');
  render();
}
