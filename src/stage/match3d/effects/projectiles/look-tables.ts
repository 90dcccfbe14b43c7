// The plain look of every shot: how it is drawn, what it trails, how it ends, and its head sprite.
import type { SpriteName } from '../particles/sprites';

/**
 * Holds the vocabulary of plain looks and the tables that assign them. A look joins a body, a
 * trail, an impact and a head sprite with three factors, and makeLook fills in the factors that a
 * row leaves out. The tables are keyed by shape, by species, or by both, and looks.ts decides
 * which one is asked first. For a shot that no table lists, it takes the body from the motion and
 * the other parts from the element. The looks are built once and shared between shots, so they
 * must be treated as constants.
 */
export type LookClass =
  'streak' | 'beam' | 'bolt' | 'orb' | 'comet' | 'wave' | 'crescent' | 'ground' | 'lob' | 'spin';
/**
 * Each element has a trail of its own in ELEMENT_LOOK_PARTS, except that no element uses 'embers'
 * or 'smoke'; those two come only from rows in the other tables.
 */
export type TrailKind =
  'spark' | 'flame' | 'embers' | 'smoke' | 'drops' | 'leaves' | 'shards' | 'void' | 'dust';
/**
 * Every 'ground' and 'wave' row here ends in 'none', and looks.ts keeps the same rule for the
 * looks that it generates. 'crater', 'slash', 'poof' and 'pop' belong to no element, so a
 * generated look does not end in them.
 */
export type ImpactKind =
  | 'none'
  | 'crater'
  | 'slash'
  | 'splash'
  | 'burst'
  | 'shatter'
  | 'thud'
  | 'zap'
  | 'poof'
  | 'ink'
  | 'leaf'
  | 'pop';

/**
 * The fields are readonly because one object serves every shot with the same look; a change made
 * for one shot would show on all the others.
 */
export interface ProjectileLook {
  /**
   * Picked by hand in the tables, but derived from speed and flags for a generated look, which can
   * be 'ground', 'wave', 'lob', 'beam' or 'streak' and nothing else.
   */
  readonly body: LookClass;
  readonly trail: TrailKind;
  readonly impact: ImpactKind;
  /**
   * Typed by the sprite list, so a misspelt sprite in a row fails to compile.
   */
  readonly head: SpriteName;
  /** Factors of width and length, and a crescent's width over its reach. */
  readonly width: number;
  /**
   * Independent of width: voidlance stretches to 1.7 while its width is only 1.1, and lunge is
   * wide at 1.3 but short at 0.55.
   */
  readonly length: number;
  /**
   * Only crescent rows set this, from 0.6 for wingblade to 1.7 for howl; the rest keep 1.
   */
  readonly aspect: number;
}

/**
 * The keys are plain strings, so the compiler does not notice a misspelt shape or species. Such a
 * row would simply not be found, and the shot would fall through to a more general look.
 */
type LookTable = Readonly<Record<string, ProjectileLook>>;

/**
 * A factor left out, or given as undefined, becomes 1, while a 0 would stay 0. The jet row passes
 * only a length of 1.2 and so gets width 1 and aspect 1.
 */
export function makeLook(
  body: LookClass,
  trail: TrailKind,
  impact: ImpactKind,
  head: SpriteName,
  { width = 1, length = 1, aspect = 1 }: Partial<Pick<ProjectileLook, 'width' | 'length' | 'aspect'>> = {},
): ProjectileLook {
  return { body, trail, impact, head, width, length, aspect };
}

/**
 * Keyed by the shape of the shot alone, and asked only when the pair of species and shape has no
 * row of its own. Shots flagged as waves do not get here, whatever their shape: they go by
 * SUPER_LOOKS.
 */
export const SHAPE_LOOKS: LookTable = {
  swipe: makeLook('crescent', 'spark', 'slash', 'flare_01', { aspect: 0.9 }),
  swipe3: makeLook('crescent', 'embers', 'slash', 'star_08', { width: 1.3, aspect: 1.4 }),
  slash: makeLook('crescent', 'flame', 'slash', 'flare_01', { width: 0.85, aspect: 0.7 }),
  solarorbit: makeLook('crescent', 'flame', 'burst', 'magic_03', { width: 1.2, aspect: 1.2 }),
  clawslash: makeLook('crescent', 'leaves', 'leaf', 'slash_02', { aspect: 1.1 }),
  wingblade: makeLook('crescent', 'leaves', 'leaf', 'flare_01', { width: 0.8, aspect: 0.6 }),
  windblade: makeLook('crescent', 'smoke', 'poof', 'flare_01', { aspect: 1.3 }),
  howl: makeLook('crescent', 'shards', 'shatter', 'circle_03', { width: 1.1, aspect: 1.7 }),
  boomerang: makeLook('spin', 'spark', 'slash', 'flare_01'),
  frostclaw: makeLook('beam', 'shards', 'shatter', 'star_06', { width: 0.6 }),
  blade: makeLook('beam', 'leaves', 'leaf', 'flare_01', { width: 0.5, length: 1.4 }),
  jet: makeLook('beam', 'drops', 'splash', 'flare_01', { length: 1.2 }),
  lunge: makeLook('beam', 'spark', 'splash', 'circle_03', { width: 1.3, length: 0.55 }),
  pierce: makeLook('beam', 'spark', 'zap', 'star_06'),
  dive: makeLook('beam', 'flame', 'burst', 'flame_05', { width: 1.2 }),
  phantom: makeLook('beam', 'void', 'ink', 'twirl_01', { width: 0.9, length: 1.3 }),
  voidlance: makeLook('beam', 'void', 'shatter', 'star_08', { width: 1.1, length: 1.7 }),
  icebolt: makeLook('beam', 'shards', 'shatter', 'flare_01', { width: 0.8, length: 1.2 }),
  thornline1: makeLook('beam', 'leaves', 'leaf', 'star_04'),
  thornline2: makeLook('beam', 'leaves', 'thud', 'star_04', { width: 1.7, length: 1.2 }),
  surge: makeLook('bolt', 'spark', 'zap', 'spark_01', { width: 1.2, length: 1.4 }),
  bolt: makeLook('bolt', 'spark', 'zap', 'star_06', { width: 0.9, length: 1.8 }),
  thunder: makeLook('bolt', 'smoke', 'zap', 'spark_03', { width: 1.6 }),
  chainbolt: makeLook('bolt', 'spark', 'pop', 'muzzle_01', { width: 0.8 }),
  tidewave: makeLook('wave', 'drops', 'none', 'flare_01', { width: 3.2 }),
  wave: makeLook('wave', 'smoke', 'none', 'flare_01', { width: 2.4 }),
  spit: makeLook('streak', 'drops', 'splash', 'circle_03', { width: 0.7 }),
  stalk: makeLook('streak', 'void', 'ink', 'flare_01', { width: 0.9 }),
  feather: makeLook('streak', 'void', 'pop', 'star_04', { width: 0.7, length: 1.2 }),
  fork: makeLook('streak', 'leaves', 'leaf', 'flare_01', { width: 0.8 }),
  spinedive: makeLook('streak', 'void', 'shatter', 'spark_05', { width: 0.8 }),
  thornvolley: makeLook('streak', 'leaves', 'pop', 'flare_01', { width: 0.7, length: 0.8 }),
  torrent: makeLook('streak', 'drops', 'splash', 'flare_01', { width: 1.2 }),
  blaze: makeLook('streak', 'flame', 'burst', 'flare_01', { width: 1.1 }),
  pellet: makeLook('streak', 'dust', 'thud', 'circle_03', { width: 0.8, length: 0.5 }),
  seedline: makeLook('streak', 'leaves', 'leaf', 'star_04'),
  bounce: makeLook('orb', 'spark', 'zap', 'spark_01', { width: 0.9 }),
  ink: makeLook('orb', 'void', 'ink', 'magic_03', { width: 1.3 }),
  rift: makeLook('orb', 'void', 'shatter', 'twirl_01', { width: 1.4 }),
  dust: makeLook('orb', 'smoke', 'poof', 'circle_03', { width: 0.9 }),
  spore: makeLook('orb', 'leaves', 'poof', 'magic_01'),
  veil: makeLook('orb', 'flame', 'burst', 'flame_05', { width: 0.9 }),
  ashblast: makeLook('orb', 'smoke', 'burst', 'light_01', { width: 1.2 }),
  puff: makeLook('orb', 'flame', 'burst', 'flare_01', { width: 1.5 }),
  swampshot: makeLook('orb', 'drops', 'splash', 'circle_03', { width: 1.2 }),
  ball: makeLook('orb', 'spark', 'pop', 'flare_01', { width: 0.8 }),
  drop: makeLook('orb', 'dust', 'thud', 'dirt_01', { width: 1.5 }),
  burst: makeLook('orb', 'embers', 'burst', 'star_04', { width: 1.1 }),
  embers: makeLook('orb', 'embers', 'pop', 'spark_05', { width: 0.8 }),
  twin: makeLook('orb', 'smoke', 'pop', 'flare_01'),
  heavy: makeLook('orb', 'dust', 'thud', 'flare_01', { width: 1.5 }),
  meteor: makeLook('lob', 'flame', 'crater', 'flame_05'),
  lob: makeLook('lob', 'dust', 'crater', 'dirt_01'),
  magma: makeLook('lob', 'embers', 'crater', 'flare_01'),
  antler: makeLook('ground', 'leaves', 'none', 'flare_01', { width: 1.2 }),
  stomp: makeLook('ground', 'dust', 'none', 'flare_01'),
  vine: makeLook('ground', 'leaves', 'none', 'flare_01', { width: 0.9 }),
  root: makeLook('ground', 'leaves', 'none', 'flare_01', { width: 1.05 }),
  seedmarker: makeLook('ground', 'embers', 'none', 'flare_01'),
};

/** Super shots and waves, by species. */
export const SUPER_LOOKS: LookTable = {
  voltfox: makeLook('bolt', 'spark', 'zap', 'spark_01', { width: 1.2 }),
  voltstag: makeLook('bolt', 'spark', 'zap', 'star_06', { width: 1.1, length: 1.3 }),
  embergecko: makeLook('orb', 'embers', 'burst', 'flame_05', { width: 1.1 }),
  steamdrake: makeLook('orb', 'smoke', 'poof', 'light_01', { width: 1.2 }),
  torrentdrake: makeLook('streak', 'drops', 'splash', 'flare_01', { width: 1.1 }),
  shockglacer: makeLook('beam', 'shards', 'shatter', 'star_06', { width: 1.1 }),
  celestdragon: makeLook('comet', 'spark', 'burst', 'star_04'),
  magmabull: makeLook('beam', 'embers', 'thud', 'flame_05', { width: 2.6, length: 1.1 }),
  gravemoth: makeLook('beam', 'void', 'ink', 'twirl_01', { width: 2.4, length: 1.7 }),
  aquaserpent: makeLook('wave', 'drops', 'none', 'flare_01'),
  tidewolf: makeLook('wave', 'smoke', 'none', 'flare_01'),
  thornstag: makeLook('streak', 'leaves', 'leaf', 'star_04', { width: 0.9 }),
  briarblade: makeLook('beam', 'leaves', 'leaf', 'star_04', { width: 1.15 }),
  swampserpent: makeLook('orb', 'drops', 'splash', 'circle_03', { width: 1.35 }),
  rootkin: makeLook('streak', 'leaves', 'leaf', 'flare_01'),
};

/**
 * Exceptions keyed as species, colon, shape, which win over the row for the shape alone. A bounce
 * is normally an orb, but Voltfox's is a bolt with length 1.2. Supers and waves skip this table.
 */
export const SPECIES_SHAPE_LOOKS: LookTable = {
  'steamdrake:twin': makeLook('beam', 'smoke', 'poof', 'light_01', { width: 0.8, length: 1.3 }),
  'gravemoth:dust': makeLook('ground', 'smoke', 'none', 'circle_03', { width: 0.9 }),
  'voltfox:bounce': makeLook('bolt', 'spark', 'zap', 'spark_01', { width: 0.9, length: 1.2 }),
  'galestrike:windblade': makeLook('streak', 'smoke', 'poof', 'flare_01', { length: 1.3 }),
};

/**
 * For the mudgolem's lob when it flies without a height arc. It stands outside the tables because
 * the choice depends on that flag as well as on species and shape; with the arc, the same lob
 * takes the ordinary 'lob' row and its crater.
 */
export const MUD_LOB_LOOK = makeLook('orb', 'dust', 'thud', 'dirt_01', { width: 1.2 });

/**
 * Has no body and no factors: the body comes from the motion, and the factors stay at 1. The fire
 * row also serves shots whose element is not listed, so it must not be removed. The satisfies
 * clause checks each part against the look's types while the keys keep their exact names.
 */
export const ELEMENT_LOOK_PARTS = {
  fire: { trail: 'flame', impact: 'burst', head: 'flame_05' },
  ice: { trail: 'shards', impact: 'shatter', head: 'star_06' },
  water: { trail: 'drops', impact: 'splash', head: 'circle_03' },
  nature: { trail: 'leaves', impact: 'leaf', head: 'star_04' },
  storm: { trail: 'spark', impact: 'zap', head: 'spark_01' },
  earth: { trail: 'dust', impact: 'thud', head: 'dirt_01' },
  shadow: { trail: 'void', impact: 'ink', head: 'twirl_01' },
} as const satisfies Record<string, Pick<ProjectileLook, 'trail' | 'impact' | 'head'>>;
