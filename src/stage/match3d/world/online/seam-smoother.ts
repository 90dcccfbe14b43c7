// Hides the seams between world records for one fighter: a small correction melts away instead of jumping,
// and while no record comes the fighter coasts on for a moment.
import { Vector2 } from 'three';
import type { Fighter, Point } from '../../../../game/sim';

const CORRECTION = { least: 1.5, most: 160, decayRate: 38, negligible: 0.01 } as const;
const LONGEST_COAST = 0.1;

export class SeamSmoother {
  private readonly offset = new Vector2();
  private readonly velocity = new Vector2();
  private readonly expected = new Vector2();
  private readonly before = new Vector2();
  private readonly drawn = new Vector2();

  constructor(
    private readonly fighter: Fighter,
    private readonly enabled: boolean,
  ) {}

  /** `stalled`: seconds since the latest record. */
  position(stalled: number): Readonly<Point> {
    const coast = this.enabled && this.fighter.alive ? Math.min(stalled, LONGEST_COAST) : 0;
    return this.drawn.copy(this.fighter).addScaledVector(this.velocity, coast).add(this.offset);
  }

  decay(dt: number): void {
    const { offset } = this;
    offset.multiplyScalar(Math.exp(-CORRECTION.decayRate * dt));
    if (Math.max(Math.abs(offset.x), Math.abs(offset.y)) < CORRECTION.negligible) offset.set(0, 0);
  }

  /** Notes where the fighter would be drawn `step` seconds on if no record came. */
  beforeRecord(stalled: number, step: number): void {
    this.decay(step);
    this.expected.copy(this.position(stalled)).addScaledVector(this.velocity, step);
    this.before.copy(this.fighter);
  }

  /** `interval`: seconds between the two records. A long way is a respawn or a blink, and is shown as the jump it is. */
  afterRecord(first: boolean, interval: number): void {
    const { fighter, offset, velocity } = this;
    const continuous = !first && fighter.alive;
    const correction = offset.copy(this.expected).sub(fighter).length();
    if (!continuous || !this.enabled || correction < CORRECTION.least || correction > CORRECTION.most)
      offset.set(0, 0);
    const moved = velocity.copy(fighter).sub(this.before).length();
    if (continuous && interval > 0 && moved <= CORRECTION.most) velocity.divideScalar(interval);
    else velocity.set(0, 0);
  }
}
