// Where the own fighter is drawn. Drawing ahead of the simulation guesses wrong at every start, stop and turn.
// The error is worked off only while the hero moves, and more slowly than it moves: it never goes against the stick.
import { Vector2 } from 'three';
import { FIXED_DT, type Point } from '../../../game/sim';

/** A longer way in one step is a respawn or a blink, and is shown as the jump it is. */
const JUMP = 70;
/** The share of its own speed at which the drawn hero closes the gap. */
const CATCH_UP = 0.4;
/** A step's way at a run. What a dash leaves beyond that melts away even at rest. */
const GAP = { borne: 10, meltRate: 20 } as const;

export class HeroGlide {
  readonly place = new Vector2(Number.POSITIVE_INFINITY, 0);
  /** What the last step really did, with walls and knock-backs. */
  private readonly velocity = new Vector2();
  private readonly gap = new Vector2();

  noteStep(from: Point, to: Point): void {
    const way = this.velocity.set(to.x - from.x, to.y - from.y).length();
    this.velocity.multiplyScalar(way > JUMP ? 0 : 1 / FIXED_DT);
  }

  /** `goal` is the simulation's best guess for this frame. */
  follow(goal: Point, dt: number): void {
    const { place, velocity, gap } = this;
    place.addScaledVector(velocity, dt);
    const distance = gap.set(goal.x - place.x, goal.y - place.y).length();
    const melted = Math.max(0, distance - GAP.borne) * (1 - Math.exp(-GAP.meltRate * dt));
    const closed = CATCH_UP * velocity.length() * dt + melted;
    if (distance > JUMP || closed >= distance) place.copy(goal);
    else place.addScaledVector(gap, closed / distance);
  }
}
