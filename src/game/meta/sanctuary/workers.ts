// Putting creatures to work and calling them back.
import type { Random } from '../../core/chance';
import { nurseryUIDs, type Workplace } from '../collection/busy';
import { refuse } from '../collection/outcome';
import { creatureOf } from '../collection/roster';
import { bumpStat } from '../progression/stats';
import type { SaveRecord } from '../save-record';
import { isHiddenType, slotsAt } from './catalogue';
import { resolveConstruction } from './construction';
import { leveledUids, settle } from './production';
import { anyGoods, facilitiesOf, facilityOf, progressOf } from './records';
import { localDay } from './work-streak';

/** A creature in a hidden facility counts as free. */
export function sanctuaryWorkerUids(save: SaveRecord): Set<string> {
  const visible = facilitiesOf(save).filter(({ type }) => !isHiddenType(type));
  return new Set(visible.flatMap(({ assignedUids }) => assignedUids));
}

/** The entry for `WORKPLACES`. */
export function sanctuaryWorkplace(chance: Random): Workplace {
  return { workers: sanctuaryWorkerUids, recall: (save, uid, now) => void recall(save, uid, now, chance) };
}

/** Also moves a creature here from another job. */
export function assign(save: SaveRecord, id: number, uid: string, now: number, chance: Random) {
  const facility = facilityOf(save, id);
  if (!facility || isHiddenType(facility.type) || !creatureOf(save, uid)) return refuse('missing');
  if (nurseryUIDs(save).has(uid)) return refuse('breeding');
  if (facility.assignedUids.includes(uid)) return refuse('already');
  if (facility.assignedUids.length >= slotsAt(facility.type, facility.level)) return refuse('full');
  const moved = sanctuaryWorkerUids(save).has(uid);
  const news = release(save, uid, now, chance);
  news.leveled.push(...leveledUids(settle(save, facility, now, chance)));
  // Idle hours fill an empty store with nothing, and would keep the first worker from earning.
  if (facility.assignedUids.length === 0 && !anyGoods(facility.bank)) facility.bankHr = 0;
  facility.assignedUids.push(uid);
  if (!moved) countAssignment(save, uid, now);
  return { ok: true, moved, ...news } as const;
}

export function recall(save: SaveRecord, uid: string, now: number, chance: Random) {
  if (!facilitiesOf(save).some(({ assignedUids }) => assignedUids.includes(uid))) return refuse('idle');
  return { ok: true, ...release(save, uid, now, chance) } as const;
}

function release(save: SaveRecord, uid: string, now: number, chance: Random) {
  const news = resolveConstruction(save, now, chance);
  for (const facility of facilitiesOf(save)) {
    if (!facility.assignedUids.includes(uid)) continue;
    news.leveled.push(...leveledUids(settle(save, facility, now, chance)));
    facility.assignedUids = facility.assignedUids.filter((other) => other !== uid);
  }
  return news;
}

/** Each creature counts once a day, so that recalling and assigning cannot farm the mission. */
function countAssignment(save: SaveRecord, uid: string, now: number): void {
  const progress = progressOf(save);
  const day = localDay(now);
  const uids = progress.assignedToday?.day === day ? progress.assignedToday.uids : [];
  if (uids.includes(uid)) return;
  progress.assignedToday = { day, uids: [...uids, uid] };
  bumpStat(save, 'sancAssign');
}

/** Drops workers that are gone, breeding, listed twice or beyond the slots, and the bonuses of those gone. */
export function stripWorkers(save: SaveRecord): void {
  const taken = new Set(nurseryUIDs(save));
  for (const facility of facilitiesOf(save)) {
    const valid = [...new Set(facility.assignedUids)].filter(
      (uid) => !taken.has(uid) && creatureOf(save, uid),
    );
    facility.assignedUids = valid.slice(0, slotsAt(facility.type, facility.level));
    for (const uid of facility.assignedUids) taken.add(uid);
  }
  const bonuses = Object.entries(save.sancBonuses ?? {});
  save.sancBonuses = Object.fromEntries(bonuses.filter(([uid]) => creatureOf(save, uid)));
}
