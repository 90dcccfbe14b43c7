// The colours of each kind of facility. A kind names only what sets it apart.

import { own } from '../../../../game/core/own';
import type { FacilityType } from '../../../../game/meta/sanctuary/catalogue';
import type { Tone } from '../../../kit3d/geometry';

/**
 * Paints every kind of facility from one shared set of roles. A lookup by kind starts from these
 * defaults and lays the kind's own changes over them, so a kind that leaves a role out still gets
 * a colour for it. The keys here also define which roles exist, and the types below follow from
 * them.
 */
const DEFAULTS = {
  stone: 0xcfc2a8,
  stoneLo: 0x94836c,
  plaster: 0xf0e2c4,
  wood: 0xb47c46,
  woodLo: 0x744a2c,
  roof: 0x4fa244,
  roofLo: 0x31702f,
  trim: 0xe2b85a,
  gold: 0xffc94a,
  glass: 0xffd27a,
  accent: 0x5fe08a,
  cloth: 0x2f7a3a,
  leaf: 0x3f8a2e,
  leafHi: 0x9bd04a,
  iron: 0x4a4a58,
};

/**
 * Taken from the defaults, so a new role has to be given a default before any kind may change it.
 */
type PaletteRole = keyof typeof DEFAULTS;
export type FacilityPalette = Readonly<Record<PaletteRole, Tone>>;

/**
 * Two kinds share this object, so a change here repaints both.
 */
const GEM_SHRINE = {
  stone: 0xe2dac8,
  stoneLo: 0xa0968a,
  roof: 0x6e90ea,
  roofLo: 0x4460b8,
  accent: 0xb48aff,
  cloth: 0x3a50a8,
};

/**
 * `satisfies` makes the compiler demand an entry for each facility type and reject a role that has
 * no default.
 */
const CHANGES = {
  hq: {
    stone: 0xd8c8a6,
    stoneLo: 0x9a8462,
    roof: 0x4c9cd4,
    roofLo: 0x2a6aa6,
    accent: 0x6cf08a,
    cloth: 0xd8414e,
  },
  research: {
    stone: 0xbcc6ce,
    stoneLo: 0x7a8694,
    roof: 0xe0905a,
    roofLo: 0x4fb4a2,
    trim: 0xd8a850,
    glass: 0x7ff0ff,
    accent: 0x5ff0a0,
    cloth: 0x2a6aa8,
  },
  training: { wood: 0xc48a4a, woodLo: 0x7c5030, roof: 0xd8624a, roofLo: 0x9a3c30, cloth: 0xd0402e },
  habitat: {
    plaster: 0xf4e6c8,
    wood: 0xc48a4a,
    woodLo: 0x7c5030,
    roof: 0xe0964c,
    roofLo: 0xb0603a,
    cloth: 0xd8602c,
  },
  magiclibrary: {
    stone: 0xbeb6d6,
    stoneLo: 0x7c7498,
    roof: 0x9c7cf2,
    roofLo: 0x6a4cc4,
    glass: 0xd8a0ff,
    accent: 0xb07aff,
    cloth: 0x6a3ab0,
  },
  gemshrine: GEM_SHRINE,
  crystalshrine: GEM_SHRINE,
  explorergate: {
    stone: 0xc2b48e,
    stoneLo: 0x7e7058,
    glass: 0xffb03a,
    accent: 0xffb03a,
    cloth: 0x2a4a9a,
  },
  prismforge: {
    stone: 0xaca6ba,
    stoneLo: 0x686078,
    roof: 0x7678b8,
    roofLo: 0x4c4a86,
    trim: 0xd49a50,
    glass: 0xff9a4a,
    cloth: 0x7a3ab0,
  },
  nursery: { plaster: 0xfff0dc, wood: 0xc48a4a, roof: 0xf2c872, roofLo: 0xc29444, cloth: 0xff8ab0 },
} satisfies Record<FacilityType | 'crystalshrine', Partial<Record<PaletteRole, number>>>;

/** An unknown kind is built, and so painted, as a headquarters. */
export function facilityPalette(type: string): FacilityPalette {
  // The later spread wins: a nursery gets its own cloth, 0xff8ab0, but keeps the default trim,
  // 0xe2b85a.
  return { ...DEFAULTS, ...(own(CHANGES, type) ?? CHANGES.hq) };
}
