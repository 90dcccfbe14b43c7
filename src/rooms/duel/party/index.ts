// The party, once loaded: what it puts into the lobby, and what it listens to for the trainer.
import './after/hooks';
import { urlSwitch } from '../../../base/platform/address';
import { Lifetime } from '../../../base/platform/lifetime';
import { onSocialChange, social } from '../../../base/social/state';
import { allNotices, render } from '../../../base/ui/navigation';
import { fillSlot, offer, offered } from '../../../base/ui/slots';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { FULL_PARTY, membersOf } from '../../../game/meta/party/members';
import { pingsAvailable } from '../../../game/meta/party/pings';
import type { PartySituation } from '../../../game/meta/social/friends-play';
import { toast } from '../util';
import { forgetNote } from './after/note';
import { attemptGuestReconnect } from './after/rejoin';
import { noteParty, returnAfterReload } from './after/reload';
import { isFreeToCome, onFreedom } from './free';
import { evaluateCard, inviteRowsHTML, showCard } from './invites/card';
import { inviteWatch } from './invites/inbox';
import { followInvite, inviteOnLoad } from './invites/links';
import { pingFriend, pingPlanFor, showPingCard } from './invites/pings';
import { followReplies, playWithFriend } from './invites/send';
import { openInviteSheet } from './invites/sheet';
import { leaveLobby, leaveParty } from './lobby/membership';
import { ownPillHTML, partyBarHTML, partyPlayButtons } from './stage/controls';
import { podiumHTML } from './stage/podiums';
import { pickHiddenFor } from './stage/profiles';
import { beAlone, canInvite, isAwaitingParty, openInvites, party, standingLobby } from './state';

/**
 * Runs when the on-demand load is complete. Every listener and slot that is set up here is ended
 * through `life`, and the object returned is all that the face can reach of the party.
 */
export function startParty(life = new Lifetime('party')) {
  for (const end of [noteParty(), onFreedom(goOn), ...furnishLobby(), followTrainer(life)]) life.add(end);
  if (urlSwitch('debug') === '1')
    import('./scenes').then(
      ({ offerScenes }) => offerScenes(),
      (error) => report('party.debug', error),
    );
  // The slots have just been filled, and the lobby that is already on screen shows them only when
  // drawn again.
  render();
  return {
    situation,
    playWithFriend,
    openInviteSheet,
    followInvite,
    inviteOnLoad,
    pickHiddenFor,
    pingFriend,
    showPingCard,
    attemptGuestReconnect,
    returnAfterReload,
    nudgesLeft: (uid: string) => pingsAvailable(pingPlanFor(uid)),
  };
}

function furnishLobby(): (() => void)[] {
  // Asked before the offers below, since this function goes on to offer a "rankedDoor" of its own
  // and could then no longer tell whether there had been one.
  const hasRanked = offered('rankedDoor') !== undefined;
  const hasParty = () => standingLobby() !== null || isAwaitingParty();
  // With a party standing or awaited, the door opens onto a toast that says why. Without one the
  // answer is undefined, and this offer has nothing to say about the door.
  const shutDoor = (why: string) => (hasParty() ? { open: () => toast(why) } : undefined);
  return [
    offer('play', partyPlayButtons),
    offer('friendlyDoor', () => shutDoor(t('party.leave.first.friendly'))),
    offer('rankedDoor', () => (hasRanked ? shutDoor(t('party.leave.first.ranked')) : undefined)),
    offer('invites', () => ({
      count: inviteWatch.invites().length,
      rows: inviteRowsHTML,
      // The count of notices lets `showCard` refuse when the bell has more to show than the one
      // invite.
      showCard: () => showCard(allNotices().length),
    })),
    fillSlot('lobbySeats', ({ side }) => podiumHTML(side)),
    fillSlot('lobbyFighter', ownPillHTML),
    fillSlot('lobbyBar', partyBarHTML),
  ];
}

/**
 * Who turns to something else no longer waits for a leader who was lost, and is not called away from it. Nor does anybody find an
 * empty lobby open, and wait there.
 */
function goOn(): void {
  // Runs whenever `onFreedom` reports a change. A player who is still free, a party that is kept,
  // a standing lobby and an awaited party all stay untouched.
  if (isFreeToCome() || party.kept || standingLobby() || isAwaitingParty()) return;
  void leaveLobby();
  if (party.state.is === 'awaiting the leader') beAlone();
  forgetNote();
}

/** Invites and the party belong to one account, and end with it. */
function followTrainer(life: Lifetime): () => void {
  // The account that is followed now, with a life of its own below the party's. Ending that life
  // stops the watch and the replies of this account alone.
  let following: { uid: string; life: Lifetime } | undefined;
  async function look(): Promise<void> {
    const uid = social.account?.uid;
    // Social changes come for many reasons. As long as the uid is the same, or there is none
    // before and after, the running watch is left alone.
    if (uid === following?.uid) return;
    following?.life.end();
    following = uid ? { uid, life: life.child() } : undefined;
    // Kept in a constant because `following` may already belong to another account when `connect`
    // resolves. What is started after the wait must hang on the life made by this call.
    const held = following?.life;
    if (!held) return;
    // Added before the wait for the connection, so that signing out in the meantime leaves the
    // party too.
    held.add(() => leaveParty());
    const backend = await social.connect();
    inviteWatch.start(backend, held, evaluateCard);
    followReplies(backend, held);
  }
  const lookSafely = () => void look().catch((error) => report('invite.watch', error));
  lookSafely();
  return onSocialChange(lookSafely);
}

/**
 * Invites that are still open take up places as well: with one member seated and two pending, the
 * sum held against FULL_PARTY is 3. Without a lobby nobody counts as seated.
 */
function situation(): PartySituation {
  const seated = party.lobby ? membersOf(party.lobby.room).map(({ uid }) => uid) : [];
  const pending = openInvites().map(({ uid }) => uid);
  return { canInvite: canInvite(), partyFull: seated.length + pending.length >= FULL_PARTY, seated, pending };
}
