// A tester's helps, behind the stored QA switch: a full super, a hero that plays itself, forced controls, a teleport.

import { urlSwitch } from '../../../../base/platform/address';
import { localStore } from '../../../../base/platform/storage';
import { keys } from '../../../../game/core/keys';
import { clamp01 } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import type { DuelState, Fighter } from '../../../../game/sim';
import { distanceBetween } from '../../../kit3d/geometry/polygons';
import { angleTo } from '../../input/aim-helpers';
import { blankControls, type ControlRecord } from '../../input/input-reader';
import type { Game3d } from '../../world/game3d';
import { isCompetitive, type WorldOptions } from '../../world/match-options';

const AUTOPLAY = {
  closeInBeyond: 360,
  backOffWithin: 220,
  fireWithin: 900,
  specialWithin: 600,
  superWithin: 520,
} as const;

function qaOn(): boolean {
  return localStore.get(keys.p3dQa) === '1';
}

export function cheatsOn(options: WorldOptions): boolean {
  return qaOn() && !isCompetitive(options);
}

export function qaPublish(name: string, value: unknown): void {
  if (qaOn()) Reflect.set(window, name, value);
}

export class Cheats {
  /** Set from the console through `__session.cheats`: its answer is laid over the player's controls. */
  force: (() => Partial<ControlRecord>) | null = null;
  auto = urlSwitch('autoplay') !== null;
  god = urlSwitch('god') !== null;
  superFull = urlSwitch('superfull') !== null;
  /** Seconds of the fight, so that the same match is played alike each time. */
  private autoT = 0;

  constructor(private readonly game: Game3d) {}

  /** After the player's controls have been read. */
  apply(dt: number): void {
    const { hero, state } = this.game;
    if (this.superFull && hero.alive && !hero.superReady)
      setFields(hero, { superCharge: hero.superMax, superReady: true });
    if (this.force) this.takeOver(this.force());
    if (!this.auto || this.game.paused) return;
    this.autoT += dt;
    if (this.god && hero.alive) hero.hp = hero.max;
    this.takeOver(autoplayInput(state, hero.idx, this.autoT));
  }

  tpNearFoe(distance = 330): void {
    const { hero, state, rig } = this.game;
    const other = nearest(
      hero,
      state.fighters.filter((fighter) => fighter.alive && fighter !== hero),
    );
    if (!other) return;
    hero.x = other.x - distance;
    hero.y = other.y;
    rig.target.set(hero.x, 0, hero.y);
  }

  private takeOver(controls: Partial<ControlRecord>): void {
    const manual = typeof controls.aim === 'number';
    setFields(this.game.controls, { manual, aimDist: 1 }, controls);
    this.game.oneShots.length = 0;
  }
}

/** Circles the nearest foe at shooting distance. */
function autoplayInput({ fighters }: DuelState, slot: number, clock: number): ControlRecord {
  const hero = fighters[slot];
  const foe =
    hero.alive &&
    nearest(
      hero,
      fighters.filter(({ alive, team }) => alive && team !== hero.team),
    );
  if (!foe) return blankControls();
  const distance = distanceBetween(hero, foe);
  const aim = angleTo(hero.x, hero.y, foe.x, foe.y);
  const whenClose = distance < AUTOPLAY.backOffWithin ? -0.6 : 0.2;
  const advance = distance > AUTOPLAY.closeInBeyond ? 1 : whenClose;
  const strafe = 0.8 * Math.sin(0.8 * clock);
  return {
    ...blankControls(),
    mx: Math.cos(aim) * advance - Math.sin(aim) * strafe,
    my: Math.sin(aim) * advance + Math.cos(aim) * strafe,
    aim,
    // What comes down from above would otherwise always land behind the foe.
    aimDist: clamp01(distance / hero.range),
    manual: true,
    fire: distance < AUTOPLAY.fireWithin,
    special: distance < AUTOPLAY.specialWithin && Math.sin(0.7 * clock) > 0.95,
    super: hero.superReady && distance < AUTOPLAY.superWithin,
    dash: Math.sin(1.3 * clock) > 0.97,
  };
}

function nearest(to: Fighter, fighters: Fighter[]): Fighter | undefined {
  return fighters.sort((a, b) => distanceBetween(to, a) - distanceBetween(to, b))[0];
}
