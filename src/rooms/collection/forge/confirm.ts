// The last question before a merge, and the merge itself: saved as one step, or not at all.
import './confirm.css';
import { mvNow } from '../../../base/platform/clock';
import { commit, displayName, S } from '../../../base/save';
import { artStageFor } from '../../../base/ui/art/creature-pictures';
import { prismaticArtHTML, prismGemHTML } from '../../../base/ui/art/prismatic';
import { sfxPlay } from '../../../base/ui/feel';
import { html, type Markup } from '../../../base/ui/html';
import { render } from '../../../base/ui/navigation';
import { type Layer, openDialog, toast } from '../../../base/ui/overlays';
import { rich } from '../../../base/ui/rich-text';
import { fmtPercent, t } from '../../../game/core/texts';
import {
  type MergePlan,
  type MergeRefusal,
  merge,
  planMerge,
  statPreview,
} from '../../../game/meta/collection/merge';
import { standingUids } from '../../../game/meta/collection/platforms';
import { SPECIES } from '../../../game/rules/creatures';
import { BAL } from '../../../game/rules/prism';
import { echoOf } from '../common/looks';
import { busyText } from './actions';
import { playMerge } from './cinematic';
import { protectionsText } from './picker';

const MOTES = 5;

/**
 * Plans the merge on the present save, and only explains the refusal if it is not possible. The
 * plan serves the dialog alone: on agreement just the uids are handed on, and the merge is worked
 * out anew.
 */
export function confirmMerge(): void {
  // Read once and kept, so the merge is tried with the same creatures that the dialog describes.
  const uids = standingUids(S);
  const plan = planMerge(S, uids, mvNow());
  if (!plan.ok) {
    explain(plan);
    return;
  }
  sfxPlay('forge_merge');
  const { sp } = plan.result;
  const name = SPECIES[sp].name;
  const pname = t('prism.forge.named', { name });
  // Without warnings the merge button works at once; otherwise the box has to be ticked first.
  let isAgreed = plan.warnings.length === 0;

  // Refers to the dialog, which is declared further down; that works because the event can come
  // only after it is open. The redraw is what updates the disabled state of the button.
  const tick = ({ target }: Event) => {
    isAgreed = target instanceof HTMLInputElement && target.checked;
    dialog.redraw();
  };
  const agree = (layer: Layer) => {
    // A second press on a dialog that is already closed must not start another merge.
    if (layer.lifetime.ended) return;
    layer.close();
    commitMerge(uids);
  };
  // Called for every redraw, while the plan stays the one made at opening; only the state of the
  // button changes.
  const content = (layer: Layer) => html`<div class="pz-confirm-body" tabindex="0">
      <div class="pz-confirm-art">${prismaticArtHTML(sp, artStageFor(plan.result), { motes: MOTES })}</div>
      <div class="col-y">
        <p>${rich('prism.forge.confirm.lead', { n: BAL.COPIES, name, pname })}</p>
        ${plan.warnings.length > 0 && warningsHTML(plan, tick)}${gainsHTML(plan)}
      </div>
    </div>
    <div class="mv-actions">
      <button type="button" class="btn plain" @click=${layer.close}>${t('prism.forge.confirm.cancel')}</button>
      <button type="button" class="btn primary" ?disabled=${!isAgreed} @click=${() => agree(layer)}>${t('prism.forge.merge-btn')}</button>
    </div>`;
  const dialog = openDialog({
    title: t('prism.forge.confirm.title', { name: pname }),
    className: 'choice-dialog pz-confirm',
    content,
  });
}

/**
 * The merge runs inside commit, with the time of the agreement and not of the opening. Only when
 * that has succeeded does the cinematic start, so it shows something that is saved already.
 */
function commitMerge(uids: readonly (string | null)[]): void {
  const merged = commit((save) => merge(save, uids, mvNow()));
  if (merged.ok) playMerge(merged);
  else if (merged.reason === 'notSaved') toast(t('prism.forge.toast.save-failed'));
  else if (merged.reason === 'failed') toast(t('prism.merge.integrity'));
  else explain({ ok: false, reason: merged.reason });
  // Runs for success and failure alike, so the room matches the save in both cases.
  render();
}

/**
 * Breeding and working share their texts with other actions, and count needs the number of copies.
 * Any other reason is made into a text key, so a new reason also needs a text under prism.merge.
 */
function explain({ reason }: MergeRefusal): void {
  if (reason === 'breeding' || reason === 'working') toast(busyText(reason));
  else toast(reason === 'count' ? t('prism.merge.count', { n: BAL.COPIES }) : t(`prism.merge.${reason}`));
}

/**
 * Shows what the planned creature will be. Stages count from 0 in the record and from 1 for the
 * player, so a stage of 2 is shown as 3.
 */
function gainsHTML({ result, keepsUpgrades }: MergePlan): Markup {
  const { name, description } = echoOf(result.sp);
  const fact = (label: string, value: Markup | string | number) =>
    html`<div class="well"><small>${label}</small><b>${value}</b></div>`;
  return html`<div class="pz-facts">
      ${fact(t('prism.forge.confirm.level'), result.lvl)}
      ${fact(t('prism.forge.confirm.stage'), `${result.stage + 1} · ${displayName(result)}`)}
      ${fact(t('prism.forge.confirm.upgrades'), t(keepsUpgrades ? 'prism.forge.confirm.retained' : 'prism.forge.confirm.none'))}
      ${statPreview(result).map(({ stat, plain, prismatic, percent }) => fact(t(`prism.stat.${stat}`), html`${plain} → ${prismatic} <em>+${fmtPercent(percent)}</em>`))}
    </div>
    <p class="pz-echo">${prismGemHTML()} <b>${name}</b> · ${t('prism.forge.confirm.super', { desc: description })}</p>`;
}

/**
 * One line for each creature with a protection, then the box that the player has to tick. Its
 * change event goes to tick, which unlocks the merge button, or locks it again when the tick is
 * removed.
 */
function warningsHTML({ warnings }: MergePlan, tick: (event: Event) => void): Markup {
  const lines = warnings.map(
    ({ creature, kinds }) =>
      html`<p>${displayName(creature)} · ${t('prism.forge.lv', { n: creature.lvl })} · ${protectionsText(kinds)}</p>`,
  );
  return html`<div class="warning pz-warning">
    <b>${t('prism.forge.confirm.warn')}</b>${lines}
    <label class="row-x"><input type="checkbox" @change=${tick}><b>${t('prism.forge.confirm.ack')}</b></label>
  </div>`;
}
