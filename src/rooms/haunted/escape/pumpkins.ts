// The ten pumpkins of the first escape, smashed one by one or opened all at once.
import { commit, S } from '../../../base/save';
import { pumpkinDrawing } from '../../../base/ui/art/gift-drawings';
import { drawing, html, type Markup } from '../../../base/ui/html';
import { render } from '../../../base/ui/navigation';
import { type Layer, openLayer } from '../../../base/ui/overlays';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { bankLeft } from '../../../game/meta/haunted/record';
import { bankPending, bankSettle, emptyBank, PUMPKINS } from '../../../game/meta/haunted/runs';
import type { Reward, SaveRecord } from '../../../game/meta/save-record';
import { amountsHTML } from './amounts';

export function pumpkinHTML(size: number, kind = 0): Markup {
  return drawing(
    `<svg class="ico" style="--i:${size}" viewBox="0 0 64 64" aria-hidden="true">${pumpkinDrawing(0, kind)}</svg>`,
  );
}

/**
 * Works in two saved steps: bankPending names the pumpkin before the smash is shown, and
 * bankSettle pays when the smash reports that it is done. If the first gives null, nothing opens.
 */
export function openNextPumpkin(): void {
  const pumpkin = inBank((save) => bankPending(save, Math.random));
  if (!pumpkin) return;
  // The number comes from what is left: with 7 of 10 in the bank, 10 - 7 + 1 makes this the
  // fourth.
  MV.progression.showPumpkinSmash(pumpkin, {
    title: t('haunted.pk.title', { n: PUMPKINS - bankLeft(S) + 1, total: PUMPKINS }),
    onDone: () => showSummary(inBank(bankSettle)),
  });
}

/** One saved step, which refuses by giving null. */
function inBank<Gain>(change: (save: SaveRecord) => Gain | null): Gain | null {
  const done = commit((save) => {
    // The change runs inside the commit, and its null becomes a refusal. Callers therefore need to
    // check for null only.
    const gain = change(save);
    return { ok: gain !== null, gain };
  });
  return done.ok ? done.gain : null;
}

/**
 * Shows what a step has just paid, and does nothing for null. It must run after the payment, since
 * it reads the bank afresh to choose its words and buttons.
 */
function showSummary(paid: Reward | null): void {
  if (!paid) return;
  const left = bankLeft(S);
  const heading = left ? t('haunted.pk.nOf', { n: PUMPKINS - left, total: PUMPKINS }) : t('haunted.pk.all');
  // While pumpkins are left, the card shows the gain of this step. After the last one it shows
  // what the bank has recorded in got, or the gain of this step if there is no such record.
  const [pumpkin, shown] = [pumpkinHTML(64), left ? paid : (S.haunted?.bank?.got ?? paid)];
  openLayer({
    id: 'hauntedPumpkins',
    content: (layer) => html`<div class="modal hh-card">
      <div class="hh-head">${pumpkin}<h2 class="title">${heading}</h2></div>
      ${amountsHTML(shown, 22)}
      <p>${left ? t('haunted.pk.more', { n: left }) : t('haunted.pk.allSub')}</p>
      <div class="mv-actions">${choicesHTML(layer, left)}</div>
    </div>`,
  });
  render();
}

/**
 * With none left there is a single button to close. Otherwise the player can stop, open all the
 * rest or go on with the next; stopping is harmless, as the remaining ones stay in the bank.
 */
function choicesHTML({ close }: Layer, left: number): Markup {
  if (!left)
    return html`<button type="button" class="btn yes" autofocus @click=${close}>${t('world.tame.ok')}</button>`;
  const next = () => {
    close();
    openNextPumpkin();
  };
  // Opens the rest in one saved step and comes back to showSummary, without a smash for each. If
  // the bank gives null, the card just closes.
  const openRest = () => {
    close();
    showSummary(inBank((save) => emptyBank(save, Math.random)));
  };
  return html`<button type="button" class="btn plain" @click=${close}>${t('haunted.later')}</button>
    <button type="button" class="btn" @click=${openRest}>${t('haunted.pk.openRest')}</button>
    <button type="button" class="btn primary" autofocus @click=${next}>${t('haunted.pk.next')}</button>`;
}
