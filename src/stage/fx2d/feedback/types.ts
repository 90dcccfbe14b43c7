// The records of battle feedback. Places are in the caller's units with y downwards; `t` is the life that is left
// of `maxT`, in seconds.

interface Fading {
  x: number;
  y: number;
  t: number;
  maxT: number;
  col?: string;
}

export type ParticleShape =
  'flame' | 'bubble' | 'star' | 'ember' | 'droplet' | 'leaf' | 'wisp' | 'shard' | 'zigzag';

export interface VfxParticle extends Fading {
  vx: number;
  vy: number;
  r: number;
  grav?: number;
  spin?: number;
  rot?: number;
  /** Keeps `age`, by which the drifting shapes sway. */
  wander?: boolean;
  age?: number;
  shape?: ParticleShape;
  /** A streak along its way. */
  spark?: boolean;
  sparkLen?: number;
  /** A ring that widens. */
  koPop?: boolean;
  /** A disc that grows while it fades. */
  pop?: boolean;
  img?: CanvasImageSource;
  imgSize?: number;
  noShrink?: boolean;
  alpha?: number;
  /** Adds its light to what lies below. */
  add?: boolean;
}

export interface VfxFloat extends Fading {
  txt: string;
  big?: boolean;
  /** A dot before the text says whose deed it was. */
  tagCol?: string;
}

export interface VfxMuzzle extends Fading {
  /** The direction of the shot. */
  a?: number;
  /** The shot's shape, whose picture shows in the flash. */
  shape?: string;
}

export interface VfxRing extends Fading {
  r: number;
  maxR: number;
  attackerCol?: string;
}

export interface VfxState {
  floats: VfxFloat[];
  muzzles: VfxMuzzle[];
  parts: VfxParticle[];
  magicBursts: VfxRing[];
}

/** From the caller's units to the canvas. With `sx` and `sy`, drawing particles makes no new records. */
export interface Projector {
  (x: number, y: number): { x: number; y: number };
  sx?(x: number): number;
  sy?(y: number): number;
}

export type Range = readonly [from: number, to: number];
