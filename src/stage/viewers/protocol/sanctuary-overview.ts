// How the islands stand while the whole world is in view: apart from each other, and each as large as there is room
// for. The map that lies over the view must reckon alike.
import { clamp01, lerp, smoothstep } from '../../../game/core/numbers';
import { type IslandId, islandCenter } from '../../../game/meta/sanctuary/islands';
import type { Point } from '../../../game/meta/sanctuary/shapes';

/** A point of the island at (x, y) on the map shows where (size * x + this x, size * y + this y) would. */
export interface IslandStand {
  x: number;
  y: number;
  size: number;
}

/** An island's width as a share of the screen's shorter side: where the islands begin to move, and where they stand. */
const MOVES = { islandWidth: 1800, from: 0.75, complete: 0.47 };

/**
 * A wide screen has the islands in a ring, and a phone held upright has them in a zigzag. Each form is for screens that are
 * so much taller than wide; those between two have a mixture. In map pixels from where an island lies on the map, and with
 * its size there as 1.
 */
const FORMS: readonly { tall: number; stands: Record<IslandId, IslandStand> }[] = [
  {
    tall: 1,
    stands: {
      earth: { x: 0, y: 0, size: 1.36 },
      ice: { x: -70, y: 0, size: 1 },
      fire: { x: 70, y: 0, size: 1 },
      storm: { x: -380, y: 0, size: 1 },
      shadow: { x: 380, y: 0, size: 1 },
      water: { x: -380, y: 0, size: 1 },
      nature: { x: 380, y: 0, size: 1 },
    },
  },
  {
    tall: 4 / 3,
    stands: {
      earth: { x: 20, y: -30, size: 1.29 },
      ice: { x: 100, y: 150, size: 1 },
      fire: { x: -30, y: 200, size: 1 },
      storm: { x: -600, y: -70, size: 1 },
      shadow: { x: 540, y: -120, size: 1 },
      water: { x: -560, y: 330, size: 1 },
      nature: { x: 250, y: 410, size: 1 },
    },
  },
  {
    tall: 2.16,
    stands: {
      earth: { x: 690, y: -770, size: 1.98 },
      ice: { x: 310, y: -1640, size: 1.46 },
      fire: { x: -190, y: 2020, size: 1.22 },
      storm: { x: -650, y: -2340, size: 1.26 },
      shadow: { x: 290, y: -2260, size: 1.26 },
      water: { x: -690, y: 810, size: 1.38 },
      nature: { x: -620, y: 1760, size: 1.28 },
    },
  },
];

/**
 * Where the badge of a broken bridge hangs, as a share of the way from home: in the middle of the gap. In the overview of
 * a wide screen an island behind home hides that place with its cliff.
 */
const BADGE = { above: 0.68, behindHome: 0.37 };

/** How deep the middle of a bridge hangs below its ends there, as a share of its length. */
export const SAG_IN_OVERVIEW = 0.05;

/** `way` leads from home to the other island. */
function isBehindHome(way: Point): boolean {
  return -way.y > Math.abs(way.x) / 2;
}

export function bridgeBadgeShare(way: Point, overview: number, isUpright: boolean): number {
  return lerp(BADGE.above, !isUpright && isBehindHome(way) ? BADGE.behindHome : BADGE.above, overview);
}

/** From 0 on the map to 1 where the whole world is in view. */
export function overviewShare(scale: number, width: number, height: number): number {
  return smoothstep(MOVES.from, MOVES.complete, (MOVES.islandWidth * scale) / Math.min(width, height));
}

/** Which of the forms a screen has, from 0: 1.5 is halfway from the second to the third. */
export function formOf(width: number, height: number): number {
  const shareOfWay = (before: number) =>
    clamp01((height / width - FORMS[before].tall) / (FORMS[before + 1].tall - FORMS[before].tall));
  return shareOfWay(0) + shareOfWay(1);
}

export function islandStand(id: IslandId, share: number, form: number): IslandStand {
  const before = Math.min(Math.floor(form), FORMS.length - 2);
  const [one, next] = [FORMS[before].stands[id], FORMS[before + 1].stands[id]];
  const part = (name: keyof IslandStand) => lerp(one[name], next[name], form - before);
  const size = lerp(1, part('size'), share);
  const middle = islandCenter(id);
  return {
    x: share * part('x') + (1 - size) * middle.x,
    y: share * part('y') + (1 - size) * middle.y,
    size,
  };
}
