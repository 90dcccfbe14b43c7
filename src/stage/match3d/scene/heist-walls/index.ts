// The built walls of the heist arenas. Each stands on a dark foot that lies exactly on its collision outline.
import type { Outline, Random } from '../../../kit3d/geometry';
import { type FormationResult, packParts } from '../formations/packing';
import { type ShapeBuilder, Workbench } from '../formations/workbench';
import type { FormationStyle } from '../looks/types';
import { gardenWall } from './garden';
import { stoneRingWall } from './stone-ring';
import { templeWall } from './temple';

const HEIST_WALLS: Partial<Record<FormationStyle, ShapeBuilder>> = {
  temple: templeWall,
  monolith: stoneRingWall,
  hedge: gardenWall,
};

/** Nothing for a style that is not a heist arena's. */
export function buildHeistWall(
  style: FormationStyle,
  outline: Outline,
  rng: Random,
  level: number,
  role?: string,
): FormationResult | undefined {
  const shape = HEIST_WALLS[style];
  if (!shape) return undefined;
  const bench = new Workbench(rng, level >= 1);
  const height = shape(bench, outline, role);
  return packParts(bench.parts, height);
}
