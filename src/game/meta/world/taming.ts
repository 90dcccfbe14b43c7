// How hard a wild creature fights, and how it joins the collection.
import { clamp } from '../../core/numbers';
import { EVOLVE_LVL } from '../../rules/creatures';
import { addCreature } from '../collection/eggs';
import { makePrismatic } from '../collection/merge';
import type { CreatureRecord, SaveRecord } from '../save-record';
import type { WildCreature } from './field';

const SEASONED_FROM_TROPHIES = 1000;
/** Added to the bots' usual skill, and the range that the sum is held to. */
const SKILL = {
  gentle: { more: 0.06, least: 0, most: 0.2 },
  fierce: { more: 0.52, least: 0.82, most: 0.97 },
};

export function wildStage(lvl: number): number {
  if (lvl >= EVOLVE_LVL[2]) return 2;
  return lvl >= EVOLVE_LVL[1] ? 1 : 0;
}

export function wildSkill(trophies: number, botDifficulty: number): number {
  const { more, least, most } = trophies < SEASONED_FROM_TROPHIES ? SKILL.gentle : SKILL.fierce;
  return clamp(botDifficulty + more, least, most);
}

export function tame(
  save: SaveRecord,
  wild: WildCreature,
  now: number,
): { ok: true; creature: CreatureRecord } {
  const creature = addCreature(save, wild.sp, Math.max(1, wild.lvl));
  creature.stage = wildStage(wild.lvl);
  if (wild.prism) makePrismatic(save, creature, now);
  return { ok: true, creature };
}
