// The connections of this process, by address. Here those are found that fill the server's memory.
import type { Duplex } from 'node:stream';
import { getHeapStatistics } from 'node:v8';
import type { WebSocket } from 'ws';
import { ADDRESS_MEMORY, USUAL_PLAYERS_PER_ADDRESS } from './limits';
import type { Outbox } from './outbox';
import type { Session } from './session';

interface Guest {
  socket: Pick<WebSocket, 'terminate'>;
  outbox: Pick<Outbox, 'length' | 'isStuck'>;
  session: Pick<Session, 'keptLength'>;
}

/** Null while it is still at the door. */
type Guests = Map<Duplex, Guest | null>;

export class Crowd {
  private readonly byAddress = new Map<string | null, Guests>();
  private readonly mostBytes: number;

  constructor(playersPerAddress: number) {
    const { bytes, ofHeap } = ADDRESS_MEMORY;
    const forPlayers = (bytes * playersPerAddress) / USUAL_PLAYERS_PER_ADDRESS;
    this.mostBytes = Math.min(forPlayers, getHeapStatistics().heap_size_limit * ofHeap);
  }

  countOf(address: string): number {
    return this.byAddress.get(address)?.size ?? 0;
  }

  enter(address: string | null, connection: Duplex): void {
    const guests: Guests = this.byAddress.get(address) ?? new Map();
    this.byAddress.set(address, guests.set(connection, null));
    connection.once('close', () => {
      if (!guests.get(connection)) this.leave(address, connection);
    });
  }

  /** From then on it counts until it leaves, which may be after its connection has closed. */
  seat(address: string | null, connection: Duplex, guest: Guest): void {
    this.byAddress.get(address)?.set(connection, guest);
  }

  leave(address: string | null, connection: Duplex): void {
    const guests = this.byAddress.get(address);
    if (guests?.delete(connection) && !guests.size) this.byAddress.delete(address);
  }

  /** Closes those that read nothing, and where an address takes too much, those that take the most. */
  closeGreedy(): void {
    for (const [address, guests] of this.byAddress) {
      const seated = [...guests.values()].filter((guest) => guest !== null);
      for (const { outbox, socket } of seated) if (outbox.isStuck) socket.terminate();
      if (address !== null) closeUntilItFits(seated, this.mostBytes);
    }
  }
}

function closeUntilItFits(guests: Guest[], mostBytes: number): void {
  const taken = guests.map((guest) => ({ guest, length: guest.outbox.length + guest.session.keptLength }));
  let total = taken.reduce((sum, { length }) => sum + length, 0);
  if (total <= mostBytes) return;
  taken.sort((one, other) => other.length - one.length);
  for (const { guest, length } of taken) {
    if (total <= mostBytes) return;
    guest.socket.terminate();
    total -= length;
  }
}
