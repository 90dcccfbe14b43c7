// Pieces that fly off a breaking crate, bounce and shrink away. A fixed pool and one draw call; the oldest piece gives way.
import {
  BoxGeometry,
  type BufferGeometry,
  Color,
  type ColorRepresentation,
  Euler,
  type Material,
  Matrix4,
  type Object3D,
  Quaternion,
  Vector3,
} from 'three';
import { clamp01 } from '../../../game/core/numbers';
import type { Point } from '../../../game/sim';
import { between, plusMinus, type Random } from '../../kit3d/geometry';
import { Instances } from '../../kit3d/instances';
import { selfLitPaint } from '../scenery/self-lit-paint';
import { gemGeometry, gemMaterial, type Triple } from './crate-kit';

/** In the scene's axes: y is the height. */
interface DebrisPiece {
  position: Vector3;
  velocity: Vector3;
  spin: Vector3;
  size: Vector3;
  turn: Quaternion;
  colour: Color;
  /** Seconds; 0 or less for a piece that is not flying. */
  left: number;
}

export interface Fragment {
  /** From the crate's centre on the floor, in the scene's axes. It flies off in that direction. */
  at: Triple;
  size: Triple;
  /** A factor on the speed. */
  force: number;
  colour: ColorRepresentation;
  life: number;
}

export interface Toss {
  /** Radians to either side. */
  scatter: number;
  speed: readonly [least: number, most: number];
  lift: readonly [least: number, most: number];
  spin: number;
  extraLife: number;
}

/**
 * Distances are in scene units and times in seconds. A landing at 500 downwards rebounds at 160,
 * the next at 51, and that third landing is slower than `bouncesAbove`, so the piece stays down.
 */
const PHYSICS = {
  gravity: 1500,
  bounce: 0.32,
  bouncesAbove: 60,
  spinKept: 0.6,
  friction: 9,
  fadeSeconds: 0.45,
} as const;

/**
 * Shared by every pool to avoid allocating per piece and frame. `stepDebrisPiece` overwrites
 * `vector` and `turn`, so `update` may fill `vector` with the drawn size only after the step has
 * returned.
 */
const scratch = { matrix: new Matrix4(), vector: new Vector3(), turn: new Quaternion(), euler: new Euler() };

export class DebrisPool {
  /**
   * A ring of fixed length: pieces are refilled in place and never added or removed, so `next`
   * always points at the slot filled longest ago.
   */
  readonly pieces: readonly DebrisPiece[];
  private readonly instances: Instances;
  private next = 0;
  /**
   * Lets `update` return at once while nothing is in the air. `burst` raises it, and `update`
   * lowers it after a pass that drew no piece.
   */
  private flying = false;

  static boards(parent: Object3D, capacity: number, toss: Toss, chance: Random): DebrisPool {
    return new DebrisPool(parent, capacity, toss, chance, new BoxGeometry(), selfLitPaint());
  }

  static gems(parent: Object3D, capacity: number, toss: Toss, chance: Random): DebrisPool {
    return new DebrisPool(parent, capacity, toss, chance, gemGeometry(), gemMaterial());
  }

  private constructor(
    parent: Object3D,
    capacity: number,
    private readonly toss: Toss,
    private readonly chance: Random,
    shape: BufferGeometry,
    material: Material,
  ) {
    this.pieces = Array.from({ length: capacity }, blankPiece);
    this.instances = new Instances(shape, material, capacity, 0);
    parent.add(this.instances.mesh);
  }

  get alive(): boolean {
    return this.flying;
  }

  /** `scale` is the crate's size against its model; `rot` its turn on the floor. */
  burst(from: Point & { rot?: number }, fragments: readonly Fragment[], scale = 1): void {
    const { toss, chance } = this;
    for (const { at, size, force, colour, life } of fragments) {
      const piece = this.pieces[this.next];
      // Wraps round without looking whether the slot is still flying. In a pool of 34, two bursts
      // of 21 reuse slots 0 to 7 of the first one. The capacity must be at least 1.
      this.next = (this.next + 1) % this.pieces.length;
      // The angle runs from +x towards +z, the same sense in which `poseCrate` turns the body by
      // `-rot`. A fragment on the crate's axis has no direction of its own: atan2(0, 0) is 0, so
      // it leaves along `rot`, give or take the scatter.
      const bearing = Math.atan2(at[2], at[0]) + (from.rot ?? 0);
      const distance = Math.hypot(at[0], at[2]) * scale;
      const heading = bearing + plusMinus(chance, toss.scatter);
      const speed = between(chance, ...toss.speed) * force;
      piece.position.set(
        from.x + Math.cos(bearing) * distance,
        at[1] * scale,
        from.y + Math.sin(bearing) * distance,
      );
      piece.velocity.set(Math.cos(heading) * speed, between(chance, ...toss.lift), Math.sin(heading) * speed);
      piece.spin.set(
        plusMinus(chance, toss.spin),
        plusMinus(chance, toss.spin),
        plusMinus(chance, toss.spin),
      );
      piece.size.set(...size).multiplyScalar(scale);
      piece.left = life + toss.extraLife * chance();
      piece.colour.set(colour);
      piece.turn.setFromEuler(scratch.euler.set(6 * chance(), 6 * chance(), 6 * chance()));
    }
    this.flying = true;
  }

  /**
   * The instances are rebuilt from nothing each frame, so a piece that has run out disappears
   * simply by not being added again.
   */
  update(dt: number): void {
    if (!this.flying) return;
    this.instances.clear();
    for (const piece of this.pieces) {
      if (!stepDebrisPiece(piece, dt)) continue;
      // Only the drawn size shrinks, in the last 0.45 seconds: with 0.225 seconds left a piece is
      // drawn at half size. `piece.size` stays whole, so the resting height does not change during
      // the fade.
      const size = scratch.vector.copy(piece.size).multiplyScalar(clamp01(piece.left / PHYSICS.fadeSeconds));
      this.instances.add(scratch.matrix.compose(piece.position, piece.turn, size), piece.colour);
    }
    this.flying = this.instances.mesh.count > 0;
  }

  clear(): void {
    // With no time left, every piece fails its step, so the update with a zero `dt` empties the
    // instances and lowers `flying`.
    for (const piece of this.pieces) piece.left = 0;
    this.update(0);
  }
}

/** Answers whether the piece still flies. */
export function stepDebrisPiece(piece: DebrisPiece, dt: number): boolean {
  // Clamped to exactly 0, which makes the comparison below reliable and keeps idle slots from
  // counting further down.
  piece.left = Math.max(0, piece.left - dt);
  if (piece.left === 0) return false;
  const { position, velocity, spin, size } = piece;
  // Velocity changes before position, so the fall of this frame already counts in the move.
  velocity.y -= PHYSICS.gravity * dt;
  position.addScaledVector(velocity, dt);

  // Half the thinnest side, as if the piece lay flat, whatever its real turn. A board of 3 by 8.8
  // by 47.6 rests with its centre at 1.5.
  const resting = Math.min(size.x, size.y, size.z) / 2;
  if (position.y < resting) {
    const bounces = velocity.y < -PHYSICS.bouncesAbove;
    // An exponential of the time step, so the slide along the floor slows by the same share per
    // second at any frame rate.
    const grip = Math.exp(-PHYSICS.friction * dt);
    position.y = resting;
    // A piece at rest gains 25 downwards from gravity in a frame of 1/60 second. That is under the
    // limit of 60, so it is set back to 0 and does not jitter.
    velocity.set(velocity.x * grip, bounces ? -PHYSICS.bounce * velocity.y : 0, velocity.z * grip);
    spin.multiplyScalar(grip * (bounces ? PHYSICS.spinKept : 1));
  }
  const rate = spin.length();
  // The axis below is the spin divided by its length, so a spin close to zero must be skipped.
  // Premultiplying turns the piece about the scene's axes and not its own.
  if (rate > 0.001)
    piece.turn.premultiply(
      scratch.turn.setFromAxisAngle(scratch.vector.copy(spin).divideScalar(rate), rate * dt),
    );
  return true;
}

export function blankPiece(): DebrisPiece {
  return {
    position: new Vector3(),
    velocity: new Vector3(),
    spin: new Vector3(),
    size: new Vector3(1, 1, 1),
    turn: new Quaternion(),
    colour: new Color(),
    left: 0,
  };
}
