// The page's one effects atlas: masks in the upper eight rows, painted sprites below them.
import { SRGBColorSpace, Texture } from 'three';
import { pinResource } from '../../../kit3d/models/resources';
import type { Picture } from '../../../kit3d/page/prefetch';
import { uploadOnce } from '../../../kit3d/page/upload-once';
import { loadUploadReady } from '../../../kit3d/page/upload-ready';

interface EffectAtlas {
  readonly texture: Texture;
  /** Settles once the picture has arrived or failed. */
  readonly ready: Promise<void>;
}

export const EFFECT_SHEET_PATH = '/assets/vfx/p3d-sheet.webp';

let atlas: EffectAtlas | undefined;

export function effectAtlas(): EffectAtlas {
  atlas ??= loadAtlas();
  return atlas;
}

function loadAtlas(): EffectAtlas {
  const texture = pinResource(new Texture<Picture>());
  texture.colorSpace = SRGBColorSpace;
  texture.anisotropy = 4;
  // Filtering straight alpha would draw a dark fringe round every sprite.
  texture.premultiplyAlpha = true;
  return { texture, ready: fill(texture) };
}

async function fill(texture: Texture<Picture>): Promise<void> {
  // Tests run the effects without a graphics card.
  if (typeof WebGL2RenderingContext === 'undefined') return;
  const sheet = await loadUploadReady(EFFECT_SHEET_PATH);
  if (!sheet) return;
  texture.image = sheet;
  uploadOnce(texture, () => loadUploadReady(EFFECT_SHEET_PATH));
  texture.needsUpdate = true;
}
