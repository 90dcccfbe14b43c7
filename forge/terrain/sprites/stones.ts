// Models of rock and crystal.

import { lerp, TAU } from '../../../src/game/core/numbers';
import { length, scale, UP, unit } from '../../kit/vector';
import { type Model, several } from './plants';
import {
  ball,
  heading,
  hull,
  type Material,
  oval,
  type Plane,
  plus,
  prism,
  stalk,
  type Vector,
} from './solids';

/**
 * Rings of planes from low to high: `sides` is how many stand round the upright, `rise` their
 * angle above the ground and `cut` how far out they lie as a share of the oval. No ring faces
 * down, because the ground bounds the stone from below.
 */
const RINGS = [
  { sides: 7, rise: 0.08, cut: 0.95 },
  { sides: 6, rise: 0.72, cut: 0.94 },
  { sides: 1, rise: 1.45, cut: 0.84 },
];

/** A faceted stone: an oval of these radii, cut by a few planes. */
export function boulder(material: Material, radii: Vector = [0.45, 0.45, 0.38], x = 0, z = 0): Model {
  // Each call draws from `random` in a fixed order, so adding or moving a draw changes the stones
  // that follow.
  return (random) => {
    const planes = RINGS.flatMap(({ sides, rise, cut }) => {
      const turn = random() * TAU;
      return Array.from({ length: sides }, (_, side): Plane => {
        // The shift is at most half a step, so the sides keep their order and neighbours stay
        // between half and one and a half steps apart.
        const way = heading(turn + ((side + random() * 0.5) / sides) * TAU, rise + (random() - 0.5) * 0.3);
        // Dividing by the radii gives the normal of the plane that touches the oval, and 1 /
        // length its distance. Straight up with a radius of 0.45 that is 0.45. The largest factor,
        // 0.95 * 1.04 = 0.988, is below 1, so each plane cuts into the oval.
        const stretched: Vector = [way[0] / radii[0], way[1] / radii[1], way[2] / radii[2]];
        return { normal: unit(stretched), offset: (cut * lerp(0.88, 1.04, random())) / length(stretched) };
      });
    });
    const reach = Math.max(...radii);
    // The centre is only 0.3 of the upright radius above the ground, which sinks the stone's foot.
    // The reach exceeds the largest radius because corners between planes stick out of the oval.
    return [
      hull(
        [x, radii[1] * 0.3, z],
        reach * 1.9,
        planes,
        Math.min(0.04, reach * 0.16),
        material,
        (random() - 0.5) * 0.12,
      ),
    ];
  };
}

/** One large stone with smaller ones at its foot. */
export function outcrop(material: Material, companions: number, height = 0.45): Model {
  return (random) => [
    ...boulder(material, [0.4, height, 0.34])(random),
    ...several(companions, (index) => {
      // Later companions are smaller: of three, the sizes start from 0.24, 0.193 and 0.147 before
      // the random factor.
      const size = lerp(0.24, 0.1, index / companions) * lerp(0.85, 1.1, random());
      // The first three directions lie in front of the large stone and the other two behind it. A
      // sixth companion uses the first direction again, apart from the random turn.
      const [x, , z] = heading([0.45, 2.6, 1.5, -0.4, 3.5][index % 5] + random() * 0.3);
      return boulder(
        material,
        [size, size * lerp(0.9, 1.3, random()), size * 0.9],
        x * 0.42,
        z * 0.38,
      )(random);
    }),
  ];
}

export function rockRow(material: Material, count: number): Model {
  return (random) =>
    several(count, (index) => {
      // Runs from -0.5 to 0.5, and needs a count of at least two because it divides by count - 1.
      const place = index / (count - 1) - 0.5;
      const height = lerp(0.42, 0.2, Math.abs(place) * 2) * lerp(0.85, 1.25, random());
      // The ovals overlap into a row: with five, each is 0.164 to either side while the centres
      // are 0.2 apart.
      return boulder(
        material,
        [0.62 / count + 0.04, height, 0.22],
        place * 0.8,
        (random() - 0.5) * 0.16,
      )(random);
    });
}

export function pebbles(material: Material, count: number, flatness = 0.7): Model {
  return (random) =>
    several(count, (index) => {
      const size = lerp(0.17, 0.06, (index / count) ** 0.7);
      // About the golden angle from one to the next, with the root of the share as distance,
      // spreads them evenly over the disc. The first and largest lies in the middle; the fifth of
      // 16 is at half the full distance.
      const [x, , z] = scale(heading(index * 2.4 + random() * 0.5), 0.46 * Math.sqrt(index / count));
      return boulder(material, [size * 1.15, size * flatness, size], x, z)(random);
    });
}

/** Flat plates with gaps between them: dried mud, cooled lava, broken paving. */
export function plates(material: Material, beneath?: Material): Model {
  // Seven flat, darker ovals overlap in a ring and show through the gaps between the plates.
  return (random) => [
    ...(beneath
      ? several(7, (index) =>
          oval(scale(heading(index * 0.9), 0.2), [0.17, 0.17, 0.01], beneath, { lift: -0.6 }),
        )
      : []),
    ...several(11, (index) => {
      // The 0.2 keeps the first plate off the exact middle.
      const at = scale(heading(index * 2.4), 0.44 * Math.sqrt((index + 0.2) / 11));
      const tilt = plus(UP, heading(random() * TAU), 0.1);
      return prism(at, scale(tilt, 0.05), lerp(0.115, 0.07, index / 11), material, {
        sides: 5 + (index % 2),
        taper: 0.9,
        lift: (random() - 0.6) * 0.3,
      });
    }),
  ];
}

export function crystals(material: Material, count: number, height = 0.85, thickness = 0.12): Model {
  return (random) =>
    several(count, (index) => {
      const share = index / count;
      const outwards = heading(index * 2.4 + 0.4);
      const size = index === 0 ? 1 : lerp(0.75, 0.4, share) * lerp(0.9, 1.1, random());
      // The first crystal is the tallest and nearly upright. The rest get shorter, lean further
      // and start further out: the second of five leans by 0.45 and starts 0.117 from the middle.
      const lean = index === 0 ? 0.08 : lerp(0.35, 0.85, share);
      const axis = scale(unit(plus(UP, outwards, lean)), height * size);
      // The root keeps short crystals stout: at half the height, 0.71 of the thickness is left.
      return prism(scale(outwards, lean * 0.26), axis, thickness * Math.sqrt(size) * 0.8, material, {
        sides: 6,
        taper: 1.25,
        point: 1.3,
      });
    });
}

/**
 * Takes nothing from `random`, so the same materials give the same shells. The places are centred
 * for three materials.
 */
export function shells(...materials: Material[]): Model {
  return () =>
    materials.flatMap((material, shell) => {
      const hinge: Vector = [(shell - 1) * 0.33, 0.04, (shell % 2) * 0.3];
      return several(7, (rib) => {
        // Seven ribs fan out from the hinge, the middle one longest, pointing away from the viewer
        // before the shell's own turn.
        const tip = plus(
          hinge,
          heading(-TAU / 4 + (rib - 3) * 0.27 + (shell - 1) * 0.5, 0.45),
          0.26 - Math.abs(rib - 3) * 0.012,
        );
        // The ribs widen towards the tip, so that neighbours still touch at the rim where the fan
        // is widest.
        return stalk(
          [hinge, plus(scale(plus(hinge, tip), 0.5), UP, 0.05), tip],
          (share) => lerp(0.02, 0.042, share),
          material,
        );
      });
    });
}

/** Low round cushions: moss, snow. */
export function cushions(material: Material, count: number): Model {
  return (random) =>
    several(count, (index) => {
      // The ovals are centred on the ground, so only their upper halves are drawn.
      const size = lerp(0.2, 0.08, index / count) * lerp(0.9, 1.1, random());
      return oval(
        scale(heading(index * 2.4), 0.42 * Math.sqrt(index / count)),
        [size * 1.1, size, size * 0.75],
        material,
        { lift: random() * 0.15 },
      );
    });
}

/**
 * The centres are 0.05 up and no radius exceeds that, so the balls are not cut by the ground.
 */
export function sparks(material: Material, count: number): Model {
  return (random) =>
    several(count, (index) =>
      ball(
        plus(scale(heading(index * 2.4 + 1), lerp(0.15, 0.42, random())), UP, 0.05),
        lerp(0.025, 0.05, random()),
        material,
      ),
    );
}
