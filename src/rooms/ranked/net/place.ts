// An account's one place in the ranked queue. It stands there while one of its devices searches or plays, and keeps the
// others out meanwhile.
import {
  type Backend,
  BackendError,
  doc,
  errorCodeOf,
  ONE_RANKED_MATCH,
  serverTime,
} from '../../../base/backend';
import type { Lifetime } from '../../../base/platform/lifetime';
import { localStore } from '../../../base/platform/storage';
import { report } from '../../../game/core/report';
import { bandOf } from '../../../game/wire/backend/sizes';
import { lastTicketOf, rememberTicket, type TicketStore } from './tickets';

export interface Contender {
  name: string;
  rp: number;
  creatureIds: string[];
  /** Where this device remembers its last search. */
  store?: TicketStore;
}

interface Player extends Contender {
  /** Nothing against a bot. */
  matchId?: string | null;
  everyMs?: number;
}

const KEEP_PLACE_EVERY_MS = 30_000;
/** The line may break at any moment of a search, and who has searched very often is let in again after seconds. */
const PASSING = ['unavailable', 'too-many'];

export function entryOf({ uid }: Backend, { name, rp, creatureIds }: Contender) {
  return { uid, name, rp, band: bandOf(rp), creatureIds };
}

/**
 * For as long as a match lasts. Of one against a bot, which has no id, the server knows nothing else. A device that has died
 * keeps the others out no longer than its entry lives.
 */
export function keepPlace(
  life: Lifetime,
  connect: () => Promise<Backend>,
  { matchId = null, store = localStore, everyMs = KEEP_PLACE_EVERY_MS, ...contender }: Player,
): void {
  let ticket: string | undefined;
  async function renew(): Promise<void> {
    try {
      const backend = await connect();
      const place = doc('rankedQueue', backend.uid);
      if (!life.ended) ticket ??= lastTicketOf(backend, store) ?? newTicket(backend, store);
      await backend.transaction(async (step) => {
        const current = await step.read(place);
        const playing = { status: 'matched', matchId } as const;
        // The match may have begun without a line, or gone on without one for long.
        if (!current && !life.ended)
          step.set(place, { ...entryOf(backend, contender), ticket, ...playing, queuedAt: serverTime() });
        if (!current || current.ticket !== ticket) return;
        if (life.ended) step.delete(place);
        else step.update(place, playing);
      });
    } catch (error) {
      if (!isPassing(error) && !isPlayingElsewhere(error)) report('ranked.queue.keep', error);
    }
  }
  life.every(everyMs, renew);
  life.add(() => void renew());
  // The line may have been gone as the search ended.
  void renew();
}

export function isPassing(error: unknown): boolean {
  return PASSING.includes(errorCodeOf(error) ?? '') && !isPlayingElsewhere(error);
}

export function isPlayingElsewhere(error: unknown): boolean {
  return error instanceof BackendError && error.detail === ONE_RANKED_MATCH;
}

function newTicket(backend: Backend, store: TicketStore): string {
  const id = backend.newId();
  rememberTicket(backend, store, id);
  return id;
}
