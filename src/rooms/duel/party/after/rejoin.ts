// A guest whose page was reloaded during a match goes back into it, or is paid what a bot has made of it meanwhile.
import { type Backend, backendIfOnline, connectBackend, doc, serverNow } from '../../../../base/backend';
import { roomService } from '../../../../base/net/room-service';
import { Lifetime } from '../../../../base/platform/lifetime';
import { isTabLockHeld } from '../../../../base/platform/tab-locks';
import { chosenFighter } from '../../../../base/save/duel-roster';
import { openTransition } from '../../../../base/ui/feel/transition';
import { closeLayers } from '../../../../base/ui/overlays';
import { report } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import { memberOf } from '../../../../game/meta/party/members';
import { snapshotParty } from '../../../../game/meta/party/snapshot';
import { guardStart } from '../../match/failures';
import { claimDropResult } from '../../online/drop-results';
import { clearGuestRecord, type GuestRecord, readGuestRecord } from '../../online/guest-record';
import { leaveForMatch } from '../../online/open-room';
import { runNetLoop } from '../../online/run';
import { connectGuest } from '../../online/seating';
import { makeRematchScope, online, prepareOnline } from '../../online/state';
import { duel } from '../../state';
import { LONG_TOAST_MS, toast } from '../../util';
import { keepRoom, membership } from '../lobby/membership';
import { party } from '../state';
import { returnToPartyLobby, waitsAfterMatch } from './return';

const RECORD_HOLDS_MS = 600_000;
const RECONNECT_LIMIT_MS = 12_000;

export async function attemptGuestReconnect(): Promise<void> {
  const record = readGuestRecord();
  if (!record || Date.now() - record.ts > RECORD_HOLDS_MS) {
    clearGuestRecord();
    return;
  }
  if (await isTabLockHeld('mv-online-seat')) return;
  const words = {
    kicker: t('net.reconnect.kicker'),
    title: t('net.reconnect.title'),
    sub: t('net.reconnect.sub'),
  };
  const overlay = openTransition({ ...words, spinner: true });
  overlay.el.id = 'mvReconnectOverlay';
  closeLayers();
  prepareOnline(record.isPartyMatch ? 'party' : 'quick', chosenFighter());
  Object.assign(duel, {
    isFunMatch: record.isFunMatch,
    isQuickMatch: !record.isFunMatch && !record.isPartyMatch,
  });
  const isBack = await comeBack(record).catch((error) => report('net.reconnect', error));
  overlay.close();
  if (isBack) return;
  // Without a backend nothing is known yet: the next start may still find the match, or its result.
  if (backendIfOnline()) clearGuestRecord();
  toast(t('net.reconnect.failed'), LONG_TOAST_MS);
  if (waitsAfterMatch()) returnToPartyLobby();
}

/** One step after the other, so that nothing is paid twice and no match starts over the lobby. */
async function comeBack(record: GuestRecord): Promise<boolean> {
  const backend = await connectBackend(RECONNECT_LIMIT_MS).catch(() => null);
  if (backend?.uid !== record.uid) return false;
  if (record.isPartyMatch) await recallParty(backend, record.roomId);
  return (await claimDropResult(record)) || (await rejoinMatch(backend, record)) || claimDropResult(record);
}

/** The seat is still held, and the others expect the player back after the match. */
async function recallParty(backend: Backend, roomId: string): Promise<void> {
  const room = await backend.read(doc('room', roomId));
  const place = room && memberOf(room, backend.uid)?.place;
  if (!room || !place) return;
  party.snapshot = snapshotParty(room, backend.uid, serverNow());
  online.rematch = makeRematchScope('party', roomId, room);
  keepRoom(membership(backend, roomId, place, room.hostUid));
}

async function rejoinMatch(backend: Backend, { roomId, uid, slot, seats }: GuestRecord): Promise<boolean> {
  const waiting = new Lifetime('net.reconnect');
  const hasEnded = new Promise<void>((resolve) => waiting.add(resolve));
  const sigId = `rejoin-${uid}-${Math.floor(serverNow())}`;
  let hasStarted = false;
  await backend.set(doc('rejoin', roomId, uid), { uid, slot, sigId, joinedAt: serverNow() });
  waiting.after(RECONNECT_LIMIT_MS, () => waiting.end());
  const net = await connectGuest({
    rejoin: { uid, slot },
    fighter: chosenFighter(),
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
  closeLayers();
  leaveForMatch();
  const { rematch } = online;
  guardStart(() =>
    runNetLoop(net, { matchRoomId: roomId, seatUids: seats, partyHost: duel.isPartyMatch, rematch }),
  );
  return true;
}
