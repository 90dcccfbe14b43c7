// Decides which obstacle becomes which kind of wall, and builds them in the arena's order.
import { own } from '../../../../game/core/own';
import { randomStream } from '../../../../game/core/rng';
import type { ArenaObstacle } from '../../../../game/sim';
import type { Outline } from '../../../kit3d/geometry';
import type { KitMap } from '../../dressing';
import { WALL_COLOR_OVERRIDE } from '../looks';
import type { ArenaSite } from '../site';
import { buildClassicWall, buildPondRim, contactShadows, type GateView, makeGate } from './classic-walls';
import { buildDuelCovers } from './duel-covers';
import { buildFormationWall, buildPondBank } from './formation-walls';
import { buildKitWalls } from './kit-walls';
import { type WallMaterialMaker, winterTint } from './materials';
import { heistPoly, isBorderWall, outlineOf } from './outlines';

export interface BuiltWalls {
  gates: GateView[];
  /** Obstacles without an outline that got a mesh here, so that blocks and sprites leave them out. */
  covered: Set<ArenaObstacle>;
  kit?: KitMap;
}

const CLASSIC_SEED = 11;

export function buildWalls(site: ArenaSite, wallMaterial: WallMaterialMaker): BuiltWalls {
  const { state, style } = site;
  const kit = buildKitWalls(site);
  const built: BuiltWalls = { gates: [], covered: new Set(buildDuelCovers(site)), kit: kit?.layers };
  const onPonds = new Set(site.pondWalls.values());
  const rng = randomStream(CLASSIC_SEED);
  const tint = own(WALL_COLOR_OVERRIDE, site.mapId);
  const shadowed: Outline[] = [];

  state.arena.obstacles.forEach((obstacle, index) => {
    const poly = outlineOf(obstacle);
    if (kit?.drawn.has(index)) return;
    if (!poly) {
      const footprint = state.rules?.heist && heistPoly(obstacle);
      if (!style || !footprint) return;
      shadowed.push(buildFormationWall(site, { poly: footprint, index, style, role: obstacle.role }).poly);
      built.covered.add(obstacle);
    } else if (onPonds.has(index)) {
      if (style) buildPondBank(site, poly, index, style);
      else buildPondRim(site, poly, wallMaterial());
    } else if (style && obstacle.gate === undefined && !isBorderWall(poly, state)) {
      shadowed.push(
        buildFormationWall(site, { poly, index, style, suffix: tint === undefined ? '' : '#tint', tint })
          .poly,
      );
    } else {
      const wall = buildClassicWall(site, poly, winterTint(site, wallMaterial()), rng);
      if (obstacle.gate === undefined) shadowed.push(poly);
      else built.gates.push(makeGate(site, wall, obstacle, index, obstacle.gate));
    }
  });
  if (shadowed.length > 0) site.group.add(...contactShadows(shadowed));
  return built;
}
