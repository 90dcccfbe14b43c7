// Sitting down in another's party, and staying connected to its leader.
import { doc, serverNow } from '../../../../base/backend';
import { roomService } from '../../../../base/net/room-service';
import type { DuelGuest, DuelNetStatus } from '../../../../base/net/transport';
import type { End } from '../../../../base/platform/lifetime';
import { chosenFighter } from '../../../../base/save/duel-roster';
import { ensureAccount } from '../../../../base/social';
import { t } from '../../../../game/core/texts';
import { leaderMayBeBack, type Member, memberOf } from '../../../../game/meta/party/members';
import { modeOf } from '../../../../game/meta/party/modes';
import { sigPeer } from '../../../../game/meta/party/persist';
import { shownName } from '../../../../game/meta/social/trainer';
import { matchLog } from '../../host/log';
import { connectGuest } from '../../online/seating';
import { LONG_TOAST_MS, toast } from '../../util';
import { keepNote } from '../after/note';
import { isFreeToCome } from '../free';
import { followGroup } from '../start/group';
import { playAsGuest } from '../start/match';
import {
  awaitLostLeader,
  forgetOthers,
  forgetRematch,
  inTurn,
  isUnsureOfParty,
  type Lobby,
  party,
  type RoomFollower,
} from '../state';
import { isReady, tellWhenBusy, toggleReady } from './deeds';
import { attend } from './follow';
import { enterLobby, leaveLobby, leaveParty, membership, moveOn } from './membership';
import { agreesToLeave, company, type Seated, takeSeat } from './move';

/**
 * A leader whose phone has frozen gets as long as a guest does, and offers a new link as it wakes up. One who hangs up may be
 * leading the party into a quick match.
 */
const WAIT_MS = { firstLink: 45_000, brokenLink: 60_000, hungUp: 15_000 };

let isJoining = false;

/**
 * Says why when it fails. One at a time. `left` are those whom the player has agreed to leave behind. The room is gone if the
 * inviter is just reloading its page, and then invites anew.
 */
export async function joinLobby(
  roomId: string,
  left: readonly Member[] = [],
  inviterUid?: string,
): Promise<void> {
  if (inviterUid) awaitLostLeader(inviterUid);
  if (isJoining || party.lobby?.roomId === roomId) return;
  isJoining = true;
  await inTurn(() => goOver(roomId, left, inviterUid)).finally(() => {
    isJoining = false;
  });
}

async function goOver(roomId: string, left: readonly Member[], inviterUid?: string): Promise<void> {
  if (party.kept?.roomId === roomId) party.kept.life.end();
  const account = await ensureAccount();
  if (!account) return;
  const isReturning = isUnsureOfParty();
  const outcome = await moveOn(() => takeSeat(roomId, shownName(account.name), left));
  if (!outcome) return;
  const hasLeftMeanwhile = isReturning && party.state.is === 'alone';
  if ('why' in outcome) refuse(outcome.why, inviterUid);
  else if ('seat' in outcome && hasLeftMeanwhile)
    await membership(outcome.backend, roomId, outcome.seat, outcome.room.hostUid).giveUp();
  else if ('seat' in outcome) await sitDown(roomId, outcome);
  else if (await agreesToLeave(outcome.comers))
    await goOver(roomId, [...left, ...outcome.comers], inviterUid);
}

function refuse(why: string, inviterUid?: string): void {
  const wasComingBack = party.state.is === 'coming back';
  if (!party.lobby) forgetOthers();
  if (wasComingBack && inviterUid) awaitLostLeader(inviterUid);
  toast(why, LONG_TOAST_MS);
}

async function sitDown(roomId: string, { backend, room, seat }: Seated): Promise<void> {
  const { hostUid, partyGen } = room;
  void leaveLobby({ keepRoom: true });
  const lobby = enterLobby(membership(backend, roomId, seat, hostUid), room);
  const refresh = attend(
    lobby,
    [followRemoval, followRematch, tellWhenBusy, followGroup].map((follow) => follow(lobby)),
  );
  lobby.life.add(
    backend.watch(doc('room', roomId), (latest) => (latest ? refresh(latest) : onRoomGone(lobby))),
  );
  refresh();
  const net = await connectGuest({
    fighter: chosenFighter(),
    signal: roomService(backend).makeSignal(roomId, 'guest', sigPeer(seat, partyGen), { to: hostUid }),
    onStatus: watchLink(lobby),
    onStart: () => lobby.life.ended || begin(lobby, net),
  });
  lobby.life.add(() => lobby.hasStarted || net.close());
}

/** The leader has not heard yet that the player is in a match of its own, which goes on. */
function begin(lobby: Lobby, net: DuelGuest): void {
  if (isFreeToCome()) playAsGuest(lobby, net);
  else leaveParty(t('rematch.startedwithout'));
}

function watchLink({ life, hostUid }: Lobby): (status: DuelNetStatus) => void {
  let waitsFor: keyof typeof WAIT_MS | null = null;
  let stopWaiting: End | undefined;
  function leaveAfter(wait: keyof typeof WAIT_MS, why: string): void {
    if (waitsFor === wait) return;
    stopWaiting?.();
    waitsFor = wait;
    stopWaiting = life.after(WAIT_MS[wait], () => {
      // The room still stands, so its page was closed while nobody heard of it: it may only be reloading.
      const mayBeBack = wait === 'hungUp';
      void leaveLobby({ mayBeBack });
      leaveParty(why);
      if (mayBeBack) awaitLostLeader(hostUid);
    });
  }
  leaveAfter('firstLink', t('party.net.hostunreachable'));
  return (status) => {
    if (life.ended || (waitsFor === 'hungUp' && status !== 'channels-open')) return;
    matchLog('lobby-link', { st: status });
    if (status === 'channels-open' || status === 'connected') {
      stopWaiting?.();
      waitsFor = null;
    }
    if (status === 'peer-left') leaveAfter('hungUp', t('party.net.hostleft'));
    if (status === 'failed' && waitsFor === 'firstLink') leaveParty(t('party.net.dropped'));
    else if (status === 'disconnected' || status === 'failed')
      leaveAfter('brokenLink', t('party.net.dropped'));
    if (status === 'version-mismatch') leaveParty(t('party.net.version'));
    if (status === 'start-failed') leaveParty(t('party.net.hoststartfailed'));
  };
}

/** A leader who does not keep the room removes it as the match starts, which may be heard before the start. */
function onRoomGone(lobby: Lobby): void {
  if (lobby.countdown) {
    matchLog('lobby-room-gone', { mode: lobby.room.mode, waiting: true });
    return;
  }
  const others = company();
  leaveParty(t('party.net.hostleft'));
  if (!leaderMayBeBack(lobby.room)) return;
  awaitLostLeader(lobby.hostUid);
  keepNote(lobby, modeOf(lobby.room), others);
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
    const { rematch } = party;
    forgetRematch();
    if (rematch && serverNow() <= rematch.until && !isReady(lobby)) void toggleReady(lobby);
  };
}
