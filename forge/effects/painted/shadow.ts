// Painted sprites of shadow.
import { drop, minus, Paint, shape, TAU, union, wobble } from '../paint';
import { fireball, fireShape } from '../shapes';
import { crystal, lickRing, TONES } from './parts';

/** Radii, and how far its middle seems to lie below it. */
const PIT = { rim: 0.87, middle: 0.3, sunk: 0.05 } as const;

/**
 * In the painted tones of cel, the list runs from the rim to the core and holds one tone more than
 * there are cuts.
 */
export const SHADOWS = {
  sha_claws: () => {
    const body = shape((brush) => {
      // Here length is measured from the middle, so a claw with 0.84 runs from y -0.84 to 0.84.
      // Each goes from the upper right to the lower left, and the two in the middle are longer and
      // wider than the outer ones.
      for (const [x, length, width] of [
        [-0.6, 0.56, 0.09],
        [-0.2, 0.84, 0.13],
        [0.22, 0.88, 0.13],
        [0.62, 0.6, 0.09],
      ])
        brush.stroke(
          [
            [x + 0.2, -length],
            [x + 0.02, -length * 0.1],
            [x - 0.2, length],
          ],
          drop(width, 0.7),
        );
    });
    return new Paint()
      .cel(body, [TONES.shadow[1], TONES.shadow[2], '#ff5ad8', '#ffe2fa'], {
        cuts: [0.14, 0.36, 0.62],
        wander: 0.05,
      })
      .outline(TONES.shadow[0], 0.03)
      .glow(body, TONES.shadow[2], 0.07, 0.4);
  },
  sha_crest: () => {
    const body = shape((brush) => {
      brush.disc(0, 0.06, 0.8);
      // The second disc sits higher and takes away the top, which leaves a crescent that is open
      // upwards and 0.46 thick at the bottom. The spikes come after the cut; before it, they would
      // lose their upper parts.
      brush.cut(() => brush.disc(0, -0.26, 0.66));
      brush.stroke(
        [
          [0, 0.86],
          [0, 0.1],
          [0, -0.66],
        ],
        drop(0.16, 0.6),
      );
      // The roots at (0.2, 0.5) lie inside the crescent, so the side spikes grow out of it without
      // a gap.
      for (const side of [-1, 1])
        brush.stroke(
          [
            [side * 0.2, 0.5],
            [side * 0.42, 0.1],
            [side * 0.34, -0.36],
          ],
          drop(0.1, 0.6),
        );
    });
    return new Paint()
      .cel(body, [TONES.shadow[1], TONES.shadow[2], TONES.shadow[3], TONES.shadow[4]], {
        cuts: [0.14, 0.42, 0.72],
        wander: 0.04,
      })
      .outline(TONES.shadow[0], 0.035)
      .glow(body, '#ff5ad8', 0.06, 0.35);
  },
  sha_flames: () =>
    new Paint().cel(
      fireball(10, 52, 0.4, 0.9),
      [TONES.shadow[0], TONES.shadow[1], TONES.shadow[2], '#ff7ae0', '#ffe9fb'],
      { cuts: [0.18, 0.4, 0.64, 0.82] },
    ),
  // The flames reach from the ring at 0.6 out to at most 0.915, so they stay inside the sprite.
  sha_ring: () =>
    new Paint().cel(
      lickRing(12, 0.6, 0.3, 0.1, 31, 0.46),
      [TONES.shadow[0], TONES.shadow[1], TONES.shadow[2], TONES.shadow[3]],
      { cuts: [0.24, 0.5, 0.76] },
    ),
  sha_vortex: () => {
    // Five arms wind inwards over 2.7 radians. Their width is zero at both ends and greatest about
    // 63% of the way, nearer to the middle. It is a function because the same arms are needed in
    // three widths.
    const arms = (width: number, turn: number) =>
      shape((brush) => {
        for (let index = 0; index < 5; index++)
          brush.arcStroke(
            {
              from: (index / 5) * TAU + turn,
              to: (index / 5) * TAU + turn + 2.7,
              fromRadius: 0.9,
              toRadius: 0.12,
            },
            (along) => width * Math.sin(Math.PI * along ** 1.5) ** 0.8,
          );
      });
    const disc = union(
      wobble(
        shape((brush) => brush.disc(0, 0, 0.5)),
        0.04,
        7,
        4,
      ),
      arms(0.2, 0),
    );
    // The narrower arms lie on the wide ones, turned by a small amount, so each shows a deep
    // border and a bright line within. The disc at the end covers the inner ends of the arms,
    // which stop at 0.12.
    return new Paint()
      .cel(disc, [TONES.shadow[0], TONES.shadow[1]], { cuts: [0.12] })
      .fill(arms(0.1, 0.02), TONES.shadow[2])
      .fill(arms(0.042, -0.06), '#ff7ae0')
      .cel(
        wobble(
          shape((brush) => brush.disc(0, 0, 0.25)),
          0.02,
          9,
          5,
        ),
        ['#cba4ff', '#12062c'],
        { cuts: [0.2], wander: 0 },
      );
  },
  /** Under a vortex, it makes a hole of it: dark to its rim, which catches the light. */
  sha_pit: () =>
    new Paint()
      .draw('#0b0320', (brush) => brush.disc(0, 0, PIT.rim))
      .draw(TONES.shadow[2], (brush) => brush.ring(0, 0, PIT.rim, 0.07))
      .draw('#ffd2f6', (brush) => brush.ring(0, 0, PIT.rim + 0.012, 0.034)),
  /** Over a vortex, which turns while this stands still: the bottomless middle, and the shade of the far wall. */
  sha_depth: () => {
    const mouth = shape((brush) => brush.disc(0, 0, PIT.rim - 0.03));
    // Inside this function `drop` is a distance and hides the imported width function of that
    // name. Moving the disc down and taking it from the mouth leaves a crescent of shade at the
    // top.
    const lit = (drop: number) => shape((brush) => brush.disc(0, drop, PIT.rim - 0.05));
    // The faint wide shade goes first and the dark narrow one over it: at the top they are 0.28
    // and 0.15 deep. Together they darken in steps towards the wall. The middle sits 0.05 lower,
    // and its larger disc gives it a soft step too.
    return new Paint()
      .fill(minus(mouth, lit(0.26)), '#12062c', 0.6)
      .fill(minus(mouth, lit(0.13)), '#07020f', 0.9)
      .draw('#12062c', (brush) => brush.disc(0, PIT.sunk, PIT.middle + 0.07))
      .draw('#030008', (brush) => brush.disc(0, PIT.sunk, PIT.middle));
  },
  sha_wisp: () =>
    new Paint().cel(
      fireShape(
        [
          [0, 1.64, 0.46, 0.3],
          [-0.1, 0.96, 0.26, -0.34],
        ],
        0.82,
        0,
      ),
      [TONES.shadow[0], TONES.shadow[1], TONES.shadow[2], TONES.shadow[3], TONES.shadow[4]],
      { cuts: [0.12, 0.34, 0.58, 0.8], lean: [0, 0.26] },
    ),
  // The foot stands at y 0.86 and the height is twice that, so the crystal fills the sprite from
  // 0.86 up to -0.86.
  sha_shard: () =>
    crystal(new Paint(), [0, 0.86], {
      height: 1.72,
      width: 0.36,
      turn: 0,
      ramp: [TONES.shadow[0], TONES.shadow[1], TONES.shadow[2], TONES.shadow[3], '#ffd2f6'],
    }).outline('#12062c', 0.03),
};
