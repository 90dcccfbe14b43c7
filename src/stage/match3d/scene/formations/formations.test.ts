/*
 * Puts every formation style through the same checks, then tests pond geometry and tinting by
 * themselves. Shapes are held to bounds and not to stored results, so a style may change its look
 * as long as it stays finite, near its outline and honest about its height. Randomness comes from
 * seeded streams, which makes each run repeatable.
 */
import { Box3, BufferAttribute, BufferGeometry } from 'three';
import { describe, expect, it } from 'vitest';
import { keysOf } from '../../../../game/core/records';
import { randomStream } from '../../../../game/core/rng';
import { rectangleOutline, signedDistance } from '../../../kit3d/geometry';
import {
  buildFormation,
  FORMATION_SHAPES,
  formationBank,
  pondOutline,
  pondShapeGeometry,
  tintFormation,
} from '.';

const CENTRE = { x: 500, y: 400 };
const SQUAT = rectangleOutline(CENTRE, 70, 60);
const LONG = rectangleOutline(CENTRE, 30, 170);
const isFiniteEverywhere = (geometry: BufferGeometry) =>
  Object.values(geometry.attributes).every((attribute) => attribute.array.every(Number.isFinite));

describe.each(keysOf(FORMATION_SHAPES))('%s', (style) => {
  // Each build gets a fresh stream, since one that had already been drawn from would give another
  // shape for the same seed.
  const build = (outline = SQUAT, level = 2, seed = 7) =>
    buildFormation(style, outline, randomStream(seed), level);

  it('stands on its outline, whichever way that lies', () => {
    for (const outline of [SQUAT, LONG]) {
      const { geo, h } = build(outline);
      const box = new Box3().setFromArray(geo.getAttribute('position').array);
      expect(isFiniteEverywhere(geo)).toBe(true);
      // Corners of the box may stick out of the outline, but by less than 90 units.
      expect(signedDistance(box.min.x, box.min.z, outline)).toBeGreaterThan(-90);
      expect(signedDistance(box.max.x, box.max.z, outline)).toBeGreaterThan(-90);
      // The reported height may lie below the highest vertex, as the crystal style's does, but not
      // at 60% of it or less.
      expect(h / box.max.y).toBeGreaterThan(0.6);
    }
  });

  it('repeats for a seed, and is cheaper at a coarser level', () => {
    const positions = (seed: number) => build(SQUAT, 2, seed).geo.getAttribute('position').array.join();
    const first = positions(7);
    // The temple is the one style that must come out the same for seeds 7 and 8; the others must
    // differ.
    const isRegular = style === 'temple';
    expect([7, 8].map((seed) => positions(seed) === first)).toEqual([true, isRegular]);
    // Equal counts pass, so a style may ignore the level but may not grow dearer with a coarser
    // one.
    expect(build(LONG, 2).tris).toBeLessThanOrEqual(build(LONG, 0).tris);
  });

  it('copes with a speck of an outline, and builds a bank', () => {
    // An outline this small may leave no room for any cluster, yet the height must still be at
    // least 30.
    const speck = build(rectangleOutline(CENTRE, 1, 1));
    const bank = formationBank(style, pondOutline(SQUAT, randomStream(1)), randomStream(2), 1);
    expect([
      isFiniteEverywhere(speck.geo),
      speck.h >= 30,
      isFiniteEverywhere(bank.geo),
      bank.tris > 0,
    ]).toEqual([true, true, true, true]);
  });
});

it('tells the water how far each vertex is from the shore', () => {
  const shore = pondOutline(SQUAT, randomStream(3));
  // Without a geometry the list is empty, and its minimum of Infinity fails the check below
  // instead of throwing.
  const edges = [...(pondShapeGeometry(shore)?.getAttribute('aEdge').array ?? [])];
  expect([shore.length, Math.min(...edges) < 0, Math.max(...edges) > 40]).toEqual([56, true, true]);
  expect(pondShapeGeometry(rectangleOutline(CENTRE, 1, 1))).toBeUndefined();
});

it('tints without changing brightness', () => {
  const geometry = new BufferGeometry().setAttribute(
    'color',
    new BufferAttribute(new Float32Array([1, 0, 0]), 3),
  );
  // Pure red has a luminance of 0.2126, so a full tint towards white must leave a grey of just
  // that value in all three channels.
  tintFormation(geometry, 0xffffff, 1);
  expect([...geometry.getAttribute('color').array]).toEqual([0, 1, 2].map(() => expect.closeTo(0.2126, 4)));
});
