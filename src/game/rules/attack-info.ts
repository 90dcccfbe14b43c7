// What the screens tell a player about a species' basic attack and super, in the current language.
import { funFlags } from '../core/flags';
import { own } from '../core/own';
import { mapValues } from '../core/records';
import { tk } from '../core/texts';
import { type AimShape, type Described, SPECIES_IDS, type SpeciesId, SUPER_AIM } from './creatures';

interface SuperInfo extends Described {
  readonly aimShape: AimShape;
  /** When or against whom the super serves best; empty for no hint. */
  readonly useAgainst: string;
}

/** Their redesigned super keeps the classic name and description. */
const KEEP_CLASSIC_TEXT: readonly SpeciesId[] = [
  'aquaserpent',
  'shadowpanther',
  'magmabull',
  'krakling',
  'mudgolem',
  'mistviper',
  'thornraven',
  'boulderawk',
  'thundermane',
  'emberveil',
  'ashblaze',
  'briarwing',
  'pyroclast',
];

export const MAIN_ATTACK_INFO = mapValues(
  SUPER_AIM,
  (_aimShape, sp): Described => ({
    get name() {
      return tk(`attack.main.name.${sp}`);
    },
    get desc() {
      return tk(`attack.main.desc.${sp}`);
    },
  }),
);

/** The classic supers. */
export const SUPER_INFO = mapValues(
  SUPER_AIM,
  (aimShape, sp): SuperInfo => ({
    get name() {
      return tk(`super.name.${sp}`);
    },
    aimShape,
    get desc() {
      return tk(`super.desc.${sp}`);
    },
    get useAgainst() {
      return tk(`super.target.${sp}`);
    },
  }),
);

/** The redesigned supers that have texts of their own. */
export const SUPER_INFO2: Readonly<Partial<Record<SpeciesId, Described>>> = Object.fromEntries(
  SPECIES_IDS.filter((sp) => !KEEP_CLASSIC_TEXT.includes(sp)).map((sp) => [sp, redesignedTexts(sp)]),
);

/** The super as it is played now: redesigned or classic, by the flag. */
export function superInfoFor(sp: string): SuperInfo | undefined {
  const classic = own(SUPER_INFO, sp);
  const redesigned = funFlags.on('superRedesign') ? own(SUPER_INFO2, sp) : undefined;
  if (!classic || !redesigned) return classic;
  return { name: redesigned.name, aimShape: classic.aimShape, desc: redesigned.desc, useAgainst: '' };
}

function redesignedTexts(sp: SpeciesId): Described {
  return {
    get name() {
      return tk(`super2.name.${sp}`);
    },
    get desc() {
      return tk(`super2.desc.${sp}`);
    },
  };
}
