// Walls raised straight from their outline: plinth, body and crown. Gates are such walls in a group that can sink.
import {
  AdditiveBlending,
  type BufferGeometry,
  Group,
  type Material,
  Mesh,
  type MeshBasicMaterial,
} from 'three';
import type { ArenaObstacle } from '../../../../game/sim';
import {
  centroid,
  chaikin,
  distanceBetween,
  extrudePoly,
  extrudeRing,
  flatPoly,
  mergeAll,
  type Outline,
  type Random,
  resamplePoly,
  scalePoly,
} from '../../../kit3d/geometry';
import { SolidMesh } from '../culling';
import { makeOccluder } from '../sight';
import type { ArenaSite } from '../site';
import { markMaterial, markMesh } from '../sprites';
import { resizedOutline, smoothedOutline } from './outlines';
import { type WallRecord, wallRecord } from './see-through';

export interface GateView {
  /** Index of the gate's obstacle. */
  oi: number;
  gate: number;
  group: Group;
  h: number;
  poly: Outline;
  /** Blinks on the floor before the gate closes. */
  warn: Mesh<BufferGeometry, MeshBasicMaterial>;
  /** How far it is raised, 0 to 1. */
  k: number;
}

/** How far below the floor the top of a sunk gate lies. */
const GATE_SINK_MARGIN = 24;
const CROWN_LEDGE = 26;
const CONTACT_SHADOWS = [
  { scale: 1.1, width: 12, opacity: 0.2 },
  { scale: 1.2, width: 24, opacity: 0.12 },
];

export function buildClassicWall(
  site: ArenaSite,
  poly: Outline,
  material: Material,
  rng: Random,
): WallRecord {
  const height = 74 + 46 * rng();
  const bodyHeight = height * (0.55 + 0.12 * rng());
  const outline = smoothedOutline(poly);
  const crown = resizedOutline(outline, 0.8 + 0.06 * rng(), -CROWN_LEDGE);
  const centre = centroid(outline);
  const meanRadius = outline.reduce((sum, point) => sum + distanceBetween(centre, point), 0) / outline.length;
  const plinth = scalePoly(outline, 1 + Math.min(0.09, 14 / Math.max(1, meanRadius)));
  const geometry = mergeAll([
    extrudePoly(plinth, 13, 5),
    extrudePoly(outline, bodyHeight, 7),
    extrudePoly(crown, height - bodyHeight, 6, bodyHeight),
  ]);

  const mesh = new SolidMesh(geometry, material);
  const occluder = [makeOccluder(outline, 0, bodyHeight), makeOccluder(crown, bodyHeight, height)];
  const wall = wallRecord({ mesh, mats: [material], poly, h: height, occ: occluder });
  site.group.add(mesh);
  site.walls.push(wall);
  return wall;
}

export function makeGate(
  site: ArenaSite,
  wall: WallRecord,
  obstacle: ArenaObstacle,
  obstacleIndex: number,
  gate: number,
): GateView {
  const group = new Group().add(wall.mesh, ...contactShadows([wall.poly]));
  const warn = new Mesh(
    flatPoly(scalePoly(wall.poly, 1.12), 1.4),
    markMaterial({ color: 0xff8a3c, opacity: 0.3, blending: AdditiveBlending }),
  );
  warn.renderOrder = 2;
  warn.visible = false;
  wall.lift = group;
  site.group.add(group, warn);
  const view = {
    oi: obstacleIndex,
    gate,
    group,
    h: wall.h,
    poly: wall.poly,
    warn,
    k: obstacle.broken ? 0 : 1,
  };
  poseGate(view);
  return view;
}

export function poseGate({ group, k, h }: GateView): void {
  group.position.y = -((1 - k) ** 3) * (h + GATE_SINK_MARGIN);
  group.visible = k > 0.001;
}

/** The low stone ring around a pond on a map without formations. It never fades. */
export function buildPondRim(site: ArenaSite, poly: Outline, material: Material): void {
  const outer = roundedShore(poly);
  site.group.add(new SolidMesh(extrudeRing(outer, scalePoly(outer, 0.84), 17), material));
}

export function roundedShore(poly: Outline): Outline {
  return chaikin(resamplePoly(poly, 40), 2);
}

/** Two soft dark rims under all the footprints. */
export function contactShadows(footprints: readonly Outline[]): Mesh[] {
  return CONTACT_SHADOWS.map(({ scale, width, opacity }) => {
    const shapes = footprints.map((poly) => flatPoly(resizedOutline(poly, scale, width), 0.6));
    return markMesh(mergeAll(shapes), markMaterial({ color: 0x000000, opacity }));
  });
}
