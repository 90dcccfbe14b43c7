// The lobby, the game's home screen: the fighter on its stone, what is ready around it, and PLAY.
import './lobby.css';
import { assetUrl } from '../../../base/platform/assets';
import { onAway } from '../../../base/platform/visibility';
import { html } from '../../../base/ui/html';
import { render, type Screen } from '../../../base/ui/navigation';
import { lobbyBackdrop } from '../../../base/ui/season-theme';
import { slot } from '../../../base/ui/slots';
import { t } from '../../../game/core/texts';
import { watchPodiums } from '../../../stage/creatures2d/podium/podium-feet';
import { layOutTopRow } from '../hud';
import { topBarHTML } from '../hud/top-bar';
import { enlivenStage, forgetPedestal } from '../pieces/creature-stage';
import { cardsHTML, chipsHTML, teamHTML } from './doors';
import { playButtonsHTML } from './play-buttons';
import { leadStageHTML } from './stage-card';

declare module '../../../base/ui/slots' {
  interface Slots {
    /** Over the landscape, for what other rooms place there by themselves. */
    lobby: undefined;
  }
}

export const lobbyScreen: Screen = {
  render: () => html`<section id="lobby">
    <h1 class="sr-only">${t('nav.tab.home')}</h1>
    ${topBarHTML()}
    <div id="lobbyScroll">
      <div id="lobCards">${cardsHTML()}</div>
      <div class="scenebox">
        <img class="scene" src=${assetUrl(lobbyBackdrop())} alt="">
        <div id="stageSlot" class="on-stone">${leadStageHTML()}</div>
      </div>
      <div id="mpchips" class="col-y">${chipsHTML()}</div>
      <div id="lobTeam">${teamHTML()}</div>
      ${slot('lobby', undefined)}
    </div>
    <div id="lobPlay">${playButtonsHTML()}</div>
  </section>`,

  enter({ root, lifetime }) {
    // PLAY starts what the calendar says, and that can change while the page is away.
    lifetime.add(onAway((away) => away || render()));
    lifetime.listen(window, 'resize', layOutTopRow);
    if (document.fonts) lifetime.listen(document.fonts, 'loadingdone', layOutTopRow);
    watchPodiums(root, lifetime);
    forgetPedestal(root);
  },

  afterRender({ root }) {
    layOutTopRow();
    enlivenStage(root, 'lobby');
  },
};
