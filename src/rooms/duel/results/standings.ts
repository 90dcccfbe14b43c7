// Who finished where: the order, the rows worth showing, and their markup.

import { S } from '../../../base/save';
import { type Content, html } from '../../../base/ui/html';
import { classes } from '../../../base/ui/page';
import { t } from '../../../game/core/texts';
import type { MatchStanding } from '../../../game/meta/result-state';
import { faceHTML } from './pieces';
import type { ArenaResultContext } from './types';

/**
 * Counted after the null entries are dropped.
 */
const FEWEST = 3;
/**
 * Three leaders plus the player and two neighbours make six at most, so the cut to `rows` never
 * takes away a wanted row.
 */
const FULL = { leaders: 3, rows: 6 };
const MINI_RIVALS = 2;

/** Those still fighting come first. Empty when there are too few for a table. */
export function sortedStandings({ standings }: ArenaResultContext): MatchStanding[] {
  // The filter also makes a new array, so the sort leaves the context's own list in its order.
  const entries = (standings ?? []).filter((entry) => entry !== null);
  if (entries.length < FEWEST) return [];
  // Place 0 stands for a player still in the match and so sorts to the top. Equal places go by
  // knock-outs, most first, with null counted as 0.
  return entries.sort((one, other) => one.place - other.place || (other.kills ?? 0) - (one.kills ?? 0));
}

/** The leaders and the player between its neighbours, filled up from the top. */
export function shownPositions(entries: readonly MatchStanding[]): number[] {
  // With ten entries and the player at position 7, `wanted` is 0, 1, 2, 6, 7, 8. At position 0 it
  // is only 0, 1, 2, and the set adds 3, 4, 5. Without a player, -1 leaves just the leaders to be
  // filled up.
  const mine = entries.findIndex(({ isMe }) => isMe);
  const all = [...entries.keys()];
  const wanted = all.filter(
    (position) => position < FULL.leaders || (mine >= 0 && Math.abs(position - mine) <= 1),
  );
  return [...new Set([...wanted, ...all])].slice(0, FULL.rows).sort((one, other) => one - other);
}

export function standingsHTML(entries: readonly MatchStanding[]): Content {
  return html`<ol class="arStandings" aria-label="${t('results.stand.title')}">${rowsHTML(entries, shownPositions(entries))}</ol>`;
}

/**
 * The first two rivals and the player, in table order: a player at position 7 gives 0, 1, 7, one
 * at the top gives 0, 1, 2.
 */
export function miniStandingsHTML(entries: readonly MatchStanding[]): Content {
  const all = [...entries.keys()];
  const rivals = all.filter((position) => !entries[position].isMe).slice(0, MINI_RIVALS);
  const positions = all.filter((position) => entries[position].isMe || rivals.includes(position));
  return entries.length ? html`<ol class="arStandings rsqMini">${rowsHTML(entries, positions)}</ol>` : '';
}

function rowsHTML(entries: readonly MatchStanding[], positions: number[]): Content {
  // Needs ascending positions: after 2, a 6 is marked as following a gap, a 3 is not.
  const followsGap = (index: number) => index > 0 && positions[index] - positions[index - 1] > 1;
  return positions.map((position, index) => rowHTML(entries[position], followsGap(index)));
}

function rowHTML({ name, sp, stage, place, kills, isMe }: MatchStanding, followsGap: boolean): Content {
  // A quick match calls its seats by number, and nobody knows their own.
  const shownName = isMe ? S.name || t('results.seq.you') : name;
  // The player's own tag wins over the one for still fighting. Knock-outs are left out only when
  // null; a zero is shown.
  const tag = (isMe && t('results.stand.you')) || (!place && t('results.stand.in-battle'));
  return html`<li class="${classes(`p${place}`, isMe && 'me', followsGap && 'arGap')}">
    <b class="arPlace">${place ? place : '–'}</b>${faceHTML(sp, stage, 26)}
    <span class="arWho" data-may-cut>${shownName}</span>${tag ? html`<small class="arTag">${tag}</small>` : ''}
    ${kills === null ? '' : html`<small class="arKos">${t('results.stand.ko', { n: kills })}</small>`}
  </li>`;
}
