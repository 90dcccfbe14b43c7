// A bot finishes the match for a player who dropped out. The host leaves its result, and the player claims it later.
// One whose link broke in the last moments has missed the end as well, so there is a result for everybody: whoever has
// been paid already keeps no record to claim it by.
import { connectBackend, doc, serverTime } from '../../../base/backend';
import { chosenFighter } from '../../../base/save/duel-roster';
import { report } from '../../../game/core/report';
import type { NetFrame } from '../../../game/wire/remote-view';
import { guardResults } from '../match/failures';
import { payAndShowResults } from '../match/hand-off';
import { showMatchScreen } from '../screens';
import { duel, resetMatchState, takeMatchToken } from '../state';
import { clearGuestRecord, type GuestRecord } from './guest-record';
import type { SeatUids } from './hooks';
import { resultStateOf, standingOf } from './standing';

export function writeDropResults(frame: NetFrame, roomId: string, seatUids: SeatUids): void {
  const result = resultStateOf(frame, 0);
  seatUids.forEach((uid, seat) => {
    if (seat === 0 || !uid || !frame.fighters[seat]) return;
    const fields = { uid, ...standingOf(result, seat), t: serverTime() };
    connectBackend()
      .then((backend) => backend.set(doc('dropResult', roomId, uid), fields))
      .catch((error) => report('match.results.write', error));
  });
}

/** True when there was one, and it is being shown. Only whoever takes the document away is paid. */
export async function claimDropResult(record: GuestRecord): Promise<boolean> {
  const claimed = await takeResult(record).catch((error) => report('match.results.claim', error));
  if (!claimed) return false;
  const total = Math.max(2, claimed.total);
  clearGuestRecord();
  takeMatchToken();
  resetMatchState(duel.myFighter ?? chosenFighter(), {});
  Object.assign(duel, { isFunMatch: record.isFunMatch, isPartyMatch: record.isPartyMatch });
  duel.isQuickMatch = !record.isFunMatch && !record.isPartyMatch;
  showMatchScreen();
  guardResults(() =>
    payAndShowResults(Math.min(claimed.place, total), total, claimed.placeTotal, { draw: claimed.draw }),
  );
  return true;
}

async function takeResult({ roomId, uid }: GuestRecord) {
  const backend = await connectBackend();
  if (backend.uid !== uid) return null;
  const ref = doc('dropResult', roomId, uid);
  return backend.transaction(async (step) => {
    const result = await step.read(ref);
    if (result) step.delete(ref);
    return result;
  });
}
