// What the lobby and its bell show of friends.
import { playContext, social } from '../../base/social';
import type { Notice } from '../../base/ui/navigation';
import { type Offers, offered } from '../../base/ui/slots';
import { MV } from '../../game/core/registry';
import { t } from '../../game/core/texts';
import { onlinePill, stripModel } from '../../game/meta/social/friends-play';
import { shownName } from '../../game/meta/social/trainer';

export function friendsPill(): Offers['friends']['pill'] {
  return onlinePill(social.friends, playContext()) ?? undefined;
}

export function friendsStrip(): Offers['friendsStrip'] | undefined {
  const party = offered('party');
  if (!party) return undefined;
  const { chips, more } = stripModel(social.friends, playContext());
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
    watch: (uid) => MV.social.watch(uid),
    play: (uid) => party.play(uid),
  };
}

export function requestNotices(): Notice[] {
  return social.requests.map(({ fromName }) => ({
    section: 'friendreq',
    icon: 'addFriend',
    title: shownName(fromName),
    detail: t('friends.req.wants'),
    actionLabel: t('friends.hub.requests'),
    count: 1,
    open: () => MV.social.openFriends({ focus: 'requests' }),
  }));
}
