// Whether a save is being guided, and how far. The first script carries this file, so it holds no more than that.

import { funFlags } from '../../core/flags';
import { setFields } from '../../core/records';
import { GEMS_PER_CRYSTAL } from '../../rules/economy/currencies';
import type { FtueState } from '../save/parts/guidance';
import type { SaveRecord } from '../save-record';

/** What the player is being led to. */
export const STAGE = { firstBattle: 0, victory: 1, firstMatch: 2, training: 3, taming: 4, done: 5 } as const;
export const LIVE_FIRST = 'livefirst';
/** From either on, nothing is locked. */
export const ALL_OPEN = { matches: 15, lvl: 8 };

/** Only a new game gets the record; a save without it is never guided. */
export function beginGuidance(save: SaveRecord): void {
  if (!funFlags.on('ftue')) return;
  save.ftue2 = { v: 1, stage: STAGE.firstBattle, seen: {}, egg: false };
  if (funFlags.on('liveFirst')) save.ftue2.arm = LIVE_FIRST;
}

/** Absent while the guidance is switched off. */
export function guidanceOf(save: SaveRecord): FtueState | undefined {
  return funFlags.on('ftue') ? save.ftue2 : undefined;
}

export function isLedTo(save: SaveRecord, stage: number): boolean {
  return guidanceOf(save)?.stage === stage;
}

/** False once the guide has nothing left to say or to give. */
export function mayNeedGuide(save: SaveRecord): boolean {
  if (!save.tutorialDone || save.ftue.active) return true;
  const record = guidanceOf(save);
  if (!record) return false;
  const isUnfinished = record.stage < STAGE.done || !record.egg || Boolean(record.nameLater);
  return isUnfinished || save.matchesPlayed < ALL_OPEN.matches;
}

/** A new game has the record from its first moment, so a save with neither that nor a welcome is older than both. */
export function spareOlderSave(save: SaveRecord): void {
  if (funFlags.on('ftue') && !save.ftue2 && !save.welcomeDone)
    setFields(save, { welcomeDone: true, tutorialDone: true });
}

/** Turns the former currency into gems, and says how many. Only a save that never had gems is told. */
export function convertCrystals(save: SaveRecord): number {
  const added = Math.floor(save.crystals ?? 0) * GEMS_PER_CRYSTAL;
  save.gems += added;
  if (added > 0 && !save.gemsV2) save.gemsNote = added;
  delete save.crystals;
  save.gemsV2 = true;
  return added;
}
