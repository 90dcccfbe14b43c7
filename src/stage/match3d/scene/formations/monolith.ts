// The monolith style: a stepped plaza with glowing runes, a row of standing stones or a single tower, by size.
import { BoxGeometry, PlaneGeometry, RingGeometry } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { type ColorRule, colorMix, fbmNoise3, noiseAt, pointAround, vnoise3 } from '../../../kit3d/geometry';
import { type Footprint, footprintOf } from './footprint';
import { type Finish, RUBBLE_ROCK, type ShapeBuilder, type Workbench } from './workbench';

/**
 * Turns an outline into weathered standing stones and returns their height. The footprint's area
 * is tested first and leads to a tiered plaza; smaller footprints become a row when long and a
 * tower when compact. All three bake their pieces into the shared bench and take their sizes and
 * tilts from its random draws, so moving a draw changes what a seed builds. Blocks are placed by
 * their middle, which is why lifts are half a height, less a little to sink them.
 */
const PLAZA = { leastArea: 60000, tierHeights: [36, 30, 24], inset: 34, overlap: 3, cornerInset: 116 };
const MOSS = 0x6f8d3a;

const monolithStoneColor: ColorRule = (x, y, z, normalY) => {
  const grey = colorMix(0x8b8878, 0xa9a592, noiseAt(0.07, x, y, z));
  const flecked = colorMix(grey, 0x6a685c, noiseAt(0.4, x, y, z) > 0.72 ? 0.5 : 0);
  // Moss grows where a face looks upward by more than 0.55, with at least 0.15 of it there and
  // more where the noise is high; steeper faces stay bare.
  return colorMix(flecked, MOSS, normalY > 0.55 ? 0.55 * fbmNoise3(0.05 * x, 4, 0.05 * z, 3) + 0.15 : 0);
};

const STONE: Finish = { color: monolithStoneColor, crease: 30 };
const WORN_STONE: Finish = { color: monolithStoneColor, crease: 35 };
const RUNE: Finish = { color: 0xcdf27d, crease: 80, glow: 0.9 };
const MOSS_CAP: Finish = {
  color: (x, _y, z) => colorMix(MOSS, 0x9ab84e, vnoise3(0.2 * x, 0, 0.2 * z)),
  crease: 40,
};

export const monolithShape: ShapeBuilder = (bench, outline) => {
  const box = footprintOf(outline);
  if (box.width * box.depth > PLAZA.leastArea) return buildPlaza(bench, box);
  return box.long / box.short > 2.1 ? buildRow(bench, box) : buildTower(bench, box);
};

function buildPlaza(bench: Workbench, box: Footprint): number {
  const { centre, width, depth } = box;
  let base = 0;
  for (const [tier, height] of PLAZA.tierHeights.entries()) {
    // Both sides shrink by 4, 72 and 140 for the three tiers. A footprint 100 across stops after
    // the first, since 100 - 72 = 28 is under the least width of 40.
    const trim = 2 * (PLAZA.inset * tier + 2);
    if (box.short - trim < 40) break;
    const slab = bench.block(width - trim, height, depth - trim, bench.byDetail(5, 3));
    bench.bake(slab, { at: centre, lift: base + height / 2 }, { color: tierColor(tier), crease: 30 });
    // The next tier starts 3 below this one's top, so no gap shows between them. Three tiers start
    // at 0, 33 and 60 and leave the base at 81, hence the 3 added back for a top of 84.
    base += height - PLAZA.overlap;
  }
  const top = base + PLAZA.overlap;
  buildRunes(bench, box, top);
  for (const [sideX, sideZ] of [
    [-1, -1],
    [-1, 1],
    [1, -1],
    [1, 1],
  ]) {
    const height = bench.between(70, 92);
    const at = {
      x: centre.x + sideX * (width / 2 - PLAZA.cornerInset),
      y: centre.y + sideZ * (depth / 2 - PLAZA.cornerInset),
    };
    bench.bake(
      bench.block(24, height, 24, 3),
      { at, lift: top + height / 2 - 2, rot: [bench.plusMinus(0.02), bench.between(0, 3), 0] },
      STONE,
    );
  }
  return top + 74;
}

function tierColor(tier: number): ColorRule {
  return (x, y, z, normalY) => {
    const patch = noiseAt(0.06, x, y, z);
    if (normalY > 0.8) {
      const moss = 0.32 * fbmNoise3(0.05 * x + tier, 2, 0.05 * z, 3);
      return colorMix(colorMix(0x9a9884, 0xb6b39c, patch), MOSS, moss).multiplyScalar(0.94 + 0.08 * tier);
    }
    const fleck = noiseAt(0.35, x, y, z) > 0.7 ? 0.5 : 0;
    // Side faces carry soft horizontal bands about 14 units apart, shifted by the tier so that
    // they don't line up between steps.
    return colorMix(colorMix(0x77746a, 0x92907f, patch), 0x5c5a50, fleck).multiplyScalar(
      0.9 + 0.1 * Math.sin(0.45 * y + tier),
    );
  };
}

function buildRunes(bench: Workbench, { centre, short }: Footprint, top: number): void {
  const radius = 0.26 * short;
  for (const [inner, outer, segments] of [
    [0.78, 0.86, 48],
    [0.28, 0.34, 32],
  ]) {
    bench.bake(
      new RingGeometry(inner * radius, outer * radius, segments).rotateX(-Math.PI / 2),
      { at: centre, lift: top + 0.7 },
      RUNE,
    );
  }
  // Eight rays leave the inner ring, turned by an eighth of a half circle so that none points
  // along an axis. Long ones end at 1.06 radii and cross the outer ring; short ones end at 0.76,
  // just inside it.
  for (let ray = 0; ray < 8; ray++) {
    const angle = (TAU * ray) / 8 + Math.PI / 8;
    const length = (ray % 2 === 1 ? 0.42 : 0.72) * radius;
    const at = pointAround(centre, angle, 0.34 * radius + length / 2);
    bench.bake(
      new PlaneGeometry(length, 3.4).rotateX(-Math.PI / 2),
      { at, lift: top + 0.75, yaw: -angle },
      RUNE,
    );
  }
}

function buildRow(bench: Workbench, box: Footprint): number {
  const { long, short } = box;
  const count = Math.max(2, Math.round(long / (1.15 * short)));
  // The stones' lengths add up to 1.06 times the row, so neighbours run into each other. A row of
  // 300 by 60 gets round(4.35) = 4 stones of 79.5.
  const length = (1.06 * long) / count;
  const heights = box.bays(count).map((along) => {
    const at = box.at(along);
    const height = bench.between(62, 92);
    bench.bake(
      bench.block(...box.size(length, height, 0.96 * short), bench.byDetail(4, 3)),
      {
        at,
        lift: height / 2 - 2,
        rot: [bench.plusMinus(0.025), bench.plusMinus(0.03), bench.plusMinus(0.025)],
      },
      STONE,
    );
    bench.bake(
      bench.rock({ ...RUBBLE_ROCK, squash: 0.45, cuts: 2 }),
      {
        at: bench.near(at, 4),
        lift: height - 4,
        yaw: bench.between(0, 6),
        scale: [0.46 * length, 7, 0.4 * short],
      },
      MOSS_CAP,
    );
    return height;
  });
  for (let boulder = 0; boulder < Math.max(3, count); boulder++) {
    // Boulders lie 3 beyond either long side, where they hide the foot of the stones.
    const at = box.at(bench.plusMinus(0.5 * long), (bench.chance(0.5) ? -1 : 1) * (short / 2 + 3));
    bench.stone({ ...RUBBLE_ROCK, floorY: -0.25 }, at, 2, bench.between(7, 15), 0.7, WORN_STONE);
  }
  return Math.max(...heights) + 8;
}

function buildTower(bench: Workbench, { centre: at, short }: Footprint): number {
  // A very narrow outline still gets a tower 26 wide.
  const width = Math.max(26, 0.98 * short);
  const height = bench.between(104, 138);
  bench.bake(
    bench.block(1.15 * width, 10, 1.15 * width, 3),
    { at, lift: 3, yaw: bench.between(0, 3) },
    STONE,
  );
  bench.bake(
    bench.block(width, height, 0.94 * width, bench.byDetail(4, 3)),
    { at, lift: height / 2, rot: [bench.plusMinus(0.015), bench.between(0, 3), bench.plusMinus(0.015)] },
    STONE,
  );
  bench.bake(
    bench.rock({ ...RUBBLE_ROCK, amp: 0.4, squash: 0.5 }),
    { at, lift: height - 2, yaw: bench.between(0, 6), scale: [0.62 * width, 0.28 * width, 0.55 * width] },
    WORN_STONE,
  );
  const angle = bench.angle();
  const slit = { x: at.x + 0.5 * width * Math.cos(angle), y: at.y + 0.43 * width * Math.sin(angle) };
  // The glowing slit is centred at 0.52 of the height and half as tall, so it runs from 0.27 to
  // 0.77.
  bench.bake(new BoxGeometry(2.6, 0.5 * height, 1.2), { at: slit, lift: 0.52 * height, yaw: -angle }, RUNE);
  return height + 10;
}
