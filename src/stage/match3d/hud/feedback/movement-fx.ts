// What moving fighters leave behind: dust and splashes, dash trails, smoke at a sharp turn, the run-up to a super.
import type { DuelState, Fighter } from '../../../../game/sim';
import { inWater } from '../../../kit3d/actor/in-water';
import { typeColor } from '../../../kit3d/element-colors';
import { heroRef } from '../../../kit3d/page/hero-ref';
import { wrapAngle } from '../../../kit3d/rates';
import { tracesShown } from '../../../kit3d/shown';
import { Dashes, elementPalette, projFxOn, pulseRing, type VfxSystem } from '../../effects';
import { between, random } from '../../effects/chance';
import type { FighterView } from '../../fighters/fighter-view';

/**
 * What must be remembered of one fighter from frame to frame, stored under the fighter's index.
 */
interface Trail {
  steppedAt: number;
  /** Only while it runs. */
  heading: number | undefined;
}

/**
 * Seconds between emissions. `step` is timed for each fighter, the other two on the one aura clock
 * that all fighters share.
 */
const EVERY = { step: 0.07, aura: 0.1, anticipationFrom: 0.03 } as const;
/**
 * Lower limits for dust and for running, and the speed at which dust reaches its full size.
 */
const SPEED = { dusty: 60, running: 90, full: 200 } as const;
/**
 * In radians, about 109 degrees: an ordinary curve or a right-angled turn makes no smoke.
 */
const SHARP_TURN = 1.9;
const WINDUP_SECONDS = 0.35;

export class MovementFx {
  private readonly skinsOn = projFxOn();
  private readonly trails: Trail[] = [];
  private readonly dashes: Dashes;
  private auraClock = 0;

  constructor(private readonly vfx: VfxSystem) {
    this.dashes = new Dashes(vfx);
  }

  update(state: DuelState, views: readonly FighterView[], dt: number, clock: number): void {
    // While the match is paused nothing ages, so whatever was emitted would pile up.
    if (dt <= 0) return;
    // Advanced before the loop and reset only after it, so all fighters see the same value in a
    // frame.
    this.auraClock += dt;
    for (const fighter of state.fighters) {
      const view = views[fighter.idx];
      // A `steppedAt` of -1 lets the first step through at once, even when the clock still stands
      // at 0.
      this.trails[fighter.idx] ??= { steppedAt: -1, heading: undefined };
      const trail = this.trails[fighter.idx];
      // Comes before the visibility check, so the run-up to a super is noted and drawn for
      // fighters whose traces are not shown.
      if (fighter.alive && fighter.superWindupT > 0) this.windUp(fighter, view);
      const isSeen = !view.far && view.root.visible && tracesShown(fighter, fighter.idx === heroRef.i);
      if (fighter.alive && isSeen) this.follow(state, fighter, view, trail, clock);
      // Emptied for unseen fighters too. Otherwise their steps would pile up in the view and an
      // old one would come out when they reappear.
      view.steps.length = 0;
    }
    if (this.auraClock > EVERY.aura) this.auraClock = 0;
  }

  private follow(
    state: DuelState,
    fighter: Fighter,
    { steps, size, root }: FighterView,
    trail: Trail,
    clock: number,
  ): void {
    const { vfx } = this;
    const { x, y, vx, vy } = fighter;
    const speed = Math.hypot(vx, vy);
    const heading = Math.atan2(vy, vx);
    // At most one step every 0.07 s for each fighter. Of the steps gathered since the last frame
    // only the first is drawn.
    if (steps.length > 0 && clock - trail.steppedAt >= EVERY.step) {
      trail.steppedAt = clock;
      const [foot] = steps;
      // Water wins over dust and splashes at any speed. On dry ground the dust grows with speed:
      // at 100 the factor is 0.16 + 0.14 * 0.5 = 0.23 of the fighter's size.
      if (inWater(state, foot.x, foot.y)) this.splash(foot.x, foot.y, size);
      else if (speed > SPEED.dusty)
        vfx.dust(foot.x, foot.y, 1, -vx / 2, -vy / 2, (0.16 + 0.14 * Math.min(1, speed / SPEED.full)) * size);
    }
    // Runs every frame, not only on steps, and takes the place of the drawn model, whose z is the
    // arena's y.
    this.dashes.follow(fighter, root.position.x, root.position.z, size, clock);
    // The ring weakens over the last 3 s of the venom: with 1.5 s left its strength is 0.5.
    if (this.skinsOn && fighter.venomUntil > state.t)
      pulseRing(
        vfx,
        fighter,
        size / 2,
        elementPalette('nature'),
        clock,
        Math.min(1, (fighter.venomUntil - state.t) / 3),
      );

    const running = speed > SPEED.running;
    // The difference is wrapped because headings jump at half a turn: from 3.1 to -3.1 is a turn
    // of only about 0.08 radians, not 6.2.
    if (running && trail.heading !== undefined && Math.abs(wrapAngle(heading - trail.heading)) > SHARP_TURN)
      this.skid(fighter, trail.heading);
    // Slowing below running speed forgets the heading, so stopping and setting off the other way
    // is no sharp turn.
    trail.heading = running ? heading : undefined;

    // Every 0.1 s or so the hero with a ready super has a 60% chance of one star. The gate opens
    // for a single frame, since the clock is reset right after the loop.
    if (fighter.idx === heroRef.i && fighter.superReady && this.auraClock > EVERY.aura && random() < 0.6)
      vfx
        .sprite('star_04', x, y, 20)
        .jitter(18)
        .rise(90)
        .life(0.8)
        .size(14, 3)
        .tint(0xe9d5ff, typeColor(fighter.type))
        .alpha(0.9)
        .tumble()
        .go();
  }

  private windUp(fighter: Fighter, { size }: FighterView): void {
    const { supers } = this.vfx;
    supers.noteOrigin(fighter.idx, fighter.x, fighter.y);
    // At 60 frames a second this skips the first frame after a reset, at 0.017, and lets those
    // from 0.033 on through. The last argument is the share of the wind-up still left: 0.07 s
    // gives 0.2.
    if (this.auraClock > EVERY.anticipationFrom)
      supers.anticipate(fighter, size, fighter.superWindupT / WINDUP_SECONDS);
  }

  private splash(x: number, y: number, size: number): void {
    this.vfx.ring(x, y, 0.05 * size, 0.3 * size, 0.5, 0xd8f2ff, 0.5);
    for (let drop = 0; drop < 2; drop++)
      this.vfx
        .sprite('circle_05', x, y, 3)
        .outward(50)
        .rise(between(110, 180), 600)
        .life(0.4)
        .size(7, 3)
        .tint(0xeaf8ff)
        .alpha(0.6)
        .go();
  }

  /**
   * Takes the heading from before the turn, as the fighter's velocity already points the new way.
   * The negative speed sends the puffs back along the old path.
   */
  private skid({ x, y }: Fighter, oldHeading: number): void {
    for (let puff = 0; puff < 6; puff++)
      this.vfx
        .sprite('smoke_05', x, y, 6)
        .toward(oldHeading, -160)
        .drift(60)
        .rise(between(30, 80))
        .life(0.5)
        .size(30, 60)
        .tint(this.vfx.ground.raised, this.vfx.ground.settled)
        .alpha(0.4)
        .drag(2.5)
        .solid()
        .go();
  }
}
