// What the recipes of all kits are written with: a level of detail with its stream, placing, and skins over rings.
import { BufferGeometry, type Curve, Float32BufferAttribute, type Vector3 } from 'three';
import { clamp01 } from '../../../../game/core/numbers';
import { randomStream } from '../../../../game/core/rng';
import {
  bakePiece,
  between,
  type ColorRule,
  type FormationPart,
  type GlowRule,
  placeGeometry,
  plusMinus,
  type Random,
} from '../../../kit3d/geometry';
import type { Triple } from '../../looks';

/** A full turn as the kits were modelled with it. */
export const TURN = 6.283;

interface Placing {
  at?: Triple;
  yaw?: number;
  /** Euler angles; takes the place of `yaw`. */
  turn?: Triple;
  scale?: Triple | number;
}

/** One build of one piece. Every draw shapes all later ones, so the order of calls in a recipe is part of its look. */
export class Level {
  readonly rng: Random;

  constructor(
    seed: number,
    readonly low: boolean,
  ) {
    this.rng = randomStream(seed);
  }

  byLevel<Value>(high: Value, low: Value): Value {
    return this.low ? low : high;
  }

  between(least: number, most: number): number {
    return between(this.rng, least, most);
  }

  plusMinus(reach: number): number {
    return plusMinus(this.rng, reach);
  }

  angle(): number {
    return this.rng() * TURN;
  }

  yaw(): number {
    return this.rng() * 6;
  }
}

export function integerSeed(draw: number): number {
  return Math.floor(draw * 2147483647);
}

/** Scales, turns and moves the geometry in place. */
export function xf(
  geometry: BufferGeometry,
  { at = [0, 0, 0], yaw = 0, turn = [0, yaw, 0], scale = 1 }: Placing,
): BufferGeometry {
  return placeGeometry(geometry, at, turn, scale);
}

/** The point at `angle` around the vertical axis. */
export function polar(angle: number, reach: number, height = 0): Triple {
  return [Math.cos(angle) * reach, height, Math.sin(angle) * reach];
}

/** Scales for a stone that is `flatness` times as high as it is wide. */
export function squat(size: number, flatness: number): Triple {
  return [size, flatness * size, size];
}

export function ringOf<Corner>(sides: number, cornerAt: (angle: number, side: number) => Corner): Corner[] {
  return Array.from({ length: sides }, (_, side) => cornerAt((side / sides) * TURN, side));
}

/** Joins rings that run from +x toward +z and follow each other upward. `top` closes the last one. */
export function skin(rings: readonly (readonly Triple[])[], top?: Triple): BufferGeometry {
  const positions = rings.flat(2);
  const sides = rings[0].length;
  const index: number[] = [];
  const eachSide = (ring: number, join: (corner: number, next: number) => number[]) => {
    for (let side = 0; side < sides; side++)
      index.push(...join(ring * sides + side, ring * sides + ((side + 1) % sides)));
  };
  for (let ring = 0; ring < rings.length - 1; ring++)
    eachSide(ring, (a, b) => [a, a + sides, b, b, a + sides, b + sides]);
  if (top) {
    const apex = positions.push(...top) / 3 - 1;
    eachSide(rings.length - 1, (a, b) => [a, apex, b]);
  }
  return new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(positions, 3))
    .setIndex(index);
}

/** Rings along a curve, in the order that `skin` wants. */
export function ringsAlong(
  curve: Curve<Vector3>,
  segments: number,
  sides: number,
  radiusAt: (along: number, angle: number) => number,
): Triple[][] {
  const { normals, binormals } = curve.computeFrenetFrames(segments, false);
  return normals.map((normal, ring) => {
    const centre = curve.getPointAt(ring / segments);
    const corners = ringOf(sides, (angle): Triple => {
      const radius = radiusAt(ring / segments, angle);
      return centre
        .clone()
        .addScaledVector(normal, Math.cos(angle) * radius)
        .addScaledVector(binormals[ring], Math.sin(angle) * radius)
        .toArray();
    });
    return corners.reverse();
  });
}

/** The reach from the vertical axis, and the lowest and highest point. */
export function measure(geometries: readonly BufferGeometry[]): {
  radius: number;
  bottom: number;
  top: number;
} {
  let [reach, bottom, top] = [0, Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY];
  for (const geometry of geometries) {
    const { array } = geometry.getAttribute('position');
    for (let at = 0; at < array.length; at += 3) {
      reach = Math.max(reach, array[at] ** 2 + array[at + 2] ** 2);
      bottom = Math.min(bottom, array[at + 1]);
      top = Math.max(top, array[at + 1]);
    }
  }
  return { radius: Math.sqrt(reach), bottom, top };
}

export function toTenths(value: number): number {
  return Math.round(value * 10) / 10;
}

/** Gives a shape normals, colour and glow. */
export function finish(
  shape: BufferGeometry,
  color: ColorRule,
  crease: number,
  glow?: GlowRule,
): FormationPart {
  const parts: FormationPart[] = [];
  bakePiece(parts, shape, color, crease, glow && ((x, y, z, ny) => clamp01(glow(x, y, z, ny))));
  return parts[0];
}
