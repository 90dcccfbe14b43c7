// How large a creature's painted art is drawn, and which way it looks.
import { funFlags } from '../../../game/core/flags';
import { own } from '../../../game/core/own';
import { STAGE_KEY } from '../../../game/rules/creatures';
import { FLIPPED_ART } from '../../kit3d/models/tuning';
import { formKey, type GivenStage } from '../forms';
import { ART_SCALE } from '../measured/art-scale';
import type { ArtSpriteOptions, ArtSpriteRecord } from './types';

/** The art square reaches so far above and below its anchor, in sides, and its side is so many body radii. */
export const ART_SQUARE = { above: 0.56, below: 0.44, radii: 4.4 };

const STAGE_SCALE = { a: 0.9, b: 1, c: 1.1 };
const LEAST_SIZE = { player: 118, other: 92 };

export function creatureArtScale(species: string, stage?: GivenStage): number {
  return own(ART_SCALE, formKey(species, stage)) ?? 1;
}

export function creatureStageScale(stage?: GivenStage): number {
  const letter = typeof stage === 'string' ? stage : STAGE_KEY[stage ?? 0];
  return (funFlags.on('stageSize') && own(STAGE_SCALE, letter)) || 1;
}

export function artFacesLeft(species: string): boolean {
  return FLIPPED_ART.has(species);
}

/** The art square's side before the form's own correction. */
export function baseSize(
  radius: number,
  { isPlayer, stage }: ArtSpriteRecord,
  options: ArtSpriteOptions,
): number {
  const least =
    LEAST_SIZE[isPlayer ? 'player' : 'other'] * (options.minScale ?? 1) * creatureStageScale(stage);
  return Math.max(ART_SQUARE.radii * radius, least);
}
