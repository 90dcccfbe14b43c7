// Every plate: its site and its look. Grounds keep to middle tones, so that fighters and shots stand out.

import type { Tones } from '../colour';
import { type Court, emblem, middle, onEarth, onMat, type PlateLook } from './look';
import { heistSite, openSite, type Site, showdownSite } from './sites';

export interface Place {
  /**
   * A function, so loading the table lays out no arena; `paintPlate` calls it once for each
   * picture it paints.
   */
  site: () => Site;
  /**
   * Looks share their nested objects: a spread copies only the top level, so changing a tone in
   * place would show in each look built on it. Build a new object instead, as `inWinter` does.
   */
  look: PlateLook;
}

/**
 * Tones run from dark through plain to light, the order in which `inWinter` takes them apart.
 */
const SAND: Tones = [0xc9a468, 0xe2c48a, 0xf0daa6];
/**
 * Reaches further than its two direct uses: looks that spread meadow or canyons and name no water
 * of their own get it too, as coliseum and oasis do.
 */
const LAGOON: Tones = [0x1f8fc0, 0x35b7d2, 0x7fe0da];
const GRASS: Tones = [0x559a3c, 0x78b548, 0x9fd05c];
/**
 * `vaultCourts` puts A at the point it is given and B at the point opposite, so the argument
 * decides which side is whose.
 */
const TEAM = { A: 0x3f8fe8, B: 0xe8553f };

/**
 * The base for bramble, coliseum, passes, commons, garden and yard, and through them for temple,
 * ring and stormpeak. A key that such a look names replaces the whole value here, so a new `strew`
 * drops these four entries, while an unnamed key comes through: commons keeps the lane width of 42
 * to 84 and the paw tracks.
 */
const meadow: PlateLook = {
  material: { tones: GRASS, drift: 0x5fae56, surface: 'blades' },
  earth: { tones: [0xac7c48, 0xd2a66c, 0xe6c48a], surface: 'dirt' },
  laneWidth: [42, 84],
  shore: SAND,
  water: LAGOON,
  strew: [
    onMat('tuft', 44, 0x4f9238, 0xa8d662),
    onMat('clover', 9, 0x5aa244),
    onMat('flower', 13, 0xffffff, 0xffb3c7, 0xfff0a0),
    onEarth('pebble', 26, 0xcdb79a, 0xb89c78),
  ],
  tracks: 'paws',
};

/**
 * The court's centre, 0.53 and 0.56, is also handed to `showdownSite` in PLACES. The two are
 * separate numbers, so move them together. Oasis builds on this look, and tide on oasis.
 */
const canyons: PlateLook = {
  material: { tones: [0xdcb880, 0xeed29e, 0xf8e4b8], drift: 0xecc8a0, surface: 'ripples' },
  earth: { tones: [0xb48c6c, 0xd0ac88, 0xdcbc98], surface: 'cracked' },
  laneWidth: [52, 104],
  shore: [0x9a6a48, 0xcf9f6c, 0xecc892],
  verge: [0x7e963e, 0x9fb24e, 0xc4cc68],
  water: LAGOON,
  courts: [{ x: 0.53, y: 0.56, rx: 250, ry: 200, floor: 'earth', emblem: emblem('spiral', 135, 0xfbe3b4) }],
  strew: [
    onMat('tuft', 9, 0x9aa04a, 0xb88a3c),
    onMat('flower', 2.5, 0xff7f8f),
    onMat('pebble', 7, 0xc87a50),
    onEarth('pebble', 26, 0xe8ac78, 0xa85838),
    onEarth('twig', 3, 0xf4e2c0),
  ],
  tracks: 'paws',
};

/**
 * No place uses this look directly. Mirror and santa spread it, and `inWinter` takes its material,
 * shore, water and strewing, so a change here recolours the winter form of other places as well.
 */
const snowfield: PlateLook = {
  material: { tones: [0xa6bfe6, 0xd0e0f6, 0xf0f6ff], drift: 0xd4d4f4, surface: 'drifts' },
  earth: { tones: [0x8ca0cc, 0xaec0e2, 0xbed0ec], surface: 'glassy', shine: 0xe4f2ff },
  laneWidth: [42, 80],
  shore: [0x7fa6d6, 0xa9cdee, 0xcde4fa],
  water: [0x3f8fd0, 0x66b8e8, 0xa8e4f8],
  strew: [
    onMat('glint', 14, 0xffffff),
    onMat('tuft', 5, 0x7fa4b8),
    onEarth('pebble', 16, 0xe4eefc, 0x8798c0),
  ],
  tracks: 'paws',
};

/** They lie off the ways, in the widest bare snow on either side. */
const FROZEN_POOLS: readonly Court[] = [
  { x: 0.235, y: 0.115, rx: 124, ry: 70, floor: 'ice' },
  { x: 0.764, y: 0.115, rx: 140, ry: 88, floor: 'ice' },
  { x: 0.272, y: 0.872, rx: 152, ry: 108, floor: 'ice' },
  { x: 0.732, y: 0.872, rx: 128, ry: 88, floor: 'ice' },
];

/** On the empty snow, as far from the walls as there is room. */
const MILESTONES: readonly Court[] = [
  { x: 0.118, y: 0.279, rx: 88, floor: 'circles', emblem: emblem('peakSeal', 88, 0xc8d1f3) },
  { x: 0.881, y: 0.279, rx: 88, floor: 'circles', emblem: emblem('firSeal', 88, 0xc8d1f3) },
  { x: 0.299, y: 0.702, rx: 88, floor: 'circles', emblem: emblem('firSeal', 88, 0xc8d1f3) },
  { x: 0.7, y: 0.702, rx: 88, floor: 'circles', emblem: emblem('peakSeal', 88, 0xc8d1f3) },
];

/**
 * Of snowfield only the water is left. The 'powder' surface does more than choose a texture: it
 * makes `paintPlate` draw the snow signs, and `inWinter` keep this material and shore. `tracks`
 * has to be named as undefined, because the spread would otherwise bring in the paws.
 */
const mirror: PlateLook = {
  ...snowfield,
  material: { tones: [0x8c9adc, 0xaebeee, 0xeef1fe], drift: 0xc0cff5, surface: 'powder' },
  earth: { tones: [0x8490d0, 0xa2afe2, 0xb0bdea], surface: 'dirt' },
  laneWidth: [26, 74],
  shore: [0x90a6e2, 0xaac4f4, 0xbfd4f8],
  paving: {
    tones: [0x8494cc, 0xa9b8e4, 0xd0dcf8],
    accent: 0xa890e4,
    size: 46,
    missing: 0.05,
  },
  courts: [
    middle('ice', 340, 430),
    { x: 0.5, y: 0.12, rx: 150, floor: 'circles', emblem: emblem('frostSeal', 150, 0xdde5fb) },
    { x: 0.5, y: 0.88, rx: 150, floor: 'circles', emblem: emblem('frostSeal', 150, 0xdde5fb) },
    ...FROZEN_POOLS,
    ...MILESTONES,
  ],
  // Smooth snow shows every crumb: its drifts are enough.
  strew: [],
  landmarks: true,
  bows: [
    { x: 0.432, y: 0.888, rise: 42, reach: 52 },
    { x: 0.901, y: 0.4535, rise: 40, reach: 40 },
  ],
  tracks: undefined,
};

/**
 * Lane width, shore and water come from snowfield, and its strewing is kept with two more entries
 * behind it. The paving names no `lanes`, so it asks for stones on the court alone.
 */
const santa: PlateLook = {
  ...snowfield,
  material: { tones: [0xb4c2e6, 0xdde5f6, 0xfaf8fb], drift: 0xeee0e8, surface: 'drifts' },
  earth: { tones: [0x8a7c98, 0xb2a6bc, 0xcbc0d0], surface: 'dirt' },
  paving: {
    tones: [0x9a6a64, 0xc08e7c, 0xdcb49c],
    accent: 0xc84444,
    size: 40,
    missing: 0.3,
  },
  courts: [middle('circles', 330, 330, emblem('sun', 180, 0xffdf7a))],
  strew: [...snowfield.strew, onMat('leaf', 3, 0x3c8a5c), onMat('pebble', 2, 0xe05050)],
  tracks: undefined,
};

/**
 * `duel_verdant` uses this look too and takes `sharedFloor` along with it. Lane width and paw
 * tracks are meadow's.
 */
const bramble: PlateLook = {
  ...meadow,
  material: { tones: [0x52963e, 0x74b048, 0x9cca58], drift: 0x5ca85c, surface: 'blades' },
  earth: { tones: [0x8a5e38, 0xb48854, 0xcea66c], surface: 'dirt' },
  sharedFloor: true,
  shore: [0x94744a, 0xb09460, 0xc8b078],
  water: [0x1c6a88, 0x2a8c9c, 0x62bcb0],
  strew: [
    onMat('tuft', 60, 0x3c7e34, 0x98cc5a),
    onMat('clover', 14, 0x4a9446, 0x86c460),
    onMat('flower', 12, 0xffffff, 0xd49cf0, 0xffa8c0),
    onEarth('pebble', 18, 0xb8a484),
    onEarth('twig', 8, 0x6a4628),
    onEarth('leaf', 6, 0x8cb048),
  ],
};

/**
 * Spreads no other look, so the keys it leaves out, such as `verge` and `tracks`, are truly
 * absent. Its court at 0.5 and 0.44 matches the point given to `showdownSite` in PLACES; change
 * both together.
 */
const rubble: PlateLook = {
  material: { tones: [0x625c68, 0x7a727c, 0x948a90], drift: 0x84747a, surface: 'crust' },
  earth: { tones: [0x463c48, 0x5e505a, 0x6c5c62], surface: 'molten', shine: 0xe0692c },
  laneWidth: [40, 70],
  shore: [0x7c3624, 0x5c302c, 0x4a3234],
  water: [0x1c4058, 0x2a5870, 0x4c7888],
  paving: { tones: [0x5e5058, 0x7a6a6e, 0x948284], accent: 0xa85a3c, size: 42, missing: 0.5 },
  courts: [{ x: 0.5, y: 0.44, rx: 210, floor: 'circles', emblem: emblem('sun', 120, 0xf08a3c) }],
  strew: [
    onMat('pebble', 14, 0x443840, 0xa08c88),
    onMat('spark', 5, 0xff9a3c),
    onMat('twig', 4, 0x30242a),
    onEarth('pebble', 12, 0x8a7068),
  ],
};

/**
 * Two courts share one centre: the paved one of 610 by 420 lies within bare earth of 800 by 580,
 * which leaves a rim of 190 units at the sides and 160 above and below. Temple and
 * `duel_neutralarena` start from this look but bring their own courts and paving.
 */
const coliseum: PlateLook = {
  ...meadow,
  material: { tones: [0x76983e, 0x9ab44e, 0xbfd06a], drift: 0xb4b456, surface: 'blades' },
  earth: { tones: [0xb08650, 0xd6b074, 0xe9cb92], surface: 'dirt' },
  laneWidth: [62, 120],
  paving: { tones: [0xbe9a68, 0xdfc08e, 0xf4dfb2], accent: 0xc8704a, size: 64, missing: 0.1 },
  courts: [middle('circles', 610, 420, emblem('sun', 150, 0x2fa0a4)), middle('earth', 800, 580)],
  strew: [
    onMat('tuft', 40, 0x6a8e38, 0xcad874),
    onMat('flower', 9, 0xf0604a, 0xffffff),
    onEarth('pebble', 16, 0xe8d2a4, 0xb89868),
  ],
  tracks: undefined,
};

/**
 * `duel_nightfall` builds on this and inherits `sharedFloor`, but clears the tracks and adds
 * paving for its 'circles' court, since there is none here.
 */
const hollow: PlateLook = {
  material: { tones: [0x284c60, 0x345e70, 0x447880], drift: 0x385680, surface: 'moss' },
  earth: { tones: [0x3c3268, 0x5c508e, 0x7668a8], surface: 'dirt' },
  laneWidth: [40, 76],
  sharedFloor: true,
  shore: [0x505894, 0x6470ac, 0x787cb4],
  water: [0x1f7fc0, 0x2fb4d8, 0x6fe8e6],
  courts: [middle('earth', 250, 220, emblem('fairyRing', 170, 0x7be8ff))],
  strew: [
    onMat('tuft', 44, 0x1f465c, 0x58a8a0),
    onMat('clover', 14, 0x44888c),
    onMat('cap', 9, 0x6fe0f0, 0xe08cf0, 0xffa070),
    onMat('spark', 7, 0x9dffd8),
    onEarth('pebble', 20, 0x8478b4),
  ],
  tracks: 'paws',
};

/**
 * Shore and water have the same numbers as in hollow, but they are written out again: a change to
 * one look does not reach the other.
 */
const mutation: PlateLook = {
  material: { tones: [0x3c4c74, 0x506488, 0x68809c], drift: 0x54548c, surface: 'moss' },
  earth: { tones: [0x34345c, 0x484874, 0x585888], surface: 'molten', shine: 0xa8f04c },
  laneWidth: [34, 70],
  shore: [0x505894, 0x6470ac, 0x787cb4],
  water: [0x1f7fc0, 0x2fb4d8, 0x6fe8e6],
  paving: { tones: [0x4c5884, 0x6474a0, 0x8494b8], accent: 0x6cb83c, size: 44, missing: 0.1 },
  courts: [middle('circles', 220, 220, emblem('helix', 120, 0xc0f870))],
  strew: [
    onMat('tuft', 30, 0x34486c, 0x7cc4a8),
    onMat('cap', 12, 0xb8f050, 0xf08cd8),
    onMat('spark', 10, 0xb8f050),
    onEarth('pebble', 16, 0x8484b8),
  ],
};

/**
 * Ring and stormpeak spread this look, so the cleared `tracks` holds for them too. It has no
 * courts, and its lane width, shore and water are meadow's.
 */
const passes: PlateLook = {
  ...meadow,
  material: { tones: [0x84a048, 0xa2b85a, 0xbcca70], drift: 0x88b262, surface: 'blades' },
  earth: { tones: [0x94805e, 0xbca880, 0xd4c49c], surface: 'dirt' },

  strew: [
    onMat('tuft', 56, 0x788e34, 0xe0dc7c),
    onMat('flower', 14, 0xffffff, 0x8cb0ff, 0xffe05c),
    onMat('pebble', 4, 0xc4bca8),
    onEarth('pebble', 30, 0xcfc6b0, 0x9c9280),
  ],
  tracks: undefined,
};

/**
 * The empty `courts` is needed: without it the spread would bring the spiral court of canyons,
 * which sits at a place chosen for another arena. Tide inherits the empty list in turn.
 */
const oasis: PlateLook = {
  ...canyons,
  material: { tones: [0xddb062, 0xf0cd84, 0xfde8b0], drift: 0xf0be7c, surface: 'ripples' },
  earth: { tones: [0xb07c48, 0xd2a064, 0xe2b87a], surface: 'dirt' },
  laneWidth: [38, 72],
  shore: [0xc9a468, 0xe8cf98, 0xf8e8bc],
  verge: GRASS,
  courts: [],
  strew: [
    onMat('tuft', 12, 0x7aa444),
    onMat('shell', 2.5, 0xfff2e0, 0xffc8b4),
    onMat('flower', 2, 0xff7f9f),
    onEarth('pebble', 20, 0xecd0a0),
  ],
};

/**
 * The same four colours serve the mat and the bare earth. They are spread into the helpers' rest
 * parameter, so each strewing gets an array of its own.
 */
const FALLEN_LEAVES = [0xe0642c, 0xf0a430, 0xc4442c, 0xf4cc4c];

const commons: PlateLook = {
  ...meadow,
  material: { tones: [0x84943a, 0xaab44a, 0xd6cc62], drift: 0xdcb04c, surface: 'blades' },
  earth: { tones: [0x9a643e, 0xc4925e, 0xdeb680], surface: 'dirt' },
  strew: [
    onMat('tuft', 36, 0x847a2a, 0xe4d070),
    onMat('leaf', 34, ...FALLEN_LEAVES),
    onEarth('leaf', 26, ...FALLEN_LEAVES),
    onEarth('pebble', 12, 0xc4ac88),
  ],
};

/**
 * Lanes of 70 to 170 go with a site of 3744 by 2080. `duel_tidepool` puts this look on 1500 by 900
 * and therefore narrows them to 36 to 80. Shore, verge and the empty courts come from oasis.
 */
const tide: PlateLook = {
  ...oasis,
  material: { tones: [0xcfb884, 0xe8d6a4, 0xf8eecb], drift: 0xe8ccac, surface: 'ripples' },
  earth: { tones: [0x4f9fa4, 0x74c0b8, 0x62bcc8], surface: 'wet', shine: 0xe8fffa },
  laneWidth: [70, 170],
  strew: [
    onMat('shell', 9, 0xfff6ea, 0xffbca8),
    onMat('starfish', 2.5, 0xf08a64),
    onMat('pebble', 8, 0xb4b8ac),
    onEarth('pebble', 9, 0x9ad0c4),
  ],
  tracks: undefined,
};

/**
 * `as const` keeps `tones` at a fixed three entries, where a plain literal would widen to a list
 * of any length. Users spread it and then override: ring raises `missing` to 0.3, and
 * `duel_neutralarena` adds paved lanes.
 */
const GREY_STONE = {
  tones: [0x8c887e, 0xb0ab9e, 0xd2cdbe],
  accent: 0x8894b0,
  size: 48,
  missing: 0.1,
} as const;

/**
 * Takes fractions of the arena and returns that court and its partner, turned half round the
 * middle. Garden's 235 / 2300 and 1040 / 1260, about 0.10 and 0.83, give a partner at about 0.90
 * and 0.17; with y at 0.5 both lie level.
 */
const vaultCourts = (x: number, y: number): Court[] => [
  { x, y, rx: 176, floor: 'circles', emblem: emblem('rings', 124, TEAM.A) },
  { x: 1 - x, y: 1 - y, rx: 176, floor: 'circles', emblem: emblem('rings', 124, TEAM.B) },
];

/**
 * The last court is a band across the arena: its half width of 1150 is half of the 2300 that
 * divides the vault's x, so at that width it runs from edge to edge. Its half height of 176 equals
 * the radius of the vault courts and of the middle one, so all of them line up.
 */
const temple: PlateLook = {
  ...coliseum,
  laneWidth: [60, 90],
  paving: {
    tones: [0xc09c66, 0xe2c48e, 0xf6e2b4],
    accent: 0x3aa8a4,
    lanes: 'slabs',
    size: 44,
    missing: 0.12,
  },
  courts: [
    middle('circles', 176, 176, emblem('sun', 130, 0xd8942c)),
    ...vaultCourts(250 / 2300, 0.5),
    middle('slabs', 1150, 176),
  ],
};

/**
 * Least and greatest lane width are nearly equal, which keeps the paths even, and no stones are
 * missing. In winter these become 39.1 to 40.8 and a share of 0.15.
 */
const garden: PlateLook = {
  ...meadow,
  material: { tones: [0x4f9a44, 0x6eb650, 0x92d068], drift: 0x66b45c, surface: 'mown' },
  earth: { tones: [0xb49c74, 0xdcc8a0, 0xeedfbc], surface: 'dirt' },
  laneWidth: [46, 48],
  paving: { tones: [0xb8a08c, 0xdcc8b4, 0xf2e6d4], accent: 0xd4846c, size: 40, missing: 0 },
  courts: [
    middle('circles', 160, 160, emblem('sun', 115, 0xe88ca4)),
    ...vaultCourts(235 / 2300, 1040 / 1260),
  ],
  strew: [
    onMat('flower', 26, 0xffffff, 0xff9cb8, 0xffe070, 0xb8a0ff),
    onEarth('pebble', 50, 0xcbb894, 0xf4ead0),
  ],
  tracks: undefined,
};

/**
 * The spiral court has no partner: it lies at 170 / 1260, about 0.13 of the height, halfway
 * across. `missing` must follow the spread of GREY_STONE, or the 0.1 there would win.
 */
const ring: PlateLook = {
  ...passes,
  material: { tones: [0x508c64, 0x70ac78, 0x98c890], drift: 0xa488c0, surface: 'blades' },
  earth: { tones: [0x9c9088, 0xc8bcac, 0xe0d6c4], surface: 'dirt' },
  laneWidth: [52, 80],
  paving: { ...GREY_STONE, missing: 0.3 },
  courts: [
    { x: 0.5, y: 170 / 1260, rx: 150, floor: 'circles', emblem: emblem('spiral', 110, 0xf0f0dc) },
    ...vaultCourts(250 / 2300, 0.5),
  ],
  strew: [
    onMat('tuft', 50, 0x5c7c54, 0xb8c890),
    onMat('flower', 44, 0xc890e8, 0xa878d8, 0xe0b0f0),
    onEarth('pebble', 24, 0xd0cabc),
  ],
};

/**
 * The paving has no court to lie on here; `duel_stormpeak` supplies one when it uses this look.
 */
const stormpeak: PlateLook = {
  ...passes,
  material: { tones: [0x4c7078, 0x668e8c, 0x8cb0a4], drift: 0x6a82a4, surface: 'blades' },
  earth: { tones: [0x505a80, 0x7480a4, 0x8e9aba], surface: 'cracked' },
  paving: { tones: [0x64709c, 0x8894bc, 0xb0bcdc], accent: 0xd8c864, size: 44, missing: 0.6 },
  strew: [
    onMat('tuft', 50, 0x42646e, 0x9cc0b0),
    onMat('flower', 9, 0xfff090, 0xc0d8ff),
    onEarth('pebble', 30, 0xa4b0d0),
  ],
};

/**
 * The inner spread keeps meadow's tones and drift, which a bare `material` with only a surface
 * would lose. The courts are added where the look is used.
 */
const yard: PlateLook = { ...meadow, material: { ...meadow.material, surface: 'mown' }, laneWidth: [46, 70] };

/**
 * The size is fixed at 1500 by 900, so a court in the middle has 750 units to the sides and 450 up
 * and down. The widest here, 540 by 336, leaves 210 and 114.
 */
function duel(
  look: PlateLook,
  trails: number,
  turn: number,
  court: Court,
  more: Partial<PlateLook> = {},
): Place {
  // Later keys win: the one court replaces all those of the look, and `more` can replace anything.
  // A key set to undefined in `more` still overrides, which is how `duel_emberfield` gets rid of
  // rubble's paving.
  return { site: () => openSite(1500, 900, trails, turn), look: { ...look, courts: [court], ...more } };
}

/**
 * `satisfies` checks each entry as a Place yet keeps the exact keys in the type, so a misspelt
 * name fails to compile. An annotation of Record<string, Place> would accept any string.
 */
export const PLACES = {
  canyons: { site: () => showdownSite('canyons', 'none', { x: 0.53, y: 0.56 }), look: canyons },
  mirror: { site: () => showdownSite('mirror', 'mirror'), look: mirror },
  bramble: { site: () => showdownSite('bramble', 'none', { x: 0.52, y: 0.5 }), look: bramble },
  rubble: { site: () => showdownSite('rubble', 'none', { x: 0.5, y: 0.44 }), look: rubble },
  coliseum: { site: () => showdownSite('coliseum', 'fourfold'), look: coliseum },
  hollow: { site: () => showdownSite('hollow', 'halfTurn'), look: hollow },
  passes: { site: () => showdownSite('passes', 'halfTurn'), look: passes },
  oasis: { site: () => showdownSite('oasis', 'none', { x: 0.69, y: 0.58 }), look: oasis },
  commons: { site: () => showdownSite('commons', 'none', { x: 0.53, y: 0.56 }), look: commons },
  santa: { site: () => showdownSite('santa', 'mirror'), look: santa },
  mutation: { site: () => openSite(1700, 1700, 6, 0.4), look: mutation },
  tide: { site: () => openSite(3744, 2080, 9, 0.3), look: tide },
  'heist-temple': { site: () => heistSite('temple'), look: temple },
  'heist-ring': { site: () => heistSite('ring'), look: ring },
  'heist-garden': { site: () => heistSite('garden'), look: garden },
  duel_emberfield: duel(rubble, 5, 0.2, middle('earth', 440, 260, emblem('sun', 100, 0xf08a3c)), {
    paving: undefined,
  }),
  duel_tidepool: duel(tide, 3, 0.7, middle('earth', 400, 230), {
    laneWidth: [36, 80],
    earth: { tones: [0x94a890, 0xb4c8ac, 0x9cd4c8], surface: 'wet', shine: 0xf0fffa },
  }),
  duel_verdant: duel(bramble, 3, 0.4, middle('earth', 390, 220, emblem('fairyRing', 110, 0xffe0a0))),
  duel_stormpeak: duel(stormpeak, 4, 0.6, middle('circles', 400, 264, emblem('bolt', 120, 0xfff090))),
  duel_canyon: duel(canyons, 2, 0.25, middle('earth', 450, 260, emblem('spiral', 115, 0xfbe3b4))),
  duel_nightfall: duel(hollow, 4, 0, middle('circles', 390, 264, emblem('moon', 130, 0xd8e4ff)), {
    paving: {
      tones: [0x4c4484, 0x6c64a8, 0x9088c8],
      accent: 0x4c9cb4,
      size: 44,
      missing: 0.4,
    },
    tracks: undefined,
  }),
  duel_frostspire: duel(mirror, 3, 1, middle('ice', 430, 260, emblem('snowflake', 150, 0xd6efff)), {
    paving: undefined,
    landmarks: false,
  }),
  duel_neutralarena: duel(coliseum, 4, 0, middle('circles', 540, 336, emblem('sun', 130, 0xe0b04c)), {
    paving: { ...GREY_STONE, lanes: 'slabs' },
  }),
  duel_practice: {
    // Too large and square for `duel`, so it is written out. The turn is left to the default of
    // `openSite`. The rings reach 330 units into a court of 440.
    site: () => openSite(1400, 1400, 4),
    look: { ...yard, courts: [middle('earth', 440, 440, emblem('rings', 330, 0xfff4dc))] },
  },
  duel_tame: {
    // Meadow's own flower entry stays, so its 13 groups and these 34 add up to 47 for each million
    // square units, in two sets of colours.
    site: () => openSite(1200, 1200, 2, 0.9),
    look: {
      ...meadow,
      laneWidth: [26, 48],
      strew: [...meadow.strew, onMat('flower', 34, 0xffffff, 0xb8a0ff, 0xffe070, 0xff9cb8)],
    },
  },
} satisfies Record<string, Place>;

/** The tutorial's ground. */
export const TRAINING_YARD: Place = {
  // Kept out of PLACES, so code that goes through that table does not meet it. The court's half
  // height of 215 leaves 212.5 units free above and below.
  site: () => openSite(1500, 855, 2, 0.08),
  look: { ...yard, courts: [middle('earth', 420, 215, emblem('rings', 140, 0xfff4dc))] },
};

/** The same place under snow: its earth still shows in the lanes, paler and colder. */
export function inWinter({ site, look }: Place): Place {
  // Averages the colour with 0xa8b4dc, all three channels at once. The mask clears each channel's
  // lowest bit, which the shift would otherwise push into the channel below; a carry out of a
  // channel moves back into it. Example: 0xac7c48 gives 0xaa9892.
  const frosted = (hex: number) => ((hex & 0xfefefe) + 0xa8b4dc) >> 1;
  // The order from dark to light survives, but the steps are halved: the red of meadow's earth
  // spans 172 to 230 before and 170 to 199 after.
  const frostedTones = ([dark, plain, light]: Tones): Tones => [
    frosted(dark),
    frosted(plain),
    frosted(light),
  ];
  // Tests for 'powder' alone. Santa, whose surface is 'drifts', counts as not snowy and gets
  // snowfield's material and shore in place of its own.
  const isSnowy = look.material.surface === 'powder';
  // Returns a new Place and leaves the given one as it was. Courts, landmarks, bows and the
  // earth's surface pass through, and the site is the same function, so the layout does not
  // change. `verge` is cleared because the spread would keep a green belt in the snow. A `missing`
  // below 0.85 stays below 1: stormpeak's 0.6 becomes 0.75. Use it once for each place, since a
  // second call would pale the earth and narrow the lanes again.
  return {
    site,
    look: {
      ...look,
      material: isSnowy ? look.material : snowfield.material,
      earth: { ...look.earth, tones: frostedTones(look.earth.tones) },
      shore: isSnowy ? look.shore : snowfield.shore,
      water: snowfield.water,
      verge: undefined,
      laneWidth: [look.laneWidth[0] * 0.85, look.laneWidth[1] * 0.85],
      paving: look.paving && { ...look.paving, missing: look.paving.missing + 0.15 },
      strew: look.strew.length > 0 ? [...snowfield.strew, onMat('twig', 3, 0x8a7a80)] : [],
      tracks: look.paving ? undefined : 'runners',
    },
  };
}
