// The haunted house seen from its garden, by moonlight. Its door stands open, and there is room on the grass for those
// who have just come out. Upright screens show only the strip with the house.
import type { Composition, FigurePart } from '../landscape/composition';
import { REGIONS } from '../landscape/regions';
import { beam, block, built, light, limb, oval, round } from '../world/shapes';

/**
 * Describes one landscape with the house as its main figure. The house, the tree and the fences
 * are lists of parts around their own foot, with y negative upward; `pane` adds the windows to the
 * house, and `fence` makes a row of posts from their x positions. The composition at the end
 * recolours the dusk region and sets each figure down with a place and a scale. Several numbers
 * there depend on one another, so a figure can seldom be moved alone.
 */
const WALL = '#7a5cb4';
const SIDE_WALL = '#66499e';
const ROOF = '#463a86';
const TRIM = '#c2a4ea';
const WOOD = '#6a4560';
const STONE = '#8f88b8';
const LAMPLIGHT = '#ffb63c';
const BARK = '#4a3a68';

/** A frame, its light, and the bars before it. */
function pane(x: number, sill: number, width: number, height: number): FigurePart[] {
  // The cross bar sits at 45% of the height, a little under the true middle. With a sill at -196
  // and a height of 62 that is about y -224.
  const middle = sill - height * 0.45;
  return [
    ...built(WOOD, block(x, sill + 5, width + 14, height + 12, width + 10)),
    ...light(LAMPLIGHT, block(x, sill, width, height, width - 3)),
    ...built(WOOD, block(x, sill, 4, height), block(x, middle + 2, width, 4)),
    ...built(TRIM, block(x, sill + 9, width + 22, 7)),
  ];
}

/**
 * Ordered from what lies behind to what stands before: chimney ahead of roof, walls ahead of
 * windows, doorway ahead of the open door. The beam starts as wide as the dark doorway, from x -66
 * to 0, and spreads to 380 units at y 240; the door leaf hangs on the doorway's left edge. A
 * change to the doorway must reach all three.
 */
const HOUSE: readonly FigurePart[] = [
  ...beam('#ffb648', '-66,0 0,0 150,240 -230,240'),
  ...built(STONE, block(118, -210, 30, 92, 34), block(118, -296, 44, 12)),
  ...built(SIDE_WALL, '34,2 30,-158 172,-152 164,2'),
  ...built(ROOF, '8,-140 92,-246 108,-246 196,-134 182,-122 20,-128'),
  ...built(WALL, '-156,2 -164,-150 44,-156 40,2'),
  ...built(ROOF, '-192,-134 -118,-216 24,-220 74,-140 58,-128 -180,-122'),
  ...built(WALL, '-100,-128 -108,-292 -12,-296 -10,-128'),
  ...built(TRIM, '-114,-282 -114,-294 -4,-298 -4,-286'),
  ...built(ROOF, '-136,-280 -66,-432 -56,-434 16,-286 2,-276 -122,-270'),
  ...built(TRIM, limb('-62,-426 -60,-470', 6, 3)),
  ...round(TRIM, oval(-61, -452, 8)),
  ...pane(-59, -196, 40, 62),
  ...pane(-118, -52, 36, 50),
  ...pane(106, -58, 42, 52),
  ...round(WOOD, oval(102, -178, 21)),
  ...light(LAMPLIGHT, oval(102, -178, 14)),
  ...built(STONE, '-94,12 -86,-10 20,-10 30,12'),
  ...built(TRIM, '-76,-8 -78,-84 -34,-116 12,-84 10,-8'),
  ...built('#2c1844', '-64,-8 -66,-76 -34,-100 0,-76 -2,-8'),
  ...light('#ffab3c', '-58,-8 -59,-73 -34,-94 -7,-73 -9,-8'),
  ...built('#8a5068', '-64,-6 -66,-76 -92,-92 -92,10'),
  ...built(ROOF, '-96,-82 -34,-134 32,-82 20,-74 -34,-112 -84,-74'),
];

const BARE_TREE: readonly FigurePart[] = [
  ...round(
    BARK,
    limb('0,8 8,-90 -10,-170 18,-260', 36, 8),
    limb('2,-110 52,-170 60,-240', 16, 4),
    limb('-4,-150 -66,-196 -84,-262', 16, 4),
    limb('46,-164 96,-186 124,-178', 9, 3),
    limb('-58,-190 -112,-192 -136,-216', 8, 3),
  ),
];

/**
 * Posts must come in order from left to right and there must be at least one, since the rail runs
 * from the first to the last. Heights repeat in threes: 78, 86, 94, then 78 again.
 */
const fence = (...posts: number[]): FigurePart[] => [
  ...built(WOOD, `${posts[0]},-44 ${posts[0]},-54 ${posts.at(-1)},-48 ${posts.at(-1)},-38`),
  ...built(WOOD, ...posts.map((x, index) => block(x, 6, 14, 78 + (index % 3) * 8, 5))),
];

/**
 * The colours after the spread replace those of the dusk region. The far figure is the bright disc
 * on the sun's point: its foot is at y 560 and the oval 298 higher, which gives 262, the sun's own
 * y. Move both together. The doorway's middle, -33 at scale 0.7 from x 1322, falls at about 1299,
 * beside `valleyX`, and the two fences leave a gap in front of it, from about 1243 to 1400.
 */
export const ESCAPE_SCENE: Composition = {
  region: {
    ...REGIONS.dusk,
    sky: ['#0f1140', '#343a94', '#8d86da'],
    sun: '#dfe2ff',
    far: ['#6f74bc', '#363c84'],
    mid: ['#47609c', '#222f68'],
    near: ['#35667e', '#162a50'],
    ground: ['#4a8a86', '#193a5a'],
    bloom: '#d8c2ff',
  },
  seed: 313,
  sun: [1456, 262],
  valleyX: 1300,
  drop: -90,
  rises: [210, 130, 90],
  lake: 0,
  clouds: [
    [110, 210, 92],
    [1120, 140, 66],
    [1610, 220, 84],
  ],
  // Its foot is where a figure's shade lies, which the hills hide.
  far: [{ kind: 'figure', x: 1456, y: 560, scale: 1, parts: light('#fff4cf', oval(0, -298, 70)) }],
  near: [
    { kind: 'figure', x: 1164, y: 596, scale: 0.66, parts: BARE_TREE },
    { kind: 'figure', x: 1322, y: 612, scale: 0.7, parts: HOUSE },
    { kind: 'figure', x: 1226, y: 634, scale: 0.64, parts: fence(-96, -64, -32, 0, 26) },
    { kind: 'figure', x: 1400, y: 638, scale: 0.64, parts: fence(0, 30, 60, 92, 122) },
    { kind: 'pumpkin', x: 1374, y: 642, scale: 0.46 },
    { kind: 'pumpkin', x: 1406, y: 656, scale: 0.3 },
  ],
  foreground: [
    [-30, 1040, 200],
    [1700, 1030, 190],
  ],
  path: true,
  dim: 0.1,
};
