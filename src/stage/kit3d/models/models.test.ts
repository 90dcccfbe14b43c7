/*
 * Checks the model cache, the loader and the helpers for addresses, sizes and picture bounds. The
 * cache cases drive a bare ModelCache with a hand-moved clock, so grace time passes without
 * waiting. The loader case runs against the module's shared cache and stubbed files, which makes
 * its request and warning counts depend on the order of its calls.
 */
import { BufferGeometry, Float32BufferAttribute, Mesh } from 'three';
import { afterEach, expect, it, vi } from 'vitest';
import { serveShippedFiles } from '../testing/shipped-files';
import { modelUrl } from './catalog';
import { ModelCache } from './model-cache';
import { loadGlb, loadModel } from './model-loader';
import { DEFAULT_OPAQUE_BOX, opaqueBoxOf } from './stills';
import { displaySize } from './tuning';

// Globals replaced in one case must not leak into the next.
afterEach(() => vi.unstubAllGlobals());

function cacheOf(urls: string[], clock: { now: number }): ModelCache {
  const cache = new ModelCache(250, 20_000, () => clock.now);
  for (const url of urls) {
    // 30 floats of 4 bytes make 120 bytes a model, so two fit the cap of 250 and three do not.
    const scene = new Mesh(new BufferGeometry().setAttribute('position', new Float32BufferAttribute(30, 3)));
    cache.set(url, Promise.resolve({ scene, clips: [] }));
    cache.settle(url, scene);
    // Each model gets a later time of last use, which fixes the order of eviction.
    clock.now++;
  }
  return cache;
}

it('evicts the oldest unused model once its grace time is over, and never one in use', () => {
  const clock = { now: 0 };
  const cache = cacheOf(['a', 'b', 'c'], clock);
  // Over the cap already, yet all three stay, since none has outlived its grace time.
  expect(cache.total()).toBe(360);
  cache.retain('c');
  clock.now = 30_000;
  cache.trim();
  // Dropping 'a' brings 360 down to 240, within 250, so 'b' survives although it is also old
  // enough to go.
  expect(cache.keys()).toEqual(['b', 'c']);
  cache.setCap(0);
  expect(cache.keys()).toEqual(['c']);
});

it('keeps a model on the graphics card for one sweep after its last use', () => {
  const cache = cacheOf(['a'], { now: 0 });
  cache.retain('a');
  cache.release('a');
  // The first sweep only clears the mark that retain set; the second finds it cleared with no
  // holders and unpins.
  cache.sweepGpu();
  expect(cache.isPinned('a')).toBe(true);
  cache.sweepGpu();
  expect(cache.isPinned('a')).toBe(false);
});

it('shares one download, and reports a failing file once though it is tried again', async () => {
  const asked = serveShippedFiles();
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const [first, second] = await Promise.all([
    loadModel('/models/minions/cub.glb'),
    loadModel('/models/minions/cub.glb'),
  ]);
  expect(first).toBe(second);
  await expect(loadModel('/none.glb')).rejects.toThrow('/none.glb: 404');
  await expect(loadModel('/none.glb')).rejects.toThrow('/none.glb: 404');
  // One request serves both calls for the cub, and each failed call makes its own, as a failure is
  // not kept: 1 + 2 = 3.
  expect([asked.length, warn.mock.calls.length]).toEqual([3, 1]);
  expect(await loadGlb('/models/creatures/still-source.json')).toBeNull();
});

it('names the file and size of each form', () => {
  expect([modelUrl('frostbear', 'hero', 1), modelUrl('boulderawk', 'foe', 1)]).toEqual([
    '/models/creatures/frostbear.glb',
    '/models/creatures/boulderawk-b.foe.glb',
  ]);
  expect(displaySize('blazelion', 5, 20, true)).toBeCloseTo(170.72);
  expect(displaySize('voltfox', 0, 40, true)).toBeCloseTo(200 * 0.9 * 1.03 * 0.9);
});

it('measures the opaque part of a picture', () => {
  const pixels = new Uint8ClampedArray(4 * 4 * 4).fill(40);
  expect(opaqueBoxOf(pixels, 4)).toEqual(DEFAULT_OPAQUE_BOX);
  // Alpha 40 still counts as clear and 41 as opaque. Pixel 6 of a 4 by 4 picture is row 1, column
  // 2, hence top 1/4, bottom 2/4, left 2/4 and right 3/4.
  pixels[6 * 4 + 3] = 41;
  expect(opaqueBoxOf(pixels, 4)).toEqual({ t: 0.25, b: 0.5, l: 0.5, r: 0.75 });
});
