// The party's face. The rest is loaded once the player is a trainer online, or for a link or a match to go back to.

import { mvNow } from '../../../base/platform/clock';
import { whenIdle } from '../../../base/platform/idle-time';
import { localStore, sessionStore } from '../../../base/platform/storage';
import { S } from '../../../base/save';
import type { PartyOffer } from '../../../base/social/party';
import { onSocialChange, social } from '../../../base/social/state';
import type { Room } from '../../../base/ui/navigation';
import { onDemand } from '../../../base/ui/on-demand';
import { offer } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { keys } from '../../../game/core/keys';
import { MV } from '../../../game/core/registry';
import { report } from '../../../game/core/report';
import { openAdvances } from '../../../game/meta/matches/accounts';
import { companions } from '../online/hooks';

const IDLE_WAIT = { limitMs: 1000, fallbackMs: 300 };
/**
 * Only tells whether a link is there, and takes nothing out of it. "?joinRoom=abc" and
 * "#join=XY12" both match, while "?rejoin=1" does not, for the name has to follow directly on "?",
 * "&" or "#".
 */
const INVITE_IN_ADDRESS = /[?&#]join(Room)?=/i;

/**
 * The party's code and MV.online are fetched side by side, and `startParty` runs only when both
 * have come. What it returns is the object that `code.loaded`, `code.load()` and `code.use()` hand
 * out in the rest of this code.
 */
const code = onDemand('party', async () => {
  const [{ startParty }] = await Promise.all([import('.'), MV.online.load()]);
  return startParty();
});

/**
 * Questions that need an answer at once read `code.loaded` and fall back to a harmless default
 * while it is undefined. Actions wait for the load first, so a tap before the party is here is
 * carried out late and not lost.
 */
const friendsOffer: PartyOffer = {
  situation: () => code.loaded?.situation() ?? {},
  play: async (uid, options) => (await code.load()).playWithFriend(uid, options),
  nudge: async (uid) => (await code.load()).pingFriend(uid),
  // Nobody has been nudged before the rest is here, and `nudge` looks again.
  nudgesLeft: (uid) => code.loaded?.nudgesLeft(uid) ?? 1,
  hidesPickOf: (uid) => code.loaded?.pickHiddenFor(uid) ?? false,
  openInviteSheet: code.offer(({ openInviteSheet }) => openInviteSheet),
  showPing: code.offer(({ showPingCard }) => showPingCard),
  followInvite: code.offer(({ followInvite }) => followInvite),
};

export const partyRoom: Room = {
  screens: {
    duosmm: {
      // The flag is read when the screen is loaded, not when this module is, so just the screen
      // that is wanted gets fetched.
      load: () =>
        funFlags.on('readyScreen')
          ? import('./start/filling-screen').then(({ fillingScreen }) => fillingScreen)
          : import('./start/older-screen').then(({ olderFillingScreen }) => olderFillingScreen),
    },
  },
  beforeFirstScreen: {
    'party.start'() {
      companions.push(() => import('./after/hooks'));
      offer('party', () => friendsOffer);
      offer('partyInvite', () => ({ open: friendsOffer.openInviteSheet }));
    },
  },
  afterFirstScreen: { 'party.arrive': followWayIn },
  behindSplash: { 'party.return': comeBack },
  inBackground: { 'party.warm': loadForTrainer },
};

function followWayIn(): void {
  // The link goes first, and an unfinished match is not forgotten by that: `inviteOnLoad` tries
  // the guest's reconnect itself before it follows the link.
  if (INVITE_IN_ADDRESS.test(location.search + location.hash)) code.use(({ inviteOnLoad }) => inviteOnLoad());
  else if (localStore.get(keys.guestMatchSession) || openAdvances(S, mvNow()).length > 0)
    code.use(({ attemptGuestReconnect }) => attemptGuestReconnect());
}

/** The splash stays until the party is seen to come back, or a quick tap on PLAY would end it. */
async function comeBack(): Promise<void> {
  // Without the mark in the session's storage the splash has nothing to wait for, and the party's
  // code is not fetched.
  if (!sessionStore.get(keys.session.partyLeft)) return;
  const { returnAfterReload } = await code.load();
  // The load is awaited but the return is not, so the splash is not held for as long as the return
  // takes. Its failure therefore needs a catch of its own here.
  returnAfterReload().catch((error) => report('party.return', error));
}

/**
 * Looks once now and again on every social change, because the account may turn up later. Once
 * `code.loaded` is set, a look does nothing.
 */
function loadForTrainer(): void {
  const load = () => code.load().catch((error) => report('party.load', error));
  const look = () =>
    social.account && !code.loaded && whenIdle(load, IDLE_WAIT.limitMs, IDLE_WAIT.fallbackMs);
  onSocialChange(look);
  look();
}
