// What every builder of the sanctuary's 3D world agrees on: its axes, its clock and its light.
// A world unit is a map pixel: x is the map's x, z the map's y times DEPTH_SCALE, and island tops lie at y = 0.
import { Color, Vector3, Vector4 } from 'three';
import { ISLAND_IDS } from '../../../game/meta/sanctuary/islands';

/** The fixed camera looks down by this angle, so a step up or down the map must be stretched to stay as long. */
export const CAMERA_TILT = (50 * Math.PI) / 180;
export const DEPTH_SCALE = 1 / Math.cos(CAMERA_TILT);

/** Shared by all materials, and changed in one place: nothing is recompiled when night falls. */
export interface ViewUniforms {
  /** Seconds of animation, standing still when motion is unwanted. */
  uTime: { value: number };
  /** From 0 by day to 1 at night. */
  uNight: { value: number };
  /** How strongly windows, crystals and lava shine. */
  uGlowK: { value: number };
  /** Colours the clouds: white by day, warm at dusk, blue at night. */
  uTint: { value: Color };
  /** How much taller than wide the camera draws everything. */
  uTaller: { value: number };
  /** From 0 up to 1 where the islands are so small that each needs its landmark, and home its lights. */
  uOverview: { value: number };
  /** For each island how far it has moved along the world's x and z in the overview, and how much it has grown. */
  uStands: { value: Vector3[] };
  /** Where each island's landmark shades the ground: the middle and the reach, as if the island had not moved. */
  uFeet: { value: Vector4[] };
}

export function newViewUniforms(): ViewUniforms {
  return {
    uTime: { value: 0 },
    uNight: { value: 0 },
    uGlowK: { value: 1.5 },
    uTint: { value: new Color(1, 1, 1) },
    uTaller: { value: 1 },
    uOverview: { value: 0 },
    uStands: { value: ISLAND_IDS.map(() => new Vector3()) },
    uFeet: { value: ISLAND_IDS.map(() => new Vector4()) },
  };
}

/** Where a point of an island is that stands so: `stand` is one of `uStands`. */
export function stoodAt(stand: Vector3, at: Vector3): Vector3 {
  return at
    .clone()
    .multiplyScalar(1 + stand.z)
    .add({ x: stand.x, y: 0, z: stand.y });
}

export type Tier = 'low' | 'medium' | 'high';
/** 1 is the fine one. */
export type Detail = 1 | 2;

/** A point of an island's top outline, in world units. */
export interface RingPoint {
  x: number;
  z: number;
}
export type IslandRing = readonly RingPoint[];

/** A place on a building where a live effect belongs, in the building's own units. */
export interface BuildingAnchor {
  kind: 'smoke' | 'spin' | 'prism' | 'portal';
  x: number;
  y: number;
  z: number;
  r: number;
  color: number;
}
