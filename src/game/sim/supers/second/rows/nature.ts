// The redesigned supers of the nature species.
import type { SuperRow } from '../../../hooks/super-kit';
import { aimPoint } from '../../aiming';
import { chainShot } from '../chains';
import { applyForm } from '../forms';
import { throwCatch } from '../links';
import { addMinion } from '../minions';

// biome-ignore format: the numbers of one zone or minion read best side by side
export const NATURE_SUPERS = {
  thornstag: {
    name: 'Vine Snare', reach: 320, nv: 1,
    // The throws themselves do no damage; the 40 comes when a leash snaps, so the test expects
    // hits of 0, 0 and 40. At full range the outer two are about 64 units aside.
    fn(state, caster) {
      for (const turn of [-0.2, 0, 0.2]) {
        throwCatch(state, caster, {
          angle: caster.aim + turn, spd: 520, r: 10, range: 320, dmg: 0,
          link: { mode: 'leash', len: 200, t: 2.5, snapDmg: 40 },
        });
      }
    },
  },
  leafmantis: {
    name: 'Predator Form', reach: 330, nv: 1,
    fn(state, caster) {
      applyForm(state, caster, { t: 5, takenMul: 1.15, factors: { r: 1.1, speed: 1.2, projDmg: 1.4, reload: 0.85 } });
    },
  },
  briarblade: {
    name: 'Razor Leaf', reach: 520, nv: 1,
    // Four hops make up to five hits, each 0.8 of the one before: 50, 40, 32, 26, 21.
    fn(state, caster) {
      chainShot(state, caster, { hops: 4, hopR: 240, spd: 520, r: 12, dmg: 50, falloff: 0.8 });
    },
  },
  thornwolf: {
    name: 'Dire Form', reach: 260, nv: 1,
    fn(state, caster) {
      applyForm(state, caster, { t: 6, takenMul: 0.75, factors: { r: 1.2, speed: 0.92, projDmg: 1.4, range: 1.25 } });
    },
  },
  briarwing: {
    name: 'Bramble Sentry', reach: 300, nv: 1,
    // A slow of 1.2 seconds outlasts the 1.1 between pulses, so a foe that stays in range remains
    // slowed. The test counts four pulses in the sentry's life.
    fn(state, caster) {
      addMinion(state, caster, {
        ...aimPoint(state, caster, 60), kind: 'turret', ai: 'static', r: 20, hp: 55, life: 4.5, every: 1.1,
        pulse: { range: 300, dmg: 24, status: { poisonedT: 3, slowT: 1.2 } },
      });
    },
  },
} satisfies Record<string, SuperRow>;
