// Each species' egg: its colours, its pattern and its ornament, and where the painted eggs are.
import { own } from '../../../game/core/own';
import type { SpeciesId } from '../../../game/rules/creatures';
import type { OrnamentName, PatternName } from './egg-patterns';

/**
 * All of this matters only to an egg that is drawn. A painted egg takes just c1, for its glow and
 * tint, and a still takes c1 for the glow alone. eggHTML also joins the colours and the pattern
 * with "|" into the egg's mark, so a value holding that character would shift the fields after it.
 */
export interface EggDesign {
  /** Glow and tint, outline, and accent. */
  c1: string;
  c2: string;
  c3: string;
  pat: PatternName;
  /**
   * Without it drawnShell gets an empty list of ornaments and shows the pattern alone.
   */
  deco?: OrnamentName;
}

/** The box in which an egg is drawn, and its body in that box. */
export const EGG_BOX = { width: 56, height: 64, bodyY: 33.5, bodyWidth: 52 };
/**
 * The curve runs from x 2 to 54 and from y 4 to 63. That is where EGG_BOX has its bodyWidth of 52
 * and its bodyY of (4 + 63) / 2 = 33.5, so they must change together. The same path is outline,
 * tint and clip for the patterns, and the shade in paintedShell repeats its lower right part by
 * hand.
 */
export const EGG_SILHOUETTE = 'M28 4C13 4 2 21 2 37C2 53 13 63 28 63C43 63 54 53 54 37C54 21 43 4 28 4z';
/** What a still of the 3D egg covers of that box. */
export const EGG_STILL_BOX = { x: -4, y: -10, width: 64, height: 78 };
/**
 * eggHTML falls back to this for a name without a design, MYSTERY_EGG among them. The call may
 * stand above design() because function declarations are hoisted.
 */
export const PLAIN_EGG = design('#c8a882', '#a07855', '#e8cfa0', 'dots');

/**
 * Partial lets a species go without an entry and still compile, while a key that is no SpeciesId
 * is a type error.
 */
const EGG_DESIGNS: Partial<Record<SpeciesId, EggDesign>> = {
  stonegolem: design('#9e8a70', '#7a6655', '#c8b090', 'rocky', 'chevrons'),
  blazelion: design('#f97316', '#dc2626', '#fbbf24', 'lionfire', 'flames'),
  aquaserpent: design('#38bdf8', '#0369a1', '#bae6fd', 'snakescale', 'fins'),
  voltfox: design('#facc15', '#7c3aed', '#fef9c3', 'electric', 'ears'),
  embergecko: design('#fb923c', '#c2410c', '#fde68a', 'spotted', 'spots'),
  leafmantis: design('#4ade80', '#15803d', '#d9f99d', 'leafy', 'leaves'),
  shadowpanther: design('#7c3aed', '#3b0764', '#ddd6fe', 'shadowswirl', 'eyes'),
  nightraven: design('#6366f1', '#1e1b4b', '#c7d2fe', 'feathered', 'wings'),
  frostbear: design('#bae6fd', '#38bdf8', '#e0f2fe', 'icy', 'spikes'),
  thornstag: design('#65a30d', '#3f6212', '#ecfccb', 'thorny', 'antlers'),
  krakling: design('#22d3ee', '#155e75', '#fef08a', 'electric', 'eyes'),
  lavabeast: design('#ef4444', '#7f1d1d', '#fdba74', 'molten', 'horns'),
  steamdrake: design('#67e8f9', '#e11d48', '#fff1f2', 'drakescale', 'fins'),
  cinderfox: design('#f97316', '#65a30d', '#fef3c7', 'spotted', 'ears'),
  boltpyrax: design('#f59e0b', '#b91c1c', '#fef08a', 'electric', 'flames'),
  ashpanther: design('#a8556b', '#3f1d38', '#fdba74', 'shadowswirl', 'eyes'),
  tidewolf: design('#2dd4bf', '#0f766e', '#ccfbf1', 'wolfscale', 'ears'),
  glacieraptor: design('#7dd3fc', '#4f46e5', '#f0f9ff', 'icy', 'spikes'),
  mudgolem: design('#a16207', '#57320b', '#e7c98f', 'rocky', 'chevrons'),
  mistviper: design('#818cf8', '#3730a3', '#cffafe', 'snakescale', 'eyes'),
  voltstag: design('#a3e635', '#4d7c0f', '#fef08a', 'thorny', 'antlers'),
  irongrove: design('#84a36b', '#44523a', '#d6e4c4', 'leafy', 'leaves'),
  thornraven: design('#34a37a', '#312e81', '#bbf7d0', 'feathered', 'wings'),
  boulderawk: design('#d6a35c', '#78502a', '#fef3c7', 'rocky', 'wings'),
  voidwyrm: design('#8b5cf6', '#2e1065', '#f0abfc', 'void', 'horns'),
  gravemoth: design('#a78bba', '#4a3b57', '#ede9fe', 'feathered', 'wings'),
  celestdragon: design('#c084fc', '#4c1d95', '#fde68a', 'dragonclaw', 'antlers'),
  scorchtalon: design('#fb7185', '#b91c1c', '#fde047', 'electric'),
  thundermane: design('#fbbf24', '#6d28d9', '#fffbeb', 'lionfire'),
  emberveil: design('#f472b6', '#9a3412', '#fed7aa', 'spotted'),
  ashblaze: design('#dc5a3a', '#3f2a33', '#fcd34d', 'molten'),
  torrentdrake: design('#3b82f6', '#1e3a8a', '#a5f3fc', 'drakescale'),
  briarblade: design('#84cc16', '#9a3412', '#fef9c3', 'leafy'),
  thornwolf: design('#22c55e', '#115e59', '#dcfce7', 'wolfscale'),
  shockglacer: design('#a5b4fc', '#2563eb', '#fef9c3', 'icy'),
  swampserpent: design('#5f9f6b', '#3d4a26', '#d9f99d', 'snakescale'),
  phantomfang: design('#a78bfa', '#1e3a8a', '#e0f2fe', 'shadowswirl'),
  sparkhorn: design('#fde047', '#4d7c0f', '#f7fee7', 'electric'),
  rootkin: design('#92703a', '#365314', '#bef264', 'thorny'),
  briarwing: design('#10b981', '#4c1d95', '#fbcfe8', 'feathered'),
  galestrike: design('#93b4d6', '#6b5a3e', '#fef08a', 'rocky'),
  voidgale: design('#1e1b4b', '#4c1d95', '#c4b5fd', 'void'),
  gravemoss: design('#7c8f6a', '#3b3147', '#d8b4fe', 'shadowswirl'),
  pyroclast: design('#ea580c', '#44302a', '#fde68a', 'molten'),
};

/**
 * Takes any string and leaves the substitute to the caller, who must handle undefined.
 */
export function eggDesignOf(sp: string): EggDesign | undefined {
  return own(EGG_DESIGNS, sp);
}

/** `name` is a type, or "rarity-" and a rarity. */
export function eggArtPath(name: string): string {
  // The bare path is also the key under which eggs.ts remembers a picture that failed to load, so
  // build it here and apply assetUrl only when the picture is requested.
  return `assets/creatures/egg-art/${name}.webp`;
}

export function eggStillPath(name: string): string {
  // The folder goes in as part of the name: "rarity-common" becomes
  // assets/creatures/egg-art/still/rarity-common.webp. Since the two paths differ, losing the
  // still does not mark the painted picture as missing, and eggHTML can step down from still to
  // painting to drawing.
  return eggArtPath(`still/${name}`);
}

function design(c1: string, c2: string, c3: string, pat: PatternName, deco?: OrnamentName): EggDesign {
  return { c1, c2, c3, pat, deco };
}
