// The three nests. Eggs come from the nursery and from rewards, ripen by the clock and hatch into creatures.
import { clamp01 } from '../../core/numbers';
import { own } from '../../core/own';
import { HOUR_MS } from '../../core/time-units';
import { isSpeciesId, type Rarity, SPECIES, type SpeciesId } from '../../rules/creatures';
import { newCreature, nextUid } from '../new-save';
import type { CreatureRecord, EggRecord, SaveRecord } from '../save-record';
import { breedDiscovered } from './breeding';
import { charge, type Refusal, refuse, type Shortfall } from './outcome';

type HatchOutcome =
  | { ok: true; egg: EggRecord; creature: CreatureRecord | null }
  | Refusal<'missing'>
  | (Refusal<'early'> & { msLeft: number });

export const EGG_SLOTS = 3;
const HATCH_HOURS: Record<Rarity, number> = { common: 0.25, rare: 0.5, epic: 1, legend: 2 };
const HATCH_GEMS: Record<Rarity, number> = { common: 25, rare: 50, epic: 100, legend: 200 };
const ID_SUFFIXES = 1_000_000;

export function nestsFull(save: SaveRecord): boolean {
  return save.eggs.length >= EGG_SLOTS;
}

/** Null while the nests are full: a reward then pays `eggFullFallback`. A reward's egg gets a drawn id. */
export function addEgg(
  save: SaveRecord,
  sp: SpeciesId,
  now: number,
  chance?: () => number,
): EggRecord | null {
  if (nestsFull(save)) return null;
  const { em, rarity } = SPECIES[sp];
  let id = chance ? `egg_${now}_${Math.floor(chance() * ID_SUFFIXES)}` : `egg_${now}`;
  while (eggOf(save, id)) id += '_1';
  const egg = {
    id,
    sp,
    em,
    rarity,
    createdMs: now,
    hatchStartMs: now,
    hatchMs: HATCH_HOURS[rarity] * HOUR_MS,
  };
  save.eggs.push(egg);
  return egg;
}

export function addCreature(save: SaveRecord, sp: SpeciesId, lvl = 1): CreatureRecord {
  const creature = newCreature(save, sp, lvl);
  save.creatures.push(creature);
  return creature;
}

/** `now` is the device's own time, here and wherever an egg's wait is asked about. */
export function eggMsLeft({ hatchStartMs, hatchMs }: EggRecord, now: number): number {
  return Math.max(0, Math.min(hatchStartMs, now) + hatchMs - now);
}

/** From 0, freshly laid, to 1, ready. */
export function eggProgress(egg: EggRecord, now: number): number {
  return clamp01(1 - eggMsLeft(egg, now) / (egg.hatchMs || 1));
}

export function readyEggs(save: SaveRecord, now: number): EggRecord[] {
  return save.eggs.filter((egg) => eggMsLeft(egg, now) === 0);
}

export function eggSkipCost(egg: EggRecord, now: number): number {
  const gems = own(HATCH_GEMS, egg.rarity) ?? HATCH_GEMS.epic;
  return Math.round(gems * Math.min(1, eggMsLeft(egg, now) / (egg.hatchMs || 1)));
}

export function skipEggWait(
  save: SaveRecord,
  id: string,
  now: number,
): { ok: true } | Shortfall | Refusal<'missing'> {
  const egg = eggOf(save, id);
  if (!egg) return refuse('missing');
  const shortfall = charge(save, 'gems', eggSkipCost(egg, now));
  if (shortfall) return shortfall;
  // From now at the latest, so that the egg is ready even on a clock that was set back.
  egg.hatchStartMs = Math.min(egg.hatchStartMs, now) - egg.hatchMs;
  return { ok: true };
}

/** A creature of a species that this build does not know is set aside, for a build that does. */
export function hatch(save: SaveRecord, id: string, now: number): HatchOutcome {
  const egg = eggOf(save, id);
  if (!egg) return refuse('missing');
  const msLeft = eggMsLeft(egg, now);
  if (msLeft > 0) return { ...refuse('early'), msLeft };
  const { sp } = egg;
  save.eggs = save.eggs.filter((other) => other !== egg);
  if (!isSpeciesId(sp)) {
    save.creaturesSetAside = [
      ...(save.creaturesSetAside ?? []),
      { uid: nextUid(save), sp, lvl: 1, xp: 0, stage: 0 },
    ];
    return { ok: true, egg, creature: null };
  }
  if (SPECIES[sp].breed && !breedDiscovered(save, sp)) save.discoveredBreeds.push(sp);
  return { ok: true, egg, creature: addCreature(save, sp) };
}

function eggOf(save: SaveRecord, id: string): EggRecord | undefined {
  return save.eggs.find((egg) => egg.id === id);
}
