// What can be done with the creature as a whole: try it out, sell it, or send it into battle.
import { type CreatureRecord, leadCreature, S } from '../../../base/save';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { currencyIconHTML } from '../../../base/ui/markup';
import { rich } from '../../../base/ui/rich-text';
import { funFlags } from '../../../game/core/flags';
import { fmtInt, t } from '../../../game/core/texts';
import { nurseryUIDs } from '../../../game/meta/collection/busy';
import { sellOffered, sellValue } from '../../../game/meta/collection/selling';
import { home, startPractice } from '../needs';
import { growthParts } from '../training/figures';
import { offerSale } from './sale';

/**
 * In each pair the visible caption comes first and the spoken label second; choicesHTML takes them
 * apart by position.
 */
const SELECT_TEXTS = {
  lead: ['creature.select.selected', 'creature.select.selectedAria'],
  breeding: ['creature.select.nursery', 'creature.select.nurseryAria'],
  free: ['creature.select.btn', 'creature.select.aria'],
} as const;

export function choicesHTML(creature: CreatureRecord): Markup {
  const { uid } = creature;
  const isBreeding = nurseryUIDs(S).has(uid);
  // Being the lead is tested first, so a creature that is both lead and breeding shows as lead.
  // Without any lead creature the comparison fails and breeding decides.
  const standing = leadCreature()?.uid === uid ? 'lead' : isBreeding ? 'breeding' : 'free';
  const [caption, label] = SELECT_TEXTS[standing];
  // A function and not finished markup: growthParts keeps it and calls it again on a patch, which
  // works out the sale value anew without redrawing the other buttons.
  const sellButton =
    () => html`<button type="button" class="btn small plain cd2-sell" ?disabled=${isBreeding} @click=${() => offerSale(creature)}>
    <span>${rich('creature.detail.sellFor', { icon: currencyIconHTML('coins', 14), coins: fmtInt(sellValue(creature)) })}</span>
  </button>`;
  // Without the `detailLite` flag the sell button is there for every creature; with it,
  // sellOffered decides. The select button can be pressed only in the `free` standing, while
  // breeding also blocks practice and sale.
  return html`<div class="cd2-choices">
    <button type="button" class="btn small plain" aria-label=${t('creature.detail.practiceAria')} ?disabled=${isBreeding}
      @click=${() => startPractice(uid)}>${icon('target', 16)}${t('creature.detail.practice')}</button>
    ${(!funFlags.on('detailLite') || sellOffered(S, uid)) && growthParts.part(sellButton)}
    <button type="button" class="btn yes cd2-select" aria-label=${t(label)} ?disabled=${standing !== 'free'} @click=${() => home.selectLead(uid)}>
      ${standing === 'lead' && icon('check', 20)}${t(caption)}
    </button>
  </div>`;
}
