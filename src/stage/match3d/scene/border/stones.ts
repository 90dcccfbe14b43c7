// Stones in the snow beyond the wall.
import { Vector3 } from 'three';
import { TAU, times } from '../../../../game/core/numbers';
import { type GroundPoint, shaded } from '../../../kit3d/geometry';
import { type Sheet, toward } from '../../scenery/stonework/sheet';
import { SNOW_TONES, SNOWY_STONE, SUN } from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';
import { layFlat, SNOW_PLANE } from './snow-shapes';

export const STONE = { corners: 7, radius: 44, uneven: 0.2, height: 46, contrast: 0.4 } as const;
/** From the ground up: share of the radius and of the height. */
const STONE_RINGS = [
  { reach: 1, rise: 0, tone: SNOWY_STONE.courses[0] },
  { reach: 0.94, rise: 0.5, tone: SNOWY_STONE.courses[1] },
  { reach: 0.86, rise: 0.72, tone: SNOWY_STONE.tops[1] },
  { reach: 0.84, rise: 0.82, tone: SNOW_TONES.shade },
  { reach: 0.62, rise: 1.04, tone: SNOW_TONES.snow },
] as const;

/** Of the wall's own stone, and snowed in like it. */
export function layStone(bench: Workbench, sheet: Sheet, at: GroundPoint, size: number): void {
  const { corners, radius, uneven, height } = STONE;
  const turn = bench.angle();
  const outline = times(corners, (corner) =>
    toward(turn + (TAU * corner) / corners, radius * size * (1 + bench.plusMinus(uneven))),
  );
  const rings = STONE_RINGS.map(({ reach, rise }) =>
    outline.map(
      ({ x, z }) => new Vector3(at.x + reach * x, SNOW_PLANE.height + height * size * rise, at.y + reach * z),
    ),
  );
  for (const [corner, { x, z }] of outline.entries()) {
    const next = (corner + 1) % corners;
    const sun = (SUN.x * (x + outline[next].x) + SUN.y * (z + outline[next].z)) / (2 * radius * size);
    for (let ring = 1; ring < rings.length; ring++) {
      const [below, above] = [rings[ring - 1], rings[ring]];
      const tone = shaded(STONE_RINGS[ring].tone, 1 + STONE.contrast * sun);
      layFlat(sheet, tone, below[corner], below[next], above[next], above[corner]);
    }
  }
  layFlat(sheet, SNOW_TONES.snow, ...rings[rings.length - 1]);
}
