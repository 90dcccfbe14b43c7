// A party that goes into a quick match together: the leader finds a room, and writes its id for the others to follow.
import { serverNow } from '../../../../base/backend';
import { funFlags } from '../../../../game/core/flags';
import { t } from '../../../../game/core/texts';
import { guestsOf } from '../../../../game/meta/party/members';
import { snapshotParty } from '../../../../game/meta/party/snapshot';
import { orFriend } from '../../../../game/meta/party/start';
import { refuseIfNo3d } from '../../online/availability';
import { quickMatch } from '../../online/quick';
import type { QuickGroup } from '../../online/quick/group';
import { toast } from '../../util';
import { isFreeToCome } from '../free';
import { leaveLobby, leaveParty, showLobby, writeQuietly } from '../lobby/membership';
import { goIntoMatch, type Lobby, type RoomFollower } from '../state';

/**
 * Takes a whole party into a quick match. With the flag on, the leader searches with the guests
 * listed as followers, and each guest follows the room id found in qmFollow. With it off, the
 * leader only raises a trigger in the room and each player searches alone. Both ways end in
 * search, which leaves the lobby before the quick match begins.
 */
const FOLLOW_FRESH_MS = 60_000;
/** Time for the guest to read that the party moves on. */
const ROOM_STAYS_MS = 5000;

export function groupQuickMatch(lobby: Lobby): void {
  if (lobby.life.ended || refuseIfNo3d('quick')) return;
  // One guest who is away holds back the whole party.
  const away = guestsOf(lobby.room).find((guest) => guest.away);
  if (away) {
    toast(t('party.lstart.waiting-back', { name: orFriend(away.name) }));
    return;
  }
  if (funFlags.on('groupQuickMatch')) {
    const followers = guestsOf(lobby.room).map(({ uid }) => uid);
    search(lobby, { role: 'leader', followers, partyRoomId: lobby.roomId });
    return;
  }
  writeQuietly(lobby, { quickMatchTrigger: true }, 'lobby.quickMatch');
  // A plain timer, because search leaves the lobby and the lobby's own lifetime would cancel it.
  // The room is removed only after guests had time to see the trigger.
  setTimeout(lobby.giveUp, ROOM_STAYS_MS);
  search(lobby);
}

export function followGroup(lobby: Lobby): RoomFollower {
  return ({ qmFollow, quickMatchTrigger, hostUid }) => {
    // The difference counts in both directions, so a time slightly ahead of this clock is still
    // fresh, while one 70 seconds old is not.
    const isFresh = qmFollow && Math.abs(serverNow() - qmFollow.n) < FOLLOW_FRESH_MS;
    const isGrouped = isFresh && funFlags.on('groupQuickMatch');
    // The trigger alone is enough when there is no qmFollow, but an outdated qmFollow blocks it.
    if (!isGrouped && !(quickMatchTrigger && (isFresh || !qmFollow))) return;
    if (!isFreeToCome()) leaveParty(t('rematch.startedwithout'));
    else
      search(
        lobby,
        isGrouped ? { role: 'follower', roomId: qmFollow.roomId, leaderUid: hostUid } : undefined,
      );
  };
}

function search(lobby: Lobby, group?: QuickGroup): void {
  void leaveLobby({ keepRoom: true });
  showLobby();
  const snapshot = group && snapshotParty(lobby.room, lobby.uid, serverNow());
  // Without a group there is no snapshot, and null leaves the player without a party.
  goIntoMatch(snapshot && !refuseIfNo3d('quick') ? snapshot : null);
  quickMatch({ group });
}
