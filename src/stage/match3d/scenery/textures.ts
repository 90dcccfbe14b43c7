// An arena's textures: each file is loaded once, and all are disposed together.

import { CanvasTexture, ClampToEdgeWrapping, Color, SRGBColorSpace, type Texture } from 'three';
import { setFields } from '../../../game/core/records';
import { loadTexture } from '../../kit3d/page/textures';
import { TEX_ALBEDO, tiledTexturePath } from '../looks';

/**
 * Requests for textures go through a keyed cache that loads on the first call and hands out the
 * same object afterwards. What is loaded also joins a set of owned textures, to which callers can
 * add ones they made themselves, and that set decides what gets disposed. Canvas painting serves
 * both finished textures and the single colour used after a failed load.
 */
interface TiledTextures {
  map: Texture;
  normalMap: Texture;
  roughnessMap: Texture;
}

type Repeat = readonly [number, number];

// A texture that fails to load takes one plain colour, so that its surface is not left black.
const PLAIN = { diff: [0.33, 0.33, 0.33], nor: '#8080ff', rough: '#ffffff' } as const;

export class ArenaTextures {
  private readonly loaded = new Map<string, Texture>();
  private readonly adopted = new Set<Texture>();

  /** Clamped, so that a sprite's foot does not bleed into its top edge. */
  sprite(url: string): Texture {
    // The prefix keeps this clamped texture apart from a `repeating` one of the same file, which
    // would otherwise share its wrapping.
    return this.once(`sprite ${url}`, () => {
      const texture = loadTexture(url);
      texture.wrapS = ClampToEdgeWrapping;
      texture.wrapT = ClampToEdgeWrapping;
      return texture;
    });
  }

  repeating(url: string): Texture {
    return this.once(url, () => loadTexture(url));
  }

  diffuse(set: string, repeat?: Repeat): Texture {
    // `Color` holds linear values and `getStyle` gives sRGB, so the fallback 0.33 is painted as
    // about 0.61.
    const average = new Color().fromArray(TEX_ALBEDO[set] ?? PLAIN.diff).getStyle();
    return this.layer(tiledTexturePath(set, 'diff'), true, average, repeat);
  }

  tiled(set: string, repeat: Repeat): TiledTextures {
    return {
      map: this.diffuse(set, repeat),
      normalMap: this.layer(tiledTexturePath(set, 'nor'), false, PLAIN.nor, repeat),
      roughnessMap: this.layer(tiledTexturePath(set, 'rough'), false, PLAIN.rough, repeat),
    };
  }

  adopt<Adopted extends Texture>(texture: Adopted): Adopted {
    this.adopted.add(texture);
    return texture;
  }

  dispose(): void {
    for (const texture of this.adopted) texture.dispose();
    this.adopted.clear();
    this.loaded.clear();
  }

  private layer(url: string, srgb: boolean, plain: string, repeat?: Repeat): Texture {
    // The repeat is part of the key because it is set on the texture itself: [2, 3] gives `url
    // 2,3`, and no repeat gives `url undefined`.
    return this.once(`${url} ${repeat}`, () => {
      // The failure callback uses `texture`, so it may only run after `loadTexture` has returned.
      const texture = loadTexture(url, srgb, repeat, () => fillTexture(texture, plain));
      return texture;
    });
  }

  private once(key: string, load: () => Texture): Texture {
    const texture = this.loaded.get(key) ?? this.adopt(load());
    this.loaded.set(key, texture);
    return texture;
  }
}

type Painter = (context: CanvasRenderingContext2D) => void;

/**
 * The caller owns the result and has to adopt or dispose it.
 */
export function paintedTexture(width: number, height: number, paint: Painter): CanvasTexture {
  const texture = new CanvasTexture(paintedCanvas(width, height, paint));
  texture.colorSpace = SRGBColorSpace;
  return texture;
}

/** Gives a texture that never got its picture a single colour. */
export function fillTexture(texture: Texture, style: string): void {
  texture.image = paintedCanvas(1, 1, (context) => {
    context.fillStyle = style;
    context.fillRect(0, 0, 1, 1);
  });
  texture.needsUpdate = true;
}

function paintedCanvas(width: number, height: number, paint: Painter): HTMLCanvasElement {
  // The size comes first, since setting it wipes a canvas. Without a 2D context the canvas stays
  // blank and `paint` is not called.
  const canvas = setFields(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d');
  if (context) paint(context);
  return canvas;
}
