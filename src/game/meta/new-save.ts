// What a new player starts with.
import { pickOne } from '../core/chance';
import type { SpeciesId } from '../rules/creatures';
import { filled } from './save/fields';
import { STARTERS } from './save/parts/roster';
import { type CreatureRecord, SAVE_FIELDS, type SaveRecord } from './save-record';

export { STARTERS };

const NAME_ADJECTIVES =
  'Blaze Swift Storm Frost Lucky Turbo Zesty Rapid Brave Spicy Fiery Jolly Rowdy Sunny Misty Iron'.split(' ');
const NAME_ANIMALS = 'Fox Wolf Claw Wing Leaf Tide Comet Puma Lynx Newt Kite Hawk Bear Crow Lion Stag'.split(
  ' ',
);

/** The record carries no `schema`: the migrations run on it like on any other. */
export function newSaveRecord(name: string, device: SaveRecord['device']): SaveRecord {
  const record: SaveRecord = { ...filled(SAVE_FIELDS, {}), name, device };
  giveStarters(record);
  return record;
}

export function giveStarters(record: SaveRecord): void {
  record.creatures.push(...STARTERS.map((sp) => newCreature(record, sp)));
}

export function newCreature(record: Pick<SaveRecord, '_uid'>, sp: SpeciesId, lvl = 1): CreatureRecord {
  return { uid: nextUid(record), sp, lvl, xp: 0, stage: 0 };
}

/** The counter lives in the save, so ids never repeat within one save. */
export function nextUid(record: Pick<SaveRecord, '_uid'>): string {
  record._uid = (record._uid || 0) + 1;
  return `c${record._uid}`;
}

/** Such as "StormLynx42". */
export function trainerNameFrom(chance: () => number): string {
  const words = pickOne(chance, NAME_ADJECTIVES) + pickOne(chance, NAME_ANIMALS);
  return `${words}${10 + Math.floor(chance() * 90)}`;
}
