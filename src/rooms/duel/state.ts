// What the match application remembers for the life of the page. None of it is stored.
import type { MapId } from '../../game/arenas/ids';
import type { MatchResultState } from '../../game/meta/result-state';
import type { Knockout } from '../../game/wire/match-result';
import type { LocalMatchKind, LocalMatchOptions, MatchRewards, OwnFighter } from './types';

interface DuelAppState {
  /** Rises with every start, refusal and exit. A late callback compares it and does nothing once it has moved on. */
  matchToken: number;
  myFighter: OwnFighter | null;
  mySlot: number;
  myKills: number;
  myKnockout: Knockout | null;
  /** On the monotonic clock. */
  matchStartedAt: number;
  /** Null for a Showdown, and outside a match. */
  localMatchKind: LocalMatchKind | null;
  localShowdownMode: string | null;
  mapId: MapId | null;
  /** How the last match stood when it ended. */
  renderState: MatchResultState | null;

  rewardsApplied: boolean;
  /** What this match has paid, kept for its results screen. */
  rewardsPaid: MatchRewards | null;
  /** Pays for a match that is decided but still on screen. Every way out of the match runs it. */
  pendingDeathAward: (() => void) | null;

  /** The host has left while this player was still fighting. */
  isCutShort: boolean;

  /** Where the match came from. Online play sets them; every match against bots clears them. */
  isQuickMatch: boolean;
  isPartyMatch: boolean;
  /** A match among friends, for no trophies. */
  isFunMatch: boolean;
  /** Closes the online match that is on screen, from its intro to its results. */
  netLoopStop: (() => void) | null;
}

export const duel: DuelAppState = {
  matchToken: 0,
  myFighter: null,
  mySlot: 0,
  myKills: 0,
  myKnockout: null,
  matchStartedAt: 0,
  localMatchKind: null,
  localShowdownMode: null,
  mapId: null,
  renderState: null,
  rewardsApplied: false,
  rewardsPaid: null,
  pendingDeathAward: null,
  isCutShort: false,
  isQuickMatch: false,
  isPartyMatch: false,
  isFunMatch: false,
  netLoopStop: null,
};

/** Ends whatever was under way. The answer tells later whether this new turn still is the current one. */
export function takeMatchToken(): () => boolean {
  duel.matchToken += 1;
  return currentTurn();
}

export function currentTurn(): () => boolean {
  const token = duel.matchToken;
  return () => duel.matchToken === token;
}

export function resetMatchState(creature: OwnFighter, { mode, matchKind, mapId }: LocalMatchOptions): void {
  Object.assign(duel, {
    myFighter: creature,
    mySlot: 0,
    myKills: 0,
    myKnockout: null,
    matchStartedAt: performance.now(),
    localMatchKind: matchKind ?? null,
    localShowdownMode: mode ?? null,
    mapId: mapId ?? null,
    renderState: null,
    rewardsApplied: false,
    rewardsPaid: null,
    pendingDeathAward: null,
    isCutShort: false,
  } satisfies Partial<typeof duel>);
}
