// The Friends screen when `friendsOne`, `friendsPlay` or `friendsHub` is switched off: the same sections under tabs, or
// one sorted list with a sheet for finding and one for requests.
import { playContext, recentList, social } from '../../../base/social';
import { type Content, html, type Markup, repeat } from '../../../base/ui/html';
import { render } from '../../../base/ui/navigation';
import { openSheet } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import { byName, hubFriendsModel } from '../../../game/meta/social/friends-play';
import type { Trainer } from '../../../game/meta/social/trainer';
import { isLive, statusRank } from '../../../game/meta/social/watch';
import { reachChoiceHTML } from './add-sheet';
import { codeFormHTML, nameFormHTML } from './code-form';
import { gameServiceHTML } from './game-service';
import type { Layout } from './layout';
import {
  friendListsHTML,
  offlineRowHTML,
  onlineRowHTML,
  playedRowHTML,
  receivedRows,
  requestsHTML,
  sectionHTML,
  sentRows,
} from './lists';
import { hub } from './state';

/**
 * Chooses among three arrangements by feature flags and builds each from the shared sections: one
 * sorted list with sheets, two tabs, or three tabs. The open tab and the sort order are variables
 * of this module, so they survive a render. A press changes the variable and then calls render,
 * which draws the lists from the new value. What an empty list shows is handed in by the caller,
 * and only its hint is chosen here.
 */
type Tab = 'friends' | 'requests' | 'add';

const byTrophies = (one: Trainer, other: Trainer) => (other.trophies ?? 0) - (one.trophies ?? 0);
/**
 * The friend who is live gives the smaller result and sorts first. Two who are both live, or both
 * not, tie at 0.
 */
const liveFirst = (one: Trainer, other: Trainer) => Number(isLive(other)) - Number(isLive(one));

/**
 * Each order settles ties with its second comparison. Under 'a-to-z' a live friend still stands
 * above all who are not, and names decide only within each group.
 */
const ORDERS = {
  trophies: (one, other) => liveFirst(one, other) || byTrophies(one, other),
  'online-status': (one, other) => statusRank(one) - statusRank(other) || byTrophies(one, other),
  'a-to-z': (one, other) => liveFirst(one, other) || byName(one, other),
} satisfies Record<string, (one: Trainer, other: Trainer) => number>;

let tab: Tab = 'friends';
/**
 * The starting order is read from the flag once, when the module loads. After that only the
 * player's choice changes it.
 */
let order: keyof typeof ORDERS = funFlags.on('friendsHub') ? 'online-status' : 'trophies';

export function otherLayout(noFriendsHTML: (hint: string) => Content): Layout {
  // This flag is checked first, so with friendsHub off the value of friendsPlay makes no
  // difference.
  if (!funFlags.on('friendsHub'))
    return plainList(() => [sortedHTML(), noFriendsHTML(t('friends.hub.empty-body'))]);
  const empty = () => noFriendsHTML(t('friends.empty.hint'));
  // In two tabs the requests stand above the friends, who are split into online and offline. In
  // three tabs they move to their own, and the friends become one sorted list.
  if (funFlags.on('friendsPlay'))
    return tabbed(['friends', 'add'], () => [requestsHTML(), friendListsHTML(), empty()]);
  return tabbed(['friends', 'requests', 'add'], () => [sortedHTML(), empty()]);
}

function tabbed(tabs: readonly Tab[], friends: () => Content): Layout {
  // The same name decides where the badge goes and which tab opens for requests. With two tabs
  // that is 'friends', with three it is 'requests'.
  const requestsTab = tabs.includes('requests') ? 'requests' : 'friends';
  const show = (name: Tab) => {
    tab = name;
    render();
  };
  const tabButton = (name: Tab) =>
    html`<button type="button" role="tab" aria-selected=${name === tab} @click=${() => show(name)}>${t(`friends.hub.${name}`)}
      ${name === requestsTab && social.requests.length > 0 && html`<span class="badge">${social.requests.length}</span>`}
    </button>`;
  return {
    enter(arg) {
      // Asking for requests unfolds them, but coming for another reason does not fold them again.
      hub.areRequestsOpen ||= arg?.focus === 'requests';
      // A focus other than requests opens the add tab. Without one, the screen starts on waiting
      // requests if there are some, which overrides the tab left open last time.
      if (arg?.focus) tab = arg.focus === 'requests' ? requestsTab : 'add';
      else tab = social.requests.length ? requestsTab : 'friends';
    },
    bar: () => html`<div class="tabs" role="tablist">${tabs.map(tabButton)}</div>`,
    // The table holds functions and only the current tab's is called, so the others cost nothing
    // to draw.
    lists: () => ({ friends, requests: requestsTabHTML, add: addTabHTML })[tab](),
    add: () => show('add'),
  };
}

function plainList(lists: () => Content): Layout {
  // The sheet gets the function, not its result, so its rows can follow requests that are answered
  // while it is open.
  const openRequests = () =>
    openSheet({ title: t('friends.requests.friend-requests'), content: requestsTabHTML });
  const add = () =>
    openSheet({ title: t('friends.find.find-new-friends'), content: () => [nameFormHTML(), codeFormHTML()] });
  // Counts received requests only. Requests the player sent do not appear in this number.
  const pending = () =>
    social.requests.length ? t('friends.req.pending', { n: social.requests.length }) : t('friends.req.none');
  return {
    // Without a focus no sheet opens. A focus on requests opens theirs, and any other opens the
    // one for finding friends.
    enter: (arg) => arg?.focus && (arg.focus === 'requests' ? openRequests() : add()),
    bar: () =>
      html`<button type="button" class="btn small" @click=${openRequests}>${t('friends.hub.requests')} · ${pending()}</button>`,
    lists,
    add,
  };
}

function sortedHTML(): Content {
  // Null leaves room for the empty state, which stands next to this in the list, and also drops
  // the order buttons when there is nothing to sort.
  if (!social.friends.length) return null;
  const { online } = hubFriendsModel(social.friends, playContext());
  const row = (friend: Trainer) => {
    // The lookup compares objects, so the model must return the very friends it was given. A copy
    // would not be found and its friend would be drawn as offline.
    const entry = online.find((other) => other.friend === friend);
    return entry ? onlineRowHTML(friend, entry.action, entry.seated) : offlineRowHTML(friend);
  };
  const orderButton = (name: keyof typeof ORDERS) => {
    const choose = () => {
      order = name;
      render();
    };
    return html`<button type="button" aria-pressed=${name === order} @click=${choose}>${t(`friends.hub.${name}`)}</button>`;
  };
  // Sorting happens on a copy, so the shared list keeps its order. Keys by uid let rows move with
  // their friends when another order is chosen.
  return html`<div class="tabs" role="group" aria-label=${t('friends.hub.sort-by')}>${(['trophies', 'online-status', 'a-to-z'] as const).map(orderButton)}</div>
    <div class="list">${repeat(social.friends.toSorted(ORDERS[order]), ({ uid }) => uid, row)}</div>`;
}

/**
 * Serves both as a tab and as the content of the requests sheet. Both sections stay when empty and
 * say so, and their pills vanish at 0.
 */
function requestsTabHTML(): Content {
  const [received, sent] = [receivedRows(), sentRows()];
  return [
    sectionHTML(
      'requests',
      t('friends.req.received'),
      rowsOr(received, t('friends.req.empty')),
      received.length,
    ),
    sectionHTML('sent', t('friends.req.sent-title'), rowsOr(sent, t('friends.req.sent-none')), sent.length),
  ];
}

function addTabHTML(): Content {
  // The recent players are not filtered, so people who are friends by now are listed too.
  return [
    sectionHTML('code', t('friends.add.enter-friend-code'), codeFormHTML()),
    sectionHTML(
      'played',
      t('friends.played.title'),
      rowsOr(recentList().map(playedRowHTML), t('friends.played.none')),
    ),
    gameServiceHTML(),
    sectionHTML('reach', t('friends.reach.title'), reachChoiceHTML()),
  ];
}

/**
 * An empty array would leave a bare heading, so a line of text takes its place.
 */
function rowsOr(rows: readonly Markup[], none: string): Content {
  return rows.length ? rows : html`<p class="sub">${none}</p>`;
}
