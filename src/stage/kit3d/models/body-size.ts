// How large each form stands in a match. The bare body decides, so that antlers and tails make no creature small.
import { clamp01, lerp } from '../../../game/core/numbers';
import { fighterRadius } from '../../../game/rules/combat';
import type { SpeciesId } from '../../../game/rules/creatures';
import { BODY_TABLE } from './body-table';
import { modelStage } from './catalog';

/** In world units, for a fighter of its stage's usual radius. */
interface BodySize {
  /** Of the whole model, ornament and all. */
  readonly height: number;
  /** Half of the body's length or width, whichever is larger. */
  readonly radius: number;
  /** How far the middle of the body lies ahead of the model's origin. */
  readonly middle: number;
}

/**
 * A body's bulk in fighter radii. At 1.9 it covers as much as its ring encloses, and the near camera makes a tall one
 * larger still. A species that grows wings or a train gets less, or it would tower over the others and hide the fight.
 */
const FILL = { plain: 1.95, ornate: 1.5 };
/** An elder's whole bulk against its body's, from which on it counts as wholly ornate. */
const ORNATE = 1.7;
/** The least growth from one stage to the next. A body that stretches out must still stand a little taller. */
const LEAST_GROWTH = { bulk: 1.17, height: 1.07 };

export function bodySize(species: SpeciesId, stage?: number): BodySize {
  const shown = modelStage(species, stage);
  const { top, width, length, middle } = BODY_TABLE[species][shown];
  const scale = worldScale(species, shown);
  return { height: top * scale, radius: (Math.max(width, length) / 2) * scale, middle: middle * scale };
}

/** World units for each unit of the model's file. */
function worldScale(species: SpeciesId, stage: number): number {
  const body = BODY_TABLE[species][stage];
  const filling = (fillOf(species) * fighterRadius(stage)) / body.bulk;
  if (stage === 0) return filling;
  const younger = BODY_TABLE[species][stage - 1];
  const grown = (measure: 'bulk' | 'height'): number =>
    (worldScale(species, stage - 1) * younger[measure] * LEAST_GROWTH[measure]) / body[measure];
  return Math.max(filling, grown('bulk'), grown('height'));
}

function fillOf(species: SpeciesId): number {
  const { bulk, spread } = BODY_TABLE[species][2];
  return lerp(FILL.plain, FILL.ornate, clamp01((spread / bulk - 1) / (ORNATE - 1)));
}
