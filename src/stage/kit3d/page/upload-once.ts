// The largest pictures of a match would lie in memory twice: on the graphics card, and in the page that uploaded them.
import { type Texture, TextureSource } from 'three';
import { pinResource, unpinResource } from '../models/resources';
import { forgetPrefetched, type Picture } from './prefetch';

/**
 * For a texture that shares its picture with no other. The page's copy is freed as soon as the card has its own, and
 * `loadAgain` is asked for another when the card has lost that.
 */
export function uploadOnce(texture: Texture<Picture>, loadAgain: () => Promise<Picture | undefined>): void {
  // A memory warning would free the card's copy too, and the picture would be missing until it has been loaded again.
  pinResource(texture).addEventListener('dispose', () => unpinResource(texture));
  texture.onUpdate = () => {
    const { image, source } = texture;
    if (image.width === 0) {
      void loadAgain().then((picture) => {
        if (!picture) return;
        texture.source = new TextureSource(picture);
        texture.needsUpdate = true;
      });
      return;
    }
    forgetPrefetched(source);
    if ('close' in image) image.close();
    else if ('getContext' in image) image.width = image.height = 0;
  };
}
