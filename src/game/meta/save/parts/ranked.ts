// Where the player stands on the ranked ladder. Nothing of it exists before the first ranked match.
import { anyNumber, count, listOf, mapOf, oneOf, text, yesNo } from '../checks';
import { essential, field, optional, recordOf, type Shape } from '../fields';

const tally = field(count, 0);

const RESULT = {
  matchId: essential(text),
  opponentUid: essential(text),
  opponentName: field(text, ''),
  won: field(yesNo, false),
  rpDelta: field(anyNumber, 0),
  rpAfter: tally,
  map: field(text, ''),
  matchDurationMs: field(count, 1),
  /** When the match was settled. */
  at: field(anyNumber, 0),
};
export interface RankedRecord extends Shape<typeof RESULT> {}

export const RANKED = {
  rankedRp: optional(count),
  rankedWins: optional(count),
  rankedLosses: optional(count),
  rankedWinStreak: optional(count),
  rankedBestStreak: optional(count),
  rankedPeakRp: optional(count),
  /** The latest results, oldest first. */
  rankedForm: optional(listOf(oneOf(['W', 'L']))),
  rankedLastMap: optional(text),
  /** The rank-up rewards that are paid, and the seasons that are. */
  rankedClaimed: optional(mapOf(yesNo)),
  rankedSeasonClaimed: optional(mapOf(yesNo)),
  rankedSeasonId: optional(text),
  rankedSeasonNote: optional(recordOf({ n: essential(count), rank: essential(text) })),
  /** Results that the backend's history is still to be told. */
  rankedUnsent: optional(listOf<RankedRecord>(recordOf(RESULT))),
  rankedLifetime: optional(recordOf({ wins: tally, losses: tally, bestStreak: tally, peakRp: tally })),
  /** The match that is under way. One that is still here at the next start was left. */
  rankedPending: optional(
    recordOf({
      matchId: essential(text),
      rivalUid: essential(text),
      rivalName: field(text, ''),
      rp: tally,
      rivalRp: tally,
      mapId: field(text, ''),
      pickUids: field(listOf(text), []),
      startedAt: optional(anyNumber),
      /** "left" until the match is over. No other ending is longer, so it fits into a full store as well. */
      ending: optional(oneOf(['won', 'lost', 'left'])),
    }),
  ),
};
