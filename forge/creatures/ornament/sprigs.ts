// Sprigs are what grows out of a creature one at a time: locks of fur, flames, leaves, horns, crystals.
import { lerp, smoothstep } from '../../../src/game/core/numbers';
import type { Tint } from '../sculpt/color';
import type { Mesh } from '../sculpt/mesh';
import { type SweepOptions, sweep } from '../sculpt/pieces';
import {
  cross,
  curveOf,
  FORWARD,
  spread,
  squareTo,
  step,
  stretchAt,
  unit,
  type V3,
  ZERO,
} from '../sculpt/vector';

/**
 * The shape of one kind without a size: `sprig` turns these shares into lengths by means of `long`
 * and `wide`.
 */
interface SprigKind extends Pick<SweepOptions, 'thick' | 'cup' | 'rows' | 'sides' | 'facets' | 'glow'> {
  /** Half width along it, and the usual half width as a share of its length. */
  readonly outline: (share: number) => number;
  readonly slim: number;
  /** Points of its middle line as [along, aside in half widths]; straight when absent. */
  readonly spine?: readonly (readonly [number, number])[];
}

/** Straight stretches between evenly spaced values. */
const stepsOf = (values: readonly number[]) => (share: number) => {
  // The share picks a stretch and a place within it. For the five values of the blade, a share of
  // 0.375 falls halfway between 1 and 0.95 and gives 0.975.
  const [index, fraction] = stretchAt(values.length, share);
  return lerp(values[index], values[index + 1], fraction);
};

/**
 * `satisfies` checks the entries against `SprigKind` while the keys stay literal, so that
 * `Sprig.kind` accepts just these names.
 */
const KINDS = {
  tuft: {
    // The ramp starts below 0, so the root is already about 0.78 wide where it leaves the skin;
    // the second factor closes the tip.
    outline: (share) => smoothstep(-0.7, 0.3, share) * (1 - share ** 2),
    slim: 0.32,
    thick: 0.6,
    rows: 6,
    sides: 6,
  },
  flame: {
    outline: curveOf([0.55, 1, 0.85, 0.42, 0]),
    slim: 0.3,
    thick: 0.55,
    rows: 8,
    sides: 8,
    glow: true,
    spine: [
      [0, 0],
      [0.33, 0.14],
      [0.68, -0.18],
      [1, 0.28],
    ],
  },
  leaf: {
    // The 0.04 keeps the stem open at about a fifth of the full width. The power moves the widest
    // place to about 0.42 of the length.
    outline: (share) => Math.sin(Math.PI * (0.04 + 0.96 * share) ** 0.85),
    slim: 0.29,
    thick: 0.16,
    cup: 0.25,
    rows: 7,
    sides: 8,
  },
  petal: {
    // The second ramp stands at one half when the share is 1, which brings the root to 0 there.
    // Rounding may push it just below 0 and yield NaN, which `sprig` turns into 0.
    outline: (share) =>
      lerp(0.35, 1, smoothstep(0, 0.6, share)) * Math.sqrt(1 - smoothstep(0.55, 1.45, share) * 2),
    slim: 0.36,
    thick: 0.2,
    cup: 0.2,
    rows: 7,
    sides: 6,
  },
  feather: {
    // The closing term stays out of play up to the middle, then rounds off the outer half.
    outline: (share) => smoothstep(-0.45, 0.45, share) * (1 - Math.max(0, share * 2 - 1) ** 2.4) ** 0.8,
    slim: 0.18,
    thick: 0.2,
    rows: 7,
    sides: 6,
  },
  blade: {
    outline: stepsOf([0.5, 1, 0.95, 0.6, 0]),
    slim: 0.16,
    thick: 0.25,
    sides: 4,
    facets: true,
    spine: [
      [0, 0],
      [0.25, 0],
      [0.5, 0],
      [0.78, 0],
      [1, 0],
    ],
  },
  horn: { outline: (share) => 1 - share ** 1.6, slim: 0.2, thick: 1, rows: 7, sides: 8 },
  thorn: { outline: (share) => (1 - share) ** 1.15, slim: 0.3, thick: 0.85, rows: 3, sides: 6 },
  crystal: {
    outline: stepsOf([0.65, 1, 0]),
    slim: 0.2,
    thick: 0.9,
    sides: 5,
    facets: true,
    spine: [
      [0, 0],
      [0.68, 0],
      [1, 0],
    ],
  },
  shard: {
    outline: stepsOf([0.8, 1, 0]),
    slim: 0.24,
    thick: 0.6,
    sides: 4,
    facets: true,
    spine: [
      [0, 0],
      [0.25, 0],
      [1, 0],
    ],
  },
  slab: {
    outline: stepsOf([0.7, 1, 0.55, 0]),
    slim: 0.3,
    thick: 0.4,
    sides: 6,
    facets: true,
    spine: [
      [0, 0],
      [0.7, 0],
      [0.97, 0],
      [1, 0],
    ],
  },
  bolt: {
    outline: stepsOf([0.8, 0.8, 0.8, 0.66, 0.66, 0]),
    slim: 0.15,
    thick: 0.5,
    sides: 4,
    facets: true,
    spine: [
      [0, -0.3],
      [0.34, 0.7],
      [0.42, -0.55],
      [0.64, 0.5],
      [0.7, -0.5],
      [1, 0.4],
    ],
  },
  ribbon: {
    outline: curveOf([0.25, 0.4, 0.65, 1, 0]),
    slim: 0.11,
    thick: 0.2,
    rows: 14,
    sides: 6,
    spine: [
      [0, 0],
      [0.25, 0.4],
      [0.5, -0.4],
      [0.75, 0.4],
      [1, -0.2],
    ],
  },
} as const satisfies Record<string, SprigKind>;

export interface Sprig extends Pick<SweepOptions, 'thick' | 'core' | 'tip' | 'glow' | 'face'> {
  readonly kind: keyof typeof KINDS;
  readonly long: number;
  readonly color: Tint;
  /** Half width. */
  readonly wide?: number;
  /** Where it points; straight out of the skin when absent. */
  readonly toward?: V3;
  /** Added to its direction: wind, or a comb. */
  readonly comb?: V3;
  /** Where the tip is pulled to, in lengths. */
  readonly bend?: V3;
}

/**
 * Lays a middle line from under the skin to the tip, then has `sweep` wrap the outline of the kind
 * around it.
 */
export function sprig(root: V3, out: V3, options: Sprig): Mesh {
  const kind: SprigKind = KINDS[options.kind];
  // The direction has length 1 before the comb is added, so the comb's own length sets its
  // strength: one of length 1 at a right angle turns the sprig by 45 degrees.
  const way = unit(step(unit(options.toward ?? out), options.comb ?? ZERO, 1));
  const face = squareTo(way, options.face ?? FORWARD);
  const wide = options.wide ?? options.long * kind.slim;
  // Depth of the root below the skin, which hides its open end; wide sprigs stop at 0.2.
  const sunk = Math.min(0.2, wide * 0.7);
  // Share 0 lies at `-sunk` and share 1 at `long`, so the sunken part does not shorten what is
  // seen.
  const path = (kind.spine ?? spread(4).map((share) => [share, 0])).map(([share, aside]) => {
    const straight = step(step(root, way, lerp(-sunk, options.long, share)), cross(face, way), aside * wide);
    // The pull grows with the square of the share: halfway up it is a quarter of that at the tip,
    // so the root stays in place.
    return step(straight, options.bend ?? ZERO, share * share * options.long);
  });
  const width = (share: number): number => (kind.outline(share) || 0) * wide;
  return sweep({
    ...kind,
    path,
    width,
    face,
    color: options.color,
    core: options.core,
    tip: options.tip,
    thick: options.thick ?? kind.thick,
    glow: options.glow ?? kind.glow,
  });
}
