// Irregular primitives that rocks, ruins and plants are put together from.
import {
  BoxGeometry,
  BufferAttribute,
  BufferGeometry,
  type Curve,
  Float32BufferAttribute,
  IcosahedronGeometry,
  Vector3,
} from 'three';
import { between, plusMinus, type Random } from '../../../game/core/chance';
import { TAU } from '../../../game/core/numbers';
import { fbmNoise3, vnoise3 } from './noise';
import { deform } from './solids';

interface RockForm {
  /** Subdivision of the sphere that it is made of. */
  detail: number;
  amplitude: number;
  /** Its height for its width. */
  squash: number;
  /** Where its flat bottom lies. */
  floorY: number;
  /** How many flat facets are sliced off it. */
  cuts: number;
  octaves?: number;
}

/** A rock of about radius 1. */
export function rockGeometry(
  rng: Random,
  { detail, amplitude, squash, floorY, cuts, octaves = 4 }: RockForm,
): BufferGeometry {
  const offset = rng() * 60;
  const planes = Array.from({ length: cuts }, () => ({
    direction: new Vector3(
      plusMinus(rng, 0.5),
      0.9 * between(rng, -0.2, 0.8),
      plusMinus(rng, 0.5),
    ).normalize(),
    reach: between(rng, 0.55, 0.85),
  }));
  return deform(sphere(detail), (point) => {
    point.multiplyScalar(
      1 +
        amplitude *
          2 *
          (fbmNoise3(1.4 * point.x + offset, 1.4 * point.y, 1.4 * point.z + offset, octaves) - 0.5),
    );
    for (const { direction, reach } of planes)
      point.addScaledVector(direction, Math.min(0, reach - point.dot(direction)));
    point.y = Math.max(floorY, squash * point.y);
  });
}

const spheres = new Map<number, ArrayLike<number>>();

/** Without normals and texture places. Every rock begins as one, and dividing it anew would take longer than the rest. */
function sphere(detail: number): BufferGeometry {
  const corners = spheres.get(detail) ?? new IcosahedronGeometry(1, detail).getAttribute('position').array;
  spheres.set(detail, corners);
  return new BufferGeometry().setAttribute('position', new BufferAttribute(Float32Array.from(corners), 3));
}

/** A hewn block centred on the origin. */
export function roundedBlock(
  rng: Random,
  width: number,
  height: number,
  depth: number,
  segments = 3,
): BufferGeometry {
  const radius = 0.12 * Math.min(width, height, depth);
  const high = new Vector3(width / 2 - radius, height / 2 - radius, depth / 2 - radius);
  const low = high.clone().negate();
  const offset = rng() * 50;
  const inner = new Vector3();
  return deform(
    new BoxGeometry(width, height, depth, segments, Math.max(2, segments - 1), segments),
    (point) => {
      inner.copy(point).clamp(low, high);
      point.sub(inner).setLength(radius).add(inner);
      point.multiplyScalar(
        1 + 0.1 * (fbmNoise3(0.15 * point.x + offset, 0.15 * point.y, 0.15 * point.z, 3) - 0.5),
      );
    },
  );
}

/** A six-sided pointed spire standing on the origin, open below. */
export function stoneColumn(rng: Random, radius: number, height: number): BufferGeometry {
  const spokes = Array.from({ length: 6 }, () => between(rng, 0.86, 1.16));
  const rings = [
    { at: 0, width: 0.96 },
    { at: 0.1, width: 1.02 },
    { at: between(rng, 0.72, 0.8), width: between(rng, 0.96, 1.02) },
    { at: 0.9, width: between(rng, 0.62, 0.72) },
  ];
  const twist = plusMinus(rng, 0.15);
  const positions = rings.flatMap((ring) =>
    spokes.flatMap((spoke, index) => {
      const angle = (TAU * index) / spokes.length + twist * ring.at;
      const reach = radius * spoke * ring.width;
      return [Math.cos(angle) * reach, ring.at * height, Math.sin(angle) * reach];
    }),
  );
  positions.push(plusMinus(rng, 0.45) * radius, height, plusMinus(rng, 0.45) * radius);

  const index = ringQuads(rings.length, spokes.length);
  const apex = rings.length * spokes.length;
  const topRing = apex - spokes.length;
  for (let step = 0; step < spokes.length; step++)
    index.push(topRing + step, apex, topRing + ((step + 1) % spokes.length));
  return indexed(positions, index);
}

/** An open, slightly knobbly tube; `radiusAt` gets the curve parameter. */
export function noisyTube(
  curve: Curve<Vector3>,
  segments: number,
  sides: number,
  radiusAt: (share: number) => number,
  rng: Random,
  noise = 0.18,
): BufferGeometry {
  const { normals, binormals } = curve.computeFrenetFrames(segments, false);
  const phase = rng() * TAU;
  const positions: number[] = [];
  for (let ring = 0; ring <= segments; ring++) {
    const share = ring / segments;
    for (let side = 0; side < sides; side++) {
      const angle = (TAU * side) / sides;
      const knob = vnoise3(
        1.5 * Math.cos(angle + phase) + 5 * share,
        1.5 * Math.sin(angle + phase),
        3 * share,
      );
      const radius = radiusAt(share) * (1 + noise * (knob - 0.5));
      const point = curve.getPointAt(share).addScaledVector(normals[ring], Math.cos(angle) * radius);
      positions.push(...point.addScaledVector(binormals[ring], Math.sin(angle) * radius));
    }
  }
  // The frames turn the other way round than the rings of an upright column.
  return indexed(positions, ringQuads(segments + 1, sides).reverse());
}

function ringQuads(rings: number, sides: number): number[] {
  const index: number[] = [];
  for (let ring = 0; ring < rings - 1; ring++) {
    for (let side = 0; side < sides; side++) {
      const here = ring * sides + side;
      const next = ring * sides + ((side + 1) % sides);
      index.push(here, here + sides, next, next, here + sides, next + sides);
    }
  }
  return index;
}

function indexed(positions: number[], index: number[]): BufferGeometry {
  return new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(positions, 3))
    .setIndex(index);
}
