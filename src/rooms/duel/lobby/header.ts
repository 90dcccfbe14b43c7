// The lobby's top bar: trainer card, wallet and bell. A gain since the last look at the lobby counts up.
import { type Currency, S } from '../../../base/save';
import { mvCountUp, reducedMotion } from '../../../base/ui/feel';
import { fmt } from '../../../base/ui/format';
import { GAIN_COUNT_MS, notifBellHTML, renderHdrCenter } from '../../../base/ui/frame';
import { currencyIconHTML } from '../../../base/ui/markup';
import { hasView } from '../../../base/ui/navigation';
import { byId, isLaidOut } from '../../../base/ui/page';
import { esc } from '../../../game/core/escape';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { CURRENCIES } from '../../../game/meta/save-record';

/**
 * Repaints the lobby's top bar from the save and, while the lobby is laid out, lets a wallet
 * number that has grown run up from the amount last seen. The painter rewrites the chips when an
 * amount differs from lastSeen or the wallet is empty, and only then compares currency by currency
 * and moves lastSeen forward. A paint while the lobby is hidden stops before that step, so a gain
 * made elsewhere still counts up at the next visible paint.
 */
const lastSeen: Partial<Record<Currency, number>> = {};

export function paintDuelHeader(): void {
  const wallet = byId('duelCurr');
  if (!wallet) return;
  const isShown = isLaidOut(byId('lobby'));
  const walletChanged = CURRENCIES.some((currency) => lastSeen[currency] !== S[currency]);
  MV.HomeShell?.renderTrainerCard('lobTrainer', S, '', { mode: 'online' });
  if (walletChanged || !wallet.childElementCount) wallet.innerHTML = CURRENCIES.map(chipHTML).join('');
  attempt('lobby.missions', renderHdrCenter);
  attempt('lobby.bell', paintBell);
  if (!isShown) return;
  attempt('lobby.row', layOutHeader);
  for (const currency of CURRENCIES) countGain(wallet, currency);
}

export function layOutHeader(): void {
  if (MV.positionLobbyPasscard) MV.positionLobbyPasscard();
  else MV.MVLobbyHud?.layout();
}

/** A button while there is a shop to open, else only a number. */
function chipHTML(currency: Currency): string {
  const label = t(`rewards.cur.${currency}`);
  const [tag, title] = hasView('shop') ? ['button', t('shop.chip.title', { label })] : ['div', label];
  return `<${tag} class="coin cchip" data-cur="${currency}" title="${esc(title)}">
    ${currencyIconHTML(currency, 26)}<span>${fmt(S[currency])}</span>
  </${tag}>`;
}

function paintBell(): void {
  MV.inviteWatch?.recount();
  const slot = byId('lobNotifBell');
  if (slot) slot.innerHTML = notifBellHTML(MV.inviteWatch?.pending ?? 0);
}

function countGain(wallet: HTMLElement, currency: Currency): void {
  // The first look has no earlier amount and compares the current one with itself, so nothing
  // counts. With 100 last seen and 130 now the number runs from 100 to 130; a fall to 80 only
  // moves the mark to 80.
  const before = lastSeen[currency] ?? S[currency];
  // Moved before the early return, so a gain passed over for reduced motion is not replayed later.
  lastSeen[currency] = S[currency];
  if (S[currency] <= before || reducedMotion()) return;
  mvCountUp(wallet.querySelector(`[data-cur="${currency}"] > span`), before, S[currency], GAIN_COUNT_MS, fmt);
}
