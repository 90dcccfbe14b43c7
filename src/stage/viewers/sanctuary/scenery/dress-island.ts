// Grows an island's own trees and stones: groves by chance, a few set pieces, and lanterns along the roads.
// The order of the draws is the island's shape: the same scene gives the same world on every device.

import { hashText } from '../../../../game/core/rng';
import type { IslandId } from '../../../../game/meta/sanctuary/islands';
import {
  boundsOf,
  distanceBetween,
  distToPoly,
  type GroundPoint,
  type Outline,
  type OutlineBounds,
  pointInPoly,
} from '../../../kit3d/geometry';
import { type PropRandom, seededRng } from '../../../kit3d/props/mesh/prop-random';
import type { SceneIsland } from '../../protocol/sanctuary';
import { DEPTH_SCALE, type Tier } from '../shared';
import type { SceneryKind } from './catalogue';
import { BIOME_MIX, BIOME_SET_PIECES, type MixEntry, SMALL_KINDS } from './dressing-tables';
import { type Circle, isInner, isKept, isNearRoad, isOccupied, pointsOf, type SceneryGround } from './ground';
import type { SceneryLayer } from './scenery-layer';
import { ISLAND_BIOME } from './themes';

/**
 * Fills one island with its wild growth and hands each piece to the scenery layer. First come
 * grove centres, then free growth that gathers around them, then the set pieces of the biome, and
 * last the lanterns along the roads. All steps share one seeded generator and one list of placed
 * circles, so earlier pieces take the room and later ones have to fit between them.
 */
interface Dressing {
  layer: SceneryLayer;
  island: IslandId;
  theme: keyof typeof BIOME_MIX;
  coast: Outline;
  box: OutlineBounds;
  ground: SceneryGround;
  seed: number;
  rng: PropRandom;
  placed: Circle[];
}

const DENSITY = { earth: 1, ice: 2.2, owned: 1.6, foreign: 0.6 };
const GROVES = { least: 4, area: 400_000, tries: 40, radius: 210 };
const CANDIDATE_AREA = 3000;
const ROAD_GAP = 46;
const BUILDING_GAP = 24;
/**
 * Chances that a candidate is dropped, not that it is kept.
 */
const SKIPPED = {
  innerEarth: 0.94,
  inner: 0.55,
  outsideGroves: 0.88,
  rim: 0.3,
  small: 0.6,
  outerSetPiece: 0.5,
};
const RIM = { bare: 18, lush: 120, growth: 1.15 };
/** Depth counts for more: the view looks down at a slant, so pieces behind each other cover each other. */
const DEPTH_WEIGHT = 1.3;
const OAK_HEIGHT = 1.1;
const SET_PIECE = { attempts: 160, roadGap: 40, spacing: 1.8, fenceParts: 3 };
const LANTERNS = {
  size: 22,
  aside: 38,
  room: 14,
  roadGap: 26,
  apart: 170,
  end: 40,
  buildingGap: 4,
  leastDensity: 0.5,
};

/**
 * Earth and ice have densities of their own, whoever owns them. The low tier halves the value:
 * earth gets 0.5, which is just enough for lanterns, and a foreign island 0.3, which is not.
 */
export function dressingDensity({ id, owned }: SceneIsland, tier: Tier): number {
  const share = id === 'earth' || id === 'ice' ? DENSITY[id] : owned ? DENSITY.owned : DENSITY.foreign;
  return share * (tier === 'low' ? 0.5 : 1);
}

/** Tells how many pieces it placed. */
export function dressIsland(
  layer: SceneryLayer,
  { id, coast }: SceneIsland,
  ground: SceneryGround,
  density: number,
): number {
  if (coast.length === 0) return 0;
  const seed = hashText(`dress${id}`);
  const outline = pointsOf(coast);
  const dressing: Dressing = {
    layer,
    island: id,
    theme: biomeOf(id),
    coast: outline,
    box: boundsOf(outline),
    ground,
    seed,
    rng: seededRng(seed),
    placed: [],
  };
  // The groves are an argument, so their draws come before those of the growth. Swapping any of
  // these steps would change the whole island.
  growFreely(dressing, plantGroves(dressing), density);
  addSetPieces(dressing, density);
  if (density >= LANTERNS.leastDensity) lightRoads(dressing);
  return dressing.placed.length;
}

/**
 * Bramble borrows the mix and set pieces of void, and its pieces are given void as their theme
 * too.
 */
function biomeOf(id: IslandId): keyof typeof BIOME_MIX {
  const theme = ISLAND_BIOME[id];
  return theme === 'bramble' ? 'void' : theme;
}

function anyPoint({ rng, box }: Dressing): GroundPoint {
  const x = box.minX + rng() * box.width;
  return { x, y: box.minY + rng() * box.depth };
}

function plantGroves(dressing: Dressing): GroundPoint[] {
  const { box, coast } = dressing;
  // A box of 1000 by 800 gives 4 + 2 = 6 groves.
  const count = GROVES.least + Math.round((box.width * box.depth) / GROVES.area);
  return Array.from({ length: count }, () => {
    for (let attempt = 0; attempt < GROVES.tries; attempt++) {
      const centre = anyPoint(dressing);
      if (pointInPoly(centre.x, centre.y, coast)) return centre;
    }
    // After 40 misses the box's centre has to do, even if it is not on land; each candidate near
    // it is still tested by itself.
    return box.centre;
  });
}

function growFreely(dressing: Dressing, groves: readonly GroundPoint[], density: number): void {
  const { rng, box, coast, island, ground, seed } = dressing;
  // Despite its name this is a number: the chance to skip a candidate on inner ground, 94% on
  // earth and 55% elsewhere.
  const isBuildLand = island === 'earth' ? SKIPPED.innerEarth : SKIPPED.inner;
  const candidates = Math.round(((box.width * box.depth) / CANDIDATE_AREA) * density);
  for (let index = 0; index < candidates; index++) {
    const at = anyPoint(dressing);
    if (!pointInPoly(at.x, at.y, coast)) continue;
    const edge = distToPoly(at.x, at.y, coast);
    if (edge < RIM.bare) continue;
    if (isInner(ground, at) && rng() < isBuildLand) continue;
    const inGrove = groves.some((grove) => slantDistance(grove, at) < GROVES.radius);
    // Within 210 of a grove nothing is dropped here. Elsewhere 88% goes, but only 30% in the strip
    // nearer than 120 to the coast, which therefore grows thick.
    if (!inGrove && rng() < (edge < RIM.lush ? SKIPPED.rim : SKIPPED.outsideGroves)) continue;
    const [kind, , base] = weighted(BIOME_MIX[dressing.theme], rng());
    if (SMALL_KINDS.has(kind) && rng() < SKIPPED.small) continue;
    const size = base * (0.75 + rng() * 0.6) * (edge < RIM.lush ? RIM.growth : 1);
    // The piece's seed comes from the candidate's number, not from a draw, so candidates that fail
    // leave gaps in the seeds but do not shift them.
    if (isFree(dressing, at, size)) place(dressing, kind, { ...at, r: size }, seed + index * 131);
  }
}

/**
 * Takes the weights off the draw until nothing is left. With weights 0.5, 0.3 and 0.2, a draw of
 * 0.6 leaves 0.1 and then -0.2, so the second is chosen. If the weights add up to less than the
 * draw, the first entry serves.
 */
function weighted(mix: readonly MixEntry[], draw: number): MixEntry {
  let left = draw;
  const chosen = mix.find(([, weight]) => {
    left -= weight;
    return left <= 0;
  });
  return chosen ?? mix[0];
}

function addSetPieces(dressing: Dressing, density: number): void {
  const { rng, ground, seed } = dressing;
  for (const [kind, count, base] of BIOME_SET_PIECES[dressing.theme]) {
    // At least one of each, and no more than the table's count however high the density is.
    const goal = Math.max(1, Math.round(count * Math.min(1, density)));
    const parts = kind === 'fence' ? SET_PIECE.fenceParts : 1;
    // The limit on attempts ends the search on a crowded island, where the goal may be missed.
    for (let attempt = 0, done = 0; attempt < SET_PIECE.attempts && done < goal; attempt++) {
      const at = anyPoint(dressing);
      const size = base * (0.85 + rng() * 0.3);
      const yaw = rng.angle();
      const step = size * SET_PIECE.spacing;
      if (!isInner(ground, at) && rng() < SKIPPED.outerSetPiece) continue;
      const spots = Array.from({ length: parts }, (_, part) => ({
        x: at.x + part * Math.cos(yaw) * step,
        y: at.y - (part * Math.sin(yaw) * step) / DEPTH_SCALE,
      }));
      // All parts are tested before the first is placed, so a fence stands whole or not at all.
      if (!spots.every((spot) => isFree(dressing, spot, 0.8 * size, SET_PIECE.roadGap))) continue;
      spots.forEach((spot, part) => {
        place(dressing, kind, { ...spot, r: size }, seed + attempt * 17 + part, yaw);
      });
      done++;
    }
  }
}

function lightRoads(dressing: Dressing): void {
  const { rng, ground, seed } = dressing;
  for (const [number, { line: road }] of ground.roads.entries()) {
    // Distance along the whole road, carried over from one stretch to the next. The first lantern
    // comes after 90 to 150.
    let next = 90 + rng() * 60;
    let passed = 0;
    const end = lengthOf(road) - LANTERNS.end;
    for (let index = 1; index < road.length; index++) {
      const [from, to] = [road[index - 1], road[index]];
      const length = distanceBetween(from, to);
      while (next < Math.min(passed + length, end)) {
        // The share of this stretch: with 100 passed, a length of 200 and the next lantern at 150
        // it is 0.25. A stretch of length 0 never gets here, so there is no division by zero.
        const run = (next - passed) / length;
        // Divided by the length because the stretch's full vector is used below; the lantern ends
        // up 38 to one side of the line.
        const aside = (LANTERNS.aside * rng.sign()) / length;
        const at = {
          x: from.x + (to.x - from.x) * run - (to.y - from.y) * aside,
          y: from.y + (to.y - from.y) * run + (to.x - from.x) * aside,
        };
        if (isFree(dressing, at, LANTERNS.room, LANTERNS.roadGap, LANTERNS.buildingGap))
          place(dressing, 'lantern', { ...at, r: LANTERNS.size }, seed + number * 7 + Math.floor(next), 0);
        // Moves on even if the spot was taken, which also guarantees that the loop ends.
        next += LANTERNS.apart + rng() * 60;
      }
      passed += length;
    }
  }
}

function lengthOf(road: readonly GroundPoint[]): number {
  // The first point is measured against itself and adds 0.
  return road.reduce((sum, point, index) => sum + distanceBetween(point, road[Math.max(0, index - 1)]), 0);
}

function slantDistance(from: GroundPoint, to: GroundPoint): number {
  return Math.hypot(from.x - to.x, (from.y - to.y) * DEPTH_WEIGHT);
}

/**
 * For size 40 the spot needs 18 + 16 = 34 to the coast, 64 to kept ground, 46 + 12 = 58 to roads
 * and 72 to a neighbour of equal size. Lanterns pass smaller gaps because they belong beside
 * roads.
 */
function isFree(
  { coast, ground, placed }: Dressing,
  at: GroundPoint,
  size: number,
  roadGap = ROAD_GAP,
  buildingGap = size + BUILDING_GAP,
): boolean {
  return (
    pointInPoly(at.x, at.y, coast) &&
    distToPoly(at.x, at.y, coast) >= RIM.bare + 0.4 * size &&
    !isKept(ground, at, buildingGap) &&
    !isOccupied(ground, at, size) &&
    placed.every((other) => slantDistance(other, at) >= 0.9 * (other.r + size)) &&
    !isNearRoad(ground, at, roadGap + 0.3 * size)
  );
}

/**
 * Does not test the spot, so callers ask isFree first. The circle's radius is also the piece's
 * size, and recording it here is what keeps later pieces away.
 */
function place(dressing: Dressing, kind: SceneryKind, spot: Circle, seed: number, yaw?: number): void {
  const { layer, island, theme, placed } = dressing;
  placed.push(spot);
  layer.addPiece({
    kind,
    theme,
    seed: seed | 0,
    x: spot.x,
    y: spot.y,
    size: spot.r,
    group: island,
    yaw,
    height: kind === 'oak' || kind === 'oakBig' ? OAK_HEIGHT : 1,
  });
}
