// Prismatic creatures in battle: the balance numbers and each species' form.
import { isOwnKey, own } from '../core/own';
import type { SpeciesId } from './creatures';
import type { ElementId } from './data/elements';
import { PRISM_SPECIES, PRISM_TYPES } from './data/prism-forms';
import type { EchoStep, PrismPalette, PrismRider } from './prism-types';

export type * from './prism-types';
export { PRISM_SPECIES, PRISM_TYPES };

export const BAL = {
  /** Copies of one species that a merge turns into one prismatic creature. */
  COPIES: 4,
  HP_MULT: 1.3,
  ATK_MULT: 1.2,
  ABILITY_MULT: 1.2,
  /** The charge a super needs; other fighters need 10. */
  SUPER_MAX: 8,
  SELL_MULT: 4,
  OVERDRIVE_T: 4,
  OVERDRIVE_DMG: 1.2,
  /** Seconds between two counted rider hits on one target, and after which the count starts again. */
  RIDER_ICD: 0.2,
  RIDER_WINDOW: 2.5,
  WILD_CHANCE: 1 / 120,
} as const;

interface PrismaticForm extends PrismPalette {
  sp: SpeciesId;
  type: ElementId;
  /** Always ends with the overdrive. */
  echo: EchoStep[];
  rider: PrismRider;
}

type SpeciesTypes = Readonly<Record<string, { readonly type: string }>>;

/** A new record, whose steps and rider are the tables' own. An unknown species gets the fire form. */
export function formFor(speciesTable: SpeciesTypes, sp: SpeciesId): PrismaticForm {
  const listedType = own(speciesTable, sp)?.type;
  const type = isOwnKey(PRISM_TYPES, listedType) ? listedType : 'fire';
  const form = { ...PRISM_TYPES[type], ...own(PRISM_SPECIES, sp) };
  return { sp, type, ...form, echo: [...form.echo, { op: 'overdrive', t: BAL.OVERDRIVE_T }] };
}
