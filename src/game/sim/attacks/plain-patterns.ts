// The shots of every shape that is only a pattern of straight or lobbed projectiles.
import type { ShotOptions } from '../types';

/** Factors are of the fighter's shot speed, of the time to fly its range, and of the attack's damage. */
export interface PatternRow extends ShotOptions {
  /** One shot for each of these angles off the aim; one straight shot when absent. */
  turns?: readonly number[];
  /**
   * Default 1. It also sets the life: half the speed means twice the time, so the distance flown
   * before `spare` stays the same.
   */
  speed?: number;
  /**
   * Default 1, the whole range; with a range of 300, 0.38 ends the flight after 114. It has no
   * effect in a row that gives its own `life`.
   */
  reach?: number;
  /** Seconds of life beyond the flight. */
  spare?: number;
  damage?: number;
  /**
   * Damage of the burst at the shot's end, counted apart from `damage`: 0.55 of an attack of 100
   * is 55. Zero counts as absent.
   */
  splash?: number;
  /**
   * The flight takes 2 × rise / gravity: 600 / 640, about 0.94 s, for `meteor`. The three rows
   * that use it set a `life` above that, since one computed from the range could end the shot in
   * the air.
   */
  landing?: { rise: number; gravity: number; damage: number; r: number };
}

/**
 * Angles evenly spaced around 0: three at 0.3 give -0.3, 0 and 0.3, while two at 0.14 give -0.07
 * and 0.07, with none on the aim itself. With a step of 1 it yields plain offsets, which
 * `wingblade` and `spore` use as an index.
 */
function fan(count: number, step: number): number[] {
  return Array.from({ length: count }, (_, i) => (i - (count - 1) / 2) * step);
}

/**
 * Reach per unit of speed, fixed by a blade of speed 1.15 that covers 0.68 of the range.
 */
const WINGBLADE_REACH = 0.68 / 1.15;

// biome-ignore format: one shape a row
export const PATTERNS: Readonly<Record<string, readonly PatternRow[]>> = {
  ball: [{ spare: 0.06 }],
  slash: [{ turns: fan(3, 0.3), r: 13, speed: 0.85, reach: 0.38, damage: 0.9 }],
  fork: [{ turns: fan(2, 0.14), spare: 0.06 }],
  feather: [{ turns: fan(2, 0.12), r: 5, spare: 0.06, poison: true }],
  lunge: [{ r: 6, speed: 1.85, reach: 0.62 }],
  heavy: [{ r: 14, speed: 0.42, spare: 0.1, damage: 1.75 }],
  blade: [{ r: 4, speed: 2.5, spare: 0.04 }],
  bounce: [{ r: 8, speed: 1.1, spare: 0.85, bounces: 2 }],
  pierce: [{ speed: 1.35, spare: 0.08, pierce: true }],
  meteor: [{ r: 11, speed: 0.55, life: 1.8, landing: { rise: 300, gravity: 640, damage: 1.6, r: 54 } }],
  puff: [{ r: 11, speed: 0.65, spare: 0.1, splash: 0.55 }],
  ink: [{ r: 13, speed: 0.48, spare: 0.08, inkShot: true }],
  burst: [{ turns: fan(5, 0.28), r: 6, speed: 1.05, reach: 0.52, spare: 0.04 }],
  dust: [{ r: 6, speed: 0.44, life: 1.1, damage: 0.85, dustShot: true }],
  howl: [{ turns: fan(7, 0.22), r: 5, speed: 1.18, reach: 0.72 }],
  stalk: [{ r: 8, speed: 1.55, spare: 0.07, splash: 0.5 }],
  wave: [{ r: 6, speed: 0.58, spare: 0.08, waveShot: true, waveMaxR: 34 }],
  lob: [{ r: 13, speed: 0.5, life: 1.6, landing: { rise: 210, gravity: 510, damage: 1.35, r: 46 } }],
  spit: [{ turns: fan(3, 0.09), r: 4, speed: 1.38, spare: 0.05, poison: true }],
  frostclaw: [{ turns: fan(3, 0.28), r: 4, speed: 2.1, spare: 0.04 }],
  bolt: [{ r: 5, speed: 7.5, spare: 0.03 }],
  rift: [{ r: 10, speed: 0.38, spare: 0.08, voidRift: true }],
  embers: [{ turns: fan(5, 0.21), r: 5, speed: 1.08, reach: 0.54, spare: 0.04, burnOnHit: 2 }],
  ashblast: [{ speed: 0.62, spare: 0.08, dustShot: true, poison: true }],
  dive: [{ r: 8, speed: 1.6, spare: 0.05, pierce: true, burnOnHit: 2 }],
  thunder: [{ r: 9, speed: 2.2, spare: 0.04, slowOnHit: 2 }],
  veil: [0, 1, 2].map((j) => ({ turns: [(j - 1) * 0.18], r: 6, speed: 0.7 + 0.15 * j, reach: 0.65, burnOnHit: 1 })),
  blaze: [{ turns: [0, 1, 2, 3].map((j) => (j * Math.PI) / 2), speed: 0.9, reach: 0.5, spare: 0.03, burnOnHit: 2 }],
  thornvolley: [{ turns: fan(3, 0.16), r: 5, speed: 1.25, reach: 0.68, poison: true }],
  torrent: [{ turns: fan(3, 0.12), r: 8, speed: 1.1, spare: 0.06 }],
  swampshot: [{ r: 11, speed: 0.55, spare: 0.1, damage: 0.8, splash: 0.4, dustShot: true, poison: true }],
  phantom: [{ speed: 1.8, spare: 0.05, pierce: true, poison: true }],
  surge: [{ turns: fan(2, 0.12), r: 6, speed: 3.5, spare: 0.03 }],
  clawslash: [{ turns: fan(3, 0.36), r: 12, speed: 0.82, reach: 0.5, damage: 0.88 }],
  // All five live equally long, so the faster outer ones fly further.
  wingblade: fan(5, 1).map((k) => {
    const speed = 1.05 + 0.1 * Math.abs(k);
    // Speeds 1.05, 1.15 and 1.25 from the middle outwards give reaches of about 0.62, 0.68 and
    // 0.74. The speed then cancels out of the life in `fireRow`: for range 300 and shot speed 500
    // it is 0.6 × 0.591, about 0.355 s.
    return { turns: [k * 0.19], r: 5, speed, reach: speed * WINGBLADE_REACH, poison: true };
  }),
  windblade: [{ r: 11, speed: 1.15, reach: 0.7, slowOnHit: 1.5 }, { turns: [0.12], r: 5, speed: 0.82, reach: 0.52 }],
  voidlance: [{ turns: fan(2, 0.12), speed: 1.6, spare: 0.05, pierce: true }],
  spore: fan(3, 1).map((k) => ({ turns: [k * 0.26], speed: 0.48, life: 0.9 + 0.2 * Math.abs(k), dustShot: true, poison: k === 0 })),
  icebolt: [{ turns: [-0.06], r: 6, speed: 2, spare: 0.04 }, { turns: [0.06], r: 5, speed: 2.4, spare: 0.03 }],
  magma: [{ r: 14, speed: 0.52, life: 1.6, burnOnHit: 3, landing: { rise: 320, gravity: 560, damage: 1.7, r: 52 } }],
};
