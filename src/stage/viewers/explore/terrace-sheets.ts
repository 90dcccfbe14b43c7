// The level land of each step, as a sheet that shows another part of the ground's picture than the one below it.
import { type BufferGeometry, Shape, ShapeGeometry, Vector2 } from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
import type { Terrace } from '../protocol/explore-cliff';

/**
 * All in one flat shape, for a material whose picture covers a square of this side around the origin. It must not test
 * depths: the higher sheets are drawn after those that they cover.
 */
export function terraceSheets(terraces: readonly Terrace[], side: number): BufferGeometry {
  return mergeGeometries(
    terraces.map(({ edge, shift }) => {
      const outline = new Shape(edge.map(({ x, y }) => new Vector2(x, -y)));
      const sheet = new ShapeGeometry(outline).rotateX(-Math.PI / 2);
      const places = sheet.getAttribute('position');
      const picture = sheet.getAttribute('uv');
      for (let index = 0; index < places.count; index++) {
        const [x, y] = [places.getX(index) - shift.x, places.getZ(index) - shift.y];
        picture.setXY(index, 0.5 + x / side, 0.5 - y / side);
      }
      return sheet;
    }),
  );
}
