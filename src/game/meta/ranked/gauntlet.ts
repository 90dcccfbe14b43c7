// Three picks a side, one against one; the winner stays. All that is known of a gauntlet follows from its rounds.
import { type PickRecord, TEAM_SIZE } from './picks';

export interface RankedRound {
  me: PickRecord;
  opp: PickRecord;
  won: boolean;
  sec: number;
  dealt: number;
  taken: number;
  maxHit: number;
}

export type Outcomes = readonly Pick<RankedRound, 'won'>[];

/** How many picks each side has lost, which is also the place of its next one. */
export function fallenIn(rounds: Outcomes): { mine: number; theirs: number } {
  const theirs = rounds.filter(({ won }) => won).length;
  return { mine: rounds.length - theirs, theirs };
}

/** Undefined while both sides have a pick standing. */
export function gauntletIsWon(rounds: Outcomes): boolean | undefined {
  const { mine, theirs } = fallenIn(rounds);
  return Math.max(mine, theirs) < TEAM_SIZE ? undefined : theirs > mine;
}

/**
 * The seat that has won a round: 0 is the host's, and without a winner it goes to the guest. What a bot wins for a player
 * who has gone is no win of theirs.
 */
export function roundIsWonBy(winner: number, isBot: readonly boolean[]): 0 | 1 {
  const seat = winner === 0 ? 0 : 1;
  const other = seat === 0 ? 1 : 0;
  return isBot[seat] && !isBot[other] ? other : seat;
}

/** The creature that won most; among equals, the later. */
export function leadOf(rounds: readonly RankedRound[]): PickRecord | undefined {
  const winsOf = ({ me }: RankedRound) => rounds.filter((round) => round.won && round.me.sp === me.sp).length;
  const most = Math.max(...rounds.map(winsOf));
  return [...rounds].reverse().find((round) => winsOf(round) === most)?.me;
}
