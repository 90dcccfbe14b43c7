// The client in a page: a WebSocket to the server that the page came from, and the token in the device's storage.
import { keys } from '../../../game/core/keys';
import { SOCKET_PATH } from '../../../game/wire/backend/protocol';
import { deployment } from '../../platform/deployment';
import { localStore } from '../../platform/storage';
import { onAway } from '../../platform/visibility';
import { type Client, createClient } from './index';
import type { Socket, SocketEvents } from './link';

export function startPageClient(): Client {
  // Where nothing can be stored, the account lasts as long as the page.
  let unstoredToken: string | null = null;
  const client = createClient({
    openSocket,
    token: {
      read: () => unstoredToken ?? localStore.get(keys.authToken),
      write(token) {
        unstoredToken = localStore.set(keys.authToken, token) ? null : token;
      },
    },
  });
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
