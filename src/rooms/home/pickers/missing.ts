// The sheet of what the collection still lacks. From trainer level 6 on, each level reveals one more species.
import './missing.css';
import { dexHint, dexNo, dexSeenBits, S, TOTAL_DEX_FORMS, totalDexFound } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { currencyIconHTML, speciesArtHTML } from '../../../base/ui/markup';
import { openDialog, toast } from '../../../base/ui/overlays';
import { rich } from '../../../base/ui/rich-text';
import { MV } from '../../../game/core/registry';
import { fmtInt, t, tables } from '../../../game/core/texts';
import {
  EVOLVE_LVL,
  SPECIES,
  SPECIES_IDS,
  type SpeciesId,
  STAGE_KEY,
  typeColour,
} from '../../../game/rules/creatures';
import { creatureGemPrice, levelGateTrophies, oneRoadOn } from '../../../game/rules/economy';

/**
 * Shows which species and forms the player has not found, and sells the revealed species for gems.
 * sheetHTML sorts all species once, then splits them by their seen bits: those with none go to the
 * species section, the others give a tile for each missing form. The trainer level sets how many
 * unseen species appear with name and price, counted from the front of the sorted list. A tap on a
 * price goes through offerUnlock to the confirmation.
 */
const RARITY_ORDER = ['common', 'rare', 'epic', 'legend'];
const FIRST_REVEAL_LEVEL = 6;
const UNLOCKED_LEVEL = 1;

export function openMissingCreatures(): void {
  if (totalDexFound() >= TOTAL_DEX_FORMS) toast(t('road.missing.complete', { n: TOTAL_DEX_FORMS }));
  else openDialog({ title: t('road.missing.title'), className: 'mc', content: sheetHTML });
}

function sheetHTML(): Markup {
  // Sorted before the split, because a species' place among the unseen decides whether it is
  // revealed.
  const sorted = SPECIES_IDS.toSorted(byRarityThenName);
  const unseen = sorted.filter((sp) => !dexSeenBits(sp));
  const forms = sorted.filter(dexSeenBits).flatMap(missingFormTiles);
  // Level 6 gives 1 and level 8 gives 3. Level 3 would give -2, which is raised to 0.
  const revealed = Math.max(0, S.lvl - FIRST_REVEAL_LEVEL + 1);
  // The index counts unseen species only, so finding a revealed one moves the rest up and reveals
  // the next.
  const species = unseen.map((sp, index) => (index < revealed ? revealedTile(sp) : hiddenTile(sp, index)));
  return html`${headHTML(revealed, unseen.length)}
    <div class="mc-body" tabindex="0">
      ${sectionHTML(t('road.missing.species'), species)}${sectionHTML(t('road.missing.evolutions'), forms)}
    </div>`;
}

function offerUnlock(sp: SpeciesId): void {
  // The price button is only marked aria-disabled and still takes clicks, so the gems are checked
  // here. Having exactly the price is enough.
  const price = creatureGemPrice(sp);
  if (S.gems < price) toast(t('shop.unlock.needGems', { gems: fmtInt(price) }));
  else MV.progression.confirmUnlock(sp, UNLOCKED_LEVEL);
}

/** By the English names in every language, so that the next species revealed is the same for all players. */
function byRarityThenName(one: SpeciesId, other: SpeciesId): number {
  // A lower place in RARITY_ORDER sorts first: rare against epic is 1 - 2 = -1. Equal rarities
  // give 0, which lets the names decide.
  const rarer = RARITY_ORDER.indexOf(SPECIES[one].rarity) - RARITY_ORDER.indexOf(SPECIES[other].rarity);
  return rarer || englishName(one).localeCompare(englishName(other), 'en');
}

function englishName(sp: SpeciesId): string {
  return tables.en[`species.name.${sp}`];
}

function headHTML(revealed: number, unseen: number): Markup {
  // One pair of numbers feeds the spoken label, the line and the bar; 45 of 60 forms fill it to
  // 75%.
  const found = { n: totalDexFound(), total: TOTAL_DEX_FORMS };
  const label = t('road.missing.progAria', found);
  const line = rich('road.missing.sub', { ...found, icon: currencyIconHTML('gems', 12) });
  // The next level that reveals something: at level 3 that is 6, at level 6 it is 7. The note
  // using it is left out once no unseen species is hidden.
  const nextReveal = Math.max(S.lvl + 1, FIRST_REVEAL_LEVEL);
  const note = t('road.missing.note', { gate: gateText(nextReveal), n: revealed, total: unseen });
  return html`<div class="bar" role="img" aria-label="${label}"><i style="width:${Math.round((found.n / found.total) * 100)}%"></i></div>
    <p class="sub"><b>${line}</b></p>${revealed < unseen && html`<p class="sub">${note}</p>`}`;
}

/**
 * Words the same gate as a trophy count or as a trainer level, depending on oneRoadOn.
 */
function gateText(level: number): string {
  return oneRoadOn()
    ? t('world.card.trophiesTitle', { n: fmtInt(levelGateTrophies(level)) })
    : t('nursery.picker.level', { lvl: level });
}

function sectionHTML(title: string, tiles: Markup[]): Content {
  // An empty section loses its heading too.
  return tiles.length ? html`<h3>${title}</h3><div class="mc-grid">${tiles}</div>` : '';
}

function revealedTile(sp: SpeciesId): Markup {
  const { name, rarity } = SPECIES[sp];
  const price = creatureGemPrice(sp);
  const unlock = html`<button type="button" class="btn small yes" aria-disabled=${S.gems < price} @click=${() => offerUnlock(sp)}>
    ${currencyIconHTML('gems', 16)}${fmtInt(price)}</button>`;
  const words = html`<span class="rare r-${rarity}">${t(`creature.rarity.${rarity}`)}</span>
    <small>${dexNo(sp)}</small><b>${name}</b>${unlock}`;
  return tileHTML(sp, 0, 'mc-revealed', words);
}

function hiddenTile(sp: SpeciesId, position: number): Markup {
  // The reverse of the count in sheetHTML, so the two must change together: position 2 names level
  // 8, where three species are revealed.
  const gate = t('road.missing.revealAt', { gate: gateText(position + FIRST_REVEAL_LEVEL) });
  return tileHTML(
    sp,
    0,
    'mc-hidden',
    html`<small>${dexNo(sp)}</small><b>${dexHint(sp)}</b><small>${gate}</small>`,
  );
}

function missingFormTiles(sp: SpeciesId): Markup[] {
  // Each stage has one bit. Seen bits of 5, binary 101, leave only stage 1 missing.
  const stages = [0, 1, 2].filter((stage) => !(dexSeenBits(sp) & (1 << stage)));
  return stages.map((stage) => {
    // Stage 0 is not reached by evolving, so its tile names no level.
    const evolves = stage
      ? html`<small>${t('road.missing.evolveTo', { lvl: EVOLVE_LVL[stage] })}</small>`
      : '';
    const words = html`<b>${SPECIES[sp].name}</b><small>${t('creature.card.form', { n: stage + 1 })}</small>${evolves}`;
    return tileHTML(sp, stage, 'mc-hidden', words);
  });
}

function tileHTML(sp: SpeciesId, stage: number, className: string, words: Content): Markup {
  return html`<div class="mc-tile well ${className}" style="--tc:${typeColour(sp)}">
    <span class="mc-art">${speciesArtHTML(sp, STAGE_KEY[stage], { className: '', alt: '', isThumbnail: true })}</span>${words}
  </div>`;
}
