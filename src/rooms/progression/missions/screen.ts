// Daily missions, weekly missions and achievements: three tabs of cards, and one button that claims all.
import './missions.css';
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { type Content, html, keyed, type Markup, repeat } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { emptyState, iconImageHTML, screenHeader } from '../../../base/ui/markup';
import { render, type Screen } from '../../../base/ui/navigation';
import { toast, topLayer } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { t, tn } from '../../../game/core/texts';
import {
  isReady,
  MISSION_KINDS,
  type MissionKind,
  type MissionProgress,
  missionsCapped,
  missionsOf,
  msUntilRefresh,
  readyMissions,
} from '../../../game/meta/progression/missions';
import { sumRewards } from '../../../game/meta/progression/rewards';
import { rewardChipsHTML } from '../claims/effects';
import { durationText } from '../durations';
import { keepUp } from '../upkeep';
import { missionCardHTML } from './card';
import { claimAndShow, plainLook } from './claims';

/**
 * The plain header shows this line all the time. The usual header keeps it behind the info button,
 * which shows it as a toast.
 */
const TAB_LINES = {
  daily: 'missions.screen.subDaily',
  weekly: 'missions.screen.subWeekly',
  ach: 'missions.screen.subAch',
} as const;
const REFRESH_EVERY_MS = 15_000;
const TAB_LINE_MS = 2600;
/**
 * A single ready mission has its own button on its card, so the shared one starts at two.
 */
const CLAIM_ALL_FROM = 2;

/** Outlives a visit. */
let tab: MissionKind = 'daily';

export const missionsScreen: Screen<MissionKind | undefined> = {
  enter({ arg, lifetime }) {
    // A caller can ask for a tab, as the notice for daily missions does. Without an argument the
    // tab of the last visit stays.
    tab = arg ?? tab;
    lifetime.every(REFRESH_EVERY_MS, () => {
      // Nothing is refreshed beneath an open dialog. The tick is skipped, not postponed, so the
      // next chance comes 15 seconds later.
      if (topLayer()) return;
      // Runs before the redraw, so that whatever it changes in the save is drawn at once.
      keepUp();
      render();
    });
  },

  render() {
    // The list is read from the save at each drawing, and the same list serves the cards and the
    // claim-all button, so both agree on what is ready.
    const missions = inShownOrder(missionsOf(S, tab, mvNow()));
    // The key makes the list of another tab a new element instead of a changed one, so it does not
    // inherit the scroll position of the tab before. The class msn-list is also what claimAndShow
    // looks for to move the focus.
    return html`${headerHTML()}
      ${keyed(tab, html`<div class="fills msn-list" role="tabpanel" tabindex="0" aria-label=${t(`missions.tab.${tab}`)}>${cardsHTML(missions)}</div>`)}
      <footer class="msn-foot">
        <div class="tabs" role="tablist">${MISSION_KINDS.map(tabHTML)}</div>
        ${timerHTML()}${claimAllHTML(missions.filter(isReady))}
      </footer>`;
  },
};

function headerHTML(): Markup {
  const title = html`${iconImageHTML('missions/crest', 34)} ${t('missions.screen.title')}`;
  // plain() gives nothing while claim moments are on or while the other look is loading, and then
  // the usual header is drawn.
  return plain()?.headerHTML(t(TAB_LINES[tab])) ?? screenHeader({ title, more: aboutHTML() });
}

/** The look without claim moments, once it is here. */
function plain() {
  if (funFlags.on('claimMoment')) return undefined;
  // Asks for the code and redraws when it has come. Until then the callers fall back to the usual
  // look, so the screen never waits for it.
  if (!plainLook.loaded) plainLook.use(render);
  return plainLook.loaded;
}

/** What is ready, then what is furthest along, then what is claimed. */
function inShownOrder(missions: MissionProgress[]): MissionProgress[] {
  // A full mission scores 1, one at 3 of 5 scores 0.6, and one not begun scores 0. Claimed ones
  // get -1, which puts them below even those at 0.
  const urgency = ({ claimed, progress, goal }: MissionProgress) => (claimed ? -1 : progress / goal);
  // Sorts the array it was given and hands the same one back. The sort is stable, so missions of
  // equal urgency keep the order of missionsOf.
  return missions.sort((one, other) => urgency(other) - urgency(one));
}

function cardsHTML(missions: MissionProgress[]): Content {
  if (missions.length) {
    // Keyed by mission id, so when a claim moves a card to the end, its element moves with it and
    // is not refilled with another mission.
    return html`${repeat(
      missions,
      ({ id }) => id,
      (mission) => missionCardHTML(mission, tab),
    )}`;
  }
  // An empty list has two explanations, and missionsCapped decides which one the player reads.
  const title = t(missionsCapped(S, mvNow()) ? 'missions.screen.emptyCapped' : 'missions.screen.empty');
  return html`<div class="panel msn-empty">${emptyState({ icon: iconImageHTML('missions/crest', 84), title })}</div>`;
}

function aboutHTML(): Markup {
  const label = t('missions.screen.about', { title: t(`missions.tab.${tab}`) });
  return html`<button type="button" class="iconbtn" aria-label=${label} @click=${() => toast(t(TAB_LINES[tab]), TAB_LINE_MS)}>${icon('info', 24)}</button>`;
}

function timerHTML(): Content {
  // Achievements have no refresh to count down to.
  if (tab === 'ach') return null;
  return html`<p class="pill msn-timer">${icon('timer', 18)}<span>${t('missions.screen.refreshes')}</span>
    <b class="msn-timer-val">${durationText(msUntilRefresh(S, tab, mvNow()))}</b></p>`;
}

function tabHTML(kind: MissionKind): Markup {
  // Counted for each tab and not just the open one, so a badge also points to rewards waiting
  // elsewhere.
  const ready = readyMissions(S, kind, mvNow()).length;
  // Changes the shared tab and redraws. It does not navigate, so enter is not run again and its
  // timer keeps going.
  const select = () => {
    tab = kind;
    render();
  };
  return html`<button type="button" role="tab" aria-selected=${kind === tab} @click=${select}>
    ${iconImageHTML(`missions/tab_${kind}`, 24)}<span>${t(`missions.tab.${kind}`)}</span>${ready > 0 && html`<span class="badge">${ready}</span>`}
  </button>`;
}

function claimAllHTML(ready: MissionProgress[]): Content {
  if (ready.length < CLAIM_ALL_FROM) return null;
  const total = sumRewards(ready.map(({ reward }) => reward));
  // Claims exactly the missions that were counted when the button was drawn. No element is passed
  // along, so unlike a card's button it names no place for the payout to start from.
  const claimAll = () =>
    claimAndShow(
      tab,
      ready.map(({ id }) => id),
    );
  const chips = plain()?.readyHTML(ready.length, total) ?? rewardChipsHTML(total, 22);
  return html`<div class="msn-all">${chips}
    <button type="button" class="btn primary want" title=${tn('missions.screen.ready', ready.length)} @click=${claimAll}>
      ${t('missions.screen.claimAll')}<span class="badge" aria-hidden="true">${ready.length}</span>
    </button>
  </div>`;
}
