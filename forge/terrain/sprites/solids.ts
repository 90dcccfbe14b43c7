// The solids that sprites are modelled from: ovals and bevelled convex blocks. y is up, z faces the viewer,
// and a model is about one unit across.

import { TAU } from '../../../src/game/core/numbers';
import { cross, dot, length, scale, UP, unit, type V3 } from '../../kit/vector';
import type { Rgb, Tones } from '../colour';

export type Vector = V3;

export interface Material {
  tones: Tones;
  /** Lies on the faces that look up: snow, moss, sand. */
  cap?: Tones;
  /** From 0 to 1: how much it shines by itself. */
  glow?: number;
  gloss?: number;
  /** Changes the shaded colour in place. */
  paint?: (colour: Rgb, at: Vector, normal: Vector) => void;
}

export interface Solid {
  centre: Vector;
  /** The solid lies within this distance of its centre. */
  reach: number;
  material: Material;
  /** Lighter or darker than others of its material. */
  lift?: number;
  /** How far along `towards` the line through `origin` last leaves the solid; NaN when it misses. */
  hit(origin: Vector, towards: Vector): number;
  /** Shorter than 1 on a bevel, which is how edges are found. */
  normal(at: Vector): Vector;
}

export interface Plane {
  normal: Vector;
  offset: number;
}

export const plus = (a: Vector, b: Vector, by = 1): Vector => [
  a[0] + b[0] * by,
  a[1] + b[1] * by,
  a[2] + b[2] * by,
];

/** The direction `angle` round the upright and `rise` above the ground, both in radians. */
export function heading(angle: number, rise = 0): Vector {
  return [Math.cos(angle) * Math.cos(rise), Math.sin(rise), Math.sin(angle) * Math.cos(rise)];
}

/** Three axes: along `direction`, level beside it, and the one left. */
export function axesAlong(direction: Vector): [Vector, Vector, Vector] {
  const along = unit(direction);
  const beside = Math.abs(along[1]) > 0.98 ? unit(cross(along, [0, 0, 1])) : unit(cross(along, UP));
  return [along, beside, cross(beside, along)];
}

interface OvalOptions {
  along?: Vector;
  /** Nothing of it is drawn below this height. */
  cutBelow?: number;
  /** Shaded as a piece of a tube, so that a string of them looks smooth. */
  tubular?: boolean;
  lift?: number;
}

/** `radii` go along, beside and above `options.along`, which is x unless given. */
export function oval(centre: Vector, radii: Vector, material: Material, options: OvalOptions = {}): Solid {
  const { along = [1, 0, 0], cutBelow = 0, tubular = false, lift } = options;
  const [axisX, axisY, axisZ] = axesAlong(along).map((axis, index) => scale(axis, 1 / radii[index]));
  const local = (vector: Vector): Vector => [dot(vector, axisX), dot(vector, axisY), dot(vector, axisZ)];
  return {
    centre,
    reach: Math.max(...radii),
    material,
    lift,
    hit(origin, towards) {
      const from = local(plus(origin, centre, -1));
      const way = local(towards);
      const half = dot(from, way);
      const far = (Math.sqrt(half * half - dot(way, way) * (dot(from, from) - 1)) - half) / dot(way, way);
      return origin[1] + towards[1] * far >= cutBelow ? far : Number.NaN;
    },
    normal(at) {
      const [x, y, z] = local(plus(at, centre, -1));
      return unit(plus(plus(scale(axisX, tubular ? x * 0.15 : x), axisY, y), axisZ, z));
    },
  };
}

export function ball(centre: Vector, radius: number, material: Material, lift = 0): Solid {
  return oval(centre, [radius, radius, radius], material, { lift });
}

/** A string of ovals along a bowed line from `from` over `bow` to `to`. Below 1, `thinness` makes it a leaf. */
export function stalk(
  path: readonly [from: Vector, bow: Vector, to: Vector],
  radius: (share: number) => number,
  material: Material,
  thinness = 1,
  lift = 0,
): Solid[] {
  const [from, bow, to] = path;
  const at = (share: number) =>
    plus(plus(scale(from, (1 - share) ** 2), bow, 2 * share * (1 - share)), to, share ** 2);
  const arc = length(plus(bow, from, -1)) + length(plus(to, bow, -1));
  const solids: Solid[] = [];
  for (let share = 0; share <= 1; share += Math.max(0.004, radius(share) * 0.22) / arc) {
    const width = Math.max(0.004, radius(share));
    const along = plus(at(share + 0.01), at(share), -1);
    const tubular = share > 0 && share < 0.97;
    solids.push(oval(at(share), [width, width, width * thinness], material, { along, tubular, lift }));
  }
  return solids;
}

/** What lies inside all the planes, which are measured from `centre`. */
export function hull(
  centre: Vector,
  reach: number,
  planes: readonly Plane[],
  bevel: number,
  material: Material,
  lift = 0,
): Solid {
  return {
    centre,
    reach,
    material,
    lift,
    hit(origin, towards) {
      const from = plus(origin, centre, -1);
      let enters = towards[1] > 0 ? -origin[1] / towards[1] : -Infinity;
      let leaves = Infinity;
      for (const { normal, offset } of planes) {
        const slope = dot(normal, towards);
        const crossing = (offset - dot(normal, from)) / slope;
        if (slope >= 0) leaves = Math.min(leaves, crossing);
        else enters = Math.max(enters, crossing);
      }
      return enters <= leaves ? leaves : Number.NaN;
    },
    normal(at) {
      const from = plus(at, centre, -1);
      let sum: Vector = [0, 0, 0];
      let weights = 0;
      for (const { normal, offset } of planes) {
        const weight = Math.max(0, 1 - (offset - dot(normal, from)) / bevel);
        sum = plus(sum, normal, weight);
        weights += weight;
      }
      return scale(sum, 1 / (weights || 1));
    },
  };
}

/** `half` goes along, above and beside the heading `turn`. `cut` knocks the corners off. */
export function block(
  centre: Vector,
  half: Vector,
  material: Material,
  turn = 0,
  lift = 0,
  cut = 0.012,
): Solid {
  const axes = [heading(turn), UP, heading(turn + TAU / 4)];
  const planes: Plane[] = [];
  for (let code = 0; code < 27; code++) {
    const signs = [(code % 3) - 1, (Math.floor(code / 3) % 3) - 1, Math.floor(code / 9) - 1];
    const count = signs.filter(Boolean).length;
    if (count === 0) continue;
    const normal = unit(signs.reduce<Vector>((sum, sign, index) => plus(sum, axes[index], sign), [0, 0, 0]));
    const corner =
      signs.reduce((sum, sign, index) => sum + Math.abs(sign) * half[index], 0) / Math.sqrt(count);
    planes.push({ normal, offset: corner - (count - 1) * cut * 0.6 });
  }
  return hull(centre, length(half), planes, 0.022, material, lift);
}

interface PrismOptions {
  sides?: number;
  /** Radius at the far end as a share of that at the base. */
  taper?: number;
  /** Steepness of a point at the far end; without it the end is flat. */
  point?: number;
  lift?: number;
}

/** A column, drum, log or crystal from `base` along `axis`, whose length is the prism's. */
export function prism(
  base: Vector,
  axis: Vector,
  radius: number,
  material: Material,
  options: PrismOptions = {},
): Solid {
  const { sides = 28, taper = 1, point, lift } = options;
  const [along, beside, above] = axesAlong(axis);
  const half = length(axis) / 2;
  const planes: Plane[] = [
    { normal: along, offset: half },
    { normal: scale(along, -1), offset: half },
  ];
  const through = (normal: Vector, on: Vector) =>
    planes.push({ normal: unit(normal), offset: dot(unit(normal), on) });
  for (let side = 0; side < sides; side++) {
    const angle = ((side + 0.3) / sides) * TAU;
    const outwards = plus(scale(beside, Math.cos(angle)), above, Math.sin(angle));
    through(
      plus(outwards, along, (radius * (1 - taper)) / (2 * half)),
      scale(outwards, (radius * (1 + taper)) / 2),
    );
    if (point) through(plus(scale(outwards, point), along), scale(along, half));
  }
  const widest = (radius * Math.max(1, taper)) / Math.cos(Math.PI / sides);
  return hull(
    plus(base, axis, 0.5),
    Math.hypot(half, widest),
    planes,
    Math.min(0.026, radius * 0.25, half),
    material,
    lift,
  );
}
