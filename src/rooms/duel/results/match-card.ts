// The match card: up to four numbers of the player's match, then the standings or the final blow.
import { type Content, html } from '../../../base/ui/html';
import { clockTime } from '../../../game/core/durations';
import { entriesOf } from '../../../game/core/records';
import { fmtInt, fmtPercent, t } from '../../../game/core/texts';
import type { MatchStats } from '../../../game/meta/result-state';
import { sortedStandings, standingsHTML } from './standings';
import type { ShownResult } from './types';

/**
 * `best` adds the badge under the number; tiles that leave it out get none.
 */
interface StatTile {
  value: string | number;
  label: string;
  best?: boolean;
}

const MOST_TILES = 4;
const MOST_HIGHLIGHTS = 3;
/**
 * A share from 0 to 1, as `hpPct` is; `percent` turns it into a figure out of 100 only for
 * display.
 */
const HEALTHY_FROM = 0.5;
const BLOWS = ['attack', 'super', 'ability', 'meteor', 'wave', 'cone'] as const;

/**
 * The knock-out tile is there even without stats, so a single tile says too little for a card:
 * without standings it takes two. Standings take the place of the final blow when both exist.
 */
export function matchCardHTML(result: ShownResult): Content {
  const tiles = statTiles(result);
  const standings = sortedStandings(result.context);
  if (!standings.length && tiles.length < 2) return '';
  const blow = finalBlowOf(result.context.matchStats);
  const blowLine = blow
    ? html`<p class="arBlow sub">${t('results.blow.final', { kind: t(`results.blow.${blow}`) })}</p>`
    : '';
  return html`<div class="arCard arMatchCard well" data-rvl="performance">
    <h3 class="arH kicker">${t('results.match.title')}</h3>
    <div class="arStats">${tiles.map(tileHTML)}</div>
    ${standings.length ? standingsHTML(standings) : blowLine}
  </div>`;
}

/**
 * The order of the pushes is the order of importance, because the cut at the end drops the tail. A
 * win with all stats and no extra tiles shows knock-outs, damage, best hit and time; were the best
 * hit 0, damage taken would move up into the fourth place.
 */
function statTiles({ context, kos, win, outcome }: ShownResult): StatTile[] {
  const stats = context.matchStats;
  const tiles: StatTile[] = [
    { value: stats?.kills ?? kos, label: t('results.stat.kos') },
    ...(context.extraTiles ?? []),
  ];
  if (stats) {
    const { dmgDealt, dmgTaken, maxHit, durationSec } = stats;
    // Only `null` leaves this tile out, so a match with 0 damage still shows its 0. The best hit
    // below is different: there 0 is left out as well.
    if (dmgDealt !== null)
      tiles.push({ value: whole(dmgDealt), label: t('results.stat.damage'), best: outcome?.isPersonalBest });
    if (maxHit) tiles.push({ value: whole(maxHit), label: t('results.stat.best-hit') });
    if (durationSec > 0)
      tiles.push({
        value: clockTime(Math.round(durationSec)),
        label: t(win ? 'results.stat.match-time' : 'results.stat.survived'),
      });
    if (dmgTaken !== null) tiles.push({ value: whole(dmgTaken), label: t('results.stat.dmg-taken') });
    if (win) tiles.push({ value: percent(stats.hpPct), label: t('results.stat.hp-left') });
  }
  return tiles.slice(0, MOST_TILES);
}

/** For screens that tell a match in three lines. */
function buildHighlights(stats?: MatchStats | null): { lab: string; val: string }[] {
  if (!stats) return [];
  const blow = finalBlowOf(stats);
  // A falsy value drops its line, so zeros and missing numbers never take up one of the three
  // places. Health is told only after a win and from half upwards: 0.5 is shown, 0.49 is not.
  const values = {
    finalBlow: blow && t(`results.finalBlow.${blow}`),
    damage: stats.dmgDealt && whole(stats.dmgDealt),
    biggestHit: stats.maxHit && whole(stats.maxHit),
    knockouts: stats.kills && whole(stats.kills),
    hpLeft: stats.won && stats.hpPct >= HEALTHY_FROM && percent(stats.hpPct),
    matchTime: stats.durationSec && clockTime(Math.round(stats.durationSec)),
  };
  // The cut comes after the empty values are gone, so three lines are shown whenever three have
  // something to say.
  return entriesOf(values)
    .flatMap(([name, val]) => (val ? { lab: t(`results.highlight.${name}`), val } : []))
    .slice(0, MOST_HIGHLIGHTS);
}

export function highlightsCardHTML(stats?: MatchStats | null): Content {
  const tiles = buildHighlights(stats).map(({ lab, val }) => tileHTML({ value: val, label: lab }));
  if (!tiles.length) return '';
  return html`<div class="arCard well" data-rvl="performance">
    <h3 class="arH kicker">${t('results.highlight.title')}</h3><div class="arStats">${tiles}</div>
  </div>`;
}

/**
 * Gives nothing without a kill or for a kind that is not in `BLOWS`. Text keys are built from the
 * answer, so a new kind needs an entry in the list and its texts.
 */
function finalBlowOf(stats?: MatchStats | null) {
  return stats?.kills ? BLOWS.find((blow) => blow === stats.finalBlowKind) : undefined;
}

function tileHTML({ value, label, best }: StatTile): Content {
  return html`<div class="arStat"><b class="arStatV">${value}</b><small class="arStatL">${label}</small>
    ${best ? html`<span class="arBest">${t('results.match.best')}</span>` : ''}</div>`;
}

function whole(amount: number): string {
  return fmtInt(Math.round(amount));
}

function percent(share: number): string {
  return fmtPercent(Math.round(share * 100));
}
