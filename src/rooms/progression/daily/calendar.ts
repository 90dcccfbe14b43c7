// The daily login: today's prize on the left, the thirty days on the right, and what follows a claim.

import { dailyEntryIconHTML } from '../../../base/ui/art/daily-entry';
import { hasDailyNews } from '../../../game/meta/progression/daily-login';
import './daily.css';
import { trustedTime } from '../../../base/platform/clock';
import { S, type SaveRecord } from '../../../base/save';
import { countUp, haptic, isLowQuality, reducedMotion } from '../../../base/ui/feel';
import { isLocked } from '../../../base/ui/frame/locks';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { backButton, walletHTML } from '../../../base/ui/markup';
import { dailyTitleHTML } from '../../../base/ui/markup/daily-title';
import { render } from '../../../base/ui/navigation';
import { type Layer, openLayer, toast } from '../../../base/ui/overlays';
import { classes } from '../../../base/ui/page';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { canClaimDaily } from '../../../game/meta/progression/claimable';
import {
  applyDailyClaim,
  type DailyClaimResult,
  dailyCycleDayPreview,
  displayedDailyTitle,
  pendingChoices,
} from '../../../game/meta/progression/daily-login';
import { DAILY_CYCLE_LEN, type DailyEntry, dailyEntry } from '../../../game/meta/progression/daily-rewards';
import { shownStreak } from '../../../game/meta/progression/login-streak';
import type { Payout } from '../../../game/meta/progression/payout';
import { tierOfRarity } from '../../../game/meta/progression/rewards';
import { claim } from '../claiming';
import { gainText, nudge, rewardChipsHTML, throwSparks } from '../claims/effects';
import { showGain } from '../claims/moment';
import { askForNests } from '../claims/nests';
import { nestsFullText, showPayouts } from '../claims/payouts';
import { entryLabel, entryShortLabel, soleAmount, tomorrowHTML } from './entries';
import { streakPanelsHTML } from './streak';
import { openDailyChoice, showDailySummary } from './summary';

/** "idle" is ready or claimed, as the save says; the other two follow a claim made here. */
type Phase = 'idle' | 'bursting' | 'settled';

const WEEK = 7;
const BURST = { ms: 1150, lowQualityMs: 750 };
const COUNT_MS = 650;
const SPARKS = { count: 16, colours: ['#ffce4d', '#fff4d8'], reach: [70, 130], ms: 800 } as const;

/** What start-up shows: the calendar when a claim is due, and before it a choice that is still open. */
export function openDueDailyLogin(): void {
  // The last two checks are independent: with a claim due and a choice still open, the calendar
  // opens first and the choice after it.
  if (isLocked('daily')) return;
  if (canClaimDaily(S, trustedTime)) openDailyLogin();
  if (pendingChoices(S).length) openDailyChoice();
}

export function openDailyLogin(): void {
  // Lives as long as this calendar is open. It is changed only by `claimToday` and `conclude`, and
  // each change needs a redraw to show.
  let phase: Phase = 'idle';
  /** Left open overnight, it offers the new day. */
  const phaseToday = () => (phase === 'settled' && canClaimDaily(S, trustedTime) ? 'idle' : phase);
  const layer = openLayer({
    className: 'mv-full',
    // The phase is worked out anew at each drawing, so a redraw after the day has changed shows
    // the new claim.
    content: (drawn) => pageHTML(drawn, phaseToday(), onPress),
    onClose: render,
  });
  // Only a button that can be pressed takes the focus; with nothing to claim or pick the selector
  // finds none.
  layer.el.querySelector<HTMLElement>('.dx-claim[aria-disabled="false"]')?.focus();

  // The one button does what the phase allows: claim or pick while idle, close once settled.
  // During the burst, or when idle with nothing due or open, a press does nothing, which matters
  // because the button is never really disabled.
  function onPress(): void {
    const now = phaseToday();
    if (now === 'settled') MV.social.offerReminders('daily');
    if (now === 'settled') layer.close();
    else if (now === 'idle' && pendingChoices(S).length && !canClaimDaily(S, trustedTime)) openDailyChoice();
    else if (now === 'idle') askForNests(paidToday, claimToday);
  }

  // Makes the claim first and celebrates after, so the effects only follow what is already in the
  // save. From here the path is burst, egg if there is one, then `conclude`.
  function claimToday(): void {
    const result = claim((save) => applyDailyClaim(save, trustedTime, Math.random));
    // Without a result the phase stays idle and the page as it was.
    if (!result) return;
    const prize = layer.el.querySelector('.dx-prize');
    phase = 'bursting';
    haptic('medium');
    // An egg has a reveal of its own in `revealEgg`, so its gain is left empty here.
    showGain(result.paid.egg ? {} : result.paid.reward, prize);
    layer.redraw();
    // Must follow the redraw: only in the new phase does the label carry the `data-amount` that
    // this looks for.
    countPrize(layer);
    nudge(prize, { scale: [1, 1.4, 1] }, 600);
    throwSparks(prize, { ...SPARKS, count: isLowQuality() ? SPARKS.count / 2 : SPARKS.count });
    const burstMs = isLowQuality() ? BURST.lowQualityMs : BURST.ms;
    // With reduced motion there is no burst to wait for, and the egg follows without delay.
    layer.lifetime.after(reducedMotion() ? 0 : burstMs, () => revealEgg(result, () => conclude(result)));
  }

  // A claim with nothing more to tell stays in the calendar and turns the button into a way on. A
  // choice, news, or the flag being off closes the calendar and opens the next window.
  function conclude(result: DailyClaimResult): void {
    if (result.entry.kind !== 'choice' && funFlags.on('dailyFlow') && !hasDailyNews(result)) {
      phase = 'settled';
      layer.redraw();
      nudge(layer.el.querySelector('.dx-streak'), { scale: [1, 1.28, 1] }, 700);
      return;
    }
    // Closed before the next window opens, so that the choice or summary does not lie on top of
    // the calendar.
    layer.close();
    if (result.entry.kind === 'choice') openDailyChoice(result);
    else showDailySummary(result);
  }
}

/**
 * Works on the save it is given, not on `S`. The day's prize comes first, then the milestone's if
 * one is reached; with nothing to claim the list is empty.
 */
function paidToday(save: SaveRecord): Payout[] {
  const result = applyDailyClaim(save, trustedTime, Math.random);
  return result ? [result.paid, ...(result.milestone ? [result.milestone.paid] : [])] : [];
}

/** The label of a prize in one currency counts up from nothing. */
function countPrize({ el, lifetime }: Layer): void {
  // Chests, eggs and choices have no `data-amount`, so their labels are left alone.
  const label = el.querySelector<HTMLElement>('.dx-what > [data-amount]');
  if (!label) return;
  // Data attributes are text, so the amount has to become a number again before it can be counted.
  const { amount, suffix = '' } = label.dataset;
  const format = (shown: number) => gainText(shown) + suffix;
  lifetime.add(countUp(label, { from: 0, to: Number(amount), ms: COUNT_MS, format }));
}

/** Once it is claimed, an amount is drawn by `countPrize`. */
function prizeLabelHTML(entry: DailyEntry, phase: Phase): Markup {
  const sole = soleAmount(entry);
  // Before the claim, and for a prize that is not a single amount, the label is plain words.
  // Otherwise the heading is drawn empty and `countPrize` fills it.
  if (phase === 'idle' || !sole) return html`<h3>${entryLabel(entry)}</h3>`;
  const suffix = sole.kind === 'xp' ? t('daily.cal.xpSuffix') : '';
  return html`<h3 data-amount=${sole.amount} data-suffix=${suffix}></h3>`;
}

/**
 * Calls `onCollect` in every case: after the reveal for an egg while the flag is on, and at once
 * for any other prize.
 */
function revealEgg({ paid }: DailyClaimResult, onCollect: () => void): void {
  // Read after the claim, so it names the day as the claim left it in the save.
  const title = t('daily.claim.dayReward', { n: S.daily.cycleDay });
  if (paid.nestsWereFull) toast(nestsFullText([paid]) ?? '');
  if (paid.egg && funFlags.on('claimChest'))
    showPayouts(title, [paid], { tier: tierOfRarity(paid.egg.rarity), onCollect });
  else onCollect();
}

function pageHTML(layer: Layer, phase: Phase, onPress: () => void): Markup {
  const isDue = canClaimDaily(S, trustedTime);
  const today = dailyCycleDayPreview(S, trustedTime);
  const entry = dailyEntry(today);
  const days = Array.from({ length: DAILY_CYCLE_LEN }, (_, index) => dayHTML(index + 1, today, isDue));
  // Only a prize of several amounts needs chips that list them; a single amount is already in the
  // label.
  const isChest = entry.kind === 'currency' && !soleAmount(entry);
  return html`<div class="dx ${classes(isDue && 'dx-due', isLowQuality() && 'dxLow')}">
    <header class="mvsh">
      ${backButton(layer.close)}<h2 class="mvsh-t" data-fit="11">${t('daily.screen.title')}</h2>
      <span class="pill dx-streak">${icon('flame', 16)}${t('nav.notif.dailyMeta', { days: shownStreak(S, trustedTime) })}</span>
      ${walletHTML({ isStill: true })}
    </header>
    <div class="dx-side">
      <section class="dx-today panel">
        <p class="kicker">${t('daily.screen.dayOf', { n: today, total: DAILY_CYCLE_LEN })}</p>
        <div class="dx-prize ${isDue && 'burst'}">${dailyEntryIconHTML(entry, 84)}</div>
        <div class="dx-what">${prizeLabelHTML(entry, phase)}${isChest && rewardChipsHTML(entry.reward, 16)}</div>
        ${buttonHTML(phase, isDue, onPress)}
        ${!isDue && phase !== 'bursting' && tomorrowHTML()}
      </section>
      ${streakPanelsHTML()}
    </div>
    <section class="dx-calendar panel">
      <div class="row-x"><h3 class="grow" data-fit="11">${t('daily.screen.calendar')}</h3>${dailyTitleHTML(displayedDailyTitle(S, trustedTime.now())?.id)}</div>
      <ol class="dx-days">${days}</ol>
    </section>
  </div>`;
}

/** One button through all phases, so that it keeps the focus. */
function buttonHTML(phase: Phase, isDue: boolean, onPress: () => void): Markup {
  // A claim that is due goes before an open choice, just as in `onPress`.
  const canPick = !isDue && pendingChoices(S).length > 0;
  // Must agree with what `onPress` acts on, or the button would look live and do nothing.
  const isLive = phase === 'settled' || (phase === 'idle' && (isDue || canPick));
  const idle = isDue ? t('daily.screen.claim') : t(canPick ? 'daily.cal.pick1' : 'daily.screen.tomorrow');
  const label = { idle, bursting: t('daily.screen.claimedBang'), settled: t('modes.result.continue') }[phase];
  // Uses `aria-disabled` and not `disabled`, because a disabled button would lose the focus.
  // Clicks therefore still arrive, and `onPress` has to ignore them.
  return html`<button type="button" class="btn dx-claim ${phase === 'settled' ? 'primary' : 'yes'} ${isLive && 'want'}"
    aria-disabled=${!isLive} @click=${onPress}>${!isLive && icon('check', 20)}${label}</button>`;
}

function dayHTML(day: number, today: number, isDue: boolean): Markup {
  const entry = dailyEntry(day);
  // With today at 12 and a claim due, days 1 to 11 are done; once it is claimed, 12 is done too.
  const isDone = day < today || (day === today && !isDue);
  const [isLast, isWeek] = [day === DAILY_CYCLE_LEN, day % WEEK === 0];
  const look = classes(
    'dx-day',
    isDone && 'done',
    day === today && 'today',
    isWeek && 'week',
    isLast && 'last',
  );
  // The check comes first, so a claimed day loses its star or crown. The last day shows a crown
  // even if it also ends a week.
  const mark = isDone
    ? icon('check', 18, t('daily.screen.claimed'))
    : (isLast || isWeek) && icon(isLast ? 'crown' : 'star', 14);
  return html`<li class=${look} style="--n:${day}" title=${entryLabel(entry)}>
    <span class="dx-number">${day === today && isDue ? t('season2.door.todayTag') : day}</span>
    <span class="dx-icon">${dailyEntryIconHTML(entry, 30)}</span><b data-fit="8">${entryShortLabel(entry)}</b>
    ${mark && html`<span class="dx-mark">${mark}</span>`}
  </li>`;
}
