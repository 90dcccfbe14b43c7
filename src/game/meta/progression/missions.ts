// Daily missions, weekly missions and achievements. Reading never changes the save: `refreshMissions` deals and
// expires, and whoever is about to show missions calls it first.
import { pickOne, type Random } from '../../core/chance';
import { funFlags } from '../../core/flags';
import { clamp } from '../../core/numbers';
import { own } from '../../core/own';
import { keysOf } from '../../core/records';
import { DAY_MS } from '../../core/time-units';
import { SPECIES } from '../../rules/creatures';
import { grant } from '../../rules/economy';
import { dayAt, msToNextDay } from '../day-index';
import { lockedKeys } from '../onboarding/unlocks';
import { COSTS, isHiddenType, isPortal, maxLevel } from '../sanctuary/catalogue';
import { hasPlotsLeft } from '../sanctuary/clearing';
import { facilitiesOf } from '../sanctuary/records';
import type { MissionSlot } from '../save/parts/missions';
import type { SaveRecord } from '../save-record';
import { readyRegions } from '../world/visits';
import {
  ACHIEVEMENT_POOL,
  MISSION_POOL,
  type Mission,
  type MissionStat,
  WEEKLY_MISSION_POOL,
} from './mission-pools';
import { statOf } from './stats';

export const MISSION_KINDS = ['daily', 'weekly', 'ach'] as const;
export type MissionKind = (typeof MISSION_KINDS)[number];

export interface MissionProgress extends Mission {
  progress: number;
  /** Never true of a daily mission, which leaves its slot when it is claimed. */
  claimed: boolean;
}

export const MISSIONS_TOTAL = 12;
const MISSION_DAILY_CLAIM_CAP = 12;
const WEEKLY_MS = 7 * DAY_MS;

/** For work that runs out, such as the last plot of land: a mission that cannot be finished is not dealt. */
const STILL_POSSIBLE: Partial<Record<MissionStat, (save: SaveRecord, goal: number, now: number) => boolean>> =
  {
    // One to spare: a walk that meets its wild creature before the first chest does not count.
    explores: (save, goal, now) => readyRegions(save, now).length > goal,
    sancLand: hasPlotsLeft,
    sancPlace: lacksFacility,
    sancUpgrade: (save) =>
      lacksFacility(save) ||
      facilitiesOf(save).some(({ type, level }) => !isHiddenType(type) && level < maxLevel(type)),
  };

/** In slot or pool order. The daily list is empty while the day's claims are used up. */
export function missionsOf(save: SaveRecord, kind: MissionKind, now: number): MissionProgress[] {
  if (kind === 'daily') return missionsCapped(save, now) ? [] : dailyMissions(save);
  if (kind === 'weekly') return weeklyMissions(save, now);
  return ACHIEVEMENT_POOL.filter(({ stat }) => hasPlaceFor(save, stat)).map((mission) =>
    progressOf(save, mission, 0, own(save.achClaimed ?? {}, mission.id)),
  );
}

export function isReady({ progress, goal, claimed }: MissionProgress): boolean {
  return progress >= goal && !claimed;
}

export function readyMissions(save: SaveRecord, kind: MissionKind, now: number): MissionProgress[] {
  return missionsOf(save, kind, now).filter(isReady);
}

export function missionsCapped(save: SaveRecord, now: number): boolean {
  return missionClaimsToday(save, now) >= MISSION_DAILY_CLAIM_CAP;
}

function missionFeasible(save: SaveRecord, { stat, goal }: Mission, now: number): boolean {
  return hasPlaceFor(save, stat) && (STILL_POSSIBLE[stat]?.(save, goal, now) ?? true);
}

/** Nobody is sent to work in a sanctuary that they don't have, or whose tab has not opened for them yet. */
function hasPlaceFor(save: SaveRecord, stat: MissionStat): boolean {
  if (!stat.startsWith('sanc')) return true;
  return save.sancMap !== undefined && !lockedKeys(save, funFlags.on('sanctuaryHome')).includes('sanctuary');
}

/** Portals don't count: no menu builds them. */
function lacksFacility(save: SaveRecord): boolean {
  const placed = new Set<string>(facilitiesOf(save).map(({ type }) => type));
  return keysOf(COSTS).some((type) => !isPortal(type) && !isHiddenType(type) && !placed.has(type));
}

export function missionStatValue(save: SaveRecord, stat: MissionStat): number {
  if (stat !== 'legendaryOwned') return statOf(save, stat);
  const legends = save.creatures.filter(({ sp }) => SPECIES[sp].rarity === 'legend');
  return new Set(legends.map(({ sp }) => sp)).size;
}

/** Expires, cleans and refills the daily slots and begins a week when one is due. Returns the ids that expired. */
export function refreshMissions(save: SaveRecord, now: number, chance: Random): string[] {
  refreshWeek(save, now);
  const known = (save.activeMissions ?? []).filter((slot) => canBeKept(save, slot));
  const overdue = known.filter((slot) => !isFinished(save, slot) && now - slot.givenAt >= DAY_MS);
  const slots = known
    .filter((slot) => !overdue.includes(slot))
    .filter((slot, index, kept) => kept.findIndex(({ id }) => id === slot.id) === index)
    .slice(0, MISSIONS_TOTAL);
  while (!missionsCapped(save, now) && slots.length < MISSIONS_TOTAL) {
    const fresh = freshSlot(save, [...slots, ...overdue], now, chance);
    if (!fresh) break;
    slots.push(fresh);
  }
  save.activeMissions = slots;
  return overdue.map(({ id }) => id);
}

/** Not one that the game no longer has, or that leads to a closed door. */
function canBeKept(save: SaveRecord, slot: MissionSlot): boolean {
  const mission = dailyMission(slot.id);
  return mission !== undefined && (hasPlaceFor(save, mission.stat) || isFinished(save, slot));
}

/** Pays a finished goal; null, and no change, for anything else. */
export function claimMission(
  save: SaveRecord,
  kind: MissionKind,
  id: string,
  now: number,
  chance: Random,
): MissionProgress | null {
  const mission = readyMissions(save, kind, now).find((ready) => ready.id === id);
  if (!mission) return null;
  if (kind === 'daily') replaceClaimedSlot(save, id, now, chance);
  else if (kind === 'weekly') save.weeklyClaimed = { ...save.weeklyClaimed, [id]: true };
  else save.achClaimed = { ...save.achClaimed, [id]: true };
  grant(save, mission.reward);
  return mission;
}

/** Claims those of `ids` that are finished; without `ids`, all that are. */
export function claimMissions(
  save: SaveRecord,
  kind: MissionKind,
  now: number,
  chance: Random,
  ids = readyMissions(save, kind, now).map(({ id }) => id),
): MissionProgress[] {
  return ids.flatMap((id) => claimMission(save, kind, id, now, chance) ?? []);
}

/** Until the list next changes by itself. Every daily slot has a clock of its own. */
export function msUntilRefresh(save: SaveRecord, kind: 'daily' | 'weekly', now: number): number {
  if (kind === 'weekly') return Math.max(0, (save.weeklyResetAt ?? now) - now);
  const running = missionsCapped(save, now) ? [] : (save.activeMissions ?? []);
  const timesLeft = running
    .filter((slot) => !isFinished(save, slot))
    .map(({ givenAt }) => givenAt + DAY_MS - now)
    .filter((left) => left > 0);
  return timesLeft.length ? Math.min(...timesLeft) : msToNextDay(now);
}

/** A week is tied to no weekday: it begins at the first look after the last one ended. */
function refreshWeek(save: SaveRecord, now: number): void {
  const isRunning = weekIsRunning(save, now);
  const counts = WEEKLY_MISSION_POOL.map(({ stat }) => [stat, missionStatValue(save, stat)] as const);
  // What an update asks for in mid-week counts from then on, not from the player's first day.
  save.weeklyBase = { ...Object.fromEntries(counts), ...(isRunning && save.weeklyBase) };
  if (isRunning) return;
  save.weeklyClaimed = {};
  save.weeklyResetAt = now + WEEKLY_MS;
}

function weekIsRunning({ weeklyResetAt }: SaveRecord, now: number): boolean {
  return weeklyResetAt !== undefined && now < weeklyResetAt;
}

/** Between two weeks nothing counts, and what was left unclaimed is gone. */
function weeklyMissions(save: SaveRecord, now: number): MissionProgress[] {
  const { weeklyBase = {}, weeklyClaimed = {} } = save;
  return WEEKLY_MISSION_POOL.filter(({ stat }) => hasPlaceFor(save, stat)).map((mission) =>
    weekIsRunning(save, now)
      ? progressOf(save, mission, own(weeklyBase, mission.stat) ?? 0, own(weeklyClaimed, mission.id))
      : { ...mission, progress: 0, claimed: false },
  );
}

function replaceClaimedSlot(save: SaveRecord, id: string, now: number, chance: Random): void {
  const slots = save.activeMissions ?? [];
  save.missionClaims = { day: dayAt(now), n: missionClaimsToday(save, now) + 1 };
  const fresh = missionsCapped(save, now) ? undefined : freshSlot(save, slots, now, chance);
  save.activeMissions = slots.flatMap((slot) => (slot.id === id ? (fresh ?? []) : slot));
}

function freshSlot(
  save: SaveRecord,
  excluded: readonly MissionSlot[],
  now: number,
  chance: Random,
): MissionSlot | undefined {
  const open = MISSION_POOL.filter(
    (mission) => !excluded.some(({ id }) => id === mission.id) && missionFeasible(save, mission, now),
  );
  if (!open.length) return undefined;
  const { id, stat } = pickOne(chance, open);
  return { id, givenAt: now, base: missionStatValue(save, stat) };
}

function dailyMissions(save: SaveRecord): MissionProgress[] {
  return (save.activeMissions ?? []).flatMap(({ id, base }) => {
    const mission = dailyMission(id);
    return mission ? progressOf(save, mission, base) : [];
  });
}

function isFinished(save: SaveRecord, { id, base }: MissionSlot): boolean {
  const mission = dailyMission(id);
  return mission !== undefined && isReady(progressOf(save, mission, base));
}

function progressOf(save: SaveRecord, mission: Mission, base: number, claimed = false): MissionProgress {
  return {
    ...mission,
    progress: clamp(missionStatValue(save, mission.stat) - base, 0, mission.goal),
    claimed,
  };
}

function missionClaimsToday({ missionClaims }: SaveRecord, now: number): number {
  return missionClaims?.day === dayAt(now) ? missionClaims.n : 0;
}

function dailyMission(id: string): Mission | undefined {
  return MISSION_POOL.find((mission) => mission.id === id);
}
