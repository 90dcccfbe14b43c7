// Young stages are drawn smaller than their room allows, so that each stage is taller and larger than the one before.
import { entriesOf } from '../../../../game/core/records';
import type { SpeciesId } from '../../../../game/rules/creatures';
import type { BodyMeasure } from '../../../kit3d/models/body-measure';
import { BODY_TABLE } from '../../../kit3d/models/body-table';
import { STAGE_SIZE } from '../../../kit3d/models/tuning';

interface StagedForm {
  readonly sp: SpeciesId;
  readonly stage: number;
}

/** From one stage to the next. Antlers and flames may do much of the growing, but the head never sinks. */
const LEAST_GROWTH = { top: 1.1, spread: 1.1, height: 1.07 } as const;

/** Of the room on a platform. An elder's wings and tail must fit there too, which can leave its body less than a youth's. */
export function platformShare({ sp, stage }: StagedForm): number {
  const usual = STAGE_SIZE[stage] / Math.max(...STAGE_SIZE);
  const [own, older] = BODY_TABLE[sp].slice(stage);
  if (!older) return usual;
  return Math.min(
    usual,
    platformShare({ sp, stage: stage + 1 }) * shareBeside(older, older.fit, own, own.fit),
  );
}

/** Of the art's height, for both creatures of an evolution. */
export function evolvingShare({ sp, stage }: StagedForm, to: number): number {
  if (stage >= to) return 1;
  const [own, older] = [BODY_TABLE[sp][stage], BODY_TABLE[sp][to]];
  return Math.min(STAGE_SIZE[stage] / STAGE_SIZE[to], shareBeside(older, 1 / older.top, own, 1 / own.top));
}

/** How much of its own scale is left to a form, so that it looks younger than one drawn at `olderScale`. */
function shareBeside(older: BodyMeasure, olderScale: number, own: BodyMeasure, ownScale: number): number {
  const shares = entriesOf(LEAST_GROWTH).map(([measure, least]) => older[measure] / own[measure] / least);
  return (Math.min(...shares) * olderScale) / ownScale;
}
