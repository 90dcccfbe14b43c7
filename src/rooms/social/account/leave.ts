// The three ways to leave a trainer behind: signing out, starting over, deleting the account. Each ends in a new game.

import { type Backend, backendIfOnline, doc, errorCodeOf, query } from '../../../base/backend';
import { signOutOfShell } from '../../../base/backend/sign-in';
import { noteSigningOut, signingOut } from '../../../base/backend/signing-out';
import { nativeBridge } from '../../../base/platform/native-bridge';
import { askProvider } from '../../../base/platform/sign-in-plugin';
import { localStore } from '../../../base/platform/storage';
import { isBookedElsewhere } from '../../../base/platform/tab-locks';
import { sleep } from '../../../base/platform/with-timeout';
import { acceptRescue, newGame, removeKeptCopies, save } from '../../../base/save';
import { forgetAccount } from '../../../base/social';
import { releaseClaim } from '../../../base/social/account';
import { readWholeProfile } from '../../../base/social/own-profile';
import { endOfFriendship } from '../../../base/social/safety';
import { keys } from '../../../game/core/keys';
import { attempt, messageOf, report } from '../../../game/core/report';
import type { StoredRecord } from '../../../game/meta/migrations';
import { SEASONS } from '../../../game/meta/ranked/seasons';
import { parseRecord } from '../../../game/meta/restore';
import { isPristine, printOf, progressOf } from '../../../game/meta/social/cloud-save';
import { codeKey } from '../../../game/meta/social/friend-codes';
import { blankBoardEntry } from '../../../game/wire/backend/deleted-trainer';
import { noteFreshStart } from '../cloud/engine';
import { type Outcome, stopCloudSave, syncNow } from '../cloud/runner';
import { unregisterDevice } from '../notices/push';
import { forgetAccountLists } from './sign-in';
import { forgetSlot } from './slots';

const SYNC = { tries: 3, pauseMs: 1500 };
const DELETE_LIMIT_MS = 60_000;
const RANKED_SEASONS = SEASONS.map(({ id }) => id);

/** Only once the cloud is known to hold the save. */
export async function signOutDevice(backend: Backend): Promise<'done' | 'pickFirst' | 'failed'> {
  // Another tab is about to pay a match, or has had no room for it yet.
  if (await isBookedElsewhere('mv-match-due')) return 'failed';
  const outcome = await syncAll();
  if (outcome === 'conflict' || outcome === 'pull') return 'pickFirst';
  if (outcome !== 'synced' && outcome !== 'pushed') return 'failed';
  const note = { uid: backend.uid, print: storedPrint() };
  try {
    await unregisterDevice(backend);
  } catch (error) {
    report('auth.signOutDevice', error);
    return 'failed';
  }
  // Without the note, a page that ends now would leave the trainer here.
  if (!noteSigningOut(note)) return 'failed';
  try {
    await backend.call('signOut', {});
  } catch (error) {
    report('auth.signOutDevice', error);
    // A server that never answered may have heard, so there is no way back.
    if (errorCodeOf(error) !== 'unavailable') {
      noteSigningOut();
      return 'failed';
    }
  }
  finishSignOut(note);
  await signOutOfShell();
  return 'done';
}

/**
 * Also for the page after one that has ended as it signed out or deleted the account. `uidNow` is the device's account, if the
 * server has told it. True when the trainer has left the device.
 */
export function finishSignOut(note = signingOut(), uidNow = note?.uid): boolean {
  if (!note?.print || (note.isDeletion && uidNow === note.uid)) return false;
  const isStillNoted = Boolean(signingOut()?.print);
  // The page may have ended between beginning a new game and noting that.
  if (note.print === storedPrint() || (isStillNoted && isPristine(storedSave()))) {
    if (note.isDeletion) removeCopies();
    leaveAccount();
    noteSigningOut({ uid: note.uid });
    return true;
  }
  // Another tab has played on, and no server has that. Or it has finished this already.
  if (isStillNoted) noteSigningOut();
  return false;
}

/** Null when the device never held still for it. */
async function syncAll(): Promise<Outcome | null> {
  for (let tries = 1; tries <= SYNC.tries; tries++) {
    // What storage has no room for never reaches the cloud.
    if (!save()) return null;
    const print = storedPrint();
    const outcome = await syncNow();
    if (outcome !== null && print === storedPrint()) return outcome;
    await sleep(SYNC.pauseMs);
  }
  return null;
}

function storedSave(): StoredRecord {
  return parseRecord(localStore.get(keys.save) || '{}');
}

function storedPrint(): string {
  return printOf(progressOf(storedSave()));
}

/** Changes nothing on the device unless the backend confirms. */
export async function deleteAccount(backend: Backend): Promise<'done' | 'appleCancel' | 'failed'> {
  try {
    const needsApple = backend.linked.includes('apple') && nativeBridge()?.signIn;
    const apple = needsApple
      ? await askProvider('apple', backend.call('signInStart', { provider: 'apple' }))
      : undefined;
    noteSigningOut({ uid: backend.uid, print: storedPrint(), isDeletion: true });
    await backend.call('accountDelete', { appleCode: apple?.authorizationCode }, DELETE_LIMIT_MS);
  } catch (error) {
    if (/cancel/i.test(messageOf(error))) return 'appleCancel';
    report('account.delete', error);
    // A server that never answered may have heard. The trainer then leaves once that is known.
    if (errorCodeOf(error) !== 'unavailable') noteSigningOut();
    return 'failed';
  }
  const { uid = '' } = signingOut() ?? {};
  void signOutOfShell();
  removeCopies();
  leaveAccount();
  noteSigningOut({ uid });
  return 'done';
}

function removeCopies(): void {
  const { cloudBackup, archivedTrainer, authSlot, save } = keys.prefixes;
  const isCopy = (key: string) =>
    [cloudBackup, archivedTrainer, authSlot, save].some((prefix) => key.startsWith(prefix));
  for (const key of localStore.keys().filter(isCopy)) localStore.remove(key);
  attempt('account.clearLocal', removeKeptCopies);
}

/** The sign-in stays. A backend that cannot be reached does not stop it: the next name then replaces the old. */
export async function resetTrainer(): Promise<void> {
  // First, or a heartbeat would write the profile again.
  forgetAccount();
  const backend = backendIfOnline();
  if (backend) await releaseTrainer(backend).catch((error) => report('trainer.release', error));
  noteFreshStart(localStore);
  startNewGame();
}

/** Frees the name and the code, ends the friendships, blanks the boards and removes the profile. */
async function releaseTrainer(backend: Backend): Promise<void> {
  const { uid } = backend;
  const profile = await readWholeProfile(backend, uid);
  if (!profile) return;
  const blankBoard = async (season: string) => {
    const entry = doc('leaderboardEntry', season, uid);
    if (await backend.read(entry)) await backend.set(entry, blankBoardEntry(uid));
  };
  const friends = await backend.list(query('friends', { uid }));
  await Promise.all([
    releaseClaim(backend, 'username', profile.nameLower),
    releaseClaim(backend, 'friendCode', codeKey(profile.name ?? '', profile.tag)),
    ...RANKED_SEASONS.map(blankBoard),
    ...friends.map(({ id }) => backend.commit(endOfFriendship(uid, id))),
  ]);
  await Promise.all([backend.delete(doc('privateProfile', uid)), backend.delete(doc('user', uid))]);
}

function leaveAccount(): void {
  stopCloudSave();
  forgetAccount();
  forgetAccountLists();
  forgetSlot();
  for (const key of [keys.authOwner, keys.activeProfile, keys.pendingProfileName, keys.notifPrefs])
    localStore.remove(key);
  startNewGame();
}

function startNewGame(): void {
  localStore.remove(keys.save);
  acceptRescue();
  newGame();
}
