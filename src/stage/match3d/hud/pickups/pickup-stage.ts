// What the views of pickups and crates draw with.
import type { Object3D } from 'three';
import type { Point } from '../../../../game/sim';
import type { Instances } from '../../../kit3d/instances';
import type { VfxSystem } from '../../effects';
import type { FloorMarks } from '../marks/floor-marks';

/** What crates and shards share, so that they share draw calls too. */
export interface PickupStage {
  readonly group: Object3D;
  readonly vfx: VfxSystem;
  readonly marks: FloorMarks;
  readonly gems: Instances;
  inView(at: Point): boolean;
}
