// The end of a party's heist or Zuzud Oduvavur, as this player's side saw it.

import type { MatchResultState } from '../../../../game/meta/result-state';
import { outcomeOf } from '../../../../game/meta/seasons/santa';
import type { MatchPlayer } from '../../../../game/wire/match-request';
import { type PartyPart, partyHeistResult, partySantaResult } from '../../match/party-results';
import { online } from '../../online/state';
import { duel } from '../../state';
import { rematchControl } from './rematch';
import { returnToPartyLobby } from './return';

const NOBODY = -1;

export function endPartyHeist({ fighters, mySlot, winningTeam, hs }: MatchResultState): void {
  const [A, B] = hs?.sc ?? [0, 0];
  const [caps, returns, carrierKOs] = hs?.st[mySlot] ?? [0, 0, 0];
  const verdict = { won: winningTeam === fighters[mySlot]?.tm, draw: winningTeam === NOBODY };
  const deeds = { score: { A, B }, kills: duel.myKills, st: { caps, returns, carrierKOs } };
  partyHeistResult({ ...verdict, ...deeds, ...partyPart() }, returnToPartyLobby);
}

export function endPartySanta(rs: MatchResultState, players: readonly MatchPlayer[], santaIdx: number): void {
  const outcome = outcomeOf(rs.winningTeam);
  const santa = { santaIdx, iAmSanta: santaIdx === rs.mySlot, santaName: players[santaIdx]?.name ?? '' };
  partySantaResult({ outcome, rs, kills: duel.myKills, ...santa, ...partyPart() }, returnToPartyLobby);
}

function partyPart(): PartyPart {
  return { creature: duel.myFighter ?? undefined, rematch: rematchControl(), chat: online.chat };
}
