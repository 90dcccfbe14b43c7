// Round and rough shapes for `MeshBuilder.add`: balls, blobs, rocks, lathes, tubes and crystal shafts.
import {
  BufferGeometry,
  type Curve,
  Float32BufferAttribute,
  IcosahedronGeometry,
  LatheGeometry,
  Vector2,
  Vector3,
} from 'three';
import { fbm3 } from '../../../../game/core/noise';
import { TAU } from '../../../../game/core/numbers';
import { firstEquals } from '../../geometry/equal-corners';
import { deform } from '../../geometry/solids';
import type { PropRandom } from './prop-random';
import { around, moved, point, sideOf, unit } from './space';

/**
 * Without `cuts` the number of flat faces is drawn by chance. `size` scales the finished rock, on
 * top of the three stretches.
 */
export interface RockOptions {
  detail: number;
  cuts?: number;
  sx?: number;
  sy?: number;
  sz?: number;
  rough?: number;
  size?: number;
}

interface Tube {
  geo: BufferGeometry;
  /**
   * One more ring than the tube has segments, each with `sides` points and no repeat of the first.
   */
  rings: Vector3[][];
  /** Of each ring: its middle and the curve's direction there. */
  frames: { p: Vector3; T: Vector3; n: Vector3; b: Vector3 }[];
}

type Pair = readonly [number, number];

interface ShaftOptions {
  sides: number;
  r: number;
  h: number;
  /** Share of the height and factor on the radius, between foot and tip. */
  rings: readonly Pair[];
  /**
   * A share of the radius: 0.1 lets a rib stand up to a tenth further in or out.
   */
  jit: number;
  /**
   * The sideways shift in x and z at full height. It grows with the square of the height, so the
   * foot stays upright.
   */
  bend?: Pair;
  tip: Pair;
}

const WELD_STEPS = 10000;
/**
 * One welded sphere for each detail, kept for reuse. Callers get clones because they deform and
 * release what they are given.
 */
const spheres = new Map<number, BufferGeometry>();

/**
 * Releases its input and keeps positions only, so normals and other attributes are lost. Shared
 * vertices let normals computed later run smoothly across the faces.
 */
export function weldPositions(geometry: BufferGeometry): BufferGeometry {
  const { index } = geometry;
  const position = geometry.getAttribute('position');
  const vertices = Array.from({ length: index?.count ?? position.count }, (_, corner) =>
    new Vector3().fromBufferAttribute(position, index?.getX(corner) ?? corner),
  );
  // Positions are compared in steps of 1/10000: 0.50001 and 0.50003 both become 5000 and weld.
  const places = vertices.flatMap((vertex) => vertex.clone().multiplyScalar(WELD_STEPS).round().toArray());
  const points: Vector3[] = [];
  const slots: number[] = [];
  // A corner seen before reuses the slot of its first match, and a new one takes the next slot.
  // Corners A, B, A give the slots 0, 1, 0 and the points A, B.
  firstEquals(Float32Array.from(places), 3).forEach((first, corner) => {
    slots.push(first < corner ? slots[first] : points.push(vertices[corner]) - 1);
  });
  geometry.dispose();
  return new BufferGeometry().setFromPoints(points).setIndex(slots);
}

export function smoothSphere(detail: number): BufferGeometry {
  const sphere = spheres.get(detail) ?? weldPositions(new IcosahedronGeometry(1, detail));
  spheres.set(detail, sphere);
  return sphere.clone();
}

/** Lets `move` change every vertex; what it returns becomes the vertex's `disp`. */
export function sculpt(shape: BufferGeometry, move: (vertex: Vector3) => number): BufferGeometry {
  const values: number[] = [];
  // The values are matched to vertices by order alone, so this relies on `deform` visiting each
  // vertex once, in order.
  deform(shape, (vertex) => values.push(move(vertex)));
  return shape.setAttribute('disp', new Float32BufferAttribute(values, 1));
}

export function noisyBlob(rng: PropRandom, detail: number, amp = 0.28, freq = 1.5): BufferGeometry {
  const seed = rng.i(0, 900);
  return sculpt(smoothSphere(detail), (vertex) => {
    const noise = fbm3(vertex.x * freq + seed, vertex.y * freq, vertex.z * freq, seed);
    // A noise of 0.5 leaves the vertex in place. With an `amp` of 0.28, a noise of 0.75 moves it
    // out by 0.14.
    vertex.multiplyScalar(1 + (noise - 0.5) * 2 * amp);
    return noise;
  });
}

/** Its flat bottom lies a little below the ground. */
export function noisyRock(rng: PropRandom, options: RockOptions): BufferGeometry {
  const { detail, sx = 1, sy = 1, sz = 1, rough = 1, size = 1 } = options;
  // The order of draws is part of the result: the count, four numbers for each plane, then the
  // seed. Passing `cuts` skips the first draw and so changes the rest of the rock too.
  const planes = Array.from({ length: options.cuts ?? rng.i(3, 6) }, () => ({
    normal: unit(rng.off(1), rng.r(-0.3, 1), rng.off(1)),
    offset: rng.r(0.66, 0.86),
  }));
  const seed = rng.i(0, 900);
  return sculpt(smoothSphere(detail), (vertex) => {
    const noise = fbm3(vertex.x * 1.3 + seed, vertex.y * 1.3, vertex.z * 1.3, seed);
    vertex.multiplyScalar(1 + (noise - 0.5) * 0.7 * rough);
    // A vertex beyond a plane is pushed back onto it, which leaves a flat face. At 1.0 along the
    // normal with an offset of 0.8, it moves back by 0.2.
    for (const { normal, offset } of planes)
      vertex.addScaledVector(normal, -Math.max(0, vertex.dot(normal) - offset));
    // Heights under -0.6 are levelled before the shift, so the bottom lies at -0.04 times `sy` and
    // `size`.
    vertex.set(vertex.x * sx, (Math.max(vertex.y, -0.6) + 0.56) * sy, vertex.z * sz).multiplyScalar(size);
    return noise;
  });
}

/** A profile of radius and height turned about the vertical axis, welded; `disp2` is the way round. */
export function lathe(profile: readonly Pair[], segments: number): BufferGeometry {
  const outline = profile.map(([radius, height]) => new Vector2(radius, height));
  // Welding closes the seam where the lathe repeats its first column, so `disp2` falls from near 1
  // back to 0 across the last facet.
  const shape = weldPositions(new LatheGeometry(outline, segments));
  const turns: number[] = [];
  // The angle comes as -0.5 to 0.5 of a turn, and the remainder lifts it to 0 up to 1: a quarter
  // turn back becomes 0.75.
  deform(shape, ({ x, z }) => turns.push((Math.atan2(z, x) / TAU + 1) % 1));
  return shape.setAttribute('disp2', new Float32BufferAttribute(turns, 1));
}

export function widen(vertex: Vector3, factor: number): void {
  vertex.x *= factor;
  vertex.z *= factor;
}

/** Open at both ends. `radius` gets the shares of the way along and round, which become `disp` and `disp2`. */
export function curveTube(
  curve: Curve<Vector3>,
  segments: number,
  sides: number,
  radius: (along: number, round: number) => number,
): Tube {
  const frames = tubeFrames(curve, segments);
  const rings = frames.map(({ p, n, b }, ring) =>
    Array.from({ length: sides }, (_, side) => {
      // `along` runs from 0 to 1 with both ends, while `round` stops short of 1 because the ring
      // closes on its first point.
      const reach = radius(ring / segments, side / sides);
      const angle = (TAU * side) / sides;
      return moved(p, n, Math.cos(angle) * reach).addScaledVector(b, Math.sin(angle) * reach);
    }),
  );
  const points = rings.flat();
  const measure = (share: (vertex: number) => number) =>
    new Float32BufferAttribute(
      points.map((_, vertex) => share(vertex)),
      1,
    );
  // Points lie ring by ring, so the vertex number gives both measures: with 6 sides, vertex 14 is
  // in ring 2 at side 2.
  const along = measure((vertex) => Math.floor(vertex / sides) / segments);
  const round = measure((vertex) => (vertex % sides) / sides);
  const geo = new BufferGeometry().setFromPoints(points).setIndex(bandIndex(segments, sides));
  geo.setAttribute('disp', along).setAttribute('disp2', round).computeVertexNormals();
  return { geo, rings, frames };
}

/** A faceted shaft that ends in a point, open below; `disp` is the share of its height. */
export function ringedShaft(rng: PropRandom, options: ShaftOptions): BufferGeometry {
  const { sides, r, h, rings, jit, bend = [0, 0], tip } = options;
  // Most of the jitter is the same all the way up, which keeps the facets long and flat.
  const ribs = Array.from({ length: sides }, () => 1 + rng.off(jit));
  const axisAt = (share: number) => point(bend[0] * share ** 2, h * share, bend[1] * share ** 2);
  // The foot ring is added in front, so `rings` must rise from there. An empty list sets the point
  // straight on the foot.
  const points = [[0, 1], ...rings].flatMap(([share, width]) =>
    ribs.map((rib, side) =>
      around((-TAU * side) / sides, r * width * rib * (1 + rng.off(0.35 * jit))).add(axisAt(share)),
    ),
  );
  const apex = points.push(axisAt(1).add(point(tip[0], 0, tip[1]))) - 1;
  // The last ring lies just before the apex. With 6 sides and two rings the apex is 18, and the
  // last facet joins 17, 12 and 18.
  const crown = ribs.flatMap((_, side) => [apex - sides + side, apex - sides + ((side + 1) % sides), apex]);
  const shaft = new BufferGeometry().setFromPoints(points);
  return sculpt(shaft.setIndex([...bandIndex(rings.length, sides), ...crown]), ({ y }) => y / h);
}

function tubeFrames(curve: Curve<Vector3>, segments: number): Tube['frames'] {
  let n: Vector3 | undefined;
  return Array.from({ length: segments + 1 }, (_, ring) => {
    const T = curve.getTangentAt(ring / segments);
    // Each ring takes over the last side vector, less its part along the new tangent, so the tube
    // does not twist suddenly. The rings must be built in order, and close enough that the curve
    // turns less than a quarter between them.
    n = n ? moved(n, T, -n.dot(T)).normalize() : sideOf(T);
    return { p: curve.getPointAt(ring / segments), T, n, b: T.clone().cross(n) };
  });
}

/**
 * Needs `bands + 1` rings of points. `next` wraps within its own ring: with 6 sides, 11 is
 * followed by 6, giving the triangles 11, 6, 17 and 6, 12, 17.
 */
function bandIndex(bands: number, sides: number): number[] {
  const index: number[] = [];
  for (let here = 0; here < bands * sides; here++) {
    const next = here - (here % sides) + ((here + 1) % sides);
    index.push(here, next, here + sides, next, next + sides, here + sides);
  }
  return index;
}
