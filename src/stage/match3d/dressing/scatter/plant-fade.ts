// Makes the upright sprites duck that stand between the camera and a fighter.
import type { BufferAttribute, InterleavedBufferAttribute, Vector3 } from 'three';
import { clamp } from '../../../../game/core/numbers';
import type { SpriteItem } from '../../scenery/sprites';

const FADE = { thinned: 0.3, perSecond: 5 };
/** A sprite covers the ground behind it; the margins allow for the fighter's own width. */
const COVERS = { sideShare: 0.4, side: 20, backShare: 0.7, back: 14, front: 8 };

export class PlantFade {
  constructor(
    private readonly plants: readonly SpriteItem[],
    private readonly fades: BufferAttribute | InterleavedBufferAttribute,
  ) {}

  /** The first `count` of `fighters` are those who may be seen. */
  update(fighters: readonly Vector3[], count: number, dt: number): void {
    const step = FADE.perSecond * dt;
    for (let index = 0; index < this.plants.length; index++) {
      const fade = this.fades.getX(index);
      const hiding = hidesAny(this.plants[index], fighters, count);
      const next = Math.fround(clamp(fade + (hiding ? -step : step), FADE.thinned, 1));
      if (next === fade) continue;
      this.fades.setX(index, next);
      this.fades.needsUpdate = true;
    }
  }
}

function hidesAny({ x, y, w }: SpriteItem, fighters: readonly Vector3[], count: number): boolean {
  for (let index = 0; index < count; index++) {
    const behind = y - fighters[index].z;
    const inLine = Math.abs(x - fighters[index].x) < COVERS.sideShare * w + COVERS.side;
    if (inLine && behind > -COVERS.front && behind < COVERS.backShare * w + COVERS.back) return true;
  }
  return false;
}
