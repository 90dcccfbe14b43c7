// The lobby, the game's home screen: built once, painted whenever it is shown.
import './lobby.css';
import './needs';
import { assetUrl } from '../../../base/platform/assets';
import { onAway } from '../../../base/platform/visibility';
import { onSaveEvent } from '../../../base/save';
import { renderNav } from '../../../base/ui/frame';
import { action, hasView, nav, showOnlineFrame } from '../../../base/ui/navigation';
import { byId, closestTo, isLaidOut, pageElement } from '../../../base/ui/page';
import { lobbyBackdrop } from '../../../base/ui/season-theme';
import { esc } from '../../../game/core/escape';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { followDoor, leaveLobbyFor, openCreatures, paintDoors } from './doors';
import { layOutHeader, paintDuelHeader } from './header';
import { installPlayButtons, paintHomePlayButtons } from './play-buttons';
import { refreshDuelRoster, selectSpecies } from './roster';
import { paintStageCard, scheduleTierFx } from './stage-card';

export { homeMode, homeModeList, modeLockHint, RANKED_MIN_SPECIES } from './home-modes';
export { openModePicker } from './play-buttons';
export * from './roster';
/**
 * Puts the lobby's markup into the page, wires its listeners and repaints its parts on demand. The
 * section starts hidden, so installing only prepares it; showing it refreshes the roster and then
 * runs the painters. Clicks on the section and on the bottom bar are each caught by one delegated
 * listener, which leads on to a view, an action or a door. Choosing a species repaints only the
 * stage card and the doors.
 */
export { paintDuelHeader, paintHomePlayButtons, paintStageCard, scheduleTierFx };

/**
 * Call it once: a second call would insert the same ids again and double the listeners.
 */
export function installLobby(): void {
  const bottomBar = pageElement('bottomnav');
  // Before the bottom bar, so that the keyboard reaches PLAY last.
  bottomBar.insertAdjacentHTML('beforebegin', lobbyHTML());
  bottomBar.addEventListener('click', onBottomNavClick);
  // The section has to be inserted before this lookup. Listening on the section itself keeps
  // clicks working when painters replace the markup inside it.
  pageElement('lobby').addEventListener('click', onLobbyClick);
  installPlayButtons();
  refreshDuelRoster();
  // PLAY starts what the save and the calendar say, and both can change while the lobby stands.
  const isShown = () => isLaidOut(byId('lobby'));
  // A replaced save can change anything on the screen, so the whole frame is shown again, but only
  // if the lobby is what the player sees.
  onSaveEvent((event) => event === 'replaced' && isShown() && showOnlineFrame());
  onAway((away) => !away && isShown() && onLobbyShown());
  const layOut = () => attempt('lobby.row', layOutHeader);
  window.addEventListener('resize', layOut);
  // A web font that arrives late changes the width of the text, so the row is measured again.
  document.fonts?.addEventListener('loadingdone', layOut);
}

/** Call once the lobby is displayed: its top row measures itself. */
export function onLobbyShown(): void {
  // Comes before the painters because the stage card takes its species from the roster.
  refreshDuelRoster();
  // The keys keep their order, so the stage card is painted before the tier celebration is
  // scheduled. Each key also becomes the name under which its painter is attempted, such as
  // lobby.stage.
  const painters = {
    nav: () => renderNav('home'),
    play: paintHomePlayButtons,
    stage: () => paintStageCard(),
    doors: paintDoors,
    header: paintDuelHeader,
    extras: () => MV.paintLobbyExtras?.(),
    tiers: scheduleTierFx,
  };
  for (const [name, paint] of Object.entries(painters)) attempt(`lobby.${name}`, paint);
}

/** A species that the player cannot field changes nothing. */
export function setSelectedSp(sp: string): void {
  if (!selectSpecies(sp)) return;
  attempt('lobby.stage', () => paintStageCard());
  attempt('lobby.doors', paintDoors);
}

function lobbyHTML(): string {
  return `<section id="lobby" class="screen" style="display:none">
    <header class="topbar">
      <div id="lobTrainer" class="trainer tcard">
        <button type="button" id="lobTav" class="avatar"></button>
        <div class="tinfo"><div class="tname"></div><div class="ttrophies"></div><div class="xptxt"></div></div>
      </div>
      <div id="lobHdrCenter"></div><div id="lobBattleRoad"></div><div id="duelCurr"></div>
      <span id="lobProfileBtn"></span><span id="lobNotifBell"></span>
    </header>
    <div id="lobbyScroll">
      <div id="lobCards"></div>
      <div class="scenebox">
        <img class="scene" src="${esc(assetUrl(lobbyBackdrop()))}" alt="">
        <div id="stageSlot" class="on-stone">${MV.HomeShell?.stageHTML({ showLogo: false, changeLabel: '' }) ?? ''}</div>
      </div>
      <div id="mpchips" class="col-y"></div>
      <div id="lobTeam"></div><div id="lobEggRow"></div><div id="lobEngagement"></div>
    </div>
  </section>`;
}

function onLobbyClick(event: Event): void {
  const currency = closestTo(event, '.coin')?.dataset.cur;
  // Without a shop the test fails for a coin too, and the click goes on through the tests below.
  if (currency && hasView('shop')) leaveLobbyFor('shop', { currency });
  else if (closestTo(event, '#pcArt') && MV.MVPedestal?.poke('lobby')) return;
  else if (closestTo(event, '#pickCircle, #namecardMain')) openCreatures();
  else followDoor(event);
}

function onBottomNavClick(event: Event): void {
  // One element may carry both attributes; act is tested first and then wins over the view.
  const { act, go: view } = closestTo(event, '[data-act], [data-go]')?.dataset ?? {};
  if (act) {
    attempt('nav.action', () => action(act));
  } else if (view === 'home') {
    // Home is handled here and not by leaveLobbyFor, since the lobby itself is the target: the
    // counter moves on, the view is set, and the frame is shown last.
    nav.NAV_GEN += 1;
    nav.view = 'home';
    showOnlineFrame();
  } else if (view) {
    leaveLobbyFor(view);
  }
}
