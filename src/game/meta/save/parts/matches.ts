// What the player's matches have added up to, and what the latest of them have still to pay.
import { own } from '../../../core/own';
import { isRecord } from '../../../core/records';
import { SHOWDOWN_MODES } from '../../../rules/modes';
import { amount, anyNumber, type Check, count, listOf, mapOf, oneOf, text, yesNo } from '../checks';
import { essential, field, group, optional, recordOf, type Shape } from '../fields';

const tally = field(count, 0);
const no = field(yesNo, false);
const change = field(anyNumber, 0);
/** The creature that fought. */
const fighter = { uid: optional(text) };

const SHOWDOWN = {
  kind: essential(oneOf(['showdown'])),
  ...fighter,
  origin: field(oneOf(['bots', 'quick', 'friendly', 'party', 'ranked']), 'bots'),
  mode: optional(oneOf(SHOWDOWN_MODES)),
  /** Not in a match among friends. */
  forTrophies: no,
  place: essential(count),
  kills: tally,
  totalPlayers: essential(count),
  totalPlaces: essential(count),
  /** It broke off, through no fault of the player. */
  isCutShort: no,
  damageDealt: field(amount, 0),
};
const TEAM_MATCH = { ...fighter, won: no, draw: no };
const HEIST = {
  kind: essential(oneOf(['heist'])),
  ...TEAM_MATCH,
  party: optional(yesNo),
  kills: tally,
  score: group({ mine: tally, theirs: tally }),
  deeds: group({ caps: tally, returns: tally, carrierKOs: tally }),
};
const BUSH_WAR = {
  kind: essential(oneOf(['bushwar'])),
  ...TEAM_MATCH,
  myTeamKills: tally,
  theirKills: tally,
  myKills: tally,
};
const MUTATION = {
  kind: essential(oneOf(['mutation'])),
  ...fighter,
  won: no,
  place: essential(count),
  kills: tally,
  winnerName: field(text, ''),
  total: essential(count),
};
const SANTA = {
  kind: essential(oneOf(['santa'])),
  ...fighter,
  party: optional(yesNo),
  outcome: essential(oneOf(['santa', 'elves', 'draw'])),
  iAmSanta: no,
  santaIdx: change,
  kills: tally,
  santaName: field(text, ''),
};

/** How a match has ended for the player, by its kind: all that its pay depends on, and what its results tell. */
export interface MatchEnds {
  showdown: Shape<typeof SHOWDOWN>;
  heist: Shape<typeof HEIST>;
  bushwar: Shape<typeof BUSH_WAR>;
  mutation: Shape<typeof MUTATION>;
  santa: Shape<typeof SANTA>;
}

const CHECKS: { [Kind in keyof MatchEnds]: Check<MatchEnds[Kind]> } = {
  showdown: recordOf(SHOWDOWN),
  heist: recordOf(HEIST),
  bushwar: recordOf(BUSH_WAR),
  mutation: recordOf(MUTATION),
  santa: recordOf(SANTA),
};
const anyEnd: Check<MatchEnds[keyof MatchEnds]> = (value) =>
  isRecord(value) ? own(CHECKS, value.kind)?.(value) : undefined;

const SEAT = {
  /** The account that sat there. */
  player: essential(text),
  roomId: essential(text),
  /** On the server's clock. A party plays several matches in one room. */
  beganAt: field(anyNumber, 0),
  /** What all its devices call the match. Absent where the host's version had no names for matches. */
  match: optional(text),
};
/** Where a host leaves the result of a match that its guest has lost sight of. */
export interface MatchSeat extends Shape<typeof SEAT> {}

const ACCOUNT = {
  id: essential(text),
  /** When it was last noted or paid. */
  at: essential(anyNumber),
  /** What it has earned, until that is paid. */
  due: optional(anyEnd),
  /** What it was paid for as a match that broke off. Its host may yet bring it to an end. */
  advance: optional(recordOf({ ...SHOWDOWN, ...SEAT })),
};
export interface MatchAccount extends Shape<typeof ACCOUNT> {}
export const soundAccount: Check<MatchAccount> = recordOf(ACCOUNT);

export const MATCHES = {
  wins: field(amount, 0),
  losses: field(amount, 0),
  matchesPlayed: field(amount, 0),
  resultsMeta: group({ streak: field(amount, 0), bestDmg: field(amount, 0) }),
  /** The latest that was booked, on whichever device. */
  lastMatch: optional(text),
  /** The mode that PLAY starts. */
  lastHomeMode: optional(text),
  /** How often each capped reward was paid on one local day. */
  dailyCaps: optional(recordOf({ day: essential(anyNumber), counts: field(mapOf(amount), {}) })),
  /** This device's latest matches. One that owes nothing any more is kept for a while, so that nothing pays it again. */
  matchAccounts: optional(listOf(soundAccount)),
};
