// A bot finishes the match for a player who dropped out. The host leaves its result, and the player claims it later.
// One whose link broke in the last moments has missed the end as well, so there is a result for everybody: whoever has
// been paid already keeps no record to claim it by.
import { type Backend, connectBackend, doc, errorCodeOf, serverTime } from '../../../base/backend';
import { Lifetime } from '../../../base/platform/lifetime';
import { report } from '../../../game/core/report';
import { RESULT_HOLDS_MS } from '../../../game/meta/matches/accounts';
import type { NetFrame } from '../../../game/wire/remote-view';
import type { SeatUids } from './hooks';
import { resultStateOf, standingOf } from './standing';

const WRITE_AGAIN_MS = 10_000;

export function writeDropResults(frame: NetFrame, roomId: string, seatUids: SeatUids): void {
  const result = resultStateOf(frame, 0);
  seatUids.forEach((uid, seat) => {
    if (seat === 0 || !uid || !frame.fighters[seat]) return;
    const fields = { uid, ...standingOf(result, seat), t: serverTime() };
    void keepWriting((backend) => backend.set(doc('dropResult', roomId, uid), fields));
  });
}

/** The server may be away at the very moment when the match ends. */
async function keepWriting(write: (backend: Backend) => Promise<void>): Promise<void> {
  const givesUpAt = Date.now() + RESULT_HOLDS_MS;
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
    if (!isWritten) await life.wait(WRITE_AGAIN_MS);
  }
}
