// The questions before blocking, reporting and unfriending. Each tells whether it was done.
import { blockUser, needAccount, removeFriend, reportName, unblockUser } from '../../../base/social';
import { ask, type Question, Z } from '../../../base/ui/overlays';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { shownName, type Trainer } from '../../../game/meta/social/trainer';
import { say } from '../say';

/**
 * Puts a question before blocking, reporting or unfriending a player and then does it. The
 * question goes through agrees and the work through carryOut, which unblock calls directly,
 * without asking. A true result means that the work went through; a no, a missing account and an
 * error all come back as false.
 */
export async function confirmBlock(trainer: Trainer): Promise<boolean> {
  const name = shownName(trainer.name);
  const question = {
    title: t('friends.block.title', { name }),
    text: t('friends.block.body'),
    confirm: t('friends.profile.block'),
  };
  if (!(await agrees({ ...question, isDangerous: true }))) return false;
  return carryOut(
    'friends.block',
    () => blockUser(trainer),
    t('friends.block.done', { name }),
    t('friends.block.failed'),
  );
}

export async function confirmReport(trainer: Trainer): Promise<boolean> {
  const title = t('friends.report.title', { name: shownName(trainer.name) });
  if (!(await agrees({ title, text: t('friends.report.body'), confirm: t('friends.report.ok') })))
    return false;
  return carryOut(
    'friends.report',
    () => reportName(trainer),
    t('friends.report.done'),
    t('friends.report.failed'),
  );
}

export async function confirmUnfriend({ uid, name: given }: Trainer): Promise<boolean> {
  const name = shownName(given);
  const question = {
    title: t('friends.unfriend.title', { name }),
    text: t('friends.unfriend.body'),
    confirm: t('friends.profile.unfriend'),
  };
  if (!(await agrees({ ...question, isDangerous: true }))) return false;
  // With no text of its own for a failure, this uses the default of carryOut, as unblock does.
  return carryOut('friends.remove', () => removeFriend(uid), t('friends.unfriend.done', { name }));
}

export function unblock({ uid, name }: Trainer): Promise<boolean> {
  return carryOut(
    'friends.unblock',
    () => unblockUser(uid),
    t('friends.unblock.done', { name: shownName(name) }),
  );
}

/**
 * Cancel and level come after the spread, so they win over any in the question.
 */
function agrees(question: Question): Promise<boolean> {
  return ask({ ...question, cancel: t('friends.safety.cancel'), level: Z.sheet });
}

async function carryOut(
  tag: string,
  work: () => Promise<void>,
  done: string,
  failed = t('friends.toast.save-fail'),
): Promise<boolean> {
  // The account is asked for after the player's yes and before any work, and without one nothing
  // is said here.
  if (!(await needAccount())) return false;
  try {
    await work();
    say(done);
    return true;
  } catch (error) {
    // The error stops here, so callers get false and not a rejection, and the player is told.
    report(tag, error);
    say(failed);
    return false;
  }
}
