// What happens between moving the world and drawing it: every layer is updated, in a fixed order.
import type { Projectile } from '../../../../game/sim';
import { projectileShift } from '../../../kit3d/page/control-feel';
import { reduceMotionOn } from '../../../kit3d/switches';
import { playOnBank } from '../../audio/sound-bank';
import { matchText } from '../../hud/texts';
import { stuckAboveLow } from '../faults/frame-budget';
import { perfText } from './perf-text';
import type { RunningMatch } from './running-match';

/**
 * Carries out one drawn frame's work between the world's move and the picture. The controller's
 * `onFrame` hook calls `run`, which first advances `match.clock`, the time that the layers below
 * read, and lets the guard look at the frame. Shots, effects and aim come next, then the other
 * layers, the cues and the check for the end. Wind-ups arrive from outside through `startWindup`
 * and burn down here frame by frame.
 */
const WINDUP_SECONDS = 0.35;
const LEAST_HEARING_RADIUS = 700;
const FINAL_CALLOUTS = {
  final3: { colour: '#fbbf24', seconds: 1.3 },
  finalDuel: { colour: '#ff6d7c', seconds: 1.6 },
} as const;

export class FrameWork {
  /** By slot: seconds of wind-up glow left. */
  private readonly windups = new Map<number, number>();
  /**
   * Flat pairs of x and y, so the shot at index 3 has its values at 6 and 7. The array is kept
   * between frames and overwritten.
   */
  private readonly savedPositions: number[] = [];
  private readonly fairShots: Projectile[] = [];

  constructor(private readonly match: RunningMatch) {}

  startWindup(slot: number): void {
    // A second wind-up in the same slot starts the glow again at full length; the times do not add
    // up.
    this.windups.set(slot, WINDUP_SECONDS);
  }

  /** `dt` is view time. */
  run(dt: number): void {
    const { match } = this;
    const { game, layers } = match;
    // Comes first, because the methods below take `clock` from the match and must all see this
    // frame's value.
    match.clock += dt;
    match.counters.frames++;
    layers.vfx.setView(game.stage.camera);
    match.options.guard?.frame(dt, match.playing, stuckAboveLow(game.stage));
    // If the match was disposed during the guard's call, its layers are gone too, and nothing
    // below may touch them.
    if (match.disposed) return;

    this.drawProjectiles(dt);
    this.drawEffects(dt);
    this.drawAim();
    layers.hud.stormUpdate(game.state, game.hero, game.rig.yaw);
    layers.hud.perf(dt, this.perfText);
    this.updateLayers(dt);
    this.playFrameCues();
    match.cameraDebug?.update(game);
    match.ending.check();
  }

  /** Projectiles are drawn as far ahead or behind as the fighters. The simulation never sees them moved. */
  private drawProjectiles(dt: number): void {
    const { game, layers, clock } = this.match;
    const { projectiles } = game.state;
    const saved = this.savedPositions;
    projectiles.forEach((shot, index) => {
      const shift = projectileShift(game.match.lead, game.lag, Math.hypot(shot.vx, shot.vy));
      saved[2 * index] = shot.x;
      saved[2 * index + 1] = shot.y;
      // A shot at x 100 with `vx` 900 and a shift of 0.02 s is drawn at 118.
      shot.x += shot.vx * shift;
      shot.y += shot.vy * shift;
    });
    // The shots are the simulation's own objects, so they must go back even when drawing throws.
    // Positions are found again by index, so the list must keep its order until then.
    try {
      layers.projectiles.update(game.fairOn ? this.seenFairly(projectiles) : projectiles, dt, clock);
    } finally {
      projectiles.forEach((shot, index) => {
        shot.x = saved[2 * index];
        shot.y = saved[2 * index + 1];
      });
    }
  }

  private seenFairly(projectiles: readonly Projectile[]): Projectile[] {
    const { game, counters } = this.match;
    // One array serves all frames, so the returned list is good only until the next call.
    this.fairShots.length = 0;
    for (const shot of projectiles) {
      // Runs between the shift and the restore, so a shot is judged by the place where it would be
      // drawn.
      if (game.fairSees(shot.x, shot.y, shot.r)) this.fairShots.push(shot);
      else counters.fairHidden++;
    }
    return this.fairShots;
  }

  private drawEffects(dt: number): void {
    const { game, clock } = this.match;
    const { vfx } = this.match.layers;
    const { fighters, effects } = game.state;
    vfx.effects(effects, clock, fighters);
    if (!reduceMotionOn()) vfx.ambient(dt, fighters, game.rig.target, this.footLive);
    // Changing or deleting the current entry of a Map is allowed while walking it. With frames of
    // 0.1 s the glow is drawn at 0, 0.1, 0.2 and 0.3 s, and the fifth visit removes it. A fighter
    // that falls loses its glow at once.
    for (const [slot, left] of this.windups) {
      const { x, y, type, alive } = fighters[slot];
      if (alive && left > 0) {
        vfx.windup(x, y, type, WINDUP_SECONDS - left, dt);
        this.windups.set(slot, left - dt);
      } else {
        this.windups.delete(slot);
      }
    }
  }

  private drawAim(): void {
    const { game, reader, clock } = this.match;
    const { telegraph, aimGuides } = this.match.layers;
    const { hero, state } = game;
    // The aim starts from where the hero is drawn, as the predicted muzzle flash does, and not
    // from its place in the simulation.
    const at = game.shownPlace(hero.idx);
    telegraph.update(state, clock, at, reader.localAim);
    aimGuides.update({ state, hero, at, clock, yaw: game.rig.yaw }, reader);
  }

  private updateLayers(dt: number): void {
    const { game, layers, clock, netUi, playing } = this.match;
    const { state, views } = game;
    layers.zones?.update(state, clock, dt, game.heroIdx);
    layers.movement.update(state, views, dt, clock);
    layers.status.update(state, views, clock, dt);
    layers.marks.update(state, views);
    layers.combatText.update(dt);
    layers.pickups.update(state, clock);
    layers.objectives.update(state, clock);
    layers.matchHud.update(state, dt);
    netUi?.update(state);
    layers.vfx.update(dt);
    // Read after the effects' update, so that the world gets the value which that update left.
    game.dim = layers.vfx.floorDim;
    layers.hud.update(dt);
    if (playing) layers.hints?.update(dt);
  }

  private playFrameCues(): void {
    const { game, cues, layers, playing } = this.match;
    // The hero's cues rest during a pause and outside the fight, while the calls for the final
    // phases are looked up on every frame.
    if (playing) cues.watchHero(game.state);
    for (const phase of cues.frameCues(game.state)) {
      layers.hud.overlay.callout(
        matchText(`ov.${phase}`),
        FINAL_CALLOUTS[phase].colour,
        FINAL_CALLOUTS[phase].seconds,
      );
    }
    const { target, dbg } = game.rig;
    // Sound is heard from the point the camera looks at. A `halfW` of 500 still gives a radius of
    // 700, and one of 900 gives 900.
    playOnBank((bank) => bank.setListener(target.x, target.z, Math.max(LEAST_HEARING_RADIUS, dbg.halfW)));
  }

  /**
   * Arrow fields keep `this` when handed to a layer as plain functions, and spare making new ones
   * each frame.
   */
  private readonly footLive = (slot: number) => this.match.game.views[slot].footLive();
  private readonly perfText = () => perfText(this.match);
}
