// How a species at a stage is named in tables and file names: "blazelion-c".
import { STAGE_KEY } from '../../game/rules/creatures';

/** 0 to 2, or the letter "a" to "c". */
export type GivenStage = number | string | null | undefined;

/** A letter is kept as it is; a number that is no stage counts as the first. */
export function letterOf(stage: GivenStage): string {
  return typeof stage === 'string' ? stage : (STAGE_KEY[stage ?? 0] ?? 'a');
}

export function stageIndexOf(letter: string): number {
  return Math.max(0, STAGE_KEY.findIndex((known) => known === letter));
}

export function formKey(species: string, stage: GivenStage): string {
  return `${species}-${letterOf(stage)}`;
}
