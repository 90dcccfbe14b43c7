// Opening a party, or opening its room again after a match. The leader connects to each guest as it sits down.
import { type Backend, connectBackend, doc, serverNow } from '../../../../base/backend';
import { roomService } from '../../../../base/net/room-service';
import { DuelHost } from '../../../../base/net/transport';
import { chosenFighter, creatureSummary } from '../../../../base/save/duel-roster';
import { ensureAccount } from '../../../../base/social';
import { t } from '../../../../game/core/texts';
import { closedRanks, FREE_SEATS, guestsOf, type PartyRoom } from '../../../../game/meta/party/members';
import type { PartyMode } from '../../../../game/meta/party/modes';
import { AFTER_MATCH_WRITE, sigPeer } from '../../../../game/meta/party/persist';
import { shownName } from '../../../../game/meta/social/trainer';
import { PARTY_SEATS } from '../../../../game/wire/backend/sizes';
import { autoName, shortCode } from '../../online/room-names';
import { hostBasics, seatGuests } from '../../online/seating';
import { toast } from '../../util';
import { superviseCountdown } from '../start/leader';
import { inTurn, type Lobby, ledLobby, party, partyPersistOn } from '../state';
import { attend } from './follow';
import { enterLobby, keepAlive, leaveParty, membership, ownTitleId } from './membership';
import { endArrivalOnTime, followMode, followReloads, followReturning, sweepOfflineSeats } from './upkeep';

/** The party that the player leads, or is on the way back to, else a new one. Null without an account. */
export function createLobby(mode: PartyMode): Promise<Lobby | null> {
  return inTurn(() => openLobby(mode));
}

/** For what has its turn already. Fails when the room cannot be made. */
export async function openLobby(mode: PartyMode, { fromReturn = false } = {}): Promise<Lobby | null> {
  const led = ledLobby();
  if (led) return led;
  const isWanted = fromReturn ? whileOnTheWay() : () => true;
  const account = await ensureAccount();
  // An invite may have been accepted meanwhile.
  if (!account || party.lobby) return null;
  if (!fromReturn) leaveParty();
  const backend = await connectBackend();
  const roomId = backend.newId();
  const room: PartyRoom = {
    name: autoName(chosenFighter()),
    code: shortCode(),
    mode,
    status: 'party',
    private: true,
    hostUid: backend.uid,
    hostName: shownName(account.name),
    hostTitleId: ownTitleId(),
    ...leadersFighter(),
    ...FREE_SEATS,
    // A leader who has voted for a rematch has said "ready" already.
    hostReady: party.rematch !== null,
    createdAt: serverNow(),
  };
  await backend.set(doc('room', roomId), room);
  return lead(backend, roomId, room, isWanted);
}

/** The guests still sit there, and find their way back by themselves. */
export async function reuseLobby(backend: Backend, roomId: string): Promise<Lobby | null> {
  const isWanted = whileOnTheWay();
  const kept = await backend.read(doc('room', roomId));
  if (kept?.hostUid !== backend.uid) return null;
  const partyAway = guestsOf(kept).map(({ uid }) => uid);
  const fields = { ...AFTER_MATCH_WRITE, ...leadersFighter(), seenAt: serverNow(), partyAway };
  await backend.update(doc('room', roomId), fields);
  return lead(backend, roomId, { ...kept, ...fields }, isWanted);
}

/** The player may go on alone before the room is there. */
function whileOnTheWay(): () => boolean {
  const { state } = party;
  return () => party.state === state;
}

async function lead(
  backend: Backend,
  roomId: string,
  room: PartyRoom,
  isWanted: () => boolean,
): Promise<Lobby | null> {
  const basics = await hostBasics(chosenFighter());
  const held = membership(backend, roomId, 'host', backend.uid);
  if (!isWanted()) {
    void held.giveUp();
    return null;
  }
  const lobby = enterLobby(held, room);
  const net = new DuelHost({
    ...basics,
    maxGuests: PARTY_SEATS.length,
    params: { seed: room.partyGen ? `${roomId}-${room.partyGen}` : roomId },
    // The transport tells of it in the middle of its own work.
    onRoster: () => void lobby.life.after(0, () => refresh()),
    onStatus: (status) => status === 'version-mismatch' && toast(t('party.net.version')),
  });
  lobby.net = net;
  const peerOf = (slot: number) => sigPeer(guestsOf(lobby.room)[slot - 1].place, room.partyGen);
  const seating = seatGuests(net, roomService(backend), roomId, peerOf);
  const refresh = attend(lobby, [
    (latest) => seating.follow(closedRanks(latest)),
    ...[followMode, followReturning, followReloads, superviseCountdown].map((follow) => follow(lobby)),
  ]);

  net.start();
  lobby.life.add(() => lobby.hasStarted || net.close());
  lobby.life.add(
    backend.watch(doc('room', roomId), (latest) => (latest ? refresh(latest) : leaveParty(t('party.ended')))),
  );
  keepAlive(lobby);
  endArrivalOnTime(lobby, refresh);
  if (partyPersistOn()) sweepOfflineSeats(lobby);
  refresh();
  return lobby;
}

function leadersFighter() {
  const hostCreature = creatureSummary();
  return { hostCreature, sp: hostCreature.sp, em: hostCreature.em };
}
