// The colour of a storm's bolts, and what flies off their ends.
import { type EmitterDef, FADING, type SuperKit, WHITE } from '../parts';

/** Storm creatures throw yellow bolts in blue light, here as in a match. */
export const LIGHTNING = 0xffe14a;

export function boltSparks(kit: SuperKit, spread: number, changes?: Partial<EmitterDef>): EmitterDef {
  return {
    frames: ['storm_streak', 'glow'],
    life: [0.18, 0.36],
    speed: [160, 330],
    spread,
    drag: 4,
    aligned: true,
    stretch: 0.004,
    size: [18, 34],
    colours: [WHITE, kit.mid, kit.deep],
    alpha: FADING,
    ...changes,
  };
}
