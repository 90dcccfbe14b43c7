// What a worker earns in an hour, and everything that multiplies it.
import { clamp } from '../../core/numbers';
import { own } from '../../core/own';
import { speciesOf } from '../../rules/combat';
import type { ElementId } from '../../rules/creatures';
import { creatureOf } from '../collection/roster';
import type { Facility } from '../save/parts/sanctuary';
import type { CreatureRecord, SaveRecord } from '../save-record';
import { producing, STORES } from './catalogue';
import { type IslandId, islandOf } from './islands';
import { headquarters } from './placement';
import { facilitiesOf, type Goods, noGoods } from './records';
import { streakMult } from './work-streak';

/**
 * Computes hourly earnings as a base rate for the facility's level times a chain of multipliers
 * for creature, island, HQ and streak. Nothing here changes the save or knows how much time has
 * passed: settling multiplies these rates by hours. They hold for one moment only, so production
 * has to be settled before a level, a worker or anything else that enters the chain changes.
 */
export interface WorkerRates extends Goods {
  creature: CreatureRecord;
  multiplier: number;
}

/** Per worker and hour at a facility's level. Training and magic are per cent points; scouting is a chance. */
export const RATES = {
  coins: (level: number) => 45 + 15 * level,
  dna: (level: number) => 3 + 2 * level,
  gems: (level: number) => 0.6 + 0.36 * level,
  training: (level: number) => 0.15 + 0.05 * level,
  magic: (level: number) => 0.12 + 0.04 * level,
  xp: (level: number) => 20 + 10 * level,
  scouting: (level: number) => 0.04 + 0.02 * level,
};
const ELEMENT_BONUS = 1.25;
const RARITY_MULT = { common: 1, rare: 1.1, epic: 1.25, legend: 1.4 };
/** The best shrine pays in full, each further one less. */
const SHRINE_DIMINISH = [1, 0.35, 0.15, 0.1, 0.05];

/**
 * A map without an HQ counts as level 1, which means a multiplier of 1 and 6 hours of storage.
 */
export function hqLevel(save: SaveRecord): number {
  return headquarters(facilitiesOf(save))?.level ?? 1;
}

/** What the HQ gives to the whole sanctuary at its level. */
export const HQ_GIVES = {
  multiplier: (level: number) => 1 + 0.1 * (level - 1),
  storageHours: (level: number) => 4 + 2 * level,
};

export function hqMult(save: SaveRecord): number {
  return HQ_GIVES.multiplier(hqLevel(save));
}

export function storageHours(save: SaveRecord): number {
  return HQ_GIVES.storageHours(hqLevel(save));
}

/**
 * Only the first habitat found on the island counts. At level 5 it gives 1.2; while it is not
 * producing it gives nothing extra.
 */
export function comfortMult(save: SaveRecord, island: IslandId, now: number): number {
  const habitat = facilitiesOf(save).find(
    (facility) => facility.type === 'habitat' && islandOf(facility) === island,
  );
  return habitat && producing(habitat, now) ? 1 + 0.04 * habitat.level : 1;
}

/** The elements of the creatures that work harder there. */
export function elementsOf(island: IslandId): ElementId[] {
  return island === 'earth' ? ['earth', 'nature'] : [island];
}

export function elementMult(creature: CreatureRecord, island: IslandId): number {
  return elementsOf(island).includes(speciesOf(creature).type) ? ELEMENT_BONUS : 1;
}

/**
 * Two per cent for each level above the first, then rarity and element. An epic creature at level
 * 11 on its own element's island gets 1.2 × 1.25 × 1.25 = 1.875.
 */
export function workerMult(creature: CreatureRecord, island: IslandId): number {
  return (
    (1 + 0.02 * (creature.lvl - 1)) * RARITY_MULT[speciesOf(creature).rarity] * elementMult(creature, island)
  );
}

/** Those that still exist. */
export function workersOf(save: SaveRecord, facility: Facility): CreatureRecord[] {
  return facility.assignedUids.flatMap((uid) => creatureOf(save, uid) ?? []);
}

/**
 * Ranks the shrines by what their workers would yield before this reduction, since ranking by the
 * reduced output would be circular. Equal shrines go by the lower id, so two never share a place.
 */
export function gemShrineMult(save: SaveRecord, shrine: Facility): number {
  const output = (facility: Facility) =>
    workersOf(save, facility).reduce(
      (sum, creature) => sum + RATES.gems(facility.level) * workerMult(creature, islandOf(facility)),
      0,
    );
  const ranking = facilitiesOf(save)
    .filter(({ type }) => type === 'gemshrine')
    .sort((first, second) => output(second) - output(first) || first.id - second.id);
  // A shrine that is not in the list gets index -1 and is clamped to full pay. From the fifth on,
  // all get 0.05.
  return SHRINE_DIMINISH[clamp(ranking.indexOf(shrine), 0, SHRINE_DIMINISH.length - 1)];
}

/** The creature need not work there yet: the assign list asks this too. */
export function workerRates(
  save: SaveRecord,
  facility: Facility,
  creature: CreatureRecord,
  now: number,
): WorkerRates {
  const { type, level } = facility;
  const island = islandOf(facility);
  const multiplier = workerMult(creature, island);
  const streak = streakMult(save, now);
  const common = hqMult(save) * comfortMult(save, island, now) * streak * multiplier;
  const rates = { creature, multiplier, ...noGoods() };
  const good = own(STORES, type);
  // Gems leave out the HQ and comfort multipliers and take the shrine's rank instead. A facility
  // that stores nothing keeps zero rates, but its row still carries the creature for training,
  // study and XP.
  if (good === 'gems') rates.gems = RATES.gems(level) * streak * multiplier * gemShrineMult(save, facility);
  else if (good) rates[good] = RATES[good](level) * common;
  return rates;
}

/**
 * Keeps the order of the assigned workers. `settle` builds its rows from this list and `shareOut`
 * matches the two by index.
 */
export function facilityRates(save: SaveRecord, facility: Facility, now: number): WorkerRates[] {
  return workersOf(save, facility).map((creature) => workerRates(save, facility, creature, now));
}
