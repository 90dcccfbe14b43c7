// The creatures for sale: one on show with its story and price, the others on a shelf beside it.
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { type Content, html, type Markup, repeat } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import {
  currencyIconHTML,
  emptyState,
  RARITY_LABEL,
  speciesArtHTML,
  typeIconHTML,
} from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import { rich } from '../../../base/ui/rich-text';
import { funFlags } from '../../../game/core/flags';
import { fmtInt, locale, t } from '../../../game/core/texts';
import { timeToNextDay } from '../../../game/meta/day-index';
import { ownsSpecies, shopCreatureLevel, shopCreatureOffers } from '../../../game/meta/progression/shop';
import { superInfoFor } from '../../../game/rules/attack-info';
import { SPECIES, type SpeciesId, TYPES } from '../../../game/rules/creatures';
import { creatureGemPrice } from '../../../game/rules/economy';
import { keepUp } from '../upkeep';
import { confirmUnlock } from './dialogs';
import { gemPriceHTML, missingGemsHTML, savingsBarHTML } from './prices';
import { shopV3On, switchTab } from './tabs';

/** The shop has words of its own for them; for the others their super speaks. */
const TOLD_SPECIES = [
  'mistviper',
  'emberveil',
  'briarblade',
  'leafmantis',
  'steamdrake',
  'boulderawk',
] as const;

/** So many cards fill the shelf only when they are large. */
const FEW = 6;

/** Outlives a visit. */
let previewed: SpeciesId | undefined;

/**
 * Draws one offer large and all of them, that one included, on the shelf. With nothing left to
 * offer, a closing panel takes the place of both.
 */
export function creaturesHTML(): Markup {
  const offers = shopCreatureOffers(S, mvNow(), locale());
  if (!offers.length) {
    const words = { title: t('shop.creatures.complete'), description: t('shop.creatures.completeSub') };
    return html`<div class="panel shop-complete">${emptyState({ icon: icon('crown', 84), ...words })}</div>`;
  }
  // The remembered species may have left the offers since the last visit; then the first offer is
  // shown. The lookup is what keeps a stale preview off the stage.
  const shown = offers.find((sp) => sp === previewed) ?? offers[0];
  // The cards are keyed by species, so each keeps its element when the offers change places. Six
  // offers still count as few, seven do not.
  return html`${heroHTML(shown)}
    <div class="shop-shelf ${offers.length <= FEW && 'few'}"><div class="shop-cards">${repeat(
      offers,
      (sp) => sp,
      (sp) => cardHTML(sp, sp === shown),
    )}</div></div>`;
}

/**
 * The amount of missing gems is left out for an owned species, as its price no longer matters.
 */
function heroHTML(sp: SpeciesId): Markup {
  const { name, type, rarity } = SPECIES[sp];
  return html`<div class="panel shop-hero rarity-${rarity}" style="--tc:${TYPES[type].color}">
    <span class="rare">${RARITY_LABEL[rarity]}</span>
    <div class="shop-stage">${speciesArtHTML(sp, 'a', { alt: '', isEager: true })}</div>
    <div class="shop-words">
      ${!shopV3On() && dailyLineHTML()}
      <h2>${typeIconHTML(type, 22)} ${name}</h2>
      <p class="sub">${descriptionOf(sp)}</p>
    </div>
    ${!ownsSpecies(S, sp) && missingGemsHTML(creatureGemPrice(sp))}
    <div class="shop-buy">${buyHTML(sp)}</div>
  </div>`;
}

/** In the older layout the offers change every day. */
function dailyLineHTML(): Markup {
  // The time left is worked out on drawing, from the game's clock, so it moves on only with the
  // next render.
  return html`<p class="kicker">${t('shop.creatures.daily')}</p>
    <p class="countdown">${t('shop.creatures.newIn', { time: timeToNextDay(mvNow()) })}</p>`;
}

/**
 * Ownership is checked before the price, or an owned creature could be offered again. After that
 * the balance decides: at a price of 300, exactly 300 gems give the unlock button, while 299 give
 * the savings bar and a way to the packs.
 */
function buyHTML(sp: SpeciesId): Content {
  const price = creatureGemPrice(sp);
  if (ownsSpecies(S, sp)) return html`<span class="pill">${icon('check', 16)}${t('shop.btn.owned')}</span>`;
  if (S.gems >= price) {
    const label = rich('shop.creatures.unlockGems', {
      icon: currencyIconHTML('gems', 20),
      price: fmtInt(price),
    });
    return html`<button type="button" class="btn yes wide" data-shop-unlock=${sp} data-spends @click=${() => unlock(sp)}>${label}</button>`;
  }
  return html`${currencyIconHTML('gems', 22)}${savingsBarHTML('gems', price)}
    <button type="button" class="btn small" @click=${() => switchTab('packs')}>${t('shop.creatures.getGems')}</button>`;
}

/**
 * A tap only changes which species is on show and redraws; buying starts from the large panel
 * alone.
 */
function cardHTML(sp: SpeciesId, isShown: boolean): Markup {
  const { name, type, rarity } = SPECIES[sp];
  const preview = () => {
    previewed = sp;
    render();
  };
  return html`<button type="button" class="card rarity-${rarity}" style="--tc:${TYPES[type].color}" aria-pressed=${isShown} @click=${preview}>
    <span class="shop-type">${typeIconHTML(type, 18)}</span><span class="sr-only">${RARITY_LABEL[rarity]}</span>
    ${speciesArtHTML(sp, 'a', { alt: '', isThumbnail: true })}<span class="card-name" data-fit="9">${name}</span>
    <span class="shop-tag">${ownsSpecies(S, sp) ? t('shop.btn.owned') : gemPriceHTML(creatureGemPrice(sp), 14)}</span>
  </button>`;
}

/**
 * With the flag on, a listed species gets its own text. Otherwise the name and words of its super
 * are used, or an empty string if it has none. `find` returns the entry from the list rather than
 * `sp`, which narrows the type to the species that have such a text key.
 */
function descriptionOf(sp: SpeciesId): string {
  const told = funFlags.on('superRedesign') && TOLD_SPECIES.find((known) => known === sp);
  if (told) return t(`shop.creature.desc.${told}`);
  const superMove = superInfoFor(sp);
  return superMove ? t('text.caption', { name: superMove.name, words: superMove.desc }) : '';
}

/**
 * Checks again on the click what the drawing had assumed, since a drawn button can outlive its
 * offer. Ownership comes first, so that an owned creature gets its own message and not the one for
 * a creature no longer sold. The gems are not checked here: `buyCreature` does that after the
 * player confirms.
 */
function unlock(sp: SpeciesId): void {
  // The offers may have turned while the shop stood open.
  keepUp();
  if (ownsSpecies(S, sp)) toast(t('shop.unlock.owned'));
  else if (shopCreatureOffers(S, mvNow()).includes(sp)) confirmUnlock(sp, shopCreatureLevel(S));
  else toast(t(shopV3On() ? 'shop.unlock.notSold' : 'shop.unlock.newToday'));
}
