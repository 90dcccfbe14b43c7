// The light and the materials of each part of the world. What stands where is a matter of the composition.

export type RidgeShape = 'soft' | 'jagged' | 'mesa' | 'spire';
/**
 * Every name needs a painter of the same name in the shape table of the plants, because paintPlant
 * looks it up there directly.
 */
export type PlantShape = 'round' | 'pine' | 'spike' | 'cactus';
/**
 * The order carries meaning: the painters unpack the first colour as lit and the second as dark.
 * Swapping them would turn the light around.
 */
type LitAndShaded = readonly [string, string];

/**
 * Colours are kept as hex strings and mixed later, most of them once in the painter's constructor.
 * The keys `far`, `mid` and `near` double as the names of the ridge rows, which read their colours
 * by that name, so renaming one means renaming both.
 */
export interface Region {
  /** From the zenith down to the horizon. */
  sky: readonly [string, string, string];
  /**
   * Besides the sun itself, this tints the haze that pools at the foot of the ridges.
   */
  sun: string;
  /** Far mountains, middle hills, near hills. */
  far: LitAndShaded;
  /**
   * Haze is mixed into these before painting, with an air of 0.24 here, 0.36 for `far` and 0.06
   * for `near`. The hills come out closer to the haze than the values written here, the far ones
   * most of all.
   */
  mid: LitAndShaded;
  /**
   * This row keeps almost its own colour, and its shape is soft whatever `ridge` says.
   */
  near: LitAndShaded;
  /**
   * Grass rims pick a random mix between these two for each blade, so the pair sets the whole
   * range of the grass.
   */
  ground: LitAndShaded;
  /**
   * The woods on the ridges veil this pair with 0.9 of their row's air, so the same leaves look
   * paler on the middle hills than on the near ones.
   */
  leaf: LitAndShaded;
  /**
   * A single colour without a shaded partner, unlike the land around it.
   */
  water: string;
  /**
   * The middle row follows this as it stands. The near row stays soft, and the far row turns
   * 'soft' into 'jagged', so a soft region still has mountains behind it.
   */
  ridge: RidgeShape;
  /**
   * The shape a plant takes when the caller names none. 'cactus' also thins the woods on the
   * ridges, by raising the noise a spot must exceed from 0.43 to 0.56.
   */
  plant: PlantShape;
  bloom: string;
  /**
   * Among the ridges this whitens the far row alone. Drifts on the clearing are a separate choice,
   * made by `hasDrifts` in the composition.
   */
  snow: boolean;
}

/**
 * The base that the other regions spread first and then override, so a change here reaches every
 * region that leaves the key out. Snow is on by default: stonepeak, glacier and holiday get it by
 * saying nothing, and a green or dry region has to switch it off. Colour pairs are replaced whole,
 * never half by half.
 */
const MORNING: Region = {
  sky: ['#1c86dc', '#62d0f4', '#ffe7b0'],
  sun: '#fff0a8',
  far: ['#ffe3c4', '#7aa0e6'],
  mid: ['#a5dc7c', '#2f9a94'],
  near: ['#a8e04e', '#1f8f5e'],
  ground: ['#d4ee5a', '#48a83e'],
  leaf: ['#c4e645', '#13704f'],
  water: '#6fd0e6',
  ridge: 'soft',
  plant: 'round',
  bloom: '#ffd84d',
  snow: true,
};

/** Regions differ in light first, then in shape: nobody should need the name to know the place. */
export const REGIONS = {
  home: MORNING,
  verdant: {
    ...MORNING,
    sky: ['#2d9aa8', '#8fe0c4', '#fbf6b4'],
    far: ['#b5e3c8', '#5aa79c'],
    mid: ['#8ed27a', '#2c8468'],
    near: ['#86cc4a', '#1f7048'],
    ground: ['#b7e058', '#3d8d3c'],
    snow: false,
    bloom: '#ff9ec4',
  },
  primaljungle: {
    ...MORNING,
    sky: ['#1d7f86', '#6fcf9c', '#f3f2a0'],
    far: ['#8fd0a4', '#2f7f6c'],
    mid: ['#5fb85a', '#14604a'],
    near: ['#5aa83a', '#0f4f3a'],
    ground: ['#93c846', '#2a6f33'],
    leaf: ['#86c93a', '#0c4a38'],
    snow: false,
    bloom: '#ff7a5c',
  },
  emberwild: {
    ...MORNING,
    sky: ['#8c3b52', '#f2865a', '#ffdf8c'],
    sun: '#ffe6a0',
    far: ['#e59a78', '#8f4a5c'],
    mid: ['#c9694a', '#6a3145'],
    near: ['#b0563a', '#4d2535'],
    ground: ['#d98a52', '#7c3d34'],
    leaf: ['#ff9a3c', '#7a2b30'],
    water: '#ff8a2b',
    ridge: 'jagged',
    plant: 'spike',
    bloom: '#ffc23c',
    snow: false,
  },
  tidereef: {
    ...MORNING,
    sky: ['#1f86d6', '#74d6f4', '#fff2cc'],
    far: ['#b3e2ee', '#5ea6d2'],
    mid: ['#8fd6b4', '#3a91a0'],
    near: ['#f0d79a', '#b98a5e'],
    ground: ['#ffe9ae', '#d3a368'],
    leaf: ['#8fdc6a', '#167a6c'],
    water: '#3fc8e6',
    snow: false,
    bloom: '#ff8f8a',
  },
  thunder: {
    ...MORNING,
    sky: ['#3b3a78', '#8a7fcf', '#ffdcb8'],
    sun: '#ffe9c0',
    far: ['#b3a4da', '#6a62a8'],
    mid: ['#9a7fb4', '#4c4484'],
    near: ['#8a7a86', '#3d3a68'],
    ground: ['#b9ac86', '#5d5a74'],
    leaf: ['#a7b66c', '#38426a'],
    water: '#8fb4ec',
    ridge: 'mesa',
    plant: 'pine',
    bloom: '#ffe45c',
    snow: false,
  },
  stonepeak: {
    ...MORNING,
    sky: ['#4a8cc0', '#b0d8e0', '#ffe9bb'],
    far: ['#dccbb2', '#8d92a4'],
    mid: ['#c8aa7c', '#76706f'],
    near: ['#b79a62', '#5f6250'],
    ground: ['#d0bf76', '#7d7a4c'],
    leaf: ['#a5bd58', '#3d5f4c'],
    ridge: 'jagged',
    plant: 'pine',
  },
  sunscar: {
    ...MORNING,
    sky: ['#3c9fc4', '#b9e0cd', '#ffe7a2'],
    far: ['#f2bf8c', '#c47f72'],
    mid: ['#f0ac62', '#b3664f'],
    near: ['#eeb25e', '#b06a43'],
    ground: ['#ffd27c', '#cf8a4b'],
    leaf: ['#9cc068', '#3c7360'],
    water: '#5fc9c4',
    ridge: 'mesa',
    plant: 'cactus',
    bloom: '#ff6f91',
    snow: false,
  },
  glacier: {
    ...MORNING,
    sky: ['#2c6fb8', '#8fcdf0', '#fdf1de'],
    sun: '#fff6e0',
    far: ['#eef8ff', '#86b2de'],
    mid: ['#d3ecfb', '#6b9dd0'],
    near: ['#e6f5ff', '#7aa9d6'],
    ground: ['#f6fcff', '#9cc4e6'],
    leaf: ['#a8dcd6', '#2c6486'],
    water: '#62bfe8',
    ridge: 'jagged',
    plant: 'pine',
    bloom: '#ffffff',
  },
  /** The last light of a clear winter day. */
  holiday: {
    ...MORNING,
    sky: ['#16307c', '#4a74cc', '#f6b8b0'],
    sun: '#ffd9a8',
    far: ['#e6dcf4', '#5f7cc4'],
    mid: ['#bcd2f4', '#4f74bc'],
    near: ['#d2e4fb', '#5c84c6'],
    ground: ['#e4f0ff', '#7a9fd8'],
    leaf: ['#d6f2ea', '#1c6a66'],
    water: '#7cb8ec',
    ridge: 'jagged',
    plant: 'pine',
    bloom: '#ffffff',
  },
  shadowabyss: {
    ...MORNING,
    sky: ['#1b1a48', '#5a4a9c', '#f0a0b4'],
    sun: '#ffd6d0',
    far: ['#8470ba', '#41397c'],
    mid: ['#5c4f98', '#2a2660'],
    near: ['#4a467f', '#1f1d4c'],
    ground: ['#6f68a0', '#322f64'],
    leaf: ['#7d62c4', '#1a1844'],
    water: '#a784f4',
    ridge: 'spire',
    plant: 'spike',
    bloom: '#7df0e0',
    snow: false,
  },
  autumn: {
    ...MORNING,
    sky: ['#4a6cb8', '#f0b08c', '#ffe3a0'],
    far: ['#ffd3a8', '#9a7cb4'],
    mid: ['#e8b058', '#8a5460'],
    near: ['#e0a640', '#7a4a3c'],
    ground: ['#e8c85a', '#98702e'],
    leaf: ['#ffb02e', '#9a2e28'],
    water: '#7cb4d8',
    bloom: '#ff6a2c',
    snow: false,
  },
  dawn: {
    ...MORNING,
    sky: ['#7a7ad8', '#ffb4c8', '#fff0c0'],
    far: ['#ffdcd8', '#a890d8'],
    mid: ['#c8dc98', '#5a9498'],
    near: ['#b4dc70', '#3a8868'],
    ground: ['#d8ec7c', '#58a454'],
    leaf: ['#ffd0dc', '#b0487c'],
    water: '#a8d0f0',
    bloom: '#ff9ec4',
    snow: false,
  },
  triumph: {
    ...MORNING,
    sky: ['#2f8fe0', '#ffc86a', '#fff0b0'],
    sun: '#ffe680',
    far: ['#ffdca0', '#d8889a'],
    mid: ['#e0dc70', '#5a9a70'],
    near: ['#d0e050', '#3f8a48'],
    ground: ['#f2ea62', '#62a83a'],
    leaf: ['#e8e048', '#2a7040'],
    water: '#ffd890',
    snow: false,
  },
  dusk: {
    ...MORNING,
    sky: ['#232c70', '#6a5cb0', '#ffb088'],
    sun: '#ffc098',
    far: ['#b08cc0', '#55559c'],
    mid: ['#6080a8', '#2c4078'],
    near: ['#4a8890', '#1c3c60'],
    ground: ['#62a090', '#22506a'],
    leaf: ['#58a098', '#122c50'],
    water: '#8a88d0',
    bloom: '#bfe8ff',
    snow: false,
  },
} satisfies Record<string, Region>;

/**
 * Follows the table, so a new region is a valid name at once. This works because the table uses
 * `satisfies`: annotated as a Record of strings, its keys would widen to any string and a misspelt
 * name would pass.
 */
export type RegionName = keyof typeof REGIONS;
