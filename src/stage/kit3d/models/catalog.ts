// Which model file shows a species at a stage.
import { clamp } from '../../../game/core/numbers';
import { isOwnKey, own } from '../../../game/core/own';
import type { SpeciesId } from '../../../game/rules/creatures';
import type { QualityTier } from '../quality/tiers';
import { matchLodOn } from '../switches';
import { CREATURE_MODELS } from './model-table';

/** "foe" is the lighter file. */
export type ModelClass = 'hero' | 'foe';

export const STAGE_SUFFIX = ['a', 'b', 'c'] as const;
export const CREATURE_MODEL_BASE = '/models/creatures/';

export function stageLetter(stage = 0): (typeof STAGE_SUFFIX)[number] {
  return STAGE_SUFFIX[clamp(Math.floor(stage) || 0, 0, 2)];
}

export function hasModel(species: string): species is SpeciesId {
  return isOwnKey(CREATURE_MODELS, species);
}

/** The species id with its stage letter when that stage has a model of its own, else the bare id. */
export function modelVariantId(species: string, stage?: number): string {
  const letter = stageLetter(stage);
  const hasOwn = stage !== undefined && own(CREATURE_MODELS, species)?.ownModels.includes(letter);
  return hasOwn ? `${species}-${letter}` : species;
}

/** The stage that a model shows; without one asked for, that of the file with the species' bare name. */
export function modelStage(species: SpeciesId, stage?: number): number {
  if (stage !== undefined) return STAGE_SUFFIX.indexOf(stageLetter(stage));
  return CREATURE_MODELS[species].ownModels === 'bc' ? 0 : 1;
}

export function modelUrl(species: SpeciesId, modelClass: ModelClass, stage?: number): string {
  return `${CREATURE_MODEL_BASE}${modelVariantId(species, stage)}${modelClass === 'foe' ? '.foe' : ''}.glb`;
}

export function modelLod(tier: QualityTier, forceHero: boolean, matchLod = matchLodOn()): ModelClass {
  return forceHero || (tier === 'high' && !matchLod) ? 'hero' : 'foe';
}

/** A stage that reuses the model of the stage before shows its evolution by a glow of level 1 or 2. */
export function stageAuraLevel(species: string, stage: number): number {
  const reused = stage >= 1 && modelVariantId(species, stage) === modelVariantId(species, stage - 1);
  return reused ? Math.min(2, stage) : 0;
}
