// Masks of matter: stones, stains and smoke.
import {
  both,
  dice,
  drop,
  type Field,
  type Lobe,
  lerp,
  minus,
  Paint,
  polar,
  roundNoise,
  shape,
  TAU,
  wobble,
} from '../paint';
import { backToFront, cloud, MATTER, softDisc, stone, WHITE } from '../shapes';

/**
 * Paints stones, stains and smoke, mainly from seeded helpers, so that one recipe yields several
 * variants. Stones go through rubble, which adds them one by one to a shared Paint; stains start
 * as a splat field that is then filled in layers; smoke is a list of lobes handed to Paint.lobes,
 * except for smoke_08, which is a swirl of strokes. The seeds in the table choose the variant, so
 * a change to one redraws that mask.
 */
export const MATTER_MASKS = {
  dirt_01: () => stone(new Paint(), 0, 0, 0.8, 12, MATTER),
  dirt_02: () => rubble(7, 5, 0.62, 0.42),
  dirt_03: () => rubble(15, 9, 0.78, 0.27),
  scorch_01: () => {
    const body = splat(6, 0.6, 15, 0.3);
    return new Paint().fill(body, WHITE, 0.78).fill(both(body, softDisc(0.28, 0.62, 1)), WHITE, 0.8);
  },
  scorch_02: () => {
    // The stain is kept as a field because it is used twice: whole, and with the cracks taken out.
    const body = splat(14, 0.56, 17, 0.34);
    const cracked = shape((brush) => {
      const chance = dice(3);
      for (let index = 0; index < 7; index++) {
        const angle = (index / 7) * TAU + chance.unit() * 0.5;
        brush.bolt(polar(angle, 0.12), polar(angle, 0.48), 0.022, 0.05, index + 3, 4);
      }
    });
    // Only the first fill leaves the cracks out. The second covers the whole stain around the
    // middle, so the cracks show as fainter lines and not as holes.
    return new Paint()
      .fill(minus(body, cracked), WHITE, 0.85)
      .fill(both(body, softDisc(0.2, 0.56, 1)), WHITE, 0.5);
  },
  scorch_03: () => {
    const body = splat(27, 0.68, 11, 0.2);
    return new Paint().fill(body, WHITE, 0.6).fill(
      wobble(
        shape((brush) => brush.blob(0, 0, (angle) => 0.48 + 0.09 * roundNoise(angle, 3, 8))),
        0.02,
        10,
        3,
      ),
      WHITE,
      0.75,
    );
  },
  smoke_01: () => puff(3, 7, 0.44, 0.4),
  smoke_02: () => puff(11, 8, 0.5, 0.36, 0.8),
  smoke_03: () => puff(19, 6, 0.36, 0.46),
  smoke_04: () => puff(23, 9, 0.54, 0.32),
  smoke_05: () => puff(31, 6, 0.4, 0.44),
  smoke_06: () => puff(37, 8, 0.52, 0.34, 0.62),
  smoke_07: () =>
    new Paint().lobes(
      [
        [0, -0.5, 0.36],
        [-0.36, -0.2, 0.34],
        [0.34, -0.16, 0.38],
        [-0.2, 0.24, 0.34],
        [0.16, 0.3, 0.3],
        [0, 0.62, 0.24],
      ],
      MATTER,
    ),
  smoke_08: () => {
    const chance = dice(5);
    const body = wobble(
      shape((brush) => {
        brush.disc(0, 0, 0.5);
        for (let index = 0; index < 7; index++) {
          // The arm starts at radius 0.3, hidden under the disc of 0.5, and turns by 1.5 radians
          // on its way out. Since all arms turn the same way, the cloud swirls.
          const angle = (index / 7) * TAU;
          const reach = chance.between(0.74, 0.9);
          brush.stroke(
            [
              polar(angle, 0.3),
              polar(angle + 0.3, 0.58),
              polar(angle + 0.85, reach),
              polar(angle + 1.5, reach * 0.9),
            ],
            drop(0.2, 0.55),
          );
        }
      }),
      0.02,
      6,
      4,
    );
    return new Paint().cel(body, MATTER, { cuts: [0.24, 0.6], lean: [-0.12, -0.2] });
  },
  smoke_09: () =>
    new Paint().lobes(
      [
        [-0.62, 0.12, 0.26],
        [0.62, 0.16, 0.26],
        [-0.3, -0.06, 0.36],
        [0.32, -0.02, 0.34],
        [0, 0.1, 0.34],
      ],
      MATTER,
    ),
  smoke_10: () => {
    // The lobes sit on a circle of 0.62 with radii of 0.3 and 0.25 in turn, so they reach out to
    // 0.92 and leave a hole of about 0.32 in the middle.
    const lobes: Lobe[] = [];
    for (let index = 0; index < 12; index++)
      lobes.push([...polar((index / 12) * TAU + 0.2, 0.62), index % 2 ? 0.25 : 0.3]);
    // Sorts the list in place, which has to happen before the lobes are painted.
    backToFront(lobes);
    return new Paint().lobes(lobes, MATTER);
  },
};

/** Stones on a sunflower's spiral, the largest in the middle. */
function rubble(count: number, seed: number, spread: number, largest: number): Paint {
  const chance = dice(seed);
  const paint = new Paint();
  for (let index = 0; index < count; index++) {
    // The first stone lands exactly in the middle, as the root of 0 is 0. For dirt_02 the last of
    // seven lies at sqrt(6 / 7) * 0.62, about 0.57, and its size is 0.42 * 0.44, about 0.19,
    // before the dice change it.
    const place = polar(2.4 * index + chance.unit(), Math.sqrt(index / count) * spread);
    // Draws into the paint that is passed in, so the result can be ignored here. Later stones lie
    // over earlier ones.
    stone(
      paint,
      ...place,
      largest * lerp(1, 0.35, index / count) * chance.between(0.85, 1.1),
      31 * seed + index,
      MATTER,
    );
  }
  return paint;
}

function splat(seed: number, radius: number, spurts: number, reach: number): Field {
  const chance = dice(seed);
  const stain = shape((brush) => {
    brush.blob(
      0,
      0,
      (angle) => radius * (1 + 0.2 * roundNoise(angle, 2.2, seed) + 0.1 * roundNoise(angle, 6, seed + 1)),
    );
    for (let index = 0; index < spurts; index++) {
      // The shift stays below half a share to either side, so spurts keep their order around the
      // stain.
      const angle = ((index + 0.42 * chance.signed()) / spurts) * TAU;
      // The power makes long spurts rare: a draw of 0.5 counts as about 0.33, which gives
      // scorch_01 a length of 0.6 + 0.3 * 0.33, about 0.7.
      const length = radius + reach * chance.unit() ** 1.6;
      const width = chance.between(0.05, 0.13);
      // Starts at 0.55 of the radius, inside the stain, so that the spurt grows out of it without
      // a gap. The root makes it thin quickly near its base: a quarter of the way along, half of
      // the narrowing is done.
      brush.stroke([polar(angle, 0.55 * radius), polar(angle + 0.09 * chance.signed(), length)], (along) =>
        lerp(width, 0.01, Math.sqrt(along)),
      );
      // A spurt may throw a loose drop beyond its tip. The limit of 0.88 keeps the drop within the
      // square, as long spurts could otherwise carry it to the edge. These draws happen only for
      // some spurts, so another threshold also changes the spurts that follow.
      if (chance.unit() > 0.6)
        brush.disc(
          ...polar(angle, Math.min(0.88, length + chance.between(0.05, 0.1))),
          chance.between(0.014, 0.04),
        );
    }
  });
  return wobble(stain, 0.026, 10, seed);
}

function puff(seed: number, lobes: number, spread: number, radius: number, height = 1): Paint {
  // The seed serves both the placing of the lobes and their painting.
  return new Paint().lobes(cloud(seed, lobes, spread, radius, height), MATTER, seed);
}
