// The surfaces of ponds and lakes.
import { Mesh } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { attempt } from '../../../../game/core/report';
import type { ArenaWater } from '../../../../game/sim';
import { BLOB_SOLID_SHARE, waterBlobW } from '../../../../game/sim/world/collision';
import {
  centroid,
  flatPoly,
  type Outline,
  pointAround,
  pointInPoly,
  scalePoly,
} from '../../../kit3d/geometry';
import type { LiquidBuilder } from '../../../kit3d/liquids';
import { createLiquids } from '../../dressing';
import { pondShapeGeometry } from '../formations';
import type { ArenaSite } from '../site';
import { roundedShore } from '../walls/classic-walls';
import { pondSeed } from '../walls/formation-walls';
import { shorelineOf } from './pond-walls';
import { waterMaterial } from './water-material';

/**
 * A surface ready to be drawn: ponds and lakes are both reduced to this before a liquid or a mesh
 * is made.
 */
interface Pool {
  outline: Outline;
  height: number;
  /** It fades out toward its edge instead of ending at a wall. */
  soft: boolean;
}

/**
 * By kind of shore: a pond with a styled bank, a pond inside a plain wall, and water that lies
 * open on the floor.
 */
const WATER_HEIGHTS = { banked: 4, walled: 5, open: 1.2 };
const BLOB_POINTS = 56;
/** The mesh only carries the shore distance, so the low tier can do with far fewer cells. */
const WATER_CELLS = { high: 7, medium: 7, low: 14 };

/** `detailed`: the floor has its detail layer, and the water gets its rich look to match. */
export function buildWater(site: ArenaSite, detailed: boolean): void {
  const { arena } = site.state;
  const ponds = (arena.ponds ?? []).map((pond, index) => poolOfPond(site, pond, index));
  // Ponds come first, so a pond's place in `pools` is also its pond index, which `pondSeed` is
  // given below. Lakes centred in a pond are left out, or two surfaces would overlap there.
  const pools = [...ponds, ...arena.water.filter((water) => !liesInPond(water, arena.ponds)).map(poolOfLake)];
  const liquids = pools.length > 0 ? liquidsFor(site) : undefined;
  const molten = site.painted && site.mapId === 'rubble';
  pools.forEach((pool, index) => {
    // Skipped here and not filtered out beforehand, since that would shift the indices and with
    // them the seeds of later pools.
    if (pool.outline.length < 3) return;
    const liquid =
      liquids &&
      attempt('arena.liquid', () =>
        liquids.pond(molten ? 'lava' : 'water', pool.outline, pondSeed(index), pool.height),
      );
    // The plain shader mesh stands in whenever there is no liquid builder or it yields nothing for
    // this pool.
    site.group.add(liquid ?? waterMesh(site, pool, detailed, molten));
  });
}

function poolOfPond({ state, pondWalls, style }: ArenaSite, pond: Outline, index: number): Pool {
  const wallIndex = pondWalls.get(index);
  const wall = wallIndex === undefined ? undefined : state.arena.obstacles[wallIndex].poly;
  // Compared with undefined, as 0 is a valid obstacle index.
  if (wallIndex === undefined || !wall) return { outline: pond, height: WATER_HEIGHTS.open, soft: false };
  // The bank is shaped from the same outline and index, so the shore matches it; the water is then
  // drawn in by 3 percent.
  if (style)
    return {
      outline: scalePoly(shorelineOf(wall, wallIndex), 0.97),
      height: WATER_HEIGHTS.banked,
      soft: true,
    };
  return { outline: scalePoly(roundedShore(wall), 0.9), height: WATER_HEIGHTS.walled, soft: false };
}

/** A lake stops everyone but water creatures, so it must be seen exactly where the simulation has it. */
function poolOfLake(water: ArenaWater): Pool {
  return { outline: water.poly ?? blobOutline(water), height: WATER_HEIGHTS.open, soft: true };
}

function blobOutline(blob: ArenaWater): Outline {
  // Walks once around an ellipse turned by `ang`, about 6.4 degrees per step, with the radius
  // varied by the simulation's own wave function. Point 0 lies on the `rx` axis and point 14, at
  // 90 degrees, on the `ry` axis. The phase made from x and y has to agree with the simulation.
  return Array.from({ length: BLOB_POINTS }, (_, index) => {
    const angle = (TAU * index) / BLOB_POINTS;
    const size = waterBlobW(angle, blob.x * 0.07 + blob.y * 0.11) * BLOB_SOLID_SHARE;
    const along = pointAround(blob, blob.ang, Math.cos(angle) * blob.rx * size);
    return pointAround(along, blob.ang + Math.PI / 2, Math.sin(angle) * blob.ry * size);
  });
}

/**
 * Tests the centre alone, so a lake that merely reaches into a pond is still drawn.
 */
function liesInPond(water: ArenaWater, ponds: readonly Outline[] = []): boolean {
  const { x, y } = water.poly ? centroid(water.poly) : water;
  return ponds.some((pond) => pointInPoly(x, y, pond));
}

function liquidsFor({ uniforms, quality, look, winter, owned }: ArenaSite): LiquidBuilder | undefined {
  const { uTime, uWho } = uniforms;
  const liquids = createLiquids({
    uTime,
    uWho,
    tier: quality,
    color: look.water,
    sun: look.sunDir,
    biomeId: look.id,
    winter,
  });
  // One builder serves all pools and is handed to the site's `owned` list. Without one,
  // `buildWater` falls back to meshes.
  if (liquids) owned.push(liquids);
  return liquids;
}

function waterMesh(
  site: ArenaSite,
  { outline, height, soft }: Pool,
  detailed: boolean,
  molten: boolean,
): Mesh {
  // The grid builder may yield nothing even for a soft pool. The material is therefore told what
  // the geometry really has, not what the pool asked for, or the shader would read an attribute
  // that is missing.
  const geometry =
    (soft ? pondShapeGeometry(outline, WATER_CELLS[site.quality]) : undefined) ?? flatPoly(outline);
  const mesh = new Mesh(
    geometry,
    waterMaterial(site, outline, { soft: geometry.hasAttribute('aEdge'), detailed, molten }),
  );
  mesh.name = 'water';
  mesh.position.y = height;
  mesh.renderOrder = 2;
  return mesh;
}
