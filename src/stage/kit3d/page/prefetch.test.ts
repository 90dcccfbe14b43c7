// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { isPinnedResource } from '../models/resources';
import { type Decoder, prefetchedMB, prefetchedSource, prefetchTextures } from './prefetch';
import { loadTexture } from './textures';
import { uploadOnce } from './upload-once';

/**
 * Returns a square canvas whose side is the limit it was asked for, so a stored width reveals
 * which limit `prefetchTextures` chose. Without a limit the side is 4096.
 */
const decode: Decoder = async (url, limit = 4096) =>
  url.includes('missing')
    ? undefined
    : Object.assign(document.createElement('canvas'), { width: limit, height: limit });
const LOW = { tier: 'low', plateSize: 1024, decode } as const;
const widthOf = (url: string) => prefetchedSource(url)?.data.width;

it('shrinks pictures for the low tier, and forgets those of the last match', async () => {
  const urls = [
    '/ph/a_diff.jpg',
    '/ph/a_nor.jpg',
    '/assets/creatures/a.webp',
    '/assets/terrain/maps/a_ground.webp',
    '/missing.webp',
  ];
  await prefetchTextures(urls, LOW);
  expect(urls.map(widthOf)).toEqual([512, 256, 384, 1024, undefined]);
  // The first address is absent from the new list, so its source is dropped before any decoding
  // starts.
  await prefetchTextures(urls.slice(1), LOW);
  expect(widthOf(urls[0])).toBeUndefined();
});

it('halves the largest until all fit under the cap, and textures of one picture share its pixels', async () => {
  const urls = ['/a.webp', '/b.webp', '/c.webp'];
  await prefetchTextures(urls, LOW);
  // With mipmaps a 4096 square weighs 85.76 MiB, three of them 257.28. Each halving saves 64.32,
  // so the total passes 192.96 and 128.64 and ends at 64.32, under the low tier's 70.
  expect(urls.map(widthOf)).toEqual([2048, 2048, 2048]);
  expect(prefetchedMB()).toBeLessThan(70);
  expect(loadTexture('/a.webp').source).toBe(loadTexture('/a.webp', false).source);
});

it('lets go of a picture that only the graphics card needs, and decodes it anew for the next match', async () => {
  const ground = '/assets/terrain/maps/a_ground.webp';
  await prefetchTextures([ground], LOW);
  const texture = loadTexture(ground);
  // Kept from before the upload, because `texture.image` is a different canvas by the end.
  const { image } = texture;
  const another = document.createElement('canvas');
  uploadOnce(texture, async () => another);
  // No renderer runs here, so the test itself makes the call that three.js makes after an upload.
  texture.onUpdate?.(texture);
  expect([image.width, widthOf(ground)]).toEqual([0, undefined]);
  // The graphics card has lost its copy, and was sent the picture again.
  texture.onUpdate?.(texture);
  // Lets the promised replacement arrive before the texture is looked at.
  await Promise.resolve();
  expect(texture.image).toBe(another);
  await prefetchTextures([ground], LOW);
  // A source still in the map would have been skipped, so this width proves a new decode.
  expect(widthOf(ground)).toBe(1024);
  // While the card has the only copy, a memory warning must not free it.
  const pinned = isPinnedResource(texture);
  // The pin is read beforehand, since disposing lifts it.
  texture.dispose();
  expect([pinned, isPinnedResource(texture)]).toEqual([true, false]);
});
