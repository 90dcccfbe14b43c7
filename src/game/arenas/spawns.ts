// Where the fighters of a showdown start: the map's own spawn points, arranged for the mode.

import { atan2, cos, sin } from '../core/exact-math';
import { hashSeed, makeRng, rng } from '../core/rng';
import { compile } from './compile';
import { distance } from './geometry';
import { neighbourhoodSpawns } from './neighbourhoods';
import { mapPointClear } from './point-clear';
import type { CompiledMap, SpawnOptions, SpawnPoint } from './types';

/**
 * Distances between the two fighters in compiled units: the one wished for, and the one below
 * which a spawn is passed over.
 */
const VERSUS = { aim: 1000, least: 850 };
const ARENA_MARGIN = 64;
const FREE_FOR_ALL_COUNT = 10;

interface Formation {
  count: number;
  /** Each member's place, seen from the group's point along its facing. */
  places: readonly { aside: number; behind: number }[];
}

// biome-ignore format: one formation a line
const FORMATIONS = {
  duos: { count: 10, places: [{ aside: 55, behind: 0 }, { aside: -55, behind: 0 }] },
  trios: { count: 12, places: [{ aside: 0, behind: 0 }, { aside: 60, behind: 25 }, { aside: -60, behind: 25 }] },
} satisfies Record<string, Formation>;

/** Empty for an unknown map. Always uses the default variant, whichever the match is played on. */
export function pickSpawns(id: string, options: SpawnOptions = {}): SpawnPoint[] {
  const map = compile(id);
  if (!map) return [];
  const seed = seedOf(options.seed, id);
  const { mode, count } = options;
  if (mode === 'duos' || mode === 'trios') return teamSpawns(map, seed, FORMATIONS[mode], count);
  if (mode === 'versus') return versusSpawns(ringOf(map), seed);

  // A missing count or 0 means the default, and a negative one becomes a single fighter.
  const fighters = Math.max(1, count || FREE_FOR_ALL_COUNT);
  if (options.neighbourhoods) {
    const isClear = options.isClear ?? ((x: number, y: number) => mapPointClear(map, x, y));
    const grouped = neighbourhoodSpawns(map.W, map.H, fighters, seed, isClear);
    // Without a grouping the code goes on to the map's own spawns, with the same seed and number
    // of fighters.
    if (grouped) return grouped;
  }
  const ring = ringOf(map);
  const start = startIndex(ring, seed);
  // With fewer fighters than spawns the whole ring is the span, so they spread out. With more, the
  // span equals their number, so each moves one place on and spawns are used again in turn.
  return evenPick(ring, start, fighters, Math.max(fighters, ring.length));
}

/**
 * The same seed gives the same start everywhere. 0 is a seed like any other number, and without
 * one the map's id decides, so the draw is then the same every time.
 */
function seedOf(seed: SpawnOptions['seed'], id: string): number {
  return typeof seed === 'number' ? seed >>> 0 : hashSeed(seed || id);
}

/** The map's spawns in order of their angle around the centre, each facing it. */
function ringOf({ W, H, spawns }: CompiledMap): SpawnPoint[] {
  // The first `map` makes new objects, so the sort leaves the shared compiled map in its own
  // order.
  return spawns
    .map(({ x, y }) => ({ x, y, angle: atan2(y - H / 2, x - W / 2) }))
    .sort((a, b) => a.angle - b.angle)
    .map(({ x, y }) => ({ x, y, facing: atan2(H / 2 - y, W / 2 - x) }));
}

function startIndex(ring: readonly SpawnPoint[], seed: number): number {
  return Math.floor(rng(makeRng(seed)) * ring.length);
}

/** `count` entries spread evenly over `span` places of the ring. */
function evenPick(ring: readonly SpawnPoint[], start: number, count: number, span: number): SpawnPoint[] {
  const picked: SpawnPoint[] = [];
  for (let index = 0; index < count; index++) {
    // In a ring of 8, three fighters from place 6 get 6, 8.67 and 11.33, which round and wrap to
    // places 6, 1 and 3. An empty ring gives `NaN` here, finds no spawn and adds nothing.
    const spawn = ring[Math.round(start + (index * span) / count) % ring.length];
    // Copied because one spawn may be picked more than once, and each fighter needs a record of
    // their own.
    if (spawn) picked.push({ ...spawn });
  }
  return picked;
}

function versusSpawns(ring: readonly SpawnPoint[], seed: number): SpawnPoint[] {
  const start = startIndex(ring, seed);
  const first = ring[start];
  // The place half the ring away is kept if no spawn is at least `VERSUS.least` from the first.
  let partner = ring[(start + Math.round(ring.length / 2)) % ring.length];
  if (!first || !partner) return [];
  let bestMiss = Infinity;
  for (const candidate of ring) {
    const apart = distance(candidate, first);
    const miss = Math.abs(apart - VERSUS.aim);
    // This also passes over the first spawn itself, at distance 0. Of two equally good candidates
    // the earlier in the ring stays.
    if (apart < VERSUS.least || miss >= bestMiss) continue;
    bestMiss = miss;
    partner = candidate;
  }
  // In a ring of one spawn both fighters get the same place, and the copy keeps them separate
  // objects.
  return [first, { ...partner }];
}

function teamSpawns(
  map: CompiledMap,
  seed: number,
  formation: Formation,
  count: number | undefined,
): SpawnPoint[] {
  const ring = ringOf(map);
  const fighters = count || formation.count;
  // There are never more groups than spawns, so no two groups share one, and a short ring can give
  // fewer fighters than asked for: 12 in trios make four groups, but only two on a map with two
  // spawns.
  const groups = Math.max(1, Math.min(ring.length, Math.round(fighters / formation.places.length)));
  return evenPick(ring, startIndex(ring, seed), groups, ring.length)
    .flatMap((point) => keepInside(standInFormation(point, formation), map))
    .slice(0, fighters);
}

function standInFormation({ x, y, facing }: SpawnPoint, { places }: Formation): SpawnPoint[] {
  // A quarter turn from the facing, so `aside` runs across the line of sight and `behind` is
  // subtracted along it.
  const sideways = facing + Math.PI / 2;
  return places.map(({ aside, behind }) => ({
    x: x + aside * cos(sideways) - behind * cos(facing),
    y: y + aside * sin(sideways) - behind * sin(facing),
    facing,
  }));
}

/** Shifts the group as a whole, so that it keeps its shape. */
function keepInside(group: SpawnPoint[], { W, H }: CompiledMap): SpawnPoint[] {
  // Each member starts from the shift found so far and replaces it only if that would still leave
  // them outside. This holds for the whole group because a formation is far narrower than the
  // arena.
  const shiftX = group.reduce((shift, { x }) => shiftInside(x, shift, W), 0);
  const shiftY = group.reduce((shift, { y }) => shiftInside(y, shift, H), 0);
  return group.map(({ x, y, facing }) => ({ x: x + shiftX, y: y + shiftY, facing }));
}

function shiftInside(position: number, shift: number, size: number): number {
  if (position + shift < ARENA_MARGIN) return ARENA_MARGIN - position;
  return position + shift > size - ARENA_MARGIN ? size - ARENA_MARGIN - position : shift;
}
