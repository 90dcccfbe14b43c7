// From a lobby's wishes to a match that every guest can play, and to the start that tells them of it.
import type { DuelOptions, DuelState } from '../../../../game/sim';
import { type Capabilities, type Capability, PROTO_VERSION } from '../../../../game/wire/peer/capabilities';
import type { StartFields } from '../../../../game/wire/peer/messages';
import type { MatchParams } from '../types';

/**
 * Everything that a guest might not know is settled here, before the duel is created, so that all
 * devices play by the same options. A feature is used only when allHave agrees to it.
 */
export function playableOptions(params: MatchParams, allHave: (name: Capability) => boolean): DuelOptions {
  const { seed, players, teamMode, duos, shards, mapMods, arena, ring, mapIdCap, arenaKindCap } = params;
  // Without a named capability the map is taken as it is. With one that somebody lacks, the
  // fallback is used, or the wanted map after all if no fallback was given.
  const mapId = mapIdCap && !allHave(mapIdCap) ? (params.mapIdFallback ?? params.mapId) : params.mapId;
  const isKindKnown = !params.arenaKind || !arenaKindCap || allHave(arenaKindCap);
  const arenaKind = isKindKnown ? params.arenaKind : params.arenaKindFallback;
  const hasFeatures = params.mapFeatures && allHave('mapFeatures');
  // bushPads is also true for a match with neither a map nor a heist arena, even if a guest lacks
  // it. With a mapId set and one guest lacking it, it is false.
  return {
    seed,
    players,
    teamMode,
    duos,
    shards,
    mapMods,
    arena,
    ring,
    mapId,
    arenaKind,
    rules: hasFeatures ? { ...params.rules, mapFeatures: true } : params.rules,
    bushPads: allHave('bushPads') || !(mapId || arenaKind?.startsWith('heist')),
    crateAttacks: allHave('crateAttacks'),
    mapEdges: allHave('mapEdges'),
  };
}

/** The match cannot be created before the guest has said what it can play. */
export function dependsOnGuest({ arenaKindCap, mapIdCap, mapFeatures, mapId }: MatchParams): boolean {
  return Boolean(arenaKindCap || mapIdCap || mapFeatures || mapId);
}

/**
 * Seed, teams, sizes and ring are read from the created state, not from the wishes, so guests hear
 * what the duel really uses. Optional flags are 1 or undefined, never 0.
 */
export function startFieldsOf(
  state: DuelState,
  { players = [], mapMods = null }: MatchParams,
  caps: Capabilities,
  refusesSpectators = false,
): StartFields {
  const { seed, teamMode, duos, mapId, W, H, me0, bp0, ca0, rules } = state;
  const { startR, target, shrinkStart, shrinkDur } = state.ring;
  return {
    v: PROTO_VERSION,
    caps,
    seed,
    players,
    teamMode,
    duos,
    mapId,
    mapMods,
    me0,
    bp0,
    ca0,
    shards: state.shardsOn,
    arena: { W, H, ringR: startR },
    ring: { target, shrinkStart, shrinkDur },
    ak: state.arenaKind,
    santa: rules?.santa?.idx,
    mf: rules?.mapFeatures ? 1 : undefined,
    nw: refusesSpectators ? 1 : undefined,
  };
}
