// The sanctuary's face: its tab, its map, and what the rest of the game must know of creatures at work.
import { mvNow } from '../../base/platform/clock';
import { S } from '../../base/save';
import { go, type Notice, plainLink, type Room } from '../../base/ui/navigation';
import { funFlags } from '../../game/core/flags';
import { register } from '../../game/core/registry';
import { t, tn } from '../../game/core/texts';
import { WORKPLACES } from '../../game/meta/collection/busy';
import { readyEggs } from '../../game/meta/collection/eggs';
import { sanctuaryWorkplace } from '../../game/meta/sanctuary/workers';
import { plannedReminders } from './effects/reminders';
import { finishedUnseen, storeIsNearlyFull } from './notices';

/**
 * Describes the sanctuary to the navigation as one room with two views, home and map, whose code
 * is loaded by dynamic import when a view is asked for. Before the first screen it adds its
 * workplace to the shared list and registers the reminder plan, so other code can find both there.
 * The tab badge and the notices read the clock afresh at each call and share two checks: finished
 * work not yet seen, and a nearly full store.
 */
declare module '../../base/ui/navigation/types' {
  interface Views {
    sanctuary: undefined;
    sanctuarymap: undefined;
  }
}

export const sanctuaryRoom: Room = {
  screens: {
    sanctuary: {
      load: () => import('./home/screen').then(({ loadHomeScreen }) => loadHomeScreen()),
      tab: 'sanctuary',
      backdrop: 'assets/ui/sanctuary-sky-bg.webp',
      music: 'sanctuary',
      fromLink: plainLink,
    },
    sanctuarymap: {
      load: () => import('./map-screen').then(({ loadMapScreen }) => loadMapScreen()),
      music: 'sanctuary',
      fromLink: plainLink,
    },
  },
  tabs: [{ view: 'sanctuary', position: 4, label: () => t('nav.tab.sanctuary'), badge }],
  notices,
  beforeFirstScreen: {
    'sanctuary.workplace': () => WORKPLACES.push(sanctuaryWorkplace(Math.random)),
    'sanctuary.reminders': () => register('mvSancNotifPlan', plannedReminders),
  },
  inBackground: { 'sanctuary.warm': async () => (await import('./map/warm-up')).warmUpBehindLobby() },
};

/** The nests lie here too, unless the nursery has a tab of its own. */
function badge(): number {
  const now = mvNow();
  // The earlier of the two clocks counts, so an egg is not called ready merely because mvNow runs
  // ahead of the device.
  const eggs = funFlags.on('sanctuaryHome') ? readyEggs(S, Math.min(now, Date.now())).length : 0;
  const isCalling = finishedUnseen(now).length > 0 || storeIsNearlyFull(now);
  // Finished work and a filling store add 1 together, not 1 each: two ready eggs with both give 3.
  return eggs + Number(isCalling);
}

function notices(): Notice[] {
  const now = mvNow();
  // Narrower than the badge, which also counts finished work that is no upgrade, so the tab can
  // call without a notice.
  const upgrades = finishedUnseen(now).filter(({ isUpgrade }) => isUpgrade).length;
  const shared = {
    section: 'sanctuary',
    icon: 'sanctuary',
    count: 1,
    open: () => go('sanctuarymap'),
  } as const;
  const risen: Notice = {
    ...shared,
    title: t('nav.notif.building'),
    detail: tn('nav.notif.facilities', upgrades),
    actionLabel: t('nav.notif.goSanctuary'),
  };
  const full: Notice = {
    ...shared,
    title: t('nav.notif.storage'),
    detail: t('nav.notif.storageMeta'),
    actionLabel: t('nav.notif.collect'),
  };
  return [...(upgrades > 0 ? [risen] : []), ...(storeIsNearlyFull(now) ? [full] : [])];
}
