// The numbers that make each creature look right on the screen.
import { own } from '../../../game/core/own';
import { fighterRadius } from '../../../game/rules/combat';
import type { SpeciesId } from '../../../game/rules/creatures';
import { STAGE_SUFFIX, stageLetter } from './catalog';
import { ART_SCALE, ART_TRIM } from './size-tables';

/** How the flat picture of a dark species is kept readable. */
export interface RimLift {
  readonly rim: number;
  /** How much its shadows are lifted. */
  readonly lift: number;
  readonly relief: number;
  readonly bob: number;
}

export const STAGE_SIZE = [0.9, 1, 1.1] as const;
/** A flying fighter's body is raised by this many radii. */
export const FLY_LIFT = 0.8;
const DISPLAY_BASE = 160;
const OTHERS_SIZE = 0.96;

export const RIM_LIFT: Readonly<Partial<Record<SpeciesId, RimLift>>> = {
  thornraven: { rim: 0.9, lift: 0.28, relief: 1.5, bob: 1.5 },
  voidwyrm: { rim: 1, lift: 0.32, relief: 1.5, bob: 1.35 },
  nightraven: { rim: 1, lift: 0.3, relief: 1.5, bob: 1.5 },
  phantomfang: { rim: 0.9, lift: 0.28, relief: 1.4, bob: 1.25 },
  emberveil: { rim: 0.7, lift: 0.14, relief: 1.35, bob: 1.35 },
  voidgale: { rim: 1, lift: 0.3, relief: 1.5, bob: 1.4 },
  ashpanther: { rim: 0.8, lift: 0.18, relief: 1.35, bob: 1.2 },
  thornstag: { rim: 0.6, lift: 0.08, relief: 1.35, bob: 1.2 },
};

/** Species whose painted picture faces the other way. */
export const FLIPPED_ART: ReadonlySet<string> = new Set<SpeciesId>([
  'blazelion',
  'voltfox',
  'magmabull',
  'voltstag',
  'scorchtalon',
  'thornwolf',
  'phantomfang',
  'boulderawk',
  'aquaserpent',
  'ashblaze',
  'celestdragon',
  'mudgolem',
  'pyroclast',
  'voidwyrm',
]);

/** The drawn height of a fighter's picture. The player's own is drawn larger than the rest. */
export function displaySize(
  species: SpeciesId,
  stage: number | undefined,
  radius: number,
  isOwn: boolean,
): number {
  const letter = stageLetter(stage);
  const correction = (own(ART_SCALE, species)?.[letter] ?? 1) * (own(ART_TRIM, species)?.[letter] ?? 1);
  const stageSize = STAGE_SIZE[STAGE_SUFFIX.indexOf(letter)];
  return Math.max(5 * radius, DISPLAY_BASE) * stageSize * correction * (isOwn ? 1 : OTHERS_SIZE);
}

/** The factor on a model of its usual size (`bodySize`), so that it fills a ring of any radius. */
export function modelScaleFor(stage: number, radius: number, isOwn: boolean): number {
  return (radius / fighterRadius(stage)) * (isOwn ? 1 : OTHERS_SIZE);
}
