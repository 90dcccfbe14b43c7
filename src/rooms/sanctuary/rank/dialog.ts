// The sanctuary's rank and the rewards along the way.
import './rank.css';
import '../common/chips.css';
import '../common/pages.css';
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { currencyIconHTML, RARITY_LABEL } from '../../../base/ui/markup';
import { openPage, toast } from '../../../base/ui/overlays';
import { render } from '../../../base/ui/redraw';
import { rich } from '../../../base/ui/rich-text';
import { t } from '../../../game/core/texts';
import { RANK_MILESTONES, type RankMilestone } from '../../../game/meta/sanctuary/rank';
import { rankFigures } from '../common/figures';
import { bringUpToDate } from '../enter';
import { claim, claimEvery, summaryOf } from './claims';

const CHIP_SIZE = 18;
/** The order in which a reward names its parts. */
const PARTS = ['gems', 'dna', 'coins'] as const;

/**
 * The rank whose tile is marked as new. It outlives the drawing, because `celebrate` sets it and
 * the next drawing reads it.
 */
let justClaimed = 0;

export function openRankDialog(): void {
  // The page counts plots from `sancMap`, which may not exist yet when the dialog is opened.
  if (!S.sancMap) bringUpToDate();
  // Cleared on every opening, or the tile claimed last time would be marked again.
  justClaimed = 0;
  openPage({
    className: 'sanc-page rk',
    title: t('sanctuary.rank.title'),
    content: rankHTML,
    onClose: render,
  });
}

function rankHTML(): Content {
  const { rank, next, share, claimable, last } = rankFigures(mvNow());
  // Rank is shown as the sum of two parts: with rank 12 and 4 plots, the text names 8 levels and 4
  // plots. The button for claiming all appears only from two claimable rewards up, since a single
  // one has its own button on its tile.
  const plots = S.sancMap?.plots.length ?? 0;
  return html`<div class="panel rank-head">
      <b class="rank-badge">${rank}</b>
      <div class="grow"><b class="title">${t('sanctuary.rank.pill', { n: rank })} / ${last}</b>
        <span class="bar" style="--v:${share.toFixed(2)}"><i></i></span>
        <small>${next ? rich('sanctuary.rank.next', { n: next.rank }) : t('sanctuary.rank.all')}</small></div>
      ${claimable > 1 && html`<button type="button" class="btn yes" data-claim-all @click=${() => celebrate(claimEvery())}>${t('sanctuary.rank.claim-all', { n: claimable })}</button>`}
    </div>
    <p class="rank-how">${rich('sanctuary.rank.how', { levels: rank - plots, plots })}</p>
    <div class="rank-track" tabindex="0">${RANK_MILESTONES.map((milestone) => tileHTML(milestone, rank, next))}</div>`;
}

function tileHTML(milestone: RankMilestone, rank: number, next?: RankMilestone): Markup {
  // A save without the list counts as nothing claimed.
  const isClaimed = S.sanctuary?.rankClaimed?.includes(milestone.rank) ?? false;
  // Claimed is asked first, since a claimed milestone also lies at or below the rank. At rank 6
  // with only 3 claimed, milestone 3 is claimed, 5 is ready and 7 is locked.
  const state = isClaimed ? 'claimed' : milestone.rank <= rank ? 'ready' : 'locked';
  // Compares the objects themselves, so `rankFigures` has to hand out the very entry of
  // `RANK_MILESTONES`; a copy would never match.
  const isNext = milestone === next;
  // Functions, so that only the foot of the tile's own state is built. The locked foot of the next
  // milestone counts the ranks still missing, 7 - 6 = 1; later ones show a lock.
  const foot = {
    claimed: () => html`<span class="rank-foot">${icon('check', 16)}${t('sanctuary.rank.claimed')}</span>`,
    ready: () =>
      html`<button type="button" class="btn yes small" data-claim=${milestone.rank} @click=${() => celebrate(claim(milestone.rank))}>${t('sanctuary.rank.claim')}</button>`,
    locked: () =>
      html`<span class="rank-foot">${isNext ? t('sanctuary.rank.to-go', { n: milestone.rank - rank }) : icon('lock', 18)}</span>`,
  };
  return html`<div class="rank-tile is-${state} ${isNext && 'is-next'} ${milestone.rank === justClaimed && 'is-new'}">
    <small>${t('sanctuary.rank.label')}</small><b>${milestone.rank}</b>
    <div class="rank-rewards">${rewardChips(milestone)}</div>${foot[state]()}
  </div>`;
}

function rewardChips({ reward, egg }: RankMilestone): Content {
  // A part that is missing or zero gets no chip.
  const amounts = PARTS.flatMap((part) => {
    const amount = reward[part];
    return amount
      ? [html`<span class="sxc-chip">${currencyIconHTML(part, CHIP_SIZE)}<b>${amount}</b></span>`]
      : [];
  });
  // Stays undefined without an egg, and the chip below is then left out.
  const name = egg && t('sanctuary.rank.egg', { rarity: RARITY_LABEL[egg] });
  return [
    amounts,
    name && html`<span class="sxc-chip r-${egg}">${icon('egg', CHIP_SIZE)}<b>${name}</b></span>`,
  ];
}

/**
 * Both kinds of claim button end here. An empty list means that nothing was paid, so there is no
 * toast, sound or redraw.
 */
function celebrate(claims: ReturnType<typeof claimEvery>): void {
  const latest = claims.at(-1);
  if (!latest) return;
  // Set before `render`, because `tileHTML` reads it while drawing. After claiming several, only
  // the last one's tile is marked.
  justClaimed = latest.milestone.rank;
  toast(t('sanctuary.toast.rank-reward', { list: summaryOf(claims) }));
  sfxPlay('result_reveal_unlock');
  haptic('success');
  render();
}
