// What a landscape shows and where. All places are pixels of the 1672 x 941 sheet.
import type { Region, RegionName } from './regions';

export const WIDTH = 1672;
export const HEIGHT = 941;
/** The top face of the stone on which the lead creature stands; the lobby's styles count on it. */
export const STONE = { x: 962, y: 658, rx: 184, ry: 56 } as const;

export type LandmarkKind =
  | 'isle'
  | 'tree'
  | 'shards'
  | 'arch'
  | 'falls'
  | 'volcano'
  | 'menhir'
  | 'cottage'
  | 'stall'
  | 'pumpkin'
  | 'figure';

/** One shape of a figure, as "x,y x,y …" around the foot; up is negative. */
export interface FigurePart {
  points: string;
  colour: string;
  /** Stone and wood are built with straight edges, what grew is round, light shines, and a beam falls on the ground. */
  is: 'built' | 'round' | 'light' | 'beam';
}

export interface Landmark {
  kind: LandmarkKind;
  /** Where its foot stands. */
  x: number;
  y: number;
  /** 1 is the size at which it suits the middle distance. */
  scale: number;
  /** The cloth of a stall, the roof of a cottage. */
  colour?: string;
  /** What a figure is made of. */
  parts?: readonly FigurePart[];
}

export interface Composition {
  region: RegionName | Region;
  seed: number;
  sun: readonly [x: number, y: number];
  /** Where the hills part and the clearing is brightest. */
  valleyX: number;
  /** How far the land is lowered; negative values raise it. */
  drop: number;
  /** How high the three rows of hills rise, from far to near; 0 leaves a row out. */
  rises: readonly [number, number, number];
  /** Depth of the water behind the clearing; 0 for none. */
  lake: number;
  clouds: readonly (readonly [x: number, y: number, size: number])[];
  /** Landmarks behind the middle hills, on the water, and in the clearing. */
  far?: readonly Landmark[];
  afloat?: readonly Landmark[];
  near?: readonly Landmark[];
  /** Dark plants close to the eye. */
  foreground: readonly (readonly [x: number, y: number, size: number])[];
  path?: boolean;
  stone?: boolean;
  /** Snow that the wind has heaped up, where grass would grow. */
  hasDrifts?: boolean;
  /** Snow lies on the roofs and on the stone. */
  isSnowy?: boolean;
  /** 0 for a lobby, up to 0.6 where panels and text must win. */
  dim?: number;
}
