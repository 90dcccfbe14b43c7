// The bushes that fighters hide in: plump lobes shingled with leaves, in the colours of the map's own cover
// sprites, with a few things that belong to the map. Leaves come first, so that nobody takes one for a wall.
import { BufferGeometry, type Color, Float32BufferAttribute, type Vector3 } from 'three';
import { clamp01, smoothstep, TAU, times } from '../../src/game/core/numbers';
import { colorMix, hexColor, shaded } from '../../src/stage/kit3d/geometry/colors';
import type { Colourer } from '../../src/stage/kit3d/props/mesh/mesh-builder';
import { smoothSphere } from '../../src/stage/kit3d/props/mesh/shapes';
import { across, around, moved, placed, point, unit } from '../../src/stage/kit3d/props/mesh/space';
import type { PropBuildContext, Recipe } from '../../src/stage/kit3d/props/recipes/context';
import type { Lobe } from '../../src/stage/kit3d/props/recipes/foliage';

/** A place on the bush's surface. */
export interface Seat {
  at: Vector3;
  normal: Vector3;
}

export interface BushLook {
  /** Deep in the bush, on its flanks, and in the sun. */
  tones: readonly [number, number, number];
  leaf: keyof typeof LEAVES;
  /** Lies on what faces up. */
  snow?: number;
  /** Adds flowers, fruit and the like; `seats` are spread over the top and the flanks. */
  ornament?(context: PropBuildContext, seats: readonly Seat[]): void;
}

export interface BushSize {
  /** Over a footprint of 1. */
  height: number;
  leafLength: number;
  lobes: number;
}

/** A leaf's outline as shares of its length: along, aside and up. The first point is the root. */
const LEAVES = {
  round: {
    outline: [
      [0, 0, -0.05],
      [0.38, 0.4, 0],
      [0.8, 0.3, 0.06],
      [1, 0, 0.1],
      [0.8, -0.3, 0.06],
      [0.38, -0.4, 0],
    ],
    rib: [0.52, 0, 0.17],
    spacing: 0.62,
  },
  pointed: {
    outline: [
      [0, 0, -0.05],
      [0.45, 0.33, 0.04],
      [1.15, 0, 0.34],
      [0.45, -0.33, 0.04],
    ],
    rib: [0.5, 0, 0.21],
    spacing: 0.52,
  },
};
const GOLDEN_ANGLE = Math.PI * (3 - Math.sqrt(5));
const SEAT_GAP = 0.2;

export function leafyBush(look: BushLook, { height, leafLength, lobes: count }: BushSize): Recipe {
  return (context) => {
    const lobes = heapLobes(context, height, count);
    // A bush over its budget gets fewer and larger leaves, so it never goes bald.
    const length = leafLength / context.d ** 0.25;
    const seats = lobes.flatMap((lobe) => seatsOn(lobe, lobes, LEAVES[look.leaf].spacing * length));
    for (const lobe of lobes) addCore(context, look, lobe, lobes);
    for (const seat of seats) addLeaf(context, look, seat, length, height);
    look.ornament?.(context, spreadOut(context, seats, LEAVES[look.leaf].rib[2] * 2.4 * length));
  };
}

/** A skirt of lobes on the ground, and one or three on top of it. */
function heapLobes({ rng }: PropBuildContext, height: number, count: number): Lobe[] {
  const skirt = Array.from({ length: count }, (_, k): Lobe => {
    const size = rng.r(0.17, 0.21);
    const rise = height * rng.r(0.3, 0.38);
    const centre = around((k / count) * TAU + rng.off(0.2), 0.46 - size, rise * rng.r(0.55, 0.85));
    return { centre, radii: point(size, rise, size) };
  });
  const crown = [1, 0.88, 0.8].map((reach, k): Lobe => {
    const size = rng.r(0.19, 0.22);
    const rise = height * 0.38;
    const centre = around((k / 3) * TAU + rng.off(0.4), rng.r(0.11, 0.14), 0.96 * height * reach - rise);
    return { centre, radii: point(size, rise, size) };
  });
  return [...skirt, ...crown];
}

/** Evenly spaced places on the part of a lobe that can be seen from above. */
function seatsOn(lobe: Lobe, lobes: readonly Lobe[], spacing: number): Seat[] {
  const { x, y } = lobe.radii;
  const count = Math.round((2 * TAU * (x * (x + 2 * y))) / 3 / spacing ** 2);
  return Array.from({ length: count }, (_, k) => {
    const up = 1 - (2 * (k + 0.5)) / count;
    const direction = around(k * GOLDEN_ANGLE + 40 * x, Math.sqrt(1 - up * up), up);
    const at = direction.clone().multiply(lobe.radii).add(lobe.centre);
    return { at, normal: direction.divide(lobe.radii).normalize() };
  }).filter(({ at, normal }) => at.y > 0.06 && normal.y > -0.3 && !buried(at, lobe, lobes, 0.97));
}

function buried(at: Vector3, own: Lobe, lobes: readonly Lobe[], depth: number): boolean {
  return lobes.some(
    (lobe) => lobe !== own && at.clone().sub(lobe.centre).divide(lobe.radii).length() < depth,
  );
}

/** The dark body behind the leaves, without the faces that nobody sees. */
function addCore({ builder }: PropBuildContext, look: BushLook, lobe: Lobe, lobes: readonly Lobe[]): void {
  const core = smoothSphere(1).applyMatrix4(placed(lobe.centre, [0, 0, 0], lobe.radii.toArray()));
  core.computeVertexNormals();
  const position = core.getAttribute('position');
  const hidden = (vertex: number) => {
    const at = point(0, 0, 0).fromBufferAttribute(position, vertex);
    return at.y <= 0 || buried(at, lobe, lobes, 0.95);
  };
  const index = Array.from(core.index?.array ?? []);
  core.setIndex(
    index.filter((_, corner) => !index.slice(corner - (corner % 3), corner - (corner % 3) + 3).every(hidden)),
  );
  times(position.count, (vertex) => position.setY(vertex, Math.max(0, position.getY(vertex))));
  builder.add(core, undefined, ({ n }, colour) => {
    colour.copy(colorMix(look.tones[0], look.tones[1], 0.55 * clamp01(n.y)));
    return 0;
  });
}

/** Leaves hang downhill like shingles. Their normals lean on the lobe's, so the bush is lit as one soft mass. */
function addLeaf(
  context: PropBuildContext,
  look: BushLook,
  seat: Seat,
  length: number,
  height: number,
): void {
  const { rd } = context;
  const { outline, rib } = LEAVES[look.leaf];
  const { normal } = seat;
  const downhill = unit(normal.x * normal.y, normal.y * normal.y - 1, normal.z * normal.y);
  const along = moved(downhill, across(normal, rd.angle()), 0.45).normalize();
  const side = normal.clone().cross(along);
  const size = length * rd.r(0.85, 1.15);
  const lifted = rd.r(0.08, 0.26);
  const corners = [...outline, rib];
  const points = corners.map(([forward, aside, up]) => {
    const at = moved(seat.at, along, size * (forward - 0.4)).addScaledVector(side, size * aside);
    at.addScaledVector(normal, size * (up + lifted * forward));
    return at.setY(Math.max(0.004, at.y));
  });
  const normals = corners.flatMap(([forward, aside]) =>
    moved(normal, side, 1.1 * aside)
      .addScaledVector(along, 0.6 * (forward - 0.6))
      .normalize()
      .toArray(),
  );
  const reach = corners.map(([forward]) => forward);
  const leaf = new BufferGeometry()
    .setFromPoints(points)
    .setIndex(outline.flatMap((_, k) => [outline.length, (k + 1) % outline.length, k]))
    .setAttribute('normal', new Float32BufferAttribute(normals, 3))
    .setAttribute('disp', new Float32BufferAttribute(reach, 1));
  context.builder.add(leaf, undefined, leafPaint(context, look, seat, height));
}

function leafPaint({ rd }: PropBuildContext, look: BushLook, { at, normal }: Seat, height: number): Colourer {
  const [deep, flank, sunny] = look.tones;
  const sun = 0.5 * smoothstep(-0.1, 1, normal.y) + 0.5 * (at.y / height) + rd.off(0.14);
  const green =
    sun < 0.45 ? colorMix(deep, flank, 0.35 + 1.45 * sun) : colorMix(flank, sunny, 1.9 * (sun - 0.45));
  const snowed = look.snow !== undefined && normal.y + rd.off(0.16) > 0.56;
  const tip: Color = snowed ? hexColor(look.snow ?? 0) : green;
  const root = snowed ? colorMix(tip, sunny, 0.6) : shaded(colorMix(deep, green, 0.55), 0.8);
  return ({ disp }, colour) => {
    colour.lerpColors(root, tip, smoothstep(0, 0.85, disp));
    return 0;
  };
}

/** Seats that face the sky and keep their distance, in a seeded order, lifted clear of the leaves. */
function spreadOut({ rng }: PropBuildContext, seats: readonly Seat[], lift: number): Seat[] {
  const open = seats.filter(({ at, normal }) => normal.y > 0.35 && at.y > 0.15);
  const chosen: Seat[] = [];
  times(open.length, () => {
    const seat = rng.pick(open);
    if (chosen.every(({ at }) => at.distanceTo(seat.at) > SEAT_GAP)) chosen.push(seat);
  });
  return chosen.map(({ at, normal }) => ({ at: moved(at, normal, lift), normal }));
}
