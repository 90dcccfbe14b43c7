// Solids that come off a lathe: pillars, domes, knobs and rings.
import { BufferGeometry, Float32BufferAttribute } from 'three';
import { clamp01, TAU } from '../../../../../game/core/numbers';
import { shaded, type Tone } from '../../../../kit3d/geometry';
import type { Colourer } from '../../../../kit3d/props/mesh/mesh-builder';
import type { Triple } from '../../../../kit3d/props/mesh/space';
import type { FacilityBuildContext } from '../site';
import type { Surface } from './solids';

interface TurnedOptions {
  /** Stretches the plan along x and z. */
  wide?: number;
  deep?: number;
  /**
   * Angle of the first corner, in radians from +z towards +x.
   */
  start?: number;
  /** The profile is a ring's tube. */
  closed?: boolean;
  /**
   * Sharp facets; on by default up to nine segments.
   */
  flat?: boolean;
  sway?: number;
}

/**
 * `low` and `high` are shade factors at the foot and the head. Each solid has defaults of its own.
 */
interface Shading {
  low?: number;
  high?: number;
  glow?: number;
}

/** Radius and height of each ring of a turned solid. */
export type Profile = readonly (readonly [radius: number, height: number])[];

/**
 * A profile turned about the vertical. The paint gets the ring as `disp`, and as `disp2` the number of the facet,
 * so that staves and tiles have sharp edges.
 */
export function turned(
  { mesh }: FacilityBuildContext,
  at: Triple,
  profile: Profile,
  segments: number,
  paint: Colourer,
  { wide = 1, deep = 1, closed = false, flat = segments <= 9, sway = 0, ...options }: TurnedOptions = {},
): void {
  // Half a facet of turn puts a flat side, and not an edge, towards +z. With four segments the
  // first corner is at 45 degrees.
  const { start = segments <= 8 ? Math.PI / segments : 0 } = options;
  const slopes = profileNormals(profile, closed);
  const [positions, normals, rings, facets]: number[][] = [[], [], [], []];
  // Adds one vertex; `turn` picks the near or far edge of the facet. Neighbouring facets share no
  // vertices, since each must carry its own facet number.
  const corner = (ring: number, facet: number, turn: number) => {
    const angle = start + ((facet + turn) * TAU) / segments;
    const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
    const [radius, height] = profile[ring];
    positions.push(at[0] + sin * radius * wide, at[1] + height, at[2] + cos * radius * deep);
    // A stretch of the plan needs the inverse stretch on the normals, or a flattened solid would
    // be lit as if it were round. The result has unit length when `wide` and `deep` are both 1.
    normals.push((sin * slopes[ring][0]) / wide, slopes[ring][1], (cos * slopes[ring][0]) / deep);
    rings.push(ring);
    facets.push(facet);
  };
  // A closed profile has one more band, from the last ring back to the first; the modulo below
  // serves that band.
  const bands = closed ? profile.length : profile.length - 1;
  for (let ring = 0; ring < bands; ring++) {
    const above = (ring + 1) % profile.length;
    // Solids are turned upwards, so a rising profile faces outward with this winding.
    for (let facet = 0; facet < segments; facet++) {
      // A ring on the axis has all its corners in one point, so the triangle with an edge on it
      // would have no area. A cone thus gets one triangle per facet, a plain cylinder two.
      if (profile[ring][0] > 1e-6) {
        corner(ring, facet, 0);
        corner(ring, facet, 1);
        corner(above, facet, 1);
      }
      if (profile[above][0] > 1e-6) {
        corner(ring, facet, 0);
        corner(above, facet, 1);
        corner(above, facet, 0);
      }
    }
  }
  // Happens when every ring lies on the axis or the profile has fewer than two rings.
  if (positions.length === 0) return;
  const shape = new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(positions, 3))
    .setAttribute('normal', new Float32BufferAttribute(normals, 3))
    .setAttribute('disp', new Float32BufferAttribute(rings, 1))
    .setAttribute('disp2', new Float32BufferAttribute(facets, 1));
  mesh.add(shape, undefined, paint, { flat, sway });
}

/** Of each ring: how much its normal looks outward, and how much upward. */
function profileNormals(profile: Profile, closed: boolean): [out: number, up: number][] {
  const last = profile.length - 1;
  // The normal of the band after each ring, square to the step to the next: a step straight up
  // gives out 1, up 0; a level step inward gives out 0, up 1. The last ring's entry leads back to
  // the first and counts for closed profiles alone.
  const slopes = profile.map(([radius, height], ring) => {
    const [nextRadius, nextHeight] = profile[ring < last ? ring + 1 : 0];
    // Two equal rings have no direction; dividing by 1 gives zeros where 0 would give NaN.
    const length = Math.hypot(nextHeight - height, radius - nextRadius) || 1;
    return { out: (nextHeight - height) / length, up: (radius - nextRadius) / length };
  });
  return slopes.map((after, ring) => {
    const before = slopes[ring > 0 ? ring - 1 : last];
    // A ring between two bands gets the mean of their normals, for smooth shading. The ends of an
    // open profile have just one band, so the one that would wrap round is left out.
    const sides = closed
      ? [before, after]
      : ring === 0
        ? [after]
        : ring === last
          ? [before]
          : [before, after];
    const out = sides.reduce((sum, side) => sum + side.out, 0);
    const up = sides.reduce((sum, side) => sum + side.up, 0);
    const length = Math.hypot(out, up) || 1;
    return [out / length, up / length];
  });
}

/** A tone that grows lighter from the height `from` upwards. */
export function rising(
  tone: Tone,
  from: number,
  height: number,
  { low = 0.78, high = 1.04, glow = 0 }: Shading = {},
): Colourer {
  // `p.y` is compared with `from` directly, so callers pass the solid's own foot height, `at[1]`,
  // and not 0. Halfway up, the defaults give a factor of 0.91.
  return ({ p }, colour) => {
    const share = clamp01((p.y - from) / Math.max(1e-4, height));
    colour.copy(shaded(tone, low + (high - low) * share));
    return glow;
  };
}

interface RoundSize {
  radius: number;
  height: number;
  segments: number;
}

interface CylinderOptions extends TurnedOptions, Shading {
  topRadius?: number;
  cap?: boolean;
}

/** Open below. */
export function cylinder(
  site: FacilityBuildContext,
  at: Triple,
  { radius, height, segments }: RoundSize,
  tone: Tone,
  { topRadius = radius, cap = true, low, high, glow = 0, ...options }: CylinderOptions = {},
): void {
  // `low` and `high` may be undefined here; the defaults of `rising` then apply.
  const side = rising(tone, at[1], height, { low, high, glow });
  const lid = shaded(tone, 1.12);
  turned(
    site,
    at,
    [
      [radius, 0],
      [topRadius, height],
    ],
    segments,
    side,
    options,
  );
  if (!cap) return;
  const paintLid: Colourer = (_, colour) => {
    colour.copy(lid);
    return glow;
  };
  // The lid is a solid of its own, from the rim in to the axis, so its normals are not averaged
  // with the side's and the rim stays sharp. It gets the same options, because another `start`,
  // `wide` or `deep` would pull its corners off the side's.
  turned(
    site,
    [at[0], at[1] + height, at[2]],
    [
      [topRadius, 0],
      [0, 0],
    ],
    segments,
    paintLid,
    options,
  );
}

export function cone(
  site: FacilityBuildContext,
  at: Triple,
  { radius, height, segments }: RoundSize,
  tone: Tone,
  { low = 0.75, high = 1.12, glow, start }: Shading & { start?: number } = {},
): void {
  const profile: Profile = [
    [radius, 0],
    [0, height],
  ];
  // There is no base, so the cone is open below. `flat` is left to the default of `turned`, which
  // goes by the segments.
  turned(site, at, profile, segments, rising(tone, at[1], height, { low, high, glow }), { start });
}

interface DomeOptions extends TurnedOptions {
  rings?: number;
}

export function dome(
  site: FacilityBuildContext,
  at: Triple,
  { radius, height, segments }: RoundSize,
  paint: Colourer,
  { rings = 6, flat = false, ...options }: DomeOptions = {},
): void {
  // A quarter ellipse from the rim to the top. The last radius is set to 0 outright, as the cosine
  // of a right angle leaves a tiny remainder in floating point.
  const profile = Array.from({ length: rings + 1 }, (_, ring) => {
    const angle = ((ring / rings) * Math.PI) / 2;
    return [ring === rings ? 0 : Math.cos(angle) * radius, Math.sin(angle) * height] as const;
  });
  turned(site, at, profile, segments, paint, { flat, ...options });
}

interface KnobOptions extends Surface {
  /** Its height over its width. */
  tall?: number;
  sides?: number;
  low?: number;
  flat?: boolean;
}

/** A ball around `at`. */
export function knob(
  site: FacilityBuildContext,
  at: Triple,
  radius: number,
  tone: Tone,
  { tall = 1, sides = 8, low = 0.7, glow = 0, flat = false, sway }: KnobOptions = {},
): void {
  const half = radius * tall;
  // Five rings from pole to pole; 0.7 is near the cosine of 45 degrees, so the outline is roughly
  // an octagon. `half` stretches the heights and leaves the width alone.
  const profile: Profile = [
    [0, -half],
    [0.7 * radius, -0.7 * half],
    [radius, 0],
    [0.7 * radius, 0.7 * half],
    [0, half],
  ];
  const paint = rising(tone, at[1] - half, 2 * half, { low, high: 1.12, glow });
  turned(site, at, profile, sides, paint, { start: 0.3, flat, sway });
}

interface TorusOptions extends TurnedOptions, Surface {
  tubeSides?: number;
  sides?: number;
}

/** A lying ring. */
export function torus(
  site: FacilityBuildContext,
  at: Triple,
  radius: number,
  tube: number,
  tone: Tone,
  { tubeSides = 6, sides = 16, glow, ...options }: TorusOptions = {},
): void {
  // The tube's section starts at its outer side and goes up first, which makes the faces look
  // outward. The first corner is not repeated at the end, since `closed` joins the two.
  const profile = Array.from({ length: tubeSides }, (_, corner) => {
    const angle = (corner * TAU) / tubeSides;
    return [radius + Math.cos(angle) * tube, Math.sin(angle) * tube] as const;
  });
  const paint = rising(tone, at[1] - tube, 2 * tube, { low: 0.78, high: 1.2, glow });
  // `closed` comes after the spread so that a caller can't switch it off; `flat` comes before it
  // and can be changed.
  turned(site, at, profile, sides, paint, { flat: false, ...options, closed: true });
}
