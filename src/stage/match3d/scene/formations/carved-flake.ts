// A snowflake that somebody has carved into bare stone, like those on the plazas.
import { Vector3 } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { colorMix, type GroundPoint, pointAround } from '../../../kit3d/geometry';
import { type Corner, Sheet, UP } from '../../scenery/stonework/sheet';
import type { Slab } from '../../scenery/stonework/slabs';
import { SNOWY_STONE } from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';

/** Shares of its reach: how far out each stroke begins and ends, how far that is aside, and half its width. */
const STROKES = [
  { from: [0, 0], to: [1, 0], half: 0.055 },
  { from: [0.5, 0], to: [0.78, 0.24], half: 0.045 },
  { from: [0.5, 0], to: [0.78, -0.24], half: 0.045 },
] as const;
const ARMS = 6;
/** Of the room on a slab, and the least that a carver would begin with. */
const REACH = { share: 0.72, least: 18 } as const;
const LIFT = 0.6;

export function carveFlake(bench: Workbench, { centre, room, top }: Slab): void {
  const reach = REACH.share * room;
  if (reach < REACH.least) return;
  const turn = bench.angle();
  const color = colorMix(SNOWY_STONE.tops[1], SNOWY_STONE.edge, 0.55);
  const sheet = new Sheet();
  const corner = ({ x, y }: GroundPoint): Corner => ({
    at: new Vector3(x, top + LIFT, y),
    normal: UP,
    color,
  });
  for (let arm = 0; arm < ARMS; arm++) {
    const bearing = turn + (TAU * arm) / ARMS;
    const place = ([out, aside]: readonly [number, number]) =>
      pointAround(pointAround(centre, bearing, reach * out), bearing + TAU / 4, reach * aside);
    for (const { from, to, half } of STROKES) {
      const [start, end] = [place(from), place(to)];
      const across = Math.atan2(end.y - start.y, end.x - start.x) + TAU / 4;
      const side = (point: GroundPoint, way: number) =>
        corner(pointAround(point, across, way * half * reach));
      sheet.face(side(start, 1), side(end, 1), side(end, -1), side(start, -1));
    }
  }
  bench.parts.push(sheet.part());
}
