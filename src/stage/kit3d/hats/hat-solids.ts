// The simple solids that hats are built from.
import {
  type BufferGeometry,
  CatmullRomCurve3,
  ConeGeometry,
  LatheGeometry,
  SphereGeometry,
  TorusGeometry,
  TubeGeometry,
  Vector2,
  Vector3,
} from 'three';
import { lerp, TAU } from '../../../game/core/numbers';

export type Place = readonly [x: number, y: number, z: number];

const ROUND = 20;

/** The profile lists "radius height" pairs, from the bottom up. */
export function lathe(profile: string): BufferGeometry {
  const points = profile.split(', ').map((pair) => new Vector2().fromArray(pair.split(' ').map(Number)));
  return new LatheGeometry(points, ROUND);
}

export function ring(radius: number, tube: number, height: number, tall = 1): BufferGeometry {
  return new TorusGeometry(radius, tube, 6, ROUND)
    .rotateX(Math.PI / 2)
    .scale(1, tall, 1)
    .translate(0, height, 0);
}

/** An upright half ring whose ends lie at `height`. */
export function hoop(radius: number, tube: number, height: number, tall = 1): BufferGeometry {
  return new TorusGeometry(radius, tube, 6, 14, Math.PI).scale(1, tall, 1.5).translate(0, height, 0);
}

export function ball(radius: number, place: Place, squeeze: Place = [1, 1, 1], roll = 0): BufferGeometry {
  return new SphereGeometry(radius, 8, 6)
    .scale(...squeeze)
    .rotateZ(roll)
    .translate(...place);
}

/** A ball of fur: a core with tufts all round it. */
export function pom(radius: number, [x, y, z]: Place): BufferGeometry[] {
  const reach = 0.52 * radius;
  const tufts = [-1, 1].flatMap((side) => around(4, reach, 0.7 * side * reach, side * 0.125));
  return [ball(0.9 * radius, [x, y, z]), ...tufts.map((tuft) => ball(0.5 * radius, tuft).translate(x, y, z))];
}

/** Stands on `place`. */
export function spike(radius: number, height: number, sides: number, [x, y, z]: Place): BufferGeometry {
  return new ConeGeometry(radius, height, sides).translate(x, y + height / 2, z);
}

/** Places on a circle; without a `turn` (in steps) the first is at the front. */
export function around(count: number, radius: number, height: number, turn = 0): Place[] {
  return Array.from({ length: count }, (_, step) => {
    const angle = ((step + turn) / count) * TAU;
    return [Math.sin(angle) * radius, height, Math.cos(angle) * radius];
  });
}

/** A tube through these places that tapers from one radius to the other. */
export function horn(
  places: readonly Place[],
  fromRadius: number,
  toRadius: number,
  sides = 14,
): BufferGeometry {
  const steps = 3 * (places.length - 1);
  const course = new CatmullRomCurve3(places.map((place) => new Vector3(...place)));
  const tube = new TubeGeometry(course, steps, 1, sides);
  const { position, normal } = tube.attributes;
  const outward = new Vector3();
  for (let vertex = 0; vertex < position.count; vertex++) {
    const along = Math.floor(vertex / (sides + 1)) / steps;
    outward.fromBufferAttribute(normal, vertex);
    const { x, y, z } = course.getPointAt(along).addScaledVector(outward, lerp(fromRadius, toRadius, along));
    position.setXYZ(vertex, x, y, z);
  }
  return tube;
}
