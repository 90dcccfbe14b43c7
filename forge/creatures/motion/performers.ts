// Turns the channels of a clip into bone movements, one performer for each way of getting about.
import { smoothstep } from '../../../src/game/core/numbers';
import type { V3 } from '../sculpt/vector';
import type { Gait, Moment, Performer } from './moment';
import { type Pose, SIDES } from './pose';

export interface Measures {
  /** Height of the head's middle: what the clips' lengths are shares of. */
  readonly height: number;
  /** Half the trunk's width: how high its middle lies when it has fallen. */
  readonly girth: number;
  /** Strength of the gestures: a golem moves less than a cub. */
  readonly energy: number;
}

export interface Legs {
  readonly long: number;
  /** How far the left feet stand ahead of the right ones at rest. */
  readonly stagger: number;
}

interface Footing {
  offset: V3;
  pitch: number;
}

export const JAW_DEGREES = 27;
const FALL_DEGREES = 84;
/** On the move wings lie flat and back, as in flight; that is also how they show best from above. */
const GLIDE = { pitch: 60, sweep: 34 };
/** Degrees by which a falling creature sweeps its wings back, or forward, to keep them above the ground. */
const FOLD = { onSide: 72, onBack: -42 };
/** The share of its span that a wing loses as it folds. */
const FOLDED_AWAY = 0.45;
/** Degrees above level; the curl undoes the tail's own bend. */
const LAID_TAIL = { degrees: -88, mostAtRoot: -105, curl: -30 };

export function fourLegged(measures: Measures, legs: Legs): Performer {
  return (pose, now) => {
    wholeBody(pose, now, measures, 'side');
    trunk(pose, now, measures, 0.85);
    softParts(pose, now, measures.energy);
    armGestures(pose, now);
    foldWings(pose, now, FOLD.onSide);
    const { gait } = now.clip;
    for (const [right, side] of SIDES.entries()) {
      const sign = right ? -1 : 1;
      // Walking moves diagonal pairs; in a gallop the hind pair pushes and the front pair catches.
      const [front, hind] = gait?.gallop ? [0.5 + right / 8, right / 8] : [0.5 + right / 2, right / 2];
      const raised = Math.min(1.1, Math.max(now.read('reach'), right ? now.read('wave') : 0)) * legs.long;
      const resting: Footing = {
        offset: [sign * raised * 0.08, raised * 0.5, raised * 0.42 + sign * legs.stagger],
        pitch: (raised / legs.long) * 25,
      };
      const frontFoot = gait ? footing(gait, now.phase + front, legs.long) : resting;
      const hindFoot = gait ? footing(gait, now.phase + hind, legs.long) : standing(sign * legs.stagger);
      pose.plant(`front_paw_${side}`, frontFoot.offset, frontFoot.pitch);
      pose.plant(`hind_paw_${side}`, hindFoot.offset, hindFoot.pitch);
    }
  };
}

export function twoLegged(measures: Measures, legs: Legs): Performer {
  return (pose, now) => {
    const { gait } = now.clip;
    wholeBody(pose, now, measures, 'back');
    trunk(pose, now, measures, 0.9);
    if (gait) pose.turn('spine_02', gait.gallop ? 6 : 0, now.swing(1, 0.25) * -6, 0);
    softParts(pose, now, measures.energy);
    armGestures(pose, now);
    foldWings(pose, now, FOLD.onBack);
    layTail(pose, now);
    for (const [right, side] of SIDES.entries()) {
      const sign = right ? -1 : 1;
      const foot = gait ? footing(gait, now.phase + right / 2, legs.long) : standing(sign * legs.stagger);
      pose.plant(`foot_${side}`, foot.offset, foot.pitch);
    }
  };
}

export function slithering(measures: Measures): Performer {
  return (pose, now) => {
    const { energy } = measures;
    const crawl = now.clip.gait ? (now.clip.gait.gallop ? 1.4 : 1) : 0;
    const faint = now.read('topple');
    wholeBody(pose, now, measures, 'none');
    softParts(pose, now, energy);
    armGestures(pose, now);
    foldWings(pose, now, FOLD.onSide);
    const neck = pose.chain('spine');
    for (const [index, name] of neck.entries()) {
      // Lunges and bows travel up the neck, so the head always arrives last.
      const late = index * 0.03;
      const bow = now.read('pitch', late) * 0.8 + now.read('lean', late) * 90 - now.read('up', late) * 130;
      const sideways =
        crawl * 7 * now.swing(1, -index * 0.2) + now.read('wag', late) * 0.12 + now.read('roll', late);
      pose.turn(
        name,
        bow * (index < neck.length / 2 ? 1 : -0.5) * energy + faint * 9,
        0,
        sideways * energy + faint * (index < 2 ? 34 : 6),
      );
    }
    const coil = pose.chain('coil');
    for (const [index, name] of coil.entries()) {
      const wag = index >= coil.length - 2 ? now.read('wag', index * 0.04) * 0.7 : 0;
      pose.turn(name, 0, crawl * (index ? 9 : 4) * now.swing(1, -index * 0.2) + wag * energy, 0);
    }
  };
}

/** `headings` are the directions of the left arms, in radians from the front. */
export function swimming(measures: Measures, headings: readonly number[]): Performer {
  return (pose, now) => {
    const faint = now.read('topple');
    wholeBody(pose, now, measures, 'none');
    pose.move('spine_01', 0, now.read('up') * measures.height * 0.4, now.read('lean') * measures.height);
    pose.turn('neck', now.read('pitch') * 0.8 - faint * 14, 0, now.read('roll') + faint * 42);
    softParts(pose, now, measures.energy);
    for (const [arm, heading] of headings.entries()) {
      for (const [right, side] of SIDES.entries()) {
        const sign = right ? -1 : 1;
        for (const [index, name] of pose.chain(`arm${arm + 1}_${side}`).entries()) {
          const late = index * 0.07;
          const ripple = now.swing(1, arm * 0.3 + right / 2 - index * 0.2) * (now.clip.gait ? 11 : 3);
          const gesture =
            now.read('reach', late) * (24 - arm * 5) + (right && arm === 0 ? now.read('wave', late) * 32 : 0);
          const raise = gesture + ripple - now.rising(late) * 120 - (index ? faint * 16 : 0);
          pose.turn(name, -Math.cos(heading) * raise, ripple * 0.7 * sign, Math.sin(heading) * raise * sign);
        }
      }
    }
  };
}

const standing = (ahead: number): Footing => ({ offset: [0, 0, ahead], pitch: 0 });

/** Planted feet slide back at constant speed; lifted ones swing forward. */
function footing({ stride, lift, stance }: Gait, phase: number, long: number): Footing {
  const cycle = phase - Math.floor(phase);
  if (cycle <= stance) return standing(stride * long * (0.5 - cycle / stance));
  const flight = (cycle - stance) / (1 - stance);
  const arc = Math.sin(flight * Math.PI) ** 0.7;
  return {
    offset: [0, lift * long * arc, stride * long * (smoothstep(0, 1, flight) - 0.5)],
    pitch: 40 * arc * (1 - flight * 1.3),
  };
}

function wholeBody(
  pose: Pose,
  now: Moment,
  { height, girth, energy }: Measures,
  fall: 'side' | 'back' | 'none',
): void {
  const fallen = fall === 'none' ? 0 : now.read('topple');
  const squash = now.read('squash') * energy;
  const size = now.read('size');
  // A falling creature tips over its feet; it is drawn back so that it comes to lie where it stood.
  const drift = fallen * height * 0.45;
  const rise = now.read('hop') * energy * height + fallen * girth * 0.8;
  pose.move(
    'root',
    fall === 'side' ? drift : 0,
    rise,
    now.read('forward') * height + (fall === 'back' ? drift : 0),
  );
  pose.turn(
    'root',
    fall === 'back' ? -fallen * FALL_DEGREES : 0,
    now.read('spin') * 360,
    fall === 'side' ? fallen * FALL_DEGREES : 0,
  );
  pose.size('root', size * (1 + squash * 0.55), size * (1 - squash), size * (1 + squash * 0.55));
}

function trunk(pose: Pose, now: Moment, { height, energy }: Measures, pitchShare: number): void {
  pose.move('spine_01', 0, now.read('up') * height * energy, now.read('lean') * height * energy);
  pose.turn('spine_01', now.read('pitch') * pitchShare * energy, 0, now.read('roll') * energy);
  pose.turn('spine_02', now.read('pitch', 0.03) * 0.3 * energy, now.read('turn') * 0.1, 0);
}

function armGestures(pose: Pose, now: Moment): void {
  const { gait } = now.clip;
  const reach = now.read('reach', 0.02);
  for (const [right, side] of SIDES.entries()) {
    const wave = right ? now.read('wave') : 0;
    const swing = gait ? now.swing(1, 0.25) * (right ? -1 : 1) * (gait.gallop ? 32 : 20) : 0;
    const spread = reach * 14 + wave * 60 - now.rising(0.05) * 160 + now.read('flap') * 9;
    pose.turnSide('arm', side, swing - reach * 75 - wave * 35, 0, spread);
    pose.turnSide('forearm', side, -reach * 14 - wave * 35 - (gait?.gallop ? 25 : 0), 0, wave * 25);
  }
}

/** The wings are folded a little ahead of the fall. */
function foldWings(pose: Pose, now: Moment, degrees: number): void {
  const fold = now.read('topple', -0.1);
  for (const side of SIDES) {
    pose.swivel(`wing_01_${side}`, fold * (side === 'L' ? degrees : -degrees));
    pose.size(
      `wing_01_${side}`,
      1 - fold * FOLDED_AWAY,
      1 - fold * FOLDED_AWAY * 0.5,
      1 - fold * FOLDED_AWAY,
    );
  }
}

/** Who falls on its back lays its tail out between its feet. */
function layTail(pose: Pose, now: Moment): void {
  const tail = pose.chain('tail');
  if (tail.length < 2) return;
  const rise = pose.riseOf(tail);
  const fallen = now.read('topple', -0.05);
  const [root, ...rest] = tail;
  const swing = LAID_TAIL.degrees - rise;
  const atRoot = Math.max(swing, LAID_TAIL.mostAtRoot);
  pose.turn(root, fallen * atRoot);
  for (const name of rest) pose.turn(name, (fallen * (swing - atRoot + LAID_TAIL.curl)) / rest.length);
}

/** Head, face, tail and wings: the same acting on every body. */
function softParts(pose: Pose, now: Moment, energy: number): void {
  face(pose, now, energy);
  const tail = pose.chain('tail');
  for (const [index, name] of tail.entries()) {
    const late = (index + 1) * 0.055;
    const lift = (now.read('tail', late) * 1.2) / tail.length - now.rising(late) * 140;
    const wag = (now.read('wag', late) * 1.6 * energy) / tail.length;
    pose.turn(name, lift * energy, wag * 0.7, wag * 0.7);
  }
  for (const [right, side] of SIDES.entries()) {
    for (const [index, name] of pose.chain(`wing_${side}`).entries()) {
      // The hand follows the arm: a wing beats like a whip, not like a door.
      const late = index * 0.05;
      const beat =
        now.read('flap', late) * 26 + (right ? now.read('wave', late) * 24 : 0) - now.rising(late) * 120;
      const sign = (right ? -1 : 1) * (index ? 0.55 : 1);
      if (now.clip.gait) {
        pose.turn(name, 0, index ? 0 : GLIDE.sweep * sign, beat * sign);
        if (index === 0) pose.turn(name, GLIDE.pitch);
      } else pose.turn(name, 0, (beat * 0.45 - now.read('reach', late) * 14) * sign, beat * sign);
    }
  }
  pose.move('float', 0, now.swing(1) * 0.09, 0);
}

function face(pose: Pose, now: Moment, energy: number): void {
  const [nod, turn, tilt, jaw, open] = (['nod', 'turn', 'tilt', 'jaw', 'eyes'] as const).map((channel) =>
    now.read(channel),
  );
  pose.turn('neck', nod * 0.35, turn * 0.3, tilt * 0.25);
  pose.turn('head', nod * 0.65, turn * 0.7, tilt * 0.75);
  pose.turn('jaw', jaw * JAW_DEGREES);
  const ears = now.read('ears', 0.05);
  const folded = Math.max(0, -ears);
  for (const side of SIDES) {
    pose.size(`lid_${side}`, 1, 1, open);
    pose.move(`lid_${side}`, 0, 0, open < 0.2 ? -0.15 : 0);
    pose.turnSide(
      'ear_01',
      side,
      ears * 6 - folded * 16 - now.rising(0.04) * 200 * energy,
      0,
      ears * 6 - folded * 14,
    );
  }
}
