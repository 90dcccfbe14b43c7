// A bot finishes the match for a player who dropped out. The host leaves its result, and the player claims it later.
// One whose link broke in the last moments has missed the end as well, so there is a result for everybody: whoever has
// been paid already keeps no record to claim it by.
import { type Backend, connectBackend, doc, errorCodeOf, serverTime } from '../../../base/backend';
import type { DuelHost, DuelNet } from '../../../base/net/transport';
import { Lifetime } from '../../../base/platform/lifetime';
import { report } from '../../../game/core/report';
import { MINUTE_MS } from '../../../game/core/time-units';
import { type SeatEnd, seatEnd } from '../match/party-results';
import type { OnlineEvent } from './guest-record';
import type { SeatUids } from './hooks';
import { resultStateOf, standingOf } from './standing';

const WRITE_MS = { again: 10_000, inAll: 10 * MINUTE_MS };
/** Older than every match. An earlier version, which would pay an event as a Showdown, passes over such a result. */
const UNREAD_BEFORE = 0;

export function writeDropResults(net: DuelHost, roomId?: string | null, seatUids?: SeatUids | null): void {
  const frame = net.getRenderState();
  if (!frame || !roomId) return;
  const kind = endKindOf(net);
  seatUids?.forEach((uid, seat) => {
    if (seat === 0 || !uid || !frame.fighters[seat]) return;
    const state = resultStateOf(frame, seat);
    const fields = {
      uid,
      ...standingOf(state, seat),
      t: kind === 'showdown' ? serverTime() : UNREAD_BEFORE,
      match: net.matchId,
      end: seatEnd(kind, state, net.santaIdx),
    };
    void keepWriting((backend) => backend.set(doc('dropResult', roomId, uid), fields));
  });
}

/** The kind that a match pays as. */
export function endKindOf({ arenaKind, santaIdx }: DuelNet): SeatEnd['kind'] {
  if (arenaKind?.startsWith('heist')) return 'heist';
  return santaIdx >= 0 ? 'santa' : 'showdown';
}

/** Undefined for a Showdown. */
export function onlineEventOf(net: DuelNet): OnlineEvent | undefined {
  const kind = endKindOf(net);
  return kind === 'showdown' ? undefined : kind;
}

/** The server may be away at the very moment when the match ends. */
async function keepWriting(write: (backend: Backend) => Promise<void>): Promise<void> {
  const givesUpAt = Date.now() + WRITE_MS.inAll;
  const life = new Lifetime('match.results.write');
  for (let isWritten = false; !isWritten; ) {
    isWritten = await connectBackend()
      .then(write)
      .then(
        () => true,
        (error) => {
          const mayTryAgain = errorCodeOf(error) === 'unavailable' && Date.now() < givesUpAt;
          if (!mayTryAgain) report('match.results.write', error);
          return !mayTryAgain;
        },
      );
    if (!isWritten) await life.wait(WRITE_MS.again);
  }
}
