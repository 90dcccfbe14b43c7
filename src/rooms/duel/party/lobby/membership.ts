// Holding a place in a party's room, and letting go of it.

import { type Backend, doc, errorCodeOf, serverNow } from '../../../../base/backend';
import { trustedTime } from '../../../../base/platform/clock';
import { Lifetime } from '../../../../base/platform/lifetime';
import { visibleInterval } from '../../../../base/platform/visible-interval';
import { S } from '../../../../base/save';
import { currentView, go, menusAreShown, render } from '../../../../base/ui/navigation';
import { closeLayers } from '../../../../base/ui/overlays';
import { setFields } from '../../../../game/core/records';
import { report } from '../../../../game/core/report';
import {
  type PartyRoom,
  type Place,
  type RoomWrite,
  seatClearWrite,
} from '../../../../game/meta/party/members';
import { currentDailyTitle } from '../../../../game/meta/progression/daily-login';
import { matchLog } from '../../host/log';
import { teardownMatchView } from '../../match/exit';
import { closeResults } from '../../results';
import { returnToMenus } from '../../screens';
import { LONG_TOAST_MS, toast } from '../../util';
import { forgetNote } from '../after/note';
import { type Lobby, type Membership, party, setPartyReturn } from '../state';

const HEARTBEAT_MS = 60_000;
/** The room has gone, or the leader has freed the seat already. */
const NOTHING_TO_GIVE_UP = ['not-found', 'permission-denied'];

export function membership(backend: Backend, roomId: string, place: Place, hostUid: string): Membership {
  const ref = doc('room', roomId);
  const release = () => (place === 'host' ? backend.delete(ref) : backend.update(ref, seatClearWrite(place)));
  return {
    roomId,
    place,
    hostUid,
    uid: backend.uid,
    life: new Lifetime('lobby'),
    write: (fields) => backend.update(ref, fields),
    giveUp: () =>
      release().catch((error) => {
        if (!NOTHING_TO_GIVE_UP.includes(errorCodeOf(error) ?? '')) report('lobby.leave', error);
      }),
  };
}

/** Makes it the one lobby of the page. */
export function enterLobby(held: Membership, room: PartyRoom): Lobby {
  const lobby: Lobby = {
    ...held,
    room,
    net: null,
    pending: new Map(),
    seatWrite: Promise.resolve(),
    countdown: null,
    isStartSent: false,
    hasStarted: false,
  };
  void leaveLobby();
  forgetNote();
  party.lobby = lobby;
  lobby.life.add(() => {
    party.lobby = null;
  });
  lobby.life.listen(window, 'pagehide', () => leaveLobby());
  return lobby;
}

/** Holds the place through a match. A guest's outlives a reload, since it may rejoin. */
export function keepRoom(held: Membership): void {
  const kept = { ...held, life: new Lifetime('lobby') };
  forgetNote();
  party.kept = kept;
  kept.life.add(() => {
    party.kept = null;
  });
  if (kept.place !== 'host') return;
  keepAlive(kept);
  kept.life.listen(window, 'pagehide', giveUpKeptRoom);
}

export function giveUpKeptRoom(): void {
  const { kept } = party;
  kept?.life.end();
  void kept?.giveUp();
}

/** Every write also puts off the room's expiry. */
export function keepAlive(held: Membership): void {
  held.life.add(
    visibleInterval(() => writeQuietly(held, { seenAt: serverNow() }, 'lobby.heartbeat'), HEARTBEAT_MS).stop,
  );
}

/** For a write that nobody waits for: the room's next version tells whether it was made. */
export function writeQuietly({ life, write }: Membership, fields: RoomWrite, tag: string): void {
  if (!life.ended) write(fields).catch((error) => life.ended || report(tag, error));
}

export async function leaveLobby({ keepRoom: keepsRoom = false } = {}): Promise<void> {
  const { lobby } = party;
  if (!lobby) return;
  matchLog('kick', { where: 'leaveLobby', why: `${lobby.place}:${lobby.room.mode}` });
  lobby.life.end();
  render();
  if (!keepsRoom) await lobby.giveUp();
}

/** For good, and nobody is waited for any more. */
export function leaveParty(why?: string): void {
  void leaveLobby();
  giveUpKeptRoom();
  forgetNote();
  setFields(party, { arrival: null, rematchAt: null, isComingBack: false });
  setPartyReturn(null);
  if (why && !party.isMoving) toast(why, LONG_TOAST_MS);
}

/** From wherever the player is, a match included. */
export function showLobby(): void {
  closeLayers();
  if (currentView() !== 'home') go('home');
  if (menusAreShown()) return;
  closeResults();
  teardownMatchView();
  returnToMenus();
}

export function ownTitleId(): string | null {
  return currentDailyTitle(S, trustedTime.now())?.id ?? null;
}
