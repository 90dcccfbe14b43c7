// Where the edge of a block has broken off: one worn facet over the top and the flank.
import { Vector3 } from 'three';
import { colorMix, distanceBetween, type GroundPoint, pointBetween } from '../../../kit3d/geometry';
import { type Corner, Sheet, UP } from '../../scenery/stonework/sheet';
import { outward } from '../../scenery/stonework/slab-outlines';
import type { Slab, SlabLook } from '../../scenery/stonework/slabs';
import { SIDE_LIGHT } from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';

/** Lengths along the edge, over the top and down the flank. The last lifts a chip off the stone. */
const CHIP = { every: 96, odds: 0.75, half: [9, 17], inward: [3, 6], down: [4, 9], lift: 0.5 } as const;

/**
 * Every chip of the group goes into one sheet, pushed as a single part at the end. A lite bench
 * leaves before the sheet is made, so it draws no random numbers here and adds no part.
 */
export function chipEdges(bench: Workbench, slabs: readonly Slab[], { tops, edge, bevel }: SlabLook): void {
  if (bench.lite) return;
  const sheet = new Sheet();
  for (const { flat, top } of slabs)
    for (const [index, from] of flat.entries()) {
      const to = flat[(index + 1) % flat.length];
      const length = distanceBetween(from, to);
      // Starts half a spacing in, so an edge of 48 or less gets no chip, while one of 200 is tried
      // at 48 and 144.
      for (let at = CHIP.every / 2; at < length; at += CHIP.every) {
        if (!bench.chance(CHIP.odds)) continue;
        const middle = pointBetween(from, to, (at + bench.plusMinus(CHIP.every / 4)) / length);
        layChip(bench, sheet, middle, outward(from, to), { top, bevel, tones: [tops[1], edge] });
      }
    }
  bench.parts.push(sheet.part());
}

interface Edge {
  top: number;
  bevel: number;
  tones: readonly [dark: number, light: number];
}

/**
 * Three faces in one colour follow the stone's profile: a tongue on the top, the bevel, and a
 * tongue down the flank.
 */
function layChip(
  bench: Workbench,
  sheet: Sheet,
  { x, y }: GroundPoint,
  out: GroundPoint,
  { top, bevel, tones }: Edge,
): void {
  const { lift } = CHIP;
  const half = bench.between(...CHIP.half);
  const inward = bench.between(...CHIP.inward);
  const down = bench.between(...CHIP.down);
  const lean = bench.plusMinus(half / 3);
  // Positive where the edge faces the side light. Such a chip is mixed halfway to the light tone,
  // the others only 0.28 of the way.
  const sun = out.x * SIDE_LIGHT.x + out.y * SIDE_LIGHT.y;
  const color = colorMix(...tones, sun > 0 ? 0.5 : 0.28);
  // Turns edge coordinates into world ones: along runs with the edge, ahead points out of the
  // stone, and a negative ahead lies on the top.
  const corner = (along: number, ahead: number, height: number): Corner => ({
    at: new Vector3(x - along * out.y + ahead * out.x, height, y + along * out.x + ahead * out.y),
    normal: UP,
    color,
  });
  const upper = [corner(-half, lift, top + lift), corner(half, lift, top + lift)] as const;
  const lower = [
    corner(-0.8 * half, bevel + lift, top - bevel + lift),
    corner(0.8 * half, bevel + lift, top - bevel + lift),
  ] as const;
  // The tongues end narrower than they begin and are shifted by the lean. With half at 12 and no
  // lean they run from -6 to 4, against -12 to 12 at the edge.
  const [near, far] = [lean - half / 2, lean + half / 3];
  sheet.face(corner(near, -inward, top + lift), corner(far, -inward, top + lift), upper[1], upper[0]);
  sheet.face(upper[0], upper[1], lower[1], lower[0]);
  const foot = [bevel + 2 * lift + 1, top - bevel - down] as const;
  sheet.face(lower[0], lower[1], corner(far, ...foot), corner(near, ...foot));
}
