// A fighter as a 3D creature: turns, scales and poses its actor, and takes over from the sprite when it is ready.

import { Vector3 } from 'three';
import { funFlags } from '../../../game/core/flags';
import type { CreatureActor } from '../../kit3d/actor/creature-actor';
import {
  FACING,
  facingTarget,
  forwardSpeed,
  kickSway,
  newFacingState,
  newSwayState,
  stepSway,
  turnFacing,
} from '../../kit3d/actor/facing';
import { restingPose } from '../../kit3d/actor/pose';
import { materialsIn } from '../../kit3d/models/resources';
import { FLY_LIFT } from '../../kit3d/models/tuning';
import { CONTROL_FEEL } from '../../kit3d/page/control-feel';
import { rateFromPerSecond, smoothK, thinnedStep, wrapAngle } from '../../kit3d/rates';
import { contactFxOn, motionFeelOn, reduceMotionOn } from '../../kit3d/switches';
import { Contour } from './contour';
import { coolShade } from './cool-shade';
import { LeaningGroup } from './lean';
import { type FighterMotion, MOTION_SECONDS, STANDING_SPEED } from './motion';
import { ThreeQuarterView } from './three-quarter';
import type { DrawnFighter, FighterSide } from './types';

/**
 * Holds one creature's actor in a leaning group and carries the fighter's motion over to it, frame
 * by frame. An update settles the facing first, then the yaw that is drawn, then scale, lift and
 * tilt, and last the actor's pose. Height, radius and reach are answered from the scale and yaw of
 * the latest update. The sprite's fade is counted apart from this, and what remains of it makes
 * the model a little smaller. Shading and contour wait until the actor is ready, and are applied
 * again whenever the hat is set.
 */
const SWAP_SECONDS = 0.18;
/** Models out of sight are animated every third frame. */
const FAR_EVERY = 3;
/** From so high above, a level head would show its crown only. */
const HEAD_LIFT = 0.35;
/** As a share of the creature's height. */
const NOSE_HEIGHT = 0.85;
const UP = new Vector3(0, 1, 0);
const PLAIN_TURN_RATE = rateFromPerSecond(18);

export class ModelBody {
  /** Lifted while flying, tilted by hits. */
  readonly group = new LeaningGroup();
  /** 1 until the model is ready, then falling to 0. */
  spritePresence = 1;
  readonly contour: Contour;

  private readonly pose = restingPose();
  private readonly facing;
  /**
   * With contact effects off there is no sway state, and its absence alone turns off flinching,
   * tilting and the footfall callback. The switch is read once, when the body is built.
   */
  private readonly sway = contactFxOn() ? newSwayState() : undefined;
  private readonly motionFeel = motionFeelOn();
  private readonly plainTurnRate: number;
  private readonly farTime = { dt: 0, n: 0 };
  private heading: number;
  private readonly shown: ThreeQuarterView;
  private scale: number;

  constructor(
    readonly actor: CreatureActor,
    private readonly usualScale: number,
    private readonly side: FighterSide,
    { sp, aim }: DrawnFighter,
    onFootfall: (x: number, z: number) => void,
  ) {
    this.heading = aim;
    this.shown = new ThreeQuarterView(sp);
    this.scale = usualScale;
    this.facing = newFacingState(aim);
    this.plainTurnRate = side === 'me' && funFlags.on('crispCtl3d') ? CONTROL_FEEL.heroTurn : PLAIN_TURN_RATE;
    // `add` returns the group, so the whole group is hidden until an update finds the actor ready.
    this.group.add(actor.root).visible = false;
    if (this.sway) actor.setFootfall(onFootfall);
    this.contour = new Contour(side === 'me');
    void actor.settled.then(() => this.inkIn());
  }

  /** Where it truly looks, over the ground. */
  get facingAngle(): number {
    // Yaw runs against the angles over the ground, where z grows with the sine: to look along π/2,
    // toward positive z, the yaw must be -π/2.
    return -this.facing.yaw;
  }

  private get drawnYaw(): number {
    return this.facing.yaw + this.shown.body;
  }

  /** As drawn. */
  get height(): number {
    return this.actor.height * this.scale;
  }

  get radius(): number {
    return this.actor.radius * this.scale;
  }

  /** Writes where nose and tail reach from the fighter's place, were it upright. A creature without a tail has its nose twice. */
  reach(nose: Vector3, tail: Vector3): void {
    const { drawnYaw, scale, actor } = this;
    nose.set(this.radius, NOSE_HEIGHT * this.height, 0).applyAxisAngle(UP, drawnYaw);
    tail.copy(nose);
    if (!actor.tail) return;
    // The tail's measures are in the actor's own size and still need the scale; radius and height
    // already contain it.
    tail.set(-actor.tail.behind, actor.tail.height, 0).multiplyScalar(scale).applyAxisAngle(UP, drawnYaw);
  }

  setHat(id: string | null | undefined, species: string): void {
    this.actor.setHat(id, species);
    // The earlier inking knew only what hung under the root at that time. Before the actor is
    // ready this does nothing, and the inking after `settled` makes up for it.
    this.inkIn();
  }

  flinch(dx: number, dy: number, strength: number): void {
    if (this.sway && !reduceMotionOn()) kickSway(this.sway, dx, dy, strength);
  }

  /** Takes the sprite's place: at once where none was seen, which also spares the graphics card its picture. */
  replaceSprite(frameDt: number, wasSeen: boolean): void {
    if (!this.actor.ready() || this.spritePresence === 0) return;
    const fades = wasSeen && !reduceMotionOn();
    // At 60 frames a second each frame takes off about 0.09, so the fade is over after eleven.
    this.spritePresence = fades ? Math.max(0, this.spritePresence - frameDt / SWAP_SECONDS) : 0;
  }

  update(fighter: DrawnFighter, motion: FighterMotion, t: number, far: boolean): void {
    const { actor, group, sway } = this;
    if (this.motionFeel) this.turnWithWeight(fighter, motion, t);
    else this.turnPlainly(fighter, motion);
    // Must follow the turning, whose new facing it reads, and precede `drawnYaw`, which adds the
    // body's share of the view to that facing.
    this.shown.step(this.facingAngle, isShooting(motion, t), motion.dt);
    actor.root.rotation.y = this.drawnYaw;
    this.scale = this.usualScale * motion.growth;
    // While the sprite fades the model grows from 0.9 of its size at presence 1, through 0.975 at
    // 0.5, to all of it at 0. `scale` leaves this out, so height, radius and reach do not change
    // with the fade.
    group.scale.setScalar(this.scale * (1 - 0.1 * this.spritePresence ** 2));
    group.position.y = fighter.flyT > 0 ? fighter.r * FLY_LIFT : 0;
    if (sway) {
      stepSway(sway, motion.dt);
      // The tilt is on the group and the yaw on the root inside it, so a blow tips the creature
      // toward the same side of the ground whichever way it faces.
      group.rotation.set(sway.az, 0, -sway.ax);
    }
    group.visible = actor.ready() && motion.death < 1;
    // A negative step means no animation in this frame, as for a hidden model. A step of 0, as
    // while a hit is held, still passes the pose on.
    const dt = group.visible ? thinnedStep(this.farTime, motion.dt, far, FAR_EVERY) : -1;
    if (dt >= 0) this.animate(fighter, motion, t, dt);
  }

  dispose(): void {
    this.group.removeFromParent();
    this.actor.dispose();
  }

  private inkIn(): void {
    if (!this.actor.ready()) return;
    for (const material of materialsIn(this.actor.root)) coolShade(material);
    this.contour.surround(this.actor.root);
  }

  private turnWithWeight({ vx, vy, aim }: DrawnFighter, motion: FighterMotion, t: number): void {
    const stance = isShooting(motion, t) ? 'shooting' : motion.aiming ? 'aiming' : 'free';
    this.heading = facingTarget(this.facing, vx, vy, aim, stance, motion.dt) ?? this.heading;
    turnFacing(this.facing, this.heading, motion.dt, this.side === 'me');
  }

  /**
   * The aim wins while aiming or lunging, and otherwise the direction of travel. At a speed of 8
   * or less the last heading stays, so one who stops does not turn round.
   */
  private turnPlainly({ vx, vy, aim }: DrawnFighter, motion: FighterMotion): void {
    if (motion.aiming || motion.left.lunge > 0) this.heading = aim;
    else if (Math.hypot(vx, vy) > STANDING_SPEED) this.heading = Math.atan2(vy, vx);
    this.facing.yaw += wrapAngle(-this.heading - this.facing.yaw) * smoothK(this.plainTurnRate, motion.dt);
  }

  private animate(fighter: DrawnFighter, motion: FighterMotion, t: number, dt: number): void {
    const { pose, facing } = this;
    pose.t = t;
    pose.shownFor = motion.shownFor;
    pose.dt = dt;
    pose.speed = motion.speed;
    pose.mv = motion.moving;
    pose.phase = motion.phase;
    // Rises from 0 with 0.2 seconds left to 1 at 0.1, and falls back to 0 at the end.
    pose.lunge = Math.sin((Math.PI * motion.left.lunge) / MOTION_SECONDS.lunge);
    // The names cross over here: the pose's `flash` is the short glow, and its `hit` the longer
    // wince that the motion calls `flash`.
    pose.flash = motion.blink;
    pose.hit = motion.flash;
    pose.dead = motion.death;
    pose.dash = Number(fighter.dashT > 0);
    pose.victory = Number(motion.victory && fighter.alive);
    pose.defeat = Number(motion.defeat && fighter.alive);
    pose.windup = motion.windup;
    pose.headLift = HEAD_LIFT;
    pose.headTurn = this.shown.head;
    pose.dizzy = Number(fighter.dizzyT > 0 && fighter.alive);
    // The pose object is reused, so without motion feel these two fields keep their resting
    // values.
    if (this.motionFeel) {
      pose.fwd = forwardSpeed(facing.vx, facing.vy, facing.yaw);
      pose.fit = this.scale;
    }
    this.actor.update(pose);
  }
}

/**
 * Before the first shot `lastShotAt` is minus infinity, which makes the time since then infinite
 * and the answer false.
 */
function isShooting(motion: FighterMotion, t: number): boolean {
  return motion.left.lunge > 0 || t - motion.lastShotAt < FACING.shotFace;
}
