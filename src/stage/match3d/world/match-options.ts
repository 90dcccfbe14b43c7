// What one match on the page is made from. The start sequence fills it; the world and the controller read it.

import type { LookId } from '../../../game/arenas/ids';
import type { SpeciesId } from '../../../game/rules/creatures';
import type { DuelOptions, TeamKey } from '../../../game/sim';
import type { MatchModeId } from '../../../game/wire/match-modes';
import { type MatchRequest, simOptionsFromRequest } from '../../../game/wire/match-request';
import { heistMapId, lookIdOf } from '../looks';
import type { MatchNetLink } from './online/net-link';

interface BuiltMatch {
  mode: MatchModeId;
  opts: DuelOptions;
  /** The id of the arena's look. */
  biome: LookId;
  heroTeam: TeamKey;
  foeSp: SpeciesId[];
}

export interface WorldOptions {
  request: MatchRequest;
  built: BuiltMatch;
  /** Online only. */
  net?: MatchNetLink;
  /** Names the round of a ranked series under the "3" of the count. */
  roundLabel?: string;
}

export function builtFromRequest(request: MatchRequest): BuiltMatch {
  const { mode, map, players } = request;
  const opts = simOptionsFromRequest(request);
  return {
    mode,
    opts,
    biome: (mode === 'heist' && heistMapId(opts.arenaKind)) || lookIdOf(map),
    heroTeam: players[0].team ?? 0,
    foeSp: players.slice(1).map(({ sp }) => sp),
  };
}

/** No cheats and no wider view than anybody else's. */
export function isCompetitive({ net, roundLabel, request }: WorldOptions): boolean {
  const tier = request.difficulty?.tier;
  return Boolean(net || roundLabel) || request.mode === 'ranked' || tier === 'ranked' || tier === 'elite';
}

export function fairViewOn(options: WorldOptions): boolean {
  return isCompetitive(options) && !options.net?.spectator;
}
