// What grows in each place, and the land around its play area: stone, skyline and landmark.
import type { LookId } from '../../../game/arenas/ids';
import { own } from '../../../game/core/own';
import { plateArena } from './plate-arenas';
import type { KindTable, MapTable, SceneryLook } from './types';

/**
 * FOREST, RUINS, REEF, STORM and several map rows spread this object, so a change here reaches
 * each field they don't set again. Its rock colours, for instance, pass to FOREST, RUINS and REEF,
 * while STORM has its own.
 */
const MEADOW: SceneryLook = {
  leaves: [0x12442c, 0x2c8034, 0x80c444],
  bloom: 0xfff4e0,
  gem: [0xd8382c, 0xff9a6c],
  rock: [0x4a5480, 0xa8b2ca],
  sprigs: ['tuft', 'flowers'],
  stone: 'granite',
  land: 0x3c6c34,
  skyline: ['tree', 'tree', 'pine'],
};
/**
 * The spread has to come first, because later keys win. Gem, rock, sprigs and stone stay the
 * meadow's. A list such as the skyline is replaced whole, never joined to the one it overrides.
 */
const FOREST: SceneryLook = {
  ...MEADOW,
  leaves: [0x0c3c28, 0x247838, 0x84cc4c],
  bloom: 0xffb3c7,
  tint: 0x9c9488,
  land: 0x28542c,
  skyline: ['tree', 'tree', 'tree', 'mushrooms'],
};
/**
 * Stands alone, without a tint, so the tint of the oasis row is an addition and not an override.
 */
const DESERT: SceneryLook = {
  leaves: [0x1c4028, 0x488040, 0xa0c460],
  bloom: 0xffc23a,
  gem: [0xe8a020, 0xfff0a0],
  rock: [0x943c24, 0xe6aa68],
  sprigs: ['tuft'],
  stone: 'strata',
  land: 0xa86c40,
  skyline: ['cactus', 'cactus', 'spires'],
};
/**
 * Also the last resort of sceneryLook: a change here shows on maps that have no row, as well as on
 * the coliseum.
 */
const RUINS: SceneryLook = {
  ...MEADOW,
  bloom: 0xff9a8a,
  stone: 'ruin',
  land: 0x587c3c,
  skyline: ['column', 'tree', 'pine'],
};
/**
 * The one base with snow and a snowfield, which the santa, glacier and blizzard vault rows
 * inherit. The type of `snowfield` admits no false, so a row that spreads this can't switch it off
 * that way. sceneryLook also borrows the leaves and snow for winter on other maps.
 */
const FROST: SceneryLook = {
  leaves: [0x103848, 0x247074, 0x64b0a4],
  snow: 0xdce8fa,
  bloom: 0xe8f4ff,
  gem: [0x48a8f0, 0xe4fcff],
  rock: [0x28387c, 0x7c9cd8],
  sprigs: ['crystals'],
  stone: 'crystal',
  land: 0x7aa6f0,
  snowfield: true,
  skyline: ['fir'],
};
/**
 * Sets no tint. The ashen wastes and dragon throne rows add one, while the other rows built on
 * this have none.
 */
const EMBERS: SceneryLook = {
  leaves: [0x5c180c, 0xd05c20, 0xffb850],
  bloom: 0xffd23a,
  gem: [0xe8400c, 0xffc040],
  rock: [0x241828, 0x685870],
  sprigs: ['crystals'],
  stone: 'basalt',
  land: 0x38242c,
  skyline: ['deadTree', 'spires'],
};
/**
 * Base of both VOID and MUTANT, so an edit can travel two steps: the land colour here goes through
 * VOID to region_voidvale, which sets no land itself.
 */
const CAVERN: SceneryLook = {
  leaves: [0x10485c, 0x24a098, 0x84f0c4],
  bloom: 0xffa8f2,
  gem: [0xe8602c, 0xffb87c],
  rock: [0x261c4c, 0x8478b4],
  sprigs: ['tuft', 'mushrooms'],
  stone: 'mushroom',
  land: 0x242850,
  skyline: ['mushrooms', 'mushrooms', 'tree'],
};
/**
 * Bloom, rock and stone come from the meadow. The tint passes on to region_tidereef, but
 * region_typhoonreef replaces it.
 */
const REEF: SceneryLook = {
  ...MEADOW,
  leaves: [0x0c4844, 0x1c8c64, 0x7cd878],
  gem: [0xd83c64, 0xffa48c],
  sprigs: ['coral', 'tuft'],
  tint: 0x84b4b8,
  land: 0x2c94ac,
  skyline: ['palm', 'coral'],
};
/**
 * Overrides so much that the granite stone is the one thing left from MEADOW.
 */
const STORM: SceneryLook = {
  ...MEADOW,
  leaves: [0x14304c, 0x28708c, 0x7cd0d0],
  bloom: 0xfff090,
  gem: [0xe8b820, 0xfffac0],
  rock: [0x303458, 0x8c94bc],
  sprigs: ['tuft', 'crystals'],
  tint: 0x7889b4,
  land: 0x3c4468,
  skyline: ['spires', 'pine', 'crystals'],
};
/**
 * Bloom, rock, stone and land are still the cavern's. The nightfall duel goes the other way: it
 * spreads CAVERN and takes just the gem colours from here.
 */
const VOID: SceneryLook = {
  ...CAVERN,
  leaves: [0x481454, 0xa03ca4, 0xf094dc],
  gem: [0x7c3ce8, 0xe0b8ff],
  sprigs: ['crystals'],
  skyline: ['deadTree', 'crystals'],
};

/** What grows where creatures mutate. */
const MUTANT: SceneryLook = {
  ...CAVERN,
  leaves: [0x4c1450, 0xa83c94, 0xf48cd0],
  bloom: 0xd0ff5c,
  gem: [0x54b01c, 0xd0ff5c],
};

/**
 * Gaps are allowed, since sceneryLook fills them. Rows such as passes and duel hold the very same
 * object, so writing to one look would change the other. The bases name no landmark; a region that
 * wants one sets it in its own row.
 */
const SCENERY_LOOKS: MapTable<SceneryLook> = {
  canyons: DESERT,
  mirror: FROST,
  santa: { ...FROST, leaves: [0x0c3828, 0x1c7044, 0x54a864], bloom: 0xe8303c },
  bramble: FOREST,
  rubble: EMBERS,
  coliseum: RUINS,
  hollow: CAVERN,
  passes: MEADOW,
  commons: { ...MEADOW, land: 0x6c7434 },
  oasis: {
    ...DESERT,
    leaves: MEADOW.leaves,
    tint: 0xb46c64,
    land: 0xb88c50,
    skyline: ['palm', 'palm', 'cactus'],
  },
  duel: MEADOW,
  'heist-temple': { ...RUINS, skyline: ['column', 'palm'] },
  'heist-ring': {
    ...MEADOW,
    leaves: [0x143c44, 0x2c6c50, 0x7cac5c],
    bloom: 0xdca0f0,
    land: 0x4c6c5c,
    skyline: ['trilithon', 'pine', 'pine', 'spires'],
  },
  'heist-garden': { ...RUINS, leaves: [0x0c4040, 0x1c8464, 0x6cd094], skyline: ['tree'] },

  duel_tidepool: REEF,
  duel_stormpeak: STORM,
  duel_nightfall: { ...CAVERN, gem: VOID.gem, skyline: ['column', 'deadTree', 'mushrooms'] },
  duel_neutralarena: RUINS,

  region_emberwild: { ...EMBERS, land: 0x846034, skyline: ['tree', 'deadTree', 'tree'], landmark: 'beacon' },
  region_tidereef: { ...REEF, landmark: 'coral' },
  region_verdant: { ...FOREST, landmark: 'tree' },
  region_thunder: { ...STORM, skyline: ['spires', 'crystals'], landmark: 'obelisk' },
  region_stonepeak: { ...MEADOW, land: 0x68744c, skyline: ['pine', 'pine', 'spires'], landmark: 'peak' },
  region_voidvale: { ...VOID, skyline: ['tree', 'mushrooms'], landmark: 'mushrooms' },
  region_glacier: { ...FROST, skyline: ['crystals', 'spires', 'fir'], landmark: 'crystals' },
  region_moltencore: { ...EMBERS, land: 0xc8400c, skyline: ['spires', 'crystals'], landmark: 'volcano' },
  region_shadowabyss: {
    ...VOID,
    leaves: [0x20205c, 0x4c54b8, 0x9ca8f8],
    land: 0x443c84,
    skyline: ['deadTree'],
    landmark: 'deadTree',
  },
  region_celestialrift: {
    ...VOID,
    gem: [0xf0b03c, 0xfffad8],
    rock: [0x54489c, 0xe0d8f8],
    stone: 'crystal',
    tint: 0x9484e0,
    land: 0x30286c,
    skyline: ['crystals', 'column'],
    landmark: 'orrery',
  },
  region_sunscar: { ...DESERT, land: 0xc89850, skyline: ['cactus', 'palm', 'obelisk'], landmark: 'pyramid' },
  region_obsidianspires: {
    ...VOID,
    leaves: [0x341448, 0x6c3494, 0xb87ce0],
    rock: [0x100c1c, 0x484064],
    stone: 'crystal',
    tint: 0x6a5a80,
    land: 0x70688c,
    skyline: ['spires'],
    landmark: 'spires',
  },
  region_typhoonreef: {
    ...REEF,
    tint: 0x7889b4,
    land: 0x20546c,
    skyline: ['spires', 'palm'],
    landmark: 'lighthouse',
  },
  region_ashenwastes: {
    ...EMBERS,
    leaves: [0x3c1818, 0x803828, 0xc47448],
    sprigs: ['tuft'],
    stone: 'granite',
    tint: 0x9a9088,
    land: 0x5c5454,
    skyline: ['deadTree', 'deadTree', 'column'],
    landmark: 'ribs',
  },
  region_primaljungle: {
    ...FOREST,
    leaves: [0x184820, 0x60a82c, 0xc4e850],
    bloom: 0xff6a5c,
    gem: [0x20a884, 0xa8ffd8],
    rock: [0x445438, 0xa4ac84],
    tint: 0x94a478,
    land: 0x184028,
    skyline: ['palm', 'palm', 'tree'],
    landmark: 'idol',
  },
  region_blizzardvault: {
    ...FROST,
    stone: 'ruin',
    tint: 0x94b0e0,
    land: 0xc0cce4,
    skyline: ['fir', 'fir', 'column'],
    landmark: 'vault',
  },
  region_dragonthrone: {
    ...EMBERS,
    gem: [0xd88c1c, 0xffe890],
    rock: [0x541c24, 0xa8504c],
    tint: 0xd09060,
    land: 0x4c2028,
    skyline: ['obelisk', 'spires', 'crystals'],
    landmark: 'throne',
  },
  region_voidsanctum: {
    ...VOID,
    stone: 'ruin',
    tint: 0x6c64aa,
    land: 0x20102c,
    skyline: ['obelisk', 'column'],
    landmark: 'portal',
  },
  region_stormcolosseum: {
    ...STORM,
    stone: 'ruin',
    skyline: ['column', 'column', 'obelisk'],
    landmark: 'colonnade',
  },
};

/** The element war's zones, and the mutation's field. */
const THEME_LOOKS: KindTable<SceneryLook> = {
  ember: EMBERS,
  reef: REEF,
  storm: STORM,
  meadow: FOREST,
  frost: FROST,
  void: MUTANT,
};

/** A plate arena without a look of its own has its base map's, an unknown map the coliseum's. */
export function sceneryLook(mapId: LookId, winter = false): SceneryLook {
  // The map's own row wins, so duel_tidepool gets REEF whatever its base is. Without a row the
  // base of its plate arena is tried, and when there is no plate arena or the base has no row,
  // RUINS closes the chain. The result is therefore never undefined.
  const look = own(SCENERY_LOOKS, mapId) ?? own(SCENERY_LOOKS, plateArena(mapId)?.base) ?? RUINS;
  // Winter makes a copy, because the row is shared and must keep its summer colours. Canyons in
  // winter, for example, gets frosty leaves and snow of 0xdce8fa but keeps its strata stone, its
  // land of 0xa86c40 and its cactus skyline. The snowfield is not carried over either.
  return winter ? { ...look, leaves: FROST.leaves, snow: FROST.snow } : look;
}

/**
 * Has no fallback, unlike sceneryLook: a theme without a row gives undefined, and the caller must
 * deal with that. Theme names are not the names of the constants, as 'meadow' gives FOREST and
 * 'void' gives MUTANT.
 */
export function themeLook(theme: string): SceneryLook | undefined {
  return own(THEME_LOOKS, theme);
}
