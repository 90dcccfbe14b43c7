// The page's one effects atlas: masks in the upper eight rows, the painted sheet below them.
import { SRGBColorSpace, Texture } from 'three';
import { pinResource } from '../../../kit3d/models/resources';
import { loadBitmap } from '../../../kit3d/page/prefetch';
import { ATLAS, PACK_SPRITES } from './sprites';

interface EffectAtlas {
  readonly texture: Texture;
  /** Settles once every image has arrived or failed. */
  readonly ready: Promise<void>;
}

export const PAINTED_SHEET_PATH = '/assets/vfx/p3d-painted.webp';
export const maskPath = (name: string): string => `/assets/vfx/varnel/${name}.webp`;

let atlas: EffectAtlas | undefined;

export function effectAtlas(): EffectAtlas {
  atlas ??= buildAtlas();
  return atlas;
}

function buildAtlas(): EffectAtlas {
  const texture = pinResource(new Texture());
  texture.colorSpace = SRGBColorSpace;
  texture.anisotropy = 4;
  // Filtering straight alpha would draw a dark fringe round every sprite.
  texture.premultiplyAlpha = true;
  const context = typeof document === 'undefined' ? null : document.createElement('canvas').getContext('2d');
  return { texture, ready: context ? paint(context, texture) : Promise.resolve() };
}

/** The texture is uploaded once, when all cells are drawn. A missing image leaves its cells empty. */
async function paint(context: CanvasRenderingContext2D, texture: Texture): Promise<void> {
  const { cell, columns, rows, firstPainted } = ATLAS;
  context.canvas.width = columns * cell;
  context.canvas.height = rows * cell;
  context.imageSmoothingQuality = 'high';
  const masks = PACK_SPRITES.map(async (name, index) => {
    const image = await loadBitmap(maskPath(name));
    if (image)
      context.drawImage(image, (index % columns) * cell, Math.floor(index / columns) * cell, cell, cell);
    image?.close();
  });
  const sheet = await loadBitmap(PAINTED_SHEET_PATH);
  if (sheet) context.drawImage(sheet, 0, (firstPainted / columns) * cell);
  sheet?.close();
  await Promise.all(masks);
  texture.image = context.canvas;
  texture.needsUpdate = true;
}
