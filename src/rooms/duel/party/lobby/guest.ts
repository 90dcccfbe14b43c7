// Sitting down in another's party, and staying connected to its leader.
import { type Backend, connectBackend, doc, errorCodeOf, serverNow } from '../../../../base/backend';
import { roomService } from '../../../../base/net/room-service';
import type { DuelNetStatus } from '../../../../base/net/transport';
import type { End } from '../../../../base/platform/lifetime';
import { withTimeout } from '../../../../base/platform/with-timeout';
import { chosenFighter, creatureSummary } from '../../../../base/save/duel-roster';
import { ensureAccount } from '../../../../base/social';
import { t } from '../../../../game/core/texts';
import { memberOf, PARTY_SEATS, type PartyRoom, type PartySeat } from '../../../../game/meta/party/members';
import { sigPeer } from '../../../../game/meta/party/persist';
import { shownName } from '../../../../game/meta/social/trainer';
import { seatedAt, seatWrite } from '../../../../game/wire/backend/seats';
import { matchLog } from '../../host/log';
import { connectGuest } from '../../online/seating';
import { LONG_TOAST_MS, toast } from '../../util';
import { followGroup } from '../start/group';
import { playAsGuest } from '../start/match';
import { type Lobby, leaderStartOn, party, type RoomFollower, setPartyReturn } from '../state';
import { isReady, toggleReady } from './deeds';
import { attend } from './follow';
import { enterLobby, giveUpKeptRoom, leaveLobby, leaveParty, membership, ownTitleId } from './membership';

type Seated = { backend: Backend; room: PartyRoom; seat: PartySeat };

/** A link that falters may recover; a leader who hangs up may be leading the party into a quick match. */
const WAIT_MS = { backend: 15_000, firstLink: 45_000, falteringLink: 8000, hungUp: 15_000 };
const REMATCH_READY_MS = 60_000;

let isJoining = false;

/** Says why when it fails. One at a time. */
export async function joinLobby(roomId: string): Promise<void> {
  if (isJoining || party.lobby?.roomId === roomId) return;
  isJoining = true;
  try {
    if (party.kept?.roomId === roomId) party.kept.life.end();
    giveUpKeptRoom();
    const account = await ensureAccount();
    const seated = account && (await takeSeat(roomId, shownName(account.name)));
    if (typeof seated === 'string') refuse(seated);
    else if (seated) await sitDown(roomId, seated);
  } finally {
    isJoining = false;
  }
}

/** Or the sentence that says why not. */
async function takeSeat(roomId: string, name: string): Promise<Seated | string> {
  const found = await withTimeout(findRoom(roomId), WAIT_MS.backend, 'joinLobby-connect').catch(() => null);
  if (!found) return t('party.net.connectfailed');
  const { backend, room } = found;
  if (!room?.private || room.hostUid === backend.uid) return t('party.join.closed');
  const heldBy = (uid: string) => PARTY_SEATS.filter((seat) => seatedAt(room, seat) === uid);
  const own = { Uid: backend.uid, Name: name, Creature: creatureSummary(), TitleId: ownTitleId() };
  let failure = t('party.join.full');
  // Two who come at once both ask for the first seat, and one of them is refused.
  for (const seat of heldBy(backend.uid).length > 0 ? heldBy(backend.uid) : heldBy('')) {
    const fields = seatWrite(seat, { ...own, Ready: leaderStartOn() });
    try {
      await withTimeout(backend.update(doc('room', roomId), fields), WAIT_MS.backend, 'room-update');
      return { backend, room: { ...room, ...fields }, seat };
    } catch (error) {
      const code = errorCodeOf(error);
      failure = code ? t('party.join.failedcode', { code }) : t('party.join.failed');
      if (code !== 'permission-denied') break;
    }
  }
  return failure;
}

async function findRoom(roomId: string) {
  const backend = await connectBackend(WAIT_MS.backend);
  return { backend, room: await backend.read(doc('room', roomId)) };
}

function refuse(why: string): void {
  if (!party.lobby) setPartyReturn(null);
  toast(why, LONG_TOAST_MS);
}

async function sitDown(roomId: string, { backend, room, seat }: Seated): Promise<void> {
  const { hostUid, partyGen } = room;
  if (party.snapshot?.hostUid !== hostUid) party.snapshot = null;
  const lobby = enterLobby(membership(backend, roomId, seat, hostUid), room);
  const refresh = attend(
    lobby,
    [followRemoval, followRematch, followGroup].map((follow) => follow(lobby)),
  );
  lobby.life.add(
    backend.watch(doc('room', roomId), (latest) => (latest ? refresh(latest) : onRoomGone(lobby))),
  );
  refresh();
  const net = await connectGuest({
    fighter: chosenFighter(),
    signal: roomService(backend).makeSignal(roomId, 'guest', sigPeer(seat, partyGen), { to: hostUid }),
    onStatus: watchLink(lobby),
    onStart: () => lobby.life.ended || playAsGuest(lobby, net),
  });
  lobby.life.add(() => lobby.hasStarted || net.close());
}

function watchLink({ life }: Lobby): (status: DuelNetStatus) => void {
  let stopWaiting: End | undefined;
  function leaveIn(ms: number, why: string): void {
    stopWaiting?.();
    stopWaiting = life.after(ms, () => leaveParty(why));
  }
  leaveIn(WAIT_MS.firstLink, t('party.net.hostunreachable'));
  let hasHungUp = false;
  return (status) => {
    if (status === 'channels-open') hasHungUp = false;
    if (life.ended || hasHungUp) return;
    matchLog('lobby-link', { st: status });
    hasHungUp = status === 'peer-left';
    if (status === 'channels-open' || status === 'connected') stopWaiting?.();
    if (status === 'peer-left') leaveIn(WAIT_MS.hungUp, t('party.net.hostleft'));
    if (status === 'disconnected') leaveIn(WAIT_MS.falteringLink, t('party.net.dropped'));
    if (status === 'failed') leaveParty(t('party.net.dropped'));
    if (status === 'version-mismatch') leaveParty(t('party.net.version'));
    if (status === 'start-failed') leaveParty(t('party.net.hoststartfailed'));
  };
}

/** A leader who does not keep the room removes it as the match starts, which may be heard before the start. */
function onRoomGone(lobby: Lobby): void {
  if (lobby.countdown) matchLog('lobby-room-gone', { mode: lobby.room.mode, waiting: true });
  else leaveParty(t('party.net.hostleft'));
}

function followRemoval(lobby: Lobby): RoomFollower {
  return (room) => {
    const isSeated = memberOf(room, lobby.uid) !== undefined;
    if (isSeated && room.kickUid !== lobby.uid) return;
    void leaveLobby({ keepRoom: !isSeated });
    leaveParty(t('party.removed'));
  };
}

/** Who has voted for a rematch need not say "ready" again. */
function followRematch(lobby: Lobby): RoomFollower {
  return () => {
    const { rematchAt } = party;
    party.rematchAt = null;
    if (rematchAt && serverNow() - rematchAt <= REMATCH_READY_MS && !isReady(lobby)) void toggleReady(lobby);
  };
}
