// The real server in the test's own process, with the real client on sockets made of function calls.
import { onTestFinished } from 'vitest';
import { type RunningBackend, startBackend } from '../../../../server/backend';
import { type Environment, throwawaySettings } from '../../../../server/backend/settings';
import type { Stored } from '../../../../server/backend/store/kinds';
import type { Fields } from '../../../game/wire/backend/documents';
import type { DocumentRef, Kind } from '../../../game/wire/backend/paths';
import type { Client } from '../client';
import type { Socket, SocketEvents } from '../client/link';
import { type PlayerOptions, signedInPlayer } from './players';

export interface RealBackend {
  running: RunningBackend;
  /** A new account, unless a token is given. */
  player(options?: PlayerOptions): Promise<Client>;
  /** Runs ahead of `Date.now`. The players learn of it at once. */
  clock: { now(): number; advance(ms: number): Promise<void> };
  /** Past all rules, as the operator can. */
  put<Of extends Kind>(ref: DocumentRef<Of>, fields: NoInfer<Stored[Of]>): Promise<void>;
  read<Of extends Kind>(ref: DocumentRef<Of>): Promise<Fields<Of> | null>;
}

/** Lasts until the test ends. */
export async function realBackend(environment: Environment = {}): Promise<RealBackend> {
  let ahead = 0;
  const now = () => Date.now() + ahead;
  const running = await startBackend(throwawaySettings(environment), now);
  const players: Client[] = [];
  onTestFinished(() => {
    for (const player of players) player.close();
    return running.close();
  });
  return {
    running,
    async player(options = {}) {
      const player = await signedInPlayer((events) => socketTo(running, events, options.address), options);
      players.push(player);
      return player;
    },
    clock: {
      now,
      async advance(ms) {
        ahead += ms;
        for (const player of players) player.wake();
        await running.sweep();
      },
    },
    put: async (ref, fields) => void (await running.store.step(null, [ref], (step) => step.put(ref, fields))),
    read: (ref) => running.store.reader().read(ref),
  };
}

export function socketTo(backend: RunningBackend, events: SocketEvents, address?: string): Socket {
  const soon = (work: () => void) => void Promise.resolve().then(work);
  const session = backend.accept({
    address: address ?? null,
    send: (text) => soon(() => events.received(text)),
    close: () => soon(events.closed),
  });
  soon(events.opened);
  return {
    send: (text) => soon(() => session.receive(text)),
    close: () => soon(() => session.end()),
    bufferedAmount: 0,
  };
}
