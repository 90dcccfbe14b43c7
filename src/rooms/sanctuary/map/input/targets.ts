// What a tap on the land means, in the order in which things lie over each other.
import { isHiddenType } from '../../../../game/meta/sanctuary/catalogue';
import { baseBox } from '../../../../game/meta/sanctuary/footprints';
import { BUY_IDS, type ElementIsland, ISLANDS, isOwned } from '../../../../game/meta/sanctuary/islands';
import { lockedPlotAt, obstacleAt } from '../../../../game/meta/sanctuary/land';
import { cheapest, contains, distance, type Point } from '../../../../game/meta/sanctuary/shapes';
import type {
  Decoration,
  Facility,
  Obstacle,
  SanctuaryMap,
} from '../../../../game/meta/save/parts/sanctuary';
import { decorationWidth } from '../draw/land/decorations';
import { drawnRect } from '../drawn-rect';
import type { MapState } from '../state';

type Target =
  | { kind: 'facility'; facility: Facility }
  | { kind: 'decoration'; decoration: Decoration }
  | { kind: 'obstacle'; id: string }
  | { kind: 'lockedPlot' };

type View = Pick<MapState, 'isDrawnIn3d'>;

const DROP_WITHIN = 75;
const FACILITY_REACH = 0.75;
/** The outer parts of a building's picture are mostly air. */
const ART_INSET = 0.15;
const DECORATION = { reach: 0.5, lift: 0.4 };

/**
 * Facility, then decoration, obstacle and locked plot, with one exception: an obstacle at the foot
 * of a building goes before it. Null means open land.
 */
export function targetAt(map: SanctuaryMap, at: Point, view: View): Target | null {
  const facility = facilityAt(map, at, view);
  const obstacle = obstacleAt(map, at);
  if (facility && !(obstacle && isAtItsFoot(obstacle, facility, at))) return { kind: 'facility', facility };
  // Decorations are not asked once a facility is hit, even if an obstacle has beaten it. The last
  // match in the list wins.
  const decoration = facility ? undefined : map.decor.findLast((each) => isOnDecoration(each, at));
  if (decoration) return { kind: 'decoration', decoration };
  if (obstacle) return { kind: 'obstacle', id: obstacle.id };
  return lockedPlotAt(map, at) ? { kind: 'lockedPlot' } : null;
}

/** One that stands in a building's picture can be reached nowhere else. */
function isAtItsFoot(obstacle: Obstacle, facility: Facility, at: Point): boolean {
  // Only for obstacles without a hitR of their own. The tap must be strictly nearer to the
  // obstacle than to the facility; a tie goes to the building.
  return !obstacle.hitR && distance(obstacle, at) < distance(facility, at);
}

export function lockedIslandAt(map: SanctuaryMap, at: Point): ElementIsland | undefined {
  // Islands that are owned already are skipped, so a tap on them finds nothing to buy.
  return BUY_IDS.find((id) => !isOwned(map, id) && contains(ISLANDS[id].rect, at));
}

/** Where a creature that is let go there would work. */
export function dropTarget(facilities: readonly Facility[], at: Point): Facility | undefined {
  // The limit is exclusive: a facility exactly 75 units away is out of reach.
  const near = facilities.filter(
    (facility) => !isHiddenType(facility.type) && distance(facility, at) < DROP_WITHIN,
  );
  return cheapest(near, (facility) => distance(facility, at));
}

/** The one in front. */
function facilityAt({ facilities }: SanctuaryMap, at: Point, view: View): Facility | undefined {
  const hits = facilities.filter(
    (facility) => !isHiddenType(facility.type) && isOnFacility(facility, at, view),
  );
  // The greatest y is lowest on the map and so in front; negated, it becomes the smallest cost.
  return cheapest(hits, ({ y }) => -y);
}

function isOnFacility(facility: Facility, at: Point, view: View): boolean {
  const { width, height } = baseBox(facility.level);
  // The ground around the middle counts first: a base of 100 by 80 answers within 75 units. Beyond
  // that, the drawn picture decides.
  if (distance(facility, at) < FACILITY_REACH * Math.max(width, height)) return true;
  const { x0, y0, x1, y1 } = drawnRect(facility, view);
  // Only the sides are trimmed: a picture 200 wide loses 30 on the left and 30 on the right, but
  // nothing at the top or bottom.
  const inset = ART_INSET * (x1 - x0);
  return at.x > x0 + inset && at.x < x1 - inset && at.y > y0 && at.y < y1;
}

function isOnDecoration(decoration: Decoration, at: Point): boolean {
  const width = decorationWidth(decoration);
  // The point of a decoration is at its foot, so the circle is raised. With a width of 120 its
  // middle lies 48 units higher and it reaches 60 units.
  const middle = { x: decoration.x, y: decoration.y - DECORATION.lift * width };
  return distance(middle, at) < DECORATION.reach * width;
}
