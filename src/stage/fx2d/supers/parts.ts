// All that the recipes in this folder are written with: the player's helpers and some of their own.
import { type DecalOptions, frameTexture, type LayerName, type Point, type Sprite } from '../engine';
import type { FrameName } from '../engine/frames';
import {
  BOLT_FRAMES,
  during,
  easeIn,
  easeOut,
  type GatheringOptions,
  gatheringBeat,
  IMPACT,
  type ImpactOptions,
  impactBeat,
  lerp,
  type PoseFrame,
  pose,
  poseStreak,
  progress,
  type SuperContext,
  shade,
  smooth,
  springOut,
  streakSprite,
  TAU,
  visible,
} from '../player';

export {
  type ColourRamp,
  type EmitterDef,
  frameScale,
  type Point,
  type Range,
  type Ribbon,
  type Sprite,
  type StrokeSet,
} from '../engine';

export type { FrameName } from '../engine/frames';
export * from '../player';

export const WHITE = 0xffffff;

export const FADING = [0, 1, 1, 0];

/** Draws every part in turn. */
export function together(...parts: readonly PoseFrame[]): PoseFrame {
  return (time, dt) => {
    for (const part of parts) part(time, dt);
  };
}

/** The two beats at the start of a super, in its own colours. */
export function openingBeats(
  context: SuperContext,
  gathering: GatheringOptions,
  impact: ImpactOptions,
): PoseFrame {
  return together(gatheringBeat(context, context.kit, gathering), impactBeat(context, context.kit, impact));
}

/** Leaves a mark under the blow, turned by chance. */
export function markGround(
  context: SuperContext,
  frame: FrameName,
  size: number,
  options: Omit<DecalOptions, 'rotation'>,
): void {
  context.decal(frame, 0, 0, size, { ...options, rotation: dice(context).turn() });
}

/** What a recipe leaves to chance. */
export function dice({ random }: Pick<SuperContext, 'random'>) {
  return {
    between: (low: number, high: number) => low + (high - low) * random(),
    /** At most so far from 0, to either side. */
    about: (most: number) => (random() - 0.5) * 2 * most,
    turn: () => random() * TAU,
    side: () => (random() < 0.5 ? -1 : 1),
  };
}

/** A point seen from the origin. A `flatness` below 1 lays the circle down on the ground. */
export function polar(angle: number, distance: number, flatness = 1): Point {
  return { x: Math.cos(angle) * distance, y: Math.sin(angle) * distance * flatness };
}

export function onEllipse(angle: number, radiusX: number, radiusY: number): Point {
  return { x: Math.cos(angle) * radiusX, y: Math.sin(angle) * radiusY };
}

/** As `pose`, for sprites that stretch: with factors of the painted size. */
export function poseStretched(
  sprite: Sprite,
  x: number,
  y: number,
  scaleX: number,
  scaleY: number,
  alpha: number,
): void {
  sprite.position.set(x, y);
  sprite.scale.set(scaleX, scaleY);
  sprite.alpha = visible(alpha);
}

/** As `poseStretched`, with the size in pixels. */
export function poseBox(
  sprite: Sprite,
  x: number,
  y: number,
  width: number,
  height: number,
  alpha: number,
): void {
  const { orig } = sprite.texture;
  poseStretched(sprite, x, y, width / orig.width, height / orig.height, alpha);
}

/** Lays a sprite that has its size down on the ground. */
export function flatten(sprite: Sprite, share: number): void {
  sprite.scale.y *= share;
}

/** The tint of something that loses its heat while `age` goes from 0 to 1. */
export function cooling(age: number, fresh: number, older: number, oldest: number): number {
  if (age < 0.35) return fresh;
  return age < 0.7 ? older : oldest;
}

/** -1 where the aim points to the left, for art that must not stand on its head. */
export function facing({ cosAim }: SuperContext): number {
  return cosAim < 0 ? -1 : 1;
}

/** Small things that stand around a ring, the ones further back first, so that the nearer ones cover them. */
export function byDepth<Placed extends { at: Readonly<Point> }>(things: readonly Placed[]): Placed[] {
  return [...things].sort((one, other) => one.at.y - other.at.y);
}

/** Where an attack from above or from a dash comes from, as a direction. */
export function approach({ from }: SuperContext, otherwise: Readonly<Point>): Readonly<Point> {
  const distance = from && Math.hypot(from.x, from.y);
  return distance ? { x: from.x / distance, y: from.y / distance } : otherwise;
}

/** A streak that slides down onto the target as the blow lands. */
export function fallingStreak(context: SuperContext, tint: number): PoseFrame {
  const streak = streakSprite(context, 'streak');
  streak.tint = tint;
  const direction = approach(context, { x: -0.5, y: -0.86 });
  const angle = Math.atan2(direction.y, direction.x);
  return (time) => {
    const fallen = progress(time, IMPACT - 0.04, IMPACT + 0.06);
    const distance = 240 * (1 - fallen);
    poseStreak(streak, direction.x * distance, direction.y * distance, angle, 150, 30, during(fallen, 0.85));
  };
}

interface RingLook {
  frame: FrameName;
  layer?: LayerName;
  start?: number;
  seconds: number;
  /** When it is widest, and its share of that at the start. */
  size: number;
  from: number;
  alpha: number;
  tint?: number;
  spin?: number;
  /** Lays it down on the ground. */
  flatness?: number;
}

/** A ring that runs outwards and fades on its way. */
export function wideningRing(context: SuperContext, look: RingLook): PoseFrame {
  const { start = IMPACT, seconds, size, from, spin = 0, flatness = 1 } = look;
  const ring = context.sprite(look.frame, look.layer);
  ring.tint = look.tint ?? WHITE;
  return (time) => {
    const widened = progress(time, start, start + seconds);
    const alpha = during(widened, look.alpha * (1 - smooth(widened)));
    pose(ring, 0, 0, size * lerp(from, 1, easeOut(widened)), alpha, spin * time);
    flatten(ring, flatness);
  };
}

interface CrownLook {
  x?: number;
  y: number;
  start: number;
  /** Of the painted size. */
  scale: readonly [width: number, height: number];
  /** Seconds until it has reached its width and its height. */
  rise?: readonly [width: number, height: number];
  life?: number;
  /** How much of its height it loses at the end. */
  sink?: number;
  alpha: number;
  tint?: number;
  /** Of the dark copy behind it. */
  edge?: number;
  layer?: 'normal' | 'add';
}

/** A crown of drops that splashes up and fades. */
export function splashCrown(context: SuperContext, look: CrownLook): PoseFrame {
  const { x = 0, y, start, scale, rise = [0.2, 0.24], life = 0.5, sink = 0.3, edge } = look;
  const crown = context.sprite('water_crown', look.layer);
  crown.anchor.set(0.5, 0.8);
  crown.tint = look.tint ?? WHITE;
  const under = edge === undefined ? undefined : context.sprite('water_crown', 'normal');
  return (time) => {
    const spent = progress(time, start, start + life);
    const width = scale[0] * springOut(progress(time, start, start + rise[0]));
    const height = scale[1] * springOut(progress(time, start, start + rise[1])) * (1 - sink * easeIn(spent));
    poseStretched(crown, x, y, width, height, during(spent, look.alpha * (1 - smooth(spent))));
    if (under && edge !== undefined) shade(under, crown, edge, 0.5);
  };
}

/**
 * Lightning crackles by the effect's own time, so that it looks alike at every frame rate.
 * True on the first frame of each period.
 */
export function flicker(period: number): (time: number) => boolean {
  let last: number | undefined;
  return (time) => {
    const current = Math.floor(time / period);
    const isNew = current !== last;
    last = current;
    return isNew;
  };
}

/** How a bolt looks until the next flicker. */
interface Crackle {
  turn: number;
  flip: number;
  brightness: number;
}

interface CrackleLook {
  mostTurn?: number;
  dimmest?: number;
  /** It takes one of the first so many shapes. */
  shapes?: number;
}

/** Changes a bolt's shape, and what its recipe is to do with it, at every flicker. */
export function crackling(
  context: SuperContext,
  bolt: Sprite,
  period: number,
  { mostTurn = 0, dimmest = 0.6, shapes = BOLT_FRAMES.length }: CrackleLook,
): (time: number) => Readonly<Crackle> {
  const { about, between, side } = dice(context);
  const changes = flicker(period);
  let crackle: Crackle = { turn: 0, flip: 1, brightness: 1 };
  return (time) => {
    if (changes(time)) {
      bolt.texture = frameTexture(BOLT_FRAMES[Math.floor(context.random() * shapes)]);
      crackle = { turn: about(mostTurn), flip: side(), brightness: between(dimmest, 1) };
    }
    return crackle;
  };
}
