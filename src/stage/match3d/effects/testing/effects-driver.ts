// Runs a match and its effects frame by frame in the match controller's order, without a page:
// for the tests, the bench and the development range.

import { Group, type Object3D } from 'three';
import { setFields } from '../../../../game/core/records';
import type { SpeciesId } from '../../../../game/rules/creatures';
import { type DuelEvent, type DuelInput, type DuelState, step } from '../../../../game/sim';
import { type Range, range } from '../../../../game/sim/testing/range';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { ProjectileRenderer, playAtkFx, superRecipeSwitch, VfxSystem } from '..';

/**
 * Drives a DuelState and its effects together. Each frame calls simulate first and then hands its
 * events to draw, because draw reads the frame counter that simulate advances. stageMove prepares
 * a state and the input to feed into simulate.
 */
export const MOVES = ['attack', 'super', 'classic'] as const;
export type Move = (typeof MOVES)[number];

export const FRAME = 1 / 60;
const WINDUP = { seconds: 0.35, viewSize: 160 } as const;
/**
 * A hit of 150 on a fighter whose max is 1000 counts as big even when it is no crit.
 */
const BIG_SHARE = 0.15;
const MUZZLE_GAP = 12;

export class EffectsDriver {
  readonly vfx: VfxSystem;
  readonly shots: ProjectileRenderer;
  clock = 0;
  private frames = 0;

  constructor(
    readonly state: DuelState,
    scene: Object3D = new Group(),
    tier: QualityTier = 'high',
  ) {
    this.vfx = new VfxSystem(scene, tier);
    this.vfx.state = state;
    this.shots = new ProjectileRenderer(scene, this.vfx);
    // The switch is shared by the whole module, so the driver built last decides for the others
    // too.
    superRecipeSwitch.on = state.sr2;
  }

  /** The simulation steps in every second frame. */
  simulate(inputs: Partial<DuelInput>[]): readonly DuelEvent[] {
    // Steps on the first, third and fifth call, which makes 30 steps a second. The calls between
    // return no events, so nothing is played twice.
    return this.frames++ % 2 === 0 ? step(this.state, inputs).events : [];
  }

  draw(events: readonly DuelEvent[]): void {
    const { vfx, state } = this;
    this.clock += FRAME;
    for (const event of events) this.play(event);
    this.shots.update(state.projectiles, FRAME, this.clock);
    vfx.effects(state.effects, this.clock, state.fighters);
    for (const fighter of state.fighters) {
      if (!(fighter.superWindupT > 0)) continue;
      // The wind-up counts down, while the effect wants the time gone by: 0.25 s left gives 0.1 s.
      vfx.windup(fighter.x, fighter.y, fighter.type, WINDUP.seconds - fighter.superWindupT, FRAME);
      vfx.supers.noteOrigin(fighter.idx, fighter.x, fighter.y);
      // The counter has already moved on, so an even number means a frame in which the simulation
      // did not step.
      if (this.frames % 2 === 0)
        vfx.supers.anticipate(fighter, WINDUP.viewSize, fighter.superWindupT / WINDUP.seconds);
    }
    vfx.update(FRAME);
  }

  dispose(): void {
    this.shots.dispose();
    this.vfx.dispose();
  }

  private play(event: DuelEvent): void {
    const { vfx, state } = this;
    const { fighters } = state;
    if (event.type === 'fire')
      vfx.muzzle(event.x, event.y, event.a, fighters[event.idx].type, fighters[event.idx].r + MUZZLE_GAP);
    else if (event.type === 'hit')
      vfx.hit({
        x: event.x,
        y: event.y,
        type: event.dtype,
        big: event.crit || event.dmg >= BIG_SHARE * fighters[event.idx].max,
        damage: event.dmg,
      });
    else if (event.type === 'super') vfx.supers.cast(event, fighters[event.idx]);
    else if (event.type === 'atkfx') playAtkFx(event, state, vfx);
  }
}

/** One fighter about to make a move, a dummy so far along its aim, and the input that makes it. */
export function stageMove(
  species: SpeciesId,
  move: Move,
  aim: number,
  distance: number,
): Range & { input: Partial<DuelInput> } {
  const staged = range(species, [[Math.cos(aim) * distance, Math.sin(aim) * distance]], {
    superRedesign: move !== 'classic',
  });
  // A super needs its charge filled beforehand, or the input could not set it off. For an attack
  // the second set of fields is false.
  setFields(
    staged.hero,
    { aim },
    move !== 'attack' && { superReady: true, superCharge: staged.hero.superMax },
  );
  return { ...staged, input: { aim, manualAim: true, fire: move === 'attack', super: move !== 'attack' } };
}
