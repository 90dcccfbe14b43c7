// Online play's face: `MV.online`, and its three screens. Everything behind it comes at the first tap.

import { whenBackendConnects } from '../../../base/backend';
import { onNavigate, type Room } from '../../../base/ui/navigation';
import { onDemand } from '../../../base/ui/on-demand';
import { offer } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { setFields } from '../../../game/core/records';
import { register } from '../../../game/core/registry';
import { matchCode } from '..';
import { companions, type SocialHooks, social } from './hooks';

declare module '../../../game/core/registry' {
  interface RoomFaces {
    /**
     * Taken from the object itself, so a member added to online below is typed here without a
     * second declaration.
     */
    online: typeof online;
  }
}

const ROOMS_BACKDROP = 'assets/ui/rooms/landscape-bg.webp';

const code = onDemand('online', async () => {
  // Started before the import is awaited, so the companions load beside it and not after it. The
  // result waits for them too, and one that fails makes the whole load fail.
  const coming = companions.map((load) => load());
  const [{ onlineCode }] = await Promise.all([import('.'), matchCode.load(), ...coming]);
  return onlineCode;
});

const online = {
  load: code.load,
  quickMatch: code.offer(({ quickMatch }) => quickMatch),
  openRoomBrowser: code.offer(({ openRoomBrowser }) => openRoomBrowser),
  hostFriendlyRoom: code.offer(({ hostFriendlyRoom }) => hostFriendlyRoom),
  joinByCode: code.offer(({ joinByCode }) => joinByCode),
  watchMatch: code.offer(({ watchMatch }) => watchMatch),
  // Works without loading anything: it fills the shared social object, which the online code reads
  // at the moment of use. Hooks that were never connected stay undefined there, hence calls such
  // as the optional isBlocked in admission.
  connect: (hooks: Partial<SocialHooks>): void => void setFields(social, hooks),
};

export const onlineRoom: Room = {
  screens: {
    online: {
      // The flag is read when the screen is loaded, so just one of the two versions is fetched.
      load: () =>
        funFlags.on('readyScreen')
          ? import('./quick/screen').then(({ searchScreen }) => searchScreen)
          : import('./quick/older-screen').then(({ olderSearchScreen }) => olderSearchScreen),
    },
    waiting: {
      load: () => import('./friendly/waiting-screen').then(({ waitingScreen }) => waitingScreen),
      backdrop: ROOMS_BACKDROP,
    },
    browse: {
      load: () => import('./friendly/browse-screen').then(({ browseScreen }) => browseScreen),
      backdrop: ROOMS_BACKDROP,
    },
  },
  beforeFirstScreen: {
    'online.start'() {
      register('online', online);
      // The door calls through online, so offering it costs no download; the code comes when it is
      // opened.
      offer('friendlyDoor', () => ({ open: () => online.openRoomBrowser() }));
    },
  },
  inBackground: {
    async 'online.estimate'() {
      await whenBackendConnects();
      const { refreshOnlineEstimate } = await import('./estimate');
      // Every return home may ask again, because refreshOnlineEstimate itself ignores a call
      // within 90 seconds of the last one that it took up. The call after this gives the first
      // estimate without waiting for a navigation.
      onNavigate((view) => view === 'home' && refreshOnlineEstimate());
      await refreshOnlineEstimate();
    },
  },
};
