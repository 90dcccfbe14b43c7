// Gets an identity token from Apple or Google: through the phone shell, or in a browser through the provider's own
// pop-up. No script of a provider is ever loaded.
import { isRecord } from '../../game/core/records';
import { MINUTE_MS } from '../../game/core/time-units';
import { type Provider, SIGN_IN_RETURN } from '../../game/wire/backend/protocol';
import { Lifetime } from './lifetime';
import { isNativeShell, type NativeCredential, nativeBridge } from './native-bridge';
import { withTimeout } from './with-timeout';

interface Challenge {
  nonce: string;
  authorizationAddress: string;
}

const NATIVE_LIMIT_MS = 60_000;
/** Here a password is typed, and often a code from another device. */
const POP_UP = { limitMs: 8 * MINUTE_MS, lookEveryMs: 500, features: 'popup,width=500,height=640' };

export function hasSignInPlugin(): boolean {
  return Boolean(nativeBridge()?.signIn) || (!isNativeShell() && 'BroadcastChannel' in globalThis);
}

/**
 * Must be called straight from a tap, or the browser blocks the pop-up; that is why the challenge is still on its way.
 * When the player backs out, the failure's message holds "cancel".
 */
export async function askProvider(
  provider: Provider,
  challenge: Promise<Challenge>,
): Promise<NativeCredential> {
  const native = nativeBridge()?.signIn;
  if (native) return withTimeout(native.signIn(provider, (await challenge).nonce), NATIVE_LIMIT_MS, 'signIn');
  const life = new Lifetime('signIn');
  const popUp = window.open('about:blank', '_blank', POP_UP.features);
  life.add(() => popUp?.close());
  try {
    const { authorizationAddress } = await challenge;
    if (!popUp) throw new Error('The pop-up was blocked');
    return await answerFrom(popUp, new URL(authorizationAddress), life);
  } finally {
    life.end();
  }
}

function answerFrom(popUp: Window, address: URL, life: Lifetime): Promise<NativeCredential> {
  // Tells this answer from that of another tab, and from one that a stranger's page has posted.
  const state = crypto.getRandomValues(new Uint32Array(4)).join('-');
  address.searchParams.set('state', state);
  address.searchParams.set('redirect_uri', location.origin + SIGN_IN_RETURN.path);
  const channel = new BroadcastChannel(SIGN_IN_RETURN.channel);
  life.add(() => channel.close());
  if (!popUp.closed) popUp.location.href = address.href;

  return new Promise((resolve, reject) => {
    const cancel = () => reject(new Error('cancelled'));
    channel.onmessage = ({ data }) => {
      if (!isRecord(data) || data.state !== state) return;
      if (data.token)
        resolve({ idToken: String(data.token), authorizationCode: String(data.code) || undefined });
      else if (data.error === 'access_denied') cancel();
      else reject(new Error(String(data.error)));
    };
    // A provider's page can cut the tie to its opener, and then looks closed while the player is still in it.
    // And the last page closes itself a moment before its answer arrives.
    life.every(
      POP_UP.lookEveryMs,
      () => popUp.closed && document.hasFocus() && life.after(POP_UP.lookEveryMs, cancel),
    );
    life.after(POP_UP.limitMs, cancel);
  });
}
