// What leader and guests alike do with each version of the room.
import { serverNow } from '../../../../base/backend';
import { render } from '../../../../base/ui/navigation';
import { attempt } from '../../../../game/core/report';
import { guestsOf, type PartyRoom } from '../../../../game/meta/party/members';
import { settled } from '../../../../game/meta/party/snapshot';
import { followChat } from '../stage/chat';
import { followSuggestions } from '../stage/suggestions';
import { followCountdown } from '../start/countdown';
import { forgetOthers, type Lobby, party, type RoomFollower } from '../state';
import { keepSeatCreatureCurrent, unreadyInMenus } from './deeds';

/** `first` are the followers of the player's role. The answer takes a new version, or looks at the last again. */
export function attend(lobby: Lobby, first: readonly RoomFollower[]): (room?: PartyRoom) => void {
  const followers = [
    ...first,
    followCountdown(lobby),
    followChat(lobby),
    followSuggestions(lobby),
    followReturn,
  ];
  keepSeatCreatureCurrent(lobby);
  unreadyInMenus(lobby);
  return (room = lobby.room) => {
    lobby.room = room;
    for (const { uid } of guestsOf(room)) lobby.pending.delete(uid);
    for (const follow of followers) if (!lobby.life.ended) attempt('lobby.room', () => follow(room));
    render();
  };
}

function followReturn(room: PartyRoom): void {
  if (party.snapshot && settled(party.snapshot, room, serverNow())) forgetOthers();
}
