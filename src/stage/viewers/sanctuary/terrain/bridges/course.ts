// The line that a deck of planks hangs along between two points, and how what lies on it is turned.
import { Matrix4, Quaternion, Vector3 } from 'three';

const UP = new Vector3(0, 1, 0);

export class Course {
  /** Level directions, along the bridge and across it. */
  readonly along: Vector3;
  readonly across: Vector3;
  readonly length: number;

  constructor(
    readonly start: Vector3,
    readonly end: Vector3,
    /** How far its middle is from the straight line between the ends. */
    readonly hang: Vector3,
    private readonly lean = 1,
  ) {
    this.length = start.distanceTo(end);
    this.along = end.clone().sub(start).normalize();
    this.across = new Vector3(-this.along.z, 0, this.along.x);
  }

  /** A point of the deck, moved `aside` across it and `up`. */
  point(share: number, aside = 0, up = 0): Vector3 {
    return this.start
      .clone()
      .lerp(this.end, share)
      .addScaledVector(this.across, aside)
      .addScaledVector(UP, up)
      .addScaledVector(this.hang, hungShare(share, this.lean));
  }

  tangent(share: number): Vector3 {
    return this.point(Math.min(1, share + 0.01))
      .sub(this.point(Math.max(0, share - 0.01)))
      .normalize();
  }

  /** Turns a box so that its x runs across the bridge, its y up from the deck and its z along it. */
  frame(share: number): Quaternion {
    return turnAlong(this.tangent(share));
  }
}

/**
 * How much of its hang a deck has there. The power keeps the ends level where they lie on the ground. With a lean below 1
 * it hangs furthest near its start, and is almost straight from there on.
 */
export function hungShare(share: number, lean = 1): number {
  return Math.max(0, Math.sin(Math.PI * share ** lean)) ** 1.5;
}

/** Turns a box so that its z runs along a direction, and its x lies level. */
export function turnAlong(along: Vector3): Quaternion {
  const across = UP.clone().cross(along).normalize();
  return new Quaternion().setFromRotationMatrix(
    new Matrix4().makeBasis(across, along.clone().cross(across), along),
  );
}
