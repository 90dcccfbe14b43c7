// What a facility is built with: the mesh that grows, its outline, and the level and detail asked for.
import { BufferGeometry, Matrix4, type Vector3 } from 'three';
import { MeshBuilder } from '../../../kit3d/props/mesh/mesh-builder';
import type { PropRandom } from '../../../kit3d/props/mesh/prop-random';
import type { BuildingAnchor, Detail } from '../shared';
import type { FacilityPalette } from './palettes';

/** 0 has the finest masonry; at 2 the small things are left out. */
export type BuildingDetail = 0 | Detail;

/** Model space: the footprint lies within about -1 to 1, the ground is y = 0, and the front looks along +z. */
export interface FacilityBuildContext {
  mesh: FacilityMesh;
  palette: FacilityPalette;
  /** Places greenery and clutter only, so that walls and roofs of one kind are always alike. */
  rng: PropRandom;
  seed: number;
  level: number;
  detail: BuildingDetail;
  /** False for phones that need every triangle: no windows, lamps, barrels and the like. */
  fine: boolean;
  /** The height that a course of masonry should have. */
  course: number;
  anchors: BuildingAnchor[];
}

export type FacilityLook = (site: FacilityBuildContext) => void;

/** From the first vertex up to the end vertex. */
type VertexRange = readonly [first: number, end: number];

/**
 * A mesh and the shape of its dark outline. The outline follows every triangle that is not inside `detail`; walls
 * and roofs give it a smooth stand-in instead of their thousand stones and tiles.
 */
export class FacilityMesh extends MeshBuilder {
  readonly outline = new MeshBuilder();
  readonly details: VertexRange[] = [];
  /** A part may be made of parts. */
  private depth = 0;

  override push(matrix: Matrix4): void {
    super.push(matrix);
    this.outline.push(matrix);
  }

  override pop(): void {
    super.pop();
    this.outline.pop();
  }

  /** Adds triangles, three corners each, to the outline alone. */
  outlineOnly(corners: readonly Vector3[]): void {
    if (this.depth === 0) this.outline.add(new BufferGeometry().setFromPoints([...corners]));
  }

  /** What `build` adds gets no outline. */
  detail(build: () => void): void {
    const first = this.vertices;
    this.depth++;
    build();
    this.depth--;
    if (this.depth === 0) this.details.push([first, this.vertices]);
  }
}

/** Where the outline starts above a wall's foot: drawn lower, the floor would hide it. */
export const OUTLINE_LIFT = 0.03;

/** Builds in a frame that stands at a point and is turned about the vertical. */
export function standing(
  { mesh }: FacilityBuildContext,
  at: readonly [x: number, y: number, z: number],
  turn: number,
  build: () => void,
): void {
  mesh.within(new Matrix4().makeRotationY(turn).setPosition(...at), build);
}
