// The vote for another match, and the wait for the voters afterwards.
import type { Fields } from '../../wire/backend/documents';
import { memberOf, type PartyRoom } from './members';

export type Vote = Fields<'rematch'>;

/** The leader's start waits for these, but not for ever. */
export interface Arrival {
  voters: readonly string[];
  until: number;
}

const VOTE_MS = 20_000;
export const ARRIVE_MS = 15_000;

export function newVote(hostUid: string, kind: Vote['kind'], voterUid: string, now: number): Vote {
  return { hostUid, kind, until: Math.floor(now + VOTE_MS), votes: { [voterUid]: Math.floor(now) } };
}

export function tally(vote: Vote, members: readonly string[], now: number) {
  const voters = [...new Set(members)];
  const yes = voters.filter((uid) => Object.hasOwn(vote.votes, uid));
  return { yes, total: voters.length, secsLeft: Math.max(0, Math.ceil((vote.until - now) / 1000)) };
}

export function decide(vote: Vote | null, members: readonly string[], now: number): 'wait' | 'go' | 'fail' {
  if (!vote) return 'wait';
  if (vote.go) return 'go';
  const { yes, total } = tally(vote, members, now);
  const isEnough = yes.includes(vote.hostUid) && yes.length >= 2;
  if (now < vote.until) return isEnough && yes.length === total ? 'go' : 'wait';
  return isEnough ? 'go' : 'fail';
}

/** `present` are those who have not gone home. Only the host says "go". */
export function mayComeAbout(hostUid: string, present: readonly string[]): boolean {
  return present.includes(hostUid) && present.length >= 2;
}

export function arrivalHold(arrival: Arrival | null, room: PartyRoom, now: number): boolean {
  return arrival !== null && now < arrival.until && arrival.voters.some((uid) => !memberOf(room, uid)?.ready);
}
