// The bots that a player meets: how strong they are, and who they are. Every call draws a new line-up.
import { S } from '../../../base/save';
import { shuffled } from '../../../game/core/chance';
import { clamp, clamp01, lerp } from '../../../game/core/numbers';
import { botShaping } from '../../../game/meta/onboarding/shaping';
import { BOT_SKILL_MIX, FOE_NAMES } from '../../../game/meta/showdown-roster';
import { EVOLVE_LVL, MAXLVL, SPECIES_IDS } from '../../../game/rules/creatures';
import type { ShowdownMode } from '../../../game/rules/modes';
import { pick } from '../species-choice';
import type { OwnFighter } from '../types';

/**
 * Bots made here show the stage they fight with: `dispStage` is set from `stage`.
 */
export interface ShowdownBot extends OwnFighter {
  stage: number;
  isBot: true;
  name: string;
  skill: number;
}

interface TeamRoster {
  difficulty: number;
  allies: ShowdownBot[];
  rivals: ShowdownBot[];
}

/**
 * All that a line-up needs of the player's own creature: the level to measure against, and the
 * species to keep rare.
 */
type Lead = Pick<OwnFighter, 'sp' | 'lvl'>;
type Strength = Pick<ShowdownBot, 'lvl' | 'stage' | 'skill'>;

/**
 * The points must rise in trophies, because `difficultyAt` takes the first one that is not below
 * the player's count. Outside the two ends the curve is flat.
 */
const BOT_DIFF_CURVE: readonly (readonly [trophies: number, difficulty: number])[] = [
  [300, 0.02],
  [1000, 0.05],
  [3000, 0.1],
  [6000, 0.15],
  [10_000, 0.2],
  [15_000, 0.3],
  [20_000, 0.5],
  [25_000, 0.98],
];
/** Levels and games each add a little, and all of it once there are this many. */
const EXPERIENCE = { bonus: 0.02, levels: 12, games: 60 };
const VETERAN_TROPHIES = 1000;
/**
 * The nine of a free-for-all are the bots alone; the player comes on top.
 */
const SEATS = { freeForAll: 9, allies: 2, rivals: 3, santa: 4 };
/**
 * Shares of the lead's level. In a free-for-all they run from half of it at power 0 to 1.05 of it
 * at power 1, in a team from 0.7 to 1.1.
 */
const LEVEL_SHARE = { freeForAll: { base: 0.5, perPower: 0.55 }, team: { base: 0.7, perPower: 0.4 } };
/**
 * Indexed by stage. The power must be above the entry, not equal to it.
 */
const POWER_FOR_STAGE = [0, 0.3, 0.55];
const VETERAN_EXTRA = { heist: 0.06, bushwar: 0.08, santa: 0.06 };
const LEAST_SKILL = 0.01;

/** From 0 to 1: the base of every line-up. */
export function botDifficulty(): number {
  const { bonus, levels, games } = EXPERIENCE;
  // Runs from 0 to 2, as levels and games count separately. With a bonus of 0.02 that is 0.04 at
  // most, which can push the top of the curve (0.98) past 1 and makes the clamp necessary.
  const experience = Math.min(1, (S.lvl - 1) / levels) + Math.min(1, (S.wins + S.losses) / games);
  return clamp01(difficultyAt(S.trophies) + bonus * experience);
}

/**
 * The mode sets the stakes, then the shaping of a new player's first matches limits them. A limit
 * that is not given has no effect.
 */
export function buildShowdownBots(mode: ShowdownMode, lead: Lead): ShowdownBot[] {
  const stakes = stakesOf(mode, botDifficulty());
  const { maxPower = 1, maxSkill = 1, minSkill = 0 } = botShaping(S);
  const power = Math.min(stakes.power, maxPower);
  const skill = Math.max(Math.min(stakes.skill, maxSkill), minSkill);
  return seatBots(SEATS.freeForAll, lead, (seat) => {
    const lvl = levelFor(lead, LEVEL_SHARE.freeForAll, power, stakes.levels + jitter());
    // The mix spreads the skill over the seats. The lower bound keeps a weak bot from dropping to
    // nothing, and the upper one comes last, so `maxSkill` holds even for a seat whose mix is
    // above 1.
    const mixed = Math.max(LEAST_SKILL, skill * BOT_SKILL_MIX[seat % BOT_SKILL_MIX.length]);
    return { lvl, stage: stageFor(lvl, power), skill: Math.min(maxSkill, mixed) };
  });
}

export function heistRoster(lead: Lead): TeamRoster {
  return teamRoster(lead, VETERAN_EXTRA.heist);
}

export function bushWarRoster(lead: Lead): TeamRoster {
  return teamRoster(lead, VETERAN_EXTRA.bushwar);
}

/**
 * Nobody has a head start among the bots: one level without jitter, stage 0 and the same skill.
 * Veterans get no extra here.
 */
export function mutationRoster(lead: Lead): { difficulty: number; bots: ShowdownBot[] } {
  const difficulty = botDifficulty();
  const lvl = levelFor(lead, LEVEL_SHARE.freeForAll, difficulty, 0);
  return { difficulty, bots: seatBots(SEATS.freeForAll, lead, () => ({ lvl, stage: 0, skill: difficulty })) };
}

export function santaRoster(lead: Lead): { difficulty: number; bots: ShowdownBot[] } {
  return eventBots(SEATS.santa, lead, VETERAN_EXTRA.santa);
}

function teamRoster(lead: Lead, veteranExtra: number): TeamRoster {
  // Both sides come from one draw, so that no name is dealt twice and the limits on species span
  // allies and rivals together.
  const { difficulty, bots } = eventBots(SEATS.allies + SEATS.rivals, lead, veteranExtra);
  return { difficulty, allies: bots.slice(0, SEATS.allies), rivals: bots.slice(SEATS.allies) };
}

function eventBots(
  count: number,
  lead: Lead,
  veteranExtra: number,
): { difficulty: number; bots: ShowdownBot[] } {
  // The extra sets in at exactly 1000 trophies, as a step: for a heist 0.05 becomes 0.11.
  const difficulty = Math.min(1, botDifficulty() + (S.trophies >= VETERAN_TROPHIES ? veteranExtra : 0));
  const bots = seatBots(count, lead, () => {
    const lvl = levelFor(lead, LEVEL_SHARE.team, difficulty, jitter());
    return { lvl, stage: stageFor(lvl, difficulty), skill: difficulty };
  });
  return { difficulty, bots };
}

function difficultyAt(trophies: number): number {
  const next = BOT_DIFF_CURVE.findIndex(([at]) => at >= trophies);
  // `next` is 0 up to the first point and -1 beyond the last one; both cases take the value of
  // their end. Past this line there is a point on either side.
  if (next <= 0) return BOT_DIFF_CURVE[next === 0 ? 0 : BOT_DIFF_CURVE.length - 1][1];
  // Only the first two points of the slice are used. For 650 trophies they are 300 and 1000, and
  // halfway between 0.02 and 0.05 lies 0.035.
  const [[fromTrophies, from], [toTrophies, to]] = BOT_DIFF_CURVE.slice(next - 1);
  return lerp(from, to, (trophies - fromTrophies) / (toTrophies - fromTrophies));
}

/** Elite bots are bigger, not cleverer; trophy bots are a little of both. */
function stakesOf(mode: ShowdownMode, difficulty: number): { power: number; skill: number; levels: number } {
  const isVeteran = S.trophies >= VETERAN_TROPHIES;
  if (mode === 'elite') {
    // Below the veteran border the power stops at 0.65, from there on it starts at 0.9. Around
    // 1000 trophies it thus jumps from about 0.37 to 0.9, while the skill stays at 0.05.
    const power = isVeteran ? clamp(difficulty + 0.65, 0.9, 1) : Math.min(0.65, difficulty + 0.32);
    return { power, skill: difficulty, levels: 6 };
  }
  if (mode === 'ranked') {
    const power = isVeteran ? clamp(difficulty + 0.4, 0.55, 0.9) : Math.min(0.55, difficulty + 0.2);
    const skill = isVeteran ? clamp(difficulty + 0.1, 0.15, 0.82) : Math.min(0.15, difficulty + 0.07);
    return { power, skill, levels: 3 };
  }
  return { power: difficulty, skill: difficulty, levels: 0 };
}

/**
 * `count` must not exceed the number of names, or fewer bots are seated. The species are picked
 * one by one, since a pick depends on what `taken` already holds.
 */
function seatBots(count: number, lead: Lead, strengthOf: (seat: number) => Strength): ShowdownBot[] {
  const taken: string[] = [];
  return shuffled(Math.random, FOE_NAMES)
    .slice(0, count)
    .map((name, seat) => {
      const sp = pick(SPECIES_IDS, Math.random, { taken, own: lead.sp });
      const strength = strengthOf(seat);
      taken.push(sp);
      return { sp, ...strength, dispStage: strength.stage, isBot: true, name };
    });
}

function levelFor(
  lead: Lead,
  share: { base: number; perPower: number },
  power: number,
  offset: number,
): number {
  // The offset is added after rounding and the clamp comes last: a lead of 11 with power 0.9 gives
  // 11, plus 6 for elite, and ends at MAXLVL.
  return clamp(Math.round(lead.lvl * (share.base + share.perPower * power)) + offset, 1, MAXLVL);
}

function stageFor(lvl: number, power: number): number {
  // The higher stage is tried first. Level and power must both suffice; a bot with a high level
  // but little power stays at stage 0.
  return [2, 1].find((stage) => lvl >= EVOLVE_LVL[stage] && power > POWER_FOR_STAGE[stage]) ?? 0;
}

/**
 * -1, 0 or 1, equally likely.
 */
function jitter(): number {
  return Math.floor(Math.random() * 3) - 1;
}
