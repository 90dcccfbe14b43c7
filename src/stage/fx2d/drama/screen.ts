// What covers the whole screen for a moment, with the caster at its centre.
import { CanvasSource, type Container, Sprite, Texture } from 'pixi.js';
import type { Lifetime } from '../../../base/platform/lifetime';
import { newSurface, radialSprite } from '../canvas';
import {
  artReady,
  freeSprite,
  mixTints,
  type Point,
  ringStrip,
  sizeTo,
  TAU,
  takeShape,
  takeSprite,
} from '../engine';
import { clamp01, during, easeOut, fade, progress, type SuperKit } from '../player';

/**
 * Makes the screen-wide drawings of a drama. Each maker creates its sprites once in the given
 * parent and returns a function that sets their look afresh from the time, so moments may be
 * skipped without harm. Pooled sprites and ring strips are tied to the lifetime as soon as they
 * exist, and go back or are destroyed when it ends.
 */
const SPEED_LINES = [26, 34, 44] as const;
const VIGNETTE_SIDE = 128;
const VIGNETTE_STOPS = [
  [0, 'rgb(255 255 255 / 0)'],
  [0.55, 'rgb(255 255 255 / 0.12)'],
  [1, '#fff'],
] as const;

export interface Screen {
  width: number;
  height: number;
  caster: Readonly<Point>;
  kit: SuperKit;
  /** Of evolution, from 0 to 2. */
  stage: number;
  isLight: boolean;
  random: () => number;
  lifetime: Lifetime;
}

/**
 * Takes the seconds since the drama began, not the length of a step.
 */
type Draw = (time: number) => void;

/**
 * Shared by all dramas and painted at the first one; the kit's colour comes from the sprite's
 * tint, which is why the stops are white.
 */
let vignetteTexture: Texture | undefined;

/** Leaves the middle clear. */
export function vignette(parent: Container, { width, height, kit, isLight }: Screen): Draw {
  vignetteTexture ??= paintVignette();
  const sprite = parent.addChild(new Sprite(vignetteTexture));
  sprite.setSize(width, height);
  // Mostly black with a hint of the kit: a deep of 0xff0000 becomes 0x2d0000.
  sprite.tint = mixTints(0, kit.deep, 0.18);
  const strongest = isLight ? 0.35 : 0.7;
  return (time) => {
    sprite.alpha = strongest * clamp01(time / 0.07) * fade(time, 0.38, 0.88);
  };
}

function paintVignette(): Texture {
  const pen = newSurface(VIGNETTE_SIDE, VIGNETTE_SIDE);
  if (!pen) return Texture.EMPTY;
  radialSprite(pen, 18, VIGNETTE_STOPS);
  return new Texture({ source: new CanvasSource({ resource: pen.canvas }) });
}

export function flash(parent: Container, { width, height, kit, stage, isLight, lifetime }: Screen): Draw {
  const sprite = takeShape('white', parent, 'add');
  lifetime.add(() => freeSprite(sprite));
  sprite.anchor.set(0);
  sprite.setSize(width, height);
  sprite.tint = kit.hot;
  // 0.5 at stage 0 and 0.74 at stage 2; a light drama keeps a quarter of that.
  const strongest = (0.5 + 0.12 * stage) * (isLight ? 0.25 : 1);
  return (time) => {
    // The square makes it drop fast: after 0.1 seconds a quarter is left, and from 0.2 on nothing.
    sprite.alpha = strongest * (1 - clamp01(time / 0.2)) ** 2;
  };
}

/** One for each evolution. */
export function flares(parent: Container, { width, height, caster, kit, stage, lifetime }: Screen): Draw {
  // Stage 0 or missing art gives an empty list, and the function returned below then does nothing.
  const sprites = [kit.hot, kit.mid].slice(0, artReady() ? stage : 0).map((tint) => {
    const sprite = takeSprite('flare', parent);
    lifetime.add(() => freeSprite(sprite));
    sprite.position.copyFrom(caster);
    sprite.tint = tint;
    return sprite;
  });
  return (time) => {
    for (const [index, sprite] of sprites.entries()) {
      const share = progress(time, 0.02 * index, 0.02 * index + 0.5);
      // Never below 2 pixels, though the eased share starts from nothing.
      sizeTo(sprite, Math.max(2, Math.min(width, height) * (0.75 + 0.5 * index) * easeOut(share)));
      sprite.rotation = time * (index === 0 ? 2.2 : -2.2);
      sprite.alpha = during(share, 0.7 * (1 - share) ** 2);
    }
  };
}

export function rings(parent: Container, { caster, kit, stage, lifetime, ...screen }: Screen): Draw {
  const reach = reachOf(screen, stage);
  const strips = Array.from({ length: 2 + stage }, () => ringStrip(parent, 'add'));
  for (const strip of strips) lifetime.add(() => strip.destroy());
  return (time) => {
    for (const [index, strip] of strips.entries()) {
      // Each ring starts 0.09 seconds after the one before and lasts 0.1 longer: the second runs
      // from 0.09 to 0.74.
      const share = progress(time, 0.09 * index, 0.09 * index + 0.55 + 0.1 * index);
      // A strip keeps the shape it was last given, so it has to be hidden outside its own time.
      if (share === 0 || share === 1) {
        strip.hide();
        continue;
      }
      const radius = reach * easeOut(share) * (1 - 0.22 * index);
      const width = (index === 0 ? 16 : 7) * (1 - share) + 1.5;
      const alpha = 0.75 * (1 - share) * (1 - 0.4 * share);
      strip.set(caster.x, caster.y, radius, width, index === 0 ? kit.mid : kit.hot, alpha);
    }
  };
}

/** A light drama has none. */
export function speedLines(parent: Container, screen: Screen): Draw {
  const { caster, kit, stage, isLight, random, lifetime } = screen;
  const count = isLight ? 0 : SPEED_LINES[stage];
  const reach = reachOf(screen, stage);
  const lines = Array.from({ length: count }, (_, index) => {
    const sprite = takeShape('white', parent, 'add');
    lifetime.add(() => freeSprite(sprite));
    // Anchored at the inner end, so its width grows outwards along its rotation.
    sprite.anchor.set(0, 0.5);
    sprite.tint = kit.hot;
    // Evenly spread around the caster, then shifted by up to 0.1 radians either way so the lines
    // don't look regular.
    sprite.rotation = (index / count) * TAU + (random() - 0.5) * 0.2;
    return { sprite, length: 0.55 + random() * 0.45 };
  });
  return (time) => {
    const share = clamp01(time / 0.3);
    // The band that holds the lines moves outwards within 0.3 seconds: its inner edge goes from
    // 0.1 to 0.65 of the reach, its outer edge from 0.28 to 1.18.
    const inner = reach * (0.1 + 0.55 * easeOut(share));
    const outer = reach * (0.28 + 0.9 * easeOut(share));
    for (const { sprite, length } of lines) {
      // A length of 1 fills the band, and the shortest, 0.55, covers it from 0.225 to 0.55. The
      // end therefore always lies beyond the start.
      const start = inner + ((outer - inner) * (1 - length)) / 2;
      const end = inner + (outer - inner) * length;
      sprite.position.set(
        caster.x + Math.cos(sprite.rotation) * start,
        caster.y + Math.sin(sprite.rotation) * start,
      );
      sprite.setSize(end - start, 3.5 * (1 - share) + 1);
      sprite.alpha = during(share, 0.8 * (1 - share));
    }
  };
}

function reachOf({ width, height }: Pick<Screen, 'width' | 'height'>, stage: number): number {
  // A screen of 1280 by 720 gives 768 at stage 0 and about 973 at stage 2.
  return Math.max(width, height) * (0.6 + 0.08 * stage);
}
