// Pushes, inside a phone shell: one question at a fitting moment, and the device's token under the account.
import { type Backend, doc, serverTime } from '../../../base/backend';
import { type NoticePermission, nativeBridge } from '../../../base/platform/native-bridge';
import { localStore } from '../../../base/platform/storage';
import { timeZone } from '../../../base/social/play-time';
import { onNews, social } from '../../../base/social/state';
import { menusAreShown } from '../../../base/ui/navigation';
import { ask, Z } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { keys } from '../../../game/core/keys';
import { report } from '../../../game/core/report';
import { currentLanguage, t } from '../../../game/core/texts';
import { syncPreferences } from './preferences';

/**
 * Stores the device's push token under the signed-in account and deletes it again before sign-out.
 * Registration follows the start of the social service, a permission found already given, or a yes
 * to the system's prompt, and each of these ends in registerDevice. What was written is kept in
 * registered, while pushAsked in local storage remembers across sessions that the question was
 * put.
 */
const LANGUAGE_TAG = /^[a-z]{2,3}(-[a-z\d]{2,8})?$/i;

let registered: { uid: string; hash: string } | undefined;

export function pushesReachDevice(): boolean {
  return funFlags.on('pushNotifs') && Boolean(nativeBridge()?.notifications?.registerRemote);
}

export function followPush(): () => void {
  return onNews(async ({ kind }) => {
    if (kind === 'started' && pushesReachDevice() && isAllowed(await permission())) await registerDevice();
  });
}

/**
 * No shell and a failed call both read as 'notDetermined', so the answer means little unless
 * pushesReachDevice holds.
 */
export async function permission(): Promise<NoticePermission> {
  const answer = await nativeBridge()
    ?.notifications?.getPermissionStatus()
    .catch(() => undefined);
  return answer?.status ?? 'notDetermined';
}

/** Asks once on a device, and never during a match. */
export async function askForPush(reason: 'friend' | 'invite' | 'ping'): Promise<void> {
  if (!pushesReachDevice() || localStore.get(keys.pushAsked)) return;
  const status = await permission();
  // Both may have changed during the await: another call may have asked, or a match begun. In a
  // match the function leaves without noting anything, so a later occasion can still ask.
  if (localStore.get(keys.pushAsked) || (status === 'notDetermined' && !menusAreShown())) return;
  // Noted before the dialog opens, so closing it counts as asked and a second call meanwhile
  // stops.
  noteAsked();
  if (isAllowed(status)) return registerDevice();
  if (status !== 'notDetermined') return;
  // The game's own question comes before the system's. A no here leaves the system's permission
  // undecided, and the settings can still turn pushes on.
  const agrees = await ask({
    title: t(reason === 'ping' ? 'push.ask.ping' : 'push.ask.friend'),
    text: t('push.ask.sub'),
    confirm: t('push.ask.turn-on'),
    cancel: t('push.ask.not-now'),
    level: Z.sheet,
  });
  if (agrees) await turnOnPush();
}

export async function turnOnPush(): Promise<void> {
  noteAsked();
  const answer = await nativeBridge()
    ?.notifications?.requestPermission()
    .catch(() => undefined);
  if (answer?.granted) await registerDevice();
}

/** Before signing out: the next player on this device must not get this account's pushes. */
export async function unregisterDevice(backend: Backend): Promise<void> {
  if (!pushesReachDevice()) return;
  // After a restart registered is empty, so the hash is taken from the shell again if permission
  // allows.
  const hash = registered?.hash ?? (isAllowed(await permission()) && (await remoteToken())?.hash);
  if (hash) await backend.delete(doc('device', backend.uid, hash));
  registered = undefined;
}

async function registerDevice(): Promise<void> {
  const uid = social.account?.uid;
  if (!uid || registered?.uid === uid) return;
  const { token, hash, env } = (await remoteToken()) ?? {};
  if (!token || !hash) return;
  try {
    // "de" and "pt-BR" pass and are stored; "en_US" does not, and lang stays undefined.
    const lang = LANGUAGE_TAG.test(currentLanguage()) ? currentLanguage() : undefined;
    const backend = await social.connect();
    await backend.set(doc('device', uid, hash), {
      token,
      kind: 'apns',
      env: env === 'sandbox' ? env : 'production',
      tz: timeZone(),
      lang,
      updatedAt: serverTime(),
    });
    // Set only after the write has succeeded, so a failed one is tried again at the next call.
    registered = { uid, hash };
    await syncPreferences();
  } catch (error) {
    report('push.register', error);
  }
}

function remoteToken() {
  return nativeBridge()
    ?.notifications?.registerRemote?.()
    .catch(() => undefined);
}

function isAllowed(status: NoticePermission): boolean {
  return status === 'granted' || status === 'provisional';
}

function noteAsked(): void {
  if (!localStore.get(keys.pushAsked)) localStore.set(keys.pushAsked, String(Date.now()));
}
