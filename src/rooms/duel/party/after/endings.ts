// The end of a party's heist or Zuzud Oduvavur, as this player's side saw it.

import { type MatchResultState, NO_HEIST_DEEDS } from '../../../../game/meta/result-state';
import { outcomeOf } from '../../../../game/meta/seasons/santa';
import type { MatchPlayer } from '../../../../game/wire/match-request';
import { type PartyPart, partyHeistResult, partySantaResult } from '../../match/party-results';
import type { PlayedMatch } from '../../types';
import { rematchControl } from './rematch';
import { returnToPartyLobby } from './return';

/**
 * The winning team of a heist that ended in a draw.
 */
const NOBODY = -1;

/**
 * The score and the deeds are optional in the state, so a result without them counts as 0 to 0
 * with no deeds.
 */
export function endPartyHeist(match: PlayedMatch, state: MatchResultState): void {
  const { fighters, mySlot, winningTeam, score = { mine: 0, theirs: 0 }, heistDeeds = [] } = state;
  const summary = {
    won: winningTeam === fighters[mySlot]?.tm,
    draw: winningTeam === NOBODY,
    score,
    kills: match.kills,
    deeds: heistDeeds[mySlot] ?? NO_HEIST_DEEDS,
  };
  // The way back to the lobby is handed over as a callback and not called here.
  partyHeistResult({ ...summary, ...partyPart(match) }, returnToPartyLobby);
}

export function endPartySanta(
  match: PlayedMatch,
  { winningTeam, mySlot }: MatchResultState,
  players: readonly MatchPlayer[],
  santaIdx: number,
): void {
  // The outcome depends on the winning team alone. Which side this player was on travels
  // separately, as `iAmSanta`.
  const outcome = outcomeOf(winningTeam);
  const santa = { santaIdx, iAmSanta: santaIdx === mySlot, santaName: players[santaIdx]?.name ?? '' };
  partySantaResult({ outcome, kills: match.kills, ...santa, ...partyPart(match) }, returnToPartyLobby);
}

/**
 * What both endings share. Without a rematch the empty value passes through, and no control is
 * made for it.
 */
function partyPart({ terms, rematch, chat }: PlayedMatch): PartyPart {
  return { creature: terms.fighter, rematch: rematch && rematchControl(rematch), chat };
}
