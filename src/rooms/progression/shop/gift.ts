// The stall of the free daily gift; in the older layout it shares its tab with a word on the pass.
import { mvNow, trustedTime } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { iconImageHTML } from '../../../base/ui/markup';
import { t } from '../../../game/core/texts';
import { timeToNextDay } from '../../../game/meta/day-index';
import { canClaimDaily, canClaimDailyChest } from '../../../game/meta/progression/claimable';
import { GIFT_TIERS } from '../../../game/meta/progression/rewards';
import { openDailyLogin } from '../daily/calendar';
import { openDailyGift } from '../gift';
import { chestArtHTML, dailyGiftArtHTML, GIFT_COLOURS, giftLook, presentArtHTML } from '../gift/art';
import { switchTab } from './tabs';

/**
 * Draws the daily gift for both shop layouts: giftHTML fills the newer tab, and featuredHTML the
 * older one, below a panel that leads to the pass. Both take their buttons from giftButtonsHTML,
 * which offers the gift while the save allows a claim and shows a countdown otherwise. The gift's
 * current look decides the wording of the button and whether the ladder of tiers appears.
 */
export function giftHTML(): Markup {
  // Steers nothing but the burst class: a click on the stand calls openDailyGift even when no gift
  // is due.
  const isDue = canClaimDailyChest(S, trustedTime);
  return html`<div class="gift-stand ${isDue && 'burst'}" @click=${openDailyGift}>${dailyGiftArtHTML()}</div>
    <div class="panel gift-words">
      <p class="kicker">${t('shop.gift.kicker')}</p>
      <h2>${t('daily.gift.revealGift')}</h2>
      <p class="sub">${t(`shop.gift.${giftLook()}`)}</p>
      ${ladderHTML()}${giftButtonsHTML('shop.gift.next')}
    </div>`;
}

export function featuredHTML(): Markup {
  return html`<div class="panel gift-words">
      ${iconImageHTML('shop/pass-crest', 80)}<h2>${t('shop.pass.name')}</h2><p class="sub">${t('shop.offer.passSub')}</p>
      <button type="button" class="btn" @click=${() => switchTab('pass')}>${t('shop.offer.viewPass')}</button>
    </div>
    <div class="panel gift-words">
      ${dailyGiftArtHTML()}<h2>${t('daily.gift.revealGift')}</h2><p class="sub">${t('shop.offer.dailySub')}</p>
      ${giftButtonsHTML('shop.offer.availableIn')}
    </div>`;
}

/** What the gift may become. */
function ladderHTML(): Content {
  // The pumpkin look has no ladder, so the list is left out instead of being drawn empty.
  if (giftLook() === 'pumpkin') return null;
  const artOf = giftLook() === 'present' ? presentArtHTML : chestArtHTML;
  // The rungs keep the order of GIFT_TIERS. A new tier also needs a colour in GIFT_COLOURS and a
  // text under daily.chest.tierName.
  const rungs = GIFT_TIERS.map(
    (tier) =>
      html`<li style="--c:${GIFT_COLOURS[tier]}">${artOf(tier)}<b data-fit>${t(`daily.chest.tierName.${tier}`)}</b></li>`,
  );
  return html`<ol class="gift-ladder">${rungs}</ol>`;
}

function giftButtonsHTML(waitText: 'shop.gift.next' | 'shop.offer.availableIn'): Markup {
  const label = t(giftLook() === 'pumpkin' ? 'shop.gift.smash' : 'shop.offer.tapOpen');
  // The same check as for the burst in giftHTML, so stand and button agree. The claim goes by
  // trustedTime, the countdown by mvNow.
  const gift = canClaimDailyChest(S, trustedTime)
    ? html`<button type="button" class="btn yes want gift-open" @click=${openDailyGift}><span data-fit>${label}</span></button>`
    : html`<p class="pill">${icon('timer', 18)}${t(waitText, { time: timeToNextDay(mvNow()) })}</p>`;
  // The badge belongs to the calendar, which has a claim of its own: it can show while the gift is
  // already taken, and the other way round.
  return html`<div class="gift-buttons">
    <button type="button" class="btn small plain" @click=${openDailyLogin}><span class="wraps" data-fit>${t('shop.offer.viewCal')}</span>
      ${canClaimDaily(S, trustedTime) && html`<i class="badge quiet"></i>`}</button>${gift}
  </div>`;
}
