// Tells the player what friends do: a request, a yes, a ping, coming online.

import { Lifetime } from '../../../base/platform/lifetime';
import { friendOf, type News, onNews, playContext } from '../../../base/social';
import { html } from '../../../base/ui/html';
import { trophyIconHTML } from '../../../base/ui/markup';
import { menusAreShown } from '../../../base/ui/navigation';
import { offered } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { fmtInt, t } from '../../../game/core/texts';
import { FriendAlerts } from '../../../game/meta/social/friend-alerts';
import { invitesAtOnce } from '../../../game/meta/social/friends-play';
import { shownName, type Trainer } from '../../../game/meta/social/trainer';
import { say } from '../say';
import { type Banner, showBanner } from './banner';
import { askForPush } from './push';

/**
 * Sorts social news by kind and turns it into toasts, banners or questions. Requests and
 * acceptances that arrive during a match are dropped, while friends coming online are collected in
 * alerts and told afterwards. For that, announceWhenFree starts a repeating timer, held in
 * waiting, which calls it again until the match is over.
 */
const SHOWN_MS = { one: 4000, several: 5000, accepted: 7000 };
const LOOK_AGAIN_MS = 1500;

const alerts = new FriendAlerts();
let waiting: Lifetime | undefined;

export function tellNews(): void {
  onNews(hear);
}

function hear(news: News): void {
  switch (news.kind) {
    case 'request':
      if (!isInMatch()) say(t('friends.req.incoming', { name: shownName(news.request.fromName) }));
      break;
    case 'accepted':
      if (funFlags.on('friendsPlay') && !isInMatch()) showAccepted(news.friend);
      break;
    case 'presence':
      // Fed during a match too, so that alerts knows of whoever came online meanwhile.
      alerts.observe(news.friends, Date.now());
      announceWhenFree();
      break;
    case 'ping':
      offered('party')?.showPing(news.uid, news.name ? shownName(news.name) : t('push.ping-default'));
      break;
    case 'befriended':
      void askForPush('friend');
      break;
    case 'stopped':
      stopWaiting();
  }
}

/** The results count as after the match. */
function isInMatch(): boolean {
  return !menusAreShown() && !document.getElementById('results');
}

/**
 * Outside a match it stops the timer and shows what alerts has gathered. During one it either
 * waits or, with friendOnlineAlerts off, flushes and discards the result, so that nothing piles up
 * for later.
 */
function announceWhenFree(): void {
  if (!isInMatch()) {
    stopWaiting();
    // A uid that is no longer a friend's falls out here, and showOnline ignores an empty list.
    showOnline(alerts.flush().flatMap((uid) => friendOf(uid) ?? []));
  } else if (!funFlags.on('friendOnlineAlerts')) alerts.flush();
  else if (!waiting) {
    // One timer is enough however much presence news arrives, hence the check on waiting before
    // it.
    waiting = new Lifetime('friends.alerts');
    waiting.every(LOOK_AGAIN_MS, announceWhenFree);
  }
}

function stopWaiting(): void {
  waiting?.end();
  // Cleared as well as ended, because announceWhenFree starts a new wait only when this is
  // undefined.
  waiting = undefined;
}

function showOnline(friends: readonly Trainer[]): void {
  const [friend] = friends;
  if (!friend) return;
  const [a, b] = friends.map(({ name }) => shownName(name));
  if (friends.length === 1) {
    const line = html`${trophyIconHTML(14)} ${fmtInt(friend.trophies ?? 0)} · ${t('friends.banner.is-online')}`;
    const action = invitesAtOnce(friend, playContext()) ? playWith(friend) : undefined;
    showBanner(
      { friend, title: a, line, action, open: () => MV.social.openProfile(friend.uid) },
      SHOWN_MS.one,
    );
    return;
  }
  // Two friends are named and the rest counted: five give n = 3, while two give 0, which is falsy
  // and picks the text without a number.
  const n = friends.length - 2;
  const title = n ? t('friends.banner.more', { a, b, n }) : t('friends.banner.two', { a, b });
  // Without an invite sheet the friends list opens. The chosen function is called apart from its
  // object, so it cannot rely on this.
  const open = () => (offered('party')?.openInviteSheet ?? MV.social.openFriends)?.();
  showBanner({ friend, title, line: t('friends.banner.are-online'), open }, SHOWN_MS.several);
}

function showAccepted(friend: Trainer): void {
  const line = t('friends.toast.accepted', { name: shownName(friend.name) });
  const open = () => MV.social.openProfile(friend.uid);
  showBanner(
    { friend, title: t('friends.add.accepted'), line, action: playWith(friend), open },
    SHOWN_MS.accepted,
  );
}

/**
 * An undefined result leaves the banner without its second button.
 */
function playWith({ uid }: Trainer): Banner['action'] {
  const party = offered('party');
  if (!party || !funFlags.on('friendsPlay')) return undefined;
  return { label: t('friends.btn.play'), press: () => void party.play(uid, { stay: true }) };
}
