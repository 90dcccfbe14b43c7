// The connections of this process, by address. Here those are found that fill the server's memory.
import type { Duplex } from 'node:stream';
import type { WebSocket } from 'ws';
import { ADDRESS_BYTES } from './limits';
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

  countOf(address: string): number {
    return this.byAddress.get(address)?.size ?? 0;
  }

  enter(address: string | null, connection: Duplex): void {
    const guests: Guests = this.byAddress.get(address) ?? new Map();
    this.byAddress.set(address, guests.set(connection, null));
    connection.once('close', () => {
      guests.delete(connection);
      if (!guests.size && this.byAddress.get(address) === guests) this.byAddress.delete(address);
    });
  }

  seat(address: string | null, connection: Duplex, guest: Guest): void {
    this.byAddress.get(address)?.set(connection, guest);
  }

  /** Closes those that read nothing, and where an address takes too much, those that take the most. */
  closeGreedy(): void {
    for (const [address, guests] of this.byAddress) {
      const seated = [...guests.values()].filter((guest) => guest !== null);
      for (const { outbox, socket } of seated) if (outbox.isStuck) socket.terminate();
      if (address !== null) closeUntilItFits(seated);
    }
  }
}

function closeUntilItFits(guests: Guest[]): void {
  const taken = guests.map((guest) => ({ guest, length: guest.outbox.length + guest.session.keptLength }));
  let total = taken.reduce((sum, { length }) => sum + length, 0);
  if (total <= ADDRESS_BYTES) return;
  taken.sort((one, other) => other.length - one.length);
  for (const { guest, length } of taken) {
    if (total <= ADDRESS_BYTES) return;
    guest.socket.terminate();
    total -= length;
  }
}
