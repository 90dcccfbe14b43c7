// Walls and pond banks sculpted as formations of the map's style.

import { randomStream } from '../../../../game/core/rng';
import { type Outline, scalePoly } from '../../../kit3d/geometry';
import { shadowLodOn } from '../../../kit3d/switches';
import { GeometryCache } from '../../dressing';
import { SolidMesh } from '../culling';
import {
  buildFormation,
  type FormationResult,
  formationBank,
  formationMaterial,
  tintFormation,
} from '../formations';
import type { FormationStyle } from '../looks';
import { lodForQuality } from '../props/fitting';
import { makeOccluder, type Occluder } from '../sight';
import type { ArenaSite } from '../site';
import { shorelineOf } from '../water/pond-walls';
import { winterTint } from './materials';
import { smoothedOutline } from './outlines';
import { type WallRecord, wallRecord } from './see-through';

export interface FormationPlan {
  poly: Outline;
  /** Index of the obstacle, which seeds the formation. */
  index: number;
  style: FormationStyle;
  role?: string;
  /** Tells cached geometries of one index apart. */
  suffix?: string;
  tint?: number;
  /** Finest level of detail allowed. */
  lowest?: number;
}

const COARSEST_LEVEL = 2;
const BANK_SIGHT_HEIGHT = 40;
const BUILT_STYLES: ReadonlySet<FormationStyle> = new Set(['temple', 'monolith', 'hedge']);
const THIN_STYLES: ReadonlySet<FormationStyle> = new Set(['crystal', 'thorn']);

const formations = new GeometryCache<FormationResult>();

export function wallSeed(index: number, mapId: string): number {
  return 1300 + 17 * index + 131 * mapId.length;
}

export function pondSeed(index: number): number {
  return 2100 + 19 * index;
}

/** Natural masses are ragged on top, so only their lower part counts as hiding a fighter. */
export function massOccluder(poly: Outline, height: number): Occluder {
  return makeOccluder(smoothedOutline(poly), 0, 0.8 * height);
}

export function bankOccluder(shoreline: Outline): Occluder {
  return makeOccluder(shoreline, 0, BANK_SIGHT_HEIGHT);
}

export function buildFormationWall(site: ArenaSite, plan: FormationPlan): WallRecord {
  const { poly, index, style, role, suffix = '', tint, lowest = 0 } = plan;
  const level = Math.max(lowest, lodForQuality(site.quality));
  const { geo, h } = cached(site, `w${index}${suffix}|${level}`, poly, () => {
    const rng = randomStream(wallSeed(index, site.mapId));
    const formation = buildFormation(style, poly, rng, level, role);
    if (tint !== undefined) tintFormation(formation.geo, tint);
    return formation;
  });
  const mesh = addFormation(site, geo, style, level, THIN_STYLES.has(style));
  const occluder = BUILT_STYLES.has(style) ? makeOccluder(scalePoly(poly, 1.1), 0, h) : massOccluder(poly, h);
  const wall = wallRecord({ mesh, mats: [mesh.material], poly, h, occ: [occluder] });
  site.walls.push(wall);
  return wall;
}

export function buildPondBank(
  site: ArenaSite,
  wallOutline: Outline,
  index: number,
  style: FormationStyle,
): void {
  const poly = shorelineOf(wallOutline, index);
  const level = lodForQuality(site.quality);
  const { geo, h, tris } = cached(site, `p${index}|${level}`, poly, () =>
    formationBank(style, poly, randomStream(pondSeed(index)), level),
  );
  if (tris === 0) return;
  const mesh = addFormation(site, geo, style, level, false);
  site.walls.push(wallRecord({ mesh, mats: [mesh.material], poly, h, occ: [bankOccluder(poly)] }));
}

/** The outline is part of the key, since several layouts can share one map's look. */
function cached(
  { mapId }: ArenaSite,
  key: string,
  poly: Outline,
  build: () => FormationResult,
): FormationResult {
  return formations.forMap(mapId, `${key}|${poly.map(({ x, y }) => `${x},${y}`)}`, build);
}

function addFormation(
  site: ArenaSite,
  geometry: FormationResult['geo'],
  style: FormationStyle,
  level: number,
  thin: boolean,
) {
  const material = winterTint(
    site,
    formationMaterial(style, site.uniforms.uTime, site.quality === 'low', site.winter),
  );
  const mesh = new SolidMesh(geometry, material);
  mesh.name = 'formation';
  site.group.add(mesh);
  if (level < COARSEST_LEVEL && shadowLodOn()) site.proxyJobs.push({ mesh, thin });
  return mesh;
}
