// Opening a calendar door or the Thanksgiving gift. Each marks and pays in one step, and gives null when it is not due.
import { pickOne, type Random } from '../../core/chance';
import { SPECIES, SPECIES_IDS, type SpeciesId } from '../../rules/creatures';
import { makePrismatic } from '../collection/merge';
import { grantPassReward } from '../progression/pass';
import { grantCreatureReward, grantEggReward, type Payout } from '../progression/payout';
import { sumRewards } from '../progression/rewards';
import type { SaveRecord } from '../save-record';
import {
  ADVENT,
  ADVENT_25_LATE,
  ADVENT_NO_SPECIES,
  adventReward,
  adventState,
  adventWheel,
  CHRISTMAS,
  THANKS_REWARD,
  thanksReady,
} from './advent';
import type { PassReward } from './pass-rewards';
import { seasonTwoLive } from './season-two';

/**
 * The wheel is there only when the prize was spun for, and `slots[win]` is then the species that
 * was paid.
 */
export interface DoorPayout extends Payout {
  /** The wheel that "chose" the creature. */
  wheel?: { slots: SpeciesId[]; win: number };
}

export function openDoor(save: SaveRecord, door: number, now: number, chance: Random): DoorPayout | null {
  // A door's prize depends on the day, so it is settled before anything is written. Every refusal
  // leaves the save untouched.
  const prize = adventReward(door, now);
  const opened = save.s2?.advent ?? [];
  if (!prize || !seasonTwoLive(now) || adventState(now, opened, door) !== 'ready') return null;
  // Marked before paying, in a new array. The spread keeps `thanks`.
  save.s2 = { ...save.s2, advent: [...opened, door] };
  // `doorContents` gets no date, so door 25 must record which of its two prizes it held.
  if (door === CHRISTMAS) save.s2.door25 = prize.wheel ? 'wheel' : 'late';
  const paid = grantPassReward(save, prize);
  const living = grantLivingPrize(save, prize, now, chance);
  // Fields of `living` win over those of `paid`, so both rewards are summed explicitly; otherwise
  // the door's coins and gems would drop out of the result.
  return { ...paid, ...living, reward: sumRewards([paid.reward, living.reward]) };
}

export function openThanks(save: SaveRecord, now: number): Payout | null {
  if (!seasonTwoLive(now) || !thanksReady(save, now)) return null;
  // The empty list comes first, so doors already opened replace it.
  save.s2 = { advent: [], ...save.s2, thanks: 1 };
  return grantPassReward(save, THANKS_REWARD);
}

/** What an opened door held. */
export function doorContents(save: SaveRecord, door: number): PassReward {
  return door === CHRISTMAS && save.s2?.door25 === 'late' ? ADVENT_25_LATE : ADVENT[door - 1];
}

function grantLivingPrize(save: SaveRecord, prize: PassReward, now: number, chance: Random): DoorPayout {
  if (prize.egg) return grantEggReward(save, prize.egg, now, chance);
  if (prize.wheel) {
    const wheel = adventWheel(SPECIES_IDS, chance);
    const paid = grantCreatureReward(save, wheel.slots[wheel.win]);
    if (paid.creature) makePrismatic(save, paid.creature, now);
    return { ...paid, wheel };
  }
  // Without a `creature` in the prize no rarity matches, the list is empty and nothing is drawn
  // from `chance`.
  const eligible = SPECIES_IDS.filter(
    (sp) => SPECIES[sp].rarity === prize.creature && !ADVENT_NO_SPECIES.includes(sp),
  );
  return eligible.length ? grantCreatureReward(save, pickOne(chance, eligible)) : { reward: {} };
}
