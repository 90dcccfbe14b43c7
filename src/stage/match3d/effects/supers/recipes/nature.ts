// The looks of the nature species' supers, in both generations.
import { dome, petals, rays, scythes, shock, sparkles, spikes, spray, trail } from '../primitives';
import { type RecipeTable, step } from '../types';

/** A sigil full of petals would outshine the ring under the own fighter. */
const CALM_DISC = 'circle_01';

/**
 * The table is checked with satisfies rather than annotated, so its keys stay certain:
 * SECOND_NATURE can read briarwing's cast without a test for undefined, and index.ts can spread
 * the table into a record that must hold every species. Deleting an entry therefore fails to
 * compile there. A step's delay is its third argument, which is why the late petals of thornstag's
 * burst pass empty options: they keep the primitive's defaults and start 0.05 after the spikes,
 * shock and rays. Where opener is set it gives the flash its own radius, smaller than the reach
 * for thornstag (80 against 170) but larger for briarwing (50 against 26).
 */
export const CLASSIC_NATURE = {
  thornstag: {
    kit: 'nature',
    reach: 170,
    opener: 80,
    rune: 'magic_01',
    cast: [
      step(dome, { reachShare: 0.6 }),
      step(spikes, {
        count: 9,
        mode: 'cage',
        ringShare: 0.42,
        height: 62,
        radius: 8,
        base: 'dark',
        tip: 'mid',
        hold: 1.3,
      }),
      step(petals, { count: 16 }),
      step(shock, { pulses: 1, reachShare: 1 }),
    ],
    zone: {
      burst: [
        step(spikes, {
          count: 16,
          ringShare: 0.8,
          height: 80,
          radius: 10,
          tilt: 0.8,
          base: 'dark',
          tip: 'mid',
          stagger: 0.005,
          hold: 0.5,
        }),
        step(shock, { pulses: 2, reachShare: 1 }),
        step(rays, { count: 10, sprite: 'trace_06' }),
        step(petals, {}, 0.05),
      ],
    },
  },
  leafmantis: {
    kit: 'venom',
    reach: 230,
    opener: 70,
    cast: [
      step(scythes, { size: 0.7 }),
      step(
        spray,
        {
          count: 16,
          spread: 0.7,
          color: 'mid',
          endColor: 'dark',
          shines: false,
          speed: [260, 480],
          endSize: 70,
          alpha: 0.6,
        },
        0.1,
      ),
      step(sparkles, { count: 14, color: 'accent', spread: 0.5 }, 0.1),
    ],
  },
  briarblade: {
    kit: 'nature',
    reach: 100,
    opener: 60,
    cast: [
      step(trail, { width: 22 }),
      step(scythes, { size: 1.3 }),
      step(spikes, {
        count: 8,
        mode: 'line',
        height: 46,
        radius: 7,
        tilt: 0.7,
        base: 'dark',
        tip: 'mid',
        hold: 0.5,
      }),
      step(petals, { count: 18, spread: 0.7, endColor: 'dark' }),
    ],
  },
  thornwolf: {
    kit: 'nature',
    reach: 100,
    opener: 70,
    cast: [
      step(trail, { width: 34, color: 'dark' }),
      step(spikes, {
        count: 16,
        mode: 'line',
        scatter: 36,
        height: 72,
        radius: 11,
        tilt: 0.45,
        base: 'dark',
        tip: 'hot',
        stagger: 0.015,
      }),
      step(shock, { pulses: 2, reachShare: 0.8 }),
    ],
  },
  briarwing: {
    kit: 'nature',
    reach: 26,
    opener: 50,
    cast: [
      step(petals, { count: 26, color: 'accent', endColor: 'hot' }),
      step(shock, { pulses: 2, reachShare: 3 }),
      step(sparkles, { count: 12, spread: 3, color: 'accent' }),
    ],
    zone: {
      tick: 'sentry',
      open: [
        step(spikes, {
          count: 6,
          ringShare: 0.5,
          height: 62,
          radius: 8,
          tilt: 0.35,
          base: 'dark',
          tip: 'accent',
          hold: 4.2,
          glow: 0.5,
        }),
      ],
    },
  },
} satisfies RecipeTable;

/**
 * While the switch is on, recipeOf looks here first and takes the classic recipe only for a
 * species that has no entry. An entry replaces the classic one whole; no field is filled in from
 * it. So thornstag, listed here without a zone, loses its classic burst, and briarwing, whose zone
 * has only a tick, loses the ring of spikes that opened it. Briarwing's cast is the very same
 * array as in the first generation, so a change to it shows in both. Thornwolf alone is not marked
 * unfitted: its steps are still moved and scaled by the species' fit.
 */
export const SECOND_NATURE: RecipeTable = {
  thornstag: {
    kit: 'nature',
    rune: CALM_DISC,
    emblem: 'nat_burst',
    reach: 150,
    opener: 65,
    unfitted: true,
    cast: [
      step(petals, { count: 7, spread: 0.35, endColor: 'hot' }),
      step(spikes, {
        count: 6,
        mode: 'fan',
        spread: 0.2,
        height: 22,
        radius: 5,
        tilt: 0.6,
        base: 'dark',
        tip: 'mid',
        hold: 0.2,
        stagger: 0.018,
      }),
      step(shock, { pulses: 1, reachShare: 0.55 }),
    ],
  },
  // What it becomes is drawn for as long as it lasts; this only bursts the bud.
  leafmantis: {
    kit: 'venom',
    rune: CALM_DISC,
    reach: 150,
    opener: 90,
    unfitted: true,
    cast: [
      step(petals, { count: 9, sprite: 'nat_leaf', size: 30, color: 'hot', endColor: 'mid' }),
      step(shock, { pulses: 1, reachShare: 0.8, color: 'hot' }),
    ],
  },
  briarblade: {
    kit: 'nature',
    rune: CALM_DISC,
    emblem: 'nat_burst',
    reach: 70,
    opener: 55,
    unfitted: true,
    cast: [
      step(scythes, { size: 1.6 }),
      step(petals, { count: 26, spread: 0.4, endColor: 'dark', sprite: 'nat_leaf', color: 'hot' }),
    ],
  },
  thornwolf: {
    kit: 'nature',
    rune: CALM_DISC,
    reach: 90,
    opener: 75,
    cast: [
      step(spikes, {
        count: 14,
        ringShare: 1.1,
        height: 100,
        radius: 14,
        tilt: 0.7,
        base: 'dark',
        tip: 'hot',
        stagger: 0.01,
      }),
      step(shock, { pulses: 3, reachShare: 1.9 }),
      step(petals, { count: 20, size: 32, endColor: 'dark' }),
    ],
  },
  briarwing: {
    kit: 'nature',
    rune: CALM_DISC,
    reach: 26,
    opener: 50,
    unfitted: true,
    cast: CLASSIC_NATURE.briarwing.cast,
    zone: { tick: 'sentry' },
  },
};
