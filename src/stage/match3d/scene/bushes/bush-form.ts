// The soft shape of a bush: a few round boughs that have grown into one another. Its leaves and its snow both follow it.
import { Vector3 } from 'three';
import { TAU, times } from '../../../../game/core/numbers';

/** In shares of the bush: its half width is 1, and so is its height. */
const CENTRE_HEIGHT = 0.2;
const BOUGHS = [
  { count: 6, turn: 0, out: 0.56, height: 0.02, radius: 0.43 },
  { count: 3, turn: 0.7, out: 0.31, height: 0.36, radius: 0.42 },
];
/** How unevenly they stand, so that no bush is a rosette. */
const UNEVEN = 0.1;
/** The higher, the deeper the folds between two boughs. */
const FOLDS = 11;
/** Over so much of the shape a fold is smoothed for the light. */
const SOFT = 0.07;

/** How far around each place snow evens out the boughs. */
const DRIFT = { places: 8, reach: 0.34 } as const;

const boughs = BOUGHS.flatMap(({ count, turn, out, height, radius }) =>
  times(count, (index) => {
    const bearing = turn + (TAU * index) / count;
    const play = UNEVEN * Math.sin(2.3 * index + 5 * turn);
    return {
      centre: new Vector3(
        (out + play) * Math.cos(bearing),
        height + play / 2,
        (out + play) * Math.sin(bearing),
      ),
      radius: radius - play / 2,
    };
  }),
);

export class BushForm {
  private readonly size: Vector3;

  constructor(halfWidth: number, height: number) {
    this.size = new Vector3(halfWidth, height, halfWidth);
  }

  /** Where a direction from the bush's heart leaves it, or a share of the way there. */
  place(direction: Vector3, share = 1): Vector3 {
    const at = direction.clone().multiplyScalar(share * reach(direction));
    at.y = Math.max(0, at.y + CENTRE_HEIGHT);
    return at.multiply(this.size);
  }

  /** The same under deep snow, which fills the folds between the boughs. */
  snowed(direction: Vector3, lift: number): Vector3 {
    const around = times(DRIFT.places, (place) => {
      const bearing = (TAU * place) / DRIFT.places;
      const aside = new Vector3(Math.cos(bearing), 0, Math.sin(bearing)).multiplyScalar(DRIFT.reach);
      return reach(aside.add(direction).normalize());
    });
    const own = reach(direction);
    const mean = around.reduce((sum, one) => sum + one, own) / (DRIFT.places + 1);
    return this.place(direction, (lift + Math.max(own, mean)) / own);
  }

  normal(direction: Vector3): Vector3 {
    const at = direction.clone().multiplyScalar(reach(direction));
    const slope = (axis: 'x' | 'y' | 'z') => {
      const [ahead, back] = [SOFT, -SOFT].map((step) => {
        const point = at.clone();
        point[axis] += step;
        return point.length() - reach(point.normalize());
      });
      return ahead - back;
    };
    return new Vector3(slope('x'), slope('y'), slope('z')).divide(this.size).normalize();
  }
}

export function directionAt(bearing: number, tilt: number): Vector3 {
  const flat = Math.sin(tilt);
  return new Vector3(flat * Math.cos(bearing), Math.cos(tilt), flat * Math.sin(bearing));
}

/** 0 in the folds between the boughs, 1 on their crests. */
export function crestAt(direction: Vector3): number {
  const exits = boughs.map((bough) => exitOf(direction, bough)).sort((one, other) => other - one);
  return Math.min(1, (exits[0] - exits[1]) / 0.22);
}

function reach(direction: Vector3): number {
  const sum = boughs.reduce((sum, bough) => sum + exitOf(direction, bough) ** FOLDS, 0);
  return sum ** (1 / FOLDS);
}

function exitOf(direction: Vector3, { centre, radius }: (typeof boughs)[number]): number {
  const ahead = direction.dot(centre);
  const room = ahead * ahead - centre.lengthSq() + radius * radius;
  return room > 0 ? Math.max(0, ahead + Math.sqrt(room)) : 0;
}
