// The looks of the ice species' supers, in both generations.
import { emblem, hex, rain, rays, shock, sparkles, spikes, trail } from '../primitives';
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
      step(emblem, { sprite: 'rune_ice', seconds: 2.7 }),
      step(rain, {
        count: 18,
        area: 0.9,
        ahead: 0,
        seconds: 2.4,
        sprite: 'star_06',
        width: 40,
        stretch: 1.6,
      }),
      step(sparkles, { count: 10, color: 'accent', endColor: 'hot' }, 0.1),
    ],
    zone: {
      burst: [
        step(shock, { pulses: 1 }),
        step(sparkles, { count: 7, color: 'hot', endColor: 'mid' }),
        step(spikes, {
          count: 3,
          mode: 'cluster',
          ringShare: 0.35,
          height: 190,
          radius: 34,
          tilt: 0.3,
          hold: 0.8,
          base: 'mid',
          stagger: 0.03,
        }),
      ],
    },
  },
};
