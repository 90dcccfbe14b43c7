// Finding, adding and ordering the player's creatures.
import { own } from '../../core/own';
import { powerScore, speciesOf, stageOf } from '../../rules/combat';
import type { Rarity } from '../../rules/creatures';
import { stageForm } from '../../rules/growth';
import type { CreatureRecord, SaveRecord } from '../save-record';

/**
 * Creatures are found by uid in the save's own list, and the other helpers build on that lookup or
 * take a creature directly. Trophies and seen forms live in separate maps of the save, keyed by
 * uid and by species, so they are read and written apart from the creature. Sorting works on
 * temporary rows and leaves the save as it was.
 */
export type Form = Pick<CreatureRecord, 'sp'> & Partial<Pick<CreatureRecord, 'stage'>>;

export type RosterSort = 'power' | 'rarity' | 'level' | 'name' | 'type' | 'trophyhi' | 'trophylo';

/**
 * Only the order of these ranks counts, not the gaps. A prismatic common gets 0 + 9 = 9 and so
 * stands above a plain legend with 4.
 */
const RARITY_ORDER: Record<Rarity, number> = { common: 0, rare: 2, epic: 3, legend: 4 };
/** Puts every prismatic creature before every plain one. */
const PRISMATIC_RANK = 9;

export function creatureOf(save: SaveRecord, uid: unknown): CreatureRecord | undefined {
  return save.creatures.find((creature) => creature.uid === uid);
}

/** The chosen fighter, else the strongest creature; the earliest wins a tie. */
export function leadOf(save: SaveRecord): CreatureRecord | null {
  // `reduce` has no starting value below and would throw on an empty roster.
  if (!save.creatures.length) return null;
  // A chosen uid whose creature is gone finds nothing here, so the strongest creature takes over.
  const chosen = creatureOf(save, save.selectedFighter);
  return chosen ?? save.creatures.reduce((best, next) => (powerScore(next) > powerScore(best) ? next : best));
}

export function trophiesOf(save: SaveRecord, uid: string): number {
  return own(save.creatureTrophies ?? {}, uid) ?? 0;
}

export function formName(creature: Form): string {
  return stageForm(speciesOf(creature), stageOf(creature)).name;
}

/** Keeps a form in the dex after its creature has evolved or gone. */
export function markFormSeen(save: SaveRecord, creature: Form): void {
  // Each stage has its own bit: 1, 2 and 4 for stages 0, 1 and 2. A mask of 1 that meets stage 2
  // becomes 5; the OR keeps earlier stages and makes repeated calls harmless.
  save.dexSeen[creature.sp] = (own(save.dexSeen, creature.sp) ?? 0) | (1 << stageOf(creature));
}

export function toggleFavourite(save: SaveRecord, uid: string): { ok: boolean } {
  const creature = creatureOf(save, uid);
  if (creature) creature.fav = !creature.fav;
  return { ok: creature !== undefined };
}

/** Favourites first. Creatures that compare equal keep their order in the save. */
export function orderedRoster(save: SaveRecord, sort: RosterSort, locale?: string): CreatureRecord[] {
  const words = new Intl.Collator(locale);
  // The sort keys are worked out once per creature, because the comparison runs many times. Form
  // names are looked up only when sorting by name.
  const rows = save.creatures.map((creature) => ({
    creature,
    power: powerScore(creature),
    name: sort === 'name' ? formName(creature) : '',
    type: speciesOf(creature).type,
    rarity: RARITY_ORDER[speciesOf(creature).rarity] + (creature.prism ? PRISMATIC_RANK : 0),
    trophies: trophiesOf(save, creature.uid),
  }));
  type Row = (typeof rows)[number];
  const byPower = (a: Row, b: Row) => b.power - a.power;
  const orders: Record<RosterSort, (a: Row, b: Row) => number> = {
    power: byPower,
    name: (a, b) => words.compare(a.name, b.name),
    level: (a, b) => b.creature.lvl - a.creature.lvl || byPower(a, b),
    rarity: (a, b) => b.rarity - a.rarity || byPower(a, b),
    type: (a, b) => words.compare(a.type, b.type) || byPower(a, b),
    trophyhi: (a, b) => b.trophies - a.trophies || byPower(a, b),
    trophylo: (a, b) => a.trophies - b.trophies || byPower(a, b),
  };
  const favouritesFirst = (a: Row, b: Row) => Number(b.creature.fav ?? 0) - Number(a.creature.fav ?? 0);
  // `rows` is a fresh array, so sorting in place does not reorder `save.creatures`.
  return rows.sort((a, b) => favouritesFirst(a, b) || orders[sort](a, b)).map(({ creature }) => creature);
}
