// Sandstone, and the fluted column that ruins stand up.
import { CylinderGeometry } from 'three';
import {
  type ColorRule,
  colorMix,
  deform,
  type GroundPoint,
  noiseAt,
  vnoise3,
} from '../../../kit3d/geometry';
import type { Finish, Workbench } from './workbench';

const PLINTH_HEIGHT = 10;
const CAPITAL_HEIGHT = 14;
const DRUM_HEIGHT = 28;
const BREAK_ROCK = { detail: 1, amp: 0.3, squash: 0.8, floorY: -0.1, cuts: 4 };

/**
 * One fleck sample does two jobs: above 0.74 it pulls the stone halfway to dark brown, and it also
 * scales the brightness from 0.84 upward.
 */
const ruinStoneColor: ColorRule = (x, y, z, normalY) => {
  const fleck = noiseAt(0.4, x, y, z);
  const stone = colorMix(
    colorMix(0xbc7c3a, 0xe2ab5e, noiseAt(0.08, x, y, z)),
    0x8a5a2c,
    fleck > 0.74 ? 0.5 : 0,
  );
  // Faces that look up take moss in patches of noise; the others only near the ground, from 0.08
  // at y 0 down to none just under y 27.
  const moss = normalY > 0.7 ? 0.2 * vnoise3(0.12 * x + 5, 0, 0.12 * z) : Math.max(0, 0.08 - 0.003 * y);
  return colorMix(stone, 0x7a9a3a, moss).multiplyScalar(0.84 + 0.26 * fleck);
};

export const RUIN_STONE: Finish = { color: ruinStoneColor, crease: 35 };

interface ColumnPlan {
  at: GroundPoint;
  base: number;
  radius: number;
  height: number;
  /** Ends in a stump below its full height. */
  broken: boolean;
}

/** Returns the height of its top. */
export function ruinColumn(
  bench: Workbench,
  { at, base, radius, height, broken }: ColumnPlan,
  stone = RUIN_STONE,
): number {
  const yaw = bench.plusMinus(0.2);
  const slab = (width: number, thickness: number, bottom: number) =>
    bench.bake(bench.block(width, thickness, width, 2), { at, lift: bottom + thickness / 2, yaw }, stone);
  slab(2.6 * radius, PLINTH_HEIGHT, base);

  // Plinth and capital take 24 of the height, so a height of 100 leaves a shaft of 76, or about 42
  // to 65 when broken. The height must exceed 24.
  const shaft = (height - PLINTH_HEIGHT - CAPITAL_HEIGHT) * (broken ? bench.between(0.55, 0.85) : 1);
  // A shaft of 76 gives round(2.71), so 3 drums of about 25.3 each; a short stump still gets one.
  const drums = Math.max(1, Math.round(shaft / DRUM_HEIGHT));
  // The taper is measured against the full height, so a broken shaft narrows at the same rate as a
  // whole one.
  const radiusAt = (rise: number) => radius * (1 - (0.14 * rise) / height);
  for (let drum = 0; drum < drums; drum++) {
    const [low, high] = [(shaft * drum) / drums, (shaft * (drum + 1)) / drums];
    // Each drum starts 3% wider than the shaft is there and ends 0.8 short, which makes the joints
    // visible.
    const piece = flutedDrum(bench.byDetail(10, 7), 1.03 * radiusAt(low), radiusAt(high), high - low - 0.8);
    const lift = base + PLINTH_HEIGHT + (low + high) / 2;
    bench.bake(piece, { at: bench.near(at, 0.7), lift, yaw: yaw + bench.plusMinus(0.06) }, stone);
  }

  const neck = base + PLINTH_HEIGHT + shaft;
  if (broken) {
    bench.stone(BREAK_ROCK, at, neck - 1, radiusAt(shaft), 0.6, stone);
    // The rock has no exact top, so this height is an estimate from the radius.
    return neck + 0.4 * radius;
  }
  const cushion = new CylinderGeometry(
    1.22 * radius,
    radiusAt(shaft),
    CAPITAL_HEIGHT / 2,
    bench.byDetail(16, 10),
    1,
    true,
  );
  // The cushion fills the lower 7 of the capital and the slab the upper 7, so the column ends
  // exactly at base + height.
  bench.bake(cushion, { at, lift: neck + CAPITAL_HEIGHT / 4 }, stone);
  slab(2.5 * radius, CAPITAL_HEIGHT / 2, neck + CAPITAL_HEIGHT / 2);
  return base + height;
}

function flutedDrum(flutes: number, bottom: number, top: number, height: number) {
  return deform(new CylinderGeometry(top, bottom, height, 2 * flutes, 1), (point) => {
    // With two sides to a flute, the corners fall alternately on a ridge (factor 1) and in a
    // groove (0.9). Fewer sides would miss some of the grooves.
    const groove = 0.95 + 0.05 * Math.cos(flutes * Math.atan2(point.x, point.z));
    point.x *= groove;
    point.z *= groove;
  });
}
