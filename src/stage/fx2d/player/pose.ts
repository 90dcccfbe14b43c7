// Puts sprites and strokes where a recipe wants them at one moment.
import { type LayerName, type Sprite, sizeTo } from '../engine';
import type { FrameName } from '../engine/frames';
import type { SuperContext } from './types';

/** Fainter than this is nothing. */
const FAINTEST = 0.004;

export function visible(alpha: number): number {
  return alpha > FAINTEST ? alpha : 0;
}

/** Turn and tint stay as they were where they are left out. */
export function pose(
  sprite: Sprite,
  x: number,
  y: number,
  size: number,
  alpha: number,
  rotation?: number,
  tint?: number,
): void {
  sprite.position.set(x, y);
  sizeTo(sprite, Math.max(0.1, size));
  sprite.alpha = visible(alpha);
  if (rotation !== undefined) sprite.rotation = rotation;
  if (tint !== undefined) sprite.tint = tint;
}

/** A sprite that points up, such as a tongue of flame, reaches this far in a direction. */
export function poseBeam(
  sprite: Sprite,
  x: number,
  y: number,
  angle: number,
  length: number,
  width: number,
  alpha: number,
): void {
  sprite.position.set(x, y);
  sprite.rotation = angle + Math.PI / 2;
  stretchTo(sprite, width, length);
  sprite.alpha = length > 1 ? visible(alpha) : 0;
}

/** A sprite that lies to the right, such as a bolt. A `flip` of -1 mirrors it across its length. */
export function poseStreak(
  sprite: Sprite,
  x: number,
  y: number,
  angle: number,
  length: number,
  thickness: number,
  alpha: number,
  flip = 1,
): void {
  sprite.position.set(x, y);
  sprite.rotation = angle;
  stretchTo(sprite, length, thickness);
  sprite.scale.y *= flip;
  sprite.alpha = length > 1 ? visible(alpha) : 0;
}

function stretchTo(sprite: Sprite, width: number, height: number): void {
  const { orig } = sprite.texture;
  sprite.scale.set(Math.max(0.001, width) / orig.width, Math.max(0.001, height) / orig.height);
}

/** Grows up from its foot. */
export function tongueSprite(context: SuperContext, layer?: LayerName): Sprite {
  const sprite = context.sprite('fire_tongue', layer);
  sprite.anchor.set(0.5, 0.92);
  return sprite;
}

/** Extends from its left end. */
export function streakSprite(context: SuperContext, frame: FrameName, layer?: LayerName): Sprite {
  const sprite = context.sprite(frame, layer);
  sprite.anchor.set(0.02, 0.5);
  return sprite;
}

/** Makes `under` a dark copy of `lit`, a little larger: the edge that holds it on bright ground. */
export function shade(under: Sprite, lit: Sprite, tint: number, alphaFactor: number): void {
  under.texture = lit.texture;
  under.anchor.copyFrom(lit.anchor);
  under.position.copyFrom(lit.position);
  under.rotation = lit.rotation;
  under.scale.set(lit.scale.x * 1.04, lit.scale.y * 1.04);
  under.tint = tint;
  under.alpha = lit.alpha * alphaFactor;
}

/** The direction of one of `count` things spread around the aim. */
export function fanAngle(context: SuperContext, index: number, count: number, step: number): number {
  return context.aim + (index - (count - 1) / 2) * step;
}
