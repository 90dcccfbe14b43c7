// Small finds for those who look at their islands: wisps that drift by, and a crate that the sea brings.
import { between, chance as happens, pickOne, type Random } from '../../core/chance';
import { cos, hypot, sin } from '../../core/exact-math';
import { TAU } from '../../core/numbers';
import { HOUR_MS } from '../../core/time-units';
import { grant } from '../../rules/economy';
import { refuse } from '../collection/outcome';
import type { SanctuaryMap } from '../save/parts/sanctuary';
import type { Reward, SaveRecord } from '../save-record';
import { producing } from './catalogue';
import { protectedRectOf } from './footprints';
import { inStartZone, isFreeGround, START_ZONE } from './land';
import { facilityRates, hqLevel } from './rates';
import { facilitiesOf, type Goods, progressOf } from './records';
import { distance, type Point } from './shapes';
import { localDay } from './work-streak';

/**
 * One roll is split by `gems` and `dna`: below 0.06 it gives gems, below 0.36 DNA, and the
 * remaining 64 percent coins.
 */
const WISP = {
  aDay: 12,
  gems: 0.06,
  dna: 0.3,
  hoursOfCoins: 0.1,
  hoursOfDna: 0.25,
  fewest: { coins: 25, dna: 3 },
};
const CRATE = { awayMs: 4 * HOUR_MS, chance: 0.3, gems: 12 };
const SHORE = {
  /** In shares of the start zone, whose rim the buildings' art may hide. */
  reach: 0.68,
  rings: 4,
  angles: 20,
  twist: 0.4,
  /** How far above a building its picture may still reach. */
  roof: 40,
  fromBuilding: 170,
  verticalStretch: 1.3,
  fromDecoration: 90,
  bestOf: 4,
};

export function wispsLeft(save: SaveRecord, now: number): number {
  const counted = save.sanctuary?.wisp;
  // A count from another day is ignored, so no reset at midnight is needed.
  return counted?.day === localDay(now) ? Math.max(0, WISP.aDay - counted.n) : WISP.aDay;
}

export function catchWisp(save: SaveRecord, now: number, chance: Random) {
  const left = wispsLeft(save, now);
  if (left === 0) return refuse('spent');
  // Writes the day together with the count. The first wisp of a day finds 12 left and stores 1,
  // replacing the count of an earlier day.
  progressOf(save).wisp = { day: localDay(now), n: WISP.aDay - left + 1 };
  const reward = wispReward(save, now, chance);
  grant(save, reward);
  return { ok: true, reward } as const;
}

/** A little of what the workers make, so that it keeps its worth. */
function wispReward(save: SaveRecord, now: number, chance: Random): Reward {
  const roll = chance();
  const level = hqLevel(save);
  if (roll < WISP.gems) return { gems: 1 + Math.floor(3 * chance()) };
  if (roll < WISP.gems + WISP.dna) {
    // A rate of 0, as when nobody works in research, falls back to a guess from the HQ level. At
    // level 1 that is 6 an hour, and a quarter, 1.5, rounds to 2 and is lifted to 3.
    const perHour = rateOf(save, 'research', 'dna', now) || 4 + 2 * level;
    return { dna: Math.max(WISP.fewest.dna, Math.round(WISP.hoursOfDna * perHour)) };
  }
  const perHour = rateOf(save, 'hq', 'coins', now) || 40 + 20 * level;
  return { coins: Math.max(WISP.fewest.coins, toFives(WISP.hoursOfCoins * perHour)) };
}

/** Of the first facility of the type that has workers. */
function rateOf(save: SaveRecord, type: string, good: keyof Goods, now: number): number {
  const facility = facilitiesOf(save).find(
    (each) => each.type === type && each.assignedUids.length > 0 && producing(each, now),
  );
  return facility ? facilityRates(save, facility, now).reduce((sum, worker) => sum + worker[good], 0) : 0;
}

function toFives(amount: number): number {
  // Rounds to the nearest five: 12 becomes 10 and 13 becomes 15.
  return 5 * Math.round(amount / 5);
}

/**
 * On coming back: brings a crate after a longer absence, or moves one whose place has been built upon. Refuses when
 * all stays as it is.
 */
export function tideCrate(save: SaveRecord, lastVisitMs: number, now: number, chance: Random) {
  const map = save.sancMap;
  if (!map) return refuse('missing');
  const crate = save.sanctuary?.crate;
  // Either rule is enough for a crate that already lies there. Were the outline rule alone asked,
  // a crate placed by the fallback in shoreSpot would be moved again at every return.
  if (crate && (isShore(map, crate, 'outline') || isShore(map, crate, 'distance')))
    return refuse('lies well');
  // A last visit of 0 brings no crate. The roll stands last, so it is drawn only when the absence
  // was long enough.
  const comes = lastVisitMs > 0 && now - lastVisitMs >= CRATE.awayMs && happens(chance, CRATE.chance);
  // A crate that has to move needs no luck. If no spot is found, it stays where it is, as the
  // refusal below comes before anything is written.
  const spot = crate || comes ? shoreSpot(map, chance) : null;
  if (!spot) return refuse('none');
  progressOf(save).crate = { ...spot, at: crate?.at ?? now };
  return { ok: true } as const;
}

export function openCrate(save: SaveRecord, chance: Random) {
  if (!save.sanctuary?.crate) return refuse('missing');
  // Removed before the reward is granted, so a second opening finds nothing to pay.
  delete save.sanctuary.crate;
  const level = hqLevel(save);
  const reward: Reward = {
    coins: toFives(between(chance, 120 * level, 200 * level)),
    dna: Math.round(between(chance, 8 + 6 * level, 8 + 12 * level)),
  };
  // The chance of gems is 0.4 at level 1 and 0.6 at level 5. They come as 12 or 24, and from level
  // 4 on also as 36.
  if (happens(chance, 0.35 + 0.05 * level))
    reward.gems = CRATE.gems * (1 + Math.floor((level >= 4 ? 3 : 2) * chance()));
  grant(save, reward);
  return { ok: true, reward } as const;
}

type Rule = 'outline' | 'distance';

/** Clear of the buildings: outside their outlines, or else far enough from their middles. */
function isShore(map: SanctuaryMap, spot: Point, rule: Rule): boolean {
  const { reach, fromDecoration } = SHORE;
  // Pushing the spot outwards by 1 / 0.68 and testing it against the full zone is the same as
  // testing it against a zone shrunk to 0.68. A point 68 from the middle is tested as if it were
  // 100 away.
  const inner = {
    x: START_ZONE.x + (spot.x - START_ZONE.x) / reach,
    y: START_ZONE.y + (spot.y - START_ZONE.y) / reach,
  };
  return (
    inStartZone(inner) &&
    isFreeGround(map, spot) &&
    clearOfBuildings(map, spot, rule) &&
    map.decor.every((piece) => distance(piece, spot) >= fromDecoration)
  );
}

function clearOfBuildings({ facilities }: SanctuaryMap, { x, y }: Point, rule: Rule): boolean {
  const { roof, fromBuilding, verticalStretch } = SHORE;
  return facilities.every((facility) => {
    // The stretch makes vertical distance count for more, so about 131 straight above or below is
    // enough where 170 is needed sideways.
    if (rule === 'distance') return hypot(facility.x - x, verticalStretch * (facility.y - y)) >= fromBuilding;
    const { x0, y0, x1, y1 } = protectedRectOf(facility);
    // Y grows downwards, so the rectangle is extended by `roof` at its upper side. A point exactly
    // on the edge counts as outside.
    return x <= x0 || x >= x1 || y <= y0 - roof || y >= y1;
  });
}

/** One of those farthest from the buildings. */
function shoreSpot(map: SanctuaryMap, chance: Random): Point | null {
  const spots = shorePoints();
  const inTheOpen = spots.filter((spot) => isShore(map, spot, 'outline'));
  // The distance rule is tried only when no point passes the outline rule; the two lists are not
  // mixed.
  const free = inTheOpen.length > 0 ? inTheOpen : spots.filter((spot) => isShore(map, spot, 'distance'));
  if (free.length === 0) return null;
  const room = (spot: Point) => Math.min(...map.facilities.map((facility) => distance(facility, spot)));
  // Sorts by the distance to the nearest building, largest first, and keeps up to four, so that
  // the crate varies its place. The copy leaves `free` in its own order.
  const best = [...free].sort((first, second) => room(second) - room(first)).slice(0, SHORE.bestOf);
  return pickOne(chance, best);
}

function shorePoints(): Point[] {
  const { reach, rings, angles, twist } = SHORE;
  const { x, y, radiusX, radiusY } = START_ZONE;
  // Gives 80 points, 20 on each of four rings at 0.17, 0.34, 0.51 and 0.68 of the zone's radii.
  // The twist turns each ring a little further, so that the points do not line up in spokes.
  return Array.from({ length: rings * angles }, (_, index) => {
    const ring = 1 + Math.floor(index / angles);
    const angle = (TAU * (index % angles)) / angles + twist * ring;
    const share = (reach * ring) / rings;
    return { x: x + cos(angle) * share * radiusX, y: y + sin(angle) * share * radiusY };
  });
}
