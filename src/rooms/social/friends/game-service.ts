// Friends from the phone's game service who play too. Only a hash of a player's id ever leaves the device.

import { doc, serverTime } from '../../../base/backend';
import { digestOf } from '../../../base/platform/digest';
import { type NativeGameService, nativeBridge } from '../../../base/platform/native-bridge';
import { localStore } from '../../../base/platform/storage';
import { announceChange, friendOf, isBlocked, social } from '../../../base/social/state';
import { type Content, html } from '../../../base/ui/html';
import { toast } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { keys } from '../../../game/core/keys';
import { setFields } from '../../../game/core/records';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { MINUTE_MS } from '../../../game/core/time-units';
import { codeKey } from '../../../game/meta/social/friend-codes';
import { sectionHTML } from './lists';
import { addButtonHTML, rowHTML, strangerOf } from './rows';
import { knownProfile } from './state';

/**
 * `at` is when the last search settled, in success or failure. `found` can hold an older list
 * while `status` is 'loading', so it counts just when 'ready'.
 */
interface Search {
  status: 'idle' | 'loading' | 'ready' | 'error' | 'denied';
  found: { uid: string; code?: string }[];
  at: number;
}

/**
 * Goes in front of the id before hashing. Links are stored under that hash, so another value here
 * would no longer find those already written.
 */
const SALT = 'morvalo/service/friends/linked:';
/**
 * Each friend costs one read, so a refresh looks at the first 100 ids and passes over the rest.
 */
const MAX_LOOKUPS = 100;
const FRESH_FOR_MS = 5 * MINUTE_MS;

const search: Search = { status: 'idle', found: [], at: 0 };

/** Nothing where the player is not signed in to such a service. */
export function gameServiceHTML(): Content {
  // Outside the native app there is no bridge, and the section is left out.
  const service = nativeBridge()?.gameService;
  if (!funFlags.on('gcFriends') || !service?.isAuthenticated()) return null;
  const button = (label: string, press: () => void) =>
    html`<button type="button" class="btn plain small" @click=${press}>${label}</button>`;
  // The player has to opt in on this device. Until connect has stored 'on', drawing this section
  // loads no friends.
  if (localStore.get(keys.gcFriends) !== 'on') {
    const invitation = [
      html`<p class="sub">${t('friends.gc.intro')}</p>`,
      button(t('friends.gc.find'), () => connect(service)),
    ];
    return sectionHTML('gameService', t('friends.gc.title'), invitation);
  }
  // Put off by a timer because refresh announces a change at once, which would come in the middle
  // of this drawing. Several drawings may each set a timer; the second isStale test lets just the
  // first one search, as it sets 'loading' straight away.
  if (isStale()) setTimeout(() => isStale() && refresh(service));
  return sectionHTML('gameService', t('friends.gc.title'), [
    foundHTML(),
    button(t('friends.gc.stop'), () => disconnect(service)),
  ]);
}

/**
 * A result from 12:00 is stale from 12:05 on, and the next drawing renews it. 'loading' is not
 * stale, which prevents a second search alongside, nor is 'denied', so a refusal is not asked
 * about again with each redraw.
 */
function isStale(): boolean {
  const { status, at } = search;
  const isSettled = status === 'ready' || status === 'error';
  return status === 'idle' || (isSettled && Date.now() - at >= FRESH_FOR_MS);
}

function foundHTML(): Content {
  const { status } = search;
  // Filtered at drawing time, so someone just added or blocked disappears without a new search.
  const strangers = search.found.filter(({ uid }) => !friendOf(uid) && !isBlocked(uid));
  // 'idle' borrows the loading text, since the search is about to start from the timer.
  if (status !== 'ready')
    return html`<p class="sub">${t(`friends.gc.${status === 'idle' ? 'loading' : status}`)}</p>`;
  if (!strangers.length) return html`<p class="sub">${t('friends.gc.none')}</p>`;
  return strangers.map(({ uid, code }) => {
    // A link holds no profile, so this may be undefined; the button then has just the uid to go
    // by.
    const profile = knownProfile(uid);
    const buttons = addButtonHTML(uid, profile && { ...profile, code });
    return rowHTML(
      { ...strangerOf({ uid }), code },
      { showsTag: true, status: t('friends.gc.friend'), buttons },
    );
  });
}

/**
 * Publishes the player's own link first and stores 'on' after that, so a failed write leaves the
 * invitation in place to try again.
 */
async function connect(service: NativeGameService): Promise<void> {
  try {
    const [backend, ownId] = [await social.connect(), service.teamPlayerId()];
    const code =
      (funFlags.on('friendCodes') && codeKey(social.account?.name ?? '', social.account?.tag)) || undefined;
    // Without an id of their own the player can't be found by others, but the search for friends
    // is still switched on.
    if (ownId)
      await backend.set(doc('gameServiceLink', await hashOf(ownId)), {
        uid: backend.uid,
        at: serverTime(),
        code,
      });
  } catch (error) {
    report('friends.gcLink', error);
    return toast(t('friends.gc.error'));
  }
  localStore.set(keys.gcFriends, 'on');
  await refresh(service);
}

async function refresh(service: NativeGameService): Promise<void> {
  show({ status: 'loading' });
  try {
    const [{ teamPlayerIds }, backend] = await Promise.all([service.loadFriends(), social.connect()]);
    // A failed read counts as no link, so one bad friend entry doesn't spoil the whole list.
    const linkOf = async (id: string) =>
      backend.read(doc('gameServiceLink', await hashOf(id))).catch(() => null);
    const links = await Promise.all(teamPlayerIds.slice(0, MAX_LOOKUPS).map(linkOf));
    show({
      status: 'ready',
      found: links.flatMap((link) => (link && link.uid !== backend.uid ? [link] : [])),
      at: Date.now(),
    });
  } catch {
    // Asked after a failure, to tell a refusal from a passing error. If this fails too, the status
    // is 'error', which is tried again after five minutes.
    const access = await service.friendsAccess().catch(() => undefined);
    const isDenied = access?.status === 'denied' || access?.status === 'restricted';
    show({ status: isDenied ? 'denied' : 'error', at: Date.now() });
  }
}

async function disconnect(service: NativeGameService): Promise<void> {
  // Switched off on the device before the link is deleted, so the list goes at once and stays away
  // even if the deletion fails, which is just reported.
  localStore.remove(keys.gcFriends);
  show({ status: 'idle', found: [] });
  toast(t('friends.toast.gc-off'));
  try {
    const ownId = service.teamPlayerId();
    if (ownId) await (await social.connect()).delete(doc('gameServiceLink', await hashOf(ownId)));
  } catch (error) {
    report('friends.gcUnlink', error);
  }
}

/**
 * Fields not named in `change` keep their values: setting 'loading' leaves the old `found` and
 * `at` in place.
 */
function show(change: Partial<Search>): void {
  setFields(search, change);
  announceChange();
}

/**
 * The same id gives the same hash on each device. That is how a friend's refresh finds the link
 * this player's connect wrote, and how disconnect finds it again to delete it.
 */
function hashOf(playerId: string): Promise<string> {
  return digestOf(new Blob([SALT + playerId]));
}
