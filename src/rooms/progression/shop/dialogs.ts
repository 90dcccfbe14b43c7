// The question before a creature is bought, and the message when a currency does not suffice.
import { mvNow } from '../../../base/platform/clock';
import { commit, S } from '../../../base/save';
import { sfxPlay } from '../../../base/ui/feel';
import { html } from '../../../base/ui/html';
import { currencyIconHTML, dotted, RARITY_LABEL, rewardArtHTML, typeIconHTML } from '../../../base/ui/markup';
import { go, render } from '../../../base/ui/navigation';
import { closeLayers, type Layer, openDialog, toast } from '../../../base/ui/overlays';
import { MV } from '../../../game/core/registry';
import { fmtInt, t } from '../../../game/core/texts';
import { newCreature } from '../../../game/meta/new-save';
import { buyCreature } from '../../../game/meta/progression/shop';
import type { Currency } from '../../../game/meta/save-record';
import { SPECIES, type SpeciesId, TYPES } from '../../../game/rules/creatures';
import { creatureGemPrice } from '../../../game/rules/economy';
import { showPayouts } from '../claims/payouts';
import { gemPriceHTML, savingsBarHTML } from './prices';

/**
 * Nothing is paid until the confirm button is pressed. The level is fixed when the dialog opens,
 * so the creature described, tried out and bought has the same one.
 */
export function confirmUnlock(sp: SpeciesId, level: number): void {
  const { name, type, rarity } = SPECIES[sp];
  const tryOut = () => {
    closeLayers();
    // Numbered from a copy of the counter: the creature never joins the save.
    MV.DuelApp.startPracticeZone(newCreature({ _uid: S._uid }, sp, level), { crates: true });
  };
  // The question closes before the purchase, so that the reveal or the refusal does not appear on
  // top of it.
  const buy = (layer: Layer) => {
    layer.close();
    buyAndShow(sp, level);
  };
  const content = (layer: Layer) => html`<div class="row-x">${rewardArtHTML(sp)}
      <div class="unlock-facts">
        <span>${typeIconHTML(type, 18)} ${dotted([TYPES[type].name, RARITY_LABEL[rarity], t('ui.creature.lv', { n: level })])}</span>
        ${gemPriceHTML(creatureGemPrice(sp), 26)}
      </div>
    </div>
    <div class="mv-actions">
      <button type="button" id="unlockcancel" class="btn plain" @click=${layer.close}>${t('shop.unlock.cancel')}</button>
      <button type="button" id="unlocktry" class="btn" @click=${tryOut}>${t('shop.unlock.try')}</button>
      <button type="button" id="unlockconfirm" class="btn yes" data-spends @click=${() => buy(layer)}>${t('shop.unlock.confirm')}</button>
    </div>`;
  openDialog({ title: name, className: 'shop-dialog', content });
}

/** Says how much of `price` is missing, and where more comes from. `onDismiss` hears of a player who doesn't take note. */
export function showShortfall(currency: Currency, price: number, onDismiss?: () => void): void {
  const label = t(`rewards.cur.${currency}`);
  // Rounded up, so that a fraction never makes the gap look smaller than it is: 40.5 of 100 leaves
  // 59.5 and shows 60. The lower bound of 1 keeps the message from naming zero or a negative
  // amount if the balance suffices after all.
  const missing = Math.max(1, Math.ceil(price - S[currency]));
  // Going to the shop counts as taking note, so `onDismiss` is not called here.
  const getMore = () => {
    closeLayers();
    go('shop', { currency });
  };
  // Only gems get a button to the shop and a cancel button that takes the `back` route. Other
  // currencies get a hint and a single OK, which closes directly and so does not pass through
  // `onBack`.
  const isGems = currency === 'gems';
  const onBack = (layer: Layer) => {
    onDismiss?.();
    layer.close();
  };
  const content = ({ back, close }: Layer) => html`<p class="row-x title">${currencyIconHTML(currency, 54)}
      ${t('shop.short.missing', { n: fmtInt(missing), currency: label })}</p>
    ${savingsBarHTML(currency, price)}
    ${!isGems && html`<p class="sub">${t(`shop.short.${currency}Hint`)}</p>`}
    <div class="mv-actions">
      <button type="button" id="ins-cancel" class="btn ${isGems && 'plain'}" @click=${isGems ? back : close}>${t(isGems ? 'shop.unlock.cancel' : 'shop.iap.ok')}</button>
      ${isGems && html`<button type="button" id="ins-getmore" class="btn primary" @click=${getMore}>${t('shop.getmore.title')}</button>`}
    </div>`;
  openDialog({
    title: t('shop.short.title', { currency: label }),
    className: 'shop-dialog mv-question',
    onBack,
    content,
  });
}

/**
 * Names the full price, not the missing part as `showShortfall` does. It is also used when an aura
 * costs too much.
 */
export function refuseForGems(price: number): void {
  sfxPlay('ui_deny');
  toast(t('shop.unlock.needGems', { gems: fmtInt(price) }));
}

/**
 * The outcome of the commit decides what follows, as ownership or balance may have changed while
 * the question was open. The reward is empty because the creature itself is the payout.
 */
function buyAndShow(sp: SpeciesId, level: number): void {
  const bought = commit((save) => buyCreature(save, sp, level, mvNow()));
  if (bought.ok) {
    const sub = t('shop.unlock.rewardSub', { name: SPECIES[sp].name });
    showPayouts(t('shop.unlock.rewardTitle'), [{ reward: {}, creature: bought.creature }], { sub });
    return;
  }
  // After a refusal the shop is redrawn first, so that it matches the save when the message
  // appears. Reasons other than 'owned' and 'short' end with this redraw.
  render();
  if (bought.reason === 'owned') toast(t('shop.unlock.owned'));
  else if (bought.reason === 'short') refuseForGems(bought.price);
}
