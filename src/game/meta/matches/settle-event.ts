// Books a match of an event mode: trophies, rewards and counters. Each mode has a rule of its own.
import type { Random } from '../../core/chance';
import {
  addSeasonXp,
  bumpDaily,
  GAME_XP_MULT,
  gainCreatureXp,
  grant,
  type MatchAdvance,
  matchCreatureXp,
  partyHeistReward,
  peakRankXp,
  placementReward,
  rewardWithout,
  seasonXpBoost,
} from '../../rules/economy';
import { sumRewards } from '../progression/rewards';
import { countMatch } from '../progression/stats';
import { rankOf } from '../rank-ladder';
import type { BushWarSummary, HeistSummary, MutationSummary } from '../result-state';
import type { CreatureRecord, Reward, SaveRecord } from '../save-record';
import { rewardFor, rollPresent, type SantaOutcomeReward, type SantaPresent } from '../seasons/santa';
import { earnSpin } from '../world/wheel';
import { bushWarPay, type EventPay, heistPay, mutationPay, type SantaEnding, santaPay } from './event-pay';

interface EventTerms {
  /** The creature that fought. */
  uid?: string;
  party?: boolean;
  /** What it was paid for while it seemed lost: as a Showdown, since an event has no places. */
  advance?: MatchAdvance;
  now: number;
  tzOffsetMin: number;
  rng: Random;
}

/** `seasonXp` is what was added, boost included. */
export interface EventSettlement extends EventPay {
  creature: CreatureRecord | undefined;
  creatureLeveled: boolean;
  oldTro: number;
  newTro: number;
  /** Season XP for ranks never reached before. */
  rankXp: number;
  /** The trainer's. */
  levelsGained: number;
}

export interface SantaSettlement extends EventSettlement {
  earned: SantaOutcomeReward;
  presents: SantaPresent[];
}

export function settleHeist(save: SaveRecord, summary: HeistSummary, terms: EventTerms): EventSettlement {
  const pay = heistPay(summary, terms.rng);
  const [reward] = partyCut(save, 'partyHeist', [pay.reward], terms);
  const settled = settle(save, { ...pay, reward }, terms);
  const rankXp = peakRankXp(save, rankOf(settled.oldTro).index, rankOf(settled.newTro).index);
  addSeasonXp(save, rankXp);
  return { ...settled, rankXp };
}

export function settleBushWar(save: SaveRecord, summary: BushWarSummary, terms: EventTerms): EventSettlement {
  return settle(save, bushWarPay(summary), terms);
}

/** A win is paid by the reward wheel, whose spin is earned here. */
export function settleMutation(
  save: SaveRecord,
  summary: MutationSummary,
  terms: EventTerms,
): EventSettlement {
  save.matchesPlayed += 1;
  if (summary.won) earnSpin(save);
  return settle(save, mutationPay(summary), terms);
}

export function settleSanta(save: SaveRecord, ending: SantaEnding, terms: EventTerms): SantaSettlement {
  const earned = rewardFor(ending.outcome, ending.iAmSanta);
  const rolled = Array.from({ length: earned.presents }, () => rollPresent(terms.rng));
  const rewards = partyCut(
    save,
    'partySanta',
    rolled.map(({ reward }) => reward),
    terms,
  );
  const presents = rolled.map((present, place) => ({ ...present, reward: rewards[place] }));
  save.matchesPlayed += 1;
  return { ...settle(save, santaPay(ending, earned, sumRewards(rewards)), terms), earned, presents };
}

function settle(save: SaveRecord, pay: EventPay, terms: EventTerms): EventSettlement {
  const { uid, now, advance } = terms;
  const paid = paidBefore(terms);
  const creature = save.creatures.find((candidate) => candidate.uid === uid);
  const oldTro = save.trophies;
  const seasonXp = Math.max(0, seasonXpBoost(pay.seasonXp, now) - paid.seasonXp);
  const creatureXp = Math.max(0, pay.creatureXp - paid.creatureXp);
  // Each kind counts its matches in its own way.
  if (advance) save.matchesPlayed -= 1;
  save.trophies = Math.max(0, oldTro + pay.tro);
  if (pay.outcome === 'win') save.wins += 1;
  if (pay.outcome === 'loss') save.losses += 1;
  addSeasonXp(save, seasonXp);
  const creatureLeveled = creatureXp > 0 && gainCreatureXp(creature, creatureXp * GAME_XP_MULT);
  countMatch(save, {
    won: pay.outcome === 'win',
    isKnown: advance !== undefined,
    kills: Math.max(0, pay.kills - paid.kills),
    tro: pay.tro,
    creature,
  });
  const levelsGained = grant(save, pay.reward);
  const { trophies: newTro } = save;
  return { ...pay, seasonXp, creatureXp, creature, creatureLeveled, oldTro, newTro, rankXp: 0, levelsGained };
}

/** With friends the first matches of a day pay in full. One that pays nothing isn't counted. */
function partyCut(
  save: SaveRecord,
  key: 'partyHeist' | 'partySanta',
  rewards: Reward[],
  terms: EventTerms,
): Reward[] {
  const { party, now, tzOffsetMin } = terms;
  if (!party || rewards.length === 0) return rewards;
  const countToday = bumpDaily(save, key, now, tzOffsetMin);
  let { reward: paid } = paidBefore(terms);
  return rewards.map((reward) => {
    const due = partyHeistReward(reward, countToday);
    const rest = rewardWithout(due, paid);
    paid = rewardWithout(paid, due);
    return rest;
  });
}

/** The creature's XP before its multiplier, like that of an event. */
function paidBefore({ advance, now }: EventTerms) {
  if (!advance) return { reward: {}, seasonXp: 0, creatureXp: 0, kills: 0 };
  const { place, kills } = advance;
  const { reward, seasonXp } = placementReward(place, kills, { now, rng: () => 1 });
  return { reward, seasonXp, creatureXp: matchCreatureXp(place, kills) / GAME_XP_MULT, kills };
}
