// How a day of the login cycle looks and what it is called.
import { S } from '../../../base/save';
import { dailyEntryIconHTML } from '../../../base/ui/art/daily-entry';
import { html, type Markup } from '../../../base/ui/html';
import { t, tk } from '../../../game/core/texts';
import { nextCycleDay } from '../../../game/meta/progression/daily-login';
import { type DailyEntry, dailyEntry } from '../../../game/meta/progression/daily-rewards';
import { amountsOf } from '../../../game/meta/progression/rewards';
import type { Amount } from '../claims/effects';

/** The amount of an entry that pays one currency and no more. */
export function soleAmount(entry: DailyEntry): Amount | undefined {
  // Only currency entries are asked for their amounts; eggs and choices therefore have no sole
  // amount.
  const amounts = entry.kind === 'currency' ? amountsOf(entry.reward) : [];
  // Two or more amounts make a chest, which callers recognise by the missing result.
  return amounts.length === 1 ? amounts[0] : undefined;
}

/**
 * A single amount is worded by its currency, with a text of its own for xp. Everything else is
 * named by the entry's `name`, which needs a matching text key.
 */
export function entryLabel(entry: DailyEntry): string {
  const sole = soleAmount(entry);
  if (!sole) return tk(`daily.reward.label.${entry.name}`);
  return t(sole.kind === 'xp' ? 'daily.cal.xp' : `daily.reward.${sole.kind}`, { n: sole.amount });
}

/**
 * Made for the small calendar cells: eggs and choices are settled first, so what is left without a
 * sole amount must be a chest. Currencies other than xp show the bare number, as the icon tells
 * which it is.
 */
export function entryShortLabel(entry: DailyEntry): string {
  if (entry.kind === 'egg') return t(`daily.cal.egg.${entry.rarity}`);
  if (entry.kind === 'choice') return t('daily.cal.pick1');
  const sole = soleAmount(entry);
  if (!sole) return t('daily.cal.chest');
  return sole.kind === 'xp' ? t('daily.cal.xp', { n: sole.amount }) : String(sole.amount);
}

export function tomorrowHTML(): Markup {
  const n = nextCycleDay(S.daily);
  const entry = dailyEntry(n);
  const reward = entry.kind === 'choice' ? t('daily.tomorrow.choice') : entryLabel(entry);
  return html`<p class="dx-tomorrow well">${dailyEntryIconHTML(entry, 20)}
    <span><span class="kicker">${t('daily.tomorrow.k')}</span> ${t('daily.tomorrow.v', { n, reward })}</span>
  </p>`;
}
