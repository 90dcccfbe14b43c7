// Masks of flames and muzzle flashes. All point up, but "muzzle_02", which points right.
import { drop, type Field, Paint, type Point, type Ramp, shape, wobble } from '../paint';
import { fireball, fireShape, LIGHT, starShape } from '../shapes';

/**
 * Builds each mask in two steps: a silhouette from tongues, strokes, spikes or a star, then flat
 * tones of LIGHT laid into it by Paint.cel. The upright flames go through flameCel, which holds
 * their common settings, while the others call cel with their own cuts. Coordinates have their
 * origin in the middle and y grows downwards, so a foot lies near y = 0.8 and a tip near y = -0.9.
 * Each entry is a function that starts a new Paint, so masks share no state and can be painted in
 * any order.
 */
export const FIRE_MASKS = {
  fire_01: () =>
    flameCel(
      fireShape(
        [
          [0, 1.66, 0.3, 0.16],
          [-0.32, 1.12, 0.23, -0.2],
          [0.34, 1.24, 0.24, 0.14],
          [-0.56, 0.68, 0.15, -0.1],
          [0.58, 0.7, 0.15, 0.12],
        ],
        0.78,
        0.5,
        [
          [-0.42, -0.55],
          [0.5, -0.68],
        ],
      ),
    ),
  fire_02: () =>
    flameCel(
      fireShape(
        [
          [-0.1, 1.3, 0.27, -0.2],
          [0.3, 1.5, 0.25, 0.2],
          [-0.48, 0.98, 0.2, -0.14],
          [0.6, 0.86, 0.17, 0.12],
        ],
        0.74,
        0.56,
        [[-0.28, -0.76]],
      ),
    ),
  flame_01: () =>
    flameCel(
      fireShape(
        [
          [-0.16, 1.2, 0.3, -0.26],
          [0.18, 1.66, 0.32, 0.14],
        ],
        0.8,
        0.3,
      ),
    ),
  flame_02: () => new Paint().cel(fireball(7, 21), LIGHT, { cuts: [0.24, 0.58], wander: 0.14 }),
  flame_03: () =>
    new Paint().cel(
      wobble(
        shape((brush) => {
          // The larger tongue winds from the foot at y = 0.86 to a tip at y = -0.86. The smaller
          // one beside it joins the same shape, so the tones run through both as one flame.
          brush.stroke(
            [
              [0.1, 0.86],
              [-0.34, 0.5],
              [-0.36, 0],
              [0.1, -0.28],
              [0.44, -0.5],
              [0.2, -0.86],
            ],
            drop(0.34, 0.5),
          );
          brush.stroke(
            [
              [0.2, 0.8],
              [0.5, 0.4],
              [0.56, 0],
              [0.72, -0.22],
            ],
            drop(0.19, 0.5),
          );
        }),
        0.02,
        8,
        2,
      ),
      LIGHT,
      { cuts: [0.22, 0.58], lean: [0, 0.3] },
    ),
  flame_04: () =>
    flameCel(
      fireShape(
        [
          [-0.7, 0.9, 0.17, -0.08],
          [-0.42, 1.3, 0.2, 0.12],
          [-0.12, 1.02, 0.19, -0.12],
          [0.16, 1.5, 0.22, 0.1],
          [0.46, 1.08, 0.19, -0.1],
          [0.7, 0.84, 0.16, 0.1],
        ],
        0.72,
        0,
      ),
    ),
  flame_05: () => flameCel(fireShape([[0, 1.74, 0.48, 0.1]], 0.86, 0), LIGHT, [0.22, 0.56], [0, 0.3]),
  flame_06: () => new Paint().cel(fireball(11, 8, 0.34, 0.92), LIGHT, { cuts: [0.2, 0.5] }),
  muzzle_01: () =>
    new Paint().cel(
      shape((brush) => {
        // Angles are measured from straight up, hence sine for x and cosine taken from y. The
        // middle ray ends at y = 0.8 - 1.7 = -0.9, and the ray at 0.42 with length 1.3 ends near
        // (0.53, -0.39). The point at half length keeps each ray straight.
        for (const [angle, length, width] of [
          [0, 1.7, 0.2],
          [-0.42, 1.3, 0.13],
          [0.42, 1.3, 0.13],
          [-0.85, 0.85, 0.1],
          [0.85, 0.85, 0.1],
        ])
          brush.stroke(
            [
              [0, 0.8],
              [Math.sin(angle) * length * 0.5, 0.8 - Math.cos(angle) * length * 0.5],
              [Math.sin(angle) * length, 0.8 - Math.cos(angle) * length],
            ],
            drop(width, 0.6),
          );
      }),
      LIGHT,
      { cuts: [0.18, 0.5], lean: [0, 0.2] },
    ),
  muzzle_02: () =>
    new Paint().cel(
      wobble(
        shape((brush) => {
          // Here angle 0 points right, so cosine goes to x. The foot lies at x = -0.84, and the
          // longest ray ends at -0.84 + 1.74 = 0.9.
          for (const [angle, length, width] of [
            [0, 1.74, 0.25],
            [-0.3, 1.36, 0.16],
            [0.3, 1.36, 0.16],
            [-0.72, 0.86, 0.12],
            [0.72, 0.86, 0.12],
          ])
            brush.stroke(
              [
                [-0.84, 0],
                [-0.84 + Math.cos(angle) * length * 0.5, Math.sin(angle) * length * 0.5],
                [-0.84 + Math.cos(angle) * length, Math.sin(angle) * length],
              ],
              drop(width, 0.62),
            );
        }),
        0.008,
        10,
        4,
      ),
      LIGHT,
      { cuts: [0.2, 0.5], lean: [-0.2, 0] },
    ),
  muzzle_03: () => new Paint().cel(starShape(10, 0.9, 0.5, 0.16, 0.15), LIGHT, { cuts: [0.2, 0.46] }),
  muzzle_04: () =>
    flameCel(
      fireShape(
        [
          [0, 1.7, 0.33, 0.06],
          [-0.22, 1.24, 0.24, -0.34],
          [0.22, 1.3, 0.24, 0.34],
        ],
        0.82,
        0.24,
      ),
      LIGHT,
      [0.2, 0.5],
      [0, 0.3],
    ),
  muzzle_05: () =>
    new Paint().cel(
      shape((brush) => {
        for (let index = 0; index < 9; index++) {
          // Nine spikes fan out from -1.08 to 1.08 radians around straight up.
          const angle = (index - 4) * 0.27;
          // Odd spikes are short. The two at the ends are even and would be long, so they are
          // picked out before the 1.6 applies.
          const length = index % 2 ? 1.1 : index === 0 || index === 8 ? 0.98 : 1.6;
          // The tip comes first, then two base corners 0.1 to either side, at right angles to the
          // spike. For index 4 these are (0, -0.82), (0.1, 0.78) and (-0.1, 0.78).
          brush.poly([
            [Math.sin(angle) * length, 0.78 - Math.cos(angle) * length],
            [Math.cos(angle) * 0.1, 0.78 + Math.sin(angle) * 0.1],
            [-Math.cos(angle) * 0.1, 0.78 - Math.sin(angle) * 0.1],
          ]);
        }
        // Covers the bases of all nine spikes, whose corners lie less than 0.16 from this centre,
        // so the fan has a round root.
        brush.disc(0, 0.72, 0.16);
      }),
      LIGHT,
      { cuts: [0.2, 0.45], lean: [0, 0.25] },
    ),
};

/** The core sinks towards the foot. */
function flameCel(flames: Field, ramp: Ramp = LIGHT, cuts = [0.2, 0.55], lean: Point = [0, 0.34]): Paint {
  // A positive lean in y points down, towards the foot. The parameters go by position, so a caller
  // that wants its own cuts has to pass the ramp too, as flame_05 and muzzle_04 do.
  return new Paint().cel(flames, ramp, { cuts, lean, waves: 8 });
}
