// What the lobby and its bell show of friends.
import { canWatch, playContext, social } from '../../base/social';
import type { Notice } from '../../base/ui/navigation';
import { type Offers, offered } from '../../base/ui/slots';
import { funFlags } from '../../game/core/flags';
import { MV } from '../../game/core/registry';
import { t } from '../../game/core/texts';
import { onlinePill, stripModel } from '../../game/meta/social/friends-play';
import { shownName } from '../../game/meta/social/trainer';

/** Without friends play it counts those in a match, and the button itself says how many are online. */
export function friendsPill(): Offers['friends']['pill'] {
  // Without friendsPlay only the friends that canWatch() accepts are passed on. A null from
  // onlinePill() becomes undefined, which the offer takes as no pill.
  const shown = funFlags.on('friendsPlay') ? social.friends : social.friends.filter(canWatch);
  return onlinePill(shown, playContext()) ?? undefined;
}

export function friendsCount(): Offers['friends']['count'] {
  if (funFlags.on('friendsPlay')) return undefined;
  const { length: n } = social.friends.filter(({ online }) => online);
  if (n > 0) return { text: t('friends.count.online', { n }), isLit: true };
  // Reached with nobody online, and so not lit. Before the friends have come, zero may not be the
  // real number, so another text stands there.
  return { text: t(social.friendsReady ? 'friends.count.manage' : 'lobby.modes.friends-sub') };
}

export function friendsStrip(): Offers['friendsStrip'] | undefined {
  const party = offered('party');
  // Both the invite sheet and play come from the party, so without that offer there is no strip at
  // all.
  if (!party) return undefined;
  const { chips, more } = stripModel(social.friends, playContext());
  // Each chip loses its friend object and keeps only the four fields picked from it. They follow
  // the spread, so they win over fields of the same name.
  return {
    chips: chips.map(({ friend: { uid, name, trainerPortrait, creature }, ...chip }) => ({
      ...chip,
      uid,
      name: shownName(name),
      trainerPortrait,
      creature,
    })),
    more,
    openSheet: party.openInviteSheet,
    // MV.social is looked up at the press and not while the strip is built.
    watch: (uid) => MV.social.watch(uid),
    play: (uid) => party.play(uid),
  };
}

/** However many there are, they are one row: all wait in the same list. */
export function requestNotices(): Notice[] {
  // With three requests, others holds 2, count is 3 and the text gives the number. With one,
  // others is empty and the text names the sender.
  const [first, ...others] = social.requests;
  if (!first) return [];
  const count = others.length + 1;
  return [
    {
      section: 'friendreq',
      icon: 'addFriend',
      title: others.length
        ? t('nav.notif.friendReqs', { count })
        : t('nav.notif.friendReq', { name: shownName(first.fromName) }),
      detail: t('nav.notif.friendReqMeta'),
      actionLabel: t('nav.notif.view'),
      count,
      // The focus makes the Friends screen scroll to the requests once it is drawn.
      open: () => MV.social.openFriends({ focus: 'requests' }),
    },
  ];
}
