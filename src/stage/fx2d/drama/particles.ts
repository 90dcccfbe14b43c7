// What flies out over the whole screen. `size` is the screen's, as a factor.
import { type EmitterDef, TAU } from '../engine';
import type { SuperKit } from '../player';

/**
 * Turns a kit's colours into three emitter definitions: quick sparks that start at full strength,
 * slower embers that swell and shrink, and faint motes that drift. `size` scales the speeds and
 * the gravity, not the particles' own sizes, and leaves the motes' speed alone.
 */
export function dramaParticles({ hot, mid, deep, spark }: SuperKit, size: number) {
  const sparks: EmitterDef = {
    frames: spark,
    life: [0.45, 0.9],
    speed: [420 * size, 980 * size],
    spread: TAU,
    drag: 2.4,
    aligned: true,
    stretch: 0.0042,
    size: [14, 26],
    colours: [0xffffff, hot, mid, deep],
    alpha: [0, 1, 0.7, 0.9, 1, 0],
  };
  // Negative gravity pulls them upwards, since y grows downwards on the screen.
  const embers: EmitterDef = {
    frames: ['glow', spark],
    life: [1, 1.8],
    speed: [60 * size, 260 * size],
    spread: TAU,
    drag: 1.1,
    gravity: -70 * size,
    size: [10, 20],
    colours: [hot, mid, deep],
    alpha: [0, 0, 0.12, 1, 0.7, 0.8, 1, 0],
    scale: [0, 1, 1, 0.35],
  };
  const motes: EmitterDef = {
    frames: 'glow',
    life: [1, 1.6],
    speed: [8, 40],
    spread: TAU,
    gravity: -22 * size,
    size: [8, 15],
    colours: [hot, mid],
    alpha: [0, 0, 0.3, 0.9, 1, 0],
    scale: [0, 0.4, 0.4, 1, 1, 0.5],
  };
  return { sparks, embers, motes };
}
