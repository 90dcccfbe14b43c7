// Keeps the guest's record up to date, so that a page that is reloaded, or closed for a while, knows what it has left.
import { backendIfOnline, serverNow } from '../../../../base/backend';
import type { DuelNet } from '../../../../base/net/transport';
import { party } from '../../match/party-hooks';
import { onlineEventOf } from '../drop-results';
import { type GuestRecord, writeGuestRecord } from '../guest-record';
import { resultStateOf, standingOf } from '../standing';
import type { MatchRun, NetLoopOptions } from './state';

const LAST_PLACE = { place: 10, total: 10, placeTotal: 10 };

/** From the start on: a page may well die while it loads the arena, behind the intro. */
export function noteSeat(net: DuelNet, options: NetLoopOptions): void {
  const record = recordOf(net, options, { ...LAST_PLACE, kills: 0 });
  if (record) writeGuestRecord(record);
}

/** Null for who is in no room, and so has no way back. */
export function guestRecordOf(run: MatchRun): GuestRecord | null {
  const { net, options, match, beganAt } = run;
  return recordOf(net, { ...options, terms: match.terms, beganAt }, knownStanding(run));
}

function recordOf(
  net: DuelNet,
  { terms, matchRoomId: roomId, seatUids, beganAt = Math.floor(serverNow()) }: NetLoopOptions,
  standing: GuestRecord['standing'],
): GuestRecord | null {
  const slot = net.mySlot;
  const uid = seatUids?.[slot] ?? backendIfOnline()?.uid;
  if (net.role === 'host' || !terms || !roomId || !uid) return null;
  return {
    roomId,
    beganAt,
    match: net.matchId,
    slot,
    uid,
    seats: seatUids ?? [],
    creature: terms.fighter.uid,
    isFunMatch: !terms.forTrophies,
    isPartyMatch: terms.origin === 'party',
    leader: party.leader?.(),
    event: onlineEventOf(net),
    standing,
    ts: Date.now(),
  };
}

/** The answer is due in every frame. Who closes the page in a ranked match has left it. */
export function keepGuestRecord(run: MatchRun): () => void {
  if (run.style === 'ranked') return () => {};
  let noted: string | undefined;
  return () => {
    const { frame, match, outAt, ending } = run;
    const news = `${frame?.na} ${match.kills}`;
    if (news === noted || outAt !== null || ending || !frame || frame.over) return;
    noted = news;
    const record = guestRecordOf(run);
    if (record) writeGuestRecord(record);
  };
}

/** What the player is paid for when the match breaks off. An event has no places, and pays as the last one. */
export function knownStanding({ style, frame, net, match }: MatchRun): GuestRecord['standing'] {
  const { kills } = match;
  if (style === 'ranked' || !frame) return null;
  if (style !== 'showdown') return { ...LAST_PLACE, kills };
  const { place, total, placeTotal } = standingOf(resultStateOf(frame, net.mySlot), net.mySlot);
  return { place, total, placeTotal, kills };
}
