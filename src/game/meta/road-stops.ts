// The stops of the trophy road: one for every rung of the ladder and seven that give a creature, and what each holds.
// The keys are stored in the save, so they never change.
import { pickOne } from '../core/chance';
import { own } from '../core/own';
import { type Rarity, SPECIES, type SpeciesId, speciesOfRarity } from '../rules/creatures';
import { oneRoadOn, roadLevelGems, TRAINER_LVL_GEMS, trophyLevel } from '../rules/economy';
import { RANKS, type RankEntry, rankFamily } from './rank-ladder';
import type { Currency, Reward, SaveRecord } from './save-record';

export type TrophyRoadStop = { key: string; min: number } & (
  | { rank: RankEntry; rankIdx: number; creatureSp?: undefined }
  | { creatureSp: SpeciesId; rank?: undefined; rankIdx?: undefined }
);

type StopReward =
  { kind: 'grand' } | { kind: 'egg'; rarity: Rarity } | { kind: 'currency'; currency: Currency; r: Reward };

export interface RoadPosition {
  prevMin: number;
  next: TrophyRoadStop | null;
  /** The way from the last stop to the next, 0 to 1. */
  pct: number;
  toGo: number;
}

const ROAD_CREATURE_TROPHIES = [100, 200, 400, 800, 1200, 1600, 2000] as const;

export const ROAD_RARITY_ACCENT = {
  common: '#9fb2da',
  rare: '#38bdf8',
  epic: '#c084fc',
  legend: '#fde047',
} as const satisfies Record<Rarity, string>;

/** An egg takes the first rarity whose share of the whole ladder its stop has not reached. */
const EGG_RARITIES: readonly (readonly [below: number, rarity: Rarity])[] = [
  [0.06, 'common'],
  [0.18, 'rare'],
  [0.4, 'epic'],
];

const CURRENCY_ROWS: readonly (readonly [Currency, low: number, high: number, multiplier: number])[] = [
  ['coins', 40, 2200, 1],
  ['coins', 40, 2200, 1],
  ['dna', 6, 180, 1],
  ['gems', 3, 90, 12],
  ['coins', 40, 2200, 1],
  ['gems', 2, 60, 1],
];

/** Sorted by trophies; where two stops need the same, the rank stop comes first. */
export function roadStops(): TrophyRoadStop[] {
  const pool = speciesOfRarity('rare');
  const ranks = RANKS.map((rank, rankIdx) => ({ key: String(rankIdx), min: rank.min, rank, rankIdx }));
  const creatures = ROAD_CREATURE_TROPHIES.map((min, index) => ({
    key: `cr${min}`,
    min,
    creatureSp: pool[index % pool.length],
  }));
  return [...ranks, ...(pool.length ? creatures : [])].sort((one, other) => one.min - other.min);
}

/** True for the first tier of a named rank. */
function opensNamedRank(index: number): boolean {
  return index === 0 || rankFamily(RANKS[index].name) !== rankFamily(RANKS[index - 1].name);
}

function shareOfLadder(index: number): number {
  return Math.min(1, RANKS[index].min / RANKS[RANKS.length - 1].min);
}

export function trophyRoadReward(rankIdx: number): StopReward {
  if (rankIdx === RANKS.length - 1) return { kind: 'grand' };
  const ratio = shareOfLadder(rankIdx);
  if (opensNamedRank(rankIdx))
    return { kind: 'egg', rarity: EGG_RARITIES.find(([below]) => ratio < below)?.[1] ?? 'legend' };
  const scrambled = (rankIdx * 1103515245 + 12345) % 2 ** 32;
  const [currency, low, high, multiplier] = CURRENCY_ROWS[scrambled % CURRENCY_ROWS.length];
  return {
    kind: 'currency',
    currency,
    r: { [currency]: Math.round(low + (high - low) * ratio) * multiplier },
  };
}

export function roadAt(trophies: number): RoadPosition {
  const stops = roadStops();
  const prevMin = stops.filter(({ min }) => min <= trophies).at(-1)?.min ?? 0;
  const next = stops.find(({ min }) => min > trophies) ?? null;
  if (!next) return { prevMin, next, pct: 1, toGo: 0 };
  const span = next.min - prevMin;
  return { prevMin, next, pct: span ? (trophies - prevMin) / span : 0, toGo: next.min - trophies };
}

export function claimableStops(save: Pick<SaveRecord, 'trophies' | 'roadClaimed'>): TrophyRoadStop[] {
  return roadStops().filter(({ key, min }) => min <= save.trophies && !own(save.roadClaimed ?? {}, key));
}

/** A card shows only the unpaid levels of its own stretch, although a claim pays all up to it. */
export function levelGemsShown(save: Pick<SaveRecord, 'roadLvlPaid'>, stop: TrophyRoadStop): number {
  if (!oneRoadOn() || stop.creatureSp) return 0;
  const stretchStart = stop.rankIdx > 0 ? RANKS[stop.rankIdx - 1].min : -1;
  const base = Math.max(save.roadLvlPaid ?? 1, trophyLevel(stretchStart));
  return Math.max(0, trophyLevel(stop.min) - base) * TRAINER_LVL_GEMS;
}

/** Returns the gems paid; the caller saves. */
export function payLevelGems(save: Pick<SaveRecord, 'roadLvlPaid' | 'gems'>, stop: TrophyRoadStop): number {
  if (!oneRoadOn() || stop.creatureSp) return 0;
  const { gems, lvl } = roadLevelGems(save.roadLvlPaid, stop.min);
  save.roadLvlPaid = lvl;
  save.gems += gems;
  return gems;
}

/** Drawn once and kept in the record, so that the egg shown is the egg given. The caller saves. */
export function roadEggSpecies(
  save: Pick<SaveRecord, 'roadEggSp'>,
  stopKey: string,
  rarity: string,
  chance: () => number,
): SpeciesId | null {
  save.roadEggSp ??= {};
  const kept = own(save.roadEggSp, stopKey);
  if (kept && own(SPECIES, kept)?.rarity === rarity) return kept;
  const pool = speciesOfRarity(rarity);
  if (!pool.length) return null;
  save.roadEggSp[stopKey] = pickOne(chance, pool);
  return save.roadEggSp[stopKey];
}
