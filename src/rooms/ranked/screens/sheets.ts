// The ranked home's sheets for rewards, history and rules.
import './sheets.css';
import { connectBackend, type Fields, query } from '../../../base/backend';
import { assetUrl } from '../../../base/platform/assets';
import { mvNow } from '../../../base/platform/clock';
import { commit, S } from '../../../base/save';
import { loadingHTML } from '../../../base/ui/feel/transition';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { currencyIconHTML, dotted, emptyState } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { type Layer, openDialog, toast } from '../../../base/ui/overlays';
import { rich } from '../../../base/ui/rich-text';
import { clockTime } from '../../../game/core/durations';
import { entriesOf } from '../../../game/core/records';
import { fmtInt, locale, t } from '../../../game/core/texts';
import { TIER_NAMES, tierFloor, UNRANKED_RP } from '../../../game/meta/ranked/ladder';
import { mapById } from '../../../game/meta/ranked/maps';
import {
  labelDisplay,
  mapDisplay,
  rivalDisplay,
  shownRival,
  tierDisplay,
} from '../../../game/meta/ranked/names';
import { RP_BAND_THRESHOLD, RP_DELTA } from '../../../game/meta/ranked/points';
import {
  type Prize,
  RANK_UP_REWARDS,
  type RankUpReward,
  SEASON_END_REWARDS,
  settleRankUpRewards,
} from '../../../game/meta/ranked/rewards';
import { grant, RANKED_LOSS_FULL_PER_DAY, rankedFoldOn, rankedRoadResult } from '../../../game/rules/economy';
import { emblemHTML } from './emblem';
import { signed } from './pieces';

/**
 * Opens three dialogs in one shared list frame: rewards, past matches and rules. The frame takes
 * its rows as a function, so a redraw can pick up what has changed since. Only the history waits
 * for the backend; it opens with a loading view, then swaps its content and redraws. Claiming a
 * reward is the one path here that writes to the save. Where `rankedFoldOn` holds, rules speak of
 * the road instead of the ladder, and past matches leave out rank and points.
 */
const HISTORY_ROWS = 30;

/**
 * The season rows depend on nothing that changes and are made once. The rank-up rows are made
 * inside the function passed on, because their claim state comes from the save and can change
 * while the sheet is open.
 */
export function showRewardsSheet(): void {
  const seasonRows = TIER_NAMES.map(
    (tierName) => html`<div class="row">${emblemHTML({ tierName })}
      <b class="rk-who">${t('ranked.reward.finish', { tier: tierDisplay(tierName) })}</b>${prizeHTML(SEASON_END_REWARDS[tierName])}</div>`,
  );
  openList(t('ranked.sheet.rewards'), () => [
    sectionHTML(t('ranked.reward.rankUpTitle'), t('ranked.reward.rankUpSub')),
    RANK_UP_REWARDS.map(rankUpHTML),
    sectionHTML(t('ranked.reward.seasonTitle'), t('ranked.reward.seasonSub')),
    seasonRows,
  ]);
}

export async function showHistorySheet(): Promise<void> {
  // The sheet's function reads this variable at each draw. A new value therefore stays unseen
  // until the redraw at the end.
  let content: Content = loadingHTML(t('ranked.common.loading'));
  const sheet = openList(t('ranked.sheet.history'), () => content);
  // A failed connection and a failed query both end as null. That keeps them apart from an empty
  // list, which means that no match was found.
  const played = await connectBackend()
    .then((backend) => backend.list(query('rankedHistory', { uid: backend.uid }, HISTORY_ROWS)))
    .catch(() => null);
  // Null has to be ruled out first, since the next test reads the length of the list.
  if (!played)
    content = emptyState({ icon: icon('warning', 40), description: t('ranked.history.unavailable') });
  else if (played.length) content = played.map(({ fields }) => playedHTML(fields));
  else
    content = emptyState({
      icon: icon('swords', 48),
      title: t('ranked.history.emptyTitle'),
      description: t('ranked.history.emptyBody'),
    });
  sheet.redraw();
}

export function showRulesSheet(): void {
  // Part of the text keys below, so each of those texts has to exist under both `road` and `rp`.
  // The text on draws is shared by the two.
  const mode = rankedFoldOn() ? 'road' : 'rp';
  openList(t('ranked.sheet.rules'), () => [
    rankedFoldOn() ? roadRulesHTML() : ladderRulesHTML(),
    sectionHTML(t('ranked.rules.matchmakingTitle'), t(`ranked.rules.${mode}.matchmaking`)),
    sectionHTML(t(`ranked.rules.${mode}.leavingTitle`), t(`ranked.rules.${mode}.leaving`)),
    sectionHTML(t('ranked.rules.drawsTitle'), t('ranked.rules.draws')),
    sectionHTML(t('ranked.rules.requirementsTitle'), t(`ranked.rules.${mode}.requirements`)),
  ]);
}

/**
 * The list can take the focus, which lets it be scrolled from the keyboard.
 */
function openList(title: string, rows: () => Content): Layer {
  return openDialog({
    title,
    className: 'rk-sheet',
    content: () => html`<div class="rk-list" tabindex="0">${rows()}</div>`,
  });
}

/**
 * Null as the text leaves out the paragraph, and no bullets leave out the list, so a section can
 * be a mere heading.
 */
function sectionHTML(title: string, text: Content, bullets: Content[] = []): Markup {
  return html`<section><h3>${title}</h3>${text && html`<p>${text}</p>`}
    ${bullets.length > 0 && html`<ul>${bullets.map((bullet) => html`<li>${bullet}</li>`)}</ul>`}</section>`;
}

function prizeHTML({ coins, gems }: Prize): Markup {
  // Coins are shown even at 0, gems only above it: 500 coins and 0 gems give a single amount,
  // "+500" with its icon.
  return html`<b class="rk-prize">${currencyIconHTML('coins', 20)}${signed(coins)}${gems > 0 && [currencyIconHTML('gems', 20), signed(gems)]}</b>`;
}

function rankUpHTML(step: RankUpReward): Markup {
  return html`<div class="row">${emblemHTML(step)}
    <span class="rk-who"><b>${t('ranked.reward.reach', { rank: labelDisplay(step.label) })}</b><small>${t('ranked.reward.rp', { n: fmtInt(step.minRp) })}</small></span>
    ${prizeHTML(step.reward)}${claimStateHTML(step)}
  </div>`;
}

function claimStateHTML({ id, minRp }: RankUpReward): Markup {
  // Comes before the test of the points, which can fall again. A reward claimed at 1,200 points
  // still reads as claimed when the player is down to 900, and not as locked.
  if (S.rankedClaimed?.[id])
    return html`<span class="pill rk-up">${icon('check', 14)}${t('ranked.reward.claimed')}</span>`;
  if ((S.rankedRp ?? 0) < minRp)
    return html`<span class="pill">${icon('lock', 14)}${t('ranked.reward.locked')}</span>`;
  return html`<button type="button" class="btn small yes" @click=${() => claim(id)}>${t('ranked.reward.claim')}</button>`;
}

function claim(id: string): void {
  // The button may be out of date, so what is due is settled again inside the commit, for this one
  // step. Null means that nothing was due; otherwise the prize is granted in the same commit that
  // settles it.
  const claimed = commit((save) => {
    const prize = settleRankUpRewards(save, (step) => step.id === id);
    if (prize) grant(save, prize);
    return { ok: prize !== null };
  });
  // The refusal made above carries no `reason` and passes without a toast. A failure that has one
  // is told to the player.
  if (claimed.ok || 'reason' in claimed)
    toast(t(claimed.ok ? 'ranked.reward.toast' : 'ranked.reward.failed'));
  render();
}

function playedHTML({
  won,
  opponentUid,
  opponentName,
  map,
  playedAt,
  matchDurationMs,
  rankAfter,
  rpDelta,
}: Fields<'rankedHistory'>): Markup {
  // A map that is not known leaves out both picture and name, and the row still stands. 95,400 ms
  // become 95 seconds.
  const [arena, seconds] = [mapById(map), Math.round(matchDurationMs / 1000)];
  // Some entries can be undefined, 0 or false instead of a text. A match under half a second
  // rounds to 0, and no clock time is made for it.
  const facts = [
    arena && mapDisplay(arena),
    new Date(playedAt).toLocaleDateString(locale()),
    seconds && clockTime(seconds),
    !rankedFoldOn() && labelDisplay(rankAfter),
  ];
  // The chip shows the first word; the opposite one goes along only in an attribute.
  const [ending, other] = won ? (['win', 'loss'] as const) : (['loss', 'win'] as const);
  // A match without a stored name gets a general word for the opponent.
  const name = opponentName
    ? rivalDisplay(shownRival({ opponentUid, opponentName }), opponentUid)
    : t('ranked.history.opponent');
  return html`<div class="row rk-played" style="--tc:var(${won ? '--yes-d' : '--danger-d'})">
    ${arena && html`<img loading="lazy" alt="" src=${assetUrl(`3d/maps3d/duel_${arena.id}.webp`)}>`}
    <b class="chip rk-ending" data-other=${t(`ranked.history.${other}`)}>${t(`ranked.history.${ending}`)}</b>
    <span class="rk-who"><b>${t('ranked.history.vs', { name })}</b><small>${dotted(facts)}</small></span>
    ${!rankedFoldOn() && html`<b class="pill ${won ? 'rk-up' : 'rk-down'}">${t('ranked.history.rp', { n: signed(rpDelta) })}</b>`}
  </div>`;
}

function ladderRulesHTML(): Content {
  // Each outcome in the table is also the end of a text key, so a new outcome needs a text of its
  // own.
  const points = entriesOf(RP_DELTA).map(([outcome, n]) =>
    rich(`ranked.rules.rp.${outcome}`, { n, th: RP_BAND_THRESHOLD }),
  );
  // The first tier gets no line. The others are listed with the points that `tierFloor` gives for
  // them.
  const tiers = TIER_NAMES.slice(1).map((tier) =>
    rich('ranked.rules.tierItem', { tier: tierDisplay(tier), n: fmtInt(tierFloor(tier)) }),
  );
  return [
    sectionHTML(t('ranked.rules.rp.title'), null, [...points, t('ranked.rules.rp.floor')]),
    sectionHTML(t('ranked.rules.ladderTitle'), rich('ranked.rules.ladder', { n: UNRANKED_RP }), tiers),
    sectionHTML(t('ranked.rules.seasonsTitle'), t('ranked.rules.seasons')),
  ];
}

function roadRulesHTML(): Content {
  const pays = (['win', 'loss'] as const).map((outcome) => {
    // Takes the amounts from the rule in the economy as of now, so the sheet follows that rule
    // when it changes.
    const { tro, seasonXp } = rankedRoadResult(outcome === 'win', false, mvNow());
    // The sign is dropped: a result of −8 is handed to the text as 8, and the wording has to say
    // whether it is won or lost.
    return rich(`ranked.rules.road.${outcome}`, { tro: Math.abs(tro), xp: seasonXp });
  });
  const more = [t('ranked.rules.road.coins', { n: RANKED_LOSS_FULL_PER_DAY }), t('ranked.rules.road.road')];
  return sectionHTML(t('ranked.rules.road.trophiesTitle'), null, [...pays, ...more]);
}
