// The haunted hall by night, in map units: walls and floor, the furniture, and last the light over all.
import { pumpkinDrawing } from '../../../src/base/ui/art/gift-drawings';
import { line, mark } from '../../../src/base/ui/icons/clay';
import { box, ellipse } from '../../../src/base/ui/icons/shapes';
import { transformed } from '../drawing';
import * as furniture from './furniture';
import { BAT, BRASS, NIGHT } from './things';

/**
 * Paints the whole hall as one run of SVG text, from the back to the front. Gradients are defined
 * first and used by id, here and in the furniture. Walls and floor follow, then the furniture at
 * its fixed places, and then pools of light and dark corners over everything. The lights repeat
 * the positions of candles, window and fire as plain numbers, so moving one of those means moving
 * its light as well.
 */
const { solid, times, candle } = furniture;
/**
 * `rows` are the y of the lines between tiles; their gaps grow from 16 to 48 toward the viewer.
 * `tile` is a tile's width at `top`, and `vanishesAt` is the height at which the lines between
 * columns would meet.
 */
const FLOOR = { top: 410, rows: [410, 426, 446, 471, 502, 540, 588], vanishesAt: 110, tile: 58 };

type Stop = readonly [offset: number, colour: string, opacity?: number];

function stops(list: Stop[]): string {
  return list
    .map(
      ([offset, colour, opacity = 1]) =>
        `<stop offset="${offset}" stop-color="${colour}" stop-opacity="${opacity}"/>`,
    )
    .join('');
}

/**
 * Runs from the top to the bottom of whatever shape it fills, not of the hall, so one gradient
 * suits shapes of any height.
 */
function downward(id: string, ...list: Stop[]): string {
  return `<linearGradient id="${id}" x2="0" y2="1">${stops(list)}</linearGradient>`;
}

function outward(id: string, ...list: Stop[]): string {
  return `<radialGradient id="${id}">${stops(list)}</radialGradient>`;
}

/**
 * The ids are the link to the `url(#...)` fills and must stay unique in the picture. `warm` and
 * `cold` end at opacity 0, so a pool of light shows no rim.
 */
const PAINTS = [
  downward('wall', [0, '#271a4a'], [0.7, '#4b3580']),
  downward('sky', [0, '#3448a8'], [1, '#7fb2ee']),
  downward('embers', [0.2, NIGHT], [1, '#b8431c']),
  downward('hush', [0, '#12081f'], [0.55, '#2c1160'], [1, '#9a4dff']),
  downward('beam', [0, '#bfe0ff', 0.3], [1, '#bfe0ff', 0.04]),
  downward('footing', [0, NIGHT, 0.7], [1, NIGHT, 0]),
  outward('warm', [0, '#ffb347', 0.5], [0.4, '#ff9a3c', 0.17], [1, '#ff8a1f', 0]),
  outward('cold', [0, '#bfe0ff', 0.36], [1, '#8fb8ff', 0]),
  outward('corners', [0.55, '#0d0620', 0], [1, '#0d0620', 0.72]),
];

export function paintHall(): string {
  return [
    `<defs>${PAINTS.join('')}</defs>`,
    walls(),
    floor(),
    furniture.moonWindow(),
    furniture.portraits(),
    furniture.banner(),
    furniture.stairs(),
    furniture.bookshelf(304, 300, 102, 136),
    furniture.bookshelf(822, 248, 48, 190),
    furniture.fireplace(),
    furniture.littleChest(),
    furniture.stool(),
    furniture.armour(),
    furniture.chandelier(),
    transformed('translate(330 257) scale(.7)', pumpkinDrawing(0)),
    transformed('translate(918 217) scale(.64)', pumpkinDrawing(0)),
    light(),
  ].join('');
}

function walls(): string {
  const stripes = times(22, (index) => mark(box(index * 48, 0, 24, 330, 0), '#fff', 0.03));
  // 22 columns by 6 rows, with odd rows shifted by half a column. Index 23 is column 1 of row 1
  // and lands at x 48 + 24 + 2 = 74, y 78.
  const bats = times(22 * 6, (index) => {
    const [column, row] = [index % 22, Math.floor(index / 22)];
    return transformed(
      `translate(${column * 48 + (row % 2) * 24 + 2} ${28 + row * 50}) scale(.32)`,
      mark(BAT, '#b79cff', 0.11),
    );
  });
  const panels = times(
    16,
    (index) =>
      mark(box(8 + index * 64, 345, 50, 46, 3), '#2c1a30') +
      line(`M${10 + index * 64} 391h48v-44`, '#6a4658', 1.4),
  );
  const pillar = (x: number) =>
    solid(box(x - 14, 0, 28, 408, 1), '#4a3f78') +
    line(`M${x - 6} 70V322M${x + 6} 70V322`, '#32285a', 2.4) +
    solid(box(x - 20, 50, 40, 13, 3), '#5f5394') +
    solid(box(x - 19, 326, 38, 12, 3), '#5f5394') +
    solid(ellipse(x, 226, 7, 13), BRASS) +
    candle(x, 214);
  // Neighbouring vaults meet at 420 and 730, and the pillars painted after them cover the joints.
  // The outer ends pass the picture's sides by 10.
  const vault = (from: number, to: number) =>
    solid(`M${from} -5V52Q${from + 20} 8 ${(from + to) / 2} 4Q${to - 20} 8 ${to} 52V-5z`, '#33285c');
  return (
    mark(box(0, 0, 1024, FLOOR.top, 0), 'url(#wall)') +
    stripes +
    bats +
    mark(box(0, 330, 1024, 80, 0), '#43283e') +
    panels +
    solid(box(-9, 326, 1042, 9, 1), '#6a4658') +
    solid(box(-9, 399, 1042, 11, 1), '#553448') +
    vault(-10, 420) +
    vault(420, 730) +
    vault(730, 1034) +
    pillar(420) +
    pillar(730)
  );
}

function floor(): string {
  const { top, rows, vanishesAt, tile } = FLOOR;
  // Spreads the columns from x 512 in proportion to the distance below the vanishing height.
  // Column 0 is at -10 when y is 410 and at about -320 when y is 588; column 9 stays at 512. The
  // 18 columns used below are twice this 9, so the floor reaches equally far to both sides.
  const corner = (column: number, y: number) =>
    `${512 + ((column - 9) * tile * (y - vanishesAt)) / (top - vanishesAt)} ${y}`;
  const tiles = times(18 * (rows.length - 1), (index) => {
    const [column, row] = [index % 18, Math.floor(index / 18)];
    // One row fewer than there are lines, so `row + 1` always exists.
    const [near, far] = [rows[row + 1], rows[row]];
    const outline = `M${corner(column, far)}L${corner(column + 1, far)}L${corner(column + 1, near)}L${corner(column, near)}z`;
    return mark(outline, (column + row) % 2 ? '#4e4478' : '#372e5c') + line(outline, '#241c42', 1.2);
  });
  const rug =
    solid(ellipse(512, 500, 200, 58), '#1f5560') +
    line(ellipse(512, 499, 186, 50), '#c2933a', 2, 0.8) +
    line(ellipse(512, 499, 176, 45), '#3f8f8a', 1.4);
  // The shadow at the wall's foot falls on the tiles, but not on the rug, which comes after it.
  return tiles + mark(box(0, top, 1024, 50, 0), 'url(#footing)') + rug;
}

function light(): string {
  // Middle and radii of each glow: the chandelier, the two pillar candles, the hearth, the mantel
  // and the pumpkin on the bookshelf.
  const pools = [
    [557, 60, 170, 110],
    [420, 192, 90, 90],
    [730, 192, 90, 90],
    [938, 420, 220, 160],
    [938, 235, 110, 70],
    [352, 282, 60, 50],
  ].map(([x, y, across, down]) => mark(ellipse(x, y, across, down), 'url(#warm)'));
  return (
    mark('M540 369H630L660 560H380z', 'url(#beam)') +
    mark(ellipse(588, 215, 150, 180), 'url(#cold)') +
    pools.join('') +
    mark(ellipse(530, 290, 740, 440), 'url(#corners)')
  );
}
