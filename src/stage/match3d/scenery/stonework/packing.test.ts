/*
 * Checks what packing does to corners: equal ones are merged without changing what is drawn, and
 * the memory of packed parts is used again without touching parts that still wait or geometry
 * already made. The first test packs hand-made squares. The second packs parts from
 * `CornerWriter`, each marked by its own x, so that overwritten memory shows as a wrong number.
 */
import { BufferAttribute, type BufferGeometry, PlaneGeometry } from 'three';
import { expect, it } from 'vitest';
import { CornerWriter } from './corner-writer';
import { packParts } from './packing';

/** One square of two triangles, which share two corners. */
function square(red: number, glow: number) {
  const shape = new PlaneGeometry(2, 2).toNonIndexed();
  const colors = Float32Array.from({ length: 18 }, (_, at) => (at % 3 === 0 ? red : 0));
  return shape
    .setAttribute('color', new BufferAttribute(colors, 3))
    .setAttribute('aGlow', new BufferAttribute(new Float32Array(6).fill(glow), 1));
}

it('keeps each corner once, and those apart that look different', () => {
  // The first two squares are alike and keep 4 corners between them. The third differs in colour
  // and the fourth in glow, so they keep 4 each, which makes 12.
  const parts = [square(1, 0), square(1, 0), square(0.5, 0), square(1, 1)];
  const { geo, tris } = packParts(parts, 0);
  expect([tris, geo.index?.count, geo.getAttribute('position').count]).toEqual([8, 24, 12]);
  const loose = geo.toNonIndexed();
  for (const name of ['position', 'normal', 'color', 'aGlow']) {
    const { itemSize } = loose.getAttribute(name);
    const before = parts.flatMap((part) => Array.from(part.getAttribute(name).array));
    const after = Array.from({ length: before.length }, (_, at) =>
      loose.getAttribute(name).getComponent(Math.floor(at / itemSize), at % itemSize),
    );
    expect(after, name).toEqual(before);
  }
});

it('leaves the memory of packed parts to later ones, and alone that of all others', () => {
  const partAt = (x: number) => {
    const writer = new CornerWriter();
    for (const corner of [0, 1, 2]) writer.add(x, corner, 0, 0, 1, 0, 1, 1, 1, 0);
    return writer.take();
  };
  const placesOf = (shape: BufferGeometry) =>
    [0, 1, 2].map((corner) => shape.getAttribute('position').getX(corner));
  const waiting = partAt(1);
  const { geo } = packParts([partAt(2), partAt(3)], 0);
  // At 10 numbers a corner these take 150,000, more than one block of 2 ** 17, so a second block
  // is needed while `waiting` still holds the first.
  const later = Array.from({ length: 5000 }, (_, part) => partAt(4 + part));
  expect([waiting, geo, later[0], later[4999]].map(placesOf)).toEqual([1, 2, 4, 5003].map((x) => [x, x, x]));
  packParts([waiting], 0);
  packParts(later, 0);
  expect([placesOf(partAt(5)), placesOf(geo)]).toEqual([5, 2].map((x) => [x, x, x]));
});
