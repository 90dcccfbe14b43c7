// Chance may bury a gem under a rock or wall a chest in. This finds where the walker can really go, and moves
// whatever lies out of reach to the nearest such place.
import { cutToSize, distance, type Field, isNearAny, REACH, type Round, type Spot } from './field';

const GRID = 10;
/** Kept on top of the walker's radius, so that the line between two free neighbours is free too. */
const CLEARANCE = 1;

/** The last step of making a field: obstacles get their final size, and all that can be taken can be reached. */
export function settled(field: Field): Field {
  const cut = { ...field, obstacles: field.obstacles.map(cutToSize) };
  const spots = walkableSpots(cut);
  const withinReach = <Thing extends Round>(thing: Thing, reach: number): Thing => {
    const nearest = nearestOf(spots, thing);
    return distance(nearest, thing) < field.me.r + thing.r + reach - CLEARANCE
      ? thing
      : { ...thing, ...nearest };
  };
  return {
    ...cut,
    chests: field.chests.map((pickup) => withinReach(pickup, REACH.pickup)),
    roamers: field.roamers.map((roamer) => withinReach(roamer, REACH.roamer)),
  };
}

function walkableSpots({ W, H, me, obstacles }: Field): Spot[] {
  const spots: Spot[] = [{ x: me.x, y: me.y }];
  const seen = new Set([me.y * W + me.x]);
  function visit(x: number, y: number): void {
    if (x < me.r || y < me.r || x > W - me.r || y > H - me.r || seen.has(y * W + x)) return;
    seen.add(y * W + x);
    if (!isNearAny({ x, y }, obstacles, me.r + CLEARANCE)) spots.push({ x, y });
  }
  for (const { x, y } of spots) {
    visit(x + GRID, y);
    visit(x - GRID, y);
    visit(x, y + GRID);
    visit(x, y - GRID);
  }
  return spots;
}

function nearestOf(spots: readonly Spot[], target: Spot): Spot {
  return spots.reduce((best, spot) => (distance(spot, target) < distance(best, target) ? spot : best));
}
