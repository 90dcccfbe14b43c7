// A running creature leans into its turns and against its changes of speed.
import { clamp } from '../../../game/core/numbers';
import { smoothK, wrapAngle } from '../rates';
import type { ActorPose } from './pose';

const ROLL = { most: 0.14, per: 4500 };
const PITCH = { most: 0.07, per: 6000 };
const RATES = { acceleration: 6, lean: 8 };

export class Lean {
  roll = 0;
  pitch = 0;
  private lastYaw: number | undefined;
  private lastSpeed = 0;
  private acceleration = 0;

  step(yaw: number, { speed, dt }: ActorPose, upright: boolean): void {
    // A dt of 0 or NaN changes nothing, so neither division below can spoil the stored values.
    if (!(dt > 0)) return;
    // The first call knows no earlier yaw and counts as no turn.
    const turnRate = wrapAngle(yaw - (this.lastYaw ?? yaw)) / Math.max(dt, 0.0001);
    this.acceleration +=
      ((speed - this.lastSpeed) / dt - this.acceleration) * smoothK(RATES.acceleration, dt);
    this.lastYaw = yaw;
    this.lastSpeed = speed;
    // Speed 90 with a turn of 7 radians a second reaches the cap: 630 / 4500 = 0.14. The tracking
    // above goes on while upright, so leaning resumes without a false jump.
    const roll = upright ? 0 : clamp((-turnRate * speed) / ROLL.per, -ROLL.most, ROLL.most);
    const pitch = upright ? 0 : clamp(-this.acceleration / PITCH.per, -PITCH.most, PITCH.most);
    const k = smoothK(RATES.lean, dt);
    this.roll += (roll - this.roll) * k;
    this.pitch += (pitch - this.pitch) * k;
  }
}
