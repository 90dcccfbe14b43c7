// The nineteen regions, in the order of the map and of their unlocking.
import { keysOf } from '../../core/records';
import { type ElementId, SPECIES, type SpeciesId } from '../../rules/creatures';

/** How a field looks. Obstacles and clutter are named as their pictures are. */
export interface Scenery {
  /** The accent of its card, and the glow along the field's border. */
  color: string;
  /** Stands in while the ground's picture is missing. */
  ground: string;
  /** The first kind also chooses what drifts through the air. */
  obstacle: readonly string[];
  /**
   * May be empty, as for `thunder`. Making a field does not read it: decorations carry a seed, not
   * a name.
   */
  clutter: readonly string[];
}

/**
 * The rules half feeds regionField and regionState: `req` both locks the region and lifts the
 * level of its wild creatures, so raising it makes the region open later and fight harder.
 */
export interface Region extends Scenery {
  /** The trainer level that opens it. */
  req: number;
  /** The types that walk faster and slower here. */
  fast: ElementId;
  slow: ElementId;
  /**
   * Its length caps the roamers of a walk, so a region with a single species, such as `stonepeak`,
   * has one at most. Two roamers are drawn independently and may be of the same species.
   */
  pool: readonly SpeciesId[];
}

/**
 * The order of the entries is the order of REGION_IDS; nothing sorts them, so a new region belongs
 * where its `req` keeps the row rising. The keys are also those under which `save.regions` stores
 * visits, so renaming one loses the count and the rest time of earlier walks. Among obstacle kinds
 * only the exact name 'water' gets special treatment when a field is rolled, being kept apart from
 * the others; 'lava' is placed like any rock. `satisfies` checks each entry against Region yet
 * keeps the literal keys, which an annotation as Record<string, Region> would widen to plain
 * strings.
 */
const TABLE = {
  emberwild: {
    req: 0,
    fast: 'fire',
    slow: 'water',
    color: '#ff7a3c',
    ground: '#5a3a28',
    pool: ['embergecko', 'blazelion', 'magmabull'],
    obstacle: ['lava', 'molten_rock', 'molten_rock_cluster', 'molten_bush'],
    clutter: ['clutter_molten', 'clutter_embers'],
  },
  tidereef: {
    req: 0,
    fast: 'water',
    slow: 'fire',
    color: '#37bdf8',
    ground: '#c9b486',
    pool: ['frostbear', 'aquaserpent', 'krakling'],
    obstacle: ['water', 'reef_rock', 'log', 'reef_coral'],
    clutter: ['clutter_shells'],
  },
  verdant: {
    req: 0,
    fast: 'nature',
    slow: 'fire',
    color: '#56d97a',
    ground: '#3f6b3a',
    pool: ['thornstag', 'leafmantis'],
    obstacle: ['tree', 'bush', 'stump'],
    clutter: ['clutter_leaves', 'clutter_grass', 'clutter_flower_single'],
  },
  thunder: {
    req: 3,
    fast: 'storm',
    slow: 'earth',
    color: '#b07cff',
    ground: '#3a3552',
    pool: ['voltfox', 'cryswolf'],
    obstacle: ['rock', 'crystal'],
    clutter: [],
  },
  stonepeak: {
    req: 4,
    fast: 'earth',
    slow: 'storm',
    color: '#e0a35e',
    ground: '#6b6354',
    pool: ['stonegolem'],
    obstacle: ['rock', 'crystal'],
    clutter: ['clutter_pebbles'],
  },
  voidvale: {
    req: 6,
    fast: 'shadow',
    slow: 'nature',
    color: '#9b6dff',
    ground: '#2a2740',
    pool: ['nightraven', 'shadowpanther'],
    obstacle: ['void_spire', 'void_rock', 'void_crystal_cluster', 'void_bush'],
    clutter: ['clutter_void', 'clutter_crystal'],
  },
  glacier: {
    req: 8,
    fast: 'water',
    slow: 'fire',
    color: '#7dd3fc',
    ground: '#3c4d63',
    pool: ['frostbear', 'aquaserpent', 'krakling'],
    obstacle: ['frost_rock', 'frost_rock_cluster', 'frost_shards', 'frost_shrub'],
    clutter: ['clutter_frost'],
  },
  moltencore: {
    req: 10,
    fast: 'fire',
    slow: 'water',
    color: '#ff5d1a',
    ground: '#3a2018',
    pool: ['magmabull', 'embergecko', 'blazelion'],
    obstacle: ['lava', 'molten_rock', 'molten_shard', 'molten_rock_cluster'],
    clutter: ['clutter_molten', 'clutter_embers'],
  },
  shadowabyss: {
    req: 12,
    fast: 'shadow',
    slow: 'nature',
    color: '#9b6dff',
    ground: '#191626',
    pool: ['shadowpanther', 'nightraven', 'cryswolf'],
    obstacle: ['void_crystal_cluster', 'void_rock', 'void_spire', 'void_bush'],
    clutter: ['clutter_void'],
  },
  celestialrift: {
    req: 14,
    fast: 'storm',
    slow: 'earth',
    color: '#c084fc',
    ground: '#241433',
    pool: ['celestdragon', 'cryswolf', 'voltfox'],
    obstacle: ['void_crystal_cluster', 'crystal', 'void_spire'],
    clutter: ['clutter_crystal'],
  },
  sunscar: {
    req: 16,
    fast: 'earth',
    slow: 'water',
    color: '#e0a04a',
    ground: '#c9974f',
    pool: ['stonegolem', 'embergecko', 'mudgolem'],
    obstacle: [
      'cactus',
      'cactus_saguaro',
      'rock_desert',
      'clutter_flower_desert',
      'clutter_bone',
      'agave',
      'cactus_branching',
      'cactus_cluster',
      'clutter_pebbles_desert',
      'clutter_cracked_earth',
    ],
    clutter: ['clutter_pebbles_desert', 'clutter_cracked_earth', 'clutter_bone'],
  },
  obsidianspires: {
    req: 20,
    fast: 'earth',
    slow: 'storm',
    color: '#8888bb',
    ground: '#1e1a2a',
    pool: ['stonegolem', 'shadowpanther', 'nightraven'],
    obstacle: ['void_spire', 'void_rock', 'crystal'],
    clutter: ['clutter_void'],
  },
  typhoonreef: {
    req: 26,
    fast: 'storm',
    slow: 'earth',
    color: '#00d4ff',
    ground: '#0a2a3a',
    pool: ['voltfox', 'aquaserpent', 'krakling', 'cryswolf'],
    obstacle: ['reef_rock', 'reef_coral', 'storm_rock', 'storm_shards'],
    clutter: ['clutter_shells'],
  },
  ashenwastes: {
    req: 32,
    fast: 'fire',
    slow: 'water',
    color: '#cc4422',
    ground: '#251408',
    pool: ['magmabull', 'blazelion', 'shadowpanther'],
    obstacle: ['lava', 'molten_stump', 'molten_rock', 'molten_bush'],
    clutter: ['clutter_embers', 'clutter_molten'],
  },
  primaljungle: {
    req: 38,
    fast: 'nature',
    slow: 'fire',
    color: '#33bb44',
    ground: '#0d2a10',
    pool: ['thornstag', 'leafmantis', 'cryswolf'],
    obstacle: ['tree', 'bush', 'log'],
    clutter: ['clutter_fern', 'clutter_leaves', 'clutter_mushroom'],
  },
  blizzardvault: {
    req: 44,
    fast: 'water',
    slow: 'fire',
    color: '#aaddff',
    ground: '#1a2a3a',
    pool: ['frostbear', 'cryswolf', 'aquaserpent'],
    obstacle: ['frost_rock', 'frost_rock_cluster', 'frost_shards'],
    clutter: ['clutter_frost'],
  },
  dragonthrone: {
    req: 50,
    fast: 'fire',
    slow: 'water',
    color: '#ff9900',
    ground: '#1e0e00',
    pool: ['celestdragon', 'blazelion', 'magmabull'],
    obstacle: ['molten_rock', 'molten_shard', 'crystal', 'molten_rock_cluster'],
    clutter: ['clutter_molten'],
  },
  voidsanctum: {
    req: 60,
    fast: 'shadow',
    slow: 'nature',
    color: '#7700cc',
    ground: '#100818',
    pool: ['shadowpanther', 'nightraven', 'celestdragon'],
    obstacle: ['void_spire', 'void_crystal_cluster', 'void_rock'],
    clutter: ['clutter_void', 'clutter_crystal'],
  },
  stormcolosseum: {
    req: 70,
    fast: 'storm',
    slow: 'earth',
    color: '#ffee00',
    ground: '#1a1a2e',
    pool: ['voltfox', 'cryswolf', 'celestdragon'],
    obstacle: ['storm_rock', 'rock', 'crate', 'storm_shards'],
    clutter: ['clutter_pebbles'],
  },
} as const satisfies Record<string, Region>;

/**
 * Derived from the table, so a new entry becomes a valid id without a second list to maintain.
 */
export type RegionId = keyof typeof TABLE;
/**
 * The same object as TABLE under a wider type: readers get a plain Region for any id instead of a
 * union of nineteen literal shapes. Readonly holds at compile time only.
 */
export const REGIONS: Readonly<Record<RegionId, Region>> = TABLE;
/**
 * readyRegions filters this list, so its result keeps the order of the table.
 */
export const REGION_IDS: readonly RegionId[] = keysOf(TABLE);

/**
 * The returned word is used as a key into the SPEED table of region-field.ts, so the two sets of
 * names must match. With a base of 172, a lead of type 'fire' walks at 240.8 in `emberwild` (times
 * 1.4), at 103.2 in `tidereef` (times 0.6) and at 172 in `thunder`, which names neither.
 */
export function paceIn({ fast, slow }: Region, sp: SpeciesId): 'fast' | 'slow' | 'usual' {
  // Only the species counts; level and stage have no say in the pace.
  const { type } = SPECIES[sp];
  // Asked first, so a region naming one type as both fast and slow would count as fast.
  if (type === fast) return 'fast';
  return type === slow ? 'slow' : 'usual';
}
