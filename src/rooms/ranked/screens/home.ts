// The ranked home: the player's rank, the season's record and board, and PLAY.
import { isLowQuality } from '../../../base/ui/feel';
import './home.css';
import { mvNow } from '../../../base/platform/clock';
import type { Lifetime } from '../../../base/platform/lifetime';
import { S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { type IconName, icon } from '../../../base/ui/icons';
import {
  dotted,
  rankIconHTML,
  screenHeader,
  seasonXpIconHTML,
  trophyIconHTML,
} from '../../../base/ui/markup';
import { render, type Screen } from '../../../base/ui/navigation';
import { ask } from '../../../base/ui/overlays';
import { classes } from '../../../base/ui/page';
import { rich, richCounted } from '../../../base/ui/rich-text';
import { clamp } from '../../../game/core/numbers';
import { fmtInt, fmtPercent, t } from '../../../game/core/texts';
import { rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import { LADDER, rpRankOf } from '../../../game/meta/ranked/ladder';
import { labelDisplay } from '../../../game/meta/ranked/names';
import { openRankUps } from '../../../game/meta/ranked/rewards';
import { matchesThisSeason, seasonAt, seasonDaysLeft } from '../../../game/meta/ranked/seasons';
import { rankedFoldOn, rankedRoadResult } from '../../../game/rules/economy';
import { challengeGhost, joinQueue } from '../flow';
import { type Board, boardHTML, openBoard, openPlacesHTML, showLeaderboardSheet } from './board';
import { emblemHTML, TIER_LOOKS } from './emblem';
import { signed, wayHTML } from './pieces';
import { showHistorySheet, showRewardsSheet, showRulesSheet } from './sheets';

/**
 * `form` counts the latest results shown as dots, `tiers` the rungs cut out of the ladder.
 */
const SHOWN = { boardRows: 50, tiers: 7, form: 5 };

/**
 * State of one visit to the home, shared by the drawing and the search. `enter` replaces the
 * object whole, so a search begun on an earlier visit still holds its own and cannot mark the new
 * one as searching.
 */
let stay: { lifetime: Lifetime; board: Board; isSearching: boolean } | undefined;

export const homeScreen: Screen = {
  enter({ lifetime }) {
    stay = { lifetime, board: openBoard(lifetime, 'global', SHOWN.boardRows), isSearching: false };
    // The number of rows that fit depends on the height, so it is measured again when the window
    // changes.
    lifetime.listen(window, 'resize', showOwnTier);
  },
  afterRender({ root }) {
    // A list that has been scrolled is left where it is, or each redraw would pull it away from
    // the player's hand. Where no rung is marked as the player's own, `showOwnTier` returns
    // without doing anything.
    if (!root.querySelector('.rk-tiers > .rk-list')?.scrollTop) showOwnTier();
  },
  render({ lifetime }) {
    // Chosen afresh at each drawing. It swaps the hero and the second panel, and takes away the
    // way to the rewards; the record, the board and PLAY remain.
    const isRoad = rankedFoldOn();
    const openBoardSheet = () => showLeaderboardSheet((entry) => void challengeGhost(lifetime, entry));
    return html`${screenHeader({ title: t('ranked.home.title'), sub: t(isRoad ? 'ranked.home.subRoad' : 'ranked.home.subLadder') })}
      <div id="rk-home" class=${classes('fills', isLowQuality() && 'is-plain')} style="--accent:${TIER_LOOKS[rpRankOf(S.rankedRp).tierName].rim}">
        <section class="rk-hero">${isRoad ? roadHeroHTML() : ladderHeroHTML()}</section>
        <dl class="rk-record panel glass">${recordHTML()}</dl>
        ${panelHTML('rk-board', t('ranked.home.lbTitle'), stay && [boardHTML(stay.board), openPlacesHTML(stay.board)])}
        ${isRoad ? panelHTML('rk-tiers', t('ranked.home.eachMatch'), paysHTML()) : panelHTML('rk-tiers', t('ranked.home.tiers'), tiersHTML())}
        <div class="rk-actions">
          <div class="rk-ways">${navHTML('trophy', t('ranked.nav.leaderboard'), openBoardSheet)}
          ${!isRoad && navHTML('gift', t('ranked.nav.rewards'), showRewardsSheet, openRankUps(S).length)}
          ${navHTML('timer', t('ranked.nav.history'), showHistorySheet)}${navHTML('book', t('ranked.nav.rules'), showRulesSheet)}</div>
          <button type="button" id="rk-play" class="btn primary" aria-label=${t('ranked.home.playAria')} aria-busy=${Boolean(stay?.isSearching)} @click=${play}>${icon('swords', 28)}${t(stay?.isSearching ? 'ranked.home.searching' : 'ranked.home.play')}</button>
        </div>
      </div>`;
  },
};

/**
 * Starts the search at once for anyone with a match this season or any RP. Only a player with
 * neither is asked first, and the search then waits for a yes.
 */
async function play(): Promise<void> {
  const question = {
    title: t('ranked.first.title'),
    confirm: t('ranked.first.start'),
    cancel: t('ranked.common.cancel'),
  };
  if (
    matchesThisSeason(S) ||
    S.rankedRp ||
    (await ask({ ...question, id: 'rk-firstconfirm', text: t('ranked.first.body') }))
  )
    void searchFromHome();
}

/** A match leads back to a new stay on the home, and that one holds the next search. */
async function searchFromHome(): Promise<void> {
  // Held across the wait below, because `stay` may by then be another visit's object. The flag has
  // to be cleared on the one it was set on.
  const from = stay;
  // A second tap while a search runs ends here, so one visit never queues twice.
  if (!from || from.isSearching) return;
  // Set before the wait and followed by a redraw, so the button shows the search straight away.
  from.isSearching = true;
  render();
  // The callback puts the new search off to a later task, where it reads `stay` again instead of
  // going on with `from`.
  await joinQueue(from.lifetime, () => void setTimeout(searchFromHome));
  from.isSearching = false;
  render();
}

/** With the division after it, where there is room. No row is cut off: those that fit share the height. */
function showOwnTier(): void {
  const own = document.querySelector<HTMLElement>('#rk-home .rk-step.is-own');
  const list = own?.parentElement;
  if (!own || !list) return;
  // The old count must go first, or the row would be measured at the height it was last given
  // instead of its natural one.
  list.style.removeProperty('--rows');
  // Rounded down so that only whole rows count: 400 px with rows of 60 gives 6. At least one
  // remains even if the list is lower than a row.
  list.style.setProperty('--rows', `${Math.max(1, Math.floor(list.clientHeight / own.offsetHeight))}`);
  // Reads the heights again, now that the rows share the space. It puts the foot of the following
  // row at the foot of the list: a row at 300, 66 high, in a list of 400 scrolls to 300 + 132 -
  // 400 = 32. The browser turns a negative result into 0.
  list.scrollTop = own.offsetTop + 2 * own.offsetHeight - list.clientHeight;
}

/**
 * Fields that the save does not have count as zero or empty, so a player without a ranked match
 * gets a full hero, only without dots.
 */
function ladderHeroHTML(): Markup {
  const { rankedRp: rp = 0, rankedForm: form = [], rankedWinStreak: streak = 0 } = S;
  const rank = rpRankOf(rp);
  const { next } = rank;
  // Takes the last five results, or fewer if there are not so many. Whatever is not "W" is read
  // out as a loss.
  const dots = form
    .slice(-SHOWN.form)
    .map(
      (result) =>
        html`<i class="rk-dot" data-result=${result} role="img" aria-label=${t(result === 'W' ? 'ranked.pays.win' : 'ranked.pays.loss')}></i>`,
    );
  // At the top there is no next rank, so the end of the way is undefined and the line below says
  // so in words.
  const way = wayHTML(rank.fill, rank.minRp, next?.minRp);
  return heroHTML(emblemHTML(rank), labelDisplay(rank.label), way, [
    rich('ranked.hero.rp', { n: fmtInt(rp) }),
    next
      ? rich('ranked.hero.next', { n: next.minRp - rp, rank: labelDisplay(next.label) })
      : t('ranked.hero.top'),
    dotted([
      t('ranked.hero.season', { n: seasonAt(mvNow()).num }),
      richCounted('ranked.hero.daysLeft', seasonDaysLeft(mvNow())),
    ]),
    dots.length > 0 &&
      html`${t('ranked.hero.form')} ${dots} ${streak > 1 && html`<b>${t('ranked.hero.streak', { n: streak })}</b>`}`,
  ]);
}

/**
 * The same hero, fed by trophies and their own ladder instead of RP. It has no season, form or
 * streak.
 */
function roadHeroHTML(): Markup {
  const rank = rankOf(S.trophies);
  const { next } = rank;
  return heroHTML(
    html`<span class="rk-emblem">${rankIconHTML(rank, 150)}</span>`,
    rankLabel(rank.name),
    wayHTML(rank.progress, rank.min, next?.min),
    [
      html`${trophyIconHTML()} ${rich('ranked.road.trophies', { n: fmtInt(S.trophies) })}`,
      next
        ? rich('ranked.road.next', { n: fmtInt(next.min - S.trophies), rank: rankLabel(next.name) })
        : t('ranked.hero.top'),
    ],
  );
}

/**
 * The first entry stands above the way and the rest below it, so the callers' order matters. A
 * false line leaves no empty paragraph behind.
 */
function heroHTML(emblem: Content, label: string, way: Content, [points, ...lines]: Content[]): Markup {
  return html`<div class="rk-stage"><div><span class="rk-rays"></span>${emblem}</div></div>
    <div class="panel glass"><h2>${label}</h2><p>${points}</p>${way}
      ${lines.map((line) => line && html`<p>${line}</p>`)}</div>`;
}

function recordHTML(): Content {
  const { rankedWins: wins = 0, rankedLosses: losses = 0, rankedBestStreak: bestStreak = 0 } = S;
  // Before the first match this is 0 / 0, which gives NaN, and `|| 0` makes it 0. Three wins and
  // one loss give 75.
  const winRate = fmtPercent(Math.round((100 * wins) / (wins + losses)) || 0);
  const record = { wins, losses, winRate, bestStreak };
  // These names also form the text keys and the `data-stat` values, so renaming one touches the
  // texts and may touch the styles.
  return (['wins', 'losses', 'winRate', 'bestStreak'] as const).map(
    (name) =>
      html`<div data-stat=${name}><dt>${t(`ranked.record.${name}`)}</dt><dd>${record[name]}</dd></div>`,
  );
}

function tiersHTML(): Content {
  // `flat` is taken as the place in `LADDER`, so both must count in the same order.
  const current = rpRankOf(S.rankedRp).flat;
  // Starts one rung below the player's: at 5 the cut begins at 4 and shows one passed, the own and
  // five ahead. The clamp holds it at 0 at the bottom, and at the top keeps the last seven instead
  // of running short.
  const first = clamp(current - 1, 0, LADDER.length - SHOWN.tiers);
  return LADDER.slice(first, first + SHOWN.tiers).map((entry) => {
    // Only the player's rung and the one above it get a word; for the others this is false and
    // nothing is drawn.
    const chip =
      (entry.flat === current && t('ranked.tiers.you')) ||
      (entry.flat === current + 1 && t('ranked.tiers.next'));
    return html`<div class=${classes('rk-step', entry.flat === current && 'is-own', entry.flat < current && 'is-passed')}>
      ${emblemHTML(entry)}<b class="rk-who" data-fit>${labelDisplay(entry.label)}</b>${chip && html`<small>${chip}</small>`}</div>`;
  });
}

/**
 * Asks the rules for the result of a win and of a loss as of now, so the amounts shown are not
 * written down a second time here.
 */
function paysHTML(): Content {
  const pays = (['win', 'loss'] as const).map((outcome) => ({
    label: t(`ranked.pays.${outcome}`),
    ...rankedRoadResult(outcome === 'win', false, mvNow()),
  }));
  const row = (picture: Content, label: string, amount: string) =>
    html`<div class="rk-step rk-pay">${picture}<b class="rk-who" data-fit>${label}</b><small>${amount}</small></div>`;
  // Grouped by what is paid, not by outcome: trophies for win and loss, then season XP for both.
  return [
    pays.map(({ label, tro }) => row(trophyIconHTML(22), label, signed(tro))),
    pays.map(({ label, seasonXp }) =>
      row(seasonXpIconHTML(22), label, t('ranked.pays.xp', { n: signed(seasonXp) })),
    ),
  ];
}

/**
 * The list takes focus so that it can be scrolled by keyboard, and therefore carries the title as
 * its name. `afterRender` finds it by the class `rk-list` directly within `rk-tiers`.
 */
function panelHTML(className: string, title: string, rows: Content): Markup {
  return html`<section class="panel glass ${className}"><h3>${title}</h3><div class="rk-list" tabindex="0" role="group" aria-label=${title}>${rows}</div></section>`;
}

/**
 * The picture's name is also the button's `data-nav`. A count of zero, as when none is given,
 * shows no badge.
 */
function navHTML(picture: IconName, label: string, open: () => void, count = 0): Markup {
  return html`<button type="button" class="btn rk-nav" data-nav=${picture} @click=${open}>${icon(picture, 24)}<span>${label}</span>${count > 0 && html`<span class="badge">${count}</span>`}</button>`;
}
