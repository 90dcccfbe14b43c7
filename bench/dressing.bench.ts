// What the dressing adds to the start of a match, and what its kits and its cache take off the building of walls.

import { Color, Vector3 } from 'three';
import { isMapId, type LookId } from '../src/game/arenas/ids';
import { keysOf } from '../src/game/core/records';
import { randomStream } from '../src/game/core/rng';
import { createDuel, type DuelState } from '../src/game/sim';
import type { QualityTier } from '../src/stage/kit3d/quality/tiers';
import { KitMap, kitFor, kitSeed } from '../src/stage/match3d/dressing';
import { kitLodGeometry } from '../src/stage/match3d/dressing/kits/heap';
import { loadKitModule } from '../src/stage/match3d/dressing/kits/library';
import { MAP_COMPOSITION } from '../src/stage/match3d/dressing/scatter/compositions';
import { groundLayerMesh } from '../src/stage/match3d/dressing/scatter/ground-layer';
import { layoutMapScatter } from '../src/stage/match3d/dressing/scatter/layout';
import { sightUniforms, solidsMesh } from '../src/stage/match3d/dressing/scatter/solids';
import { type FormationStyle, formationStyleOf } from '../src/stage/match3d/looks';
import { buildFormation } from '../src/stage/match3d/scene/formations';
import { lodForQuality } from '../src/stage/match3d/scene/props/fitting';
import { isBorderWall } from '../src/stage/match3d/scene/walls/outlines';
import { printTiming, timeRounds } from './measure';

/**
 * Times two things for the maps of MAP_COMPOSITION that are also map ids. The first is laying out
 * the scatter and making its solids and ground layer, on both tiers against a budget. The second,
 * only for the maps in COMPARED_WALLS that have a formation style, sets the baking of a kit and
 * the walls made with it beside the sculpting of the same walls. The kit module has to be loaded
 * before that comparison, because kitFor is used there without waiting.
 */
const START_BUDGET_MS = 150;
const ROUNDS = { scatter: 9, walls: 3 };
const TIERS = ['low', 'high'] as const;
const PLAYERS = [0, 1].map((team) => ({ sp: 'blazelion' as const, lvl: 1, team }));

const COMPARED_WALLS: ReadonlySet<string> = new Set(['canyons', 'coliseum']);

export async function run(): Promise<void> {
  for (const mapId of keysOf(MAP_COMPOSITION)) {
    if (!isMapId(mapId)) continue;
    const state = createDuel({ seed: 1, players: PLAYERS, mapId });
    for (const tier of TIERS) {
      // The number from timeRounds replaces the seed of the duel, so the samples can cover
      // different layouts of one map. The arena itself is shared between them.
      const samples = timeRounds(ROUNDS.scatter, (seed) => scatter(mapId, { ...state, seed }, tier));
      printTiming(`scatter, ${mapId}, ${tier}`, samples, START_BUDGET_MS);
    }
    const style = formationStyleOf[mapId];
    if (!style || !COMPARED_WALLS.has(mapId)) continue;
    await loadKitModule(style);
    for (const tier of TIERS) compareWalls(mapId, style, state, tier);
  }
}

function scatter(mapId: LookId, state: DuelState, tier: QualityTier): void {
  const pieces = layoutMapScatter(mapId, state, tier, true);
  const uniforms = { uTime: { value: 0 }, uHero: { value: new Vector3() } };
  solidsMesh(mapId, tier, pieces, uniforms.uTime, sightUniforms());
  groundLayerMesh({ mapId, tier, W: state.W, H: state.H, pieces, tint: new Color(), uniforms });
}

/** A kit is baked once for the life of the page, and stands on bare slabs in place of the map's sculpted walls. */
function compareWalls(mapId: LookId, style: FormationStyle, state: DuelState, tier: QualityTier): void {
  // Only obstacles with an outline count, without gates and border walls.
  const walls = state.arena.obstacles.flatMap(({ poly, gate }) =>
    poly && gate === undefined && !isBorderWall(poly, state) ? [poly] : [],
  );
  // A wall's index seeds its random stream, so the bare and the full version of a wall start from
  // the same numbers in every round.
  const sculpt = (bare: boolean) =>
    walls.map((poly, seed) => ({
      seed,
      ...buildFormation(style, poly, randomStream(seed), lodForQuality(tier), { bare }),
    }));
  // Each lod gets its own stretch of seeds, so one tier does not meet kits already baked for
  // another lod. The stretch is 3 rounds times 2 tiers, or 6: round 2 at lod 0 adds 2, round 0 at
  // lod 1 adds 6.
  const freshKit = (round: number) =>
    kitFor(style, kitSeed(mapId) + round + ROUNDS.walls * TIERS.length * lodForQuality(tier));
  // Has to come before the heaping, which asks for the same seeds: the cost of baking then falls
  // here and not on the walls.
  const baking = timeRounds(ROUNDS.walls, (round) =>
    freshKit(round)?.pieces.map((piece) => kitLodGeometry(piece, tier)),
  );
  // The bare slabs are built inside the timing, since walls made with a kit need them too.
  const heaping = timeRounds(ROUNDS.walls, (round) => {
    const kit = freshKit(round);
    return kit && new KitMap(kit, style, sculpt(true), { tier, uTime: { value: 0 }, winter: false });
  });
  const sculpting = timeRounds(ROUNDS.walls, () => sculpt(false));
  printTiming(`kit baked once, ${mapId}, ${tier}`, baking);
  printTiming(`kit walls, ${mapId}, ${tier}`, heaping);
  printTiming(`sculpted walls they replace, ${tier}`, sculpting);
}
