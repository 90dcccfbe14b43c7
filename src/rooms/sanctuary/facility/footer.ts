// The foot of a facility's sheet: the work under way, the next level and its price, or what the last level gives.
import { S } from '../../../base/save';
import { fmtCurrency } from '../../../base/ui/format';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { currencyIconHTML } from '../../../base/ui/markup';
import { toast } from '../../../base/ui/overlays';
import { clamp01 } from '../../../game/core/numbers';
import { t } from '../../../game/core/texts';
import {
  type Cost,
  constructMsLeft,
  constructTotalMs,
  costFor,
  isPortal,
  slotsAt,
} from '../../../game/meta/sanctuary/catalogue';
import { facilitySkipCost } from '../../../game/meta/sanctuary/construction';
import { storageHours } from '../../../game/meta/sanctuary/rates';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import { announceWork, finishNow, startUpgrade } from '../actions';
import { canAfford, lackingFor } from '../common/figures';
import { upgradeGains } from '../common/gains';
import { priceChips, timeChip } from '../common/looks';
import { baseOutput, hqBonus } from '../common/outputs';
import { countdownText } from '../common/times';

/**
 * Builds the foot of a facility's sheet from the facility and the current time and keeps no state
 * of its own. Work under way comes first, then the offer of the next level, then the list of what
 * the highest level gives. The buttons act through `finish` and `start`; what happens to the sheet
 * afterwards depends on `Place`: over the map it leaves, from the list it stays open.
 */
interface Place {
  /** On the map, work that is finished is celebrated where it stands. */
  isFromList: boolean;
  leave(): void;
}

export function footerHTML(facility: Facility, now: number, place: Place): Markup {
  // No cost means there is no further level. Work is tested before the cost, so a facility that is
  // still being built or upgraded offers no second upgrade.
  const cost = costFor(facility.type, facility.level);
  const content =
    constructMsLeft(facility, now) > 0
      ? workHTML(facility, now, place)
      : cost
        ? nextLevelHTML(facility, cost, now, place)
        : highestHTML(facility);
  return html`<footer class="fs-foot well">${content}</footer>`;
}

function workHTML(facility: Facility, now: number, place: Place): Content {
  const left = constructMsLeft(facility, now);
  // With 30 of 120 seconds left the share is 1 - 0.25 = 0.75, shown as 75. The percentage is
  // rounded down, so 99.9 still reads 99 while work remains.
  const share = clamp01(1 - left / constructTotalMs(facility));
  // Too few gems only change the button's look; the press still reaches `finishNow`, which
  // decides.
  const price = facilitySkipCost(facility, now);
  const title = facility.upgrading
    ? t('sanctuary.sheet.upgrading-to', { n: facility.level + 1 })
    : t('sanctuary.sheet.under-construction');
  return html`<h3>${icon('hammer', 20)}${title}</h3>
    <div class="fs-times"><span>${t('sanctuary.sheet.done', { n: Math.floor(share * 100) })}</span><b>${t('sanctuary.sheet.left', { time: countdownText(left) })}</b></div>
    <span class="bar" style="--v:${share.toFixed(3)};--c:var(--go)"><i></i></span>
    <button type="button" class="btn ${S.gems < price && 'short'}" data-finish @click=${() => finish(facility.id, place)}>
      ${t('sanctuary.sheet.finish')}<span class="price">${currencyIconHTML('gems', 18)}${price}</span>
    </button>`;
}

/**
 * Nothing changes when `finishNow` gives no result, so the sheet stays as it was. Otherwise the
 * result is searched for this facility's own entry, which is announced only if the sheet came from
 * the list.
 */
function finish(facilityId: number, { isFromList, leave }: Place): void {
  const finished = finishNow(facilityId);
  if (!finished) return;
  const work = finished.find(({ facId }) => facId === facilityId);
  if (!isFromList) leave();
  else if (work) announceWork(work);
}

function nextLevelHTML(facility: Facility, cost: Cost, now: number, { isFromList, leave }: Place): Content {
  // Both figures belong to this drawing, and the handler below uses them as they were then.
  const lacking = lackingFor(cost);
  const canPay = canAfford(cost);
  const start = () => {
    // The button is marked with aria-disabled and not truly disabled, so a press still arrives and
    // can name what is missing. The sheet leaves only after an upgrade that did start.
    if (!canPay) toast(shortfallText(lacking));
    else if (startUpgrade(facility.id) && !isFromList) leave();
  };
  return html`<h3>${t('sanctuary.sheet.next-level', { n: facility.level + 1 })}</h3>
    <ul class="fs-gains">${upgradeGains(facility, now).map((gain) => html`<li>${icon('up', 14)}${gain}</li>`)}</ul>
    <div class="fs-cost">${priceChips(cost, S)}${timeChip(cost.ms)}</div>
    <button type="button" class="btn ${canPay && 'primary'}" data-upgrade data-spends aria-disabled=${!canPay} @click=${start}>${t('sanctuary.sheet.upgrade')}</button>`;
}

/**
 * Expects the missing amounts, not the price. With 200 coins and 0 dna missing it names the coins
 * alone; with nothing missing it would still name dna, so ask only when something is.
 */
export function shortfallText({ coins, dna }: { coins: number; dna: number }): string {
  const [c, d] = [fmtCurrency(coins), fmtCurrency(dna)];
  if (coins > 0 && dna > 0) return t('sanctuary.need.both', { c, d });
  return coins > 0 ? t('sanctuary.need.coins', { c }) : t('sanctuary.need.dna', { d });
}

function highestHTML({ type, level }: Facility): Content {
  return html`<h3>${icon('star', 20)}${t('sanctuary.sheet.max-level')}</h3>
    <ul class="fs-gains">${perks(type, level).map((perk) => html`<li>${icon('check', 14)}${perk}</li>`)}</ul>`;
}

/** What the highest level gives. */
export function perks(type: string, level: number): string[] {
  // Portals are settled first, so neither slots nor output are worked out for them.
  if (isPortal(type)) return [t('sanctuary.sheet.one-per')];
  const slots = t('sanctuary.fac.hq.perk-slots', { n: slotsAt(type, level) });
  // The filter drops an empty output text, which would otherwise become a list item with a tick
  // and no words.
  if (type !== 'hq') return [slots, baseOutput(type, level)].filter(Boolean);
  // Only the slots follow from the given level; storage and bonus are read from the save.
  return [
    slots,
    t('sanctuary.fac.hq.perk-storage', { n: storageHours(S) }),
    t('sanctuary.sheet.all-prod', { n: hqBonus(S) }),
  ];
}
