// The trainer who steps in when nobody is found: about as strong as the player, and cleverer the higher the rank.
import { pickOne, type Random } from '../../core/chance';
import { funFlags } from '../../core/flags';
import { clamp, clamp01 } from '../../core/numbers';
import { powerScore } from '../../rules/combat';
import { EVOLVE_LVL, MAXLVL, type SpeciesId } from '../../rules/creatures';
import { GRANDMASTER_RP } from './ladder';
import { type PickRecord, strongestTeam } from './picks';

/**
 * Makes up a computer-run rival from the player's ranked points and creatures. The points set its
 * rating and its skill, the player's roster shapes the levels and stages of its own, and the skill
 * then steers which species it bans. No state is kept between calls: chance comes in through
 * `random`, so the same source, input and flags give the same rival again.
 */
export const BOT_UID = 'bot';
export const GHOST_UID = 'ghost';

// biome-ignore format: a table
const BOT_NAMES = [
  'Rival Ace', 'Shadow Tactician', 'Iron Challenger', 'Storm Runner',
  'Crystal Sentinel', 'Ember Duelist', 'Frost Warden', 'Wild Contender',
];
const RP_SPREAD = 80;
const SKILL = { least: 0.08, upToRp: 100, fairRange: 0.92, mildRange: 0.84, curve: 0.85 };
const BAN = { leastWeight: 0.08, leastExponent: 0.05, perSkill: 6 };

export function botTrainer(rp: number, random: Random): { uid: string; name: string; rp: number } {
  const name = pickOne(random, BOT_NAMES) + (funFlags.on('rankedBotTag') ? ' (Bot)' : '');
  // The offset runs from -80 to 80, both included, and the result stops at 0.
  return { uid: BOT_UID, name, rp: Math.max(0, rp + Math.floor(random() * (2 * RP_SPREAD + 1)) - RP_SPREAD) };
}

export function botSkillForRp(rp: number): number {
  // 0 up to 100 RP and 1 from the Grandmaster floor of 1560. At 500 RP it is 400 / 1460, about
  // 0.274, which the curve and the fair range turn into a skill of about 0.386.
  const climbed = clamp01((rp - SKILL.upToRp) / (GRANDMASTER_RP - SKILL.upToRp));
  return (
    SKILL.least + (funFlags.on('rankedBotFair') ? SKILL.fairRange : SKILL.mildRange) * climbed ** SKILL.curve
  );
}

/** One creature more than the player has, from the front of `species`. */
export function buildBotRoster(players: readonly PickRecord[], species: readonly SpeciesId[]): PickRecord[] {
  const isFair = funFlags.on('rankedBotFair');
  const model = isFair ? strongestTeam(players) : players;
  // An empty model gives 0 / 0, which is NaN, and `|| 1` turns that into level 1.
  const level = Math.round(model.reduce((sum, { lvl }) => sum + lvl, 0) / model.length) || 1;
  const topStage = Math.max(0, ...model.map(({ stage }) => stage));
  const prisms = isFair ? model.filter(({ prism }) => prism).length : 0;
  return species.slice(0, players.length + 1).map((sp, place) => {
    // Levels go round one below, equal, one above: a mean of 7 gives 6, 7, 8, 6, 7.
    const lvl = clamp(level + (place % 3) - 1, 1, MAXLVL);
    const stage = Math.min(topStage, EVOLVE_LVL.filter((from) => lvl >= from).length - 1);
    return {
      uid: `bot-${sp}-${place}`,
      sp,
      lvl,
      stage,
      ...(prisms > 0 && place <= prisms && { prism: 1 as const }),
    };
  });
}

/** A weak bot bans almost at random, a strong one almost always one of the strongest. */
export function pickBotBan(roster: readonly PickRecord[], skill: number, random: Random): SpeciesId {
  const scores = roster.map(powerScore);
  const lowest = Math.min(...scores);
  // At least 1, so that equal scores do not divide by zero.
  const range = Math.max(1, Math.max(...scores) - lowest);
  const exponent = Math.max(BAN.leastExponent, BAN.perSkill * skill);
  // The added 0.08 keeps the weakest in the draw. At skill 1 the exponent is 6 and it weighs next
  // to nothing; at skill 0.08 the exponent is 0.48 and it weighs about 0.3 against 1.04 for the
  // strongest, if their scores lie at least 1 apart.
  const weights = scores.map((score) => ((score - lowest) / range + BAN.leastWeight) ** exponent);
  let rest = random() * weights.reduce((sum, weight) => sum + weight, 0);
  for (const [place, weight] of weights.entries()) {
    rest -= weight;
    if (rest <= 0) return roster[place].sp;
  }
  // Reached when rounding leaves a crumb of `rest` after the last weight.
  return roster[roster.length - 1].sp;
}
