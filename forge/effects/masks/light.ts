// Masks of light: glows, rings, flashes, sparks and stars. Grey carries the tone, alpha the silhouette.
import {
  both,
  clamp01,
  dice,
  type Field,
  formula,
  lens,
  lerp,
  minus,
  Paint,
  type Point,
  polar,
  shape,
  shifted,
  smoothstep,
  TAU,
  union,
} from '../paint';
import { LIGHT, MATTER, softDisc, starShape, WHITE } from '../shapes';

/**
 * Paints each mask as a stack of layers on a new Paint, where a later call lies over an earlier
 * one. Silhouettes come from shape, starShape or a formula; fill lays one tone into them, cel
 * splits them into flat steps, and glow adds a soft rim. Rays, dashes and sparks are spread around
 * the origin with polar, mostly by a loop over equal shares of TAU. The helpers dashRing, flash
 * and bolts below the table hold constructions with parameters of their own.
 */
export const LIGHT_MASKS = {
  circle_01: () =>
    new Paint().cel(
      shape((brush) => brush.ring(0, 0, 0.84, 0.13)),
      MATTER,
      { cuts: [0.25, 0.6], wander: 0 },
    ),
  circle_02: () => {
    // The same disc serves as the faint base and as the outer limit of the band. The band leaves
    // out the inner 0.6, so the middle keeps only the first, weaker fill.
    const disc = shape((brush) => brush.disc(0, 0, 0.86));
    return new Paint()
      .fill(disc, WHITE, 0.34)
      .fill(
        minus(
          disc,
          shape((brush) => brush.disc(0, 0, 0.6)),
        ),
        WHITE,
        0.4,
      )
      .fill(
        shape((brush) => brush.ring(0, 0, 0.83, 0.07)),
        WHITE,
      );
  },
  // Thinner on one side, as a brush draws it. Many lie over each other, so it has no marks.
  circle_03: () =>
    new Paint().fill(
      shape((brush) => {
        // The cut has to follow the disc that it bites into. Its centre is about 0.034 off, so the
        // ring is about 0.056 thick at its thinnest, on the upper right, and about 0.124 at its
        // thickest, on the lower left.
        brush.disc(0, 0, 0.9);
        brush.cut(() => brush.disc(0.015, -0.03, 0.81));
      }),
      WHITE,
    ),
  circle_04: () => dashRing(9, 0.8, 0.07),
  circle_05: () => new Paint().fill(softDisc(0.24, 0.92, 2.1), WHITE),
  flare_01: () => flash(union(starShape(8, 0.93, 0.5, 0.085), starShape(8, 0.4, 0.34, 0.16, 0.2)), 0.2, 0.42),
  light_01: () => {
    // Twelve thin triangles meet in the middle. Each spans 0.14 of the 0.52 radians in its share,
    // which leaves dark gaps between the rays.
    const body = shape((brush) => {
      for (let index = 0; index < 12; index++)
        brush.poly([polar((index / 12) * TAU - 0.07, 0.9), polar((index / 12) * TAU + 0.07, 0.9), [0, 0]]);
    });
    // The rays are crossed with a soft disc, so they fade outwards instead of ending in a hard
    // edge.
    return new Paint()
      .fill(softDisc(0.12, 0.92, 1.7), WHITE, 0.8)
      .fill(both(body, softDisc(0.2, 0.92, 1)), WHITE, 0.5);
  },
  // The half width of the beam grows from 0.34 at the top to 0.62 at the bottom. At y = 0 it is
  // 0.48, so x = 0.24 gives 0.5 ** 1.2, about 0.44. Without clamp01 the base would turn negative
  // outside the beam, and a negative number to the power 1.2 is NaN. The second fill adds a narrow
  // bright core.
  light_02: () =>
    new Paint()
      .fill(
        formula(
          (x, y) =>
            clamp01(1 - Math.abs(x) / lerp(0.34, 0.62, (y + 1) / 2)) ** 1.2 *
            smoothstep(0.94, 0.2, Math.abs(y)),
        ),
        WHITE,
      )
      .fill(
        formula((x, y) => smoothstep(0.16, 0.12, Math.abs(x)) * smoothstep(0.92, 0.3, Math.abs(y))),
        WHITE,
        0.7,
      ),
  light_03: () => {
    const chance = dice(4);
    const body = shape((brush) => {
      for (let index = 0; index < 16; index++) {
        // The angle, the length and the two side offsets are drawn from one chance in this order,
        // so a draw added or moved changes the rays after it.
        const angle = (index / 16) * TAU + chance.signed() * 0.08;
        const length = chance.between(0.62, 0.92);
        brush.poly([
          polar(angle - chance.between(0.04, 0.1), length),
          polar(angle + chance.between(0.04, 0.1), length),
          polar(angle, 0.16),
        ]);
      }
    });
    return new Paint()
      .fill(softDisc(0.05, 0.9, 1.6), WHITE, 0.45)
      .cel(body, ['#8c8c8c', '#d0d0d0'], { cuts: [0.4] })
      .fill(softDisc(0.26, 0.46, 1), WHITE);
  },
  spark_01: () => {
    const body = shape((brush) => {
      brush.disc(0, 0, 0.2);
      // Even arms are long and odd ones short. As seven is odd, the last arm and the first are
      // both long neighbours. The seed grows with the index so that the arms do not all zigzag
      // alike.
      for (let index = 0; index < 7; index++)
        brush.bolt([0, 0], polar((index / 7) * TAU + 0.3, index % 2 ? 0.68 : 0.9), 0.12, 0.09, 9 + index, 4);
    });
    return new Paint().cel(body, LIGHT, { cuts: [0.07, 0.2], wander: 0 }).glow(body, WHITE, 0.09, 0.45);
  },
  spark_02: () => flash(starShape(4, 0.92, 0.92, 0.1, Math.PI / 4, 1), 0.15, 0.3),
  spark_03: () => {
    const body = bolts([[[-0.86, 0.2], [0.86, -0.16], 0.075, 0.2]], 4);
    return new Paint().cel(body, ['#b0b0b0', WHITE], { cuts: [0.3], wander: 0 }).glow(body, WHITE, 0.08, 0.5);
  },
  spark_04: () =>
    new Paint().cel(
      shape((brush) => {
        const chance = dice(8);
        for (let index = 0; index < 22; index++) {
          // A step of 2.4 radians is close to the golden angle, so the tears never line up in
          // spokes. The square root keeps them evenly dense: distances run from 0.16 to about 0.8.
          const angle = index * 2.4;
          const distance = 0.16 + Math.sqrt(index / 22) * 0.66;
          brush.tear(
            ...polar(angle, distance),
            angle,
            chance.between(0.06, 0.17),
            chance.between(0.022, 0.05),
          );
        }
      }),
      ['#b0b0b0', WHITE],
      { cuts: [0.3] },
    ),
  // The radius swings between 0.58 along the axes and 0.34 on the diagonals, which gives a soft
  // star with four points.
  spark_05: () =>
    new Paint().fill(softDisc(0.1, 0.9, 2.4), WHITE, 0.5).cel(
      shape((brush) => brush.blob(0, 0, (angle) => 0.46 + 0.12 * Math.cos(4 * angle))),
      ['#c8c8c8', WHITE],
      { cuts: [0.34], wander: 0 },
    ),
  spark_06: () => {
    const body = bolts(
      [
        [[-0.6, 0.66], [0.1, -0.86], 0.06, 0.16],
        [[0.62, 0.74], [0.34, -0.5], 0.05, 0.12],
        [[-0.2, 0.1], [-0.84, -0.4], 0.045, 0.1],
      ],
      21,
    );
    return new Paint().cel(body, ['#b0b0b0', WHITE], { cuts: [0.3], wander: 0 }).glow(body, WHITE, 0.07, 0.5);
  },
  spark_07: () =>
    new Paint().cel(
      shape((brush) => {
        const chance = dice(2);
        for (let index = 0; index < 18; index++) {
          const angle = (index / 18) * TAU + chance.signed() * 0.1;
          // Both ends share one angle, so each line points straight away from the middle whatever
          // lengths are drawn.
          brush.stroke(
            [polar(angle, chance.between(0.2, 0.34)), polar(angle, chance.between(0.6, 0.92))],
            lens(chance.between(0.016, 0.04)),
          );
        }
      }),
      ['#b0b0b0', WHITE],
      { cuts: [0.3] },
    ),
  // Ten corners that alternate between two radii make five points. The start at -PI / 2 puts the
  // first one at the top.
  star_01: () =>
    new Paint().cel(
      shape((brush) =>
        brush.poly(
          Array.from({ length: 10 }, (_, index) =>
            polar((index / 10) * TAU - Math.PI / 2, index % 2 ? 0.42 : 0.9),
          ),
        ),
      ),
      LIGHT,
      { cuts: [0.2, 0.5] },
    ),
  star_02: () =>
    new Paint().cel(starShape(6, 0.9, 0.9, 0.13, Math.PI / 2, 1), LIGHT, { cuts: [0.2, 0.5], wander: 0 }),
  star_03: () =>
    new Paint().cel(
      shape((brush) =>
        brush.poly(
          Array.from({ length: 24 }, (_, index) => polar((index / 24) * TAU, index % 2 ? 0.6 : 0.88)),
        ),
      ),
      LIGHT,
      { cuts: [0.25, 0.55] },
    ),
  // The radius is about 0.9 along the axes and 0.16 on the diagonals. The 0.0165 keeps the divisor
  // above zero on the axes and so sets how far the tips reach. The outline gets 720 steps because
  // the tips are so narrow.
  star_04: () =>
    new Paint().fill(softDisc(0, 0.7, 2), WHITE, 0.4).cel(
      shape((brush) =>
        brush.blob(
          0,
          0,
          (angle) => 0.115 / (Math.abs(Math.sin(angle) * Math.cos(angle)) + 0.0165) ** 0.5,
          720,
        ),
      ),
      ['#c0c0c0', WHITE],
      { cuts: [0.24], wander: 0 },
    ),
  // The absolute cosine repeats every 72 degrees, which makes five petals between radius 0.3 and
  // 0.88, and the outline closes without a seam after a full turn. The PI / 4 turns one petal to
  // the top.
  star_05: () =>
    new Paint().cel(
      shape((brush) =>
        brush.blob(0, 0, (angle) => 0.3 + 0.58 * Math.abs(Math.cos(angle * 2.5 + Math.PI / 4)) ** 3),
      ),
      LIGHT,
      { cuts: [0.25, 0.6] },
    ),
  star_06: () => {
    // The lighter faces below pick corners from this list by index, so that their edges meet the
    // outline. Insert or reorder corners only together with those indices.
    const shard: Point[] = [
      [0, -0.92],
      [0.34, -0.1],
      [0.16, 0.72],
      [0, 0.9],
      [-0.2, 0.66],
      [-0.32, -0.16],
    ];
    return new Paint()
      .draw('#8e8e8e', (brush) => brush.poly(shard))
      .draw('#cfcfcf', (brush) => brush.poly([shard[0], [0.04, 0.05], shard[3], shard[4], shard[5]]))
      .draw(WHITE, (brush) => brush.poly([shard[0], [0.04, 0.05], [-0.05, 0.5], shard[5]]));
  },
  star_07: () =>
    new Paint().cel(
      shape((brush) => {
        // On the axes the formula gives 0.11 / sqrt(0.012), almost exactly 1, so the third number
        // of each row is the reach of that star's arms.
        for (const [x, y, radius] of [
          [-0.3, 0.2, 0.6],
          [0.5, -0.4, 0.4],
          [0.42, 0.56, 0.28],
        ])
          brush.blob(
            x,
            y,
            (angle) => (radius * 0.11) / (Math.abs(Math.sin(angle) * Math.cos(angle)) + 0.012) ** 0.5,
          );
      }),
      ['#c0c0c0', WHITE],
      { cuts: [0.25] },
    ),
  star_08: () => flash(starShape(16, 0.92, 0.6, 0.14, 0, 2), 0.24, 0.34, [0.16, 0.4]),
  star_09: () =>
    new Paint()
      .cel(
        union(
          starShape(4, 0.92, 0.92, 0.09, 0, 1),
          shape((brush) => brush.ring(0, 0, 0.5, 0.07)),
        ),
        ['#b8b8b8', WHITE],
        { cuts: [0.2], wander: 0 },
      )
      .fill(softDisc(0, 0.4, 1.5), WHITE, 0.8),
};

function dashRing(dashes: number, radius: number, width: number): Paint {
  // Each dash fills 0.72 of its share. With nine dashes a share is 40 degrees, of which 28.8 are
  // drawn and 11.2 stay open.
  const ring = shape((brush) => {
    for (let dash = 0; dash < dashes; dash++)
      brush.arcStroke(
        {
          from: (dash / dashes) * TAU,
          to: ((dash + 0.72) / dashes) * TAU,
          fromRadius: radius,
          toRadius: radius,
        },
        lens(width, 0.45),
      );
  });
  return new Paint().cel(ring, LIGHT, { cuts: [0.3, 0.6] });
}

function flash(rays: Field, core: number, halo: number, cuts = [0.1, 0.3]): Paint {
  // The halo goes first so that it stays behind the rays. Two cuts separate the three greys, so
  // cuts passed by a caller should also be two.
  const paint = new Paint()
    .fill(softDisc(0, 0.92, 2.2), WHITE, halo)
    .cel(rays, ['#a8a8a8', '#dedede', WHITE], { cuts, wander: 0 });
  // The core comes last and hides the place where the rays meet.
  return paint.draw(WHITE, (brush) => brush.disc(0, 0, core));
}

/** Each bolt has one twig. */
function bolts(arms: [from: Point, to: Point, width: number, jag: number][], seed: number): Field {
  return shape((brush) => {
    for (const [index, [from, to, width, jag]] of arms.entries()) {
      // Takes the third and fourth points of the zigzag that bolt returns; the twig grows from the
      // third.
      const [, , joint, next] = brush.bolt(from, to, width, jag, seed + index, 6);
      // The offset is the segment from joint to next turned by a right angle and made 1.6 times as
      // long: a segment of (0.2, 0.1) gives a twig of (0.16, -0.32). The 40 keeps its seed apart
      // from those of the main bolts.
      brush.bolt(
        joint,
        shifted(joint, 1.6 * (next[1] - joint[1]), 1.6 * (joint[0] - next[0])),
        width / 2,
        jag / 2,
        seed + index + 40,
        3,
      );
    }
  });
}
