/*
 * Checks a square terrace against the flat ground: each corner of the sheet must show the picture
 * that the ground has there, moved by the shift. With a shift of 200 by 40 on a side of 800, u
 * falls by 0.25 and v rises by 0.05, as v runs against y.
 */
import { expect, it } from 'vitest';
import { FLAT_SQUARE } from './stage-set';
import { terraceSheets } from './terrace-sheets';

const SIDE = 800;

it('a terrace shows the ground as it lies beneath, moved by its shift', () => {
  const corners = FLAT_SQUARE.getAttribute('position');
  const edge = [0, 1, 3, 2].map((corner) => ({
    x: SIDE * corners.getX(corner),
    y: SIDE * corners.getZ(corner),
  }));
  const sheet = terraceSheets([{ edge, shift: { x: 200, y: 40 } }], SIDE);
  const [places, pictures] = [sheet.getAttribute('position'), sheet.getAttribute('uv')];
  const ground = FLAT_SQUARE.getAttribute('uv');
  for (let index = 0; index < places.count; index++) {
    // The sheet may hold its corners in another order than `edge`, so each is matched by its place
    // and not by its index.
    const corner = [0, 1, 2, 3].findIndex(
      (it) =>
        SIDE * corners.getX(it) === places.getX(index) && SIDE * corners.getZ(it) === places.getZ(index),
    );
    expect(pictures.getX(index)).toBeCloseTo(ground.getX(corner) - 200 / SIDE);
    expect(pictures.getY(index)).toBeCloseTo(ground.getY(corner) + 40 / SIDE);
  }
});
