// The game's door to its backend. It is small enough for the first script: the client is loaded at the first call.
import { BackendError } from '../../game/wire/backend/protocol';
import { untilSignInIsBack } from '../save';
import type { Client } from './client';
import type { Backend, BackendStatus } from './port';
import { leaveFormerAccount } from './signing-out';

export type { Fields, Found } from '../../game/wire/backend/documents';
export { doc } from '../../game/wire/backend/paths';
export { BackendError, errorCodeOf, ONE_RANKED_MATCH } from '../../game/wire/backend/protocol';
export { increment, query, remove, serverTime, write } from '../../game/wire/backend/requests';
export type { Backend, BackendStatus, ListChange, Transaction } from './port';

const CONNECT_LIMIT_MS = 10_000;

let loading: Promise<Client> | undefined;
let entering: Promise<void> | undefined;
let connected: Backend | undefined;

/** The one backend of the page, signed in. Fails with `unavailable` after `limitMs`; the next call waits again. */
export function connectBackend(limitMs = CONNECT_LIMIT_MS): Promise<Backend> {
  if (connected) return Promise.resolve(connected);
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new BackendError('unavailable', 'backend')), limitMs);
    whenBackendConnects()
      .then(resolve, reject)
      .finally(() => clearTimeout(timer));
  });
}

/** For work in the background, which may as well start in an hour: it waits as long as it takes. */
export async function whenBackendConnects(): Promise<Backend> {
  const client = await loadClient();
  entering ??= client.signedIn.then(() => leaveFormerAccount(client, () => whenBackendIs('online')));
  await entering;
  connected = client;
  return client;
}

/** Resolves when the backend is first found to be so. */
export async function whenBackendIs(status: BackendStatus): Promise<void> {
  const client = await loadClient();
  if (client.status === status) return;
  await new Promise<void>((resolve) => client.onStatus((now) => now === status && resolve()));
}

/** The backend if it can be reached at this moment. For what must not wait, such as a match against bots. */
export function backendIfOnline(): Backend | undefined {
  return connected?.status === 'online' ? connected : undefined;
}

/** The server's clock; the device's own until the server has been heard. */
export function serverNow(): number {
  return connected?.serverNow() ?? Date.now();
}

function loadClient(): Promise<Client> {
  loading ??= Promise.all([import('./client/page-client'), untilSignInIsBack()]).then(
    ([{ startPageClient }]) => startPageClient(),
    () => {
      loading = undefined;
      throw new BackendError('unavailable', 'client');
    },
  );
  return loading;
}
