// Snow on a modelled bush: soft cushions on its boughs in place of single white leaves, and green below and between them.
import {
  type BufferAttribute,
  BufferGeometry,
  Color,
  Float32BufferAttribute,
  type InterleavedBufferAttribute,
  Vector3,
} from 'three';
import { smoothstep, TAU, times } from '../../../../game/core/numbers';
import { colorMix, type Tone } from '../../../kit3d/geometry';
import { packParts } from '../../scenery/stonework/packing';
import { type Corner, toward } from '../../scenery/stonework/sheet';

/** Lengths across are shares of half the bush's width, heights of its own. */
interface Cushion {
  bearing: number;
  out: number;
  radius: number;
}

interface Hoop {
  reach: number;
  lift: number;
  tone: Tone;
  /** How far its normal leans outward. */
  lean: number;
}

/** The first three grow together into one cap. Even and apart, they would look like eggs in a nest. */
const CUSHIONS: readonly Cushion[] = [
  { bearing: 4.1, out: 0.14, radius: 0.34 },
  { bearing: 0.5, out: 0.36, radius: 0.27 },
  { bearing: 2.4, out: 0.38, radius: 0.22 },
  { bearing: 3.5, out: 0.68, radius: 0.19 },
  { bearing: 5.3, out: 0.62, radius: 0.16 },
  { bearing: 1.3, out: 0.72, radius: 0.13 },
];
const SIDES = 10;
const WAVER = 0.11;
/** From the blue edge, which casts a little shade on the leaves, inward. */
const HOOPS: readonly Hoop[] = [
  { reach: 1.06, lift: 0.02, tone: 0x5c7ccc, lean: 1.5 },
  { reach: 0.8, lift: 0.15, tone: 0xd0dbfa, lean: 0.8 },
];
const TOP = { lift: 0.19, tone: 0xf2f4ff } as const;
/** Leaves this near around a place tell how high the bush is there. The highest are twigs and what hangs on them. */
const NEAR = 0.16;
const LEAF_RANK = 0.8;
/** Snow lies rather flat: over a steep side its edge stands out, by so much of its radius below its middle. */
const SAG = 0.55;
/** Between them, in the least of its three parts, a colour turns from a leaf's to snow's. */
const WHITE = [0.22, 0.6] as const;
/** Leaves so far within a cushion are never seen, also from aside, under its edge. */
const HIDDEN = 0.7;

const snowed = new WeakMap<BufferGeometry, BufferGeometry>();

/** Its leaves take `green` where they were white. The same bush gives the same geometry. */
export function snowedIn(bush: BufferGeometry, green: Tone): BufferGeometry {
  const known = snowed.get(bush);
  if (known) return known;
  const made = coverWithSnow(bush, green);
  snowed.set(bush, made);
  return made;
}

function coverWithSnow(bush: BufferGeometry, green: Tone): BufferGeometry {
  const { position, normal, color } = (bush.index ? bush.toNonIndexed() : bush).attributes;
  const points = pointsOf(position);
  const width = Math.max(...points.map(({ x }) => Math.abs(x)));
  const isHidden = (leaf: readonly Vector3[]) =>
    CUSHIONS.some(({ bearing, out, radius }) => {
      const middle = toward(bearing, out * width);
      return leaf.every(({ x, z }) => Math.hypot(x - middle.x, z - middle.z) < HIDDEN * radius * width);
    });

  const [positions, normals, colors]: number[][] = [[], [], []];
  const put = ({ at, normal: facing, color: tone }: Required<Pick<Corner, 'at' | 'normal' | 'color'>>) => {
    positions.push(...at);
    normals.push(...facing);
    colors.push(...tone);
  };
  for (let first = 0; first < points.length; first += 3) {
    const corners = [first, first + 1, first + 2];
    if (isHidden(corners.map((corner) => points[corner]))) continue;
    for (const corner of corners) {
      const leaf = new Color().fromBufferAttribute(color, corner);
      const white = smoothstep(...WHITE, Math.min(leaf.r, leaf.g, leaf.b));
      const facing = new Vector3().fromBufferAttribute(normal, corner);
      put({ at: points[corner], normal: facing, color: colorMix(leaf, green, white) });
    }
  }
  const surface = pointsOf(bush.getAttribute('position'));
  for (const cushion of CUSHIONS) for (const corner of cushionOn(surface, width, cushion)) put(corner);
  const whole = new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(positions, 3))
    .setAttribute('normal', new Float32BufferAttribute(normals, 3))
    .setAttribute('color', new Float32BufferAttribute(colors, 3))
    .setAttribute('aGlow', new Float32BufferAttribute(new Float32Array(positions.length / 3), 1));
  return packParts([whole], 0).geo;
}

function pointsOf(position: BufferAttribute | InterleavedBufferAttribute): Vector3[] {
  return times(position.count, (corner) => new Vector3().fromBufferAttribute(position, corner));
}

/** Three corners a face. */
function cushionOn(points: readonly Vector3[], width: number, { bearing, out, radius }: Cushion) {
  const middle = toward(bearing, out * width);
  const tall = Math.max(...points.map(({ y }) => y));
  const lowest = leafHeight(points, middle, NEAR * width) - SAG * radius * width;
  const corner = (angle: number, { reach, lift, tone, lean }: Hoop) => {
    const bulge = 1 + WAVER * (Math.sin(3 * angle + 2 * bearing) + 0.4 * Math.sin(5 * angle + bearing));
    const at = toward(angle, reach * bulge * radius * width).add(middle);
    at.y = Math.max(lowest, leafHeight(points, at, NEAR * width)) + lift * tall;
    return { at, normal: toward(angle, lean, 1).normalize(), color: colorMix(tone, tone, 0) };
  };
  const crest = corner(0, { reach: 0, lean: 0, ...TOP });
  const rings = HOOPS.map((hoop) => times(SIDES, (side) => corner((TAU * side) / SIDES, hoop)));
  const inner = rings[rings.length - 1];
  return times(SIDES, (side) => {
    const next = (side + 1) % SIDES;
    const bands = rings
      .slice(1)
      .flatMap((ring, index) => [
        rings[index][side],
        ring[side],
        ring[next],
        rings[index][side],
        ring[next],
        rings[index][next],
      ]);
    return [...bands, inner[side], crest, inner[next]];
  }).flat();
}

function leafHeight(points: readonly Vector3[], { x, z }: Vector3, near: number): number {
  const heights = points
    .filter((point) => Math.hypot(point.x - x, point.z - z) < near)
    .map(({ y }) => y)
    .sort((one, other) => one - other);
  return heights[Math.floor(LEAF_RANK * heights.length)] ?? 0;
}
