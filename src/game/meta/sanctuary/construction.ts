// Building, moving, upgrading and decorating, and finishing the work whose time has come.

import type { Random } from '../../core/chance';
import { setFields } from '../../core/records';
import { DAY_MS } from '../../core/time-units';
import { charge, refuse } from '../collection/outcome';
import { bumpStat } from '../progression/stats';
import type { Decoration, Facility, FinishedWork } from '../save/parts/sanctuary';
import type { SaveRecord } from '../save-record';
import {
  COSTS,
  constructMsLeft,
  constructTotalMs,
  costFor,
  DECOR_WIDTHS,
  type DecorKind,
  type FacilityType,
  isHiddenType,
  maxLevel,
  skipGems,
} from './catalogue';
import { ensureNursery } from './nursery-site';
import { decorationFits, spotTest } from './placement';
import { leveledUids, settle } from './production';
import { facilityRates } from './rates';
import { addFacility, facilitiesOf, facilityOf, pay, progressOf } from './records';
import type { Point } from './shapes';

/** What the passing of time has brought, for the screen to announce. */
interface News {
  /**
   * Follows the order of the facility list, not of the end times. Work on hidden types is listed
   * here too, though it is not kept among the unseen upgrades.
   */
  finished: FinishedWork[];
  leveled: string[];
}

/** Brings the facilities up to `now`. Every command that pays production starts with this. */
export function resolveConstruction(save: SaveRecord, now: number, chance: Random): News {
  const news: News = { finished: [], leveled: [] };
  for (const facility of facilitiesOf(save)) {
    // Runs before `constructEnd` is read on the next line, because it may pull that end closer.
    guardClock(facility, now);
    const { id, type, constructEnd: end } = facility;
    if (end === null || end > now) continue;
    // An ended upgrade is settled with `end` as its time and with rates taken at the old level, so
    // this has to come before the level is raised. Raising it first would pay the hours before the
    // end at the new rate.
    if (facility.upgrading) {
      news.leveled.push(
        ...leveledUids(settle(save, facility, end, chance, facilityRates(save, facility, now))),
      );
      facility.level = Math.min(maxLevel(type), facility.level + 1);
      facility.upgrading = false;
    } else {
      // A new building earns from its completion at the earliest. This also corrects a start that
      // guardClock had pulled back to `now` while a construction longer than a day was running.
      facility.lastCollectMs = Math.max(end, facility.lastCollectMs ?? end);
    }
    // Clearing the end keeps a second call from finishing the same work again. `builtAt` takes the
    // planned end, however late the player returns.
    facility.constructEnd = null;
    facility.builtAt = end;
    // The level is read after any raise: a new building at level 1 gives `upgrade: false`, a first
    // upgrade to level 2 gives true. The `upgrading` flag could not tell, as it has been reset by
    // now.
    const work = { facId: id, type, level: facility.level, upgrade: facility.level > 1 };
    news.finished.push(work);
    if (isHiddenType(type)) continue;
    const progress = progressOf(save);
    progress.unseenUpgrades = [...(progress.unseenUpgrades ?? []), { ...work }];
  }
  return news;
}

/** A clock that was set back must not stop a facility for longer than a day, nor lengthen its construction. */
function guardClock(facility: Facility, now: number): void {
  if (facility.lastCollectMs === undefined || facility.lastCollectMs > now + DAY_MS)
    facility.lastCollectMs = now;
  if (facility.constructEnd === null) return;
  // The work left can be no more than the full duration. With a total of 2 hours and a clock set
  // back by 5, an end 7 hours away becomes one 2 hours away; with a steady clock nothing changes.
  facility.constructEnd = Math.min(facility.constructEnd, now + constructTotalMs(facility));
}

export function build(save: SaveRecord, type: FacilityType, spot: Point, now: number) {
  const map = save.sancMap;
  if (!map) return refuse('missing');
  const objection = spotTest(map, type)(spot);
  if (objection) return { ok: false, ...objection } as const;
  const [cost] = COSTS[type];
  // Payment follows the checks of map and spot, so a refused building costs nothing, and nothing
  // has been changed yet if the price cannot be paid.
  const unpaid = pay(save, cost);
  if (unpaid) return unpaid;
  const constructEnd = now + cost.ms;
  bumpStat(save, 'sancPlace');
  return {
    ok: true,
    facility: addFacility(map, type, spot, { constructEnd, lastCollectMs: constructEnd }),
  } as const;
}

export function move(save: SaveRecord, id: number, { x, y }: Point, now: number) {
  const facility = facilityOf(save, id);
  if (!save.sancMap || !facility) return refuse('missing');
  const objection = spotTest(save.sancMap, facility)({ x, y });
  if (objection) return { ok: false, ...objection } as const;
  setFields(facility, { x, y });
  return { ok: true, ...ensureNursery(save.sancMap, now) } as const;
}

/** Work that has just ended does not stand in the way. */
export function upgrade(save: SaveRecord, id: number, now: number, chance: Random) {
  const facility = facilityOf(save, id);
  if (!facility) return refuse('missing');
  if (constructMsLeft(facility, now) > 0) return refuse('busy');
  // The upgrade has run out but is not yet resolved, so `level` is still the old one. At level 2
  // with the step to 3 just ended, the cost is looked up for level 3.
  const hasJustRisen = facility.upgrading && facility.constructEnd !== null;
  const cost = costFor(facility.type, facility.level + (hasJustRisen ? 1 : 0));
  if (!cost) return refuse('max');
  const unpaid = pay(save, cost);
  if (unpaid) return unpaid;
  // Has to run before the two fields below are overwritten, or the ended upgrade would lose its
  // level. It goes through every facility, so the news may tell of others as well.
  const news = resolveConstruction(save, now, chance);
  facility.upgrading = true;
  facility.constructEnd = now + cost.ms;
  bumpStat(save, 'sancUpgrade');
  return { ok: true, cost, ...news } as const;
}

export function facilitySkipCost(facility: Facility, now: number): number {
  // The same cap that guardClock sets, applied here because the price may be asked before the
  // facility has been brought up to date.
  return skipGems(Math.min(constructMsLeft(facility, now), constructTotalMs(facility)));
}

export function skipConstruction(save: SaveRecord, id: number, now: number, chance: Random) {
  const facility = facilityOf(save, id);
  if (!facility) return refuse('missing');
  const price = facilitySkipCost(facility, now);
  if (price === 0) return refuse('idle');
  const unpaid = charge(save, 'gems', price);
  if (unpaid) return unpaid;
  // An end equal to `now` counts as reached, so the call to resolveConstruction below finishes
  // this work in the ordinary way.
  facility.constructEnd = now;
  // A new building's production was set to start at the end that has now been bought off.
  if (!facility.upgrading) facility.lastCollectMs = now;
  return { ok: true, price, ...resolveConstruction(save, now, chance) } as const;
}

export function placeDecoration({ sancMap }: SaveRecord, kind: DecorKind, { x, y }: Point) {
  if (!sancMap || !decorationFits(sancMap, { x, y })) return refuse('not-land');
  sancMap.decor.push({ n: kind, x, y, w: DECOR_WIDTHS[kind] });
  return { ok: true } as const;
}

/** Found by its values, because the save may have been replaced since the tap. */
export function removeDecoration({ sancMap }: SaveRecord, { n, x, y }: Decoration) {
  const decor = sancMap?.decor ?? [];
  const index = decor.findIndex((other) => other.n === n && other.x === x && other.y === y);
  if (index < 0) return refuse('missing');
  // Takes out one piece, the first that matches, so an identical one on the same spot remains.
  decor.splice(index, 1);
  return { ok: true } as const;
}
