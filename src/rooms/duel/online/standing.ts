// From the transport's last frame to what the results need: the state of the match, and one seat's place in it.
import { clamp, finiteOr } from '../../../game/core/numbers';
import type { FighterEntry, HeistDeeds, MatchResultState } from '../../../game/meta/result-state';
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

/** Of anything that a match counts. */
const MOST_COUNTED = 99;
const MOST_DAMAGE = 1e9;

export function resultStateOf(frame: NetFrame, mySlot: number): MatchResultState {
  const { over, winningTeam, t: seconds, hs: heist, timed } = frame;
  const fighters = frame.fighters.map(entryOf);
  const ownSide = fighters[mySlot]?.tm === 1 ? 1 : 0;
  const scores = heist ? heist.sc : timed?.s;
  return {
    fighters,
    mySlot,
    over,
    winner: frame.winner ?? -1,
    winningTeam,
    seconds,
    ...((heist || timed) && { score: { mine: count(scores, ownSide), theirs: count(scores, 1 - ownSide) } }),
    ...(heist && { heistDeeds: fighters.map((_, seat) => deedsOf(heist.st?.[seat])) }),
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

function deedsOf(figures: readonly number[] | undefined): HeistDeeds {
  return { caps: count(figures, 0), returns: count(figures, 1), carrierKOs: count(figures, 2) };
}

/** One of a host's figures. */
function count(figures: readonly number[] | undefined, place: number): number {
  return Math.floor(clamp(finiteOr(figures?.[place], 0), 0, MOST_COUNTED));
}

function entryOf(fighter: ShownFighter): FighterEntry {
  const { idx, sp, name, stage, tm, pl, hp, max, alive, ko } = fighter;
  return {
    idx,
    sp,
    name,
    stage,
    tm,
    pl,
    hp,
    max,
    alive,
    ko: ko === undefined ? null : Math.floor(Math.min(Math.max(0, ko), MOST_COUNTED)),
    lowestHp: fighter.mnhp ?? null,
    damageDealt: fighter.dd === undefined ? null : clamp(fighter.dd, 0, MOST_DAMAGE),
    damageTaken: fighter.dtk ?? null,
    hardestHit: fighter.mh ?? null,
    finalBlowKind: fighter.fbk ?? '',
  };
}
