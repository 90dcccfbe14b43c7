// What friends add to an online match.
import {
  friendOf,
  isBlocked,
  noteRecentPlayers,
  setBattleActivity,
  setWatcherCount,
  social,
} from '../../../base/social';
import { offered } from '../../../base/ui/slots';
import { MV } from '../../../game/core/registry';
import { report } from '../../../game/core/report';

/**
 * Connects online matches to the social side by handing MV.online a set of callbacks. Most of them
 * answer from the social state or pass a call on, while emotes and cheers go through talk, which
 * loads their module on demand.
 */
export function joinMatches(): void {
  // A failed import, like an error thrown by work itself, ends in report and not in an unhandled
  // rejection.
  const talk = (work: (code: typeof import('./talk')) => void) =>
    void import('./talk').then(work).catch((error) => report('talk.load', error));
  MV.online.connect({
    isBlocked,
    setBattleActivity,
    setWatcherCount,
    isFriend: (uid) => friendOf(uid) !== undefined,
    anyFriendOnline: () => social.friends.some(({ online }) => online),
    invite: (uid) => void offered('party')?.play(uid),
    // Whatever a player carries besides uid and name is gathered into lead.
    notePlayers: (players, mode, roomId) =>
      noteRecentPlayers(
        players.map(({ uid, name, ...lead }) => ({ uid, name, lead })),
        mode,
        roomId,
      ),
    onLiveMatch: (match) => talk(({ startTalk }) => startTalk(match)),
    showCheer: (slot) => talk(({ showCheer }) => showCheer(slot)),
  });
}
