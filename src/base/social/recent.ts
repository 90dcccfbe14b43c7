// Who the player has met online, and the proof of it that lets a friend request through.
import { funFlags } from '../../game/core/flags';
import { keys } from '../../game/core/keys';
import { report } from '../../game/core/report';
import {
  addRecent,
  type MetPlayer,
  type RecentPlayer,
  recentFrom,
  validRoomId,
} from '../../game/meta/social/recent-players';
import { doc, errorCodeOf, serverNow, serverTime } from '../backend';
import { localStore } from '../platform/storage';
import { announceChange, social } from './state';

/**
 * Keeps a local list of players met online and writes proof of the meeting to the server.
 * noteRecentPlayers stores the list first and announces it, then sends the proof without waiting
 * for it. The match start that presence sets in social decides who counts as met in the last
 * match.
 */
const LONGEST_MODE = 16;
/** Players are noted in the room, a while before its match begins. */
const MET_BEFORE_MATCH_MS = 120_000;

const provenRooms = new Set<string>();

export function recentList(): RecentPlayer[] {
  return recentFrom(localStore.getJson(keys.recentPlayers));
}

export function playersOfLastMatch(): RecentPlayer[] {
  const { matchStartedAt } = social;
  return matchStartedAt
    ? recentList().filter(({ when }) => when >= matchStartedAt - MET_BEFORE_MATCH_MS)
    : [];
}

/** The player themselves may be among them. */
export function noteRecentPlayers(players: readonly MetPlayer[], mode: string, roomId?: string): void {
  // The player's own fields are spread last, so a mode or room they carry wins over the one given.
  const met = players.map((player) => ({
    mode,
    roomId: funFlags.on('friendsPlay') ? roomId : undefined,
    ...player,
  }));
  const list = addRecent(recentList(), met, social.account?.uid, serverNow());
  if (!localStore.setJson(keys.recentPlayers, list)) report('friends.recent.write', 'not stored');
  announceChange();
  if (roomId)
    void writeMatchMates(
      roomId,
      players.map(({ uid }) => uid),
      mode,
    );
}

/** Once for each room and company. */
async function writeMatchMates(roomId: string, mates: readonly string[], mode: string): Promise<void> {
  const { account } = social;
  if (!account || !funFlags.on('friendsPlay') || !validRoomId(roomId)) return;
  // The own uid is added, doubles fall away and sorting makes the order irrelevant: in room r,
  // players b and a both give r/a/b.
  const uids = [...new Set([account.uid, ...mates.filter(Boolean)])].sort();
  const proof = [roomId, ...uids].join('/');
  // Fewer than two uids means that nobody else was met.
  if (uids.length < 2 || provenRooms.has(proof)) return;
  // Noted before the write begins, so a second call made meanwhile stops at the check above.
  provenRooms.add(proof);
  try {
    const fields = { uids, mode: mode.slice(0, LONGEST_MODE), at: serverTime() };
    await (await social.connect()).set(doc('matchMates', roomId), fields);
  } catch (error) {
    if (errorCodeOf(error) !== 'unavailable') report('friends.request.send', error);
  }
}
