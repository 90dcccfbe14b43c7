// The room a facility takes: its art, its name label and its ground tile. All rectangles lie around (0, 0).
import { own } from '../../core/own';
import { type TextKey, tk } from '../../core/texts';
import type { Facility, SanctuaryMap } from '../save/parts/sanctuary';
import { COSTS, type FacilityType, isPortal, maxLevel } from './catalogue';
import { ownsPoint } from './land';
import { grown, type Point, type Rect, shifted, union } from './shapes';

type ArtBox = readonly [aspect: number, left: number, top: number, right: number, bottom: number];
type TextMeasure = (text: string, fontSize: number) => number;

const GROUND_TILE: Rect = { x0: -98, y0: -60, x1: 98, y1: 136 };
const PADDING = 32;
/** Labels keep their size on the screen, so the layout reckons with them at one zoom. */
const LAYOUT_ZOOM = 0.5;
const NURSERY_SCALE = 0.8;
const TIER_WIDTHS = { 1: 1.55, 3: 1.38, 6: 1.25 };
const NAME_KEYS: Readonly<Record<FacilityType, TextKey>> = {
  hq: 'sanctuary.fac.hq.name',
  training: 'sanctuary.fac.training.name',
  research: 'sanctuary.fac.research.name',
  habitat: 'sanctuary.fac.habitat.name',
  magiclibrary: 'sanctuary.fac.magiclibrary.name',
  gemshrine: 'sanctuary.fac.gemshrine.name',
  explorergate: 'sanctuary.fac.explorergate.name',
  prismforge: 'prism.forge.title',
  nursery: 'sanctuary.short.nursery',
};
const WHOLE_PICTURE: ArtBox = [1, 0, 0, 1, 1];
/** The 3D buildings stand on the same ground as the painted ones, and reach higher by this share of their width. */
const ROOF_IN_3D = 0.26;

/** By type and tier: the picture's height over its width, and the edges of what is visible in it. */
export const ART_BOXES: Record<string, ArtBox> = {
  'hq-1': [0.804, 0.03, 0.032, 0.97, 0.957],
  'hq-3': [0.802, 0.023, 0.033, 0.969, 1],
  'hq-6': [0.829, 0.028, 0, 0.972, 0.966],
  'training-1': [0.684, 0.027, 0.046, 0.969, 0.96],
  'training-3': [0.672, 0.024, 0.041, 0.976, 0.959],
  'training-6': [0.73, 0.026, 0.035, 1, 0.965],
  'research-1': [0.853, 0.036, 0, 1, 1],
  'research-3': [0.864, 0.029, 0, 0.971, 1],
  'research-6': [0.873, 0, 0, 0.97, 0.966],
  'habitat-1': [0.737, 0.031, 0.043, 0.969, 1],
  'habitat-3': [0.665, 0.022, 0, 0.975, 1],
  'habitat-6': [0.7, 0.024, 0, 0.976, 0.966],
  'magiclibrary-1': [0.937, 0.031, 0.045, 0.958, 0.955],
  'magiclibrary-3': [0.959, 0.032, 0.029, 0.968, 1],
  'magiclibrary-6': [0.937, 0.031, 0, 0.969, 0.971],
  'gemshrine-1': [1.035, 0.052, 0.055, 0.952, 0.95],
  'gemshrine-3': [1.359, 0.046, 0.042, 0.958, 0.961],
  'gemshrine-6': [1.479, 0.041, 0.033, 0.959, 0.963],
  'explorergate-1': [1.148, 0.035, 0.034, 0.965, 0.966],
  'explorergate-3': [1.324, 0.034, 0.035, 1, 0.968],
  'explorergate-6': [1.441, 0, 0.031, 0.976, 0.969],
  'prismforge-1': [0.998, 0.03, 0.031, 0.97, 0.969],
  'nursery-1': [0.9, 0.003, 0.004, 0.997, 0.996],
};

let textWidth: TextMeasure = (text, fontSize) => text.length * fontSize * 0.58;

/** The page brings its canvas; until then the width of a name is estimated. */
export function connectTextMeasure(measure: TextMeasure): void {
  textWidth = measure;
}

export function facilityName(type: string): string {
  const key = own(NAME_KEYS, type);
  return key ? tk(key) : type;
}

export function baseBox(level: number): { width: number; height: number } {
  return { width: 110 + 20 * level, height: 90 + 16 * level };
}

export function artTier(level: number): keyof typeof TIER_WIDTHS {
  if (level < 3) return 1;
  return level < 5 ? 3 : 6;
}

/** How far below its middle a building touches the ground. */
export function footLine(level: number): number {
  return 0.46 * baseBox(level).height;
}

/** Of the whole picture, with the air around what is visible in it. */
export function artWidth(type: string, level: number): number {
  return baseBox(level).width * TIER_WIDTHS[artTier(level)] * (type === 'nursery' ? NURSERY_SCALE : 1);
}

export function artRect(type: string, level: number): Rect {
  const [aspect, left, top, right, bottom] = own(ART_BOXES, `${type}-${artTier(level)}`) ?? WHOLE_PICTURE;
  const width = artWidth(type, level);
  const height = width * aspect;
  const visible = { x0: left * width, y0: top * height, x1: right * width, y1: bottom * height };
  return shifted(visible, { x: -width / 2, y: footLine(level) - height });
}

export function artRectIn3d(type: string, level: number): Rect {
  const rect = artRect(type, level);
  return { ...rect, y0: rect.y0 - ROOF_IN_3D * (rect.x1 - rect.x0) };
}

function labelRect(type: string, level: number): Rect {
  const fontSize = Math.max(12, Math.round(13 * LAYOUT_ZOOM));
  const height = fontSize + Math.max(8, 10 * LAYOUT_ZOOM);
  const margins = height + 4 + 1.2 * Math.max(6, 8 * LAYOUT_ZOOM);
  const width = own(COSTS, type) ? (margins + textWidth(facilityName(type), fontSize)) / LAYOUT_ZOOM : 0;
  const top = baseBox(level).height / 2 + 6;
  return { x0: -width / 2, y0: top, x1: width / 2, y1: top + height / LAYOUT_ZOOM };
}

export function footprint(type: string, level: number): Rect {
  return union([artRect(type, level), labelRect(type, level), ...(isPortal(type) ? [] : [GROUND_TILE])]);
}

/** No two of these may overlap. */
export function protectedRect(type: string, level: number): Rect {
  return grown(footprint(type, level), PADDING);
}

/** An upgrade claims its room from the moment it starts. */
export function layoutLevel({ type, level, upgrading }: Facility): number {
  return Math.min(maxLevel(type), level + (upgrading ? 1 : 0));
}

/** Where the facility stands on the map. */
export function protectedRectOf(facility: Facility): Rect {
  return shifted(protectedRect(facility.type, layoutLevel(facility)), facility);
}

/** How many of four points of the art would hang off the player's land. */
export function spill(map: SanctuaryMap, type: string, level: number, spot: Point): number {
  const { x0, y0, x1, y1 } = shifted(artRect(type, level), spot);
  const feet = [0.15, 0.5, 0.85].map((share) => ({ x: x0 + share * (x1 - x0), y: spot.y + footLine(level) }));
  return [...feet, { x: spot.x, y: (y0 + y1) / 2 }].filter((point) => !ownsPoint(map, point)).length;
}
