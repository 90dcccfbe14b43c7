// One press of each species' own attack, as the game ships it: its rhythm, and all that it puts into the world.
import { expect, it } from 'vitest';
import { atan2 } from '../../core/exact-math';
import { shapeDmgMult } from '../../rules/combat';
import { SPECIES_IDS, type SpeciesId } from '../../rules/creatures';
import { ORIGIN, type Range, range } from '../testing/range';
import { length } from '../world/geometry';
import { fireBasicAttack } from './fire';
import { tickPhasedAttack } from './phased';

/** Fields of a shot or a zone, and those that `thingsIn` derives. */
type Thing = Record<string, number | string | boolean>;
/**
 * What a row expects after one press: the range, the `fireCd` then running, the full clip, of
 * which one shot is gone, and `refillSec`. The damage factor is not compared itself; the test
 * divides by it to choose `projDmg`. For `leafmantis` that means range 330, fireCd 0.34, ammo 1 of
 * 2 and refillSec 2.2.
 */
type Rhythm = [range: number, reload: number, clip: number, refill: number, damageFactor: number];

/** Every species is given this shot speed, and the strength that makes its shot's damage 100. */
const S = 500;
/**
 * Shared by the first four rows, which add their own fields to it. Speed 1.575 means 787.5 units a
 * second at S.
 */
const BOOMERANG = { shape: 'boomerang', dmg: 100, hitR: 20, speed: 1.5 * 1.05, pierce: true };

const count = (n: number) => Array.from({ length: n }, (_, i) => i);
/**
 * Expected speed and life of a shot that covers `reach` world units and then lives `spare` seconds
 * longer: 235 at speed 1.15 takes 235 / 575, about 0.41 s. The arithmetic is restated here, so a
 * change in the attack code shows up as a failure. Mind the order: the game's `flight` takes the
 * spare time before the reach.
 */
const flight = (speed: number, reach: number, spare = 0) => ({ speed, life: reach / (speed * S) + spare });
/**
 * Copies of one shot at evenly spaced angles around the aim: three at 0.36 give -0.36, 0 and 0.36.
 * They run from the lowest angle up, which has to be the firing order, as the lists are compared
 * position by position.
 */
const fan = (n: number, step: number, shot: Thing) =>
  count(n).map((i) => ({ ...shot, angle: (i - (n - 1) / 2) * step }));
/**
 * Changes only the middle shot, where `more` wins over equal names: in `swampserpent` it gets
 * speed 0.5 instead of 0.45. The count must be odd; with an even one the middle index is a half
 * and no shot is changed.
 */
const middle = (shots: Thing[], more: Thing) =>
  shots.map((shot, i) => (i === (shots.length - 1) / 2 ? { ...shot, ...more } : shot));
/**
 * Radius, seconds, damage a second and slow, as fields on the shot that will leave the puddle. A 0
 * is compared too: the field must then be 0 and not absent.
 */
const puddle = (puddleR: number, puddleT: number, puddleDps: number, puddleSlow: number) => ({
  puddleOnDie: true,
  puddleR,
  puddleT,
  puddleDps,
  puddleSlow,
});

// biome-ignore format: one species a row
const ATTACKS: Record<SpeciesId, [Rhythm, (R: number) => object[]]> = {
  leafmantis: [[330, 0.34, 2, 2.2, 0.97], (R) =>
    [{ ...BOOMERANG, life: (2 * R) / (1.05 * S) + 1.9, boomOut: R, boomHover: 0.5, retMul: 0, markOnHit: 0 }]],
  phantomfang: [[360, 0.36, 2, 2.4, 0.91], (R) =>
    [{ ...BOOMERANG, boomOut: R, boomHover: 0, retMul: 1.5, markOnHit: 4, markBonus: 0.6 }]],
  cinderfox: [[330, 0.3, 2, 2.2, 1.09], (R) =>
    [{ ...BOOMERANG, boomOut: R, burnOnHit: 2, slowOnHit: 0.7, turnMine: 80 }]],
  tidewolf: [[300, 0.4, 2, 2.4, 0.28], (R) =>
    [{ ...BOOMERANG, boomOut: R }, { shape: 'wave', dmg: 60, ...flight(0.5, R + 60), waveMaxR: 34, wetOnHit: true, pierce: true }]],
  thornraven: [[300, 0.5, 2, 2.6, 0.16], () =>
    count(6).map((i) => ({ shape: 'quillring', dmg: 100, poison: true, orbit: 2, orbitSpeed: 8, quillT: 0.5 + 0.05 * i, quillSpd: 1.3 * S }))],
  ashblaze: [[300, 0.7, 2, 2.6, 0.99], (R) =>
    [...count(4).map((i) => ({ shape: 'halo', dmg: 50, orbit: 2.6, burnOnHit: 1, haloT: 0.9 + 0.06 * i, haloBlast: 90 })), { dmg: 100, r: 8, ...flight(0.9, R, 0.05), burnOnHit: 2 }]],
  thundermane: [[200, 0.5, 2, 2.4, 4], () =>
    count(4).map(() => ({ dmg: 60, orbit: 2.4, splitT: 0.5, splitN: 3, splitSpd: 0.9 * S, splitLife: 0.55, splitDmg: 25, splitR: 12, splitArc: 0.9 }))],
  gravemoth: [[260, 0.32, 3, 2.3, 0.34], () =>
    [{ shape: 'sporemine', dmg: 50, speed: 0.7, life: 4, decel: 1.8, poison: true, sporeN: 4, sporeDmg: 70, sporeLife: 1.4 }]],
  mistviper: [[340, 0.26, 3, 2, 0.36], (R) =>
    fan(3, 0.09, { dmg: 100, hitR: 8, ...flight(1.38, R, 0.05), poison: true, slowOnHit: 0.8, venomMark: 3, venomBurst: 220 })],
  thornstag: [[280, 0.34, 2, 2.6, 1.5], () =>
    count(3).map((i) => ({ shape: 'rootline', dmg: 80, r: 26, ahead: 70 + 85 * i, life: 2.54 + 0.12 * i, armT: 0.04 + 0.06 * i, slowOnHit: 1.4, pierce: true }))],
  briarblade: [[200, 0.4, 2, 3, 2.72], () =>
    [{ aside: -70, wireDmg: 50, wireSlow: 0.8 }, { aside: 70 }].map((mine) => ({ ...mine, shape: 'thornmine', dmg: 130, r: 18, ahead: 150, life: 4, poison: true }))],
  frostbear: [[260, 0.6, 2, 2.8, 1.75], () =>
    [-1, 0, 1].map((side) => ({ shape: 'stomp', dmg: 60, r: 26, ahead: 150, aside: 62 * side, life: 2.2 + 0.12 * Math.abs(side), slowOnHit: 1.3, splitN: 4, splitDmg: 30 }))],
  irongrove: [[190, 0.7, 2, 3, 0.84], () =>
    [...count(4).map((i) => ({ mode: 'field', dps: 80, r: 32, ahead: 45 + 55 * i })), ...count(5).map((i) => ({ mode: 'field', dps: 80, r: 30, ahead: 150, aside: 46 * (i - 2) }))]],
  blazelion: [[235, 0.16, 3, 1.5, 0.91], (R) =>
    [{ shape: 'swipe', dmg: 100, r: 15, hitR: 26, ...flight(1.15, R) }]],
  thornwolf: [[300, 0.4, 2, 2.4, 1.23], (R) =>
    fan(3, 0.36, { shape: 'clawslash', dmg: 90, r: 12, ...flight(0.82, R / 2), poison: true })],
  shadowpanther: [[280, 0.45, 2, 2.4, 3.36], () =>
    [{ shape: 'shadowpool', dmg: 30, r: 30, speed: 0, life: 1.6, slowOnHit: 1.2 }, { shape: 'pounceclaw', dmg: 140, r: 35, speed: 0.9, life: 0.32, pierce: true }]],
  magmabull: [[215, 0.32, 2, 2.8, 1.16], () =>
    [{ shape: 'antler', dmg: 100, life: 0.4, kbDist: 115, followOwner: true }, ...count(4).map((i) => ({ mode: 'blast', dmg: 35, r: 48, ahead: 70 + 90 * i }))]],
  briarwing: [[320, 0.5, 2, 2.6, 1.32], () =>
    fan(5, 0.175, { shape: 'wingblade', dmg: 80, speed: 1.1, life: 2.4, bounces: 2, poison: true }).map((feather, i) => ({ ...feather, decel: 0.9 * (i % 2 ? 1.15 : 0.85) }))],
  nightraven: [[380, 0.3, 3, 2, 0.92], (R) =>
    [-1, 1].map((side) => ({ shape: 'feather', dmg: 90, angle: 0.2 * side, curve: -side, ...flight(1.15, R, 0.15), splitT: 0.4, splitN: 3, splitArc: 0.9, splitDmg: 55 }))],
  ashpanther: [[300, 0.4, 2, 2.6, 2.88], () =>
    [{ dmg: 50, speed: 0.62, life: 0.6, poison: true, splitT: 0.55, splitN: 6, splitDmg: 60, splitSpd: 0.9 * S, splitLife: 1.8, splitDecel: 2.2, splitPierce: true }]],
  voidwyrm: [[300, 0.5, 2, 3, 2.54], () =>
    [{ dmg: 60, r: 10, speed: 0.55, life: 2.6, decel: 1.2, voidRift: true, splashDmg: 140 }]],
  emberveil: [[280, 0.4, 2, 2.6, 2.16], (R) =>
    middle(fan(3, 0.3, { shape: 'veil', dmg: 60, ...flight(0.65, 0.72 * R, 0.1), burnOnHit: 1 }), { splitShape: 'veilbloom', splitN: 1, splitDmg: 110, splitR: 34, splitLife: 2 })],
  voidgale: [[360, 0.4, 3, 2.2, 0.48], (R) =>
    [{ angle: -0.3, splitShape: 'voidnode', splitDmg: 90, splitR: 30, splitLife: 1.2, splitKeep: true }, { angle: 0.3, splitN: 0 }].map((lance) => ({ ...lance, shape: 'voidlance', dmg: 100, ...flight(1.6, R, 0.05), curveT: R / 2 / (1.6 * S) }))],
  steamdrake: [[360, 0.26, 3, 2.1, 2.32], (R) =>
    [{ shape: 'twin', dmg: 80, r: 6, hitR: 11, ...flight(1.1, R, 0.05), markOnHit: 4, markBonus: 0.6 }]],
  voltstag: [[420, 0.4, 2, 2.3, 1.5], (R) =>
    [{ shape: 'bolt', dmg: 80, r: 5, hitR: 11, ...flight(4.5, R, 0.05), markOnHit: 4, markBonus: 0.6 }]],
  embergecko: [[300, 0.34, 2, 2.4, 0.98], (R) =>
    [{ dmg: 100, r: 11, ...flight(0.65, R, 0.1), splashDmg: 50, ...puddle(34, 1.2, 8, 0.4), puddleBlast: 90 }]],
  gravemoss: [[260, 0.4, 2, 2.6, 4], (R) =>
    [{ dmg: 100, r: 8, ...flight(0.5, R, 0.1), poison: true, ...puddle(60, 1.6, 6, 0), puddlePoison: true, puddleBlast: 70 }]],
  mudgolem: [[280, 0.44, 2, 2.8, 1.77], (R) =>
    [{ dmg: 100, r: 13, ...flight(0.5, R, 0.1), ...puddle(70, 2.2, 3, 0.7), puddleBlast: 0, puddlePull: 60 }]],
  pyroclast: [[330, 0.42, 2, 2.8, 0.82], () =>
    [{ meteDmg: 130, meterR: 52, speed: 0.52, airOnly: true, burnOnHit: 3, splitN: 3, splitSpread: 0.55, splitDmg: 35, splitPool: true }]],
  lavabeast: [[250, 0.42, 2, 2.8, 2.79], (R) =>
    [{ dmg: 140, r: 14, ...flight(0.42, R, 0.1), splitN: 5, splitSpread: 0, splitDmg: 30, splitBurn: 2, splitPool: false }]],
  boulderawk: [[340, 0.5, 2, 3, 1.59], (R) =>
    count(3).map((i) => ({ shape: 'drop', meteDmg: 210, meterR: 48, lx: ORIGIN.x + R + 80 * i, ...flight(1.2, 150 + 110 * i), ...puddle(48, 2.4, 0, 0.45) }))],
  celestdragon: [[360, 0.7, 2, 2.8, 0.62], () =>
    middle(fan(3, 0.22, { shape: 'meteor', meteDmg: 80, meterR: 54, speed: 0.55 * 1.12, airOnly: true }), puddle(60, 2, 4, 0.5))],
  scorchtalon: [[330, 0.36, 2, 2.4, 1.8], (R) =>
    [{ dmg: 100, r: 8, ...flight(1.5, 2.2 * R), pierce: true, burnOnHit: 2, bounces: 2 }]],
  glacieraptor: [[300, 0.3, 2, 2.2, 1.58], (R) =>
    fan(3, 0.28, { shape: 'frostclaw', dmg: 85, hitR: 9, ...flight(2.1, 2.2 * (R + 60)), bounces: 2 })],
  voltfox: [[400, 0.2, 3, 2, 0.99], (R) =>
    [{ shape: 'bounce', dmg: 90, r: 10, ...flight(1.3, 2.6 * (R + 60)), bounces: 3 }]],
  rootkin: [[280, 0.4, 2, 2.6, 2], (R) =>
    [{ shape: 'thornline1', dmg: 210, r: 7, ...flight(1.1, R, 0.05), tetherLen: 150, tetherT: 2.2, tetherDps: 14 }]],
  krakling: [[300, 0.5, 2, 2.6, 3.43], (R) =>
    [{ shape: 'ink', dmg: 90, r: 12, ...flight(0.7, R, 0.05), tetherLen: 150, tetherT: 2.5, tetherDps: 4 }]],
  cryswolf: [[280, 0.45, 2, 2.4, 1.07], (R) =>
    [...middle(fan(5, 0.22, { shape: 'howl', dmg: 100, ...flight(1.18, R + 60) }), puddle(70, 2.5, 3, 0.6)), ...fan(4, 0.22, { shape: 'howl', dmg: 45, ...flight(1.18 * 0.7, R + 60) })]],
  sparkhorn: [[400, 0.24, 3, 2, 0.94], (R) =>
    [3.5, 3, 2.5].map((speed, i) => ({ shape: 'surge', dmg: 60, r: 9, angle: 0.05 * (i - 1), ...flight(speed, R, 0.03) }))],
  aquaserpent: [[420, 0.3, 2, 2.3, 1.06], (R) =>
    [{ shape: 'jet', dmg: 80, hitR: 10, ...flight(1.7, R, 0.03), pierce: true }, { shape: 'tidewave', dmg: 70, ...flight(0.6, 0.85 * R, 0.08), waveMaxR: 38, kbDist: 40, wetOnHit: true, ...puddle(65, 2, 2, 0.5) }]],
  torrentdrake: [[320, 0.4, 2, 2.3, 1.61], (R) =>
    [0.98, 1.04, 1.1, 1.04, 0.98].map((speed, i) => ({ shape: 'torrent', dmg: 55, angle: 0.07 * (i - 2), ...flight(speed, R, 0.06) }))],
  swampserpent: [[300, 0.5, 2, 2.6, 0.83], (R) =>
    middle(fan(3, 0.3, { shape: 'swampshot', dmg: 55, ...flight(0.45, R, 0.1), poison: true, splashDmg: 30 }), { ...flight(0.5, R, 0.1), ...puddle(55, 2.5, 4, 0), puddlePoison: true })],
  galestrike: [[320, 0.4, 2, 2.3, 0.9], (R) =>
    [{ dmg: 100, r: 11, ...flight(1.25, R + 60) }, ...fan(2, 0.8, { dmg: 60, r: 9, ...flight(0.9, R + 60), curveT: (0.55 * (R + 60)) / (0.9 * S) })].map((blade) => ({ ...blade, shape: 'windblade', slowOnHit: 1.5 }))],
  boltpyrax: [[380, 0.36, 2, 2.3, 1.28], (R) =>
    [{ shape: 'pierce', dmg: 100, hitR: 11, ...flight(1.35, R + 60) }, { shape: 'pierce', dmg: 60, hitR: 10, vx: -1.1 * S, ...flight(1.1, 0.7 * R) }]],
  stonegolem: [[230, 0.35, 2, 2.4, 0.48], (R) =>
    [0.92, 0.96, 1, 0.96, 0.92].map((share, i) => ({ shape: 'pellet', dmg: 100, angle: 0.13 * (i - 2), speed: 1.35 * share, life: R / (1.35 * S), falloff: true }))],
  shockglacer: [[340, 0.5, 2, 2.5, 1.57], (R) =>
    [{ shape: 'icebolt', dmg: 80, speed: 1.4, life: 3, decel: (1.4 * S) / R, splitN: 5, splitDmg: 40 }]],
};

// ATTACKS is a Record over SpeciesId, so a species without a row fails type checking.
it.each(SPECIES_IDS)('%s fires what its row says', (sp) => {
  const [[reach, reload, clip, refillSec, damageFactor], fired] = ATTACKS[sp];
  // With `atkFix` on, the rows can expect arming times on roots and `airOnly` on lobbed shells.
  const scene = range(sp, [[0, 900]], { funAtk: true, starAtk: true, atkFix: true });
  const { state, hero } = scene;
  // Solved so that the base damage comes to 100, by dividing out the damage factor and the shape's
  // multiplier; a factor of 4 gives 25 over the multiplier. Damage in a row therefore reads as a
  // percentage of the attack: a share of 0.8 shows as 80.
  const projDmg = 100 / (damageFactor * shapeDmgMult(hero.projShape));
  // Aim 0 points along the x axis, so forward and sideways distances are plain differences in x
  // and y. With the aim distance at 1 the rows expect full distances, such as 150 for the mines of
  // `briarblade`. All this has to be set before the press.
  Object.assign(hero, { projDmg, projSpeed: S, _manualAim: 0, _manualAimDist: 1 });
  fireBasicAttack(state, hero);
  // `_baseDmg` confirms the calculation above, on which the damage fields compared below depend.
  expect(hero).toMatchObject({ range: reach, fireCd: reload, ammo: clip - 1, refillSec, _baseDmg: 100 });
  // Brings an attack with a wind-up to its strike. One step of 1 s is enough for a wind-up of up
  // to a second and changes at most one phase, so the strike happens once. With no phased attack
  // running it does nothing. No shot is moved here, so positions and speeds are still those at
  // creation.
  tickPhasedAttack(state, hero, 1);
  // Objects may have more fields than the row names, but the lists must agree in length and order.
  // One shot or zone too many therefore fails the test.
  expect(thingsIn(scene)).toMatchObject(fired(reach).map(roughly));
});

/** `speed` is in shot speeds and `orbit` in body radii. */
function thingsIn({ state, hero }: Range): object[] {
  // The derived fields replace any of the same name in the copy. Speed has no sign, so the
  // backward shot of `boltpyrax` is told by its `vx`.
  const shots = state.projectiles.map((shot) => ({
    ...shot,
    speed: length(shot.vx, shot.vy) / S,
    angle: atan2(shot.vy, shot.vx),
    orbit: shot.orbitRadius / hero.r,
  }));
  const zones = state.effects.filter((effect) => effect.kind === 'zone');
  // Shots come before zones, whatever the order of their creation, and the rows are written that
  // way: `magmabull` lists its antler first and then four blasts. The differences in x and y mean
  // forward and sideways only because the aim is 0.
  return [...shots, ...zones].map((thing) => ({
    ...thing,
    ahead: thing.x - ORIGIN.x,
    aside: thing.y - ORIGIN.y,
  }));
}

function roughly(thing: object): object {
  // Numbers may differ by less than 0.0000005, because the rows and the game reach them by
  // different floating-point steps; text and booleans must be equal. Only the top level is
  // converted, which suffices as the rows are flat.
  return Object.fromEntries(
    Object.entries(thing).map(([key, value]) => [
      key,
      typeof value === 'number' ? expect.closeTo(value, 6) : value,
    ]),
  );
}
