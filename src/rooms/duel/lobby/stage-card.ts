// The fighter on the lobby's stone: its picture, its name card and the plaque with its trophies.

import { assetUrl } from '../../../base/platform/assets';
import { creatureLabel, creatureTrophiesCount, creatureTrophiesOf, S, save } from '../../../base/save';
import {
  creatureArtHTML,
  equippedMasteryTitleHTML,
  rankIconHTML,
  trophyIconHTML,
} from '../../../base/ui/markup';
import { byId, findAll, isLaidOut } from '../../../base/ui/page';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { fmtInt, t } from '../../../game/core/texts';
import { rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import { atkStat, maxHp } from '../../../game/rules/combat';
import { SPECIES, TYPES } from '../../../game/rules/creatures';
import { badgeHTML, infoOf, plaqueHTML, shownMilestone } from '../../../game/rules/tiers';
import { type ChosenFighter, chosenFighter, selectedSpecies } from './roster';

/**
 * Draws the selected species on the lobby's stone and schedules the check for tier celebrations.
 * The species becomes a fighter through the roster, and a plain record of its looks and numbers
 * goes to the shell, which renders the stage into the slot. Prism, trainer name, trophies and
 * title are then added to elements found in that markup, so they have to come after the render.
 * The celebration waits on one shared timer and can repaint through the same function.
 */
const POWER = { perAttack: 3, perLevel: 8 };
const BADGE_SIZE = 30;
const TIER_FX_DELAY_MS = 700;
/**
 * One laid out element that matches is enough to hold a celebration back; hidden ones do not
 * count.
 */
const IN_THE_WAY = '.ar-modal, .sheet.on, .mv-layer, #overlay .modal, #rankUpScreen';

let tierFxTimer: ReturnType<typeof setTimeout> | undefined;

export function paintStageCard(species = selectedSpecies()): void {
  const slot = byId('stageSlot');
  if (!slot) return;
  const fighter = chosenFighter(species);
  const { type } = SPECIES[species];
  // With 100 health, 20 attack and level 5 this gives 100 + 60 + 40 = 200.
  const power = maxHp(fighter) + POWER.perAttack * atkStat(fighter) + POWER.perLevel * fighter.lvl;
  const stage = {
    artHTML: creatureArtHTML(fighter),
    pedestalKey: 'lobby',
    name: creatureLabel(fighter),
    typeKey: type,
    typeColor: TYPES[type].color,
    lvl: fighter.lvl,
    power: Math.round(power),
  };
  MV.HomeShell?.renderStage(stage, slot);
  slot.querySelector('.stage')?.classList.toggle('prism', Boolean(fighter.prism));
  // Goes in as a text node, so characters such as < in a player's name are shown and not parsed as
  // markup.
  slot.querySelector('#stageTrainerName')?.replaceChildren(S.name || t('home.topbar.trainer'));
  if (creatureTrophiesCount()) paintTrophies(slot, fighter);
  // Taken out before the new one goes in, so repeated paints leave a single title even if the
  // card's markup was kept.
  slot.querySelector('#stageTitle')?.remove();
  slot
    .querySelector('#pcName')
    ?.insertAdjacentHTML('afterend', `<span id="stageTitle">${equippedMasteryTitleHTML()}</span>`);
}

/** A creature that reached a new tier is celebrated once the player is home and nothing else is showing. */
export function scheduleTierFx(): void {
  const host = {
    S,
    save: () => attempt('save.tierFx', save),
    // Worked out when it is called and not when the timer is set, so it sees a sheet that opened
    // in the meantime.
    canShow: () => isLaidOut(byId('lobby')) && !findAll(IN_THE_WAY).some(isLaidOut),
    artHTML: (sp: string, stage: number) => creatureArtHTML({ sp, stage }),
    label: creatureLabel,
    repaint: () => paintStageCard(),
  };
  // Several paints within 700 ms leave one pending check, counted from the last of them.
  clearTimeout(tierFxTimer);
  tierFxTimer = setTimeout(() => attempt('lobby.tierFx', () => MV.tierFx?.whenHome(host)), TIER_FX_DELAY_MS);
}

function paintTrophies(slot: HTMLElement, fighter: ChosenFighter): void {
  const trophies = creatureTrophiesOf(fighter.uid ?? '');
  const count = `<span id="pcCreatureTro">${trophyIconHTML(16)} <b>${fmtInt(trophies)}</b></span>`;
  slot.querySelector('#pcMeta')?.insertAdjacentHTML('beforeend', count);
  paintTopChip(slot, fighter, trophies);
}

function paintTopChip(slot: HTMLElement, fighter: ChosenFighter, trophies: number): void {
  const chip = slot.querySelector('#stageTopChip');
  if (!chip) return;
  // Emptied before the flag is tested, so a badge from an earlier paint does not outlive the flag.
  chip.replaceChildren();
  if (!funFlags.on('homeTopChip')) return;
  const { badge, label } = stepOf(fighter, trophies);
  chip.innerHTML = badge + plaqueHTML(label, trophies, fighter.lvl, trophyIconHTML(16));
  const facts = { name: SPECIES[fighter.sp].name, rank: label, n: trophies, lvl: fighter.lvl };
  // Gives the chip one spoken sentence in place of a row of loose numbers.
  chip.setAttribute('aria-label', t('home.stage.chipAria', facts));
}

/**
 * Both ladders return the same pair of badge and label, so the chip is built alike whichever flag
 * is on. The tier is looked up with the save and the creature's uid besides its trophies; the rank
 * follows from the trophies alone.
 */
function stepOf({ uid = '' }: ChosenFighter, trophies: number): { badge: string; label: string } {
  if (funFlags.on('creatureTiers')) {
    const tier = infoOf(shownMilestone(S, uid, trophies));
    return { badge: badgeHTML(tier, BADGE_SIZE, assetUrl('')), label: tier.label };
  }
  const rank = rankOf(trophies);
  return { badge: rankIconHTML(rank, BADGE_SIZE), label: rankLabel(rank.name) };
}
