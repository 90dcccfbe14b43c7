// Fix-ups that run at every start, because each is harmless when repeated.
import { DEFAULT_BATTLE_TRACK } from './save/parts/settings';
import type { SaveRecord } from './save-record';

/** The tutorial alone never raises a creature above this level. */
const BEGINNER_LEVEL = 3;

export function forgetSoldFavourite(record: SaveRecord): void {
  if (!record.creatures.some(({ uid }) => uid === record.favoriteUid)) record.favoriteUid = null;
}

export function spareVeteranTheTutorial(record: SaveRecord): void {
  const hasPlayed =
    record.wins > 0 ||
    record.matchesPlayed > 0 ||
    record.trophies > 0 ||
    record.lvl > 1 ||
    record.creatures.some(({ lvl }) => lvl > BEGINNER_LEVEL);
  if (record.tutorialDone || !hasPlayed) return;
  record.welcomeDone = true;
  record.tutorialDone = true;
}

export function dropUnknownBattleTrack(record: SaveRecord, trackIds: readonly string[]): void {
  if (record.battleTrack !== 'shuffle' && !trackIds.includes(record.battleTrack)) {
    record.battleTrack = DEFAULT_BATTLE_TRACK;
  }
}
