// From the transport's last frame to what the results need: the state of the match, and one seat's place in it.
import { finiteOr } from '../../../game/core/numbers';
import type { FighterEntry, MatchResultState } from '../../../game/meta/result-state';
import { hasWon, teamSizeOf } from '../../../game/meta/social/watch';
import type { NetFrame, ShownFighter } from '../../../game/wire/remote-view';

export interface Standing {
  place: number;
  total: number;
  /** Teams in a team match, else fighters. */
  placeTotal: number;
  won: boolean;
  draw: boolean;
}

const MOST_KNOCKOUTS = 99;

/** Scores stand own team first. */
export function resultStateOf(frame: NetFrame, mySlot: number): MatchResultState {
  const { over, winningTeam, t, na, hs, timed } = frame;
  const fighters = frame.fighters.map(entryOf);
  const count = (list: readonly number[] | undefined, place: number) =>
    Math.max(0, finiteOr(list?.[place], 0));
  const ownSide = fighters[mySlot]?.tm === 1 ? 1 : 0;
  const sides = (scores?: readonly number[]): [number, number] => [
    count(scores, ownSide),
    count(scores, 1 - ownSide),
  ];
  const deedsOf = (seat: number): [number, number, number] => {
    const deeds = hs?.st?.[seat];
    return [count(deeds, 0), count(deeds, 1), count(deeds, 2)];
  };
  return {
    ...{ fighters, mySlot, over, winner: frame.winner ?? -1, winningTeam, t, na },
    ...(timed && { timed: { s: sides(timed.s) } }),
    ...(hs && { hs: { sc: sides(hs.sc), st: fighters.map((_, seat) => deedsOf(seat)) } }),
  };
}

/** One who still fights when the match breaks off takes the worst place that was still open. */
export function standingOf(result: MatchResultState, seat: number): Standing {
  const { fighters, over, winner } = result;
  const isTeamMatch = teamSizeOf(result, seat) > 1;
  const sidesOf = (members: readonly FighterEntry[]) =>
    isTeamMatch ? new Set(members.map(({ tm }) => tm)).size : members.length;
  const won = over && hasWon(result, seat);
  const placeTotal = sidesOf(fighters);
  const worstOpen = over ? placeTotal : Math.max(2, sidesOf(fighters.filter(({ pl }) => !pl)));
  const place = won ? 1 : Math.min(fighters[seat]?.pl || worstOpen, fighters.length);
  return { place, total: fighters.length, placeTotal, won, draw: over && !isTeamMatch && winner === -1 };
}

function entryOf(fighter: ShownFighter): FighterEntry {
  const { idx, sp, name, stage, tm, pl, hp, max, alive, fbk = '' } = fighter;
  const { ko, mnhp = null, dd = null, dtk = null, mh = null } = fighter;
  const knockouts = ko === undefined ? null : Math.floor(Math.min(Math.max(0, ko), MOST_KNOCKOUTS));
  return { idx, sp, name, stage, tm, pl, hp, max, alive, fbk, mnhp, dd, dtk, mh, ko: knockouts };
}
