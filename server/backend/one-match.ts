// An account plays one ranked match at a time, whatever its other devices ask.
import type { Fields } from '../../src/game/wire/backend/documents';
import { doc } from '../../src/game/wire/backend/paths';
import { BackendError, ONE_RANKED_MATCH } from '../../src/game/wire/backend/protocol';
import { LONGEST_MATCH_MS } from './limits';
import type { Reader } from './store';
import { playedBy } from './store/filing';

type QueueEntry = Fields<'rankedQueue'>;

/**
 * The device that searched last knows best when its match is over, as after a crash: it names the `ticket` of that search.
 * Any other waits until the match is closed, or has grown too old. Of what an earlier search has led to, nothing goes on.
 */
export async function demandNoMatchElsewhere(
  reader: Reader,
  { uid, ticket, lastTicket }: QueueEntry,
  ticketOfLastSearch: string | undefined,
): Promise<void> {
  if ([undefined, ticket, lastTicket].includes(ticketOfLastSearch)) return;
  const place = await reader.read(doc('rankedQueue', uid));
  const isPlaying = place?.status === 'matched';
  if (isPlaying && place.matchId === null) throw new BackendError('too-many', ONE_RANKED_MATCH);
  // Its rival may never close a match in which the other device has died.
  const since = reader.now - LONGEST_MATCH_MS[isPlaying ? 'whole' : 'unheard'];
  const sinceInLobby = reader.now - LONGEST_MATCH_MS.lobby;
  const newest = await Promise.all(
    matchesOf(uid, since, sinceInLobby).map((matches) => reader.find(matches, 1)),
  );
  // An older page copies no ticket of whom it has chosen.
  const isOfLastSearch = ({ p1Uid, p1Ticket, p2Ticket }: Fields<'rankedMatch'>) =>
    [undefined, ticketOfLastSearch].includes(p1Uid === uid ? p1Ticket : p2Ticket);
  if (newest.flat().some(({ fields }) => isOfLastSearch(fields)))
    throw new BackendError('too-many', ONE_RANKED_MATCH);
}

/** In a match that was made since then. */
export async function isInMatch(reader: Reader, uid: string, since: number): Promise<boolean> {
  const counts = await Promise.all(matchesOf(uid, since, since).map((matches) => reader.count(matches)));
  return counts.some((count) => count > 0);
}

function matchesOf(uid: string, since: number, sinceInLobby: number) {
  const search = (column: 'a' | 'b', label: string, from: number) =>
    ({ kind: 'rankedMatch', index: { column, label, order: 'DESC', above: from - 1 } }) as const;
  return (['a', 'b'] as const).flatMap((column) => [
    search(column, uid, sinceInLobby),
    search(column, playedBy(uid), since),
  ]);
}
