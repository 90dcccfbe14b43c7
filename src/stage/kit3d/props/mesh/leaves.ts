// Small things drawn triangle by triangle: leaves, flowers, thorns, blades, fronds and the cut ends of wood.
import type { Color, Vector3 } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { colorMix } from '../../geometry/colors';
import type { Corner, MeshBuilder } from './mesh-builder';
import { across, moved, UP, unit } from './space';

/** What grows from `base` and changes colour on the way to its tip. */
interface Growth {
  base: Vector3;
  colours: readonly [base: Color, tip: Color];
  glow?: number;
  sway?: number;
}

/**
 * `halfWidth` and `lift` are shares of `size`, not lengths. `normal` scales the lift directly, so
 * it should have length 1.
 */
interface Leaf extends Growth {
  normal: Vector3;
  angle: number;
  size: number;
  folded?: boolean;
  halfWidth?: number;
  lift?: number;
}

export interface Thorn extends Growth {
  direction: Vector3;
  length: number;
  radius: number;
}

interface Blade extends Growth {
  direction: Vector3;
  height: number;
  width: number;
  /**
   * How far the tip is carried along `direction`, as a length and not an angle.
   */
  lean: number;
  segments?: number;
}

interface Frond extends Growth {
  direction: Vector3;
  length: number;
  halfWidth: number;
  /** 0 is straight up, a quarter turn is level. */
  pitch: number;
  /**
   * A share of `length`: the tip ends `droop` times `length` lower than a straight frond would.
   */
  droop: number;
  segments: number;
}

interface Flower {
  centre: Vector3;
  normal: Vector3;
  radius: number;
  petal: Color;
  core: Color;
  glow: number;
  petals?: number;
}

/** One band of a cut end: how far out it lies (0 to 1), and its look. */
export interface GrainRing {
  share: number;
  colour: Color;
  glow: number;
}

export function leafCard(builder: MeshBuilder, leaf: Leaf): void {
  const { base, normal, size, colours, glow = 0, sway = 0, folded = true } = leaf;
  const { halfWidth = 0.38, lift = 0.22 } = leaf;
  const along = across(normal, leaf.angle);
  const side = normal.clone().cross(along);
  const spot = (forward: number, aside: number, up: number) =>
    moved(base, along, size * forward)
      .addScaledVector(side, size * aside)
      .addScaledVector(normal, size * up);
  const root = { at: base, colour: colours[0] };
  const tip = { at: spot(1, 0, lift), colour: colours[1], glow };
  // With the default `lift` of 0.22 the midrib stands 0.128 of the size above the base, against
  // 0.04 for the edges, and this makes the fold.
  const midrib = {
    at: spot(0.55, 0, 0.04 + 0.4 * lift),
    colour: colorMix(...colours, 0.55).multiplyScalar(1.08),
    glow: 0.8 * glow,
  };
  // A folded leaf takes four triangles, a flat one two. The second half mirrors the first, and
  // `triF` winds both towards `normal`, so the corner order need not change.
  for (const aside of [halfWidth, -halfWidth]) {
    const edge = { at: spot(0.5, aside, 0.04), colour: colours[1], glow: folded ? 0.6 * glow : glow };
    builder.triF(root, edge, folded ? midrib : tip, normal, sway);
    if (folded) builder.triF(edge, tip, midrib, normal, sway);
  }
}

/**
 * A shallow cone of one triangle per petal, its hub raised by 0.28 of the radius. The last rim
 * point is a full turn on and so meets the first.
 */
export function flowerFan(builder: MeshBuilder, flower: Flower): void {
  const { centre, normal, radius, glow, petals = 5 } = flower;
  const hub = { at: moved(centre, normal, 0.28 * radius), colour: flower.core, glow };
  const rim = (k: number) => ({
    at: moved(centre, across(normal, (TAU * k) / petals), radius),
    colour: flower.petal,
    glow,
  });
  for (let k = 0; k < petals; k++) builder.triF(hub, rim(k), rim(k + 1), normal);
}

export function thornSpike(builder: MeshBuilder, thorn: Thorn): void {
  const { base, direction, colours } = thorn;
  const apex = { at: moved(base, direction, thorn.length), colour: colours[1], glow: thorn.glow };
  const foot = (k: number) => ({
    at: moved(base, across(direction, (TAU * k) / 3), thorn.radius),
    colour: colours[0],
  });
  // No facing is given, so the order of the corners alone decides which way the sides look. The
  // foot stays open and has to be hidden by what the thorn grows from.
  for (let k = 0; k < 3; k++) builder.triF(foot(k), foot(k + 1), apex, undefined, thorn.sway);
}

export function grassBlade(builder: MeshBuilder, blade: Blade): void {
  const { base, direction, height, width, lean, colours, sway = 1, segments = 3 } = blade;
  // Only x and z of `direction` count here, so it must not be vertical.
  const side = unit(-direction.z, 0, direction.x);
  const edge = (station: number, sign: number): Corner => {
    // The lean grows with the square of the share, so the blade leaves the ground upright and
    // bends near its tip. The tip reaches 0.85 of `height` and keeps 0.12 of `width`.
    const share = station / segments;
    const at = moved(base, direction, lean * share ** 2)
      .addScaledVector(UP, height * (share - 0.15 * share ** 2))
      .addScaledVector(side, sign * width * (1 - 0.88 * share) * 0.5);
    return { at, colour: colorMix(...colours, 0.9 * share) };
  };
  for (let k = 0; k < segments; k++) {
    builder.triF(edge(k, -1), edge(k, 1), edge(k + 1, -1), UP, sway);
    builder.triF(edge(k, 1), edge(k + 1, 1), edge(k + 1, -1), UP, sway);
  }
}

export function leafBlade(builder: MeshBuilder, frond: Frond): void {
  const { base, direction, length, pitch, segments, sway = 1, glow = 0 } = frond;
  const side = unit(-direction.z, 0, direction.x);
  // The width peaks at a share of about 0.44 and closes at about 0.91. The `Math.min` holds the
  // sine at its end there, as a negative sine raised to 0.62 would be NaN. Stations beyond that
  // shrink to the centre line, and `triF` drops their empty triangles.
  const stations = Array.from({ length: segments + 1 }, (_, station) => {
    const share = station / segments;
    // For a length of 1 and a droop of 0.3, a pitch of 0 ends 0.7 up, and a quarter turn ends 0.3
    // below the base.
    const rise = length * (Math.cos(pitch) * share - frond.droop * share ** 2);
    return {
      centre: moved(base, direction, length * Math.sin(pitch) * share).addScaledVector(UP, rise),
      width: frond.halfWidth * Math.sin(Math.PI * Math.min(1, 1.08 * share + 0.02)) ** 0.62,
      look: { colour: colorMix(...frond.colours, share), glow: glow * share },
    };
  });
  for (let k = 0; k < segments; k++) {
    const normal = moved(stations[k + 1].centre, stations[k].centre, -1)
      .cross(side)
      .normalize();
    // The cross product can point either way, depending on the slope. Turning it upwards keeps the
    // ridge on the upper side and gives `triF` one facing for both halves.
    if (normal.y < 0) normal.negate();
    const corner = (station: number, axis: Vector3, reach: number): Corner => {
      const { centre, width, look } = stations[station];
      return { at: moved(centre, axis, width * reach), ...look };
    };
    // The spine is raised by 0.22 of the local width while the edges stay level with the centre,
    // which gives a roof-like section.
    const [near, far] = [corner(k, normal, 0.22), corner(k + 1, normal, 0.22)];
    for (const sign of [-1, 1]) {
      const farEdge = corner(k + 1, side, sign);
      builder.triF(corner(k, side, sign), near, farEdge, normal, sway);
      builder.triF(near, far, farEdge, normal, sway);
    }
  }
}

/** Closes the end of a tube with slightly hollow bands. */
export function ringCap(
  builder: MeshBuilder,
  ring: readonly Vector3[],
  centre: Vector3,
  outward: Vector3,
  grain: readonly GrainRing[],
  sink = 0.012,
): void {
  // The hollow is deepest in the middle and nothing at a share of 1, so the outer band meets the
  // tube's rim. At 0.5 it is 0.75 of `sink`. Bands run between neighbouring entries, so `grain`
  // goes from the middle outwards, from 0 to 1 to close the end, and a single entry draws nothing.
  const copies = grain.map(({ share, colour, glow }) =>
    ring.map((rim) => ({
      at: moved(centre.clone().lerp(rim, share), outward, -sink * (1 - share ** 2)),
      colour,
      glow,
    })),
  );
  for (let band = 1; band < copies.length; band++) {
    const [inner, outer] = [copies[band - 1], copies[band]];
    for (let k = 0; k < ring.length; k++) {
      // The ring does not repeat its first point, so the last side wraps round to it. Where a band
      // starts at a share of 0, one triangle of each pair has no area and `triF` drops it.
      const next = (k + 1) % ring.length;
      builder.triF(inner[k], outer[k], outer[next], outward);
      builder.triF(inner[k], outer[next], inner[next], outward);
    }
  }
}
