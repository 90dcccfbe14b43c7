// Somebody's creature with its numbers, to look at only.
import './creature-profile.css';
import { funFlags } from '../../../game/core/flags';
import { sentenceGap } from '../../../game/core/lists';
import { clamp01 } from '../../../game/core/numbers';
import { fmtInt, t } from '../../../game/core/texts';
import { formName } from '../../../game/meta/collection/roster';
import type { ShownCreature } from '../../../game/meta/social/trainer';
import {
  abilityCount,
  atkStat,
  attackProfile,
  FULL_BARS,
  fullAbs,
  maxHp,
  powerScore,
} from '../../../game/rules/combat';
import { type AbilityEntry, SPECIES, TYPES } from '../../../game/rules/creatures';
import { artStageFor } from '../art/creature-pictures';
import { habitatArt } from '../art/habitat';
import { prismaticArtHTML } from '../art/prismatic';
import { type Content, html, type Markup } from '../html';
import { icon } from '../icons';
import { creatureArtHTML, typeIconHTML } from '../markup';
import { type Layer, openDialog, Z } from '../overlays';

/**
 * Without an owner the title speaks of the player's own creature. The caller gets the layer that
 * the dialog opened.
 */
export function showCreatureProfile(creature: ShownCreature, { owner }: { owner?: string } = {}): Layer {
  const title = owner ? t('duel.profile.owner', { name: owner }) : t('duel.profile.yours');
  return openDialog({ id: 'profileModal', title, level: Z.sheet, content: () => profileHTML(creature) });
}

function profileHTML(creature: ShownCreature): Markup {
  const { sp, stage, lvl, prism } = creature;
  const { type } = SPECIES[sp];
  // Both pictures have an empty `alt`, since the heading beside them already names the creature.
  // The art stage is worked out from the creature for the prismatic picture, while the ordinary
  // one takes the whole creature.
  const art = prism
    ? prismaticArtHTML(sp, artStageFor(creature), { alt: '' })
    : creatureArtHTML(creature, { alt: '', isEager: true });
  // Sets the colour of the creature's type as a variable for everything inside.
  return html`<div class="creature-profile" style="--tc:${TYPES[type].color}">
    <div class="creature-profile-art"><img class="creature-profile-land" src=${habitatArt(type)} alt="">${art}</div>
    <div class="list">
      <h3 class="title">${formName(creature)} ${Array.from({ length: stage }, () => icon('star', 18))}</h3>
      <p class="row-x">
        <span class="tchip">${typeIconHTML(type, 16)}${TYPES[type].name}</span>
        <span class="pill">${t('duel.profile.level', { n: lvl })}</span>
        <span class="pill">${icon('barbell', 16)}${fmtInt(Math.round(powerScore(creature)))}</span>
      </p>
      ${statHTML(t('duel.profile.hp'), maxHp(creature), FULL_BARS.hp, 'yes')}
      ${statHTML(t('duel.profile.atk'), atkStat(creature), FULL_BARS.atk, 'fire')}
      ${funFlags.on('specials') && abilitiesHTML(creature)}
    </div>
  </div>`;
}

/**
 * The bar stops at full while the number does not: 1500 against a full value of 1200 draws a whole
 * bar and still reads 1500. `colour` is the name of a style variable, without its dashes.
 */
function statHTML(label: string, value: number, full: number, colour: string): Markup {
  return html`<p class="creature-profile-stat">
    <b>${label}</b><span class="bar" style="--v:${clamp01(value / full)};--c:var(--${colour})"><i></i></span><b>${fmtInt(value)}</b>
  </p>`;
}

function abilitiesHTML(creature: ShownCreature): Content {
  const all = fullAbs(creature);
  // The special is found by name among the abilities. If the name is not there the second entry
  // stands in, so the list must then hold at least two.
  const special = all.find(({ name }) => name === attackProfile(creature).specialName) ?? all[1];
  // An empty description counts as missing too and gets the general text.
  const what = special.desc || t('duel.profile.specialdefault');
  const how = what + sentenceGap() + t('duel.profile.specialhow');
  // Abilities not yet gained are listed as well, marked as locked. This relies on the order of the
  // list: with a count of 2, the entries from index 2 on are locked.
  const rows = all.map((ability, index) =>
    abilityHTML(ability, ability.desc, index >= abilityCount(creature)),
  );
  // The special appears twice, first with the explanation of how it works and then in its place
  // among the rows, with its plain description.
  return html`<h4 class="kicker">${t('duel.profile.special')}</h4>${abilityHTML(special, how)}
    <h4 class="kicker">${t('duel.profile.abilities')}</h4>${rows}`;
}

/**
 * The text is passed separately from the ability, because the special shows a longer one. A power
 * of 0 leaves the number out.
 */
function abilityHTML({ type, name, power }: AbilityEntry, text: string, isLocked = false): Markup {
  return html`<div class="well row-x">${typeIconHTML(type, 24)}
    <p class="grow"><b>${name} ${isLocked && t('duel.profile.locked')}</b><br><small>${text}</small></p>
    ${power > 0 && html`<b>${power}</b>`}
  </div>`;
}
