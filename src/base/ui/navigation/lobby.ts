// Home is the match application's lobby. This file hands the page over to it, and takes it back.
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { leadCreature } from '../../save/roster';
import { emptyState, viewHeader } from '../markup/headers';
import { isLaidOut, pageElement, showElement } from '../page';
import { hasView, nav, renderFlags } from './state';

const POLL_MS = 20;
/** When the lobby has not come by then, the top bar shows after all. */
const TOP_BAR_FALLBACK_MS = 3000;

let handOff: ReturnType<typeof setTimeout> | undefined;

/** Waits for the match application if it has not loaded yet; going elsewhere meanwhile calls it off. */
export function showOnlineFrame(): void {
  const { DuelApp, bumpStat, trackCreatureTrophies } = MV;
  clearTimeout(handOff);
  if (!DuelApp) {
    handOverAfter(POLL_MS);
    return;
  }
  const lead = leadCreature();
  if (lead) attempt('lobby.lead', () => DuelApp.setSelectedSp(lead.sp));
  attempt('economy.hooks', () => DuelApp.setEconomyHooks?.({ bumpStat, trackCreatureTrophies }));
  showElement(pageElement('app'), false);
  DuelApp.show('lobby');
}

/** Hides the match application's screens, so that a menu screen can be seen. */
export function showMenus(): void {
  MV.DuelApp?.show(null);
  showElement(pageElement('app'), true);
}

export function menusAreShown(): boolean {
  return isLaidOut(pageElement('app'));
}

export function renderHome(): string {
  if (!leadCreature()) return homeWithoutCreatures();
  // A redraw of hidden menus, as after a reward dialog, must not pull the player out of a match or its results.
  if (!menusAreShown()) return '';
  renderFlags.homeHandoff = true;
  handOverAfter(0);
  setTimeout(showTopBarIfStranded, TOP_BAR_FALLBACK_MS);
  return '';
}

function handOverAfter(ms: number): void {
  const generation = nav.NAV_GEN;
  clearTimeout(handOff);
  handOff = setTimeout(() => nav.NAV_GEN === generation && attempt('lobby.show', showOnlineFrame), ms);
}

function showTopBarIfStranded(): void {
  if (nav.view === 'home' && menusAreShown()) showElement(pageElement('app').querySelector('.topbar'), true);
}

function homeWithoutCreatures(): string {
  const wayOn = `<button type="button" class="btn primary" data-go="creatures">${t('home.empty.getStarter')}</button>`;
  return `${viewHeader(t('home.empty.header'), { backTo: false })}
    <div class="panel screen-message">${emptyState({ text: t('home.empty.body') })}${hasView('creatures') ? wayOn : ''}</div>`;
}
