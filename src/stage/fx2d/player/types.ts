// How a super is written. A recipe builds everything once through its context and gives back a function
// that poses it for each moment; what it made is taken away when the effect ends.
import type {
  DecalOptions,
  EmitterDef,
  LayerName,
  Point,
  Ribbon,
  ShapeKind,
  Sprite,
  StrokeSet,
  VectorLayer,
} from '../engine';
import type { FrameName } from '../engine/frames';
import type { KitName, SuperKit } from './kits';

/** Called for every frame with the effect's time and the step since the last one. */
export type PoseFrame = (time: number, dt: number) => void;

export interface SuperRecipe {
  label: string;
  kit: KitName;
  /** Seconds, the gathering of the first fifth included. */
  duration: number;
  /** Radius of the effect in pixels before it is scaled; 150 where it is left out. */
  reach?: number;
  /** Only `caster` follows a creature that moves. */
  anchor: 'caster' | 'zone' | 'dash';
  /** Share of the reach within which the creature stays visible. */
  hollow?: number;
  /** How far behind the target a dash starts when nobody says so. */
  trail?: number;
  /** Follows the caster all the way. */
  tracks?: boolean;
  make(context: SuperContext): PoseFrame;
}

export interface SuperContext {
  readonly kit: SuperKit;
  readonly reach: number;
  readonly aim: number;
  readonly cosAim: number;
  readonly sinAim: number;
  /** Where a dash started, seen from the effect. */
  readonly from: Readonly<Point> | undefined;
  /** From 0 to 1; another row for every play. */
  readonly random: () => number;
  /** The point so far along the aim and so far across it. */
  along(forward: number, side?: number): Point;
  /** At the origin and invisible until it is posed. The layer is `add` where it is left out, here and below. */
  sprite(frame: FrameName, layer?: LayerName): Sprite;
  ribbon(frame: FrameName, points: number, width: number, layer?: LayerName): Ribbon;
  strokes(layer?: LayerName): StrokeSet;
  shape(kind: ShapeKind, layer?: LayerName): Sprite;
  vectors(layer?: LayerName): VectorLayer;
  emit(def: EmitterDef, x: number, y: number, angle?: number, count?: number): void;
  stream(def: EmitterDef, x: number, y: number, angle: number, dt: number): void;
  /** Runs `work` once, on the first frame at or after that time. */
  at(time: number, work: () => void): void;
  /** A mark on the ground, for timed work and frames only. */
  decal(frame: FrameName, x: number, y: number, size: number, options?: DecalOptions): void;
  /** Makes the air over the `add` layer tremble, by 0 to 1 of its strength. */
  shimmer(strength: number): (amount: number) => void;
}

/** A species' super drawn with plain shapes, for when the painted art isn't here. */
export interface ClassicRecipe {
  label: string;
  duration: number;
  reach?: number;
  /** The whole effect is turned to the aim. */
  aimed?: boolean;
  make(context: ClassicContext): ClassicFrame;
}

/** Both vector layers are empty again at each call; sprites stay as they were. */
type ClassicFrame = (progress: number, seconds: number) => void;

interface ClassicContext {
  readonly reach: number;
  readonly random: () => number;
  /** The lowest layer. */
  readonly below: VectorLayer;
  /** The highest one; it adds light. */
  readonly above: VectorLayer;
  /** Between them, adding light: centred, invisible and 1 by 1 until it is posed. */
  sprite(name: ClassicSprite, tint?: number): Sprite;
}

/** A white picture in `assets/vfx/varnel`. */
export type ClassicSprite =
  | 'circle_05'
  | 'dirt_01'
  | 'dirt_02'
  | 'dirt_03'
  | 'flame_05'
  | 'flame_06'
  | 'muzzle_02'
  | 'smoke_04'
  | 'spark_02'
  | 'spark_03'
  | 'spark_04'
  | 'star_02'
  | 'star_04'
  | 'star_05'
  | 'star_06'
  | 'star_07'
  | 'star_08';
