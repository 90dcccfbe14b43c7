// Selling a creature, after the player has seen the price and what they would be without.
import { mvNow } from '../../../base/platform/clock';
import { type CreatureRecord, commit, displayName, S } from '../../../base/save';
import { sfxPlay } from '../../../base/ui/feel';
import { html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { currencyIconHTML } from '../../../base/ui/markup';
import { go } from '../../../base/ui/navigation';
import { type Layer, openDialog, toast } from '../../../base/ui/overlays';
import { rich } from '../../../base/ui/rich-text';
import { fmtInt, t } from '../../../game/core/texts';
import { freeFighterCount } from '../../../game/meta/collection/busy';
import { sell, sellValue } from '../../../game/meta/collection/selling';
import { thumbnailHTML } from '../common/looks';

/**
 * Offers a creature for sale and carries the sale out once the player agrees. The last creature is
 * refused before any dialog opens. The warnings inform but don't block, and the red button leads
 * to closeSale, which commits the sale and leaves the page. The price in the dialog is worked out
 * when it opens, while the closing message names the price that the sale itself returned.
 */
export function offerSale(creature: CreatureRecord): void {
  if (S.creatures.length <= 1) {
    toast(t('creature.sell.last'));
    return;
  }
  const price = { icon: currencyIconHTML('coins', 16), coins: fmtInt(sellValue(creature)) };
  // Each entry is a text or false, and false draws nothing. Both warnings can appear together.
  const warnings = [
    freeFighterCount(S, [creature.uid]) === 0 && t('creature.sell.noFighter'),
    Boolean(creature.prism) && t('creature.sell.prism'),
  ];
  const content = (layer: Layer) => html`<div class="row-x">
      <div class="cd2-sale-art">${thumbnailHTML(creature)}</div>
      <div class="col-y grow">
        <p>${rich('creature.sell.body', price)}</p>
        ${warnings.map((text) => text && html`<p class="warning">${icon('warning', 20)}${text}</p>`)}
      </div>
    </div>
    <div class="mv-actions">
      <button type="button" class="btn plain" @click=${layer.close}>${t('creature.sell.no')}</button>
      <button type="button" class="btn danger" @click=${() => closeSale(creature, layer)}>${rich('creature.sell.yes', price)}</button>
    </div>`;
  openDialog({
    title: t('creature.sell.title', { name: displayName(creature) }),
    className: 'cd2-sale',
    content,
  });
}

function closeSale(creature: CreatureRecord, dialog: Layer): void {
  // The dialog goes before the outcome is known, so it closes even when the sale is refused.
  dialog.close();
  const sale = commit((save) => sell(save, creature.uid, mvNow()));
  // A refused sale ends quietly: no coin sound, no message, and the player stays on the creature's
  // page.
  if (!sale.ok) return;
  sfxPlay('train_coin');
  toast(t('creature.sell.done', { name: displayName(creature), coins: fmtInt(sale.price) }));
  // The page shows a creature that is no longer owned, so it has to be left. The record in hand
  // still supplied the name for the message.
  go('creatures');
}
