// Runs a recipe within its triangle budget and brings the result to unit size. The same request gives the same mesh.
import { Box3, BufferAttribute, BufferGeometry, Vector3 } from 'three';
import { smoothstep } from '../../../game/core/numbers';
import { isOwnKey } from '../../../game/core/own';
import { MeshBuilder, type MeshRecord } from './mesh/mesh-builder';
import { seededRng } from './mesh/prop-random';
import { type PropPalette, propPalette } from './paint/palette';
import { THEME_PALETTES } from './paint/palette-table';
import { ruinArch } from './recipes/arch';
import type { Recipe } from './recipes/context';
import { mushroom } from './recipes/mushrooms';
import { ruinColumn, ruinWall } from './recipes/ruins';
import { boulder, crystal, rockCluster, shards, spire } from './recipes/stones';
import { agave, cactusProp, coral } from './recipes/succulents';
import { thicket } from './recipes/thickets';
import { bushProp, treeProp } from './recipes/trees';
import { log, stump, thornLogPile } from './recipes/wood';
import { PROC_KIND_ORDER, PROP_THEMES, type PropKind } from './themes';

/** A mesh that stands on the origin; the longer side of its footprint is 1. */
interface UnitProp {
  /** Attributes: position, normal, color, aGlow, aSway. */
  geo: BufferGeometry;
  /** Of the footprint, without the few parts that stick out. */
  radius: number;
  height: number;
  tris: number;
  /**
   * Sum of the five attribute arrays.
   */
  bytes: number;
}

export interface ProcPropRecord extends UnitProp {
  kind: string;
  theme: string;
  seed: number;
  lod: number;
  /** False for a prop that has a front. */
  yawFree: boolean;
}

interface RecipeOrder {
  palette: PropPalette;
  /** Of the random streams. */
  seed: number;
  /**
   * The seed without its sign; recipes pick a shape with it, while the random streams use the
   * mixed `seed`.
   */
  variant: number;
  lod: number;
  budget: number;
}

/**
 * The record type makes a kind without a recipe a compile error. The wrapped entries belong to
 * recipes that take the variant as an argument of their own.
 */
export const RECIPES: Record<PropKind, Recipe> = {
  boulder,
  rockCluster,
  crystal,
  shards,
  tree: (context) => treeProp(context, { v: context.variant }),
  bush: (context) => bushProp(context, { v: context.variant }),
  mushroom,
  ruinArch,
  ruinColumn,
  ruinWall,
  thornLogs: (context) => thornLogPile(context, context.variant),
  log,
  stump,
  coral,
  cactus: (context) => cactusProp(context, { v: context.variant }),
  agave,
  spire,
  thicket,
};

/**
 * `lod` indexes this list and the budgets, so it must be 0, 1 or 2, from finest to coarsest.
 */
const LOD_DENSITY = [1, 0.7, 0.45];
const BUDGETS = { thicket: [3000, 1600, 700], other: [2500, 1400, 600] };
/**
 * After 16 retries the density is down to about 9% of its start, since 0.86 to the power 16 is
 * 0.09.
 */
const THINNING = { factor: 0.86, retries: 16 };
const DETAIL_SALT = 1540483477;
/** A thicket flatter than `below` would hide nobody, so it is pulled up. */
const STRETCH = { below: 0.56, to: 0.6, most: 1.7 };
const NO_EXTENT = 1e-6;

export function propTriBudget(kind: string, lod: number): number {
  return BUDGETS[kind === 'thicket' ? 'thicket' : 'other'][lod];
}

/** The caller owns the geometry. Throws for an unknown kind. */
export function buildProcProp(kind: string, theme: string, seed: number, lod: number): ProcPropRecord {
  if (!isOwnKey(RECIPES, kind)) throw new Error(`no prop of the kind "${kind}"`);
  const kindIndex = PROC_KIND_ORDER.indexOf(kind);
  // Known themes start at 1, which keeps 0 for an unknown one.
  const themeIndex = isOwnKey(THEME_PALETTES, theme) ? PROP_THEMES.indexOf(theme) + 1 : 0;
  // The kind and the theme enter the seed, so equal seeds don't give every prop the same random
  // stream. `Math.imul` keeps the low 32 bits exact for large seeds, where a plain product would
  // be rounded.
  const mesh = runRecipe(RECIPES[kind], {
    palette: propPalette(theme),
    seed: (Math.imul(seed, 7919) + kindIndex * 131 + themeIndex * 17 + 1) | 0,
    variant: Math.abs(seed | 0),
    lod,
    budget: propTriBudget(kind, lod),
  });
  // This must come before `unitProp`, which takes the height, the ground level and the sway from
  // the final shape.
  if (kind === 'thicket' && mesh.n > 0) stretchUp(mesh);
  return { ...unitProp(mesh), kind, theme, seed, lod, yawFree: kind !== 'ruinArch' && kind !== 'ruinWall' };
}

/** Builds again, ever thinner, until the budget is met: unlike decimating, that keeps leaves and stones whole. */
export function runRecipe(recipe: Recipe, { palette, seed, variant, lod, budget }: RecipeOrder): MeshRecord {
  // Both random streams restart from the same seeds on each round, so only the density changes
  // between tries. The 17th build is returned even if it is over the budget, so callers must not
  // rely on the budget as a hard limit.
  for (let retry = 0, d = LOD_DENSITY[lod]; ; retry++, d *= THINNING.factor) {
    const builder = new MeshBuilder();
    recipe({ builder, palette, rng: seededRng(seed), rd: seededRng(seed ^ DETAIL_SALT), d, lod, variant });
    if (builder.tris <= budget || retry === THINNING.retries) return builder.finish();
  }
}

/** Takes the mesh's arrays over. */
export function unitProp({ n, P, N, C, G, S }: MeshRecord): UnitProp {
  const { bounds, size, footprint } = measure(P);
  // A mesh without a footprint keeps its size, which avoids a division by zero.
  const scale = footprint > NO_EXTENT ? 1 / footprint : 1;
  // The middle of the footprint at the lowest height; this point becomes the origin.
  const origin = bounds.getCenter(new Vector3()).setY(bounds.min.y);
  const height = size.y * scale;
  const reaches: number[] = [];
  const at = new Vector3();
  for (let vertex = 0; vertex < n; vertex++) {
    at.fromArray(P, 3 * vertex)
      .sub(origin)
      .multiplyScalar(scale)
      .toArray(P, 3 * vertex);
    // Sway fades in with height: none in the lowest 12%, about 0.48 of the recipe's value halfway
    // up, and all of it from 90%. The base therefore stays fixed to the ground.
    S[vertex] *= height > NO_EXTENT ? smoothstep(0.12, 0.9, at.y / height) : 0;
    // Vertices are not shared, so every third one starts a new triangle and one sample per
    // triangle is enough.
    if (vertex % 3 === 0) reaches.push(Math.hypot(at.x, at.z));
  }
  const geo = new BufferGeometry()
    .setAttribute('position', new BufferAttribute(P, 3))
    .setAttribute('normal', new BufferAttribute(N, 3))
    .setAttribute('color', new BufferAttribute(C, 3))
    .setAttribute('aGlow', new BufferAttribute(G, 1))
    .setAttribute('aSway', new BufferAttribute(S, 1));
  geo.computeBoundingBox();
  geo.computeBoundingSphere();
  // Takes the reach at the 98% mark: with 1000 triangles that is index 980, so the 19 longest are
  // ignored. An empty mesh gives 0.
  const radius = reaches.sort((a, b) => a - b)[Math.floor(reaches.length * 0.98)] ?? 0;
  const bytes = [P, N, C, G, S].reduce((sum, array) => sum + array.byteLength, 0);
  return { geo, radius, height, tris: n / 3, bytes };
}

function stretchUp({ n, P, N }: MeshRecord): void {
  const { size, footprint } = measure(P);
  const aspect = size.y / Math.max(footprint, NO_EXTENT);
  if (aspect >= STRETCH.below) return;
  // An aspect of 0.4 is stretched by 1.5 to reach 0.6. At 0.3 the factor would be 2, so the limit
  // of 1.7 applies and the result is 0.51.
  const factor = Math.min(STRETCH.most, STRETCH.to / aspect);
  const normal = new Vector3();
  for (let vertex = 0; vertex < n; vertex++) {
    P[3 * vertex + 1] *= factor;
    // Normals scale inversely to positions, or they would no longer stand at right angles to the
    // stretched faces; they are then brought back to length 1.
    N[3 * vertex + 1] /= factor;
    normal
      .fromArray(N, 3 * vertex)
      .normalize()
      .toArray(N, 3 * vertex);
  }
}

function measure(positions: Float32Array) {
  const bounds = new Box3().setFromArray(positions);
  const size = bounds.getSize(new Vector3());
  return { bounds, size, footprint: Math.max(size.x, size.z) };
}
