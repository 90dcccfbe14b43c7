// What makes one bot unlike another: personality, style, and the curves of its skill (0..1).
import { own } from '../../core/own';
import type { BotPersonality, BotStyle, Fighter } from '../types';

interface Personality {
  /** Positive keeps further away. */
  wantBias: number;
  retreatHpFrac: number;
  /** Factors on how often it changes sides, how hard it presses a foe without ammo, and how readily it dashes. */
  chaos: number;
  pushAmmoBias: number;
  dashAggro: number;
}

type Curve = readonly (readonly [skill: number, value: number])[];

/** A new bot draws one of these, in this order. */
export const PERSONALITIES: Readonly<Record<BotPersonality, Personality>> = {
  aggressive: { wantBias: -60, retreatHpFrac: 0.12, chaos: 0.9, pushAmmoBias: 1.3, dashAggro: 1.3 },
  tactical: { wantBias: 0, retreatHpFrac: 0.22, chaos: 1, pushAmmoBias: 1, dashAggro: 1 },
  cautious: { wantBias: 70, retreatHpFrac: 0.34, chaos: 0.8, pushAmmoBias: 0.7, dashAggro: 0.7 },
  chaotic: { wantBias: 0, retreatHpFrac: 0.2, chaos: 1.7, pushAmmoBias: 1, dashAggro: 1.1 },
  sniper: { wantBias: 95, retreatHpFrac: 0.26, chaos: 0.9, pushAmmoBias: 0.9, dashAggro: 0.8 },
  brawler: { wantBias: -90, retreatHpFrac: 0.16, chaos: 1, pushAmmoBias: 1.2, dashAggro: 1.3 },
};

export const BOT_STYLES: readonly BotStyle[] = ['hunter', 'keeper', 'trickster', 'bruiser'];
export const DEFAULT_SKILL = { bot: 0.2, human: 0.55 };

/** The share of its reach that a bot keeps from its target, at skill 0 and at skill 1. */
const PREFERRED_SHARE = {
  sniper: [0.95, 0.55],
  skirmisher: [0.85, 0.7],
  standard: [0.75, 0.75],
  brawler: [0.75, 0.75],
  sprayer: [0.9, 0.75],
  artillery: [0.8, 0.75],
  controller: [0.8, 0.75],
};

/** By species or shot shape: a weak bot fires a narrow shot only while its aim swings no further out than this. */
const NARROW_SHOTS = {
  thunder: 0.6,
  blade: 0.7,
  bolt: 0.75,
  surge: 0.8,
  lunge: 0.85,
  stalk: 0.75,
  howl: 0.85,
  frostclaw: 0.95,
  frostbear: 0.9,
};

// biome-ignore format: points of a curve
const WOBBLE: Curve = [[0, 0.8], [0.06, 0.752], [0.1, 0.6], [0.15, 0.38], [0.2, 0.23], [0.3, 0.19], [0.4, 0.165], [0.6, 0.13], [0.9, 0.09], [1, 0.075]];
// biome-ignore format: points of a curve
const STAT_SKILL: Curve = [[0, 0], [0.06, 0.06], [0.1, 0.22], [0.15, 0.46], [0.2, 0.64], [0.4, 0.76], [0.6, 0.85], [0.9, 0.95], [1, 1]];

export function personalityOf(bot: Fighter): Personality {
  return PERSONALITIES[bot.personality ?? 'tactical'];
}

/** Radians by which the aim swings. */
export function aimWobble(skill: number): number {
  return along(WOBBLE, skill);
}

/** The skill that a bot's speed, reload and damage follow. */
export function effectiveSkill(skill: number): number {
  return along(STAT_SKILL, skill);
}

/** Per step. */
export function fireChance(skill: number): number {
  if (skill < 0.08) return 0.02;
  return skill < 0.25 ? 0.02 + ((skill - 0.08) / 0.17) * 0.43 : 0.45 + (skill - 0.25) * 0.23;
}

export function fireTolerance(bot: Pick<Fighter, 'sp' | 'projShape'>, skill: number): number {
  if (skill >= 0.5) return 1;
  const narrow = own(NARROW_SHOTS, bot.sp) ?? own(NARROW_SHOTS, bot.projShape) ?? 1;
  return narrow + ((1 - narrow) * Math.max(0, skill - 0.2)) / 0.3;
}

export function preferredShare(bot: Fighter, skill: number): number {
  const shares = own(PREFERRED_SHARE, bot.archetype) ?? PREFERRED_SHARE.standard;
  return shares[0] + (shares[1] - shares[0]) * skill;
}

function along(curve: Curve, skill: number): number {
  if (skill <= curve[0][0]) return curve[0][1];
  for (let i = 1; i < curve.length; i++) {
    const from = curve[i - 1];
    const to = curve[i];
    if (skill <= to[0]) return from[1] + ((to[1] - from[1]) * (skill - from[0])) / (to[0] - from[0]);
  }
  return curve[curve.length - 1][1];
}
