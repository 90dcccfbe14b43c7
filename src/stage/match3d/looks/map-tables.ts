// What the arena builder reads beside a look, by map id: wall materials, water, grades, formation styles.
import { expandPlateArenas } from './plate-arenas';
import type {
  ColorGrade,
  FloorHue,
  FormationStyle,
  KindTable,
  MapTable,
  Triple,
  WallMaterial,
} from './types';

/** Walls on painted ground. */
export const WALL_MATERIALS = expandPlateArenas<WallMaterial>({
  canyons: { tex: 'sandstone_blocks_05', col: 0xd77a42, flat: 0.5, rough: 0.9, emis: 0 },
  mirror: { tex: 'snow_02', col: 0xf2f8ff, flat: 0.15, rough: 0.3, emis: 0.7, emisCol: 0x7aa0ff },
  bramble: { tex: 'rock_ground_02', col: 0x5e4e26, flat: 0.5, rough: 1, emis: 0 },
  rubble: { tex: 'rock_wall_06', col: 0x4d3b36, flat: 0.5, rough: 0.95, emis: 0.45, emisCol: 0x5a1a06 },
  coliseum: { tex: 'sandstone_blocks_05', col: 0xb48c56, flat: 0.35, rough: 0.95, emis: 0 },
  hollow: { tex: 'rock_wall_06', col: 0x6a5cc0, flat: 0.4, rough: 0.7, emis: 0.6, emisCol: 0x2a5ab0 },
  passes: { tex: 'rock_wall_06', col: 0xa4b4e4, flat: 0.4, rough: 0.95, emis: 0 },
  'heist-temple': { tex: 'sandstone_blocks_05', col: 0xc79f68, flat: 0.3, rough: 0.95, emis: 0 },
  'heist-ring': { tex: 'rock_wall_06', col: 0x8b8878, flat: 0.4, rough: 0.95, emis: 0 },
  duel: { tex: 'rock_wall_06', col: 0x8f8a7c, flat: 0.4, rough: 0.95, emis: 0 },
  'heist-garden': { tex: 'rock_ground_02', col: 0x3a6a2a, flat: 0.5, rough: 1, emis: 0 },
  oasis: { tex: 'sandstone_blocks_05', col: 0xd2a566, flat: 0.4, rough: 0.95, emis: 0 },
  commons: { tex: 'rock_wall_06', col: 0xa4b4e4, flat: 0.4, rough: 0.95, emis: 0 },
  santa: { tex: 'snow_02', col: 0xe6efff, flat: 0.2, rough: 0.4, emis: 0.2, emisCol: 0x9ec0ff },
});

/** Average linear colour of each wall texture set. */
export const TEX_ALBEDO: KindTable<Triple> = {
  rock_wall_06: [0.406, 0.322, 0.231],
  sandstone_blocks_05: [0.445, 0.345, 0.244],
  snow_02: [0.379, 0.378, 0.388],
  rock_ground_02: [0.179, 0.154, 0.111],
};

export const PAINTED_WATER = expandPlateArenas<Triple>({
  rubble: [0.01, 0.07, 0.12],
  hollow: [0.1, 0.62, 0.7],
  bramble: [0.017, 0.09, 0.14],
  coliseum: [0.013, 0.34, 0.34],
  canyons: [0.02, 0.38, 0.4],
  passes: [0.03, 0.3, 0.38],
  mirror: [0.19, 0.35, 0.75],
  oasis: [0.03, 0.56, 0.6],
  commons: [0.04, 0.5, 0.62],
  santa: [0.2, 0.42, 0.82],
});

/** Grades of maps on the textured floor. */
export const ARENA_GRADES = expandPlateArenas<ColorGrade>({
  canyons: {
    sat: 0.84,
    con: 1.08,
    exposure: 0.98,
    shadow: [0.92, 0.9, 1.08],
    high: [1.03, 1, 0.96],
    groundK: 0.78,
    groundSat: 0.58,
    wallK: 0.8,
    wallTop: 0.95,
  },
  rubble: {
    sat: 0.86,
    con: 1.08,
    exposure: 0.98,
    shadow: [0.93, 0.92, 1.07],
    high: [1.03, 1, 0.96],
    groundK: 0.84,
    groundSat: 0.62,
    wallK: 0.82,
    wallTop: 0.95,
  },
  hollow: {
    sat: 0.86,
    con: 1.06,
    exposure: 1.02,
    shadow: [0.95, 0.95, 1.06],
    high: [1, 1, 1.02],
    groundK: 0.8,
    groundSat: 0.55,
    wallK: 0.86,
    wallTop: 0.95,
  },
  mirror: {
    sat: 1,
    con: 1.06,
    exposure: 0.98,
    shadow: [0.94, 0.97, 1.06],
    high: [1, 1, 1.02],
    groundK: 0.92,
    groundSat: 0.9,
    wallK: 0.95,
    wallTop: 0.95,
  },
  coliseum: {
    sat: 0.96,
    con: 1.07,
    exposure: 1,
    shadow: [0.94, 0.95, 1.06],
    high: [1.03, 1, 0.96],
    groundK: 0.92,
    groundSat: 0.78,
    wallK: 0.9,
    wallTop: 0.95,
  },
  passes: {
    sat: 0.94,
    con: 1.06,
    exposure: 1,
    shadow: [0.93, 0.98, 1.08],
    high: [1.03, 1, 0.95],
    groundK: 0.92,
    groundSat: 0.72,
    wallK: 0.88,
    wallTop: 0.95,
  },
  bramble: {
    sat: 0.96,
    con: 1.06,
    exposure: 1,
    shadow: [0.94, 0.98, 1.05],
    high: [1.02, 1.01, 0.97],
    groundK: 0.88,
    groundSat: 0.72,
    wallK: 0.88,
    wallTop: 0.95,
  },
  oasis: {
    sat: 0.94,
    con: 1.06,
    exposure: 1,
    shadow: [0.94, 0.97, 1.06],
    high: [1.03, 1, 0.96],
    groundK: 0.9,
    groundSat: 0.7,
    wallK: 0.9,
    wallTop: 0.95,
  },
  'heist-temple': {
    sat: 0.96,
    con: 1.07,
    exposure: 1,
    shadow: [0.94, 0.95, 1.06],
    high: [1.03, 1, 0.96],
    groundK: 0.92,
    groundSat: 0.78,
    wallK: 0.9,
    wallTop: 0.95,
  },
  'heist-ring': {
    sat: 0.94,
    con: 1.06,
    exposure: 1,
    shadow: [0.93, 0.98, 1.08],
    high: [1.03, 1, 0.95],
    groundK: 0.92,
    groundSat: 0.72,
    wallK: 0.88,
    wallTop: 0.95,
  },
  'heist-garden': {
    sat: 0.96,
    con: 1.06,
    exposure: 1,
    shadow: [0.94, 0.98, 1.05],
    high: [1.02, 1.01, 0.97],
    groundK: 0.88,
    groundSat: 0.72,
    wallK: 0.88,
    wallTop: 0.95,
  },
  commons: {
    sat: 0.98,
    con: 1.06,
    exposure: 1,
    shadow: [0.95, 0.96, 1.04],
    high: [1.03, 1, 0.96],
    groundK: 0.9,
    groundSat: 0.8,
    wallK: 0.92,
    wallTop: 0.95,
  },
  duel: {
    sat: 1,
    con: 1.06,
    exposure: 1,
    shadow: [0.95, 0.96, 1.04],
    high: [1.02, 1, 0.97],
    groundK: 0.94,
    groundSat: 0.9,
    wallK: 0.95,
    wallTop: 0.95,
  },
  santa: {
    sat: 1,
    con: 1.06,
    exposure: 0.98,
    shadow: [0.94, 0.97, 1.06],
    high: [1, 1, 1.02],
    groundK: 0.92,
    groundSat: 0.9,
    wallK: 0.95,
    wallTop: 0.95,
  },
});

export const PAINTED_GRADE: ColorGrade = {
  sat: 1.04,
  con: 1.05,
  exposure: 1,
  shadow: [1, 0.99, 0.97],
  high: [1.02, 1, 0.97],
  groundK: 1,
  groundSat: 1,
  wallK: 0.95,
  wallTop: 0.95,
  bloomK: 0.5,
  tone: 1,
};

export const NEUTRAL_GRADE: ColorGrade = {
  sat: 1,
  con: 1.06,
  exposure: 1.05,
  shadow: [1, 1, 1],
  high: [1, 1, 1],
  groundK: 1,
  groundSat: 1,
  wallK: 1,
  wallTop: 0.95,
};

/** Brightness, saturation and contrast of the painted floor. */
export const FLOOR_GRADES = expandPlateArenas<Triple>(
  {
    canyons: [1, 0.82, 0.9],
    mirror: [0.82, 0.86, 0.94],
    coliseum: [0.97, 0.88, 0.92],
    passes: [1, 1.02, 0.9],
    bramble: [1, 0.92, 0.92],
    hollow: [1.18, 0.8, 0.76],
    rubble: [1, 0.66, 1],
    'heist-temple': [0.97, 0.88, 0.92],
    'heist-ring': [1, 1.1, 1],
    'heist-garden': [1, 0.92, 0.92],
    oasis: [1, 0.9, 0.92],
    commons: [1, 0.9, 0.9],
    santa: [0.92, 0.85, 0.88],
  },
  (arena) => arena.grade,
);

/** The warm light would turn white snow to cream. It stays below white, so that fighters are the brightest. */
const SNOW: FloorHue = { dark: [0.92, 0.99, 1.1], light: [1.25, 1.35, 1.5], isSnow: true };
/** Paler and bluer, between walls of violet stone. */
const BLUE_SNOW: FloorHue = { dark: [0.8, 1.03, 1.16], light: [1.16, 1.36, 1.5], isSnow: true };
/** For a plate that is shown as bright as it is painted. Its paved ways turn a deep blue. */
const BRIGHT_SNOW: FloorHue = { dark: [0.62, 1.0, 1.02], light: [1.08, 1.13, 1.15], isSnow: true };
/** For places under a brighter sun. */
const SNOW_IN_BRIGHT_LIGHT: FloorHue = { ...SNOW, light: [1.08, 1.2, 1.38] };
const SNOW_AND_EARTH: FloorHue = { dark: [0.72, 0.84, 0.98], light: [1.2, 1.27, 1.3] };

/** Turns the painted floor away from the colours of those who fight on it, and of what burns or freezes there. The
 * other arenas that are only built on these maps have plates in colours of their own. */
export const FLOOR_HUES: MapTable<FloorHue> = {
  rubble: evenly([0.8, 0.98, 1.2]),
  hollow: evenly([0.62, 1.12, 0.92]),
  mirror: BLUE_SNOW,
  santa: { dark: [0.6, 0.78, 0.96], light: [1.1, 1.16, 1.2] },
  duel_frostspire: SNOW_IN_BRIGHT_LIGHT,
  region_glacier: SNOW_IN_BRIGHT_LIGHT,
  region_blizzardvault: BRIGHT_SNOW,
};

/** The same for the maps in their winter dress. */
export const WINTER_HUES: MapTable<FloorHue> = {
  mirror: BLUE_SNOW,
  canyons: SNOW_AND_EARTH,
  bramble: SNOW_AND_EARTH,
  rubble: SNOW_AND_EARTH,
  oasis: SNOW_AND_EARTH,
};

export function evenly(hue: Triple): FloorHue {
  return { dark: hue, light: hue };
}

/** The low tier has neither ground detail nor relief, so its floor keeps more of its colour and contrast. */
export const LOW_FLOOR = { saturation: 1.22, contrast: 1.16 } as const;

/** A map without a row has classic walls. */
export const formationStyleOf = expandPlateArenas<FormationStyle>(
  {
    canyons: 'strata',
    mirror: 'crystal',
    hollow: 'mushroom',
    bramble: 'thorn',
    rubble: 'basalt',
    coliseum: 'ruin',
    passes: 'granite',
    'heist-temple': 'temple',
    'heist-ring': 'monolith',
    'heist-garden': 'hedge',
    oasis: 'strata',
    commons: 'granite',
    santa: 'gifts',
  },
  (arena) => arena.form,
);

/** Maps whose slabs carry the pieces of the dressing's kit without being asked. */
export const KIT_WALL_MAPS: ReadonlySet<string> = new Set(['canyons', 'coliseum']);

export const WALL_COLOR_OVERRIDE: MapTable<number> = { oasis: 0xb46c64 };

/** Maps whose dressing lies in the "dressing3d" folder. */
export const DRESSING3D_MAPS: MapTable<{ cover?: number }> = {};

/** Widest ground plate by quality tier, in pixels. */
export const PLATE_SIZES = { high: 2560, medium: 1792, low: 1024 } as const;

/** How much of the painted floor's colour is its own light, and how much is lit by the scene. */
export const PAINTED_FLOOR_MAT = { emis: 0.72, diff: 0.4 } as const;
