/*
 * Lays the crust on the walls of a real map, at both levels of detail, and inspects the raw
 * triangles. Each wall must get snow, its faces must hardly fold over, and no corner may hang far
 * outside the outline. A tiny outline must get none.
 */
import { Vector3 } from 'three';
import { expect, it } from 'vitest';
import { compile } from '../../../../game/arenas';
import { randomStream } from '../../../../game/core/rng';
import { type FormationPart, rectangleOutline, signedDistance } from '../../../kit3d/geometry';
import { Workbench } from '../../scenery/stonework/workbench';
import { drawnToBorder } from '../walls/outlines';
import { layCrust } from './snow-crust';

/** The area of the faces that look down, seen from above: an edge that crosses itself has some. */
function areaTurnedOver(part: FormationPart): number {
  // The positions are read without an index: nine numbers make one triangle.
  const { array } = part.getAttribute('position');
  const [one, two, three] = [new Vector3(), new Vector3(), new Vector3()];
  let area = 0;
  for (let corner = 0; corner < array.length; corner += 9) {
    one.fromArray(array, corner);
    two.fromArray(array, corner + 3).sub(one);
    three.fromArray(array, corner + 6).sub(one);
    // Half the cross product's y is the area seen from above, negative for a face that looks down;
    // the sign is flipped so that only those add up.
    area += Math.max(0, -two.cross(three).y / 2);
  }
  return area;
}

it.each([false, true])('lies whole on every wall, and hardly beyond it (lite: %s)', (lite) => {
  const map = compile('mirror');
  const walls = map?.obstacles.flatMap(({ poly }) => (poly ? [drawnToBorder(poly, map)] : [])) ?? [];
  // Guards against a loop over nothing, as a missing map gives an empty list.
  expect(walls.length).toBeGreaterThan(20);
  for (const [index, outline] of walls.entries()) {
    const bench = new Workbench(randomStream(index), lite);
    const snow = layCrust(bench, outline, 50);
    expect([index, snow !== undefined]).toEqual([index, true]);
    for (const part of bench.parts) {
      expect(areaTurnedOver(part)).toBeLessThan(12);
      const { array } = part.getAttribute('position');
      for (let corner = 0; corner < array.length; corner += 3)
        expect(signedDistance(array[corner], array[corner + 2], outline)).toBeGreaterThan(-12);
    }
  }
  // Its girth is at most 1, and 1 / 72 is far below the least fit of 0.2.
  const speck = rectangleOutline({ x: 0, y: 0 }, 1, 1);
  expect(layCrust(new Workbench(randomStream(1), lite), speck, 50)).toBeUndefined();
});
