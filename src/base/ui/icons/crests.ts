// Rank crests share one shield; each rank adds something to it, so they read without colour.
import { mark, piece } from './clay';
import { CREAM, deep, GOLD, GREEN, lit, PINK, RED } from './palette';
import { poly, starPath } from './shapes';

/**
 * Builds the markup of the rank crests from a few shared parts. The outlines are fixed when the
 * module loads, and the small functions below mould them in the colour they are given. Each crest
 * joins its parts back to front: wings behind the shield, the emblem on it and the crown over its
 * top edge.
 */
const CREST = 'M32 12C37 16 43 18 49 18C51 36 46 49 32 57C18 49 13 36 15 18C21 18 27 16 32 12z';
const FIELD =
  'M32 18C36 21 40 22.5 44.5 23C45.5 36 41.5 45 32 51.5C22.5 45 18.5 36 19.5 23C24 22.5 28 21 32 18z';
const SPROUT = 'M32 46C31 38 33 31 41 26C42 36 39 42 32 46M32 46C30 40 28 36 23 34C23 41 26 45 32 46z';
const LEFT_WING = poly('20,20 4,12 7,24 4,27 10,35 10,40 20,45', 2.5);
/**
 * Mirrors the left wing about x = 32, so each x is 64 minus its partner: change both together. The
 * inner edges at 20 and 44 lie behind the shield.
 */
const RIGHT_WING = poly('44,20 60,12 57,24 60,27 54,35 54,40 44,45', 2.5);
const METAL = { rookie: '#a9c26a', bronze: '#d98a4e', silver: '#c8d5e0', gold: GOLD, crystal: '#6fe3f5' };

export const CRESTS = {
  rookie: () => shield(METAL.rookie) + piece(SPROUT, GREEN, { line: 2.5, lift: 1.5 }),
  bronze: () => shield(METAL.bronze) + star(CREAM),
  silver: () => wings(lit(METAL.silver, 0.25)) + shield(METAL.silver) + star(CREAM),
  gold: () => wings(lit(METAL.gold, 0.25)) + shield(METAL.gold) + star(RED) + crown(lit(GOLD, 0.2)),
  crystal: () =>
    wings('#f7fbff') +
    shield(METAL.crystal) +
    piece(poly('32,22 41,32 32,48 23,32', 1.5), PINK, { line: 3, lift: 2.5 }) +
    crown(GOLD),
};

/**
 * The field uses a power of 2.3 instead of the usual 1.75, so it comes out darker: a channel of
 * 169 falls to about 85 rather than 107. At 0.55 opacity the metal still shows through.
 */
function shield(colour: string): string {
  return piece(CREST, colour, { lift: 4 }) + mark(FIELD, deep(colour, 2.3), 0.55);
}

function wings(colour: string): string {
  return piece(LEFT_WING, colour, { lift: 2.5 }) + piece(RIGHT_WING, colour, { lift: 2.5 });
}

function star(colour: string): string {
  return piece(starPath(32, 35, 11.5, 5.4, 5, 1.5), colour, { line: 3, lift: 2 });
}

function crown(colour: string): string {
  return piece(poly('20,6 27,12 32,3 37,12 44,6 42,18 22,18', 1.5), colour, { line: 3, lift: 2 });
}
