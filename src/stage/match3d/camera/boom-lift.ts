// Raises the camera's pitch while a large obstacle stands between it and what it looks at.
import { MathUtils, type Vector3 } from 'three';
import type { Circle } from '../../../game/sim';
import { rateFrom60, smoothK } from '../../kit3d/rates';

const LIFT_STEPS = [0, 6, 12, 18];
const HIGHEST_LIFT = 18;
/** Shares of an obstacle's radius that block. The wider one for coming down keeps the camera from bobbing. */
const CLEARANCE = { rise: 0.85, fall: 0.95 } as const;
const HOLD_SECONDS = 0.4;
const BLOCKING_HEIGHT = 180;
/**
 * Shares of the boom's length. The first part near the target is not tested: at a distance of 400
 * that is the nearest 120 units.
 */
const BOOM_SAMPLES = [0.3, 0.4, 0.5, 0.6, 0.7, 0.8, 0.9, 1];
const RATES = { rise: rateFrom60(0.1), fall: rateFrom60(0.03) };

export class BoomLift {
  /** Degrees. */
  lift = 0;
  /**
   * The step in degrees that is aimed at; `lift` eases towards it and is rarely a whole step.
   */
  liftGoal = 0;
  private liftHold = 0;

  constructor(private readonly obstacles: readonly Circle[] = []) {}

  /**
   * Takes the smallest step that frees the boom, or the highest if none does. A higher step is
   * taken at once, a lower one only after the hold.
   */
  update(target: Vector3, yaw: number, pitch: number, distance: number, dt: number): void {
    const freeStep = (clearance: number) =>
      LIFT_STEPS.find((step) => !this.boomBlocked(target, yaw, pitch + step, distance, clearance)) ??
      HIGHEST_LIFT;

    const needed = freeStep(CLEARANCE.rise);
    if (needed > this.liftGoal) this.aimAt(needed);
    else this.lowerWhenFree(freeStep(CLEARANCE.fall), dt);
    this.lift +=
      (this.liftGoal - this.lift) * smoothK(this.liftGoal > this.lift ? RATES.rise : RATES.fall, dt);
  }

  private lowerWhenFree(free: number, dt: number): void {
    // Counts down only while a lower step stays free; one blocked frame starts the wait anew.
    this.liftHold = free < this.liftGoal ? this.liftHold - dt : HOLD_SECONDS;
    if (this.liftHold <= 0) this.aimAt(free);
  }

  private aimAt(step: number): void {
    this.liftGoal = step;
    this.liftHold = HOLD_SECONDS;
  }

  private boomBlocked(
    target: Vector3,
    yaw: number,
    pitchDeg: number,
    distance: number,
    clearance: number,
  ): boolean {
    const pitch = MathUtils.degToRad(pitchDeg);
    for (const share of BOOM_SAMPLES) {
      // Samples rise along the boom, so once one is high enough the farther ones are too. At 56
      // degrees and 400 units, with the target on the ground, that is so from share 0.6 on.
      if (target.y + Math.sin(pitch) * distance * share >= BLOCKING_HEIGHT) return false;
      const reach = Math.cos(pitch) * distance * share;
      const x = target.x + Math.sin(yaw) * reach;
      const z = target.z + Math.cos(yaw) * reach;
      // An obstacle's y lies along the world's z.
      if (
        this.obstacles.some((obstacle) => Math.hypot(x - obstacle.x, z - obstacle.y) < clearance * obstacle.r)
      )
        return true;
    }
    return false;
  }
}
