// The ticket of a search. By it a device knows whether what is written in the account's name is its own doing, and the server
// which of the devices searched last.
import type { Backend } from '../../../base/backend';
import type { Store } from '../../../base/platform/storage';
import { keys } from '../../../game/core/keys';
import { ID_FORM } from '../../../game/wire/backend/paths';

export type TicketStore = Pick<Store, 'get' | 'set'>;

/** Where storage has no room, a page knows its last search by itself. */
const unstored = new WeakMap<Backend, string>();

export function lastTicketOf(backend: Backend, store: TicketStore): string | undefined {
  const remembered = unstored.get(backend) ?? store.get(keys.rankedTicket) ?? '';
  return ID_FORM.test(remembered) ? remembered : undefined;
}

export function rememberTicket(backend: Backend, store: TicketStore, id: string): void {
  if (store.set(keys.rankedTicket, id)) unstored.delete(backend);
  else unstored.set(backend, id);
}
