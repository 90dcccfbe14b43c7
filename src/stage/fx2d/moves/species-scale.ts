// How much larger or smaller a species' super is drawn than its recipe says. The rest play at 1.
import type { SpeciesId } from '../../../game/rules/creatures';

export const SPECIES_SCALE: Readonly<Partial<Record<SpeciesId, number>>> = {
  embergecko: 1.6,
  steamdrake: 1.6,
  thornraven: 1.5,
  torrentdrake: 1.5,
  shockglacer: 1.5,
  celestdragon: 1.5,
  briarblade: 1.4,
  thornwolf: 1.4,
  briarwing: 1.4,
  cinderfox: 1.4,
  blazelion: 1.4,
  sparkhorn: 1.3,
  gravemoth: 1.3,
  magmabull: 1.3,
  voltstag: 1.3,
  phantomfang: 1.2,
  aquaserpent: 1.2,
  mistviper: 0.85,
  frostbear: 0.85,
  boltpyrax: 0.8,
  glacieraptor: 0.8,
  swampserpent: 0.8,
  krakling: 0.75,
  scorchtalon: 0.7,
};
