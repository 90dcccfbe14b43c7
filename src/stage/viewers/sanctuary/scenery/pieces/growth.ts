// What trees and bushes are made of: foliage in bold clumps, trunks with bark, and spreading roots.
import {
  BufferGeometry,
  type Color,
  ConeGeometry,
  CylinderGeometry,
  Float32BufferAttribute,
  OctahedronGeometry,
  Vector3,
} from 'three';
import { fbm3 } from '../../../../../game/core/noise';
import { clamp01, smoothstep, TAU, times } from '../../../../../game/core/numbers';
import { deform } from '../../../../kit3d/geometry';
import type { Colourer } from '../../../../kit3d/props/mesh/mesh-builder';
import { curveTube, smoothSphere } from '../../../../kit3d/props/mesh/shapes';
import { catmullCurve, placed, point, type Triple } from '../../../../kit3d/props/mesh/space';
import { blend, DARK_LAVA, HOT_LAVA, type PieceContext, upward } from './context';

interface Clump {
  at: Triple;
  size: Triple;
  /** Between these heights leaves turn from dark to light. */
  low: number;
  high: number;
  sway?: number;
  lumps?: number;
  detail?: number;
  tint?: Color;
}

interface Trunk {
  points: readonly Triple[];
  /** Radius at the foot and at the top. */
  radius: readonly [number, number];
  flare?: number;
  sides?: number;
  paint?: Colourer;
}

/** A little past level, so that a root ends in the ground. */
const ROOT_LEAN = 1.95;
const TRUNK_SEGMENTS = 6;
const TRUNK_SWAY = 0.15;
export const GOLDEN_ANGLE = 2.4;
/** Single leaves on a clump, in shares of its radius. */
const COAT = { count: 60, length: 0.46, width: 0.14, lift: 0.07 };

/** Clumps seen close up are rounder. */
export function clumpDetail({ rich }: PieceContext): number {
  return rich ? 2 : 1;
}

export function foliage(context: PieceContext, clump: Clump): void {
  const { builder, rng, rich } = context;
  const { at, size, sway = 1, lumps = 0.24, detail = clumpDetail(context) } = clump;
  const seed = rng.i(0, 999);
  const swell = (vertex: Vector3): void => {
    const noise = fbm3(1.6 * vertex.x + seed, 1.6 * vertex.y, 1.6 * vertex.z, seed, 2);
    vertex.multiplyScalar(1 + (noise - 0.5) * 2 * lumps);
    if (vertex.y < 0) vertex.y *= 0.7;
  };
  const shape = deform(smoothSphere(detail), swell);
  shape.deleteAttribute('normal');
  const place = placed(at, [0, rng.angle(), 0], size);
  const paint = leafPaint(context, clump);
  builder.add(shape, place, paint, { sway });
  if (rich) builder.add(deform(leafCoat(), swell), place, singleLeafPaint(paint), { sway });
}

/** Pointed leaves that lie on the unit ball like tiles, tips down and a little off it. */
export function leafCoat(): BufferGeometry {
  const { count, length, width, lift } = COAT;
  const corners: Vector3[] = [];
  const tips: number[] = [];
  times(count, (index) => {
    const height = 0.96 - (1.3 * index) / count;
    const root = new Vector3(...onCircle(GOLDEN_ANGLE * index, Math.sqrt(1 - height * height), height));
    const aside = new Vector3(-root.z, 0, root.x).normalize();
    const down = root.clone().cross(aside);
    const corner = (ahead: number, side: number) =>
      root
        .clone()
        .addScaledVector(down, ahead * length)
        .addScaledVector(aside, side * width)
        .normalize()
        .multiplyScalar(1 + lift * (0.4 + ahead));
    const [left, tip, right] = [corner(0.4, -1), corner(1, 0), corner(0.4, 1)];
    corners.push(corner(0, 0), tip, left, corner(0, 0), right, tip);
    tips.push(0, 1, 0.6, 0, 0.6, 1);
  });
  const places = corners.flatMap((corner) => corner.toArray());
  return new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(places, 3))
    .setAttribute('normal', new Float32BufferAttribute(places, 3))
    .setAttribute('disp', new Float32BufferAttribute(tips, 1));
}

/** As the clump beneath, but dark at its foot and light at its tip. */
export function singleLeafPaint(paint: Colourer): Colourer {
  return (at, colour) => {
    const glow = paint(at, colour);
    colour.multiplyScalar(0.55 + 0.9 * at.disp);
    return glow;
  };
}

/** Three tones with soft, ragged borders: dark beneath, light on top, and darker again near the ground. */
function leafPaint({ palette, theme }: PieceContext, { low, high, tint }: Clump): Colourer {
  const [dark, middle, light] = palette.leaf;
  const shine = palette.glow > 0 && theme === 'void' ? 0.12 : 0;
  return ({ p, n }, colour) => {
    const height = clamp01((p.y - low) / Math.max(0.01, high - low));
    const ragged = 0.3 * (fbm3(4 * p.x, 4 * p.y, 4 * p.z, 7, 2) - 0.5);
    const lit = upward(n) + ragged;
    blend(colour, dark, middle, smoothstep(0.42, 0.7, lit));
    colour.lerp(light, smoothstep(0.78, 0.97, lit) * (0.55 + 0.45 * height));
    if (tint) colour.lerp(tint, 0.5);
    colour.multiplyScalar(palette.shade + (1 - palette.shade) * clamp01(1.4 * height));
    return shine * upward(n);
  };
}

/** Grooved along the trunk, and darker towards the foot, which lies at `foot`. */
export function bark({ palette }: PieceContext, foot = 0, height = 1): Colourer {
  const [light, dark] = palette.bark;
  return ({ p }, colour) => {
    const groove = fbm3(3.2 * Math.atan2(p.z, p.x), 1.5 * p.y, 1, 5, 2);
    const lit = clamp01((p.y - foot) / Math.max(0.2, 0.35 * height));
    blend(colour, light, dark, 0.25 + 0.55 * groove).multiplyScalar(0.68 + 0.32 * lit);
    return 0;
  };
}

/** Burnt, with embers in its cracks. */
export function emberBark({ palette }: PieceContext): Colourer {
  const [light, dark] = palette.bark;
  return ({ p }, colour) => {
    const crack = fbm3(2.4 * Math.atan2(p.z, p.x), 3 * p.y, 1, 8, 2);
    blend(colour, light, dark, 0.4).multiplyScalar(0.8 + 0.3 * crack);
    if (crack <= 0.62) return 0;
    colour.copy(crack > 0.7 ? HOT_LAVA : DARK_LAVA);
    return 0.85;
  };
}

export function trunk(context: PieceContext, options: Trunk): void {
  const { points, radius, flare = 0.6, sides = 8, paint = bark(context) } = options;
  const [foot, top] = radius;
  const { geo } = curveTube(
    catmullCurve(points),
    TRUNK_SEGMENTS,
    sides,
    (along) =>
      (foot + (top - foot) * along) * (1 + flare * (1 - along) ** 5) * (1 + 0.06 * Math.sin(17 * along)),
  );
  context.builder.add(geo, undefined, paint, { sway: TRUNK_SWAY });
}

export function roots(context: PieceContext, count: number, radius: number, length: number): void {
  const { builder, rng } = context;
  const turn = rng.angle();
  times(count, (index) => {
    const angle = turn + (index / count) * TAU + (rng() - 0.5) * 0.5;
    const reach = length * (0.8 + rng() * 0.5);
    const [x, z] = [Math.cos(angle), Math.sin(angle)];
    const middle = point(0.32 * reach * x, 0.18 * reach, 0.32 * reach * z);
    const place = placed(middle, [ROOT_LEAN * z, 0, -ROOT_LEAN * x]);
    builder.add(new ConeGeometry(radius, reach, 6), place, bark(context));
  });
}

export function branch(top: number, foot: number, length: number, sides = 7): BufferGeometry {
  return new CylinderGeometry(top, foot, length, sides);
}

/** A small cut stone: sparks, buds, flames and jewels. */
export function gem(radius: number): BufferGeometry {
  return new OctahedronGeometry(radius, 0);
}

export function onCircle(angle: number, distance: number, y = 0): Triple {
  return [Math.cos(angle) * distance, y, Math.sin(angle) * distance];
}

export function shift({ x, y, z }: Vector3, dx: number, dy: number, dz: number): Triple {
  return [x + dx, y + dy, z + dz];
}
