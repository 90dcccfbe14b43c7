// Light and colour that wander over the painted floor, so that it reads as land and not as a picture.

import { type IUniform, Vector2, Vector3, Vector4 } from 'three';
import type { LookId } from '../../../../game/arenas/ids';
import { clamp } from '../../../../game/core/numbers';
import type { ArenaObstacle, Circle } from '../../../../game/sim';
import { centroid, distanceBetween, outerRadius } from '../../../kit3d/geometry';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { floorHue } from '../../looks';
import { shownLandmarkSize } from '../restraint';
import { cachedMapScatter } from '../scatter/layout';
import { scatterOn } from '../scatter/recipes';
import { detailOff, dressOn, numberSwitch } from '../switches';
import type { ArenaGround } from '../types';
import { type DetailLook, detailLookOf } from './detail-looks';
import {
  DETAIL_APPLY,
  DETAIL_EMISSION,
  DETAIL_VERTEX,
  DETAIL_VERTEX_HEAD,
  detailFragmentHead,
  MAX_OCCLUDERS,
  MAX_PONDS,
} from './detail-shader';
import type { FloorLayer } from './floor-layer';
import { detailMoodOf, type GroundMood } from './moods';

interface GroundDetail extends FloorLayer {
  /** Declarations and body of the vertex stage, and the subdivisions of the floor that it needs. */
  head: string;
  vert: string;
  /**
   * Along the width and the height of the floor. The detail is worked out per vertex, so too few
   * would smear shade and trails.
   */
  segs: readonly [number, number];
}

/**
 * `walls` and `landmarks` cap the discs that every vertex loops over; `cell` is the wanted spacing
 * of the vertices in map units.
 */
const TIERS = {
  high: { walls: 4, landmarks: 2, cell: 32 },
  medium: { walls: 3, landmarks: 1, cell: 48 },
};
/**
 * Caps the vertex count on large maps: a side of 6400 units at the high tier would ask for 200
 * segments and gets 160, each 40 units long.
 */
const MOST_SEGMENTS = 160;
const SHORTEST_TRAIL = 300;

/** `pondWalls` holds the indexes of the obstacles that stand on ponds. */
export function buildGroundDetail(
  mapId: LookId,
  tier: QualityTier,
  ground: ArenaGround,
  pondWalls: ReadonlySet<number>,
): GroundDetail | undefined {
  // The low tier has no row in `TIERS`, so this return must come before the lookup.
  if (tier === 'low' || detailOff()) return undefined;
  const { walls, landmarks, cell } = TIERS[tier];
  // Scaled before the variant is chosen, so a `detailk` of 0 also drops the vein and glow text.
  const look = scaledLook(detailLookOf(mapId), numberSwitch('detailk') ?? 1);
  const high = tier === 'high';
  const isSnow = floorHue(mapId).isSnow ?? false;
  const variant = {
    veins: high && look.vein > 0,
    dunes: high && look.dunes > 0,
    joints: high && !isSnow && (look.paving > 0 || look.cracked > 0),
    glow: look.glow > 0,
  };
  // Walls come first, then landmarks. Each group is already cut to its own count, so neither can
  // crowd out the other.
  const occluders = [
    ...obstacleFootprints(ground.arena.obstacles, pondWalls, walls),
    ...landmarkOccluders(mapId, ground, tier, landmarks),
  ];
  // Every name here must match a uniform declared in the shader text. The seed is made unsigned
  // before the mood is picked from it.
  const values = {
    ...lookValues(look, detailMoodOf(mapId, ground.seed >>> 0), ground),
    ...pondValues(look, ground),
    uVn: high ? look.vein : 0,
    uOb: paddedDiscs(occluders, MAX_OCCLUDERS),
    uObN: occluders.length,
  };
  const segments = (side: number) => Math.min(MOST_SEGMENTS, Math.ceil(side / cell));
  // The key holds the four flags as digits, plus an `s` for snow: joints alone give `0010`.
  // Everything else differs only in uniforms, so maps with equal keys can share a program.
  return {
    key: Object.values(variant).map(Number).join('') + (isSnow ? 's' : ''),
    uniforms: Object.fromEntries(
      Object.entries(values).map(([name, value]): [string, IUniform] => [name, { value }]),
    ),
    segs: [segments(ground.W), segments(ground.H)],
    head: DETAIL_VERTEX_HEAD,
    vert: DETAIL_VERTEX,
    lib: detailFragmentHead(variant, isSnow),
    apply: DETAIL_APPLY,
    emis: variant.glow ? DETAIL_EMISSION : '',
  };
}

/** The largest obstacles that a disc can stand for. */
function obstacleFootprints(
  obstacles: readonly ArenaObstacle[],
  skip: ReadonlySet<number>,
  count: number,
): Circle[] {
  const discs = obstacles.flatMap(({ x, y, r, hw, poly }, index) => {
    // Obstacles with `hw` set are left out, as are those on ponds. Skipping inside `flatMap` keeps
    // `index` that of the full list, which `pondWalls` refers to.
    if (skip.has(index) || hw) return [];
    if (!poly || poly.length < 3) return r >= 14 ? [{ x, y, r }] : [];
    const reach = outerRadius(poly);
    // Very small or very large shapes are dropped. The disc takes 0.8 of the reach, as a
    // compromise between corners and sides: a reach of 50 gives a radius of 40.
    return reach < 18 || reach > 150 ? [] : [{ ...centroid(poly), r: 0.8 * reach }];
  });
  // Largest first, so the cut loses the least visible shade. `flatMap` made a new array, so the
  // arena's own order is untouched.
  return discs.sort((a, b) => b.r - a.r).slice(0, count);
}

/** Asks for the very layout that the scatter builds, so that the shade lies where the landmarks stand. */
export function landmarkOccluders(
  mapId: LookId,
  ground: ArenaGround,
  tier: QualityTier,
  count: number,
): Circle[] {
  // No scatter means no landmarks on the ground, and shade without them would lie in the open.
  if (!dressOn() || !scatterOn(mapId)) return [];
  // The filter copies before the sort, so the cached layout keeps its order. A shown size of 300
  // gives a disc of radius 42; the bounds are 24 and 70.
  return cachedMapScatter(mapId, ground, tier, true)
    .filter(({ kind, w }) => kind === 'lm' && w > 160)
    .sort((a, b) => b.w - a.w)
    .slice(0, count)
    .map(({ x, y, w }) => ({ x, y, r: clamp(shownLandmarkSize('s', w) * 0.14, 24, 70) }));
}

/** Nothing when no two ponds are far enough apart for a trail. */
export function farthestPondPair(ponds: readonly Circle[]): [Circle, Circle] | undefined {
  let pair: [Circle, Circle] | undefined;
  // Starting from the minimum does the rejecting: a pair exactly 300 apart is still too close. Of
  // equally distant pairs the first one stays.
  let farthest = SHORTEST_TRAIL;
  for (const [index, first] of ponds.entries()) {
    for (const second of ponds.slice(index + 1)) {
      if (distanceBetween(first, second) <= farthest) continue;
      farthest = distanceBetween(first, second);
      pair = [first, second];
    }
  }
  return pair;
}

/**
 * `k` touches only these five strengths; colours, shadow and wear stay. Contact shade stops at
 * 0.95, so a single disc cannot turn the ground fully black or its factor negative.
 */
function scaledLook(look: DetailLook, k: number): DetailLook {
  const { macro, glow, ripple, vein, ao } = look;
  return {
    ...look,
    macro: macro * k,
    glow: glow * k,
    ripple: ripple * k,
    vein: vein * k,
    ao: Math.min(0.95, ao * k),
  };
}

function lookValues(look: DetailLook, mood: GroundMood, { W, H }: ArenaGround) {
  // The mood turns the light by up to 0.35 radians either way. Gradient and cast shadows both read
  // this vector, so they turn together.
  const light = new Vector2(...look.L).rotateAround(new Vector2(), mood.ang);
  // The fourth number is a strength, not a colour, and may exceed 1 because the shader multiplies
  // it by the contact shade. The mirror map in its weather mood has 1.4 * 2.4 = 3.36, which at a
  // shade of 0.15 mixes in about half of the tint.
  const [red, green, blue, coverStrength] = look.coverTint;
  return {
    uMD: new Vector4(look.macro, 0, look.ao, look.glow),
    uRp: look.ripple,
    uMT: new Vector3(...look.tint),
    uMG: new Vector3(...look.gc),
    uLD: new Vector4(light.x, light.y, look.grad, look.shadow),
    uLC: new Vector4(W / 2, H / 2, 1 / Math.max(W, H), look.wear),
    uWm: new Vector3(...look.warm),
    uCl: new Vector3(...look.cool),
    uCon: look.con,
    uFl: look.fl,
    uX1: new Vector4(look.strata, look.dunes, look.dry, look.paving),
    uX2: new Vector2(look.cracked, look.flowers),
    uDry: new Vector3(...look.dryTint),
    uSl: look.slope,
    uPt: new Vector3(...look.pathTint),
    uSt: new Vector3(...look.strataTint),
    uGg: look.glowGain,
    uEd: new Vector2(...look.edge),
    uCT: new Vector4(red, green, blue, coverStrength * mood.cw),
    uWet: mood.wet,
    uMood: new Vector3(...mood.tint),
  };
}

function pondValues({ pondTint: [red, green, blue, trailWeight] }: DetailLook, { arena }: ArenaGround) {
  // Outlines of fewer than three points enclose no area and are skipped.
  const ponds = (arena.ponds ?? [])
    .filter((pond) => pond.length > 2)
    .map((pond) => ({ ...centroid(pond), r: outerRadius(pond) }));
  // Without a trail `uTw` is 0, and `gameTrail` returns before it would divide by the zero length
  // of an empty `uTr`.
  const trail = farthestPondPair(ponds);
  return {
    uPd: paddedDiscs(ponds, MAX_PONDS),
    uPn: Math.min(MAX_PONDS, ponds.length),
    uPc: new Vector3(red, green, blue),
    uTr: trail ? new Vector4(trail[0].x, trail[0].y, trail[1].x, trail[1].y) : new Vector4(0, 0, 0, 0),
    uTw: trail ? trailWeight : 0,
  };
}

/**
 * A uniform array needs its full declared length, so missing discs become zero vectors, the
 * default of `Vector3` for undefined arguments. The shader's loops stop at `uObN` and `uPn` and do
 * not read them.
 */
function paddedDiscs(discs: readonly Circle[], length: number): Vector3[] {
  return Array.from({ length }, (_, index) => {
    const disc = discs.at(index);
    return new Vector3(disc?.x, disc?.y, disc?.r);
  });
}
