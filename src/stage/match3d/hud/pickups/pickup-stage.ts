// What the views of pickups and crates draw with.
import type { Object3D } from 'three';
import type { Point } from '../../../../game/sim';
import type { VfxSystem } from '../../effects';
import type { FloorMarks } from '../marks/floor-marks';

/** What crates and shards share, so that they share a draw call too. */
export interface PickupStage {
  readonly group: Object3D;
  readonly vfx: VfxSystem;
  readonly marks: FloorMarks;
  inView(at: Point): boolean;
}
