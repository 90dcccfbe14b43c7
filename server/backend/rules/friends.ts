// What trainers may write to each other. In each path the first id is the receiver.
import type { FRIEND_DOCUMENTS } from '../../../src/game/wire/backend/documents/friends';
import { doc } from '../../../src/game/wire/backend/paths';
import { ASKING_PACES, PLAYED_TOGETHER_MS } from '../../../src/game/wire/backend/sizes';
import { hiddenDoc } from '../store/kinds';
import { rosterOf } from './rosters';
import {
  type Access,
  areFriends,
  type Change,
  eitherInPath,
  firstInPath,
  hasBlocked,
  isNow,
  isRecent,
  nobody,
  OWN,
  type Rules,
  secondInPath,
} from './rule';

/**
 * Decides who may read, write and delete the documents that trainers address to each other.
 * Reading and deleting go mostly by the caller's place in the path, while writing also weighs
 * blocks, friendships and earlier documents from the reader. A request leads to a pair of friend
 * entries, made in the commit that removes it, and friendship in turn opens invites and pings. A
 * refusal is the value false.
 */
const { ping: PING } = ASKING_PACES;

export const FRIEND_RULES: Rules<keyof typeof FRIEND_DOCUMENTS> = {
  blocked: OWN,
  declined: OWN,
  request: { read: eitherInPath, write: maySendRequest, delete: eitherInPath },
  friend: { read: eitherInPath, write: acceptsRequest, delete: eitherInPath },
  invite: {
    read: firstInPath,
    async write(change) {
      const { uid, before, after } = change;
      // Both versions must name the caller. Without the look at `before`, one trainer could
      // replace another's invite with their own.
      const isOwn = after.fromUid === uid && (!before || before.fromUid === uid);
      return isOwn && (await mayInvite(change));
    },
    delete: ({ uid, ids, before }) => ids[0] === uid || !before || before.fromUid === uid,
  },
  inviteReply: {
    read: firstInPath,
    // The reply travels back, so its receiver is the one who invited. `mayInvite` looks for party
    // mates in both orders and therefore serves either direction.
    write: async (change) => secondInPath(change) && (await mayInvite(change)),
    delete: eitherInPath,
  },
  // The sender may not delete: the document is what holds the pace.
  ping: { read: eitherInPath, write: mayPing, delete: firstInPath },
  matchMates: {
    read: nobody,
    async write({ uid, ids, after, reader }) {
      const members = (await rosterOf(reader, ids[0]))?.members ?? [];
      // `every` is true for an empty list, so the caller's own presence is demanded first. With
      // members A, B and C, a write by A of [A, B] passes and [A, D] fails. Without a roster
      // nothing passes.
      return (
        after.uids.includes(uid) &&
        after.uids.every((mate) => members.includes(mate)) &&
        isNow(after.at, reader)
      );
    },
    delete: nobody,
  },
};

async function maySendRequest(change: Change<'request'>): Promise<boolean> {
  const { uid, after, reader } = change;
  const [target, sender] = change.ids;
  // The sender stands both in the path and in a field, and both must be the caller.
  if (sender !== uid || after.fromUid !== uid || target === uid) return false;
  // A decline lives exactly as long as it keeps the sender away.
  if ((await hasBlocked(reader, target, uid)) || (await reader.has(doc('declined', target, uid))))
    return false;
  return isWithinReach(change, target);
}

/**
 * The ways to reach a trainer are tried in turn, and the first that holds is enough. A code that
 * belongs to someone else does not refuse the request, which may still pass by a shared match.
 */
async function isWithinReach({ uid, after, reader }: Change<'request'>, target: string): Promise<boolean> {
  const profile = await reader.read(doc('user', target));
  if (!profile) return false;
  const tag = profile.tag ?? (await reader.read(doc('privateProfile', target)))?.tag;
  if (profile.reqFrom === 'anyone' || !tag) return true;
  if (after.code && (await reader.read(doc('friendCode', after.code)))?.uid === target) return true;
  if (profile.reqFrom !== 'played' || !after.matchRoomId) return false;
  const mates = await reader.read(doc('matchMates', after.matchRoomId));
  if (!mates || reader.now - mates.at > PLAYED_TOGETHER_MS) return false;
  return mates.uids.includes(uid) && mates.uids.includes(target);
}

/** Both entries are made at once, by the one who was asked, in the commit that uses the request up. */
async function acceptsRequest(change: Change<'friend'>): Promise<boolean> {
  const { uid, alongside, reader } = change;
  const [holder, friend] = change.ids;
  // Say A asked B, which is stored as request/B/A. B then writes friend/A/B and friend/B/A, and
  // for both of them the asker comes out as A. This rule runs for each entry and demands the other
  // one alongside, so half a friendship cannot be stored.
  const asker = holder === uid ? friend : holder;
  const request = alongside(doc('request', uid, asker));
  if (!eitherInPath(change) || !request?.existed || request.exists) return false;
  return Boolean(alongside(doc('friend', friend, holder))?.exists) && !(await hasBlocked(reader, asker, uid));
}

/** Who came to a party by a link is no friend, and is still asked back after its match. */
async function mayInvite({ uid, ids: [receiver], reader }: Access): Promise<boolean> {
  // A block outranks both friendship and a shared party.
  if (await hasBlocked(reader, receiver, uid)) return false;
  return (
    (await areFriends(reader, receiver, uid)) ||
    (await reader.has(hiddenDoc('partyMate', uid, receiver))) ||
    reader.has(hiddenDoc('partyMate', receiver, uid))
  );
}

async function mayPing(change: Change<'ping'>): Promise<boolean> {
  const { uid, ids, reader } = change;
  if (!secondInPath(change) || !keepsThePingPace(change)) return false;
  return (await areFriends(reader, ids[0], uid)) && !(await hasBlocked(reader, ids[0], uid));
}

function keepsThePingPace({ before, after, reader }: Change<'ping'>): boolean {
  if (!isNow(after.at, reader)) return false;
  // The first ping may leave `win` null, and then its `at` starts the window. If that was T, the
  // second must carry n 2 and `win` T, and so must each later one with its own n. The start thus
  // stays fixed, and further pings cannot stretch the window.
  const windowStart = before ? (before.win ?? before.at) : 0;
  if (!before || !isRecent(windowStart, PING.withinMs, reader)) {
    // Once the window is over, the count has to begin again at 1; going on from the old number is
    // refused.
    return after.n === 1 && (after.win === null || isNow(after.win, reader));
  }
  const isNext = after.n === before.n + 1 && after.n <= PING.most && after.win === windowStart;
  return isNext && reader.now - before.at >= PING.apartMs;
}
