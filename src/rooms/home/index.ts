// The home room's face: the lobby, which is the first screen, and the ways to what lies beside it.
import type { Room } from '../../base/ui/navigation';
import { register } from '../../game/core/registry';
import { t } from '../../game/core/texts';
import { lobbyScreen } from './lobby';
import { openFighterPicker, openMissingCreatures, openMutationEventIntro } from './on-demand';
import { selectLeadFromProfile } from './pickers/lead';

declare module '../../base/ui/navigation/types' {
  interface Views {
    battle: undefined;
  }
}

declare module '../../game/core/registry' {
  interface Modules {
    home: typeof home;
  }
}

const home = { openFighterPicker, openMissingCreatures, openMutationEventIntro, selectLeadFromProfile };

export const homeRoom: Room = {
  screens: {
    home: { load: () => lobbyScreen, tab: 'home', isKept: true },
    battle: {
      load: () => import('./battle-menu/view').then(({ battleScreen }) => battleScreen),
      backdrop: 'assets/backgrounds/match-results-arena.webp',
      fromLink: () => ({ arg: undefined }),
    },
  },
  tabs: [{ view: 'home', position: 0, label: () => t('nav.tab.home') }],
  beforeFirstScreen: { 'home.start': () => register('home', home) },
};
