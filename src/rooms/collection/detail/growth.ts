// Under the creature: its numbers, and the two ways to raise them with what each would leave in the wallet.
import './growth.css';
import { type CreatureRecord, S } from '../../../base/save';
import { counted } from '../../../base/ui/feel';
import { fmtCurrency } from '../../../base/ui/format';
import { type Content, html, keyed, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { currencyIconHTML } from '../../../base/ui/markup';
import { classes } from '../../../base/ui/page';
import { rich } from '../../../base/ui/rich-text';
import { fmtInt, t } from '../../../game/core/texts';
import { nurseryUIDs } from '../../../game/meta/collection/busy';
import { FULL_BARS } from '../../../game/rules/combat';
import { MAXLVL } from '../../../game/rules/creatures';
import { xpNeeded } from '../../../game/rules/economy/levels';
import { type NextEvolution, nextEvolve, trainCostFor } from '../../../game/rules/growth';
import { evolveCreature } from '../moments/evolve';
import { COUNT_MS, growthParts, shownFigures } from '../training/figures';
import { trainCreature } from '../training/train';

const PRICE_ICON = 15;

/**
 * The figures are read inside the callback, so each patch of growthParts fetches them anew and
 * redraws this block alone. They come from shownFigures, which may be asked again while a count is
 * under way.
 */
export function statsHTML(creature: CreatureRecord): Content {
  return growthParts.part(() => {
    const figures = shownFigures(creature);
    // The bar stops at full: a stat of one and a half times its FULL_BARS value still gives 1,
    // while the number beside it goes on.
    const plate = (stat: 'hp' | 'atk', picture: Content) => html`<div class="cd2-stat cd2-${stat}">
      ${picture}<span>${t(`creature.stat.${stat}`)}</span><b>${counted(figures[stat], fmtInt, COUNT_MS.stat)}</b>
      <span class="bar thin"><i style="--v:${Math.min(1, figures[stat] / FULL_BARS[stat])}"></i></span>
    </div>`;
    // Keyed by level, so a new level gets new elements and its bar doesn't slide back from the end
    // of the old one. At the highest level the line is left out.
    return html`<div class="cd2-stats">
      ${plate('hp', icon('heart', 22))}${plate('atk', icon('sword', 22))}
      ${figures.lvl < MAXLVL && keyed(figures.lvl, xpLineHTML(figures.lvl, figures.xp))}
    </div>`;
  });
}

/**
 * Everything that depends on the wallet or the nursery is worked out inside the callback, so a
 * patch after a purchase shows the new balance, prices and button states together.
 */
export function actionsHTML(creature: CreatureRecord): Content {
  return growthParts.part(() => {
    const isBreeding = nurseryUIDs(S).has(creature.uid);
    const evolution = nextEvolve(S, creature);
    // Decides which of the two buttons stands out: evolving when it is possible now, else
    // training, never both.
    const mayEvolve = evolution.ok && !isBreeding;
    const isMaxed = creature.lvl >= MAXLVL;
    const price = trainCostFor(S, creature);
    const trainLabel = rich('creature.detail.train', {
      icon: currencyIconHTML('coins', PRICE_ICON),
      cost: fmtInt(price),
    });
    // Only an evolution that is not maxed carries a reason and a cost, so `maxed` has to be tested
    // before either is read.
    const lacks = evolution.maxed ? undefined : evolution.reason;
    // Too few coins or too little DNA only adds the `short` class; the button stays enabled and
    // the tap still reaches trainCreature or evolveCreature. What disables a button is a finished
    // creature, a missing level for the evolution, or breeding.
    return html`<div class="cd2-actions">
      ${walletCellHTML('coins', isMaxed ? undefined : price)}
      <button type="button" class=${classes('btn cd2-train', !mayEvolve && 'primary', S.coins < price && 'short')}
        data-spends ?disabled=${isMaxed || isBreeding} @click=${() => trainCreature(creature.uid)}>
        <span data-fit>${isMaxed ? html`${icon('check', 16)} ${t('creature.train.maxLevel')}` : trainLabel}</span>
      </button>
      ${walletCellHTML('dna', evolution.maxed ? undefined : evolution.cost, lacks === 'level')}
      <button type="button" class=${classes('btn cd2-evolve', mayEvolve && 'primary', lacks === 'dna' && 'short')}
        data-spends ?disabled=${evolution.maxed || lacks === 'level' || isBreeding} @click=${() => evolveCreature(creature.uid)}>
        <span data-fit>${evolveLabel(evolution)}</span>
      </button>
    </div>`;
  });
}

/**
 * Takes the level and XP that are on show. With 30 of 120 needed the bar stands at 0.25, and XP
 * beyond the need leaves it at 1.
 */
function xpLineHTML(lvl: number, xp: number): Markup {
  const needed = xpNeeded(lvl);
  return html`<div class="cd2-xp-line">
    <span>${t('creature.detail.xpTo', { lvl: lvl + 1 })}</span>
    <span class="bar"><i style="--v:${Math.min(1, xp / needed)}"></i></span>
    <b>${counted(xp, fmtInt, COUNT_MS.xp)} / ${needed}</b>
  </div>`;
}

/**
 * The order matters: the final form has no price, and a missing level is named before the price,
 * as DNA alone would not help yet. What remains differs only in whether the evolution can be paid
 * for.
 */
function evolveLabel(evolution: NextEvolution): Content {
  if (evolution.maxed) return html`${icon('star', 16)} ${t('creature.detail.finalForm')}`;
  if (evolution.reason === 'level') return rich('creature.detail.evolveAt', { lvl: evolution.lvl });
  const price = { icon: currencyIconHTML('dna', PRICE_ICON), cost: fmtInt(evolution.cost) };
  return rich(evolution.ok ? 'creature.detail.evolve' : 'creature.detail.evolveNeed', price);
}

/** `isEarly`: the price cannot be paid yet for another reason, so enough of it counts as saved up. */
function walletCellHTML(currency: 'coins' | 'dna', price?: number, isEarly = false): Markup {
  const facts = { label: t(`rewards.cur.${currency}`), n: fmtCurrency(S[currency]) };
  const cell = (state: string, spoken: string, rest: Content = '') =>
    html`<div class="cd2-wallet ${state}" data-currency=${currency} role="img" aria-label=${spoken}>
      ${currencyIconHTML(currency, 14)}<b>${facts.n}</b><span>${rest}</span>
    </div>`;
  // No price means that there is nothing left to buy, so the cell shows just the balance.
  if (price === undefined) return cell('', t('creature.wallet.have', facts));
  // One difference serves two readings. At a price of 300, a wallet of 120 gives 180 still needed,
  // and one of 500 gives 200 left over.
  const [saved, gap] = [fmtCurrency(price), fmtCurrency(Math.abs(S[currency] - price))];
  if (S[currency] < price)
    return cell(
      'short',
      t('creature.wallet.haveNeed', { ...facts, need: gap }),
      html`· ${rich('creature.wallet.need', { n: gap })}`,
    );
  // Reached only when the wallet covers the price: 80 DNA towards 50 reads as 80 / 50, without the
  // remainder that a purchase would leave.
  if (isEarly) return cell('saved', t('creature.wallet.haveSaved', { ...facts, saved }), `/ ${saved}`);
  return cell('', t('creature.wallet.haveLeft', { ...facts, left: gap }), `→ ${gap}`);
}
