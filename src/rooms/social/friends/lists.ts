// The sections of the Friends screen: requests, who is online and who is not, and the people the player played with.
import { serverNow } from '../../../base/backend';
import {
  canWatch,
  friendOf,
  isBlocked,
  playContext,
  recentList,
  sentList,
  social,
} from '../../../base/social';
import { type Content, html, type Markup, repeat } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { dotted, ticking } from '../../../base/ui/markup';
import { lastSeenText, timeSince } from '../../../base/ui/markup/friend';
import { render } from '../../../base/ui/navigation';
import { offered } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { t, td } from '../../../game/core/texts';
import { MINUTE_MS } from '../../../game/core/time-units';
import { type HubAction, hubFriendsModel } from '../../../game/meta/social/friends-play';
import { playedPicks, type RecentPlayer } from '../../../game/meta/social/recent-players';
import type { Trainer } from '../../../game/meta/social/trainer';
import { elapsedText, rowLabel } from '../../../game/meta/social/watch';
import { unblock } from '../profile/safety';
import { accept, cancel, decline, whileBusy } from './actions';
import { addButtonHTML, rowButton, rowHTML, strangerOf } from './rows';
import { hub, knownProfile } from './state';

/**
 * Turns the social state into rows and groups the rows into titled sections for the Friends
 * screen. Each builder reads the state when it is called, so a change shows only after the next
 * render. Row builders such as onlineRowHTML and playedRowHTML are exported because the older
 * layouts arrange the same rows in other ways. Fold and "show all" choices live in the shared hub,
 * outside the markup, and so outlast a render. A section's count of 0, which is also the default,
 * leaves the pill out.
 */
export function sectionHTML(name: string, title: Content, content: Content, count = 0): Markup {
  return html`<section class="list friends-section" data-section=${name}>
    <h2>${title}${count > 0 && html`<span class="pill">${count}</span>`}</h2>${content}
  </section>`;
}

/** Nothing while no request waits on either side. */
export function requestsHTML(): Content {
  // Both lists are built even while the section is folded, because their lengths decide whether it
  // shows at all and what its heading says.
  const [received, sent] = [receivedRows(), sentRows()];
  if (!received.length && !sent.length) return null;
  const toggle = () => {
    hub.areRequestsOpen = !hub.areRequestsOpen;
    render();
  };
  // With 2 received and 3 sent the heading speaks of requests and carries a badge of 2. With none
  // received and 3 sent it switches to the wording for sent requests and has no badge.
  return html`<section class="list friends-section" data-section="requests">
    <h2><button type="button" class="friends-fold" aria-expanded=${hub.areRequestsOpen} @click=${toggle}>
      ${t(received.length ? 'friends.row.requests' : 'friends.row.requests-sent')}
      ${received.length > 0 && html`<span class="badge inline">${received.length}</span>`}${icon('back', 16)}
    </button></h2>
    ${hub.areRequestsOpen && [received, sent]}
  </section>`;
}

/**
 * A request carries only an id and a name, so strangerOf has to make the trainer that rowHTML
 * draws. The tag is shown to tell apart people the player may not know.
 */
export function receivedRows(): Markup[] {
  return social.requests.map(({ fromUid: uid, fromName: name }) => {
    const buttons = [
      rowButton(uid, 'accept', t('friends.btn.accept'), () => accept(uid, name), 'yes'),
      rowButton(uid, 'decline', icon('close', 16, t('friends.btn.decline')), () => decline(uid), 'plain'),
    ];
    return rowHTML(strangerOf({ uid, name }), { showsTag: true, status: t('friends.req.wants'), buttons });
  });
}

export function sentRows(): Markup[] {
  return sentList().map((sent) =>
    rowHTML(strangerOf(sent), {
      showsTag: true,
      status: t('friends.req.sent-at', { when: sentWhen(sent.when) }),
      buttons: rowButton(sent.uid, 'cancel', t('friends.btn.cancel'), () => cancel(sent.uid), 'plain'),
    }),
  );
}

/**
 * A request sent 20 seconds ago reads as "now", while one sent 90 seconds ago goes to timeSince. A
 * time slightly ahead of the server clock gives a negative difference and so reads as "now" too.
 */
function sentWhen(at: number): string {
  return serverNow() - at < MINUTE_MS ? t('account.ago.now') : timeSince(at);
}

export function friendListsHTML(): Content {
  const { online, offline } = hubFriendsModel(social.friends, playContext());
  // Rows are keyed by uid, so that a row stays with its friend when others come online or leave
  // and the positions shift.
  const onlineRows = repeat(
    online,
    ({ friend }) => friend.uid,
    ({ friend, action, seated }) => onlineRowHTML(friend, action, seated),
  );
  const offlineRows = repeat(offline, ({ uid }) => uid, offlineRowHTML);
  return [
    online.length > 0 && sectionHTML('online', t('friends.online.title'), html`${onlineRows}`, online.length),
    offline.length > 0 &&
      sectionHTML('offline', t('friends.offline.title'), html`${offlineRows}`, offline.length),
  ];
}

/**
 * The action from hubFriendsModel picks the button. The table holds functions, so only the chosen
 * button is built, and a new action needs an entry here.
 */
export function onlineRowHTML(friend: Trainer, action: HubAction, isSeated: boolean): Markup {
  const { uid } = friend;
  // The party slot is looked up at the press, not when the row is drawn. If nothing is offered
  // there, the press ends without doing anything.
  const play = () => whileBusy(uid, async () => offered('party')?.play(uid));
  const buttons = {
    play: () => rowButton(uid, action, t('friends.btn.play'), play, 'yes'),
    full: () => rowButton(uid, action, t('friends.btn.party-full')),
    watch: () =>
      rowButton(uid, action, [icon('eye', 18), t('friends.btn.watch')], () => MV.social.watch(uid)),
    none: () => null,
  };
  // A seat in the party outranks every other status, even a match that could be watched.
  const status = isSeated ? t('friends.status.party') : presenceText(friend);
  return rowHTML(withoutHiddenPick(friend), { status, buttons: buttons[action]() });
}

export function offlineRowHTML(friend: Trainer): Markup {
  const { uid } = friend;
  // With push notifications off, party stays undefined and the row has no button at all. With them
  // on, a friend who has nudges left gets a working bell, and one with 0 left gets the "nudged"
  // button, which has no press handler.
  const party = funFlags.on('pushNotifs') ? offered('party') : undefined;
  const nudge = party?.nudgesLeft(uid)
    ? rowButton(
        uid,
        'nudge',
        [icon('bell', 16), t('friends.btn.nudge')],
        () => whileBusy(uid, () => party.nudge(uid)),
        'plain',
      )
    : party && rowButton(uid, 'nudged', t('friends.btn.nudged'));
  return rowHTML(friend, { status: lastSeenText(friend), buttons: nudge, isDimmed: true });
}

/**
 * The checks run from least to most: offline first, then online or in a match that can't be
 * watched, and last a live match with its mode and running time.
 */
export function presenceText(friend: Trainer): Content {
  if (!friend.online) return t('friends.status.offline');
  if (!canWatch(friend)) return t(friend.inBattle ? 'friends.status.match' : 'friends.status.online');
  // The time is passed as a function, so it can be worked out again from the server clock as the
  // match goes on.
  const elapsed = ticking(() => elapsedText(friend.matchStartedAt, serverNow()));
  return html`${t('invite.row.live', { mode: rowLabel(friend.matchMode) })} ${elapsed}`;
}

/**
 * Hides the creature on a copy. Setting it to null on the friend itself would change the shared
 * state that other lists read.
 */
export function withoutHiddenPick(friend: Trainer): Trainer {
  return offered('party')?.hidesPickOf?.(friend.uid) ? { ...friend, creature: null } : friend;
}

/** Nothing when everyone the player met is a friend already. */
export function playedHTML(): Content {
  // Friends, blocked people and the player's own account are left out before playedPicks chooses
  // rows, so they take no place among the few shown at first.
  const isLeftOut = (uid: string) => Boolean(friendOf(uid)) || isBlocked(uid) || uid === social.account?.uid;
  const { rows, more } = playedPicks(recentList(), isLeftOut, hub.showsAllPlayed);
  // The choice is kept in hub, so later renders go on showing the whole list.
  const showAll = () => {
    hub.showsAllPlayed = true;
    render();
  };
  const rest =
    more > 0 &&
    html`<button type="button" class="btn plain small" @click=${showAll}>${t('friends.played.more', { n: more })}</button>`;
  // Without rows this is false, which draws nothing, so no empty heading is left behind.
  return rows.length > 0 && sectionHTML('played', t('friends.played.title'), [rows.map(playedRowHTML), rest]);
}

export function playedRowHTML(met: RecentPlayer): Markup {
  const status = dotted([td(`friends.mode.${met.mode}`, ''), timeSince(met.when)]);
  return rowHTML(strangerOf(met), { status, buttons: addButtonHTML(met.uid, knownProfile(met.uid)) });
}

/** Whoever is blocked stands in no other list, where the player could take it back. */
export function blockedHTML(): Content {
  // Blocked people are held as pairs of uid and name, with no profile, so each row is drawn from
  // those two alone.
  const rows = [...social.blocked].map(([uid, name]) => {
    const trainer = strangerOf({ uid, name });
    const release = () => whileBusy(uid, () => unblock(trainer));
    const button = rowButton(uid, 'unblock', t('friends.profile.unblock'), release, 'plain');
    return rowHTML(trainer, { buttons: button, isDimmed: true });
  });
  return rows.length > 0 && sectionHTML('blocked', t('friends.btn.blocked'), rows, rows.length);
}
