// The line that a deck of planks hangs along between two points, and how what lies on it is turned.
import { Matrix4, Quaternion, Vector3 } from 'three';

const UP = new Vector3(0, 1, 0);

export class Course {
  /** From its start to its end. */
  readonly along: Vector3;
  readonly length: number;

  constructor(
    readonly start: Vector3,
    readonly end: Vector3,
    /** How far its middle is from the straight line between the ends. */
    readonly hang: Vector3,
  ) {
    this.length = start.distanceTo(end);
    this.along = end.clone().sub(start).normalize();
  }

  /** A point of the deck, moved `aside` across it and `up`. */
  point(share: number, aside = 0, up = 0): Vector3 {
    const at = this.start
      .clone()
      .lerp(this.end, share)
      .addScaledVector(UP, up)
      .addScaledVector(this.hang, hungShare(share));
    return aside === 0 ? at : at.addScaledVector(this.across(share), aside);
  }

  /** The level direction across it. */
  across(share: number): Vector3 {
    const { x, z } = this.tangent(share);
    return new Vector3(-z, 0, x).normalize();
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

/** How much of its hang a deck has there. The power keeps the ends level where they lie on the ground. */
export function hungShare(share: number): number {
  return Math.max(0, Math.sin(Math.PI * share)) ** 1.5;
}

/** Turns a box so that its z runs along a direction, and its x lies level. */
export function turnAlong(along: Vector3): Quaternion {
  const across = UP.clone().cross(along).normalize();
  return new Quaternion().setFromRotationMatrix(
    new Matrix4().makeBasis(across, along.clone().cross(across), along),
  );
}
