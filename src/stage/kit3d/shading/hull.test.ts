import { BoxGeometry, BufferGeometry, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { outwardDirections } from './hull';

function directionsOf(geometry: BufferGeometry): { place: Vector3; outward: Vector3 }[] {
  const directions = outwardDirections(geometry);
  const position = geometry.getAttribute('position');
  return Array.from({ length: position.count }, (_, vertex) => ({
    place: new Vector3().fromBufferAttribute(position, vertex),
    outward: new Vector3().fromArray(directions, 3 * vertex),
  }));
}

it('keeps the faces of a hard corner together', () => {
  for (const { place, outward } of directionsOf(new BoxGeometry()))
    expect(outward.dot(place.normalize())).toBeCloseTo(1);
});

it('widens a blade that has no thickness', () => {
  const [a, b, c] = [0, 1, 2].map((turn) =>
    new Vector3().setFromCylindricalCoords(1, (turn * 2 * Math.PI) / 3, 0),
  );
  for (const { place, outward } of directionsOf(new BufferGeometry().setFromPoints([a, b, c, c, b, a])))
    expect(outward.dot(place)).toBeCloseTo(1);
});
