// An account plays one ranked match at a time, whatever its other devices ask.
import type { Fields } from '../../src/game/wire/backend/documents';
import { BackendError, ONE_RANKED_MATCH } from '../../src/game/wire/backend/protocol';
import { LONGEST_MATCH_MS } from './limits';
import type { Reader } from './store';
import { playedBy } from './store/filing';

type QueueEntry = Fields<'rankedQueue'>;

/**
 * The device that searched last knows best when its match is over, as after a crash: it names the `ticket` of that search.
 * Any other waits until the match is closed, or has grown too old.
 */
export async function demandNoMatchElsewhere(
  reader: Reader,
  { uid, ticket, lastTicket }: QueueEntry,
  ticketOfLastSearch: string | undefined,
): Promise<void> {
  if ([undefined, ticket, lastTicket].includes(ticketOfLastSearch)) return;
  const [since, sinceInLobby] = [reader.now - LONGEST_MATCH_MS.whole, reader.now - LONGEST_MATCH_MS.lobby];
  if (await isInMatch(reader, uid, since, sinceInLobby)) throw new BackendError('too-many', ONE_RANKED_MATCH);
}

/** In a match that was made since then. */
export async function isInMatch(
  reader: Reader,
  uid: string,
  since: number,
  sinceInLobby = since,
): Promise<boolean> {
  const counts = (['a', 'b'] as const).flatMap((column) => [
    reader.count(matchesOf(uid, column, sinceInLobby)),
    reader.count(matchesOf(playedBy(uid), column, since)),
  ]);
  return (await Promise.all(counts)).some((count) => count > 0);
}

function matchesOf(label: string, column: 'a' | 'b', since: number) {
  return { kind: 'rankedMatch', index: { column, label, order: 'DESC', above: since - 1 } } as const;
}
