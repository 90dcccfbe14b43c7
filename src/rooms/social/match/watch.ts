// Watching a friend's match: is it still on and shared, and what to say when it cannot be joined.
import type { Backend } from '../../../base/backend';
import type { Lifetime } from '../../../base/platform/lifetime';
import { canWatch, friendOf, social } from '../../../base/social';
import { readWholeProfile } from '../../../base/social/own-profile';
import { onSocialChange } from '../../../base/social/state';
import { spinnerHTML } from '../../../base/ui/feel/transition';
import { ask, closeLayers, openDialog, Z } from '../../../base/ui/overlays';
import { offered } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { shownName, type Trainer, trainerFrom } from '../../../game/meta/social/trainer';
import { denyText, inMatch, type WatchRefusal } from '../../../game/meta/social/watch';
import { say } from '../say';

/**
 * Brings the player into a friend's running match, or says why that fails. watchFriend opens a
 * waiting dialog, reads the friend's profile afresh and hands the room to MV.online.watchMatch.
 * The dialog's lifetime stands for the whole attempt: while it lasts no second one starts, and
 * once it has ended fail stays silent. Refusals close the dialog first and are then put into words
 * by explain.
 */
let attempt: Lifetime | undefined;

/** One attempt at a time. It fails once at most, and never after the match has arrived. */
export async function watchFriend(uid: string): Promise<void> {
  const known = friendOf(uid);
  if (!known || (attempt && !attempt.ended)) return;
  // Closing the dialog aborts this signal, which is how watchMatch learns that the player gave up.
  const giveUp = new AbortController();
  const waiting = openDialog({
    id: 'watchWaiting',
    className: 'mv-question',
    level: Z.sheet,
    title: shownName(known.name),
    sub: t('friends.list.connecting'),
    content: () => spinnerHTML(),
    onClose: () => giveUp.abort(),
  });
  const life = waiting.lifetime;
  attempt = life;
  const fail = (refusal: WatchRefusal, watchers?: number) => {
    if (life.ended) return;
    waiting.close();
    void explain(refusal, known, watchers);
  };

  // Three results are told apart: undefined when connecting or reading failed, null when there is
  // no profile, and otherwise the friend as of now.
  const friend = await social
    .connect()
    .then((backend) => freshProfile(backend, uid))
    .catch(() => undefined);
  if (friend === undefined) return fail('other');
  const roomId = friend && canWatch(friend) && friend.matchRoomId;
  // A friend who is in a match that cannot be watched gives 'private'; one without a match, or
  // without a profile, gives 'ended'.
  if (!friend || !roomId) return fail(friend && inMatch(friend) ? 'private' : 'ended');
  // The player may have closed the dialog during the read, and must not be pulled into a match
  // after that.
  if (life.ended) return;
  // While the join is under way, a friend who moves to another room or leaves theirs ends the
  // attempt.
  life.add(
    onSocialChange(
      () => friendOf(uid)?.matchRoomId === roomId || fail(friendOf(uid)?.inBattle ? 'private' : 'ended'),
    ),
  );
  MV.online.watchMatch({
    roomId,
    friend: {
      uid,
      name: shownName(friend.name),
      matchMode: friend.matchMode,
      matchStartedAt: friend.matchStartedAt,
    },
    myName: shownName(social.account?.name),
    signal: giveUp.signal,
    onStart: closeLayers,
    onFail: fail,
  });
}

async function freshProfile(backend: Backend, uid: string): Promise<Trainer | null> {
  const profile = await readWholeProfile(backend, uid);
  return profile && trainerFrom(uid, profile, backend.serverNow());
}

async function explain(refusal: WatchRefusal, friend: Trainer, watchers?: number): Promise<void> {
  if (!funFlags.on('watchFriends'))
    return say(t(refusal === 'ended' ? 'spectate.ended' : 'spectate.unavailable'));
  // Just an ended match leads to an invitation, and only if the party slot is filled. Otherwise
  // party is undefined and confirming merely closes the question.
  const party = refusal === 'ended' ? offered('party') : undefined;
  const buttons = party
    ? { confirm: t('spectate.fail.invite'), cancel: t('spectate.fail.close') }
    : { confirm: t('spectate.fail.ok') };
  const title = denyText(refusal, shownName(friend.name), watchers);
  if (await ask({ id: 'watchRefused', title, level: Z.sheet, ...buttons })) await party?.play(friend.uid);
}
