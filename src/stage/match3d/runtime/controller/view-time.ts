// How fast the view runs: held still by a hit-stop, slowed by a knock-out, eased back up after the last one.
import { lerp, smoothstep } from '../../../../game/core/numbers';

const SLOW_MOTION = 0.35;
const FINALE = { slowest: 0.2, heldUntil: 0.12, endsAt: 0.92 } as const;

export class ViewTime {
  hitStopT = 0;
  slowT = 0;
  /** Seconds into the finale; negative outside one. */
  finT = -1;

  hitStop(seconds: number): void {
    this.hitStopT = Math.max(this.hitStopT, seconds);
  }

  slowMotion(seconds: number): void {
    this.slowT = Math.max(this.slowT, seconds);
  }

  startFinale(): void {
    this.finT = 0;
  }

  /** The scale of this frame. Only the timer that decides it runs down. */
  step(dt: number, reducedMotion: boolean): number {
    if (reducedMotion) {
      this.hitStopT = 0;
      this.slowT = 0;
      this.finT = -1;
    }
    if (this.hitStopT > 0) {
      this.hitStopT -= dt;
      return 0;
    }
    if (this.finT >= 0) {
      const elapsed = this.finT + dt;
      this.finT = elapsed > FINALE.endsAt ? -1 : elapsed;
      return lerp(FINALE.slowest, 1, smoothstep(FINALE.heldUntil, FINALE.endsAt, elapsed));
    }
    if (this.slowT <= 0) return 1;
    this.slowT -= dt;
    return SLOW_MOTION;
  }
}
