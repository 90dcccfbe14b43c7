// The species that the player can field, the best creature of each, and the one chosen to fight.

import { own } from '../../game/core/own';
import type { CreatureRecord, SaveRecord } from '../../game/meta/save-record';
import { seniorityOf, stageOf } from '../../game/rules/combat';
import { isSpeciesId, SPECIES, SPECIES_IDS, type SpeciesId } from '../../game/rules/creatures';
import { leadCreature } from './roster';
import { S } from './store';

interface RosterEntry {
  uid: string;
  sp: SpeciesId;
  lvl: number;
  stage: number;
  prism: 0 | 1;
}

interface DuelRoster {
  /** In catalogue order. */
  list: SpeciesId[];
  stage: Partial<Record<SpeciesId, number>>;
  best: Partial<Record<SpeciesId, RosterEntry>>;
  /** By species and "|n" for normal or "|p" for prismatic. */
  variants: Record<string, RosterEntry>;
}

type ChosenFighter = Omit<RosterEntry, 'uid'> & { uid?: string; dispStage: number };

/** What a save without creatures may field. */
const DEFAULT_DUEL_SPECIES: readonly SpeciesId[] = [
  'blazelion',
  'aquaserpent',
  'thornstag',
  'voltfox',
  'stonegolem',
  'nightraven',
  'embergecko',
  'frostbear',
  'leafmantis',
  'cryswolf',
  'shadowpanther',
];
const DEFAULT_FIGHTER = { lvl: 7, stage: 1, prism: 0 } as const;

export function buildDuelRoster(record: Pick<SaveRecord, 'creatures' | 'selectedFighter'> = S): DuelRoster {
  const { stage, best, variants }: Omit<DuelRoster, 'list'> = { stage: {}, best: {}, variants: {} };
  const entries = record.creatures.flatMap(entryOf);
  for (const entry of entries) {
    const variant = `${entry.sp}|${entry.prism ? 'p' : 'n'}`;
    stage[entry.sp] = Math.max(stage[entry.sp] ?? 0, entry.stage);
    best[entry.sp] = better(best[entry.sp], entry);
    variants[variant] = better(own(variants, variant), entry);
  }
  const chosen = entries.find(({ uid }) => uid === record.selectedFighter);
  if (chosen) {
    best[chosen.sp] = chosen;
    stage[chosen.sp] = chosen.stage;
  }
  const owned = SPECIES_IDS.filter((sp) => sp in stage);
  return { list: owned.length ? owned : [...DEFAULT_DUEL_SPECIES], stage, best, variants };
}

/** The lead, or the player's best creature of another species. */
export function chosenFighter(sp?: SpeciesId): ChosenFighter {
  const { list, best } = buildDuelRoster({ ...S, selectedFighter: leadCreature()?.uid });
  const species = sp ?? leadCreature()?.sp ?? list[0];
  const fighter = best[species] ?? { sp: species, ...DEFAULT_FIGHTER };
  return { ...fighter, dispStage: fighter.stage };
}

/** The fighter as a room's seat shows it. */
export function creatureSummary() {
  const { sp, lvl, stage, prism } = chosenFighter();
  return { sp, lvl, stage, em: SPECIES[sp].em, ...(prism ? { prism } : {}) };
}

/** A creature as other players see it. */
export function publicCreature(creature: CreatureRecord, record: Pick<SaveRecord, 'creatureTrophies'> = S) {
  const { uid, sp } = creature;
  const tro = Math.max(0, Math.floor(own(record.creatureTrophies ?? {}, uid) ?? 0));
  const lvl = Math.max(1, creature.lvl);
  return { uid, sp, lvl, stage: stageOf(creature), tro, ...(creature.prism ? { prism: 1 } : {}) };
}

function entryOf(creature: CreatureRecord): RosterEntry[] {
  const { uid, sp, lvl, prism } = creature;
  if (!isSpeciesId(sp)) return [];
  return [{ uid, sp, lvl: Math.max(1, lvl), stage: stageOf(creature), prism: prism ? 1 : 0 }];
}

/** The earlier creature stays on a tie. */
function better(held: RosterEntry | undefined, challenger: RosterEntry): RosterEntry {
  return held && seniorityOf(held) >= seniorityOf(challenger) ? held : challenger;
}
