// The client in a page: a WebSocket to the server that the page came from, and the tokens in the device's storage.
import { keys } from '../../../game/core/keys';
import { MOST_FORMER_TOKENS, SOCKET_PATH } from '../../../game/wire/backend/protocol';
import { deployment } from '../../platform/deployment';
import { localStore } from '../../platform/storage';
import { onAway } from '../../platform/visibility';
import { copyAgain } from '../../save';
import { type Client, createClient } from './index';
import type { TokenStorage } from './keyring';
import type { Socket, SocketEvents } from './link';

const LONGEST_TOKEN = 100;

const storedTokens: TokenStorage = {
  read() {
    const former = localStore.getJson(keys.formerAuthTokens);
    const all = [localStore.get(keys.authToken), ...(Array.isArray(former) ? former : [])];
    return all.filter(isToken).slice(0, MOST_FORMER_TOKENS + 1);
  },
  // The former ones first: the one in use is replaced only where it has been kept.
  write([inUse, ...former]) {
    const isWritten = inUse
      ? localStore.setJson(keys.formerAuthTokens, former) && localStore.set(keys.authToken, inUse)
      : localStore.remove(keys.authToken) && localStore.remove(keys.formerAuthTokens);
    copyAgain();
    return isWritten;
  },
};

export function startPageClient(): Client {
  const client = createClient({ openSocket, tokens: storedTokens });
  onAway((away) => away || client.wake());
  for (const type of ['online', 'pageshow']) window.addEventListener(type, client.wake);
  document.addEventListener('resume', client.wake);
  return client;
}

export function openSocket({ opened, received, closed }: SocketEvents): Socket {
  const origin = deployment.backendOrigin || location.origin;
  const socket = new WebSocket(origin.replace(/^http/, 'ws') + SOCKET_PATH);
  socket.onopen = opened;
  socket.onmessage = ({ data }) => received(data);
  socket.onclose = closed;
  return socket;
}

function isToken(stored: unknown): stored is string {
  return typeof stored === 'string' && stored.length > 0 && stored.length <= LONGEST_TOKEN;
}
