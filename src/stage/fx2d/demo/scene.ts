// A creature's basic shot flies in an arc into a crate: a small scene of its own, which no match takes part in.
import { clamp01, lerp } from '../../../game/core/numbers';
import type { Point } from '../engine';
import { create, hitSparks, muzzleFlash, sparkBurst, tick, type VfxState } from '../feedback';

/**
 * Runs the demo's clock and works out where the shot is at any time. The shot's path depends on
 * time alone, so the trail and the speed are sampled from shotAt without storing a history. The
 * feedback particles do carry state: advanceTo moves them forward in small steps, and a new loop
 * needs a new scene.
 */
export const FLIGHT = { start: 0.12, end: 1.3 };
/** The picture has faded by then. */
export const SCENE_SECONDS = 1.9;

const STEP = 1 / 60;
const BURST_SPARKS = 7;
const TRAIL = { points: 5, apart: 0.028 };
const SPEED_OVER = 0.03;
const FADES_FROM = 1.7;

export interface DemoLook {
  element: string;
  colour: string;
  /** Of the shot. */
  shape: string;
  /** Of evolution, from 0 to 2. */
  stage: number;
}

export class DemoScene {
  readonly muzzle: Point;
  readonly impact: Point;
  readonly reach: number;
  readonly feedback: VfxState = create();
  time = 0;

  constructor(
    readonly look: DemoLook,
    readonly width: number,
    readonly height: number,
  ) {
    this.muzzle = { x: 0.27 * width, y: 0.52 * height };
    this.impact = { x: 0.77 * width, y: 0.56 * height };
    // Scales the arc and the ring: at a height of 100 it is 55, and the arc rises 17.6 pixels at
    // mid-flight.
    this.reach = 0.55 * height;
  }

  get isFlying(): boolean {
    return this.time >= FLIGHT.start && this.time < FLIGHT.end;
  }

  get alpha(): number {
    // Full until 1.7 seconds, half at 1.8 and zero from 1.9.
    return clamp01((SCENE_SECONDS - this.time) / (SCENE_SECONDS - FADES_FROM));
  }

  advanceTo(time: number): void {
    // The last step is cut short to land on the target: 0.04 takes two full steps and a rest of
    // about 0.007. An earlier time changes nothing.
    while (this.time < time) this.step(Math.min(STEP, time - this.time));
  }

  shotAt(time: number): Point {
    // Clamped, so trail points from before the launch rest at the muzzle.
    const share = clamp01((time - FLIGHT.start) / (FLIGHT.end - FLIGHT.start));
    const rise = Math.sin(share * Math.PI) * 0.32 * this.reach;
    return {
      x: lerp(this.muzzle.x, this.impact.x, share),
      y: lerp(this.muzzle.y, this.impact.y, share) - rise,
    };
  }

  /** In pixels a second. */
  shotSpeed(): Point {
    const before = this.shotAt(Math.max(0, this.time - SPEED_OVER));
    const { x, y } = this.shotAt(this.time);
    return { x: (x - before.x) / SPEED_OVER, y: (y - before.y) / SPEED_OVER };
  }

  /** Where the shot was, the latest place first. */
  trail(): Point[] {
    return Array.from({ length: TRAIL.points }, (_, index) =>
      this.shotAt(this.time - TRAIL.apart * (index + 1)),
    );
  }

  private step(dt: number): void {
    const { muzzle, impact, feedback, look } = this;
    // Open at the start and closed at the end, so a moment on the border of two steps fires in one
    // of them only. It must be asked before the clock moves.
    const passes = (moment: number) => this.time < moment && this.time + dt >= moment;
    const angle = Math.atan2(impact.y - muzzle.y, impact.x - muzzle.x);
    if (passes(FLIGHT.start)) muzzleFlash(feedback, muzzle.x, muzzle.y, angle, look.colour, look.shape);
    if (passes(FLIGHT.end)) {
      hitSparks(feedback, impact.x, impact.y, look.colour, angle);
      sparkBurst(feedback, impact.x, impact.y, angle, look.colour, BURST_SPARKS);
    }
    this.time += dt;
    tick(feedback, dt);
  }
}
