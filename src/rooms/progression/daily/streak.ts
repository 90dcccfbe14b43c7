// The streak beside the calendar: its freezes, the way to the next milestone and title, and the list of all titles.
import { mvNow, trustedTime } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { iconImageHTML } from '../../../base/ui/markup';
import { dailyTitleHTML, dailyTitleName } from '../../../base/ui/markup/daily-title';
import { openDialog } from '../../../base/ui/overlays';
import { rich, richCounted } from '../../../base/ui/rich-text';
import { t, tk, tn } from '../../../game/core/texts';
import { DAILY_TITLES } from '../../../game/meta/daily-titles';
import { type DailyTitle, dailyFreezeCap } from '../../../game/meta/progression/daily-login';
import { DAILY_MILESTONES } from '../../../game/meta/progression/daily-rewards';
import { claimedStreak, shownStreak } from '../../../game/meta/progression/login-streak';

/**
 * Each milestone needs a text under its number of days, so a new one in `DAILY_MILESTONES` needs a
 * new text as well.
 */
export function milestoneLabel(days: number): string {
  return tk(`daily.milestone.label.${days}`);
}

export function streakPanelsHTML(): Markup {
  const cap = dailyFreezeCap(S);
  // The number shown never exceeds the cap, so text and pips agree: with 3 freezes and a cap of 2,
  // both show 2 of 2.
  const n = Math.min(cap, S.daily.freezes);
  const pips = Array.from({ length: cap }, (_, pip) => html`<i class=${pip < n ? 'on' : ''}></i>`);
  // Both goals are undefined once reached for good; the panels then show their closing words and a
  // full bar.
  const [milestone, title] = [wayToNext(DAILY_MILESTONES), wayToNext(DAILY_TITLES)];
  return html`<div class="dx-goal">${icon('ice', 24)}
      <span><span>${rich('daily.screen.freezes', { n, cap })}</span><span class="dx-pips">${pips}</span></span>
    </div>
    <div class="dx-goal" title=${milestone ? milestoneLabel(milestone.next.days) : t('daily.screen.allMilestones')}>
      ${iconImageHTML('missions/ic_land', 24)}
      <span>${milestone ? t('daily.screen.day', { n: milestone.next.days }) : t('daily.screen.allDone')}${barHTML(milestone)}</span>
    </div>
    <button type="button" class="dx-goal dx-titles" @click=${openTitles}>${icon('medal', 24, t('daily.titles.aria'))}
      <span>${title ? dailyTitleName(title.next.id) : t('daily.screen.allTitles')}${barHTML(title)}</span>
      ${title && html`<b>${daysLeftText(title.next.days)}</b>`}${icon('back', 14)}
    </button>`;
}

/** Undefined when the last goal is behind. */
function wayToNext<Goal extends { days: number }>(
  goals: readonly Goal[],
): { next: Goal; share: number } | undefined {
  // Goals are passed by the claimed streak, but the bar is filled by the shown one. Say goals lie
  // at 7 and 14, with 9 days claimed and 10 shown: the next is 14, the last passed is 7, and the
  // share is 3 / 7.
  const claimed = claimedStreak(S, mvNow());
  // Takes the first goal that is ahead, so the list must run from few days to many.
  const next = goals.find(({ days }) => days > claimed);
  const passed = goals.findLast(({ days }) => days <= claimed)?.days ?? 0;
  // The divisor cannot be zero: `passed` is at most the claimed streak, and the next goal lies
  // above it.
  return next && { next, share: (shownStreak(S, trustedTime) - passed) / (next.days - passed) };
}

/** "Today" when the claim that waits is the last one needed. */
function daysLeftText(days: number): string {
  // The shown streak can already equal the goal while the claimed one does not, which leaves 0
  // days.
  const n = days - shownStreak(S, trustedTime);
  return n > 0 ? t('daily.screen.daysShort', { n }) : t('season2.door.todayTag');
}

function barHTML(way: { share: number } | undefined): Markup {
  // No way to go means that all goals are reached, so the bar is full.
  return html`<span class="bar thin"><i style="--v:${way?.share ?? 1}"></i></span>`;
}

function openTitles(): void {
  openDialog({
    title: t('daily.titles.title'),
    sub: richCounted('daily.titles.sub', shownStreak(S, trustedTime)),
    content: () => html`<ul class="dx-title-list list" tabindex="0">${DAILY_TITLES.map(titleRowHTML)}</ul>`,
  });
}

function titleRowHTML({ id, days }: DailyTitle): Markup {
  // A title counts as reached only by claimed days. At 30 days, with 29 claimed and 30 shown, the
  // row keeps its lock, has 0 days left and says today.
  const isReached = days <= claimedStreak(S, mvNow());
  const left = days - shownStreak(S, trustedTime);
  const ahead = left > 0 ? tn('daily.titles.toGo', left, { left, days }) : t('season2.door.todayTag');
  const words = isReached ? tn('daily.titles.unlockedAt', days) : ahead;
  return html`<li class="row">${icon(isReached ? 'check' : 'lock', 22)}${dailyTitleHTML(id)}<span class="grow">${words}</span></li>`;
}
