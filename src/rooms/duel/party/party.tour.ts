// The party on the lobby's stage, and its sheets and cards.

import { serverNow } from '../../../base/backend';
import { Lifetime } from '../../../base/platform/lifetime';
import { social } from '../../../base/social/state';
import { showCreatureProfile } from '../../../base/ui/creature-profile';
import { go, menusAreShown, render } from '../../../base/ui/navigation';
import { pageElement } from '../../../base/ui/page';
import type { Tour } from '../../../base/ui/testing/tour';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { FREE_SEATS, seatClearWrite } from '../../../game/meta/party/members';
import { markHome, snapshotParty } from '../../../game/meta/party/snapshot';
import { startParty } from '.';
import { evaluateCard } from './invites/card';
import { inviteWatch } from './invites/inbox';
import { openLanding } from './invites/links';
import { openInviteSheet } from './invites/sheet';
import { leaveLobby, leaveParty } from './lobby/membership';
import { agreesToLeave, company } from './lobby/move';
import { sampleFriends, sampleParty, sampleVote } from './scenes';
import { showQuickChatBubble } from './stage/chat';
import { showSuggestionCard } from './stage/suggestions';
import { comeBack } from './state';

/**
 * Stops that need a live party wrap their opener in withParty, which starts one first and ties its
 * end to the menus closing. The landing, filling and creature-profile stops open directly and
 * start no party here.
 */
export const TOUR: Tour = {
  'party-podiums': { open: withParty(offerPodiums) },
  'party-leader': {
    open: withParty(() => showQuickChatBubble(sampleParty(), 'f1', t('chat.preset.good-luck'))),
  },
  'party-guest': {
    open: withParty(() => sampleParty({ place: 1, room: { mode: 'heist', partyAway: ['f2'] } })),
  },
  'party-returning': { open: withParty(comeHomeFirst) },
  'party-versus': { open: withParty(() => sampleParty({ room: { mode: 'versus', ...seatClearWrite(2) } })) },
  'party-inviting': { open: withParty(() => sampleParty({ room: FREE_SEATS, pending: { f2: 'joining' } })) },
  'party-modes': {
    open: withParty(() => sampleParty({ room: seatClearWrite(2) })),
    taps: ['#lobOfflineBtn'],
    waitsFor: '.party-modes',
  },
  'party-member': { open: withParty(sampleParty), taps: ['button.podium-body'], waitsFor: '.party-deeds' },
  'party-invite-sheet': { open: withParty(openSheetWithFriends) },
  'party-invite-picker': {
    switches: 'funoff=inviteStates',
    open: withParty(openSheetWithFriends),
    waitsFor: '#inviteSheet',
  },
  'party-invite-card': { open: withParty(receiveInvite) },
  'party-leave': {
    open: withParty(() => {
      // The sample party has to exist before company() is evaluated. The promise is not awaited,
      // so open returns while the question is still unanswered.
      sampleParty();
      void agreesToLeave(company());
    }),
    waitsFor: '.mv-question',
  },
  'party-suggestion': {
    open: withParty(receiveSuggestion),
    save: 'everything',
  },
  'party-landing': { open: () => openLanding('K7QM') },
  'party-filling': { open: () => go('duosmm', { mode: 'trio', filled: 7 }) },
  'party-filling-older': {
    switches: 'funoff=readyScreen',
    // Opens exactly as party-filling does, so the switch alone accounts for any difference between
    // the two stops.
    open: () => go('duosmm', { mode: 'trio', filled: 7 }),
  },
  'party-rematch': { open: withParty(voteAmongStrangers), waitsFor: '.rematch-words small' },
  'creature-profile': {
    open: () => showCreatureProfile({ sp: 'frostbear', lvl: 9, stage: 2 }, { owner: 'Juniper' }),
  },
};

/** A party outlives every screen, so the stop ends it as the tour leaves. */
function withParty(open: () => unknown) {
  // Returning a function keeps building TOUR free of side effects: a party starts only when its
  // stop is opened.
  return () => {
    const life = new Lifetime('party');
    startParty(life);
    open();
    life.add(() => leaveParty());
    // While the menus are shown the check stops at the left side; once they are not, it ends the
    // lifetime, and leaveParty with it.
    const leave = () => menusAreShown() || life.end();
    // Watches class changes on the root element itself, not on its descendants. Several changes
    // within one task arrive as one callback, so the check sees their final state.
    new MutationObserver(leave).observe(document.documentElement, { attributeFilter: ['class'] });
  };
}

/** After a match, as a guest who is quicker than the others. */
function comeHomeFirst(): void {
  const { room, uid } = sampleParty({ place: 1 });
  // Taken while the party is still in its lobby, because the steps below leave that lobby and then
  // come back from this snapshot.
  const snapshot = snapshotParty(room, uid, serverNow());
  if (snapshot) markHome(snapshot, serverNow());
  void leaveLobby({ keepRoom: true });
  comeBack(snapshot);
  render();
}

/** The card floats over the lobby's controls, which are not what is measured here. */
function receiveSuggestion(): void {
  const { life } = sampleParty();
  life.add(showSuggestionCard({ fromName: 'Juniper', sp: 'frostbear' }));
  // An inert element takes no clicks or focus, and neither does anything inside it.
  pageElement('app').inert = true;
}

/** The fullest row of buttons that the results can have. */
function voteAmongStrangers(): void {
  // Set before the vote is staged, and answers true whoever is asked about.
  setFields(MV.social, { metThisMatch: () => true });
  sampleVote();
}

function offerPodiums(): void {
  sampleParty({ room: FREE_SEATS });
  // Keeps at most the first friend. This follows sampleParty and changes state directly, hence the
  // render afterwards.
  social.friends = social.friends.slice(0, 1);
  render();
}

function openSheetWithFriends(): void {
  sampleParty({ room: FREE_SEATS, pending: { f1: 'seen' } });
  openInviteSheet();
}

function receiveInvite(): void {
  // Skips the first sample friend and takes the second, so the list must hold at least two.
  const [, { uid, name }] = sampleFriends();
  const invite = {
    id: 'i1',
    fromUid: uid,
    fromName: name,
    roomId: 'dbgRoom02',
    code: 'DBG2',
    createdAt: serverNow(),
  };
  // Replaces the source of invites before evaluateCard runs. Every call builds a new array with a
  // copy of the invite, so a caller changing one does not affect the next.
  inviteWatch.invites = () => [{ ...invite, mode: 'versus' }];
  evaluateCard();
}
