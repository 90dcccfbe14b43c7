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
/** Height by width: a tablet held upright has no more room above and below than one held sideways. */
const FORMS = { tablet: 4 / 3, phone: 2 };
/** In map pixels away from home. An island is at home's side, or at a corner of the world. */
const STANDS = {
  sideways: {
    home: { aside: 0, ahead: 0, size: 1.29 },
    side: { aside: 30, ahead: 0, size: 1 },
    corner: { aside: 380, ahead: 0, size: 1 },
  },
  upright: {
    home: { aside: 0, ahead: 0, size: 1.5 },
    side: { aside: 90, ahead: 0, size: 0.85 },
    corner: { aside: 420, ahead: 1250, size: 1.35 },
  },
};

/**
 * Where the badge of a broken bridge hangs, as a share of the way from home: in the middle of the gap. In the overview of
 * a wide screen an island behind home hides that place with its cliff.
 */
const BADGE = { above: 0.68, behindHome: 0.37 };

/** `way` leads from home to the other island. */
export function isBehindHome(way: Point): boolean {
  return -way.y > Math.abs(way.x) / 2;
}

export function bridgeBadgeShare(way: Point, overview: number, isUpright: boolean): number {
  return lerp(BADGE.above, !isUpright && isBehindHome(way) ? BADGE.behindHome : BADGE.above, overview);
}

/** From 0 on the map to 1 where the whole world is in view. */
export function overviewShare(scale: number, width: number, height: number): number {
  return smoothstep(MOVES.from, MOVES.complete, (MOVES.islandWidth * scale) / Math.min(width, height));
}

/** From 0 on a wide screen to 1 on a phone held upright. */
export function uprightShare(width: number, height: number): number {
  return clamp01((height / width - FORMS.tablet) / (FORMS.phone - FORMS.tablet));
}

export function islandStand(id: IslandId, share: number, upright: number): IslandStand {
  const [home, middle] = [islandCenter('earth'), islandCenter(id)];
  const away = { x: middle.x - home.x, y: middle.y - home.y };
  const place = id === 'earth' ? 'home' : Math.abs(away.y) < Math.abs(away.x) / 2 ? 'side' : 'corner';
  const [wide, tall] = [STANDS.sideways[place], STANDS.upright[place]];
  const size = lerp(1, lerp(wide.size, tall.size, upright), share);
  return {
    x: share * Math.sign(away.x) * lerp(wide.aside, tall.aside, upright) + (1 - size) * middle.x,
    y: share * Math.sign(away.y) * lerp(wide.ahead, tall.ahead, upright) + (1 - size) * middle.y,
    size,
  };
}
