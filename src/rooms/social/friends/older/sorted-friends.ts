// All friends in one list, in an order of the player's choice.
import { playContext, social } from '../../../../base/social';
import { type Content, html, type Markup, repeat } from '../../../../base/ui/html';
import { render } from '../../../../base/ui/navigation';
import { funFlags } from '../../../../game/core/flags';
import { t } from '../../../../game/core/texts';
import { byName, hubFriendsModel } from '../../../../game/meta/social/friends-play';
import type { Trainer } from '../../../../game/meta/social/trainer';
import { isLive, statusRank } from '../../../../game/meta/social/watch';
import { offlineRowHTML, onlineRowHTML } from '../lists';

/**
 * Sorts all friends, online or not, into one list and draws the menu that chooses the order. The
 * choice is held in a variable of this module, so it outlasts a visit to the screen but not a
 * reload. Changing it calls render, which sorts again. A missing trophy count ranks as 0.
 */
const byTrophies = (one: Trainer, other: Trainer) => (other.trophies ?? 0) - (one.trophies ?? 0);
/**
 * Live is 1 and not live is 0, so a live friend against one who is not gives 0 - 1 = -1 and comes
 * first.
 */
const liveFirst = (one: Trainer, other: Trainer) => Number(isLive(other)) - Number(isLive(one));

/**
 * The second comparison counts only when the first gives 0. Two live friends with 300 and 500
 * trophies tie on live, then 500 - 300 = 200 puts the one with 500 first.
 */
const ORDERS = {
  trophies: (one, other) => liveFirst(one, other) || byTrophies(one, other),
  'online-status': (one, other) => statusRank(one) - statusRank(other) || byTrophies(one, other),
  'a-to-z': (one, other) => liveFirst(one, other) || byName(one, other),
} satisfies Record<string, (one: Trainer, other: Trainer) => number>;

type Order = keyof typeof ORDERS;

/**
 * The menu's options are drawn in this order and choose reads the pick back by its index, so both
 * must use this one list.
 */
const ORDER_NAMES: readonly Order[] = ['trophies', 'online-status', 'a-to-z'];

let order: Order = funFlags.on('friendsHub') ? 'online-status' : 'trophies';

export function sortedFriendsHTML({ hasOrder = true } = {}): Content {
  if (!social.friends.length) return null;
  const { online } = hubFriendsModel(social.friends, playContext());
  const row = (friend: Trainer) => {
    // Friends are matched by identity, not by uid, so this relies on the model handing back the
    // same objects it was given. Whoever is not found there is drawn as offline.
    const entry = online.find((other) => other.friend === friend);
    return entry ? onlineRowHTML(friend, entry.action, entry.seated) : offlineRowHTML(friend);
  };
  // toSorted makes a new array, which leaves the shared friends list in its own order.
  return html`${hasOrder && orderHTML()}
    <div class="list">${repeat(social.friends.toSorted(ORDERS[order]), ({ uid }) => uid, row)}</div>`;
}

export function orderHTML(): Markup {
  const choose = (event: Event & { currentTarget: HTMLSelectElement }) => {
    // Picking the second option gives index 1, which is 'online-status'.
    order = ORDER_NAMES[event.currentTarget.selectedIndex];
    render();
  };
  const option = (name: Order) =>
    html`<option ?selected=${name === order}>${t(`friends.hub.${name}`)}</option>`;
  return html`<label class="friends-order"><span>${t('friends.hub.sort')}</span>
    <select class="text-field" aria-label=${t('friends.hub.sort-by')} @change=${choose}>${ORDER_NAMES.map(option)}</select>
  </label>`;
}
