// What a finished match is worth, and its booking into the save.
import { clamp } from '../../core/numbers';
import { entriesOf } from '../../core/records';
import type { ShowdownMode } from '../modes';
import { tierOf } from '../stakes';
import type { Reward } from './currencies';
import { amountOf, type Ledger, type Trainee } from './ledger';
import { gainCreatureXp, grant } from './levels';
import { addSeasonXp, seasonXpBoost } from './season-xp';

/** The share of the match XP formula that the creature receives. */
export const GAME_XP_MULT = 0.02;

interface RewardOptions {
  /** Draws for the gems, in [0, 1). */
  rng: () => number;
  /** The trusted time. */
  now: number;
  /** "ranked" and "elite" raise the stakes; any other mode pays as "quick". */
  mode?: ShowdownMode;
  totalPlaces?: number;
}

interface PlacementReward {
  /** The trophy change, before the floor at 0. */
  tro: number;
  reward: Reward;
  seasonXp: number;
}

export interface MatchOutcome extends RewardOptions {
  /** From 1; anything else counts as last. */
  place: number;
  kills?: number;
  totalPlayers?: number;
  /** False in a match among friends. */
  forTrophies?: boolean;
  /** It broke off through nobody's fault: neither a win nor a loss, and no trophies either way. */
  isCutShort?: boolean;
  advance?: MatchAdvance;
}

/** The match was paid for this much while it seemed lost. Now that it has come to an end, the rest is due. */
export interface MatchAdvance {
  place: number;
  kills: number;
}

export interface AppliedResult extends PlacementReward {
  oldTro: number;
  newTro: number;
  place: number;
  kills: number;
  totalPlayers: number;
  trainerLeveled: number;
  creatureLeveled: boolean;
}

const TROPHIES_BY_PLACE = [20, 18, 16, 14, -2, -4, -6, -8, -10, -12];
const PLACES = TROPHIES_BY_PLACE.length;

/** Each amount: a base, a share for every place from the bottom, a share for every knock-out. */
const PAY = {
  coins: { base: 30, perPlace: 14, perKill: 18 },
  xp: { base: 25, perPlace: 8, perKill: 10 },
  dna: { base: 6, perPlace: 0, perKill: 2 },
  creatureXp: { base: 30, perPlace: 6, perKill: 8 },
  seasonXp: { base: 0, perPlace: 4, perKill: 0 },
};
const WIN_SEASON_XP = 45;
const LAST_PLACE_WITH_DNA = 3;
const WINNER_GEMS = { chance: 0.6, gems: 5 };
const ELITE = { factor: 2, lastPlaceWithBonus: 2, bonusChance: 0.5, bonusGems: 12 };
/** A lost ranked duel pays like this place of a Showdown. */
export const RANKED_LOSS_PLACE = 6;

export function placementReward(
  givenPlace: number,
  givenKills: number,
  options: RewardOptions,
): PlacementReward {
  const places = placesCounted(options.totalPlaces);
  const place = placeOrLast(givenPlace, places);
  const kills = Math.max(0, amountOf(givenKills));
  const stakes = tierOf(options.mode)?.mult ?? 1;
  const elite = options.mode === 'elite';

  const reward: Reward = {
    coins: Math.round(pay(PAY.coins, place, kills) * stakes),
    xp: Math.round(pay(PAY.xp, place, kills)),
  };
  if (place <= LAST_PLACE_WITH_DNA)
    reward.dna = Math.round(pay(PAY.dna, place, kills) * (elite ? ELITE.factor : 1));
  const gems = drawGems(place, elite, options.rng);
  if (gems > 0) reward.gems = gems;

  return {
    tro: Math.round((TROPHIES_BY_PLACE[trophyPlace(place, places) - 1] ?? 0) * stakes),
    reward,
    seasonXp: placeSeasonXp(place, options.now),
  };
}

/** Books one match into the save and the creature that fought. The caller saves. */
export function applyMatchResult(
  save: Ledger,
  creature: Trainee | null | undefined,
  match: MatchOutcome,
): AppliedResult {
  const totalPlayers = match.totalPlayers || PLACES;
  const totalPlaces = match.totalPlaces || totalPlayers;
  const place = placeOrLast(match.place, placesCounted(totalPlaces));
  const kills = Math.max(0, amountOf(match.kills));
  const options = { ...match, totalPlaces };
  const { advance, forTrophies = true, isCutShort = false } = match;
  const full = placementReward(place, kills, options);
  const { reward, seasonXp } = advance ? restAfter(full, advance, options) : full;
  const tro = forTrophies && !isCutShort ? full.tro : 0;

  const oldTro = amountOf(save.trophies);
  const newTro = Math.max(0, oldTro + tro);
  const tally = place === 1 ? 'wins' : 'losses';
  save.trophies = newTro;
  if (!isCutShort) save[tally] = amountOf(save[tally]) + 1;
  if (!advance) save.matchesPlayed = amountOf(save.matchesPlayed) + 1;
  addSeasonXp(save, seasonXp);
  const trainerLeveled = grant(save, reward);
  const paidCreatureXp = advance ? matchCreatureXp(advance.place, advance.kills) : 0;
  const creatureXp = Math.max(0, matchCreatureXp(place, kills) - paidCreatureXp);
  const creatureLeveled = gainCreatureXp(creature, creatureXp);
  const earned = { tro, reward, seasonXp };
  return { ...earned, oldTro, newTro, place, kills, totalPlayers, trainerLeveled, creatureLeveled };
}

function restAfter(full: PlacementReward, advance: MatchAdvance, options: RewardOptions) {
  const paid = placementReward(advance.place, advance.kills, { ...options, rng: () => 1 });
  return {
    reward: rewardWithout(full.reward, paid.reward),
    seasonXp: Math.max(0, full.seasonXp - paid.seasonXp),
  };
}

/** What is left of a reward once `paid` is taken off, and never less than nothing. */
export function rewardWithout(reward: Reward, paid: Reward): Reward {
  const amounts = entriesOf(reward).map(([currency, amount]) => [
    currency,
    Math.max(0, amountOf(amount) - amountOf(paid[currency])),
  ]);
  return Object.fromEntries(amounts);
}

/** The XP of the creature that fought; not a whole number. */
export function matchCreatureXp(place: number, kills: number): number {
  return pay(PAY.creatureXp, place, kills) * GAME_XP_MULT;
}

/** A ranked duel as the trophy road counts it. `overCap`: the day's losses no longer pay in full. */
export function rankedRoadResult(
  won: boolean,
  overCap: boolean,
  now: number,
): { tro: number; seasonXp: number } {
  const { tro, seasonXp } = placementReward(won ? 1 : 2, 0, {
    rng: () => 1,
    now,
    mode: 'ranked',
    totalPlaces: 2,
  });
  if (won) return { tro, seasonXp };
  return { tro, seasonXp: overCap ? 0 : placeSeasonXp(RANKED_LOSS_PLACE, now) };
}

function placesCounted(totalPlaces = PLACES): number {
  return totalPlaces >= 2 && totalPlaces < PLACES ? Math.round(totalPlaces) : PLACES;
}

/** A fighter without a place must not be paid as the winner. */
function placeOrLast(place: number, places: number): number {
  return amountOf(place) >= 1 ? place : places;
}

/** Spreads the places of a smaller match over the ten-place table; halfway goes to the better place. */
function trophyPlace(place: number, places: number): number {
  if (places === PLACES) return place;
  return clamp(Math.floor(1 + ((place - 1) * (PLACES - 1)) / (places - 1) + 0.5 - 1e-9), 1, PLACES);
}

function pay(rate: (typeof PAY)['coins'], place: number, kills: number): number {
  return Math.max(0, rate.base + rate.perPlace * (PLACES + 1 - place) + rate.perKill * kills);
}

function placeSeasonXp(place: number, now: number): number {
  return seasonXpBoost(place === 1 ? WIN_SEASON_XP : pay(PAY.seasonXp, place, 0), now);
}

/** Draws only where the place qualifies, so a seeded source gives the same gems everywhere. */
function drawGems(place: number, elite: boolean, draw: () => number): number {
  let gems = 0;
  if (place === 1 && draw() < WINNER_GEMS.chance) gems = WINNER_GEMS.gems * (elite ? ELITE.factor : 1);
  if (elite && place <= ELITE.lastPlaceWithBonus && draw() < ELITE.bonusChance) {
    gems += ELITE.bonusGems * (1 + Math.floor(2 * draw()));
  }
  return gems;
}
