// The largest pictures of a match would lie in memory twice: on the graphics card, and in the page that uploaded them.
import type { Texture } from 'three';
import { pinResource } from '../models/resources';
import { forgetPrefetched, type Picture } from './prefetch';

/** For a texture that shares its picture with no other. The page's copy is freed as soon as the card has its own. */
export function uploadOnce(texture: Texture<Picture>): void {
  texture.onUpdate = () => {
    const { image, source } = texture;
    // The stage frees what it can upload again when memory is short; this it no longer can.
    pinResource(texture);
    forgetPrefetched(source);
    if ('close' in image) image.close();
    else if ('getContext' in image) image.width = image.height = 0;
  };
}
