// The two questions of cloud save: which progress to keep, and whether to load newer progress.
import '../account/account.css';
import { serverNow } from '../../../base/backend';
import { html, type Markup } from '../../../base/ui/html';
import { type Layer, openDialog, toast, Z } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import { MINUTE_MS } from '../../../game/core/time-units';
import type { Question } from './engine';
import { saveCardHTML } from './save-card';

type Choice = 'device' | 'cloud';

/**
 * How many minutes an hour and a day have. `agoText` uses both as limits and as divisors.
 */
const MINUTES = { hour: 60, day: 1440 };
const TOAST_MS = 3000;

/**
 * The question asked last, kept outside the function so that a new question closes an earlier one
 * instead of opening on top of it.
 */
let asking: Layer | undefined;

/** `choose` carries the choice out, and tells how that went. */
export function askWhichSave(question: Question, choose: (choice: Choice) => Promise<string>): void {
  const isConflict = question.status === 'conflict';
  let isWorking = false;

  async function pick(choice: Choice, layer: Layer): Promise<void> {
    // Set before the redraw, which disables the buttons, so that a second tap cannot start another
    // choice while `choose` still runs.
    isWorking = true;
    layer.redraw();
    const outcome = await choose(choice);
    layer.close();
    // A finished pull gets no toast. Any outcome not named here counts as a failure, worded for
    // the question that was asked.
    if (outcome === 'pushed') toast(t('account.conflict.updated'), TOAST_MS);
    else if (outcome === 'too-large') toast(t('account.cloud.tooLarge'), TOAST_MS);
    else if (outcome !== 'pulled')
      toast(t(isConflict ? 'account.conflict.failed' : 'account.pull.failed'), TOAST_MS);
  }

  function content(layer: Layer): Markup {
    const button = (choice: Choice, label: string) =>
      html`<button type="button" class="btn small" data-keep=${choice} ?disabled=${isWorking} @click=${() => pick(choice, layer)}>${label}</button>`;
    const { summary, deviceName, updatedAt } = question.cloud;
    // An empty device name drops out, so that no separator stands alone before the age.
    const origin = [deviceName, agoText(serverNow() - updatedAt)].filter(Boolean).join(' · ');
    return html`<div class="save-cards">
        ${isConflict && saveCardHTML(t('account.card.device'), question.local, button('device', t('account.conflict.keepDevice')))}
        ${saveCardHTML(`${t('account.card.cloud')} · ${origin}`, summary, button('cloud', t(isConflict ? 'account.conflict.useCloud' : 'account.pull.load')))}
      </div>
      <button type="button" class="btn plain small" autofocus ?disabled=${isWorking} @click=${layer.close}>${t(isConflict ? 'account.conflict.later' : 'account.pull.later')}</button>`;
  }

  asking?.close();
  asking = openDialog({
    id: 'cloudQuestion',
    className: 'cloud-question',
    level: Z.sheet,
    title: t(isConflict ? 'account.conflict.head' : 'account.pull.head'),
    sub: t(isConflict ? 'account.conflict.body' : 'account.pull.body'),
    dismissable: false,
    // Going back closes the dialog only while no choice is under way.
    onBack: (layer) => isWorking || layer.close(),
    content,
  });
}

export function agoText(elapsedMs: number): string {
  // Rounds to the nearest unit: 29 seconds give 0 and read as now, 90 minutes give 1.5 and read as
  // 2 hours, 1439 minutes still read as 24 hours, 1440 as 1 day. A negative span, from clocks that
  // disagree, also reads as now.
  const minutes = Math.round(elapsedMs / MINUTE_MS);
  if (minutes < 1) return t('account.ago.now');
  if (minutes < MINUTES.hour) return t('account.ago.min', { n: minutes });
  if (minutes < MINUTES.day) return t('account.ago.hour', { n: Math.round(minutes / MINUTES.hour) });
  return t('account.ago.day', { n: Math.round(minutes / MINUTES.day) });
}
