// Quick match: a seat in a room that waits, else a room of one's own, else bots. It always ends in a match.
import type { Room, RoomService } from '../../../../base/net/room-service';
import { roomBackend } from '../../../../base/net/rooms';
import { chosenFighter } from '../../../../base/save/duel-roster';
import { go } from '../../../../base/ui/navigation';
import { report } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import { party } from '../../match/party-hooks';
import type { QueuedSearch } from '../../results/types';
import { duel } from '../../state';
import { toast } from '../../util';
import { refuseIfNo3d } from '../availability';
import { refreshOnlineEstimate } from '../estimate';
import { showActivity } from '../open-room';
import { beginActivity, onlineTerms } from '../state';
import { pickGroupRoom, type QuickGroup } from './group';
import { playInRoom } from './guest';
import { hostQuickMatch } from './host';
import { Search } from './search';

const SERVICE_LIMIT_MS = 8000;
/** After a slow listing the rooms may have changed, so it is worth another look. */
const RELIST = { slowerThanMs: 400, afterMs: 1500 };
const QUICK_ROOMS = { quickMatch: true };

export function quickMatch({ group }: { group?: QuickGroup } = {}): void {
  const search = startSearch(group ?? null);
  if (search) showSearch(search);
}

/**
 * Starts searching at once but shows nothing until showScreen is called. The new search has no
 * group, even if the last one had.
 */
function queueAgain(): QueuedSearch | null {
  const search = startSearch(null);
  return (
    search && {
      secondsLeft: () => search.secondsLeft,
      showScreen: () => showSearch(search),
      cancel: () => search.life.end(),
    }
  );
}

/**
 * Returns as soon as the search exists; finding a room goes on behind it. An error while finding
 * one drops the search to bots, whereas a backend that fails to come is just reported and the
 * countdown left to run. Null means that the search was refused.
 */
function startSearch(group: QuickGroup | null): Search | null {
  if (refuseIfNo3d('quick')) return null;
  const search = new Search(beginActivity(), onlineTerms('quick', chosenFighter()), group);
  duel.queueAgain = queueAgain;
  if (!group) party.forgetReturn?.();
  void refreshOnlineEstimate();
  // Without a backend the countdown runs out, and bots come.
  roomBackend(SERVICE_LIMIT_MS).then(
    (service) => findRoom(search, service).catch((error) => giveUp(search, error)),
    (error) => report('lobby.quickMatch', error),
  );
  return search;
}

function showSearch(search: Search): void {
  // A queued search may have been cancelled or have found its match before anybody asks to see it.
  if (search.life.ended) return;
  showActivity(
    search.life,
    () => go('online', search),
    () => search.goOnAlone(),
  );
}

/**
 * Each step answers true when the search is over. A follower tries its leader's room first, then
 * come the listed rooms, and then hosting.
 */
async function findRoom(search: Search, service: RoomService): Promise<void> {
  const { life } = search;
  if (await followLeader(search, service)) return;
  const askedAt = performance.now();
  const rooms = await service.browseOnce(QUICK_ROOMS);
  // Measured on the first listing alone; it decides for every later round whether to wait and list
  // again before hosting.
  const wasSlow = performance.now() - askedAt > RELIST.slowerThanMs;
  if (await playInAny(search, service, rooms)) return;
  while (!life.ended) {
    if (wasSlow) await life.wait(RELIST.afterMs);
    if (wasSlow && (await playInAny(search, service, await service.browseOnce(QUICK_ROOMS)))) return;
    const earlier = await hostQuickMatch(search, service);
    // Null from hosting means that the match has started or the search has ended. If the earlier
    // host turns out not to come, the loop goes round and hosts afresh.
    if (!earlier || (await playInRoom(search, service, earlier))) return;
  }
}

async function followLeader(search: Search, service: RoomService): Promise<boolean> {
  if (search.group?.role !== 'follower') return false;
  const room = await service.getRoom(search.group.roomId).catch(() => null);
  // A search that ended during the request counts as over, so a cancelled follower gets no toast
  // and does not go on alone.
  if (search.life.ended || (room && (await playInRoom(search, service, room)))) return true;
  toast(t('mm.party.refill'));
  search.goOnAlone();
  return false;
}

/** The list is read anew after each room in which nobody came. */
async function playInAny(search: Search, service: RoomService, listed: readonly Room[]): Promise<boolean> {
  const choose = (rooms: readonly Room[]) => {
    // The sifted list keeps its order, so a lone player takes the first room. A leader with two
    // followers needs three free seats, its own included.
    const open = search.choice.sift(rooms);
    // A leader goes only where there is space for its party.
    return search.group?.role === 'leader' ? pickGroupRoom(open, search.group.followers.length) : open[0];
  };
  // playInRoom calls search.avoid before it gives up on a room, so the next choice from a new list
  // can fall on another one.
  for (let room = choose(listed); room; room = choose(await service.browseOnce(QUICK_ROOMS)))
    if (await playInRoom(search, service, room)) return true;
  return false;
}

function giveUp(search: Search, error: unknown): void {
  report('lobby.quickMatch', error);
  search.dropToBots();
}
