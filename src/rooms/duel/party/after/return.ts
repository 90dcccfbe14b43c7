// Back to the party after its match: into the room that was kept, or else into a new one to which the leader invites.
import { backendIfOnline, connectBackend, serverNow } from '../../../../base/backend';
import { Lifetime } from '../../../../base/platform/lifetime';
import { friendOf } from '../../../../base/social/state';
import { render } from '../../../../base/ui/navigation';
import { report } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import { leaderMayBeBack, type PartyRoom } from '../../../../game/meta/party/members';
import { offlineSweep, ROOM_TTL_MS, returnPlan } from '../../../../game/meta/party/persist';
import type { Arrival } from '../../../../game/meta/party/rematch';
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
import { openLobby, reuseLobby } from '../lobby/host';
import { giveUpAtPageEnd, leaveLobby, leaveParty, showLobby } from '../lobby/membership';
import {
  awaitLostLeader,
  comeBack,
  forgetOthers,
  inTurn,
  type KeptRoom,
  ledLobby,
  party,
  REUNION_MS,
} from '../state';
import { untilOnline } from '../until-online';

const TICK_MS = 5000;
/** So long a player without a line is on the way back. A leader is kept from playing alone meanwhile. */
export const LONGEST_OUTAGE_MS = 45_000;
/** A leader who looks at its page is heard of once a minute. */
const LONGEST_SILENCE_MS = 100_000;

export function waitsAfterMatch(): boolean {
  return party.state.is === 'in a match';
}

/** `rematch` after a vote for one. */
export function returnToPartyLobby(rematch: Arrival | null = null): void {
  matchLog('kick', { where: 'returnToPartyLobby' });
  const { kept, snapshot } = party;
  const wasInMatch = waitsAfterMatch();
  const awaited = isLive(snapshot, serverNow()) ? snapshot : null;
  if (awaited) markHome(awaited, serverNow());
  if (wasInMatch) comeBack(awaited, { rematch });
  else if (!awaited) forgetOthers();
  // After a reload the player may be quicker than the party.
  if (!isInRanked()) showLobby();
  render();
  if (!wasInMatch) return;
  if (kept && kept.place !== 'host') {
    awaitLeader(kept);
    return;
  }
  // A leader who has lost the line leads the party back once there is one.
  const { state } = party;
  const isWanted = () => party.state === state;
  const reopen = () => (kept ? reopenRoom(kept) : reopenPartyLobby());
  inTurn(() => untilOnline(reopen, isWanted, LONGEST_OUTAGE_MS)).catch((error) => {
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

async function reopenRoom(kept: KeptRoom): Promise<void> {
  const lobby = await reuseLobby(await connectBackend(), kept.roomId);
  kept.life.end();
  if (lobby) forgetOthers();
  else await reopenPartyLobby();
}

/** A guest sits down again as soon as the leader is back. */
function awaitLeader(kept: KeptRoom): void {
  const { life, roomId, uid, hostUid } = kept;
  function follow(room: PartyRoom | null): void {
    const plan = returnPlan(room, uid, hostUid);
    if (plan === 'legacy') awaitInvite(kept);
    if (plan === 'gone') leaveParty(t('party.removed'));
    if (plan === 'guest-rejoin') void rejoin(roomId);
  }
  life.after(ROOM_TTL_MS, () => leaveParty());
  life.every(TICK_MS, settleReturn);
  endWhenLeaderIsGone(kept);
  giveUpAtPageEnd(kept);
  life.add(kept.watch(follow));
}

/** The room went with its leader's page, which may only be reloading. A leader who has left calls nobody back. */
function awaitInvite({ life, lastRoom }: KeptRoom): void {
  const { snapshot } = party;
  if (!snapshot || !leaderMayBeBack(lastRoom)) {
    leaveParty(t('party.ended'));
    return;
  }
  life.end();
  snapshot.until = serverNow() + REUNION_MS;
  inviteWatch.refresh();
  gather(snapshot);
}

/** One whose page has crashed, or who has put the phone away, could not say goodbye. */
function endWhenLeaderIsGone(awaited: Pick<KeptRoom, 'life' | 'hostUid' | 'lastRoom'>): void {
  const { life, hostUid } = awaited;
  let since = new Map<string, number>();
  life.every(TICK_MS, () => {
    // Who is back in a new tab is online, and has forgotten the room.
    const { seenAt, matchStartedAt } = awaited.lastRoom ?? {};
    const isSilent = serverNow() - (seenAt ?? matchStartedAt ?? serverNow()) > LONGEST_SILENCE_MS;
    const leader = friendOf(hostUid);
    // After a quick match there is no room that goes with a leader who plays on alone.
    const isElsewhere = !awaited.lastRoom && leader?.inBattle === false;
    const isAbsent = leader?.online === false || isElsewhere || isSilent;
    const isGone = !party.lobby && backendIfOnline() && isAbsent;
    const { state, clear } = offlineSweep(since, isGone ? [hostUid] : [], serverNow());
    since = state;
    if (clear.length === 0) return;
    leaveParty(t('party.ended'));
    // It may only have read its results for long.
    awaitLostLeader(hostUid);
  });
}

/** The seats themselves say who belongs to the party now. */
async function rejoin(roomId: string): Promise<void> {
  await joinLobby(roomId);
  forgetOthers();
}

/** A new room, to which the leader invites and the guests come unasked. It is for whoever has its turn. */
export async function reopenPartyLobby(): Promise<void> {
  const { snapshot } = party;
  if (!snapshot) return;
  if (snapshot.role === 'guest') inviteWatch.refresh();
  else if (!(await openLobby(snapshot.mode, { fromReturn: true }))) forgetOthers();
  else if (party.snapshot !== snapshot) await leaveLobby();
  gather(snapshot);
}

function settleReturn(): void {
  const { snapshot, lobby, kept } = party;
  if (!snapshot || !settled(snapshot, lobby?.room, serverNow())) return;
  const isInVain = snapshot.role === 'guest' && !lobby && !kept;
  if (isInVain) leaveParty(t('party.ended'));
  else forgetOthers();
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
      sendInvite(lobby, uid).catch((error) => {
        snapshot.sentAt.delete(uid);
        report('party.return', error);
      });
  }
  life.every(TICK_MS, tick);
  if (snapshot.role === 'guest') endWhenLeaderIsGone({ life, hostUid: snapshot.hostUid });
  tick();
}
