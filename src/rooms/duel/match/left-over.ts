// What a page had still to pay when it ended: a crash, a closed tab or an empty battery in the last moments of a match.
import { isTabLockHeld } from '../../../base/platform/tab-locks';
import { creatureByUid, S } from '../../../base/save';
import { chosenFighter } from '../../../base/save/duel-roster';
import { render } from '../../../base/ui/navigation';
import { queueGift } from '../../../base/ui/unasked/gifts';
import { type MatchEnds, type MatchKind, openDues } from '../../../game/meta/matches/accounts';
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

const STARTS = {
  heist: startHeist,
  bushwar: startBushShowdown,
  mutation: startMutationShowdown,
  santa: startSantaShowdown,
};
const RESULTS = { priority: 95, settleMs: 300 };

/** At the start of the page. The results follow as soon as the screen is free. */
export async function payLeftOvers(): Promise<void> {
  if (openDues(S).length === 0 || (await isTabLockHeld('mv-match-due'))) return;
  for (const { id, due } of openDues(S)) {
    const origin = due.kind === 'showdown' ? due.origin : 'bots';
    const mode = due.kind === 'showdown' ? due.mode : undefined;
    const forTrophies = due.kind !== 'showdown' || due.forTrophies;
    const fighter = creatureByUid(due.uid) ?? chosenFighter();
    const match = newMatch({ origin, fighter, forTrophies, mode }, { id });
    match.due = due;
    payOwed(match);
    if (match.paid[due.kind])
      queueGift(id, RESULTS.priority, () => showOver(match, () => show(match, due)), RESULTS);
  }
  render();
}

function show(match: PlayedMatch, due: MatchEnds[MatchKind]): void {
  if (due.kind !== 'showdown') {
    const party = 'party' in due && due.party;
    payAndShowEvent(match, due.kind, due, { ...waysBackTo(STARTS[due.kind]), party });
    return;
  }
  const { place, kills, totalPlayers: total, totalPlaces: placeTotal, isCutShort } = due;
  match.kills = kills;
  payAndShowResults(match, { place, total, placeTotal, isCutShort });
}
