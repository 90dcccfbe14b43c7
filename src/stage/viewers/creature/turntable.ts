// The creature's yaw: dragged by the player, coasting afterwards, and on a podium returning to the front.
import { smoothK, wrapAngle } from '../../kit3d/rates';

const RADIANS_PER_PIXEL = 0.011;
/**
 * Moves that follow one another faster than this count as 8 ms: 10 pixels in 2 ms give 0.11 /
 * 0.008 = 13.75 radians a second, not 55.
 */
const SHORTEST_MOVE = 0.008;
/** A finger that rested this long before it lifted gives no push. */
const RESTED_MS = 120;
const COASTING = { least: 0.01, braking: 3.5 };
const RETURN = { afterSeconds: 0.7, rate: 2.4, snap: 0.002 };

export class Turntable {
  yaw = 0;
  private velocity = 0;
  private isHeld = false;
  private movedAt = Number.NEGATIVE_INFINITY;
  private stillFor = 0;

  /** `spin` in radians a second. */
  constructor(
    private readonly spin: number,
    private readonly returns: boolean,
  ) {}

  get isTurning(): boolean {
    const isReturning = this.stillFor > RETURN.afterSeconds && Math.abs(this.yaw) > RETURN.snap;
    return this.isPushed || this.spin > 0 || isReturning;
  }

  hold(): void {
    this.isHeld = true;
    this.velocity = 0;
  }

  drag(pixels: number, now = performance.now()): void {
    const turn = pixels * RADIANS_PER_PIXEL;
    this.isHeld = true;
    this.yaw += turn;
    // The very first move has minus infinity before it, so it divides by infinity and gives no
    // speed. Later moves overwrite the speed, so a coast starts with that of the last one.
    this.velocity = turn / Math.max(SHORTEST_MOVE, (now - this.movedAt) / 1000);
    this.movedAt = now;
  }

  release(now = performance.now()): void {
    this.isHeld = false;
    if (now - this.movedAt > RESTED_MS) this.velocity = 0;
  }

  reset(yaw = 0): void {
    this.yaw = yaw;
    this.velocity = 0;
    this.isHeld = false;
  }

  update(dt: number): void {
    this.yaw += this.spin * dt;
    if (!this.isHeld && this.isPushed) {
      this.yaw += this.velocity * dt;
      // The exponential makes the slowing independent of the frame rate: one second leaves about
      // 3% of the speed.
      this.velocity *= Math.exp(-COASTING.braking * dt);
    }
    if (!this.returns || this.spin > 0) return;
    // A held creature counts as pushed even when the finger rests, so the wait before the return
    // starts only after the coast has ended.
    this.stillFor = this.isPushed ? 0 : this.stillFor + dt;
    if (this.stillFor <= RETURN.afterSeconds) return;
    const left = wrapAngle(this.yaw);
    // Close to the front the yaw becomes exactly 0, which lets `isTurning` turn false.
    this.yaw = Math.abs(left) < RETURN.snap ? 0 : left * (1 - smoothK(RETURN.rate, dt));
  }

  private get isPushed(): boolean {
    return this.isHeld || Math.abs(this.velocity) > COASTING.least;
  }
}
