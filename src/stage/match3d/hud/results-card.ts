// Sums a finished or abandoned match up from the hero's side: outcome, place, figures and two lines of text.
import { clamp } from '../../../game/core/numbers';
import type { DuelState, Fighter } from '../../../game/sim';
import { MATCH_MODES, type MatchModeId, wasClose } from '../../../game/wire/match-modes';
import type { ResultsCard } from '../../../game/wire/match-result';
import { fighterLabel, formatInt, type MatchTextKey, matchText } from './texts';

/**
 * The three flags are all false for a match that was quit or is still running, so the verdicts
 * take the outcome from them rather than from the winner in `state`.
 */
interface Ending {
  state: DuelState;
  mode: MatchModeId;
  hero: Fighter;
  heroWon: boolean;
  teamWon: boolean;
  teamsTied: boolean;
}

/**
 * What a mode must decide itself. Any other field it sets replaces the default in `resultsCard`.
 */
type Verdict = Pick<ResultsCard, 'win' | 'headline' | 'sub'> & Partial<ResultsCard>;

/**
 * Works out the outcome flags once, lets `verdictOf` choose the wording for the mode, then lays
 * that verdict over figures that are common to all modes.
 */
export function resultsCard(state: DuelState, mode: MatchModeId, quit = false, heroIdx = 0): ResultsCard {
  const hero = state.fighters[heroIdx];
  // Leaving counts as not ended, even if the state already holds a winner.
  const ended = state.over && !quit;
  const verdict = verdictOf({
    state,
    mode,
    hero,
    heroWon: ended && state.winner === heroIdx,
    teamWon: ended && state.winningTeam === hero.team,
    teamsTied: ended && Number(state.winningTeam ?? -1) < 0,
  });
  // The verdict is spread last so that its `total`, `draw` and `place` win over the defaults. A
  // scored team match sets no place, so a loss or a tie there shows 2.
  return {
    kos: hero.kos,
    dmg: Math.round(hero.dmgDealt),
    dmgTaken: Math.round(hero.dmgTaken),
    maxHit: Math.round(hero.maxHit),
    time: state.t,
    name: hero.name || 'You',
    total: entrantCount(state),
    draw: false,
    place: verdict.win ? 1 : 2,
    ...verdict,
  };
}

/** The fighters that can place: a mutation match keeps slots for clones behind them. */
export function entrantCount(state: DuelState): number {
  return state.rules?.mutation?.n0 ?? state.fighters.length;
}

export function teamCount(fighters: readonly Fighter[]): number {
  // Counts distinct team values, so ten fighters in pairs make 5.
  return new Set(fighters.map(({ team }) => team)).size;
}

/**
 * Modes with their own wording are picked out first; only the rest are split by the `teams` flag
 * of their mode.
 */
function verdictOf(ending: Ending): Verdict {
  const { mode, heroWon } = ending;
  // Practice can't be won, but without the explicit place it would get the default 2 of a loss.
  if (mode === 'practice' || mode === 'crates') return { ...plainVerdict(false, 'res.practice'), place: 1 };
  if (mode === 'tutorial') return plainVerdict(heroWon, heroWon ? 'res.trainOk' : 'res.trainStop');
  if (mode === 'ranked') return plainVerdict(heroWon, heroWon ? 'res.roundWon' : 'res.roundLost');
  if (mode === 'santa') return santaVerdict(ending);
  if (mode === 'duos' || mode === 'trio') return placedTeamVerdict(ending);
  return MATCH_MODES[mode].teams ? scoredTeamVerdict(ending) : soloVerdict(ending);
}

function plainVerdict(
  win: boolean,
  key: 'res.practice' | `res.train${'Ok' | 'Stop'}` | `res.round${'Won' | 'Lost'}`,
): Verdict {
  // Each key needs a partner text ending in `.sub`, so `res.trainOk` also needs `res.trainOk.sub`.
  return { win, headline: matchText(key), sub: matchText(`${key}.sub`) };
}

function santaVerdict({ state, hero, teamWon, teamsTied }: Ending): Verdict {
  // Without a Santa the index is -1, which finds no fighter; the hero then counts as not Santa and
  // the general name is used.
  const santa: Fighter | undefined = state.fighters[state.rules?.santa?.idx ?? -1];
  const wasSanta = santa === hero;
  // Both pairs are seen from the hero's side: when Santa falls, a hero who was Santa reads the
  // second text of the first pair, and a hunter the first of the second.
  const [won, lost]: MatchTextKey[] = wasSanta
    ? ['res.santaWin', 'res.santaFell']
    : ['res.santaDefeated', 'res.santaWins'];
  const name = fighterLabel(santa?.name, matchText('name.santa'));
  return {
    win: teamWon,
    draw: teamsTied,
    teamResult: true,
    headline: matchText(teamsTied ? 'res.draw' : teamWon ? won : lost),
    sub: matchText(wasSanta ? 'res.youWereSanta' : 'res.wasSanta', { name }),
  };
}

function placedTeamVerdict({ state, hero, teamWon, teamsTied }: Ending): Verdict {
  // Places here are counted in teams, so this total must replace the number of fighters on the
  // card.
  const total = teamCount(state.fighters);
  if (teamWon)
    return { win: true, total, headline: matchText('res.teamVictory'), sub: matchText('res.teamLast') };
  // A tie comes this way too: it sets `draw` but still gets its headline from the place.
  const place = losingPlace(hero, total);
  const sub = matchText('res.teamPlace', { place: formatInt(place), total: formatInt(total) });
  return {
    win: false,
    draw: teamsTied,
    place,
    total,
    headline: matchText(place === 2 ? 'res.soClose' : 'res.teamDefeated'),
    sub,
  };
}

function scoredTeamVerdict({ state, mode, hero, teamWon, teamsTied }: Ending): Verdict {
  const heist = mode === 'heist';
  // Drops fractions, so 2.9 points show as 2; a team without an entry has 0.
  const pointsOf = (team: number) => Math.trunc(state.rules?.timed?.score[team] ?? 0);
  // The other side is found as `1 - team`, which holds only while the two teams are numbered 0 and
  // 1.
  const team = Number(hero.team);
  const score = {
    mine: pointsOf(team),
    theirs: pointsOf(1 - team),
    label: matchText(heist ? 'res.captures' : 'res.teamKos'),
  };
  // Has to come before the headline below, which knows only won and lost and would call a tie
  // lost.
  if (teamsTied)
    return { win: false, draw: true, score, headline: matchText('res.draw'), sub: matchText('res.tied') };
  const headline = matchText(teamWon ? 'res.teamWon' : 'res.teamLost', {
    mode: matchText(heist ? 'res.heist' : 'res.bushwar'),
  });
  const praise = heist ? 'res.moreCaptures' : 'res.moreKnockouts';
  const comfort = wasClose(score.mine, score.theirs) ? 'res.runItBack' : 'res.nextTime';
  return { win: teamWon, score, headline, sub: matchText(teamWon ? praise : comfort) };
}

function soloVerdict({ state, mode, hero, heroWon }: Ending): Verdict {
  if (heroWon) return { win: true, headline: matchText('res.victory'), sub: matchText('res.lastStanding') };
  const total = entrantCount(state);
  const place = losingPlace(hero, total);
  // Only a mutation match names its winner. Elsewhere the name stays empty, which selects the text
  // without one.
  const name = mode === 'mutation' ? fighterLabel(state.fighters[state.winner ?? -1]?.name) : '';
  const sub = matchText(name ? 'res.won' : 'res.finished', {
    name,
    place: formatInt(place),
    total: formatInt(total),
  });
  return { win: false, place, headline: matchText(place === 2 ? 'res.soClose' : 'res.defeated'), sub };
}

/** Somebody who left before being placed comes last. */
export function losingPlace({ placement }: Fighter, total: number): number {
  // A placement of 0 falls back to `total`, so 0 of 10 gives 10. The lower bound keeps a loser
  // from showing as first, and the inner `max` keeps the range valid when fewer than two took
  // part.
  return clamp(placement || total, 2, Math.max(2, total));
}
