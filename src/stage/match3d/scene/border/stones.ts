// Stones in the snow beyond the wall.
import { Vector3 } from 'three';
import { TAU, times } from '../../../../game/core/numbers';
import { colorMix, type GroundPoint, shaded, type Tone } from '../../../kit3d/geometry';
import { type Corner, type Sheet, toward, UP } from '../../scenery/stonework/sheet';
import { SNOW_TONES, SNOWY_STONE, SUN } from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';
import { SNOW_PLANE } from './snow-shapes';

/**
 * Adds one snowed-in stone to a sheet. Random spokes around the given point set its outline, and
 * the flank and the cap are both stretched over those same spokes, ring by ring, before a single
 * crown corner closes the top. Every corner's normal points straight up, so the contrast between
 * sunny and dark sides has to come from the corner colours.
 */
export const STONE = { corners: 8, radius: 44, uneven: 0.16, height: 50, contrast: 0.4 } as const;

interface Ring {
  /** Share of the radius and of the height. */
  reach: number;
  rise: number;
  tone: Tone;
}

const [DARK_FLANK, LIGHT_FLANK] = SNOWY_STONE.courses;
/** From the ground up: a flank of few facets, and a soft cap over it. */
const FLANK: readonly Ring[] = [
  { reach: 1, rise: 0, tone: DARK_FLANK },
  { reach: 0.94, rise: 0.5, tone: LIGHT_FLANK },
  { reach: 0.78, rise: 0.72, tone: SNOWY_STONE.tops[1] },
];
/**
 * The lowest ring is wider and lower than the flank's last one, 0.8 against 0.78 and 0.7 against
 * 0.72, so the cap overlaps the flank's open top and leaves no gap.
 */
const CAP: readonly Ring[] = [
  { reach: 0.8, rise: 0.7, tone: SNOW_TONES.shade },
  { reach: 0.76, rise: 0.86, tone: SNOW_TONES.shade },
  { reach: 0.58, rise: 1, tone: SNOW_TONES.snow },
];
const CROWN = { rise: 1.06, tone: 0xd4dcfa } as const;
/** How far the cap's edge takes the warmth of the sun. */
const SUNLIT = 0.5;

/** Of the wall's own stone, and snowed in like it. */
export function layStone(bench: Workbench, sheet: Sheet, at: GroundPoint, size: number): void {
  const { corners, radius, uneven, height, contrast } = STONE;
  const turn = bench.angle();
  const spokes = times(corners, (corner) => {
    const bearing = turn + (TAU * corner) / corners;
    // Cosine of the angle between this spoke and the sun's bearing: 1 straight toward it, 0
    // across, -1 away. Dividing by the length of the sun's flat part keeps it in that range.
    const sun = (SUN.x * Math.cos(bearing) + SUN.y * Math.sin(bearing)) / Math.hypot(SUN.x, SUN.y);
    return { spoke: toward(bearing, radius * size * (1 + bench.plusMinus(uneven))), sun };
  });
  const place = (spoke: Vector3, reach: number, rise: number) =>
    new Vector3(at.x + reach * spoke.x, SNOW_PLANE.height + height * size * rise, at.y + reach * spoke.z);
  const skin = (rings: readonly Ring[], colorOf: (tone: Tone, sun: number) => Corner['color']) => {
    const loops = rings.map(({ reach, rise, tone }) =>
      spokes.map(({ spoke, sun }) => ({
        at: place(spoke, reach, rise),
        normal: UP,
        color: colorOf(tone, sun),
      })),
    );
    for (let ring = 1; ring < loops.length; ring++)
      for (const [corner, low] of loops[ring - 1].entries()) {
        const next = (corner + 1) % corners;
        sheet.face(low, loops[ring][corner], loops[ring][next], loops[ring - 1][next]);
      }
    return loops[loops.length - 1];
  };
  // The factor runs from 0.6 on the side away from the sun to 1.4 on the side toward it.
  skin(FLANK, (tone, sun) => shaded(tone, 1 + contrast * sun));
  const rim = skin(CAP, (tone, sun) => colorMix(tone, SNOW_TONES.light, SUNLIT * Math.max(0, sun)));
  const crown: Corner = {
    at: place(new Vector3(), 0, CROWN.rise),
    normal: UP,
    color: colorMix(CROWN.tone, CROWN.tone, 0),
  };
  // The cap's last loop is still open, so triangles to the crown close it, the last one wrapping
  // round to corner 0.
  for (const [corner, low] of rim.entries()) sheet.face(low, crown, rim[(corner + 1) % corners]);
}
