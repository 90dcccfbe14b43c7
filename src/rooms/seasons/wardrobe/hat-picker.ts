// Tries the winter hats on one creature.
import './wardrobe.css';
import { type CreatureRecord, commit, creatureByUid, displayName, S } from '../../../base/save';
import { haptic } from '../../../base/ui/feel';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { creatureArtHTML, iconImageHTML } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { type Layer, openDialog, toast } from '../../../base/ui/overlays';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { hatOf, ownsCosmetic } from '../../../game/meta/seasons/cosmetics';
import { cosmeticName } from '../../../game/meta/seasons/reward-names';
import { hats } from '../../../stage/creatures2d/hats';
import { unlockWhere } from './where';

/**
 * An id from `hats.ids`, or null for a bare head.
 */
type Hat = string | null;

const PEDESTAL_KEY = 'hat-picker';

export function openHatPicker(uid: string): void {
  const creature = creatureByUid(uid);
  if (!creature) return;
  // What was worn on opening stays fixed as the yardstick for the button's label, while `chosen`
  // follows the clicks. Nothing reaches the save before `wear`.
  const worn = hatOf(S, creature);
  let chosen = worn;
  // Undefined means that nothing has been put on the model yet. It has to differ from null, or a
  // creature that opens the dialog bareheaded would count as already dressed and never be
  // attached.
  let onModel: Hat | undefined;

  function choose(hat: Hat): void {
    chosen = hat;
    haptic('light');
    render();
  }

  function dressModel({ el }: Layer): void {
    // This is called after renders, also those that change no hat, so an unchanged choice must not
    // attach the model again. Going from null to a hat and back attaches twice.
    if (onModel === chosen) return;
    onModel = chosen;
    MV.MVPedestal?.attach(el.querySelector('.creature-art'), {
      key: PEDESTAL_KEY,
      hat: chosen,
      waitForAnimation: true,
    });
  }

  const content = (layer: Layer) => html`<div class="hat-room">
      <div class="hat-model">${creatureArtHTML(creature, { alt: '', isEager: true })}${wearerHTML(creature, chosen)}</div>
      <div class="hat-options">${[null, ...hats.ids].map((hat) => optionHTML(hat, hat === chosen, choose))}</div>
      <button type="button" class="btn ${chosen === worn ? 'plain' : 'primary'}" data-done @click=${() => wear(uid, chosen, layer)}>${doneLabel(chosen, worn)}</button>
    </div>`;
  openDialog({
    id: 'hatPicker',
    className: 's2-dialog hat-picker',
    title: displayName(creature),
    content,
    afterRender: dressModel,
    onClose() {
      MV.MVPedestal3D?.release(null, PEDESTAL_KEY);
      // `wear` commits before it closes the layer, so this render already finds the new hat in the
      // save.
      render();
    },
  });
  render();
}

/**
 * The hat comes as an argument and not from the record, so a hat can be shown on the creature
 * before it is worn.
 */
export function wearerHTML({ sp, stage }: CreatureRecord, hat: Hat): Markup {
  return html`<span class="hat-wearer">${hats.wearerHTML({ species: sp, stage, hat })}</span>`;
}

function optionHTML(hat: Hat, isChosen: boolean, choose: (hat: Hat) => void): Markup {
  // Holds the words for where the hat is won, or null if it can be chosen. The bare head is never
  // locked. A locked option stays clickable: it shows these words in a toast and leaves the choice
  // as it was.
  const lock = hat && !ownsCosmetic(S, 'hat', hat) ? unlockWhere({ kind: 'hat', id: hat }) : null;
  return html`<button type="button" class="s2-option ${lock !== null && 'locked'}" data-hat=${hat ?? 'none'} aria-pressed=${isChosen}
      title=${nameOf(hat)} @click=${() => (lock ? toast(lock) : choose(hat))}>
    ${hat ? iconImageHTML(`season2/hats/${hat}`, 40) : icon('close', 26)}<small>${lock ?? nameOf(hat)}</small>
    ${lock && html`<span class="s2-mark">${icon('lock', 16)}</span>`}
  </button>`;
}

/**
 * With `worn` a hat and `chosen` null it offers to remove it; with another hat chosen it names
 * that one; with both equal, also both null, it offers to close.
 */
function doneLabel(chosen: Hat, worn: Hat): string {
  if (chosen === worn) return t('ui.common.close');
  return chosen ? t('season2.hat.wearName', { name: nameOf(chosen) }) : t('season2.hat.remove');
}

function nameOf(hat: Hat): string {
  return hat ? cosmeticName({ kind: 'hat', id: hat }) : t('season2.hat.none');
}

/**
 * The creature is looked up again inside the commit, since the record from the dialog's opening
 * may no longer be the current one. If it is gone, the commit gets `ok: false` and there is no
 * haptic, but the dialog still closes. A bare head is stored by deleting the field, not as null.
 */
function wear(uid: string, hat: Hat, layer: Layer): void {
  const { ok } = commit(() => {
    const creature = creatureByUid(uid);
    if (!creature) return { ok: false };
    if (hat) creature.hat = hat;
    else delete creature.hat;
    return { ok: true };
  });
  if (ok) haptic('success');
  layer.close();
}
