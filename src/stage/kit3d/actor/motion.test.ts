/*
 * Checks how poses turn into clip choices and weights, and how facing, stride speed and water
 * contact are worked out, all from hand-written numbers instead of a loaded model. The blend tests
 * run a script of poses through one animation state in steps of 0.01 seconds, then look at the
 * last blend and at the clips started on the way. The tests at the end call their functions
 * directly; the one for facing keeps one state through all its calls, so their order matters.
 */
import { describe, expect, it } from 'vitest';
import { type AnimRig, blendAnimation, newAnimState } from './blend';
import { resolveClips } from './clips';
import { facingTarget, newFacingState, turnFacing } from './facing';
import { inWater } from './in-water';
import { type ActorPose, restingPose } from './pose';
import { clipStride } from './strides';

const DURATIONS = { idle: 2, walk: 1, run: 0.5, attack: 0.6, hit: 0.4, hitHeavy: 0.6, special: 1, die: 1 };

/** Plays stretches of [seconds, pose] and gives the last blend with all clips that were started. */
function play(script: [number, Partial<ActorPose>][], rig: Partial<AnimRig> = {}) {
  // One state lives through the whole script, so a later stretch sees what earlier ones left
  // behind.
  const state = newAnimState();
  // A field given in `rig` replaces the default as a whole, so a test that adds one duration must
  // spread DURATIONS itself.
  const fullRig = { durations: DURATIONS, gait: 1, strides: {}, natural: true, motionFeel: true, ...rig };
  const started: string[] = [];
  for (const [seconds, pose] of script) {
    // Each step starts from a fresh resting pose: a share that a stretch leaves out is back at 0,
    // and `[pause, {}]` is plain rest.
    for (let step = 0; step < seconds * 100; step++)
      started.push(...blendAnimation(state, fullRig, { ...restingPose(), dt: 0.01, ...pose }).restart);
  }
  return { ...state.blend, started };
}

describe('the clip blend', () => {
  it('matches freely named clips to states', () => {
    expect(resolveClips(['Idle2', 'Idle', 'Walk_Cycle', 'Hit_Heavy', 'Hit'])).toEqual({
      idle: 'Idle',
      idle2: 'Idle2',
      walk: 'Walk_Cycle',
      hit: 'Hit',
      hitHeavy: 'Hit_Heavy',
    });
    expect(resolveClips(['Idle_2', 'Run'])).toEqual({ idle: 'Run', walk: 'Run', run: 'Run' });
  });

  // The columns are the first pose, the seconds of rest, the second pose and the clips expected to
  // start. Rows come in pairs around a time limit: a second hit after 0.9 seconds gets the heavy
  // clip, after 1.3 seconds the plain one again.
  it.each<[string, Partial<ActorPose>, number, Partial<ActorPose>, string[]]>([
    ['a lunge soon after a wind-up', { windup: 1 }, 0.5, { lunge: 1 }, ['special']],
    ['a late lunge', { windup: 1 }, 0.9, { lunge: 1 }, ['attack']],
    ['a second hit soon after', { hit: 1 }, 0.9, { hit: 1 }, ['hit', 'hitHeavy']],
    ['a late second hit', { hit: 1 }, 1.3, { hit: 1 }, ['hit', 'hit']],
    ['a hit during an attack', { lunge: 1 }, 0.1, { hit: 1 }, ['attack']],
  ])('answers %s', (_, first, pause, second, started) => {
    expect(
      play([
        [0.1, first],
        [pause, {}],
        [0.1, second],
      ]).started,
    ).toEqual(started);
  });

  it('blends gaits by speed, matches the stride backwards too, and gives death all the weight', () => {
    expect(play([[2, { speed: 26 }]]).weights.walk).toBeCloseTo(0.5);
    expect(play([[2, { speed: 170 }]]).weights.run).toBeCloseTo(0.5);
    // The stride of 40 grows with the drawn scale to 40 * 1.5 = 60, and -90 / 60 = -1.5 plays the
    // walk backwards.
    expect(play([[1, { speed: 90, fwd: -90, fit: 1.5 }]], { strides: { walk: 40 } }).walkScale).toBeCloseTo(
      -1.5,
    );
    const dying = play([
      [0.2, { speed: 100, lunge: 1 }],
      [0.1, { dead: 0.2 }],
    ]).weights;
    expect(Object.entries(dying).filter(([, weight]) => weight > 0)).toEqual([['die', 1]]);
  });

  it('enters at full weight when it comes into view, and not when its model is late', () => {
    const rig = { durations: { ...DURATIONS, spawn: 0.9 } };
    const unseen = { shownFor: Number.POSITIVE_INFINITY };
    const entering = play(
      [
        [0.2, unseen],
        [0.02, { shownFor: 0 }],
      ],
      rig,
    );
    expect([entering.started, entering.weights.spawn]).toEqual([['spawn'], 1]);
    expect(play([[0.2, { shownFor: 0.7 }]], rig).started).toEqual([]);
  });

  it('stands in for missing wind-up and dash clips', () => {
    expect(play([[0.1, { windup: 1 }]]).holdAttackAt).toBeCloseTo(0.18);
    expect(play([[2, { dash: 1, speed: 75 }]])).toMatchObject({
      runScale: 1.5,
      pitch: 0.22,
      weights: { run: expect.closeTo(1) },
    });
  });
});

it('reads the stride from planted feet', () => {
  const samples = [...Array(32).keys()];
  const foot = (name: string, lift: number) => ({
    name,
    xs: samples.map((i) => (i < 16 ? -2 * i : 2 * i - 64)),
    ys: samples.map((i) => (i < 16 ? 0 : lift)),
  });
  // Samples 0 to 15 are planted and slide back by 2 each; 32 samples in one second make 2 * 32 =
  // 64.
  expect(clipStride([foot('foot_L', 10)], 1, 80)).toBe(64);
  // Without a foot name the reach of the low stretch counts: 30 units in half a second give 60.
  expect(clipStride([foot('tentacle', 10)], 1, 80)).toBe(60);
  // A lift of 1 is below the least, 0.02 * 80 = 1.6.
  expect(clipStride([foot('foot_L', 1)], 1, 80)).toBeUndefined();
});

it('backpedals with hysteresis, and turns no faster than its limit', () => {
  const state = newFacingState(0);
  // The aim of 2 is answered with 0.3 at first but with 2 after 2.4, because the state remembers
  // the choice.
  expect([2, 2.4, 2, 1.9].map((aim) => facingTarget(state, 200, 0, aim, 'aiming', 1))).toEqual([
    0.3, 2.4, 2, 0.3,
  ]);
  expect(facingTarget(state, Number.NaN, 0, Number.NaN, 'shooting', 1)).toBeUndefined();
  expect(-turnFacing(state, 3, 0.1, true)).toBeLessThanOrEqual(2.1);
  expect(turnFacing(state, 3, 1, true)).toBeCloseTo(-3);
});

it('finds water in ellipses, outlines and living pools', () => {
  const poly = [
    { x: 100, y: 0 },
    { x: 120, y: 0 },
    { x: 110, y: 20 },
  ];
  const water = [
    { x: 0, y: 0, rx: 10, ry: 5 },
    { x: 110, y: 5, rx: 50, ry: 50, poly },
  ];
  const world = { arena: { water }, rules: { livingArena: { pd: [{ x: 300, y: 5, r: 8 }] } } };
  // At x = 0 and x = 308 the point lies exactly on an edge, which counts as water. At 140 it is
  // inside the ellipse but outside the outline, and the outline decides.
  expect([0, 1, 110, 140, 308].map((x) => inWater(world, x, 5))).toEqual([true, false, true, false, true]);
});
