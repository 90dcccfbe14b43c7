// Tells what time has brought to the open map: earnings, finished buildings, cleared land, a longer streak.
import { mvNow } from '../../../base/platform/clock';
import { commit, S, scheduleNotifs } from '../../../base/save';
import { sfxPlay } from '../../../base/ui/feel';
import { holdBackFromWallet } from '../../../base/ui/markup';
import { toast, topLayer } from '../../../base/ui/overlays';
import { own } from '../../../game/core/own';
import { t } from '../../../game/core/texts';
import { islandCenter } from '../../../game/meta/sanctuary/islands';
import { claimableMilestones, noteRank, sanctuaryRank } from '../../../game/meta/sanctuary/rank';
import { GOODS } from '../../../game/meta/sanctuary/records';
import type { Point } from '../../../game/meta/sanctuary/shapes';
import type { Obstacle } from '../../../game/meta/save/parts/sanctuary';
import type { Reward } from '../../../game/meta/save-record';
import { TYPES } from '../../../game/rules/creatures';
import { announceLevels } from '../actions';
import { warnOfNoRoom } from '../enter';
import { obstacleName } from '../islands/clearing';
import type { Arrival, MapLayer } from '../map/layers';
import { type MapState, toScreen } from '../map/state';
import { advanceTutorial } from '../map/tutorial-step';
import { claimEvery, ranksAreShown } from '../rank/claims';
import { announceBuilderRewards, announceRank, announceStreak } from './banners';
import { celebrateNext, hasCelebrations, queueCelebrations } from './celebrations';
import { hasEarners, openEarnings } from './earnings';
import { GOLD } from './looks';
import { reveal } from './reveal';
import { burst, throwConfetti } from './sparks';

const TICK_SECONDS = 1;
/**
 * The streak waits 700 ms on arrival but 500 ms after a collection on the open map.
 */
const AFTER_MS = { earnings: 140, streakOnArrival: 700, streak: 500, land: 600 };
/** After a shorter absence, what was earned only goes to the wallet. */
const WORTH_TELLING_HOURS = 0.25;
const CLEARED_HOLD_MS = 1300;
/**
 * The four throws start at 650, 810, 970 and 1130 ms, from left to right across the island.
 */
const ISLAND_CHEER = { afterMs: 650, apartMs: 160, at: [-330, -110, 110, 330], above: 40 };
const CLEARED = {
  tree: () => t('sanctuary.toast.tree-cleared'),
  rock: () => t('sanctuary.toast.rock-cleared'),
  bush: () => t('sanctuary.toast.bush-cleared'),
};

/**
 * Counts down in seconds. It lives outside the layer object, so opened() has to set it again for
 * each map.
 */
let untilTick = 0;
/** Between the map's opening and its "Welcome back", which goes before all other news. */
let isWelcomeDue = false;

export const newsLayer: MapLayer = {
  opened(map, { collected, lacksRoomForNursery }) {
    untilTick = TICK_SECONDS;
    scheduleNotifs();
    if (lacksRoomForNursery) warnOfNoRoom();
    if (collected) welcome(map, collected);
  },

  finished(_map, work) {
    queueCelebrations(work);
    // Ends the current wait, so the next update can celebrate at once instead of up to a second
    // later.
    untilTick = 0;
    scheduleNotifs();
  },

  leveled: (_map, uids) => announceLevels(uids),

  collected: (map, _harvests, streak) => announceStreak(map, streak, AFTER_MS.streak),

  cleared(map, obstacle, { plots, reward }) {
    burst(obstacle, { count: 18, colours: [`rgb(${GOLD})`], speed: 220, radius: 5 });
    sfxPlay('pickup', { vol: 0.6 });
    tellOfClearing(map, obstacle, reward);
    // Clearing that frees no plots ends here: the tutorial step and the land toast belong only to
    // newly opened land.
    if (plots.length === 0) return;
    advanceTutorial(map, 4);
    map.lifetime.after(AFTER_MS.land, () => toast(t('sanctuary.toast.land-unlocked')));
  },

  bought(map, island) {
    const { x, y } = islandCenter(island);
    const { afterMs, apartMs, at, above } = ISLAND_CHEER;
    for (const [index, aside] of at.entries())
      map.lifetime.after(afterMs + apartMs * index, () => {
        // The confetti moves along the row, 40 map units above the centre, while the sparks burst
        // from the centre itself each time.
        throwConfetti({ x: x + aside, y: y - above }, 45);
        burst({ x, y }, { count: 14, colours: [TYPES[island].color], speed: 260, radius: 5 });
      });
  },

  update(map, seconds, now) {
    untilTick -= seconds;
    // The countdown runs on below zero while the welcome or the 3D is pending, so held news comes
    // with the first update after the wait, not a full tick later.
    if (untilTick > 0 || isWelcomeDue || map.isWaitingFor3d) return;
    untilTick = TICK_SECONDS;
    // Finished buildings go one per tick and before any rank. Ranks and rewards also wait until no
    // overlay is open.
    if (hasCelebrations()) celebrateNext(map);
    else if (!topLayer()) announceRise(map, now);
  },
};

function welcome(map: MapState, collected: NonNullable<Arrival['collected']>): void {
  // Below a quarter of an hour, or with no earners, there is no earnings window, so levels and
  // streak are announced from here instead.
  if (collected.elapsedHr < WORTH_TELLING_HOURS || !hasEarners(collected)) {
    announceLevels(collected.leveled);
    announceStreak(map, collected.streak, AFTER_MS.streakOnArrival);
    return;
  }
  // The totals are held back now and released once the window has opened. Tying the release to the
  // map's lifetime frees the wallet even if the map closes within those 140 ms.
  const release = map.lifetime.add(holdBackFromWallet(collected.totals));
  isWelcomeDue = true;
  // Also bound to the lifetime, because the flag outlives the map: left true by an early close, it
  // would silence update() on the next one.
  const arrive = map.lifetime.add(() => {
    isWelcomeDue = false;
  });
  map.lifetime.after(AFTER_MS.earnings, () => {
    openEarnings(collected, map);
    arrive();
    release();
  });
}

function tellOfClearing(map: MapState, obstacle: Obstacle, reward: Reward): void {
  // Without `isl` the toast goes by the obstacle's type, with the tree's words for an unknown one.
  // On an island the find is revealed at its place only if it holds goods and that place is in
  // view; otherwise a toast names the obstacle.
  const { isl, type = 'tree' } = obstacle;
  const at = toScreen(map, obstacle);
  const name = obstacleName(obstacle);
  if (!isl) toast((own(CLEARED, type) ?? CLEARED.tree)());
  else if (GOODS.some((good) => reward[good]) && isOnScreen(map, at))
    reveal(map, at, t('sanctuary.world.cleared', { name }), reward, { holdMs: CLEARED_HOLD_MS });
  else toast(t('sanctuary.world.cleared-toast', { name }));
}

function isOnScreen({ width, height }: MapState, { x, y }: Point): boolean {
  return x > 0 && y > 0 && x < width && y < height;
}

/** A rank that has been reached, or the rewards that come by themselves where ranks are not shown. */
function announceRise(map: MapState, now: number): void {
  // A save with no rankSeen counts as -1, so even rank 0 is news. The commit happens only after a
  // rise, which spares a save on every tick.
  const hasRisen = sanctuaryRank(S, now) > (S.sanctuary?.rankSeen ?? -1);
  const news = hasRisen ? commit((save) => noteRank(save, mvNow())) : null;
  if (ranksAreShown()) {
    if (news?.ok && news.isNews) announceRank(map, news.rank, claimableMilestones(S, now).length > 0);
    return;
  }
  // Reached on each quiet tick where ranks are hidden, risen or not, so rewards that become
  // claimable later are still handed out.
  const claims = claimEvery();
  if (claims.length > 0) announceBuilderRewards(map, claims);
}
