// The redesigned supers of the shadow species.
import { cos, sin } from '../../../../core/exact-math';
import { lerp, TAU } from '../../../../core/numbers';
import { directDamage } from '../../../combat/damage';
import { nearestFoe } from '../../../combat/foes';
import { setStatus } from '../../../combat/statuses';
import { REGEN_DELAY } from '../../../constants';
import { showLine } from '../../../effects/attack-fx';
import type { SuperRow } from '../../../hooks/super-kit';
import { clampPoint } from '../../../world/bounds';
import { angleTo, pointAt } from '../../../world/geometry';
import { ahead, aimPoint, spotOf, targetOr } from '../../aiming';
import { blinkTo, lineDash, safeSpot, swap } from '../jumps';
import { addMinion } from '../minions';
import { skyMarker } from '../skyfall';
import { portal } from '../traps';
import { addZone2, endZone, zonesOf } from '../zones';

/**
 * Sets both the number of quills and the angle between them, a full turn divided by this.
 */
const QUILLS = 3;
/**
 * Counts the gaps, not the patches: the loop includes both ends, so five steps lay six patches.
 */
const TRAIL_STEPS = 5;
/** The ghosts cost this share of the caster's health; below `least` the cast is given back. */
const PHANTOM_PRICE = { share: 0.1, least: 0.2 };

// biome-ignore format: the numbers of one zone or minion read best side by side
export const SHADOW_SUPERS = {
  nightraven: {
    name: 'Murder of Crows', reach: 420, nv: 1,
    // The crows start 40 units behind the caster, 0.7 radians apart, and head out in a narrower
    // fan around the aim. Each strikes once, which makes three hits of 16 in the test.
    fn(state, caster) {
      setStatus(caster, { invisibleT: 1.5 });
      for (const side of [-1, 0, 1]) {
        addMinion(state, caster, {
          ...pointAt(caster, caster.aim + Math.PI + 0.7 * side, 40), a: caster.aim + 0.5 * side,
          kind: 'crow', ai: 'chase', once: true, vanishNoTarget: true, solid: false,
          r: 12, hp: 8, spd: 300, turn: 3, dmg: 16, every: 0.5, life: 4.5,
        });
      }
    },
  },
  shadowpanther: {
    name: 'Void Strike', reach: 560, nv: 1,
    fn(state, caster) {
      const foe = nearestFoe(state, caster, caster, 560);
      // The rift is laid before the dash or blink, while the caster still stands at its starting
      // point.
      addZone2(state, caster, 'field2', { r: 90, t: 1, pull: 30, vt: 'shadow', ex: { rift: 1 } });
      // With no foe within 560 the cast becomes a plain dash of 220, without cloak or blast.
      if (!foe) {
        lineDash(state, caster, 220);
        return;
      }
      // The aim has to turn first, because the landing point is measured along it: past the foe,
      // by both radii and 10 more. In the test a foe at 400 puts the caster at 462. The new aim
      // stays after the cast.
      caster.aim = angleTo(caster, foe);
      blinkTo(state, caster, pointAt(foe, caster.aim, caster.r + foe.r + 10));
      directDamage(state, caster, foe, 20, { slowT: 1.2 });
      setStatus(caster, { invisibleT: 1 });
      // A second hit follows the direct 20 after 0.2 seconds. It tracks the foe, so stepping aside
      // doesn't avoid it by itself.
      addZone2(state, caster, 'blast', {
        ...spotOf(foe), r: 60, delay: 0.2, t: 0.7, dmg: 25, track: foe.idx, vt: 'shadow', status: { slowT: 1.2 },
      });
    },
  },
  ashpanther: {
    name: 'Smoke Swap', reach: 340, nv: 1,
    fn(state, caster) {
      // Taken before the swap, since the smoke belongs where the caster stood, which is where the
      // swapped foe now stands. Cloak and smoke also come when the swap finds nobody.
      const start = spotOf(caster);
      const foe = swap(state, caster, { range: 340 });
      setStatus(caster, { invisibleT: 1.2 });
      addZone2(state, caster, 'field2', {
        ...start, r: 120, t: 3, dps: 12, status: { blindT: 1.5 }, vt: 'shadow', ex: { smoke: 1 },
      });
      if (foe) showLine(state, 'swapsmoke', start, foe, { idx: caster.idx });
    },
  },
  mistviper: {
    name: 'Hunting Mist', reach: 330, nv: 1,
    // The mist creeps at 100 a second, so distance costs damage: the test's foe, 336 away, wears
    // 20, which is two of the four seconds.
    fn(state, caster) {
      addZone2(state, caster, 'field', {
        r: 110, t: 4, chase: 100, dps: 10, vt: 'venom', status: { poisonedT: 2, slowT: 0.4 }, ex: { tail: 1 },
      });
    },
  },
  thornraven: {
    name: 'Quill Snare', reach: 520, nv: 1,
    fn(state, caster) {
      const { at } = targetOr(state, caster, 520, aimPoint(state, caster, 190));
      setStatus(caster, { damageReductionT: 1.5 });
      // The first quill lands on the caster's side of the target, and the oval is flatter in y
      // (80) than in x (95). The blasts overlap at the center, so a foe that stands still takes
      // all three, 111 in total. They don't track, so a moving foe can leave.
      for (let quill = 0; quill < QUILLS; quill++) {
        const angle = caster.aim + Math.PI + (quill * TAU) / QUILLS;
        skyMarker(state, caster, 'quill', quill, {
          ...clampPoint(state, { x: at.x + 95 * cos(angle), y: at.y + 80 * sin(angle) }),
          r: 85, delay: 0.8, dmg: 37, vt: 'shadow', status: { poisonedT: 3, slowT: 1.5 },
        });
      }
    },
  },
  voidwyrm: {
    name: 'Singularity', reach: 330, nv: 1,
    // Three active seconds at 18 and half a second of the closing burst at 70 make the 89 that the
    // test expects. The first zone gathers foes, the second throws them out.
    fn(state, caster) {
      addZone2(state, caster, 'field2', {
        ...aimPoint(state, caster, 190), r: 160, delay: 0.5, t: 3.5, pull: 120, dps: 18, vt: 'shadow', ex: { well: 1 },
        leave: { r: 160, t: 0.5, push: 240, dps: 70, vt: 'shadow', ex: { spit: 1 } },
      });
    },
  },
  gravemoth: {
    name: 'Lunar Sweep', reach: 520, nv: 1,
    fn(state, caster) {
      setStatus(caster, { slowT: 1.6 });
      // The sweep covers 1.22 radians between 0.5 and 1.4 seconds, and the caster's slow of 1.6
      // outlasts the beam. Both end angles come from the aim at the moment of the cast.
      addZone2(state, caster, 'beam', {
        follow: true, delay: 0.5, sweepT: 0.9, t: 1.5, a0: caster.aim - 0.61, a1: caster.aim + 0.61,
        len: 560, w: 40, hitDmg: 24, gap: 0.3, vt: 'shadow', status: { poisonedT: 2 },
      });
    },
  },
  emberveil: {
    name: 'Ember Trail', reach: 260, nv: 1,
    fn(state, caster) {
      setStatus(caster, { invincibleT: 0.7 });
      // The dash has already moved the caster when it returns the old position, so the loop can
      // lay fire between the two points. A full dash of 240 puts the patches 48 apart; a foe
      // between two of them burns in both, hence the wear of 72.
      const start = lineDash(state, caster, 240, { dmg: 55, hitR: 20, status: { burnT: 3 } });
      for (let patch = 0; patch <= TRAIL_STEPS; patch++) {
        const share = patch / TRAIL_STEPS;
        addZone2(state, caster, 'field', {
          x: lerp(start.x, caster.x, share), y: lerp(start.y, caster.y, share),
          r: 36, delay: 0.3, t: 3.3, dps: 12, vt: 'fire', status: { burnT: 1.5 }, ex: { ign: 1 },
        });
      }
    },
  },
  phantomfang: {
    name: 'Phantom Pack', reach: 380, nv: 1,
    fn(state, caster) {
      // The price is a tenth of the maximum, and the cast needs a fifth, so paying can't kill.
      // With a maximum of 1000, a caster at 199 is refused and one at 200 goes down to 100.
      if (caster.hp < caster.max * PHANTOM_PRICE.least) {
        // All three fields go back together, so a refused cast leaves a full charge that is ready
        // to use.
        caster.superReady = true;
        caster.superCharge = caster.superMax;
        caster.superActiveT = 0;
        return;
      }
      caster.hp -= caster.max * PHANTOM_PRICE.share;
      // Health is lowered directly here, not through a damage call, so the wait before
      // regeneration is set by hand.
      caster.regenDelay = REGEN_DELAY;
      for (const side of [-80, 80]) {
        addMinion(state, caster, {
          kind: 'ghost', ai: 'mirror', off: { fwd: 0, side }, r: 18, hp: 30, atk: 0.45, life: 6, solid: false,
        });
      }
    },
  },
  voidgale: {
    name: 'Rift Doors', reach: 320, nv: 1,
    fn(state, caster) {
      // The old pair goes first, so a recast moves the doors; ending them after the new pair is
      // made would close that as well.
      zonesOf(state, caster, 'portal').forEach(endZone);
      portal(state, caster, {
        a: safeSpot(state, { r: 44, type: caster.type }, ahead(caster, -85)),
        b: aimPoint(state, caster, 320),
        r: 44, t: 6, lockT: 0.6, vt: 'shadow', chip: { r: 80, dmg: 40, status: { slowT: 1.4 } },
      });
    },
  },
} satisfies Record<string, SuperRow>;
