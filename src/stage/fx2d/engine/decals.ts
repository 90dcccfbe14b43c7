// Marks on the ground. They outlive the effect that made them and fade by themselves.
import type { Container } from 'pixi.js';
import { easeInOut, easeOut } from '../../../game/core/easing';
import { clamp01 } from '../../../game/core/numbers';
import type { FrameName } from './frames';
import { freeSprite, sizeTo, takeSprite } from './pools';
import type { DecalOptions, Sprite } from './types';

/** As if seen lying on the ground. */
const SQUASH = 0.92;
const GROWING_SECONDS = 0.4;
const USUAL = { rotation: 0, delay: 0, life: 1.6, fade: 0.9, alpha: 0.8, grow: 0, tint: 0xffffff };

export interface Decal extends Required<Omit<DecalOptions, 'blend' | 'delay'>> {
  sprite: Sprite;
  size: number;
  /** Below 0 while it waits. */
  age: number;
}

/**
 * One list for all containers and effects, which is how marks can outlive their makers.
 */
const decals: Decal[] = [];

export function layDecal(
  container: Container,
  frame: FrameName,
  x: number,
  y: number,
  size: number,
  { blend, ...options }: DecalOptions = {},
): Decal {
  // An option passed as undefined still replaces its default, so leave out what isn't meant.
  const { delay, ...settings } = { ...USUAL, ...options };
  const sprite = takeSprite(frame, container, blend);
  sprite.alpha = 0;
  sprite.position.set(x, y);
  sprite.rotation = settings.rotation;
  sprite.tint = settings.tint;
  // The delay is counted before 0, so waiting takes nothing from the life.
  const decal = { ...settings, sprite, size, age: -delay };
  decals.push(decal);
  return decal;
}

/** Ages all decals, or only those of one effect. */
export function tickDecals(dt: number, chosen: readonly Decal[] = decals): void {
  // Walks a copy, because remove shortens the shared list during the loop.
  for (const decal of [...chosen]) {
    // An effect may still hold marks that are already gone. For those indexOf would give -1, and
    // the splice in remove would take out the last mark of the list instead.
    if (!decals.includes(decal)) continue;
    decal.age += dt;
    if (decal.age >= decal.life) remove(decal);
    else if (decal.age > 0) show(decal);
  }
}

export function clearDecals(): void {
  for (const decal of [...decals]) remove(decal);
}

function remove(decal: Decal): void {
  decals.splice(decals.indexOf(decal), 1);
  freeSprite(decal.sprite);
}

function show(decal: Decal): void {
  const { sprite, age, life, fade } = decal;
  sizeTo(sprite, decal.size * (1 + decal.grow * easeOut(age / GROWING_SECONDS)));
  sprite.scale.y *= SQUASH;
  // Appearing takes 8% of the life, 0.128 seconds with the usual 1.6.
  const appearing = easeInOut(clamp01(age / (life * 0.08)));
  // With the usual values, leaving starts at an age of 0.7.
  const leaving = life - age < fade ? easeOut((life - age) / fade) : 1;
  sprite.alpha = decal.alpha * appearing * leaving;
}
