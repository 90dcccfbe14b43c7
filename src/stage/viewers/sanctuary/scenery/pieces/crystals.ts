// Clusters of crystal, ice and volcanic glass.
import { ConeGeometry, CylinderGeometry, type Vector3 } from 'three';
import { clamp01, TAU, times } from '../../../../../game/core/numbers';
import type { Colourer } from '../../../../kit3d/props/mesh/mesh-builder';
import { aimed, moved, point, unit } from '../../../../kit3d/props/mesh/space';
import { blend, type Crystal, crystalOf, type PieceContext, tone } from './context';
import { lavaDisc } from './lava';
import { smallRock } from './rocks';

/**
 * `colours` runs from foot through middle to tip. A missing `glow` falls back to SHARD.glow, and a
 * missing `sway` to 0, which keeps the shard still.
 */
interface Shard {
  length: number;
  radius: number;
  colours: Crystal;
  glow?: number;
  sway?: number;
}

interface Cluster {
  count: number;
  /**
   * Smallest first, then largest. The second number goes in full to the shard in the middle, so it
   * also sets the height of the whole cluster.
   */
  length: readonly [number, number];
  width: readonly [number, number];
  tilt: number;
  glow: number;
  /**
   * Feet of the outer shards stand between 0.3 and 0.9 of this from the middle.
   */
  spread: number;
  snow?: true;
}

const SHARD = { sides: 6, shoulder: 0.66, taper: 0.82, glow: 0.8 };
const CLUSTERS = {
  crystals: { count: 8, length: [0.5, 1.1], width: [0.08, 0.15], tilt: 0.7, glow: 0.85, spread: 0.65 },
  iceSpikes: {
    count: 12,
    length: [0.8, 1.7],
    width: [0.08, 0.15],
    tilt: 0.5,
    glow: 0.35,
    spread: 0.7,
    snow: true,
  },
  glacier: {
    count: 9,
    length: [0.9, 2.1],
    width: [0.17, 0.36],
    tilt: 0.55,
    glow: 0.3,
    spread: 0.7,
    snow: true,
  },
} as const satisfies Record<string, Cluster>;
const GLASS: Crystal = [tone(0x08060e), tone(0x241a38), tone(0x9a6aff)];

/** A six-sided prism with a point, lighter and brighter towards its tip. */
export function crystalShard(
  { builder }: PieceContext,
  base: Vector3,
  direction: Vector3,
  shard: Shard,
): void {
  const { length, radius, colours, glow = SHARD.glow, sway = 0 } = shard;
  const [deep, middle, tip] = colours;
  const paint: Colourer = ({ p, n }, colour) => {
    // How far along the shard a corner lies: 0 at `base`, 1 at the tip. This holds only for a
    // `direction` of length 1. The clone is needed because `sub` changes the vector it is called
    // on.
    const along = clamp01(p.clone().sub(base).dot(direction) / length);
    // Two blends one after the other: `middle` is reached at 0.59 of the length, `tip` sets in at
    // 0.625 and is complete at 0.94.
    blend(colour, deep, middle, clamp01(1.7 * along))
      .lerp(tip, clamp01(3.2 * along - 2))
      .multiplyScalar(facetLight(n));
    return glow * (0.4 + 0.6 * along);
  };
  const top = SHARD.taper * radius;
  const shaft = SHARD.shoulder * length;
  const point = length - shaft;
  const options = { flat: true, sway };
  // Open at both ends. The cone closes the upper one, sharing its radius and number of sides so
  // that no step shows; the lower one stays open at the foot.
  const prism = new CylinderGeometry(top, radius, shaft, SHARD.sides, 1, true);
  // Cylinders and cones are centred on their own origin, hence the move by half their length. For
  // a length of 1 the shaft is centred at 0.33 and the peak at 0.83.
  builder.add(prism, aimed(moved(base, direction, shaft / 2), direction), paint, options);
  const peak = new ConeGeometry(top, point, SHARD.sides, 1, true);
  builder.add(peak, aimed(moved(base, direction, shaft + point / 2), direction), paint, options);
}

/** Facets differ in tone even where the light is even. */
function facetLight({ x, y, z }: Vector3): number {
  // Ranges from 0.66 to 1.21. A facet facing straight up gets the full 1.21, one facing along +x
  // stays at 0.66.
  return 0.66 + 0.55 * clamp01(-0.35 * x + 0.75 * y + 0.45 * z + 0.25);
}

function crystalCluster(context: PieceContext, cluster: Cluster): void {
  const { rng, palette, theme } = context;
  const { count, length, width, tilt, glow, spread, snow } = cluster;
  const [shortest, longest] = length;
  const colours = crystalOf(theme);
  const cap = snow ? palette.cap : undefined;
  smallRock(context, { x: 0, z: 0, size: 0.5, flatness: 0.5, cap });
  smallRock(context, { x: 0.5, z: 0.2, size: 0.26, flatness: 0.6, cap });
  // Left without a cap, even in clusters with snow.
  smallRock(context, { x: -0.4, z: -0.3, size: 0.22, flatness: 0.6 });
  crystalShard(context, point(0, 0.08, 0), unit(0.06, 1, 0.03), {
    length: longest,
    radius: width[1],
    colours,
    glow,
  });
  // The draws from `rng` shape the cluster in their order, so adding or moving one changes all
  // that follow.
  times(count, (index) => {
    const angle = (index / count) * TAU + rng() * 0.6;
    // An angle from upright in radians, between 0.45 and 1.25 times the tilt: 0.32 to 0.88 for
    // `crystals`.
    const lean = tilt * (0.45 + 0.8 * rng());
    const distance = spread * (0.3 + 0.6 * rng());
    // Stops at nine tenths of the range, so the middle shard stays the tallest: at most 1.04
    // beside 1.1 for `crystals`.
    const reach = shortest + (longest - shortest) * rng() * 0.9;
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    crystalShard(
      context,
      point(distance * cos, 0.04, distance * sin),
      unit(cos * Math.sin(lean), Math.cos(lean), sin * Math.sin(lean)),
      { length: reach, radius: width[0] + (width[1] - width[0]) * rng(), colours, glow },
    );
  });
}

/** Black glass that grew out of lava. */
function obsidian(context: PieceContext): void {
  const { rng, theme } = context;
  if (theme === 'ember') lavaDisc(context, { radius: 0.7, sides: 9, height: 0.03, depth: 0.8 });
  const shard = { colours: GLASS, glow: 0.18 };
  crystalShard(context, point(0, 0, 0), unit(0.08, 1, 0.04), { length: 1.9, radius: 0.22, ...shard });
  times(7, (index) => {
    const angle = (index / 7) * TAU + rng() * 0.5;
    const lean = 0.35 + rng() * 0.5;
    // At most 0.5 from the middle, which keeps the feet within the lava disc even where its depth
    // narrows it to 0.56.
    const distance = 0.2 + rng() * 0.3;
    const length = 0.7 + rng() * 0.9;
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    const direction = unit(cos * Math.sin(lean), Math.cos(lean), sin * Math.sin(lean));
    const base = point(distance * cos, 0, distance * sin);
    crystalShard(context, base, direction, { length, radius: 0.1 + rng() * 0.07, ...shard });
  });
}

export const CRYSTALS = {
  crystals: (context: PieceContext) => crystalCluster(context, CLUSTERS.crystals),
  iceSpikes: (context: PieceContext) => crystalCluster(context, CLUSTERS.iceSpikes),
  glacier: (context: PieceContext) => crystalCluster(context, CLUSTERS.glacier),
  obsidian,
};
