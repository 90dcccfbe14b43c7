// What each event is known by, built from the same clay as the regions' landmarks. Each stands on the origin, faces
// +z and is about 100 units wide.
import { type BufferGeometry, ShapeUtils, Vector3 } from 'three';
import { TAU, times } from '../../../src/game/core/numbers';
import type { EventId } from '../../../src/game/meta/world/events';
import { colorMix, shaded, type Tone } from '../../../src/stage/kit3d/geometry';
import { block, SQUARE } from '../../../src/stage/match3d/scenery/stonework/monuments';
import { adorn } from '../../../src/stage/match3d/scenery/stonework/ornaments';
import { packParts } from '../../../src/stage/match3d/scenery/stonework/packing';
import { ball } from '../../../src/stage/match3d/scenery/stonework/plants';
import { type Hoop, ORIGIN, Sheet, toward } from '../../../src/stage/match3d/scenery/stonework/sheet';
import type { Workbench } from '../../../src/stage/match3d/scenery/stonework/workbench';

/**
 * Draws one event's piece into the sheet. The bench supplies chance and the region's colours;
 * pieces that need neither leave that parameter out.
 */
type SetPiece = (sheet: Sheet, bench: Workbench) => void;

const FACING = new Vector3(0, 0, 1);
/**
 * In radians. Turning by this much from one item to the next keeps them from lining up in spokes,
 * however many there are.
 */
const GOLDEN_ANGLE = 2.4;
const GOLD = { deep: 0xb8690f, plain: 0xf4a81c, bright: 0xffd84c };
const HEAPED = { coins: 110, reach: 72, radius: 8.5 };
const STONE = [0x5c5878, 0xa8a4bc];
const POWERS: readonly (readonly [deep: number, bright: number])[] = [
  [0xd8380c, 0xff8a2c],
  [0x1868d0, 0x58ccff],
  [0x289030, 0x78f050],
  [0xd89010, 0xffe040],
];
const CHEQUERS = { columns: 10, rows: 3, side: 9, dark: 0x20283c, light: 0xfff8e8 };

/**
 * The functions stand further down; hoisting makes them usable here. The Record type demands a
 * piece for every event id.
 */
export const SET_PIECES: Readonly<Record<EventId, SetPiece>> = {
  coinrush: hoard,
  crystalcave: grotto,
  dnalab: laboratory,
  mutationshow: brew,
  speedtrial: startingGate,
};

/** A coin as tall as a house on a heap of small ones. */
function hoard(sheet: Sheet, bench: Workbench): void {
  const heap: Hoop[] = [
    [62, 0, GOLD.deep],
    [46, 7, GOLD.deep],
    [24, 18, GOLD.deep],
    [0, 24, GOLD.plain],
  ];
  sheet.lathe(ORIGIN, heap, { sides: 18, ribs: 0.06, faceted: true });
  for (let index = 0; index < HEAPED.coins; index++) {
    // The square root spreads the coins evenly, since area grows with the square of the distance.
    // Counting from 1 keeps the first off the centre: it lies about 6.9 out, the last at 72.
    const distance = HEAPED.reach * Math.sqrt((index + 1) / HEAPED.coins);
    // Follows the slope of the heap: about 32.8 for the first coin, while the last would sink to
    // 2.9 and is held at 4.
    const height = Math.max(4, 36 - 0.46 * distance);
    // The z share stays positive, so the coins tilt their faces towards the viewer.
    const lean = new Vector3(bench.plusMinus(0.7), 1, bench.between(0.5, 1.4)).normalize();
    coin(sheet, toward(GOLDEN_ANGLE * index, distance, height), HEAPED.radius, lean);
  }
  // With a radius of 44 the lower rim comes to 24, just the height of the heap's peak. Change one
  // and the coin floats or sinks.
  const centre = new Vector3(0, 68, -4);
  coin(sheet, centre, 44, FACING);
  // A paw print, as x, y and radius from the coin's centre: one broad pad under four toes.
  const pads = [
    [0, -9, 15],
    [-21, 9, 7.5],
    [-8, 20, 8],
    [8, 20, 8],
    [21, 9, 7.5],
  ];
  for (const [x, y, radius] of pads) {
    const pad: Hoop[] = [
      [radius, 0, GOLD.deep],
      [0.8 * radius, 3, GOLD.deep],
      [0, 3.4, GOLD.deep],
    ];
    // At 4 before the centre a pad starts just in front of the coin's sunken face, which lies at
    // 0.6 * 6.16 = 3.7. The sum changes the new vector, so the centre stays as it is for the next
    // pad.
    sheet.lathe(new Vector3(x, y, 4).add(centre), pad, { sides: 16, axis: FACING });
  }
}

function coin(sheet: Sheet, centre: Vector3, radius: number, axis: Vector3): void {
  const isLarge = radius > 20;
  // Small coins are thicker for their size, or they would hardly show an edge: 0.26 * 8.5 gives
  // 2.2, where the large one's share would give 1.2.
  const thick = (isLarge ? 0.14 : 0.26) * radius;
  // From the back rim forward along the axis. The step back from thick to 0.6 * thick leaves a
  // raised rim around the face.
  const hoops: Hoop[] = [
    [0.9 * radius, -thick, GOLD.deep],
    [radius, -0.6 * thick, GOLD.deep],
    [radius, 0.8 * thick, GOLD.bright, 0.1],
    [0.84 * radius, thick, 0xffe88c, 0.35],
    [0.8 * radius, 0.6 * thick, GOLD.plain],
    [0, 0.6 * thick, GOLD.bright, 0.4],
  ];
  sheet.lathe(centre, hoops, { sides: isLarge ? 40 : 10, faceted: true, axis });
}

/** Crystals that light up the mouth of a cave. */
function grotto(sheet: Sheet, bench: Workbench): void {
  const { rock } = bench.growth;
  for (let index = 0; index < 13; index++) {
    // Thirteen boulders make twelve gaps, so both ends of the half circle get one: the first at x
    // 66, the seventh at the top, the last at x -66. Neighbours are 17 to 22 apart and at least 19
    // in radius, so they merge into an arch.
    const bearing = (Math.PI * index) / 12;
    const [x, y] = [Math.cos(bearing) * 66, Math.sin(bearing) * 84];
    const size = bench.between(19, 25);
    const boulder: Hoop[] = [
      [0.7 * size, -0.8 * size, shaded(rock[0], 0.7)],
      [size, 0, rock[0]],
      [0.7 * size, 0.6 * size, rock[1]],
      [0, 0.85 * size, rock[1]],
    ];
    sheet.lathe(new Vector3(x, y, -14), boulder, { sides: 6, faceted: true, turn: bench.angle() });
  }
  const gems: readonly [number, number, number, number][] = [
    [0x7c2ce8, 0xe0b0ff, 0, 1],
    [0x1c7ce0, 0xa8ecff, -38, 0.6],
    [0xd030b0, 0xffb8f0, 38, 0.62],
  ];
  for (const [deep, bright, x, scale] of gems) {
    // The ornament is given the bench and not a colour, so each gem's tones have to be set here
    // before the call. A fresh object leaves the former growth unchanged, but the bench keeps the
    // last gem's tones afterwards.
    bench.growth = { ...bench.growth, gem: [deep, bright] };
    adorn(bench, 'crystals', { at: { x, y: 0 }, base: 0, scale });
  }
}

/** A strand of life on a plinth, between two flasks. */
function laboratory(sheet: Sheet): void {
  block(sheet, ORIGIN, 44, 12, STONE);
  // A point on the double helix. From 0 to 1 it climbs from 16 to 116 and makes 1.4 turns; side 1
  // runs half a turn away from side 0.
  const at = (along: number, side: number) => toward((1.4 * along + side / 2) * TAU, 17, 16 + 100 * along);
  const strands: readonly Tone[][] = [
    [0x0c8c78, 0x48f0c0],
    [0x58a828, 0xc4ff68],
  ];
  for (const [side, tones] of strands.entries()) {
    // 25 points span 24 steps, so the last lies exactly at 1. The balls below rely on 0 and 24
    // being the ends.
    const points = times(25, (step) => at(step / 24, side));
    sheet.tube(points, [5.5, 5.5], tones, 8);
    for (const end of [0, 24]) ball(sheet, points[end], 7.5, Number(tones[1]), 0.3);
  }
  for (let step = 0; step < 10; step++) {
    // Half a step in, from 0.05 to 0.95, so no rung meets the balls at the ends. Both ends of a
    // rung share one height and lie opposite each other, so it is level and crosses the axis.
    const along = (step + 0.5) / 10;
    sheet.tube([at(along, 0), at(along, 1)], [2.6, 2.6], [0xd8b888, 0xfff4d8]);
  }
  flask(sheet, new Vector3(-56, 0, 8), 25, [0x18a050, 0x70ff88]);
  flask(sheet, new Vector3(56, 0, 8), 21, [0x1868d0, 0x70d8ff]);
}

/** What lies about in the Mutation Showdown: one draught of each power. */
export function draught(power: number): BufferGeometry {
  const sheet = new Sheet();
  // About one unit tall, as a flask reaches 2.97 times its size. The remainder wraps higher
  // numbers round, so 5 gives the second power; a negative one would find no colours and fail.
  flask(sheet, ORIGIN, 0.34, POWERS[power % POWERS.length]);
  return packParts([sheet.part()], 0).geo;
}

/** A round flask, two thirds full of something that glows. */
function flask(sheet: Sheet, foot: Vector3, size: number, [deep, bright]: readonly [Tone, Tone]): void {
  const glass = 0xd8f4f8;
  // From the foot up, in shares of the size: the glowing filling to 1.3, then glass, lip and cork.
  // The hoops at 1.3 and 1.34 lie close together so that the filling ends in a crisp line.
  const hoops: Hoop[] = [
    [0.5 * size, 0, deep, 0.3],
    [0.8 * size, 0.3 * size, deep, 0.45],
    [0.97 * size, 0.65 * size, deep, 0.55],
    [size, 0.95 * size, bright, 0.6],
    [0.93 * size, 1.3 * size, bright, 0.9],
    [0.92 * size, 1.34 * size, glass, 0.1],
    [0.78 * size, 1.6 * size, glass],
    [0.54 * size, 1.82 * size, glass],
    [0.32 * size, 2 * size, glass],
    [0.3 * size, 2.5 * size, glass],
    [0.42 * size, 2.52 * size, 0xffffff],
    [0.42 * size, 2.66 * size, 0xffffff],
    [0.3 * size, 2.68 * size, 0xa8703c],
    [0.34 * size, 2.95 * size, 0xc89058],
    [0, 2.97 * size, 0xc89058],
  ];
  sheet.lathe(foot, hoops, { sides: 24 });
  for (const [x, y] of [
    [-0.3, 0.7],
    [0.25, 0.95],
    [0.05, 0.5],
  ])
    ball(sheet, new Vector3(x * size, y * size, 0.8 * size).add(foot), 0.12 * size, 0xffffff, 0.6);
}

/** A great flask over a fire, and the powers that rise from it. */
function brew(sheet: Sheet, bench: Workbench): void {
  block(sheet, ORIGIN, 56, 9, STONE);
  for (const bearing of times(3, (leg) => (TAU * leg) / 3 + 0.5)) {
    // The legs end 24 from the axis at height 34. That is 8 above the foot of the flask, where its
    // belly is 0.75 * 32 = 24 wide, so they just touch it.
    sheet.tube([toward(bearing, 40, 8), toward(bearing, 24, 34)], [4, 3], [GOLD.deep, GOLD.bright]);
  }
  for (let index = 0; index < 7; index++) {
    const height = bench.between(14, 26);
    const flame: Hoop[] = [
      [4, 0, 0xffe060, 1],
      [0.26 * height, 0.3 * height, 0xffa020, 0.9],
      [0, height, 0xff5010, 0.8],
    ];
    // The first flame gets distance 0 and burns in the middle; the other six stand on a ring of
    // 16.
    sheet.lathe(toward(GOLDEN_ANGLE * index, index && 16, 8), flame, { sides: 7 });
  }
  flask(sheet, new Vector3(0, 26, 0), 32, [0x8020d8, 0xe07cff]);
  const places = [
    [-52, 62],
    [54, 68],
    [-38, 104],
    [38, 110],
  ];
  // The place's index also picks the power, so there may be no more places than entries in POWERS.
  for (const [power, [x, y]] of places.entries()) {
    const [radius, tone] = [10, POWERS[power][1]];
    const centre = new Vector3(x, y, 6);
    ball(sheet, centre, radius, tone, 0.7);
    for (let ray = 0; ray < 8; ray++) {
      // The rays lie in the picture's plane, so the star is seen full on. Each starts at 7, inside
      // the ball of 10, which hides its open base, and ends at 17.
      const axis = new Vector3(Math.cos((TAU * ray) / 8), Math.sin((TAU * ray) / 8), 0);
      const hoops: Hoop[] = [
        [0.34 * radius, 0.7 * radius, tone, 0.8],
        [0, 1.7 * radius, shaded(tone, 1.3), 1],
      ];
      sheet.lathe(centre, hoops, { sides: 4, faceted: true, axis });
    }
  }
}

/** Two towers with flags, and a chequered board between them that carries a bolt. */
function startingGate(sheet: Sheet): void {
  for (const x of [-58, 58]) flagTower(sheet, x);
  const { columns, rows, side, dark, light } = CHEQUERS;
  for (let index = 0; index < columns * rows; index++) {
    const [column, row] = [index % columns, Math.floor(index / columns)];
    // A cell is 10 wide and 9 high. Ten columns run from -50 to 50 and three rows from 58 to 85,
    // edge to edge.
    const [left, low] = [(column - columns / 2) * (side + 1), 58 + row * side];
    const [right, high] = [left + side + 1, low + side];
    const corners = `${left},${low} ${right},${low} ${right},${high} ${left},${high}`;
    plate(sheet, corners, { front: 6, thick: 8, tone: (column + row) % 2 ? dark : light });
  }
  // The rails cover the board's lower and upper edges and reach into the towers at both ends.
  for (const y of [56, 87])
    sheet.tube([new Vector3(-54, y, 3), new Vector3(54, y, 3)], [3.4, 3.4], [GOLD.deep, GOLD.bright], 8);
  // A bolt is not convex, so it is made of two convex halves that share the edge from -2,84 to
  // 4,94. Its back lies at 13 - 6 = 7, clear of the board at 6 and the rails at 6.4.
  for (const half of ['10,122 -18,84 -2,84 4,94', '-2,84 -12,52 20,94 4,94'])
    plate(sheet, half, { front: 13, thick: 6, tone: 0xffe23c, glow: 0.6 });
}

function flagTower(sheet: Sheet, x: number): void {
  const foot = new Vector3(x, 0, 0);
  block(sheet, foot, 19, 10, STONE);
  // Each band gives a hoop at both its ends. Where two bands meet, at 23 for instance, two hoops
  // of different colours share a height, so the stripes don't blend.
  const bands = [0, 1, 2, 3, 4, 5].flatMap((band) =>
    [band, band + 1].map((end): Hoop => [11, 10 + 13 * end, band % 2 ? CHEQUERS.light : 0x1c8ce8]),
  );
  sheet.lathe(foot, [...bands, [15, 90, GOLD.plain], [0, 108, GOLD.bright]], SQUARE);
  const pole = [new Vector3(x, 100, 0), new Vector3(x, 138, 0)];
  sheet.tube(pole, [1.6, 1.6], [GOLD.deep, GOLD.bright]);
  plate(sheet, `${x},114 ${x + 30},125 ${x},136`, { front: 0, thick: 2, tone: 0xf0443c });
}

/**
 * The front is the z of the face, and the thickness goes back from there. Only the face glows, not
 * the edges.
 */
interface Board {
  front: number;
  thick: number;
  tone: Tone;
  glow?: number;
}

/** A convex board that faces the arena, its corners as "x,y x,y …". */
function plate(sheet: Sheet, corners: string, { front, thick, tone, glow = 0 }: Board): void {
  const ring = corners.split(' ').map((corner) => {
    const [x, y] = corner.split(',').map(Number);
    return new Vector3(x, y, front);
  });
  // Given either way round, but a face has to be drawn counter-clockwise.
  if (ShapeUtils.isClockWise(ring)) ring.reverse();
  const [color, edge] = [colorMix(tone, tone, 0), shaded(tone, 0.55)];
  sheet.face(...ring.map((at) => ({ at, color, glow })));
  // Taken after the ring has been put in order, because the edges' winding follows from it. No
  // face closes the back.
  const back = ring.map((at) => at.clone().setZ(front - thick));
  for (const [index, at] of ring.entries()) {
    // The remainder joins the last corner to the first.
    const next = (index + 1) % ring.length;
    sheet.face(...[at, back[index], back[next], ring[next]].map((at) => ({ at, color: edge })));
  }
}
