// What a page had still to pay when it ended: a crash, a closed tab or an empty battery in the last moments of a match.
import { isBookedElsewhere } from '../../../base/platform/tab-locks';
import { creatureByUid, S } from '../../../base/save';
import { chosenFighter } from '../../../base/save/duel-roster';
import { render } from '../../../base/ui/navigation';
import { queueGift } from '../../../base/ui/unasked/gifts';
import { type MatchEnds, type MatchKind, openDues } from '../../../game/meta/matches/accounts';
import type { ArenaResultContext } from '../results/types';
import { newMatch } from '../state';
import type { PlayedMatch } from '../types';
import { payAndShowEvent } from './event-awards';
import {
  startBushShowdown,
  startHeist,
  startMutationShowdown,
  startSantaShowdown,
  waysBackTo,
} from './event-starts';
import { payAndShowResults, showOver } from './hand-off';
import { payOwed } from './rewards';
import { partyWays } from './ways-on';

const STARTS = {
  heist: startHeist,
  bushwar: startBushShowdown,
  mutation: startMutationShowdown,
  santa: startSantaShowdown,
};
const RESULTS = { priority: 95, settleMs: 300 };

/** At the start of the page. The results follow as soon as the screen is free. */
export async function payLeftOvers(): Promise<void> {
  if (openDues(S).length === 0 || (await isBookedElsewhere('mv-match-due'))) return;
  for (const { id, due } of openDues(S)) {
    const origin = due.kind === 'showdown' ? due.origin : 'bots';
    const mode = due.kind === 'showdown' ? due.mode : undefined;
    const forTrophies = due.kind !== 'showdown' || due.forTrophies;
    const fighter = creatureByUid(due.uid) ?? chosenFighter();
    const match = newMatch({ origin, fighter, forTrophies, mode }, { id });
    match.due = due;
    payOwed(match);
    if (match.paid[due.kind]) queueBooked(match, due);
  }
  render();
}

/** The results of a match that is paid, as soon as the screen is free. */
export function queueBooked(match: PlayedMatch, end: MatchEnds[MatchKind], texts?: ArenaResultContext): void {
  const show = () => showOver(match, () => showBooked(match, end, texts));
  queueGift(match.id, RESULTS.priority, show, RESULTS);
}

export function showBooked(match: PlayedMatch, end: MatchEnds[MatchKind], texts?: ArenaResultContext): void {
  if (end.kind !== 'showdown') {
    const isWithFriends = 'party' in end && end.party;
    const ways = isWithFriends ? partyWays(match) : waysBackTo(STARTS[end.kind]);
    payAndShowEvent(match, end.kind, end, ways);
    return;
  }
  const { place, kills, totalPlayers: total, totalPlaces: placeTotal, isCutShort } = end;
  match.kills = kills;
  payAndShowResults(match, { place, total, placeTotal, isCutShort }, texts);
}
