// The one way to turn an image file into a texture: from the prefetch when it is there, else from the network.
import { NoColorSpace, RepeatWrapping, SRGBColorSpace, Texture } from 'three';
import { currentAnisotropy } from '../quality/tiers';
import { loadImage, type Picture, prefetchedSource } from './prefetch';

export { loadImage };

/** Returns at once; the texture fills itself. The callbacks never run before this call has returned. */
export function loadTexture(
  url: string,
  srgb = true,
  repeat?: readonly [number, number],
  onError?: () => void,
  onLoad?: (texture: Texture<Picture>) => void,
): Texture<Picture> {
  const texture = loadFirstTexture([url], onLoad, onError);
  texture.colorSpace = srgb ? SRGBColorSpace : NoColorSpace;
  if (repeat) texture.repeat.set(repeat[0], repeat[1]);
  return texture;
}

/** A colour texture showing the first of `urls` that loads; `onLoad` is told which one that was. */
export function loadFirstTexture(
  urls: readonly string[],
  onLoad?: (texture: Texture<Picture>, url: string) => void,
  onError?: () => void,
): Texture<Picture> {
  const texture = new Texture<Picture>();
  texture.colorSpace = SRGBColorSpace;
  texture.wrapS = RepeatWrapping;
  texture.wrapT = RepeatWrapping;
  texture.anisotropy = currentAnisotropy();
  void fill(texture, urls).then((url) => (url ? onLoad?.(texture, url) : onError?.()));
  return texture;
}

async function fill(texture: Texture<Picture>, urls: readonly string[]): Promise<string | undefined> {
  for (const url of urls) {
    const source = prefetchedSource(url);
    if (source) {
      texture.source = source;
    } else {
      const image = await loadImage(url);
      if (!image) continue;
      texture.image = image;
    }
    texture.needsUpdate = true;
    return url;
  }
  return undefined;
}
