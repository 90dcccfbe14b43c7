// The flat map and all sheets show photographs of these models, taken by the forge.
import { readFileSync, statSync } from 'node:fs';
import { expect, it } from 'vitest';
import { COSTS, isPortal, maxLevel } from '../../../../game/meta/sanctuary/catalogue';
import { ART_BOXES } from '../../../../game/meta/sanctuary/footprints';

const FOLDER = 'public/assets/sanctuary';
const MOST_BYTES = 4_000_000;

/** Read from the header of a picture with an alpha channel. */
function sizeOf(path: string): { width: number; height: number } {
  // The header stores each side less one, in three bytes with the lowest first: ff 01 00 reads as
  // 511 and means 512.
  const bytes = readFileSync(path);
  // The offsets below hold only for this extended header, so another kind of WebP fails here,
  // under its own path, instead of giving wrong sizes.
  expect(bytes.toString('latin1', 12, 16), path).toBe('VP8X');
  return { width: bytes.readUIntLE(24, 3) + 1, height: bytes.readUIntLE(27, 3) + 1 };
}

it('shows every level on a square still, and every look on the map in the shape that its layout expects', () => {
  const paths: string[] = [];
  for (const type of Object.keys(COSTS)) {
    for (let level = 1; level <= maxLevel(type); level++) {
      const path = `${FOLDER}/3d/${type}-${level}.webp`;
      const { width, height } = sizeOf(path);
      expect(width, path).toBe(height);
      paths.push(path);
    }
    // Stills exist for each level, but the map has fewer looks: one for a portal, and otherwise
    // those of tiers 1, 3 and 6.
    for (const tier of isPortal(type) ? [1] : [1, 3, 6]) {
      const path = `${FOLDER}/${type}-${tier}.webp`;
      const { width, height } = sizeOf(path);
      expect(height / width, path).toBeCloseTo(ART_BOXES[`${type}-${tier}`][0], 2);
      paths.push(path);
    }
  }
  // The limit covers stills and map looks together.
  expect(paths.reduce((sum, path) => sum + statSync(path).size, 0)).toBeLessThan(MOST_BYTES);
});
