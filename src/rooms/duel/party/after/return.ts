// Back to the party after its match: into the room that was kept, or else into a new one to which the leader invites.
import { type Backend, backendIfOnline, connectBackend, doc, serverNow } from '../../../../base/backend';
import { Lifetime } from '../../../../base/platform/lifetime';
import { withTimeout } from '../../../../base/platform/with-timeout';
import { friendOf } from '../../../../base/social/state';
import { render } from '../../../../base/ui/navigation';
import { report } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import type { PartyRoom } from '../../../../game/meta/party/members';
import { offlineSweep, ROOM_TTL_MS, returnPlan } from '../../../../game/meta/party/persist';
import {
  invitesDue,
  isLive,
  markHome,
  type PartySnapshot,
  settled,
} from '../../../../game/meta/party/snapshot';
import { matchLog } from '../../host/log';
import { isInRanked } from '../free';
import { inviteWatch } from '../invites/inbox';
import { sendInvite } from '../invites/send';
import { joinLobby } from '../lobby/guest';
import { createLobby, reuseLobby } from '../lobby/host';
import { giveUpKeptRoom, leaveLobby, leaveParty, showLobby } from '../lobby/membership';
import { awaitLostLeader, ledLobby, type Membership, party, setPartyReturn } from '../state';

const READ_LIMIT_MS = 8000;
const TICK_MS = 5000;

export function waitsAfterMatch(): boolean {
  return party.snapshot?.stage === 'match';
}

export function returnToPartyLobby(): void {
  matchLog('kick', { where: 'returnToPartyLobby' });
  const { kept, snapshot } = party;
  const wasInMatch = waitsAfterMatch();
  if (isLive(snapshot, serverNow())) markHome(snapshot, serverNow());
  else party.snapshot = null;
  // After a reload the player may be quicker than the party.
  if (!isInRanked()) showLobby();
  render();
  if (!wasInMatch) return;
  (kept ? returnToRoom(kept) : reopenPartyLobby()).catch((error) => {
    report('party.return', error);
    leaveParty(t('party.net.connectfailed'));
  });
}

/** The leader stops waiting for a guest; a guest for anyone, and without the leader there is no party. */
export function dropReturningMember(uid: string): void {
  if (uid === party.snapshot?.hostUid) leaveParty();
  else party.snapshot?.dropped.add(uid);
  render();
}

async function returnToRoom(kept: Membership): Promise<void> {
  const backend = await connectBackend(READ_LIMIT_MS);
  const room = await withTimeout(backend.read(doc('room', kept.roomId)), READ_LIMIT_MS).catch(
    () => undefined,
  );
  if (kept.life.ended) return;
  const plan = returnPlan(room, kept.uid, kept.hostUid);
  if (plan === 'legacy') {
    kept.life.end();
    await reopenPartyLobby();
  } else if (plan === 'host-reuse') {
    await reopenRoom(backend, kept);
  } else {
    awaitLeader(backend, kept);
  }
}

async function reopenRoom(backend: Backend, kept: Membership): Promise<void> {
  const lobby = await reuseLobby(backend, kept.roomId);
  // The player may have gone on alone meanwhile.
  if (!lobby || kept.life.ended) leaveParty();
  kept.life.end();
  setPartyReturn(null);
}

/** A guest sits down again as soon as the leader is back. */
function awaitLeader(backend: Backend, { life, roomId, uid, hostUid }: Membership): void {
  let mayReload = false;
  function follow(room: PartyRoom | null): void {
    const plan = returnPlan(room, uid, hostUid);
    if (plan === 'legacy') leaveParty(t('party.ended'));
    if (plan === 'legacy' && mayReload) awaitLostLeader(hostUid);
    mayReload = room?.partyAway?.includes(hostUid) === true;
    if (plan === 'gone') leaveParty(t('party.removed'));
    if (plan === 'guest-rejoin') void rejoin(roomId);
  }
  life.after(ROOM_TTL_MS, () => leaveParty());
  life.every(TICK_MS, settleReturn);
  endWhenLeaderIsGone(life, hostUid);
  life.listen(window, 'pagehide', giveUpKeptRoom);
  life.add(backend.watch(doc('room', roomId), follow));
}

/** One whose page has crashed, or who has put the phone away, could not say goodbye. */
function endWhenLeaderIsGone(life: Lifetime, hostUid: string): void {
  let since = new Map<string, number>();
  life.every(TICK_MS, () => {
    const isGone = !party.lobby && backendIfOnline() && friendOf(hostUid)?.online === false;
    const { state, clear } = offlineSweep(since, isGone ? [hostUid] : [], serverNow());
    since = state;
    if (clear.length > 0) leaveParty(t('party.ended'));
  });
}

/** The seats themselves say who belongs to the party now. */
async function rejoin(roomId: string): Promise<void> {
  await joinLobby(roomId);
  setPartyReturn(null);
}

/** A new room, to which the leader invites and the guests come unasked. */
export async function reopenPartyLobby(): Promise<void> {
  const { snapshot } = party;
  if (!snapshot) return;
  if (snapshot.role === 'guest') inviteWatch.refresh();
  else if (!(await createLobby(snapshot.mode, { fromReturn: true }))) setPartyReturn(null);
  else if (party.snapshot !== snapshot) await leaveLobby();
  gather(snapshot);
}

function settleReturn(): void {
  const { snapshot, lobby } = party;
  if (snapshot && settled(snapshot, lobby?.room, serverNow())) setPartyReturn(null);
}

/** Until all are back, or nobody is waited for any more. */
function gather(snapshot: PartySnapshot): void {
  const life = new Lifetime('party.return');
  function tick(): void {
    const lobby = ledLobby();
    settleReturn();
    if (party.snapshot !== snapshot) life.end();
    if (life.ended || !lobby) return;
    for (const { uid } of invitesDue(snapshot, lobby.room, serverNow()))
      sendInvite(lobby, uid).catch((error) => report('party.return', error));
  }
  life.every(TICK_MS, tick);
  if (snapshot.role === 'guest') endWhenLeaderIsGone(life, snapshot.hostUid);
  tick();
}
