// The player's creatures as the screens ask for them: who leads, what they are called, what growing costs.
import { esc } from '../../game/core/escape';
import { own } from '../../game/core/own';
import { MV } from '../../game/core/registry';
import type { CreatureRecord } from '../../game/meta/save-record';
import { powerScore, speciesOf, stageOf } from '../../game/rules/combat';
import { EVOLVE_LVL, type SpeciesEntry } from '../../game/rules/creatures';
import { S } from './store';

type Form = Pick<CreatureRecord, 'sp'> & Partial<Pick<CreatureRecord, 'stage'>>;

export interface StageForm {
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
export const TRAIN_BUMP_CAP = 15;
export const EVO_BUMP_CAP = 15;
const TRAINING_COINS = { base: 50, perLevel: 40, perBump: 20 };
const EVOLUTION_DNA_PER_BUMP = 20;

/** The chosen fighter, else the strongest creature; the earliest wins a tie. */
export function leadCreature(): CreatureRecord | null {
  if (!S.creatures.length) return null;
  const chosen = creatureByUid(S.selectedFighter);
  return chosen ?? S.creatures.reduce((best, next) => (powerScore(next) > powerScore(best) ? next : best));
}

export function creatureByUid(uid: unknown): CreatureRecord | undefined {
  return S.creatures.find((creature) => creature.uid === uid);
}

/** False while no match adds to a creature's own trophies: screens then show neither them nor what they earn. */
export function creatureTrophiesCount(): boolean {
  return MV.trackCreatureTrophies !== undefined;
}

export function creatureTrophiesOf(uid: string): number {
  return own(S.creatureTrophies ?? {}, uid) ?? 0;
}

/** How many creatures are neither breeding, nor working in the sanctuary, nor left out. */
export function freeFighterCount(leftOut: readonly string[] = []): number {
  const busy = new Set([...leftOut, ...(MV.nurseryUIDs?.() ?? []), ...(MV.sanctuaryWorkerUids?.() ?? [])]);
  return S.creatures.filter(({ uid }) => !busy.has(uid)).length;
}

export function evolved(creature: Form): boolean {
  return stageOf(creature) > 0;
}

export function stageForm(species: SpeciesEntry, stage: number): StageForm {
  if (stage >= 2) return { ...species.evo2, lvl: EVOLVE_LVL[2] };
  if (stage >= 1) return { ...species.evo, lvl: EVOLVE_LVL[1] };
  return { name: species.name, em: species.em };
}

export function displayName(creature: Form): string {
  return stageForm(speciesOf(creature), stageOf(creature)).name;
}

export const creatureLabel = displayName;

export function displayEm(creature: Form): string {
  return stageForm(speciesOf(creature), stageOf(creature)).em;
}

/** Empty unless the nickname says something that the form's name does not. */
export function creatureNick(creature: CreatureRecord): string {
  const nickname = MV.nick?.label(creature, '') ?? '';
  return nickname.toLowerCase() === displayName(creature).toLowerCase() ? '' : nickname;
}

export function creatureNickHTML(creature: CreatureRecord, className = 'cr-nick'): string {
  const nickname = creatureNick(creature);
  return nickname && `<div class="${className}">“${esc(nickname)}”</div>`;
}

export function trainCostFor({ lvl }: Pick<CreatureRecord, 'lvl'>): number {
  const { base, perLevel, perBump } = TRAINING_COINS;
  return base + perLevel * lvl + perBump * Math.min(S.trainBumps, TRAIN_BUMP_CAP);
}

export function evolveCostFor({ dna = 0 }: StageForm): number {
  return dna + EVOLUTION_DNA_PER_BUMP * Math.min(S.evoBumps, EVO_BUMP_CAP);
}

export function nextEvolve(creature: CreatureRecord): NextEvolution {
  const stage = stageOf(creature) + 1;
  if (stage > MAX_STAGE) return { ok: false, maxed: true };
  const form = stageForm(speciesOf(creature), stage);
  const next = { stage, cost: evolveCostFor(form), lvl: EVOLVE_LVL[stage], name: form.name };
  if (creature.lvl < next.lvl) return { ...next, ok: false, reason: 'level' };
  if (S.dna < next.cost) return { ...next, ok: false, reason: 'dna' };
  return { ...next, ok: true };
}
