// The real client outside a browser, for tests and the bench.
import { WebSocket } from 'ws';
import { SOCKET_PATH } from '../../../game/wire/backend/protocol';
import { type Client, createClient } from '../client';
import type { LinkOptions } from '../client/link';

export interface PlayerOptions {
  /** The device's storage. Two players with the same one are two tabs. */
  device?: { token: string | null; formerTokens?: readonly string[] };
  /** Without one the player sits at this machine, which has no limits. */
  address?: string;
}

export async function signedInPlayer(
  openSocket: LinkOptions['openSocket'],
  { device = { token: null } }: PlayerOptions = {},
): Promise<Client> {
  const client = createClient({
    openSocket,
    tokens: {
      read: () => (device.token ? [device.token, ...(device.formerTokens ?? [])] : []),
      write([token = null, ...formerTokens]) {
        device.token = token;
        device.formerTokens = formerTokens;
        return true;
      },
    },
  });
  await client.signedIn;
  return client;
}

export function socketAddress(origin: string): string {
  return origin.replace('http://localhost', 'ws://127.0.0.1') + SOCKET_PATH;
}

/**
 * The server of the tests takes the addresses of loopback for those of the world: whoever comes from 127.51.100.7 is at
 * 198.51.100.7 to it. An IPv6 address is named as a proxy would do it.
 */
export function comingFrom(address: string): { localAddress?: string; headers?: Record<string, string> } {
  if (address.includes(':')) return { headers: { 'X-Forwarded-For': address } };
  return { localAddress: address.replace(/^\d+/, '127') };
}

/** Over a real WebSocket. */
export function playerAt(origin: string, options?: PlayerOptions): Promise<Client> {
  return signedInPlayer(({ opened, received, closed }) => {
    const from = options?.address ? comingFrom(options.address) : {};
    const socket = new WebSocket(socketAddress(origin), from);
    socket.on('open', opened).on('close', closed).on('error', closed);
    return socket.on('message', (data) => received(data.toString()));
  }, options);
}
