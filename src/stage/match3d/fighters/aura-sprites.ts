// A cosmetic aura around one fighter: the 2D aura painter draws a back and a front layer onto two sprites.
// The painter is fetched with the first aura; until it is there the sprites are empty.

import { CanvasTexture, type Object3D, Sprite, SpriteMaterial, SRGBColorSpace } from 'three';
import { setFields } from '../../../game/core/records';
import { report } from '../../../game/core/report';
import type { auraFx } from '../../creatures2d/auras';
import { reduceMotionOn } from '../../kit3d/switches';

const CANVAS_SIDE = 256;
/** The sprites are this much larger than the fighter. */
const SPREAD = 1.5;
const REDRAW_SECONDS = 1 / 30;

export class AuraSprites {
  private readonly layers = [makeLayer(false), makeLayer(true)];
  private drawnAt = Number.NEGATIVE_INFINITY;
  private painter: typeof auraFx | undefined;

  static supported(id: string | null | undefined): id is string {
    return Boolean(id) && id !== 'none';
  }

  constructor(
    parent: Object3D,
    private readonly id: string,
    private readonly low: boolean,
  ) {
    for (const { sprite } of this.layers) parent.add(sprite);
    import('../../creatures2d/auras').then(
      (module) => {
        if (module.auraFx.has(id)) this.painter = module.auraFx;
        else this.dispose();
      },
      (error) => report('fighter.aura', error),
    );
  }

  update(t: number, size: number, y: number, hidden: boolean, dead: boolean): void {
    for (const { sprite } of this.layers) {
      sprite.visible = !dead;
      sprite.scale.setScalar(size * SPREAD);
      sprite.position.y = y + size * 0.5;
    }
    if (dead || !this.painter || t - this.drawnAt < REDRAW_SECONDS) return;
    this.drawnAt = t;
    const drawnSize = CANVAS_SIDE / SPREAD;
    const centre = CANVAS_SIDE / 2;
    for (const { context, texture, front } of this.layers) {
      if (!context) continue;
      context.clearRect(0, 0, CANVAS_SIDE, CANVAS_SIDE);
      const options = { front, low: this.low, rm: reduceMotionOn(), alpha: hidden ? 0.45 : 1 };
      this.painter.draw(context, this.id, centre, centre + 0.06 * drawnSize, drawnSize, t, options);
      texture.needsUpdate = true;
    }
  }

  dispose(): void {
    for (const { sprite, texture } of this.layers) {
      sprite.removeFromParent().material.dispose();
      texture.dispose();
    }
  }
}

function makeLayer(front: boolean) {
  const canvas = setFields(document.createElement('canvas'), { width: CANVAS_SIDE, height: CANVAS_SIDE });
  const texture = new CanvasTexture(canvas);
  texture.colorSpace = SRGBColorSpace;
  const offset = front ? -4 : 4;
  const material = new SpriteMaterial({
    map: texture,
    depthWrite: false,
    fog: false,
    polygonOffset: true,
    polygonOffsetFactor: offset,
    polygonOffsetUnits: offset,
  });
  const sprite = setFields(new Sprite(material), { renderOrder: front ? 9 : 4, frustumCulled: false });
  return { sprite, texture, front, context: canvas.getContext('2d') };
}
