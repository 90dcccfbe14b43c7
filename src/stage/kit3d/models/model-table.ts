// Every species with a 3D model: how tall it stands in world units, and how it walks.
import type { SpeciesId } from '../../../game/rules/creatures';

export interface CreatureModel {
  readonly height: number;
  /** Factor on the speed of the walk and run clips. */
  readonly gait: number;
  /** The stride is measured, so that the feet keep pace with the ground. */
  readonly matchStride: boolean;
  /** Heights of the stages that have a model of their own; the others use the species' model. */
  readonly stages: { readonly a?: number; readonly b?: number; readonly c?: number };
}

export const CREATURE_MODELS: Readonly<Record<SpeciesId, CreatureModel>> = {
  sparkhorn: { height: 76.3, gait: 1.3, matchStride: true, stages: { b: 84.6, c: 79.2 } },
  swampserpent: { height: 73, gait: 1.3, matchStride: false, stages: { a: 69.8, c: 73.6 } },
  shockglacer: { height: 85.8, gait: 1.3, matchStride: true, stages: { a: 95.5, c: 89.1 } },
  briarblade: { height: 74.1, gait: 1.3, matchStride: true, stages: { a: 67.1, c: 74.8 } },
  scorchtalon: { height: 86.9, gait: 1.3, matchStride: true, stages: { b: 82.2, c: 87.3 } },
  steamdrake: { height: 78.9, gait: 1.3, matchStride: true, stages: { a: 75.7, c: 78.2 } },
  shadowpanther: { height: 85.5, gait: 1.3, matchStride: true, stages: { a: 85.3, c: 84.7 } },
  stonegolem: { height: 111.7, gait: 1.3, matchStride: false, stages: { a: 86.8, c: 114.7 } },
  gravemoth: { height: 64.9, gait: 1.3, matchStride: false, stages: { a: 88.9, c: 75.6 } },
  boltpyrax: { height: 80.6, gait: 1.3, matchStride: false, stages: { a: 86.9, c: 99.2 } },
  voidgale: { height: 78.5, gait: 1.3, matchStride: true, stages: { a: 72.6, c: 80.1 } },
  briarwing: { height: 61.6, gait: 1.3, matchStride: true, stages: { a: 65.4, c: 68.2 } },
  ashblaze: { height: 60.6, gait: 1.3, matchStride: true, stages: { a: 56.4, c: 66.1 } },
  phantomfang: { height: 71.7, gait: 1.3, matchStride: true, stages: { a: 80.7, c: 72 } },
  tidewolf: { height: 83.2, gait: 1.3, matchStride: true, stages: { a: 80.9, c: 84.5 } },
  cinderfox: { height: 85.7, gait: 1.3, matchStride: true, stages: { a: 94.1, c: 88.3 } },
  leafmantis: { height: 87.4, gait: 1.3, matchStride: false, stages: { b: 84.8, c: 84.7 } },
  galestrike: { height: 77.5, gait: 1.3, matchStride: true, stages: { b: 87.5, c: 80.6 } },
  torrentdrake: { height: 61.7, gait: 1.3, matchStride: true, stages: { a: 73.2, c: 72.7 } },
  pyroclast: { height: 64.5, gait: 1.3, matchStride: true, stages: { b: 75.5, c: 75.1 } },
  gravemoss: { height: 80.4, gait: 1.3, matchStride: true, stages: { b: 63, c: 73.4 } },
  thundermane: { height: 75, gait: 1.3, matchStride: true, stages: { a: 84.9, c: 88 } },
  voltstag: { height: 81.6, gait: 1.3, matchStride: true, stages: { b: 80, c: 73.4 } },
  embergecko: { height: 68.7, gait: 1.3, matchStride: true, stages: { b: 70.5, c: 65.1 } },
  boulderawk: { height: 79.5, gait: 1.3, matchStride: false, stages: { a: 70.3, b: 68.5, c: 67.3 } },
  rootkin: { height: 123.5, gait: 1.3, matchStride: false, stages: { a: 133.3, c: 127.6 } },
  aquaserpent: { height: 83, gait: 1.3, matchStride: false, stages: { b: 82.2, c: 80.1 } },
  lavabeast: { height: 51.3, gait: 1.3, matchStride: true, stages: { a: 37.7, c: 40.1 } },
  blazelion: { height: 77.3, gait: 1.3, matchStride: true, stages: { a: 92.1, c: 75.3 } },
  thornstag: { height: 72.9, gait: 1.3, matchStride: true, stages: { a: 94.4, c: 87.6 } },
  cryswolf: { height: 75.5, gait: 1.3, matchStride: true, stages: { a: 79.5, c: 76.3 } },
  glacieraptor: { height: 64.2, gait: 1.3, matchStride: true, stages: { a: 62.5, c: 50.8 } },
  thornraven: { height: 75.1, gait: 1.3, matchStride: false, stages: { a: 90.6, c: 77.5 } },
  ashpanther: { height: 61.4, gait: 1.3, matchStride: true, stages: { a: 69.4, c: 61.6 } },
  voltfox: { height: 79.4, gait: 1.3, matchStride: true, stages: { a: 95.7, c: 84 } },
  nightraven: { height: 79.9, gait: 1.3, matchStride: false, stages: { a: 95, c: 82.8 } },
  magmabull: { height: 61.2, gait: 1.3, matchStride: true, stages: { a: 74.6, c: 62.7 } },
  thornwolf: { height: 78.5, gait: 1.3, matchStride: true, stages: { a: 81.5, c: 77.6 } },
  mistviper: { height: 75, gait: 1.3, matchStride: false, stages: { b: 84.3, c: 98.1 } },
  mudgolem: { height: 76.9, gait: 1.3, matchStride: true, stages: { a: 89.5, c: 99.2 } },
  frostbear: { height: 64.4, gait: 1.3, matchStride: true, stages: { a: 67.5, c: 64.4 } },
  emberveil: { height: 73, gait: 1.2, matchStride: true, stages: { a: 90.8, c: 104.9 } },
  celestdragon: { height: 67.2, gait: 1.4, matchStride: true, stages: { a: 74, c: 81.2 } },
  voidwyrm: { height: 70.5, gait: 1.4, matchStride: false, stages: { a: 79.7, c: 80.1 } },
  krakling: { height: 80, gait: 1.4, matchStride: false, stages: { a: 82.1, c: 84.9 } },
  irongrove: { height: 132.6, gait: 1.4, matchStride: false, stages: { a: 117.7, c: 111.9 } },
};
