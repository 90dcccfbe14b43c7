// A pond's shoreline, its water mesh, and the raised bank around it in the map's style.
import { BufferGeometry, Float32BufferAttribute } from 'three';
import { clamp, smoothstep } from '../../../../game/core/numbers';
import {
  boundsOf,
  type ColorRule,
  centroid,
  chaikin,
  colorMix,
  fbmNoise3,
  type GlowRule,
  type GroundPoint,
  gridOver,
  type HeightRule,
  type Outline,
  perimeterOf,
  polyArea,
  pushedFrom,
  type Random,
  resampleLoop,
  ridgedNoise3,
  signedDistance,
  vnoise3,
  wobbleLoop,
} from '../../../kit3d/geometry';
import type { FormationStyle, Growth } from '../../looks/types';
import { type FormationResult, packParts } from '../../scenery/stonework/packing';
import { Workbench } from '../../scenery/stonework/workbench';
import { buildLilyPads, SHORE_PIECES } from './shore-pieces';
import { dressSnowBank, rollSnowBank, snowBankHeight } from './snow-bank';
import { isSnowbound } from './snowbound';

/**
 * Shapes a pond in three separate steps: a softened shoreline, a flat water mesh inside it and a
 * raised bank around it. The bank is driven by the signed distance to the shoreline, which sets
 * its height, wet colour and glow. The ground must be raised before it is dressed, because raising
 * it yields the height rule on which the shore pieces stand. Snowbound banks take their own ground
 * and dressing instead.
 */
const BANK = { width: 52, height: 60, shoreStep: 70, deepInside: 99 };
const FACETED_BANKS: ReadonlySet<FormationStyle> = new Set(['strata', 'crystal', 'basalt']);

const BANK_COLORS: Record<FormationStyle, { lo: number; hi: number; wet: number }> = {
  strata: { lo: 0xb08c60, hi: 0xd0b484, wet: 0x6a3a22 },
  crystal: { lo: 0xaec8f2, hi: 0xf2f8ff, wet: 0x7a9ee0 },
  mushroom: { lo: 0x22405e, hi: 0x2f7a86, wet: 0x153044 },
  thorn: { lo: 0x7a5c34, hi: 0x6a8e34, wet: 0x4a3420 },
  basalt: { lo: 0x34304e, hi: 0x565272, wet: 0x141218 },
  ruin: { lo: 0xa098a8, hi: 0xd4ccc8, wet: 0x6c5c78 },
  granite: { lo: 0xc8a870, hi: 0xdcc088, wet: 0x9a7850 },
  temple: { lo: 0xa98048, hi: 0xd0a468, wet: 0x6a4a2a },
  monolith: { lo: 0x7c7a68, hi: 0xa4a28a, wet: 0x4a4a3a },
  hedge: { lo: 0x2f6b2c, hi: 0x5e9d34, wet: 0x1f4a1c },
  gifts: { lo: 0xb4c6ec, hi: 0xf6faff, wet: 0x7a9ee0 },
};

/** Signed distance to the shoreline, positive over water. */
type ShoreDistance = (x: number, z: number) => number;

/** A softened, irregular shoreline of 56 points. */
export function pondOutline(polygon: Outline, rng: Random): Outline {
  const even = resampleLoop(chaikin(resampleLoop(polygon, 36), 2), 40);
  // Larger ponds wobble more, up to 16: a radius of 60 gives 9.6, and from 100 on the limit holds.
  return wobbleLoop(even, Math.min(16, 0.16 * equivalentRadius(even)), rng);
}

/** Flat water whose vertices know their distance to the shore (`aEdge`); nothing when it covers no cell. */
export function pondShapeGeometry(outline: Outline, cell = 7): BufferGeometry | undefined {
  const { width, depth } = boundsOf(outline);
  // Large ponds get coarser cells, which holds the grid over their bounds to about 5000. A pond of
  // 400 by 300 keeps the usual 7, while 800 by 600 needs 9.8.
  const { nodes, index } = gridOver(outline, Math.max(cell, Math.sqrt((width * depth) / 5000)));
  if (index.length === 0) return undefined;
  const positions = nodes.flatMap((node) => [node.x, 0, node.z]);
  // Taken from the same nodes in the same order as the positions, as the shared index requires.
  const edges = nodes.map((node) => node.depth);
  return new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(positions, 3))
    .setAttribute('aEdge', new Float32BufferAttribute(edges, 1))
    .setIndex(index);
}

export function formationBank(
  style: FormationStyle,
  shoreline: Outline,
  rng: Random,
  level = 0,
  growth?: Growth,
): FormationResult {
  const bench = new Workbench(rng, level > 0, growth);
  const centre = centroid(shoreline);
  const toShore = shoreDistance(shoreline);
  const groundAt = raiseBank(bench, style, shoreline, toShore);
  // Asks the same question as the raising of the bank, so snow dressing can't end up on ordinary
  // ground.
  if (isSnowbound(style, bench.growth)) {
    dressSnowBank(bench, shoreline);
    return packParts(bench.parts, BANK.height);
  }
  // One piece for about 70 units of shore: a perimeter of 1000 gives 14. Small ponds still get 8,
  // and detail sets the upper limit.
  const count = clamp(Math.round(perimeterOf(shoreline) / BANK.shoreStep), 8, bench.byDetail(22, 12));
  resampleLoop(shoreline, count).forEach((shore, index) => {
    const distance = bench.between(6, 26);
    const outward = pushedFrom(centre, shore, distance);
    // On a shoreline that bends inward, a step away from the centre can end over water; the piece
    // then goes the same distance toward the centre.
    const at = toShore(outward.x, outward.y) > 0 ? pushedFrom(centre, shore, -distance) : outward;
    SHORE_PIECES[style](bench, { index, shore, at, ground: groundAt(at), groundAt });
  });
  if (style === 'thorn') buildLilyPads(bench, shoreline);
  return packParts(bench.parts, BANK.height);
}

/** Returns the height of the ground on it. */
function raiseBank(bench: Workbench, style: FormationStyle, shoreline: Outline, toShore: ShoreDistance) {
  if (isSnowbound(style, bench.growth)) {
    rollSnowBank(bench, shoreline);
    return ({ x, y }: GroundPoint) => snowBankHeight(-toShore(x, y));
  }
  const heightAt = bankHeight(
    toShore,
    bench.between(0, 90),
    11 + Math.min(10, 0.06 * equivalentRadius(shoreline)),
  );
  const centre = centroid(shoreline);
  // The bank's height reaches zero 50 units inland, so a ring pushed out by 52 leaves room for the
  // whole slope.
  const outerRing = shoreline.map((point) => pushedFrom(centre, point, BANK.width));
  bench.mound(outerRing, {
    step: bench.byDetail(5, 8),
    maxVerts: bench.byDetail(8000, 3500),
    faceted: FACETED_BANKS.has(style) ? 36 : 0,
    fn: heightAt,
    col: bankColor(style, toShore),
    glow: bankGlow(style, toShore),
  });
  // The mound's own edge fade ends at a depth of 5, so this large depth switches it off and leaves
  // the bank's plain height.
  return ({ x, y }: GroundPoint) => heightAt(x, y, BANK.deepInside);
}

function equivalentRadius(outline: Outline): number {
  return Math.sqrt(polyArea(outline) / Math.PI);
}

/** A faceted bank asks for each node a dozen times, so answers are remembered. */
function shoreDistance(shoreline: Outline): ShoreDistance {
  const known = new Map<number, number>();
  return (x, z) => {
    // Points are rounded to quarter units, and those that share a key get the first one's answer.
    // Keys stay distinct while z is within 4096 of zero; x = 10 and z = -3 give 40 * 32768 - 12 =
    // 1310708.
    const key = Math.round(x * 4) * 32768 + Math.round(z * 4);
    let distance = known.get(key);
    if (distance === undefined) {
      distance = signedDistance(x, z, shoreline);
      known.set(key, distance);
    }
    return distance;
  };
}

/** Rises from under the water's edge and fades some fifty units inland. */
function bankHeight(toShore: ShoreDistance, offset: number, rim: number): HeightRule {
  return (x, z, depth) => {
    const inland = -toShore(x, z);
    // Inland distance is negative over water. The bank starts 9 units under the water, is full
    // from 3 to 14 units inland and is gone at 50.
    const profile = smoothstep(-9, 3, inland) * (1 - smoothstep(14, 50, inland));
    const lumps = rim * (0.6 + 0.8 * fbmNoise3(0.05 * x + offset, 2, 0.05 * z, 3));
    // The last factor brings the mound down to zero at its outer edge, whatever the profile says
    // there.
    return profile * (lumps + 2.5 * ridgedNoise3(0.16 * x, offset, 0.16 * z, 2)) * smoothstep(0, 5, depth);
  };
}

function bankColor(style: FormationStyle, toShore: ShoreDistance): ColorRule {
  const { lo, hi, wet } = BANK_COLORS[style];
  const onJoint = (coordinate: number) => Math.abs(((coordinate / 26) % 1) - 0.5) > 0.47;
  return (x, y, z, normalY) => {
    const grain = vnoise3(0.12 * x, 0.1 * y, 0.12 * z);
    let ground = colorMix(lo, hi, 0.8 * grain + (normalY > 0.8 ? 0.15 : 0));
    if (style === 'ruin' && onJoint(x) && onJoint(z)) ground.multiplyScalar(0.7);
    if (style === 'thorn' && normalY > 0.7)
      ground = colorMix(ground, 0x5a7a2c, 0.5 * vnoise3(0.07 * x + 4, 0, 0.07 * z));
    // The wet tone is strongest 4 units inland. At 10 units the band is still 0.68, which mixes in
    // 0.48 of it.
    return colorMix(ground, wet, 0.7 * shoreBand(toShore(x, z), 4, 16)).multiplyScalar(0.85 + 0.25 * grain);
  };
}

function bankGlow(style: FormationStyle, toShore: ShoreDistance): GlowRule | undefined {
  if (style === 'basalt')
    return (x, _y, z) => shoreBand(toShore(x, z), 3, 12) * (0.55 + 0.45 * vnoise3(0.2 * x, 3, 0.2 * z));
  if (style === 'mushroom') return (x, _y, z) => (vnoise3(0.3 * x, 7, 0.3 * z) > 0.78 ? 0.7 : 0);
  if (style === 'crystal') return (x, _y, z) => 0.35 * shoreBand(toShore(x, z), 2, 10);
  // The other styles have no glow of their own on the bank.
  return undefined;
}

/** 1 on the line `inland` units from the water, 0 from `reach` units beside it. */
function shoreBand(toShore: number, inland: number, reach: number): number {
  // Distances to the shore are negative on land, so adding the inland offset gives zero on the
  // line itself.
  return 1 - smoothstep(0, reach, Math.abs(toShore + inland));
}
