// The creature catalogue: one source for the page, the match frame and the server.
// Names and descriptions are looked up when read, so the tables always speak the current language.
import { isOwnKey } from '../core/own';
import { keysOf, mapValues } from '../core/records';
import { register } from '../core/registry';
import { t, tk } from '../core/texts';
import { CYCLE, ELEMENT_ROWS, type ElementId, SPEED_MOD } from './data/elements';
import type { ShotShape } from './data/shot-shapes';
import { SPECIES_ROWS, type SpeciesId } from './data/species';
import { SUPER_AIM_GEOM } from './data/super-aim';
import type {
  AbilityEntry,
  AbilityRow,
  AimShape,
  EvolvedForm,
  SpeciesEntry,
  SpeciesRow,
  TypeEntry,
} from './species-types';

export type * from './species-types';
export type { ElementId, ShotShape, SpeciesId };
export { CYCLE, SPEED_MOD, SUPER_AIM_GEOM };

export const MAXLVL = 11;
export const STAGE_MULT = [1, 1.3, 1.625] as const;
/** The level at which each stage becomes reachable. */
export const EVOLVE_LVL = [0, 5, 9] as const;
/** Art and models name a form by species id and this key: "blazelion-b". */
export const STAGE_KEY = ['a', 'b', 'c'] as const;

/** In dex order; the first is the fallback for an unknown id. */
export const SPECIES_IDS: readonly SpeciesId[] = keysOf(SPECIES_ROWS);
export const ELEMENT_IDS: readonly ElementId[] = keysOf(ELEMENT_ROWS);

export const TYPES: Readonly<Record<ElementId, TypeEntry>> = mapValues(ELEMENT_ROWS, (row, id) => ({
  get name() {
    return t(`type.name.${id}`);
  },
  ...row,
}));

export const SPECIES = mapValues(SPECIES_ROWS, speciesEntry);
export const PROJ_SHAPES = mapValues(SPECIES_ROWS, (row): ShotShape => row.shot);
export const SUPER_AIM = mapValues(SPECIES_ROWS, (row): AimShape => row.superAim);
const SUPER_SPECIES: ReadonlySet<string> = new Set(SPECIES_IDS);
export const MEGA_AB = mapValues(SPECIES_ROWS, (row, id) =>
  abilityEntry(
    { type: row.type, power: row.megaPower, effect: 'dmg' },
    `attack.mega.name.${id}`,
    `attack.mega.desc.${id}`,
  ),
);

export function isSpeciesId(id: unknown): id is SpeciesId {
  return typeof id === 'string' && isOwnKey(SPECIES_ROWS, id);
}

export function typeColour(sp: SpeciesId): string {
  return TYPES[SPECIES[sp].type].color;
}

export function speciesOfRarity(rarity: string): SpeciesId[] {
  return SPECIES_IDS.filter((sp) => SPECIES[sp].rarity === rarity);
}

export function isElementId(id: unknown): id is ElementId {
  return typeof id === 'string' && isOwnKey(ELEMENT_ROWS, id);
}

const creatures = {
  TYPES,
  CYCLE,
  MAXLVL,
  STAGE_MULT,
  EVOLVE_LVL,
  SPEED_MOD,
  PROJ_SHAPES,
  SPECIES,
  SUPER_SPECIES,
  SUPER_AIM,
  SUPER_AIM_GEOM,
  MEGA_AB,
};

declare module '../core/registry' {
  interface Modules {
    creatures: typeof creatures;
    data: typeof creatures;
  }
}
register('creatures', creatures);
register('data', creatures);

function speciesEntry(row: SpeciesRow, id: SpeciesId): SpeciesEntry {
  const nameKey = `species.name.${id}`;
  const entry: SpeciesEntry = {
    get name() {
      return tk(nameKey);
    },
    type: row.type,
    em: row.em,
    rarity: row.rarity,
    baseHp: row.baseHp,
    baseAtk: row.baseAtk,
    evo: evolvedForm(`species.evo.name.${id}`, row.evolvedEm?.[0] ?? row.em, row.dna[0]),
    evo2: evolvedForm(`species.evo2.name.${id}`, row.evolvedEm?.[1] ?? row.em, row.dna[1]),
    ...(row.starter && { starter: true }),
    ...(row.breed && { breed: true }),
    ab: [
      abilityEntry(row.abilities[0], `attack.name.${id}-1`, `attack.desc.${id}-1`),
      abilityEntry(row.abilities[1], `attack.name.${id}-2`, `attack.desc.${id}-2`),
    ],
  };
  if (row.lore)
    Object.defineProperty(entry, 'lore', { enumerable: true, get: () => tk(`species.lore.${id}`) });
  return entry;
}

function evolvedForm(nameKey: string, em: string, dna: number): EvolvedForm {
  return {
    get name() {
      return tk(nameKey);
    },
    em,
    dna,
  };
}

function abilityEntry(row: AbilityRow, nameKey: string, descKey: string): AbilityEntry {
  return {
    get name() {
      return tk(nameKey);
    },
    type: row.type,
    power: row.power,
    effect: row.effect,
    get desc() {
      return tk(descKey);
    },
  };
}
