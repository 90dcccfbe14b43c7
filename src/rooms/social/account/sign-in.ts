// Signing in with Apple or Google, so that the trainer and the save belong to the player and not to one device.
import { backendIfOnline } from '../../../base/backend';
import { signIn } from '../../../base/backend/sign-in';
import { noteSigningOut } from '../../../base/backend/signing-out';
import { localStore } from '../../../base/platform/storage';
import { toast } from '../../../base/ui/overlays';
import { keys } from '../../../game/core/keys';
import { t } from '../../../game/core/texts';
import type { Provider } from '../../../game/wire/backend/protocol';

const RELOAD_AFTER_MS = 600;
const TOAST_MS = 3000;

/** Call it straight from the tap. The page reloads when it has worked. */
export async function signInWith(provider: Provider): Promise<void> {
  const backend = backendIfOnline();
  if (!backend) return toast(t('account.signin.unavailable'), TOAST_MS);
  const uidBefore = backend.uid;
  const result = await signIn(backend, provider);
  if (result.ok) {
    // The device's trainer comes along, whatever was to become of the account before.
    noteSigningOut();
    if (result.uid !== uidBefore) forgetAccountLists();
    toast(t(result.linkedExisting ? 'account.signin.loading' : 'account.signin.linked'), TOAST_MS);
    setTimeout(() => location.reload(), RELOAD_AFTER_MS);
  } else if (result.reason === 'error') toast(t('account.signin.failed'), TOAST_MS);
  else if (result.reason !== 'cancelled') toast(t(`account.signin.${result.reason}`), TOAST_MS);
}

/** Under another account, every request that was sent would look declined. */
export function forgetAccountLists(): void {
  for (const key of keys.account()) localStore.remove(key);
}
