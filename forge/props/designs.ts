// What each model file is made from: a recipe of the game's prop generator, or one of the forge's own.
import { TAU, times } from '../../src/game/core/numbers';
import { own } from '../../src/game/core/own';
import { hexColor } from '../../src/stage/kit3d/geometry/colors';
import { PROP_CATALOG, type PropKey } from '../../src/stage/kit3d/props/catalog/catalog-table';
import { RECIPES } from '../../src/stage/kit3d/props/generator';
import { grassBlade } from '../../src/stage/kit3d/props/mesh/leaves';
import { noisyBlob } from '../../src/stage/kit3d/props/mesh/shapes';
import { around, placed, point } from '../../src/stage/kit3d/props/mesh/space';
import { type PropPalette, propPalette } from '../../src/stage/kit3d/props/paint/palette';
import { barkColour, foliageColour } from '../../src/stage/kit3d/props/paint/plants';
import type { PropBuildContext, Recipe } from '../../src/stage/kit3d/props/recipes/context';
import { frondRing, growBranch } from '../../src/stage/kit3d/props/recipes/foliage';
import { ruinColumnPiece, ruinWallPiece } from '../../src/stage/kit3d/props/recipes/ruins';
import { addRock } from '../../src/stage/kit3d/props/recipes/stones';
import { agaveRosette } from '../../src/stage/kit3d/props/recipes/succulents';
import { logPiece } from '../../src/stage/kit3d/props/recipes/wood';
import { propKindOf } from '../../src/stage/kit3d/props/themes';
import type { PropModelId } from '../../src/stage/match3d/dressing/props/placement-table';
import { bush, COVER_LOOKS, flower } from './cover-looks';
import { leafyBush } from './covers';
import { EMBER_TREE, MESA, REEF, REEF_ROCK, STORM_CRYSTAL } from './landmarks';
import { mossyRock } from './mossy-rock';
import { ridgeBoulder } from './ridge-boulder';
import { RIDGE_CRYSTAL } from './ridge-crystal';
import { DRIFTWOOD, ROOTED_STUMP } from './wood';

/**
 * One model to build. catalogDesign makes these for the catalogue's props, and small for the
 * strewn ones.
 */
export interface Design {
  recipe: Recipe;
  palette: PropPalette;
  /** Triangles. */
  budget: number;
  /** Without it, the variant that suits the catalogue best is taken. */
  variant?: number;
  /**
   * small sets it to 1 for the strewn models; catalogDesign adds none by itself.
   */
  lod?: number;
}

/**
 * Leaves take most of it. When a bush goes over, leafyBush sees it through the context's `d` and
 * answers with larger and fewer leaves.
 */
const COVER_BUDGET = 2500;
/**
 * The default for everything in the catalogue that is not a cover; an entry in OWN_RECIPES may
 * bring its own.
 */
const PROP_BUDGET = 2000;

/** Where the generator's own kind has not the catalogue's shape. */
const OWN_RECIPES: Partial<Record<PropKey, Partial<Design>>> = {
  bush: {
    recipe: leafyBush(bush([0x16482a, 0x40962f, 0x96d648], 'round', [7, flower(0xff8fb4)]), {
      height: 0.59,
      leafLength: 0.15,
      lobes: 6,
    }),
  },
  void_bush: {
    recipe: leafyBush(bush([0x1c1038, 0x5a2a8a, 0xa458f0], 'pointed', [7, flower(0xff70f0)]), {
      height: 0.92,
      leafLength: 0.16,
      lobes: 5,
    }),
  },
  molten_bush: {
    recipe: leafyBush(bush([0x4a120c, 0xa8381a, 0xf0902c], 'pointed', [7, flower(0xffc53a)]), {
      height: 0.88,
      leafLength: 0.16,
      lobes: 5,
    }),
  },
  tree: { variant: 0 },
  rock: { recipe: mossyRock },
  ridge_boulder: { recipe: ridgeBoulder },
  ridge_crystal: RIDGE_CRYSTAL,
  reef_rock: REEF_ROCK,
  reef_coral: { palette: REEF },
  log: DRIFTWOOD,
  stump: ROOTED_STUMP,
  ember_tree: EMBER_TREE,
  mesa: MESA,
  storm_crystal: STORM_CRYSTAL,
  cactus_saguaro: { variant: 0 },
  cactus_branching: { variant: 0 },
  cactus_cluster: { variant: 1 },
  ruin_pillar_round: { recipe: (context) => ruinColumnPiece(context, { h: 0.95, r: 0.13 }) },
  ruin_pillar_square: { recipe: (context) => ruinColumnPiece(context, { h: 0.95, r: 0.12, square: true }) },
  ruin_corner_heavy: {
    // Two walls that meet at a right angle: a long one of five courses at the back, and a shorter
    // one of three courses, given a quarter turn, on the left.
    recipe: (context) => {
      ruinWallPiece(context, { len: 0.8, courses: 5, cols: 3, z: -0.3 });
      ruinWallPiece(context, {
        len: 0.6,
        courses: 3,
        cols: 2,
        x: -0.34,
        z: 0.12,
        yaw: Math.PI / 2,
        ivy: false,
      });
    },
  },
  ruin_wall_low: { recipe: (context) => ruinWallPiece(context, { len: 0.8, courses: 4, cols: 3 }) },
};

/** Moss would turn whole blocks olive, since they have so few vertices. */
const SANDSTONE: PropPalette = {
  ...propPalette('ruin'),
  stone: hexColor(0xdcc090),
  cover: hexColor(0xfff0c8),
};
/**
 * GREY and LICHEN are spread from this one, so it has to come before them, and a change to the
 * meadow theme reaches them too.
 */
const MOSSY = propPalette('meadow');
/** The arena tints these, so they stay pale. */
const GREY: PropPalette = { ...MOSSY, style: 'bare' };
/**
 * Built on the plain ruin palette, not on SANDSTONE, so the strewn stones do not follow changes to
 * the catalogue's ruins.
 */
const SANDY: PropPalette = { ...propPalette('ruin'), style: 'bare' };
const DARK: PropPalette = { ...propPalette('frost'), style: 'bare' };
/**
 * Replaces only the three leaf tones, which serves moss_01: its cushions are painted as foliage,
 * not as stone.
 */
const LICHEN: PropPalette = {
  ...MOSSY,
  leafLo: hexColor(0x5c7464),
  leafMid: hexColor(0x94b094),
  leafHi: hexColor(0xd0e0c4),
};
const DRY = propPalette('desert');
/**
 * Moves the bark colours along by one: DRY's highlight becomes the main bark, its main bark the
 * low tone, and its stem colour the new highlight.
 */
const BLEACHED: PropPalette = { ...DRY, bark: DRY.barkHi, barkLo: DRY.bark, barkHi: DRY.stem };

/** Hundreds of these are drawn at once, even on the low tier: hence the small budgets. */
export const STREWN_DESIGNS: Record<PropModelId, Design> = {
  namaqualand_boulder_02: small(stoneGroup(2, 0.9, 3), SANDY, 300),
  namaqualand_boulder_05: small(stoneGroup(2, 0.62, 3), SANDY, 300),
  namaqualand_rocks_01: small(stoneGroup(3, 0.8), SANDY, 240),
  namaqualand_stones_01: small(stoneGroup(2, 0.75), SANDY, 160),
  moon_rock_01: small(stoneGroup(2, 0.9, 3), DARK, 300),
  moon_rock_03: small(stoneGroup(2, 0.62, 3), DARK, 300),
  moon_rock_05: small(stoneGroup(2, 0.8), DARK, 160),
  rock_07: small(stoneGroup(2, 0.9, 3), GREY, 300),
  rock_09: small(stoneGroup(2, 0.62, 3), GREY, 300),
  stone_01: small(stoneGroup(2, 0.7), GREY, 160),
  rock_moss_set_01: small(stoneGroup(3, 0.9), MOSSY, 240),
  rock_moss_set_02: small(stoneGroup(3, 0.7), MOSSY, 240),
  dead_quiver_trunk: small(fallenLog, BLEACHED, 400),
  dead_tree_trunk: small(fallenLog, BLEACHED, 400),
  dead_tree_trunk_02: small(fallenLog, MOSSY, 400),
  dead_quiver_branch_01: small(sticks(1, 0.08), BLEACHED, 140),
  root_cluster_01: small(sticks(3, 0.3), MOSSY, 400),
  tree_stump_01: small(RECIPES.stump, MOSSY, 420, 0),
  tree_stump_02: small(RECIPES.stump, MOSSY, 420, 1),
  wild_rooibos_bush: small(sprig(13, 0.05, 0.65), DRY, 260),
  shrub_01: small(sprig(9, 0.13, 0.8), MOSSY, 260),
  shrub_02: small(sprig(11, 0.09, 0.7), propPalette('jungle'), 260),
  shrub_03: small(sprig(6, 0.15, 1), MOSSY, 170),
  shrub_04: small(sprig(7, 0.11, 0.95), propPalette('bramble'), 170),
  fern_02: small(sprig(8, 0.1, 1), { ...propPalette('reef'), leafLo: MOSSY.leafLo }, 200),
  grass_medium_01: small(grassTuft, MOSSY, 80),
  moss_01: small(mossCushions, LICHEN, 240),
  cheiridopsis_succulent: small((context) => agaveRosette(context, {}), DRY, 220),
};

/**
 * A key in COVER_LOOKS wins, and OWN_RECIPES is then not consulted. Otherwise the generator's
 * recipe for the kind is the starting point.
 */
export function catalogDesign(key: PropKey): Design {
  const { kind, theme } = propKindOf(key);
  // Applies to each catalogue prop of the ruin theme, covers included, though leafyBush takes its
  // leaf colours from the look and not from the palette.
  const palette = theme === 'ruin' ? SANDSTONE : propPalette(theme);
  const look = own(COVER_LOOKS, key);
  // The spread comes last, so an entry replaces just the fields it names: `reef_coral` changes the
  // palette and keeps recipe and budget, and `tree` only pins the variant. A key without an entry
  // spreads undefined, which adds nothing.
  if (!look) return { recipe: RECIPES[kind], palette, budget: PROP_BUDGET, ...OWN_RECIPES[key] };
  // The height is the catalogue's own, so the bush keeps the proportions the game expects there.
  // `lobes` counts only the skirt on the ground; heapLobes adds three for the crown, which makes
  // ten.
  const recipe = leafyBush(look, { height: PROP_CATALOG[key].h, leafLength: 0.115, lobes: 7 });
  // Pinning the variant skips the choice of the one that suits the catalogue best.
  return { recipe, palette, budget: COVER_BUDGET, variant: 0 };
}

/**
 * The variant is always set here, 0 unless given. It is also what tells the two stumps apart,
 * which otherwise share recipe, palette and budget.
 */
function small(recipe: Recipe, palette: PropPalette, budget: number, variant = 0): Design {
  return { recipe, palette, budget, variant, lod: 1 };
}

/**
 * At most three stones, because the sizes come from a list of three. `sy` is shared by the whole
 * group, while `detail` goes to the first and largest stone only; the others stay at 1 to spare
 * triangles.
 */
function stoneGroup(count: number, sy: number, detail = 1): Recipe {
  return (context) =>
    times(count, (k) => {
      // The first stone stands in the middle. The next two lie 0.4 out at 2.2 and 4.4 radians,
      // about 126° and 252°, so they land on different sides of it.
      const at = around(2.2 * k, k === 0 ? 0 : 0.4);
      addRock(context, {
        ...at,
        sx: 1.15,
        sy,
        cuts: 7,
        size: [0.34, 0.2, 0.15][k],
        detail: k === 0 ? detail : 1,
      });
    });
}

function fallenLog(context: PropBuildContext): void {
  // `y` equals `r`, so the log rests on the ground instead of sinking in or floating; change the
  // two together.
  logPiece(context, { x: 0, y: 0.13, z: 0, r: 0.13, len: 1, yaw: 0 });
}

/**
 * Spreads the sticks evenly around one starting point just above the ground. `rise` is the slope
 * at which they leave it.
 */
function sticks(count: number, rise: number): Recipe {
  return (context) =>
    times(count, (k) => {
      const paint = barkColour(context.palette, k);
      // The slope is set against a horizontal reach of 1: a rise of 0.3 climbs at about 17°, and
      // 0.08 at under 5°.
      const direction = around((k / count) * TAU, 1, rise).normalize();
      const branch = { start: point(0, 0.03, 0), direction, length: 0.4, radius: 0.07, depth: 1 };
      // The steeper a stick starts, the further `up` goes below zero: a rise of 0.3 gives -0.4,
      // and 0.08 gives -0.18. The empty `atTip` leaves the ends bare.
      const habit = { n: 2, spread: 0.7, up: -rise - 0.1, decay: 0.7, paint, atTip: () => undefined };
      // A fixed `d` replaces the context's, so the branching does not vary with it.
      growBranch({ ...context, d: 0.7 }, branch, habit);
    });
}

/** An open rosette of leaves, which nobody can mistake for a bush to hide in. */
function sprig(count: number, width: number, pitch: number): Recipe {
  return (context) => {
    frondRing(context, { count, radius: 0.1, length: 0.55, width, pitch });
    // A smaller inner ring with a third of the leaves and less than half the pitch fills the
    // middle. With a count of 13 it has 4 leaves, which makes 17 in all.
    frondRing(context, {
      count: Math.round(count / 3),
      radius: 0.05,
      length: 0.45,
      width,
      pitch: 0.45 * pitch,
    });
  };
}

function grassTuft({ builder, palette, rng }: PropBuildContext): void {
  // Steps of 2.4 radians, about 137.5°, keep the 16 blades from lining up. Base and direction
  // share the angle, so each blade points away from the middle. The model's budget of 80 triangles
  // leaves five per blade, hence the few segments.
  times(16, (k) =>
    grassBlade(builder, {
      base: around(2.4 * k, rng.r(0.02, 0.25)),
      direction: around(2.4 * k),
      height: rng.r(0.35, 0.65),
      width: 0.11,
      lean: rng.r(0.12, 0.32),
      colours: [palette.leafMid, palette.leafHi],
      segments: 2,
    }),
  );
}

function mossCushions({ builder, palette, rng }: PropBuildContext): void {
  times(3, (k) => {
    // The cushions shrink from 0.3 to 0.23 and 0.16; a fifth one would already be down to 0.02, so
    // the count cannot grow much.
    const size = 0.3 - 0.07 * k;
    // The largest cushion is in the middle and the other two lie 0.33 out on different sides.
    // Scaling the height to 0.22 of the size flattens each blob into a low pad.
    const placement = placed(around(2.2 * k, k === 0 ? 0 : 0.33), [0, 0, 0], [size, 0.22 * size, size]);
    builder.add(noisyBlob(rng, 1), placement, foliageColour(palette, 0.03, 0.08));
  });
}
