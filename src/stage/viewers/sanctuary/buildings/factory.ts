// Builds the model of a facility from its kind, level, seed and detail. The same request gives the same model.
import { BufferAttribute, BufferGeometry, Vector3 } from 'three';
import { own } from '../../../../game/core/own';
import type { MeshRecord } from '../../../kit3d/props/mesh/mesh-builder';
import { seededRng } from '../../../kit3d/props/mesh/prop-random';
import { type BuildingAnchor, CAMERA_TILT } from '../shared';
import { scaffold } from './kit/timber';
import { LOOKS } from './looks';
import { outlineOf } from './outline';
import { facilityPalette } from './palettes';
import { type BuildingDetail, type FacilityBuildContext, FacilityMesh } from './site';

export interface FacilityModel {
  /** Attributes: position, normal, color, aGlow, aSway. The caller disposes it, and the ink too. */
  geo: BufferGeometry;
  /** The shape that the dark outline and the selection shell are drawn from. */
  ink: BufferGeometry;
  anchors: BuildingAnchor[];
  width: number;
  /**
   * The y of the highest kept point, not the box's extent, so parts below y 0 do not count.
   */
  height: number;
  depth: number;
  /**
   * Counted after the unseen faces were dropped, as are the width, height and depth.
   */
  triangles: number;
  inkTriangles: number;
  /** Before the faces that the fixed camera never sees were dropped. */
  fullTriangles: number;
}

/**
 * Indexed by the detail: a higher number means taller courses and so fewer stones.
 */
const COURSES = [0.055, 0.065, 0.12];
const SCAFFOLD = { radius: 0.95, least: 0.8, share: 0.85 };
const DUST = 0xd8c8a8;
const CONSTRUCTION_DUST: readonly BuildingAnchor[] = [
  { kind: 'smoke', x: 0, y: 0.1, z: 0.72, r: 0.12, color: DUST },
  { kind: 'smoke', x: -0.5, y: 0.1, z: 0.6, r: 0.1, color: DUST },
];

/**
 * Has length 1, so its dot product with a face's normal is the cosine times that normal's length.
 */
const TOWARD_CAMERA = new Vector3(0, Math.cos(CAMERA_TILT), Math.sin(CAMERA_TILT));
/** The cosine from which a face looks away; it spares faces that only the outline's width still shows. */
const TURNED_AWAY = -0.3;
/**
 * Compared with the length of a cross product, which is twice the face's area.
 */
const NO_AREA = 1e-12;

/**
 * The order matters: the look fills the mesh, the scaffold then measures how high it got, and
 * finishing turns both into geometry.
 */
export function buildFacility(
  type: string,
  level: number,
  seed: number,
  detail: BuildingDetail,
  underConstruction = false,
): FacilityModel {
  const site = newSite(type, level, seed, detail);
  (own(LOOKS, type) ?? LOOKS.hq)(site);
  if (underConstruction) addScaffold(site);
  return finishModel(site);
}

/**
 * The look gets a whole level from 1 up: 1.9 becomes 1, and 0, -3 and NaN become 1 as well. The
 * random numbers start from the raw level instead, cut to 32 bits: seed 7 and level 2 give 219.
 */
export function newSite(
  type: string,
  level: number,
  seed: number,
  detail: BuildingDetail,
): FacilityBuildContext {
  return {
    mesh: new FacilityMesh(),
    palette: facilityPalette(type),
    rng: seededRng((Math.imul(seed, 31) + level) | 0),
    seed,
    level: Math.max(1, Math.trunc(level) || 1),
    detail,
    fine: detail < 2,
    course: COURSES[detail],
    anchors: [],
  };
}

/**
 * The ink is made from the full record, before faces are dropped for `geo`, so the outline does
 * not depend on what the camera sees.
 */
export function finishModel({ mesh, anchors }: FacilityBuildContext): FacilityModel {
  const record = mesh.finish();
  const ink = outlineOf(mesh, record);
  const geo = visibleGeometry(record);
  const size = geo.boundingBox?.getSize(new Vector3()) ?? new Vector3();
  return {
    geo,
    ink,
    anchors,
    width: size.x,
    height: geo.boundingBox?.max.y ?? 0,
    depth: size.z,
    triangles: geo.getAttribute('position').count / 3,
    inkTriangles: ink.getAttribute('position').count / 3,
    fullTriangles: record.n / 3,
  };
}

/**
 * Must run after the look and before the mesh is finished. `P` holds x, y, z in turn, so the
 * heights lie at 1, 4, 7 and so on.
 */
function addScaffold(site: FacilityBuildContext): void {
  const { P } = site.mesh;
  let top = 0;
  for (let slot = 1; slot < P.length; slot += 3) top = Math.max(top, P[slot]);
  // A top of 1.2 gives a scaffold of 1.02, while a top of 0.8 would give 0.68 and is raised to
  // 0.8.
  scaffold(site, SCAFFOLD.radius, Math.max(SCAFFOLD.least, top * SCAFFOLD.share));
  // Copies, so that a change to one model's anchors cannot reach the shared constants.
  site.anchors.push(...CONSTRUCTION_DUST.map((anchor) => ({ ...anchor })));
}

function visibleGeometry({ n, P, N, C, G, S }: MeshRecord): BufferGeometry {
  const kept: number[] = [];
  const [a, b, c] = [new Vector3(), new Vector3(), new Vector3()];
  for (let first = 0; first < n; first += 3) {
    a.fromArray(P, 3 * first);
    // `b` and `c` become edges from `a`, and `cross` then writes into `b`, so `normal` is `b`
    // itself until the next face overwrites it.
    b.fromArray(P, 3 * first + 3).sub(a);
    c.fromArray(P, 3 * first + 6).sub(a);
    const normal = b.cross(c);
    const moves = S[first] > 0 || S[first + 1] > 0 || S[first + 2] > 0;
    const area = normal.length();
    // Moving faces stay because they may turn to the front later. Scaling the limit by `area`
    // saves a division: a normal of length 2 is dropped at -0.6 or below. A face with no area has
    // no direction, and would fail the comparison as 0 > 0.
    if (moves || area < NO_AREA || normal.dot(TOWARD_CAMERA) > TURNED_AWAY * area) kept.push(first);
  }
  // Copies three vertices for each kept face. If faces 0 and 6 are kept, the second one's
  // positions move from 18..26 to 9..17.
  const pick = (source: Float32Array, size: number) => {
    const picked = new Float32Array(kept.length * 3 * size);
    for (const [place, first] of kept.entries())
      picked.set(source.subarray(first * size, (first + 3) * size), place * 3 * size);
    return new BufferAttribute(picked, size);
  };
  const geometry = new BufferGeometry()
    .setAttribute('position', pick(P, 3))
    .setAttribute('normal', pick(N, 3))
    .setAttribute('color', pick(C, 3))
    .setAttribute('aGlow', pick(G, 1))
    .setAttribute('aSway', pick(S, 1));
  // `finishModel` reads this box for the model's size.
  geometry.computeBoundingBox();
  geometry.computeBoundingSphere();
  return geometry;
}
