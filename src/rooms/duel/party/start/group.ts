// A party that goes into a quick match together: the leader finds a room, and writes its id for the others to follow.
import { serverNow } from '../../../../base/backend';
import { funFlags } from '../../../../game/core/flags';
import { guestsOf } from '../../../../game/meta/party/members';
import { snapshotParty } from '../../../../game/meta/party/snapshot';
import { refuseIfNo3d } from '../../online/availability';
import { quickMatch } from '../../online/quick';
import type { QuickGroup } from '../../online/quick/group';
import { leaveLobby, showLobby, writeQuietly } from '../lobby/membership';
import { type Lobby, party, type RoomFollower } from '../state';

const FOLLOW_FRESH_MS = 60_000;
/** Time for the guest to read that the party moves on. */
const ROOM_STAYS_MS = 5000;

export function groupQuickMatch(lobby: Lobby): void {
  if (lobby.life.ended || refuseIfNo3d('quick')) return;
  if (funFlags.on('groupQuickMatch')) {
    const followers = guestsOf(lobby.room).map(({ uid }) => uid);
    search(lobby, { role: 'leader', followers, partyRoomId: lobby.roomId });
    return;
  }
  writeQuietly(lobby, { quickMatchTrigger: true }, 'lobby.quickMatch');
  setTimeout(lobby.giveUp, ROOM_STAYS_MS);
  search(lobby);
}

export function followGroup(lobby: Lobby): RoomFollower {
  return ({ qmFollow, quickMatchTrigger, hostUid }) => {
    const isFresh = qmFollow && Math.abs(serverNow() - qmFollow.n) < FOLLOW_FRESH_MS;
    if (isFresh && funFlags.on('groupQuickMatch'))
      search(lobby, { role: 'follower', roomId: qmFollow.roomId, leaderUid: hostUid });
    else if (quickMatchTrigger && (isFresh || !qmFollow)) search(lobby);
  };
}

function search(lobby: Lobby, group?: QuickGroup): void {
  void leaveLobby({ keepRoom: true });
  showLobby();
  const snapshot = group && snapshotParty(lobby.room, lobby.uid, serverNow());
  party.snapshot = snapshot && !refuseIfNo3d('quick') ? snapshot : null;
  quickMatch({ group });
}
