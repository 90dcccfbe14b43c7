// The bank around a pond in the snow: one smooth roll with a warm crest toward the sun, drawn like the snow on the walls.
import { Vector3 } from 'three';
import { lerp } from '../../../../game/core/numbers';
import {
  centroid,
  chaikin,
  colorMix,
  type Outline,
  pointBetween,
  pushedFrom,
  resampleLoop,
  type Tone,
  vnoise3,
} from '../../../kit3d/geometry';
import { youngFir } from '../../scenery/stonework/firs';
import { setUp } from '../../scenery/stonework/ornaments';
import { type Corner, Sheet, UP } from '../../scenery/stonework/sheet';
import { bevelCorners, inset, outward } from '../../scenery/stonework/slab-outlines';
import { SNOW_TONES, SUN } from '../../scenery/stonework/snow-cap';
import type { Workbench } from '../../scenery/stonework/workbench';
import { snowyRock } from './snow-finds';

interface BankRow {
  /** From the shoreline, and how much farther it bulges. */
  inland: number;
  bulge: number;
  height: number;
  /** In the sun, and away from it. */
  tones: readonly [Tone, Tone];
}

const WET = 0x6c94e4;
const PALE = 0xc0cdf4;
/** From under the water outward. */
const ROWS: readonly BankRow[] = [
  { inland: -9, bulge: 0, height: 0, tones: [WET, WET] },
  { inland: 1, bulge: 0, height: 8, tones: [PALE, SNOW_TONES.snow] },
  { inland: 7, bulge: 2, height: 13, tones: [SNOW_TONES.light, PALE] },
  { inland: 24, bulge: 8, height: 13, tones: [PALE, SNOW_TONES.snow] },
  { inland: 38, bulge: 14, height: 0, tones: [PALE, SNOW_TONES.snow] },
];
/** What stands on it: places along the shore, counted in its points, and how far from the water. */
const SHORE = {
  points: 40,
  /** How deep the stones lie in the snow. */
  sunk: 34,
  groups: [
    [
      { model: youngFir, along: 0, inland: 24, scale: 0.7 },
      { model: snowyRock, along: -2, inland: 22, scale: 0.42 },
    ],
    [
      { model: snowyRock, along: 0, inland: 18, scale: 0.5 },
      { model: snowyRock, along: 1, inland: 27, scale: 0.3 },
    ],
    [
      { model: snowyRock, along: 0, inland: 22, scale: 0.34 },
      { model: snowyRock, along: -1, inland: 20, scale: 0.26 },
    ],
    [{ model: snowyRock, along: 0, inland: 24, scale: 0.46 }],
  ],
} as const;
/** How long the bulges are. */
const WAVE = 60;

export function rollSnowBank(bench: Workbench, shoreline: Outline): void {
  const farthest = ROWS[ROWS.length - 1];
  const corners = bevelCorners(chaikin(shoreline, 1), -farthest.inland - farthest.bulge);
  const facing = corners.map((_, index) =>
    outward(corners[(index + corners.length - 1) % corners.length], corners[(index + 1) % corners.length]),
  );
  const loops = ROWS.map(({ inland, bulge, height, tones: [sunny, shady] }) => {
    const [near, far] = [inset(corners, -inland), inset(corners, -inland - bulge)];
    return corners.map(({ x, y }, index): Corner => {
      const at = pointBetween(near[index], far[index], vnoise3(x / WAVE, y / WAVE, 4));
      const sun = 0.5 + 0.5 * (facing[index].x * SUN.x + facing[index].y * SUN.y);
      return { at: new Vector3(at.x, height, at.y), normal: UP, color: colorMix(shady, sunny, sun) };
    });
  });
  const sheet = new Sheet();
  for (let row = 1; row < loops.length; row++)
    for (let index = 0; index < corners.length; index++) {
      const next = (index + 1) % corners.length;
      const [inner, outer] = [loops[row - 1], loops[row]];
      sheet.face(inner[index], inner[next], outer[next], outer[index]);
    }
  bench.parts.push(sheet.part());
}

/** A few groups far apart, and calm snow between them: an even row would look like a necklace. */
export function dressSnowBank(bench: Workbench, shoreline: Outline): void {
  const centre = centroid(shoreline);
  const shore = resampleLoop(shoreline, SHORE.points);
  const start = Math.floor(bench.rng() * SHORE.points);
  SHORE.groups.forEach((group, index) => {
    const middle = start + Math.round((SHORE.points * (index + bench.plusMinus(0.16))) / SHORE.groups.length);
    for (const { model, along, inland, scale } of group) {
      const edge = shore[(middle + along + 2 * SHORE.points) % SHORE.points];
      const at = pushedFrom(centre, edge, inland);
      const size = scale * bench.between(0.9, 1.1);
      const base = snowBankHeight(inland);
      const sunk = model === snowyRock ? SHORE.sunk * size : 2;
      setUp(bench, model, { at, base: base - sunk, scale: size, yaw: 0 });
    }
  });
}

/** The height of the snow so far from the water. */
export function snowBankHeight(inland: number): number {
  const next = ROWS.findIndex((row) => row.inland > inland);
  if (next <= 0) return 0;
  const [before, after] = [ROWS[next - 1], ROWS[next]];
  return lerp(before.height, after.height, (inland - before.inland) / (after.inland - before.inland));
}
