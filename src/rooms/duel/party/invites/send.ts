// Inviting a friend into the party, and following the invite until it is answered or runs out.
import {
  type Backend,
  connectBackend,
  doc,
  errorCodeOf,
  type Found,
  query,
  serverTime,
} from '../../../../base/backend';
import type { Lifetime } from '../../../../base/platform/lifetime';
import { ensureAccount, friendOf, socialCapOk } from '../../../../base/social';
import { render } from '../../../../base/ui/navigation';
import { funFlags } from '../../../../game/core/flags';
import { MV } from '../../../../game/core/registry';
import { messageOf, report } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import {
  ANSWER_SHOW_MS,
  INVITE_TTL_MS,
  type Invite,
  type InviteState,
  isFinal,
  nextState,
} from '../../../../game/meta/party/invites';
import { guestsOf, memberOf } from '../../../../game/meta/party/members';
import { shownName, type Trainer } from '../../../../game/meta/social/trainer';
import { toast } from '../../util';
import { isInRanked } from '../free';
import { createLobby } from '../lobby/host';
import { ownTitleId, showLobby } from '../lobby/membership';
import { company } from '../lobby/move';
import { nextParty } from '../modes';
import { canInvite, type Lobby, ledLobby, type PendingInvite, party } from '../state';
import { untilOnline } from '../until-online';
import { acceptInvite } from './card';
import { consumeInvite, inviteWatch } from './inbox';

const INVITED_TOAST_MS = 3500;
/**
 * Added to the invite's lifetime before the leader's side gives up on an answer.
 */
const PAST_ITS_LIFE_MS = 1000;

/** One friend at a time. */
let inviting: string | null = null;

/**
 * True for the one friend whose invite is being sent right now. Waiting for the answer is kept in
 * the lobby's `pending` instead.
 */
export function isInviting(uid: string): boolean {
  return inviting === uid;
}

/**
 * `stay` keeps the player where they are instead of showing the lobby. An unknown friend, or a tap
 * while another invite is being sent, ends without a message.
 */
export async function playWithFriend(uid: string, { stay = false } = {}): Promise<void> {
  const friend = friendOf(uid);
  if (!canInvite()) toast(t('invite.leaderonly'));
  if (!friend || !canInvite() || inviting) return;
  // Set before the first await, so that a second tap finds it taken.
  inviting = uid;
  render();
  // The mark is cleared after a failure too, or no friend could be invited any more. The error
  // itself still goes on to the caller.
  await inviteFriend(friend).finally(() => {
    inviting = null;
    render();
  });
  if (party.lobby && !stay && !isInRanked()) showLobby();
}

/** Gives the id of the invite's document. */
export async function sendInvite(lobby: Lobby, uid: string, givenId?: string): Promise<string> {
  // Writes the invite and nothing else; the callers enter it in `pending`. `givenId` is for
  // inviteAgain, which must know the id before anything is sent.
  const backend = await connectBackend();
  const { code, mode, hostName = '', kickUid } = lobby.room;
  const id = givenId ?? backend.newId();
  // Must come before the invite: a guest leaves as soon as a room names it in `kickUid`, even when
  // it has a seat, so a friend removed earlier would be thrown out again on arrival.
  if (kickUid === uid) await lobby.write({ kickUid: '' });
  // Asked after the awaits above, because the lobby can end during either of them.
  if (lobby.life.ended) return id;
  // Or the friend would be asked into a room that is no more.
  if (!lobby.sentInvites.has(id)) lobby.life.add(() => withdraw(uid, id));
  // Noted before the write, so that another try with the same id does not register a second
  // withdrawal.
  lobby.sentInvites.set(id, uid);
  await backend.set(doc('invite', uid, id), {
    fromUid: lobby.uid,
    fromName: hostName,
    fromTitleId: ownTitleId(),
    roomId: lobby.roomId,
    code,
    mode: mode === 'versus' ? mode : 'trio',
    createdAt: serverTime(),
  });
  return id;
}

/** After a reload. All are awaited before the first is sent, or a page that ends once more on the way would forget them. */
export function inviteAgain(
  backend: Backend,
  lobby: Lobby,
  friends: readonly Pick<PendingInvite, 'uid' | 'name'>[],
): void {
  // Each friend gets a new document id here, so the entries can stand in `pending` while the
  // sending still waits for a connection.
  const invites = friends.map((friend) => ({ ...friend, state: 'sent' as const, docId: backend.newId() }));
  for (const invite of invites) awaitAnswer(lobby, invite);
  for (const invite of invites) {
    const send = async () => void (await sendInvite(lobby, invite.uid, invite.docId));
    // The condition covers an ended lobby as well as an invite that was canceled or replaced
    // before it could go out.
    untilOnline(send, () => !lobby.life.ended && isOpen(lobby, invite)).catch((error) => {
      report('invite.again', error);
      lobby.pending.delete(invite.uid);
      toast(failureText(error, invite.name), INVITED_TOAST_MS);
      render();
    });
  }
  render();
}

/**
 * Serves both to cancel an open invite and to dismiss an answer. A final state has nothing left to
 * withdraw, so its row just goes.
 */
export function cancelInvite(uid: string): void {
  const invite = party.lobby?.pending.get(uid);
  party.lobby?.pending.delete(uid);
  render();
  if (!invite || isFinal(invite.state)) return;
  withdraw(uid, invite.docId);
  toast(t('invite.canceled', { name: invite.name }));
}

export function followReplies(backend: Backend, life: Lifetime): void {
  function take({ id: uid, fields }: Found<'inviteReply'>): void {
    const { lobby } = party;
    // A reply about another room changes nothing here, but its document is still removed below.
    const invite = lobby?.roomId === fields.roomId ? lobby.pending.get(uid) : undefined;
    const state = invite && nextState(invite.state, fields.status);
    // Without the `inviteStates` flag just "busy" is taken from a reply; other answers leave the
    // invite as it is.
    if (lobby && invite && state && (state === 'busy' || funFlags.on('inviteStates')))
      setInviteState(lobby, invite, state);
    // A differing `at` means a newer reply has taken the place. It is left alone and handled by
    // its own change.
    const ref = doc('inviteReply', backend.uid, uid);
    // The next reply takes the same place, and may be there already.
    backend
      .transaction(async (step) => (await step.read(ref))?.at === fields.at && step.delete(ref))
      .catch((error) => report('invite.reply', error));
  }
  // A friend's second reply overwrites the first document and so comes as changed, not added.
  // Removals, which include the deletions made above, are not looked at.
  const replies = query('inviteReplies', { uid: backend.uid });
  life.add(backend.watchList(replies, ({ added, changed }) => [...added, ...changed].forEach(take)));
}

async function inviteFriend(friend: Trainer): Promise<void> {
  const account = await ensureAccount();
  if (!account || !socialCapOk('invite')) {
    toast(t(account ? 'invite.ratelimit' : 'invite.needname'));
    return;
  }
  // The friend may have invited the player in the meantime. Then either that invite is accepted
  // and none is sent, or it is consumed and the own one goes out.
  const crossing = inviteWatch.invites().find(({ fromUid }) => fromUid === friend.uid);
  if (crossing && (await goesToInviter(crossing))) {
    await acceptInvite(crossing);
    return;
  }
  if (crossing) consumeInvite(crossing);
  const lobby = ledLobby() ?? (await createLobby(nextParty.mode).catch(() => null));
  // Leadership may have changed during the awaits, so canInvite is asked once more to choose
  // between the two reasons.
  if (lobby) await inviteInto(lobby, friend);
  else toast(t(canInvite() ? 'invite.nolobby' : 'invite.leaderonly'));
}

/** Two who invite each other must end up in one party: in the one that has others in it, else in that of the later account. */
async function goesToInviter({ fromUid, roomId }: Invite): Promise<boolean> {
  // Both devices must come to opposite answers. With "a1" and "b2" both alone, "a1" sorts first
  // and goes over; "b2" reads the room of "a1", finds no guests and stays. Had "a1" guests, it
  // would stay and "b2" would go. A room that is gone counts as empty.
  if (company().length > 0) return false;
  const backend = await connectBackend();
  if (backend.uid < fromUid) return true;
  const room = await backend.read(doc('room', roomId));
  return room !== null && guestsOf(room).length > 0;
}

async function inviteInto(lobby: Lobby, { uid, name: given }: Trainer): Promise<void> {
  const name = shownName(given);
  try {
    const invite: PendingInvite = { uid, name, state: 'sent', docId: await sendInvite(lobby, uid) };
    // The friend may have sat down while the write was awaited. The room's followers clear
    // `pending` for seated guests at each version, so an entry made after that would linger.
    if (!memberOf(lobby.room, uid)) awaitAnswer(lobby, invite);
  } catch (error) {
    toast(failureText(error, name), INVITED_TOAST_MS);
    return;
  }
  toast(t(funFlags.on('friendsPlay') ? 'friends.toast.invited' : 'invite.sent', { name }), INVITED_TOAST_MS);
  MV.social.askForPush('invite');
  render();
}

function awaitAnswer(lobby: Lobby, invite: PendingInvite): void {
  lobby.pending.set(invite.uid, invite);
  // The timer belongs to the lobby's life and is not stopped by an answer; isOpen makes it do
  // nothing then.
  lobby.life.after(
    INVITE_TTL_MS + PAST_ITS_LIFE_MS,
    () => isOpen(lobby, invite) && setInviteState(lobby, invite, 'noanswer'),
  );
}

function isOpen({ pending }: Lobby, invite: PendingInvite): boolean {
  // Compared by identity, not by uid: after a cancel and a new invite to the same friend, the old
  // timer must not touch the new entry.
  return pending.get(invite.uid) === invite && !isFinal(invite.state);
}

function setInviteState({ pending, life }: Lobby, invite: PendingInvite, state: InviteState): void {
  function drop(): void {
    if (pending.get(invite.uid) === invite) pending.delete(invite.uid);
    render();
  }
  // Changed in place, because isOpen and `drop` recognise the invite by its object. A copy would
  // look like another invite.
  invite.state = state;
  // A final answer stays visible for a while before its row is freed. With the `inviteAnswers`
  // flag off the delay is 0.
  if (isFinal(state)) life.after(funFlags.on('inviteAnswers') ? ANSWER_SHOW_MS[state] : 0, drop);
  render();
}

/** Harmless when it has been answered. */
export function withdraw(uid: string, inviteId: string): void {
  // Not awaited by anyone: a failed deletion is reported and does not hold up the caller.
  connectBackend()
    .then((backend) => backend.delete(doc('invite', uid, inviteId)))
    .catch((error) => report('invite.delete', error));
}

function failureText(error: unknown, name: string): string {
  // A refusal by the backend is shown as no longer being friends, and a missing connection as
  // being offline. Anything else shows its code, or its message when it has none.
  const code = errorCodeOf(error);
  if (code === 'permission-denied') return t('invite.notfriend', { name });
  return code === 'unavailable'
    ? t('invite.offline')
    : t('invite.failed', { reason: code ?? messageOf(error) });
}
