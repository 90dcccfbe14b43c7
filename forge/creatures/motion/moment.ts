// What a performance consists of. Clips are written once in these terms; each body plan turns them into bones.
import { clamp01 } from '../../../src/game/core/numbers';
import type { Pose } from './pose';

/** Every channel at rest. Lengths are shares of the body's height, angles are degrees. */
const REST = {
  // The whole creature: forwards, upwards, flat (positive) or tall, falling over (0 to 1), full turns, size.
  forward: 0,
  hop: 0,
  squash: 0,
  topple: 0,
  spin: 0,
  size: 1,
  // The trunk over planted feet.
  up: 0,
  lean: 0,
  pitch: 0,
  roll: 0,
  // The head; jaw and eyes from shut (0) to open (1), ears from folded (-1) to perked (1).
  nod: 0,
  turn: 0,
  tilt: 0,
  jaw: 0,
  eyes: 1,
  ears: 0,
  // The tail's lift and swing.
  tail: 0,
  wag: 0,
  // Both arms or front paws raised, one raised, wings beaten: 0 to 1.
  reach: 0,
  wave: 0,
  flap: 0,
};

export type Channel = keyof typeof REST;
export type Curve = (phase: number) => number;
/** Added to the channels whenever the creature is not on the move. */
export type Bearing = Partial<Record<Channel, number>>;
export type Performer = (pose: Pose, now: Moment) => void;

export interface Gait {
  /** Length and height of a step, in leg lengths. */
  readonly stride: number;
  readonly lift: number;
  /** Share of the cycle that a foot spends on the ground. */
  readonly stance: number;
  readonly gallop: boolean;
}

export interface Clip extends Partial<Readonly<Record<Channel, Curve>>> {
  readonly seconds: number;
  /** Stretches between keyframes: calm clips need few. */
  readonly frames: number;
  readonly loop?: boolean;
  readonly gait?: Gait;
}

export class Moment {
  constructor(
    readonly clip: Clip,
    readonly phase: number,
    private readonly bearing: Bearing,
  ) {}

  /** A delay in seconds lets tails and ears follow late, which is what makes them feel soft. */
  read(channel: Channel, delay = 0): number {
    const phase = this.phase - delay / this.clip.seconds;
    const played =
      this.clip[channel]?.(this.clip.loop ? phase - Math.floor(phase) : clamp01(phase)) ?? REST[channel];
    return played + (this.clip.gait ? 0 : (this.bearing[channel] ?? 0));
  }

  /** How fast the creature is rising: soft parts trail behind. */
  rising(delay: number): number {
    const height = (late: number): number => this.read('hop', late) + 0.6 * this.read('up', late);
    return height(delay) - height(delay + 0.07);
  }

  /** A sine over the clip that closes its loop. */
  swing(cycles: number, shift = 0): number {
    return Math.sin((this.phase * cycles + shift) * Math.PI * 2);
  }
}
