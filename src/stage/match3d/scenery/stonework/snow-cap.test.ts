/*
 * Caps real arena walls and one long, narrow rectangle with snow, then looks for folded faces and
 * for a flat that leaves the wall's outline. A tiny outline must get no cap at all.
 */
import { Vector3 } from 'three';
import { expect, it } from 'vitest';
import { compile } from '../../../../game/arenas';
import { randomStream } from '../../../../game/core/rng';
import { type FormationPart, type Outline, rectangleOutline, signedDistance } from '../../../kit3d/geometry';
import { drawnToBorder } from '../../scene/walls/outlines';
import { capWithSnow } from './snow-cap';
import { Workbench } from './workbench';

/** A loop that folds or crosses itself turns some of its faces over. */
function facesTurnedOver(part: FormationPart): number {
  const { array } = part.getAttribute('position');
  const [one, two, three] = [new Vector3(), new Vector3(), new Vector3()];
  let count = 0;
  // Nine numbers make one triangle. A negative y of the cross product means that it faces down,
  // and the margin of 0.5 lets slivers pass.
  for (let corner = 0; corner < array.length; corner += 9) {
    one.fromArray(array, corner);
    two.fromArray(array, corner + 3).sub(one);
    three.fromArray(array, corner + 6).sub(one);
    if (two.cross(three).y < -0.5) count++;
  }
  return count;
}

it('lays one whole cap on every wall of the snowy arenas, without a fold', () => {
  const walls: Outline[] = (['mirror', 'santa'] as const).flatMap((id) => {
    const map = compile(id);
    return map?.obstacles.flatMap(({ poly }) => (poly ? [drawnToBorder(poly, map)] : [])) ?? [];
  });
  // Without this, an empty list of walls would let the loop pass almost unchecked.
  expect(walls.length).toBeGreaterThan(20);
  for (const [index, outline] of [...walls, rectangleOutline({ x: 0, y: 0 }, 400, 22)].entries()) {
    const bench = new Workbench(randomStream(index), false);
    const cap = capWithSnow(bench, outline, 50);
    // The single 0 stands for exactly one part with no face turned over; the index shows which
    // wall failed.
    expect([index, cap !== undefined, bench.parts.map(facesTurnedOver)]).toEqual([index, true, [0]]);
    for (const { x, y } of cap?.flat ?? []) expect(signedDistance(x, y, outline)).toBeGreaterThan(0);
  }
  // So small a girth puts the fit far below LEAST_FIT.
  const speck = rectangleOutline({ x: 0, y: 0 }, 1, 1);
  expect(capWithSnow(new Workbench(randomStream(1), false), speck, 50)).toBeUndefined();
});
