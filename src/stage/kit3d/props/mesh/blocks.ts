// Cut stone for `MeshBuilder.add`: chipped blocks, the stones of an arch and fluted column drums.
import {
  BoxGeometry,
  BufferGeometry,
  CylinderGeometry,
  Float32BufferAttribute,
  Triangle,
  Vector3,
} from 'three';
import { TAU } from '../../../../game/core/numbers';
import { deform } from '../../geometry/solids';
import { sculpt, widen } from './shapes';
import { point } from './space';

/**
 * Lengths share one unit and `sweep` is in radians. The block is a unit one, so its y from -0.5 to
 * 0.5 covers the whole `sweep` and its x the whole `radialDepth`.
 */
export interface ArchStone {
  midRadius: number;
  radialDepth: number;
  sweep: number;
  depth: number;
}

const AXES = [0, 1, 2];
const SIGNS = [-1, 1];
const ROUND_A_FACE = [
  [-1, -1],
  [1, -1],
  [1, 1],
  [-1, 1],
];
const FLUTE_DEPTH = 0.93;

/** `chips` holds 0 to 1 for each corner: 1 for +x, plus 2 for +y, plus 4 for +z. `disp` is 0 on bevels. */
export function chamferBox(
  half: Vector3,
  bevel: number,
  chamfered: boolean,
  chips: readonly number[] = [],
): BufferGeometry {
  // A corner at +x, -y, +z reads entry 1 + 0 + 4 = 5. Missing entries count as 0, so an empty list
  // leaves the block whole.
  const chipAt = ({ x, y, z }: Vector3) => chips[Number(x > 0) + 2 * Number(y > 0) + 4 * Number(z > 0)] ?? 0;
  if (!chamfered) {
    return sculpt(new BoxGeometry(2 * half.x, 2 * half.y, 2 * half.z), (vertex) => {
      vertex.multiplyScalar(1 - 0.25 * chipAt(vertex));
      return 1;
    });
  }
  // Each corner is asked for three points, one for each face that meets there. With a half size of
  // 1 and a bevel of 0.1, the x face gets (1, 0.9, 0.9). A chip scales all three alike, so faces,
  // strips and tips still meet.
  return bevelledBox((signs, fullAxis) =>
    half
      .clone()
      .subScalar(bevel)
      .setComponent(fullAxis, half.getComponent(fullAxis))
      .multiply(signs)
      .multiplyScalar(1 - 0.3 * chipAt(signs)),
  );
}

/** Bends a unit block: x runs across the ring, y along it and z through the wall. */
export function bendArch(block: BufferGeometry, arch: ArchStone): BufferGeometry {
  return deform(block, (vertex) => {
    // With a `midRadius` of 2 and a `radialDepth` of 0.5, x = 0.5 lies at radius 2.25. Taking
    // `midRadius` off again below keeps the stone's middle at the origin instead of on the ring.
    const radius = arch.midRadius + vertex.x * arch.radialDepth;
    const angle = vertex.y * arch.sweep;
    vertex.set(radius * Math.cos(angle) - arch.midRadius, radius * Math.sin(angle), vertex.z * arch.depth);
  });
}

export function columnDrum(bottom: number, top: number, height: number, sides: number): BufferGeometry {
  return sculpt(new CylinderGeometry(top, bottom, height, sides), (vertex) => {
    // Adding `sides` keeps the number positive, as the remainder of a negative odd number would be
    // -1 and miss the test. With 12 sides, -30 degrees gives -1 + 12 = 11, a flute. Ridges and
    // flutes alternate all the way round only if `sides` is even.
    const segment = Math.round((Math.atan2(vertex.x, vertex.z) / TAU) * sides + sides);
    if (segment % 2 === 1) widen(vertex, FLUTE_DEPTH);
    return 1;
  });
}

function bevelledBox(corner: (signs: Vector3, fullAxis: number) => Vector3): BufferGeometry {
  const points: Vector3[] = [];
  const faceFlags: number[] = [];
  const addPolygon = (corners: Vector3[], outward: Vector3, flag: number): void => {
    for (let k = 2; k < corners.length; k++) {
      const triangle = [corners[0], corners[k - 1], corners[k]];
      const normal = Triangle.getNormal(triangle[0], triangle[1], triangle[2], new Vector3());
      // With a bevel of 0 the strips and tips collapse to triangles without area, which are
      // dropped here.
      if (normal.lengthSq() === 0) continue;
      // Winding is settled by `outward`, so callers need only list corners in order round the
      // polygon, in either direction.
      points.push(...(normal.dot(outward) < 0 ? triangle.reverse() : triangle));
      faceFlags.push(flag, flag, flag);
    }
  };
  for (const axis of AXES) {
    const [second, third] = [(axis + 1) % 3, (axis + 2) % 3];
    const signs = (own: number, a: number, b: number) =>
      new Vector3().setComponent(axis, own).setComponent(second, a).setComponent(third, b);
    for (const side of SIGNS) {
      const face = ROUND_A_FACE.map(([a, b]) => corner(signs(side, a, b), axis));
      addPolygon(face, signs(side, 0, 0), 1);
    }
    for (const [a, b] of ROUND_A_FACE) {
      // The same four sign pairs walk round the strip: the first sign picks the end of the edge,
      // the second which of the two adjoining faces lends the point.
      const strip = ROUND_A_FACE.map(([end, face]) => corner(signs(end, a, b), face < 0 ? second : third));
      addPolygon(strip, signs(0, a, b), 0);
    }
  }
  for (const signs of SIGNS.flatMap((y) => ROUND_A_FACE.map(([x, z]) => point(x, y, z)))) {
    const tip = AXES.map((axis) => corner(signs, axis));
    addPolygon(tip, signs, 0);
  }
  const box = new BufferGeometry().setFromPoints(points);
  return box.setAttribute('disp', new Float32BufferAttribute(faceFlags, 1));
}
