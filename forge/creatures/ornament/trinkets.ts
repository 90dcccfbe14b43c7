// Small whole things that creatures wear or carry: clouds, flowers, toadstools, gems, rings and fins.
import { randomStream } from '../../../src/game/core/rng';
import type { Tint } from '../sculpt/color';
import type { Creature, Spot } from '../sculpt/creature';
import { faceted, glowing, join } from '../sculpt/mesh';
import { axesOn, chunk, hoop, laidOut, membrane, orb, plate, turned } from '../sculpt/pieces';
import {
  add,
  aim,
  distance,
  everyWay,
  mix,
  radii,
  rotate,
  scale,
  spread,
  squareTo,
  step,
  sub,
  UP,
  unit,
  type V2,
  type V3,
} from '../sculpt/vector';
import { type Sprig, sprig } from './sprigs';

/** A place in the air that bobs by itself and follows the chest. */
export function afloat(creature: Creature, at: V3, out: V3 = UP): Spot {
  // The bone is made once, at the place of the first call. Later calls hang on that same bone,
  // wherever their own `at` lies.
  if (!creature.has('float')) creature.bone('float', creature.has('spine_02') ? 'spine_02' : 'spine_01', at);
  return { at, out, bone: 'float' };
}

/** The same spot, moved. */
export function beside(spot: Spot, offset: V3): Spot {
  return { ...spot, at: add(spot.at, offset) };
}

/** A heap of soft lobes: cloud, smoke, wool, moss, a tree's crown. Markings find it under the name "puff". */
export function puff(
  creature: Creature,
  spots: Spot | readonly Spot[],
  size: number | V3,
  color: string,
  lobes = 7,
): void {
  // Builds a core ball at three quarters of the size and sets smaller balls around it, all under
  // one island name per colour.
  const [radiusX, radiusY, radiusZ] = radii(size);
  for (const { at, bone, single } of [spots].flat()) {
    // The seed is the number of softs at this moment, so the lobe sizes depend on what was built
    // before.
    const random = randomStream(creature.softs.length);
    const options = { island: `puff ${color}`, blend: 0.06, single: true };
    // A spot within 0.02 of the middle plane gets one heap, since its mirror image would all but
    // coincide with it. `single` is set in the options because the mirroring is done here by hand.
    const sides = single || Math.abs(at[0]) < 0.02 ? [1] : [1, -1];
    // The radii are drawn before the loop over the sides, so that left and right get the same
    // lobes.
    const ways = everyWay(lobes).map((way) => ({
      way,
      radius: Math.min(radiusX, radiusY, radiusZ) * (0.5 + random() * 0.18),
    }));
    for (const side of sides) {
      const carrier = side < 0 ? bone.replace(/_L$/, '_R') : bone;
      creature.ball(
        carrier,
        [at[0] * side, at[1], at[2]],
        [radiusX * 0.75, radiusY * 0.75, radiusZ * 0.75],
        color,
        options,
      );
      // A lobe's centre stays 0.8 of its radius inside the size, so it bulges out by the other
      // 0.2. With size 1 and a lobe of 0.5, the centre lies at up to 0.6 and the edge at 1.1.
      for (const { way, radius } of ways) {
        const [x, y, z] = add(at, [
          way[0] * (radiusX - radius * 0.8),
          way[1] * (radiusY - radius * 0.8),
          way[2] * (radiusZ - radius * 0.8),
        ]);
        // The mirroring comes last, on the finished x, so the offset of the lobe is flipped
        // together with the spot.
        creature.ball(carrier, [x * side, y, z], radius, color, options);
      }
    }
  }
}

/** A tree's crown: a dome shingled with leaves. */
export function foliage(
  creature: Creature,
  spots: readonly Spot[],
  size: V3,
  color: string,
  leaf: Sprig,
): void {
  for (const spot of spots) {
    creature.attach(spot, orb(spot.at, size, color));
    // Directions that point well downwards are dropped, which leaves the underside of the dome
    // bare.
    const leaves = everyWay(40)
      .filter((way) => way[1] > -0.35)
      .map((way) => {
        const root = add(spot.at, [way[0] * size[0], way[1] * size[1], way[2] * size[2]]);
        // Dividing by the radii gives the true normal of a stretched ball; `way` itself would lean
        // wrongly on a flat or tall crown.
        const normal = unit([way[0] / size[0], way[1] / size[1], way[2] / size[2]]);
        const downhill = squareTo(normal, [way[0] * 2, -1, way[2] * 2]);
        // The root is moved uphill by 0.3 of the leaf's length, so that leaves cover the roots of
        // those below. The 0.4 lifts them about 22 degrees off the dome, and the bend draws the
        // tips back towards it.
        return sprig(step(root, downhill, -leaf.long * 0.3), step(downhill, normal, 0.4), {
          ...leaf,
          face: normal,
          bend: scale(normal, -0.15),
        });
      });
    creature.attach(spot, join(leaves));
  }
}

/**
 * Petals stand in a ring around `spot.out` and share one root, which the heart covers.
 */
export function flower(
  creature: Creature,
  spot: Spot,
  size: number,
  petals: Tint,
  heart: string,
  count = 5,
): void {
  const middle = step(spot.at, spot.out, size * 0.2);
  const [, up] = axesOn(spot.out);
  const ring = Array.from({ length: count }, (_, index) => {
    // The 0.25 tips the petals about 14 degrees outwards from flat, into a shallow cup.
    const way = step(rotate(up, spot.out, (index * 360) / count), spot.out, 0.25);
    // The half width shrinks as the count grows, to keep the ring equally full: five petals of
    // size 1 get 0.42, ten get 0.21.
    return sprig(middle, way, {
      kind: 'petal',
      long: size,
      wide: (size * 2.1) / count,
      color: petals,
      face: spot.out,
    });
  });
  creature.attach(spot, join([...ring, orb(step(middle, spot.out, size * 0.1), size * 0.26, heart)]));
}

export function toadstool(creature: Creature, spot: Spot, size: number, cap: Tint): void {
  // Halfway between the skin's direction and upright: on a vertical flank it leans by 45 degrees.
  const up = unit(add(spot.out, UP));
  // Profiles are written for size 1 as radius and height, and scaled here.
  const sized = (profile: V2[]): V2[] => profile.map(([radius, height]) => [radius * size, height * size]);
  // The cap's underside has its middle at 0.85 + 0.05 = 0.9, just where the stalk ends, so no gap
  // shows between them. Change these heights together.
  const top = step(spot.at, up, size * 0.85);
  // The centres lie a little under the cap's surface, so the specks show as shallow domes.
  const specks = [20, 140, 260, 320].map((degrees) => {
    const way = rotate(squareTo(up, aim(0, 0)), up, degrees);
    return orb(step(step(top, up, size * 0.47), way, size * 0.56), size * 0.16, '#fff6e0');
  });
  const stalk = turned(
    spot.at,
    up,
    sized([
      [0.4, -0.4],
      [0.36, 0.3],
      [0.28, 0.9],
    ]),
    ['#dcc9a8', '#fff6e0'],
    8,
  );
  const hat = turned(
    top,
    up,
    sized([
      [0, 0.05],
      [0.85, -0.05],
      [1, 0.08],
      [0.86, 0.36],
      [0.5, 0.62],
      [0, 0.72],
    ]),
    cap,
  );
  creature.attach(spot, join([stalk, hat, ...specks]));
}

/** A cone with a crater that brims and spits. */
export function volcano(creature: Creature, spot: Spot, size: number, rock: Tint, lava: Tint): void {
  // Upright weighs more here than for the toadstool: on a vertical flank the cone rises about 56
  // degrees.
  const up = unit(add(spot.out, [0, 1.5, 0]));
  const sized = (profile: V2[]): V2[] => profile.map(([radius, height]) => [radius * size, height * size]);
  // The profile climbs the outside to the lip at 0.9, then turns inwards and down to 0.8 to form
  // the crater's edge.
  const cone = faceted(
    turned(
      spot.at,
      up,
      sized([
        [1.15, -0.6],
        [0.8, 0.1],
        [0.52, 0.72],
        [0.5, 0.9],
        [0.3, 0.8],
      ]),
      rock,
      9,
    ),
  );
  const crater = step(spot.at, up, size * 0.85);
  // The runs start at the lip, 0.5 from the axis, and fall 2.3 for each 1 outwards. That is close
  // to the cone's upper slope, 0.62 down over 0.28 out, so they hug the rock. Long and short ones
  // alternate, 0.75 and 0.45.
  const runs = [10, 95, 170, 250, 310].map((degrees, index) => {
    const aside = rotate(squareTo(up, aim(0, 0)), up, degrees);
    return sprig(step(crater, aside, size * 0.5), step(aside, up, -2.3), {
      kind: 'petal',
      long: size * (0.45 + (index % 2) * 0.3),
      wide: size * 0.15,
      thick: 0.6,
      color: ['#ffb62e', '#ff5a1c'],
      face: aside,
      glow: true,
    });
  });
  // The flame at 0 degrees is the tall one; its neighbours lean 24 degrees to either side within
  // one plane.
  const flames = [-24, 0, 24].map((degrees) =>
    sprig(crater, rotate(up, aim(-38, 0), degrees), {
      kind: 'flame',
      long: size * (degrees ? 0.7 : 1.05),
      color: ['#ffb62e', '#ff5a1c'],
      core: '#fff08a',
      face: aim(-38, 0),
    }),
  );
  creature.attach(
    spot,
    join([cone, orb(crater, [size * 0.52, size * 0.16, size * 0.52], lava, true), ...runs, ...flames]),
  );
}

export function bead(
  creature: Creature,
  spots: Spot | readonly Spot[],
  size: number | V3,
  color: Tint,
  glow = false,
): void {
  for (const spot of [spots].flat()) creature.attach(spot, orb(spot.at, size, color, glow));
}

export function rocks(
  creature: Creature,
  spots: Spot | readonly Spot[],
  size: number | V3,
  color: Tint,
): void {
  // The piece count is read again for each spot, so the last argument follows what has been built
  // so far.
  for (const spot of [spots].flat())
    creature.attach(spot, chunk(spot.at, size, color, creature.pieces.length + 1));
}

/** A shining, raised outline that faces out of a spot: a star, a gem, a coin. */
export function badge(
  creature: Creature,
  spot: Spot,
  outline: readonly V2[],
  size: number,
  color: Tint,
): void {
  // Lifted off the skin a little, so that the plate does not sink into it.
  const middle = step(spot.at, spot.out, 0.04);
  const rim = laidOut(outline, middle, ...axesOn(spot.out), size);
  creature.attach(
    spot,
    glowing(plate({ middle, rim, face: spot.out, thick: size * 0.25, zones: [[1, color]] })),
  );
}

/** A shining ring that faces out of a spot. */
export function halo(creature: Creature, spot: Spot, radius: number, tube: number, color: Tint): void {
  creature.attach(spot, glowing(hoop(spot.at, spot.out, radius, tube, color)));
}

/** A band around a limb or neck, at t between its joint and the next. */
export function cuff(
  creature: Creature,
  bone: string,
  next: string,
  share: number,
  color: Tint,
  tall = 0.18,
): void {
  const middle = mix(creature.joint(bone), creature.joint(next), share);
  const axis = unit(sub(creature.joint(next), creature.joint(bone)));
  // Looks for the skin beside the axis, on this very bone: the anchors keep out bones whose names
  // merely contain it. The distance found, plus 0.03 of clearance, becomes the radius of the band,
  // measured in this one direction.
  const { at } = creature.spot(new RegExp(`^${bone}$`), middle, squareTo(axis, [1, 0, 0]));
  // The last factor stretches the 0.09 thick ring to the wanted height: 0.18 / 0.09 makes it twice
  // as tall as thick.
  creature.add(
    bone,
    hoop(middle, axis, distance(at, middle) + 0.03, 0.09, color, tall / 0.09),
    bone.endsWith('_L'),
  );
}

export interface FinOptions {
  /**
   * Reach beyond the skin of the longest ray, before the tips are shifted along z.
   */
  readonly long: number;
  readonly color: Tint;
  readonly rib?: string;
  readonly scallop?: number;
}

/** A fin whose rays open over `degrees` around `toward`, flat to `face`. */
export function fin(
  creature: Creature,
  spot: Spot,
  options: FinOptions & { rays: number; degrees: number; face: V3; toward?: V3 },
): void {
  const middle = unit(options.toward ?? spot.out);
  const root = step(spot.at, middle, -0.2);
  // With five rays over 60 degrees they stand at -30, -15, 0, 15 and 30. The outermost have 0.78
  // of the length; the 0.2 added makes up for the sunken root.
  const fingers = spread(options.rays, -1, 1).map((share) => {
    const way = rotate(middle, squareTo(middle, options.face), (share * options.degrees) / 2);
    const long = options.long * (1 - 0.22 * share * share) + 0.2;
    return [root, step(root, way, long / 2), add(step(root, way, long), [0, 0, -long * 0.12])];
  });
  creature.attach(spot, membrane({ ...options, fingers }));
}

/** A fin that stands on a row of spots, highest in the middle. */
export function sail(creature: Creature, spots: readonly Spot[], options: FinOptions): void {
  // The shifted sine keeps both ends above 0.35 of the length and the first higher than the last:
  // five spots give about 0.62 at the first, 1 in the middle and 0.51 at the last.
  const fingers = spots.map(({ at, out }, index) => {
    const long = options.long * (0.35 + 0.65 * Math.sin((Math.PI * (index + 0.7)) / (spots.length + 0.1)));
    return [step(at, out, -0.15), step(at, out, long / 2), add(step(at, out, long), [0, 0, -long * 0.25])];
  });
  const piece = membrane({ ...options, fingers });
  // The sail spans several bones, so each corner follows the bone of its nearest spot and the sail
  // bends with the back. On a tie the earlier spot wins.
  for (const corner of piece.vertices) {
    const nearest = spots.reduce((best, other) =>
      distance(best.at, corner.at) <= distance(other.at, corner.at) ? best : other,
    );
    corner.weights = { [creature.carrier(nearest.bone)]: 1 };
  }
  // Added directly because the weights are already set corner by corner, while `attach` takes one
  // spot for the whole piece.
  creature.pieces.push(piece);
}
