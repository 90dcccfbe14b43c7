// A sanctuary with nothing left to build, for pictures, tests and benches.
import { entriesOf, keysOf } from '../../core/records';
import { randomStream } from '../../core/rng';
import { COSTS, DECOR_WIDTHS, isPortal, maxLevel } from '../sanctuary/catalogue';
import { enterSanctuary } from '../sanctuary/entering';
import { islandObstacleLayout } from '../sanctuary/island-obstacles';
import { BUY_IDS, ISLAND_IDS, type IslandId } from '../sanctuary/islands';
import { PLOTS } from '../sanctuary/land';
import { canBuildTypeOn, decorationFits, firstSpotFor } from '../sanctuary/placement';
import { addFacility } from '../sanctuary/records';
import { gridOver } from '../sanctuary/shapes';
import { spreadFacilities } from '../sanctuary/spread';
import type { SanctuaryMap } from '../save/parts/sanctuary';
import type { SaveRecord } from '../save-record';

/**
 * Spacing of the grid of decorations, in map units. DECOR_EACH limits how many spots are used: the
 * number of kinds times three.
 */
const DECOR_STEP = 130;
const DECOR_EACH = 3;
const WORKERS_EACH = 2;

/** Every island owned and cleared, with every facility that finds room on it at its highest level. */
export function buildWholeSanctuary(save: SaveRecord, now: number): SanctuaryMap {
  // The fixed seed gives the same draws on each call, so pictures and benches can be compared.
  enterSanctuary(save, now, randomStream(1));
  const map = save.sancMap;
  if (!map) throw new Error('entering made no map');
  for (const id of BUY_IDS) {
    map.islands[id] = { owned: true };
    map.obstacles.push(...islandObstacleLayout(id));
  }
  map.plots = PLOTS.map(({ id }) => id);
  // Runs after the loop over the bought islands, so that their obstacles are cleared too, and
  // before building, which looks for room on the map.
  for (const obstacle of map.obstacles) obstacle.cleared = true;
  // Raises what entering has already put there; `buildAllOn` adds its own facilities at the
  // highest level.
  for (const facility of map.facilities) facility.level = maxLevel(facility.type);
  for (const island of ISLAND_IDS) buildAllOn(map, island);
  spreadFacilities(map);
  map.tutStep = -1;
  // Comes after building and spreading, because `decorationFits` has to judge the map with the
  // facilities in their final places.
  decorate(map);
  putToWork(map, save);
  return map;
}

/** Two at each place, as long as there are creatures. */
function putToWork(map: SanctuaryMap, save: SaveRecord): void {
  const free = save.creatures.map(({ uid }) => uid);
  // `splice` takes the uids off the front of `free`, so no creature works at two places. Five
  // creatures fill three places as 2, 2 and 1, and later places get an empty list.
  for (const facility of map.facilities)
    if (!isPortal(facility.type)) facility.assignedUids = free.splice(0, WORKERS_EACH);
}

function buildAllOn(map: SanctuaryMap, island: IslandId): void {
  // The list of types is settled before the first one is built, while the spot is sought anew for
  // each. A type that finds no spot is skipped.
  for (const type of keysOf(COSTS).filter((each) => canBuildTypeOn(map, island, each))) {
    const spot = firstSpotFor(map, type, island);
    if (spot) addFacility(map, type, spot, { level: maxLevel(type) });
  }
}

function decorate(map: SanctuaryMap): void {
  const spots = gridOver({ x0: 700, y0: 560, x1: 1500, y1: 1130 }, DECOR_STEP);
  const kinds = entriesOf(DECOR_WIDTHS);
  // All spots are checked before the first decoration is placed, so they are not checked against
  // each other; the grid step is what keeps them apart. The growing length of `map.decor` then
  // deals out the kinds in turn.
  for (const spot of spots.filter((each) => decorationFits(map, each)).slice(0, kinds.length * DECOR_EACH)) {
    const [n, w] = kinds[map.decor.length % kinds.length];
    map.decor.push({ n, w, ...spot });
  }
}
