// The sanctuary's tab: the island as it stands, what it has earned, and the doors to all that happens there.
import './home.css';
import '../common/chips.css';
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { screenHeader, typeIconHTML } from '../../../base/ui/markup';
import { go, render, type Screen } from '../../../base/ui/navigation';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { fmtPercent, t } from '../../../game/core/texts';
import { ISLAND_IDS, isOwned } from '../../../game/meta/sanctuary/islands';
import { resolveDue } from '../actions';
import { rankFigures, streakFigures } from '../common/figures';
import { islandName } from '../common/looks';
import { bringUpToDate } from '../enter';
import { openManageList } from '../facility/manage';
import { payBuilderRewards, ranksAreShown } from '../rank/claims';
import { openRankDialog } from '../rank/dialog';
import { islandHTML, warmIsland } from './island';
import { storageHTML } from './storage';

/**
 * Puts together the sanctuary tab: header with streak, island badges, the island picture, rank and
 * map buttons, and the store above one of two side panels. loadHomeScreen picks and loads the
 * panel first, then homeScreen wraps it in a screen whose render can run without waiting. Entering
 * settles the save, starts the picture loading and sets the timers below, in milliseconds, all
 * tied to the screen's lifetime. Each render reads the save and the clock again, so a change shows
 * up by calling render.
 */
const MS = { warmView: 250, refresh: 10_000, check: 1000 };

/** Only one of the two sides is ever shown, so only that one is loaded. */
export async function loadHomeScreen(): Promise<Screen> {
  // The flag is read once, when the screen is loaded. The returned screen keeps its side panel
  // even if the flag changes later.
  const holdsNursery = funFlags.on('sanctuaryHome');
  const sideHTML = holdsNursery ? (await import('./doors')).doorsHTML : (await import('./tiles')).tilesHTML;
  return homeScreen(sideHTML);
}

const homeScreen = (sideHTML: () => Content): Screen => ({
  // The save is brought up to date before the builder rewards are paid, so the payment works on
  // the settled state. Both happen before any timer is set.
  enter({ lifetime }) {
    bringUpToDate();
    payBuilderRewards(lifetime);
    // Not awaited, so the tab can appear before its pictures are there. islandHTML leaves out
    // pieces that are not loaded, hence the second render. It is skipped if the player has left in
    // the meantime, since render would then draw for a screen that has ended.
    void warmIsland().then(() => lifetime.ended || render());
    lifetime.after(0, () => MV.MVSanct3D?.warm(MS.warmView));
    lifetime.every(MS.refresh, render);
    // Checks every second but draws only when resolveDue reports a change. The slower timer above
    // redraws regardless, to move the figures that grow with time.
    lifetime.every(MS.check, () => resolveDue() && render());
  },

  render: () => html`${screenHeader({ title: t('sanctuary.title'), back: false, more: streakHTML() })}
    <div class="sh fills">
      <div class="sh-scene">
        ${islandsHTML()}
        <button type="button" class="sh-hero" aria-label=${t('sanctuary.home.open-map-aria')} @click=${openMap}>${islandHTML()}</button>
        <div class="sh-ways">
          ${rankHTML()}
          <div class="sh-buttons">
            ${funFlags.on('sancDomUi') && manageHTML()}
            <button type="button" class="btn primary" data-open-map @click=${openMap}>${icon('map', 26)}<span data-fit="12">${t('sanctuary.home.open-sanctuary-map')}</span></button>
          </div>
        </div>
      </div>
      <div class="sh-side">${storageHTML()}${sideHTML()}</div>
    </div>`,
});

function manageHTML(): Markup {
  return html`<button type="button" class="btn plain" data-manage aria-label=${t('sanctuary.home.manage-aria')} @click=${openManageList}>${icon('list', 24)}<span data-fit="12">${t('sanctuary.home.manage')}</span></button>`;
}

function openMap(): void {
  go('sanctuarymap');
}

function streakHTML(): Markup {
  // While the streak has days, its own day and percentage are shown. On day 0 the pill has only
  // its name and an invitation to start.
  const { state, day, percent, next } = streakFigures(mvNow());
  // Functions, so only the tip for the current state is made. Each state that streakFigures can
  // return needs an entry here, because the lookup is called without a check.
  const tips = {
    lit: () => t('sanctuary.streak.tip-lit', { day, pct: percent }),
    due: () => t('sanctuary.streak.tip-due', { day: next.day, pct: next.percent }),
    off: () => t('sanctuary.streak.tip-off'),
  };
  return html`<span class="pill sh-streak is-${state}" tabindex="0" data-tip=${tips[state]()}>
    ${icon('flame', 20)}<b>${day > 0 ? t('sanctuary.streak.day', { n: day }) : t('sanctuary.streak.label')}</b>
    <small>${day > 0 ? `+${fmtPercent(percent)}` : t('sanctuary.streak.start')}</small>
  </span>`;
}

/** The seven islands, and which are the player's. */
function islandsHTML(): Markup {
  // A save without a map shows every island as locked, and isOwned is then not asked.
  const map = S.sancMap;
  const badges = ISLAND_IDS.map((id) => {
    const isLocked = !map || !isOwned(map, id);
    return html`<span class="sh-isle ${isLocked && 'is-locked'}" title=${islandName(id)}>${typeIconHTML(id, 24)}${isLocked && icon('lock', 12)}</span>`;
  });
  return html`<div class="sh-isles">${badges}</div>`;
}

/**
 * Gives null while ranks are not shown, and the button is left out. With something to claim, the
 * badge is an empty dot and the label for screen readers says so. The share fills the thin bar,
 * for example 0.4 as `--v:0.40`.
 */
function rankHTML(): Content {
  if (!ranksAreShown()) return null;
  const { rank, share, claimable } = rankFigures(mvNow());
  const label =
    claimable > 0 ? t('sanctuary.rank.aria-ready', { n: rank }) : t('sanctuary.rank.aria', { n: rank });
  return html`<button type="button" class="btn small sh-rank" data-rank aria-label=${label} @click=${openRankDialog}>
    ${claimable > 0 && html`<span class="badge g quiet"></span>`}
    ${t('sanctuary.rank.pill', { n: rank })}<span class="bar thin" style="--v:${share.toFixed(2)}"><i></i></span>
  </button>`;
}
