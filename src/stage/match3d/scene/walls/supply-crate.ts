// The supply crate that stands on the crate obstacles of duel arenas.
import {
  BoxGeometry,
  type BufferGeometry,
  CylinderGeometry,
  type Material,
  type Mesh,
  TorusGeometry,
} from 'three';
import { RoundedBoxGeometry } from 'three/addons/geometries/RoundedBoxGeometry.js';
import type { ArenaObstacle } from '../../../../game/sim';
import { bakePiece, type FormationPart, hexColor, mergeAll, withInk } from '../../../kit3d/geometry';
import { SolidMesh } from '../../scenery/culling';
import { selfLitPaint } from '../../scenery/self-lit-paint';

/** The obstacle radius that the model is drawn for. */
export const SUPPLY_CRATE_RADIUS = 32;
export const SUPPLY_CRATE_PAINT = {
  sage: 0xb0cc8c,
  sageDark: 0x283c28,
  steel: 0x98a2ac,
  steelDark: 0x48505c,
  mustard: 0xd89420,
  rope: 0xb99763,
};

const INK = 1.7;

/** All crates of one maker share a geometry and a material, made with the first: most arenas have none. */
export function supplyCrateMaker(): (obstacle: ArenaObstacle) => Mesh {
  let shared: { geometry: BufferGeometry; material: Material } | undefined;
  return ({ x, y, r, rot = 0 }) => {
    shared ??= { geometry: crateGeometry(), material: selfLitPaint({ vertexColors: true }) };
    const mesh = new SolidMesh(shared.geometry, shared.material);
    mesh.name = 'supplycrate';
    mesh.position.set(x, 0, y);
    mesh.rotation.y = -rot;
    mesh.scale.setScalar(r / SUPPLY_CRATE_RADIUS);
    return mesh;
  };
}

function crateGeometry(): BufferGeometry {
  const paints = SUPPLY_CRATE_PAINT;
  const parts: FormationPart[] = [];
  const add = (piece: BufferGeometry, paint: number, x: number, y: number, z = 0) => {
    const color = hexColor(paint);
    bakePiece(parts, piece.translate(x, y, z), () => color, 50);
  };
  add(new RoundedBoxGeometry(76, 24, 54, 1, 1.6), paints.sageDark, 0, 12);
  add(new RoundedBoxGeometry(77.5, 4, 55.5, 1, 1), paints.sageDark, 0, 2);
  add(new RoundedBoxGeometry(72, 7, 50, 1, 2.4), paints.sageDark, 0, 25);
  // Only the body has an ink line: round every band and bolt there would be too many.
  const body = parts.splice(0).map((part) => withInk(part.deleteAttribute('aGlow'), INK));
  add(new RoundedBoxGeometry(53.2, 3, 40.5, 1, 1.4), paints.sage, 0, 29.2);
  for (const side of [-1, 1]) {
    add(new RoundedBoxGeometry(5.5, 26, 55.5, 1, 1), paints.steel, 30 * side, 14);
    add(new BoxGeometry(5.5, 2.2, 52), paints.steelDark, 30 * side, 30.4);
    add(
      new TorusGeometry(5.2, 1.1, 5, 10, Math.PI).rotateZ(Math.PI).rotateY(Math.PI / 2),
      paints.rope,
      39.4 * side,
      16.5,
    );
    add(new BoxGeometry(41.8, 4.2, 0.8), paints.mustard, 0, 13.5, 27.5 * side);
    for (const [y, z] of [
      [8, -28.4],
      [8, 28.4],
      [20, -28.4],
      [20, 28.4],
    ]) {
      add(new CylinderGeometry(1.5, 1.7, 1.2, 6).rotateX(Math.PI / 2), paints.steelDark, 30 * side, y, z);
    }
  }
  for (const x of [-9, 0, 9]) add(new BoxGeometry(5.5, 0.7, 11).rotateY(0.6), paints.mustard, x, 31.1);
  return mergeAll([...body, mergeAll(parts).deleteAttribute('aGlow')]);
}
