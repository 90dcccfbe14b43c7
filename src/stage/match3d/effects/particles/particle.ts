// One particle to emit. `x` and `y` lie on the ground as in the simulation, `z` is the height.
import type { Color } from 'three';
import { type Tone, WHITE } from '../kits';
import type { SpriteName } from './sprites';

/** The life of what is drawn in this frame only: the body of a shot. It is never dropped for decoration. */
export const ONE_FRAME = -1;

/** In the place of a seed: a body, and the red rim round a foe's. */
export const BODY_SEEDS = { body: -1, rim: -2 } as const;

export interface ParticleSpec {
  x: number;
  y: number;
  z: number;
  vx: number;
  vy: number;
  vz: number;
  life: number;
  /** Size, colour and opacity at birth and at death. */
  startSize: number;
  endSize: number;
  startColour: Color;
  endColour: Color;
  startOpacity: number;
  endOpacity: number;
  /** Turn and spin: counter-clockwise on the screen, or in the simulation's sense when flat. */
  rot: number;
  spin: number;
  drag: number;
  gravity: number;
  /** Atlas cell. */
  sprite: number;
  /** Above 0: this many times as long as wide and, when upright, laid along its motion. */
  align: number;
  /** Light rather than matter. */
  add: boolean;
  flat: boolean;
}

/** The form for occasional effects, where an object for each particle does no harm. */
export interface Particle extends Partial<Omit<ParticleSpec, 'sprite' | 'startColour' | 'endColour'>> {
  life: number;
  startSize: number;
  sprite?: SpriteName;
  startColour?: Tone;
  endColour?: Tone;
}

export function blankParticle(): ParticleSpec {
  return {
    x: 0,
    y: 0,
    z: 0,
    vx: 0,
    vy: 0,
    vz: 0,
    life: 0.3,
    startSize: 10,
    endSize: 10,
    startColour: WHITE,
    endColour: WHITE,
    startOpacity: 1,
    endOpacity: 0,
    rot: 0,
    spin: 0,
    drag: 0,
    gravity: 0,
    sprite: 0,
    align: 0,
    add: true,
    flat: false,
  };
}
