// Zuzud Oduvavur, one giant Santa against four: how its match is set up, what it pays, and what is in a present.
import { mapScale } from '../../arenas/field';
import { pickOne, type Random } from '../../core/chance';
import type { Reward } from '../../rules/economy/currencies';
import { type DrawOdds, rollDailyChestPlan } from '../progression/daily-gift';
import { amountsOf, type GiftTier, sumRewards } from '../progression/rewards';

/** The side that won. */
export type SantaOutcome = 'santa' | 'elves' | 'draw';

export interface SantaOutcomeReward {
  tro: number;
  presents: number;
  coal: boolean;
  won: boolean;
}

export interface SantaPresent {
  /** Three draws each. */
  rounds: GiftTier[][];
  finalTier: GiftTier;
  reward: Reward;
}

export const SANTA_PLAYERS = 5;

const RING = { target: 220, shrinkStart: 6, shrinkSeconds: 100 };
const NOTHING = { tro: 0, presents: 0, coal: false };
const REWARDS = {
  santa: { santa: { tro: 30, presents: 3, coal: false }, elf: { tro: -10, presents: 0, coal: true } },
  elves: { santa: { tro: -20, presents: 0, coal: false }, elf: { tro: 10, presents: 1, coal: false } },
  draw: { santa: NOTHING, elf: NOTHING },
};

const MULTIPLIER = { common: 1, rare: 1.6, epic: 3, legendary: 6 };
const BONUS: Partial<Record<GiftTier, Reward>> = {
  epic: { coins: 600, gems: 10 },
  legendary: { coins: 1500, gems: 40 },
};
const BASE_REWARDS: readonly Reward[] = [
  { coins: 250 },
  { coins: 180, gems: 4 },
  { coins: 150, dna: 30 },
  { dna: 45 },
  { gems: 6 },
  { coins: 320 },
];
// biome-ignore format: a row for each tier
const DRAW_ODDS: DrawOdds = {
  common: [['common', 0.74], ['rare', 0.2], ['epic', 0.05], ['legendary', 0.01]],
  rare: [['rare', 0.85], ['epic', 0.13], ['legendary', 0.02]],
  epic: [['epic', 0.94], ['legendary', 0.06]],
  legendary: [['legendary', 1]],
};

/** The giant's seat is named, not left to the match's own draw, so that every device's wheel and match agree. */
export function santaMatchOptions(santaSeat: number) {
  const ring = {
    target: Math.round(RING.target * mapScale()),
    shrinkStart: RING.shrinkStart,
    shrinkDur: Math.round(RING.shrinkSeconds * (1 + (mapScale() - 1) / 2)),
  };
  return { mapId: 'santa', shards: true, ring, rules: { santa: { santa: santaSeat } } } as const;
}

export function outcomeOf(winningTeam: unknown): SantaOutcome {
  if (winningTeam === 1) return 'santa';
  return winningTeam === 0 ? 'elves' : 'draw';
}

export function rewardFor(outcome: SantaOutcome, iAmSanta: boolean): SantaOutcomeReward {
  return { ...REWARDS[outcome][iAmSanta ? 'santa' : 'elf'], won: outcome === (iAmSanta ? 'santa' : 'elves') };
}

/** Climbs the tiers as the daily chest does, at better odds. */
export function rollPresent(chance: Random): SantaPresent {
  const { rounds, finalTier } = rollDailyChestPlan(chance, DRAW_ODDS);
  const scaled = amountsOf(pickOne(chance, BASE_REWARDS)).map(({ kind, amount }) => ({
    [kind]: Math.round(amount * MULTIPLIER[finalTier]),
  }));
  return { rounds, finalTier, reward: sumRewards([...scaled, BONUS[finalTier] ?? {}]) };
}
