// The small painted pictures that auras are made of. Each is painted once for a colour and then only stamped.
import { type Sprite, spriteCache } from '../../../fx2d/canvas';
import { Easel } from './easel';
import { bat, bell, candy, ghost, heart, lantern, pumpkin, pumpkinFace } from './festive';
import { bubble, ember, flake, gem, holly, leaf, petal, star } from './nature';

export type GlyphName = keyof typeof PAINTERS;

const SIDE = 96;
const PAINTERS = {
  star,
  flake,
  leaf,
  petal,
  holly,
  ember,
  bubble,
  gem,
  bat,
  pumpkin,
  pumpkinFace,
  ghost,
  candy,
  bell,
  heart,
  lantern,
};

/** How far each reaches from its middle, in particle sizes. */
export const EXTENTS: Record<GlyphName, number> = {
  star: 1.7,
  flake: 1.2,
  leaf: 1.4,
  petal: 1.15,
  holly: 1.55,
  ember: 1.75,
  bubble: 1.2,
  gem: 1.45,
  bat: 2.1,
  pumpkin: 1.35,
  pumpkinFace: 1.35,
  ghost: 1,
  candy: 1.75,
  bell: 1.9,
  heart: 1.25,
  lantern: 1.55,
};

const sprites = spriteCache();

/** Only the bat has a `variant`: the level of its wings. */
export function glyphSprite(name: GlyphName, colour: string, variant = 0): Sprite {
  return sprites(`${name}${colour}${variant}`, SIDE, (pen) => {
    const unit = SIDE / 2 / EXTENTS[name];
    pen.setTransform(unit, 0, 0, unit, SIDE / 2, SIDE / 2);
    PAINTERS[name](new Easel(pen, colour), variant);
  });
}
