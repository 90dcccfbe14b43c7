// Which ground a match gets. Guests call this with the host's arguments and get the same layout.
import { type CompiledMap, compile, HEISTMAP, holdVisibleOutline } from '../../arenas';
import type { MapId } from '../../arenas/ids';
import type { ArenaLayout, ArenaObstacle } from '../types';
import { addPowerCrates, bushfield, randomArena } from './scattered';
import { themedArena } from './themed';
import { DUEL_THEMES, duelTheme, tutorialArena } from './themes';

export interface GroundOrder {
  seed: number;
  W: number;
  H: number;
  /** Wins over a kind. */
  mapId?: MapId | null;
  arenaKind?: string | null;
  /** Power crates, which only maps and the random arena get. */
  shards?: boolean;
  noEdges?: boolean;
  legacyBush?: boolean;
}

export function genArena(order: GroundOrder): ArenaLayout {
  const { seed, W, H, mapId, arenaKind, shards, noEdges = false, legacyBush = false } = order;
  // A kind counts only when no map id is given, and one that isArenaKind refuses falls through to
  // the random arena. Returning here also keeps power crates off these grounds, because `shards`
  // is read further down.
  if (!mapId && arenaKind && isArenaKind(arenaKind)) return arenaOfKind(seed, W, H, arenaKind, legacyBush);
  const map = compileVariant(mapId, noEdges, legacyBush);
  // A map id that compiles to nothing ends in the random arena too, so there is a layout to return
  // either way.
  const arena = map ? arenaOfMap(map) : randomArena(seed, W, H);
  if (shards) addPowerCrates(arena, seed, W, H);
  return arena;
}

/**
 * A string that starts with "duel:" passes whatever follows, "duel:nowhere" included, because
 * duelTheme answers the neutral arena for names it does not know.
 */
export function isArenaKind(kind: unknown): boolean {
  return kind === 'bushfield' || HEISTMAP.isKind(kind) || duelTheme(kind) !== null;
}

export function compileVariant(
  mapId: MapId | null | undefined,
  noEdges: boolean,
  legacyBush: boolean,
): CompiledMap | null {
  if (!mapId) return null;
  // With `noEdges` set, `legacyBush` is not passed on at all.
  return compile(mapId, noEdges ? { noEdges } : { legacyBush }) ?? null;
}

function arenaOfKind(seed: number, W: number, H: number, kind: string, legacyBush: boolean): ArenaLayout {
  const theme = duelTheme(kind);
  // Compared by identity, so duelTheme must hand out the objects of DUEL_THEMES and no copies. The
  // tutorial ground is fixed and takes neither the seed nor W and H.
  if (theme) return theme === DUEL_THEMES.tutorial ? tutorialArena() : themedArena(seed, W, H, theme);
  return kind === 'bushfield' ? bushfield(seed, W, H) : heistArena(kind, legacyBush);
}

function heistArena(kind: string, legacyBush: boolean): ArenaLayout {
  const { walls, pillars, bushes } = HEISTMAP.coverOf(HEISTMAP.idOf(kind), legacyBush);
  return {
    obstacles: [
      ...walls.map(
        ({ x, y, r, hw, hh, heistRole }): ArenaObstacle => ({
          x,
          y,
          r,
          hw,
          hh,
          kind: 'wall',
          role: heistRole,
        }),
      ),
      ...pillars.map(({ x, y, r, role }): ArenaObstacle => ({ x, y, r, kind: 'pillar', role })),
    ],
    bushes: bushes.map(({ x, y, r }) => ({ x, y, r })),
    water: [],
    kind,
  };
}

/** The compiled map is shared by all matches: whatever a match may change is copied. */
function arenaOfMap(map: CompiledMap): ArenaLayout {
  const arena: ArenaLayout = {
    obstacles: map.obstacles.map((wall) => {
      // One level deep: what hangs below a wall, such as its `poly`, still belongs to the map and
      // must not be changed in place. The array around the copies is new, which lets
      // addPowerCrates push into it.
      const copy = { ...wall };
      if (wall.vis) holdVisibleOutline(copy, wall.vis);
      return copy;
    }),
    bushes: map.bushes.map(({ x, y, r }) => ({ x, y, r })),
    water: map.water.map((water) => ({ ...water })),
    id: map.id,
    baked: map.baked,
  };
  // Dressing, features and ponds are handed over uncopied, so a match has to treat them as
  // read-only.
  if (map.dressing) arena.dressing = map.dressing;
  if (map.features) arena.features = map.features;
  if (map.ponds.length > 0) arena.ponds = map.ponds;
  return arena;
}
