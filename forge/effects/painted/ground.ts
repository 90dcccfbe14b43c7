// Painted sprites of earth and nature.
import {
  both,
  dice,
  drop,
  type Lobe,
  lerp,
  minus,
  Paint,
  type Point,
  polar,
  roundNoise,
  shape,
  shifted,
  TAU,
} from '../paint';
import { backToFront, cloud, starShape, stone } from '../shapes';
import { cracks, halo, leaf, TONES } from './parts';

/** The right foreleg. The blade runs from its elbow to its tip; the teeth on its edge are places and headings. */
const SCYTHE = {
  width: 0.2,
  fullest: 0.5,
  spine: [
    [0.1, 0.82],
    [0.42, 0.4],
    [0.5, -0.2],
    [0.22, -0.9],
  ] as Point[],
  arm: [
    [-0.74, 0.72],
    [-0.3, 0.78],
    [0.14, 0.6],
  ] as Point[],
  armWidth: 0.13,
  elbow: [0.22, 0.56, 0.17],
  teeth: [
    [0.31, 0.2, 3.3],
    [0.33, -0.1, 3.4],
  ],
} as const;

/**
 * Each entry is a function that builds a new Paint when called. Places lie roughly between -1 and
 * 1 with y growing downwards, so a tip at the top has a negative y. Random parts take their dice
 * from fixed seeds; one more or one fewer draw changes what comes after it in that sprite.
 */
export const EARTH_AND_NATURE = {
  ear_crack: () => {
    const body = shape((brush) => {
      cracks(brush, 10, 0, 0.9, 0.085, 21);
      brush.blob(0, 0, (angle) => 0.2 + 0.07 * roundNoise(angle, 3, 4));
    });
    // The lip repeats the cracks with the same seed, 21, and the same sizes, so it follows the
    // body exactly. The shift has to come before the cracks. The body is painted over it, which
    // leaves a light edge at the lower right.
    const lip = shape((brush) => {
      brush.shift(0.018, 0.03);
      cracks(brush, 10, 0, 0.9, 0.085, 21);
    });
    return new Paint()
      .fill(lip, '#c8a070', 0.85)
      .cel(body, ['#4a3020', '#22150e'], { cuts: [0.14], wander: 0 });
  },
  ear_dust: () => new Paint().lobes(cloud(52, 9, 0.52, 0.34, 0.82), ['#8d6a44', '#bf9a6a', '#ecd3a4'], 3),
  ear_dustring: () => {
    const lobes: Lobe[] = [];
    const chance = dice(13);
    for (let index = 0; index < 17; index++)
      lobes.push([...polar((index / 17) * TAU, 0.66 + chance.signed() * 0.05), chance.between(0.15, 0.23)]);
    // The lobes are reordered in place, so this must come after the last push and before they are
    // painted.
    backToFront(lobes);
    return new Paint().lobes(lobes, ['#8d6a44', '#bf9a6a', '#ecd3a4'], 4);
  },
  ear_rocks: () => {
    const ramp = ['#543a28', '#93683f', '#d8ad74'];
    const paint = new Paint();
    // Later stones cover earlier ones: the one at the upper right stands behind the big one, the
    // one at the lower right in front of it.
    stone(paint, 0.46, -0.5, 0.27, 5, ramp);
    stone(paint, -0.08, 0.06, 0.62, 17, ramp);
    stone(paint, 0.55, 0.44, 0.24, 8, ramp);
    stone(paint, -0.64, -0.54, 0.17, 11, ramp);
    return paint.outline('#2c1a10', 0.026);
  },
  ear_spikes: () => {
    const ramp = ['#4a3020', '#7d5230', '#a87444', '#d9ab70', '#f3d7a4'];
    const paint = new Paint();
    // Each row holds the foot, the height, half the width and the lean. The order is the depth:
    // the two short spikes at the end stand in front of the tall ones.
    for (const [x, height, width, turn] of [
      [-0.62, 0.8, 0.14, -0.42],
      [0.6, 0.86, 0.15, 0.4],
      [-0.32, 1.2, 0.19, -0.18],
      [0.3, 1.32, 0.19, 0.16],
      [0, 1.62, 0.23, 0],
      [-0.2, 0.62, 0.15, -0.25],
      [0.2, 0.66, 0.15, 0.28],
    ]) {
      // Turns a place on the spike, u across and v upwards from its foot, into a place in the
      // sprite. A positive turn leans to the right. For the first row the tip is u = 0.014, v =
      // 0.8, which lands near (-0.81, 0.10).
      const at = (u: number, v: number): Point => [
        x * 0.8 + u * Math.cos(turn) + v * Math.sin(turn),
        0.84 + u * Math.sin(turn) - v * Math.cos(turn),
      ];
      // The first triangle is the whole silhouette in the darkest tone. The later faces cover
      // parts of it, and what stays bare is the shaded upper right side, so this order must hold.
      paint
        .draw(ramp[0], (brush) => brush.poly([at(width * 0.1, height), at(width, 0), at(-width, 0)]))
        .draw(ramp[3], (brush) =>
          brush.poly([
            at(width * 0.1, height),
            at(width * 0.15, height * 0.3),
            at(0, 0),
            at(-width, 0),
            at(-width * 0.5, height * 0.45),
          ]),
        )
        .draw(ramp[1], (brush) => brush.poly([at(width * 0.15, height * 0.3), at(0, 0), at(width * 0.9, 0)]))
        .draw(ramp[4], (brush) =>
          brush.poly([
            at(width * 0.1, height),
            at(-width * 0.06, height * 0.42),
            at(-width * 0.5, height * 0.45),
          ]),
        );
    }
    return paint.outline('#2c1a10', 0.024);
  },
  nat_burst: () => {
    const paint = halo(new Paint(), TONES.nature[2], 0.72, 0.5);
    const chance = dice(8);
    // Even leaves are long and green and reach 0.2 + 0.66 = 0.86; odd ones are short and pink and
    // reach 0.3 + 0.42 = 0.72. The count is odd, so the green leaves 10 and 0 are neighbours.
    for (let index = 0; index < 11; index++) {
      const angle = (index / 11) * TAU + chance.signed() * 0.12;
      const outer = index % 2;
      leaf(paint, polar(angle, outer ? 0.3 : 0.2), {
        length: outer ? 0.42 : 0.66,
        width: outer ? 0.09 : 0.13,
        angle,
        ramp: outer ? ['#a8326c', '#f06fa6', '#ffc0dc', '#ffeaf4'] : TONES.nature,
        bend: 0.1 * (outer ? -1 : 1),
      });
    }
    // The star comes last, to cover the stems that meet in the middle.
    return paint.cel(starShape(10, 0.34, 0.22, 0.12), [TONES.nature[3], TONES.nature[4]], { cuts: [0.2] });
  },
  // The stem is at the lower left and the angle points up and to the right: 1.72 * cos(45°) is
  // about 1.22, so the tip lies near (0.6, -0.6), opposite the stem.
  nat_leaf: () =>
    leaf(new Paint(), [-0.62, 0.62], {
      length: 1.72,
      width: 0.34,
      angle: -Math.PI / 4,
      ramp: TONES.nature,
      bend: 0.08,
    }).outline('#0e3a16', 0.02),
  nat_moss: () => {
    const lobes: Lobe[] = [];
    const chance = dice(23);
    for (let index = 0; index < 30; index++) {
      // The square root spreads the lobes evenly over the area; without it they would crowd in the
      // middle. Lobe 15 of 30 lies at 0.48, not at 0.34. The step of 2.4 radians is close to the
      // golden angle, which keeps the lobes from lining up in spokes.
      const distance = Math.sqrt(index / 30) * 0.68;
      lobes.push([...polar(index * 2.4, distance), chance.between(0.13, 0.23)]);
    }
    backToFront(lobes);
    const paint = new Paint().lobes(lobes, ['#1f5a26', '#34893a', '#5fbd48'], 6);
    for (let index = 0; index < 7; index++) {
      // The flowers wind outwards from 0.2 to 0.2 + 6 * 0.075 = 0.65, and so stay on the moss.
      const [x, y] = polar(index * 2.1, 0.2 + index * 0.075);
      paint
        .draw('#ffc0dc', (brush) => {
          // The petals leave a small gap in the middle, 0.045 - 0.035 = 0.01 wide on each side,
          // which the yellow disc then fills.
          for (let petal = 0; petal < 5; petal++)
            brush.disc(...shifted(polar((petal / 5) * TAU, 0.045), x, y), 0.035);
        })
        .draw('#fff3a0', (brush) => brush.disc(x, y, 0.024));
    }
    return paint;
  },
  nat_ring: () => {
    // The stem waves between radius 0.62 and 0.70. The number of waves, 7, has to be whole, or the
    // closed line would show a jump where it meets its start.
    const paint = new Paint().cel(
      shape((brush) =>
        brush.line(
          Array.from({ length: 90 }, (_, index) =>
            polar((index / 90) * TAU, 0.66 + 0.04 * Math.sin((index / 90) * TAU * 7)),
          ),
          0.07,
          true,
        ),
      ),
      [TONES.nature[0], TONES.nature[1]],
      { cuts: [0.35], wander: 0 },
    );
    const chance = dice(4);
    for (let index = 0; index < 20; index++) {
      const angle = (index / 20) * TAU;
      // Odd leaves grow on the outside, 0.9 radians off the straight way out. Even ones grow on
      // the inside and point back to the middle, at angle + 3.34.
      const side = index % 2 ? 1 : -1;
      leaf(paint, polar(angle, 0.66 + side * 0.02), {
        length: chance.between(0.24, 0.32),
        width: 0.065,
        angle: angle + (side > 0 ? 0.9 : Math.PI - 0.9 + 1.1),
        ramp: TONES.nature,
        bend: 0.08,
      });
    }
    return paint;
  },
  nat_scythe_left: () => scythe(-1),
  nat_scythe_right: () => scythe(1),
  nat_vine: () => {
    const path: Point[] = [
      [-0.42, 0.88],
      [-0.1, 0.5],
      [0.34, 0.28],
      [0.4, -0.12],
      [-0.02, -0.3],
      [-0.38, -0.5],
      [-0.2, -0.84],
      [0.16, -0.74],
      [0.1, -0.54],
    ];
    // The thorns belong to the same shape as the stem, so they are shaded as one piece with it.
    // Each is a triangle whose tip lies 0.17 from its place, along its own angle.
    const body = shape((brush) => {
      brush.stroke(path, (along) => lerp(0.14, 0.035, along), 120);
      for (const [x, y, angle] of [
        [-0.1, 0.36, -2.2],
        [0.22, 0.46, 0.9],
        [0.54, 0.06, 0],
        [0.2, -0.08, 2.5],
        [-0.1, -0.46, -1.2],
        [-0.5, -0.46, 3],
      ])
        brush.poly([polar(angle, 0.17), polar(angle + 1.9, 0.07), polar(angle - 1.9, 0.07)], x * 0.96, y);
    });
    const paint = new Paint().cel(body, [TONES.nature[0], '#2f8a3a', '#7fdc5a'], {
      cuts: [0.22, 0.56],
      lean: [-0.1, -0.1],
      wander: 0,
    });
    leaf(paint, [0.42, 0.12], { length: 0.4, width: 0.11, angle: 0.5, ramp: TONES.nature });
    leaf(paint, [-0.34, -0.56], { length: 0.4, width: 0.1, angle: 2.7, ramp: TONES.nature });
    leaf(paint, [-0.02, 0.52], { length: 0.38, width: 0.1, angle: 1.3, ramp: TONES.nature });
    return paint.outline('#0e3a16', 0.02);
  },
};

/** A mantis' foreleg, held out from the shoulder: a long blade that points ahead, with a white edge on the inside. */
function scythe(side: number): Paint {
  // Flipping x about zero works for places and for offsets alike, so the spine, the arm and the
  // corners of the teeth can all go through it.
  const mirrored = ([x, y]: Point): Point => [side * x, y];
  const { spine, arm, armWidth, teeth, width, fullest } = SCYTHE;
  const [elbowX, elbowY, elbowRadius] = SCYTHE.elbow;
  // Moves the blade sideways before it is mirrored, so a positive value means away from the middle
  // on both sides. The copies differ only in place, which is what lets them cut even strips off
  // each other.
  const blade = (outwards: number) =>
    shape((brush) =>
      brush.stroke(
        spine.map(([x, y]) => mirrored([x + outwards, y + 0.4 * outwards])),
        drop(width, fullest),
        120,
      ),
    );
  const body = blade(0);
  // The arm widens from 0.0975 at the shoulder to 0.13 at the elbow.
  const grip = shape((brush) => brush.stroke(arm.map(mirrored), (along) => armWidth * lerp(0.75, 1, along)));
  // The order hides the joints: the blade covers the roots of the teeth, and the elbow covers the
  // ends of arm and blade. The copy moved inwards by 0.06 leaves a darker strip at the back of the
  // blade; the one moved outwards by 0.075 leaves bare the inner strip that becomes the white
  // edge.
  return new Paint()
    .cel(grip, [TONES.nature[0], TONES.nature[1], TONES.nature[2]], { cuts: [0.2, 0.62], wander: 0 })
    .draw('#ffffff', (brush) => {
      for (const [x, y, angle] of teeth)
        brush.poly(
          [polar(angle, 0.14), polar(angle + 2, 0.12), polar(angle - 2, 0.12)].map(mirrored),
          side * x,
          y,
        );
    })
    .fill(body, TONES.nature[1])
    .fill(both(body, blade(-0.06)), '#a4f53c')
    .fill(minus(body, blade(0.075)), '#ffffff')
    .cel(
      shape((brush) => brush.disc(side * elbowX, elbowY, elbowRadius)),
      ['#a8326c', '#f06fa6', '#ffc0dc'],
      { cuts: [0.25, 0.7], wander: 0 },
    )
    .outline('#0a2a12', 0.045);
}
