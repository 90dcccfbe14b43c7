// What the bell lists besides invites. Titles are plain text and may hold another player's name:
// the panel writes them as text.
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t, tn } from '../../../game/core/texts';
import { mvNow } from '../../platform/clock';
import { S } from '../../save/store';
import { type IconName, icon } from '../icons';

/**
 * Where an item leads. Its one key is spread into the item itself, so the panel tells the kinds
 * apart by which key is there.
 */
type Target = { act: string } | { go: string } | { friendReqs: true };

export type NotifCenterItem = Target & {
  type: 'friendreq' | 'daily' | 'season' | 'mission' | 'nursery' | 'sanctuary';
  /** Markup; everything else is plain text. */
  icon: string;
  title: string;
  meta: string;
  actionLabel: string;
};

/**
 * `count` adds up what the notices report and is not the number of items: three friend requests
 * and a daily gift make a count of 4 with two items.
 */
export interface NotifSource {
  count: number;
  items: NotifCenterItem[];
}

/**
 * `words` is called only after `count` gave something other than 0, so it may rely on there being
 * something to tell.
 */
interface Notice {
  type: NotifCenterItem['type'];
  /** What it adds to the bell's number; 0 while there is nothing to tell. */
  count(): number;
  words(count: number): [title: string, meta: string, actionLabel: string];
  target: Target;
}

/**
 * A share of the hours that the storage holds: with a cap of 10 hours, the notice comes from 8
 * hours on.
 */
const STORAGE_NEARLY_FULL = 0.8;
const ICONS: Record<NotifCenterItem['type'], IconName> = {
  friendreq: 'friends',
  daily: 'gift',
  season: 'star',
  mission: 'check',
  nursery: 'egg',
  sanctuary: 'hammer',
};

/**
 * The items are listed in this order. The functions on `MV` are optional, and one that is not
 * registered counts as 0, so its notice stays away.
 */
const NOTICES: readonly Notice[] = [
  {
    type: 'friendreq',
    count: () => MV.DuelApp?.friendRequests?.().length ?? 0,
    words: (count) => [friendRequestTitle(count), t('nav.notif.friendReqMeta'), t('nav.notif.view')],
    target: { friendReqs: true },
  },
  {
    type: 'daily',
    count: () => (MV.canClaimDaily?.() ? 1 : 0),
    // The text names the day that the claim would reach: a streak of 4 is announced as 5.
    words: () => [
      t('nav.notif.daily'),
      t('nav.notif.dailyMeta', { days: S.daily.streak + 1 }),
      t('nav.notif.claim'),
    ],
    target: { act: 'daily' },
  },
  {
    type: 'season',
    count: () => (MV.seasonClaimable?.() ? 1 : 0),
    words: () => [t('nav.notif.season'), t('nav.notif.seasonMeta'), t('nav.notif.claim')],
    target: { act: 'seasonpass' },
  },
  {
    type: 'mission',
    count: () => MV.missionCount?.() ?? 0,
    words: (count) => [t('nav.notif.missions'), t('nav.notif.missionsMeta', { count }), t('nav.notif.view')],
    target: { go: 'missions' },
  },
  {
    type: 'nursery',
    count: () => (MV.nurseryDone?.() ? 1 : 0),
    words: () => [t('nav.notif.breeding'), t('nav.notif.breedingMeta'), t('nav.notif.collect')],
    target: { go: 'nursery' },
  },
  {
    type: 'sanctuary',
    // However many facilities are ready, the bell's number rises by 1. Since the count handed to
    // `words` is capped as well, the words ask for the full number again: three ready facilities
    // add 1 to the bell, and the text says 3.
    count: () => Math.min(1, sanctuaryReadyCount()),
    words: () => [
      t('nav.notif.building'),
      tn('nav.notif.facilities', sanctuaryReadyCount()),
      t('nav.notif.goSanctuary'),
    ],
    target: { go: 'sanctuarymap' },
  },
  {
    type: 'sanctuary',
    // The second notice of this type, so a type doesn't identify a single item.
    count: () => (storageIsNearlyFull() ? 1 : 0),
    words: () => [t('nav.notif.storage'), t('nav.notif.storageMeta'), t('nav.notif.collect')],
    target: { go: 'sanctuarymap' },
  },
];

export function notifCenterSources(): NotifSource {
  const source: NotifSource = { count: 0, items: [] };
  for (const { type, count: countOf, words, target } of NOTICES) {
    // A source that yields nothing is passed over just like one that counts 0, and the others are
    // still listed.
    const count = attempt('notif.source', countOf);
    if (!count) continue;
    const [title, meta, actionLabel] = words(count);
    source.count += count;
    source.items.push({ type, icon: icon(ICONS[type], 18), title, meta, actionLabel, ...target });
  }
  return source;
}

/**
 * Construction is resolved up to the present moment before the unseen upgrades are read, so the
 * order of these two steps matters. Entries without an `upgrade` are not counted. Without a
 * sanctuary map nothing is resolved and the answer is 0.
 */
export function sanctuaryReadyCount(): number {
  if (!S.sancMap) return 0;
  attempt('sanctuary.resolve', () => MV.sancResolveConstruction?.(mvNow()));
  return S.sanctuary?.unseenUpgrades?.filter(({ upgrade }) => upgrade).length ?? 0;
}

/**
 * Needs at least one request, as the singular reads the first one's name. The notice's own count
 * sees to that. A request without a name gets a general word instead.
 */
function friendRequestTitle(count: number): string {
  if (count > 1) return t('nav.notif.friendReqs', { count });
  return t('nav.notif.friendReq', {
    name: MV.DuelApp?.friendRequests?.()[0].fromName || t('nav.notif.someone'),
  });
}

function storageIsNearlyFull(): boolean {
  // Both functions are needed for the comparison; while either is missing, there is no warning.
  if (!S.sancMap || !MV.sancStorageFillHr || !MV.sancStorageCapHours) return false;
  return MV.sancStorageFillHr() >= STORAGE_NEARLY_FULL * MV.sancStorageCapHours();
}
