// Every species with a 3D model: how it walks, and how its files are named.
import type { SpeciesId } from '../../../game/rules/creatures';

/**
 * One row's walking and file-naming facts. Stages are numbered from 0 and lettered a, b, c, and
 * ownModels lists those that carry their letter in the file name. With 'ac' the middle stage has
 * the bare name, so frostbear at stage 1 is frostbear.glb; with 'bc' the first stage has it. 'abc'
 * leaves no bare name, so boulderawk at stage 1 is boulderawk-b. A gait of 1.3 plays a clip 30
 * percent faster, so 1.3 seconds of clip pass in one second.
 */
interface CreatureModel {
  /** Factor on the speed of the walk and run clips. */
  readonly gait: number;
  /** The stride is measured, so that the feet keep pace with the ground. */
  readonly matchStride: boolean;
  /** The letters of the stages whose files carry that letter; the other uses the species' bare name. */
  readonly ownModels: 'ac' | 'bc' | 'abc';
}

/**
 * The Record type makes the compiler demand a row for each SpeciesId and reject a key that is not
 * one, so a new species needs its row here before the code type-checks. Readonly holds only at
 * compile time; the object is not frozen. ownModels has to agree with the files that exist: a
 * letter too many or too few names an address without a file, and that load rejects. Most rows use
 * a gait of 1.3; emberveil is slower, and the last four are faster.
 */
export const CREATURE_MODELS: Readonly<Record<SpeciesId, CreatureModel>> = {
  sparkhorn: { gait: 1.3, matchStride: true, ownModels: 'bc' },
  swampserpent: { gait: 1.3, matchStride: false, ownModels: 'ac' },
  shockglacer: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  briarblade: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  scorchtalon: { gait: 1.3, matchStride: true, ownModels: 'bc' },
  steamdrake: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  shadowpanther: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  stonegolem: { gait: 1.3, matchStride: false, ownModels: 'ac' },
  gravemoth: { gait: 1.3, matchStride: false, ownModels: 'ac' },
  boltpyrax: { gait: 1.3, matchStride: false, ownModels: 'ac' },
  voidgale: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  briarwing: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  ashblaze: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  phantomfang: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  tidewolf: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  cinderfox: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  leafmantis: { gait: 1.3, matchStride: false, ownModels: 'bc' },
  galestrike: { gait: 1.3, matchStride: true, ownModels: 'bc' },
  torrentdrake: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  pyroclast: { gait: 1.3, matchStride: true, ownModels: 'bc' },
  gravemoss: { gait: 1.3, matchStride: true, ownModels: 'bc' },
  thundermane: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  voltstag: { gait: 1.3, matchStride: true, ownModels: 'bc' },
  embergecko: { gait: 1.3, matchStride: true, ownModels: 'bc' },
  boulderawk: { gait: 1.3, matchStride: false, ownModels: 'abc' },
  rootkin: { gait: 1.3, matchStride: false, ownModels: 'ac' },
  aquaserpent: { gait: 1.3, matchStride: false, ownModels: 'bc' },
  lavabeast: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  blazelion: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  thornstag: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  cryswolf: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  glacieraptor: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  thornraven: { gait: 1.3, matchStride: false, ownModels: 'ac' },
  ashpanther: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  voltfox: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  nightraven: { gait: 1.3, matchStride: false, ownModels: 'ac' },
  magmabull: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  thornwolf: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  mistviper: { gait: 1.3, matchStride: false, ownModels: 'bc' },
  mudgolem: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  frostbear: { gait: 1.3, matchStride: true, ownModels: 'ac' },
  emberveil: { gait: 1.2, matchStride: true, ownModels: 'ac' },
  celestdragon: { gait: 1.4, matchStride: true, ownModels: 'ac' },
  voidwyrm: { gait: 1.4, matchStride: false, ownModels: 'ac' },
  krakling: { gait: 1.4, matchStride: false, ownModels: 'ac' },
  irongrove: { gait: 1.4, matchStride: false, ownModels: 'ac' },
};
