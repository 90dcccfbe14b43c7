// The five built-in layouts as plans: the walls and waters as shapes, the larger bushes by tile, the spawns.
// The solver (../classic.ts) gives them their vertices and their girth and plants the small bushes.

import { tileCentre as tile } from '../../../src/game/arenas/field';
import type { ClassicPlan } from '../classic';
import type { WallPlan } from '../fit';
import { exact, mass, ridge, rock, type Shape } from '../shapes';

/**
 * Gives a position in field units, for spawns that don't sit on a tile centre; the others name a
 * column and a row through tile. Both end up as points in the same list, so the two can be mixed
 * freely. The field runs from 0 to 2880 across and from 0 to 1600 down. Four plans list ten spawns
 * each, while mirror lists five for its left half, which are doubled when the prop ground is
 * built.
 */
const free = (x: number, y: number) => ({ x, y });
/**
 * Leaves centre, girth and vertex count open unless more sets them. Open counts have to fit the
 * plan's vertices range. In canyons five walls fix 8, 22, 21, 25 and 30, which is 106 of the 313.
 * The other eleven share 207, and that works because eleven walls at 8 to 30 each can take between
 * 88 and 330. Check this sum after adding a wall or fixing a count, since a total outside the
 * range can't be shared out. The fields of more are spread last, so they win over the ones set
 * here.
 */
const wall = (shape: Shape, more: Partial<WallPlan> = {}): WallPlan => ({ shape, ...more });
/**
 * Sets centre, radius and vertex count by hand, so the wall keeps its place and size whatever the
 * drawing measures. The radius has no default and must be written as undefined to leave it open,
 * as the first canyons wall does. Walls drawn with exact ask for as many vertices as they list
 * points: 25 for the one in canyons, 28 for the one in oasis. Adding a point there means raising
 * the count too. The result is a plain object, so plans spread it to add thick or fixed. The fixed
 * numbers 6 and 14 count from zero and match the points 959.4 1205.5 and 840.6 1276.9.
 */
const pinned = (
  shape: Shape,
  x: number,
  y: number,
  radius: number | undefined,
  vertices: number,
): WallPlan => ({
  shape,
  centre: { x, y },
  radius,
  vertices,
});
/**
 * The centre and the half extents rx and ry say where the water lies and how large it is; the
 * shape gives its form. The oasis lake shows how they belong together: its points run from 849.2
 * to 2032.4 across and from 318 to 1254.8 down, which gives the centre 1440.8 by 786.4 and the
 * half extents 591.6 and 468.4. Other ponds are drawn near the origin at another size, such as the
 * mirror one, whose points span 215 by 120 while the pond is 400.8 wide. When the lake's points
 * change, work these four numbers out again.
 */
const pond = (x: number, y: number, rx: number, ry: number, vertices: number, shape: Shape) => ({
  x,
  y,
  rx,
  ry,
  vertices,
  shape,
});

/** Bent mesas cut the floor into short canyons that all open on the waterhole. */
const canyons: ClassicPlan = {
  vertices: { total: 313, least: 8, most: 30 },
  cover: 0.315,
  walls: [
    pinned(mass('1400 1600, 1430 1550, 1520 1535, 1600 1555, 1630 1600', 0), 1512.3, 1566.9, undefined, 8),
    pinned(
      mass(
        '1287 0, 2880 0, 2880 390, 2680 400, 2620 280, 2600 90, 2370 90, 2380 330, 2400 540, 2200 520, 2190 300, 2130 170, 1850 200, 1560 170, 1380 130',
      ),
      2201,
      214.9,
      939.2,
      22,
    ),
    pinned(
      mass(
        '0 0, 825 0, 700 90, 380 80, 300 270, 70 290, 60 600, 330 600, 440 760, 330 930, 80 930, 80 1240, 330 1240, 470 1400, 480 1600, 0 1600',
      ),
      206.5,
      737.5,
      962.6,
      21,
    ),
    wall(mass('2880 1300, 2880 1600, 2500 1600, 2540 1470, 2640 1340, 2760 1340')),
    {
      ...pinned(
        exact(
          '1139 1600, 1095 1565, 1052 1530, 1026 1470, 1032 1380, 1018 1265, 959.4 1205.5, 947 1262, 952 1320, 938 1375, 905 1401, 873 1385, 858 1345, 862 1305, 840.6 1276.9, 778 1300, 752 1380, 755 1455, 743 1510, 722 1545, 708 1570, 688 1586, 680 1600, 790 1600, 900 1600',
        ),
        881.2,
        1423.8,
        312.4,
        25,
      ),
      fixed: [6, 14],
    },
    wall(ridge('620 480, 740 400, 860 450', 170)),
    wall(ridge('1150 400, 1300 440, 1300 610', 175), { vertices: 30 }),
    wall(ridge('690 760, 720 930, 610 1060', 170)),
    wall(mass('2880 700, 2880 900, 2740 900, 2600 870, 2610 740, 2740 710')),
    wall(ridge('1020 720, 1040 890, 1220 940', 175)),
    wall(ridge('1380 1230, 1530 1130, 1700 1190', 165)),
    wall(ridge('1990 830, 2110 770, 2270 790', 160)),
    wall(ridge('2040 1110, 2200 1140, 2360 1070', 150)),
    wall(mass('1940 1600, 1960 1450, 2060 1390, 2140 1470, 2160 1600')),
    wall(mass('2880 900, 2880 1300, 2830 1240, 2830 960', 3)),
    wall(ridge('1030 92, 1150 96', 130, 2), { radius: 125 }),
  ],
  water: [pond(1675.9, 625.7, 148.1, 110.5, 12, rock(0, 3, 140, 95, -25, 0.14))],
  bushes: [[5, 2, 'med'], [25, 3, 'wide'], { x: 1770, y: 440, r: 58 }, [21, 11, 'tall']],
  smallBushes: 25,
  keepFree: [
    { x: 1692.1, y: 259.7, r: 40 },
    { x: 2010, y: 578, r: 75 },
  ],
  spawns: [
    free(810, 215),
    free(1833, 370),
    free(1400, 232),
    tile(2, 5),
    free(235, 1085),
    tile(34, 6),
    tile(33, 13),
    free(1240, 1440),
    free(1770, 1440),
    free(2320, 1400),
  ],
};

/** Two walled pond gardens face each other across a bare avenue. Only the left half is drawn. */
const mirror: ClassicPlan = {
  mirrored: true,
  vertices: { total: 204, least: 8, most: 28 },
  cover: 0.255,
  walls: [
    wall(ridge('590 500, 660 390, 770 370', 125, 4)),
    pinned(rock(912, 1463, 32, 31, 0, 0), 912.5, 1463.5, 32, 8),
    pinned(rock(911, 117, 34, 33, 0, 0), 911, 117.4, 34.3, 8),
    pinned(
      mass('0 1600, 0 1110, 200 1130, 330 1230, 450 1300, 540 1420, 690 1480, 744 1600'),
      270.6,
      1347.2,
      536.5,
      28,
    ),
    pinned(mass('0 0, 668 0, 630 130, 500 210, 420 330, 300 390, 180 480, 0 490'), 238.3, 207.3, 476.7, 28),
    wall(ridge('990 430, 1040 500, 1030 600', 115, 4), { reachesRightTo: 1100.1 }),
    wall(ridge('1020 1040, 1025 1140, 985 1230', 115, 4)),
    wall(ridge('590 1130, 660 1220, 760 1250', 125, 4)),
    wall(rock(1000, 820, 75, 58, 90, 0.04)),
    wall(rock(370, 590, 75, 52, -35, 0.05)),
    wall(rock(350, 1030, 70, 46, 35, 0.05)),
    wall(ridge('75 810, 200 810', 110, 2), { radius: 118 }),
  ],
  water: [
    pond(
      602.4,
      823.5,
      200.4,
      113.7,
      31,
      mass('0 50, 40 0, 110 25, 190 5, 215 70, 160 120, 90 95, 25 110', 0),
    ),
  ],
  bushes: [
    [11, 2, 'wide'],
    [13, 17, 'sm'],
    [4, 9, 'sm'],
  ],
  smallBushes: 8,
  columns: [4, 13],
  spawns: [free(735, 190), tile(14, 1), free(150, 625), free(150, 990), tile(13, 19)],
};

/** A three-armed lake that only swimmers cross; everybody else takes the long way round or the ford. */
const oasis: ClassicPlan = {
  vertices: { total: 373, least: 13, most: 49 },
  cover: 0.226,
  walls: [
    wall(rock(150, 240, 115, 72, 90)),
    {
      ...pinned(
        exact(
          '2067 -40, 2200 -40, 2350 -40, 2500 -40, 2545 30, 2560 110, 2605 175, 2615 255, 2680 330, 2700 410, 2738 480, 2725 560, 2665 595, 2600 555, 2570 490, 2510 452, 2440 440, 2375 400, 2345 335, 2335 265, 2300 215, 2262 190, 2215 180, 2170 160, 2140 125, 2108 95, 2092 55, 2085 15',
        ),
        2439.9,
        250.6,
        473.6,
        28,
      ),
      thick: true,
    },
    wall(ridge('580 860, 740 840', 200), { vertices: 49 }),
    { ...pinned(ridge('1190 300, 1380 220, 1540 350, 1770 380', 185), 1484.5, 292.8, 394, 47), thick: true },
    wall(rock(1150, 1190, 135, 105, 50)),
    {
      ...pinned(
        mass(
          '170 1060, 270 930, 420 1040, 520 1130, 700 1160, 900 1210, 820 1330, 580 1370, 430 1470, 260 1420, 230 1300, 160 1200',
        ),
        394,
        1234.4,
        436.4,
        28,
      ),
      thick: true,
    },
    wall(ridge('1290 1430, 1420 1400', 125)),
    wall(ridge('1820 1390, 1960 1410', 150)),
    wall(rock(2250, 750, 165, 105, 100)),
    wall(rock(2730, 1440, 105, 85, -40)),
    wall(rock(2735, 1110, 105, 70, -20)),
    wall(rock(2060, 440, 80, 65, 60)),
    wall(rock(600, 85, 105, 48, 0), { vertices: 13 }),
    wall(rock(130, 700, 90, 72, 20)),
    wall(rock(90, 1520, 66, 55, 30)),
    wall(rock(2490, 720, 95, 52, 0)),
  ],
  water: [
    pond(543.5, 330.7, 212.8, 119.9, 11, rock(0, 1, 200, 110, 10, 0.14)),
    pond(
      1440.8,
      786.4,
      591.6,
      468.4,
      15,
      exact(
        '930 318, 1050 420, 1190 565, 1430 610, 1700 585, 1950 585, 2032.4 690, 1880 790, 1775 930, 1755 1150, 1590 1254.8, 1410 1150, 1260 975, 975 780, 849.2 450',
      ),
    ),
    pond(2378.8, 1244.7, 237.7, 127.6, 13, rock(0, 5, 220, 110, -12, 0.14)),
  ],
  bushes: [
    [21, 2, 'wide'],
    [6, 7, 'big'],
  ],
  smallBushes: 25,
  keepFree: [{ x: 2000, y: 920, r: 205 }],
  spawns: [
    free(770, 140),
    tile(13, 1),
    free(1930, 130),
    free(130, 500),
    free(130, 885),
    free(2750, 130),
    free(2660, 880),
    tile(9, 19),
    tile(20, 19),
    tile(31, 19),
  ],
};

/** Open flats with the thickest cover: thorn piles wheel round the middle, and every one has a thicket near. */
const bramble: ClassicPlan = {
  vertices: { total: 260, least: 10, most: 21 },
  cover: 0.149,
  walls: [
    wall(rock(250, 200, 150, 90, -25)),
    wall(ridge('730 400, 810 330, 900 390', 140)),
    wall(rock(1300, 300, 140, 80, 10)),
    wall(ridge('1620 450, 1700 360, 1810 340', 140)),
    wall(rock(2110, 520, 160, 90, 35)),
    wall(rock(2745, 800, 110, 75, 0), { radius: 111.1, vertices: 10 }),
    wall(ridge('130 790, 260 830, 350 770', 135)),
    wall(rock(990, 660, 130, 85, -50)),
    wall(ridge('1290 790, 1300 930, 1420 1030', 140), { radius: 198.5, vertices: 21 }),
    wall(rock(1950, 830, 130, 85, 100)),
    wall(rock(1700, 1130, 150, 85, -35)),
    wall(ridge('880 1160, 920 1250, 890 1340', 140)),
    wall(rock(290, 1380, 150, 90, 30)),
    wall(rock(1430, 1330, 125, 80, 15)),
    wall(ridge('1930 1400, 2040 1350, 2140 1390', 135)),
    wall(rock(2660, 1320, 158, 88, 10)),
  ],
  water: [pond(2423.6, 835.7, 186, 92.7, 12, rock(0, 8, 180, 85, 8, 0.16))],
  bushes: [
    [5, 5, 'mega'],
    [30, 3, 'mega'],
    [7, 14, 'mega'],
    [8, 8, 'big'],
    [12, 11, 'big'],
    [20, 9, 'big'],
    [25, 13, 'big'],
    [12, 2, 'wide'],
    [15, 6, 'wide'],
    [14, 17, 'wide'],
  ],
  smallBushes: 14,
  spawns: [
    tile(7, 1),
    free(1480, 100),
    free(2130, 130),
    tile(1, 6),
    tile(1, 13),
    tile(34, 6),
    tile(34, 13),
    tile(8, 19),
    tile(19, 19),
    tile(30, 19),
  ],
};

/**
 * Short for a ridge wall with the settings the ruins share, 78 thick unless told otherwise. It
 * must stand above rubble, because that plan is built while the module loads and a const arrow
 * can't be called before its own line has run. A ruin never fixes its vertices, so it lives on the
 * plan's range: rubble has 39 walls, two of them fix 25 and 6, and the other 37 share the
 * remaining 508 at 6 to 25 each. Spines that start at -20 or 2900 begin outside the field, so
 * those walls run into its border and leave no gap there.
 */
const ruin = (spine: string, thickness = 78) => wall(ridge(spine, thickness, 4));

/** The walls of a burnt town: corners and short sight lines between two pools of lava. */
const rubble: ClassicPlan = {
  vertices: { total: 539, least: 6, most: 25 },
  cover: 0.18,
  walls: [
    wall(mass('0 0, 400 0, 350 100, 170 130, 110 300, 0 340')),
    wall(mass('2880 0, 2880 260, 2760 220, 2690 100, 2540 80, 2500 0')),
    wall(mass('0 1600, 0 1340, 130 1380, 190 1490, 400 1520, 440 1600')),
    wall(mass('2880 1600, 2520 1600, 2560 1500, 2720 1470, 2780 1330, 2880 1300')),
    ruin('1060 -20, 1070 90, 1170 110'),
    ruin('1860 -20, 1850 140'),
    ruin('-20 850, 190 860'),
    ruin('2900 860, 2690 850'),
    wall(ridge('1130 760, 1110 520, 1260 500, 1560 470', 84, 4), { radius: 335.1, vertices: 25 }),
    pinned(rock(888, 1482, 32, 31, 0, 0), 887.7, 1481.8, 32.3, 6),
    ruin('320 420, 320 280, 470 270'),
    ruin('660 265, 790 255', 64),
    ruin('1260 295, 1400 290', 70),
    ruin('1600 130, 1610 280, 1720 300'),
    ruin('2050 150, 2050 300'),
    ruin('2240 310, 2400 290'),
    ruin('1800 500, 1960 490, 1970 600'),
    ruin('2190 510, 2330 520, 2340 620'),
    ruin('2540 660, 2560 690', 80),
    ruin('340 610, 370 690'),
    ruin('560 790, 720 780, 730 900'),
    ruin('920 740, 925 830', 72),
    ruin('1700 700, 1740 720, 1735 880, 1600 890'),
    ruin('1340 860, 1390 880', 76),
    ruin('1960 795, 2140 780', 70),
    ruin('2360 840, 2470 870', 70),
    ruin('340 1040, 480 1030, 490 1120'),
    ruin('700 1120, 920 1110, 930 1040'),
    ruin('1125 980, 1130 1200'),
    ruin('1540 1090, 1690 1100, 1700 1190'),
    ruin('330 1290, 380 1320', 80),
    ruin('590 1310, 600 1400'),
    ruin('790 1305, 950 1310', 70),
    ruin('1120 1400, 1130 1470, 1290 1470'),
    ruin('1330 1275, 1490 1290', 72),
    ruin('1720 1390, 1850 1400, 1860 1480'),
    ruin('2020 1310, 2200 1315', 72),
    ruin('2420 1340, 2560 1290, 2580 1220'),
    ruin('2580 1030, 2590 1050', 60),
  ],
  water: [
    pond(2132.4, 1052.7, 249.1, 119.9, 12, rock(0, 2, 240, 105, -10, 0.18)),
    pond(738.4, 499.5, 221.6, 120.6, 12, rock(0, 11, 220, 110, 12, 0.18)),
  ],
  bushes: [
    [12, 3, 'big'],
    [29, 13, 'big'],
    [18, 8, 'wide'],
    [16, 13, 'wide'],
    [32, 5, 'mega'],
  ],
  smallBushes: 29,
  spawns: [
    tile(8, 1),
    tile(17, 1),
    tile(28, 1),
    free(130, 570),
    tile(1, 14),
    free(2795, 510),
    tile(34, 13),
    tile(9, 19),
    tile(19, 19),
    free(2080, 1490),
  ],
};

/**
 * The keys are the ids under which the layouts are stored, and the edge plans and classic prop
 * plans look the solved layouts up by them, so a renamed key must change there as well. The name
 * mirror carries extra weight: besides the mirrored flag in its plan, the step that builds the
 * prop ground compares the layout's name with mirror to decide whether bushes and spawns need
 * their other half. A second mirrored plan would have to be added to that test, or its props would
 * be scattered as if the right half had no bushes or spawns.
 */
export const CLASSIC_PLANS = { canyons, mirror, oasis, bramble, rubble };
