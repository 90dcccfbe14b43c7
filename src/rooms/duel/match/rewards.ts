// Books a match into the save, once, whichever way it ends.
import { mvNow } from '../../../base/platform/clock';
import { Lifetime } from '../../../base/platform/lifetime';
import { holdTabLock } from '../../../base/platform/tab-locks';
import { announceLevels, lockUntilSaved, updateSave } from '../../../base/save';
import { type MatchEnds, type MatchKind, type MatchSeat, noteDue } from '../../../game/meta/matches/accounts';
import { bookMatch, type Settlements } from '../../../game/meta/matches/pay';
import { duel } from '../state';
import type { Finish, PlayedMatch } from '../types';

let onScreen: Lifetime | undefined;

/** The player's outcome is certain. From here on every end of the match pays it, and that of the page the next start. */
export function oweMatch(match: PlayedMatch, due: MatchEnds[MatchKind]): void {
  if (match.paid[due.kind] !== undefined) return;
  match.due = due;
  updateSave((save) => noteDue(save, match.id, due, mvNow()));
  if (onScreen) return;
  // The game's other tabs must not pay what this one is about to show.
  onScreen = new Lifetime('match.due');
  holdTabLock('mv-match-due', onScreen);
}

/**
 * What the match has paid, now or before. Null when it could not be booked, and then it is tried again. `seat` is where
 * the host may yet tell how a match that broke off has ended.
 */
export function payMatch<Kind extends MatchKind>(
  match: PlayedMatch,
  kind: Kind,
  end: MatchEnds[Kind],
  seat?: MatchSeat,
): Settlements[Kind] | null {
  const { id, paid } = match;
  if (paid[kind] === undefined) {
    const now = mvNow();
    const circumstances = { now, tzOffsetMin: new Date(now).getTimezoneOffset(), rng: Math.random };
    updateSave((save) => {
      paid[kind] = bookMatch(save, { id, seat }, kind, end, circumstances);
    });
    const booked = paid[kind];
    if (booked && 'levelsGained' in booked) announceLevels(booked.levelsGained);
    // The rest for an earlier match may come while another is on screen.
    if (match.due) letOtherTabsPay();
  }
  return paid[kind] ?? null;
}

function letOtherTabsPay(): void {
  lockUntilSaved();
  onScreen?.end();
  onScreen = undefined;
}

/** For every way out of the match on screen. */
export function payOwed(match: PlayedMatch | null = duel.match): void {
  if (match?.due) payMatch(match, match.due.kind, match.due);
}

export function showdownEnd(match: PlayedMatch, finish: Finish): MatchEnds['showdown'] {
  const { terms, kills, state, mySlot } = match;
  const { fighter, origin, forTrophies, mode } = terms;
  const { place, total, placeTotal, isCutShort = false } = finish;
  return {
    kind: 'showdown',
    uid: fighter.uid,
    origin,
    mode,
    forTrophies,
    place,
    kills,
    isCutShort,
    totalPlayers: total,
    totalPlaces: placeTotal,
    damageDealt: state?.fighters[mySlot]?.damageDealt ?? 0,
  };
}
