// The face of friends and the account: the Friends screen, what other rooms may call, and what the lobby is offered.
import { nativeBridge, platform } from '../../base/platform/native-bridge';
import { localStore } from '../../base/platform/storage';
import { saveOrigin } from '../../base/save';
import type { PartyChat } from '../../base/social/party';
import { social as known } from '../../base/social/state';
import { go, type Notice, plainLink, type Room, render } from '../../base/ui/navigation';
import { needingNetwork } from '../../base/ui/offline';
import { fillSlot, offer } from '../../base/ui/slots';
import { funFlags } from '../../game/core/flags';
import { keys } from '../../game/core/keys';
import { register } from '../../game/core/registry';
import { report } from '../../game/core/report';
import { restoreMainSlot } from './account/slots';
import { service, sheets } from './on-demand';

/**
 * Connects friends and account with the rest of the game while leaving most of their code to be
 * loaded on demand. Calls on `social` go through `sheets` and `service`, which stand for code that
 * is fetched when needed. Before the first screen the face is registered and the offers to other
 * rooms are made. Offers that must answer at once read what is loaded so far and give nothing
 * until then. The background step loads the service and starts it.
 */
type FriendsArg = { focus?: 'add' | 'played' | 'code' | 'requests' } | undefined;

declare module '../../base/ui/navigation/types' {
  interface Views {
    /**
     * Merged into the views of navigation, so the argument of go('friends', arg) is checked by
     * type.
     */
    friends: FriendsArg;
  }
}

declare module '../../game/core/registry' {
  interface RoomFaces {
    /**
     * Taken from the object itself, so a method added there is known to callers without a second
     * declaration.
     */
    social: typeof social;
  }
}

/** Each is described where it is written. */
const social = {
  // needingNetwork() returns a function, hence the second pair of brackets that calls it at once.
  openFriends: (arg?: FriendsArg) => needingNetwork(() => go('friends', arg))(),
  openProfile: sheets.offer((code) => code.openProfile),
  openMatchPlayers: sheets.offer((code) => code.openMatchPlayers),
  showQR: sheets.offer((code) => code.showQR),
  share: sheets.offer((code) => code.share),
  scan: sheets.offer((code) => code.scan),
  watch: sheets.offer((code) => code.watchFriend),
  start: service.offer((code) => code.startAsNamed),
  signIn: service.offer((code) => code.signInWith),
  askForPush: service.offer((code) => code.askForPush),
  // Answers without waiting, so it cannot load the service and says false until that is here.
  // nameStatus below returns a promise and can load it.
  metThisMatch: (): boolean => service.loaded?.metThisMatch() ?? false,
  nameStatus: async (name: string) => (await service.load()).nameStatus(name),
  partyChat: async (): Promise<PartyChat> => (await import('./chat/service')).partyChat,
  offerReminders(reason: 'egg' | 'daily'): void {
    // The sheets are used only where the shell can schedule reminders; elsewhere the call does
    // nothing.
    if (nativeBridge()?.notifications?.schedulesReminders) sheets.use((code) => code.offerReminders(reason));
  },
};

export const socialRoom: Room = {
  screens: {
    friends: {
      load: () => import('./friends/screen').then(({ loadFriendsScreen }) => loadFriendsScreen()),
      backdrop: 'assets/ui/friends-landscape-bg.webp',
      fromLink: plainLink,
    },
  },
  notices: (): Notice[] => service.loaded?.requestNotices() ?? [],
  beforeFirstScreen: {
    'social.start': () => register('social', social),
    'authSlots.restore': restoreMainSlot,
    'cloud.meta': forgetSyncOfLostSave,
    'social.offers': makeOffers,
  },
  inBackground: { 'social.background': async () => (await service.load()).startInBackground() },
};

/** Or the new game would pass for progress since the last sync. */
function forgetSyncOfLostSave(): void {
  if (saveOrigin() === 'new') localStore.remove(keys.cloudMeta);
}

function makeOffers(): void {
  // Drops whatever a caller passes, such as a click event, which would otherwise arrive as the
  // focus argument.
  const open = () => social.openFriends();
  // A function, so the numbers are read at each asking. The requests come from the shared state,
  // while pill and count stay undefined until the service is loaded.
  offer('friends', () => ({
    open,
    requests: known.requests.length,
    pill: service.loaded?.friendsPill(),
    count: service.loaded?.friendsCount(),
  }));
  offer('friendsStrip', () => service.loaded?.friendsStrip());
  // The outer function makes the offer and the inner one claims the name, so the service is loaded
  // only for an actual claim.
  offer('nameClaim', () => async (name) => (await service.load()).claimForEditor(name));
  // Turns false into undefined, the same sign for nothing on offer that the entries below use.
  offer('watchPrivacy', () => funFlags.on('watchFriends') || undefined);
  offer('pushSettings', () =>
    funFlags.on('pushNotifs') ? { open: sheets.offer((code) => code.openPushSettings) } : undefined,
  );
  offer('storePage', () =>
    platform.storeUrl ? { open: () => window.open(platform.storeUrl, '_blank', 'noopener') } : undefined,
  );
  // Gives undefined on a first drawing without the sheets; sheetsSoon() then has the page drawn
  // again.
  offer('accountTab', () => ({ content: () => sheetsSoon()?.accountTabHTML() }));
  // Without an account the sheets are not even asked for.
  fillSlot('profileIdentity', () => known.account && sheetsSoon()?.ownCodeChipHTML());
}

/** For a template: what is not here yet is drawn when it has come. */
function sheetsSoon(): typeof sheets.loaded {
  // The render on arrival calls the template again, this time with the code loaded. After a
  // failure the next drawing tries once more.
  if (!sheets.loaded) sheets.load().then(render, (error) => report('social.load', error));
  return sheets.loaded;
}
