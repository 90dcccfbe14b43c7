// Plays a super drawn with plain shapes: two vector layers that are drawn anew for every picture, with
// white sprites between them.
import { Container, Sprite, Texture } from 'pixi.js';
import type { Lifetime } from '../../../base/platform/lifetime';
import { report } from '../../../game/core/report';
import { randomStream } from '../../../game/core/rng';
import { freeVectors, loadPicture, type Point, takeVectors } from '../engine';
import { type EffectHost, runEffect, startEffect } from './host';
import type { PlayOptions } from './play-super';
import type { ClassicRecipe, ClassicSprite } from './types';

/**
 * Stands in only where a recipe leaves its reach out; a reach of 0 stays 0.
 */
const USUAL_REACH = 150;

/**
 * Holds promises, not finished textures, so sprites that ask for one picture while it still loads
 * share a single request.
 */
const textures = new Map<ClassicSprite, Promise<Texture>>();

/** False, with nothing drawn, when the recipe fails. */
export function playClassic(
  host: EffectHost,
  recipe: ClassicRecipe,
  at: Readonly<Point>,
  options: PlayOptions = {},
): boolean {
  return startEffect('fx2d.classic', (root, lifetime) =>
    startClassic(root, lifetime, host, recipe, at, options),
  );
}

/**
 * The root joins the stage only after the first drawing, so a recipe that throws in `make` or in
 * its first pose never shows.
 */
function startClassic(
  root: Container,
  lifetime: Lifetime,
  host: EffectHost,
  recipe: ClassicRecipe,
  { x, y }: Readonly<Point>,
  options: PlayOptions,
): void {
  const { aim = 0, hold, parent = host.stage, seed = Math.random() * 2 ** 32, zoom = 1 } = options;
  const below = takeVectors(root);
  const between = root.addChild(new Container());
  const above = takeVectors(root, 'add');
  // Registered before the recipe runs: if `make` throws, ending the lifetime still gives both
  // layers back.
  lifetime.add(() => freeVectors(below));
  lifetime.add(() => freeVectors(above));
  root.position.set(x, y);
  root.scale.set(zoom);
  if (recipe.aimed) root.rotation = aim;
  const pose = recipe.make({
    below,
    above,
    reach: recipe.reach ?? USUAL_REACH,
    random: randomStream(seed),
    sprite: (name, tint) => between.addChild(newSprite(name, tint)),
  });

  // A hold of 0.5 in a recipe of 2 seconds starts at 1, and the pose gets 0.5 and 1.
  let time = (hold ?? 0) * recipe.duration;
  const draw = () => {
    below.clear();
    above.clear();
    pose(time / recipe.duration, time);
    below.finish();
    above.finish();
  };
  draw();
  parent.addChild(root);
  runEffect(host, {
    root,
    lifetime,
    step(dt) {
      // A held one is drawn again too: its sprites' pictures may have come in.
      if (hold === undefined) time += dt;
      // Checked before drawing, so no later picture poses a share of 1 or more.
      if (time >= recipe.duration) return false;
      draw();
      return true;
    },
  });
}

/**
 * Returns at once with an empty, invisible sprite; the picture comes in later, and the recipe has
 * to raise the alpha.
 */
function newSprite(name: ClassicSprite, tint = 0xffffff): Sprite {
  const sprite = new Sprite(Texture.EMPTY);
  sprite.anchor.set(0.5);
  sprite.blendMode = 'add';
  sprite.tint = tint;
  sprite.alpha = 0;
  // Pixi keeps a set width and height when the texture changes, so the picture doesn't come in at
  // its own pixel size.
  sprite.width = sprite.height = 1;
  classicTexture(name).then(
    (texture) => {
      // The effect may have ended, and destroyed its sprites, before the picture arrived.
      if (!sprite.destroyed) sprite.texture = texture;
    },
    (error) => report('fx2d.classic.picture', error),
  );
  return sprite;
}

function classicTexture(name: ClassicSprite): Promise<Texture> {
  let texture = textures.get(name);
  if (!texture) {
    texture = loadPicture(`assets/vfx/varnel/${name}.webp`).then((source) => new Texture({ source }));
    // A failed load is forgotten, so the next sprite of that name tries again. Those already
    // waiting still get the error.
    texture.catch(() => textures.delete(name));
    textures.set(name, texture);
  }
  return texture;
}
