// How statuses show on a fighter in the scene: domes, a ring on the floor, the body's tint and size, particles.
import type { Object3D } from 'three';
import type { DuelState, Fighter } from '../../../../game/sim';
import { heroRef } from '../../../kit3d/page/hero-ref';
import { rateFromPerSecond, smoothK } from '../../../kit3d/rates';
import type { VfxSystem } from '../../effects';
import type { FighterView } from '../../fighters/fighter-view';
import { FloorMarks } from '../marks/floor-marks';
import { LightShapes } from '../marks/light-shapes';
import { isShielded, statusRing } from './status-marks';
import { type Body, emitAilments, emitSigns } from './status-particles';

/**
 * A fighter gets at most one of these at a time, picked by `domeOf`.
 */
const DOMES = {
  frozen: { colour: 0xbfeaff, opacity: 1.4 },
  shielded: { colour: 0xfff0a0, opacity: 0.85 },
  hardened: { colour: 0x9fb8ff, opacity: 0.45 },
} as const;
const SHRUNK = { scale: 0.8, rate: rateFromPerSecond(8), ringColour: 0xf87171 } as const;
/**
 * The least time between two bursts of particles. At 60 frames a second four frames make 0.067 s,
 * so every fifth one emits.
 */
const BEAT_SECONDS = 0.07;
/**
 * `radii` counts in fighter radii. The opacity swings by `pulse` around its middle, here between
 * 0.5 and 0.9.
 */
const RING = { radii: 1.76, width: 4, opacity: 0.7, pulse: 0.2 } as const;

/**
 * One record reused for each fighter in turn. `measure` must fill it before a dome, ring or
 * particle reads it.
 */
const body: Body = { x: 0, y: 0, radius: 0, middle: 0, markRadius: 0, head: 0 };

/** Nothing may give away a fighter in a bush, except to itself. */
export function marksShow(fighter: Fighter, view: FighterView): boolean {
  // The status badges use this test too, so a change here also alters when they show.
  return fighter.alive && view.root.visible && !view.far && (!fighter.hidden || fighter.idx === heroRef.i);
}

export class StatusLooks {
  readonly domes: LightShapes;
  private readonly rings: FloorMarks;
  /**
   * By slot. A slot not yet written counts as not shrunk.
   */
  private readonly wasShrunk: boolean[] = [];
  private sinceBeat = 0;

  constructor(
    scene: Object3D,
    fighterCount: number,
    private readonly vfx: VfxSystem,
  ) {
    this.domes = LightShapes.domes(scene, fighterCount);
    this.rings = new FloorMarks(scene, fighterCount);
  }

  update(state: DuelState, views: readonly FighterView[], clock: number, dt: number): void {
    this.sinceBeat += dt;
    const onBeat = this.sinceBeat > BEAT_SECONDS;
    // Starting again from 0 drops any excess, so a long frame still gives one burst and not
    // several.
    if (onBeat) this.sinceBeat = 0;
    for (const fighter of state.fighters) {
      const view = views[fighter.idx];
      // Size and tint come before the visibility test, so that a hidden or fallen fighter also
      // returns to its usual look.
      this.resize(fighter, view, dt);
      view.setTint(tintOf(fighter));
      if (!marksShow(fighter, view)) continue;

      measure(fighter, view);
      const dome = domeOf(fighter);
      if (dome)
        this.domes.add(
          body.x,
          body.y,
          body.middle,
          1.05 * body.radius,
          1.25 * body.radius,
          dome.colour,
          dome.opacity,
        );
      this.drawRing(fighter, state, clock);
      if (!onBeat) continue;
      emitAilments(this.vfx, fighter, body, clock);
      emitSigns(this.vfx, fighter, body, clock);
    }
    // Both commits follow the loop, once all fighters have added their shapes, and run even when
    // none did.
    this.domes.commit(clock);
    this.rings.commit();
  }

  dispose(): void {
    this.domes.dispose();
    this.rings.dispose();
  }

  private resize(fighter: Fighter, view: FighterView, dt: number): void {
    const { scale, position } = view.root;
    const shrunk = fighter.alive && fighter.shrunkT > 0;
    // Each frame closes a part of the gap to the target: with a part of 0.25, the scale goes from
    // 1 to 0.95, then to 0.9125. A fallen fighter grows back to 1.
    scale.setScalar(scale.x + ((shrunk ? SHRUNK.scale : 1) - scale.x) * smoothK(SHRUNK.rate, dt));
    // Only the step from not shrunk to shrunk sends out a ring, so a renewed effect that never ran
    // out sends no second one.
    if (shrunk && !this.wasShrunk[fighter.idx])
      this.vfx.ring(position.x, position.z, 10, 60, 0.3, SHRUNK.ringColour, 0.8);
    this.wasShrunk[fighter.idx] = shrunk;
  }

  private drawRing(fighter: Fighter, state: DuelState, clock: number): void {
    const ring = statusRing(fighter, state);
    if (!ring) return;
    const opacity = RING.opacity + RING.pulse * Math.sin(ring.beat * clock);
    this.rings.pen(ring.colour).ring(body.x, body.y, RING.radii * fighter.r, RING.width, opacity);
  }
}

function measure({ r }: Fighter, { root, size }: FighterView): void {
  body.x = root.position.x;
  // The arena's y is the scene's z. The scene's own y is the height.
  body.y = root.position.z;
  // The larger of two measures, so that a small model still gets room by its fighter radius: with
  // r 24 and size 100 it is 50.4, not 34.
  body.radius = Math.max(2.1 * r, 0.34 * size);
  body.middle = 0.34 * size;
  body.markRadius = Math.max(1.5 * r, 0.3 * size);
  body.head = 0.95 * size;
}

function domeOf(fighter: Fighter): { colour: number; opacity: number } | undefined {
  // The order is the rank: a frozen fighter with a shield shows only the frozen dome.
  if (fighter.frozenT > 0) return DOMES.frozen;
  if (isShielded(fighter)) return DOMES.shielded;
  return fighter.damageReductionT > 0 ? DOMES.hardened : undefined;
}

function tintOf({ frozenT, poisonedT, burnT, wetT }: Fighter): number {
  // The first running status wins, so a burning and wet fighter is orange. White stands for none,
  // and since `update` sets the tint every frame, an ended status leaves no colour behind.
  if (frozenT > 0) return 0xa8d8ff;
  if (poisonedT > 0) return 0xb8ffa0;
  if (burnT > 0) return 0xffc890;
  return wetT > 0 ? 0xc0d8ff : 0xffffff;
}
