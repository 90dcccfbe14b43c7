// Crisp pieces that a soft body cannot give. Nearly everything is a sweep: a cross-section drawn along a curve.
import { Vector3 } from 'three';
import { ConvexHull } from 'three/addons/math/ConvexHull.js';
import { clamp, clamp01, lerp, smoothstep, TAU } from '../../../src/game/core/numbers';
import { randomStream } from '../../../src/game/core/rng';
import { ramp, rgb, type Tint } from './color';
import {
  faceted,
  glowing,
  insideOut,
  join,
  type Mesh,
  sheet,
  smoothed,
  type Vertex,
  vertex,
  woundByNormals,
} from './mesh';
import {
  add,
  along,
  cross,
  dot,
  everyWay,
  FORWARD,
  length,
  mix,
  radii,
  scale,
  spread,
  squareTo,
  step,
  stretchAt,
  sub,
  tangent,
  UP,
  unit,
  type V2,
  type V3,
} from './vector';

export interface SweepOptions {
  readonly path: readonly V3[];
  /** Half width at t, from root (0) to tip (1). */
  readonly width: (share: number) => number;
  readonly color: Tint;
  /** Half thickness as a share of the half width; 1 is round. */
  readonly thick?: number;
  /** Where the flat side looks at the root. */
  readonly face?: V3;
  /** Lifts the rims towards `face`, like a spoon. */
  readonly cup?: number;
  /** Colour that the middle of both flat sides fades to: a leaf's rib, a flame's heart. */
  readonly core?: string;
  /** A crisp change of colour: where, to what, and how deep its zigzag is. */
  readonly tip?: readonly [from: number, color: Tint, jag?: number];
  readonly rows?: number;
  readonly sides?: number;
  /** Straight stretches and hard edges, with one ring at each point of the path. */
  readonly facets?: boolean;
  readonly glow?: boolean;
}

export function sweep(options: SweepOptions): Mesh {
  const rows = options.rows ?? 8;
  const [split, tipColor, jag = 0] = options.tip ?? [1, options.color];
  const sections = [
    sweepSection(options, 0, split, Math.max(2, Math.round(rows * split)), options.color, [0, jag]),
  ];
  if (split < 1)
    sections.push(
      sweepSection(options, split, 1, Math.max(3, Math.round(rows * (1.2 - split))), tipColor, [jag, 0]),
    );
  const mesh = options.facets ? faceted(join(sections)) : join(sections);
  return options.glow ? glowing(mesh) : mesh;
}

function sweepSection(
  options: SweepOptions,
  from: number,
  to: number,
  rows: number,
  tint: Tint,
  jags: V2,
): Mesh {
  const surface = sweepSurface(options);
  const sides = options.sides ?? 8;
  const colorAt = ramp(tint);
  const core = options.core ? rgb(options.core) : undefined;
  // Rows crowd towards the tip, where an outline turns fastest.
  const shares = options.facets
    ? spread(options.path.length)
    : spread(rows + 1).map((fraction) => (to < 1 ? fraction : lerp(fraction, 1 - (1 - fraction) ** 2, 0.55)));
  const rings = shares.map((share) =>
    Array.from({ length: sides }, (_, side) => {
      const zigzag = lerp(jags[0], jags[1], share) * (side % 2 ? 1 : -1);
      const progress = lerp(from, to, share) + zigzag;
      const angle = (side / sides) * TAU;
      const heart = Math.abs(Math.sin(angle)) ** 3 * (1 - smoothstep(0.35, 0.95, progress));
      const color = core ? mix(colorAt(share), core, heart) : colorAt(share);
      return vertex(surface(progress, angle), color, {
        normal: surfaceNormal(surface, progress, angle),
        along: progress,
      });
    }),
  );
  return sheet(rings, true);
}

type Surface = (share: number, angle: number) => V3;

function sweepSurface({ path, width, thick = 1, cup = 0, face = FORWARD, facets }: SweepOptions): Surface {
  const chord = unit(sub(path[path.length - 1], path[0]));
  const forwardAt = (share: number): V3 => (facets ? chord : tangent(path, share));
  // The flat side is carried along the curve, so that spirals do not twist.
  let carried = unit(face);
  const faces = spread(33).map((share) => {
    carried = squareTo(forwardAt(share), carried);
    return carried;
  });
  return (share, angle) => {
    const [index, fraction] = stretchAt(faces.length, share);
    const forward = forwardAt(share);
    const out = squareTo(forward, mix(faces[index], faces[index + 1], fraction));
    const [corner, past] = stretchAt(path.length, share);
    const middle = facets ? mix(path[corner], path[corner + 1], past) : along(path, share);
    const half = Math.max(0, width(clamp01(share)));
    const across = Math.cos(angle);
    return step(
      step(middle, cross(out, forward), across * half),
      out,
      (Math.sin(angle) * thick + cup * across * across) * half,
    );
  };
}

function surfaceNormal(surface: Surface, place: number, angle: number): V3 {
  const share = clamp(place, 0.02, 0.975);
  const around = sub(surface(share, angle + 0.3), surface(share, angle - 0.3));
  const normal = cross(around, sub(surface(share + 0.02, angle), surface(share - 0.02, angle)));
  return length(normal) > 1e-12 ? unit(normal) : UP;
}

/** A ball or egg, coloured from the bottom up. */
export function orb(at: V3, size: number | V3, color: Tint, glow = false): Mesh {
  const [radiusX, radiusY, radiusZ] = radii(size);
  const sides = Math.max(radiusX, radiusZ) > 0.3 ? 16 : 10;
  const colorAt = ramp(color);
  const rings = spread(sides / 2 + 2).map((share) =>
    Array.from({ length: sides }, (_, side) => {
      const flat = Math.sin(share * Math.PI);
      const way: V3 = [
        Math.sin((side / sides) * TAU) * flat,
        -Math.cos(share * Math.PI),
        Math.cos((side / sides) * TAU) * flat,
      ];
      const normal = unit([way[0] / radiusX, way[1] / radiusY, way[2] / radiusZ]);
      return vertex(add(at, [way[0] * radiusX, way[1] * radiusY, way[2] * radiusZ]), colorAt(share), {
        normal,
      });
    }),
  );
  return glow ? glowing(sheet(rings, true)) : sheet(rings, true);
}

/** A turned shape around an axis, from [radius, height] pairs: caps, pots, chimneys. */
export function turned(at: V3, axis: V3, profile: readonly V2[], color: Tint, sides = 14): Mesh {
  const up = unit(axis);
  const front = squareTo(up, FORWARD);
  const colorAt = ramp(color);
  const rings = profile.map(([radius, height], row) =>
    Array.from({ length: sides }, (_, side) => {
      const angle = (side / sides) * TAU;
      const way = step(scale(front, Math.cos(angle)), cross(up, front), Math.sin(angle));
      return vertex(step(step(at, up, height), way, radius), colorAt(row / (profile.length - 1)), {
        normal: up,
      });
    }),
  );
  return smoothed(sheet(rings, true));
}

/** A ring; `tall` above 1 makes it a band. */
export function hoop(at: V3, axis: V3, radius: number, tube: number, color: Tint, tall = 1): Mesh {
  const profile = spread(7, -Math.PI, Math.PI).map(
    (angle): V2 => [radius + Math.cos(angle) * tube, Math.sin(angle) * tube * tall],
  );
  return turned(at, axis, profile, color, radius > 0.8 ? 28 : 16);
}

/** A chunk of stone with hard facets, coloured from the bottom up. */
export function chunk(at: V3, size: number | V3, color: Tint, seed: number): Mesh {
  const random = randomStream(seed);
  const [radiusX, radiusY, radiusZ] = radii(size);
  const corners = everyWay(14).map((way) => {
    const [x, y, z] = unit(add(way, [random() * 0.5 - 0.25, random() * 0.5 - 0.25, random() * 0.5 - 0.25]));
    return new Vector3(x * radiusX, y * radiusY, z * radiusZ);
  });
  const colorAt = ramp(color);
  const vertices = new ConvexHull().setFromPoints(corners).faces.flatMap(({ edge }) =>
    [edge, edge.next, edge.next.next].map((side) => {
      const { x, y, z } = side.head().point;
      return vertex(add(at, [x, y, z]), colorAt(0.5 + y / radiusY / 2));
    }),
  );
  return faceted({ vertices, triangles: vertices.map((_, index) => index) });
}

export interface PlateOptions {
  readonly middle: V3;
  /** The rim; all of it must be in sight of `middle`. */
  readonly rim: readonly V3[];
  readonly face: V3;
  readonly thick: number;
  /** Crisp zones from the middle outwards: where each ends, as a share of the way to the rim, and its colour. */
  readonly zones: readonly (readonly [end: number, color: Tint])[];
}

/** A flat cushion with two sides: moth wings, stars, lily pads, shields. */
export function plate({ middle, rim, face, thick, zones }: PlateOptions): Mesh {
  const sides = [1, -1].flatMap((side) =>
    zones.map(([end, tint], zone) => {
      const normal = scale(unit(face), side);
      const rings = spread(2).map((fraction) => {
        const share = lerp(zones[zone - 1]?.[0] ?? 0, end, fraction);
        const lift = thick * (1 - share * share);
        return rim.map((point) => {
          const tipped = unit(step(normal, unit(sub(point, middle)), share * 0.45));
          return vertex(step(mix(middle, point, share), normal, lift), ramp(tint)(fraction), {
            normal: tipped,
            along: share,
          });
        });
      });
      return woundByNormals(sheet(rings, true));
    }),
  );
  return join(sides);
}

export interface MembraneOptions {
  /** Curves from their roots outwards, neighbours side by side. */
  readonly fingers: readonly (readonly V3[])[];
  readonly color: Tint;
  /** How deep the free edge hangs between two fingers. */
  readonly scallop?: number;
  readonly rib?: string;
}

/** Skin stretched between fingers: fins, frills, sails and leather wings. */
export function membrane({ fingers, color, scallop = 0.2, rib }: MembraneOptions): Mesh {
  const colorAt = ramp(color);
  const between = [0, 0.1, 0.3, 0.5, 0.7, 0.9];
  const places = [
    ...fingers.slice(1).flatMap((_, index) => between.map((fraction) => index + fraction)),
    fingers.length - 1,
  ];
  const rows = spread(6).map((share) =>
    places.map((place) => {
      const [index, fraction] = stretchAt(fingers.length, place / (fingers.length - 1));
      const hang = 4 * fraction * (1 - fraction);
      const progress = share * (1 - scallop * hang);
      const tint = rib && hang < 0.01 ? mix(rgb(rib), colorAt(share), share * 0.4) : colorAt(share);
      return vertex(
        mix(along(fingers[index], progress), along(fingers[index + 1], progress), fraction),
        tint,
        { along: progress },
      );
    }),
  );
  const front = smoothed(sheet(rows));
  const side = (sign: number): Vertex[] =>
    front.vertices.map((corner, index) => {
      const normal = scale(corner.normal, sign);
      const body = 0.03 * (1 - Math.floor(index / places.length) / (rows.length - 1));
      return { ...corner, at: step(corner.at, normal, body), normal };
    });
  return join([{ ...front, vertices: side(1) }, insideOut({ ...front, vertices: side(-1) })]);
}

/** Lays a flat outline into space: x along `right`, y along `up`. */
export function laidOut(outline: readonly V2[], middle: V3, right: V3, up: V3, size = 1): V3[] {
  return outline.map(([x, y]) => step(step(middle, right, x * size), up, y * size));
}

/** Right and up on a surface that looks along `out`; on a back, up is forward. */
export function axesOn(out: V3): [right: V3, up: V3] {
  const up = squareTo(out, Math.abs(dot(out, UP)) > 0.9 ? FORWARD : UP);
  return [cross(up, out), up];
}
