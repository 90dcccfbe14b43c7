// Who the creature is: its name, level and power, its rarity and its story.

import { assetUrl } from '../../../base/platform/assets';
import { type CreatureRecord, creatureNick, displayName, S } from '../../../base/save';
import { prismHexHTML } from '../../../base/ui/art/prismatic';
import { counted } from '../../../base/ui/feel';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import {
  backButton,
  iconImageHTML,
  RARITY_LABEL,
  trophyTrailHTML,
  typeIconHTML,
} from '../../../base/ui/markup';
import { go } from '../../../base/ui/navigation';
import { rich } from '../../../base/ui/rich-text';
import { times } from '../../../game/core/numbers';
import { locale, t } from '../../../game/core/texts';
import { nurseryUIDs } from '../../../game/meta/collection/busy';
import { nicknamesOn } from '../../../game/meta/collection/names';
import { superInfoFor } from '../../../game/rules/attack-info';
import { MAXLVL, SPECIES, type SpeciesId, TYPES } from '../../../game/rules/creatures';
import { BAL } from '../../../game/rules/prism';
import { echoOf } from '../common/looks';
import { COUNT_MS, growthParts, shownFigures } from '../training/figures';
import { openNicknameSheet } from './nickname';

/**
 * Turns a creature record into two blocks of markup: a header with the back button, names and live
 * figures, and a panel with rarity, type, lore and trophies. Nothing is kept here; the functions
 * read the record, the rule tables and the save when they are called. The pills are handed to
 * growthParts as a callback and take level and power from shownFigures, so they follow what the
 * training code shows and not the bare record. The row of stars also serves the showcase.
 */
export function headerHTML(creature: CreatureRecord): Markup {
  const nickname = creatureNick(creature);
  const pencil = html`<button type="button" class="cd2-pencil" aria-label=${t('creature.nick.title')}
    @click=${() => openNicknameSheet(creature)}>${icon('pencil', 20)}</button>`;
  return html`<header class="cd2-head">
    ${backButton()}
    <div class="cd2-nameplate">
      <h1 data-fit="9">${displayName(creature)}</h1>
      ${nickname && html`<p data-fit="11">${t('creature.nick.quoted', { name: nickname })}</p>`}
    </div>
    ${nicknamesOn() && pencil}
    ${growthParts.part(() => pillsHTML(creature))}
  </header>`;
}

/**
 * Stages count from zero but forms from one: stage 0 draws no star and is announced as form 1,
 * stage 2 draws two stars and is announced as form 3. The label sits on the wrapper, which reads
 * as a single image.
 */
export function starsHTML(stage: number): Markup {
  return html`<span class="cd2-stars" role="img" aria-label=${t('creature.card.form', { n: stage + 1 })}>${times(stage, () => iconImageHTML('ui/star', 16))}</span>`;
}

/**
 * For a prismatic creature the hexagon replaces the rarity badge and the prismatic title replaces
 * the rarity name, so the small line has to carry rarity and type together. For the others the
 * title already names the rarity, and the small line gives just the type.
 */
export function rarityPanelHTML({ uid, sp, prism, stage }: CreatureRecord): Markup {
  const { rarity, type, lore } = SPECIES[sp];
  const facts = { rarity: RARITY_LABEL[rarity], type: TYPES[type].name };
  const badge = html`<img class="ico" style="--i:32" src=${assetUrl(`assets/ui/detail/badge-rarity-${rarity}.webp`)} alt="">`;
  return html`<section class="panel glass cd2-panel cd2-rarity r-${rarity}">
    <div class="row-x">
      ${prism ? prismHexHTML(32) : badge}
      <div class="grow">
        <h2>${prism ? t('creature.rarity.prismCaps') : facts.rarity.toLocaleUpperCase(locale())} ${stage > 0 && starsHTML(stage)}</h2>
        <small>${prism ? t('creature.detail.rarityType', facts) : t('creature.detail.typeLabel', facts)}</small>
      </div>
      ${typeIconHTML(type, 28)}
    </div>
    ${Boolean(prism) && echoHTML(sp)}
    ${lore && html`<p>${lore}</p>`}
    ${trophyTrailHTML(uid)}
  </section>`;
}

function pillsHTML(creature: CreatureRecord): Markup {
  const { lvl, power } = shownFigures(creature);
  const nursery = html`<button type="button" class="pill cd2-nursery" title=${t('creature.detail.nurseryTitle')}
    @click=${() => go('nursery')}>${icon('warning', 14)}${t('creature.detail.inNursery')}</button>`;
  return html`<div class="cd2-pills">
    <span class="pill cd2-level">${t(lvl >= MAXLVL ? 'creature.detail.levelPillMax' : 'creature.detail.levelPill', { lvl })}</span>
    <span class="pill cd2-power">${counted(power, (pwr) => t('creature.detail.pwrPill', { pwr }), COUNT_MS.stat)}</span>
    ${nurseryUIDs(S).has(creature.uid) && nursery}
  </div>`;
}

/** A description that begins with a small letter reads on from the super's name; the others stand alone. */
function echoHTML(sp: SpeciesId): Markup {
  const { name, description } = echoOf(sp);
  // The u flag makes \p{Ll} match small letters of any alphabet, accented ones too. Scripts
  // without letter case don't match, so their descriptions stand alone. If the species has no
  // super name, a general phrase takes its place; the closing space joins it to the description.
  const subject = /^\p{Ll}/u.test(description)
    ? `${superInfoFor(sp)?.name || t('creature.prism.itsSuper')} `
    : '';
  // Turns a multiplier into the gain in per cent: a factor of 1.15 gives 15. Rounding is needed
  // because 1.15 - 1 comes out slightly below 0.15 in floating point.
  const percent = (factor: number) => Math.round((factor - 1) * 100);
  const bonus = t('creature.prism.bonus', { hp: percent(BAL.HP_MULT), atk: percent(BAL.ATK_MULT) });
  return html`<p class="cd2-echo">${rich('text.caption', { name: html`<b>${name}</b>`, words: subject + description + bonus })}</p>`;
}
