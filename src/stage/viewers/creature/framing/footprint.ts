// How much room a creature takes when it may turn on the spot, and the largest scale at which that fits a platform.

import { type Camera, MathUtils, type PerspectiveCamera, Vector3 } from 'three';
import { clamp, TAU } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import type { PlatformEllipse } from '../../protocol/framing';
import { eachInTurns } from '../../runtime/turns';
import type { Figure } from '../figure';
import { largestPassing } from './measuring';

export interface FootprintProfile {
  /** The farthest that any point gets from the vertical axis. */
  readonly rho: number;
  /** That distance for each slice, from the ground up. */
  readonly bins: readonly (readonly [height: number, radius: number])[];
}

interface FootprintFit {
  readonly k: number;
  /** What keeps it from being larger. */
  readonly limit: 'height' | 'width' | 'footprint';
}

/** The platform in device coordinates. */
export interface ScreenEllipse {
  readonly ox: number;
  readonly oy: number;
  readonly rx: number;
  readonly ry: number;
  readonly ratio: number;
}

export const FIT_MARGINS = { side: 0.03, top: 0.04, bottom: 0.02, fill: 0.96, livelyFill: 0.92 } as const;
const SAMPLING = { frames: 16, vertices: 2500 };
const CENTRE = { sectors: 72, steps: 200 };
const BINS = 16;
const DIRECTIONS = 48;
const SCALE = { least: 0.001, most: 8, steps: 40 };
const CAMERA = { fov: 30, near: 0.1, far: 100, distance: 12, azimuth: Math.atan2(-0.62, 0.78) };
const ROUNDNESS = { least: 0.1, most: 0.6 };

/** Moves the figure so that it turns about the middle of its footprint, and measures it there. */
export async function centreAndProfile(
  figure: Figure,
  gestures: readonly string[],
): Promise<FootprintProfile> {
  const samples: Vector3[] = [];
  await eachInTurns(figure.moments(['idle', 'walk', ...gestures], SAMPLING), (points) =>
    samples.push(...points),
  );
  const centre = footprintCentre(samples);
  figure.normaliser.position.sub(centre);
  for (const sample of samples) sample.sub(centre);
  return footprintProfile(samples);
}

/** Near the centre of the smallest circle around the points, seen from above. */
function footprintCentre(samples: readonly Vector3[]): Vector3 {
  const centre = new Vector3();
  if (samples.length === 0) return centre;
  for (const sample of samples) centre.add(sample);
  centre.divideScalar(samples.length).setY(0);
  const distance = ({ x, z }: Vector3) => (x - centre.x) ** 2 + (z - centre.z) ** 2;
  const farther = (one: Vector3, other: Vector3) => (distance(other) > distance(one) ? other : one);

  const bySector = new Map<number, Vector3>();
  for (const sample of samples) {
    const sector = Math.floor((Math.atan2(sample.z - centre.z, sample.x - centre.x) / TAU) * CENTRE.sectors);
    bySector.set(sector, farther(bySector.get(sector) ?? sample, sample));
  }
  const outline = [...bySector.values()];
  for (let step = 1; step <= CENTRE.steps; step++)
    centre.lerp(outline.reduce(farther), 1 / (step + 1)).setY(0);
  return centre;
}

export function footprintProfile(samples: readonly Vector3[]): FootprintProfile {
  const top = samples.reduce((highest, { y }) => Math.max(highest, y), 0);
  const bottom = samples.reduce((lowest, { y }) => Math.min(lowest, y), 0);
  const range = top - bottom || 1;
  const radii = new Array<number>(BINS).fill(0);
  for (const { x, y, z } of samples) {
    const bin = clamp(Math.floor(((y - bottom) / range) * BINS), 0, BINS - 1);
    radii[bin] = Math.max(radii[bin], Math.sqrt(x * x + z * z));
  }
  const bins = radii.map((radius, i) => [bottom + ((i + 1) / BINS) * range, radius] as const);
  return { rho: Math.max(...radii), bins: bottom < 0 ? [[bottom, radii[0]], ...bins] : bins };
}

export function platformEllipse(
  width: number,
  height: number,
  { cx, cy, rx, ratio }: PlatformEllipse,
): ScreenEllipse {
  return { ox: 2 * cx - 1, oy: 1 - 2 * cy, rx: 2 * rx, ry: (2 * rx * width * ratio) / height, ratio };
}

/** Looks from the height at which a circle seems that ellipse, with the lens shifted to put the origin on its centre. */
export function platformCamera(
  camera: PerspectiveCamera,
  aspect: number,
  { ox, oy, ratio }: ScreenEllipse,
): void {
  const elevation = Math.asin(clamp(ratio, ROUNDNESS.least, ROUNDNESS.most));
  setFields(camera, { fov: CAMERA.fov, near: CAMERA.near, far: CAMERA.far, aspect });
  camera.position.setFromSphericalCoords(CAMERA.distance, MathUtils.degToRad(90) - elevation, CAMERA.azimuth);
  camera.lookAt(0, 0, 0);
  reframe(camera, 1, 1, ox, oy);
}

/** Scales and then moves everything that the camera sees, in device coordinates. */
export function reframe(
  camera: PerspectiveCamera,
  scaleX: number,
  scaleY: number,
  x: number,
  y: number,
): void {
  camera.updateMatrixWorld();
  camera.updateProjectionMatrix();
  const { elements } = camera.projectionMatrix;
  elements[0] *= scaleX;
  elements[5] *= scaleY;
  elements[8] = -x;
  elements[9] = -y;
  camera.projectionMatrixInverse.copy(camera.projectionMatrix).invert();
}

/** `foot` is 1 where the footprint touches the ellipse; the others are device coordinates. */
export function measureFootprint(
  camera: Camera,
  ellipse: ScreenEllipse,
  { rho, bins }: FootprintProfile,
  k: number,
) {
  const reach = { foot: 0, top: -Infinity, side: 0, bottom: Infinity };
  const seen = new Vector3();
  const look = (angle: number, height: number, radius: number): void => {
    seen.setFromCylindricalCoords(radius * k, angle, height * k).project(camera);
    reach.top = Math.max(reach.top, seen.y);
    reach.side = Math.max(reach.side, Math.abs(seen.x));
    reach.bottom = Math.min(reach.bottom, seen.y);
  };
  for (let i = 0; i < DIRECTIONS; i++) {
    const angle = (i / DIRECTIONS) * TAU;
    look(angle, 0, rho);
    reach.foot = Math.max(
      reach.foot,
      Math.hypot((seen.x - ellipse.ox) / ellipse.rx, (seen.y - ellipse.oy) / ellipse.ry),
    );
    for (const [height, radius] of bins) look(angle, height, radius);
  }
  return reach;
}

export function fitFootprint(
  camera: Camera,
  ellipse: ScreenEllipse,
  profile: FootprintProfile,
  fill: number,
): FootprintFit {
  if (!(profile.rho > 0) || profile.bins.length === 0) return { k: 1, limit: 'footprint' };
  const limitAt = (k: number): FootprintFit['limit'] | undefined => {
    const { foot, top, side, bottom } = measureFootprint(camera, ellipse, profile, k);
    if (top > 1 - FIT_MARGINS.top) return 'height';
    if (side > 1 - FIT_MARGINS.side) return 'width';
    return foot > fill || bottom < FIT_MARGINS.bottom - 1 ? 'footprint' : undefined;
  };
  const k = largestPassing(SCALE.least, SCALE.most, SCALE.steps, (tried) => !limitAt(tried));
  return { k, limit: limitAt(k * 1.02) ?? 'footprint' };
}
