// Walls raised straight from their outline: plinth, body and crown.
import type { Material } from 'three';
import {
  centroid,
  chaikin,
  distanceBetween,
  extrudePoly,
  extrudeRing,
  mergeAll,
  type Outline,
  type Random,
  resamplePoly,
  scalePoly,
} from '../../../kit3d/geometry';
import { SolidMesh } from '../../scenery/culling';
import { makeOccluder } from '../../scenery/sight';
import type { ArenaSite } from '../site';
import { resizedOutline, smoothedOutline } from './outlines';
import { type WallRecord, wallRecord } from './see-through';

const CROWN_LEDGE = 26;

/**
 * Stacks three extruded outlines into one geometry and enters the wall in the site. It draws from
 * rng three times, for height, body and crown in this order. An extra draw or another order would
 * change the shape of every wall built from the same stream.
 */
export function buildClassicWall(
  site: ArenaSite,
  poly: Outline,
  material: Material,
  rng: Random,
): WallRecord {
  // From 74 up to 120, of which the body takes 55 to 67 percent. With draws of 0.5 the wall is 97
  // high, the body about 59 and the crown the other 38.
  const height = 74 + 46 * rng();
  const bodyHeight = height * (0.55 + 0.12 * rng());
  const outline = smoothedOutline(poly);
  const crown = resizedOutline(outline, 0.8 + 0.06 * rng(), -CROWN_LEDGE);
  const centre = centroid(outline);
  const meanRadius = outline.reduce((sum, point) => sum + distanceBetween(centre, point), 0) / outline.length;
  // The plinth juts out by about 14 units but by no more than 9 percent. A mean radius of 200
  // gives 7 percent, while one of 60 would give 23 and is capped.
  const plinth = scalePoly(outline, 1 + Math.min(0.09, 14 / Math.max(1, meanRadius)));
  const geometry = mergeAll([
    extrudePoly(plinth, 13, 5),
    extrudePoly(outline, bodyHeight, 7),
    extrudePoly(crown, height - bodyHeight, 6, bodyHeight),
  ]);

  const mesh = new SolidMesh(geometry, material);
  // Two blocks, one upon the other, so that sight passes over the ledge where the crown is
  // narrower than the body.
  const occluder = [makeOccluder(outline, 0, bodyHeight), makeOccluder(crown, bodyHeight, height)];
  // The record keeps the outline as it was given, not the smoothed one that the mesh and the
  // occluders follow.
  const wall = wallRecord({ mesh, materials: [material], poly, h: height, occluders: occluder });
  site.group.add(mesh);
  site.walls.push(wall);
  return wall;
}

/** The low stone ring around a pond on a map without formations. It never fades. */
export function buildPondRim(site: ArenaSite, poly: Outline, material: Material): void {
  const outer = roundedShore(poly);
  site.group.add(new SolidMesh(extrudeRing(outer, scalePoly(outer, 0.84), 17), material));
}

export function roundedShore(poly: Outline): Outline {
  // Resampling comes first, so that the two rounds of corner cutting work on short edges and round
  // the corners without shrinking the whole shore much.
  return chaikin(resamplePoly(poly, 40), 2);
}
