// A cosmetic aura around one fighter, painted by the 2D aura painter: its ring and its sign lie on the ground within
// the fighter's own ring, and only what moves around the body faces the camera, on one sprite behind it and one before.
// The painter is fetched with the first aura; until it is there nothing shows.

import { CanvasTexture, Mesh, type Object3D, Sprite, SpriteMaterial, SRGBColorSpace } from 'three';
import { TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { report } from '../../../game/core/report';
import type { auraFx } from '../../creatures2d/auras';
import { floorSquare } from '../../kit3d/floor-square';
import { pinResource } from '../../kit3d/models/resources';
import { reduceMotionOn } from '../../kit3d/switches';
import { markMaterial } from '../scenery/sprites';

const CANVAS_SIDE = 256;
/** The sprites are this much larger than the fighter. */
const SPREAD = 1.5;
const REDRAW_SECONDS = 1 / 30;
/**
 * The picture on the ground is painted once and then turned. `art` is the side of its art square, as a share of the
 * canvas; `reach` is half the canvas in fighter radii. With these the ring ends just inside the fighter's own, and
 * the sign behind it shows around both.
 */
const FLOOR = { art: 0.68, reach: 2.35, height: 1.1, paintedAt: 0.4, turnsPerSecond: 0.06 };

const square = pinResource(floorSquare());

export class AuraSprites {
  private readonly layers = [makeLayer(false), makeLayer(true)];
  private readonly floor = makeFloor();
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
    parent.add(this.floor.mesh);
    import('../../creatures2d/auras').then(
      (module) => {
        if (!module.auraFx.has(id)) return this.dispose();
        this.painter = module.auraFx;
        this.paintFloor(module.auraFx);
      },
      (error) => report('fighter.aura', error),
    );
  }

  /** `size` is the display height, `radius` that of the fighter on the ground. */
  update(t: number, size: number, radius: number, y: number, hidden: boolean, dead: boolean): void {
    const { mesh } = this.floor;
    mesh.visible = !dead && !hidden;
    mesh.scale.setScalar(radius * FLOOR.reach);
    mesh.rotation.y = reduceMotionOn() ? 0 : -TAU * FLOOR.turnsPerSecond * t;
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
      this.painter.draw(context, this.id, centre, centre, drawnSize, t, {
        view: 'match',
        front,
        low: this.low,
        reducedMotion: reduceMotionOn(),
        alpha: hidden ? 0.45 : 1,
      });
      texture.needsUpdate = true;
    }
  }

  dispose(): void {
    for (const { sprite, texture } of this.layers) {
      sprite.removeFromParent().material.dispose();
      texture.dispose();
    }
    const { mesh, texture } = this.floor;
    mesh.removeFromParent().material.dispose();
    texture.dispose();
  }

  private paintFloor(painter: typeof auraFx): void {
    const { context, texture } = this.floor;
    const centre = CANVAS_SIDE / 2;
    const options = { view: 'floor', low: this.low } as const;
    painter.draw(context, this.id, centre, centre, FLOOR.art * CANVAS_SIDE, FLOOR.paintedAt, options);
    texture.needsUpdate = true;
  }
}

function makeCanvas() {
  const canvas = setFields(document.createElement('canvas'), { width: CANVAS_SIDE, height: CANVAS_SIDE });
  const texture = setFields(new CanvasTexture(canvas), { colorSpace: SRGBColorSpace });
  return { texture, context: canvas.getContext('2d') };
}

function makeFloor() {
  const { texture, context } = makeCanvas();
  const mesh = setFields(new Mesh(square, markMaterial({ map: texture, fog: false }, 4)), {
    renderOrder: 4.2,
  });
  mesh.position.y = FLOOR.height;
  return { mesh, texture, context };
}

function makeLayer(front: boolean) {
  const { texture, context } = makeCanvas();
  const offset = front ? -4 : 4;
  const material = new SpriteMaterial({
    map: texture,
    depthWrite: false,
    fog: false,
    polygonOffset: true,
    polygonOffsetFactor: offset,
    polygonOffsetUnits: offset,
  });
  const sprite = setFields(new Sprite(material), { renderOrder: front ? 9 : 4.3, frustumCulled: false });
  return { sprite, texture, front, context };
}
