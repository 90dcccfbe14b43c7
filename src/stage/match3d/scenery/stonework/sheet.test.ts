/*
 * Checks that hollowing a sheet drops whole triangles and moves positions, colours and glow
 * together.
 */
import { Color, Vector3 } from 'three';
import { expect, it } from 'vitest';
import { Sheet } from './sheet';

it('leaves out only what lies wholly within a ball, and keeps the colours of the rest', () => {
  const sheet = new Sheet();
  const lay = (x: number, size: number, red: number) =>
    sheet.face(
      ...[0, 1, 2].map((corner) => ({
        at: new Vector3(x + size * (corner % 2), 0, size * (corner >> 1)),
        color: new Color(red, 0, 0),
      })),
    );
  // The first and last triangles fit inside a ball; the second has only one corner in it and must
  // stay.
  lay(0, 1, 0.1);
  lay(0, 9, 0.2);
  lay(20, 1, 0.3);
  lay(10, 1, 0.4);
  sheet.hollow([0, 10].map((x) => ({ centre: new Vector3(x, 0, 0), radius: 2 })));
  const part = sheet.part();
  // Corners 0 and 3 begin the two triangles that remain.
  const corners = [0, 3].map((first) => [
    part.getAttribute('position').getX(first),
    part.getAttribute('color').getX(first),
  ]);
  expect(part.getAttribute('aGlow').count).toBe(6);
  expect(corners).toEqual([
    [0, expect.closeTo(0.2)],
    [20, expect.closeTo(0.3)],
  ]);
});
