// Holding a place in a party's room, and letting go of it.

import { type Backend, doc, errorCodeOf, serverNow } from '../../../../base/backend';
import { trustedTime } from '../../../../base/platform/clock';
import { Lifetime } from '../../../../base/platform/lifetime';
import { holdTabLock } from '../../../../base/platform/tab-locks';
import { visibleInterval } from '../../../../base/platform/visible-interval';
import { S } from '../../../../base/save';
import { currentView, go, menusAreShown, render } from '../../../../base/ui/navigation';
import { closeLayers } from '../../../../base/ui/overlays';
import { setFields } from '../../../../game/core/records';
import { report } from '../../../../game/core/report';
import {
  type PartyRoom,
  type PartySeat,
  type Place,
  type RoomWrite,
  seatClearWrite,
} from '../../../../game/meta/party/members';
import { snapshotParty } from '../../../../game/meta/party/snapshot';
import { currentDailyTitle } from '../../../../game/meta/progression/daily-login';
import { seatWrite } from '../../../../game/wire/backend/seats';
import { matchLog } from '../../host/log';
import { teardownMatchView } from '../../match/exit';
import { closeResults } from '../../results';
import { returnToMenus } from '../../screens';
import { LONG_TOAST_MS, toast } from '../../util';
import { forgetNote } from '../after/note';
import { beAlone, gatherIn, goIntoMatch, type KeptRoom, type Lobby, type Membership, party } from '../state';
import { untilOnline } from '../until-online';

const HEARTBEAT_MS = 60_000;
/** The room has gone, or the leader has freed the seat already. */
const NOTHING_TO_GIVE_UP = ['not-found', 'permission-denied'];

let isMovingOn = false;

export function membership(backend: Backend, roomId: string, place: Place, hostUid: string): Membership {
  const ref = doc('room', roomId);
  const freeSeat = (seat: PartySeat, mayBeBack: boolean) =>
    backend.update(ref, { ...seatClearWrite(seat), ...seatWrite(seat, { Away: mayBeBack }) });
  // A seat is freed at once or by the leader, for the guest may be back in it by the time that there is a line.
  const removeRoom = () => untilOnline(() => backend.delete(ref));
  return {
    roomId,
    place,
    hostUid,
    uid: backend.uid,
    life: new Lifetime('lobby'),
    write: (fields) => backend.update(ref, fields),
    watch: (follow) => backend.watch(ref, follow),
    giveUp: ({ mayBeBack } = { mayBeBack: false }) =>
      (place === 'host' ? removeRoom() : freeSeat(place, mayBeBack)).catch((error) => {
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
    sentInvites: new Map(),
    reloading: new Map(),
    seatWrite: Promise.resolve(),
    countdown: null,
    isStartSent: false,
    hasStarted: false,
  };
  void leaveLobby();
  // Who sits down elsewhere does not come back to the room of the last match.
  if (party.kept?.roomId !== held.roomId) giveUpKeptRoom();
  forgetNote();
  gatherIn(lobby);
  keepFromCopies(lobby);
  lobby.life.listen(window, 'pagehide', () => leaveLobby({ mayBeBack: true }));
  return lobby;
}

/** With the others of the party. Where the room is kept, all find back to it afterwards. */
export function enterMatch(held: Membership, room: PartyRoom, isKept: boolean): void {
  const snapshot = snapshotParty(room, held.uid, serverNow());
  goIntoMatch(snapshot, snapshot && isKept ? keepRoom(held) : null);
}

/** Holds the place through a match. A guest's outlives a reload, since it may rejoin. */
function keepRoom(held: Membership): KeptRoom {
  const kept: KeptRoom = { ...held, life: new Lifetime('lobby') };
  keepFromCopies(kept);
  if (kept.place === 'host') {
    keepAlive(kept);
    giveUpAtPageEnd(kept);
    return kept;
  }
  // The match has a record of its own.
  forgetNote();
  const hear = (lastRoom: PartyRoom | null) => lastRoom && setFields(kept, { lastRoom });
  kept.life.add(kept.watch(hear));
  return kept;
}

function giveUpKeptRoom(options?: { mayBeBack: boolean }): void {
  const { kept } = party;
  kept?.life.end();
  void kept?.giveUp(options);
}

export function giveUpAtPageEnd({ life }: KeptRoom): void {
  life.listen(window, 'pagehide', () => giveUpKeptRoom({ mayBeBack: true }));
}

/** The lock by which a tab that is copied, its note of the party included, knows that it is the copy. */
export function partyLock({ roomId }: Pick<Membership, 'roomId'>): `mv-party-${string}` {
  return `mv-party-${roomId}`;
}

function keepFromCopies(held: Membership): void {
  holdTabLock(partyLock(held), held.life);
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

export async function leaveLobby({ keepRoom: keepsRoom = false, mayBeBack = false } = {}): Promise<void> {
  const { lobby } = party;
  if (!lobby) return;
  matchLog('kick', { where: 'leaveLobby', why: `${lobby.place}:${lobby.room.mode}` });
  lobby.life.end();
  render();
  if (!keepsRoom) await lobby.giveUp({ mayBeBack });
}

/** For good, and nobody is waited for any more. */
export function leaveParty(why?: string): void {
  void leaveLobby();
  giveUpKeptRoom();
  forgetNote();
  beAlone();
  render();
  if (why && !isMovingOn) toast(why, LONG_TOAST_MS);
}

/** On the way into another's party: why the own one ends needs no word. */
export async function moveOn<Result>(move: () => Promise<Result>): Promise<Result> {
  isMovingOn = true;
  try {
    return await move();
  } finally {
    isMovingOn = false;
  }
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
