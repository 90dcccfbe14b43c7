// Decides where every scattered piece of an arena goes. The same map, tier and seed give the same list everywhere.

import { compile } from '../../../../game/arenas';
import type { LookId } from '../../../../game/arenas/ids';
import { own } from '../../../../game/core/own';
import { randomStream } from '../../../../game/core/rng';
import type { GroundPoint } from '../../../kit3d/geometry';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import type { ArenaGround } from '../types';
import { calmed } from './calm';
import { Composer } from './composer';
import { MAP_COMPOSITION, RIM_PALETTES } from './compositions';
import type { ScatterDraft, ScatterPiece } from './draft';
import { ScatterField } from './field';
import { standGroups } from './groups';
import { SCATTER_RECIPES } from './recipes';
import { layLooseShapes, layMiddleShapes, standLowProps } from './shape-sites';
import { standArch, standSignature } from './signatures';
import { tellStories } from './stories';
import { strew } from './strewing';

const REFERENCE_AREA = 2700 * 1500;
/**
 * The reference is 4,050,000 square units. An arena of 5400 x 1500 would count double but is held
 * at 1.6, which bounds the number of pieces on huge maps.
 */
const LARGEST_AREA_FACTOR = 1.6;

/**
 * Only the last layout is kept; asking for another key replaces it.
 */
let latest: { key: string; pieces: readonly ScatterPiece[] } | undefined;

/** A plain layout has sprites only, and does not change with the seed. */
export function layoutMapScatter(
  mapId: LookId,
  ground: ArenaGround,
  tier: QualityTier,
  dressed = false,
): ScatterPiece[] {
  const recipe = own(SCATTER_RECIPES, mapId);
  if (!recipe) return [];
  // An undressed layout uses 0, which makes the product below 0 and leaves the map's own seed.
  const matchSeed = dressed ? ground.seed >>> 0 : 0;
  // A hash of the id kept within 32 bits. For "ab" it would go from 77 to 2484 and then to 77102.
  // Renaming a map therefore rearranges its scatter.
  const mapSeed = [...mapId].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) >>> 0, 77);
  // `Math.imul` keeps the low 32 bits exactly, where a plain product would lose digits; `>>> 0`
  // makes the result unsigned.
  const seed = (mapSeed ^ Math.imul(matchSeed, 2654435761)) >>> 0;
  const draft: ScatterDraft = {
    mapId,
    tier,
    dressed,
    field: new ScatterField(ground, dressed ? mapSpawnPoints(mapId) : [], dressed),
    seed,
    rng: randomStream(seed),
    areaFactor: Math.min(LARGEST_AREA_FACTOR, (ground.W * ground.H) / REFERENCE_AREA),
    pieces: [],
  };
  // The composition goes first and the strewing follows on the same draft and random stream, so
  // swapping them changes every dressed layout.
  if (dressed) compose(draft, matchSeed);
  strew(draft, recipe);
  return draft.pieces;
}

/** What is shown of the layout. The floor's shading and the scatter itself both ask, one after the other. */
export function cachedMapScatter(
  mapId: LookId,
  ground: ArenaGround,
  tier: QualityTier,
  dressed: boolean,
): readonly ScatterPiece[] {
  const { W, H, seed, arena } = ground;
  // Obstacles, ponds and bushes enter by their number alone. Their positions are taken to be
  // settled by the map, size and seed.
  const key = [
    mapId,
    W,
    H,
    seed,
    tier,
    dressed,
    arena.obstacles.length,
    arena.ponds?.length,
    arena.bushes.length,
  ].join('|');
  if (latest?.key !== key)
    latest = { key, pieces: calmed(layoutMapScatter(mapId, ground, tier, dressed), ground) };
  return latest.pieces;
}

/**
 * A map that does not compile simply has no spawn points to keep clear.
 */
function mapSpawnPoints(mapId: LookId): readonly GroundPoint[] {
  return compile(mapId)?.spawns ?? [];
}

function compose(draft: ScatterDraft, matchSeed: number): void {
  const composition = own(MAP_COMPOSITION, draft.mapId);
  if (!composition) return;
  // A map without rim palettes still gets its composition, with an empty list of entries.
  const composer = new Composer(draft, composition, own(RIM_PALETTES, draft.mapId) ?? []);
  // The steps share one composer, and its draft collects the pieces, so their order is part of the
  // layout.
  layMiddleShapes(composer);
  standLowProps(composer);
  // The groups need this answer, because a signature takes the place of one of them.
  const hasSignature = standSignature(composer);
  standArch(composer);
  standGroups(composer, hasSignature);
  tellStories(composer, matchSeed);
  layLooseShapes(composer);
}
