// The one thing that each place is known by. Its card paints it, and its emblem moulds it.
import type { EventId } from '../../../src/game/meta/world/events';
import type { RegionId } from '../../../src/game/meta/world/regions';
import type { FigurePart } from '../landscape/composition';
import { block, bolt, built, crystals, light, limb, oval, pair, round, shard, star } from './shapes';

/**
 * Describes a landmark for each region and event as an ordered list of coloured parts. The parts
 * stand on y 0 around x 0, with negative y upwards, and most reach about 300 units high, which is
 * the size that moulded scales down for an emblem. The helpers wrap point strings in a colour and
 * a kind, and several shapes given to one call share both. Small builders such as toadstool, coin
 * and flask return whole groups of parts, which the table spreads into its lists. Later parts lie
 * over earlier ones.
 */
const FIRE = '#ff8a1c';
/**
 * Shared by thunder and stormcolosseum, so a change here shows in both bolts. FIRE links
 * moltencore and mutationshow in the same way, while other flames in the table have colours of
 * their own.
 */
const SPARK = '#ffe640';

/**
 * All widths follow from cap, and height only lifts it. The cap starts 14 below the top of the
 * stem, so no gap shows between them. For toadstool(8, 196, 116) the rim lies at y -182 and runs
 * from x -131.2 to 147.2, and the upper corners are at y -294.6. The two glowing spots are placed
 * in shares of cap and so stay on it at any size.
 */
const toadstool = (x: number, height: number, cap: number, colour: string): FigurePart[] => [
  ...built('#e4d8f4', block(x, 0, cap * 0.44, height, cap * 0.28)),
  ...round(
    colour,
    `${x - cap * 1.2},${14 - height} ${x - cap * 0.8},${-height - cap * 0.85} ${x + cap * 0.8},${-height - cap * 0.85} ${x + cap * 1.2},${14 - height}`,
  ),
  ...light(
    '#7df0e0',
    oval(x - cap * 0.4, -height - cap * 0.36, cap * 0.14),
    oval(x + cap * 0.3, -height - cap * 0.5, cap * 0.11),
  ),
];
/**
 * Three layers that need this order: a dark disc, a lighter face of 0.76 its size, and a star in
 * the colour of the rim. At size 96 the face has a radius of about 73, which leaves a rim of 23.
 */
const coin = (x: number, y: number, size: number): FigurePart[] => [
  ...round('#e89c1c', oval(x, y, size)),
  ...round('#ffd84c', oval(x, y, size * 0.76)),
  ...built('#e89c1c', star(x, y, size * 0.52, size * 0.24, 5)),
];
/**
 * Everything is measured in size, the radius of the bulb, whose centre lies one size above the
 * ground so that it rests on y 0. The liquid is painted after the glass and is smaller than it,
 * with its lowest point 0.2 of size above the ground. The stopper comes last and covers the top of
 * the neck. Only the liquid takes the colour. A flask of size 110 is about 326 high.
 */
const flask = (x: number, size: number, colour: string): FigurePart[] => [
  ...built('#cfeef0', block(x, -size * 1.6, size * 0.6, size * 1.1)),
  ...round('#cfeef0', oval(x, -size, size)),
  ...light(colour, oval(x, -size * 0.9, size * 0.76, size * 0.7)),
  ...built('#a8703c', block(x, -size * 2.6, size * 0.7, size * 0.36)),
];
/**
 * One strand as a string of 15 points, 21 units apart in height, from 0,0 up to y -294. The sine
 * advances by 0.62 radians a step and swings 62 units to each side, so step 1 gives 36,-21 and the
 * last step 42,-294. The argument is a factor for the swing: 1 and -1 give two mirrored strands
 * that cross, as dnalab uses them.
 */
const wave = (from: number) =>
  Array.from(
    { length: 15 },
    (_, step) => `${Math.round(Math.sin(step * 0.62) * 62 * from)},${-step * 21}`,
  ).join(' ');

/**
 * The key type asks for an entry for each region and each event, so a new id does not compile
 * until it has a landmark. Shading is often a second shape over the first with shared corners: in
 * obsidianspires the lighter faces reuse the left foot and the peak of each spire, so moving a
 * peak means changing both lists. In speedtrial eight squares of 40 fill the 320 wide banner, and
 * even and odd ones take the upper and lower row, which makes the chequers.
 */
export const LANDMARKS: Record<RegionId | EventId, FigurePart[]> = {
  emberwild: [
    ...built('#6a3434', limb('0,0 -8,-70 4,-150', 62, 26), ...pair(limb('0,-70 -56,-112 -78,-160', 26, 12))),
    ...round(
      '#f0481c',
      '-150,-110 -176,-190 -128,-264 -96,-216 -60,-290 10,-372 50,-260 104,-290 126,-220 176,-170 120,-100 0,-130',
    ),
    ...round('#ffa02c', '-96,-130 -100,-200 -50,-200 4,-310 40,-200 96,-210 84,-126 0,-140'),
    ...light('#ffe070', '-30,-150 -22,-186 2,-228 24,-184 28,-150 0,-138'),
  ],
  tidereef: [
    ...built(
      '#ff6470',
      limb('0,0 4,-110 -8,-200 0,-286', 62, 28),
      ...pair(limb('0,-50 -80,-90 -118,-150 -124,-212', 44, 26)),
      ...pair(limb('0,-150 -52,-190 -62,-250', 32, 22)),
    ),
    ...round('#ffb0a0', oval(0, -286, 21), ...pair(oval(-124, -212, 19)), ...pair(oval(-62, -250, 17))),
    ...round('#f4e0d0', '-160,14 -150,-70 -50,-70 -40,14'),
    ...built('#ffb02c', star(92, -34, 52, 22, 5)),
  ],
  verdant: [
    ...built('#a06c3c', '-96,0 -56,-36 -44,-110 -76,-180 76,-180 44,-110 56,-36 96,0'),
    ...round('#2f9c48', oval(-92, -196, 70, 56), oval(92, -196, 70, 56)),
    ...round('#58c048', oval(0, -236, 104, 74)),
    ...round('#90dc54', oval(-28, -262, 52, 34)),
    ...light('#ffd860', '-22,0 -24,-48 0,-78 24,-48 22,0'),
  ],
  thunder: [
    ...built('#a87c94', '-164,0 -118,-52 -108,-150 96,-150 110,-60 164,0'),
    ...built('#c89ca4', block(-6, -92, 216, 20, 210), block(-6, -138, 226, 24)),
    ...round('#56508c', oval(-70, -286, 64, 32), oval(66, -290, 72, 34), oval(0, -306, 66, 40)),
    ...light(SPARK, bolt(0, -290, 1.5)),
  ],
  stonepeak: [
    ...built('#8c8478', '-176,0 -104,-170 -30,0', '30,0 112,-196 176,0'),
    ...built('#b0a088', '-132,0 -70,-170 0,-310 64,-180 132,0'),
    ...built('#f4f8ff', '-52,-206 0,-310 52,-204 22,-224 2,-192 -22,-226'),
    ...built('#6c6460', block(0, -118, 124, 18), block(0, -66, 26, 54, 16), block(0, -30, 76, 14)),
    ...light('#ffb84c', ...pair(block(-34, -98, 28, 14))),
  ],
  voidvale: [
    ...toadstool(-104, 92, 56, '#6c7cf0'),
    ...toadstool(8, 196, 116, '#a858f0'),
    ...toadstool(112, 62, 48, '#f068c8'),
  ],
  glacier: [
    ...crystals(
      '#4ca4e4',
      '#bce8ff',
      shard(-96, 84, 170, -44),
      shard(98, 88, 196, 40),
      shard(0, 124, 310, 6),
    ),
    ...round('#f4faff', '-180,16 -120,-50 0,-30 120,-54 180,16'),
  ],
  moltencore: [
    ...light(FIRE, '-36,-196 -84,-280 -30,-250 0,-324 28,-250 88,-290 36,-196'),
    ...built('#5c3438', '-176,0 -96,-96 -52,-206 -20,-194 22,-198 54,-208 100,-92 176,0'),
    ...light(
      '#ff6a1c',
      limb('-8,-196 -26,-130 -12,-76 -46,0', 34, 14),
      limb('26,-196 48,-130 84,-70', 18, 6),
    ),
  ],
  shadowabyss: [
    ...light('#a88cf8', oval(0, -196, 106)),
    ...built(
      '#2c2450',
      limb('0,0 -16,-90 10,-170 -10,-240 14,-310', 72),
      limb('-10,-90 -84,-130 -104,-200 -158,-232', 34),
      limb('4,-140 76,-170 104,-236 150,-250', 30),
      limb('-90,-150 -60,-214 -72,-268', 16),
      ...pair(limb('0,-24 -60,-8 -116,0', 40)),
    ),
    ...light('#7df0e0', '-34,-84 -16,-74 -32,-68', '10,-84 -8,-74 8,-68'),
  ],
  celestialrift: [
    ...built('#9c88d0', '-128,-52 128,-52 80,-16 30,-6 0,24 -40,-8 -90,-20'),
    ...round('#ffd468', oval(0, -178, 124)),
    ...round('#40288c', oval(0, -178, 98)),
    ...light('#ffe8a0', star(0, -178, 88, 22), star(-140, -290, 26, 8), star(146, -262, 20, 6)),
  ],
  sunscar: [
    ...light('#ffb030', star(0, -226, 92, 62, 12)),
    ...built('#d08c44', '-172,0 0,-236 172,0'),
    ...built('#f8cc74', '-172,0 0,-236 48,0'),
    ...built('#6c3c2c', block(-34, 0, 52, 64, 32)),
  ],
  obsidianspires: [
    ...built(
      '#3c3458',
      '-166,0 -130,-196 -66,0',
      '50,0 132,-244 160,0',
      '-84,0 -44,-170 6,-326 48,-150 84,0',
    ),
    ...built('#8078b0', '-166,0 -130,-196 -126,0', '50,0 132,-244 100,0', '-84,0 -44,-170 6,-326 -14,0'),
    ...light('#d878ff', limb('24,-10 34,-70 18,-120 24,-190', 10)),
  ],
  typhoonreef: [
    ...light('#fff0a0', ...pair('0,-246 -166,-290 -166,-214')),
    ...built('#f4f0e8', block(0, -20, 104, 200, 60)),
    ...built('#f04c44', block(0, -70, 93, 42, 84), block(0, -152, 75, 38, 67), '-48,-270 0,-316 48,-270'),
    ...built('#ffd84c', block(0, -220, 54, 50)),
    ...round('#28b0d8', '-190,14 -190,-90 -110,-150 -60,-96 -116,-80 -50,-26 60,-60 130,-100 190,14'),
  ],
  ashenwastes: [
    ...built(
      '#dccfb8',
      ...pair(limb('-130,0 -158,-100 -126,-210 -44,-290', 44, 8)),
      ...pair(limb('-84,0 -104,-80 -82,-156 -30,-212', 32, 6)),
    ),
    ...round('#f0e4cc', '-74,-30 -80,-130 80,-130 74,-30 36,-20 34,14 -34,14 -36,-20'),
    ...light('#ff5c24', ...pair('-50,-84 -12,-68 -20,-48 -44,-52')),
  ],
  primaljungle: [
    ...built(
      '#8ca074',
      block(0, 0, 330, 66, 296),
      block(0, -66, 250, 62, 220),
      block(0, -128, 178, 58, 152),
      block(0, -186, 104, 70),
      block(0, -256, 132, 24, 110),
    ),
    ...built('#d0d4a0', block(0, 0, 84, 186, 48)),
    ...light('#58f0a0', block(0, -190, 38, 48)),
    ...round('#2c9440', oval(-132, -70, 46, 28), oval(108, -134, 38, 24), oval(146, -20, 44, 30)),
  ],
  blizzardvault: [
    ...built('#7c9cd0', '-164,0 -150,-190 -84,-262 0,-300 84,-262 150,-190 164,0'),
    ...built(
      '#f4faff',
      '-158,-176 -88,-268 0,-308 88,-268 158,-176 112,-200 92,-166 64,-236 30,-226 0,-256 -34,-224 -62,-238 -94,-170 -114,-202',
    ),
    ...round('#c4d8f0', oval(0, -104, 98)),
    ...round('#30508c', oval(0, -104, 78)),
    ...light('#a0ecff', star(0, -104, 68, 18, 6)),
  ],
  dragonthrone: [
    ...built(
      '#b82c30',
      ...pair('-30,-110 -84,-250 -178,-296 -164,-210 -178,-140 -128,-156 -116,-86 -80,-110'),
    ),
    ...built(
      '#f4b42c',
      '-62,-40 -70,-250 -36,-216 0,-304 36,-216 70,-250 62,-40',
      ...pair(block(-72, -30, 34, 84)),
    ),
    ...built('#c02c44', block(0, -76, 80, 116, 70)),
    ...built('#d8902c', block(0, -30, 130, 46), block(0, 0, 250, 32, 220)),
    ...light('#ff5030', star(0, -226, 22, 14)),
  ],
  voidsanctum: [
    ...built(
      '#5c4c8c',
      ...pair('-150,0 -138,-190 -84,-274 -14,-312 -24,-262 -88,-190 -96,0'),
      block(0, 0, 330, 28, 290),
    ),
    ...light('#b44cff', oval(0, -146, 72, 90)),
    ...round('#180c30', oval(0, -146, 54, 72)),
    ...light('#e8b0ff', star(0, -146, 44, 9)),
  ],
  stormcolosseum: [
    ...built('#d4ccb4', '-170,0 -170,-214 -40,-214 -14,-186 30,-176 52,-128 170,-116 170,0'),
    ...built(
      '#3c4060',
      ...[-128, -64, 0, 64, 128].map((x) => `${x - 20},0 ${x - 20},-56 ${x},-78 ${x + 20},-56 ${x + 20},0`),
      ...[-128, -64].map((x) => `${x - 18},-120 ${x - 18},-168 ${x},-188 ${x + 18},-168 ${x + 18},-120`),
    ),
    ...built('#f0e8d0', block(0, -92, 352, 16)),
    ...light(SPARK, bolt(84, -316, 1.6)),
  ],
  coinrush: [
    ...round('#e8a428', '-240,20 -90,-110 0,-190 100,-100 240,20'),
    ...coin(-110, -50, 52),
    ...coin(116, -44, 46),
    ...coin(0, -170, 96),
    ...light('#fff0a0', star(-120, -220, 34, 8), star(130, -250, 24, 6)),
  ],
  dnalab: [
    ...built('#30d0a8', limb(wave(1), 26, 24)),
    ...built('#a4f060', limb(wave(-1), 26, 24)),
    ...flask(-160, 62, '#58e880'),
    ...flask(160, 50, '#48c8f8'),
  ],
  speedtrial: [
    ...built('#f0e8d0', ...pair(block(-170, 0, 22, 280)), block(0, -200, 320, 80)),
    ...built(
      '#283058',
      ...Array.from({ length: 8 }, (_, index) => block(-140 + index * 40, index % 2 ? -200 : -240, 40, 40)),
    ),
    ...light('#58d0ff', bolt(0, -180, 1.6)),
  ],
  crystalcave: [
    ...crystals('#48a8e8', '#b8ecff', shard(-190, 70, 140, -40), shard(196, 76, 160, 40)),
    ...crystals('#9c48e8', '#e0b8ff', shard(-92, 96, 210, -46), shard(96, 92, 190, 50), shard(0, 130, 320)),
    ...light('#f0d8ff', star(-60, -280, 30, 7), star(130, -220, 22, 5)),
  ],
  mutationshow: [
    ...flask(0, 110, '#c868ff'),
    ...light(FIRE, star(-160, -190, 56, 22, 7)),
    ...light('#58e880', star(160, -130, 44, 18, 6)),
  ],
};
