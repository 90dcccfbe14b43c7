// Painted landscapes, built back to front like a gouache: sky, ridges that fade into haze, water, a clearing,
// then dark leaves close to the eye. The same composition always gives the same picture.
import { paintClearing, paintFlowers, paintLake } from './clearing';
import type { Composition, Landmark, LandmarkKind } from './composition';
import { paintFigure } from './figure';
import { dragWetPaint, paintForeground, paintRim, paintShafts } from './finish';
import { paintCottage, paintPumpkin, paintStall } from './homesteads';
import { Painter } from './painter';
import { paintRidge } from './ridges';
import { paintSky } from './sky';
import { paintDrifts } from './snow';
import { paintStanding } from './standing';
import { paintStone, STONE_FOOT } from './stone';
import {
  paintArch,
  paintFalls,
  paintGreatTree,
  paintIsle,
  paintMenhir,
  paintShards,
  paintVolcano,
} from './wonders';

/** The contours of what stands beyond the clearing. */
const FAINT = 0.6;

const LANDMARKS: Record<LandmarkKind, (painter: Painter, place: Landmark) => void> = {
  isle: paintIsle,
  tree: paintGreatTree,
  shards: paintShards,
  arch: paintArch,
  falls: paintFalls,
  volcano: paintVolcano,
  menhir: paintMenhir,
  cottage: paintCottage,
  stall: paintStall,
  pumpkin: paintPumpkin,
  figure: paintFigure,
};

/** The painting as PNG bytes, 1672 x 941. */
export function paintLandscape(plan: Composition): Buffer {
  const painter = new Painter(plan);
  paintSky(painter);
  paintRidge(painter, 'far');
  for (const landmark of plan.far ?? []) LANDMARKS[landmark.kind](painter, landmark);
  paintRidge(painter, 'mid');
  paintLake(painter);
  for (const landmark of plan.afloat ?? [])
    paintStanding(painter, landmark, () => LANDMARKS[landmark.kind](painter, landmark), FAINT);
  paintRidge(painter, 'near');
  paintClearing(painter);
  if (plan.hasDrifts) paintDrifts(painter);
  dragWetPaint(painter);
  if (!plan.hasDrifts) paintFlowers(painter);
  if (plan.stone) paintStanding(painter, STONE_FOOT, () => paintStone(painter));
  paintShafts(painter);
  for (const landmark of plan.near ?? [])
    paintStanding(painter, landmark, () => LANDMARKS[landmark.kind](painter, landmark));
  paintForeground(painter);
  paintRim(painter);
  return painter.scene.canvas.toBuffer('image/png');
}
