// One particle to emit. `x` and `y` lie on the ground as in the simulation, `z` is the height.
import type { Color } from 'three';
import { type Tone, WHITE } from '../kits';
import type { SpriteName } from './sprites';

/** The life of what is drawn in this frame only: the body of a shot. It is never dropped for decoration. */
export const ONE_FRAME = -1;

export interface ParticleSpec {
  x: number;
  y: number;
  z: number;
  vx: number;
  vy: number;
  vz: number;
  life: number;
  /** Size, colour and opacity at birth and at death. */
  s0: number;
  s1: number;
  c0: Color;
  c1: Color;
  a0: number;
  a1: number;
  /** Turn and spin: counter-clockwise on the screen, or in the simulation's sense when flat. */
  rot: number;
  rv: number;
  drag: number;
  grav: number;
  /** Atlas cell. */
  tex: number;
  /** Above 0: this many times as long as wide and, when upright, laid along its motion. */
  align: number;
  /** Light rather than matter. */
  add: boolean;
  flat: boolean;
}

/** The form for occasional effects, where an object for each particle does no harm. */
export interface Particle extends Partial<Omit<ParticleSpec, 'tex' | 'c0' | 'c1'>> {
  life: number;
  s0: number;
  tex?: SpriteName;
  c0?: Tone;
  c1?: Tone;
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
    s0: 10,
    s1: 10,
    c0: WHITE,
    c1: WHITE,
    a0: 1,
    a1: 0,
    rot: 0,
    rv: 0,
    drag: 0,
    grav: 0,
    tex: 0,
    align: 0,
    add: true,
    flat: false,
  };
}
