// The first generation of supers, one for each species. Damage is before the caster's shards and ability.
import { cos, sin } from '../../core/exact-math';
import { lerp, TAU } from '../../core/numbers';
import type { SpeciesId } from '../../rules/creatures';
import { dashStrike } from '../attacks/dash-strike';
import { aoe, directDamage } from '../combat/damage';
import { heal, setStatus } from '../combat/statuses';
import { showFx } from '../effects/attack-fx';
import { addZone, zoneBurst } from '../effects/zones';
import type { SuperRow } from '../hooks/super-kit';
import { clampPoint } from '../world/bounds';
import { angleTo, distance, pointAt } from '../world/geometry';
import { aimPoint } from './aiming';
import { blastAhead, blinkToFoe, breathe, fan, leap, rush, shot, superTarget, voidPull, wave } from './moves';

/**
 * A row's `fn` is either written out here or built by a helper from `moves`. Those helpers run
 * once, when the module loads, so their option objects serve all later casts and must not be
 * altered by one. Times are in seconds and angles in radians. The `Record` type makes a species
 * without a row a compile error. A row without `nv` shows up as 0 in the `super` event.
 */
export const SUPERS: Readonly<Record<SpeciesId, SuperRow>> = {
  blazelion: {
    name: 'Fire Breath',
    // 25 a second comes to 0.83 a step, and to 100 for a foe that stays in the cone for all 4
    // seconds.
    fn(state, caster) {
      breathe(state, caster, {
        kind: 'firebreath',
        t: 4,
        coneLen: 210,
        half: 0.6,
        dps: 25,
        immuneInvinc: true,
        expire: { burnT: 4 },
      });
    },
  },
  aquaserpent: { name: 'Tidal Wave', fn: wave({ r: 62, spd: 300, waveBase: 70, wet: 5 }) },
  thornstag: {
    name: 'Thorn Burst',
    nv: 1,
    // The invincibility lasts exactly as long as the blast's delay, 1.6, so the caster is covered
    // until it goes off; change the two together. The zone follows the caster, and its `t` of 2
    // includes the delay, which leaves 0.4 afterwards.
    fn(state, caster) {
      setStatus(caster, { invincibleT: 1.6 });
      const shards = { n: 10, spd: 380, opts: { r: 8, dmg: 26, life: 0.55, poison: true } };
      addZone(state, caster, 'blast', {
        follow: true,
        r: 170,
        delay: 1.6,
        t: 2,
        dmg: 45,
        status: { slowT: 2 },
        shards,
      });
    },
  },
  voltfox: { name: 'Chain Lightning', fn: fan(3, 0.35, { type: 'storm', spd: 600, r: 9, dmg: 55, life: 3 }) },
  stonegolem: {
    name: 'Earthquake',
    nv: 1,
    // The protection of 2.6 outlasts the quake's 2.4 by a little, so the caster is covered for the
    // whole of it. The lifetime holds four intervals of 0.6.
    fn(state, caster) {
      setStatus(caster, { damageReductionT: 2.6 });
      addZone(state, caster, 'pulse', {
        follow: true,
        r: 190,
        t: 2.4,
        every: 0.6,
        pulseDmg: 100,
        status: { slowT: 1.8 },
        cd: 0.1,
      });
    },
  },
  nightraven: {
    name: 'Shadow Decoy',
    nv: 1,
    // The decoy has two radii: `r` for itself and the wider `boomR` for its explosion. The
    // caster's invisibility ends at 2.5, well before the decoy's 4 seconds are up.
    fn(state, caster) {
      setStatus(caster, { invisibleT: 2.5, nextShotMult: 2 });
      addZone(state, caster, 'decoy', { r: 90, t: 4, boomR: 150, boomDmg: 150, status: { slowT: 2.5 } });
    },
  },
  embergecko: { name: 'Magma Spray', fn: fan(5, 0.26, { type: 'fire', spd: 340, r: 9, dmg: 35, life: 3 }) },
  frostbear: { name: 'Glacier Leap', fn: leap({ reach: 200, r: 100, dmg: 20, status: { frozenT: 2 } }) },
  leafmantis: {
    name: 'Poison Mist',
    // The damage reduction covers the first 2 of the mist's 3 seconds, so the caster breathes the
    // last second without it.
    fn(state, caster) {
      const expire = { poisonedT: 5, slowT: 2 };
      breathe(state, caster, {
        kind: 'poisonmist',
        t: 3,
        coneLen: 230,
        half: 0.7,
        dps: 9,
        immuneInvinc: false,
        expire,
      });
      setStatus(caster, { damageReductionT: 2 });
    },
  },
  cryswolf: {
    name: 'Crystal Sanctuary',
    nv: 1,
    // One zone does both jobs, healing by `healFrac` and hurting by `dps`. It is not told to
    // follow, so the caster has to stay near it to profit.
    fn(state, caster) {
      addZone(state, caster, 'field', { r: 135, t: 4.5, healFrac: 0.09, dps: 11, status: { slowT: 0.5 } });
    },
  },
  shadowpanther: {
    name: 'Void Strike',
    nv: 1,
    fn(state, caster) {
      const foe = blinkToFoe(state, caster, 560);
      // With no foe to blink to, the caster dashes along instead, for 80 rather than 40 but
      // without slow, invisibility or burst. The return matters, since the lines below need a foe.
      if (!foe) {
        dashStrike(state, caster, { reach: 220, dmg: 80 });
        return;
      }
      directDamage(state, caster, foe, 40, { slowT: 1.2 });
      setStatus(caster, { invisibleT: 1 });
      zoneBurst(state, caster, foe.x, foe.y, 90);
    },
  },
  celestdragon: {
    name: 'Starfall',
    fn: shot({
      type: 'storm',
      r: 40,
      spd: 150,
      dmg: 130,
      life: 1.8,
      splashOnDie: true,
      splashDmg: 100,
      stunOnHit: 0.6,
    }),
  },
  magmabull: {
    name: 'Lava Charge',
    fn: shot({ type: 'fire', r: 22, spd: 420, dmg: 90, life: 1.1, pierce: true, burnOnHit: 3 }),
  },
  krakling: {
    name: 'Tentacle Snare',
    nv: 1,
    // The target is settled at the cast and copied into the zone, which neither follows nor
    // chases. A foe therefore has the 0.6 of the delay to walk out of the circle.
    fn(state, caster) {
      const target = superTarget(state, caster, { range: 520, ahead: 140 });
      setStatus(caster, { damageReductionT: 1.5 });
      addZone(state, caster, 'blast', {
        ...target,
        r: 100,
        delay: 0.6,
        t: 1.1,
        dmg: 36,
        status: { frozenT: 1.2 },
      });
    },
  },
  steamdrake: {
    name: 'Steam Geyser',
    fn: fan(5, 0.28, { type: 'fire', spd: 360, r: 8, dmg: 35, life: 3, burnOnHit: 3 }),
  },
  cinderfox: { name: 'Wildfire Rush', fn: rush({ reach: 220, dmg: 80, status: { burnT: 3 } }) },
  boltpyrax: { name: 'Thunder Dive', fn: leap({ reach: 180, r: 110, dmg: 90, status: { slowT: 2 } }) },
  lavabeast: {
    name: 'Magma Eruption',
    // The second `caster` is the centre of the circle. The 80 is scaled inside the call: 1.5 from
    // shards and 1.2 from ability make it 144.
    fn(state, caster) {
      aoe(state, caster, caster, { r: 185, dmg: 80, status: { burnT: 4 } });
    },
  },
  ashpanther: {
    name: 'Smoke Screen',
    nv: 1,
    // The covers run out one after another: invincibility at 1.2, damage reduction at 2.5,
    // invisibility at 3. The smoke itself stays for 5 seconds where it was laid.
    fn(state, caster) {
      setStatus(caster, { invisibleT: 3, invincibleT: 1.2, damageReductionT: 2.5, nextShotMult: 2 });
      addZone(state, caster, 'field', { r: 140, t: 5, dps: 34, status: { blindT: 1.5 } });
    },
  },
  tidewolf: {
    name: 'Riptide Surge',
    fn: wave({ r: 64, spd: 260, waveBase: 80, waveBaseVsFire: 80, wet: 6, waveKnock: true }),
  },
  glacieraptor: { name: 'Flash Freeze', fn: leap({ reach: 190, r: 112, dmg: 56, status: { frozenT: 1.8 } }) },
  mudgolem: {
    name: 'Quagmire',
    nv: 1,
    // The lifetime counts from the cast, so 0.3 of delay leaves 5 seconds of mud, or 120 damage to
    // a foe that never leaves.
    fn(state, caster) {
      const { x, y } = superTarget(state, caster, { range: 520, ahead: 170 });
      addZone(state, caster, 'field', { x, y, r: 165, delay: 0.3, t: 5.3, dps: 24, status: { slowT: 0.9 } });
    },
  },
  mistviper: {
    name: 'Hunting Mist',
    nv: 1,
    // No position is given, and `chase` moves the field. At 130 a second it needs about 2.2
    // seconds to bring a foe at 400 within its radius of 110: (400 - 110) / 130.
    fn(state, caster) {
      addZone(state, caster, 'field', {
        r: 110,
        t: 4,
        chase: 130,
        dps: 10,
        status: { poisonedT: 2, slowT: 0.4 },
      });
    },
  },
  voltstag: {
    name: 'Storm Burst',
    fn: fan(5, 0.3, { type: 'storm', spd: 400, r: 8, dmg: 55, life: 3, stunOnHit: 1 }),
  },
  irongrove: { name: 'Root Cage', fn: blastAhead({ ahead: 160, r: 100, dmg: 60, status: { slowT: 4 } }) },
  thornraven: {
    name: 'Quill Snare',
    nv: 1,
    fn(state, caster) {
      const target = superTarget(state, caster, { range: 520, ahead: 190 });
      setStatus(caster, { damageReductionT: 1.5 });
      // Three spots a third of a turn apart, the first on the side opposite the aim. With aim 0
      // they lie at (-95, 0), (47.5, -69) and (47.5, 69) from the target. The circles of 90
      // overlap in the middle, so a foe standing on the target takes all three, 195 in sum. Near
      // an edge the clamp pushes spots inward and changes the pattern.
      for (let k = 0; k < 3; k++) {
        const angle = caster.aim + Math.PI + (k * TAU) / 3;
        const spot = clampPoint(state, { x: target.x + 95 * cos(angle), y: target.y + 80 * sin(angle) });
        addZone(state, caster, 'blast', {
          ...spot,
          r: 90,
          delay: 0.8,
          t: 1.3,
          dmg: 65,
          status: { poisonedT: 3, slowT: 1.5 },
        });
      }
    },
  },
  boulderawk: {
    name: 'Avalanche',
    nv: 1,
    fn(state, caster) {
      const target = superTarget(state, caster, { range: 560, ahead: 260 });
      // Capped at 330, so a foe further off is approached but the line does not stretch to it.
      const reach = Math.min(distance(caster, target), 330);
      for (let k = 0; k < 5; k++) {
        // Five spots from 70 to `reach`, the last pushed 40 beyond. For a foe at 450, `reach` is
        // 330 and they fall at 70, 135, 200, 265 and 370. The last circle of 75 then touches 445,
        // which catches that foe by its body.
        const ahead = 70 + ((reach - 70) * k) / 4 + (k === 4 ? 40 : 0);
        const spot = clampPoint(state, pointAt(caster, angleTo(caster, target), ahead));
        // The blasts roll outward, one each quarter second from 0.5 to 1.5. Both numbers grow
        // alike, so each zone keeps 0.4 after its delay.
        const timing = { delay: 0.5 + 0.25 * k, t: 0.9 + 0.25 * k };
        addZone(state, caster, 'blast', { ...spot, ...timing, r: 75, dmg: 32, status: { slowT: 1.2 } });
      }
    },
  },
  voidwyrm: { name: 'Void Rift', fn: voidPull({ ahead: 190, r: 160, dmg: 68, status: { slowT: 3 } }) },
  gravemoth: {
    name: 'Death Ray',
    fn: shot({ type: 'shadow', r: 14, spd: 600, dmg: 70, life: 0.6, pierce: true, poison: true }),
  },
  scorchtalon: { name: 'Firestorm Dive', fn: leap({ reach: 200, r: 110, dmg: 85, status: { burnT: 4 } }) },
  thundermane: {
    name: 'Storm Totem',
    nv: 1,
    // `r` is the size of the totem and `range` how far it strikes. Set 70 ahead, it reaches 360
    // from the caster along the aim, less when an edge clamps the spot.
    fn(state, caster) {
      const totem = { r: 26, t: 4.5, range: 290, every: 0.7, pulseDmg: 8, status: { slowT: 0.6 } };
      addZone(state, caster, 'turret', { ...aimPoint(state, caster, 70), ...totem });
    },
  },
  emberveil: {
    name: 'Ember Trail',
    nv: 1,
    fn(state, caster) {
      // Copied before the dash, because the dash moves the caster and the trail needs both ends.
      const start = { x: caster.x, y: caster.y };
      setStatus(caster, { invincibleT: 0.7 });
      dashStrike(state, caster, { reach: 240, dmg: 55, status: { burnT: 3 }, hitPad: 20 });
      // Six fields, with both ends included. A full dash of 240 puts them 48 apart, and with a
      // radius of 40 they overlap into an unbroken trail; a shorter dash packs them closer.
      for (let k = 0; k <= 5; k++) {
        const spot = { x: lerp(start.x, caster.x, k / 5), y: lerp(start.y, caster.y, k / 5) };
        addZone(state, caster, 'field', {
          ...spot,
          r: 40,
          t: 3.5,
          dps: 17,
          vt: 'fire',
          status: { burnT: 1.5 },
        });
      }
    },
  },
  ashblaze: {
    name: 'Ashen Mark',
    nv: 1,
    // The mark stays at the spot chosen here and goes off after 1.1, while the caster is still
    // invisible until 2.5.
    fn(state, caster) {
      const target = superTarget(state, caster, { range: 520, ahead: 200 });
      setStatus(caster, { invisibleT: 2.5, nextShotMult: 2, nextShotBurn: true });
      addZone(state, caster, 'blast', {
        ...target,
        r: 100,
        delay: 1.1,
        t: 1.6,
        dmg: 80,
        vt: 'fire',
        status: { burnT: 4 },
      });
    },
  },
  torrentdrake: {
    name: 'Monsoon Breath',
    fn: fan(5, 0.28, { type: 'water', spd: 350, r: 9, dmg: 40, life: 3, wetOnHit: true, slowOnHit: 2 }),
  },
  briarblade: { name: 'Briar Rush', fn: rush({ reach: 200, dmg: 70, hitPad: 20 }) },
  thornwolf: { name: 'Thorn Surge', fn: rush({ reach: 210, dmg: 75, hitPad: 22 }) },
  shockglacer: {
    name: 'Blizzard Shock',
    fn: fan(5, 0.3, { type: 'water', spd: 380, r: 8, dmg: 45, life: 3, stunOnHit: 1 }),
  },
  swampserpent: { name: 'Mud Surge', fn: blastAhead({ ahead: 160, r: 110, dmg: 65, status: { slowT: 4 } }) },
  phantomfang: {
    name: 'Phantom Rush',
    nv: 1,
    fn(state, caster) {
      // Taken before the dash moves the caster: the delayed blast belongs to the place that was
      // left, not to the place of arrival. It is the stronger half, 150 against the dash's 115.
      const start = { x: caster.x, y: caster.y };
      dashStrike(state, caster, { reach: 230, dmg: 115, status: { slowT: 1.2 }, hitPad: 22 });
      addZone(state, caster, 'blast', {
        ...start,
        r: 115,
        delay: 1.1,
        t: 1.6,
        dmg: 150,
        status: { slowT: 1.5 },
      });
    },
  },
  sparkhorn: {
    name: 'Lightning Stampede',
    fn: rush({ reach: 215, dmg: 85, status: { frozenT: 1 }, hitPad: 22 }),
  },
  rootkin: { name: 'Iron Root Cage', fn: blastAhead({ ahead: 140, r: 110, dmg: 55, status: { slowT: 5 } }) },
  briarwing: {
    name: 'Bramble Sentry',
    nv: 1,
    // Same reach as Storm Totem, 60 + 300 = 360 from the caster, but with fewer and harder
    // strikes.
    fn(state, caster) {
      const sentry = {
        r: 26,
        t: 4.5,
        range: 300,
        every: 1.1,
        pulseDmg: 26,
        status: { poisonedT: 3, slowT: 1.2 },
      };
      addZone(state, caster, 'turret', { ...aimPoint(state, caster, 60), ...sentry });
    },
  },
  galestrike: {
    name: 'Gale Cyclone',
    nv: 1,
    fn(state, caster) {
      const cyclone = { r: 205, t: 2.6, every: 0.5, pulseDmg: 22, kb: -50, status: { slowT: 0.8 } };
      addZone(state, caster, 'pulse', { ...cyclone, follow: true, cd: 0.1 });
    },
  },
  voidgale: { name: 'Event Horizon', fn: voidPull({ ahead: 160, r: 175, dmg: 92, status: { slowT: 4 } }) },
  gravemoss: {
    name: 'Spore Bloom',
    nv: 1,
    // The heal is 14% of the caster's maximum, 140 of 1000, whether or not a foe was hit. The
    // radius 175 stands twice, for the damage and for the picture, and both must change together.
    fn(state, caster) {
      aoe(state, caster, caster, { r: 175, dmg: 95, status: { poisonedT: 5 } });
      setStatus(caster, { damageReductionT: 2 });
      heal(caster, caster.max * 0.14);
      showFx(state, 'bloom', caster, { idx: caster.idx, r: 175 });
    },
  },
  pyroclast: {
    name: 'Lava Pool',
    nv: 1,
    fn(state, caster) {
      const { x, y } = superTarget(state, caster, { range: 520, ahead: 190 });
      addZone(state, caster, 'field', {
        x,
        y,
        r: 120,
        delay: 0.4,
        t: 5.5,
        dps: 17,
        status: { burnT: 1, slowT: 0.5 },
      });
    },
  },
};
