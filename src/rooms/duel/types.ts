// The records that the parts of the match application hand each other.

import type { MatchEnds, MatchKind } from '../../game/meta/matches/accounts';
import type { Settlements } from '../../game/meta/matches/pay';
import type { MatchResultState } from '../../game/meta/result-state';
import type { ShowdownMode } from '../../game/rules/modes';
import type { LiveSetup, MatchPlayer } from '../../game/wire/match-request';
import type { Knockout } from '../../game/wire/match-result';
import type { ArenaResultContext } from './results/types';

export type LocalMatchKind = 'tutorial' | 'practice' | 'tame' | 'bushwar' | 'heist' | 'mutation' | 'santa';

/** A seat of a match. A creature without a `uid` is not in the save. */
export interface OwnFighter extends MatchPlayer {
  uid?: string;
  /** A person's seat, although a bot may be playing it. */
  isReal?: boolean;
}

/** Where a match is from, whose fighter plays it, and how it pays. Settled before it begins, and never changed. */
export interface MatchTerms {
  readonly origin: 'bots' | 'quick' | 'friendly' | 'party' | 'ranked';
  readonly fighter: OwnFighter;
  /** Not in a match among friends. */
  readonly forTrophies: boolean;
  /** Of a Showdown against bots: its stakes. */
  readonly mode?: ShowdownMode;
}

export interface Finish {
  place: number;
  /** Fighters; teams in a team match, else fighters again. */
  total: number;
  placeTotal: number;
  /** The match broke off while this player was still fighting, through no fault of theirs. */
  isCutShort?: boolean;
}

/** One match of this player, from its start until its results are left. */
export interface PlayedMatch {
  /** The save accounts for it by this. */
  readonly id: string;
  readonly terms: MatchTerms;
  readonly mySlot: number;
  /** Null for a Showdown. */
  readonly kind: LocalMatchKind | null;
  /** On the monotonic clock. */
  readonly startedAt: number;
  kills: number;
  knockout: Knockout | null;
  /** How it stood when it was decided, or broke off. */
  state: MatchResultState | null;
  /** What it has earned, from the moment when that is certain. */
  due: MatchEnds[MatchKind] | null;
  /** What was booked for it, by its kind. */
  readonly paid: { [Kind in MatchKind]?: Settlements[Kind] | null };
  /** What its people can do together on its results. */
  rematch: RematchScope | null;
  chat: ArenaResultContext['chat'];
}

/** The people of one match, for what they do together on its results. */
export interface RematchScope {
  kind: 'party' | 'friendly';
  /** The id of the match's room. */
  key: string;
  hostUid: string;
  members: readonly string[];
  names: Record<string, string>;
}

export interface LocalMatchOptions extends NonNullable<LiveSetup['opts']> {
  mode?: ShowdownMode | LocalMatchKind;
  matchKind?: LocalMatchKind;
  /** The intro cards were shown, so the match page skips its count. */
  introShown?: boolean;
  tut3d?: boolean;
  santaIdx?: number;
  watch?: { rankedBot?: boolean };
  /** Bots have taken the place of the people who were looked for. */
  insteadOf?: MatchTerms;
  /** A match against bots, although it stands for one with people. */
  botsOnly?: boolean;
  /** When 3D cannot play: a card whose button runs this. */
  retry3d?(): void;
  /** When 3D cannot play: this, in place of leaving the match. */
  onCantPlay?(reason: string, text: string): void;
  /** The caller pays and shows the results itself. */
  onLocalMatchEnd?(state: MatchResultState): void;
  /** The match is decided: book it now, or note what is due. The end follows unless the player goes away. */
  onAwardDue?(state: MatchResultState): void;
}
