// How an online match has ended for one seat, by its kind. The host's word on it is as good as having been there.

import { S } from '../../../base/save';
import type { MatchEnds, MatchKind } from '../../../game/meta/matches/accounts';
import { heistSum, type MatchResultState } from '../../../game/meta/result-state';
import type { Fields } from '../../../game/wire/backend/documents';
import type { Finish, PlayedMatch } from '../types';
import { showdownEnd } from './rewards';
import { santaSum } from './santa';

export type SeatEnd = NonNullable<Fields<'dropResult'>['end']>;

/** For the seat whose side `state` shows. */
export function seatEnd(kind: SeatEnd['kind'], state: MatchResultState, santaIdx: number): SeatEnd {
  if (kind === 'heist') return { kind, ...heistSum(state) };
  if (kind === 'santa') return { kind, ...santaSum(state, santaIdx) };
  const { ko, damageDealt } = state.fighters[state.mySlot];
  return { kind, kills: ko ?? 0, damageDealt: Math.round(damageDealt ?? 0) };
}

/** What that end is to the player who sits there. */
export function ownEnd(match: PlayedMatch, finish: Finish, end: SeatEnd): MatchEnds[MatchKind] {
  if (end.kind === 'showdown') return { ...showdownEnd(match, finish), ...end };
  if (end.kind === 'heist') return { ...end, ...partyPart(match) };
  const santaName = match.state?.fighters[end.santaIdx]?.name ?? '';
  return { ...end, ...partyPart(match), santaName };
}

/** The creature may have left the save meanwhile; another of its species has then fought. */
function partyPart({ terms: { fighter } }: PlayedMatch) {
  const fought =
    S.creatures.find(({ uid }) => uid === fighter.uid) ?? S.creatures.find(({ sp }) => sp === fighter.sp);
  return { uid: fought?.uid, party: true };
}
