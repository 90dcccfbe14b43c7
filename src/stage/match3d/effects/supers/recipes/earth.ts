// The looks of the earth species' supers, in both generations.

import {
  drop,
  geyser,
  petals,
  pool,
  rays,
  shock,
  smoke,
  sparkles,
  spikes,
  tentacles,
  trail,
  whirl,
} from '../primitives';
import { type CastRecipe, type RecipeTable, step } from '../types';

/** Irongrove's attack fires no shot: its thorn wall is a row of zones, and each grows iron thorns for its life. */
const THORN_WALL: CastRecipe['zone'] = {
  open: [
    step(spikes, {
      count: 4,
      ringShare: 0.45,
      height: 46,
      radius: 10,
      tilt: 0.4,
      base: 'mid',
      tip: 'hot',
      glow: 0.35,
      hold: 1.9,
      stagger: 0.02,
    }),
    step(smoke, { count: 2, size: 34 }),
  ],
};

/**
 * Using `satisfies` checks the table but keeps its exact keys. Steps of one cast are meant to
 * overlap: stonegolem's outer spikes start first, and its low inner chunks follow 0.05 seconds
 * later. Boulderawk's drop is set at -0.25, which is BOULDER.fallsFor with its sign turned, so the
 * landing falls on the moment the zone opens. Change the two together. Rootkin and irongrove use
 * the 'cage' mode, where a positive tilt is turned negative. The ringShare of 1.05 puts
 * irongrove's second ring just outside its cage. Its zone is the same THORN_WALL object that the
 * second generation uses.
 */
export const CLASSIC_EARTH = {
  rootkin: {
    kit: 'nature',
    reach: 110,
    cast: [
      step(tentacles, { count: 9, ringShare: 0.95, color: 'dark', reachShare: 0.55, height: 130, life: 1.8 }),
      step(spikes, {
        count: 8,
        mode: 'cage',
        ringShare: 0.95,
        height: 50,
        radius: 9,
        base: 'smoke',
        tip: 'mid',
        hold: 1.4,
      }),
      step(shock, { pulses: 2, reachShare: 1 }),
      step(petals, { count: 14, endColor: 'dark' }),
    ],
  },
  gravemoss: {
    kit: 'venom',
    reach: 175,
    cast: [
      step(shock, { reachShare: 1 }),
      step(spikes, {
        count: 9,
        ringShare: 0.8,
        chunk: true,
        height: 28,
        radius: 15,
        base: 'accent',
        tip: 'hot',
        hold: 1,
      }),
      step(sparkles, { count: 30, sprite: 'circle_05', color: 'accent', over: 0.8 }),
      step(smoke, { count: 12, ring: true, color: 'mid', size: 70 }),
      step(rays, { count: 8, color: 'mid', endColor: 'dark' }),
    ],
  },

  stonegolem: {
    kit: 'earth',
    reach: 190,
    rune: 'magic_01',
    cast: [
      step(spikes, { count: 12, ringShare: 0.88, height: 66, radius: 16, tilt: 0.4, hold: 0.6 }),
      step(
        spikes,
        { count: 7, ringShare: 0.5, chunk: true, height: 26, radius: 17, base: 'dark', tip: 'mid' },
        0.05,
      ),
      step(shock, { reachShare: 1 }),
      step(smoke, { count: 10, ring: true, size: 70 }),
      step(rays, { count: 9, color: 'dark', endColor: 'dark', shines: false, sprite: 'trace_02' }),
    ],
    zone: {
      burst: [
        step(shock, { pulses: 1, reachShare: 1 }),
        step(smoke, { count: 6, ring: true, size: 60 }),
        step(spikes, {
          count: 7,
          mode: 'cluster',
          ringShare: 0.95,
          chunk: true,
          height: 26,
          radius: 14,
          hold: 0.25,
        }),
      ],
    },
  },
  mudgolem: {
    kit: 'mud',
    reach: 165,
    opener: 60,
    cast: [
      step(smoke, { count: 6, size: 55, alpha: 0.6 }),
      step(sparkles, { count: 10, sprite: 'circle_03', color: 'accent', spread: 0.5 }),
    ],
    zone: {
      tick: 'pool',
      opensFromRadius: 100,
      open: [
        step(pool, { life: 6, glow: 0.2 }),
        step(spikes, {
          count: 10,
          ringShare: 0.95,
          chunk: true,
          height: 20,
          radius: 16,
          base: 'dark',
          tip: 'mid',
          hold: 4.5,
          glow: 0,
        }),
        step(geyser, { count: 6, height: 300 }, 0.1),
      ],
    },
  },
  irongrove: {
    kit: 'iron',
    reach: 100,
    cast: [
      step(spikes, {
        count: 12,
        mode: 'cage',
        ringShare: 1,
        height: 120,
        radius: 7,
        tilt: 0.4,
        hold: 1.6,
        stagger: 0.012,
      }),
      step(shock, { pulses: 2, reachShare: 1, color: 'accent' }),
      step(spikes, {
        count: 8,
        ringShare: 1.05,
        height: 34,
        radius: 9,
        tilt: 0.7,
        base: 'dark',
        tip: 'accent',
        hold: 1.6,
      }),
      step(smoke, { count: 6, ring: true, size: 50 }),
    ],
    zone: THORN_WALL,
  },
  boulderawk: {
    kit: 'earth',
    reach: 75,
    opener: 55,
    cast: [
      step(whirl, {
        seconds: 0.6,
        turns: 2.4,
        toShare: 0.9,
        arms: 2,
        sprite: 'dirt_01',
        shines: false,
        size: 20,
        lift: 90,
        alpha: 1,
      }),
      step(smoke, { count: 4, ring: true, size: 80 }),
    ],
    zone: {
      open: [step(drop, { radius: 60, height: 70 }, -0.25)],
      burst: [
        step(shock, { pulses: 2 }),
        step(rays, { count: 6, length: 120, color: 'mid', endColor: 'dark', shines: false }),
        step(smoke, { count: 6, ring: true, size: 100 }),
      ],
    },
  },
} satisfies RecipeTable;

/**
 * recipeOf returns a whole recipe from one generation and never merges two, so a recipe has to
 * carry everything it needs: stonegolem has no zone here although its classic recipe has one. Fans
 * are laid in rows of five, so counts in multiples of five fill them. Stonegolem's 15 spikes make
 * three rows, 0.85 radians to each side of the aim. Irongrove's 10 make two narrow rows, 0.15 to
 * each side, which at a reach of 120 stand 66 and 102 units out. Any thinning by vfx.count leaves
 * the last row short.
 */
export const SECOND_EARTH: RecipeTable = {
  boulderawk: {
    kit: 'earth',
    emblem: 'ear_dustring',
    reach: 75,
    opener: 55,
    unfitted: true,
    cast: [
      step(whirl, {
        seconds: 0.6,
        turns: 2.4,
        toShare: 0.9,
        arms: 2,
        color: 'mid',
        endColor: 'dark',
        sprite: 'dirt_01',
        shines: false,
        size: 15,
        lift: 30,
        alpha: 1,
      }),
    ],
    zone: { ownFlash: true, burst: [] },
  },
  gravemoss: {
    kit: 'venom',
    reach: 32,
    opener: 55,
    anticipation: 'leaves',
    cast: [
      step(sparkles, { count: 26, sprite: 'circle_05', color: 'accent', spread: 0.7, height: 60, over: 0.8 }),
      step(shock, { pulses: 2, reachShare: 1.3 }),
    ],
    zone: { tick: 'miasma' },
  },
  irongrove: {
    kit: 'iron',
    emblem: 'ear_rune',
    reach: 120,
    opener: 60,
    unfitted: true,
    cast: [
      step(spikes, {
        count: 10,
        mode: 'fan',
        spread: 0.3,
        height: 44,
        radius: 8,
        tilt: 0.7,
        tip: 'accent',
        hold: 0.35,
        stagger: 0.02,
      }),
      step(smoke, { count: 6, ring: true, size: 50 }),
    ],
    zone: THORN_WALL,
  },
  mudgolem: {
    kit: 'mud',
    reach: 165,
    opener: 60,
    unfitted: true,
    cast: [step(smoke, { count: 6, size: 55, alpha: 0.6 })],
    zone: {
      tick: 'mud',
      opensFromRadius: 100,
      open: [
        step(spikes, {
          count: 7,
          ringShare: 0.74,
          chunk: true,
          height: 14,
          radius: 9,
          base: 'dark',
          tip: 'mid',
          hold: 0.5,
          glow: 0,
        }),
      ],
    },
  },
  rootkin: {
    kit: 'nature',
    reach: 24,
    opener: 55,
    unfitted: true,
    cast: [step(trail, { width: 16, count: 6 }), step(petals, { count: 22, spread: 0.25, endColor: 'dark' })],
  },
  stonegolem: {
    kit: 'earth',
    reach: 130,
    opener: 70,
    unfitted: true,
    cast: [
      step(spikes, {
        count: 15,
        mode: 'fan',
        spread: 1.7,
        chunk: true,
        height: 22,
        radius: 13,
        hold: 0.4,
        stagger: 0.012,
      }),
      step(shock, { pulses: 2, reachShare: 1 }),
      step(smoke, { count: 9, ring: true, size: 60 }),
    ],
  },
};
