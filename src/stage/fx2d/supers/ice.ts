// Mist, sparkles and shards, for every super that has ice in it.
import { type EmitterDef, FILL_MAX, type Range, type SuperKit, WHITE } from './parts';

/** Banks of mist that swell by `growth`. */
export function iceMist(changes: Partial<EmitterDef>, alpha = 0.3, growth = 1.5): EmitterDef {
  // The changes are spread last, so they win over every field here. An alpha or scale list among
  // them also replaces the one built from the `alpha` and `growth` arguments.
  return {
    frames: 'ice_mist',
    life: [0.9, 1.3],
    speed: [70, 120],
    startRadius: [10, 30],
    drag: 1.6,
    lift: 6,
    spin: [-0.4, 0.4],
    size: [60, 90],
    colours: [WHITE, 0xd6f0ff],
    alpha: [0, 0, 0.2, alpha, 1, 0],
    scale: [0, 0.5, 1, growth],
    alphaMax: FILL_MAX,
    layer: 'normal',
    ...changes,
  };
}

/**
 * Each sparkle starts at 0.3 of its size, swells to 1.1 about a third of the way through its life
 * and shrinks to 0.2 as it goes out.
 */
export function iceSparkles(kit: SuperKit, startRadius: Range, size: Range): EmitterDef {
  return {
    frames: 'ice_sparkle',
    life: [0.35, 0.6],
    speed: [10, 50],
    startRadius,
    spin: [-3, 3],
    size,
    colours: [WHITE, kit.mid],
    alpha: [0, 0, 0.3, 1, 1, 0],
    scale: [0, 0.3, 0.35, 1.1, 1, 0.2],
  };
}

/**
 * Shards stay fully opaque for three quarters of their life and fade only in the last quarter.
 */
export function iceShards(kit: SuperKit): EmitterDef {
  return {
    frames: 'ice_shards',
    life: [0.45, 0.7],
    speed: [90, 210],
    lift: 150,
    gravity: 620,
    drag: 0.5,
    spin: [-9, 9],
    size: [12, 22],
    colours: [WHITE, kit.mid, kit.deep],
    alpha: [0, 1, 0.75, 1, 1, 0],
  };
}
