// The looks of the shadow species' supers, in both generations.
import { featherBurst } from '../crows';
import {
  claw,
  coil,
  embers,
  lance,
  pillars,
  quills,
  rays,
  rift,
  runes,
  shock,
  smoke,
  sparkles,
  spikes,
  trail,
  whirl,
  wings,
} from '../primitives';
import { type RecipeTable, step } from '../types';
import { FAN_OF_THREE } from './fans';

/**
 * Shared by the two whirls of voidgale, which both start at delay 0, so their arms run for the
 * same 1.3 seconds through the same 1.6 turns and read as one gale in two layers. Change the
 * timing here, not in one of the steps, or the layers drift apart. Each step spreads this first
 * and then adds its own colour and size, 84 for the dark layer and 52 for the hot one; a key
 * written after the spread would win over the one here. The const assertion keeps the sprite a
 * literal name, where a plain string would not pass as a sprite.
 */
const GALE_ARMS = {
  seconds: 1.3,
  arms: 4,
  turns: 1.6,
  fromShare: 0.25,
  inward: true,
  sprite: 'slash_02',
} as const;

/**
 * Delays under a zone's open count from the moment it is armed, so a negative one plays during the
 * arming. Phantomfang's runes have -1.1: with an arming time of 1.5 they would start at 0.4, and
 * with their life of 1.2 they last until 0.1 past the arming. Changing either number alone moves
 * that end. Its rift in the cast passes a delay of 0 only to reach the fourth argument, which sets
 * it where the caster stood during the wind-up instead of at the recipe's own anchor. Voidwyrm and
 * voidgale play all their steps ahead, 190 and 160 along the aim. SECOND_SHADOW spreads thornraven
 * from here.
 */
export const CLASSIC_SHADOW = {
  emberveil: {
    kit: 'ghost',
    reach: 55,
    cast: [
      step(trail, { width: 26, twin: true, color: 'accent' }),
      step(pillars, { count: 3, height: 150, radius: 14 }),
    ],
    zone: {
      tick: 'flames',
      open: [step(pillars, { count: 1, ringShare: 0, height: 130, radius: 20, color: 'accent' })],
    },
  },
  mistviper: {
    kit: 'venom',
    reach: 110,
    opener: 70,
    cast: [
      step(coil, { count: 4, height: 70, width: 11 }),
      step(smoke, { count: 5, color: 'hot', size: 44, alpha: 0.2 }),
      step(sparkles, { count: 8, sprite: 'circle_03' }),
    ],
    zone: { tick: 'miasma' },
  },

  nightraven: {
    kit: 'shadow',
    reach: 150,
    opener: 70,
    cast: [
      step(whirl, {
        seconds: 0.6,
        toShare: 0.6,
        sprite: 'slash_01',
        shines: false,
        size: 22,
        lift: 110,
        alpha: 1,
      }),
      step(quills, { count: 10, length: 120 }),
      step(shock, { pulses: 1, reachShare: 0.6 }),
      step(smoke, { count: 6, size: 60, alpha: 0.6 }),
      step(sparkles, { count: 10, color: 'accent', spread: 0.6 }, 0.1),
    ],
    zone: {
      tick: 'decoy',
      burst: [
        step(rift, { seconds: 0.7 }),
        step(shock, { pulses: 2, reachShare: 1 }),
        step(quills, { count: 20 }),
      ],
    },
  },
  shadowpanther: {
    kit: 'shadow',
    reach: 100,
    opener: 60,
    cast: [
      step(claw),
      step(rift, { reach: 55, seconds: 0.6 }),
      step(shock, { pulses: 1, reachShare: 0.9, color: 'accent' }),
      step(rays, { count: 6, color: 'accent' }),
    ],
  },
  ashpanther: {
    kit: 'ash',
    reach: 140,
    cast: [
      step(smoke, { count: 12, ring: true, color: 'mid', alpha: 0.8 }),
      step(shock, { pulses: 2, reachShare: 1, color: 'dark' }),
      step(embers, { count: 26, color: 'accent', endColor: 'accent' }),
      step(smoke, { count: 8, color: 'dark', size: 100, alpha: 0.6 }, 0.2),
    ],
    zone: { tick: 'smoke' },
  },
  thornraven: {
    kit: 'shadow',
    reach: 90,
    opener: 55,
    cast: [
      step(quills, { count: 12, aims: FAN_OF_THREE, length: 260 }),
      step(shock, { pulses: 1, reachShare: 0.8 }),
    ],
    zone: {
      open: [step(rays, { count: 6, color: 'accent', sprite: 'trace_06' }, -0.5)],
      burst: [
        step(spikes, {
          count: 9,
          mode: 'cluster',
          height: 80,
          radius: 7,
          base: 'dark',
          tip: 'accent',
          stagger: 0.008,
          hold: 0.6,
        }),
        step(quills, { count: 9 }),
        step(shock, { pulses: 1, reachShare: 1 }),
      ],
    },
  },
  voidwyrm: {
    kit: 'shadow',
    reach: 160,
    opener: 90,
    anchor: 'ahead',
    distance: 190,
    cast: [
      step(rift, { seconds: 1.2 }),
      step(shock, { pulses: 2, reachShare: 1 }),
      step(rays, { count: 7, color: 'dark', endColor: 'dark', shines: false, width: 20, sprite: 'trace_02' }),
      step(sparkles, { color: 'accent' }, 0.2),
    ],
  },
  // A cold gale that winds into one small eye, so that it is not taken for voidwyrm's rift.
  voidgale: {
    kit: 'frost',
    reach: 175,
    opener: 80,
    anchor: 'ahead',
    distance: 160,
    cast: [
      step(rift, { seconds: 1.5, reach: 70, spin: -7 }),
      step(whirl, { ...GALE_ARMS, color: 'dark', size: 84, shines: false }),
      step(whirl, { ...GALE_ARMS, color: 'hot', endColor: 'mid', size: 52 }),
      step(shock, { pulses: 1, reachShare: 1 }),
    ],
  },
  gravemoth: {
    kit: 'shadow',
    reach: 130,
    opener: 60,
    cast: [
      step(wings, { span: 0.6, feather: 'slash_01' }),
      step(lance, { length: 400, width: 34, color: 'accent' }),
      step(sparkles, { sprite: 'circle_05', spread: 0.7 }, 0.1),
      step(shock, { pulses: 1, reachShare: 0.6 }),
    ],
  },
  phantomfang: {
    kit: 'shadow',
    reach: 115,
    opener: 60,
    cast: [
      step(trail, { width: 28, twin: true }),
      step(spikes, {
        count: 10,
        mode: 'line',
        height: 52,
        radius: 8,
        tilt: -0.6,
        scatter: 40,
        base: 'hot',
        tip: 'accent',
        hold: 0.4,
      }),
      step(rift, { reach: 55, seconds: 1.1 }, 0, 'from'),
    ],
    zone: {
      open: [step(runes, { reachShare: 1.45, life: 1.2, sprite: 'magic_05' }, -1.1)],
      burst: [
        step(rift, { seconds: 0.6 }),
        step(shock, { reachShare: 1 }),
        step(rays, { count: 10, color: 'accent' }),
      ],
    },
  },
} satisfies RecipeTable;

/**
 * Thornraven is a copy of the classic recipe with two fields replaced. They must follow the
 * spread, or the classic reach of 90 would overwrite the 85; opener, cast and zone come through
 * unchanged and stay shared with the first generation. Voidwyrm has no anchor, yet its distance is
 * needed, because its one step asks for "ahead" by itself. Voidgale uses three places in one cast:
 * equal rifts open together where the caster stood and 320 along the aim, and 0.2 later the
 * sparkles play at the caster. Its distance thus sets the far rift only. Shadowpanther's second
 * claw follows the first by 0.2, turned by 0.8.
 */
export const SECOND_SHADOW: RecipeTable = {
  nightraven: {
    kit: 'shadow',
    reach: 110,
    opener: 60,
    unfitted: true,
    cast: [step(featherBurst), step(shock, { pulses: 1, reachShare: 0.8, color: 'accent' })],
  },
  shadowpanther: {
    kit: 'shadow',
    emblem: 'sha_claws',
    reach: 100,
    opener: 50,
    cast: [
      step(claw),
      step(claw, { color: 'mid', turn: 0.8 }, 0.2),
      step(rays, { count: 6, color: 'accent' }),
    ],
    zone: { tick: 'smoke' },
  },
  ashpanther: {
    kit: 'ash',
    reach: 120,
    opener: 70,
    unfitted: true,
    cast: [
      step(smoke, { count: 5, color: 'hot', size: 130, alpha: 0.5, soft: true }, 0, 'from'),
      step(smoke, { count: 8, ring: true, color: 'dark', size: 130, alpha: 0.35, soft: true }),
      step(smoke, { count: 8, ring: true, color: 'hot', size: 90, alpha: 0.6, soft: true }),
      step(shock, { pulses: 2, reachShare: 0.7, color: 'accent' }),
      step(embers, { count: 20, color: 'accent', endColor: 'accent' }),
    ],
    zone: { tick: 'smoke' },
  },
  mistviper: {
    kit: 'venom',
    reach: 110,
    opener: 70,
    unfitted: true,
    cast: [
      step(smoke, { count: 5, ring: true, color: 'hot', size: 44, alpha: 0.2 }),
      step(sparkles, { count: 8, sprite: 'circle_03' }),
    ],
    zone: { tick: 'miasma' },
  },
  thornraven: { ...CLASSIC_SHADOW.thornraven, reach: 85, unfitted: true },
  // The flash stays with the caster: its glow would fill the pit that opens ahead.
  voidwyrm: {
    kit: 'shadow',
    reach: 160,
    opener: 60,
    distance: 190,
    unfitted: true,
    cast: [step(sparkles, { color: 'accent', count: 12 }, 0.2, 'ahead')],
  },
  voidgale: {
    kit: 'shadow',
    emblem: 'sha_vortex',
    reach: 70,
    opener: 50,
    unfitted: true,
    anchor: 'self',
    distance: 320,
    cast: [
      step(rift, { reach: 60, seconds: 0.9 }, 0, 'from'),
      step(rift, { reach: 60, seconds: 0.9 }, 0, 'ahead'),
      step(sparkles, { count: 16, color: 'accent', endColor: 'hot', sprite: 'star_06' }, 0.2),
    ],
  },
  gravemoth: {
    kit: 'shadow',
    reach: 130,
    opener: 60,
    unfitted: true,
    cast: [
      step(wings, { span: 0.65, feather: 'slash_01' }),
      step(sparkles, { count: 26, sprite: 'circle_05' }, 0.1),
      step(shock, { pulses: 2, reachShare: 0.7, color: 'hot' }),
    ],
    zone: { tick: 'arm' },
  },
  emberveil: {
    kit: 'ghost',
    emblem: 'sha_flames',
    reach: 55,
    unfitted: true,
    cast: [
      step(trail, { width: 26, twin: true, color: 'accent' }),
      step(pillars, { count: 3, height: 150, radius: 14 }),
    ],
    zone: { tick: 'flames' },
  },
  phantomfang: {
    kit: 'shadow',
    emblem: 'sha_flames',
    reach: 100,
    opener: 50,
    cast: [
      step(rift, { seconds: 0.8 }, 0, 'self'),
      step(shock, { pulses: 3, reachShare: 1.5, color: 'hot' }),
      step(sparkles, { count: 14, sprite: 'sha_wisp', endColor: 'hot', spread: 1.4, height: 40 }, 0.1),
      step(smoke, { count: 6, ring: true, color: 'dark' }),
    ],
  },
};
