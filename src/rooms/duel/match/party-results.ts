// How a heist or a Zuzud Oduvavur played with friends has ended, as this player's side saw it.

import { S } from '../../../base/save';
import type { MatchEnds } from '../../../game/meta/matches/accounts';
import { type MatchResultState, NO_HEIST_DEEDS } from '../../../game/meta/result-state';
import { outcomeOf } from '../../../game/meta/seasons/santa';
import type { MatchPlayer } from '../../../game/wire/match-request';
import type { PlayedMatch } from '../types';

const NOBODY = -1;

export function partyHeistEnd(match: PlayedMatch, state: MatchResultState): MatchEnds['heist'] {
  const { fighters, mySlot, winningTeam, score = { mine: 0, theirs: 0 }, heistDeeds = [] } = state;
  return {
    kind: 'heist',
    ...partyPart(match),
    won: winningTeam === fighters[mySlot]?.tm,
    draw: winningTeam === NOBODY,
    score,
    kills: match.kills,
    deeds: heistDeeds[mySlot] ?? NO_HEIST_DEEDS,
  };
}

export function partySantaEnd(
  match: PlayedMatch,
  { winningTeam, mySlot }: MatchResultState,
  players: readonly MatchPlayer[],
  santaIdx: number,
): MatchEnds['santa'] {
  const santa = { santaIdx, iAmSanta: santaIdx === mySlot, santaName: players[santaIdx]?.name ?? '' };
  return {
    kind: 'santa',
    ...partyPart(match),
    outcome: outcomeOf(winningTeam),
    kills: match.kills,
    ...santa,
  };
}

/** The creature may have left the save meanwhile; another of its species has then fought. */
function partyPart({ terms: { fighter } }: PlayedMatch) {
  const fought =
    S.creatures.find(({ uid }) => uid === fighter.uid) ?? S.creatures.find(({ sp }) => sp === fighter.sp);
  return { uid: fought?.uid, party: true };
}
