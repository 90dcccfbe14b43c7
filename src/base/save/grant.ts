// Paying a reward into the save. Nothing is shown here: a new level is announced to whoever listens.
import { attempt } from '../../game/core/report';
import type { Reward } from '../../game/meta/save-record';
import { oneRoadOn, grant as payInto } from '../../game/rules/economy';
import { catchUpWithOtherTabs, S, save } from './store';

/** The trainer levels that award a badge: 1, every fifth up to 90, and 100. */
export const LEVEL_BADGE_LEVELS: readonly number[] = [
  1,
  ...Array.from({ length: 18 }, (_, index) => 5 + index * 5),
  100,
];

const listeners = new Set<(level: number) => void>();

export function onLevelReached(listener: (level: number) => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export function grant(reward: Reward): void {
  catchUpWithOtherTabs();
  announceLevels(payInto(S, reward));
  save();
}

/** Does not save. With the one-road economy the level follows trophies, and the XP is dropped. */
export function gainTrainerXp(xp: number, quiet = false): void {
  if (oneRoadOn()) return;
  const gained = payInto(S, { xp });
  if (!quiet) announceLevels(gained);
}

export function announceLevels(gained: number): void {
  for (let lvl = S.lvl - gained + 1; lvl <= S.lvl; lvl++) {
    for (const listener of [...listeners]) attempt('save.listener', () => listener(lvl));
  }
}
