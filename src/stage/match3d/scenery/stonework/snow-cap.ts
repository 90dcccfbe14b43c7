// Violet stone under a soft blanket of snow: the walls within a snowy arena and the wall around it. The flank and the ledge
// around the snow tell a wall from the snow that one walks on.
import { clamp } from '../../../../game/core/numbers';
import {
  chaikin,
  type Outline,
  perimeterOf,
  polyArea,
  resamplePoly,
  signedDistance,
  simplifyPoly,
} from '../../../kit3d/geometry';
import { SLAB_LOOKS } from './slab-looks';
import { bevelCorners, inset, outward } from './slab-outlines';
import { raiseSlab, type Slab, type SlabLook } from './slabs';
import type { Workbench } from './workbench';

export const SNOWY_STONE: SlabLook = {
  ...SLAB_LOOKS.crystal,
  tops: [0x5a5c96, 0x6466a2],
  edge: 0xb9bdf0,
  courses: [0x2a2a5c, 0x45478a],
  bevel: 6,
  corner: 10,
  heights: [52, 62],
  calm: true,
};
export const SNOW = 0xb4c6f4;
/** In the low sun, on the flat, and away from the sun. */
export const SNOW_TONES = { light: 0xfff1dd, snow: 0xb8c8f4, shade: 0x7c8cdc } as const;
/** Toward the low sun at the upper left, over the ground. */
export const SUN = { x: -0.7, y: -0.7 } as const;
const BLANKET: SlabLook = {
  ...SLAB_LOOKS.crystal,
  tops: [SNOW, SNOW],
  edge: 0xe6eefc,
  courses: [0x7c8cd0],
  bevel: 10,
  corner: 16,
  calm: true,
};
const THICKNESS = 12;
/** How far the snow keeps from the stone's outline: by a share of a narrow one's width, and how its edge wavers. */
const DRIFT = { margins: [18, 38], narrow: 0.46, wide: 0.36, waver: 0.4, step: 64 } as const;
/** Where its edge comes nearer to the outline than this share of the margin, it would fold over. */
const LEAST_MARGIN = 0.5;

/** Nothing where there is no room for snow. */
export function capWithSnow(
  bench: Workbench,
  outline: Outline,
  top: number,
  look: Partial<SlabLook> = {},
): Slab | undefined {
  const edge = driftEdge(bench, outline);
  return edge && raiseSlab(bench, edge, top - 1, top + THICKNESS, { ...BLANKET, ...look });
}

/** The outline moved inward, more here and less there; nothing where there is no room. */
function driftEdge(bench: Workbench, outline: Outline): Outline | undefined {
  const { margins, waver, step } = DRIFT;
  const girth = polyArea(outline) / perimeterOf(outline);
  const margin = Math.min(DRIFT.narrow * girth, clamp(DRIFT.wide * girth, ...margins));
  const line = resamplePoly(inset(bevelCorners(outline, margin), margin), step);
  const wavering = line.map((point, index) => {
    const out = outward(line[(index + line.length - 1) % line.length], line[(index + 1) % line.length]);
    const reach = bench.plusMinus(waver * margin);
    return { x: point.x + out.x * reach, y: point.y + out.y * reach };
  });
  const open = wavering.filter(({ x, y }) => signedDistance(x, y, outline) > LEAST_MARGIN * margin);
  return open.length > 3 ? simplifyPoly(chaikin(open, 3), 1) : undefined;
}
