// The redesigned supers of the water species, and of the one ice species.
import { setStatus } from '../../../combat/statuses';
import type { SuperRow } from '../../../hooks/super-kit';
import { superSpawn } from '../../../shots/spawn';
import type { FollowUpZone } from '../../../types';
import { angleTo } from '../../../world/geometry';
import { ahead, aimPoint, targetOr } from '../../aiming';
import { throwCatch } from '../links';
import { addMinion } from '../minions';
import { skyfall } from '../skyfall';
import { addZone2 } from '../zones';

// biome-ignore format: the numbers of one zone or minion read best side by side
export const WATER_SUPERS = {
  aquaserpent: {
    name: 'Tidal Wave', reach: 520,
    // The wave doesn't weaken with distance: the test's foes at 300 and 700 both take 70.
    fn(state, caster) {
      superSpawn(state, caster, caster.aim, {
        wave: true, type: 'water', r: 62, spd: 300, life: 8, waveBase: 70, wet: 5, waveKnock: true,
      });
    },
  },
  krakling: {
    name: 'Tentacle Snare', reach: 520, nv: 1,
    fn(state, caster) {
      // Without a foe in range, the snare closes at the aim point and tracks nobody.
      const { foe, at } = targetOr(state, caster, 520, aimPoint(state, caster, 140));
      const inkPool = { r: 100, t: 1.5, status: { slowT: 0.3 }, vt: 'ink' };
      // Three stages are nested by leave: blast, drag, ink pool. The drag's lane points from the
      // target to the caster as they stood at the cast, and half a second at 240 moves a foe up to
      // 120 units; in the test it goes from 400 to about 285.
      const drag: FollowUpZone = {
        r: 110, t: 0.5, push: 240, lane: { a: angleTo(at, caster), len: 150, w: 180 },
        type: 'ink', vt: 'ink', leave: inkPool,
      };
      setStatus(caster, { damageReductionT: 1.5 });
      addZone2(state, caster, 'blast', {
        ...at, r: 100, delay: 0.6, t: 1.1, dmg: 36, status: { frozenT: 1.2 }, track: foe?.idx, vt: 'ink', leave: drag,
      });
    },
  },
  tidewolf: {
    name: 'Undertow', reach: 300,
    // The slow and the allies' haste last just 0.2 seconds, so they fade soon after leaving the
    // pool, while the wetness stays for 3.
    fn(state, caster) {
      addZone2(state, caster, 'field2', {
        ...aimPoint(state, caster, 260), r: 150, t: 5, delay: 0.1, dps: 8,
        status: { slowT: 0.2, wetT: 3 }, ally: { hasteT: 0.2 }, swirl: 18, vt: 'water',
      });
    },
  },
  glacieraptor: {
    name: 'Mirror Shard', reach: 300, nv: 1,
    fn(state, caster) {
      // The spacing of 62 is twice the radius of 31, so the three shards touch and form a wall 186
      // wide. Change both together, or gaps open.
      for (const side of [-62, 0, 62]) {
        addMinion(state, caster, {
          ...ahead(caster, 150, side), kind: 'post', ai: 'static', r: 31, hp: 40, life: 5,
          reflect: true, blocks: true, type: 'ice',
        });
      }
    },
  },
  torrentdrake: {
    name: 'Monsoon Cloud', reach: 340,
    // The cloud drifts about 342 units in its 3.8 active seconds. A foe that stands still is left
    // behind, so the test expects 40, not the full 53.
    fn(state, caster) {
      addZone2(state, caster, 'field2', {
        ...aimPoint(state, caster, 200), r: 130, t: 4, delay: 0.2, dps: 14,
        status: { slowT: 0.2, wetT: 3 }, mobile: { a: caster.aim, spd: 90 }, vt: 'water',
      });
    },
  },
  swampserpent: {
    name: 'Serpent Toss', reach: 280,
    // The turning speed is half a circle divided by swingT, so the foe is carried from the front
    // to the back. In the test it ends 90 behind the caster. Keep the two 0.7s equal.
    fn(state, caster) {
      throwCatch(state, caster, {
        spd: 480, r: 14, range: 300, dmg: 40, type: 'nature',
        link: { mode: 'swing', rad: 90, swingT: 0.7, w: Math.PI / 0.7, fling: 220, t: 1.5 },
      });
    },
  },
  frostbear: {
    name: 'Hailstorm', reach: 360,
    // Ten stones fall from 0.55 to 2.71 seconds, 0.24 apart. The scatter's stream is built from
    // seed, caster and tick, so the same cast in the same match repeats exactly.
    fn(state, caster) {
      skyfall(state, caster, {
        center: aimPoint(state, caster, 300), pattern: 'scatter', n: 10, size: 200,
        r: 38, delay: 0.55, stagger: 0.24, dmg: 22, status: { slowT: 0.8 }, vt: 'ice', fall: 'hail',
        leave: { r: 30, t: 1, status: { slowT: 0.3 }, vt: 'ice' },
      });
    },
  },
} satisfies Record<string, SuperRow>;
