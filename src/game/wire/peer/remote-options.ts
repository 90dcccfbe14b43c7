// The simulation options under which a viewer builds the same arena and rules as the host.
import type { DuelOptions, RuleOptions } from '../../sim';
import type { MatchSetup } from '../remote-view';

const BUSH_FIELD = { W: 1500, H: 1500 } as const;

export function remoteDuelOptions(setup: MatchSetup): DuelOptions {
  const { seed, players, mapMods, mapId, arena, ak, ring } = setup;
  // Slot 0 is a valid santa, so nobody is -1 and the tests below ask for `>= 0` rather than truth.
  const santa = setup.santa ?? -1;
  const rules: RuleOptions = {
    ...(ak?.startsWith('heist') && { heist: true, timed: true }),
    ...(ak === 'bushfield' && { timed: true, bushWiggle: true }),
    ...(setup.mf && { mapFeatures: true }),
    ...(santa >= 0 && { santa: { santa } }),
  };
  // Members that don't apply are left out, not set to undefined or false. Order matters for
  // `arena`: a size told by the host comes after `BUSH_FIELD` and replaces it, but counts only
  // without a `mapId` and when both sides are above zero. An empty `mapId` falls back to the santa
  // map or null.
  return {
    seed,
    players,
    mapMods,
    mapId: mapId || (santa >= 0 ? 'santa' : null),
    shards: Boolean(setup.shards),
    teamMode: Boolean(setup.teamMode),
    duos: Boolean(setup.duos),
    ...(ak && { arenaKind: ak }),
    ...(ak === 'bushfield' && { arena: BUSH_FIELD }),
    ...(!mapId && arena && arena.W > 0 && arena.H > 0 && { arena: { W: arena.W, H: arena.H } }),
    ...(setup.me0 && { mapEdges: false }),
    ...(setup.bp0 && { bushPads: false }),
    ...(setup.ca0 && { crateAttacks: false }),
    ...(ring && { ring: { target: ring.target, shrinkStart: ring.shrinkStart, shrinkDur: ring.shrinkDur } }),
    ...(Object.keys(rules).length > 0 && { rules }),
  };
}
