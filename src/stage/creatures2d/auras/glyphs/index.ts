// The small painted pictures that auras are made of. Each is painted once for a colour and then only stamped.
import { type Pen, type Sprite, spriteCache } from '../../../fx2d/canvas';
import { Easel } from './easel';
import { bat, bell, candy, fir, ghost, heart, lantern, pumpkin, pumpkinFace, web } from './festive';
import { bolt, bubble, ember, flake, gem, holly, leaf, moon, petal, star } from './nature';

export type GlyphName = keyof typeof PAINTERS;

const SIDE = 96;
/** Of a glyph that is drawn as large as the creature. */
const LARGE_SIDE = 288;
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
  bolt,
  moon,
  fir,
  web,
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
  bolt: 1.6,
  moon: 1.2,
  fir: 1.6,
  web: 1.1,
};

const sprites = spriteCache();
const largeSprites = spriteCache();

/** Only the bat has a `variant`: the level of its wings. */
export function glyphSprite(name: GlyphName, colour: string, variant = 0): Sprite {
  return sprites(`${name}${colour}${variant}`, SIDE, (pen) => paint(pen, SIDE, name, colour, variant));
}

export function largeGlyphSprite(name: GlyphName, colour: string): Sprite {
  return largeSprites(`${name}${colour}`, LARGE_SIDE, (pen) => paint(pen, LARGE_SIDE, name, colour, 0));
}

function paint(pen: Pen, side: number, name: GlyphName, colour: string, variant: number): void {
  const unit = side / 2 / EXTENTS[name];
  pen.setTransform(unit, 0, 0, unit, side / 2, side / 2);
  PAINTERS[name](new Easel(pen, colour), variant);
}
