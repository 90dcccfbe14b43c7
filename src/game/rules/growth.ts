// What training and evolving a creature cost. Each purchase raises the next one's price, up to a cap.
import { speciesOf, stageOf } from './combat';
import { EVOLVE_LVL, type SpeciesEntry, type SpeciesId } from './creatures';

interface StageForm {
  name: string;
  em: string;
  /** The price and the level of evolving into this form; absent on the first. */
  dna?: number;
  lvl?: number;
}

export type NextEvolution =
  | { ok: false; maxed: true }
  | {
      ok: boolean;
      maxed?: false;
      reason?: 'level' | 'dna';
      stage: number;
      cost: number;
      lvl: number;
      name: string;
    };

export const MAX_STAGE = 2;
const TRAIN_BUMP_CAP = 15;
const EVO_BUMP_CAP = 15;
/** The most per cent that the sanctuary's training ground and library add to a creature. */
export const SANCTUARY_BONUS_CAPS = { atk: 20, hp: 20, magic: 40 };
const TRAINING_COINS = { base: 50, perLevel: 40, perBump: 20 };
const EVOLUTION_DNA_PER_BUMP = 20;

export function stageForm(species: SpeciesEntry, stage: number): StageForm {
  if (stage >= 2) return { ...species.evo2, lvl: EVOLVE_LVL[2] };
  if (stage >= 1) return { ...species.evo, lvl: EVOLVE_LVL[1] };
  return { name: species.name, em: species.em };
}

/** In coins. */
export function trainCostFor(save: { trainBumps: number }, { lvl }: { lvl: number }): number {
  const { base, perLevel, perBump } = TRAINING_COINS;
  return base + perLevel * lvl + perBump * Math.min(save.trainBumps, TRAIN_BUMP_CAP);
}

/** In DNA. */
function evolveCostFor(save: { evoBumps: number }, { dna = 0 }: StageForm): number {
  return dna + EVOLUTION_DNA_PER_BUMP * Math.min(save.evoBumps, EVO_BUMP_CAP);
}

export function nextEvolve(
  save: { evoBumps: number; dna: number },
  creature: { sp: SpeciesId; lvl: number; stage: number },
): NextEvolution {
  const stage = stageOf(creature) + 1;
  if (stage > MAX_STAGE) return { ok: false, maxed: true };
  const form = stageForm(speciesOf(creature), stage);
  const next = { stage, cost: evolveCostFor(save, form), lvl: EVOLVE_LVL[stage], name: form.name };
  if (creature.lvl < next.lvl) return { ...next, ok: false, reason: 'level' };
  if (save.dna < next.cost) return { ...next, ok: false, reason: 'dna' };
  return { ...next, ok: true };
}
