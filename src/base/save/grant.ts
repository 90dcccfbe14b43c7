// Paying a reward into the save. Nothing is shown but a level-up: reward dialogs are the caller's.
import { t } from '../../game/core/texts';
import type { Reward } from '../../game/meta/save-record';
import { oneRoadOn, grant as payInto } from '../../game/rules/economy';
import { toast } from '../ui/overlays/toast';
import { S, save } from './store';

/** The trainer levels that award a badge: 1, every fifth up to 90, and 100. */
export const LEVEL_BADGE_LEVELS: readonly number[] = [
  1,
  ...Array.from({ length: 18 }, (_, index) => 5 + index * 5),
  100,
];

const BADGE_TOAST_DELAY_MS = 1300;

export function grant(reward: Reward): void {
  announceLevels(payInto(S, reward));
  save();
}

/** Does not save. With the one-road economy the level follows trophies, and the XP is dropped. */
export function gainTrainerXp(xp: number, quiet = false): void {
  if (oneRoadOn()) return;
  const gained = payInto(S, { xp });
  if (!quiet) announceLevels(gained);
}

function announceLevels(gained: number): void {
  for (let lvl = S.lvl - gained + 1; lvl <= S.lvl; lvl++) {
    toast(t('player.level.toast', { lvl }));
    if (LEVEL_BADGE_LEVELS.includes(lvl)) {
      setTimeout(() => toast(t('player.level.badgeToast', { lvl })), BADGE_TOAST_DELAY_MS);
    }
  }
}
