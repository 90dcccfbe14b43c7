// Books a Showdown into the save, once, whichever way the match ends.
import { mvNow } from '../../../base/platform/clock';
import { updateSave } from '../../../base/save';
import { rnd } from '../../../base/ui/chance';
import { attempt } from '../../../game/core/report';
import { type ShowdownSettlement, settleShowdown } from '../../../game/meta/matches/settle-showdown';
import { duel } from '../state';
import type { Finish, PlayedMatch } from '../types';

/** What the match has paid, now or before. Null when it could not be booked. */
export function payMatch(match: PlayedMatch, finish: Finish): ShowdownSettlement | null {
  if (match.isBooked) return match.paid;
  match.isBooked = true;
  match.owed = null;
  const { terms, kills, state, mySlot } = match;
  const { fighter, forTrophies, mode, advance } = terms;
  const { place, total, placeTotal, isCutShort } = finish;
  updateSave((save) => {
    match.paid = settleShowdown(save, {
      ...{ uid: fighter.uid, mode, forTrophies, advance, place, kills, isCutShort },
      totalPlayers: total,
      totalPlaces: placeTotal,
      damageDealt: state?.fighters[mySlot]?.damageDealt ?? 0,
      rng: rnd,
      now: mvNow(),
    });
  });
  return match.paid;
}

/** For every way out of the match on screen. */
export function payOwed(match: PlayedMatch | null = duel.match): void {
  const award = match?.owed;
  if (!match || !award) return;
  match.owed = null;
  attempt('match.deathAward', award);
}
