// Sprites and vector layers wait here between effects, so that a super makes next to nothing anew.
import { CanvasSource, type Container, Sprite, Texture } from 'pixi.js';
import { TAU } from '../../../game/core/numbers';
import { newSurface, type Pen } from '../canvas';
import { frameTexture } from './atlas';
import { FRAMES, type FrameName } from './frames';
import type { ShapeKind, VectorLayer } from './types';
import { newVectorLayer } from './vector-layer';

export type Blend = 'normal' | 'add';

/**
 * Limits only the sprites that wait, not those in use. Any freed beyond it are destroyed.
 */
const SPRITES_KEPT = 360;
const LAYERS_KEPT = 12;
const SHAPE_SIDE = 64;

const sprites: Sprite[] = [];
const layers: VectorLayer[] = [];
const shapes = new Map<ShapeKind, Texture>();
/**
 * Counts sprites ever created, never lowered. If it keeps rising, takers keep finding the pool
 * empty.
 */
let made = 0;

/** Centred, white, at its natural size. */
export function takeSprite(frame: FrameName, parent?: Container, blend: Blend = FRAMES[frame][2]): Sprite {
  return takeTextured(frameTexture(frame), parent, blend);
}

/** A plain white shape. */
export function takeShape(kind: ShapeKind, parent?: Container, blend: Blend = 'normal'): Sprite {
  return takeTextured(shapeTexture(kind), parent, blend);
}

/**
 * Sets every property that effects here change, because a pooled sprite still carries its last
 * user's values: `freeSprite` only detaches and hides it.
 */
function takeTextured(texture: Texture, parent: Container | undefined, blend: Blend): Sprite {
  const sprite = sprites.pop() ?? newSprite();
  sprite.texture = texture;
  sprite.anchor.set(0.5);
  sprite.position.set(0, 0);
  sprite.scale.set(1);
  sprite.rotation = 0;
  sprite.alpha = 1;
  sprite.tint = 0xffffff;
  sprite.visible = true;
  sprite.blendMode = blend;
  parent?.addChild(sprite);
  return sprite;
}

function newSprite(): Sprite {
  made++;
  return new Sprite();
}

/**
 * Give a sprite back once and then drop it: a second call would put it in the pool twice, and two
 * later takers would share it. One that was destroyed elsewhere is passed over.
 */
export function freeSprite(sprite: Sprite): void {
  if (sprite.destroyed) return;
  sprite.removeFromParent();
  sprite.visible = false;
  if (sprites.length < SPRITES_KEPT) sprites.push(sprite);
  else sprite.destroy();
}

/** Gives the longest side this many pixels. */
export function sizeTo(sprite: Sprite, size: number): void {
  // A texture of 320 by 160 at size 80 gets a scale of 0.25 on both axes. The 1 stands in for an
  // empty texture, to avoid dividing by zero.
  const { width, height } = sprite.texture.orig;
  sprite.scale.set(size / (Math.max(width, height) || 1));
}

/**
 * Only blend mode and visibility are set here. Unlike sprites, layers are reset when they are
 * given back, so a layer must return through `freeVectors`.
 */
export function takeVectors(parent?: Container, blend: Blend = 'normal'): VectorLayer {
  const layer = layers.pop() ?? newVectorLayer();
  layer.view.blendMode = blend;
  layer.view.visible = true;
  parent?.addChild(layer.view);
  return layer;
}

export function freeVectors(layer: VectorLayer): void {
  const { view } = layer;
  // Comes before any other use of the view, as a destroyed one can no longer be cleared or reset.
  if (view.destroyed) return;
  layer.clear();
  view.removeFromParent();
  view.position.set(0, 0);
  view.scale.set(1);
  view.rotation = 0;
  view.alpha = 1;
  if (layers.length < LAYERS_KEPT) layers.push(layer);
  else view.destroy();
}

export function poolFigures() {
  return { waitingSprites: sprites.length, spritesMade: made, waitingLayers: layers.length };
}

/**
 * Paints each shape once and keeps its texture for good, so these textures must not be destroyed
 * by whoever uses a sprite.
 */
function shapeTexture(kind: ShapeKind): Texture {
  if (kind === 'white') return Texture.WHITE;
  const kept = shapes.get(kind);
  if (kept) return kept;
  const pen = newSurface(SHAPE_SIDE, SHAPE_SIDE);
  // Without a surface the plain white square stands in. It isn't stored under `kind`, so the next
  // call tries again.
  if (!pen) return Texture.WHITE;
  paintShape(pen, kind === 'hex' ? 6 : undefined);
  const texture = new Texture({ source: new CanvasSource({ resource: pen.canvas }) });
  shapes.set(kind, texture);
  return texture;
}

function paintShape(pen: Pen, corners: number | undefined): void {
  const half = SHAPE_SIDE / 2;
  // Half a pixel inside the edge, 31.5 of 32, so that the smoothed rim isn't cut off.
  const radius = half - 0.5;
  pen.beginPath();
  if (corners)
    for (let corner = 0; corner < corners; corner++) {
      // Six corners lie 60 degrees apart, the first one to the right. On an empty path the first
      // `lineTo` only sets the start, and `fill` closes the outline.
      const angle = (corner / corners) * TAU;
      pen.lineTo(half + Math.cos(angle) * radius, half + Math.sin(angle) * radius);
    }
  else pen.arc(half, half, radius, 0, TAU);
  pen.fillStyle = '#fff';
  pen.fill();
}
