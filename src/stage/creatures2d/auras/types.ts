// An aura is a list of layers. Lengths are shares of the art square's side, speeds are turns a second.
import type { Pen } from '../../fx2d/canvas';

type GlyphShape =
  | 'star'
  | 'flake'
  | 'leaf'
  | 'petal'
  | 'bat'
  | 'pumpkin'
  | 'bubble'
  | 'ember'
  | 'candy'
  | 'holly'
  | 'bell'
  | 'heart'
  | 'gem'
  | 'lantern';
export type Shape = 'dot' | 'soft' | GlyphShape;
type EmblemShape = GlyphShape | 'ghost' | 'bolt' | 'moon' | 'fir' | 'web';

/** "#rrggbb" each. */
export type Colours = readonly string[];

interface Particles {
  shape?: Shape;
  cols: Colours | 'rainbow';
  n: number;
  size?: number;
}

/** An ellipse around the body. */
interface Course {
  speed?: number;
  rx?: number;
  ry?: number;
  tilt?: number;
  oy?: number;
}

interface Stream extends Particles {
  speed?: number;
  h?: number;
  spread?: number;
  y0?: number;
  /** The share of the particles that lie behind the creature. */
  back?: number;
  a?: number;
}

/** The fields of each kind; `a` is a factor on the opacity. Their defaults stand with the painters. */
export interface LayerKinds {
  ground: {
    col: string;
    rx?: number;
    oy?: number;
    a?: number;
    glowCol?: string;
    glowA?: number;
    dash?: boolean;
    rainbow?: boolean;
    web?: boolean;
    glint?: boolean;
    glintCol?: string;
  };
  rim: { col: string; a?: number };
  /** The bold shape that tells one aura from the next: one large glyph, or a wreath of them pointing outwards. */
  emblem: { shape: EmblemShape; cols: Colours | 'rainbow'; n?: number; size: number; r?: number; a?: number };
  orbit: Particles & Course & { dir?: number; bob?: number; a?: number };
  rise: Stream & { wob?: number; shrink?: boolean; pop?: boolean };
  fall: Stream & { sway?: number };
  twinkle: Particles & { r?: number; rate?: number };
  arcs: { col: string; n: number; r?: number; rate?: number };
  helix: {
    cols: Colours;
    speed?: number;
    rx?: number;
    h?: number;
    turns?: number;
    stripes?: number;
    w?: number;
  };
  wisp: Course & { col: string; n: number; size?: number; a?: number };
  lights: { cols: Colours; n: number; rx?: number; oy?: number };
  spider: { col: string };
  comet: Course & { size?: number };
  aurora: { cols: Colours };
  flames: { cols: readonly [outer: string, inner: string]; n: number; rx?: number; h?: number };
  drift: Particles & { rx?: number; ry?: number };
}

export type LayerKind = keyof LayerKinds;
export type AuraLayer<Kind extends LayerKind = LayerKind> = {
  [Each in Kind]: { k: Each } & LayerKinds[Each];
}[Kind];

/**
 * How the creature is looked at. A match looks down on it: there the floor is a picture of its own, seen straight
 * from above, and everything else circles around the body.
 */
export type AuraView = 'portrait' | 'match' | 'floor';

export interface AuraOptions {
  view?: AuraView;
  /** The pass that is drawn after the creature. */
  front?: boolean;
  /** Half the particles and no glows. */
  low?: boolean;
  reducedMotion?: boolean;
  alpha?: number | null;
  /** Factor on particles and lines. */
  scale?: number;
}

/** One pass being drawn. */
export interface AuraFrame {
  readonly pen: Pen;
  /** The middle of the body, the line of the feet and that of the head. */
  readonly cx: number;
  readonly cy: number;
  readonly feetY: number;
  readonly headY: number;
  /** Side of the art square. */
  readonly side: number;
  readonly t: number;
  /** A circle around the creature is seen so flat. */
  readonly flat: number;
  readonly front: boolean;
  readonly low: boolean;
  readonly reducedMotion: boolean;
  readonly alpha: number;
  readonly scale: number;
  readonly lineWidth: number;
}
