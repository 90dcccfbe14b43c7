// Where the low sun flashes on the crust: a few small stars in a group, drawn rather than scattered, or they would be noise.
import { Vector3 } from 'three';
import { TAU } from '../../../../game/core/numbers';
import {
  colorMix,
  type GroundPoint,
  pointAround,
  pointBetween,
  signedDistance,
} from '../../../kit3d/geometry';
import { type Corner, Sheet, UP } from '../../scenery/stonework/sheet';
import { outward } from '../../scenery/stonework/slab-outlines';
import type { Slab } from '../../scenery/stonework/slabs';
import { SIDE_LIGHT } from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';

/** Few caps have one. It lies so far behind an edge that faces the sun at least so much. */
const GROUP = { odds: 0.18, inward: 22, room: 9, sun: 0.75 } as const;
/** From the middle of a group, and the reach of each star's long points. */
const STARS = [
  { bearing: 0, out: 0, reach: 9 },
  { bearing: 0.4, out: 15, reach: 5 },
  { bearing: 2.3, out: 12, reach: 3.5 },
] as const;
/** Of its long points. */
const WAIST = 0.2;
const WHITE = colorMix(0xffffff, 0xffffff, 0);

export function layGlints(bench: Workbench, { flat, top }: Slab): void {
  if (bench.lite || !bench.chance(GROUP.odds)) return;
  for (const [index, from] of flat.entries()) {
    const to = flat[(index + 1) % flat.length];
    const out = outward(from, to);
    const middle = pointBetween(from, to, 0.5);
    const at = { x: middle.x - GROUP.inward * out.x, y: middle.y - GROUP.inward * out.y };
    const isSunny = out.x * SIDE_LIGHT.x + out.y * SIDE_LIGHT.y > GROUP.sun;
    if (!isSunny || signedDistance(at.x, at.y, flat) < GROUP.room) continue;
    const sheet = new Sheet();
    for (const { bearing, out: reach, ...star } of STARS)
      layStar(sheet, pointAround(at, bearing, reach), star.reach, top + 0.8);
    bench.parts.push(sheet.part());
    return;
  }
}

/** With four points, two of them on a line from the camera. */
function layStar(sheet: Sheet, middle: GroundPoint, reach: number, height: number): void {
  const corners = Array.from({ length: 8 }, (_, corner): Corner => {
    const { x, y } = pointAround(middle, (-TAU * corner) / 8, corner % 2 ? WAIST * reach : reach);
    return { at: new Vector3(x, height, y), normal: UP, color: WHITE };
  });
  const heart: Corner = { at: new Vector3(middle.x, height, middle.y), normal: UP, color: WHITE };
  for (let point = 0; point < 8; point += 2)
    sheet.face(heart, corners[(point + 7) % 8], corners[point], corners[point + 1]);
}
