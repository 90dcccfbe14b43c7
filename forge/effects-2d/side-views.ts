// Art that the 2D supers need in another shape than the 3D effects have: seen from the side, even enough to lie
// along a ribbon, or open enough to show what it surrounds.
import { dice, type Lobe, lens, lerp, Paint, type Point, polar, shape, TAU, wobble } from '../effects/paint';
import { TONES } from '../effects/painted/parts';
import { fireShape, WHITE } from '../effects/shapes';

export const SIDE_VIEWS = {
  streak: () => lightBand(0.3),
  nes_streak: () => lightBand(0.34),
  ear_shard2: splinter,
  sha_shard: darkDiamond,
  sha_flames: () =>
    new Paint().cel(
      fireShape(
        [
          [-0.56, 0.96, 0.3, -0.16],
          [0.56, 1.06, 0.3, 0.18],
          [-0.26, 1.3, 0.38, -0.2],
          [0.16, 1.56, 0.42, 0.2],
        ],
        0.7,
        0.5,
      ),
      [TONES.shadow[0], TONES.shadow[1], TONES.shadow[2], '#ff7ae0', '#ffe9fb'],
      { cuts: [0.08, 0.26, 0.52, 0.74], lean: [0, 0.16] },
    ),
  water_crest: breakingWave,
  water_foam: foamRing,
};

/** Light in three steps that tapers at both ends. */
function lightBand(width: number): Paint {
  const band = (share: number) =>
    shape((brush) =>
      brush.stroke(
        [
          [-0.92, 0],
          [0, 0],
          [0.92, 0],
        ],
        lens(share * width, 0.8),
      ),
    );
  return new Paint().fill(band(1), WHITE, 0.3).fill(band(0.62), WHITE, 0.5).fill(band(0.3), WHITE);
}

/** Two rows of bubbles with gaps, since many layers of light lie over each other here. */
function foamRing(): Paint {
  const chance = dice(13);
  const row = (count: number, distance: number, size: number) =>
    Array.from({ length: count }, (_, index): Lobe => {
      const [x, y] = polar((index / count) * TAU + 0.05 * chance.signed(), distance);
      return [x, y, size * chance.between(0.55, 1.1)];
    });
  return new Paint()
    .lobes([...row(26, 0.78, 0.1), ...row(19, 0.62, 0.065)], ['#3f9fe0', '#86cdf2', '#dcf5ff'], 2)
    .outline('#2b7cc4', 0.014);
}

/** Pale, so that it takes the tint of a thorn as well as that of a rock. */
function splinter(): Paint {
  return faceted(
    [
      ['#7d6a58', 0.12, -0.88, 0.56, 0.62, 0.2, 0.86, -0.5, 0.7],
      ['#cbb498', 0.12, -0.88, 0.14, 0.84, -0.5, 0.7, -0.34, 0.1],
      ['#fbeeda', 0.12, -0.88, -0.06, 0.3, -0.34, 0.5, -0.3, 0.08],
    ],
    '#33251a',
  );
}

/** Pointed on all sides: it flies lengthwise, and stands upright as a quill. */
function darkDiamond(): Paint {
  const [, deep, middle, light, pale] = TONES.shadow;
  return faceted(
    [
      [deep, 0, -0.9, 0.8, 0, 0, 0.9, -0.8, 0],
      [middle, 0, -0.9, 0.16, 0.1, 0, 0.9, -0.8, 0],
      [light, 0, -0.9, 0.16, 0.1, -0.8, 0],
      [pale, -0.06, -0.5, -0.02, -0.04, -0.5, -0.04],
    ],
    TONES.shadow[0],
  );
}

type Face = [tone: string, ...corners: number[]];

function faceted(faces: Face[], edge: string): Paint {
  const paint = new Paint();
  for (const [tone, ...corners] of faces)
    paint.draw(tone, (brush) =>
      brush.poly(
        Array.from({ length: corners.length / 2 }, (_, at): Point => [corners[2 * at], corners[2 * at + 1]]),
      ),
    );
  return paint.outline(edge, 0.05);
}

/** Rolls to the right, with foam on its lip. */
function breakingWave(): Paint {
  const body = wobble(
    shape((brush) => {
      brush.poly([
        [-0.84, 0.76],
        [-0.5, 0.1],
        [0.1, 0.1],
        [0.34, 0.52],
        [0.9, 0.76],
      ]);
      brush.stroke(
        [
          [-0.6, 0.66],
          [-0.3, 0.14],
          [-0.06, -0.24],
          [0.3, -0.5],
          [0.66, -0.4],
          [0.76, -0.08],
          [0.56, 0.08],
        ],
        (along) => (along < 0.4 ? lerp(0.2, 0.42, along / 0.4) : lerp(0.42, 0.03, (along - 0.4) / 0.6)),
      );
    }),
    0.012,
    9,
    4,
  );
  const lip = foam(-0.5, -0.36, [
    [0.12, -0.74],
    [0.62, -0.72],
    [0.92, -0.2],
  ]);
  return new Paint()
    .cel(body, TONES.water, { cuts: [0.08, 0.28, 0.56, 0.82], lean: [-0.1, -0.14] })
    .lobes(lip, [TONES.water[3], '#d5f7ff', WHITE], 2)
    .outline(TONES.water[0], 0.025);
}

/** Lobes that touch, along a line from (x, y) through `corners`. */
function foam(x: number, y: number, corners: Point[]): Lobe[] {
  const chance = dice(7);
  const lobes: Lobe[] = [];
  let from: Point = [x, y];
  for (const to of corners) {
    const steps = Math.round(Math.hypot(to[0] - from[0], to[1] - from[1]) / 0.14);
    for (let step = 0; step < steps; step++)
      lobes.push([
        lerp(from[0], to[0], step / steps) + 0.02 * chance.signed(),
        lerp(from[1], to[1], step / steps) + 0.02 * chance.signed(),
        chance.between(0.1, 0.16),
      ]);
    from = to;
  }
  return lobes;
}
