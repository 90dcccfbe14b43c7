// The looks of the fire species' supers, in both generations.
import {
  ashfall,
  drop,
  embers,
  fireball,
  firefall,
  geyser,
  pillars,
  pool,
  rays,
  shock,
  smoke,
  spray,
  trail,
  wings,
} from '../primitives';
import { type RecipeTable, step } from '../types';
import { FAN_OF_FIVE, NARROW_FAN } from './fans';

/**
 * Both generations of ashblaze point to this same array, so a change here, or to the array at run
 * time, shows in both.
 */
const ASH_CAST = [
  step(smoke, { count: 9, size: 70, alpha: 0.7 }),
  step(embers, { count: 16, color: 'accent', endColor: 'accent' }),
];

/**
 * Spread into the burst of both generations of ashblaze, where the steps around it differ: pillars
 * before and smoke after in the classic one, a firefall before in the second. The ashfall is set
 * 0.1 seconds after the shock and embers.
 */
const ASH_BLAST = [
  step(shock, { pulses: 2, color: 'accent' }),
  step(embers, { color: 'accent', endColor: 'accent', height: 220 }),
  step(ashfall, {}, 0.1),
];

/** Round puffs that shoot up one over the other. */
const STEAM_SPOUT = {
  sprite: 'smoke_05',
  height: 380,
  width: 62,
  stretch: 0,
  color: 'hot',
  endColor: 'hot',
  smoke: 0,
} as const;

/**
 * `satisfies` checks each recipe while keeping the exact keys, so that SECOND_FIRE can read the
 * cast of pyroclast without first testing that it exists. The rays of embergecko and steamdrake
 * take their headings from FAN_OF_FIVE and those of magmabull and pyroclast from NARROW_FAN, so
 * the streaks keep to the lists in fans.ts. Scorchtalon's trail names 'self' as its anchor, but
 * trail reads only the wind-up point and the centre. Cinderfox's twin strands, 30 wide, weave up
 * to 27 units to each side.
 */
export const CLASSIC_FIRE = {
  blazelion: {
    kit: 'fire',
    reach: 120,
    rune: 'magic_01',
    cast: [
      step(pillars, { count: 9, height: 270, radius: 30, ringShare: 0.95 }),
      step(
        spray,
        { count: 34, spread: 0.55, sprite: 'flame_02', speed: [420, 760], size: 34, endSize: 100 },
        0.02,
      ),
      step(rays, { count: 10, length: 190 }),
      step(embers, { count: 34, height: 150, over: 0.6 }, 0.15),
      step(smoke, { count: 7, size: 90 }, 0.4),
    ],
  },
  embergecko: {
    kit: 'magma',
    reach: 340,
    opener: 70,
    cast: [
      step(spray, {
        count: 22,
        sprite: 'dirt_01',
        color: 'accent',
        size: 26,
        endSize: 18,
        alpha: 1,
        lift: 220,
      }),
      step(rays, { aims: FAN_OF_FIVE, length: 300, color: 'accent' }),
      step(geyser, { count: 6, cone: 0.5, height: 300, color: 'accent' }, 0.05),
      step(embers, { count: 16, spread: 0.3 }, 0.2),
    ],
  },
  magmabull: {
    kit: 'magma',
    reach: 160,
    opener: 80,
    cast: [
      step(trail, { width: 44 }),
      step(rays, { aims: NARROW_FAN, length: 420, width: 22, color: 'accent' }),
      step(spray, { count: 18, spread: 0.16, sprite: 'flame_06', color: 'accent', endSize: 70 }),
      step(shock, { pulses: 2, reachShare: 0.6 }),
      step(smoke, { count: 6, ring: true, size: 60 }, 0.1),
    ],
  },
  steamdrake: {
    kit: 'steam',
    reach: 340,
    opener: 70,
    cast: [
      step(geyser, { ...STEAM_SPOUT, count: 3, cone: 0.5 }),
      step(spray, { count: 20, shines: false, endColor: 'dark', endSize: 70, alpha: 0.7 }),
      step(rays, { aims: FAN_OF_FIVE, length: 300, color: 'accent', endColor: 'accent' }),
      step(smoke, { count: 4, size: 60, alpha: 0.3 }, 0.3),
    ],
  },
  cinderfox: {
    kit: 'fire',
    reach: 100,
    opener: 70,
    cast: [
      step(trail, { width: 30, count: 16, twin: true, life: 0.8 }),
      step(embers, { count: 24 }, 0.1),
      step(pillars, { count: 3, ringShare: 0.55, height: 170, radius: 18 }),
    ],
  },
  lavabeast: {
    kit: 'magma',
    reach: 185,
    rune: 'magic_02',
    cast: [
      step(shock, { reachShare: 1 }),
      step(pool, { life: 2.2 }),
      step(geyser, { count: 7, height: 480, color: 'accent' }),
      step(rays, { count: 10, color: 'accent' }),
      step(pillars, { count: 7, height: 230, ringShare: 0.85 }, 0.05),
      step(embers, { count: 30, height: 200 }, 0.1),
      step(smoke, { count: 6 }, 0.3),
    ],
  },
  scorchtalon: {
    kit: 'fire',
    reach: 110,
    cast: [
      step(trail, { width: 34 }, 0, 'self'),
      step(wings, { span: 1.7 }),
      step(pillars, { count: 5, height: 180, radius: 20 }),
      step(shock, { pulses: 2, reachShare: 1 }),
      step(embers, { count: 22 }, 0.1),
    ],
  },
  ashblaze: {
    kit: 'ash',
    reach: 100,
    opener: 60,
    cast: ASH_CAST,
    zone: {
      tick: 'heat',
      open: [step(ashfall, { area: 0.4 })],
      burst: [
        step(pillars, { count: 6, color: 'accent', ringShare: 0.8, height: 260 }),
        ...ASH_BLAST,
        step(smoke, { count: 6, ring: true }, 0.1),
      ],
    },
  },
  pyroclast: {
    kit: 'magma',
    reach: 120,
    opener: 60,
    cast: [
      step(rays, { aims: NARROW_FAN, length: 220, color: 'accent' }),
      step(smoke, { count: 5, size: 60 }),
    ],
    zone: {
      tick: 'lava',
      open: [
        step(rays, { count: 9, color: 'accent' }),
        step(pool, { life: 6, glow: 0.8 }),
        step(geyser, { count: 5, color: 'accent', height: 360 }, 0.1),
        step(shock, { pulses: 2, reachShare: 1 }),
      ],
    },
  },
} satisfies RecipeTable;

/**
 * Has to stand after CLASSIC_FIRE, because pyroclast takes its cast from there while the module
 * loads, and a change to that cast shows in both generations. Lavabeast's boulder is set at -0.3
 * but falls for 0.25 seconds, so it lands 0.05 seconds before the zone opens. In steamdrake the
 * spread of STEAM_SPOUT comes first, so that the keys after it win if they ever share a name.
 * Magmabull's eight geysers have seven gaps of 0.11 between them, 0.77 seconds in all: count and
 * stagger together set how long the row takes, so adjust both to keep pace with the charge.
 */
export const SECOND_FIRE: RecipeTable = {
  ashblaze: {
    kit: 'ash',
    reach: 100,
    opener: 60,
    unfitted: true,
    cast: ASH_CAST,
    zone: {
      tick: 'heat',
      open: [step(ashfall, { area: 0.4 })],
      ownFlash: true,
      burst: [step(firefall), ...ASH_BLAST],
    },
  },
  blazelion: {
    kit: 'fire',
    // Open in the middle, where the lion and its cub fight.
    emblem: 'fire_ring',
    reach: 60,
    opener: 90,
    anticipation: 'flame',
    cast: [step(shock, { pulses: 1, reachShare: 3 }), step(embers, { count: 16, height: 200, spread: 1 })],
  },
  cinderfox: {
    kit: 'fire',
    reach: 90,
    opener: 60,
    unfitted: true,
    cast: [step(trail, { width: 20, twin: true }), step(embers, { count: 18 })],
    zone: {
      ownFlash: true,
      burst: [step(firefall), step(embers, { count: 22, spread: 1.2 })],
    },
  },
  embergecko: {
    kit: 'magma',
    reach: 55,
    cast: [
      step(spray, {
        count: 12,
        spread: 0.7,
        sprite: 'flame_02',
        speed: [380, 700],
        color: 'hot',
        endColor: 'mid',
      }),
      step(embers, { count: 10, height: 80 }),
    ],
    zone: {
      tick: 'arm',
      ownFlash: true,
      burst: [
        step(fireball),
        step(shock, { pulses: 2 }),
        step(embers, { count: 14, height: 120 }),
        step(rays, { count: 8, length: 90, color: 'hot', endColor: 'mid' }),
      ],
    },
  },
  lavabeast: {
    kit: 'magma',
    reach: 75,
    unfitted: true,
    cast: [step(shock, { pulses: 2 }), step(embers, { count: 26, height: 420, color: 'accent' })],
    zone: {
      open: [step(drop, { radius: 60, height: 60 }, -0.3)],
      ownFlash: true,
      burst: [
        step(firefall),
        step(shock, { pulses: 2, reachShare: 1.4 }),
        step(embers, { count: 14 }),
        step(smoke, { count: 4 }, 0.2),
      ],
    },
  },
  // The ground erupts behind the charge, as fast as it runs.
  magmabull: {
    kit: 'magma',
    emblem: 'fire_burst',
    reach: 430,
    opener: 80,
    unfitted: true,
    cast: [
      step(rays, { aims: NARROW_FAN, length: 420, width: 22, start: 20, color: 'accent' }),
      step(spray, { count: 18, spread: 0.16, sprite: 'flame_06', color: 'accent', endSize: 70 }),
      step(
        geyser,
        {
          count: 8,
          cone: 0.05,
          stagger: 0.11,
          height: 360,
          width: 26,
          color: 'accent',
          smoke: 0,
        },
        0.1,
      ),
    ],
    zone: {
      burst: [
        step(shock, { pulses: 3 }),
        step(rays, { count: 10, length: 150, color: 'accent' }),
        step(smoke, { count: 6, ring: true }),
      ],
    },
  },
  pyroclast: {
    kit: 'magma',
    reach: 120,
    opener: 60,
    unfitted: true,
    cast: CLASSIC_FIRE.pyroclast.cast,
    zone: {
      tick: 'lava',
      open: [
        step(rays, { count: 9, length: 100, color: 'accent' }),
        step(pool, { reach: 95, life: 6, glow: 0.8 }),
        step(geyser, { count: 5, spread: 0.6, color: 'accent', height: 360 }, 0.1),
      ],
      burst: [step(shock, { pulses: 2 }), step(embers, { count: 14, height: 260 })],
    },
  },
  scorchtalon: {
    kit: 'fire',
    reach: 90,
    opener: 70,
    cast: [
      step(wings, { span: 2.3 }),
      step(embers, { count: 22 }),
      step(shock, { pulses: 2, reachShare: 1.4 }),
    ],
    zone: {
      burst: [
        step(shock, { pulses: 2, reachShare: 1.35 }),
        step(pillars, { count: 7, ringShare: 1.15, height: 260 }),
        step(embers, { count: 24, height: 220, spread: 1.2 }),
      ],
    },
  },
  steamdrake: {
    kit: 'steam',
    emblem: 'water_foam',
    reach: 300,
    opener: 60,
    unfitted: true,
    cast: [
      step(geyser, { ...STEAM_SPOUT, count: 3, cone: 0.15, stagger: 0.18 }),
      step(smoke, { count: 3, size: 50, alpha: 0.25 }, 0.2),
    ],
    zone: { tick: 'heat' },
  },
};
