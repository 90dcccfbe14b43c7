// The shop's window on the pass: the season's banner, and six stops at a time.
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { iconImageHTML } from '../../../base/ui/markup';
import { go, render } from '../../../base/ui/navigation';
import { slot } from '../../../base/ui/slots';
import { clamp } from '../../../game/core/numbers';
import { fmtInt, t } from '../../../game/core/texts';
import { DAY_MS } from '../../../game/core/time-units';
import { reachedStops, SEASON_STEP, SEASON_STOPS } from '../../../game/meta/progression/claimable';
import { shownSeason } from '../../../game/meta/progression/pass';
import { seasonTwoDates, seasonTwoDaysLeft } from '../../../game/meta/seasons/season-two';
import { leadWithHatHTML } from '../tracks/lead-with-hat';
import { passStopHTML, trackNamesHTML } from '../tracks/pass-stops';

/**
 * Shows a window of at most six stops of the pass, under a banner with the season's progress. The
 * window follows the stops reached until a pager button stores a start in pageStart; from then on
 * that start decides what is drawn. The tiles and their claiming come from pass-stops, so a press
 * on a tile is handled there.
 */
const STOPS_PER_PAGE = 6;

/** Unset until the player turns a page. */
let pageStart: number | undefined;

export function passTabHTML(): Markup {
  // Before any page is turned, the window opens at the last stop reached, held back so that six
  // stops fit. With 30 stops the latest such start would be 25; with none reached it is 1.
  const from = pageStart ?? clamp(reachedStops(S), 1, SEASON_STOPS - STOPS_PER_PAGE + 1);
  // Paging forward can leave a shorter last page. With 30 stops, starting from 8, the pages run
  // 8–13, 14–19, 20–25 and then 26–30.
  const to = Math.min(SEASON_STOPS, from + STOPS_PER_PAGE - 1);
  const stops = Array.from({ length: to - from + 1 }, (_, index) => passStopHTML(from + index));
  const pages = t('shop.pass.tiers', { from, to, total: SEASON_STOPS });
  return html`${bannerHTML()}
    <div class="pass-board">${trackNamesHTML()}${trackNamesHTML()}<ol class="pass-page" aria-label=${pages}>${stops}</ol></div>
    <div class="pass-pager">
      ${pageButtonHTML('season2.pass.prevTiers', Math.max(1, from - STOPS_PER_PAGE), from === 1)}
      <span class="pill">${pages}</span>
      ${pageButtonHTML('season2.pass.nextTiers', to + 1, to === SEASON_STOPS)}
    </div>`;
}

function bannerHTML(): Markup {
  const isWinter = shownSeason(mvNow()) === 2;
  // The stop being worked towards: with four reached it is 5. At the end it stays on the last
  // stop, as there is none beyond it.
  const level = Math.min(SEASON_STOPS, reachedStops(S) + 1);
  // Season one ends where season two starts. Rounding down makes its last hours 0 days, and the
  // line with the days is then left out below.
  const daysLeft = isWinter
    ? seasonTwoDaysLeft(mvNow())
    : Math.floor((seasonTwoDates().start - mvNow()) / DAY_MS);
  // The bar's --v is the share of the current step. With a step of 100, 450 XP and level 5, it is
  // 4.5 - 5 + 1 = 0.5, between the posts for stops 4 and 5.
  return html`<div class="panel pass-banner ${isWinter && 'winter'}">
    <div class="pass-figure">
      ${iconImageHTML(isWinter ? 'shop/pass-crest-s2' : 'shop/pass-crest', 48)}
      <span class="pass-active">${icon('check', 14)}<b>${t('season2.pass.active')}</b></span>
      ${isWinter ? leadWithHatHTML() : iconImageHTML('shop/passbanner-knight', 78)}
    </div>
    <div class="pass-words">
      <h2 class="wraps" data-fit>${t(isWinter ? 'season2.pass.name' : 'shop.pass.s1Name')}</h2>
      ${daysLeft > 0 && html`<p class="sub">${t('shop.pass.endsIn', { n: daysLeft })}</p>`}
      <span class="bar pass-way"><i style="--v:${S.seasonXp / SEASON_STEP - level + 1}"></i><b>${t('shop.pass.xp', { xp: fmtInt(S.seasonXp), max: fmtInt(level * SEASON_STEP) })}</b></span>
      <span class="pass-ends" aria-hidden="true">${postHTML(level - 1)}${postHTML(level)}</span>
    </div>
    <div class="pass-links">
      <button type="button" class="btn small" data-fit @click=${() => go('pass', { from: 'shop' })}>${t('season2.pass.full')}</button>
      ${!isWinter && html`<button type="button" class="btn small plain" data-fit @click=${() => go('missions')}>${t('shop.pass.quests')}</button>`}
      ${slot('pass', { place: 'shop' })}
    </div>
  </div>`;
}

/** A stop at an end of the bar, with the XP at which it is reached. */
function postHTML(stop: number): Markup {
  return html`<span><b>${stop}</b>${fmtInt(stop * SEASON_STEP)}</span>`;
}

function pageButtonHTML(
  label: 'season2.pass.prevTiers' | 'season2.pass.nextTiers',
  start: number,
  isEnd: boolean,
): Markup {
  // aria-disabled does not stop clicks, so the end is checked here. Without that, going on from
  // the last page would store a start one past the last stop and draw an empty page.
  const turn = () => {
    if (!isEnd) pageStart = start;
    render();
  };
  return html`<button type="button" class="iconbtn" aria-label=${t(label)} aria-disabled=${isEnd} @click=${turn}>${icon('back', 18)}</button>`;
}
