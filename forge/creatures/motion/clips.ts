// The eighteen clips that every creature plays, as curves over the clip's phase.
import { lerp, smoothstep, TAU } from '../../../src/game/core/numbers';
import type { Clip, Curve } from './moment';

/**
 * Not the same as leaving the channel out, which gives its value at rest. The value is there from
 * phase 0 without easing in: `sad` has its tail at -26 from the first moment.
 */
const hold =
  (value: number): Curve =>
  () =>
    value;
/**
 * Swings between `around - size` and `around + size`. `cycles` must be whole in a looping clip, or
 * the end will not meet the start. `shift` is a share of one cycle, not of the clip: in `idle` the
 * 0.5 sets `squash` against `up`, so at phase 0.25 the trunk is highest (0.008 - 0.006 = 0.002)
 * while squash is at -0.01, its tallest.
 */
const sway =
  (size: number, cycles = 1, shift = 0, around = 0): Curve =>
  (phase) =>
    around + size * Math.sin((phase * cycles + shift) * TAU);

/** Eased keys: percent of the clip -> value. */
function keys(table: Readonly<Record<number, number>>): Curve {
  // The search below needs ascending stops. Whole-number keys come out of an object in that order
  // however they were written, but a key such as 12.5 would come after all of them, so keep
  // percents whole. A table needs at least one key.
  const stops = Object.entries(table).map(([percent, value]) => ({ phase: Number(percent) / 100, value }));
  return (phase) => {
    const next = stops.findIndex((stop) => stop.phase >= phase);
    // Outside its keys a curve keeps the nearest value. `next` is 0 up to the first key and -1
    // past the last, so the jaw in `attack` stays shut until 5 percent and again from 60, and
    // `windup` stays crouched at -0.05 from 60 percent to its end.
    if (next <= 0) return stops[next === 0 ? 0 : stops.length - 1].value;
    const [from, to] = [stops[next - 1], stops[next]];
    // Easing starts and stops gently at every key, so two neighbours with equal values make a
    // pause. Between 20: -9 and 40: 11 in the pitch of `attack`, phase 0.25 is a quarter of the
    // way; smoothstep makes that 0.156, and the result is about -5.9 where a straight line would
    // give -4.
    return lerp(from.value, to.value, smoothstep(from.phase, to.phase, phase));
  };
}

/** Rises to a value, stays, and comes back. */
const during = (value: number, rest = 0): Curve => keys({ 0: rest, 20: value, 78: value, 100: rest });

/** Two jumps, each a crouch followed by a flight. */
const jumps =
  (crouch: number, flight: number): Curve =>
  (phase) => {
    // Each half of the clip is one jump, and `share` runs from 0 to 1 within it. Phase 1 wraps to
    // share 0, so a loop closes.
    const share = (phase * 2) % 1;
    // Both arcs are half sines that are 0 at their ends, so they join without a jolt. In `happy`,
    // squash peaks at 0.11 at phase 0.0625, still on the ground, and reaches -0.05 at phase
    // 0.3125, just when the hop is highest.
    return share < 0.25
      ? crouch * Math.sin((share / 0.25) * Math.PI)
      : flight * Math.sin(((share - 0.25) / 0.75) * Math.PI);
  };

/**
 * The performers use the eye value as the lid's scale, and 0 would flatten the lid completely.
 * Keep this below 0.2, the limit under which `face` also shifts the lid; half-closed eyes such as
 * the 0.45 of `stun` stay above it.
 */
const SHUT = 0.04;
/** Menus look at a creature from its right, so at rest it glances that way. */
const GLANCE = -14;

/**
 * `Moment.read` wraps the phase of looping clips and clamps that of the others, so curves in a
 * loop must have the same value at 0 and 1. One-shot clips may end away from rest: `windup` stays
 * tensed and `die` stays toppled. `idle`, `idle2`, `greet` and `taunt` all start with `turn` at
 * GLANCE, so the head does not jump between them. A `gait` makes the feet step and switches the
 * bearing off. Its stance times `frames` is whole (0.5625 × 16 = 9, 0.375 × 16 = 6), so that
 * lift-off can fall on a keyframe.
 */
export const CLIPS = {
  idle: {
    seconds: 2.8,
    frames: 20,
    loop: true,
    up: sway(0.008, 1, 0, -0.006),
    squash: sway(0.01, 1, 0.5),
    nod: sway(2, 1, -0.12, -2),
    turn: sway(3, 1, 0.5, GLANCE),
    tilt: sway(2, 1, 0.1),
    wag: sway(9, 2),
    tail: sway(4, 1, 0.2),
    ears: sway(0.12, 2, 0.1),
    flap: sway(0.14, 2),
    eyes: keys({ 65: 1, 70: SHUT, 75: 1 }),
  },
  idle2: {
    seconds: 3,
    frames: 20,
    turn: keys({ 0: GLANCE, 15: -24, 40: -24, 55: 24, 78: 22, 100: GLANCE }),
    tilt: keys({ 0: 0, 15: 7, 40: 7, 55: -10, 78: -8, 100: 0 }),
    nod: keys({ 0: 0, 20: -4, 60: 4, 100: 0 }),
    ears: keys({ 0: 0, 15: 0.5, 35: 0.1, 55: 0.7, 100: 0 }),
    up: sway(0.006),
    wag: sway(14, 3),
    flap: sway(0.18, 2),
    eyes: keys({ 45: 1, 50: SHUT, 55: 1 }),
  },
  walk: {
    seconds: 0.7,
    frames: 16,
    loop: true,
    gait: { stride: 0.85, lift: 0.26, stance: 0.5625, gallop: false },
    up: sway(0.009, 2, 0.1, -0.022),
    roll: sway(2.5),
    nod: sway(3, 2, 0.3, -6),
    wag: sway(9),
    ears: sway(0.15, 2),
    flap: sway(0.25),
  },
  run: {
    seconds: 0.46,
    frames: 16,
    loop: true,
    gait: { stride: 1.15, lift: 0.42, stance: 0.375, gallop: true },
    up: sway(0.02, 1, -0.3, -0.025),
    pitch: sway(5, 1, 0.1, 3),
    nod: sway(-5, 1, 0.05, -11),
    ears: sway(0.25, 1, 0.2, -0.55),
    tail: sway(12, 1, 0, -8),
    flap: sway(0.9),
  },
  attack: {
    seconds: 0.6,
    frames: 10,
    forward: keys({ 0: 0, 20: -0.03, 40: 0.2, 55: 0.18, 90: 0 }),
    hop: keys({ 10: 0, 30: 0.07, 45: 0.01, 70: 0.04, 90: 0 }),
    lean: keys({ 0: 0, 20: -0.05, 40: 0.05, 75: 0 }),
    up: keys({ 0: 0, 20: -0.04, 40: 0.01, 50: -0.02, 100: 0 }),
    pitch: keys({ 0: 0, 20: -9, 40: 11, 62: 4, 100: 0 }),
    nod: keys({ 0: 0, 20: -12, 40: 4, 100: 0 }),
    jaw: keys({ 5: 0, 30: 1, 42: 1, 60: 0 }),
    reach: keys({ 10: 0, 30: 1, 45: 0.7, 70: 0 }),
    flap: keys({ 0: 0, 20: 0.8, 45: -0.8, 100: 0 }),
    squash: keys({ 0: 0, 20: 0.09, 30: -0.09, 50: 0.07, 70: 0 }),
    ears: during(-0.7),
    tail: keys({ 0: 0, 24: 26, 46: -12, 100: 0 }),
    eyes: during(0.8, 1),
  },
  special: {
    seconds: 1.1,
    frames: 14,
    up: keys({ 0: 0, 20: -0.05, 40: 0.03, 80: 0.02, 100: 0 }),
    squash: keys({ 0: 0, 20: 0.12, 38: -0.09, 55: -0.04, 80: -0.04, 100: 0 }),
    pitch: keys({ 0: 0, 20: 7, 40: -17, 78: -14, 100: 0 }),
    nod: keys({ 0: 0, 20: 16, 40: -12, 78: -8, 100: 0 }),
    turn: keys({ 42: 0, 50: 7, 64: -7, 78: 0 }),
    jaw: keys({ 22: 0, 38: 1, 76: 1, 92: 0 }),
    reach: keys({ 20: 0, 40: 1, 76: 0.9, 100: 0 }),
    ears: keys({ 0: 0, 20: -0.9, 42: 0.8, 80: 0.6, 100: 0 }),
    tail: keys({ 0: 0, 20: -15, 42: 26, 80: 20, 100: 0 }),
    flap: keys({ 0: 0, 20: -0.6, 40: 0.9, 80: 0.7, 100: 0 }),
    eyes: keys({ 0: 1, 14: SHUT, 28: SHUT, 38: 1 }),
  },
  windup: {
    seconds: 0.5,
    frames: 5,
    up: keys({ 0: 0, 60: -0.05 }),
    lean: keys({ 0: 0, 80: -0.04 }),
    squash: keys({ 0: 0, 100: 0.07 }),
    pitch: keys({ 0: 0, 60: 6 }),
    nod: keys({ 0: 0, 60: -6 }),
    ears: keys({ 0: 0, 50: -0.7 }),
    tail: keys({ 0: 0, 80: 22 }),
    flap: keys({ 0: 0, 80: 0.7 }),
    eyes: keys({ 0: 1, 50: 0.75 }),
  },
  hit: {
    seconds: 0.4,
    frames: 5,
    lean: keys({ 0: 0, 20: -0.06, 100: 0 }),
    squash: keys({ 0: 0, 20: 0.12, 55: -0.04, 100: 0 }),
    pitch: keys({ 0: 0, 20: -8, 100: 0 }),
    nod: keys({ 0: 0, 20: -15, 60: 6, 100: 0 }),
    ears: keys({ 0: 0, 25: -1, 100: 0 }),
    jaw: keys({ 0: 0, 20: 0.5, 80: 0 }),
    eyes: keys({ 0: 1, 15: SHUT, 60: SHUT, 100: 1 }),
  },
  hit_heavy: {
    seconds: 0.7,
    frames: 10,
    forward: keys({ 0: 0, 35: -0.18, 60: -0.18, 95: 0 }),
    hop: keys({ 0: 0, 20: 0.1, 40: 0, 60: 0, 78: 0.04, 95: 0 }),
    squash: keys({ 0: 0, 10: 0.15, 22: -0.08, 40: 0.14, 60: 0 }),
    pitch: keys({ 0: 0, 20: -17, 50: 6, 100: 0 }),
    tilt: keys({ 0: 0, 25: 16, 50: -10, 100: 0 }),
    nod: keys({ 0: 0, 20: -16, 48: 14, 100: 0 }),
    ears: during(-1),
    jaw: keys({ 0: 0, 15: 0.9, 60: 0 }),
    reach: keys({ 0: 0, 20: 0.5, 45: 0 }),
    flap: keys({ 0: 0, 20: 0.8, 50: -0.4, 100: 0 }),
    eyes: keys({ 0: 1, 10: SHUT, 62: SHUT, 80: 1 }),
  },
  happy: {
    seconds: 1.2,
    frames: 16,
    loop: true,
    hop: jumps(0, 0.11),
    squash: jumps(0.11, -0.05),
    nod: sway(6, 2, 0.2, -6),
    tilt: sway(9),
    turn: hold(GLANCE / 2),
    wag: sway(24, 4),
    tail: hold(12),
    ears: sway(0.4, 2, 0, 0.4),
    jaw: sway(0.15, 2, 0, 0.7),
    reach: jumps(0, 0.6),
    flap: sway(0.7, 4),
    eyes: keys({ 0: 1, 8: SHUT, 42: SHUT, 50: 1 }),
  },
  sad: {
    seconds: 2.6,
    frames: 6,
    loop: true,
    up: sway(0.006, 1, 0, -0.03),
    squash: sway(0.01, 1, 0.5, 0.03),
    pitch: hold(4),
    nod: sway(2, 1, 0, 20),
    tilt: sway(3, 1, 0.2, 3),
    ears: hold(-1),
    tail: hold(-26),
    flap: hold(-0.7),
    eyes: hold(0.6),
  },
  die: {
    seconds: 1.3,
    frames: 12,
    up: keys({ 0: 0, 30: -0.04 }),
    nod: keys({ 0: 0, 15: -14, 45: 14, 100: 8 }),
    topple: keys({ 22: 0, 58: 1, 68: 0.92, 84: 1 }),
    squash: keys({ 0: 0, 14: -0.06, 58: 0 }),
    ears: keys({ 0: 0, 30: -1 }),
    tail: keys({ 0: 0, 100: -25 }),
    flap: keys({ 0: 0, 15: 0.6, 60: -0.8 }),
    jaw: keys({ 8: 0, 25: 0.5, 80: 0.15 }),
    eyes: keys({ 0: 1, 20: 0.5, 50: SHUT }),
  },
  dash: {
    seconds: 0.3,
    frames: 16,
    loop: true,
    gait: { stride: 1.2, lift: 0.45, stance: 0.375, gallop: true },
    up: sway(0.012, 1, -0.3, -0.04),
    pitch: hold(9),
    nod: hold(-14),
    ears: hold(-1),
    tail: sway(5, 1, 0, -22),
    flap: sway(0.2, 1, 0, -0.3),
    eyes: hold(0.8),
  },
  stun: {
    seconds: 1.4,
    frames: 8,
    loop: true,
    nod: sway(10, 1, 0.25, 6),
    tilt: sway(13),
    roll: sway(5, 1, 0.15),
    up: hold(-0.025),
    ears: sway(0.2, 1, 0, -0.6),
    tail: hold(-16),
    jaw: hold(0.3),
    flap: hold(-0.5),
    eyes: hold(0.45),
  },
  spawn: {
    seconds: 0.9,
    frames: 12,
    size: keys({ 0: 0.05, 40: 1.08, 60: 0.97, 80: 1 }),
    hop: keys({ 0: 0.3, 38: 0 }),
    spin: keys({ 0: -0.4, 40: 0 }),
    squash: keys({ 10: -0.2, 34: -0.14, 50: 0.17, 66: -0.05, 85: 0 }),
    ears: keys({ 30: -0.8, 60: 0.7, 100: 0 }),
    reach: keys({ 20: 0.6, 60: 0 }),
    flap: keys({ 20: 0.9, 55: -0.4, 100: 0 }),
    eyes: keys({ 40: SHUT, 60: 1 }),
  },
  greet: {
    seconds: 1.5,
    frames: 14,
    tilt: during(12),
    turn: during(-20, GLANCE),
    nod: during(-5),
    wave: keys({ 0: 0, 21: 1, 36: 0.6, 50: 1, 64: 0.6, 78: 1, 100: 0 }),
    wag: sway(20, 3),
    jaw: during(0.6),
    ears: during(0.7),
    eyes: keys({ 30: 1, 36: SHUT, 62: SHUT, 70: 1 }),
  },
  taunt: {
    seconds: 1.3,
    frames: 12,
    pitch: during(-7),
    nod: during(-10),
    turn: keys({ 0: GLANCE, 25: 12, 42: -10, 58: 12, 75: -10, 100: GLANCE }),
    roll: sway(3, 2),
    tail: during(22),
    wag: sway(16, 3),
    ears: during(0.8),
    squash: during(-0.04),
    flap: during(0.6),
    jaw: during(0.3),
    eyes: during(0.55, 1),
  },
  sleep: {
    seconds: 3.4,
    frames: 6,
    loop: true,
    up: sway(0.006, 1, 0, -0.1),
    squash: sway(0.016, 1, 0.5, 0.05),
    nod: sway(1.6, 1, -0.1, 18),
    tilt: hold(9),
    ears: hold(-0.7),
    tail: hold(-18),
    flap: hold(-0.9),
    eyes: hold(SHUT),
  },
} as const satisfies Record<string, Clip>;

/**
 * The names stay literal because the table is checked with `satisfies`; annotated as a
 * `Record<string, Clip>` it would leave only `string` here.
 */
export type ClipName = keyof typeof CLIPS;
