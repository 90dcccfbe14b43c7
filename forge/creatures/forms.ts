// The 138 forms and the files that belong to each.
import { SPECIES_IDS, type SpeciesId, STAGE_KEY, type Stage } from '../../src/game/rules/creatures';
import { modelVariantId } from '../../src/stage/kit3d/models/catalog';

export interface Form {
  readonly species: SpeciesId;
  readonly stage: Stage;
}

export const MODEL_FOLDER = 'models/creatures/';
export const FIGURE_FOLDER = 'assets/creatures/';
export const FALLEN_FOLDER = `${FIGURE_FOLDER}fallen/`;
export const STAGES: readonly Stage[] = [0, 1, 2];

export function formsOf(species: readonly SpeciesId[] = SPECIES_IDS): Form[] {
  return species.flatMap((id) => STAGES.map((stage) => ({ species: id, stage })));
}

/** "blazelion-a": names the form's figure, and the one that has fallen. */
export function formKey({ species, stage }: Form): string {
  return `${species}-${STAGE_KEY[stage]}`;
}

/** The ids under which a form's model and stills lie. Where every stage has its own, the middle one is also the bare species. */
export function modelIds({ species, stage }: Form): string[] {
  const own = modelVariantId(species, stage);
  const bareIsFree = STAGES.every((other) => modelVariantId(species, other) !== species);
  return bareIsFree && stage === 1 ? [own, species] : [own];
}
