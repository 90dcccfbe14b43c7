// The land beyond the wall around a snowy arena: one calm plane with a few long drifts, and now and then a group of firs
// and bushes.
import { funFlags } from '../../../../game/core/flags';
import { colorMix, type GroundPoint } from '../../../kit3d/geometry';
import type { SceneryLook } from '../../looks';
import { adorn } from '../../scenery/stonework/ornaments';
import { SNOW_TONES } from '../../scenery/stonework/snow-cap';
import { layWindDrift } from '../../scenery/stonework/wind-drift';
import type { Workbench } from '../../scenery/stonework/workbench';
import { isBeforeLandmark, SNOW_PLANE, type Span } from './land';
import { ROWS, type Side } from './layout';

const DRIFT = {
  every: 330,
  out: [210, 640],
  length: [420, 700],
  width: [50, 90],
  bow: [0.05, 0.1],
  turn: -0.22,
  light: 0.55,
  shade: 0.42,
} as const;
const GROUPS = { every: 760, out: [215, 330], spread: 96 } as const;
const SCALES: Record<'tall' | 'low', readonly [number, number]> = { tall: [1.25, 1.75], low: [1.1, 1.6] };

/** What lies and grows on the plane beyond a stretch of the wall. */
export function dressSnow(bench: Workbench, side: Side, [from, to]: Span, scenery: SceneryLook): void {
  for (let along = from + DRIFT.every * bench.between(0.1, 0.6); along < to; along += DRIFT.every)
    layDrift(bench, side, along, scenery.land);
  if (!funFlags.on('mapRim3d')) return;
  for (let along = from + GROUPS.every * bench.between(0.15, 0.7); along < to; along += GROUPS.every)
    if (!isBeforeLandmark(side, along, scenery))
      plantGroup(bench, side, side.at(along, bench.between(...GROUPS.out)), scenery);
}

function plantGroup(bench: Workbench, side: Side, middle: GroundPoint, { skyline }: SceneryLook): void {
  const turn = bench.angle();
  // Nothing tall stands between the camera and the play area.
  const tall = side.name === 'near' ? 0 : 1 + Number(bench.chance(0.5));
  for (let plant = 0; plant < 3; plant++) {
    const isTall = plant < tall;
    const bearing = turn + 2.1 * plant;
    const reach = GROUPS.spread * bench.between(0.6, 0.95);
    const at = { x: middle.x + reach * Math.cos(bearing), y: middle.y + reach * Math.sin(bearing) };
    const scale = bench.between(...SCALES[isTall ? 'tall' : 'low']) * (plant === 2 ? 0.72 : 1);
    adorn(bench, isTall ? bench.pick(skyline) : 'leafyBush', { at, base: SNOW_PLANE.height - 2, scale });
  }
}

function layDrift(bench: Workbench, side: Side, along: number, land: number): void {
  const length = bench.between(...DRIFT.length);
  // Beside the arena a drift points at the wall, and is not to come out within.
  const least = side.name === 'far' || side.name === 'near' ? 0 : ROWS[0].until + length / 2;
  layWindDrift(
    bench,
    {
      middle: side.at(along, Math.max(least, bench.between(...DRIFT.out))),
      height: SNOW_PLANE.height + 1.5,
      length,
      width: bench.between(...DRIFT.width),
      bow: bench.between(...DRIFT.bow),
      turn: DRIFT.turn + bench.plusMinus(0.14),
    },
    {
      land,
      light: colorMix(land, SNOW_TONES.light, DRIFT.light),
      shade: colorMix(land, SNOW_TONES.shade, DRIFT.shade),
    },
  );
}
