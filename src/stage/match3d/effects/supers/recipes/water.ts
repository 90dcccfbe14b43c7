// The looks of the water species' supers, in both generations.
import {
  coil,
  crest,
  geyser,
  hex,
  pool,
  rain,
  rays,
  rift,
  shock,
  smoke,
  sparkles,
  spikes,
  spray,
  tentacles,
  trail,
  whirl,
} from '../primitives';
import { type RecipeTable, step } from '../types';
import { FAN_OF_FIVE } from './fans';

/**
 * Steps are started by their delays, not by their place in the list, and they overlap:
 * aquaserpent's whirl runs for 0.45 seconds, so it is still turning when the crest starts at 0.05,
 * the geyser at 0.1 and the smoke at 0.3. It is also the one recipe in this table that is
 * unfitted, so its numbers hold as written, while the others are moved and scaled by the species'
 * fit. Tidewolf's rays are aimed in mirrored pairs, 0.15 and 0.3 to either side, with none down
 * the middle. Krakling's zone plays one set of tentacles when it opens and a taller set, 170
 * against 120, when it bursts.
 */
export const CLASSIC_WATER = {
  aquaserpent: {
    kit: 'water',
    reach: 140,
    opener: 80,
    unfitted: true,
    rune: 'light_01',
    cast: [
      step(whirl, {
        seconds: 0.45,
        turns: 1.4,
        toShare: 0.6,
        color: 'hot',
        endColor: 'mid',
        size: 20,
        sprite: 'twirl_02',
      }),
      step(shock, { pulses: 2, reachShare: 0.7 }),
      step(crest, { width: 130, count: 9, speed: 380 }, 0.05),
      step(geyser, { count: 3, cone: 0.5, height: 360, smoke: 0 }, 0.1),
      step(smoke, { count: 4, size: 50, alpha: 0.25 }, 0.3),
    ],
  },
  tidewolf: {
    kit: 'water',
    reach: 150,
    opener: 80,
    cast: [
      step(crest, { width: 150, count: 10, speed: 340 }),
      step(rays, { aims: [-0.3, -0.15, 0.15, 0.3], length: 300, color: 'accent' }),
      step(shock, { pulses: 2, reachShare: 0.6 }),
      step(geyser, { count: 4, spread: 0.5, height: 300 }, 0.1),
    ],
  },
  torrentdrake: {
    kit: 'water',
    reach: 340,
    opener: 70,
    cast: [
      step(spray, {
        count: 36,
        sprite: 'flame_05',
        color: 'accent',
        size: 20,
        endSize: 26,
        alpha: 1,
        lift: 160,
      }),
      step(rain, { count: 50, area: 0.42, ahead: 230, seconds: 0.9 }),
      step(rays, { aims: FAN_OF_FIVE, length: 320, color: 'accent' }),
    ],
  },
  krakling: {
    kit: 'ink',
    reach: 100,
    opener: 60,
    cast: [
      step(rift, { reach: 60, seconds: 0.6 }),
      step(sparkles, { count: 10, color: 'accent', endColor: 'mid' }),
    ],
    zone: {
      tick: 'inkpool',
      open: [
        step(pool, { life: 1.9, glow: 0.25 }),
        step(tentacles, {
          count: 6,
          ringShare: 0.8,
          height: 120,
          reachShare: 0.3,
          life: 1,
          width: 9,
          tipGlow: true,
          curl: 0.7,
        }),
      ],
      burst: [
        step(tentacles, {
          count: 8,
          ringShare: 0.6,
          height: 170,
          reachShare: 0.15,
          life: 0.8,
          width: 13,
          curl: 0.3,
          grow: 0.12,
          tipGlow: true,
        }),
        step(shock, { pulses: 3 }),
        step(rays, { count: 10, color: 'accent', endColor: 'mid' }),
        step(sparkles, { count: 16, color: 'accent', endColor: 'hot' }, 0.1),
      ],
    },
  },
  glacieraptor: {
    kit: 'ice',
    reach: 112,
    cast: [
      step(trail, { width: 20, twin: true }),
      step(hex, { reachShare: 1.8 }),
      step(spikes, { count: 16, ringShare: 0.7, height: 70, radius: 7, tilt: 0.95, stagger: 0.006, hold: 1 }),
      step(shock, { pulses: 1, reachShare: 1 }),
      step(sparkles, { sprite: 'star_06' }, 0.05),
    ],
  },
  swampserpent: {
    kit: 'mud',
    reach: 110,
    cast: [
      step(pool, { glow: 0.2 }),
      step(coil, { count: 5, color: 'accent', height: 100 }),
      step(geyser, { count: 6, color: 'mid', endColor: 'dark', height: 380, sprite: 'flame_05' }),
      step(smoke, { count: 5, size: 60 }, 0.1),
      step(shock, { pulses: 2, reachShare: 1, color: 'accent' }),
    ],
  },
} satisfies RecipeTable;

/**
 * Aquaserpent has no entry, so recipeOf falls back to its classic recipe even while the second
 * generation is on. Krakling is the classic recipe with the fit switched off; the copy is shallow,
 * so its cast and zone are the same objects and an edit to them changes both generations. Three
 * species play their steps ahead of the caster, but only glacieraptor is unfitted, so its 150
 * holds as written, whereas tidewolf's 260 and torrentdrake's 200 must be read together with the
 * species' fit. Torrentdrake's rain is given 3.6 seconds, four times the classic 0.9, so this cast
 * stays on screen far longer.
 */
export const SECOND_WATER: RecipeTable = {
  krakling: { ...CLASSIC_WATER.krakling, unfitted: true },
  tidewolf: {
    kit: 'water',
    reach: 150,
    anchor: 'ahead',
    distance: 260,
    cast: [
      step(shock, { reachShare: 1.19 }),
      step(geyser, { count: 7, spread: 1, height: 380, smoke: 0 }, 0.05),
      step(sparkles, { sprite: 'circle_03', color: 'accent' }, 0.1),
    ],
    zone: { tick: 'pool' },
  },
  glacieraptor: {
    kit: 'ice',
    reach: 110,
    opener: 70,
    unfitted: true,
    anchor: 'ahead',
    distance: 150,
    cast: [
      step(spikes, {
        count: 10,
        mode: 'cluster',
        ringShare: 0.75,
        height: 44,
        radius: 6,
        hold: 0.35,
        stagger: 0.01,
      }),
      step(sparkles, { sprite: 'star_06' }, 0.05),
      step(shock, { pulses: 2, reachShare: 0.9 }),
    ],
  },
  torrentdrake: {
    kit: 'water',
    reach: 130,
    opener: 90,
    anchor: 'ahead',
    distance: 200,
    cast: [
      step(smoke, { count: 8, color: 'dark', size: 80, alpha: 0.4 }),
      step(rain, { count: 110, area: 0.75, seconds: 3.6 }),
    ],
    zone: { tick: 'pool' },
  },
  swampserpent: {
    kit: 'mud',
    emblem: 'water_swirl',
    reach: 90,
    opener: 60,
    unfitted: true,
    cast: [
      step(coil, { count: 4, color: 'accent', height: 70, width: 11 }),
      step(geyser, { count: 4, color: 'mid', endColor: 'dark', height: 300, sprite: 'flame_05' }, 0.05),
      step(smoke, { count: 4, size: 50 }, 0.1),
    ],
  },
};
