// Everything that the sequence will tell, worked out before it starts, and its markup.

import { S } from '../../../../base/save';
import { type Content, html, type Markup } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { rankCrestHTML, trophyIconHTML } from '../../../../base/ui/markup';
import { classes } from '../../../../base/ui/page';
import { rich } from '../../../../base/ui/rich-text';
import { funFlags } from '../../../../game/core/flags';
import { fmtInt, t } from '../../../../game/core/texts';
import { rankLabel, rankOf } from '../../../../game/meta/rank-ladder';
import {
  claimableStops,
  type RoadPosition,
  roadAt,
  type TrophyRoadStop,
} from '../../../../game/meta/road-stops';
import { barHTML, deltaHTML } from '../pieces';
import type { ShownResult } from '../types';
import { bonusChipHTML, buildChips, chipHTML } from './chips';
import { lossCardHTML } from './loss-card';
import { buildMeters, meterHTML, type ProgressMeter } from './meters';
import { goalHTML, stopInfo } from './stops';

/**
 * Gathers what the result sequence will tell into one Story and renders it as markup. buildStory
 * settles first whether the match has paid, since that decides between real chips and a note, and
 * between booked and projected trophies. storyHTML then lays out the rows in their starting state,
 * with old trophy counts and bars, so that they can be moved to the new values. The loss card and
 * the meters exclude each other.
 */
export interface Story {
  oldTrophies: number;
  newTrophies: number;
  before: RoadPosition;
  after: RoadPosition;
  /** The bar runs to its end and starts anew toward another stop. */
  passesStop: boolean;
  /** Crossed in this match, and waiting to be claimed. */
  reached: TrophyRoadStop[];
  rankedUp: boolean;
  progressMode: boolean;
  meters: ProgressMeter[];
  chips: Content[];
  lossHTML: Content;
}

const GOAL_SIZE = 36;

export function buildStory(result: ShownResult): Story {
  const { oldTrophies, context } = result;
  // Any trophy change, season experience or non-zero reward counts as paid. A match that paid
  // nothing takes the unpaid path throughout.
  const awarded = Boolean(
    result.trophyDelta || result.seasonXp || Object.values(result.reward).some(Boolean),
  );
  const projected = !awarded && context.pendingTro !== undefined;
  // A match still waiting for its payout shows the expected change, floored at zero: 5 trophies
  // with a pending -8 give 0.
  const newTrophies = projected ? Math.max(0, oldTrophies + (context.pendingTro ?? 0)) : result.newTrophies;
  const [before, after] = [roadAt(oldTrophies), roadAt(newTrophies)];
  // The check runs on a copy of the save with the new trophy count, so the save itself is
  // untouched. The filter on min below keeps what this match crossed: going from 190 to 210
  // reaches a stop at 200, while an unclaimed one at 150 stays out.
  const waiting = awarded ? claimableStops({ ...S, trophies: newTrophies }) : [];
  const progressMode = awarded && funFlags.on('postMatchProgress');
  const note = awarded ? undefined : unpaidNoteHTML(result);
  // The note is undefined once the match has paid, which is what lets the card show the standings.
  const lossHTML = !result.win && funFlags.on('lossCard') ? lossCardHTML(context, note) : '';
  // An unpaid note appears in one place: in the head of the loss card if there is one, otherwise
  // among the chips.
  const chips = awarded ? buildChips(result, progressMode).map(chipHTML) : [lossHTML ? '' : note];
  return {
    oldTrophies,
    newTrophies,
    before,
    after,
    passesStop:
      newTrophies > oldTrophies && Boolean(before.next && after.next) && before.next?.key !== after.next?.key,
    reached: waiting.filter(({ min }) => min > oldTrophies),
    rankedUp: result.rankedUp !== null,
    progressMode,
    meters: progressMode && !lossHTML ? buildMeters(result) : [],
    chips: [...chips, ...(context.rewardCards ?? []).map(bonusChipHTML)].filter(Boolean),
    lossHTML,
  };
}

export function storyHTML(story: Story): Markup {
  const chips =
    story.chips.length > 0 && html`<div class="rsqStep rsqChips" data-rsq="chips">${story.chips}</div>`;
  const road = [roadRowHTML(story), reachedRowHTML(story.reached)];
  // In progress mode the chips come before the road and the meters follow it; otherwise the road
  // leads.
  const middle = story.progressMode ? [chips, road, story.meters.map(meterHTML)] : [road, chips];
  return html`<div class="rsq">${trophyRowHTML(story)}${middle}${story.lossHTML}</div>`;
}

/** The number that the road's to-go line starts from. */
export function firstToGo({ passesStop, before, after, oldTrophies }: Story): number {
  // When a stop is passed, the count starts toward the old one. Otherwise it is the distance from
  // the old trophies to the present goal: 180 with a stop at 200 gives 20. After a fall from 205
  // to 195 the old count lies beyond that goal, so it starts at 0.
  return passesStop ? before.toGo : Math.max(0, (after.next?.min ?? 0) - oldTrophies);
}

export function roadGoalHTML({ next }: RoadPosition): Markup {
  return goalHTML(stopInfo(next, GOAL_SIZE));
}

/** A match that pays nothing, such as a friendly one, must not promise rewards at its end. */
function unpaidNoteHTML({ context, pending }: ShownResult): Content {
  // Counts the others who have no place yet, that is, those the payout still waits for.
  const n = (context.standings ?? []).filter((entry) => entry && !entry.place && !entry.isMe).length;
  const waiting = n > 0 ? t('results.seq.pending-left', { n }) : t('results.seq.pending');
  return html`<span class="pill rsqPending">${icon('timer', 14)}${pending ? waiting : t('results.reward.none')}</span>`;
}

function trophyRowHTML({ oldTrophies, newTrophies, rankedUp }: Story): Content {
  const delta = newTrophies - oldTrophies;
  // The rank is already the new one, while the large number starts from the old count.
  const rank = rankOf(newTrophies);
  return html`<div class="${classes('rsqStep rsqTro', delta < 0 && 'rsqNeg')}" data-rsq="tro">
    ${trophyIconHTML(50)}${delta ? html`<span class="rsqOld">${fmtInt(oldTrophies)} ›</span>` : ''}
    <span class="rsqBig">${fmtInt(oldTrophies)}</span>${deltaHTML(delta, 'rsqDelta')}
    <span class="${classes('rsqRank', rankedUp && 'rsqNewRank')}">
      <span>${rankedUp ? html`<small class="arCapGood">${t('results.rank.new')}</small>` : ''}${rankLabel(rank.name)}</span>
      <span class="${rankedUp ? 'burst' : ''}">${rankCrestHTML(rank, 44)}</span>
    </span>
  </div>`;
}

function roadRowHTML(story: Story): Content {
  const { before, after, passesStop } = story;
  // After a fall below a stop, that stop is the goal again. The old position belongs to the
  // stretch beyond it, so the bar starts full and can run back.
  const fellBack = after.next && after.next.key !== before.next?.key && !passesStop;
  const toGo = rich('results.seq.to-go', { n: html`<b class="rsqToGo">${fmtInt(firstToGo(story))}</b>` });
  // When a stop is passed, its picture has to stand at the end of the bar first, as the bar runs
  // there before starting anew.
  return html`<div class="rsqStep rsqRoad well" data-rsq="road">${icon('map', 36)}
    <div class="rsqTrack">
      <div><b class="rsqName">${t('results.seq.trophy-road')}</b><small>${after.next ? toGo : t('results.seq.complete')}</small></div>
      ${barHTML(fellBack ? 1 : before.pct)}
    </div>${roadGoalHTML(passesStop ? before : after)}
  </div>`;
}

/**
 * Only the first stop gets a picture and a claim button; the others are just counted, so three
 * reached stops read as one and 2 more. data-stop holds the key that claimStop sends on.
 */
function reachedRowHTML([stop, ...more]: TrophyRoadStop[]): Content {
  if (!stop) return '';
  const { icon: picture, label } = stopInfo(stop, 44);
  const caption = more.length
    ? t('results.seq.unlocked-more', { n: more.length })
    : t('results.seq.unlocked');
  return html`<div class="rsqStep rsqUnlock paper" data-rsq="unlock"><span class="burst">${picture}</span>
    <div class="grow"><small>${caption}</small><b class="title">${label}</b></div>
    <button type="button" class="btn small yes" data-stop="${stop.key}">${t('results.seq.claim')}</button>
  </div>`;
}
