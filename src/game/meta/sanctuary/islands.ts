// The seven islands: where they lie, their coasts, what they cost and the bridges between them.
import { insidePolygon } from '../../arenas/geometry';
import type { SanctuaryMap } from '../save/parts/sanctuary';
import type { Price } from './catalogue';
import {
  boundsOf,
  contains,
  crossingsOf,
  distance,
  grown,
  type Point,
  pointsOf,
  type Rect,
  union,
} from './shapes';

export const BUY_IDS = ['fire', 'water', 'nature', 'storm', 'shadow', 'ice'] as const;
export const ISLAND_IDS = ['earth', ...BUY_IDS] as const;
export type ElementIsland = (typeof BUY_IDS)[number];
export type IslandId = (typeof ISLAND_IDS)[number];

interface Island {
  rect: Rect;
  outline: Point[];
}
export interface Bridge {
  a: IslandId;
  b: IslandId;
  /** Its ends on the coasts of `a` and `b`. */
  from: Point;
  to: Point;
  open: boolean;
}

const ISLAND_WIDTH = 1800;
const LANDING = { inland: 240, furthestShare: 0.55, radius: 150 };
const RING: readonly ElementIsland[] = ['storm', 'shadow', 'fire', 'nature', 'water', 'ice'];
/** By the number of islands already bought, whichever they are. */
const PRICES_IN_COINS = [40_000, 75_000, 125_000, 200_000, 320_000, 500_000];
const COINS_PER_DNA = 100;

export const ISLANDS: Record<IslandId, Island> = {
  earth: {
    rect: { x0: 0, y0: 0, x1: 2160, y1: 1680 },
    outline: pointsOf('330,900 700,470 1200,230 1650,300 1900,720 1720,1120 1250,1420 820,1470 440,1250'),
  },
  fire: island(
    3185,
    800,
    0.846,
    '.126,.372 .27,.202 .577,.096 .811,.181 .919,.372 .793,.511 .523,.638 .288,.521',
  ),
  water: island(200, 2480, 0.7542, '.144,.326 .331,.18 .669,.135 .839,.281 .771,.438 .517,.64 .263,.472'),
  nature: island(
    2100,
    2480,
    0.7786,
    '.161,.228 .415,.185 .771,.174 .873,.293 .805,.424 .602,.543 .364,.533 .144,.424',
  ),
  storm: island(200, -815, 0.7667, '.127,.397 .28,.166 .619,.088 .873,.232 .873,.342 .432,.607 .263,.475'),
  shadow: island(
    2100,
    -815,
    0.779,
    '.153,.283 .339,.163 .593,.135 .847,.163 .915,.239 .712,.435 .492,.576 .288,.457',
  ),
  ice: island(
    -950,
    820,
    0.801,
    '.196,.33 .315,.202 .503,.17 .707,.223 .843,.298 .741,.457 .537,.638 .332,.5',
  ),
};

/** The home island's coast as it is drawn, which is finer than its outline. */
export const EARTH_COAST = pointsOf(`
  1846,840 1778,898 1683,941 1668,989 1568,1006 1540,1040 1535,1084 1494,1108 1468,1139 1424,1153
  1394,1177 1359,1194 1316,1195 1293,1230 1263,1257 1226,1266 1187,1268 1152,1305 1112,1330 1067,1351
  1021,1351 971,1363 917,1374 879,1338 837,1315 794,1293 750,1271 705,1246 702,1183 615,1188 554,1162
  602,1078 443,1083 423,1024 339,976 314,910 350,840 464,783 475,728 464,666 517,624 573,589 631,562
  669,530 702,497 773,502 816,488 833,442 868,419 907,402 946,385 985,369 1027,361 1070,360 1111,330
  1160,287 1216,248 1268,256 1322,261 1423,173 1466,226 1523,253 1557,309 1621,331 1664,376 1650,463
  1684,509 1761,537 1802,589 1898,629 1865,707 1893,772
`);

/** Waterfalls over the home island's edge: the middle of their top, their width and height. */
export const EARTH_FALLS = [
  { x: 437, y: 1146, w: 90, h: 205 },
  { x: 836, y: 1453, w: 55, h: 205 },
  { x: 1343, y: 1311, w: 40, h: 205 },
  { x: 1843, y: 956, w: 50, h: 205 },
];

/** The coast is given in fractions of the island's rectangle. */
function island(centreX: number, centreY: number, aspect: number, coast: string): Island {
  const height = ISLAND_WIDTH * aspect;
  const x0 = centreX - ISLAND_WIDTH / 2;
  const y0 = centreY - height / 2;
  return {
    rect: { x0, y0, x1: x0 + ISLAND_WIDTH, y1: y0 + height },
    outline: pointsOf(coast).map(({ x, y }) => ({ x: x0 + x * ISLAND_WIDTH, y: y0 + y * height })),
  };
}

/** Null at sea. */
export function islandAt(point: Point): IslandId | null {
  return ISLAND_IDS.find((id) => contains(ISLANDS[id].rect, point)) ?? null;
}

export function islandOf(point: Point): IslandId {
  return islandAt(point) ?? 'earth';
}

export function onIsland(id: IslandId, { x, y }: Point): boolean {
  return insidePolygon(ISLANDS[id].outline, x, y);
}

export function islandBounds(id: IslandId): Rect {
  return boundsOf(ISLANDS[id].outline);
}

export function islandCenter(id: IslandId): Point {
  const { outline } = ISLANDS[id];
  const mean = (axis: keyof Point) => outline.reduce((sum, point) => sum + point[axis], 0) / outline.length;
  return { x: mean('x'), y: mean('y') };
}

export function worldBounds(margin = 250): Rect {
  return grown(union(ISLAND_IDS.map((id) => ISLANDS[id].rect)), margin);
}

/** Where the line from the centre of `id` to that of `towards` leaves the island. */
export function bridgeEnd(id: IslandId, towards: IslandId): Point {
  const start = islandCenter(id);
  const goal = islandCenter(towards);
  return coastAlong(id, { x: goal.x - start.x, y: goal.y - start.y });
}

/** Where the line from the centre of the island along `way` leaves it. */
export function coastAlong(id: IslandId, way: Point): Point {
  const start = islandCenter(id);
  const crossings = crossingsOf(ISLANDS[id].outline, start, way);
  const share = crossings.length > 0 ? Math.min(...crossings) : 1;
  return { x: start.x + way.x * share, y: start.y + way.y * share };
}

/** A clearing near the bridge from home, so that a new island has room for a first building. */
export function landingSpot(id: ElementIsland): Point & { r: number } {
  const shore = bridgeEnd(id, 'earth');
  const centre = islandCenter(id);
  const share = Math.min(LANDING.furthestShare, LANDING.inland / (distance(shore, centre) || 1));
  return {
    x: shore.x + (centre.x - shore.x) * share,
    y: shore.y + (centre.y - shore.y) * share,
    r: LANDING.radius,
  };
}

export function isOwned(map: SanctuaryMap, id: IslandId): boolean {
  return id === 'earth' || Boolean(map.islands[id]?.owned);
}

export function ownedIslands(map: SanctuaryMap): IslandId[] {
  return ISLAND_IDS.filter((id) => isOwned(map, id));
}

/** Null once all are bought. */
export function islandPrice(map: SanctuaryMap): Price | null {
  const coins = PRICES_IN_COINS[ownedIslands(map).length - 1];
  return coins ? { coins, dna: coins / COINS_PER_DNA } : null;
}

/** One from home to every island, open or not, then those between owned neighbours. */
export function bridges(map: SanctuaryMap): Bridge[] {
  const between = (a: IslandId, b: IslandId): Bridge => ({
    a,
    b,
    from: bridgeEnd(a, b),
    to: bridgeEnd(b, a),
    open: isOwned(map, a) && isOwned(map, b),
  });
  const ring = RING.map((id, index) => between(id, RING[(index + 1) % RING.length]));
  return [...BUY_IDS.map((id) => between('earth', id)), ...ring.filter(({ open }) => open)];
}
