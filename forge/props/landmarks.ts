// What a region is known by from afar: the fire plains' trees, the reef's overgrown rocks, and the storm plateau's buttes
// and charged crystals.
import { TAU, times } from '../../src/game/core/numbers';
import { hexColor } from '../../src/stage/kit3d/geometry/colors';
import type { Colourer } from '../../src/stage/kit3d/props/mesh/mesh-builder';
import { ringedShaft } from '../../src/stage/kit3d/props/mesh/shapes';
import { around, placed } from '../../src/stage/kit3d/props/mesh/space';
import { type PropPalette, propPalette } from '../../src/stage/kit3d/props/paint/palette';
import { rockColour } from '../../src/stage/kit3d/props/paint/stone';
import type { PropBuildContext, Recipe } from '../../src/stage/kit3d/props/recipes/context';
import { addRock, boulder, crystalSpikes } from '../../src/stage/kit3d/props/recipes/stones';
import { coralCluster } from '../../src/stage/kit3d/props/recipes/succulents';
import { bush, flower } from './cover-looks';
import { leafyBush } from './covers';

/**
 * Recipes that shape a region's tall marks out of shafts, rocks, corals and crystals, each paired
 * with a palette where it needs one. A recipe draws random numbers from the context's `rng` and
 * adds its shapes to the context's `builder`, so the order of its calls is part of the result for
 * a given seed. `builder.within` moves and scales what its callback adds, which lets one stack or
 * cluster be used again at another place and size. The stacked rock takes its colours from its
 * layer table instead of the palette.
 */
interface Landmark {
  recipe: Recipe;
  palette?: PropPalette;
}

/**
 * The later keys override the ones spread in, so the spread has to stay first.
 */
const CHARRED: PropPalette = {
  ...propPalette('ember'),
  stone: hexColor(0x4a3238),
  stoneHi: hexColor(0x80584c),
};
const BURNING_LEAVES = bush([0x5a140e, 0xb83c14, 0xff9a2c], 'pointed', [5, flower(0xffd860)]);
/**
 * The crown starts at 0.76, below the trunk's top at 1, so that the trunk ends inside the leaves.
 */
const TRUNK = { height: 1, radius: 0.12, roots: 5, crownAt: 0.76, crown: 0.56 };
const TAPER = [
  [0.12, 0.72],
  [0.9, 0.6],
] as const;
const CHARGED: PropPalette = {
  ...propPalette('storm'),
  style: 'bare',
  stone: hexColor(0x6a4a78),
  stoneHi: hexColor(0xb08a9c),
  stoneLo: hexColor(0x3a2452),
  crys: [
    [0x5a34d8, 0xf0d0ff],
    [0x2c6cf0, 0xb0f8ff],
  ].map((pair) => pair.map(hexColor)),
};
/** Its top is bleached by the sun. */
export const REEF: PropPalette = {
  ...propPalette('reef'),
  style: 'moss',
  stone: hexColor(0x34709a),
  stoneHi: hexColor(0x9adcd4),
  stoneLo: hexColor(0x274a74),
  cover: hexColor(0x9adcc6),
};
/** On its shoulders. */
const REEF_CORALS = [
  { at: [0.06, 0.3, 0.1], scale: 1.15, n: 6 },
  { at: [-0.3, 0.2, 0.2], scale: 0.8, n: 4 },
] as const;
/** From the foot up: a layer's height and radius. The hard ones stick out over the soft ones. */
const LAYERS = [
  { height: 0.16, radius: 0.47, colour: 0x6c3a66 },
  { height: 0.2, radius: 0.4, colour: 0xb4584e },
  { height: 0.12, radius: 0.42, colour: 0xe89858 },
  { height: 0.24, radius: 0.35, colour: 0xa84c54 },
  { height: 0.1, radius: 0.38, colour: 0xf0ac68 },
  { height: 0.14, radius: 0.33, colour: 0xc46850 },
  { height: 0.09, radius: 0.37, colour: 0xf0b070 },
  /** Its top: the plateau's own stone, within a rim of the layer below. */
  { height: 0.025, radius: 0.31, colour: 0xa86c5c },
];
/**
 * `layers` counts from the foot: 5 leaves out the upper three, the thin top among them.
 */
const SECOND_BUTTE = { scale: 0.5, aside: 0.4, layers: 5 };
const BEVEL = [
  [0.14, 1.05],
  [0.86, 1.05],
  [0.985, 0.97],
] as const;

/**
 * The recipes are function declarations further down, which are hoisted; as `const` functions they
 * would not exist yet when these objects are made.
 */
export const EMBER_TREE: Landmark = { recipe: emberTree, palette: CHARRED };
export const MESA: Landmark = { recipe: buttes };
export const STORM_CRYSTAL: Landmark = { recipe: chargedCrystals, palette: CHARGED };
export const REEF_ROCK: Landmark = { recipe: overgrownRock, palette: REEF };

/** A crown of leaves like flames on a charred trunk, whose cracks still glow. */
function emberTree(context: PropBuildContext): void {
  const { height, radius, roots, crownAt, crown } = TRUNK;
  const { builder, palette, rng } = context;
  // Trunk and roots share this shape and differ only in size and place. Each call draws from
  // `rng`, so a further call changes all that is grown after it.
  const grow = (r: number, h: number, angle: number, away: number) => {
    const shaft = ringedShaft(rng, { sides: 7, r, h, rings: TAPER, jit: 0.16, tip: [0, 0] });
    builder.add(shaft, placed(around(angle, away), [0, rng.angle(), 0]), rockColour(palette), { flat: true });
  };
  grow(radius, height, 0, 0);
  // Five roots, a fifth of a turn apart before the random shift. Each is 0.55 * 0.12 = 0.066 thick
  // in radius and stands 0.114 from the middle, so it overlaps the trunk's foot.
  times(roots, (root) => grow(0.55 * radius, 0.16, (root / roots) * TAU + rng.off(0.4), 0.95 * radius));
  const leaves = leafyBush(BURNING_LEAVES, { height: crown, leafLength: 0.17, lobes: 5 });
  // `leafyBush` returns a recipe, which runs here in a space raised to the crown's height.
  builder.within(placed([0, crownAt, 0]), () => leaves(context));
}

function overgrownRock(context: PropBuildContext): void {
  boulder(context);
  // The corals come after the boulder and sit at fixed places. The spread makes a mutable copy of
  // the readonly tuple.
  for (const { at, scale, n } of REEF_CORALS)
    context.builder.within(placed([...at], [0, 0, 0], scale), () => coralCluster(context, { n }));
}

function buttes(context: PropBuildContext): void {
  const { scale, aside, layers } = SECOND_BUTTE;
  const { builder, rng } = context;
  stackLayers(context, LAYERS);
  // The same layers at half size and 0.4 from the middle, in a random direction. The heights are
  // scaled too: its five layers reach about 0.8, which becomes 0.4.
  builder.within(placed(around(rng.angle(), aside), [0, 0, 0], scale), () =>
    stackLayers(context, LAYERS.slice(0, layers)),
  );
}

/**
 * Puts each layer on the one before, with its own random turn so that the corners do not line up.
 */
function stackLayers({ builder, rng }: PropBuildContext, layers: typeof LAYERS): void {
  let foot = 0;
  for (const { height, radius, colour } of layers) {
    const shape = { sides: 10, r: radius, h: height, rings: BEVEL, jit: 0.09, tip: [0, 0] } as const;
    builder.add(ringedShaft(rng, shape), placed([0, foot, 0], [0, rng.angle(), 0]), layerColour(colour), {
      flat: true,
    });
    // Slightly less than the full height, so each layer sinks into the one below and no gap shows:
    // the second starts at 0.97 * 0.16 = 0.155, not at 0.16.
    foot += 0.97 * height;
  }
}

/** Darker on its flanks and where it tucks in below. */
function layerColour(colour: number): Colourer {
  // Made once for each layer and copied for each use, as `multiplyScalar` would otherwise change
  // the shared tone.
  const tone = hexColor(colour);
  return ({ n, disp }, into) => {
    // The two factors multiply: a flank near the layer's foot gets 0.86 * 0.7 = 0.6 of the tone, a
    // face that looks up gets 1.12 higher up.
    into.copy(tone).multiplyScalar((n.y > 0.7 ? 1.12 : 0.86) * (disp < 0.1 ? 0.7 : 1));
    return 0;
  };
}

function chargedCrystals(context: PropBuildContext): void {
  const { rng } = context;
  addRock(context, { sx: 1.15, sy: 0.5, cuts: 4, rough: 0.8, size: 0.34, detail: 3 });
  // Two smaller rocks, 0.32 from the middle. Spreading the point hands over its x, y and z as
  // options.
  times(2, () =>
    addRock(context, { ...around(rng.angle(), 0.32), sy: 0.6, cuts: 3, size: rng.r(0.12, 0.17), detail: 2 }),
  );
  crystalSpikes(context, { n: 7, hs: 1.6, spread: 1.1 });
}
