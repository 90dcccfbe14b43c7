// The lobby, the game's home screen: the fighter on its stone, what is ready around it, and PLAY.
import './lobby.css';
import './play-buttons.css';
import { assetUrl } from '../../../base/platform/assets';
import { onAway } from '../../../base/platform/visibility';
import { S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { render, type Screen } from '../../../base/ui/navigation';
import { lobbyBackdrop } from '../../../base/ui/season-theme';
import { offered, slot } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import { notePeak } from '../../../game/meta/player-card/peak';
import { watchPodiums } from '../../../stage/creatures2d/podium/podium-feet';
import { passRowsHTML } from '../hud/progress-chips';
import { topBarHTML } from '../hud/top-bar';
import { friendsStrip } from '../on-demand';
import { enlivenStage, forgetPedestal } from '../pieces/creature-stage';
import { railHTML } from '../rail';
import { type HomeCounts, homeCounts, winnerOf } from '../rail/counts';
import { chipsHTML, engagementCardsHTML, fightCardsHTML } from './cards';
import { eggRowHTML } from './eggs';
import { playButtonsHTML } from './play-buttons';
import { leadStageHTML } from './stage-card';

/** Eggs ripen and days turn while the player looks. A drawing that finds nothing changed writes nothing. */
const LOOK_AGAIN_MS = 5000;
/**
 * Sits on the document element, outside the lobby's own markup, and so would outlive the screen if
 * enter did not arrange its removal.
 */
const ATTENTION = 'data-home-attn';

/**
 * render computes the markup from fresh counts, enter sets up what lasts as long as the visit, and
 * afterRender handles what needs the finished page.
 */
export const lobbyScreen: Screen = {
  render: () => lobbyHTML(homeCounts()),

  // The timer, the listener and the clean-up are tied to lifetime, so that they end with the visit
  // and do not pile up when the player comes back.
  enter({ root, lifetime }) {
    // Ticks are skipped while the page is hidden.
    lifetime.every(LOOK_AGAIN_MS, () => document.hidden || render());
    // Draws at once on return, which makes up for the ticks skipped in the meantime instead of
    // leaving old times on show until the next one.
    lifetime.add(onAway((away) => away || render()));
    lifetime.add(() => document.documentElement.removeAttribute(ATTENTION));
    notePeak(S);
    watchPodiums(root, lifetime);
    forgetPedestal(root);
  },

  // Names the winner among the counts on the document element. The attribute is compared first and
  // written only when it differs, since this runs after each drawing.
  afterRender({ root }) {
    const [page, winner] = [document.documentElement, winnerOf(homeCounts())];
    if (page.getAttribute(ATTENTION) !== winner) page.setAttribute(ATTENTION, winner);
    enlivenStage(root, 'lobby');
  },
};

/**
 * The top bar, the rail and the engagement cards get the same counts, so they agree within one
 * drawing. The other parts read what they need themselves.
 */
function lobbyHTML(counts: HomeCounts): Markup {
  const backdrop = assetUrl(lobbyBackdrop());
  // The class depends on the same play offer that lets a party take over the PLAY button.
  return html`<section id="lobby" class=${offered('play') ? 'party-active' : ''}>
    <h1 class="sr-only">${t('nav.tab.home')}</h1>
    <div id="lobbyScroll">
      <img class="lob-scene lob-meadow" src=${backdrop} alt=""><img class="lob-scene" src=${backdrop} alt="">
      ${topBarHTML(counts)}
      <div class="lob-side lob-left">${railHTML(counts)}<div id="lobEngagement">${engagementCardsHTML(counts)}</div></div>
      <div class="lob-middle">
        <div id="lobBar">${stripHTML()}${slot('lobbyBar', undefined)}</div>
        <div id="lobRoster">
          <div class="lob-seats">${slot('lobbySeats', { side: 'left' })}</div>
          <div id="stageSlot">${leadStageHTML()}</div>
          <div class="lob-seats">${slot('lobbySeats', { side: 'right' })}</div>
        </div>
      </div>
      <div class="lob-side lob-right">
        <div id="mpchips">${chipsHTML()}</div>
        <div id="lobFights">${fightCardsHTML()}</div>
        ${eggRowHTML()}
      </div>
      ${passRowsHTML()}
      <div id="lobPlay">${playButtonsHTML()}</div>
      ${slot('lobby', undefined)}
    </div>
  </section>`;
}

/**
 * Needs both flags, an offer from the friends room and at least one chip. Without chips the strip
 * is left out entirely, even if more is above 0.
 */
function stripHTML(): Content {
  const strip =
    funFlags.on('friendsPlay') && funFlags.on('friendsStrip') ? offered('friendsStrip') : undefined;
  // The strip's code comes on demand; as long as friendsStrip() gives nothing, nothing is drawn.
  return strip?.chips.length ? friendsStrip()?.stripHTML(strip) : null;
}
