// Asking to be friends, and answering. A friendship is two entries, written together by the one who was asked.
import { funFlags } from '../../game/core/flags';
import { report } from '../../game/core/report';
import { t, tn } from '../../game/core/texts';
import { denialCause, proofFor, type Reach, reachFrom } from '../../game/meta/social/reach';
import { shownName, type Trainer } from '../../game/meta/social/trainer';
import { type Backend, doc, errorCodeOf, query, serverNow, serverTime, write } from '../backend';
import { MVFunnel } from '../backend/funnel';
import type { Lifetime } from '../platform/lifetime';
import { recentList } from './recent';
import { declineWaitDays, forgetSent, noteDeclined, noteSent, sentList, socialCapOk, wasAsked } from './sent';
import { announceChange, friendOf, isBlocked, requestFrom, social, tell } from './state';

/**
 * Sends, answers, withdraws and follows friend requests. A request is stored under the one asked
 * and the one asking; a yes replaces it with a friend entry on both sides, in one commit. Requests
 * sent are also noted on the device, and sweepSentRequests compares those notes with the server to
 * learn how they ended. Incoming ones arrive through followRequests, which fills social.requests,
 * and the other functions look them up there through requestFrom.
 */
type RequestFailure =
  | { ok: false; reason: 'rate' | 'blocked' | 'codeonly' | 'send' }
  | { ok: false; reason: 'cooldown'; days: number };
export type RequestOutcome = { ok: true; accepted: boolean } | RequestFailure;

/** How the player stands with someone who is offered as a friend. */
type AddState = 'self' | 'friends' | 'blocked' | 'accept' | 'sent' | 'wait' | 'loading' | 'add' | 'codeonly';

/**
 * The order of the checks decides, and the first match wins: a trainer who has asked the player
 * shows as accept even if the player has asked them too. The profile is needed just for the last
 * step, so the earlier answers come without waiting for it. With friendCodes on, add needs a proof
 * such as proofFor finds in the recent players; without one it is codeonly.
 */
export function addStateOf(uid: string, profile: Trainer | null | undefined): AddState {
  if (uid === social.account?.uid) return 'self';
  if (friendOf(uid)) return 'friends';
  if (isBlocked(uid)) return 'blocked';
  if (requestFrom(uid)) return 'accept';
  if (wasAsked(uid)) return 'sent';
  if (declineWaitDays(uid) > 0) return 'wait';
  if (!profile) return 'loading';
  return !funFlags.on('friendCodes') || proofFor(profile, recentList(), serverNow()) ? 'add' : 'codeonly';
}

/** To someone who has asked already, it is a yes. */
export async function sendRequest(target: Trainer): Promise<RequestOutcome> {
  const { account } = social;
  if (!account) return { ok: false, reason: 'send' };
  if (requestFrom(target.uid)) return acceptRequest(target.uid);
  const days = declineWaitDays(target.uid);
  if (days > 0) return { ok: false, reason: 'cooldown', days };
  if (!socialCapOk('request')) return { ok: false, reason: 'rate' };
  // No proof does not stop the request here. It goes out without one and the server decides;
  // denialCause then turns a refusal into a reason.
  const proof = (funFlags.on('friendCodes') && proofFor(target, recentList(), serverNow())) || {};
  try {
    const request = {
      fromUid: account.uid,
      fromName: shownName(account.name),
      createdAt: serverTime(),
      ...proof,
    };
    await (await social.connect()).set(doc('request', target.uid, account.uid), request);
  } catch (error) {
    const code = errorCodeOf(error);
    if (code === 'permission-denied')
      return { ok: false, reason: denialCause(target, proof, isBlocked(target.uid)) };
    return { ok: false, reason: code === 'too-many' ? 'rate' : 'send' };
  }
  // Noted after the write has gone through, so a refused request does not show as sent.
  noteSent(target);
  announceChange();
  tell({ kind: 'befriended' });
  return { ok: true, accepted: false };
}

export async function acceptRequest(fromUid: string): Promise<RequestOutcome> {
  try {
    const backend = await social.connect();
    const since = serverTime();
    // One commit, so that no friendship is left with one half, and no answered request stays
    // behind. Both entries carry the same time marker.
    await backend.commit([
      write.set(doc('friend', backend.uid, fromUid), {
        name: shownName(requestFrom(fromUid)?.fromName),
        since,
      }),
      write.set(doc('friend', fromUid, backend.uid), { name: shownName(social.account?.name), since }),
      write.delete(doc('request', backend.uid, fromUid)),
      // Both may have asked at the same moment.
      write.delete(doc('request', fromUid, backend.uid)),
    ]);
  } catch (error) {
    // A failed commit still counts as a yes if the player's own friend entry exists by now. If
    // that cannot be read either, the answer is a failure.
    if (!(await isFriendAlready(fromUid))) {
      report('friends.request.accept', error);
      return { ok: false, reason: 'send' };
    }
  }
  MVFunnel.mark('friend1');
  tell({ kind: 'befriended' });
  return { ok: true, accepted: true };
}

/** Both may have said yes at the same moment, or the answer got lost. */
async function isFriendAlready(uid: string): Promise<boolean> {
  const backend = await social.connect();
  return backend.read(doc('friend', backend.uid, uid)).then(Boolean, () => false);
}

export async function declineRequest(uid: string): Promise<void> {
  const backend = await social.connect();
  // With friendCodes on, the refusal is recorded in the same commit that removes the request, so
  // neither happens without the other.
  const keepAway = funFlags.on('friendCodes')
    ? [write.set(doc('declined', backend.uid, uid), { at: serverTime() })]
    : [];
  await backend.commit([write.delete(doc('request', backend.uid, uid)), ...keepAway]);
}

export async function cancelRequest(uid: string): Promise<void> {
  const backend = await social.connect();
  await backend.delete(doc('request', uid, backend.uid));
  forgetSent([uid]);
  announceChange();
}

/** A request that is gone without a friendship was declined. */
export async function sweepSentRequests(): Promise<void> {
  if (!social.account) return;
  const backend = await social.connect();
  const sweep = async (uid: string) => {
    // Still there means not answered yet, so the note of it stays.
    if (await backend.read(doc('request', uid, backend.uid))) return;
    const isFriend = await backend.read(doc('friend', backend.uid, uid));
    // The note may have gone during the reads, for instance by cancelRequest. forgetSent then
    // returns nothing, and no decline is noted for a request the player withdrew.
    if (forgetSent([uid]).length && !isFriend) noteDeclined(uid);
    announceChange();
  };
  // Each sweep catches its own error, so one failed read does not keep the others from finishing.
  await Promise.all(
    sentList().map(({ uid }) => sweep(uid).catch((error) => report('friends.request.sweep', error))),
  );
}

export async function setReach(level: Reach): Promise<void> {
  const backend = await social.connect();
  const reqFrom = reachFrom(level);
  // The server comes first: if the update fails, the function throws and the local account keeps
  // its old setting.
  await backend.update(doc('user', backend.uid), { reqFrom });
  if (social.account) social.account = { ...social.account, reqFrom };
  announceChange();
}

export function requestErrorText(failure: RequestFailure): string {
  return failure.reason === 'cooldown'
    ? tn('friends.err.cooldown', failure.days)
    : t(`friends.err.${failure.reason}`);
}

export function followRequests(backend: Backend, life: Lifetime): void {
  let isFirstList = true;
  const stop = backend.watchList(query('requests', { uid: backend.uid }), ({ rows, added }) => {
    social.requests = rows.map(({ fields }) => fields).filter(({ fromUid }) => !isBlocked(fromUid));
    announceChange();
    for (const { id, fields } of added) {
      // A request from someone blocked is left out of the list above and declined without telling
      // the player. Others are told from the second list on, since the first brings those that
      // were already waiting.
      if (isBlocked(id)) declineRequest(id).catch((error) => report('friends.request.decline', error));
      else if (!isFirstList) tell({ kind: 'request', request: fields });
    }
    isFirstList = false;
  });
  life.add(stop);
}
