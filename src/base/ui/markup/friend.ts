// Another trainer at a glance, for every list that shows one.
import '../look/friend.css';
import { t } from '../../../game/core/texts';
import { badgeOf } from '../../../game/meta/badges';
import type { Trainer } from '../../../game/meta/social/trainer';
import { typeColour } from '../../../game/rules/creatures';
import { serverNow } from '../../backend';
import { type Content, html, type Markup, nothing } from '../html';
import { icon } from '../icons';
import { creatureArtHTML } from './creature-art';
import { avatarHTML } from './trainer';

/**
 * Every field may be missing, and pictureHTML then falls back to the next kind of picture.
 */
type FriendLook = Partial<
  Pick<Trainer, 'trainerPortrait' | 'badgePic' | 'iconBg' | 'creature' | 'online' | 'inBattle'>
>;

const SECONDS = { minute: 60, hour: 3600, day: 86_400 };

/** Their portrait, badge or lead creature, with a dot while they are online. `--size` sets how large. */
export function friendAvatarHTML(trainer: FriendLook): Markup {
  const colour = trainer.creature && typeColour(trainer.creature.sp);
  // Being in battle only changes the look of the dot: without `online` there is no dot at all.
  const dot = trainer.online && html`<i class="friend-dot ${trainer.inBattle ? 'is-busy' : ''}"></i>`;
  return html`<span class="friend-avatar" style=${colour ? `--tc:${colour}` : nothing}>
    <span class="friend-picture">${pictureHTML(trainer)}</span>${dot}
  </span>`;
}

export function lastSeenText({ lastSeen }: Pick<Trainer, 'lastSeen'>): string {
  // A time of 0 counts as unknown, just like a missing one, and gives the plain offline text.
  return lastSeen ? t('friends.status.seen', { when: timeSince(lastSeen) }) : t('friends.status.offline');
}

/** "5m ago", from a time on the server's clock. */
export function timeSince(time: number): string {
  // A time slightly ahead of the server's clock would give a negative age, so it counts as now.
  const seconds = Math.max(0, (serverNow() - time) / 1000);
  // Parts of a unit are dropped, but the first minute already reads as 1: 20 seconds give 1
  // minute, 3599 seconds give 59 minutes, and 90,000 seconds give 1 day.
  if (seconds < SECONDS.hour)
    return t('friends.time.minutes', { n: Math.max(1, Math.floor(seconds / SECONDS.minute)) });
  if (seconds < SECONDS.day) return t('friends.time.hours', { n: Math.floor(seconds / SECONDS.hour) });
  return t('friends.time.days', { n: Math.floor(seconds / SECONDS.day) });
}

function pictureHTML({ trainerPortrait, badgePic, iconBg, creature }: FriendLook): Content {
  // The portrait is tested by its type because 0 is a number too and would fail a test for truth.
  // A badge counts only if badgeOf finds it; otherwise the creature is next, then the icon.
  if (typeof trainerPortrait === 'number' || badgeOf(badgePic))
    return avatarHTML({ trainerPortrait, badgePic, iconBg });
  return creature ? creatureArtHTML(creature, { alt: '', isThumbnail: true }) : icon('friends', 28);
}
