// What a daily claim has to tell beside its prize, and the choice of day thirty.
import { dailyEntryIconHTML } from '../../../base/ui/art/daily-entry';
import './daily.css';
import { mvNow } from '../../../base/platform/clock';
import { S, type SaveRecord } from '../../../base/save';
import { sfxPlay } from '../../../base/ui/feel';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { dailyTitleHTML, dailyTitleName } from '../../../base/ui/markup/daily-title';
import { render } from '../../../base/ui/navigation';
import { closeButtonHTML, type Layer, openDialog, openLayer, toast } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { t, tn } from '../../../game/core/texts';
import {
  applyDailyChoice,
  type DailyClaimResult,
  pendingChoices,
} from '../../../game/meta/progression/daily-login';
import { DAILY_CYCLE_LEN } from '../../../game/meta/progression/daily-rewards';
import { claim } from '../claiming';
import { askForNests } from '../claims/nests';
import { showPayouts } from '../claims/payouts';
import { entryLabel, tomorrowHTML } from './entries';
import { milestoneLabel } from './streak';

/**
 * The one message that leads the summary. `mood` also becomes part of the class name `dx-…`, so
 * the styles depend on these words.
 */
interface Headline {
  words: string;
  line?: string;
  mood: 'title' | 'milestone' | 'fresh' | 'saved' | 'plain';
}

/** What a milestone paid is revealed when the summary closes. */
export function showDailySummary(result: DailyClaimResult): void {
  const { milestone } = result;
  // Runs however the summary is closed. The page is rendered first, and only then do the
  // milestone's reveal and the word about its freezes follow.
  const onClose = () => {
    render();
    if (!milestone) return;
    showPayouts(milestoneLabel(milestone.days), [milestone.paid], { tier: 'epic' });
    const reason = milestoneLabel(milestone.days);
    if (milestone.freezesGained) toast(tn('daily.freeze.gainedWhy', milestone.freezesGained, { reason }));
  };
  // Both ways of drawing take the same arguments; the flag is read once, so an open summary does
  // not change its form.
  const draw = funFlags.on('dailyFlow') ? summaryHTML : plainSummaryHTML;
  openLayer({ content: (layer) => draw(result, layer), onClose });
  if (milestone || result.title) sfxPlay('win_sting', { vol: 0.8 });
}

/** Closing it picks nothing: the choice stays open. */
export function openDailyChoice(result?: DailyClaimResult): void {
  // Taken once when the dialog opens. A choice is known only by its index here, so the buttons
  // must keep the order of this list.
  const choices = pendingChoices(S);
  // Tells `askForNests` what this choice would pay, worked out on the save it passes in. The pick
  // itself is made in `pick`.
  const paidFor = (save: SaveRecord, index: number) => {
    const picked = applyDailyChoice(save, index, mvNow(), Math.random);
    return picked ? [picked.paid] : [];
  };
  const pick = (index: number, layer: Layer) => {
    const picked = claim((save) => applyDailyChoice(save, index, mvNow(), Math.random));
    // The dialog closes even when nothing could be picked; the reveal follows only for a pick that
    // went through.
    layer.close();
    if (!picked) return;
    // After a fresh claim the summary is shown last, with the fields of the pick laid over those
    // of the claim. When the dialog was opened without a claim, there is nothing to sum up.
    const onCollect = () => result && showDailySummary({ ...result, ...picked });
    showPayouts(t('daily.claim.dayReward', { n: DAILY_CYCLE_LEN }), [picked.paid], {
      tier: 'legendary',
      onCollect,
    });
  };
  const content = (layer: Layer) =>
    html`<div class="mv-actions">${choices.map(
      (
        choice,
        index,
      ) => html`<button type="button" class="card rarity-legend dx-choice" data-takes @click=${() =>
        askForNests(
          (save) => paidFor(save, index),
          () => pick(index, layer),
        )}>
      ${dailyEntryIconHTML(choice, 88)}<b class="title">${entryLabel(choice)}</b>
    </button>`,
    )}</div>`;
  openDialog({ title: t('daily.choice.title'), sub: t('daily.choice.sub'), content });
}

/**
 * The milestone has a pill only beside a new title. Without a title the headline itself already
 * names the milestone, and it would stand there twice.
 */
function summaryHTML(result: DailyClaimResult, { close }: Layer): Markup {
  const { words, line, mood } = headlineOf(result);
  const { entry, title, milestone } = result;
  return html`<div class="modal dx-summary dx-${mood}">${closeButtonHTML(close)}
    <div class="dx-summary-prize"><span class="burst">${dailyEntryIconHTML(entry, 72)}</span><b class="title">${entryLabel(entry)}</b></div>
    <div class="col-y">
      <p class="kicker">${icon('flame', 16)} ${t('nav.notif.dailyMeta', { days: S.daily.streak })}</p>
      <h2>${words}</h2>${line && html`<p>${line}</p>`}
      ${title && html`<p>${dailyTitleHTML(title.id)} ${milestone && html`<span class="pill">${icon('star', 14)}${milestoneLabel(milestone.days)}</span>`}</p>`}
      ${tomorrowHTML()}
      <button type="button" class="btn primary" @click=${close}>${t('modes.result.continue')}</button>
    </div>
  </div>`;
}

/**
 * Picks one message by weight: a title before a milestone, and both before what happened to the
 * streak. A claim that brings a title and a milestone is therefore headed by the title.
 */
function headlineOf({ title, milestone, gapInfo }: DailyClaimResult): Headline {
  if (title) return { words: t('daily.sum.newTitle'), mood: 'title' };
  if (milestone)
    return { words: t('daily.sum.milestone'), line: milestoneLabel(milestone.days), mood: 'milestone' };
  // A broken streak is told before any help that was used, since that help did not save it.
  if (gapInfo.broke) return { words: t('daily.sum.fresh'), line: t('daily.sum.freshSub'), mood: 'fresh' };
  if (!gapInfo.missed) return { words: t('daily.sum.lockedIn', { n: S.daily.streak }), mood: 'plain' };
  // From here days were missed but the streak held. If the emergency was used, it is named alone,
  // even when freezes went as well.
  const line = gapInfo.usedEmergency
    ? t('daily.sum.emergency')
    : tn('daily.sum.freezes', gapInfo.usedFreezes);
  return { words: t('daily.sum.saved'), line, mood: 'saved' };
}

/**
 * Unlike `headlineOf`, this lists everything that applies, one note below the other. Freezes and
 * the emergency are mentioned only if the streak held.
 */
function plainSummaryHTML({ entry, gapInfo, milestone, title }: DailyClaimResult, { close }: Layer): Markup {
  const { broke, usedFreezes, usedEmergency } = gapInfo;
  // Conditions that do not hold leave a false value, which the filter drops; with no notes left,
  // the box around them is not drawn either.
  const notes = [
    !broke && usedFreezes > 0 && tn('daily.legacy.freezes', usedFreezes),
    !broke && usedEmergency && t('daily.legacy.emergency'),
    broke && t('daily.legacy.broke'),
    milestone && t('daily.legacy.milestone', { name: milestoneLabel(milestone.days) }),
    title && t('daily.legacy.title', { name: dailyTitleName(title.id) }),
  ].filter(Boolean);
  return html`<div class="modal mv-confirm mv-question col-y">
    ${dailyEntryIconHTML(entry, 56)}<h2>${t('daily.legacy.title2')}</h2>
    <p class="sub">${t('daily.legacy.sub', { n: S.daily.streak, reward: entryLabel(entry) })}</p>
    ${notes.length > 0 && html`<div class="well">${notes.map((note) => html`<p>${note}</p>`)}</div>`}
    <button type="button" class="btn yes" @click=${close}>${t('rewards.modal.awesome')}</button>
  </div>`;
}
