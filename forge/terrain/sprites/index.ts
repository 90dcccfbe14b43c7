// The sprites as files.

import { hashSeed, randomStream } from '../../../src/game/core/rng';
import type { Tones } from '../colour';
import type { Picture } from '../picture';
import { dais, plinth, speedPad } from './built';
import { DRESSINGS } from './dressing';
import { CLUTTER, OBSTACLE_SETS, OBSTACLES } from './obstacles';
import { bush, type Model } from './plants';
import { type Framing, renderSprite } from './render';

/**
 * More than the four styles of an arena, so they repeat: variant 5 takes covers[5 % 4], the second
 * style, with a seed of its own.
 */
const COVER_VARIANTS = 8;
const TEAM_TONES: Record<string, Tones> = {
  A: [0x1c48a8, 0x3484ec, 0x8cc8ff],
  B: [0x981c24, 0xe4483c, 0xffa080],
};

const FRAMINGS = {
  cover: { pixels: 384, pitch: 42 },
  standing: { pixels: 256, pitch: 36 },
  small: { pixels: 160, pitch: 40 },
  decal: { pixels: 160, pitch: 86, flat: true },
  platform: { pixels: 384, pitch: 50 },
} satisfies Record<string, Framing>;

/**
 * The list is put together on loading, but a sprite is rendered only when its make is called. The
 * constants it reads must stay above it, while the functions below are hoisted.
 */
export const SPRITES: Picture[] = [
  ...inFolder('terrain/obstacle', OBSTACLES, FRAMINGS.standing),
  ...inFolder('terrain/obstacle', CLUTTER, FRAMINGS.small),
  ...inFolder('terrain/_staging/obstacles', OBSTACLE_SETS, FRAMINGS.standing),
  ...Object.entries(DRESSINGS).flatMap(([map, { covers, props, react, shadow }]) => {
    const folder = `terrain/dressing/${map}`;
    return [
      ...Array.from({ length: COVER_VARIANTS }, (_, variant) =>
        sprite(`${folder}/cover_${variant}`, bush(covers[variant % covers.length]), FRAMINGS.cover),
      ),
      ...props.map((prop, variant) =>
        'flat' in prop
          ? sprite(`${folder}/prop_${variant}`, prop.flat, FRAMINGS.decal)
          : sprite(`${folder}/prop_${variant}`, prop.upright, { ...FRAMINGS.small, shadow }),
      ),
      ...Object.entries(react).map(([variant, model]) =>
        sprite(`${folder}/react_${variant}`, model, FRAMINGS.standing),
      ),
    ];
  }),
  ...Object.entries(TEAM_TONES).map(([team, tones]) =>
    sprite(`heist/dais-${team}`, dais(tones), FRAMINGS.platform),
  ),
  ...inFolder('heist', { speedpad: speedPad, plinth }, { ...FRAMINGS.platform, pitch: 62 }),
];

/**
 * Keys become file names. Obstacles and clutter go to the same folder, so a name used in both
 * would give two pictures one path.
 */
function inFolder(folder: string, models: Record<string, Model>, framing: Framing): Picture[] {
  return Object.entries(models).map(([name, model]) => sprite(`${folder}/${name}`, model, framing));
}

/**
 * The seed comes from the name alone and the stream is started anew in each make, so a repeated
 * call draws the same numbers. A new name or folder changes the random details of the sprite.
 */
function sprite(name: string, model: Model, framing: Framing): Picture {
  const make = () =>
    renderSprite(model(randomStream(hashSeed(name))), framing)
      .webp({ quality: 86, alphaQuality: 90 })
      .toBuffer();
  return { path: `assets/${name}.webp`, make };
}
