// Makes the map on the first visit, and on every later one brings it up to date and repairs it.

import type { Random } from '../../core/chance';
import { setFields } from '../../core/records';
import { DAY_MS } from '../../core/time-units';
import { GEMS_PER_CRYSTAL } from '../../rules/economy/currencies';
import { filled } from '../save/fields';
import { SANCTUARY_MAP, type SanctuaryMap } from '../save/parts/sanctuary';
import type { SaveRecord } from '../save-record';
import { maxLevel, producing } from './catalogue';
import { boundClearings } from './clearing';
import { resolveConstruction } from './construction';
import { ensureEarthObstacles } from './earth-obstacles';
import { inStartZone, lockedPlots, ownsPoint, START_ZONE } from './land';
import { ensureNursery } from './nursery-site';
import { headquarters } from './placement';
import { addFacility, facilitiesOf, progressOf } from './records';
import { cheapest, distance } from './shapes';
import { spreadFacilities } from './spread';
import { newStreak } from './work-streak';
import { stripWorkers } from './workers';

const MAP_VERSION = 3;
const ECONOMY_VERSION = 4;
const LAST_RESORT = { x: 1080, y: 1080 };

/** The only maker of `sancMap`. A map that a newer build wrote keeps its layout as it is. */
export function enterSanctuary(save: SaveRecord, now: number, chance: Random) {
  const stored = save.sancMap;
  const map = stored && stored.version >= MAP_VERSION ? stored : rebuilt(stored ?? filled(SANCTUARY_MAP, {}));
  save.sancMap = map;
  boundClearings(save, now);
  if (map.version > MAP_VERSION)
    return { ok: true, noRoom: false, ...resolveConstruction(save, now, chance) } as const;
  map.islands.earth = { owned: true };
  repairFacilities(map);
  ensureEarthObstacles(map, chance);
  migrateEconomy(save, map, now);
  foldCrystals(save);
  stripWorkers(save);
  const news = resolveConstruction(save, now, chance);
  const { noRoom } = ensureNursery(map, now);
  spreadFacilities(map);
  return { ok: true, noRoom, ...news } as const;
}

/** Whatever stood outside the start zone gets the nearest plot. */
function rebuilt(old: SanctuaryMap): SanctuaryMap {
  const map: SanctuaryMap = filled(SANCTUARY_MAP, {
    version: MAP_VERSION,
    nextFacId: 1,
    tutStep: old.tutStep,
  });
  const hq = headquarters(old.facilities);
  addFacility(map, 'hq', hq && inStartZone(hq) ? hq : START_ZONE, { ...hq, builtAt: 0 });
  for (const facility of old.facilities.filter(({ type }) => type !== 'hq')) {
    const stays = inStartZone(facility);
    const plot = stays ? undefined : cheapest(lockedPlots(map), (each) => distance(each, facility));
    if (plot) map.plots.push(plot.id);
    addFacility(map, facility.type, stays ? facility : (plot ?? LAST_RESORT), facility);
  }
  map.decor = old.decor.filter((decoration) => ownsPoint(old, decoration) || ownsPoint(map, decoration));
  return map;
}

/** A damaged save may have lost its HQ or its ids, and commands find facilities by id. */
function repairFacilities(map: SanctuaryMap): void {
  map.nextFacId = Math.max(map.nextFacId, ...map.facilities.map(({ id }) => id + 1));
  const taken = new Set([0]);
  for (const facility of map.facilities) {
    if (taken.has(facility.id)) facility.id = map.nextFacId++;
    taken.add(facility.id);
    facility.level = Math.min(facility.level, maxLevel(facility.type));
  }
  if (!headquarters(map.facilities)) addFacility(map, 'hq', START_ZONE);
}

/** Facilities from before storage existed earn from the last visit on. */
function migrateEconomy(save: SaveRecord, map: SanctuaryMap, now: number): void {
  const progress = progressOf(save);
  if ((map.econV ?? 0) >= ECONOMY_VERSION) return;
  const { lastVisitMs } = progress;
  const start = lastVisitMs > 0 && lastVisitMs <= now + DAY_MS ? lastVisitMs : now;
  for (const facility of map.facilities) {
    if (facility.upgrading && facility.level >= maxLevel(facility.type)) {
      setFields(facility, { upgrading: false, constructEnd: null });
    }
    facility.lastCollectMs ??= producing(facility, now) ? start : (facility.constructEnd ?? start);
  }
  progress.streak ??= newStreak();
  progress.rankClaimed ??= [];
  map.econV = ECONOMY_VERSION;
}

/** The gem shrine once had another name and a currency of its own. */
function foldCrystals(save: SaveRecord): void {
  for (const record of [...facilitiesOf(save), ...(save.sanctuary?.unseenUpgrades ?? [])]) {
    if (record.type === 'crystalshrine') record.type = 'gemshrine';
  }
  for (const goods of facilitiesOf(save).flatMap(({ bank, carry }) => [bank, carry])) {
    goods.gems += (goods.crystals ?? 0) * GEMS_PER_CRYSTAL;
    delete goods.crystals;
  }
}
