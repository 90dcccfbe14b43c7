// The top bar: trainer card, streak and missions, the three currencies, and the bell.
import { esc } from '../../../game/core/escape';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { CURRENCIES, type Currency } from '../../../game/meta/save-record';
import { S } from '../../save/store';
import { countRunOf, endCountRun, mvCountUp, mvFlyReward, startCountRun } from '../feel/count-up';
import { fmt } from '../format';
import { CURRENCY_LABEL, currencyIconHTML, iconImageHTML } from '../markup/icon-images';
import { hasView, nav } from '../navigation/state';
import { byId, classes, findAll, pageElement } from '../page';
import { updateNetPill } from './offline';

/**
 * The number of dots in the header. With more missions ready than this, all dots are lit and the
 * rest doesn't show.
 */
export const MISSIONS_TOTAL = 12;
export const GAIN_COUNT_MS = 1150;
/**
 * 9 is written as it is, 10 and more become "9+".
 */
const MOST_ON_BADGE = 9;
const GAIN_START_ABOVE_PX = 4;

/**
 * The amounts drawn last. They are kept apart from the chips, so a rebuilt bar still knows what a
 * gain is measured against. A currency without an entry is shown without any flight.
 */
const lastShown: Partial<Record<Currency, number>> = {};

export function renderTop(): void {
  const card = document.querySelector<HTMLElement>('#app .trainer.tcard');
  if (card) MV.HomeShell?.renderTrainerCard(card, S, '', { mode: 'offline' });
  attempt('duel.header', () => MV.DuelApp?.paintDuelHeader());
  renderHdrCenter();
  updateNetPill();
  renderCurrencies(pageElement('currbar'));
  // Comes before the bell is drawn, as the bell reads `pending`.
  MV.inviteWatch?.recount();
  // Away from the lobby the bell's place is emptied, not just left as it was.
  pageElement('mvNotifBell').innerHTML =
    nav.view === 'home' ? notifBellHTML(MV.inviteWatch?.pending ?? 0) : '';
}

/** Fills the top bar's centre and the lobby's; both stay empty without a missions screen to lead to. */
export function renderHdrCenter(): void {
  const markup = hasView('missions') ? streakAndMissionsHTML() : '';
  for (const centre of findAll('#hdrcenter, #lobHdrCenter')) centre.innerHTML = markup;
}

/** Empty without a notification centre to open. */
export function notifBellHTML(pending: number): string {
  if (!MV.inviteWatch) return '';
  const title = t('nav.bell.title');
  const label = pending > 0 ? t('nav.bell.pending', { n: pending }) : title;
  // Judged once, while the markup is written. The class then stays until the bell is drawn again.
  const wiggles = pending > 0 && MV.inviteWatch.wiggleUntil > Date.now();
  const className = classes('mv-bell-btn', pending > 0 && 'has-pending', wiggles && 'mv-bell-wiggle');
  const count = pending > MOST_ON_BADGE ? `${MOST_ON_BADGE}+` : pending;
  return `<button type="button" class="${className}" title="${esc(title)}" aria-label="${esc(label)}">
    ${iconImageHTML('ui/bell', 26)}${pending > 0 ? `<span class="mv-bell-badge">${count}</span>` : ''}
  </button>`;
}

/** A button while there is a shop to open, else only a number. */
export function coinChip(currency: Currency, value: number, label = CURRENCY_LABEL[currency]): string {
  const opensShop = hasView('shop');
  const tag = opensShop ? 'button' : 'div';
  const hint = opensShop ? t('nav.top.currencyHint', { currency: label }) : label;
  // The ids are relied on elsewhere: `showAmount` finds the number by `cv-`, and
  // `renderCurrencies` takes `cchip-dna` as the sign that the chips are in place.
  return `<${tag} id="cchip-${currency}" data-currency="${currency}" title="${esc(hint)}">
    ${currencyIconHTML(currency, 26)}<span id="cv-${currency}">${fmt(value)}</span><small>${esc(label)}</small>
  </${tag}>`;
}

function streakAndMissionsHTML(): string {
  // A day that can be claimed is counted already: a streak of 4 with the claim open shows 5.
  const streak = S.daily.streak + (MV.canClaimDaily?.() ? 1 : 0);
  const ready = MV.missionCount?.() ?? 0;
  // With 3 missions ready, the first three dots are lit and the other nine stay open.
  const dots = Array.from(
    { length: MISSIONS_TOTAL },
    (_, index) => `<i class="${index < ready ? 'ready' : 'open'}"></i>`,
  );
  return `<button type="button" class="hdr-missions">
    <b>${streak}</b><small>${t('nav.header.streak')}</small>
    <span class="hdr-dots">${dots.join('')}</span><small>${t('nav.header.missions')}</small>
  </button>`;
}

function renderCurrencies(bar: HTMLElement): void {
  // The chips are built only when they are missing. Building them at each redraw would replace the
  // number elements, and a count under way would go on in an element that has left the page.
  if (bar.children.length !== CURRENCIES.length || !byId('cchip-dna')) {
    bar.innerHTML = CURRENCIES.map((currency) => coinChip(currency, S[currency])).join('');
    if (hasView('shop')) bar.title = t('nav.top.openShop');
  }
  for (const currency of CURRENCIES) showAmount(bar, currency, S[currency]);
}

/** A gain flies to its chip and counts up when it lands; anything else shows at once. */
function showAmount(bar: HTMLElement, currency: Currency, amount: number): void {
  const number = pageElement(`cv-${currency}`);
  const before = lastShown[currency] ?? amount;
  // Noted before the flight starts, so a redraw in the meantime compares with the new amount and
  // doesn't send the same gain off twice.
  lastShown[currency] = amount;
  if (amount <= before) {
    // A redraw during a gain ends up here: from 100 to 150 a run with target 150 begins, and the
    // next redraw finds 150 on both sides and leaves it alone. If 30 are spent meanwhile, the
    // target no longer matches, so the run is ended and 120 is written at once.
    if (countRunOf(number)?.target === amount) return;
    endCountRun(number);
    number.textContent = fmt(amount);
    return;
  }
  const run = startCountRun(number, amount);
  const { left, width, top } = bar.getBoundingClientRect();
  const gain = `+${fmt(amount - before)} ${currencyIconHTML(currency, 16)}`;
  // The old amount stands until the gain has landed.
  number.textContent = fmt(before);
  mvFlyReward(left + width / 2, top - GAIN_START_ABOVE_PX, number.parentElement, gain, () => {
    // While this gain was in the air, a newer gain or an expense may have taken over the number.
    // Only the run that still belongs to it may count.
    if (countRunOf(number) === run)
      mvCountUp(number, before, amount, GAIN_COUNT_MS, (value) => fmt(Math.round(value)));
  });
}
