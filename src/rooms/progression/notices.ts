// What waits for the player, as the bell lists it.
import { mvNow, trustedTime } from '../../base/platform/clock';
import { S } from '../../base/save';
import { isLocked } from '../../base/ui/frame/locks';
import { go, type Notice } from '../../base/ui/navigation';
import { t } from '../../game/core/texts';
import { canClaimDaily, openPassStops, PASS_TRACKS } from '../../game/meta/progression/claimable';
import { shownStreak } from '../../game/meta/progression/login-streak';
import { readyMissions } from '../../game/meta/progression/missions';
import { shows } from './on-demand';

/** The door that each notice calls to. A new player is not called to a locked one. */
const DOORS = { daily: 'daily', season: 'pass', mission: 'missions' } as const;

/**
 * Builds a notice for each section, then keeps those that have something to claim and whose door
 * is open. With nothing waiting the list is empty.
 */
export function progressionNotices(): Notice[] {
  const now = mvNow();
  const actionLabel = t('nav.notif.claim');
  // Only the daily missions are counted. Ready weekly missions and achievements do not raise this
  // notice.
  const finished = readyMissions(S, 'daily', now).length;
  // The extra section field is there for the lock check at the end, which finds the door through
  // it.
  const notices: (Notice & { section: keyof typeof DOORS })[] = [
    {
      section: 'daily',
      icon: 'gift',
      title: t('nav.notif.daily'),
      detail: t('nav.notif.dailyMeta', { days: shownStreak(S, trustedTime) }),
      actionLabel,
      count: Number(canClaimDaily(S, trustedTime)),
      open: shows.offer(({ openDailyLogin }) => openDailyLogin),
    },
    {
      section: 'season',
      icon: 'ticket',
      title: t('nav.notif.season'),
      detail: t('nav.notif.seasonMeta'),
      actionLabel,
      count: Number(PASS_TRACKS.some((track) => openPassStops(S, track, now).length > 0)),
      open: () => go('pass'),
    },
    {
      section: 'mission',
      icon: 'missions',
      title: t('nav.notif.missions'),
      detail: t('nav.notif.missionsMeta', { count: finished }),
      actionLabel,
      count: finished,
      // Names the tab, because the missions screen would otherwise open on the one last used,
      // where the counted missions may not be.
      open: () => go('missions', 'daily'),
    },
  ];
  // The login and the pass count as 0 or 1, since they are turned from true or false into a
  // number. The missions give their real count, so one test of more than 0 serves all three.
  return notices.filter(({ count, section }) => count > 0 && !isLocked(DOORS[section]));
}
