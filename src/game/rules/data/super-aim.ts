// The reach of the classic supers, for those species whose super has a drawable shape.
import type { SpeciesId } from './species';

/**
 * `kind` decides which of the other fields exist, so code has to check it before reading a size:
 * `range` is there on a fan and a wave, but a cone and a line have `len` instead. A new shape
 * needs its own member here before a row below can use it.
 */
type SuperAimGeometry =
  | { readonly kind: 'cone'; readonly len: number; readonly half: number }
  | { readonly kind: 'fan'; readonly range: number; readonly spread: number }
  | { readonly kind: 'wave'; readonly range: number; readonly r: number }
  | { readonly kind: 'circle'; readonly dist: number; readonly radius: number }
  | { readonly kind: 'line'; readonly len: number; readonly width: number };

/**
 * The declared type makes the compiler reject an unknown species, or a row whose fields don't fit
 * its `kind`. Because of `Partial`, a species left out is no error: looking it up gives
 * `undefined`, and the reader must handle that. `Readonly` here and on the fields holds at compile
 * time only; the object is not frozen, and every reader shares the same rows.
 */
export const SUPER_AIM_GEOM: Readonly<Partial<Record<SpeciesId, SuperAimGeometry>>> = {
  blazelion: { kind: 'cone', len: 210, half: 0.6 },
  leafmantis: { kind: 'cone', len: 200, half: 0.6 },
  mistviper: { kind: 'cone', len: 200, half: 0.6 },
  voltfox: { kind: 'fan', range: 1800, spread: 0.7 },
  embergecko: { kind: 'fan', range: 1020, spread: 1.04 },
  steamdrake: { kind: 'fan', range: 1080, spread: 1.12 },
  voltstag: { kind: 'fan', range: 1200, spread: 1.2 },
  thornraven: { kind: 'fan', range: 1020, spread: 1.12 },
  torrentdrake: { kind: 'fan', range: 1050, spread: 1.12 },
  briarwing: { kind: 'fan', range: 990, spread: 1.6 },
  shockglacer: { kind: 'fan', range: 1140, spread: 1.2 },
  aquaserpent: { kind: 'wave', range: 2400, r: 72 },
  tidewolf: { kind: 'wave', range: 2080, r: 64 },
  phantomfang: { kind: 'wave', range: 2240, r: 68 },
  frostbear: { kind: 'circle', dist: 200, radius: 100 },
  celestdragon: { kind: 'circle', dist: 208, radius: 36 },
  boltpyrax: { kind: 'circle', dist: 180, radius: 110 },
  glacieraptor: { kind: 'circle', dist: 190, radius: 120 },
  irongrove: { kind: 'circle', dist: 160, radius: 100 },
  scorchtalon: { kind: 'circle', dist: 200, radius: 110 },
  swampserpent: { kind: 'circle', dist: 160, radius: 110 },
  rootkin: { kind: 'circle', dist: 140, radius: 110 },
  voidgale: { kind: 'circle', dist: 160, radius: 180 },
  krakling: { kind: 'circle', dist: 180, radius: 120 },
  voidwyrm: { kind: 'circle', dist: 190, radius: 180 },
  magmabull: { kind: 'line', len: 462, width: 44 },
  cinderfox: { kind: 'line', len: 220, width: 36 },
  gravemoth: { kind: 'line', len: 360, width: 28 },
  briarblade: { kind: 'line', len: 200, width: 40 },
  thornwolf: { kind: 'line', len: 210, width: 44 },
  sparkhorn: { kind: 'line', len: 215, width: 44 },
};
