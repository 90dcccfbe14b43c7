// The redesigned supers of the fire species.
import { setStatus } from '../../../combat/statuses';
import type { SuperRow } from '../../../hooks/super-kit';
import { superSpawn } from '../../../shots/spawn';
import { pointAt } from '../../../world/geometry';
import { ahead, aimPoint, pathProbe, targetOr } from '../../aiming';
import { safeSpot } from '../jumps';
import { addMinion } from '../minions';
import { skyfall, skyMarker } from '../skyfall';
import { returnMark, thrownMark } from '../traps';
import { addZone2, endZone, zonesOf } from '../zones';

/**
 * Each turn is in radians off the caster's aim, with its own distance, so the mines lie in a bowed
 * fan 1.5 radians wide. With an aim of 0, the third one lands near x +291, y +74, just where
 * supers.test.ts puts its foe.
 */
const MINE_FAN = [
  { turn: -0.75, distance: 180 },
  { turn: -0.25, distance: 240 },
  { turn: 0.25, distance: 300 },
  { turn: 0.75, distance: 240 },
];

// biome-ignore format: the numbers of one zone or minion read best side by side
export const FIRE_SUPERS = {
  blazelion: {
    name: 'Pride Call', reach: 260, nv: 1,
    // The cubs appear level with the caster, 60 to either side. Their health follows the caster's
    // maximum: 1000 gives cubs of 110.
    fn(state, caster) {
      for (const side of [-60, 60]) {
        addMinion(state, caster, {
          ...ahead(caster, 0, side), kind: 'cub', ai: 'chase', hp: Math.round(caster.max * 0.11),
          spd: 220, turn: 5, dmg: 14, every: 0.8, life: 10, statusEvery: { n: 3, status: { burnT: 2 } }, vt: 'fire',
        });
      }
    },
  },
  embergecko: {
    name: 'Magma Mines', reach: 300, nv: 1,
    // Old mines must end before the new ones are laid: a recast then leaves one fan, while the
    // reverse order would end the new mines too.
    fn(state, caster) {
      zonesOf(state, caster, 'mine').forEach(endZone);
      for (const { turn, distance } of MINE_FAN) {
        const place = safeSpot(state, { r: 14, type: caster.type }, pointAt(caster, caster.aim + turn, distance));
        addZone2(state, caster, 'mine', {
          ...place, r: 55, hitR: 20, delay: 1.1, t: 9.1, vt: 'fire',
          payload: { r: 85, dmg: 50, status: { burnT: 2 } }, ex: { lob: 0.5 },
        });
      }
    },
  },
  magmabull: {
    name: 'Lava Charge', reach: 460,
    // The shot flies 420 * 1.1 = 462 units, and the probe below checks that same length, so a
    // change to speed or life has to be carried over to it.
    fn(state, caster) {
      superSpawn(state, caster, caster.aim, {
        type: 'fire', shape: 'super', r: 22, spd: 420, dmg: 90, life: 1.1, pierce: true, burnOnHit: 3,
      });
      // The blast comes only if the path is blocked. Foes don't count as a block: the test has two
      // of them in the lane and expects no burst. The delay of 1.1 is the full flight time, even
      // when the blocked point is near.
      const { at, hit } = pathProbe(state, caster, 462);
      if (!hit) return;
      addZone2(state, caster, 'blast', { ...at, r: 60, delay: 1.1, t: 1.5, dmg: 45, vt: 'fire', status: { frozenT: 0.8 } });
    },
  },
  steamdrake: {
    name: 'Pressure Vent', reach: 300, nv: 1,
    // The push runs along the lane at 220 a second. The test's foe, 106 ahead, is out past the end
    // after about a second, hence a wear of 12 and a final place near 330.
    fn(state, caster) {
      addZone2(state, caster, 'field2', {
        r: 10, delay: 0.5, t: 3.5, push: 220, dps: 12, timeScale: 0.6,
        lane: { a: caster.aim, len: 300, w: 90 }, vt: 'steam', status: { slowT: 0.3 },
      });
    },
  },
  cinderfox: {
    name: 'Wisp Blink', reach: 380, nv: 1,
    fn(state, caster) {
      thrownMark(state, caster, { dist: 380, arr: { r: 90, dmg: 60, status: { burnT: 3 } }, vt: 'fire' });
    },
  },
  lavabeast: {
    name: 'Meteor Shower', reach: 330, nv: 1,
    // Dividing by the square root of 3 turns a side into a radius: the impacts lie 140 apart,
    // about 81 from the center. Turning the pattern by half a circle puts the first meteor on the
    // caster's side; the others follow at 1.2 and 1.5 seconds.
    fn(state, caster) {
      skyfall(state, caster, {
        center: aimPoint(state, caster, 300), pattern: 'triangle3', size: 140 / Math.sqrt(3), a: caster.aim + Math.PI,
        r: 75, delay: 0.9, stagger: 0.3, dmg: 55, status: { burnT: 3 }, vt: 'magma', fall: 'meteor',
        leave: { r: 50, t: 2, dps: 10, vt: 'magma', status: { burnT: 1 } },
      });
    },
  },
  scorchtalon: {
    name: 'Phoenix Mark', reach: 200, nv: 1,
    fn(state, caster) {
      returnMark(state, caster, {
        delay: 3, dep: { r: 90, dmg: 40 }, arr: { r: 100, dmg: 50, status: { burnT: 3 } }, vt: 'fire',
      });
    },
  },
  ashblaze: {
    name: 'Ashen Mark', reach: 520, nv: 1,
    fn(state, caster) {
      // Without a foe in range the blast falls 200 ahead and tracks nobody, as foe is then
      // undefined.
      const { foe, at } = targetOr(state, caster, 520, ahead(caster, 200));
      setStatus(caster, { invisibleT: 2.5, nextShotMult: 2, nextShotBurn: true });
      addZone2(state, caster, 'blast', {
        ...at, r: 100, delay: 1.1, t: 1.6, dmg: 70, vt: 'fire', status: { burnT: 4 }, track: foe?.idx,
        leave: { mode: 'blast', r: 60, delay: 0.4, t: 0.9, dmg: 25, vt: 'fire', status: { burnT: 2 } },
      });
    },
  },
  pyroclast: {
    name: 'Lava Pool', reach: 520, nv: 1,
    fn(state, caster) {
      const { foe, at } = targetOr(state, caster, 520, ahead(caster, 190));
      addZone2(state, caster, 'field2', {
        ...at, r: 120, growTo: 170, delay: 0.4, t: 5.9, dps: 17, vt: 'magma', status: { burnT: 1, slowT: 0.5 },
      });
      // The embers follow the foe while the pool stays where it was laid. The last one lands at
      // 4.9 seconds and is gone at 5.4, before the pool ends at 5.9.
      [1.9, 3.4, 4.9].forEach((delay, index) => {
        skyMarker(state, caster, 'ember', index, {
          ...at, r: 40, delay, dmg: 40, vt: 'magma', status: { burnT: 1 }, track: foe?.idx,
        });
      });
    },
  },
} satisfies Record<string, SuperRow>;
