// Walls and pond banks sculpted as formations of the map's style.

import type { LookId } from '../../../../game/arenas/ids';
import { randomStream } from '../../../../game/core/rng';
import type { Outline } from '../../../kit3d/geometry';
import { patchInWorld } from '../../../kit3d/shading/world-patch';
import { shadowLodOn } from '../../../kit3d/switches';
import { GeometryCache } from '../../dressing';
import type { FormationStyle } from '../../looks';
import { SolidMesh } from '../../scenery/culling';
import { makeOccluder, type Occluder } from '../../scenery/sight';
import {
  buildFormation,
  type Formation,
  type FormationDress,
  type FormationResult,
  formationBank,
  formationMaterial,
  isSnowbound,
} from '../formations';
import { lodForQuality } from '../props/fitting';
import type { ArenaSite } from '../site';
import { shorelineOf } from '../water/pond-walls';
import { winterTint } from './materials';
import { drawnToBorder, smoothedOutline } from './outlines';
import { Pane } from './panes';
import { type WallRecord, wallRecord } from './see-through';
import { SNOW_FOLDS } from './snow-folds';

/**
 * Adds to the dress of a formation what places it and tells it from others.
 */
export interface FormationPlan extends FormationDress {
  poly: Outline;
  /** Index of the obstacle, which seeds the formation. */
  index: number;
  style: FormationStyle;
  /** Tells cached geometries of one index apart. */
  suffix?: string;
}

/**
 * A wall's record together with the seats that came with its formation, which a cached shape hands
 * on as well.
 */
export type FormationWall = WallRecord & Pick<Formation, 'seats'>;

/**
 * Formations at this level or a coarser one get no proxy job.
 */
const COARSEST_LEVEL = 2;
const BANK_SIGHT_HEIGHT = 40;
/**
 * These have clean tops and straight sides, so their full height and their plain outline hide a
 * fighter.
 */
const BUILT_STYLES: ReadonlySet<FormationStyle> = new Set(['temple', 'monolith', 'hedge']);

/**
 * Both caches belong to the module, not to a site, so shapes can outlive one arena. The geometry
 * may therefore be shared and must not be changed for a single wall.
 */
const wallShapes = new GeometryCache<Formation>();
const banks = new GeometryCache<FormationResult>();

/**
 * Depends on the length of the map's id, not on its letters, so maps with ids of equal length use
 * the same seeds. Index 3 on 'passes' gives 1300 + 51 + 786 = 2137.
 */
export function wallSeed(index: number, mapId: LookId): number {
  return 1300 + 17 * index + 131 * mapId.length;
}

/**
 * Takes no map, so the pond of a given index has the same seed everywhere: index 2 gives 2138.
 */
export function pondSeed(index: number): number {
  return 2100 + 19 * index;
}

/** Natural masses are ragged on top, so only their lower part counts as hiding a fighter. */
export function massOccluder(poly: Outline, height: number): Occluder {
  return makeOccluder(smoothedOutline(poly), 0, 0.8 * height);
}

/**
 * Uses a fixed height, however high the bank's formation turns out.
 */
function bankOccluder(shoreline: Outline): Occluder {
  return makeOccluder(shoreline, 0, BANK_SIGHT_HEIGHT);
}

/**
 * Gets the shape from the cache or builds it from the index's own seed, then gives it a mesh, a
 * pane, an occluder and a record. Since each wall has its own random stream, the order in which
 * walls are built does not affect their shapes.
 */
export function buildFormationWall(site: ArenaSite, plan: FormationPlan): FormationWall {
  const { poly, index, style, suffix = '', growth = site.scenery } = plan;
  const level = lodForQuality(site.quality);
  const snowbound = isSnowbound(style, growth);
  // Only the sculpted shape follows the outline drawn to the border. The pane, the occluder and
  // the record below keep the plan's own outline.
  const outline = snowbound ? drawnToBorder(poly, site.state) : poly;
  // The suffix separates walls that share an index, and the level separates the qualities, as each
  // builds a different geometry.
  const key = keyOf(site, `w${index}${suffix}|${style}|${plan.tint}|${plan.bare}|${level}`, poly);
  const { geo, h, seats } = wallShapes.forMap(site.mapId, key, () => {
    const rng = randomStream(wallSeed(index, site.mapId));
    return buildFormation(style, outline, rng, level, { ...plan, growth });
  });
  const mesh = addFormation(site, geo, style, level, snowbound);
  const pane = new Pane(poly, geo, h);
  // As a child of the mesh the pane moves along with it, for instance when a gate sinks.
  mesh.add(pane);
  const occluder = BUILT_STYLES.has(style) ? makeOccluder(poly, 0, h) : massOccluder(poly, h);
  const record = wallRecord({ mesh, materials: [mesh.material], pane, poly, h, occluders: [occluder] });
  // The site's list gets this same object, seats included, so a later change to the returned wall,
  // such as a gate setting its lift, is seen there too.
  const wall = { ...record, seats };
  site.walls.push(wall);
  return wall;
}

export function buildPondBank(
  site: ArenaSite,
  wallOutline: Outline,
  index: number,
  style: FormationStyle,
): void {
  // The bank follows the shoreline derived from the wall's outline, and so do its cache key and
  // its occluder.
  const poly = shorelineOf(wallOutline, index);
  const level = lodForQuality(site.quality);
  const { geo, h, tris } = banks.forMap(site.mapId, keyOf(site, `p${index}|${level}`, poly), () =>
    formationBank(style, poly, randomStream(pondSeed(index)), level, site.scenery),
  );
  // A style can yield an empty bank. Then neither a mesh nor a wall record is entered.
  if (tris === 0) return;
  const mesh = addFormation(site, geo, style, level);
  site.walls.push(wallRecord({ mesh, materials: [mesh.material], poly, h, occluders: [bankOccluder(poly)] }));
}

/** The outline is part of the key, since several layouts can share one map's look. */
function keyOf({ winter }: ArenaSite, key: string, poly: Outline): string {
  // Written out point by point, so moving a single corner gives another key. Winter is included
  // because one map id can have both variants of a shape.
  return `${key}|${winter}|${poly.map(({ x, y }) => `${x},${y}`)}`;
}

function addFormation(
  site: ArenaSite,
  geometry: FormationResult['geo'],
  style: FormationStyle,
  level: number,
  hasSnow = false,
) {
  // A formation that carries its own snow gets neither the winter variant of the material nor the
  // winter tint, which would whiten it twice.
  const bare = formationMaterial(style, site.uniforms.uTime, site.winter && !hasSnow);
  const material = hasSnow ? bare : winterTint(site, bare);
  // The folds in the snow are a shading extra, left out on the lowest quality.
  if (hasSnow && site.quality !== 'low') patchInWorld(material, SNOW_FOLDS);
  const mesh = new SolidMesh(geometry, material);
  mesh.name = 'formation';
  site.group.add(mesh);
  // Only levels 0 and 1 ask for a proxy, and only while the shadow switch is on. Thorn is marked
  // as thin.
  if (level < COARSEST_LEVEL && shadowLodOn()) site.proxyJobs.push({ mesh, thin: style === 'thorn' });
  return mesh;
}
