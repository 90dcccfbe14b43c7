// The eight built-in arenas. Every builder returns a fresh record that its caller may change.

import { LAYOUTS } from './data/layouts';
import { bushCluster, mirrorItem, mirrorPoint, polyWall } from './field';
import { boundingBox } from './geometry';
import { type StoredLayout, unpackPoints } from './stored';
import type { MapLayout, Point, Polygon, WaterBody } from './types';

/** The commons close the notch in one wall of the canyons. */
const COMMONS_PATCH = {
  wall: 4,
  from: { x: 959.4, y: 1205.5 },
  to: { x: 840.6, y: 1276.9 },
  between: [960, 1185, 930, 1175, 895, 1180, 880, 1210, 878, 1240, 855, 1265],
};

/**
 * Alternating x and y: twenty numbers for ten spawns, the first at 360, 800.
 */
const OASIS_CLASH_SPAWNS = [
  360, 800, 920, 160, 1880, 160, 2200, 320, 2440, 560, 2520, 880, 1960, 1200, 1000, 1360, 920, 1040, 370, 60,
];

/**
 * The catalogue copies these entries into a Map, so their order here is also the order in which it
 * lists the ids.
 */
export const BUILT_IN_LAYOUTS: Record<string, () => MapLayout> = {
  canyons: () => unpackLayout(LAYOUTS.canyons),
  mirror: mirrorLayout,
  oasis: () => unpackLayout(LAYOUTS.oasis),
  bramble: () => unpackLayout(LAYOUTS.bramble),
  rubble: () => unpackLayout(LAYOUTS.rubble),
  commons: commonsLayout,
  'oasis-clash': () => ({ ...unpackLayout(LAYOUTS.oasis), spawns: unpackPoints(OASIS_CLASH_SPAWNS) }),
  santa: mirrorLayout,
};

/** Walls and water are stored whole, bushes and spawns for the left half only. */
function mirrorLayout(): MapLayout {
  const layout = unpackLayout(LAYOUTS.mirror);
  // The argument is mapped in full before push appends, so just the stored half is mirrored: 12
  // bushes become 24, and bush 12 + k mirrors bush k.
  layout.bushes.push(...layout.bushes.map(mirrorItem));
  layout.spawns.push(...layout.spawns.map(mirrorPoint));
  return layout;
}

/**
 * Replaces the vertices strictly between two anchors and keeps the anchors. They are found by
 * exact coordinates; if one is missing or they come in the wrong order, the wall stays as in the
 * canyons. Its centre and radius are not recomputed.
 */
function commonsLayout(): MapLayout {
  const layout = unpackLayout(LAYOUTS.canyons);
  const wall = layout.walls[COMMONS_PATCH.wall];
  if (!wall) return layout;
  const indexOf = (anchor: Point) => wall.poly.findIndex(({ x, y }) => x === anchor.x && y === anchor.y);
  const from = indexOf(COMMONS_PATCH.from);
  const to = indexOf(COMMONS_PATCH.to);
  if (from >= 0 && to > from)
    wall.poly.splice(from + 1, to - from - 1, ...unpackPoints(COMMONS_PATCH.between));
  return layout;
}

function unpackLayout({ walls, water, bushes, spawns }: StoredLayout): MapLayout {
  return {
    walls: walls.map(({ outline, ...wall }) => polyWall(wall, unpackPoints(outline))),
    water: water.map((shore) => waterWithin(unpackPoints(shore))),
    bushes: bushes.flatMap((bush) => ('r' in bush ? [{ ...bush }] : bushCluster(...bush))),
    spawns: unpackPoints(spawns),
    baked: true,
  };
}

function waterWithin(poly: Polygon): WaterBody {
  const { x0, y0, x1, y1 } = boundingBox(poly);
  // Halves and rounds to one decimal in one go: 1204.8 * 5 = 6024, and 6024 / 10 = 602.4.
  const half = (length: number) => Math.round(length * 5) / 10;
  return { x: half(x0 + x1), y: half(y0 + y1), rx: half(x1 - x0), ry: half(y1 - y0), ang: 0, poly };
}
