// The many small pieces: plants, pebbles and marks, thick at the edges and around cover, thin in the middle.
import { pow } from '../../../../game/core/exact-math';
import { latticeHash } from '../../../../game/core/noise';
import { own } from '../../../../game/core/own';
import { between, type GroundPoint, pickOne } from '../../../kit3d/geometry';
import { around } from '../ground-shapes';
import type { Range } from '../types';
import { pointInside, type ScatterDraft, type ScatterPiece, stand, TURN } from './draft';
import { apart, clumpMask, MARGIN } from './field';
import { DEBRIS_LOOKS, SCATTER_DENSITY, type ScatterRecipe } from './recipes';

/**
 * Fills the arena floor with small pieces in a fixed order, all drawn from the one random stream
 * in the draft. Counts are balanced first, so that debris and surplus composed pieces are paid
 * for; react pieces then come before standing ones, debris and flat ones. Each candidate site
 * passes a chance test and the field's free and crowded tests before a piece is stood. Changing
 * the order or the number of draws changes everything placed after it.
 */
const REACT_SIZE: Range = [62, 84];
const DEBRIS_SIZE: Range = [14, 36];
const DRESSED_BOOST = 1.08;
const DEBRIS_SHARE = 0.12;
/** Composed pieces up to this share of the recipe come on top; any more are paid for with small ones. */
const COMPOSED_ALLOWANCE = 0.17;
/**
 * Added to the draft's seed, so that standing and flat pieces gather in different patches. React
 * and debris share 3 and therefore the same mask; clump centres have a mask of their own.
 */
const MASK_SEEDS = { stand: 1, flat: 2, react: 3, debris: 3, clump: 9 };

export function strew(draft: ScatterDraft, recipe: ScatterRecipe): void {
  const counts = balancedCounts(draft, recipe);
  place(draft, 'react', recipe.react, counts.react, REACT_SIZE);
  // The check for an empty recipe keeps standClump from picking out of an empty list. What the
  // clumps took is subtracted below, so the total of standing pieces stays the same.
  const clumped = draft.dressed && recipe.stand.length > 0 ? standClumps(draft, recipe, counts.stand) : 0;
  place(draft, 'stand', recipe.stand, counts.stand - clumped, recipe.size);
  place(draft, 'debris', [0], counts.debris, DEBRIS_SIZE);
  place(draft, 'flat', recipe.flat, counts.flat, recipe.flatSize);
  if (draft.dressed && draft.mapId === 'canyons') addRockfall(draft);
}

/** Debris and surplus landmarks take the place of flat pieces first, then of standing ones. */
function balancedCounts(
  { tier, areaFactor, dressed, mapId, pieces }: ScatterDraft,
  { nStand, nFlat, nReact }: ScatterRecipe,
) {
  // With 100 standing, 50 flat, 10 react, density 1 and a dressed map with debris, debris is 19
  // and the allowance 27. Thirty composed pieces leave 54 - 19 - 3 = 32 flat ones; ninety leave
  // -28, so no flat ones and 108 - 28 = 80 standing.
  const density = SCATTER_DENSITY[tier] * areaFactor;
  const scaled = (count: number) => count * density * (dressed ? DRESSED_BOOST : 1);
  const debris = dressed && own(DEBRIS_LOOKS, mapId) ? Math.round(scaled(nStand + nFlat) * DEBRIS_SHARE) : 0;
  const allowance = Math.round(COMPOSED_ALLOWANCE * (nStand + nFlat + nReact) * density);
  const flatsLeft = Math.round(scaled(nFlat)) - debris - Math.max(0, pieces.length - allowance);
  return {
    react: Math.round(scaled(nReact)),
    stand: Math.round(scaled(nStand)) + Math.min(0, flatsLeft),
    flat: Math.max(0, flatsLeft),
    debris,
  };
}

function place(
  draft: ScatterDraft,
  kind: 'stand' | 'flat' | 'react' | 'debris',
  codes: readonly number[],
  count: number,
  sizes: Range,
): void {
  if (codes.length === 0) return;
  const { rng, field, dressed } = draft;
  // The budget of tries ends the loop on a full map, so fewer than `count` may be placed. A count
  // of zero or below places nothing.
  for (let tries = count * (dressed ? 160 : 40), placed = 0; tries > 0 && placed < count; tries--) {
    const site = pointInside(draft, MARGIN);
    const edge = field.edgeWeight(site);
    const clump = dressed ? clumpMask(site, draft.seed + MASK_SEEDS[kind]) : 0;
    const cover = dressed ? field.coverWeight(site) : 0;
    // Dressed, with no clump, edge or cover weight, the odds are 0.05 * 0.5 = 0.025; full clump
    // and edge weight give 1. Cover is added on top, so it draws pieces even outside the patches.
    const odds = dressed ? (0.05 + 0.95 * clump) * (0.5 + 0.5 * edge) + 0.8 * cover : 0.3 + 0.7 * edge;
    if (rng() > odds || !field.free(site) || field.crowded(site)) continue;

    const piece: ScatterPiece = {
      kind,
      k: pickOne(rng, codes),
      ...site,
      w: between(rng, ...sizes),
      rot: rng() * TURN,
    };
    if (dressed) {
      const [least, most] = sizes;
      // Replaces the even draw above and may pass `most`: full clump and a draw near 1 give almost
      // 1.15 * 1.3, about 1.5 times the span above `least`.
      piece.w = least + (most - least) * (0.05 + 0.7 * clump * clump + 0.4 * rng()) * (1 + 0.3 * clump);
      if (cover > 0.5 && rng() < 0.4) piece.w *= 1.4;
      piece.c = 0.84 + 0.28 * rng() + 0.08 * (clump - 0.5);
    }
    stand(draft, piece);
    placed++;
  }
}

/** Returns how many pieces the clumps took. */
function standClumps(draft: ScatterDraft, recipe: ScatterRecipe, stands: number): number {
  const { field, pieces } = draft;
  const before = pieces.length;
  // About two fifths of the standing pieces go into clumps of five to seven: 60 give 4 clumps.
  const count = Math.round((stands * 0.4) / 6);
  const centres: GroundPoint[] = [];
  for (let tries = 0; tries < count * 220 && centres.length < count; tries++) {
    const site = pointInside(draft, 240);
    if (field.edgeWeight(site) < 0.22 || clumpMask(site, draft.seed + MASK_SEEDS.clump) < 0.55) continue;
    if (!field.free(site) || centres.some((centre) => apart(centre, site) < 430)) continue;
    centres.push(site);
    standClump(draft, recipe, site);
  }
  // Counted from the list, because a clump skips members whose site is taken.
  return pieces.length - before;
}

function standClump(draft: ScatterDraft, recipe: ScatterRecipe, centre: GroundPoint): void {
  const { rng, field } = draft;
  const count = 5 + Math.floor(rng() * 3);
  const main = pickOne(rng, recipe.stand);
  for (let index = 0; index < count; index++) {
    const angle = (index / count) * TURN + rng() * 0.5;
    // The first member sits at the centre and is the largest, 2.1 times the recipe's upper size
    // before the random factor; at a reach of 64 it is 1.4 times.
    const reach = index === 0 ? 0 : between(rng, 30, 64);
    const site = around(centre, angle, reach, reach * 0.8);
    if (!field.free(site) || field.crowded(site)) continue;
    stand(draft, {
      kind: 'stand',
      k: rng() < 0.8 ? main : pickOne(rng, recipe.stand),
      ...site,
      w: recipe.size[1] * (2.1 - (0.7 * reach) / 64) * (0.9 + 0.2 * rng()),
      rot: 0,
      c: 0.86 + 0.22 * rng(),
    });
  }
}

/** The western half of the canyons has larger stones, so that the two halves can be told apart. */
function addRockfall({ pieces, field }: ScatterDraft): void {
  // Must run after the debris is placed. The factor comes from the piece's position, not from the
  // stream: a hash of 0.5 gives about 1.37.
  for (const piece of pieces) {
    if (piece.kind === 'debris' && piece.x < field.W / 2)
      piece.w *= 1 + 1.3 * pow(latticeHash(Math.round(piece.x), Math.round(piece.y), 9), 1.8);
  }
}
