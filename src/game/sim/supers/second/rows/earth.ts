// The redesigned supers of the earth species.
import { TAU } from '../../../../core/numbers';
import { directDamage } from '../../../combat/damage';
import { setStatus } from '../../../combat/statuses';
import type { SuperRow } from '../../../hooks/super-kit';
import { clampPoint } from '../../../world/bounds';
import { angleTo, distance, pointAt } from '../../../world/geometry';
import { ahead, targetOr } from '../../aiming';
import { throwCatch } from '../links';
import { addMinion } from '../minions';
import { skyMarker } from '../skyfall';
import { addZone2 } from '../zones';

const ROCK = { r: 75, dmg: 24, status: { slowT: 1.2 } };
const LAST_ROCK = { r: 110, dmg: 50, status: { slowT: 1.2, dizzyT: 0.5 } };
const AVALANCHE = [ROCK, ROCK, ROCK, ROCK, LAST_ROCK];
const CAGE_POSTS = 8;
const MUSHROOMS = 3;

// biome-ignore format: the numbers of one zone or minion read best side by side
export const EARTH_SUPERS = {
  stonegolem: {
    name: 'Rampart', reach: 200, nv: 1,
    fn(state, caster) {
      setStatus(caster, { damageReductionT: 1.5 });
      // The three posts stand 130 out and 0.7 radians apart, which puts neighbours about 89 from
      // each other. With a radius of 40 each, the gap between them is about 9.
      for (const turn of [-0.7, 0, 0.7]) {
        addMinion(state, caster, {
          ...pointAt(caster, caster.aim + turn, 130), kind: 'post', ai: 'static', wall: true,
          r: 40, hp: 80, life: 6, vt: 'earth',
        });
      }
    },
  },
  mudgolem: {
    name: 'Quagmire', reach: 520, nv: 1,
    fn(state, caster) {
      // Without a target within 520 the mud lands 170 ahead of the caster, so the cast is never
      // wasted.
      const { at } = targetOr(state, caster, 520, ahead(caster, 170));
      addZone2(state, caster, 'field2', {
        ...at, r: 165, delay: 0.3, t: 5.3, dps: 24, pull: 40, vt: 'mud', status: { slowT: 0.9 },
      });
    },
  },
  irongrove: {
    name: 'Iron Cage', reach: 520, nv: 1,
    fn(state, caster) {
      const { foe, at } = targetOr(state, caster, 520, ahead(caster, 190));
      if (foe) directDamage(state, caster, foe, 30);
      // Eight posts at a radius of 120 stand about 92 apart, leaving gaps of about 60 between
      // their edges. The 60 health is still subject to the static limit in `addMinion`.
      for (let post = 0; post < CAGE_POSTS; post++) {
        addMinion(state, caster, {
          ...pointAt(at, caster.aim + (post * TAU) / CAGE_POSTS, 120), kind: 'post', ai: 'static', wall: true,
          r: 16, hp: 60, life: 4.5, cage: { ...at, r: 124 }, vt: 'iron',
        });
      }
    },
  },
  boulderawk: {
    name: 'Avalanche', reach: 330, nv: 1,
    fn(state, caster) {
      const { at } = targetOr(state, caster, 560, ahead(caster, 260));
      // A target is sought as far as 560, but the rocks only run 330 that way; a farther one
      // merely sets the heading.
      const heading = angleTo(caster, at);
      const reach = Math.min(distance(caster, at), 330);
      AVALANCHE.forEach((rock, index) => {
        // At the full reach of 330 the rocks fall at 70, 135, 200, 265 and 370, the last pushed 40
        // further. It is recognized by identity, so it must stay the same object as in
        // `AVALANCHE`.
        const along = 70 + ((reach - 70) * index) / 4 + (rock === LAST_ROCK ? 40 : 0);
        // Each rock lands 0.25 after the one before, from 0.5 to 1.5, so the row rolls away from
        // the caster. Clamping keeps the far ones inside the arena.
        skyMarker(state, caster, 'rock', index, {
          ...clampPoint(state, pointAt(caster, heading, along)), ...rock, delay: 0.5 + 0.25 * index, vt: 'earth',
          leave: { r: 40, t: 0.4, dps: 30, mobile: { a: heading, spd: 225 }, vt: 'earth' },
        });
      });
    },
  },
  rootkin: {
    name: 'Root Lasso', reach: 360, nv: 1,
    fn(state, caster) {
      // The catch lives for range over speed, about 0.69 seconds. The pull and the root happen
      // later, in the steps of the link it leaves on a hit.
      throwCatch(state, caster, {
        spd: 520, r: 10, range: 360, dmg: 25, type: 'earth', link: { mode: 'pull', pullSpd: 380, stopD: 70, root: 1 },
      });
    },
  },
  gravemoss: {
    name: 'Mushroom Patch', reach: 200, nv: 1,
    fn(state, caster) {
      const center = ahead(caster, 120);
      for (let mushroom = 0; mushroom < MUSHROOMS; mushroom++) {
        // A radius of 110 over the root of 3, about 63.5, makes a triangle with sides of 110.
        // These are static but not walls, so they use up the owner's places for ordinary minions,
        // and a new cast evicts older ones.
        addMinion(state, caster, {
          ...pointAt(center, caster.aim + (mushroom * TAU) / MUSHROOMS, 110 / Math.sqrt(3)),
          kind: 'shroom', ai: 'static', r: 16, hp: Math.round(caster.max * 0.1), life: 7, every: 1.5, vt: 'venom',
          pulse: {
            range: 160,
            zone: { r: 70, t: 1.2, dps: 12, vt: 'venom', status: { poisonedT: 2 } },
            heal: { r: 90, frac: 0.03 },
          },
        });
      }
    },
  },
} satisfies Record<string, SuperRow>;
