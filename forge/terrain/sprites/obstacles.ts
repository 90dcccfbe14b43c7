// The sprites of obstacles, rim props and ground clutter, by file name.

import { column, corner, crate, squarePillar, wall } from './built';
import {
  BLOOMS,
  BONE,
  CHARRED,
  CRYSTALS,
  capped,
  LEAVES,
  SNOW,
  SNOWBALL,
  STONES,
  spottedCap,
} from './materials';
import {
  branching,
  bush,
  cactus,
  fern,
  flowers,
  litter,
  log,
  type Model,
  mushrooms,
  rosette,
  stump,
  together,
  tree,
} from './plants';
import { boulder, crystals, cushions, outcrop, pebbles, plates, rockRow, shells, sparks } from './stones';

/**
 * These are the same objects as in STONES, so a change made there shows in each model that uses
 * them.
 */
const { grey, mossy, desert, frost, molten, storm, marble, sandstone } = STONES;

/**
 * Each value is a recipe that yields solids once it is called with a random stream. The shape
 * functions are called here with their settings, while log is a Model already and is listed
 * without a call. Within together the order counts for models that draw chance, since they share
 * one stream. Positions are x, y and z, with greater z nearer the viewer: cactus_cluster puts its
 * tallest trunk, 0.5 high, at z -0.1 and the smaller ones in front of it at 0.1 and 0.16.
 */
export const OBSTACLES: Record<string, Model> = {
  bush: bush({ leaves: LEAVES.meadow }),
  bush2: bush({ leaves: LEAVES.deep, foliage: 'pointed', berries: BLOOMS.red }),
  bush3: bush({ leaves: LEAVES.lime, flowers: BLOOMS.white }),
  bush_snow: bush({ leaves: capped(LEAVES.spruce, SNOW) }),
  bush2_snow: bush({ leaves: capped(LEAVES.spruce, SNOW), berries: BLOOMS.red }),
  bush3_snow: bush({ leaves: capped(LEAVES.frost, SNOW), foliage: 'pointed' }),
  burnt_bush: bush({ leaves: LEAVES.scorched, foliage: 'pointed', twigs: CHARRED }),
  molten_bush: bush({ leaves: LEAVES.ember, foliage: 'pointed', berries: CRYSTALS.lava }),
  void_bush: bush({ leaves: LEAVES.violet, berries: BLOOMS.glowing }),
  frost_shrub: together(branching(capped(LEAVES.frost, SNOW), 0.04), cushions(SNOWBALL, 5)),
  tree: tree(LEAVES.meadow),
  stump: stump(),
  log,
  agave: rosette(LEAVES.sage, 22, { width: 0.085, lowest: 0.2, droop: 0.1 }),
  cactus_branching: together(cactus(0.8, 3, [-0.08, 0, 0], 0.11), cactus(0.34, 1, [0.28, 0, 0.12], 0.08)),
  cactus: together(cactus(0.62, 2, [0, 0, 0], 0.15), pebbles(desert, 4)),
  cactus_saguaro: cactus(1.05, 3),
  cactus_cluster: together(
    cactus(0.5, 0, [0, 0, -0.1], 0.19),
    cactus(0.26, 0, [0.31, 0, 0.1], 0.15),
    cactus(0.14, 0, [-0.28, 0, 0.16], 0.16),
  ),
  rock: outcrop(grey, 2),
  rock_desert: outcrop(desert, 2),
  cliffrock_a: outcrop(desert, 3, 0.85),
  cliffrock_b: rockRow(desert, 3),
  frost_rock: outcrop(frost, 1),
  frost_rock_cluster: outcrop(frost, 5),
  frost_shards: together(crystals(CRYSTALS.ice, 7), cushions(SNOWBALL, 8)),
  molten_rock: outcrop(molten, 1),
  molten_rock_cluster: outcrop(molten, 5),
  molten_shard: together(crystals(CRYSTALS.lava, 5), pebbles(STONES.basalt, 9)),
  molten_stump: stump(CHARRED, CRYSTALS.lava),
  reef_coral: together(branching(BLOOMS.coral, 0.062, 4), pebbles(STONES.reef, 5)),
  reef_rock: together(
    outcrop(STONES.reef, 3),
    rosette(LEAVES.teal, 7, { width: 0.07, lowest: 0.6, droop: 0.2, at: [0.36, 0, 0.3], size: 0.6 }),
  ),
  storm_rock: outcrop(storm, 2, 0.55),
  storm_shards: together(crystals(CRYSTALS.storm, 6), pebbles(storm, 9)),
  void_rock: outcrop(STONES.void, 2),
  void_spire: together(crystals(STONES.void, 4, 1.3, 0.17), sparks(CRYSTALS.amethyst, 5)),
  void_crystal_cluster: together(crystals(CRYSTALS.amethyst, 9), pebbles(STONES.void, 8)),
  crystal: together(crystals(CRYSTALS.cyan, 4, 0.9, 0.17), pebbles(frost, 6)),
  crate: crate('standard'),
  ruins: together(
    column(marble, 2, { isBroken: true, x: -0.25 }),
    wall(marble, [3, 2], [0, 0, -0.05], 0.2),
    rosette(LEAVES.meadow, 8, { width: 0.06, lowest: 0.4, droop: 0.3, at: [0.3, 0, 0.2], size: 0.4 }),
  ),
};

/**
 * The numbers decide what a shared shape turns into. The flattest leaf of clutter_grass points to
 * a height of about 0.63, and its droop of 0.6 is scaled by one minus that, so it sinks by 0.22 of
 * its length. In clutter_bone each of 3 stems forks once into two, which makes 9 stalks. The 9
 * leaves of clutter_leaves go through three materials in turn, 3 of each. The desert flower names
 * its own leaves, where the other two take the default meadow green.
 */
export const CLUTTER: Record<string, Model> = {
  clutter_cracked_earth: plates(STONES.clay),
  clutter_crystal: crystals(CRYSTALS.cyan, 4, 0.6),
  clutter_embers: together(pebbles(STONES.basalt, 7), sparks(CRYSTALS.lava, 7)),
  clutter_fern: fern(LEAVES.meadow),
  clutter_flower_desert: flowers(2, BLOOMS.coral, LEAVES.sage),
  clutter_flower_single: flowers(1, BLOOMS.white),
  clutter_flower_triple: flowers(3, BLOOMS.pink),
  clutter_frost: together(cushions(SNOWBALL, 6), crystals(CRYSTALS.ice, 4, 0.45, 0.06)),
  clutter_bone: together(branching(BONE, 0.045, 3, 1), pebbles(BONE, 4)),
  clutter_grass: rosette(LEAVES.lime, 15, { width: 0.042, lowest: 0.62, droop: 0.6 }),
  clutter_leaves: litter(9, LEAVES.autumn, LEAVES.straw, LEAVES.ember),
  clutter_molten: plates(STONES.basalt, CRYSTALS.lava),
  clutter_moss: cushions(LEAVES.meadow, 12),
  clutter_mushroom: mushrooms(spottedCap([0xa02830, 0xe8543c, 0xff9c68])),
  clutter_pebbles: pebbles(grey, 6),
  clutter_pebbles_desert: pebbles(desert, 6),
  clutter_shells: shells(BONE, BLOOMS.coral, BLOOMS.white),
  clutter_void: together(crystals(CRYSTALS.amethyst, 3, 0.5, 0.08), pebbles(STONES.void, 6)),
};

/**
 * The place of a letter in the string is the index handed to make. For 'abc' and the stem
 * 'rock/rock_cluster' the names end in _a, _b and _c, with the indices 0, 1 and 2 and so the last
 * settings 0.36, 0.42 and 0.48. A letter put in the middle would change the looks of those after
 * it.
 */
const lettered = (stem: string, letters: string, make: (index: number) => Model) =>
  Object.fromEntries([...letters].map((letter, index) => [`${stem}_${letter}`, make(index)]));
/**
 * Places count from 0, so a, c and e are grey while b and d are mossy. Settings that also use
 * index % 2 go along with the stone: the mossy medium rocks are those that get 2, not 1.
 */
const eitherStone = (index: number) => (index % 2 ? mossy : grey);

/** The sets from which an obstacle of the random arenas picks by its place. */
export const OBSTACLE_SETS: Record<string, Model> = {
  ...lettered('rock/rock_small', 'abcde', (index) =>
    boulder(eitherStone(index), [0.45, 0.34 + index * 0.04, 0.38]),
  ),
  ...lettered('rock/rock_medium', 'abcde', (index) =>
    outcrop(eitherStone(index), 1 + (index % 2), 0.42 + index * 0.05),
  ),
  'rock/rock_large_a': outcrop(mossy, 3, 0.7),
  ...lettered('rock/rock_cluster', 'abc', (index) => outcrop(eitherStone(index), 5, 0.36 + index * 0.06)),
  ...lettered('rock/rock_ridge', 'abc', (index) => rockRow(eitherStone(index), 3 + (index % 2))),
  'rock/rock_broken_a': together(
    boulder(grey, [0.22, 0.48, 0.32], -0.23),
    boulder(grey, [0.22, 0.38, 0.3], 0.24, 0.04),
    pebbles(grey, 8),
  ),
  'crate/crate_standard': crate('standard'),
  'crate/crate_reinforced': crate('reinforced'),
  'crate/crate_broken': crate('broken'),
  'crate/crate_banded': crate('banded'),
  'ruins/pillar_round': column(sandstone, 3),
  'ruins/pillar_square': squarePillar(sandstone),
  'ruins/ruin_corner_intact': corner(marble, [4, 4], [4, 4], 0),
  'ruins/ruin_corner_cracked': corner(marble, [4, 2], [3, 1], 2),
  'ruins/ruin_corner_heavy': corner(mossy, [5, 3], [5, 4], 3),
  'ruins/wall_stone_low': wall(marble, [2, 3, 3, 2], [-0.5, 0, -0.08], 0.16),
};
