// What a plate is painted with. Bare earth lies below; a mat of grass, sand, snow or ash lies on it and
// is worn through along the lanes; stones may pave the lanes and the courts.

import type { Rune } from '../../../src/stage/match3d/looks/runes';
import type { Tones } from '../colour';

export type StrewKind =
  | 'tuft'
  | 'flower'
  | 'pebble'
  | 'leaf'
  | 'clover'
  | 'shell'
  | 'starfish'
  | 'spark'
  | 'glint'
  | 'twig'
  | 'cap';

export interface Strewing {
  kind: StrewKind;
  on: 'mat' | 'earth';
  colours: readonly number[];
  /** Groups for each million square units. */
  groups: number;
}

/** An open place, in fractions of the arena's size; its radii are in arena units. */
export interface Court {
  x: number;
  y: number;
  rx: number;
  ry?: number;
  floor: 'earth' | 'circles' | 'slabs' | 'ice';
  emblem?: Emblem;
}

/** Whole floors of their own, each with another sign. */
export type Seal = 'frostSeal' | 'firSeal' | 'peakSeal';

export interface Emblem {
  kind: 'sun' | 'snowflake' | Seal | 'spiral' | 'rings' | 'fairyRing' | 'moon' | 'helix' | Rune;
  colour: number;
  radius: number;
}

export interface Paving {
  tones: Tones;
  /** Some stones take this colour. */
  accent: number;
  /** The lanes are paved too, not only the courts. */
  lanes?: 'slabs';
  size: number;
  /** Share of the stones that are gone. */
  missing: number;
}

/** Where chance has drawn an edge of snow straight along the picture, like a seam: `rise` bows it up (or down) in its middle. */
export interface Bow {
  /** In fractions of the arena's size. */
  x: number;
  y: number;
  /** In arena units. */
  rise: number;
  reach: number;
}

export interface PlateLook {
  material: {
    tones: Tones;
    /** A second hue that drifts through the mat in wide patches. */
    drift: number;
    surface: 'blades' | 'ripples' | 'drifts' | 'powder' | 'mown' | 'crust' | 'moss';
  };
  earth: {
    tones: Tones;
    surface: 'dirt' | 'cracked' | 'molten' | 'glassy' | 'wet' | 'ice';
    /** The light in molten cracks and on wet ground. */
    shine?: number;
  };
  /** Least and greatest half width of a lane. */
  laneWidth: readonly [number, number];
  /** The plate also lies under other layouts, so its own walls leave no mark on it. */
  sharedFloor?: boolean;
  shore: Tones;
  /** A green belt round the waters. */
  verge?: Tones;
  water: Tones;
  paving?: Paving;
  courts?: readonly Court[];
  strew: readonly Strewing[];
  /** Great drifts and bared paving where powder snow is wide and empty. */
  landmarks?: boolean;
  bows?: readonly Bow[];
  tracks?: 'paws' | 'runners';
}

export function onMat(kind: StrewKind, groups: number, ...colours: number[]): Strewing {
  return { kind, on: 'mat', groups, colours };
}

export function onEarth(kind: StrewKind, groups: number, ...colours: number[]): Strewing {
  return { kind, on: 'earth', groups, colours };
}

export function emblem(kind: Emblem['kind'], radius: number, colour: number): Emblem {
  return { kind, radius, colour };
}

/** A court in the middle of the arena. */
export function middle(floor: Court['floor'], radiusX: number, radiusY: number, mark?: Emblem): Court {
  return { x: 0.5, y: 0.5, rx: radiusX, ry: radiusY, floor, emblem: mark };
}
