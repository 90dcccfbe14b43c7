// The home room's face: the lobby, which is the first screen, and the ways to what lies beside it.
import { currentView, plainLink, type Room } from '../../base/ui/navigation';
import { register } from '../../game/core/registry';
import { t } from '../../game/core/texts';
import { pendingCount } from './bell/count';
import { lobbyScreen } from './lobby';
import {
  hubs,
  openBellPanel,
  openFighterPicker,
  openMissingCreatures,
  openModePicker,
  openMutationEventIntro,
  openProfile,
} from './on-demand';
import { selectLeadFromProfile } from './pickers/lead';

/**
 * Describes the home room to the navigation: its two screens, its tab, and the work to do before
 * the first screen and in the background. The lobby is imported directly because it has to be
 * there at once, while the battle menu and the gamepad shortcuts are loaded when asked for. Before
 * the first screen the home object is put into the registry, where other rooms can reach its
 * functions without importing this room.
 */
declare module '../../base/ui/navigation/types' {
  interface Views {
    /**
     * The view takes no parameters, so go('battle') is called with the name alone.
     */
    battle: undefined;
  }
}

declare module '../../game/core/registry' {
  interface RoomFaces {
    /**
     * Taken from the object itself, so a function added to home below is known to the registry's
     * users without a second edit.
     */
    home: typeof home;
  }
}

const home = {
  openBellPanel,
  openFighterPicker,
  openMissingCreatures,
  openModePicker,
  openMutationEventIntro,
  openProfile,
  selectLeadFromProfile,
};

export const homeRoom: Room = {
  screens: {
    home: { load: () => lobbyScreen, tab: 'home', isKept: true },
    battle: {
      load: () => import('./battle-menu/view').then(({ battleScreen }) => battleScreen),
      backdrop: 'assets/backgrounds/match-results-arena.webp',
      fromLink: plainLink,
    },
  },
  tabs: [
    {
      view: 'home',
      position: 0,
      // A function, so the text is looked up when the label is needed and not while the module
      // loads.
      label: () => t('nav.tab.home'),
      // At home the bell says it.
      badge: () => (currentView() === 'home' ? 0 : pendingCount()),
    },
  ],
  beforeFirstScreen: { 'home.start': () => register('home', home) },
  inBackground: {
    'home.warm': hubs.load,
    'home.gamepad': () => import('./pad-shortcuts').then(({ offerPadShortcuts }) => offerPadShortcuts()),
  },
};
