// What the match application remembers for the life of the page. None of it is stored.
import type { MapId } from '../../game/arenas/ids';
import type { ArenaResultContext } from './results/types';
import type { LocalMatchKind, MatchTerms, PlayedMatch } from './types';

interface DuelAppState extends Pick<ArenaResultContext, 'queueAgain'> {
  /** Rises with every start, refusal and exit. A late callback compares it and does nothing once it has moved on. */
  matchToken: number;
  /** The one on screen, from its start until its results are left. */
  match: PlayedMatch | null;
  /** Null for a Showdown, and outside a match. */
  localMatchKind: LocalMatchKind | null;
  mapId: MapId | null;
  /** Closes the online match that is on screen, from its intro to its results. */
  netLoopStop: (() => void) | null;
  /** Closes the one that this device still hosts for others, after its player has gone elsewhere. */
  endUnseenMatch: (() => void) | null;
}

interface Place {
  /** Of a match that other pages may know as well. */
  id?: string;
  mySlot?: number;
  matchKind?: LocalMatchKind | null;
  mapId?: MapId | null;
}

export const duel: DuelAppState = {
  matchToken: 0,
  match: null,
  localMatchKind: null,
  mapId: null,
  netLoopStop: null,
  endUnseenMatch: null,
};

let matchesMade = 0;

/** Ends whatever was under way. The answer tells later whether this new turn still is the current one. */
export function takeMatchToken(): () => boolean {
  duel.matchToken += 1;
  return currentTurn();
}

export function currentTurn(): () => boolean {
  const token = duel.matchToken;
  return () => duel.matchToken === token;
}

/** What the match pays follows from its own record alone, whatever is searched for or begins after it. */
export function beginMatch(terms: MatchTerms, { id, mySlot, matchKind, mapId }: Place = {}): PlayedMatch {
  duel.endUnseenMatch?.();
  duel.match = newMatch(terms, { id, mySlot, matchKind });
  duel.localMatchKind = matchKind ?? null;
  duel.mapId = mapId ?? null;
  return duel.match;
}

export function newMatch(
  terms: MatchTerms,
  { id, mySlot = 0, matchKind = null }: Omit<Place, 'mapId'> = {},
): PlayedMatch {
  return {
    id: id ?? `own-${Date.now()}-${++matchesMade}`,
    terms,
    mySlot,
    kind: matchKind,
    startedAt: performance.now(),
    kills: 0,
    knockout: null,
    state: null,
    due: null,
    paid: {},
    rematch: null,
    chat: null,
  };
}
