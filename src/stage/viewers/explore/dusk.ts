// The dusk that gathers round the walker. It lies on the ground, so that whatever stands there keeps its colours.
import { MeshBasicMaterial } from 'three';
import { own } from '../../../game/core/own';
import type { Spot } from '../../../game/meta/world/field';
import { radialSprite } from '../../fx2d/canvas';
import { TILT } from '../protocol/explore-art';
import { blankPen, colorTexture } from '../runtime/canvas-texture';
import { lay } from './ground';
import { LAYERS, type StageSet } from './stage-set';

const DUSKS: Record<string, string> = {
  emberwild: '52,10,38,0.5',
  thunder: '26,12,84,0.66',
  stonepeak: '38,18,108,0.48',
  verdant: '2,54,66,0.44',
};
const BEGINS = 0.46;
/** Its circle goes through the corners of the view. */
const REACH = Math.SQRT2;

/** Returns what keeps it around the view. */
export function layDusk(set: StageSet, regionId: string): (at: Spot, width: number, height: number) => void {
  const dusk = own(DUSKS, regionId);
  if (!dusk) return () => {};
  const pen = blankPen(256);
  const clear = dusk.replace(/[^,]+$/, '0');
  radialSprite(pen, 0, [
    [BEGINS, `rgba(${clear})`],
    [1, `rgba(${dusk})`],
  ]);
  const paint = new MeshBasicMaterial({
    map: colorTexture(pen),
    transparent: true,
    depthWrite: false,
    toneMapped: false,
  });
  const veil = lay(set, paint, [{ x: 0, y: 0, width: REACH, depth: REACH }], LAYERS.dusk);
  // It moves with the camera, and what it covers is never out of view.
  veil.frustumCulled = false;
  return ({ x, y }, width, height) => {
    veil.position.set(x, 0, y);
    veil.scale.set(width, 1, height / Math.cos(TILT));
  };
}
