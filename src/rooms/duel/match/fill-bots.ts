// The bots that take seats nobody asked anyone for. They are about as strong as the fighter the player has chosen.

import { chosenFighter } from '../../../base/save/duel-roster';
import { EVOLVE_LVL, SPECIES_IDS, type SpeciesId } from '../../../game/rules/creatures';
import { active, pick, seeded } from '../species-choice';
import type { ShowdownBot } from './line-ups';

/** A seat's species comes from this number, so the same seats always hold the same creatures. */
const SEAT_NUMBER = { first: 3, step: 7 };
const LEVEL_OFFSETS = [-1, 0, 1];
/** The chance of each stage, added up. */
const STAGE_ODDS = [0.45, 0.85, 1];
const SKILL = {
  young: { base: 0.04, perLevel: 0.016, upTo: 10 },
  grown: { base: 0.2, perLevel: 0.02, most: 0.85 },
  mix: [1, 0.8, 1.2, 0.9, 1.1],
  most: 0.9,
};

export function makeFillBots(count: number): ShowdownBot[] {
  const reference = chosenFighter();
  const taken: string[] = [];
  return Array.from({ length: count }, (_, seat) => {
    const sp = speciesFor(seat, taken, reference.sp);
    const lvl = Math.max(1, reference.lvl + LEVEL_OFFSETS[seat % LEVEL_OFFSETS.length]);
    const stage = Math.min(reference.stage, drawStage(lvl));
    const skill = Math.min(SKILL.most, baseSkill(reference.lvl) * SKILL.mix[seat % SKILL.mix.length]);
    taken.push(sp);
    return { sp, lvl, stage, dispStage: stage, isBot: true, name: `Bot ${seat + 1}`, skill };
  });
}

function speciesFor(seat: number, taken: readonly string[], own: SpeciesId): SpeciesId {
  const number = SEAT_NUMBER.first + SEAT_NUMBER.step * seat;
  return active()
    ? pick(SPECIES_IDS, seeded(number), { taken, own })
    : SPECIES_IDS[number % SPECIES_IDS.length];
}

function drawStage(lvl: number): number {
  const draw = Math.random();
  const drawn = STAGE_ODDS.findIndex((odds) => draw < odds);
  return Math.min(drawn, [2, 1].find((stage) => lvl >= EVOLVE_LVL[stage]) ?? 0);
}

function baseSkill(lvl: number): number {
  const { young, grown } = SKILL;
  if (lvl <= young.upTo) return young.base + young.perLevel * lvl;
  return Math.min(grown.most, grown.base + grown.perLevel * (lvl - young.upTo));
}
