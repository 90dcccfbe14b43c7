// How a species at a stage is named in tables and file names: "blazelion-c".
import { STAGE_KEY } from '../../game/rules/creatures';

/** 0 to 2, or the letter "a" to "c". */
export type GivenStage = number | string | null | undefined;

const LETTERS: readonly string[] = STAGE_KEY;

/** A letter is kept as it is; a number that is no stage counts as the first. */
export function letterOf(stage: GivenStage): string {
  return typeof stage === 'string' ? stage : (LETTERS[stage ?? 0] ?? 'a');
}

export function stageIndexOf(letter: string): number {
  return Math.max(0, LETTERS.indexOf(letter));
}

export function formKey(species: string, stage: GivenStage): string {
  return `${species}-${letterOf(stage)}`;
}
