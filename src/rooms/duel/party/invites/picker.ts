// The plain list of friends to invite, with `inviteStates` switched off: no more is known of an invite than that it went.
import { social } from '../../../../base/social';
import { html, type Markup, repeat } from '../../../../base/ui/html';
import { lastSeenText } from '../../../../base/ui/markup/friend';
import { isCutOff } from '../../../../base/ui/offline';
import { openSheet } from '../../../../base/ui/overlays';
import { MV } from '../../../../game/core/registry';
import { t } from '../../../../game/core/texts';
import type { Trainer } from '../../../../game/meta/social/trainer';
import { toast } from '../../util';
import { withoutHiddenPick } from '../stage/profiles';
import { party } from '../state';
import { buttonHTML, rowHTML } from './rows';
import { isInviting, playWithFriend } from './send';

/**
 * With no friends to list there is no sheet to open. If the connection is cut off, the list may be
 * empty just for that, so a toast says so; otherwise the friends' panel opens, where some can be
 * found.
 */
export function openInvitePicker(): void {
  const content = () => html`<div class="list invite-list">
    ${repeat(social.friends.map(withoutHiddenPick), ({ uid }) => uid, friendHTML)}
  </div>`;
  if (social.friends.length > 0) openSheet({ id: 'inviteSheet', title: t('invite.picker.title'), content });
  else if (isCutOff()) toast(t('invite.nofriends'));
  else MV.social.openFriends();
}

function friendHTML(friend: Trainer): Markup {
  const { uid, online } = friend;
  // Sent covers two stretches: while the invite is still on its way, and once the lobby counts the
  // friend as pending.
  const isSent = isInviting(uid) || party.lobby?.pending.has(uid);
  // Without a handler the button has nothing to do, which is so for a friend who is offline or
  // already invited. A friend who is offline still reads "invite", with the last time seen beside
  // the name.
  const invite = online && !isSent ? () => playWithFriend(uid, { stay: true }) : undefined;
  const status = online ? t('invite.row.online') : lastSeenText(friend);
  return rowHTML(
    friend,
    status,
    buttonHTML(t(isSent ? 'invite.row.sent' : 'invite.row.invite'), 'yes', invite),
  );
}
