// The auras: one on the stage around the player's own creature, all of them on the shelf.

import { mvNow } from '../../../base/platform/clock';
import { askSeasonTwo } from '../../../base/platform/season-two';
import { commit, displayName, leadCreature, S } from '../../../base/save';
import { artSrcFor, creatureArtSrc } from '../../../base/ui/art/creature-pictures';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { type Content, html, keyed, type Markup, ref } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { go, render } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import { sentenceGap } from '../../../game/core/lists';
import { setFields } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import {
  type AuraSection,
  type AuraSkin,
  type AuraState,
  auraSections,
  auraState,
  buySkin,
  SKINS,
} from '../../../game/meta/progression/auras';
import { burstOnStage } from './aura-previews';
import { refuseForGems } from './dialogs';
import { gemPriceHTML, missingGemsHTML, savingsBarHTML } from './prices';
import { shopV3On } from './tabs';

/**
 * Stands on the stage when there is no lead creature to show, or when the newer shop is off.
 */
const MODEL_WITHOUT_LEAD = 'emberveil';
/**
 * Longer than the 1100 ms of the burst on the canvas, so the stamp is still there when the burst
 * has ended.
 */
const STAMP_MS = 1500;
/**
 * `onSale` is left out on purpose: its wording needs the price, so `cardHTML` handles it before
 * looking here.
 */
const STATE_WORDS = {
  worn: 'shop.aura.stateEq',
  owned: 'shop.aura.stateOwned',
  pass: 'shop.aura.statePass',
  later: 'shop.aura.stateLater',
} as const;

/** These outlive a visit. */
let staged: AuraSkin | undefined;
let listScroll = 0;
/**
 * Each celebration makes a new object, and its identity matters: it keys the element, so that a
 * repeat is drawn afresh, and it tells an old timer that its stamp has been replaced.
 */
let stamp: { aura: AuraSkin; words: string } | undefined;

/**
 * The stage shows the aura last previewed, else the one worn, else the first in the list. Auras
 * are compared by reference from here on, so the sections have to hand out the same objects as
 * `SKINS` for the right card to appear pressed.
 */
export function aurasHTML(): Markup {
  const aura = staged ?? SKINS.find(({ id }) => id === S.skins.global) ?? SKINS[0];
  const sections = auraSections(S, mvNow(), askSeasonTwo('isActive'));
  return html`${stageHTML(aura)}
    <div class="shop-shelf aurashop-list" ${ref(restoreScroll)} @scroll=${noteScroll}>
      ${sections.map((section) => sectionHTML(section, aura))}
    </div>`;
}

/**
 * The data attributes are what the painter reads. It takes the picture from the first canvas it
 * finds, so the stage has to stay ahead of the cards in the document. It also appends two hex
 * digits of opacity to the colour, which therefore has to be a six-digit hex value.
 */
function stageHTML(aura: AuraSkin): Markup {
  const lead = shopV3On() ? leadCreature() : null;
  const art = lead ? creatureArtSrc(lead) : artSrcFor(MODEL_WITHOUT_LEAD);
  const state = auraState(S, aura, mvNow());
  // A season's name wins over the pass label; an aura with neither gets no pill.
  const tag = aura.season ? t(`shop.season.name.${aura.season}`) : aura.pass && t('shop.aura.zizadeduv');
  return html`<div class="panel shop-hero" style="--tc:${aura.colour};--rar:${rarityColour(aura)}">
    <span class="rare">${t(`shop.aura.rarity.${aura.rarity}`)}</span>${tag && html`<span class="pill shop-season">${tag}</span>`}
    <div class="shop-stage">
      <canvas data-aura-cv="stage" data-aura-id=${aura.id} data-aura-col=${aura.colour} data-aura-art=${art}></canvas>
      ${stamp?.aura === aura && keyed(stamp, html`<b class="clm-stamp" role="status">${stamp.words}</b>`)}
    </div>
    <div class="shop-words">
      <h2>${nameOf(aura)}</h2>
      <p class="sub">${t(`shop.skin.desc.${aura.id}`)}${sentenceGap()}${lead && t('shop.aura.on', { name: displayName(lead) })}</p>
    </div>
    ${state === 'onSale' && missingGemsHTML(aura.gems)}
    <div class="shop-buy">${actionHTML(aura, state)}</div>
  </div>`;
}

/** Buying, wearing and "worn" are one button, so that it keeps the focus. */
function actionHTML(aura: AuraSkin, state: AuraState): Content {
  // The two states that cannot be bought here return early, which leaves exactly the three that
  // `labels` has a key for.
  if (state === 'later')
    return html`<span class="pill">${icon('timer', 16)}${backText(aura, 'label')}</span>`;
  if (state === 'pass') {
    return html`<button type="button" class="btn wide" @click=${() => go('pass', { from: 'shop' })}>${t('season2.pass.name')}</button>`;
  }
  const labels = {
    worn: html`${icon('check', 18)}${t('shop.aura.equipped')}`,
    owned: t('season2.fx.equip'),
    onSale: gemPriceHTML(aura.gems, 20),
  };
  // When there is a savings bar, the button gives up its wide, highlighted look to it. It stays
  // clickable, and `buyAndWear` then explains the refusal.
  const savings = state === 'onSale' && savingsBarHTML('gems', aura.gems);
  return html`${savings}<button type="button" class="btn ${!savings && 'yes wide'}" data-skin=${aura.id}
    aria-disabled=${state === 'worn'} @click=${() => buyAndWear(aura)}>${labels[state]}</button>`;
}

/**
 * The note appears only for an open section; `allYear` has none to show.
 */
function sectionHTML({ title, open, auras }: AuraSection, onStage: AuraSkin): Markup {
  const [heading, note] = sectionWords(title);
  return html`<h3>${heading}${open && note && html`<small>${note}</small>`}</h3>
    <div class="shop-cards">${auras.map((aura) => cardHTML(aura, aura === onStage))}</div>`;
}

/**
 * Three titles have words of their own. Any other title is a season, and its name serves as part
 * of both text keys.
 */
function sectionWords(title: AuraSection['title']): [heading: string, note?: string] {
  if (title === 'allYear') return [t('shop.aura.allYear')];
  if (title === 'pass') return [t('season2.pass.name'), t('shop.aura.passNote')];
  if (title === 'comingBack') return [t('shop.aura.comingBack'), t('shop.aura.sameDates')];
  return [t(`shop.season.name.${title}`), t(`shop.season.label.${title}`)];
}

/**
 * Screen readers get one full sentence with name, rarity and state. The visible name and tag are
 * hidden from them, or they would be read twice.
 */
function cardHTML(aura: AuraSkin, isOnStage: boolean): Markup {
  const state = auraState(S, aura, mvNow());
  const label = t('shop.aura.cardAria', {
    name: nameOf(aura),
    rarity: t(`shop.aura.rarity.${aura.rarity}`),
    state: state === 'onSale' ? t('shop.aura.stateGems', { n: aura.gems }) : t(STATE_WORDS[state]),
  });
  // Only the stage changes; the save is not touched until the button there is pressed.
  const preview = () => {
    staged = aura;
    render();
  };
  return html`<button type="button" class="card aura-card ${state}" style="--tc:${aura.colour};--rar:${rarityColour(aura)}"
      aria-pressed=${isOnStage} @click=${preview}>
    <canvas data-aura-cv="card" data-aura-id=${aura.id}></canvas>
    <span class="sr-only">${label}</span>
    <span class="aura-name wraps" data-fit aria-hidden="true">${nameOf(aura)}</span><span class="shop-tag" aria-hidden="true">${tagHTML(aura, state)}</span>
  </button>`;
}

function tagHTML(aura: AuraSkin, state: AuraState): Content {
  if (state === 'onSale') return gemPriceHTML(aura.gems, 14);
  if (state === 'later') return backText(aura, 'start');
  if (state === 'pass') return html`${icon('ticket', 14)}${t('shop.tab.pass')}`;
  return t(state === 'worn' ? 'shop.aura.equipped' : 'shop.btn.owned');
}

/**
 * `buySkin` decides, not the state drawn on the button, which may be out of date by the time of
 * the click. Both 'bought' and 'equipped' count as success; every other answer becomes the reason
 * for the refusal. Reasons without a message here just lead to a redraw.
 */
function buyAndWear(aura: AuraSkin): void {
  const outcome = commit((save) => {
    const answer = buySkin(save, aura, mvNow());
    return answer === 'bought' || answer === 'equipped'
      ? { ok: true, answer }
      : { ok: false, reason: answer };
  });
  if (outcome.ok) celebrate(aura, outcome.answer === 'bought');
  else if (outcome.reason === 'tooFewGems') refuseForGems(aura.gems);
  else if (outcome.reason === 'later' && aura.season) {
    toast(t('shop.skin.backSeason', { name: nameOf(aura), season: t(`shop.season.label.${aura.season}`) }));
  }
  // Comes last, so that the drawing already finds the stage and the stamp that `celebrate` has
  // set.
  render();
}

function celebrate(aura: AuraSkin, wasBought: boolean): void {
  const shown = { aura, words: t(wasBought ? 'missions.claim.eyebrowAch' : 'shop.aura.equipped') };
  staged = aura;
  stamp = shown;
  // Clears only its own stamp. If a second aura is worn 1000 ms after the first, the first timer
  // fires at 1500, finds a newer stamp and leaves it; that one goes at 2500.
  setTimeout(() => {
    if (stamp === shown) stamp = undefined;
    render();
  }, STAMP_MS);
  burstOnStage();
  sfxPlay(wasBought ? 'ability_unlock' : 'shard');
  haptic(wasBought ? 'success' : 'light');
}

/**
 * An aura without a season gives no text, since the missing season itself is returned.
 */
function backText({ season }: AuraSkin, detail: 'label' | 'start'): Content {
  return season && t('shop.aura.back', { when: t(`shop.season.${detail}.${season}`) });
}

function nameOf({ id }: AuraSkin): string {
  return t(`shop.skin.name.${id}`);
}

/**
 * Only `legendary` has a shorter variable: it becomes `var(--legend)`, while `rare` becomes
 * `var(--rare)`.
 */
function rarityColour({ rarity }: AuraSkin): string {
  return `var(--${rarity === 'legendary' ? 'legend' : rarity})`;
}

/** The list is not laid out yet when the template hands it over. */
function restoreScroll(list?: Element): void {
  if (list) queueMicrotask(() => setFields(list, { scrollTop: listScroll }));
}

/**
 * The check narrows the event target, which the DOM types allow to be null or something other than
 * an element.
 */
function noteScroll({ target }: Event): void {
  if (target instanceof Element) listScroll = target.scrollTop;
}
