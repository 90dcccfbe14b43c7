// Links the device's account to Apple or Google, or switches to the account that is linked already.
import { messageOf, report } from '../../game/core/report';
import type { Provider } from '../../game/wire/backend/protocol';
import { nativeBridge } from '../platform/native-bridge';
import { askProvider, hasSignInPlugin } from '../platform/sign-in-plugin';
import { withTimeout } from '../platform/with-timeout';
import { type Backend, errorCodeOf } from './index';

export type SignInResult =
  | { ok: true; uid: string; linkedExisting: boolean }
  | { ok: false; reason: 'cancelled' | 'unavailable' | 'retry' | 'error' };

const FINISH_LIMIT_MS = 30_000;
const NATIVE_SIGN_OUT_LIMIT_MS = 10_000;

function canSignIn(backend: Backend, provider: Provider): boolean {
  return backend.offered.includes(provider) && hasSignInPlugin();
}

/** Never fails. Call it straight from the tap, with nothing awaited before: it opens a pop-up. */
export async function signIn(backend: Backend, provider: Provider): Promise<SignInResult> {
  if (!canSignIn(backend, provider)) return { ok: false, reason: 'unavailable' };
  try {
    const { idToken } = await askProvider(provider, backend.call('signInStart', { provider }));
    return { ok: true, ...(await backend.call('signInFinish', { provider, idToken }, FINISH_LIMIT_MS)) };
  } catch (error) {
    if (/cancel/i.test(messageOf(error))) return { ok: false, reason: 'cancelled' };
    report('auth.signIn', error);
    const code = errorCodeOf(error);
    if (!code) return { ok: false, reason: 'unavailable' };
    return { ok: false, reason: code === 'invalid' ? 'retry' : 'error' };
  }
}

/** A phone shell remembers by itself who has signed in. Never fails. */
export async function signOutOfShell(): Promise<void> {
  const native = nativeBridge()?.signIn;
  if (!native) return;
  await withTimeout(native.signOut(), NATIVE_SIGN_OUT_LIMIT_MS, 'signOut').catch((error) =>
    report('auth.signOut', error),
  );
}
