// The art that only the 2D supers need: plain lights, and further shapes of what the shared painted sprites
// show.
import { dice, drop, lens, Paint, polar, shape, spike, TAU } from '../effects/paint';
import { leaf, TONES } from '../effects/painted/parts';
import { cloud, softDisc, starShape, stone, WHITE } from '../effects/shapes';

/**
 * Holds painters for the extra sprites of the 2D effects, keyed by frame name. Each entry is a
 * function, so nothing is painted until the packer calls it for its frame. The pattern is to build
 * a shape, fill it with flat tones from the shared ramps, then add a glow or outline. The two
 * further storm bolts share one helper and differ only in seed, width and joints.
 */
const SMOKE = ['#9b98a6', '#c9c7d0', '#f6f5f8'];
const STONE = ['#543a28', '#93683f', '#d8ad74'];

export const EXTRAS = {
  glow: () => new Paint().fill(softDisc(0, 0.93, 1.9), WHITE),
  flare: () =>
    new Paint()
      .fill(starShape(12, 0.92, 0.5, 0.06), WHITE)
      .fill(softDisc(0.04, 0.5, 1.6), WHITE)
      .glow(starShape(12, 0.8, 0.4, 0.1), WHITE, 0.06, 0.6),
  // The branch starts from a joint the first bolt returns, so it stays attached however the line
  // wanders. The main bolt must have a joint at index 3.
  storm_streak: () => {
    const body = shape((brush) => {
      const joints = brush.bolt([-0.92, 0], [0.92, 0], 0.07, 0.09, 4, 7);
      brush.bolt(joints[3], [joints[3][0] + 0.4, 0.2], 0.035, 0.05, 7, 3);
    });
    return new Paint()
      .cel(body, [TONES.storm[1], TONES.storm[2], TONES.storm[4]], { cuts: [0.18, 0.42], wander: 0 })
      .glow(body, TONES.storm[2], 0.05, 0.6);
  },
  storm_bolt2: () => lightning(21, 0.11, 9, [3, 6]),
  storm_bolt3: () => lightning(34, 0.14, 6, [2]),
  smoke_b: () => new Paint().lobes(cloud(45, 8, 0.5, 0.3, 0.62), SMOKE, 4),
  smoke_c: () => new Paint().lobes(cloud(61, 9, 0.46, 0.36, 0.84), SMOKE, 9),
  ear_shard: () => stone(new Paint(), 0, 0, 0.78, 29, STONE).outline('#2c1a10', 0.05),
  nat_leaf2: () =>
    leaf(new Paint(), [-0.84, 0.2], {
      length: 1.7,
      width: 0.4,
      angle: -0.16,
      ramp: ['#8a2a5a', '#e0669c', '#ffb4d4', '#ffe6f0'],
      bend: -0.16,
    }).outline('#4a1232', 0.03),
  // Each seed is turned 2.4 radians from the last, close to the golden angle, and the square root
  // spreads them evenly instead of crowding the middle. Seed 0 lies at radius 0.1 and seed 6 at
  // 0.1 + 0.74 * 0.5 = 0.47. Chance decides only their size.
  nat_pollen: () => {
    const chance = dice(19);
    const seeds = shape((brush) => {
      for (let index = 0; index < 24; index++)
        brush.disc(...polar(index * 2.4, 0.1 + 0.74 * Math.sqrt(index / 24)), chance.between(0.03, 0.075));
    });
    return new Paint()
      .cel(seeds, [TONES.nature[2], TONES.nature[3], TONES.nature[4]], { cuts: [0.2, 0.5], wander: 0 })
      .glow(seeds, TONES.nature[2], 0.07, 0.7);
  },
  // Seven arcs start about 0.9 radians apart and each sweeps 1.5, so neighbours overlap by some
  // 0.6. Odd ones reach out to 0.88 and even ones to 0.7, which keeps the rim uneven.
  sha_wisps: () => {
    const wisps = shape((brush) => {
      for (let index = 0; index < 7; index++) {
        const angle = (index / 7) * TAU;
        brush.arcStroke(
          { from: angle, to: angle + 1.5, fromRadius: 0.3, toRadius: index % 2 ? 0.88 : 0.7 },
          drop(0.11, 0.4),
        );
        brush.disc(...polar(angle + 0.6, 0.86), 0.035);
      }
    });
    return new Paint()
      .cel(wisps, [TONES.shadow[1], TONES.shadow[2], TONES.shadow[3]], { cuts: [0.2, 0.55] })
      .outline(TONES.shadow[0], 0.02)
      .glow(wisps, TONES.shadow[2], 0.08, 0.5);
  },
};

/** Lies along the sprite, with a fork at some of its joints. */
function lightning(seed: number, width: number, joints: number, forks: number[]): Paint {
  // Each number in forks is an index into the joints of the main line and must exist there, or
  // reading its point throws. Forks alternate sides, are half as wide, and add the joint to the
  // seed: with seed 21 and forks at 3 and 6, they draw from 24 and 27 and so differ in shape.
  const body = shape((brush) => {
    const line = brush.bolt([-0.92, 0], [0.92, 0.02], width, 0.17, seed, joints);
    for (const [index, joint] of forks.entries()) {
      const [x, y] = line[joint];
      brush.bolt([x, y], [x + 0.36, y + (index % 2 ? 0.34 : -0.34)], 0.5 * width, 0.06, seed + joint, 4);
    }
    brush.stroke([line[0], line[1]], spike(width));
    brush.stroke([line[0], line[1]], lens(0.4 * width));
  });
  return new Paint()
    .cel(body, [TONES.storm[1], TONES.storm[2], TONES.storm[4]], { cuts: [0.2, 0.48], wander: 0 })
    .glow(body, TONES.storm[2], 0.08, 0.5);
}
