// Whoever signs out needs an answer of the server, and the page may not live to hear it. So it is noted first, and whichever
// page comes next goes on with it: nobody else is to find the trainer there, or the account.
import { keys } from '../../game/core/keys';
import { localStore } from '../platform/storage';
import { sleep } from '../platform/with-timeout';
import { copyAgain } from '../save';
import type { Backend } from './port';

interface SigningOut {
  uid: string;
  /** Of the trainer's progress, while that is still on the device. The cloud holds it. */
  print?: string;
}

const RETRY_AFTER_MS = 5000;

export function signingOut(): SigningOut | undefined {
  const [uid, print] = (localStore.get(keys.signingOut) ?? '').split(' ');
  return uid ? { uid, print } : undefined;
}

/** Only the server may still take this device for that account's. */
export function trainerHasLeft(): boolean {
  const note = signingOut();
  return note !== undefined && !note.print;
}

/** Without a note: it is done, or called off. */
export function noteSigningOut(note?: SigningOut): void {
  if (note) localStore.set(keys.signingOut, [note.uid, note.print].filter(Boolean).join(' '));
  else localStore.remove(keys.signingOut);
  copyAgain();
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
