// What all the builders of the view share: the scene, its clocks, its pictures, and the loads that "ready" waits for.

import { Mesh, MeshBasicMaterial, PlaneGeometry, Scene, type Texture } from 'three';
import { assetUrl } from '../../../base/platform/assets';
import { setFields } from '../../../game/core/records';
import { report } from '../../../game/core/report';
import type { Spot } from '../../../game/meta/world/field';
import { radialSprite } from '../../fx2d/canvas';
import type { Picture } from '../../kit3d/page/prefetch';
import { loadFirstTexture } from '../../kit3d/page/textures';
import { TILT } from '../protocol/explore-art';
import { blankPen, colorTexture } from '../runtime/canvas-texture';

export type Flat = Mesh<PlaneGeometry, MeshBasicMaterial>;

/** Heights above the ground, and the order of drawing, of all that lies flat. */
export const LAYERS = {
  ground: { height: 0, order: -2 },
  terraces: { height: 0, order: -1 },
  relief: { height: 0.2, order: 0.5 },
  decal: { height: 0.4, order: 1 },
  shadow: { height: 0.5, order: 1 },
  dusk: { height: 0.55, order: 1.5 },
  outside: { height: 0.6, order: 2 },
  border: { height: 0.7, order: 3 },
  /** Above the ground, so that it tints the feet of what stands in water. */
  waterline: { height: 9, order: 3 },
};
const UPRIGHT_SQUARE = new PlaneGeometry(1, 1);
export const FLAT_SQUARE = new PlaneGeometry(1, 1).rotateX(-Math.PI / 2);

const LONGEST_WAIT_MS = 3000;
/** After all that lies flat, which would otherwise be blended over a sprite's soft edge. */
const SPRITE_ORDER = 4;

export class StageSet {
  readonly scene = new Scene();
  /** Seconds. Plants stand still while motion is frozen. */
  readonly time = { value: 0 };
  readonly swayTime = { value: 0 };
  private readonly pending = new Set<Promise<unknown>>();
  private readonly textures = new Map<string, Promise<Texture<Picture> | undefined>>();
  private contactPaint?: MeshBasicMaterial;
  private ringMap?: Texture;
  private readonly ringPaints = new Map<number, MeshBasicMaterial>();
  private ripplePaint?: MeshBasicMaterial;
  private foamPaint?: MeshBasicMaterial;

  /** `onArrival` hears of every load that has ended. */
  constructor(private readonly onArrival: () => void) {}

  get isComplete(): boolean {
    return this.pending.size === 0;
  }

  /** A load that never ends holds "ready" back for a while only. */
  waitFor(load: Promise<unknown>): void {
    const drop = () => {
      clearTimeout(limit);
      this.pending.delete(load);
      this.onArrival();
    };
    const limit = setTimeout(drop, LONGEST_WAIT_MS);
    this.pending.add(load);
    load.catch((error) => report('explore.load', error)).finally(drop);
  }

  /** Nothing for a picture that is missing. */
  texture(path: string): Promise<Texture<Picture> | undefined> {
    const loading =
      this.textures.get(path) ??
      new Promise<Texture<Picture> | undefined>((resolve) =>
        loadFirstTexture([assetUrl(path)], resolve, () => resolve(undefined)),
      );
    this.textures.set(path, loading);
    return loading;
  }

  /** Draws nothing until its picture is here. */
  paint(path: string, options: { opacity?: number; depthWrite?: boolean } = {}): MeshBasicMaterial {
    const material = spriteMaterial(options);
    this.waitFor(this.texture(path).then((map) => map && showOn(material, map)));
    return material;
  }

  /** Seen centred on the spot, with its lower edge on the ground. */
  sprite(path: string, side: number, { x, y }: Spot): Flat {
    const sprite = facingCamera(this.paint(path));
    standUp(sprite, side);
    sprite.position.x = x;
    sprite.position.z += y;
    this.scene.add(sprite);
    return sprite;
  }

  /** A ring of light round the shade that a creature stands in. Its dark rim lets it show on any ground. */
  ring(side: number, colour: number): Flat {
    this.ringMap ??= ringTexture();
    const paint = this.ringPaints.get(colour) ?? flatPaint(this.ringMap);
    paint.color.setHex(colour);
    this.ringPaints.set(colour, paint);
    return layFlat(paint, side);
  }

  ripples(side: number): Flat {
    this.ripplePaint ??= flatPaint(rippleTexture());
    return layFlat(this.ripplePaint, side);
  }

  /** The water round the foot of what always stands in it, within a ring of foam. */
  get foamMaterial(): MeshBasicMaterial {
    this.foamPaint ??= flatPaint(foamTexture());
    return this.foamPaint;
  }

  /** The dark where something touches the ground: without it, it would seem to float. */
  get contactMaterial(): MeshBasicMaterial {
    this.contactPaint ??= flatPaint(contactTexture());
    return this.contactPaint;
  }

  contact(width: number, depth: number): Flat {
    return layFlat(this.contactMaterial, width, depth);
  }
}

function flatPaint(map: Texture): MeshBasicMaterial {
  return new MeshBasicMaterial({ map, transparent: true, depthWrite: false, toneMapped: false });
}

function layFlat(paint: MeshBasicMaterial, width: number, depth = width): Flat {
  const flat = new Mesh(FLAT_SQUARE, paint);
  flat.scale.set(width, 1, depth);
  flat.position.y = LAYERS.shadow.height;
  flat.renderOrder = LAYERS.shadow.order;
  return flat;
}

export function spriteMaterial(options: { opacity?: number; depthWrite?: boolean } = {}): MeshBasicMaterial {
  return new MeshBasicMaterial({
    transparent: true,
    alphaTest: 0.02,
    toneMapped: false,
    visible: false,
    ...options,
  });
}

export function showOn(material: MeshBasicMaterial, map: Texture): void {
  setFields(material, { map, visible: true, needsUpdate: true });
}

export function facingCamera(material: MeshBasicMaterial): Flat {
  const sprite = new Mesh(UPRIGHT_SQUARE, material);
  sprite.rotation.x = TILT - Math.PI / 2;
  sprite.renderOrder = SPRITE_ORDER;
  return sprite;
}

/** Slides a sprite up the line of sight through its parent's origin, until its lower edge clears the ground. */
export function standUp(sprite: Flat, side: number): void {
  const height = (side / 2) * Math.sin(TILT);
  sprite.scale.set(side, side, 1);
  sprite.position.set(0, height, height * Math.tan(TILT));
}

function ringTexture(): Texture {
  const pen = blankPen(128);
  radialSprite(pen, 0, [
    [0, 'rgba(18,12,46,0.68)'],
    [0.3, 'rgba(18,12,46,0.6)'],
    [0.5, 'rgba(22,18,62,0.36)'],
    [0.7, 'rgba(22,18,62,0.14)'],
    [0.75, 'rgba(255,250,224,0.74)'],
    [0.83, 'rgba(255,250,224,0.74)'],
    [0.87, 'rgba(44,24,62,0.5)'],
    [0.91, 'rgba(44,24,62,0.34)'],
    [1, 'rgba(44,24,62,0)'],
  ]);
  return colorTexture(pen);
}

function rippleTexture(): Texture {
  const pen = blankPen(128);
  radialSprite(pen, 0, [
    [0, 'rgba(20,110,140,0.4)'],
    [0.5, 'rgba(20,110,140,0.3)'],
    [0.56, 'rgba(255,255,255,0.6)'],
    [0.62, 'rgba(255,255,255,0.55)'],
    [0.67, 'rgba(255,255,255,0)'],
    [0.82, 'rgba(255,255,255,0)'],
    [0.87, 'rgba(255,255,255,0.5)'],
    [0.92, 'rgba(255,255,255,0.4)'],
    [0.97, 'rgba(255,255,255,0)'],
  ]);
  return colorTexture(pen);
}

function foamTexture(): Texture {
  const pen = blankPen(128);
  radialSprite(pen, 0, [
    [0, 'rgba(20,130,176,0.42)'],
    [0.7, 'rgba(20,130,176,0.3)'],
    [0.77, 'rgba(255,255,255,0.62)'],
    [0.84, 'rgba(255,255,255,0.6)'],
    [0.88, 'rgba(255,255,255,0.26)'],
    [1, 'rgba(255,255,255,0)'],
  ]);
  return colorTexture(pen);
}

function contactTexture(): Texture {
  const pen = blankPen(64);
  radialSprite(pen, 0, [
    [0, 'rgba(18,10,40,0.66)'],
    [0.55, 'rgba(18,10,40,0.56)'],
    [0.78, 'rgba(18,10,40,0.22)'],
    [1, 'rgba(18,10,40,0)'],
  ]);
  return colorTexture(pen);
}
