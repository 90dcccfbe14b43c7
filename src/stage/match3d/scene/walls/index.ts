// Decides which obstacle becomes which kind of wall, and builds them in the arena's order.
import { own } from '../../../../game/core/own';
import { randomStream } from '../../../../game/core/rng';
import type { Steps } from '../../../../game/core/steps';
import type { ArenaObstacle } from '../../../../game/sim';
import type { Outline } from '../../../kit3d/geometry';
import type { KitMap } from '../../dressing';
import { WALL_COLOR_OVERRIDE } from '../../looks';
import type { ArenaSite } from '../site';
import { buildClassicWall, buildPondRim } from './classic-walls';
import { buildFormationWall, buildPondBank, type FormationWall } from './formation-walls';
import { type GateView, makeGate } from './gates';
import { contactShadows } from './ground-bands';
import { crownWithKit, kitOf } from './kit-walls';
import { type WallMaterialMaker, winterTint } from './materials';
import { heistPoly, isBorderWall, outlineOf } from './outlines';
import { buildRoundCovers } from './round-covers';

/**
 * What wallSteps hands back once it has run to its end.
 */
export interface BuiltWalls {
  /**
   * In the order of the obstacles. A gate that lies on a pond gets no view, as the pond case is
   * tried first.
   */
  gates: GateView[];
  /** Obstacles without an outline that got a mesh here, so that blocks and sprites leave them out. */
  covered: Set<ArenaObstacle>;
  /**
   * Missing where kitOf finds no kit. With a kit it is there even if no wall was left bare for it.
   */
  kit?: KitMap;
}

const CLASSIC_SEED = 11;

/**
 * Yields after each obstacle it has built and passes over the others without a pause. The shared
 * shadow and the kit's pieces come after the last yield, so it must be run to its end.
 */
export function* wallSteps(site: ArenaSite, wallMaterial: WallMaterialMaker): Steps<BuiltWalls> {
  const { state, style } = site;
  const built: BuiltWalls = { gates: [], covered: new Set(buildRoundCovers(site)) };
  const kit = kitOf(site);
  const onPonds = new Set(site.pondWalls.values());
  const rng = randomStream(CLASSIC_SEED);
  const tint = own(WALL_COLOR_OVERRIDE, site.mapId);
  const plinths: FormationWall[] = [];
  const shadowed: Outline[] = [];

  // The index counts skipped obstacles too, since pondWalls names its walls by it.
  for (const [index, obstacle] of state.arena.obstacles.entries()) {
    const poly = outlineOf(obstacle);
    if (!poly) {
      const footprint = state.rules?.heist && heistPoly(obstacle);
      if (!style || !footprint) continue;
      shadowed.push(buildFormationWall(site, { poly: footprint, index, style, role: obstacle.role }).poly);
      built.covered.add(obstacle);
    } else if (onPonds.has(index)) {
      if (style) buildPondBank(site, poly, index, style);
      else buildPondRim(site, poly, wallMaterial());
    } else if (obstacle.gate !== undefined) {
      // Tried before the style, so a gate takes the scenery's stone even on a map without one. Its
      // outline stays out of the merged shadow, which could not move with it.
      const { stone } = site.scenery;
      const wall = buildFormationWall(site, { poly, index, style: stone, gate: stone });
      built.gates.push(makeGate(site, wall, obstacle, index, obstacle.gate));
    } else if (style) {
      // Border walls keep their full formation even where there is a kit.
      const bare = kit !== undefined && !isBorderWall(poly, state);
      const wall = buildFormationWall(site, { poly, index, style, tint, bare });
      if (bare) plinths.push(wall);
      shadowed.push(poly);
    } else {
      shadowed.push(buildClassicWall(site, poly, winterTint(site, wallMaterial()), rng).poly);
    }
    yield;
  }
  if (shadowed.length > 0) site.group.add(contactShadows(shadowed, site.mapId));
  // Comes last, since it takes all the bare walls at once and changes the height, occluders and
  // fade of their records.
  return { ...built, kit: kit && crownWithKit(site, kit, plinths) };
}
