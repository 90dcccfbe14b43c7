// What stands close to the eye in the menus' landscapes, so that each page has a place of its own. At scale 1 a piece
// is as tall as a cottage; all but the fence suit the lower corners, which no panel covers.
import type { FigurePart, Landmark } from './landscape/composition';
import { block, built, light, limb, oval, pair, round, star } from './world/shapes';

/**
 * Builds foreground figures as plain lists of parts, each part made by a shape helper and spread
 * into the list. In these lists x is counted from the figure's middle, and y is about 0 at the
 * foot and negative upward, so a piece knows nothing of where it will stand. Pieces that come in
 * several colours are functions; the others are constants made once, when the module loads.
 * `standing` is the last step: it ties a list to places and scales and gives the landmarks for a
 * composition.
 */
const WOOD = '#b87a44';
const DARK_WOOD = '#7c4c30';
const STONE = '#a8a0b4';
const PAPER = '#fff0cc';
const GOLD = '#ffc62e';
/**
 * Ordered from the outer tongue to the inner one. The campfire's shapes shrink along with them:
 * 124 units wide with the tip at -170, then 76 and -118, then 36 and -76. The beacon takes the
 * first two only.
 */
const FLAMES = ['#ff7a1c', '#ffb02c', '#fff0a0'];

type Spot = readonly [x: number, y: number, scale: number];
type Piece = readonly FigurePart[];

/**
 * Gives one landmark for each spot, in the order of the spots, and an empty list when there are
 * none. They share one `parts` array, so it has to stay unchanged once it is placed.
 */
export const standing = (parts: Piece, ...spots: Spot[]): Landmark[] =>
  spots.map(([x, y, scale]) => ({ kind: 'figure', parts, x, y, scale }));

/** A long banner with a star, on a gilded pole. */
export const banner = (colour: string): Piece => [
  ...built(DARK_WOOD, block(0, 4, 14, 330, 11)),
  ...round(GOLD, oval(0, -334, 13)),
  ...built(WOOD, '-62,-296 -62,-308 62,-308 62,-296'),
  ...built(colour, '-54,-298 54,-298 50,-84 0,-124 -50,-84'),
  ...built(GOLD, star(0, -214, 34, 15, 5)),
];

export const CAMPFIRE: Piece = [
  ...round(STONE, ...[-84, -52, 52, 84].map((x) => oval(x, -6, 24, 18))),
  ...built(DARK_WOOD, ...pair(limb('-76,-4 46,-44', 24, 18))),
  ...light(FLAMES[0], '-56,-26 -64,-84 -34,-70 -30,-136 2,-96 22,-170 36,-92 60,-100 52,-26'),
  ...light(FLAMES[1], '-36,-24 -38,-66 -14,-64 4,-118 22,-62 38,-66 34,-24'),
  ...light(FLAMES[2], '-18,-24 -16,-46 2,-76 16,-46 16,-24'),
  ...round(STONE, ...[-34, 0, 34].map((x) => oval(x, 6, 24, 17))),
];

/** For those who sit around a fire. */
export const LOG_SEAT: Piece = [
  ...built(DARK_WOOD, block(-74, 8, 30, 34), block(74, 8, 30, 34)),
  ...round(WOOD, '-128,-22 -124,-64 124,-64 128,-22'),
  ...round('#eac890', oval(122, -43, 17, 23)),
  ...round(WOOD, oval(122, -43, 8, 12)),
];

/**
 * The three pins are placed by the sheets they hold: each sits at the middle of a sheet's top
 * edge, 8 or 9 units below it. The first sheet's top runs from x -98 to -34 at about y -194, so
 * its pin is at (-66, -186). Move a sheet and its pin together.
 */
export const NOTICE_BOARD: Piece = [
  ...built(DARK_WOOD, ...pair(block(-112, 6, 24, 250))),
  ...built(WOOD, '-128,-74 -128,-222 128,-222 128,-74'),
  ...built('#d04c3c', '-160,-212 -112,-268 112,-268 160,-212'),
  ...built(PAPER, '-104,-112 -98,-196 -34,-192 -40,-108', '-18,-126 -16,-202 44,-200 42,-124'),
  ...built('#bfe4ff', '58,-96 56,-168 112,-172 114,-100'),
  ...round('#f0483c', oval(-66, -186, 8), oval(14, -192, 8), oval(85, -161, 8)),
  ...built(DARK_WOOD, ...[-170, -152].map((y) => `-84,${y} -84,${y + 6} -54,${y + 6} -54,${y}`)),
];

/** A bowl of fire on a pillar. */
export const BEACON: Piece = [
  ...built(STONE, block(0, 6, 120, 34), block(0, -24, 74, 130, 58)),
  ...built('#d8a03c', '-26,-150 -66,-196 66,-196 26,-150'),
  ...light(FLAMES[0], '-56,-194 -66,-246 -38,-236 -28,-300 0,-256 24,-326 40,-248 64,-256 56,-194'),
  ...light(FLAMES[1], '-36,-194 -38,-232 -12,-230 6,-278 24,-228 38,-232 36,-194'),
];

export const tent = (colour: string): Piece => [
  ...built(DARK_WOOD, limb('0,-220 0,-300', 9, 7)),
  ...built(GOLD, '4,-298 66,-278 4,-256'),
  ...built(colour, '-190,4 -116,-110 0,-236 116,-110 190,4'),
  ...built(PAPER, ...pair('-130,4 -82,-108 -8,-230 -40,-100 -70,4')),
  ...built('#3c2448', '-46,4 0,-150 46,4'),
];

export const FENCE: Piece = [
  ...built(WOOD, '-300,-50 -300,-72 300,-78 300,-56', '-300,-102 -300,-122 300,-126 300,-106'),
  ...built(DARK_WOOD, ...[-240, -80, 80, 240].map((x) => block(x, 8, 34, 160, 26))),
];

export const LANTERN: Piece = [
  ...built(DARK_WOOD, block(0, 6, 20, 280, 16), limb('0,-262 44,-286 80,-262', 14, 10)),
  ...built(GOLD, '58,-236 70,-254 94,-254 106,-236'),
  ...light('#ffd870', '62,-234 66,-184 98,-184 102,-234'),
  ...built(GOLD, '60,-186 66,-174 98,-174 104,-186'),
];

/** What waits at the end of the road. */
export const TROPHY: Piece = [
  ...built(STONE, block(0, 6, 200, 40, 186), block(0, -32, 150, 50, 140)),
  ...round(GOLD, ...pair('-66,-240 -124,-244 -128,-176 -52,-152 -50,-170 -106,-188 -104,-224 -66,-222')),
  ...round('#f0a020', block(0, -80, 92, 22, 60), block(0, -98, 30, 52, 26)),
  ...round(GOLD, '-78,-262 -76,-180 -36,-132 36,-132 76,-180 78,-262'),
  ...built('#fff0a0', star(0, -204, 36, 16, 5)),
];

/**
 * The upper board points right, with its tip at x 140, and the lower one left, with its tip at
 * -126. They stay 18 units apart, from y -174 to -156.
 */
export const SIGNPOST: Piece = [
  ...built(DARK_WOOD, block(0, 6, 26, 250, 20)),
  ...built(WOOD, '-24,-226 -24,-174 108,-174 140,-200 108,-226'),
  ...built('#d89c5c', '24,-156 24,-108 -96,-108 -126,-132 -96,-156'),
];

/** Straw, with a painted target. */
export const TARGET: Piece = [
  ...built(DARK_WOOD, ...pair(limb('-10,-170 -74,6', 18, 16))),
  ...round('#e8c070', oval(0, -138, 104)),
  ...round('#f8f4ec', oval(0, -138, 84)),
  ...round('#f0483c', oval(0, -138, 62)),
  ...round('#f8f4ec', oval(0, -138, 40)),
  ...round('#f0483c', oval(0, -138, 20)),
];
