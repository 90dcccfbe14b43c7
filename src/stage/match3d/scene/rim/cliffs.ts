// The land around the play area as height functions: terraced cliffs behind and beside it, a chasm in front.
import type { BoundaryBounds } from '../../../../game/arenas';
import { clamp01, smoothstep } from '../../../../game/core/numbers';
import { fbm2 } from '../../../kit3d/geometry';
import type { RimLook } from '../looks';

/** The play rectangle as it is at a point; the answer is only good until the next call. */
export type BoundsAt = (x: number, y: number) => BoundaryBounds;
type Height = (x: number, y: number) => number;
type Spot = { x: number; y: number; z: number };

export interface CliffTerrain {
  eff: BoundsAt;
  frame: RimLook;
  /** What is drawn. */
  terrain: Height;
  barrier: Height;
  envelope: Height;
  /** The highest of the three: what may hide a fighter. */
  surface: Height;
}

/** Within this distance of the edge, the inside already counts as rim. */
const EDGE_BAND = 3;

export function buildCliffTerrain(
  W: number,
  H: number,
  frame: RimLook,
  boundsAt?: BoundsAt,
  seed = 1,
): CliffTerrain {
  const rectangle = { loX: 0, hiX: W, loY: 0, hiY: H };
  const eff = boundsAt ?? (() => rectangle);
  const offset = 17.3 * seed;

  const terrain: Height = (x, y) => {
    const { d, ny } = rimDistance(eff, x, y);
    return d === 0 ? 0 : landHeight(frame, offset, { x, y, out: d, behind: rimFade(ny) });
  };
  const barrier: Height = (x, y) => {
    const out = rimDistance(eff, x, y).d || -insetDistance(eff, x, y);
    const profile = barrierProfile(out, frame.bw);
    return profile && profile * frame.bh * (0.78 + 0.44 * fbm2(0.018 * x + offset, 0.018 * y));
  };
  const envelope: Height = (x, y) => {
    const { d, ny } = rimDistance(eff, x, y);
    return d < 2 || d > 26 || rimFade(ny) < 0.25
      ? 0
      : frame.bh * (1 + 1.8 * smoothstep(0.25, 0.8, rimFade(ny)));
  };
  return {
    eff,
    frame,
    terrain,
    barrier,
    envelope,
    surface: (x, y) => Math.max(terrain(x, y), barrier(x, y), envelope(x, y)),
  };
}

/** Distance to the play rectangle and the outward direction; all 0 inside. */
export function rimDistance(eff: BoundsAt, x: number, y: number): { d: number; nx: number; ny: number } {
  const { loX, hiX, loY, hiY } = eff(x, y);
  const dx = Math.min(0, x - loX) + Math.max(0, x - hiX);
  const dy = Math.min(0, y - loY) + Math.max(0, y - hiY);
  const distance = Math.sqrt(dx * dx + dy * dy);
  return { d: distance, nx: distance && dx / distance, ny: distance && dy / distance };
}

/** Negative outside. */
export function insetDistance(eff: BoundsAt, x: number, y: number): number {
  const { loX, hiX, loY, hiY } = eff(x, y);
  return Math.min(x - loX, hiX - x, y - loY, hiY - y);
}

/** By the outward direction's y: 1 behind the arena, .62 beside it, 0 on the camera's side. */
export function rimFade(outwardY: number): number {
  return clamp01(0.62 - 1.15 * outwardY);
}

/** The least height of the segment above the rim; 1e9 when it never passes over it. */
export function segmentClearance(cliff: CliffTerrain, from: Spot, to: Spot, samples = 64): number {
  let least = 1e9;
  for (let sample = 1; sample < samples; sample++) {
    const share = sample / samples;
    const x = from.x + (to.x - from.x) * share;
    const z = from.z + (to.z - from.z) * share;
    if (insetDistance(cliff.eff, x, z) > EDGE_BAND) continue;
    least = Math.min(least, from.y + (to.y - from.y) * share - cliff.surface(x, z));
  }
  return least;
}

interface LandPoint {
  x: number;
  y: number;
  /** Distance outside the play area. */
  out: number;
  /** `rimFade` of its direction. */
  behind: number;
}

function landHeight(frame: RimLook, offset: number, point: LandPoint): number {
  const { x, y, out, behind } = point;
  const cliffShare = smoothstep(0.05, 0.5, behind);
  const wobbled = out + (fbm2(0.01 * x + offset, 0.01 * y) - 0.5) * 14 * smoothstep(40, 160, out);
  const chasm =
    frame.drop * smoothstep(frame.bw - 6, frame.bw + 80, wobbled) + 260 * smoothstep(300, 1000, wobbled);
  if (cliffShare === 0) return -chasm;

  let height = terraced(frame, offset, point, rawHeight(frame, offset, point, wobbled, cliffShare));
  if (frame.detail) {
    const crest = ridge(0.008 * x + offset, 0.008 * y + 3) ** 2.4;
    height +=
      cliffShare *
      smoothstep(frame.bw + 90, frame.bw + 420, wobbled) *
      90 *
      crest *
      smoothstep(0.4, 1, behind);
  }
  return cliffShare * height - (1 - cliffShare) * chasm;
}

function rawHeight(
  { bw, cliff }: RimLook,
  offset: number,
  { x, y, behind }: LandPoint,
  out: number,
  cliffShare: number,
): number {
  const face =
    cliff *
    (0.55 + 0.45 * smoothstep(0.45, 1, behind)) *
    (0.75 + 0.5 * fbm2(0.004 * x + offset, 0.004 * y + 4));
  const mountains = (240 + 700 * ridge(0.0021 * x + offset, 0.0021 * y + 9)) * smoothstep(0.55, 1, behind);
  const hills = 70 * fbm2(0.012 * x, 0.012 * y + offset);
  return (
    smoothstep(bw - 8, bw + 90, out) * face +
    smoothstep(bw + 90, bw + 520, out) * 150 * cliffShare +
    smoothstep(260, 1300, out) * mountains +
    smoothstep(80, 500, out) * hills * cliffShare
  );
}

function terraced({ detail }: RimLook, offset: number, { x, y, out }: LandPoint, height: number): number {
  const step = detail ? 30 + 38 * fbm2(0.0035 * x + offset + 3, 0.0035 * y) : 48;
  const steps = height / step;
  const stepped = (Math.floor(steps) + smoothstep(0.15, 0.85, steps % 1)) * step;
  return (
    0.6 * stepped + 0.4 * height + (fbm2(0.02 * x + offset, 0.02 * y) - 0.5) * 22 * smoothstep(40, 200, out)
  );
}

function ridge(x: number, y: number): number {
  return 1 - Math.abs(2 * fbm2(x, y) - 1);
}

function barrierProfile(out: number, width: number): number {
  if (out < -EDGE_BAND || out > width) return 0;
  if (out < 2) return 0.75 * smoothstep(-EDGE_BAND, 2, out);
  if (out < 9) return 0.75 + 0.25 * smoothstep(2, 9, out);
  if (out < 24) return 1 - 0.15 * smoothstep(9, 24, out);
  return 0.85 * (1 - smoothstep(24, width, out));
}
