// What the views of single modes draw with.
import type { Group } from 'three';
import type { Point } from '../../../../game/sim';
import type { VfxSystem } from '../../effects';
import type { FloorMarks } from '../marks/floor-marks';
import type { LightShapes } from '../marks/light-shapes';
import type { MatchTextKey } from '../texts';

export interface ObjectiveStage {
  readonly group: Group;
  readonly vfx: VfxSystem;
  readonly marks: FloorMarks;
  readonly beams: LightShapes;
  /** Offers a place to the edge arrow for this frame. */
  point(at: Point, colour: string, label: MatchTextKey): void;
  ringAt(at: Point | undefined, from: number, to: number, life: number, colour: number): void;
}
