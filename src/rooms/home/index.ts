// The home room: the pieces that the lobby is built from, the battle menu and the pickers.
import './needs';
import { VIEWS } from '../../base/ui/navigation';
import { register } from '../../game/core/registry';
import { report } from '../../game/core/report';
import { BattleMenuView } from './battle-menu/view';
import { MVLobbyHud } from './hud';
import type { MutationEvent } from './mutation/intro';
import { openFighterPicker, selectLeadFromProfile } from './pickers/lead';
import { HomeShell } from './pieces';

declare module '../../game/core/registry' {
  interface Modules {
    HomeShell: typeof HomeShell;
    MVLobbyHud: typeof MVLobbyHud;
    BattleMenuView: typeof BattleMenuView;
    openMutationEventIntro: typeof openMutationEventIntro;
  }
}

export function startHome(): void {
  register('HomeShell', HomeShell);
  register('MVLobbyHud', MVLobbyHud);
  register('BattleMenuView', BattleMenuView);
  register('openFighterPicker', openFighterPicker);
  register('selectLeadFromProfile', selectLeadFromProfile);
  register('openMissingCreatures', openMissingCreatures);
  register('openMutationEventIntro', openMutationEventIntro);
  VIEWS.battle = BattleMenuView.render;
}

function openMissingCreatures(): void {
  import('./pickers/missing')
    .then((sheet) => sheet.openMissingCreatures())
    .catch((error) => report('home.missing', error));
}

function openMutationEventIntro(event: MutationEvent): void {
  import('./mutation/intro')
    .then((intro) => intro.openMutationEventIntro(event))
    .catch((error) => report('home.mutation', error));
}
