// A crown of ice splashes up on the target, and a floor of hexagonal ice spreads out from it.
import { iceMist, iceShards, iceSparkles } from '../ice';
import {
  clamp01,
  easeIn,
  easeOut,
  fade,
  fallingStreak,
  IMPACT,
  markGround,
  openingBeats,
  type Point,
  type PoseFrame,
  polar,
  poseBox,
  poseStretched,
  progress,
  type Sprite,
  type SuperContext,
  type SuperRecipe,
  shade,
  springOut,
  TAU,
  together,
  WHITE,
} from '../parts';

/**
 * The grid is laid out for a radius of 22 while cells are drawn with at most 20, which leaves thin
 * gaps between them.
 */
const CELL = 22;
/**
 * Columns and rows run from -5 to 5. The nearest cell this leaves out, column 6 with row -3, lies
 * 198 px away, so a reach of 160 is fully covered; one of 198 or more would need a larger number.
 */
const CELLS_ACROSS = 5;

interface Cell {
  at: Point;
  distance: number;
  tint: number;
  hex: Sprite;
}

export const glacieraptor: SuperRecipe = {
  label: 'Hex ice tessellation',
  kit: 'ice',
  duration: 1.55,
  reach: 160,
  anchor: 'zone',
  hollow: 0.42,
  make(context) {
    const { kit, reach, at, emit } = context;
    const opening = openingBeats(
      context,
      { frame: 'ice_sparkle', size: [16, 24], radius: 0.7 * reach },
      {
        burst: 'ice_burst',
        burstRadius: 0.9 * reach,
        ring: false,
        ringRadius: 1.05 * reach,
        shockAlpha: 0.55,
      },
    );
    const streak = fallingStreak(context, 0xd8f4ff);
    const crown = iceCrown(context);
    const floor = iceFloor(context);
    const sparkles = iceSparkles(kit, [0, reach], [14, 26]);
    at(IMPACT, () => {
      emit(iceMist({}, 0.28), 0, 0, 0, 6);
      markGround(context, 'ice_crack', 1.9 * reach, { life: 2.4, fade: 1.2, alpha: 0.45, grow: 0.08 });
    });
    at(IMPACT + 0.3, () => emit(sparkles, 0, 0, 0, 6));
    // The shards fly at the moment the crown begins to break in iceCrown, so the two times have to
    // move together.
    at(IMPACT + 0.78, () => {
      emit(iceShards(kit), 0, -24, 0, 10);
      emit(sparkles, 0, -20, 0, 3);
    });
    return together(opening, streak, crown, floor);
  },
};

function iceCrown({ sprite }: SuperContext): PoseFrame {
  const crown = sprite('water_crown');
  const under = sprite('water_crown', 'normal');
  crown.anchor.set(0.5, 0.8);
  return (time) => {
    const risen = springOut(progress(time, IMPACT, IMPACT + 0.16));
    const broken = progress(time, IMPACT + 0.78, IMPACT + 0.9);
    // The test on time is needed because the break is still at zero before the impact, which alone
    // would give an alpha of 0.8.
    const alpha = time >= IMPACT ? 0.8 * (1 - easeIn(broken)) : 0;
    poseStretched(
      crown,
      0,
      16,
      0.46 * risen * (1 + 0.2 * broken),
      0.52 * risen * (1 - 0.6 * easeIn(broken)),
      alpha,
    );
    crown.tint = progress(time, IMPACT + 0.12, IMPACT + 0.3) > 0.5 ? 0xe8f8ff : 0xa8e4ff;
    shade(under, crown, 0x123a7a, 0.45);
  };
}

function cellsOf(context: SuperContext): Cell[] {
  const cells: Cell[] = [];
  for (let column = -CELLS_ACROSS; column <= CELLS_ACROSS; column++)
    for (let row = -CELLS_ACROSS; row <= CELLS_ACROSS; row++) {
      const x = 1.5 * CELL * column;
      // Every column is shifted by half a row against the last, which makes the hexagons
      // interlock. Column 1, row 0 lies at 33 and 19.05, 38.1 px out, just as far as column 0, row
      // 1.
      const y = CELL * Math.sqrt(3) * (row + column / 2);
      const distance = Math.hypot(x, y);
      if (distance <= 18 || distance > context.reach) continue;
      const tint = context.random() < 0.5 ? 0xa8def5 : 0xc8ecfb;
      // Only the drawn place is flattened. The distance stays that of the flat grid, so the ice
      // front reaches cells on the same ring together.
      cells.push({ at: { x, y: 0.9 * y }, distance, tint, hex: context.shape('hex', 'normal') });
    }
  return cells;
}

function iceFloor(context: SuperContext): PoseFrame {
  const cells = cellsOf(context);
  const outlines = context.strokes();
  // One buffer serves the corners of all cells, so a stroke has to be handed over before the next
  // cell overwrites it.
  const corners = new Float32Array(12);
  return (time) => {
    const front = context.reach * easeOut(progress(time, IMPACT + 0.03, IMPACT + 0.45));
    const lasting = fade(time, IMPACT + 0.85, IMPACT + 1.25);
    outlines.begin();
    for (const { at, distance, hex, tint } of cells) {
      // A cell opens while the front moves 40 px past its centre. The front stops at 160, so cells
      // beyond 120 px stay small: one at 152.4 px ends with a radius of 3.8, which makes the rim
      // of the floor taper off.
      const radius = 20 * clamp01((front - distance) / 40);
      const shows = lasting > 0.01 && radius > 0;
      poseBox(hex, at.x, at.y, 2.03 * radius, 2.03 * radius * 0.9, shows ? 0.24 * lasting : 0);
      hex.tint = tint;
      // The skip comes after poseBox, so a hidden cell has already been given an alpha of zero and
      // can't linger from an earlier frame.
      if (!shows) continue;
      for (let corner = 0; corner < 6; corner++) {
        const { x, y } = polar((corner / 6) * TAU, radius, 0.9);
        corners[corner * 2] = at.x + x;
        corners[corner * 2 + 1] = at.y + y;
      }
      outlines.stroke(corners, 6, 1.4, 1.4, WHITE, 0.7 * lasting, true);
    }
    outlines.end();
  };
}
