// The check on events that come from another player's device. One bad number would poison camera and sound, and one
// bad slot would stop the view for good.
import { isRecord } from '../../core/records';
import type { DuelEvent } from '../../sim';

/** More than any real step brings. */
const MOST_EVENTS = 512;
const LONGEST_TEXT = 64;
const GREATEST_NUMBER = 1e7;
const NUMBERS = ['x', 'y', 'x2', 'y2', 'a', 'r', 'dmg', 'aim', 'n', 'cur', 'i', 'id', 'team', 'pad', 'round'];
const TEXTS = ['type', 'dtype', 'name', 'sp', 'kind', 'ability', 'kd', 'zt', 'rk'];
/** These name a fighter, or with -1 nobody. */
const OTHER_SLOTS = ['by', 'to', 'o'];
/** Events that cannot do without their fighter, and those that cannot do without their place. */
// biome-ignore format: a table
const ABOUT_FIGHTER = new Set<string>([
  'dash', 'fire', 'hit', 'immune', 'magic', 'superWindup', 'super', 'prism',
  'eliminate', 'respawn', 'shard', 'shardAbility', 'cloneReady', 'cloneDeploy',
  'hsPickup', 'hsPass', 'hsPassDeny', 'hsCapture', 'hsSpeed', 'hsHeal',
] satisfies DuelEvent['type'][]);
// biome-ignore format: a table
const ABOUT_PLACE = new Set<string>([
  'dash', 'fire', 'hit', 'immune', 'magic', 'superWindup', 'super', 'prism', 'atkfx', 'cloneDeploy',
  'rally', 'crateBreak', 'wallBreak', 'coverHit', 'coverRespawn', 'objTele', 'objSpawn',
  'minion', 'mnhit', 'la', 'mf', 'hsVaultHit', 'hsDrop', 'hsCapture',
] satisfies DuelEvent['type'][]);

export function isSoundEvent(event: unknown, fighters: number): event is DuelEvent {
  if (!isRecord(event) || typeof event.type !== 'string') return false;
  const isSlot = (slot: unknown, least: number) =>
    Number.isInteger(slot) && Number(slot) >= least && Number(slot) < fighters;
  const holds = (keys: readonly string[], isRight: (value: unknown) => boolean) =>
    keys.every((key) => event[key] === undefined || isRight(event[key]));
  return (
    Object.values(event).every(isPlain) &&
    holds(NUMBERS, (value) => typeof value === 'number') &&
    holds(TEXTS, (value) => typeof value === 'string') &&
    holds(OTHER_SLOTS, (slot) => isSlot(slot, -1)) &&
    (event.idx === undefined ? !ABOUT_FIGHTER.has(event.type) : isSlot(event.idx, 0)) &&
    (!ABOUT_PLACE.has(event.type) || (event.x !== undefined && event.y !== undefined))
  );
}

/** Copies of the events that pass. */
export function soundEvents(events: unknown, fighters: number): DuelEvent[] {
  if (!Array.isArray(events)) return [];
  return events
    .slice(0, MOST_EVENTS)
    .filter((event) => isSoundEvent(event, fighters))
    .map((event) => ({ ...event }));
}

function isPlain(value: unknown): boolean {
  if (typeof value === 'number') return Math.abs(value) <= GREATEST_NUMBER;
  if (typeof value === 'string') return value.length <= LONGEST_TEXT;
  return value === null || value === undefined || typeof value === 'boolean';
}
