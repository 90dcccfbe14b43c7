// The life that the simulation does not have: hops, squash and stretch, lunges, flashes, pops and the death fade.
// Only numbers; the sprite and the model both take their pose from here.
import { clamp } from '../../../game/core/numbers';
import { holdLag } from '../../kit3d/page/control-feel';
import { rateFromPerSecond, smoothK, wrapAngle } from '../../kit3d/rates';
import { reduceMotionOn } from '../../kit3d/switches';
import { Squash } from './squash';
import { type DrawnFighter, usualRadius } from './types';

export const MOTION_SECONDS = {
  /** After a change of aim or a shot, the body faces the aim this long. */
  aiming: 0.6,
  /** No turning round this soon after a shot. */
  flipAfterShot: 0.12,
  windup: 0.35,
  lunge: 0.2,
  death: 0.55,
  pop: 0.45,
  flash: 0.14,
  flashFade: 0.12,
  /** The body glows this long, and then keeps its colours for a while however often it is hit. */
  blink: 0.06,
  betweenBlinks: 0.3,
  recoil: 0.22,
  landing: 0.12,
  hold: 0.075,
  holdCoolDown: 0.08,
} as const;

const RATES = {
  speed: rateFromPerSecond(10),
  lean: rateFromPerSecond(9),
  shear: rateFromPerSecond(18),
  flip: 11,
  growth: 8,
};
const FULL_GAIT_SPEED = 90;
const FLIP_THRESHOLD = 0.15;
export const STANDING_SPEED = 8;
const TIMERS = ['windup', 'lunge', 'recoil', 'flash', 'pop'] as const;

export class FighterMotion {
  /** The view's own time step: 0 while a hit is held. */
  dt = 0;
  /** Seconds that the drawn fighter lags behind the simulated one. */
  lag = 0;
  /** Progress of the death fade, 0 while alive. */
  death = 0;
  /** Smoothed ground speed, its share of a full gait, and the gait's phase. */
  speed = 0;
  moving = 0;
  phase = Math.random() * 6;
  hop = 0;
  windup = 0;
  /** Negative while drawing back, positive while striking. */
  thrust = 0;
  /** How hard the body winces, and 1 while it glows from a blow. */
  flash = 0;
  blink = 0;
  /** Scale of the pop-in. */
  pop = 0.001;
  /** Seconds since the pop-in. */
  shownFor = Number.POSITIVE_INFINITY;
  /** Scale of the whole fighter: it follows the radius, so that what is seen is what can be hit. */
  growth = 1;
  aiming = false;
  /** The sprite's horizontal scale, moving toward 1 (facing right) or -1. */
  flip = 1;
  shear = 0;
  lastShotAt = Number.NEGATIVE_INFINITY;
  victory = false;
  defeat = false;
  readonly squash = new Squash();
  /** Seconds left of each reaction. */
  readonly left = { windup: 0, lunge: 0, recoil: 0, flash: 0, pop: 0, landing: 0, hold: 0, holdCoolDown: 0 };

  private sinceBlink = Number.POSITIVE_INFINITY;
  private usualRadius: number | undefined;
  private deadFor: number | undefined;
  private airborne = false;
  private shotPending = false;
  private facing = 0;
  private lastAim: number | undefined;
  private aimedAt = Number.NEGATIVE_INFINITY;
  private recoil = 0;
  private lean = 0;

  /** `bob` is the species' factor on hops and breathing. */
  constructor(
    private readonly idx: number,
    private readonly bob = 1,
  ) {}

  /** `direction` is the side the blow pushes to, -1 to 1. */
  hit(direction: number): void {
    this.left.flash = MOTION_SECONDS.flash;
    if (this.sinceBlink >= MOTION_SECONDS.betweenBlinks) this.sinceBlink = 0;
    this.left.recoil = MOTION_SECONDS.recoil;
    this.recoil = direction === 0 ? Math.random() * 0.4 - 0.2 : 0.5 * clamp(direction, -1, 1);
  }

  hold(seconds: number): void {
    if (this.left.holdCoolDown > 0) return;
    this.left.hold = seconds;
    this.left.holdCoolDown = seconds + MOTION_SECONDS.holdCoolDown;
  }

  lunge(): void {
    this.shotPending = true;
    this.left.lunge ||= MOTION_SECONDS.lunge;
  }

  spawnPop(): void {
    this.shownFor = 0;
    this.left.pop = MOTION_SECONDS.pop;
  }

  step(fighter: DrawnFighter, t: number, frameDt: number): void {
    this.stepBlink(frameDt);
    this.stepHold(frameDt);
    this.stepDeath(fighter.alive);
    this.stepGrowth(fighter);
    this.stepGait(fighter, t);
    this.stepReactions();
    this.stepSquash(fighter, t);
    this.stepFacing(fighter, t);
    this.stepShear(fighter, t);
  }

  /** By the frame's time: a held hit must not stretch it. */
  private stepBlink(frameDt: number): void {
    this.blink = Number(this.sinceBlink < MOTION_SECONDS.blink);
    this.sinceBlink += frameDt;
  }

  private stepHold(frameDt: number): void {
    const { left } = this;
    const held = left.hold > 0;
    this.dt = held ? 0 : frameDt;
    left.hold = Math.max(0, left.hold - frameDt);
    left.holdCoolDown = Math.max(0, left.holdCoolDown - frameDt);
    this.lag = holdLag(this.lag, held && !reduceMotionOn() ? 0 : 1, frameDt);
  }

  private stepDeath(alive: boolean): void {
    if (alive && this.deadFor !== undefined) this.left.pop = MOTION_SECONDS.pop;
    this.deadFor = alive ? undefined : (this.deadFor ?? 0) + this.dt;
    this.death = Math.min(1, (this.deadFor ?? 0) / MOTION_SECONDS.death);
  }

  private stepGrowth(fighter: DrawnFighter): void {
    this.usualRadius ??= usualRadius(fighter);
    this.growth += (fighter.r / this.usualRadius - this.growth) * smoothK(RATES.growth, this.dt);
  }

  private stepGait(fighter: DrawnFighter, t: number): void {
    const { dt, left } = this;
    const frozen = fighter.frozenT > 0;
    this.speed += (Math.hypot(fighter.vx, fighter.vy) - this.speed) * smoothK(RATES.speed, dt);
    this.moving = frozen ? 0 : Math.min(1, this.speed / FULL_GAIT_SPEED);
    if (!frozen) this.phase += dt * (6 + this.speed / 16) * (this.moving > 0.05 ? 1 : 0.35);
    const cheer = this.victory && fighter.alive ? Math.abs(Math.sin(7.5 * t)) * 0.16 : 0;
    this.hop = fighter.r * (Math.abs(Math.sin(this.phase)) * this.moving * 0.22 * this.bob + cheer);
    const airborne = this.hop > 0.5;
    if (this.airborne && !airborne) left.landing = MOTION_SECONDS.landing;
    this.airborne = airborne;
    left.landing = Math.max(0, left.landing - dt);
  }

  private stepReactions(): void {
    const { left } = this;
    for (const timer of TIMERS) left[timer] = Math.max(0, left[timer] - this.dt);
    this.shownFor += this.dt;
    const wound = Math.min(1, (1 - left.windup / MOTION_SECONDS.windup) * 2.2);
    this.windup = left.windup > 0 ? Math.sin((wound * Math.PI) / 2) : 0;
    this.thrust = thrustAt(1 - left.lunge / MOTION_SECONDS.lunge);
    this.flash = Math.min(1, left.flash / MOTION_SECONDS.flashFade);
    const popping = left.pop / MOTION_SECONDS.pop;
    if (Number.isFinite(this.shownFor)) this.pop = 1 + 0.12 * Math.sin(Math.PI * popping) - 0.5 * popping;
  }

  private stepSquash(fighter: DrawnFighter, t: number): void {
    const { squash, windup, thrust } = this;
    const breath = fighter.frozenT > 0 ? 0 : 0.014 * this.bob * Math.sin(2.3 * t + 1.7 * this.idx);
    const stride = 0.03 * this.moving * this.bob * Math.sin(2 * this.phase);
    squash.begin(1 + breath + stride - 0.9 * this.left.landing);
    squash.followMovement(fighter, t, this.dt);
    squash.by(0.1 * windup, -0.16 * windup);
    if (thrust < 0) squash.by(-0.12 * thrust, 0.2 * thrust);
    else squash.by(0.1 * thrust, -0.07 * thrust);
    squash.limit();
  }

  private stepFacing({ aim, vx, vy }: DrawnFighter, t: number): void {
    if (Math.abs(wrapAngle(aim - (this.lastAim ?? aim))) > 0.03) this.aimedAt = t;
    this.lastAim = aim;
    if (this.shotPending) this.lastShotAt = t;
    this.shotPending = false;
    this.aiming = t - Math.max(this.aimedAt, this.lastShotAt) < MOTION_SECONDS.aiming;
    if (this.facing === 0) {
      this.facing = Math.cos(aim) >= 0 ? 1 : -1;
      this.flip = this.facing;
    }
    const speed = Math.hypot(vx, vy);
    const travel = speed > STANDING_SPEED ? vx / speed : 0;
    const wanted = this.aiming ? Math.cos(aim) : travel;
    if (t - this.lastShotAt >= MOTION_SECONDS.flipAfterShot && wanted * this.facing < -FLIP_THRESHOLD)
      this.facing *= -1;
    this.flip = clamp(this.flip + this.facing * RATES.flip * this.dt, -1, 1);
  }

  private stepShear({ vx }: DrawnFighter, t: number): void {
    this.lean += (clamp((vx / 260) * 0.28, -0.22, 0.22) - this.lean) * smoothK(RATES.lean, this.dt);
    const recoil = 0.45 * Math.sin((Math.PI * this.left.recoil) / MOTION_SECONDS.recoil) * this.recoil;
    const sway = 0.012 * Math.sin(1.7 * t + 2.1 * this.idx) + 0.03 * this.moving * Math.sin(this.phase);
    const target = this.lean + recoil + sway + 0.18 * this.thrust * this.facing;
    this.shear += (target - this.shear) * smoothK(RATES.shear, this.dt);
  }
}

/** A lunge draws back for its first third, then strikes. */
function thrustAt(progress: number): number {
  if (progress >= 1) return 0;
  return progress < 0.35
    ? -0.45 * Math.sin((Math.PI * progress) / 0.35)
    : Math.sin((Math.PI * (progress - 0.35)) / 0.65);
}
