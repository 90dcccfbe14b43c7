// Each arena's own sprites: eight bush covers, three ground props and its reactive props.

import { brazier, candyCanes, column, flame, gift, urn } from './built';
import {
  BARK,
  BLOOMS,
  BONE,
  CHARRED,
  CRYSTALS,
  capped,
  DARK_WOOD,
  GOLD,
  IRON,
  LEAVES,
  SNOW,
  SNOWBALL,
  STONES,
  spottedCap,
} from './materials';
import {
  type BushStyle,
  branching,
  cactus,
  fern,
  flowerBed,
  flowers,
  litter,
  type Model,
  mushroom,
  mushrooms,
  puffballs,
  rosette,
  thornVines,
  together,
} from './plants';
import { crystals, cushions, outcrop, pebbles, plates, sparks } from './stones';

/** An upright prop stands on the bottom edge; a flat one is seen from above. */
export type Prop = { upright: Model } | { flat: Model };

/**
 * What one arena brings to the list of sprites. Places in the lists and keys of react end up as
 * numbers in file names, and the name seeds the random stream of the picture. To reorder entries
 * therefore renames pictures and changes their random details as well. There must be at least one
 * cover, because the number of the variant is taken modulo the length of the list.
 */
interface Dressing {
  /** The covers take these in turn. */
  covers: BushStyle[];
  /**
   * The place gives the number, so the first prop becomes prop_0. A flat prop is framed as a decal
   * and never gets the shadow colour; an upright one takes the small framing with the arena's
   * shadow, if it has one.
   */
  props: [Prop, Prop, Prop];
  /**
   * The keys are the numbers in the file names and may leave gaps: canyons has only key 1, which
   * makes react_1 and no react_0. An empty record, as in santa, makes no such file. These models
   * get the standing framing, with 256 pixels instead of the 160 of a prop.
   */
  react: Record<number, Model>;
  /** Smooth ground shows when its props throw no shadow. */
  shadow?: number;
}

/**
 * Shared by two pictures of the hollow, the small mushrooms of prop_0 and the large one of
 * react_0, so a change of these tones shows in both.
 */
const TEAL_CAP = spottedCap([0x1878a8, 0x30c4d0, 0xa0fcec], 0.4);
/**
 * The same pairing for prop_1 and react_2.
 */
const ROSE_CAP = spottedCap([0x8c2c9c, 0xd858c8, 0xffb0e8], 0.3);
/**
 * Puts SNOW on a leaf material and returns something that a cover takes as its leaves. The
 * parameter has the type of that field, so mirror and santa can pass the plain LEAVES they share
 * with other arenas and leave those without snow.
 */
const snowy = (leaves: BushStyle['leaves']) => capped(leaves, SNOW);

/**
 * The key is the name of the folder, and through the path also part of each seed: a renamed arena
 * gets new paths and different random details. With four styles for eight covers, each style is
 * used twice, canyons' first one for cover_0 and cover_4, which differ only through their seeds. A
 * new arena needs three props and a react record, even an empty one; shadow may be left out, and
 * only mirror sets it.
 */
export const DRESSINGS: Record<string, Dressing> = {
  canyons: {
    covers: [
      { leaves: LEAVES.olive, foliage: 'pointed' },
      { leaves: LEAVES.sage, flowers: BLOOMS.pink },
      { leaves: LEAVES.olive },
      { leaves: LEAVES.sage, foliage: 'pointed', flowers: BLOOMS.yellow },
    ],
    props: [
      {
        upright: together(
          rosette(LEAVES.straw, 15, { width: 0.04, lowest: 0.5, droop: 0.6 }),
          pebbles(STONES.desert, 3),
        ),
      },
      { flat: pebbles(STONES.desert, 9, 0.5) },
      { flat: plates(STONES.clay) },
    ],
    react: { 1: together(cactus(0.4, 2, [0, 0, 0], 0.17), pebbles(STONES.desert, 6)) },
  },
  mirror: {
    covers: [
      { leaves: snowy(LEAVES.frost) },
      { leaves: snowy(LEAVES.spruce), foliage: 'pointed' },
      { leaves: snowy(LEAVES.spruce), berries: BLOOMS.blue },
      { leaves: snowy(LEAVES.frost), foliage: 'pointed', berries: CRYSTALS.ice },
    ],
    props: [
      { upright: together(outcrop(STONES.frost, 3, 0.32), cushions(SNOWBALL, 7)) },
      {
        upright: together(
          rosette(LEAVES.frost, 13, { width: 0.07, lowest: 0.5, droop: 0.5, size: 0.9 }),
          cushions(SNOWBALL, 5),
        ),
      },
      { upright: together(outcrop(STONES.frost, 2, 0.4), cushions(SNOWBALL, 8)) },
    ],
    react: {
      0: together(
        rosette(LEAVES.spruce, 15, { width: 0.09, lowest: 0.35, droop: 0.6, size: 0.85 }),
        cushions(SNOWBALL, 9),
      ),
    },
    shadow: 0x0c2c74,
  },
  bramble: {
    covers: [
      { leaves: LEAVES.deep, berries: BLOOMS.plum },
      { leaves: LEAVES.deep, foliage: 'pointed', twigs: BARK },
      { leaves: LEAVES.deep, flowers: BLOOMS.pink },
      { leaves: LEAVES.deep, foliage: 'pointed', berries: BLOOMS.red },
    ],
    props: [
      {
        upright: together(
          thornVines(DARK_WOOD),
          rosette(LEAVES.deep, 8, { width: 0.08, lowest: 0.2, droop: 0.3, size: 0.7 }),
        ),
      },
      { upright: fern(LEAVES.meadow) },
      { flat: litter(11, LEAVES.lime, LEAVES.olive, LEAVES.straw) },
    ],
    react: { 1: flowers(3, BLOOMS.pink, LEAVES.deep) },
  },
  rubble: {
    covers: [
      { leaves: LEAVES.ember, foliage: 'pointed', twigs: CHARRED },
      { leaves: LEAVES.ember, berries: CRYSTALS.lava },
      { leaves: LEAVES.autumn, foliage: 'pointed', twigs: CHARRED },
      { leaves: LEAVES.ember, foliage: 'pointed' },
    ],
    props: [
      { upright: together(branching(CHARRED, 0.04, 3, 1), pebbles(STONES.basalt, 5)) },
      { flat: together(pebbles(STONES.basalt, 10, 0.5), sparks(CRYSTALS.lava, 4)) },
      { flat: plates(STONES.basalt, CRYSTALS.lava) },
    ],
    react: {
      0: together(pebbles(STONES.molten, 12, 1), flame([0, 0.12, 0], 0.9)),
      2: together(crystals(CRYSTALS.obsidian, 6, 0.7), sparks(CRYSTALS.lava, 9)),
    },
  },
  santa: {
    covers: [
      { leaves: snowy(LEAVES.deep), foliage: 'pointed', berries: BLOOMS.red },
      { leaves: snowy(LEAVES.spruce), berries: GOLD },
      { leaves: snowy(LEAVES.deep), berries: BLOOMS.red },
      { leaves: snowy(LEAVES.spruce), foliage: 'pointed' },
    ],
    props: [
      { flat: candyCanes },
      { flat: together(litter(7, LEAVES.deep), sparks(BLOOMS.red, 7)) },
      {
        upright: together(
          cushions(SNOWBALL, 9),
          gift(BLOOMS.red, GOLD, -0.08, 0, 0.15, 0.5),
          gift(LEAVES.spruce, BLOOMS.red, 0.22, 0.2, 0.1, -0.3),
        ),
      },
    ],
    react: {},
  },
  coliseum: {
    covers: [
      { leaves: LEAVES.deep, foliage: 'pointed' },
      { leaves: LEAVES.meadow, flowers: BLOOMS.coral },
      { leaves: LEAVES.deep, berries: BLOOMS.yellow },
      { leaves: LEAVES.meadow, foliage: 'pointed', flowers: BLOOMS.white },
    ],
    props: [
      { flat: plates(STONES.sandstone) },
      {
        upright: together(
          urn(STONES.clay, [0.3, 0, 0.2], 0.7),
          column(STONES.sandstone, 1, { isBroken: true, x: -0.15 }),
        ),
      },
      { flat: pebbles(STONES.sandstone, 8, 0.5) },
    ],
    react: { 1: brazier('pedestal', STONES.sandstone, GOLD), 2: brazier('tripod', IRON, GOLD) },
  },
  hollow: {
    covers: [
      { leaves: LEAVES.teal, foliage: 'pointed' },
      { leaves: LEAVES.teal, berries: BLOOMS.glowing },
      { leaves: LEAVES.teal, foliage: 'pointed', flowers: BLOOMS.pink },
      { leaves: LEAVES.teal },
    ],
    props: [
      { upright: mushrooms(TEAL_CAP, 1.3) },
      { upright: mushrooms(ROSE_CAP) },
      { upright: together(fern(LEAVES.teal), sparks(BLOOMS.glowing, 4)) },
    ],
    react: {
      0: together(mushroom([0, 0, 0], 1.4, TEAL_CAP, 0.6), cushions(LEAVES.teal, 8)),
      2: together(mushroom([0, 0, 0], 1.4, ROSE_CAP, 0.6), cushions(LEAVES.teal, 8)),
    },
  },
  passes: {
    covers: [
      { leaves: LEAVES.deep, flowers: BLOOMS.yellow },
      { leaves: LEAVES.spruce, foliage: 'pointed' },
      { leaves: LEAVES.meadow, berries: BLOOMS.blue },
      { leaves: LEAVES.deep, foliage: 'pointed' },
    ],
    props: [
      {
        upright: together(
          outcrop(STONES.highland, 3, 0.3),
          rosette(LEAVES.olive, 8, { width: 0.05, lowest: 0.5, droop: 0.4, at: [-0.36, 0, 0.3], size: 0.6 }),
        ),
      },
      { upright: rosette(LEAVES.straw, 19, { width: 0.036, lowest: 0.55, droop: 0.7 }) },
      { flat: flowerBed(BLOOMS.white, LEAVES.olive) },
    ],
    react: {
      0: puffballs(BLOOMS.white),
      1: together(puffballs(BONE), rosette(LEAVES.straw, 9, { width: 0.03, lowest: 0.5, droop: 0.6 })),
    },
  },
};
