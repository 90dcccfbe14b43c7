// The rock itself: columns of blocks side by side, with dark joints between them that may glow.
import { fbm3, sineHash } from '../../../../../game/core/noise';
import { clamp01, lerp, smoothstep } from '../../../../../game/core/numbers';
import { shaded } from '../../../../kit3d/geometry';
import type { Detail } from '../../shared';
import type { IslandLook } from '../looks';
import { addBlock, type Joint } from './block';
import type { CliffMesh, SheetPoint } from './cliff-mesh';
import type { RockCut, Span } from './rock-cuts';
import type { RockFace } from './rock-face';

/** Just below the turf. */
const TOP = -7;
const DEEPEST = 520;
const DEEPEST_MOSS = 0.45;
/** Neighbours end in one broad tip, so many world units of coast apart. The shortest has this share of the full length. */
const TIPS = { apart: 480, shortest: 0.5 };
/** The surface behind the blocks. */
const JOINTS = { inward: 16, aboveFoot: 40, rows: 5, step: 60 };

export function addColumns(
  mesh: CliffMesh,
  face: RockFace,
  cut: RockCut,
  look: IslandLook,
  detail: Detail,
  random: () => number,
): void {
  const pick = ([least, most]: Span) => lerp(least, most, random());
  const cuts = face.cuts(cut.width, random);
  const leans = cuts.map(() => cut.lean * (random() - 0.5));
  leans[leans.length - 1] = leans[0];
  const feet = cuts.map((along) => footAt(face, cut, along));
  for (let column = 0; column + 1 < cuts.length; column++) {
    // Neighbours share a side, so no column overlaps another.
    const sideAt = (side: 0 | 1, y: number) =>
      cuts[column + side] + leans[column + side] * Math.sin(0.02 * y + 5 * leans[column + side]);
    const isSeen = face.isSeen((cuts[column] + cuts[column + 1]) / 2);
    const foot: Joint = [feet[column], feet[column + 1]];
    let top: Joint = [TOP, TOP];
    for (let isLast = false; !isLast; ) {
      const middle = top[0] - pick(cut.height);
      const tilt = cut.lean * (random() - 0.5);
      isLast = middle - 0.4 * cut.height[0] < Math.max(...foot);
      const bottom: Joint = isLast ? foot : [middle + tilt, middle - tilt];
      const depth = clamp01(-(top[0] + middle) / 2 / DEEPEST);
      const block = {
        sideAt,
        top,
        bottom,
        depth,
        bevel: cut.bevel,
        detail,
        jut: cut.jut * random() * (1 - 0.4 * depth),
        tone: random(),
        isMossy: random() < look.moss && depth < DEEPEST_MOSS,
      };
      if (isSeen) addBlock(mesh, face, block, look);
      top = bottom;
    }
  }
}

/** The height at which the rock ends there. */
function footAt({ length }: RockFace, { foot: [least, most] }: RockCut, along: number): number {
  const tips = Math.max(1, Math.round(length / TIPS.apart));
  const place = ((tips * along) / length) % tips;
  const tip = Math.floor(place);
  const reach = lerp(TIPS.shortest, 1, sineHash(tip));
  return -lerp(least, most, reach * (1 - Math.abs(2 * (place - tip) - 1)));
}

/** What shows between the blocks: shade, or the fire within. */
export function addJoints(mesh: CliffMesh, face: RockFace, cut: RockCut, look: IslandLook): void {
  // Behind the shortest column: below it, the sky shows.
  const foot = JOINTS.aboveFoot - cut.foot[0];
  const color = shaded(look.under, 0.6);
  const steps = Math.ceil(face.length / JOINTS.step);
  const coldest = 0.62 - 0.4 * look.seams;
  const pointAt = (along: number, y: number): SheetPoint => {
    const at = face.spot(along, -JOINTS.inward, y);
    const heat = fbm3(0.005 * at.x, 0.008 * y, 0.005 * at.z, 7, 2);
    return { at, color, glow: look.seams > 0 ? smoothstep(coldest, coldest + 0.1, heat) : 0 };
  };
  mesh.sheet(
    Array.from({ length: JOINTS.rows }, (_, row) => {
      const y = lerp(2 * TOP, foot, row / (JOINTS.rows - 1));
      return Array.from({ length: steps + 1 }, (_, step) => pointAt((face.length * step) / steps, y));
    }),
  );
}
