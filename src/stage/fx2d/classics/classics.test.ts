// @vitest-environment happy-dom
import { Container, Graphics, type Rectangle, Sprite, Texture } from 'pixi.js';
import { expect, it } from 'vitest';
import { randomStream } from '../../../game/core/rng';
import { SPECIES_IDS, type SpeciesId } from '../../../game/rules/creatures';
import { freeVectors, takeVectors } from '../engine';
import { CLASSICS } from '.';

/**
 * Plays the recipes without a renderer and measures what they leave on the stage. `picturesOf`
 * builds one recipe, poses it at the given moments and notes the bounds and the number of shapes;
 * the tests compare these numbers. The random stream has a fixed seed, so each run sees the same
 * picture.
 */
interface Picture {
  bounds: Rectangle;
  /** Shapes and lines on the lower layer. */
  shapesBelow: number;
  sprites: readonly Sprite[];
}

/** What a super shows at some moments of its progress, from 0 to 1. */
function picturesOf(id: SpeciesId, moments: readonly number[]): Picture[] {
  const { duration, reach = 150, make } = CLASSICS[id];
  const stage = new Container();
  const [below, above] = [takeVectors(stage), takeVectors(stage, 'add')];
  const sprites: Sprite[] = [];
  const pose = make({
    above,
    below,
    reach,
    random: randomStream(7),
    sprite() {
      // The picture and tint a recipe asks for are ignored: each sprite is plain white, so no
      // textures have to be loaded.
      sprites.push(stage.addChild(new Sprite(Texture.WHITE)));
      return sprites[sprites.length - 1];
    },
  });
  const pictures = moments.map((progress) => {
    // The vector layers start empty for each moment, as a recipe draws its shapes anew. Sprites
    // stay and are only posed again.
    above.clear();
    below.clear();
    pose(progress, progress * duration);
    above.finish();
    below.finish();
    const shapesBelow = below.view instanceof Graphics ? below.view.context.instructions.length : 0;
    // The bounds are cloned to keep this moment's values. The sprites are shared by all pictures,
    // so afterwards they show the last moment.
    return { bounds: stage.getLocalBounds().rectangle.clone(), shapesBelow, sprites };
  });
  freeVectors(above);
  freeVectors(below);
  return pictures;
}

it.each(SPECIES_IDS)('%s fills its place and never leaves it', (id) => {
  const pictures = picturesOf(
    id,
    Array.from({ length: 21 }, (_, index) => index / 20),
  );
  const widths = pictures.map(({ bounds }) => bounds.width);
  // Written as a negation so that NaN, which fails both comparisons, is reported too.
  expect(widths.filter((width) => !(width >= 0 && width < 700))).toEqual([]);
  expect(Math.max(...widths)).toBeGreaterThan(100);
  for (const { x, y, alpha, rotation } of pictures[0].sprites)
    expect([x, y, rotation, alpha].filter((value) => !Number.isFinite(value))).toEqual([]);
});

it('covers the whole reach with 61 cells of ice', () => {
  expect(picturesOf('glacieraptor', [0.6])[0].shapesBelow).toBe(61);
});

it('takes a quill away once it has arrived', () => {
  const [flying, arrived] = picturesOf('thornraven', [0.3, 0.6]);
  expect(flying.bounds.right).toBeGreaterThan(150);
  expect(arrived.bounds.right).toBeLessThan(50);
});

it('crackles by its own time, not with every picture', () => {
  // The ring jumps outwards every 0.05 of its 0.95 seconds.
  const [first, same, next] = picturesOf('thundermane', [0.055, 0.1, 0.11]).map(({ bounds }) => bounds.width);
  // In seconds the moments are about 0.052, 0.095 and 0.105: two lie in the same step, the third
  // in the next.
  expect(same).toBe(first);
  expect(next).toBeGreaterThan(first + 20);
});
