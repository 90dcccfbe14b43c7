// Evolving spends DNA to move a creature on to its next form.
import { nextEvolve } from '../../rules/growth';
import type { CreatureRecord, SaveRecord } from '../save-record';
import { nurseryUIDs } from './busy';
import { charge, type Refusal, refuse, type Shortfall } from './outcome';
import { creatureOf, markFormSeen } from './roster';

/**
 * Both sides are shallow copies, so a later change to the creature's own level or stage does not
 * alter them.
 */
export interface Evolution {
  ok: true;
  before: CreatureRecord;
  after: CreatureRecord;
}

type EvolutionOutcome =
  Evolution | Shortfall | Refusal<'missing' | 'maxed' | 'breeding'> | (Refusal<'level'> & { lvl: number });

/**
 * All refusals come before the first write to the creature, so a failed call leaves it as it was.
 */
export function evolve(save: SaveRecord, uid: string): EvolutionOutcome {
  const creature = creatureOf(save, uid);
  if (!creature) return refuse('missing');
  const next = nextEvolve(save, creature);
  if (next.maxed) return refuse('maxed');
  if (nurseryUIDs(save).has(uid)) return refuse('breeding');
  if (next.reason === 'level') return { ...refuse('level'), lvl: next.lvl };
  const shortfall = charge(save, 'dna', next.cost);
  if (shortfall) return shortfall;
  const before = { ...creature };
  // Has to run before the stage rises, or the form being left would not be the one recorded.
  markFormSeen(save, creature);
  // The running sum counts later in the sale refund and in choosing a merge's survivor.
  creature.spentDna = (creature.spentDna ?? 0) + next.cost;
  creature.stage = next.stage;
  save.evoBumps += 1;
  return { ok: true, before, after: { ...creature } };
}
