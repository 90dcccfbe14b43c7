// An actor factory for every species: the right file, fallback, size and gait.
import { mapValues } from '../../../game/core/records';
import type { SpeciesId } from '../../../game/rules/creatures';
import { bodySize } from '../models/body-size';
import { type ModelClass, modelStage, modelUrl } from '../models/catalog';
import { FORM_TABLE } from '../models/form-table';
import { CREATURE_MODELS } from '../models/model-table';
import { type CreatureActor, createCreatureActor } from './creature-actor';
import type { RigOptions } from './rigged-body';

interface SpeciesActorOptions extends Pick<RigOptions, 'shadowShape'> {
  readonly cls?: ModelClass;
  readonly stage?: number;
  readonly smooth?: boolean;
  /** Draws all of the creature at once. */
  readonly asOne?: boolean;
}

/** Every model file faces +z; an actor faces +x. */
const MODEL_YAW_FIX = Math.PI / 2;

export const CREATURE_ACTORS = mapValues(
  CREATURE_MODELS,
  (_, species) =>
    (options: SpeciesActorOptions = {}) =>
      speciesActor(species, options),
);

function speciesActor(
  species: SpeciesId,
  { cls = 'hero', stage, smooth = cls === 'hero', asOne, shadowShape }: SpeciesActorOptions,
): CreatureActor {
  const { strides, hero, foe } = FORM_TABLE[species][modelStage(species, stage)];
  return createCreatureActor({
    url: modelUrl(species, cls, stage),
    // Offline the lighter file may be there alone.
    fallbackUrl: modelUrl(species, cls === 'foe' ? 'hero' : 'foe', stage),
    ...bodySize(species, stage),
    rest: cls === 'foe' ? foe : hero,
    strides,
    gait: CREATURE_MODELS[species].gait,
    smooth,
    asOne,
    shadowShape,
    yawFix: MODEL_YAW_FIX,
  });
}
