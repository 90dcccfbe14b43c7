// What a row's buttons do. Each rests while its deed is under way, and says how it went.
import {
  acceptRequest,
  cancelRequest,
  declineRequest,
  needAccount,
  type RequestOutcome,
  requestErrorText,
  sendRequest,
} from '../../../base/social';
import { render } from '../../../base/ui/navigation';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { shownName, type Trainer } from '../../../game/meta/social/trainer';
import { say } from '../say';
import { hub } from './state';

/**
 * Holds one deed per trainer: a second press for the same `uid` returns at once, with no work and
 * no message, while other trainers' rows stay usable. Errors end here, so the promise resolves
 * after a failure too and callers can't tell the difference.
 */
export async function whileBusy(uid: string, work: () => Promise<unknown>): Promise<void> {
  if (hub.busy.has(uid)) return;
  hub.busy.add(uid);
  // Drawn before the work starts, so the row shows as busy during the wait.
  render();
  try {
    await work();
  } catch (error) {
    report('friends.action', error);
    say(t('friends.toast.save-fail'));
  }
  // Reached after a failure as well, since the catch does not throw on; otherwise the row would
  // stay busy.
  hub.busy.delete(uid);
  render();
}

export function addFriend(trainer: Trainer): Promise<void> {
  // Without an account nothing is sent, and nothing is said from here.
  return whileBusy(
    trainer.uid,
    async () => (await needAccount()) && tellOutcome(await sendRequest(trainer), trainer.name),
  );
}

export function accept(uid: string, name: string): Promise<void> {
  return whileBusy(uid, async () => {
    const outcome = await acceptRequest(uid);
    // Just the success goes through tellOutcome; a refusal has its own words here instead of those
    // for a failed sending.
    if (outcome.ok) tellOutcome(outcome, name);
    else say(t('friends.req.acceptfailed'));
  });
}

export function decline(uid: string): Promise<void> {
  return whileBusy(uid, () => declineRequest(uid));
}

export function cancel(uid: string): Promise<void> {
  return whileBusy(uid, async () => {
    await cancelRequest(uid);
    // A rejected cancel skips this line, and whileBusy says that it failed.
    say(t('friends.toast.canceled'));
  });
}

/**
 * A request that was sent can come back as `accepted`, which makes the two friends at once; then
 * the name is told instead of "sent".
 */
function tellOutcome(outcome: RequestOutcome, name: string): void {
  if (!outcome.ok) say(requestErrorText(outcome));
  else
    say(
      outcome.accepted ? t('friends.toast.now-friends', { name: shownName(name) }) : t('friends.toast.sent'),
    );
}
