// The air of the arena: motes that keep clear of the own fighter, and the dust of running feet.

import type { Vector3 } from 'three';
import { funFlags } from '../../../../game/core/flags';
import type { Fighter } from '../../../../game/sim';
import { heroMoteUniform } from '../../../kit3d/page/hero-mote';
import { heroRef } from '../../../kit3d/page/hero-ref';
import { tracesShown } from '../../../kit3d/shown';
import { anyAngle, between, plusMinus } from '../chance';
import type { EffectTools } from '../effect-tools';

/**
 * Motes are born at least radius plus margin, 252 units, from the own fighter, while the uniform
 * gets the bare 220. The margin leaves a mote room to drift before it reaches the clearing.
 */
const CLEARING = { radius: 220, margin: 32, tries: 8 } as const;
/**
 * Seconds between motes; readable mode halves their number.
 */
const MOTE_EVERY = { readable: 0.12, dense: 0.06 } as const;
const FOOTSTEP = { fasterThan: 80, every: 0.13, behind: 14, size: 46 } as const;

/**
 * Call update once a frame. It hands the own fighter's clearing to the shared mote uniform, spawns
 * at most one mote, then gives each slot a chance to raise dust.
 */
export class Ambience {
  /**
   * Both flags are read once, at construction, so a later change needs a new instance.
   */
  private readonly readable = funFlags.on('readMotes3d');
  private readonly rimDrawn = funFlags.on('mapRim3d');
  /**
   * Seconds until each slot may raise dust again, created on first use. Values run below zero
   * while a fighter stands still.
   */
  private readonly nextStep: number[] = [];
  /**
   * Scratch point, overwritten by chooseSpot and read straight afterwards, so that no object is
   * made for each mote.
   */
  private readonly spot = { x: 0, y: 0 };
  private sinceMote = 0;

  constructor(private readonly vfx: EffectTools) {}

  update(
    dt: number,
    fighters: readonly Fighter[],
    target: Vector3,
    hasOwnSteps: (slot: number) => boolean,
  ): void {
    const hero: Fighter | undefined = fighters[heroRef.i];
    // Radius 0 stands for no clearing. Without a hero in the list the uniform keeps its last
    // value.
    if (hero) heroMoteUniform.value.set(hero.x, hero.y, this.readable ? CLEARING.radius : 0);
    this.sinceMote += dt;
    // The surplus is dropped on reset, so a long frame brings one mote and no catching up. With dt
    // 0.05 the readable sum reaches 0.15 on the third frame and fires there.
    if (this.sinceMote > (this.readable ? MOTE_EVERY.readable : MOTE_EVERY.dense)) {
      // The closer, larger motes need exactly full quality; any lower factor falls back to the
      // wide ring.
      const rim = this.rimDrawn && this.vfx.countFactor === 1;
      this.sinceMote = 0;
      this.chooseSpot(target, rim, this.readable ? hero : undefined);
      glimmer(this.vfx, this.spot.x, this.spot.y, rim);
      haze(this.vfx, this.spot.x, this.spot.y, rim);
    }
    for (let slot = 0; slot < fighters.length; slot++) this.footstep(slot, fighters[slot], dt, hasOwnSteps);
  }

  /**
   * Draws random points around the camera target until one is clear of the avoided fighter. With
   * nobody to avoid, the first point is taken.
   */
  private chooseSpot(target: Vector3, rim: boolean, avoided: Fighter | undefined): void {
    const { spot } = this;
    const clear = CLEARING.radius + CLEARING.margin;
    for (let left: number = CLEARING.tries; left > 0; left--) {
      const angle = anyAngle();
      const distance = rim ? between(50, 590) : between(150, 1100);
      spot.x = target.x + Math.cos(angle) * distance;
      // The simulation's y is the scene's z.
      spot.y = target.z + Math.sin(angle) * distance;
      if (!avoided || Math.hypot(spot.x - avoided.x, spot.y - avoided.y) >= clear) return;
    }
    if (!avoided) return;
    // After eight failures the last point is pushed straight away from the fighter to exactly 252
    // units. A point right on the fighter goes along positive x, as atan2(0, 0) is 0.
    const outward = Math.atan2(spot.y - avoided.y, spot.x - avoided.x);
    spot.x = avoided.x + Math.cos(outward) * clear;
    spot.y = avoided.y + Math.sin(outward) * clear;
  }

  private footstep(slot: number, fighter: Fighter, dt: number, hasOwnSteps: (slot: number) => boolean): void {
    const { x, y, vx, vy } = fighter;
    const speed = Math.sqrt(vx * vx + vy * vy);
    // The countdown runs even when no dust is due, so a fighter who starts running again raises
    // some at once.
    this.nextStep[slot] = (this.nextStep[slot] ?? 0) - dt;
    if (!fighter.alive || speed <= FOOTSTEP.fasterThan || this.nextStep[slot] > 0) return;
    if (!tracesShown(fighter, slot === heroRef.i) || fighter.flyT > 0 || hasOwnSteps(slot)) return;
    this.nextStep[slot] = FOOTSTEP.every;
    // Turns velocity into an offset of 14 units: at vx 200 and vy 0 this is 0.07, and 200 times
    // 0.07 is 14. The speed test above rules out division by zero.
    const back = FOOTSTEP.behind / speed;
    this.vfx.dust(x - vx * back, y - vy * back, 1, -vx, -vy, FOOTSTEP.size);
  }
}

/** With the arena's rim drawn the motes are nearer, larger and slower. */
function glimmer(vfx: EffectTools, x: number, y: number, rim: boolean): void {
  if (vfx.kind === 'fireflies') {
    const scale = rim ? 2.2 : 1;
    vfx
      .sprite('circle_05', x, y, between(30, 150))
      .life(between(4, 6))
      .size(16 * scale, 12 * scale)
      .tint(0xcaffb0, 0x7be8ff)
      .drift(15)
      .rise(plusMinus(10))
      .drag(0.4)
      .go();
  } else if (vfx.kind === 'embers') {
    const scale = rim ? 1.8 : 1;
    vfx
      .sprite('spark_05', x, y, 6)
      .life(between(3, 5) * (rim ? 1.6 : 1))
      .size(9 * scale, 2 * scale)
      .tint(0xffc060, 0xff3a10)
      .move(between(20, 50), -10)
      .rise(between(70, 160) * (rim ? 0.45 : 1))
      .drag(0.2)
      .tumble()
      .go();
  }
}

/** Soft shapes only: a crisp cloud would be taken for somebody's attack. */
function haze(vfx: EffectTools, x: number, y: number, rim: boolean): void {
  // The offset keeps this flake from covering the ember that glimmer has just put at the same
  // spot.
  if (vfx.kind === 'embers' && rim) {
    vfx
      .sprite('circle_05', x + 11, y + 29, between(20, 140))
      .solid()
      .life(between(5, 7))
      .size(26, 36)
      .tint(0x6a625a)
      .alpha(0.7)
      .move(between(14, 34), 6)
      .rise(-between(14, 30))
      .drag(0.1)
      .go();
  } else if (vfx.kind === 'pollen') {
    const scale = rim ? 2.4 : 1;
    vfx
      .sprite('circle_05', x, y, between(20, 180))
      .life(5)
      .size(8 * scale, 6 * scale)
      .tint(0xfff6c0)
      .alpha(0.8)
      .move(between(30, 60), 6)
      .rise(-8)
      .drag(0.1)
      .go();
  } else {
    // Also reached by embers without the rim and by fireflies, so these get a glimmer and a haze
    // from one spot.
    const scale = rim ? 1.3 : 1;
    vfx
      .sprite('circle_05', x, y, between(8, 68))
      .solid()
      .life(3.5)
      .size(70 * scale, 120 * scale)
      .tint(vfx.ground.haze)
      .alpha(rim ? 0.26 : 0.12)
      .move(between(55, 100), 8)
      .rise(8)
      .drag(0.1)
      .go();
  }
}
