/*
 * Builds pieces with buildSceneryPiece and checks the numbers in the finished geometry. The first
 * test goes through all kinds in four themes and asks for complete, finite attributes, contact
 * with the ground and a limited number of triangles. The second uses a few kinds to show that
 * equal arguments give equal pieces, that the variant matters and that less density means fewer
 * corners.
 */
import type { BufferGeometry } from 'three';
import { expect, test } from 'vitest';
import { SCENERY_KINDS, sceneryEntry } from '../catalogue';
import type { Theme } from '../themes';
import { buildSceneryPiece } from './build-piece';

/** Those for which some piece takes another shape. */
const THEMES: Theme[] = ['meadow', 'ember', 'void', 'frost'];
/**
 * Numbers stored per corner for each attribute a piece must carry.
 */
const ATTRIBUTES = { position: 3, normal: 3, color: 3, aGlow: 1, aSway: 1 };
/** In units of a piece's size, on a phone. */
const MOST_TRIANGLES = 5000;

const valuesOf = (geometry: BufferGeometry, name: string) => geometry.getAttribute(name).array;

test('every kind stands on the ground, whole and light enough, in each theme', () => {
  for (const kind of SCENERY_KINDS) {
    for (const theme of THEMES) {
      // Takes the last variant, counted from 0, at full density, where pieces are heaviest.
      const piece = buildSceneryPiece(kind, theme, sceneryEntry(kind).variants - 1, 1);
      const { count } = piece.getAttribute('position');
      const name = `${kind} ${theme}`;
      for (const [attribute, size] of Object.entries(ATTRIBUTES)) {
        const values = valuesOf(piece, attribute);
        expect(values.length, name).toBe(count * size);
        expect(
          values.findIndex((value) => !Number.isFinite(value)),
          `${name} ${attribute}`,
        ).toBe(-1);
      }
      piece.computeBoundingBox();
      // The lowest point may lie below the ground but must not float above 0.2.
      expect(piece.boundingBox?.min.y, name).toBeLessThan(0.2);
      expect(piece.boundingBox?.max.y, name).toBeGreaterThan(0.03);
      // Three corners make one triangle, as the geometry is counted without an index.
      expect(count / 3, name).toBeLessThan(MOST_TRIANGLES);
    }
  }
});

test('a piece is the same each time, and simpler at half the density', () => {
  const fine = buildSceneryPiece('oak', 'meadow', 1, 1);
  expect(valuesOf(buildSceneryPiece('oak', 'meadow', 1, 1), 'position')).toEqual(valuesOf(fine, 'position'));
  expect(valuesOf(buildSceneryPiece('oak', 'meadow', 0, 1), 'position')).not.toEqual(
    valuesOf(fine, 'position'),
  );
  for (const kind of ['oak', 'conifer', 'palm', 'willow', 'fern', 'reeds', 'rocks', 'motes'] as const) {
    const [rich, plain] = [1, 0.5].map(
      (density) => buildSceneryPiece(kind, 'meadow', 0, density).getAttribute('position').count,
    );
    expect(plain, kind).toBeLessThan(rich);
  }
});
