// Whoever signs out needs an answer of the server, and the page may not live to hear it. So it is noted first, and whichever
// page comes next goes on with it: nobody else is to find the trainer there, or the account.
import { keys } from '../../game/core/keys';
import { localStore } from '../platform/storage';
import { sleep } from '../platform/with-timeout';
import { copyAgain } from '../save';
import type { Backend } from './port';

interface SigningOut {
  uid: string;
  /** Of the trainer's progress, while that is still on the device. */
  print?: string;
  /** The cloud doesn't hold it, so it stays until the server has deleted the account. */
  isDeletion?: boolean;
}

const RETRY_AFTER_MS = 5000;
const DELETION = 'deletion';

export function signingOut(): SigningOut | undefined {
  const [uid, print, isDeletion] = (localStore.get(keys.signingOut) ?? '').split(' ');
  return uid ? { uid, print, isDeletion: isDeletion === DELETION } : undefined;
}

/** Only the server may still take this device for that account's. */
export function trainerHasLeft(): boolean {
  const note = signingOut();
  return note !== undefined && !note.print;
}

/** Without a note: it is done, or called off. False when there was no room for it. */
export function noteSigningOut(note?: SigningOut): boolean {
  const words = [note?.uid, note?.print, note?.isDeletion && DELETION].filter(Boolean);
  const isNoted = note
    ? localStore.set(keys.signingOut, words.join(' '))
    : localStore.remove(keys.signingOut);
  copyAgain();
  return isNoted;
}

/** Tells the server, where the trainer has left. Resolves once the device has another account. */
export async function leaveFormerAccount(
  client: Pick<Backend, 'uid' | 'call'>,
  untilOnline: () => Promise<void>,
): Promise<void> {
  if (!trainerHasLeft()) return;
  const uid = signingOut()?.uid;
  for (await untilOnline(); client.uid === uid; await untilOnline())
    await client.call('signOut', {}).catch(() => sleep(RETRY_AFTER_MS));
  // Another server may have answered, and the right one would know the account by these again.
  localStore.remove(keys.formerAuthTokens);
  noteSigningOut();
}
