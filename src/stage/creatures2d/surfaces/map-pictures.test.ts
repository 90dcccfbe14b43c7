import { readFileSync, statSync } from 'node:fs';
import { expect, it } from 'vitest';
import { mapArt } from '../../../base/ui/load-veil/map-art';

/** A picture of nothing but sky, as a render that came too early gives, is smaller than this. */
const LEAST_BYTES = 6000;

it('ships a real picture for every arena that the veil or the registry names', () => {
  const registry = readFileSync('public/3d/maps3d/maps.json', 'utf8');
  const stills = [...registry.matchAll(/"still": "(.+)"/g)].map(([, still]) => `3d/${still}`);
  const loading = mapArt
    .filter((key) => !key.startsWith('region_') || registry.includes(key))
    .map((key) => `assets/loading/maps/${key}.webp`);
  const isEmpty = (path: string) =>
    (statSync(`public/${path}`, { throwIfNoEntry: false })?.size ?? 0) < LEAST_BYTES;
  expect(Object.keys(JSON.parse(registry).maps)).toEqual(expect.arrayContaining(['commons', 'duel:canyon']));
  expect([...stills, ...loading].filter(isEmpty)).toEqual([]);
});
