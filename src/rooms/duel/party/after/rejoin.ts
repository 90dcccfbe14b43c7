// A guest whose page was reloaded during a match goes back into it, or is paid what a bot has made of it meanwhile.

import { type Backend, backendIfOnline, connectBackend, doc, serverNow } from '../../../../base/backend';
import { roomService } from '../../../../base/net/room-service';
import { Lifetime } from '../../../../base/platform/lifetime';
import { isBookedElsewhere, isTabLockHeld } from '../../../../base/platform/tab-locks';
import { S } from '../../../../base/save';
import { openTransition } from '../../../../base/ui/feel/transition';
import { menusAreShown } from '../../../../base/ui/navigation';
import { closeLayers } from '../../../../base/ui/overlays';
import { report } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import { accountOf } from '../../../../game/meta/matches/accounts';
import { memberOf, type PartyRoom } from '../../../../game/meta/party/members';
import { USUAL_MODE } from '../../../../game/meta/party/modes';
import { guardStart } from '../../match/failures';
import {
  clearGuestRecord,
  type GuestRecord,
  matchIdOf,
  mayStillRun,
  readGuestRecord,
} from '../../online/guest-record';
import {
  claimLate,
  followBrokenOff,
  isResultOf,
  matchOf,
  payFoundResult,
  payLostMatch,
  termsOf,
} from '../../online/lost-match';
import { leaveForMatch } from '../../online/open-room';
import { runNetLoop } from '../../online/run';
import { connectGuest } from '../../online/seating';
import { makeRematchScope } from '../../online/state';
import type { RematchScope } from '../../types';
import { LONG_TOAST_MS, toast } from '../../util';
import { enterMatch, membership } from '../lobby/membership';
import { awaitLostLeader, goIntoMatch, party } from '../state';
import { untilOnline } from '../until-online';
import { snapshotFrom } from './reload';
import { takeBackFarewell } from './rematch';
import { LONGEST_OUTAGE_MS, returnToPartyLobby, waitsAfterMatch } from './return';

const RECONNECT_LIMIT_MS = 12_000;

export async function attemptGuestReconnect(): Promise<void> {
  followUnlessElsewhere().catch((error) => report('match.results.claim', error));
  const record = readGuestRecord();
  if (!record) {
    clearGuestRecord();
    return;
  }
  if (await isTabLockHeld('mv-online-seat')) return;
  if (accountOf(S, matchIdOf(record))) {
    // A page that ends once more on the way still needs it.
    if (await findParty(record)) forgetRecord(record);
    return;
  }
  if (!mayStillRun(record)) {
    await claimLate(record).catch((error) => report('match.results.claim', error));
    return;
  }
  const words = {
    kicker: t('net.reconnect.kicker'),
    title: t('net.reconnect.title'),
    sub: t('net.reconnect.sub'),
  };
  const overlay = openTransition({ ...words, spinner: true });
  overlay.el.id = 'mvReconnectOverlay';
  closeLayers();
  const isBack = await comeBack(record).catch((error) => report('net.reconnect', error));
  overlay.close();
  if (isBack) return;
  const isOwn = (backendIfOnline()?.uid ?? record.uid) === record.uid;
  const isPaid = isOwn && payLostMatch(record, matchOf(record));
  clearGuestRecord();
  if (!isPaid) {
    toast(t('net.reconnect.failed'), LONG_TOAST_MS);
    if (waitsAfterMatch()) returnToPartyLobby();
  }
  await findParty(record);
}

/** By now there can be the record of another match. */
function forgetRecord(record: GuestRecord): void {
  const current = readGuestRecord();
  if (current && matchIdOf(current) === matchIdOf(record)) clearGuestRecord();
}

/** The match is over for this player, and the line may be away for a while. False when it stays away. */
function findParty(record: GuestRecord): Promise<boolean> {
  return untilOnline(() => goBackToParty(record), undefined, LONGEST_OUTAGE_MS).then(
    () => true,
    (error) => {
      report('party.return', error);
      return false;
    },
  );
}

async function goBackToParty(record: GuestRecord): Promise<void> {
  if (!record.isPartyMatch || !mayStillRun(record)) return;
  const backend = await connectBackend(RECONNECT_LIMIT_MS);
  const isOwn = backend.uid === record.uid;
  // What the match came to may be on screen by now, and leads there as well.
  if (isOwn && (await recallParty(backend, record)) && menusAreShown()) returnToPartyLobby();
}

/** One step after the other, so that nothing is paid twice and no match starts over the lobby. */
async function comeBack(record: GuestRecord): Promise<boolean> {
  const backend = await connectBackend(RECONNECT_LIMIT_MS).catch(() => null);
  if (backend?.uid !== record.uid) return false;
  const { uid, leader, isPartyMatch } = record;
  // It gathers its party anew after a quick match.
  if (leader && !isPartyMatch && !party.lobby)
    goIntoMatch(snapshotFrom({ uid, hostUid: leader.uid, mode: USUAL_MODE, others: [leader] }));
  const room = isPartyMatch ? await recallParty(backend, record) : null;
  const rematch = room && makeRematchScope('party', record.roomId, room);
  const claim = () => claimResult(backend, record, rematch);
  return (await claim()) || (await rejoinMatch(backend, record, rematch ?? friendsOf(record))) || claim();
}

/** A friendly room is gone by now, and the names with it. */
function friendsOf({ roomId: key, seats, isFunMatch, isPartyMatch }: GuestRecord): RematchScope | null {
  const [hostUid] = seats;
  if (!hostUid || !isFunMatch || isPartyMatch) return null;
  return { kind: 'friendly', key, hostUid, members: seats.filter((uid) => uid !== null), names: {} };
}

async function claimResult(
  backend: Backend,
  record: GuestRecord,
  rematch: RematchScope | null,
): Promise<boolean> {
  const reading = backend.read(doc('dropResult', record.roomId, record.uid));
  const found = await reading.catch((error) => {
    report('match.results.claim', error);
    return null;
  });
  return isResultOf(record, found) && payFoundResult(matchOf(record, rematch), found);
}

/** The seat is still held, and the others expect the player back after the match. */
async function recallParty(backend: Backend, { roomId, seats }: GuestRecord): Promise<PartyRoom | null> {
  const room = await backend.read(doc('room', roomId));
  // The player may have gone to another party, or is back in this one.
  if (party.lobby || party.kept) return null;
  // The leader may have reloaded its page as well.
  if (!room && seats[0]) awaitLostLeader(seats[0]);
  const place = room && memberOf(room, backend.uid)?.place;
  if (!room || !place) return null;
  enterMatch(membership(backend, roomId, place, room.hostUid), room, true);
  return room;
}

async function rejoinMatch(
  backend: Backend,
  record: GuestRecord,
  rematch: RematchScope | null,
): Promise<boolean> {
  const { roomId, beganAt, uid, slot, seats } = record;
  const terms = termsOf(record);
  const waiting = new Lifetime('net.reconnect');
  const hasEnded = new Promise<void>((resolve) => waiting.add(resolve));
  const sigId = `rejoin-${uid}-${Math.floor(serverNow())}`;
  let hasStarted = false;
  await backend.set(doc('rejoin', roomId, uid), { uid, slot, sigId, joinedAt: serverNow() });
  waiting.after(RECONNECT_LIMIT_MS, () => waiting.end());
  const net = await connectGuest({
    rejoin: { uid, slot },
    fighter: terms.fighter,
    signal: roomService(backend).makeSignal(roomId, 'guest', sigId, { expect: seats[0] ?? undefined }),
    onStatus: (status) => ['failed', 'start-failed', 'version-mismatch'].includes(status) && waiting.end(),
    onStart() {
      hasStarted = !waiting.ended;
      waiting.end();
    },
  });
  await hasEnded;
  if (!hasStarted) {
    net.close();
    return false;
  }
  if (rematch) takeBackFarewell(rematch);
  closeLayers();
  leaveForMatch();
  const partyHost = record.isPartyMatch;
  guardStart(() =>
    runNetLoop(net, { terms, matchRoomId: roomId, beganAt, seatUids: seats, partyHost, rematch }),
  );
  return true;
}

/** A tab that has no room to save what it booked can't tell this one of it: the rest would be paid in both. */
async function followUnlessElsewhere(): Promise<void> {
  if (!(await isBookedElsewhere('mv-match-due'))) await followBrokenOff();
}
