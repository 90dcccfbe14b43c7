// What a recipe writes and what the engine hands it. Angles are in radians from the right towards the
// bottom of the screen, times in seconds, colours 0xRRGGBB.
import type { Container, Sprite } from 'pixi.js';
import type { FrameName } from './frames';

export type { Container, Sprite };

/** A pair is drawn evenly from low to high. */
export type Range = number | readonly [low: number, high: number];
/** A number for good, or keys at rising times from 0 to 1: time, value, time, value, … */
export type KeyCurve = number | readonly number[];
/** One colour, or at least two spread evenly over the life. */
export type ColourRamp = number | readonly number[];

/** Drawn in this order. */
export type LayerName = 'normal' | 'add' | 'top';
export type LayerSet = Readonly<Record<LayerName, Container>>;

export interface Point {
  x: number;
  y: number;
}

/**
 * How particles start and live. Don't change one after its first emission. The remainder of `rate` stays
 * with the definition, so each thing that streams takes a copy of its own.
 */
export interface EmitterDef {
  /** Each particle takes one at random. */
  frames: FrameName | readonly FrameName[];
  /** Particles of an emission that names no number: 1. */
  count?: number;
  /** Particles a second while streamed. */
  rate?: number;
  /** Added to the direction of the emission. */
  direction?: number;
  /** The full width of the window around it; all around where it is left out. */
  spread?: number;
  /** How far from the point a particle starts, along its direction. */
  startRadius?: Range;
  /** Pixels a second along the direction; below 0 it flies inwards. */
  speed?: Range;
  offsetX?: Range;
  offsetY?: Range;
  /** Upward speed at the start. */
  lift?: number;
  life?: Range;
  /** Of the longest side, in pixels. */
  size?: Range;
  spin?: Range;
  rotation?: Range;
  /** Turned to where it flies. */
  aligned?: boolean;
  /** Likewise, and longer by this share for every pixel a second. */
  stretch?: number;
  drag?: number;
  gravity?: number;
  /** Factor of the size over the life. */
  scale?: KeyCurve;
  alpha?: KeyCurve;
  colours?: ColourRamp;
  alphaMax?: number;
  /** `normal` for art that was painted so, else `add`. */
  layer?: LayerName;
  /** The art's own where it is left out. */
  blend?: 'normal' | 'add';
}

export interface ParticleSystem {
  /** The most that live at once. */
  budget: number;
  readonly count: number;
  emit(def: EmitterDef, x: number, y: number, angle?: number, count?: number): void;
  stream(def: EmitterDef, x: number, y: number, angle: number, dt: number): void;
  update(dt: number): void;
  clear(): void;
}

/** A frame stretched along a line of points. Set `view.alpha`, `view.tint` and `view.visible` as you like. */
export interface Ribbon {
  readonly view: Container;
  readonly points: readonly Readonly<Point>[];
  move(index: number, x: number, y: number): void;
  width(pixels: number): void;
}

/** Strokes drawn anew every frame between `begin` and `end`. `points` is x0, y0, x1, y1, … */
export interface StrokeSet {
  begin(): void;
  stroke(
    points: ArrayLike<number>,
    count: number,
    startWidth: number,
    endWidth: number,
    tint: number,
    alpha: number,
    closed?: boolean,
  ): void;
  end(): void;
  destroy(): void;
}

export interface RingStrip {
  set(x: number, y: number, radius: number, width: number, tint: number, alpha: number): void;
  hide(): void;
  destroy(): void;
}

/**
 * Vector shapes. The line style stays in force until it is changed; every shape is filled while a fill is
 * in force and outlined while a line style is.
 */
export interface VectorLayer {
  readonly view: Container;
  clear(): VectorLayer;
  /** No width switches the line off. */
  lineStyle(width?: number, colour?: number, alpha?: number): VectorLayer;
  beginFill(colour: number, alpha?: number): VectorLayer;
  endFill(): VectorLayer;
  moveTo(x: number, y: number): VectorLayer;
  lineTo(x: number, y: number): VectorLayer;
  quadraticCurveTo(controlX: number, controlY: number, x: number, y: number): VectorLayer;
  bezierCurveTo(x1: number, y1: number, x2: number, y2: number, x: number, y: number): VectorLayer;
  arc(x: number, y: number, radius: number, from: number, to: number, backwards?: boolean): VectorLayer;
  closePath(): VectorLayer;
  circle(x: number, y: number, radius: number): VectorLayer;
  ellipse(x: number, y: number, radiusX: number, radiusY: number): VectorLayer;
  rect(x: number, y: number, width: number, height: number): VectorLayer;
  /** x0, y0, x1, y1, … and, if given, a second outline that is cut out of it. */
  polygon(points: readonly number[], hole?: readonly number[]): VectorLayer;
  /** Ends an open line before the picture is shown. The player does this after every frame. */
  finish(): void;
}

export interface DecalOptions {
  rotation?: number;
  delay?: number;
  life?: number;
  fade?: number;
  alpha?: number;
  blend?: 'normal' | 'add';
  /** How much it widens while it appears. */
  grow?: number;
  tint?: number;
}

export type ShapeKind = 'white' | 'disc' | 'hex';
