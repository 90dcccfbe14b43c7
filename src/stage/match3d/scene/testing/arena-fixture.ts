// A small match state with exactly the scenery that a test asks for.
import { Scene } from 'three';
import type { LookId } from '../../../../game/arenas/ids';
import {
  type ArenaLayout,
  type ArenaObstacle,
  createDuel,
  type DuelOptions,
  type DuelState,
} from '../../../../game/sim';
import type { MatchModeId } from '../../../../game/wire/match-modes';
import { rectangleOutline } from '../../../kit3d/geometry';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { arenaLook } from '../../looks';
import { modePropsKind } from '../../scenery/mode-kinds';
import { type ArenaBuilder, buildArena } from '../arena-builder';

/**
 * One player on each of two teams, both of the same kind and level, so that neither side differs
 * by its fighter.
 */
const PLAYERS = [0, 1].map((team) => ({ sp: 'blazelion' as const, lvl: 1, team }));

export function matchState(options: DuelOptions): DuelState {
  // The options are spread last, so a test can replace the seed or the players as well as add to
  // them.
  return createDuel({ seed: 1, players: PLAYERS, ...options });
}

export function stateWith(scenery: Partial<ArenaLayout>): DuelState {
  const state = matchState({ arena: { W: 2000, H: 1200 } });
  // Replaces the whole layout that createDuel made, so no scenery of its own gets into the test.
  // Fields that are not asked for, such as ponds, stay absent.
  state.arena = { obstacles: [], bushes: [], water: [], ...scenery };
  return state;
}

export function squareWall(x: number, y: number, half = 60): ArenaObstacle {
  // The radius reaches the corners of the square, not its sides: a half side of 60 gives about
  // 84.9.
  return { kind: 'wall', x, y, r: half * Math.SQRT2, poly: [...rectangleOutline({ x, y }, half, half)] };
}

export function arenaOf(
  state: DuelState,
  mapId: LookId = 'passes',
  mode: MatchModeId = 'showdown',
  tier: QualityTier = 'low',
): ArenaBuilder {
  // Every call builds into a new scene, so arenas of different tests never share one.
  return buildArena(new Scene(), state, arenaLook(mapId), mapId, tier, modePropsKind(state, mode));
}
