// Masks of motion: slashes, streaks and spirals. Streaks have their head up, and crescents bulge upwards.
import {
  both,
  clamp01,
  drop,
  dry,
  dryArc,
  type Field,
  lens,
  lerp,
  Paint,
  type Point,
  shape,
  smoothstep,
  spike,
  TAU,
  union,
  type Width,
} from '../paint';
import { LIGHT, MATTER, WHITE } from '../shapes';

/**
 * Builds marks of motion as strokes: a spine or an arc gives the path, and a Width function gives
 * the thickness at each share of it, from 0 at the start to 1 at the end. The helpers crescent,
 * streak and spiral turn these into fields, which the table then tones, mostly with cel. The order
 * of the points matters, because comet puts the head at the end of the spine, so spines run from
 * the tail at the bottom to the head at the top. Some fields pass through dry or dryArc first,
 * which roughens them where a function says so.
 */
export const STROKE_MASKS = {
  scratch_01: () =>
    new Paint().cel(
      shape((brush) => {
        // Each scratch leans from the upper right to the lower left. The middle one is the longest
        // and widest.
        for (const [x, length, width] of [
          [-0.5, 0.66, 0.085],
          [0, 0.88, 0.11],
          [0.48, 0.7, 0.085],
        ])
          brush.stroke(
            [
              [x + 0.16, -length],
              [x - 0.02, 0],
              [x - 0.2, length],
            ],
            drop(width, 0.66),
          );
      }),
      LIGHT,
      { cuts: [0.25, 0.6], wander: 0.06 },
    ),
  slash_01: () => {
    // The rib is the spine of the body and is drawn again as a thin line on top, so both follow
    // any change to it.
    const rib: Point[] = [
      [0.07, 0.9],
      [-0.04, 0.3],
      [-0.03, -0.3],
      [0.09, -0.9],
    ];
    // The width is 0 at both ends and largest, 0.33, at about 0.42 of the way, a little nearer to
    // the foot.
    const body = shape((brush) =>
      brush.stroke(rib, (along) => 0.33 * Math.sin(Math.PI * along ** 0.8) ** 0.9),
    );
    // The dark tone fills the whole body first. The polygon then follows the rib and takes in
    // everything to its left, so the light tone covers only that half. Crossing with the body
    // keeps it inside the silhouette.
    return new Paint()
      .fill(body, MATTER[0])
      .fill(
        both(
          body,
          shape((brush) =>
            brush.poly([
              [0.07, 0.92],
              [-0.035, 0.3],
              [-0.028, -0.3],
              [0.09, -0.92],
              [-0.95, -0.9],
              [-0.95, 0.9],
            ]),
          ),
        ),
        WHITE,
      )
      .fill(
        both(
          body,
          shape((brush) => brush.stroke(rib, spike(0.05))),
        ),
        '#888888',
      );
  },
  slash_02: () =>
    new Paint().cel(crescent(0.8, 0.3, 1.5, 0.36, 0.5, 4), LIGHT, { cuts: [0.28, 0.6], lean: [0, -0.16] }),
  // Two arcs around one centre, with different seeds so that their tips do not fray alike.
  slash_03: () =>
    new Paint().cel(
      union(crescent(0.84, 0.13, 1.5, 0.34, 0.4, 7), crescent(0.54, 0.09, 1.25, 0.34, 0.3, 9)),
      LIGHT,
      { cuts: [0.28, 0.6], wander: 0.05 },
    ),
  // Both strokes run from left to right. The roughness is 0 from x = 0.1 onwards and rises to 0.5
  // at x = -0.9, so only the tail breaks up. The angle of -0.2 lets the dry marks run roughly
  // along the strokes.
  slash_04: () =>
    new Paint().cel(
      dry(
        shape((brush) => {
          brush.stroke(
            [
              [-0.9, 0.24],
              [0, -0.06],
              [0.9, -0.2],
            ],
            drop(0.13, 1.5),
          );
          brush.stroke(
            [
              [-0.6, 0.36],
              [0, 0.13],
              [0.5, 0.04],
            ],
            lens(0.035),
          );
        }),
        -0.2,
        (x) => 0.5 * smoothstep(0.1, -0.9, x),
        8,
        40,
      ),
      LIGHT,
      { cuts: [0.25, 0.55], wander: 0.05 },
    ),
  trace_01: () =>
    new Paint().cel(streak(upright(), lens(0.075, 0.7)), ['#a8a8a8', WHITE], { cuts: [0.4], wander: 0 }),
  trace_02: () =>
    new Paint().cel(
      streak(
        [
          [0, 0.9],
          [0.2, 0.5],
          [-0.16, 0.1],
          [0.16, -0.35],
          [0, -0.9],
        ],
        comet(0.13),
      ),
      LIGHT,
      { cuts: [0.3, 0.6], wander: 0 },
    ),
  // The right streak starts and ends lower than the left one, so the pair looks staggered.
  trace_03: () =>
    new Paint().cel(
      union(streak(upright(-0.24, 0.7), comet(0.1)), streak(upright(0.24, 0.9, -0.66), comet(0.1))),
      LIGHT,
      { cuts: [0.3, 0.6], wander: 0 },
    ),
  trace_04: () =>
    new Paint().cel(streak(upright(), comet(0.34)), LIGHT, {
      cuts: [0.26, 0.56],
      lean: [0, -0.12],
      wander: 0.04,
    }),
  trace_05: () =>
    new Paint().cel(
      shape((brush) => {
        // Seven dots climb from y = 0.82 to y = -0.74 while their radius grows from 0.04 to 0.14,
        // so the largest is at the head.
        for (let index = 0; index < 7; index++)
          brush.disc(0, 0.82 - index * 0.26, lerp(0.04, 0.14, index / 6));
      }),
      ['#b0b0b0', WHITE],
      { cuts: [0.3] },
    ),
  trace_06: () =>
    new Paint().cel(
      shape((brush) =>
        brush.poly([
          [0, -0.92],
          [0.14, -0.3],
          [0.24, 0.5],
          [0.1, 0.88],
          [-0.12, 0.9],
          [-0.22, 0.5],
          [-0.13, -0.3],
        ]),
      ),
      MATTER,
      { cuts: [0.3, 0.55], lean: [-0.5, 0], wander: 0 },
    ),
  // Dry marks run upright, along the streak, and grow stronger from y = -0.6 down to y = 0.8, so
  // the head stays whole. clamp01 keeps a share slightly below 0 from giving NaN under the
  // fractional power.
  trace_07: () =>
    new Paint().cel(
      dry(
        streak(upright(), (along) => 0.3 * Math.sin(Math.PI * clamp01(along) ** 0.9) ** 0.4),
        Math.PI / 2,
        (_x, y) => 0.8 * smoothstep(-0.6, 0.8, y),
        5,
        13,
      ),
      LIGHT,
      { cuts: [0.25, 0.55], lean: [0, -0.2] },
    ),
  twirl_01: () => new Paint().cel(spiral(3, 0.78, 0.17, 0.02), LIGHT, { cuts: [0.26, 0.58], wander: 0.05 }),
  twirl_02: () => new Paint().cel(spiral(2, 1.15, 0.13, 0.06), LIGHT, { cuts: [0.26, 0.58], wander: 0.05 }),
  twirl_03: () => new Paint().cel(spiral(5, 0.42, 0.14, 0.22), LIGHT, { cuts: [0.26, 0.58], wander: 0.05 }),
};

/** Its tips run dry. */
function crescent(
  radius: number,
  width: number,
  span: number,
  centreY: number,
  rough: number,
  seed: number,
): Field {
  // The arc reaches span radians to either side of the top, so 1.5 is almost a half circle. A
  // positive centreY moves the centre down: slash_02 has its crest at 0.36 - 0.8 = -0.44.
  const arc = shape((brush) =>
    brush.arcStroke(
      { from: -Math.PI / 2 - span, to: -Math.PI / 2 + span, fromRadius: radius, toRadius: radius },
      lens(width),
      0,
      centreY,
    ),
  );
  // Takes the same centreY as the arc, so that the dry marks follow its curve. The angle counts
  // from the crest: nothing is roughened up to 0.35, and the full amount applies from 1.3.
  return dryArc(arc, centreY, (angle) => rough * smoothstep(0.35, 1.3, Math.abs(angle)), seed, 15);
}

function streak(spine: Point[], width: Width): Field {
  return shape((brush) => brush.stroke(spine, width));
}

function upright(x = 0, tail = 0.9, head = -0.9): Point[] {
  // Gives tail, middle and head in that order, as comet expects. For (0.24, 0.9, -0.66) the y
  // values are 0.9, 0.12 and -0.66.
  return [tail, (tail + head) / 2, head].map((y) => [x, y]);
}

/** A thin tail and a round head. */
function comet(width: number): Width {
  // The width grows up to 0.84 of the way, to about 0.88 of the full value, and then closes in a
  // quarter of an ellipse, reaching 0 at the end. The inner max leaves the tail out of this
  // rounding; the outer one stops a share a hair beyond 1 from taking the root of a negative
  // number.
  return (along) =>
    width * along ** 0.75 * Math.sqrt(Math.max(0, 1 - (Math.max(0, along - 0.84) / 0.16) ** 2));
}

function spiral(arms: number, turns: number, width: number, innerRadius: number): Field {
  return shape((brush) => {
    // The arms start at equal steps and each winds outwards by the given number of turns. For
    // twirl_01, arm 1 runs from 120 degrees to 120 + 280.8 = 400.8, while its radius grows from
    // 0.02 to 0.88.
    for (let arm = 0; arm < arms; arm++)
      brush.arcStroke(
        { from: (arm / arms) * TAU, to: (arm / arms + turns) * TAU, fromRadius: innerRadius, toRadius: 0.88 },
        drop(width, 0.62),
      );
  });
}
