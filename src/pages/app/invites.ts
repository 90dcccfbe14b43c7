// Joins the invite watcher and its bell to the menus.

import { deployment } from '../../base/platform/deployment';
import { S } from '../../base/save';
import {
  type NotifCenterItem,
  notifBellHTML,
  notifCenterSources,
  renderNav,
  renderTop,
} from '../../base/ui/frame';
import { action, go, menusAreShown, nav, showMenus, showOnlineFrame } from '../../base/ui/navigation';
import { toast } from '../../base/ui/overlays';
import { byId, isLaidOut } from '../../base/ui/page';
import { MV } from '../../game/core/registry';
import { attempt, report } from '../../game/core/report';
import { t } from '../../game/core/texts';

/** Nobody can invite a player who has no name yet; naming calls `mvStartInviteWatch`. */
export function watchInvites(): void {
  // A name of mere spaces counts as none, and so does a placeholder name. The local source is
  // registered in either case, whether or not the watch starts.
  const name = S.name.trim();
  if (name && !deployment.placeholderNames.includes(name)) mvStartInviteWatch();
  MV.inviteWatch?.registerLocalSource(notifCenterSources);
}

export function mvStartInviteWatch(): void {
  attempt('invite.watch', () =>
    MV.inviteWatch?.start({
      onJoin: joinRoom,
      // A function, so that each call looks at what is on the page at that moment.
      suppressed: () => isLaidOut(byId('battle')) || isLaidOut(byId('game')),
      onCount: redrawBells,
      onLocalAction: followNotice,
    }),
  );
}

/**
 * A refused join ends here with a report and a toast; the promise itself does not reject.
 */
async function joinRoom({ roomId }: { roomId: string }): Promise<void> {
  try {
    showOnlineFrame();
    await MV.DuelApp?.joinLobby?.(roomId);
  } catch (error) {
    report('invite.join', error);
    toast(t('boot.invite.joinFailed'));
  }
}

function redrawBells(): void {
  // Each place that shows a bell is redrawn on its own terms, and the lobby's bell only if it
  // exists. Without a watcher its count is 0.
  if (menusAreShown()) attempt('nav.top', renderTop);
  if (nav.view !== 'home') attempt('nav.tiles', renderNav);
  const lobbyBell = byId('lobNotifBell');
  if (lobbyBell) lobbyBell.innerHTML = notifBellHTML(MV.inviteWatch?.pending ?? 0);
}

function followNotice(item: NotifCenterItem): void {
  // The fields tell the kinds of notice apart, and the first match wins: friend requests, then an
  // action, and otherwise a place to go.
  if ('friendReqs' in item) {
    attempt('notif.friendReqs', () => {
      showOnlineFrame();
      MV.DuelApp?.openFriendRequests?.();
    });
  } else if ('act' in item) {
    attempt('notif.action', () => action(item.act));
  } else {
    attempt('notif.go', () => {
      // The menus must be up before go moves within them.
      if (!menusAreShown()) showMenus();
      go(item.go);
    });
  }
}
