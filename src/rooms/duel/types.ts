// The records that the parts of the match application hand each other.

import type { MatchResultState } from '../../game/meta/result-state';
import type { ResultOutcome } from '../../game/meta/streak';
import type { AppliedResult } from '../../game/rules/economy';
import type { LiveSetup, MatchPlayer } from '../../game/wire/match-request';

export type LocalMatchKind = 'tutorial' | 'practice' | 'tame' | 'bushwar' | 'heist' | 'mutation' | 'santa';

/** A seat of a match. A creature without a `uid` is not in the save. */
export interface OwnFighter extends MatchPlayer {
  uid?: string;
  /** A person's seat, although a bot may be playing it. */
  isReal?: boolean;
}

export interface LocalMatchOptions extends NonNullable<LiveSetup['opts']> {
  mode?: string;
  matchKind?: LocalMatchKind;
  /** The intro cards were shown, so the match page skips its count. */
  introShown?: boolean;
  tut3d?: boolean;
  santaIdx?: number;
  watch?: { rankedBot?: boolean };
  /** A match against bots, even while the player is queued or in a party. */
  botsOnly?: boolean;
  /** When 3D cannot play: a card whose button runs this. */
  retry3d?(): void;
  /** When 3D cannot play: this, in place of leaving the match. */
  onCantPlay?(reason: string, text: string): void;
  /** The caller pays and shows the results itself. */
  onLocalMatchEnd?(state: MatchResultState): void;
  /** The match is decided and the player is going away: pay now, show nothing. The end may still follow. */
  onAwardDue?(state: MatchResultState): void;
}

export interface MatchRewards extends AppliedResult {
  /** Season XP for ranks never reached before. */
  rankXp: number;
  outcome: ResultOutcome;
}
