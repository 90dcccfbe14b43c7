// The looks of the ice species' supers, in both generations.
import { emblem, hex, icefall, rain, rays, shock, sparkles, spikes, trail } from '../primitives';
import { type RecipeTable, step } from '../types';

export const CLASSIC_ICE = {
  frostbear: {
    kit: 'ice',
    reach: 120,
    opener: 100,
    rune: 'magic_02',
    cast: [
      step(trail, { width: 30 }),
      step(hex),
      step(spikes, { count: 11, height: 75, radius: 15, tilt: 0.5, hold: 1.2 }),
      step(spikes, { count: 6, ringShare: 0.55, chunk: true, height: 22, radius: 12, hold: 1.2 }),
      step(shock, { pulses: 2, reachShare: 0.85 }),
      step(rays, { count: 8 }),
      step(sparkles, { sprite: 'ice_sparkle' }, 0.1),
    ],
  },
} satisfies RecipeTable;

export const SECOND_ICE: RecipeTable = {
  frostbear: {
    kit: 'ice',
    reach: 200,
    opener: 90,
    anchor: 'ahead',
    distance: 300,
    cast: [
      // It says where the hail will fall, and is gone when the ice stands there.
      step(emblem, { sprite: 'rune_ice', seconds: 0.6, color: 'mid', alpha: 0.4 }),
      step(rain, { count: 14, area: 0.9, seconds: 2.4, sprite: 'star_06', width: 13, stretch: 2 }),
      step(sparkles, { count: 10, color: 'accent', endColor: 'hot' }, 0.1),
    ],
    // Ten strikes overlap in space and time.
    zone: { tick: 'still', ownFlash: true, burst: [step(icefall)] },
  },
};
