// The doors of the game, and what opens each. A lock is never stored: only that the player has seen a door open.
// A tab that has once opened stays, whatever the player has hatched, spent or called back since.
import { keysOf } from '../../core/records';
import { occupations } from '../collection/busy';
import type { SaveRecord } from '../save-record';
import { ALL_OPEN, guidanceOf, STAGE } from './record';

interface Progress {
  stage: number;
  isDone: boolean;
  matches: number;
  lvl: number;
  /** An egg, a pair that breeds, or somebody at work: a player must find the way back to them. */
  keepsSomebodyThere: boolean;
  hasTwins: boolean;
  /** The nursery lies inside the sanctuary, and has no tab. */
  sanctuaryIsHome: boolean;
}

const hasUseForNursery = ({ keepsSomebodyThere, isDone, lvl }: Progress) =>
  keepsSomebodyThere || (isDone && lvl >= 3);

export const RANKED_LEVEL = 5;

/** In the order in which they are announced. */
const OPEN_WHEN = {
  creatures: ({ stage }) => stage >= STAGE.firstMatch,
  world: ({ stage }) => stage >= STAGE.taming,
  missions: ({ isDone }) => isDone,
  daily: ({ isDone }) => isDone,
  shop: ({ isDone, matches }) => isDone && matches >= 2,
  modes: ({ isDone, matches }) => isDone && matches >= 3,
  nursery: hasUseForNursery,
  pass: ({ isDone, matches }) => isDone && matches >= 4,
  events: ({ isDone, matches }) => isDone && matches >= 5,
  sanctuary: (player) =>
    (player.isDone && player.lvl >= 4) || (player.sanctuaryIsHome && hasUseForNursery(player)),
  ranked: ({ isDone, lvl }) => isDone && lvl >= RANKED_LEVEL,
  prism: ({ hasTwins, isDone, lvl }) => hasTwins || (isDone && lvl >= 6),
} satisfies Record<string, (player: Progress) => boolean>;

export type UnlockKey = keyof typeof OPEN_WHEN;

export const UNLOCKS: readonly UnlockKey[] = keysOf(OPEN_WHEN);

const TABS: readonly UnlockKey[] = ['creatures', 'world', 'shop', 'nursery', 'sanctuary'];

export function lockedKeys(save: SaveRecord, sanctuaryIsHome: boolean): UnlockKey[] {
  const { matchesPlayed: matches, lvl, creatures } = save;
  const { stage, seen } = guidanceOf(save) ?? {};
  if (stage === undefined || matches >= ALL_OPEN.matches || lvl >= ALL_OPEN.lvl) return [];
  const progress: Progress = {
    stage,
    matches,
    lvl,
    sanctuaryIsHome,
    isDone: stage >= STAGE.done,
    keepsSomebodyThere: save.eggs.length > 0 || occupations(save).size > 0,
    hasTwins: new Set(creatures.map(({ sp }) => sp)).size < creatures.length,
  };
  const staysOpen = (key: UnlockKey) => TABS.includes(key) && Boolean(seen?.[key]);
  return UNLOCKS.filter((key) => !staysOpen(key) && !OPEN_WHEN[key](progress));
}

/** Such a key is also the name of its view. */
export function isTab(key: UnlockKey, sanctuaryIsHome: boolean): boolean {
  return TABS.includes(key) && !(key === 'nursery' && sanctuaryIsHome);
}

export function newlyOpened(save: SaveRecord, sanctuaryIsHome: boolean): UnlockKey[] {
  const record = guidanceOf(save);
  const locked = lockedKeys(save, sanctuaryIsHome);
  return record ? UNLOCKS.filter((key) => !locked.includes(key) && !record.seen[key]) : [];
}

/** `tabs` are marked as new until they are visited. */
export function noteOpened(save: SaveRecord, keys: readonly UnlockKey[], tabs: readonly UnlockKey[]): void {
  const record = save.ftue2;
  if (!record) return;
  for (const key of keys) record.seen[key] = true;
  for (const tab of tabs) record.fresh = { ...record.fresh, [tab]: 1 };
}
