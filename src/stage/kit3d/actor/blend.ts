// Turns a pose into the weight of each animation clip. Pure numbers; a step allocates nothing.
import { clamp, clamp01, smoothstep } from '../../../game/core/numbers';
import { rateFromPerSecond, smoothK } from '../rates';
import type { AnimStateName, ByState } from './clips';
import type { ActorPose } from './pose';
import type { Strides } from './strides';

/** What never changes about an actor. */
export interface AnimRig {
  /** The length of each state's clip; a state without a clip is absent. */
  readonly durations: ByState<number>;
  readonly gait: number;
  readonly strides: Strides;
  /**
   * Chooses eased transitions; without it, walking starts at a threshold and one-shots fade
   * linearly.
   */
  readonly natural: boolean;
  /**
   * Lets stride length and signed forward speed drive the run blend and the clip's pace, including
   * playing it backwards.
   */
  readonly motionFeel: boolean;
}

type AnimState = ReturnType<typeof newAnimState>;

export interface AnimBlend {
  readonly weights: Record<AnimStateName, number>;
  /** States to start from their beginning in this step. */
  readonly restart: AnimStateName[];
  /** A wind-up without a clip of its own holds the attack clip at this time. */
  holdAttackAt: number | undefined;
  walkScale: number;
  runScale: number;
  pitch: number;
  stretch: number;
}

type TimedState = keyof AnimState['left'];

const SPEEDS = {
  idleBelow: 18,
  walkFrom: 34,
  runFrom: 150,
  runFully: 190,
  runFromStrides: 1.7,
  runFullyStrides: 2.4,
  clipPace: 75,
};
const SECONDS = {
  fade: 0.08,
  fadeIn: 0.06,
  specialAfterWindup: 0.8,
  heavyAfterHit: 1.2,
  secondIdle: 8,
  spawnUntil: 0.6,
  attack: 0.6,
};
const LOOP_RATE = rateFromPerSecond(10);
/**
 * The share of the attack clip reached at full wind-up: for a clip of 0.6 seconds, the pose is
 * held at 0.18.
 */
const WINDUP_HOLD = 0.3;
const BARE_DASH = { pitch: 0.22, stretch: 0.08, pace: 1.5 };

/**
 * Idle starts at full weight so that the first step already has a pose. The two `since` timers
 * start far above their limits, or a first lunge could pass for a released wind-up and a first hit
 * for a second one.
 */
export function newAnimState() {
  const loops = { idle: 1, walk: 0, run: 0, happy: 0, sad: 0, dash: 0, stun: 0 };
  const left = { attack: 0, special: 0, hit: 0, hitHeavy: 0, spawn: 0, idle2: 0 };
  const weights = { ...loops, ...left, die: 0, windup: 0 };
  const blend: AnimBlend = {
    weights,
    restart: [],
    holdAttackAt: undefined,
    walkScale: 1,
    runScale: 1,
    pitch: 0,
    stretch: 0,
  };
  return {
    /** Smoothed weights of the looping states. */
    loops,
    /** Seconds left of each one-shot. */
    left,
    was: { lunging: false, hit: false, winding: false, dying: false },
    spawned: false,
    sinceWindup: 99,
    sinceHit: 99,
    idleFor: 0,
    blend,
  };
}

/** The answer is the state's own record, reused from step to step. */
export function blendAnimation(state: AnimState, rig: AnimRig, pose: ActorPose): AnimBlend {
  const { blend } = state;
  // Emptied in place to reuse the array, so the caller must have acted on the restarts before the
  // next step.
  blend.restart.length = 0;
  // Without a death clip the actor is not treated as dying here, and its other animations go on.
  const dying = pose.dead > 0 && has(rig, 'die');
  const bareDash = pose.dash > 0 && !dying && !has(rig, 'dash');
  const windup = dying ? 0 : clamp01(pose.windup);
  // `stepLoops` must stay first in this chain: behind a false condition it would be skipped, and
  // the loops would freeze during a lunge or hit.
  const resting = stepLoops(state, rig, pose, dying, bareDash) && pose.lunge <= 0 && pose.hit <= 0.5;
  stepSecondIdle(state, rig, pose.dt, resting);
  stepAttack(state, rig, pose, windup, dying);
  stepHit(state, rig, pose, dying);
  stepEntranceAndDeath(state, rig, pose, dying);
  // Weighing comes after the steps because it reads the timers and flags they have just set. Death
  // reaches full weight once `pose.dead` is a sixth.
  weigh(state, rig, windup, dying ? clamp01(pose.dead * 6) : 0, resting);
  blend.walkScale = timeScale(rig, pose, rig.strides.walk, bareDash);
  blend.runScale = timeScale(rig, pose, rig.strides.run ?? rig.strides.walk, bareDash);
  const holding = windup > 0 && !has(rig, 'windup') && state.left.attack <= 0;
  // The clip time follows the wind-up, so the creature draws back gradually; at half wind-up a
  // clip of 0.6 seconds is held at 0.09.
  blend.holdAttackAt = holding ? WINDUP_HOLD * (rig.durations.attack ?? SECONDS.attack) * windup : undefined;
  blend.pitch = bareDash ? BARE_DASH.pitch : 0;
  blend.stretch = bareDash ? BARE_DASH.stretch : 0;
  return blend;
}

/** Answers whether the creature stands about with nothing to show. */
function stepLoops(
  { loops }: AnimState,
  rig: AnimRig,
  pose: ActorPose,
  dying: boolean,
  bareDash: boolean,
): boolean {
  const happy = pose.victory > 0 && has(rig, 'happy');
  const sad = !happy && pose.defeat > 0 && has(rig, 'sad');
  const stunned = pose.dizzy > 0 && has(rig, 'stun') && !dying;
  // The eased version ramps between 18 and 34, giving 0.5 at speed 26; the other jumps from 0 to 1
  // at 18.
  const moving = rig.natural
    ? smoothstep(SPEEDS.idleBelow, SPEEDS.walkFrom, pose.speed)
    : Number(pose.speed >= SPEEDS.idleBelow);
  const wantedRun = bareDash ? 1 : runShare(rig, pose);
  // A rig without a run clip keeps the whole moving weight on the walk.
  const run = has(rig, 'run') ? wantedRun : 0;
  // The share of the remaining distance each loop covers in this step, computed from `dt`.
  const k = smoothK(LOOP_RATE, pose.dt);
  loops.idle += (1 - moving - loops.idle) * k;
  // Walk and run divide the movement between them. At speed 170 without stride data the run's
  // target is (170 - 150) / 40 = 0.5, and so is the walk's.
  loops.walk += (moving * (1 - run) - loops.walk) * k;
  loops.run += (run - loops.run) * k;
  loops.happy += (Number(happy) - loops.happy) * k;
  loops.sad += (Number(sad) - loops.sad) * k;
  loops.dash += (Number(pose.dash > 0 && !dying && !bareDash) - loops.dash) * k;
  loops.stun += (Number(stunned) - loops.stun) * k;
  return moving < 0.5 && !happy && !sad && !stunned && !dying;
}

function stepSecondIdle(state: AnimState, rig: AnimRig, dt: number, resting: boolean): void {
  // Any interruption starts the wait for the second idle from zero.
  state.idleFor = resting ? state.idleFor + dt : 0;
  if (state.left.idle2 <= 0 && state.idleFor > SECONDS.secondIdle && start(state, rig, 'idle2'))
    state.idleFor = 0;
  countDown(state, 'idle2', dt);
}

function stepAttack(state: AnimState, rig: AnimRig, pose: ActorPose, windup: number, dying: boolean): void {
  const { was } = state;
  const winding = windup > 0 && has(rig, 'windup');
  if (winding && !was.winding) state.blend.restart.push('windup');
  was.winding = winding;
  // Stays at 0 while winding up, so a value above 0 later means that the wind-up has ended.
  state.sinceWindup = windup > 0 ? 0 : state.sinceWindup + pose.dt;
  // Only the start of a lunge counts. One that begins during a running attack is dropped, because
  // `was.lunging` is updated below in either case.
  if (pose.lunge > 0 && !was.lunging && !dying && !isAttacking(state)) {
    // A lunge within 0.8 seconds after a wind-up is its release and plays the special clip, if
    // there is one; otherwise it is a plain attack.
    const released = state.sinceWindup > 0 && state.sinceWindup < SECONDS.specialAfterWindup;
    start(state, rig, released && has(rig, 'special') ? 'special' : 'attack');
  }
  was.lunging = pose.lunge > 0;
  countDown(state, 'attack', pose.dt);
  countDown(state, 'special', pose.dt);
}

function stepHit(state: AnimState, rig: AnimRig, pose: ActorPose, dying: boolean): void {
  const { was, left } = state;
  state.sinceHit += pose.dt;
  if (pose.hit > 0.5 && !was.hit && !dying && left.hit <= 0 && left.hitHeavy <= 0 && !isAttacking(state)) {
    // Measured from the last hit that was accepted: a second one 1 second later is heavy, one
    // after 1.5 seconds is ordinary again. Hits ignored during an attack or another hit leave the
    // timer alone.
    start(state, rig, state.sinceHit < SECONDS.heavyAfterHit && has(rig, 'hitHeavy') ? 'hitHeavy' : 'hit');
    state.sinceHit = 0;
  }
  was.hit = pose.hit > 0.5;
  countDown(state, 'hit', pose.dt);
  countDown(state, 'hitHeavy', pose.dt);
}

function stepEntranceAndDeath(state: AnimState, rig: AnimRig, pose: ActorPose, dying: boolean): void {
  // The entrance is only for actors that have just appeared; one first stepped later than 0.6
  // seconds gets none. `spawned` stops it from playing twice within that time.
  if (!state.spawned && (pose.shownFor ?? pose.t) < SECONDS.spawnUntil)
    state.spawned = start(state, rig, 'spawn');
  countDown(state, 'spawn', pose.dt);
  if (dying && !state.was.dying) state.blend.restart.push('die');
  state.was.dying = dying;
}

/** One-shots take the weight they need; the loops share the rest. */
function weigh(state: AnimState, rig: AnimRig, windupAmount: number, die: number, resting: boolean): void {
  const { loops, was } = state;
  const { weights } = state.blend;
  // An attack silences wind-up and hits, so they do not pull at the pose while it plays.
  const free = Number(!isAttacking(state));
  // `was.winding` is set only for rigs with a wind-up clip. The others show the wind-up as the
  // held attack clip, with this weight.
  const heldAttack = was.winding ? 0 : windupAmount;
  const attack = state.left.attack > 0 ? envelope(state, rig, 'attack') : heldAttack;
  const special = envelope(state, rig, 'special');
  const windup = was.winding ? windupAmount * free : 0;
  const hit = envelope(state, rig, 'hit') * free;
  const hitHeavy = envelope(state, rig, 'hitHeavy') * free;
  const spawn = was.dying ? 0 : envelope(state, rig, 'spawn');
  const idle2 = resting ? envelope(state, rig, 'idle2') : 0;
  // The strongest one-shot sets what is left, not their sum, so overlapping ones cannot push it
  // below zero. An attack at 0.7 leaves 0.3 for the loops.
  const rest = 1 - Math.max(attack, special, windup, hit, hitHeavy, spawn, idle2, die);
  const living = 1 - die;
  weights.idle = loops.idle * rest * (1 - idle2);
  weights.walk = loops.walk * rest;
  weights.run = loops.run * rest;
  weights.happy = loops.happy * rest;
  weights.sad = loops.sad * rest;
  weights.dash = loops.dash * rest;
  weights.stun = loops.stun * rest * (1 - windup);
  weights.attack = attack * living;
  weights.special = special * living;
  weights.windup = windup * living;
  weights.hit = hit * living;
  weights.hitHeavy = hitHeavy * living;
  weights.spawn = spawn * living;
  // Needs no scaling by `living`: a dying creature is not resting, so this is already 0.
  weights.idle2 = idle2;
  weights.die = die;
}

function envelope(state: AnimState, rig: AnimRig, name: TimedState): number {
  const left = state.left[name];
  const duration = rig.durations[name] ?? 0;
  if (left <= 0) return 0;
  // An entrance grows from nothing: fading it in would show the full-grown creature first.
  const since = name === 'spawn' ? duration : duration - left;
  // Linear over 0.08 seconds at both ends: with 0.04 seconds left the weight is 0.5.
  if (!rig.natural) return clamp01(Math.min(left, since) / SECONDS.fade);
  // The fade-out takes a quarter of the clip, held between 0.1 and 0.3 seconds: 0.15 for a clip of
  // 0.6 seconds.
  return smoothstep(0, SECONDS.fadeIn, since) * smoothstep(0, clamp(duration / 4, 0.1, 0.3), left);
}

/**
 * With stride data the share depends on pace rather than raw speed, so small and large creatures
 * break into a run at comparable moments. A pace of 1.7 gives 0, 2.05 gives 0.5 and 2.4 gives 1.
 */
function runShare(rig: AnimRig, pose: ActorPose): number {
  const stride = rig.strides.walk;
  if (!rig.motionFeel || !stride)
    return clamp01((pose.speed - SPEEDS.runFrom) / (SPEEDS.runFully - SPEEDS.runFrom));
  return clamp01(
    (stridePace(pose, stride) - SPEEDS.runFromStrides) / (SPEEDS.runFullyStrides - SPEEDS.runFromStrides),
  );
}

function timeScale(rig: AnimRig, pose: ActorPose, stride: number | undefined, bareDash: boolean): number {
  const direction = rig.motionFeel && (pose.fwd ?? 0) < 0 ? -1 : 1;
  // Without a known stride the pace is estimated from speed: 150 / 75 plays the clip at double
  // speed, times `gait`. The limits keep it from crawling or racing.
  if (!stride)
    return (
      direction * rig.gait * clamp(pose.speed / SPEEDS.clipPace, 0.9, 2.6) * (bareDash ? BARE_DASH.pace : 1)
    );
  return rig.motionFeel
    ? direction * clamp(stridePace(pose, stride), 0.5, 3.6)
    : clamp(pose.speed / stride, 0.6, 3);
}

/** The time scale at which planted feet stand still. */
function stridePace(pose: ActorPose, stride: number): number {
  // `fit` lengthens the stride: at speed 60 and stride 30 the scale is 2, and with a fit of 2 it
  // is 1. The sign is dropped here because `timeScale` adds the direction.
  return Math.abs(pose.fwd ?? pose.speed) / (stride * (pose.fit ?? 1));
}

/**
 * Changes nothing and answers false when the rig lacks the clip, so callers can tell whether it
 * really began.
 */
function start(state: AnimState, rig: AnimRig, name: TimedState): boolean {
  const duration = rig.durations[name];
  if (duration === undefined) return false;
  state.left[name] = duration;
  state.blend.restart.push(name);
  return true;
}

function countDown({ left }: AnimState, name: TimedState, dt: number): void {
  // Stops at exactly 0, which the rest of the code reads as not playing.
  left[name] = Math.max(0, left[name] - dt);
}

function isAttacking({ left }: AnimState): boolean {
  return left.attack > 0 || left.special > 0;
}

function has(rig: AnimRig, name: AnimStateName): boolean {
  return rig.durations[name] !== undefined;
}
