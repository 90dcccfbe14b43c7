// Where the slabs of the border lie: two rows around the play area, the inner one along its wavy edge.
import { EDGE_SEEDS, edgeOffset } from '../../../../game/arenas';
import type { World } from '../../../../game/sim';
import { between, type GroundPoint, type Outline, plusMinus, type Random } from '../../../kit3d/geometry';

export type Field = Pick<World, 'W' | 'H' | 'mapId'>;

export interface Side {
  /** The camera stands on the near side. */
  name: 'far' | 'near' | 'left' | 'right';
  length: number;
  /** The point `along` the side and `out` beyond it. */
  at(along: number, out: number): GroundPoint;
  /** How far out fighters can walk there. */
  reach(along: number): number;
}

export interface BorderCell {
  outline: Outline;
  /** Its two ends on the inner side. */
  from: number;
  to: number;
  along: number;
  row: number;
}

/** How far out each row ends, and how long its slabs are. The far and the near rows go round the corners. */
export const ROWS = [
  { until: 125, slab: 150 },
  { until: 290, slab: 240 },
];
const JOINT_PLAY = 0.26;
const SEAM_PLAY = 16;
const INNER_PLAY = 16;
/** The slabs leave room for the highest bulge of the edge within this distance. */
const BULGE_WINDOW = [-30, -15, 0, 15, 30];

export function sidesOf({ W, H, mapId }: Field): Side[] {
  // Only compiled maps have a wavy border in the simulation.
  const wave = (seed: number, length: number) => (along: number) =>
    mapId ? edgeOffset(along, seed, length) : 0;
  return [
    { length: W, at: (along, out) => ({ x: along, y: -out }), reach: wave(EDGE_SEEDS.top, W), name: 'far' },
    {
      length: W,
      at: (along, out) => ({ x: along, y: H + out }),
      reach: wave(EDGE_SEEDS.bottom, W),
      name: 'near',
    },
    { length: H, at: (along, out) => ({ x: -out, y: along }), reach: wave(EDGE_SEEDS.left, H), name: 'left' },
    {
      length: H,
      at: (along, out) => ({ x: W + out, y: along }),
      reach: wave(EDGE_SEEDS.right, H),
      name: 'right',
    },
  ];
}

/** Nobody walks there: the slab meets the end of the side's row. */
function isBeyondCorner({ length }: Side, along: number): boolean {
  return along < 0 || along > length;
}

function clearOf(side: Side, along: number): number {
  return Math.max(...BULGE_WINDOW.map((step) => side.reach(along + step)));
}

/** How far out every slab of the inner row has begun. */
export function innerEdge(side: Side, along: number): number {
  return isBeyondCorner(side, along) ? 0 : clearOf(side, along) + INNER_PLAY;
}

export function cellsOf(side: Side, rng: Random): BorderCell[] {
  const cornered = side.name === 'far' || side.name === 'near';
  return ROWS.flatMap(({ until, slab }, row) => {
    const from = ROWS[row - 1]?.until ?? 0;
    const overhang = cornered ? until : from;
    const span = side.length + 2 * overhang;
    const count = Math.round(span / slab);
    const inner = (along: number) => {
      if (row > 0) return from;
      const play = between(rng, 0, INNER_PLAY);
      return isBeyondCorner(side, along) ? 0 : clearOf(side, along) + play;
    };
    const joints = Array.from({ length: count + 1 }, (_, joint) => {
      const play = joint % count === 0 ? 0 : JOINT_PLAY * slab;
      const along = (span * joint) / count - overhang + plusMinus(rng, play);
      const outer = side.at(along + plusMinus(rng, 0.8 * play), until + between(rng, 0, SEAM_PLAY));
      return { along, inner: side.at(along, inner(along)), outer };
    });
    return joints.slice(1).map((end, index): BorderCell => {
      const start = joints[index];
      const along = (start.along + end.along) / 2;
      return {
        row,
        along,
        from: start.along,
        to: end.along,
        outline: [start.inner, side.at(along, inner(along)), end.inner, end.outer, start.outer],
      };
    });
  });
}
