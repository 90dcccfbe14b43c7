// What brambles are made of: thorny branches, leaves, berries, bark and the dark mound underneath.
import {
  type BufferGeometry,
  CatmullRomCurve3,
  type Color,
  type Curve,
  IcosahedronGeometry,
  OctahedronGeometry,
  Vector3,
} from 'three';
import { clamp01, lerp, smoothstep, times } from '../../../../../game/core/numbers';
import {
  type ColorRule,
  colorMix,
  hexColor,
  ridgedNoise3,
  shaded,
  vnoise3,
} from '../../../../kit3d/geometry';
import { ringOf, ringsAlong, skin } from '../shaping';
import { radial, type Sketch } from './sketch';

/**
 * Lengths share the unit of the branch's points. `segments` and `sides` describe the fine level
 * and fall back to 9 and 5; the coarse level derives smaller counts from them.
 */
interface BranchForm {
  /** Radius at the foot and at the end. */
  radii: readonly [number, number];
  /**
   * Count at the fine level. The coarse level keeps half, rounded down, but at least two: 9
   * becomes 4.
   */
  thorns: number;
  /**
   * Base length. Each thorn varies it by a factor of 0.7 to 1.3 and loses up to 40 percent toward
   * the branch's end.
   */
  thornLength: number;
  /** The bark pales over this height. */
  barkSpan: number;
  segments?: number;
  sides?: number;
}

/** The point of a mound at an angle and a share of its radius. */
export type MoundSurface = (angle: number, out: number) => Vector3;

/**
 * Sweeps a tapering tube through the points, then sets thorns along it. The points must run from
 * foot to end, since the first one takes `radii[0]` and sets the height at which the bark colour
 * starts. Returns the centre line, so a caller can place more along it.
 */
export function thornyBranch(sketch: Sketch, points: Vector3[], form: BranchForm): Curve<Vector3> {
  const { radii, thorns, thornLength, barkSpan, segments = 9, sides = 5 } = form;
  const curve = new CatmullRomCurve3(points);
  const radiusAt = (along: number) => lerp(...radii, along);
  const wood = sweep(
    sketch,
    curve,
    sketch.byLevel(segments, Math.ceil(segments / 2) + 1),
    sketch.byLevel(sides, Math.max(3, sides - 1)),
    radiusAt,
    0.22,
  );
  // Bark height counts from the first point, not from the ground, so a limb that starts high on a
  // trunk still has a dark foot.
  sketch.put(wood, bark(points[0].y, barkSpan), 70);

  const count = sketch.byLevel(thorns, Math.max(2, Math.floor(thorns / 2)));
  for (let thorn = 0; thorn < count; thorn++) {
    // Each thorn gets its own slot with a jitter inside it, which avoids both clumps and bare
    // stretches. Without jitter, nine thorns run from 0.06 + 0.9 * 0.5 / 9 = 0.11 to 0.91.
    const along = 0.06 + (0.9 * (thorn + 0.5 + sketch.plusMinus(0.3))) / count;
    const tangent = curve.getTangentAt(along);
    // Dropping the part along the tangent leaves a random direction square to the branch.
    const side = new Vector3(sketch.plusMinus(0.5), sketch.plusMinus(0.5), sketch.plusMinus(0.5))
      .projectOnPlane(tangent)
      .normalize();
    // The spike starts at half the branch's radius, inside the wood, so no gap shows at its foot.
    // The floor of 1.3 keeps thorns visible on thin ends: a radius of 1.3 would otherwise give
    // only 0.7.
    sketch.facets.spike(
      curve.getPointAt(along).addScaledVector(side, 0.5 * radiusAt(along)),
      side.clone().multiplyScalar(0.9).addScaledVector(tangent, sketch.between(-0.28, 0.22)),
      thornLength * sketch.between(0.7, 1.3) * (1 - 0.4 * along) * sketch.byLevel(1, 1.2),
      Math.max(1.3, 0.55 * radiusAt(along)),
      colorMix(0x2a1a10, 0x4a2a14, 0.5 * sketch.rng()),
      colorMix(0x7a2014, 0xd0301c, sketch.rng()),
    );
  }
  return curve;
}

/** A knobbly tube, closed at its end. */
export function sweep(
  sketch: Sketch,
  curve: Curve<Vector3>,
  segments: number,
  sides: number,
  radiusAt: (along: number) => number,
  wobble: number,
): BufferGeometry {
  const phase = sketch.angle();
  const rings = ringsAlong(curve, segments, sides, (along, angle) => {
    // Sampling the noise on a circle makes the knobs meet where the angle wraps round. For noise
    // from 0 to 1, a wobble of 0.22 varies the radius between 0.89 and 1.11 times.
    const knob = vnoise3(1.5 * Math.cos(angle + phase) + 5 * along, 1.5 * Math.sin(angle + phase), 3 * along);
    return radiusAt(along) * (1 + wobble * (knob - 0.5));
  });
  return skin(rings, curve.getPointAt(1).toArray());
}

/**
 * Two triangles share the line from stalk to tip, one mostly dark and one mostly pale, which reads
 * as a fold. Their corners are listed so that both wind the same way.
 */
export function leaf(sketch: Sketch, stalk: Vector3, size: number): void {
  const direction = radial(sketch.angle(), 1, sketch.between(0.15, 0.65)).normalize();
  // Level and square to the leaf, but not normalized: the steeper the leaf rises, the narrower it
  // gets, down to about 0.84 of full width.
  const across = new Vector3(-direction.z, 0, direction.x);
  const at = (along: number, aside: number) =>
    stalk
      .clone()
      .addScaledVector(direction, along * size)
      .addScaledVector(across, aside * size);
  const [dark, pale] = [hexColor(0x2c3d14), colorMix(0x5f7a26, 0x9a9a3a, sketch.rng())];
  const [foot, tip] = [
    { at: stalk, color: dark },
    { at: at(1, 0), color: pale },
  ];
  sketch.facets.sheet(foot, { at: at(0.45, 0.32), color: dark }, tip);
  sketch.facets.sheet(foot, tip, { at: at(0.45, -0.32), color: pale });
}

export function berry(sketch: Sketch, centre: Vector3, radius: number): void {
  const color = colorMix(0xe02a1c, 0xff7a30, sketch.rng());
  // These polyhedra have no index, so three positions in a row form one triangle, as the loop
  // below expects.
  const position = (
    sketch.low ? new OctahedronGeometry(radius) : new IcosahedronGeometry(radius)
  ).getAttribute('position');
  const corner = (index: number) => {
    const at = new Vector3().fromBufferAttribute(position, index);
    at.y *= 1.1;
    // The shade must be computed before `at.add(centre)` changes `at` in place, because it needs
    // the height within the berry. It runs from 0.7 at the bottom to 1.2 at the top.
    return { color: shaded(color, 0.7 + 0.5 * clamp01(at.y / radius + 0.5)), at: at.add(centre), glow: 0.9 };
  };
  for (let first = 0; first < position.count; first += 3)
    sketch.facets.tri(corner(first), corner(first + 1), corner(first + 2), centre);
}

/**
 * Draws the mound and returns the function that shaped it, so a caller can find points on the very
 * same uneven surface.
 */
export function brambleMound(sketch: Sketch, radius: number, height: number, stretch: number): MoundSurface {
  const [offset, wobble] = [sketch.rng() * 50, sketch.between(0.28, 0.4)];
  const surface: MoundSurface = (angle, out) => {
    const uneven = 2 * vnoise3(1.3 * Math.cos(angle) + offset, 1, 1.3 * Math.sin(angle)) - 1;
    // The unevenness fades with the square of `out`, so at 0 every angle meets in one point, which
    // later serves as the apex.
    const point = radial(angle, radius * out * (1 + wobble * uneven * out * out));
    point.x *= stretch;
    const ridges = 0.62 + 0.62 * ridgedNoise3(0.045 * point.x + offset, 2, 0.045 * point.z, 3);
    // The height is 0 at the rim, where `out` is 1. `Math.max` matters if `out` goes past 1: a
    // negative base with a fractional exponent would give NaN.
    return point.setY(height * Math.max(0, 1 - out ** 2.1) ** 0.72 * ridges + 3 * out * (1 - out));
  };
  const count = sketch.byLevel(5, 3);
  // Rings run from the rim inward. With five of them `out` is 1, 0.8, 0.6, 0.4 and 0.2, and the
  // apex closes the rest.
  const rings = times(count, (ring) =>
    ringOf(sketch.byLevel(22, 14), (angle) => surface(angle, 1 - ring / count).toArray()),
  );
  const color: ColorRule = (x, y, z) => {
    const up = y / height;
    const patch = vnoise3(0.11 * x, 0.09 * y, 0.11 * z);
    // Dividing by `stretch` undoes the widening, so the darkening toward the rim follows the
    // mound's outline.
    const out = Math.hypot(x / stretch, z) / radius;
    const straw = colorMix(
      colorMix(0x21170d, 0x5a4724, smoothstep(0, 0.7, up)),
      0xb09a4a,
      0.7 * smoothstep(0.52, 0.78, vnoise3(0.34 * x, 0.3 * y, 0.34 * z)),
    );
    const green = colorMix(straw, 0x6f7a2c, 0.55 * smoothstep(0.55, 0.8, patch) * smoothstep(0.1, 0.5, up));
    return green.multiplyScalar(
      (0.5 + 0.5 * smoothstep(0.02, 0.4, up)) * (1 - 0.4 * out * out) * (0.85 + 0.3 * patch),
    );
  };
  sketch.put(skin(rings, surface(0, 0).toArray()), color, 52);
  return surface;
}

/** Dead wood with grain, and moss on top. */
export function woodColor(x: number, y: number, z: number, ny: number): Color {
  const patch = vnoise3(0.12 * x, 0.06 * y, 0.12 * z);
  // Ten streaks around the vertical axis, slanting slowly with height; the factor stays between
  // 0.78 and 1.08.
  const grain = 0.78 + 0.3 * Math.abs(Math.sin(5 * Math.atan2(z, x) + 0.05 * y));
  const wood = colorMix(colorMix(0x2b1e12, 0x6a4a2a, patch), 0x8c7a54, 0.4 * smoothstep(0.7, 0.95, patch));
  const mossy = ny > 0.35 && vnoise3(0.05 * x + 4, 0.03 * y, 0.05 * z) > 0.55;
  return colorMix(wood, 0x4a5a22, mossy ? 0.55 : 0).multiplyScalar(
    grain * (0.5 + 0.5 * smoothstep(0, 14, y)),
  );
}

/**
 * Below 35 percent of the span the base colour holds still, and the pale tint starts at 45
 * percent. With a foot at 0 and a span of 70 that is at heights 24.5 and 31.5.
 */
function bark(foot: number, span: number): ColorRule {
  return (x, y, z) => {
    const up = clamp01((y - foot) / span);
    const speckle = vnoise3(0.18 * x, 0.12 * y, 0.18 * z);
    return colorMix(
      colorMix(0x33241a, 0x6a5430, Math.max(up, 0.35)),
      0xa89048,
      smoothstep(0.45, 1, up) * 0.6 * speckle,
    ).multiplyScalar(0.8 + 0.35 * speckle);
  };
}
