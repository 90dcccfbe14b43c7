// What the eighty stops of the season pass hold, on both tracks of both seasons.
import type { Rarity } from '../../rules/creatures';
import type { Reward } from '../../rules/economy/currencies';
import { PASS_TRACKS, type PassTrack } from '../progression/claimable';
import type { Cosmetic, Cosmetics } from './cosmetics';

/** Of a stop, a calendar door or a gift. The records of the tables are shared: never change one. */
export interface PassReward extends Reward, Cosmetics {
  /** `true` is a creature of the player's choice, a rarity one drawn at random. */
  creature?: true | Rarity;
  egg?: Rarity;
  wheel?: 'prismatic';
  /** Shown as a big present; gives nothing by itself. */
  present?: true;
}

type FixedStops = Record<PassTrack, Partial<Record<number, PassReward>>>;

const FIXED_STOPS: Record<1 | 2, FixedStops> = {
  1: { free: { 80: { badge: 'season1' } }, premium: { 80: { creature: true } } },
  2: {
    free: {
      1: { hat: 'santa' },
      12: { aura: 'snowflake' },
      25: { hat: 'beanie' },
      38: { frame: 'frosted' },
      52: { trail: 'snowsparkle' },
      66: { ko: 'snowglobe' },
      80: { badge: 'season2', hat: 'earmuffs' },
    },
    premium: {
      1: { hat: 'elf' },
      9: { aura: 'candycane' },
      18: { ko: 'giftpop' },
      27: { hat: 'antlers' },
      36: { frame: 'gingerbread' },
      45: { hat: 'tophat' },
      54: { aura: 'hearth' },
      63: { hat: 'ginger' },
      72: { gems: 500, present: true },
      80: { hat: 'northstar', aura: 'aurora' },
    },
  },
};

/** All other stops go round these rows, from stop 1. */
const FILLER: readonly Record<PassTrack, PassReward>[] = [
  { free: { gems: 100 }, premium: { gems: 100 } },
  { free: { gems: 100 }, premium: { gems: 100 } },
  { free: { coins: 800 }, premium: { gems: 70 } },
  { free: { dna: 80 }, premium: { gems: 60 } },
  { free: { dna: 80 }, premium: { gems: 60 } },
  { free: { gems: 80 }, premium: { gems: 80 } },
  { free: { coins: 800 }, premium: { gems: 70 } },
  { free: { coins: 800 }, premium: { gems: 70 } },
];

/** The stop of season two that gives this cosmetic. */
export function stopGiving({ kind, id }: Cosmetic): { track: PassTrack; stop: number } | undefined {
  for (const track of PASS_TRACKS) {
    const found = Object.entries(FIXED_STOPS[2][track]).find(([, prize]) => prize?.[kind] === id);
    if (found) return { track, stop: Number(found[0]) };
  }
  return undefined;
}

export function stopReward(season: 1 | 2, track: PassTrack, stop: number): PassReward {
  return FIXED_STOPS[season][track][stop] ?? FILLER[(stop - 1) % FILLER.length][track];
}
