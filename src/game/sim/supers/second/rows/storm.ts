// The redesigned supers of the storm species.

import type { SuperRow } from '../../../hooks/super-kit';
import { distance } from '../../../world/geometry';
import { ahead, aimPoint, foeInCone, spotOf } from '../../aiming';
import { chainShot } from '../chains';
import { addMinion } from '../minions';
import { MARKER_LINGER, skyfall, skyMarker } from '../skyfall';
import { thrownMark } from '../traps';
import { addZone2 } from '../zones';

/** When each point of the ring is struck: in the order in which one draws a star. */
const STAR_TURNS = [0, 3, 1, 4, 2];

// biome-ignore format: the numbers of one zone or minion read best side by side
export const STORM_SUPERS = {
  voltfox: {
    name: 'Chain Lightning', reach: 600,
    // Two hops allow three hits: 45, 34, 26. The test's foes stand 200 apart, within the hop
    // radius of 260, and the fourth is left alone.
    fn(state, caster) {
      chainShot(state, caster, { hops: 2, hopR: 260, spd: 600, r: 10, dmg: 45, type: 'storm', falloff: 0.75 });
    },
  },
  cryswolf: {
    name: 'Crystal Sanctuary', reach: 160, nv: 1,
    // Each pulse lays a zone of 0.52 seconds every 0.5, so the small overlap keeps the field free
    // of gaps.
    fn(state, caster) {
      addMinion(state, caster, {
        kind: 'totem', ai: 'static', r: 22, hp: 70, life: 5, every: 0.5, type: 'frost',
        pulse: {
          range: 135,
          zone: { r: 135, t: 0.52, dps: 10, status: { slowT: 0.2 }, vt: 'frost' },
          heal: { r: 135, frac: 0.05 },
        },
      });
    },
  },
  celestdragon: {
    name: 'Starfall', reach: 380,
    fn(state, caster) {
      // Kept, because the ring and the final star share it.
      const center = aimPoint(state, caster, 320);
      const ring = skyfall(state, caster, {
        center, pattern: 'ring5', size: 150, r: 60, delay: 0.9, dmg: 40, status: { frozenT: 0.3 }, vt: 'storm', fall: 'star',
      });
      // The ring is struck at 0.9, 1.35, 1.05, 1.5 and 1.2 seconds in index order. The marker
      // budget can make the list shorter than five, which the loop allows.
      ring.forEach((marker, index) => {
        marker.delay += 0.15 * STAR_TURNS[index];
        // Both lifetimes were worked out from the old delay and have to follow the new one.
        // Otherwise the marker struck at 1.5 seconds would run out at 1.4, before its impact.
        marker.maxT = marker.delay + MARKER_LINGER;
        marker.t = marker.maxT;
      });
      // The closing star comes 0.2 seconds after the last of the ring and takes index 5, following
      // 0 to 4. It is placed directly, so the marker budget doesn't hold it back.
      skyMarker(state, caster, 'star', 5, { ...center, r: 60, delay: 1.7, dmg: 35, vt: 'storm' });
    },
  },
  boltpyrax: {
    name: 'Bolt Step', reach: 420,
    fn(state, caster) {
      // The foe sets only how far the mark flies, not the direction, which stays the caster's aim.
      // A foe 360 ahead and 80 aside gives a distance of 369, and the blast radius covers the
      // rest.
      const foe = foeInCone(state, caster, 420, 0.6);
      thrownMark(state, caster, {
        dist: foe ? distance(caster, foe) : 300, flightT: 0.25, hangT: 0.15, vt: 'storm',
        arr: { r: 80, dmg: 70, status: { frozenT: 0.5 } },
      });
    },
  },
  voltstag: {
    name: 'Static Fence', reach: 300, nv: 1,
    fn(state, caster) {
      const [start, end] = [65, -65].map((side) => {
        const place = ahead(caster, 150, side);
        const post = addMinion(state, caster, {
          ...place, kind: 'post', ai: 'static', r: 16, hp: 50, life: 5, blocks: true, type: 'storm',
        });
        // If no post could be added, the planned place stands in for it, so the fence still has
        // two ends, 130 apart.
        return spotOf(post ?? place);
      });
      // The fence ends with the posts at 5 seconds. Less the delay of 0.3, that is 4.7 * 48, about
      // 226 for a foe that stays in it.
      addZone2(state, caster, 'fence', {
        ...start, x2: end.x, y2: end.y, w: 24, t: 5, delay: 0.3, dps: 48, status: { slowT: 0.3 }, vt: 'storm',
      });
    },
  },
  thundermane: {
    name: 'Storm Totem', reach: 290, nv: 1,
    fn(state, caster) {
      addMinion(state, caster, {
        ...aimPoint(state, caster, 70), kind: 'turret', ai: 'static', r: 24, hp: 55, life: 4.5, every: 0.65, type: 'storm',
        pulse: { range: 290, dmg: 11, status: { slowT: 0.6 } },
      });
    },
  },
  shockglacer: {
    name: 'Cryo Bubble', reach: 300,
    // No status is given here, yet the test expects foes to be slowed, so that comes from the zone
    // itself. The wear is 3.9 * 6, about 23.
    fn(state, caster) {
      addZone2(state, caster, 'field2', {
        ...aimPoint(state, caster, 260), r: 140, t: 4, delay: 0.1, dps: 6, timeScale: 0.4, vt: 'ice',
      });
    },
  },
  sparkhorn: {
    name: 'Spirit Herd', reach: 560,
    fn(state, caster) {
      // Each runner covers about 598 units (520 * 1.15), and only the middle one freezes.
      for (const turn of [-0.35, 0, 0.35]) {
        addMinion(state, caster, {
          a: caster.aim + turn, kind: 'herd', ai: 'lane', spd: 520, r: 24, hp: 30, dmg: 40, life: 1.15,
          solid: false, type: 'storm', status: turn === 0 ? { frozenT: 0.5 } : undefined,
        });
      }
    },
  },
  galestrike: {
    name: 'Twister', reach: 320, nv: 1,
    fn(state, caster) {
      // Both zones share place, timing and drift, so they travel as one: the wide one draws foes
      // in, the small core wears them down. Only the core leaves the closing push, so it comes
      // once.
      const twister = { ...aimPoint(state, caster, 150), t: 4, delay: 0.2, mobile: { a: caster.aim, spd: 140 }, vt: 'gale' };
      addZone2(state, caster, 'field2', { ...twister, r: 130, pull: 100, swirl: 24 });
      addZone2(state, caster, 'field2', { ...twister, r: 50, dps: 18, leave: { r: 70, t: 0.65, push: 215, vt: 'gale' } });
    },
  },
} satisfies Record<string, SuperRow>;
