// What covers an element island when it is bought. The seed is the island's id, so everybody gets the same.
import { between, type Random } from '../../core/chance';
import { cos, sin } from '../../core/exact-math';
import { hashText, randomStream } from '../../core/rng';
import { HOUR_MS, MINUTE_MS } from '../../core/time-units';
import type { Obstacle } from '../save/parts/sanctuary';
import { type ElementIsland, islandBounds, landingSpot, onIsland } from './islands';
import { blockRadius } from './land';
import { distance, distanceToRect, type Point } from './shapes';

/** A tall one is drawn standing on its base; those of a chain lie in a line. */
type Kind = readonly [kind: string, radius: number, mark?: 'tall' | 'chain'];

/**
 * Keyed by the same sizes that `COUNTS` hands out. These set time, coins and reward only; how much
 * ground an obstacle takes comes from the radius of its kind.
 */
export const ISLAND_TIERS = {
  s: { ms: 10 * MINUTE_MS, coins: 1500, reward: { dna: 8, xp: 15 } },
  m: { ms: 45 * MINUTE_MS, coins: 5000, reward: { dna: 20, xp: 40 } },
  l: { ms: 3 * HOUR_MS, coins: 12_000, reward: { dna: 50, xp: 100 } },
  xl: { ms: 8 * HOUR_MS, coins: 30_000, reward: { dna: 120, xp: 250, gems: 5 } },
};

/** Largest first, as in `COUNTS`. */
export const OBSTACLE_KINDS: Record<ElementIsland, readonly Kind[]> = {
  fire: [
    ['volcano', 150, 'tall'],
    ['lavapool', 105],
    ['lavariver', 70, 'chain'],
    ['moltenrock', 52],
  ],
  water: [
    ['shipwreck', 145, 'tall'],
    ['whirlrocks', 100],
    ['coral', 72],
    ['shells', 52],
  ],
  nature: [
    ['roots', 145, 'tall'],
    ['stump', 100, 'tall'],
    ['log', 72],
    ['thicket', 52],
  ],
  storm: [
    ['spire', 135, 'tall'],
    ['blasted', 95, 'tall'],
    ['crystals', 72],
    ['rod', 48, 'tall'],
  ],
  shadow: [
    ['obelisk', 135, 'tall'],
    ['cursed', 105],
    ['void', 72, 'chain'],
    ['brambles', 52],
  ],
  ice: [
    ['glacier', 150],
    ['boulder', 100],
    ['spikes', 72, 'tall'],
    ['drift', 52],
  ],
};
/**
 * Joined to `OBSTACLE_KINDS` by position, so both lists must keep the same order and length. On
 * fire this asks for one volcano, two lavapools, three lavarivers and seven moltenrocks.
 */
const COUNTS = [
  ['xl', 1],
  ['l', 2],
  ['m', 3],
  ['s', 7],
] as const;
const ATTEMPTS_PER_KIND = 600;

/**
 * Draws random spots and keeps those that pass. All draws come from one stream, so changing a
 * number, a test or the order of kinds moves whatever is placed afterwards.
 */
export function islandObstacleLayout(isl: ElementIsland): Obstacle[] {
  const chance = randomStream(hashText(`isl:${isl}`));
  const { x0, y0, x1, y1 } = islandBounds(isl);
  const landing = landingSpot(isl);
  const keepClear = { x0: landing.x - 130, x1: landing.x + 130, y0: landing.y - 200, y1: landing.y + 160 };
  const placed: Obstacle[] = [];
  // Gaps run between centres: a lavapool must lie more than 0.92 * (150 + 105) = 234.6 from the
  // volcano, so their circles may overlap a little.
  const isFree = (spot: Point, radius: number) =>
    onIsland(isl, spot) &&
    distanceToRect(spot, keepClear) >= 0.8 * radius &&
    placed.every((other) => distance(other, spot) > 0.92 * (radius + blockRadius(other)));

  OBSTACLE_KINDS[isl].forEach(([kind, hitR, mark], tier) => {
    const [size, count] = COUNTS[tier];
    // Counted from what really stands, so a kind that runs out of attempts comes short without
    // passing its shortfall on.
    const goal = placed.length + count;
    for (let attempt = 0; attempt < ATTEMPTS_PER_KIND && placed.length < goal; attempt++) {
      const first = { x: between(chance, x0, x1), y: between(chance, y0, y1) };
      if (!isFree(first, hitR) || !rimOf(first, hitR).every((point) => onIsland(isl, point))) continue;
      // A chain is placed whole or not at all. Its links are tested before any of them is added,
      // so they escape the gap rule among themselves, and may stand 1.5 radii apart or less.
      const spots = mark === 'chain' ? lineFrom(first, hitR, goal - placed.length, chance) : [first];
      if (!spots.every((spot) => isFree(spot, hitR))) continue;
      for (const spot of spots) {
        const [x, y] = [Math.round(spot.x), Math.round(spot.y)];
        placed.push({
          id: `${isl}_${placed.length}`,
          isl,
          kind,
          size,
          x,
          y,
          hitR,
          cleared: false,
          clearEnd: null,
        });
      }
    }
  });
  return placed;
}

/**
 * Four points inside the circle, nearer above and below than at the sides: for radius 150 they lie
 * 67.5 across and 47.25 up or down.
 */
function rimOf({ x, y }: Point, radius: number): Point[] {
  return [-radius, radius].flatMap((reach) => [
    { x: x + 0.45 * reach, y },
    { x, y: y + 0.315 * reach },
  ]);
}

/**
 * The angle stays within half a radian of the horizontal, to the right or the left, and the factor
 * 0.6 flattens the line further. The first point is the start itself.
 */
function lineFrom({ x, y }: Point, radius: number, length: number, chance: Random): Point[] {
  const angle = chance() - 0.5 + (chance() < 0.5 ? 0 : Math.PI);
  const step = 1.5 * radius;
  return Array.from({ length }, (_, index) => ({
    x: x + cos(angle) * step * index,
    y: y + sin(angle) * step * index * 0.6,
  }));
}
