// The server may hold only so many connections at once, so one address gets no more than its players need. Behind a proxy
// all come from the proxy's, which has limits of its own.
import type { Server, Socket } from 'node:net';
import { addressOf } from './addresses';
import { CONNECTIONS_PER_PLAYER } from './limits';
import type { BackendSettings } from './settings';

export function boundConnections(
  server: Pick<Server, 'on'>,
  { trustedProxies, playersPerAddress }: Pick<BackendSettings, 'trustedProxies' | 'playersPerAddress'>,
): void {
  if (trustedProxies) return;
  const counts = new Map<string, number>();
  server.on('connection', (socket: Socket) => {
    const address = addressOf({ socket, headers: {} }, 0);
    if (address === null) return;
    const count = (counts.get(address) ?? 0) + 1;
    if (count > playersPerAddress * CONNECTIONS_PER_PLAYER) {
      socket.destroy();
      return;
    }
    counts.set(address, count);
    socket.once('close', () => {
      const left = (counts.get(address) ?? 1) - 1;
      if (left) counts.set(address, left);
      else counts.delete(address);
    });
  });
}
