// The large crest of each trophy rank: a sign of its own, in a frame that grows with the ladder.
import { type Crest, crestSvg } from '../../../base/ui/art/crests/crest';
import {
  flat,
  gem,
  mirrored,
  moved,
  rim,
  ring,
  type Shape,
  shape,
  strip,
} from '../../../base/ui/art/crests/facets';
import { INK, lit } from '../../../base/ui/icons/palette';
import { type RankInfo, rankFamily } from '../../../game/meta/rank-ladder';

/**
 * What a rank family chooses for its crest. `field` may be left out, and `rankCrestSvg` then uses
 * the rank's own colour. `sign` is a function, so its shapes are worked out only when a crest is
 * drawn.
 */
type Look = Pick<Crest, 'frame' | 'behind' | 'metal'> & { field?: string; sign: () => string };

/**
 * `SILVER` does more than colour: `rankCrestSvg` compares a look's metal with it to decide on the
 * stone, so a look with a slightly different grey loses its stone.
 */
const [BRONZE, SILVER, GOLD, IVORY] = ['#d98a45', '#c9d6e2', '#ffc93c', '#fff0cf'];
const [RED, VIOLET, SKY, GREEN] = ['#f2503f', '#a06cf0', '#7fd8ff', '#63c94d'];

const STAR = ring(10, 44, 20);
/**
 * Points are `x,y` pairs around the crest's centre at 0,0. As usual in SVG, y grows downwards, so
 * the tip at -46 is the top.
 */
const BOLT = shape('10,-46 -26,6 -4,6 -14,46 28,-12 6,-12 20,-46');
const SWORD = shape('0,-52 7,-42 7,18 18,20 18,27 5,27 5,44 -5,44 -5,27 -18,27 -18,20 -7,18 -7,-42');
/**
 * Only the right half is written, with x from 0 up; `mirrored` supplies the left. The first and
 * last points lie on the middle line, where the halves meet.
 */
const CROWN = mirrored('0,-34 12,-4 34,-24 30,30 0,34');
/**
 * The tip lies 56 above the centre and the foot only 12 below it, so turned copies share a foot
 * and spread at their tips.
 */
const PETAL = shape('0,12 -14,-22 0,-56 14,-22');
/**
 * Apex draws it twice, the smaller one first so that it lies behind. The white cap there starts at
 * -8,-36, which is this tip after its move by -8; a change to the tip or the move needs the cap
 * changed too.
 */
const PEAK = shape('0,-36 30,34 -30,34');
/**
 * Vanguard stacks three, at 22, 0 and -22. The lowest is drawn first, so higher ones lie over it,
 * and the one at 0 is the gold one because its `y` is falsy.
 */
const CHEVRON = mirrored('0,-20 38,14 38,30 0,-4');
const CLAW = shape('0,6 -12,-14 -8,-40 8,-26 12,-6');
/**
 * Points along part of a circle whose centre lies at `x` on the middle height, with angles in
 * degrees. Two arcs always have the same number of points, so `strip` can be given any two as its
 * edges.
 */
const arc = (radius: number, x: number, from: number, to: number): Shape =>
  Array.from({ length: 13 }, (_, at) => {
    // Thirteen points make twelve steps, so both ends are included. From 62 to 298 degrees, the
    // middle point (`at` is 6) lies at 180 degrees.
    const angle = ((from + ((to - from) * at) / 12) * Math.PI) / 180;
    return [x + radius * Math.cos(angle), radius * Math.sin(angle)];
  });
/**
 * Draws the form and its mirror image as two separate gems, where `mirrored` builds one outline
 * across the middle. Forms for it keep to x above 0, or the two would overlap.
 */
const pair = (form: Shape, colour: string) =>
  gem(form, colour) +
  gem(
    form.map(([x, y]) => [-x, y]),
    colour,
  );
/**
 * One copy of the form for each turn, in the order given, and later copies lie over earlier ones.
 * That is why Transcendent lists its upright petal last: [-72, 72, -38, 38, 0] puts it on top.
 */
const fan = (form: Shape, turns: number[], colour: string, y = 0) =>
  turns.map((turn) => gem(moved(form, 0, y, 1, turn), colour)).join('');
/**
 * The crescent lies between two circles of different size and centre. On the left the outer edge
 * is at 4 - 42 = -38 and the inner at 20 - 34 = -14, so it is 24 thick. The angles are chosen so
 * that the edges nearly meet at the tips, about 3 apart; a new radius or centre needs new angles.
 */
const moon = (colour: string) => strip(arc(42, 4, 62, 298), arc(34, 20, 84, 276), colour);
/**
 * The rim takes the outer 0.3 of the radius and the flat centre the other 0.7, so they meet
 * without a gap: a disc of 40 has a rim of 12 around a centre of 28.
 */
const disc = (radius: number, colour: string) =>
  rim(ring(20, radius), radius * 0.3, colour) + flat(ring(20, radius * 0.7), lit(colour, 0.12));

// biome-ignore format: one rank a line
const LOOKS: Readonly<Record<string, Look>> = {
  Rookie: { frame: 'heater', behind: 'nothing', metal: '#a9855a', field: '#4f9c4a', sign: () => pair(shape('1,36 4,2 38,-8 40,-36 14,-28 2,-6'), '#9fe870') },
  Bronze: { frame: 'heater', behind: 'nothing', metal: BRONZE, field: '#b5472a', sign: () => gem(STAR, '#ffdcae') },
  Silver: { frame: 'scalloped', behind: 'laurel', metal: SILVER, field: '#3f6a9a', sign: () => gem(STAR, '#f4f8fc') },
  Gold: { frame: 'round', behind: 'sun', metal: GOLD, field: '#c2431f', sign: () => gem(STAR, '#ffe27a') },
  Crystal: { frame: 'hexagon', behind: 'shards', metal: SILVER, field: '#0f8fb0', sign: () => gem(shape('0,-46 24,-18 18,28 0,44 -18,28 -24,-18'), '#8df0ff') },
  Diamond: { frame: 'lozenge', behind: 'wings', metal: SILVER, field: '#2f62c8', sign: () => gem(shape('-26,-30 26,-30 42,-8 0,42 -42,-8'), '#c6f4ff', [0, -8]) },
  Master: { frame: 'peaked', behind: 'wings', metal: GOLD, field: '#6a35b8', sign: () => gem(CROWN, GOLD) + gem(moved(ring(6, 10), 0, 14), '#ff6f91') },
  Sentinel: { frame: 'heater', behind: 'laurel', metal: GOLD, field: '#a03c12', sign: () => gem(mirrored('0,-28 8,-28 8,-40 24,-40 24,-20 17,-12 22,38 0,38'), IVORY) + flat(mirrored('0,8 7,14 7,36 0,36'), INK) },
  Vanguard: { frame: 'peaked', behind: 'nothing', metal: SILVER, field: '#b04a18', sign: () => [22, 0, -22].map((y) => gem(moved(CHEVRON, 0, y, 0.9), y ? IVORY : GOLD)).join('') },
  Gladiator: { frame: 'round', behind: 'laurel', metal: BRONZE, field: '#8f2418', sign: () => gem(mirrored('0,-52 22,-48 40,-28 44,-4 34,-18 18,-32 0,-34'), '#ff5a3c') + gem(mirrored('0,-36 20,-30 30,-10 29,30 12,42 0,42'), SILVER) + flat(mirrored('0,-10 22,-8 20,2 6,4 5,42 0,42'), INK) },
  Warbringer: { frame: 'horned', behind: 'nothing', metal: BRONZE, field: '#a82a10', sign: () => fan(SWORD, [-40, 40], SILVER) },
  Dominator: { frame: 'horned', behind: 'flames', metal: '#8d97a8', sign: () => pair(shape('8,-12 24,-14 30,-38 46,-24 40,2 16,10'), IVORY) + gem(mirrored('0,-18 16,-14 18,10 8,38 0,40'), '#8a4a3a') },
  Overlord: { frame: 'peaked', behind: 'flames', metal: GOLD, sign: () => gem(mirrored('0,-46 10,-8 24,-32 26,-2 44,-22 34,30 0,34'), GOLD, [0, 14]) + gem(moved(ring(4, 12, 9), 0, 14), RED) },
  Reaper: { frame: 'lozenge', behind: 'nothing', metal: '#8d97a8', sign: () => gem(shape('22,-44 28,-40 -14,46 -20,43'), '#a9784a') + gem(shape('26,-44 -2,-46 -30,-30 -42,0 -18,-18 16,-24'), SILVER) },
  Nightfall: { frame: 'round', behind: 'wings', metal: '#8a7ad8', sign: () => moon(IVORY) + gem(moved(ring(8, 15, 6), 24, 0), GOLD) },
  Bloodmoon: { frame: 'hexagon', behind: 'flames', metal: SILVER, sign: () => disc(40, '#ff5a4a') + fan(shape('0,-36 4,0 0,34 -4,0'), [22], '#7a0f2a') + gem(moved(shape('0,-30 4,0 0,28 -4,0'), 15, 2, 1, 22), '#7a0f2a') + gem(moved(shape('0,-30 4,0 0,28 -4,0'), -15, -2, 1, 22), '#7a0f2a') },
  Warlord: { frame: 'heater', behind: 'greatWings', metal: SILVER, sign: () => gem(shape('-4,-46 4,-46 4,48 -4,48'), '#a9784a') + pair(shape('4,-30 28,-44 42,-18 32,12 4,-4'), SILVER) },
  Stormcaller: { frame: 'hexagon', behind: 'sun', metal: SILVER, sign: () => gem(BOLT, '#ffe14a') },
  Skybreaker: { frame: 'lozenge', behind: 'greatWings', metal: IVORY, sign: () => pair(shape('2,18 6,-8 30,-38 46,-36 42,-10 28,10'), '#e8f6ff') + gem(mirrored('0,-20 8,-4 8,22 0,46'), GOLD) },
  Mythic: { frame: 'scalloped', behind: 'flames', metal: GOLD, sign: () => gem(mirrored('0,-26 24,-18 48,0 24,18 0,26'), GREEN) + gem(shape('0,-24 8,0 0,24 -8,0'), '#1c2438') },
  Ethereal: { frame: 'round', behind: 'shards', metal: IVORY, field: '#0a4f8a', sign: () => gem(shape('6,-50 10,-24 30,-12 36,14 22,36 0,43 -22,36 -34,14 -26,-10 -18,4 -10,-24'), '#5fe8e0', [0, 18]) + gem(shape('2,-18 14,6 14,22 0,33 -14,22 -12,6'), '#f0fff8', [0, 16]) },
  Celestial: { frame: 'peaked', behind: 'shards', metal: SILVER, field: '#0a58b0', sign: () => gem(ring(8, 46, 13), '#fffbe0') + gem(moved(ring(8, 15, 5), 30, -30), GOLD) + gem(moved(ring(8, 15, 5), -30, 30), GOLD) },
  Radiant: { frame: 'round', behind: 'greatWings', metal: GOLD, field: '#0a5aa0', sign: () => gem(ring(24, 48, 30), GOLD) + disc(24, '#ffe98a') },
  Luminous: { frame: 'lozenge', behind: 'sun', metal: GOLD, field: '#12507a', sign: () => rim(moved(ring(12, 10), 0, -42), 4, GOLD) + gem(mirrored('0,-30 20,-22 27,8 18,32 0,32'), '#fff6a8') + gem(mirrored('0,-36 14,-33 26,-20 0,-20'), GOLD) + gem(mirrored('0,28 24,28 20,42 0,42'), GOLD) + [-9, 9].map((x) => flat(moved(shape('-1.5,-20 1.5,-20 1.5,28 -1.5,28'), x, 0), INK)).join('') },
  Astral: { frame: 'scalloped', behind: 'greatWings', metal: SILVER, field: '#14306e', sign: () => disc(30, VIOLET) + strip(moved(arc(48, 0, -12, 192), 0, 0).map(([x, y]) => [x, y * 0.34 + x * -0.25]), arc(38, 0, -12, 192).map(([x, y]) => [x, y * 0.24 + x * -0.25]), GOLD) },
  Ascendant: { frame: 'heater', behind: 'sun', metal: GOLD, field: '#1f62b8', sign: () => gem(mirrored('0,-46 34,-8 15,-8 15,22 0,22'), IVORY) + gem(mirrored('0,28 15,28 15,40 0,40'), SKY) },
  Transcendent: { frame: 'hexagon', behind: 'greatWings', metal: GOLD, field: '#4a2a8a', sign: () => fan(PETAL, [-72, 72, -38, 38, 0], '#ff9ad2', 16) },
  Eternal: { frame: 'peaked', behind: 'sun', metal: GOLD, field: '#0f5f66', sign: () => gem(shape('-24,-34 24,-34 0,2'), SKY) + gem(shape('-24,34 24,34 0,-2'), '#ffe27a') + [-38, 38].map((y) => gem(moved(shape('-31,-6 31,-6 31,6 -31,6'), 0, y), '#c07d45')).join('') },
  Immortal: { frame: 'horned', behind: 'greatWings', metal: GOLD, field: '#4a1038', sign: () => gem(mirrored('0,-22 16,-38 36,-34 44,-12 32,14 0,42'), '#ff4f6e', [0, -4]) },
  Apex: { frame: 'hexagon', behind: 'laurel', metal: GOLD, field: '#1d4f9a', sign: () => gem(moved(PEAK, 20, 12, 0.72), '#7f9cc0') + gem(moved(PEAK, -8, 0), '#9fb8d8') + gem(shape('-8,-36 4,-8 -8,-14 -20,-8'), '#ffffff') },
  Titan: { frame: 'horned', behind: 'sun', metal: '#8d97a8', field: '#9a2408', sign: () => gem(shape('-5,-10 5,-10 5,48 -5,48'), '#a9784a') + gem(shape('-40,-40 40,-40 46,-24 40,-6 -40,-6 -46,-24'), SILVER) },
  Cosmic: { frame: 'scalloped', behind: 'sun', metal: VIOLET, field: '#2a1a6a', sign: () => fan(CLAW, [0, 60, 120, 180, 240, 300], '#ff9ae8') + disc(13, '#fff3b0') },
  Champion: { frame: 'round', behind: 'flames', metal: GOLD, field: '#9c1408', sign: () => rim(moved(ring(14, 15), 0, 0), 6, GOLD) + gem(mirrored('0,-40 30,-40 26,-8 8,12 6,24 20,28 20,40 0,40'), GOLD) + gem(moved(ring(10, 13, 6), 0, -20), RED) },
  Grandmaster: { frame: 'horned', behind: 'greatWings', metal: GOLD, field: '#b01030', sign: () => gem(moved(CROWN, 0, 10), GOLD) + gem(moved(ring(10, 17, 8), 0, -34), IVORY) + gem(moved(ring(6, 10), 0, 24), '#7fe8ff') },
  Legend: { frame: 'scalloped', behind: 'greatWings', metal: GOLD, field: '#d0342c', sign: () => [[-31, -6, 10], [-12, -27, 11], [12, -27, 11], [31, -6, 10]].map(([x, y, size]) => gem(moved(ring(12, size), x, y), GOLD)).join('') + gem(mirrored('0,-10 14,-4 26,16 20,32 0,28'), GOLD) },
};

/**
 * Ranks of one family share frame, metal and sign, and differ by their stars and, where the look
 * names no field, by the rank's colour.
 */
export function rankCrestSvg(rank: RankInfo): string {
  const family = rankFamily(rank.name);
  // A family without an entry in `LOOKS` would throw here. The table is typed by plain strings, so
  // the type check does not report a missing one; the test that draws the whole ladder does.
  const { sign, ...look } = LOOKS[family];
  // The order of the properties matters: the rank's colour comes first so that a look with a
  // `field` replaces it. The stars are the letters left after the family name and one space, so a
  // name like "Gold III" gives 8 - 4 - 1 = 3. Letters are counted, not the numeral read, which
  // works for I, II and III only.
  return crestSvg({
    field: rank.colour,
    ...look,
    stone: look.metal === SILVER ? SKY : undefined,
    sign: sign(),
    stars: family === rank.name ? 0 : rank.name.length - family.length - 1,
  });
}
