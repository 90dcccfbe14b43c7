// Scatters an arena's flat ground props over its open floor.

import { type Box, distance } from '../../src/game/arenas/geometry';
import type { Circle, DressingProp, Point } from '../../src/game/arenas/types';
import { lerp } from '../../src/game/core/numbers';
import { at, clearance, toTenths } from './outline';
import { edgeDistance, imagesOf, NONE, type Transform } from './symmetry';

type Range = readonly [least: number, most: number];

export interface PropPlan {
  /** How many props of each variant, before the symmetry multiplies them. */
  variants: readonly number[];
  size: Range;
  turn: Range;
  within: Box;
  /** Least distances. */
  apart: { props: number; edge: number; walls: number; bushes: number; spawns: number };
  /** Props whose place is given. */
  placed?: Point[];
  symmetry?: readonly Transform[];
}

export interface PropGround {
  blocking: Point[][];
  bushes: Circle[];
  spawns: Point[];
  /** Further places that stay bare. */
  avoids?: (point: Point) => boolean;
}

const DARTS = 14_000;
const ATTEMPTS = 400;

export function scatterProps(plan: PropPlan, ground: PropGround, random: () => number): DressingProp[] {
  const kinds = shuffled(
    plan.variants.flatMap((count, variant) => Array<number>(count).fill(variant)),
    random,
  );
  const hundredth = ([least, most]: Range, share: number) =>
    Math.round(lerp(least, most, share) * 100) / 100 + 0;
  // The first props fix what others may rely on, and the next two reach both ends of the ranges.
  const shareOf = (index: number) => (index === 1 || index === 2 ? index - 1 : random());
  const props = findPlaces(plan, ground, kinds.length, random).map((place, index) => ({
    ...place,
    k: at(kinds, index),
    s: index === 0 ? 1.2 : hundredth(plan.size, shareOf(index)),
    rot: hundredth(plan.turn, shareOf(index)),
  }));
  return imagesOf(props, plan.symmetry ?? NONE);
}

function findPlaces(plan: PropPlan, ground: PropGround, count: number, random: () => number): Point[] {
  const { within, apart, symmetry = NONE } = plan;
  const isBare = (point: Point) =>
    edgeDistance(point) >= apart.edge &&
    ground.bushes.every((bush) => distance(bush, point) >= bush.r + apart.bushes) &&
    ground.spawns.every((spawn) => distance(spawn, point) >= apart.spawns) &&
    !ground.avoids?.(point) &&
    clearance(ground.blocking, point) >= apart.walls;
  const darts = Array.from({ length: DARTS }, () =>
    toTenths({ x: lerp(within.x0, within.x1, random()), y: lerp(within.y0, within.y1, random()) }),
  ).filter((dart) =>
    imagesOf([dart], symmetry).every(
      (image, index) => isBare(image) && (index === 0 || distance(image, dart) >= apart.props),
    ),
  );

  for (let attempt = 0; attempt < ATTEMPTS; attempt++) {
    // Wide spacing spreads the props over the whole floor; it tightens until they all fit.
    const spacing = apart.props * Math.max(1, 1.8 - attempt * 0.02);
    const places = [...(plan.placed ?? [])];
    const order = attempt < ATTEMPTS / 2 ? shuffled(darts, random) : swept(darts, random);
    for (const dart of order) {
      if (imagesOf(places, symmetry).every((other) => distance(other, dart) >= spacing)) places.push(dart);
    }
    if (places.length >= count) return places.slice(0, count);
  }
  throw new Error(`no room for ${count} props`);
}

/** Taken from one side to the other, darts pack closer than in a random order. */
function swept(darts: Point[], random: () => number): Point[] {
  const angle = random() * 2 * Math.PI;
  const along = ({ x, y }: Point) => x * Math.cos(angle) + y * Math.sin(angle);
  return [...darts].sort((a, b) => along(a) - along(b));
}

function shuffled<Item>(items: readonly Item[], random: () => number): Item[] {
  return items
    .map((item) => ({ item, key: random() }))
    .sort((a, b) => a.key - b.key)
    .map(({ item }) => item);
}
