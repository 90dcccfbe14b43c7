// Particles that many supers throw. `changes` go over the usual values.
import { type ColourRamp, type EmitterDef, TAU } from '../engine';
import type { FrameName } from '../engine/frames';
import type { SuperKit } from './kits';
import { FILL_MAX } from './timing';

/**
 * A literal tuple, so an entry still counts as a `FrameName`.
 */
export const BOLT_FRAMES = ['storm_bolt', 'storm_bolt2', 'storm_bolt3'] as const;

/**
 * Spread last and only one level deep: a changed `life` replaces the whole pair, and a key given
 * as undefined wipes out the usual value.
 */
type Changes = Partial<EmitterDef>;

/** Slow puffs in the kit's smoke colour. */
export function smokeDef(kit: SuperKit, changes?: Changes): EmitterDef {
  // `alphaMax` and `layer` stand before the changes too, so a recipe can lift the cap or move the
  // smoke to another layer.
  return {
    frames: ['smoke_a', 'smoke_b', 'smoke_c'],
    life: [0.8, 1.2],
    speed: [10, 40],
    startRadius: [0, 20],
    lift: 34,
    drag: 1.2,
    size: [46, 70],
    spin: [-0.6, 0.6],
    scale: [0, 0.5, 0.4, 1, 1, 1.45],
    alpha: [0, 0, 0.2, 0.28, 1, 0],
    colours: kit.smoke,
    alphaMax: FILL_MAX,
    layer: 'normal',
    ...changes,
  };
}

/**
 * Takes no kit: the colours run from white to dark red unless the changes bring others.
 */
export function emberDef(changes?: Changes): EmitterDef {
  return {
    frames: ['glow', 'fire_embers'],
    life: [0.45, 0.85],
    speed: [20, 70],
    spread: TAU,
    lift: 80,
    gravity: -30,
    drag: 0.8,
    size: [7, 14],
    colours: [0xffffff, 0xffc040, 0xff5a10, 0x801808],
    alpha: [0, 0, 0.1, 1, 0.7, 0.8, 1, 0],
    scale: [0, 1, 1, 0.4],
    ...changes,
  };
}

/**
 * `colours` is required, but a `colours` among the changes wins over it.
 */
export function sparkDef(colours: ColourRamp, changes?: Changes): EmitterDef {
  return {
    frames: 'glow',
    life: [0.25, 0.45],
    speed: [200, 360],
    spread: TAU,
    drag: 3,
    aligned: true,
    stretch: 0.006,
    size: [8, 14],
    colours,
    alpha: [0, 1, 1, 0],
    ...changes,
  };
}

/**
 * Frames and colours both come from the caller; only the motion, size and fading are preset.
 */
export function puffDef(
  frames: FrameName | readonly FrameName[],
  colours: ColourRamp,
  changes?: Changes,
): EmitterDef {
  return {
    frames,
    life: [0.2, 0.3],
    speed: [0, 10],
    size: [44, 60],
    spin: [-2, 2],
    colours,
    alpha: [0, 1, 1, 0],
    scale: [0, 0.4, 1, 1.1],
    ...changes,
  };
}
