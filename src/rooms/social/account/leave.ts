// The three ways to leave a trainer behind: signing out, starting over, deleting the account. Each ends in a new game.

import { type Backend, backendIfOnline, doc, query } from '../../../base/backend';
import { signOutOfShell } from '../../../base/backend/sign-in';
import { nativeBridge } from '../../../base/platform/native-bridge';
import { askProvider } from '../../../base/platform/sign-in-plugin';
import { localStore } from '../../../base/platform/storage';
import { sleep } from '../../../base/platform/with-timeout';
import { acceptRescue, newGame, removeKeptCopies } from '../../../base/save';
import { forgetAccount } from '../../../base/social';
import { releaseClaim } from '../../../base/social/account';
import { readWholeProfile } from '../../../base/social/own-profile';
import { endOfFriendship } from '../../../base/social/safety';
import { keys } from '../../../game/core/keys';
import { attempt, messageOf, report } from '../../../game/core/report';
import { SEASONS } from '../../../game/meta/ranked/seasons';
import { codeKey } from '../../../game/meta/social/friend-codes';
import { blankBoardEntry } from '../../../game/wire/backend/deleted-trainer';
import { noteFreshStart } from '../cloud/engine';
import { stopCloudSave, syncNow } from '../cloud/runner';
import { unregisterDevice } from '../notices/push';
import { forgetAccountLists } from './sign-in';
import { forgetSlot } from './slots';

const SYNC = { tries: 3, pauseMs: 1500 };
const DELETE_LIMIT_MS = 60_000;
const RANKED_SEASONS = SEASONS.map(({ id }) => id);

/** Only once the cloud is known to hold the save. */
export async function signOutDevice(backend: Backend): Promise<'done' | 'pickFirst' | 'failed'> {
  let outcome = await syncNow();
  for (let tries = 1; outcome === null && tries < SYNC.tries; tries++) {
    await sleep(SYNC.pauseMs);
    outcome = await syncNow();
  }
  if (outcome === 'conflict' || outcome === 'pull') return 'pickFirst';
  if (outcome !== 'synced' && outcome !== 'pushed') return 'failed';
  try {
    await unregisterDevice(backend);
    await backend.call('signOut', {});
  } catch (error) {
    report('auth.signOutDevice', error);
    return 'failed';
  }
  // At once: a page that ends here would leave the trainer to whoever comes next.
  leaveAccount();
  await signOutOfShell();
  return 'done';
}

/** Changes nothing on the device unless the backend confirms. */
export async function deleteAccount(backend: Backend): Promise<'done' | 'appleCancel' | 'failed'> {
  try {
    const needsApple = backend.linked.includes('apple') && nativeBridge()?.signIn;
    const apple = needsApple
      ? await askProvider('apple', backend.call('signInStart', { provider: 'apple' }))
      : undefined;
    await backend.call('accountDelete', { appleCode: apple?.authorizationCode }, DELETE_LIMIT_MS);
  } catch (error) {
    if (/cancel/i.test(messageOf(error))) return 'appleCancel';
    report('account.delete', error);
    return 'failed';
  }
  void signOutOfShell();
  const { cloudBackup, archivedTrainer, authSlot, save } = keys.prefixes;
  const isCopy = (key: string) =>
    [cloudBackup, archivedTrainer, authSlot, save].some((prefix) => key.startsWith(prefix));
  for (const key of localStore.keys().filter(isCopy)) localStore.remove(key);
  attempt('account.clearLocal', removeKeptCopies);
  leaveAccount();
  return 'done';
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
