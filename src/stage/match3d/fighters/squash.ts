// Squash and stretch of a flat body, with the squashes that dashes, sharp turns and sudden stops add.
import { clamp } from '../../../game/core/numbers';
import type { DrawnFighter } from './types';

const LIMITS = { least: 0.84, most: 1.16 };
/** Seconds of each phase for a dash of `usualLength`; a longer dash stretches them. */
const DASH = { crouch: 0.04, stretch: 0.22, settle: 0.14, usualLength: 0.25 };
const SKID = {
  seconds: 0.12,
  spacing: 0.3,
  memory: 0.16,
  fastAbove: 75,
  stoppedBelow: 30,
  turnedBelowCosine: -0.17,
};

export class Squash {
  wide = 1;
  tall = 1;
  private wasDashing = false;
  private dash: { age: number; readonly length: number; readonly sideways: number } | undefined;
  private readonly cruise = { x: 0, y: 0, at: Number.NEGATIVE_INFINITY };
  private skidAt = Number.NEGATIVE_INFINITY;

  /** Starts a frame from a height, keeping the volume. */
  begin(tall: number): void {
    this.tall = tall;
    this.wide = 1 / Math.sqrt(tall);
  }

  by(wider: number, taller: number): void {
    this.wide *= 1 + wider;
    this.tall *= 1 + taller;
  }

  limit(): void {
    this.wide = clamp(this.wide, LIMITS.least, LIMITS.most);
    this.tall = clamp(this.tall, LIMITS.least, LIMITS.most);
  }

  followMovement({ dashT, vx, vy }: DrawnFighter, t: number, dt: number): void {
    const dashing = dashT > 0;
    if (dashing && !this.wasDashing) {
      this.dash = {
        age: 0,
        length: Math.max(1, dashT / DASH.usualLength),
        sideways: Math.abs(Math.cos(Math.atan2(vy, vx))),
      };
    }
    this.wasDashing = dashing;
    if (this.dash) {
      this.dash.age += dt;
      this.dashSquash(this.dash.age / this.dash.length, this.dash.sideways);
    }
    if (!dashing && !this.dash) this.skidSquash(vx, vy, t);
  }

  private dashSquash(time: number, sideways: number): void {
    const stretching = (time - DASH.crouch) / DASH.stretch;
    const settling = (time - DASH.crouch - DASH.stretch) / DASH.settle;
    if (stretching < 0) {
      const amount = Math.sin(((Math.PI / 2) * time) / DASH.crouch);
      this.by(0.1 * amount, -0.12 * amount);
    } else if (settling < 0) {
      const amount = 0.18 * (stretching < 0.2 ? stretching / 0.2 : 1 - (0.6 * (stretching - 0.2)) / 0.8);
      this.by(amount * (0.5 + 0.5 * sideways), -0.5 * amount);
    } else if (settling < 1) {
      const amount = Math.sin(Math.PI * settling) * (1 - 0.5 * settling);
      this.by(0.09 * amount, -0.08 * amount);
    } else {
      this.dash = undefined;
    }
  }

  private skidSquash(vx: number, vy: number, t: number): void {
    const { cruise } = this;
    const speed = Math.hypot(vx, vy);
    const fast = speed > SKID.fastAbove;
    const turned = fast && (vx * cruise.x + vy * cruise.y) / speed < SKID.turnedBelowCosine;
    const wasCruising = t - cruise.at < SKID.memory;
    if (wasCruising && (turned || speed < SKID.stoppedBelow) && t - this.skidAt > SKID.spacing)
      this.skidAt = t;
    if (fast) {
      cruise.x = vx / speed;
      cruise.y = vy / speed;
      cruise.at = t;
    }
    if (t - this.skidAt >= SKID.seconds) return;
    const amount = Math.sin((Math.PI * (t - this.skidAt)) / SKID.seconds);
    this.by(0.14 * amount, -0.12 * amount);
  }
}
