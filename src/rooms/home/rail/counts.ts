// What waits for the player, counted once for a drawing, and the one thing among it that may call for attention.

import { mvNow, trustedTime } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { type Feature, isLocked, sanctuaryIsHome, tabIsAllowed } from '../../../base/ui/frame/locks';
import { hasView } from '../../../base/ui/navigation';
import { shownTabs } from '../../../base/ui/navigation/rooms';
import { offered } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { commaList } from '../../../game/core/lists';
import { attempt } from '../../../game/core/report';
import { t, tn } from '../../../game/core/texts';
import { readyEggs } from '../../../game/meta/collection/eggs';
import { canClaimDaily, openPassStops, PASS_TRACKS } from '../../../game/meta/progression/claimable';
import { readyMissions } from '../../../game/meta/progression/missions';
import { claimableStops, type TrophyRoadStop } from '../../../game/meta/road-stops';
import { giftsReady } from '../../../game/meta/seasons/advent';

/**
 * Counts what the player can claim or answer and decides which one source may draw attention.
 * homeCounts() makes one snapshot, and the type is derived from what it returns, so a new count
 * reaches the type by itself. winnerOf() and hintOf() work on that snapshot alone, so a number, a
 * dot and a hint drawn from it agree. A feature that is locked or absent counts as 0 and can
 * neither win nor appear in a hint.
 */
export type HomeCounts = ReturnType<typeof homeCounts>;
type Winner = (typeof WINNERS)[number][1] | 'none';

/** The first that is above 0 wins. */
const WINNERS = [
  ['invites', 'invite'],
  ['rewards', 'rewards'],
  ['road', 'road'],
  ['pass', 'pass'],
  ['nursery', 'nursery'],
  ['sancEggs', 'sanctuary'],
  ['requests', 'social'],
  ['sanctuary', 'sanctuary'],
  ['shop', 'shop'],
] as const;

/**
 * Functions rather than strings, so each text is looked up when a hint is made. Those that ignore
 * the count say the same for one as for five.
 */
const WAITING_WORDS = {
  invites: () => t('home.wait.invite'),
  daily: () => t('home.wait.daily'),
  missions: (count: number) => tn('home.wait.missions', count),
  road: () => t('home.wait.road'),
  pass: () => t('home.wait.pass'),
  requests: (count: number) => tn('home.wait.requests', count),
};

export function homeCounts() {
  // Three clocks are in play: mvNow() for missions, pass and gifts, trustedTime for the daily
  // reward, and Date.now() for eggs. Each rule gets its own, so they are not interchangeable here.
  const now = mvNow();
  // True becomes 1, so one daily reward and two ready missions make rewards 3.
  const daily = Number(canReach('daily') && canClaimDaily(S, trustedTime));
  const missions = canReach('missions') ? readyMissions(S, 'daily', now).length : 0;
  // Counted once and then credited to the nursery, the sanctuary or neither, depending on which
  // tab is open to the player.
  const eggs = readyEggs(S, Date.now()).length;
  // The pass count is 0 or 1: it tells that something waits there, not how many stops are open.
  const hasPassStops = PASS_TRACKS.some((track) => openPassStops(S, track, now).length > 0);
  return {
    daily,
    missions,
    rewards: daily + missions,
    road: roadStopsToClaim().length,
    pass: Number(canReach('pass') && (hasPassStops || giftsReady(S, now) > 0)),
    invites: offered('invites')?.count ?? 0,
    requests: offered('friends')?.requests ?? 0,
    nursery: openTab('nursery') ? eggs : 0,
    sancEggs: sanctuaryIsHome() && openTab('sanctuary') ? eggs : 0,
    sanctuary: badgeOf('sanctuary'),
    shop: badgeOf('shop'),
  };
}

export function winnerOf(counts: HomeCounts): Winner {
  // The order of WINNERS is the priority, whatever the size of the counts. With rewards 3 and
  // invites 1 the winner is 'invite'; with rewards 0 and only shop 1 it is 'shop'.
  return WINNERS.find(([source]) => counts[source] > 0)?.[1] ?? 'none';
}

/** "Rewards: Daily reward, 2 missions to claim"; undefined while none of the sources has anything. */
export function hintOf(
  name: string,
  sources: readonly (keyof typeof WAITING_WORDS)[],
  counts: HomeCounts,
): string | undefined {
  // Items keep the order in which the caller lists the sources, and those at 0 drop out.
  const items = sources
    .filter((source) => counts[source] > 0)
    .map((source) => WAITING_WORDS[source](counts[source]));
  return items.length ? t('home.hint.list', { name, items: commaList(items) }) : undefined;
}

export function roadStopsToClaim(): TrophyRoadStop[] {
  // Without the view or with the flag off there is nowhere to claim, so the list is empty and the
  // road count is 0.
  return hasView('road') && funFlags.on('roadResults') ? claimableStops(S) : [];
}

export function canReach(feature: Extract<Feature, 'daily' | 'missions' | 'pass'>): boolean {
  return !isLocked(feature);
}

function openTab(view: string) {
  // A tab has to be both shown and allowed. Otherwise this is undefined, which callers read as
  // nothing to count.
  return shownTabs().find((tab) => tab.view === view && tabIsAllowed(tab.view));
}

function badgeOf(view: string): number {
  // A closed tab, or one without a badge function, gives undefined and so counts as 0. The call
  // runs inside attempt() because a badge is the tab's own code.
  return attempt('home.counts', () => openTab(view)?.badge?.()) ?? 0;
}
