// One bevelled block of rock: light above, dark below, and a little different from the next.
import type { Color } from 'three';
import { clamp01, lerp } from '../../../../../game/core/numbers';
import { colorMix, shaded } from '../../../../kit3d/geometry';
import type { Detail } from '../../shared';
import type { IslandLook } from '../looks';
import type { CliffMesh, SheetPoint } from './cliff-mesh';
import type { RockFace } from './rock-face';

/** A line between two blocks: its heights at the column's two sides. */
export type Joint = readonly [from: number, to: number];

interface Block {
  /** The column's sides, which wander with the height. */
  sideAt(side: 0 | 1, y: number): number;
  top: Joint;
  bottom: Joint;
  bevel: number;
  /** How far it stands out. */
  jut: number;
  /** From 0 at the turf to 1 at the deepest tip. */
  depth: number;
  tone: number;
  isMossy: boolean;
  detail: Detail;
}

/** Half the width of a joint. */
const GAP = 2.5;
/** How far a block's sides and top reach into the cliff. */
const INWARD = 30;
const LONGEST_SPAN: Record<Detail, number> = { 1: 48, 2: 72 };

export function addBlock(mesh: CliffMesh, face: RockFace, block: Block, look: IslandLook): void {
  const { sideAt, top, bottom, jut } = block;
  const width = sideAt(1, top[0]) - sideAt(0, top[0]);
  const bevel = Math.min(block.bevel, width / 4, (top[0] - bottom[0]) / 4);
  const columns = blockColumns(width, bevel, jut, LONGEST_SPAN[block.detail]);
  const tones = blockTones(look, block);
  // From the back of the top over the face to the lower edge. `within` is the way into the block from the joint.
  const rows = [
    { joint: top, within: 0, back: INWARD + jut, color: tones.top },
    { joint: top, within: 0, back: bevel, color: tones.edge },
    { joint: top, within: bevel, back: 0, color: tones.face },
    { joint: bottom, within: bevel + 2 * GAP, back: 0.3 * bevel, color: tones.low },
    { joint: bottom, within: 2 * GAP, back: 1.5 * bevel, color: tones.foot },
  ];
  mesh.sheet(
    rows.map(({ joint, within, back, color }) =>
      columns.map(({ share, reach, isSide }): SheetPoint => {
        const inward = within + (isSide ? 0.4 * bevel : 0);
        const y = lerp(joint[0], joint[1], share) + (joint === top ? -inward : inward);
        const along = lerp(sideAt(0, y), sideAt(1, y), share);
        return { at: face.spot(along, Math.max(-INWARD, reach - back), y), color };
      }),
    ),
  );
}

/** From one side to the other: out of the cliff, round the edge, across the face, and back in. */
function blockColumns(width: number, bevel: number, jut: number, longestSpan: number) {
  const edge = GAP / width;
  const inset = (GAP + bevel) / width;
  const spans = Math.max(1, Math.round(width / longestSpan));
  const side = (share: number, reach: number) => ({ share, reach, isSide: true });
  return [
    side(edge, -INWARD),
    side(edge, jut - bevel),
    ...Array.from({ length: spans + 1 }, (_, step) => ({
      share: lerp(inset, 1 - inset, step / spans),
      reach: jut,
      isSide: false,
    })),
    side(1 - edge, jut - bevel),
    side(1 - edge, -INWARD),
  ];
}

function blockTones(look: IslandLook, { tone, isMossy, depth }: Block) {
  const stone = colorMix(look.cliffHi, look.cliffMid, clamp01(0.1 + 0.5 * tone + 0.5 * depth));
  const sunk = 1 - 0.35 * depth;
  const moss = (color: Color, share: number) => (isMossy ? colorMix(color, look.grassHi, share) : color);
  return {
    top: moss(shaded(stone, 1.25 * sunk), 0.9),
    edge: moss(shaded(stone, 1.5 * sunk), 0.75),
    face: shaded(stone, sunk),
    low: colorMix(stone, look.cliffLo, 0.5).multiplyScalar(sunk),
    foot: shaded(look.cliffLo, 0.8 * sunk),
  };
}
