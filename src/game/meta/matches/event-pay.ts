// What a match of each event mode is worth. These modes do not use the Showdown's table.

import { placementReward } from '../../rules/economy';
import type { BushWarSummary, HeistSummary, MutationSummary } from '../result-state';
import type { Reward } from '../save-record';
import type { SantaOutcome, SantaOutcomeReward } from '../seasons/santa';

export type Outcome = 'win' | 'draw' | 'loss';

export interface EventPay {
  outcome: Outcome;
  kills: number;
  /** Before the floor at 0. */
  tro: number;
  reward: Reward;
  /** Both before their multipliers. */
  seasonXp: number;
  creatureXp: number;
}

/** How a Zuzud Oduvavur ended for the player. */
export interface SantaEnding {
  outcome: SantaOutcome;
  iAmSanta: boolean;
  kills: number;
}

/**
 * The draw must be strictly below the chance: 0.44 brings the 5 gems, 0.45 brings none.
 */
const HEIST_GEMS = { chance: 0.45, gems: 5 };

/**
 * Works out the rows of all three outcomes and then takes the one that fits. Deeds earn coins
 * whatever the outcome, while kills earn coins only in a win or a loss.
 */
export function heistPay(summary: HeistSummary, rng: () => number): EventPay {
  const { kills, deeds } = summary;
  const { caps: captures, returns, carrierKOs } = deeds;
  const outcome = outcomeOf(summary);
  const forDeeds = 30 * captures + 12 * returns + 10 * carrierKOs;
  const byOutcome = {
    win: {
      tro: 23,
      reward: {
        coins: 180 + 20 * kills + forDeeds,
        xp: 70 + 10 * kills + 15 * captures,
        dna: 10 + 2 * kills,
      },
      seasonXp: 40,
      creatureXp: 60,
    },
    draw: { tro: 0, reward: { coins: 40 + forDeeds, xp: 20 }, seasonXp: 10, creatureXp: 25 },
    loss: {
      tro: -5,
      reward: { coins: 30 + 12 * kills + forDeeds, xp: 15 + 6 * kills },
      seasonXp: 6,
      creatureXp: 20,
    },
  };
  const pay = byOutcome[outcome];
  // A draw or a loss never calls `rng`, so how many numbers are taken from it depends on the
  // outcome.
  const hasGems = outcome === 'win' && rng() < HEIST_GEMS.chance;
  // Later keys win: `creatureXp` replaces the bare figure of the row. A win with 2 kills and 1
  // capture makes 60 + 16 + 10 = 86.
  return {
    ...pay,
    outcome,
    kills,
    reward: { ...pay.reward, ...(hasGems && { gems: HEIST_GEMS.gems }) },
    creatureXp: pay.creatureXp + 8 * kills + 10 * captures,
  };
}

export function bushWarPay(summary: BushWarSummary): EventPay {
  const { myKills: kills, myTeamKills, theirKills } = summary;
  const outcome = outcomeOf(summary);
  const byOutcome = {
    win: { reward: { coins: 120 + 18 * kills, xp: 60 + 8 * kills }, seasonXp: 30 },
    draw: { reward: { coins: 40, xp: 15 }, seasonXp: 8 },
    loss: { reward: { coins: 30 + 10 * kills, xp: 10 + 5 * kills }, seasonXp: 5 },
  };
  // Trophies are the gap between the two teams' kills, whatever the player's own: 2 to 5 costs 3.
  return { outcome, kills, tro: myTeamKills - theirKills, creatureXp: 0, ...byOutcome[outcome] };
}

/** No currency: a win is paid by the reward wheel. */
export function mutationPay({ won, place, kills, total }: MutationSummary): EventPay {
  // Only the trophies are taken from the placement. Kills go in as 0 and `rng` as a constant 1, so
  // neither the player's kills nor chance has a say in them.
  const { tro } = placementReward(place, 0, { rng: () => 1, now: 0, totalPlaces: total });
  const earned = won ? { seasonXp: 20, creatureXp: 50 } : { seasonXp: 5, creatureXp: 20 };
  return { outcome: won ? 'win' : 'loss', kills, tro, reward: {}, ...earned };
}

/** `reward` is what the presents hold. */
export function santaPay(
  { outcome: side, kills }: SantaEnding,
  { won, tro }: SantaOutcomeReward,
  reward: Reward,
): EventPay {
  // The ending names a side, not whether the player won. `won` therefore comes from the outcome's
  // reward, and only the draw is read from the side.
  const outcome = outcomeOf({ won, draw: side === 'draw' });
  const seasonXp = { win: 30, draw: 8, loss: 5 }[outcome];
  return { outcome, kills, tro, reward, seasonXp, creatureXp: won ? 50 : 20 };
}

/**
 * `won` is asked first, so it would outrank a draw if both were set.
 */
function outcomeOf({ won, draw }: { won: boolean; draw: boolean }): Outcome {
  if (won) return 'win';
  return draw ? 'draw' : 'loss';
}
