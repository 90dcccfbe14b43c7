// What keeps a zone alive: one small emitter for every frame of its life. Rates are per second, at any frame rate.
import type { ZoneEffect } from '../../../../game/sim';
import { anyAngle, between, plusMinus, random } from '../chance';
import { fitSize } from '../fit/hit-fit';
import { WHITE } from '../kits';
import type { Brush } from '../particles/brush';
import { armingLeft } from '../solids/zone-discs';
import { boulder } from './avalanche';
import { bubble, mist, nest, quagmire, rainCloud, smokescreen, spit, twister, well } from './zone-shapes';
import { due, over, type ZoneTick } from './zone-tick';

/**
 * Emits the loose particles of a living zone frame by frame, and picks the emitter that suits a
 * zone. tickByHint and tickByMode give a name, which ZONE_TICKS turns into a function to be called
 * with that frame's ZoneTick. The emitters written here keep no state between frames: they read
 * arming and extras from the zone, and turn their rates into whole sprites through due. Several
 * also draw a standing shape from zone-shapes.
 */
export type ZoneTickName = keyof typeof ZONE_TICKS;

/**
 * The keys are the names, so an emitter added here widens ZoneTickName by itself. The table can
 * stand above its functions because function declarations are hoisted; a const arrow further down
 * would throw on load.
 */
export const ZONE_TICKS = {
  pool,
  mud,
  lava,
  smoke,
  miasma,
  frostfield,
  flames,
  cyclone,
  totem,
  sentry,
  heat,
  decoy,
  inkpool,
  rainCloud,
  well,
  spit,
  nest,
  arm,
  boulder,
  still,
};

/** Warmer than snow. */
const STEAM = { puffs: 14, seconds: 0.5, color: 0xffdcc0, alpha: 0.24 } as const;

/** For a zone that says itself what it is, whatever else its owner leaves behind. */
export function tickByHint({ ex }: ZoneEffect): ZoneTickName | undefined {
  // The first match wins, so a zone with both spit and well set gets 'spit', and a rock stays a
  // boulder whatever else it carries.
  if (ex?.fl === 'rock') return 'boulder';
  if (ex?.spit) return 'spit';
  if (ex?.mk) return 'nest';
  return ex?.well || ex?.rift ? 'well' : undefined;
}

/** For a zone whose recipe names no tick. */
export function tickByMode({ mode, dps, status, ex }: ZoneEffect): ZoneTickName | undefined {
  // Asked before the extras, so a blast with mv set gets 'arm', not 'boulder'.
  if (mode === 'blast') return 'arm';
  if (ex?.mv) return 'boulder';
  // A field with sw, pu, pl or ts gets no default, nor does one with neither dps nor status. With
  // dps 5 and none of the four it gives 'pool'; add sw and the result is undefined.
  const plainField = (mode === 'field' || mode === 'field2') && !(ex?.sw || ex?.pu || ex?.pl || ex?.ts);
  return plainField && (dps > 0 || status) ? 'pool' : undefined;
}

/** From the rim towards the centre, at so many radii a second. */
function closingSpark({ vfx, zone, radius }: ZoneTick, z: number, speed: number): Brush {
  // One angle serves both the start on the rim and the pull inwards. Callers match speed to life:
  // 1.8 radii a second for 0.55 s covers 0.99 of the radius, so the spark dies just short of the
  // centre.
  const angle = anyAngle();
  return vfx
    .sprite('spark_05', zone.x, zone.y, z)
    .away(angle, radius)
    .toward(angle, -speed * radius)
    .tumble();
}

function pool(tick: ZoneTick): void {
  const { hot, mid, accent } = tick.kit;
  // At 60 frames a second, a rate of 4 asks for 0.067 of a sprite per frame; due rounds that by
  // chance, so a second still brings about four.
  for (let left = due(tick, 4); left > 0; left--)
    over(tick, 'circle_03', 0.9, 4)
      .life(between(0.5, 0.9))
      .size(6, 16)
      .tint(hot, mid)
      .alpha(0.6)
      .rise(between(30, 70))
      .go();
  for (let left = due(tick, 3); left > 0; left--)
    over(tick, 'spark_05', 0.8, 8)
      .life(0.7)
      .size(14, 3)
      .tint(hot, accent)
      .drift(20)
      .rise(between(110, 200), 380)
      .tumble()
      .go();
}

/** Only the super's pulls; a plain attack leaves a puddle. */
function mud(tick: ZoneTick): void {
  // The swirl waits until arming is over; pool's bubbles rise from the first frame.
  if (tick.zone.ex?.pl && armingLeft(tick.zone) === 0) quagmire(tick);
  pool(tick);
}

function lava(tick: ZoneTick): void {
  pool(tick);
  for (let left = due(tick, 4); left > 0; left--)
    over(tick, 'smoke_05', 0.9, 4)
      .solid()
      .life(1.1)
      .size(24, 60)
      .tint(tick.kit.smoke)
      .alpha(0.28)
      .rise(between(40, 90))
      .tumble()
      .go();
  for (let left = due(tick, 1.4); left > 0; left--)
    over(tick, 'flare_01', 0.7, 4).life(0.5).size(20, 90).tint(tick.kit.mid).alpha(0.6).go();
}

function smoke(tick: ZoneTick): void {
  // The screen replaces the loose smoke. Without the return, puffs of alpha 0.5 would cover its
  // thinner layers.
  if (tick.zone.ex?.smoke) {
    smokescreen(tick);
    return;
  }
  for (let left = due(tick, 9); left > 0; left--)
    over(tick, 'smoke_05', 0.9, 10)
      .solid()
      .life(between(1.3, 2))
      .size(70, 140)
      .tint(tick.kit.smoke)
      .alpha(0.5)
      .drift(15)
      .rise(between(15, 40))
      .tumble(0.5)
      .go();
}

function miasma(tick: ZoneTick): void {
  mist(tick);
  for (let left = due(tick, 4); left > 0; left--)
    over(tick, 'circle_03', 0.8, 6)
      .life(0.8)
      .size(8, 20)
      .tint(tick.kit.hot)
      .alpha(0.8)
      .rise(between(20, 50))
      .go();
}

function frostfield(tick: ZoneTick): void {
  const { hot, mid, smoke } = tick.kit;
  if (tick.zone.ex?.ts) bubble(tick);
  for (let left = due(tick, 10); left > 0; left--)
    over(tick, 'ice_sparkle', 0.95, between(4, 70))
      .life(between(0.7, 1.2))
      .size(between(16, 28), 3)
      .tint(hot, mid)
      .rise(between(8, 36))
      .tumble()
      .spin(3)
      .go();
  for (let left = due(tick, 3); left > 0; left--)
    over(tick, 'smoke_05', 0.8, 8)
      .solid()
      .life(1.4)
      .size(50, 100)
      .tint(smoke)
      .alpha(0.2)
      .rise(24)
      .tumble()
      .go();
}

function flames(tick: ZoneTick): void {
  for (let left = due(tick, 9); left > 0; left--)
    over(tick, 'fire_tongue', 0.8, 16)
      .life(between(0.5, 0.8))
      .size(54, 30)
      .tint(WHITE)
      .turn(plusMinus(0.15))
      .rise(between(20, 50))
      .go();
}

function cyclone(tick: ZoneTick): void {
  const { vfx, zone, kit, radius } = tick;
  if (zone.ex?.sw) twister(tick);
  for (let left = due(tick, 44); left > 0; left--) {
    const angle = anyAngle();
    const orbit = radius * between(0.35, 1);
    // Kept in a variable because sprite, size and tint must agree on it. Of 44 pieces a second,
    // about 24 are clods and 20 are puffs.
    const clod = random() < 0.55;
    const piece = vfx
      .sprite(clod ? 'dirt_01' : 'smoke_05', zone.x, zone.y, between(6, 110))
      .solid()
      .away(angle, orbit);
    if (clod) piece.size(22, 16).tint(kit.dark, kit.mid);
    else piece.size(40, 70).tint(kit.smoke, kit.mid).alpha(0.16);
    // Sideways speed grows with the orbit, so near and far pieces set out at the same 3.4 radians
    // a second: 170 at an orbit of 50, 340 at 100. The inward 60 works against their flying off at
    // a tangent.
    piece
      .life(between(0.4, 0.7))
      .toward(angle + Math.PI / 2, 3.4 * orbit)
      .toward(angle, -60)
      .rise(between(20, 80))
      .drag(1.2)
      .tumble(8)
      .go();
  }
}

function totem(tick: ZoneTick): void {
  const { vfx, zone, kit } = tick;
  for (let left = due(tick, 14); left > 0; left--)
    vfx
      .sprite('spark_05', zone.x, zone.y, between(10, 90))
      .jitter(8)
      .life(0.5)
      .size(12, 3)
      .tint(kit.hot, kit.mid)
      .rise(between(80, 200))
      .tumble()
      .go();
  for (let left = due(tick, 5); left > 0; left--)
    vfx.boltsAdd
      .span(zone.x, zone.y, 120, zone.x + plusMinus(45), zone.y + plusMinus(45), 20)
      .bolt(5, 14, kit.mid, 0.12);
}

function sentry(tick: ZoneTick): void {
  // A share of 2.2 strews the slivers well past the rim.
  for (let left = due(tick, 7); left > 0; left--)
    over(tick, 'slash_01', 2.2, between(4, 40))
      .solid()
      .life(0.8)
      .size(12, 3)
      .tint(tick.kit.hot, tick.kit.accent)
      .rise(between(20, 60))
      .tumble()
      .spin(4)
      .go();
}

/** Steam that rushes down a lane, under those who stand in it. The lane's own measures are not fitted. */
function vent(tick: ZoneTick, heading: number, length: number, width: number): void {
  const { vfx, zone } = tick;
  // The brush scales lengths by the current hit fit; dividing by it first cancels that out.
  const unfit = 1 / fitSize(1);
  // No steam while the lane arms. A puff drifts sideways by at most 0.15 of the width and grows to
  // 0.62 of it, so its edge stays about 0.46 from the axis, inside the lane.
  for (let left = armingLeft(zone) > 0 ? 0 : due(tick, STEAM.puffs); left > 0; left--)
    vfx
      .sprite('smoke_05', zone.x, zone.y, 4)
      .flat()
      .solid()
      .away(heading, 40 * unfit)
      .life(STEAM.seconds)
      .size(0.2 * width * unfit, 0.62 * width * unfit)
      .tint(STEAM.color)
      .alpha(STEAM.alpha)
      .toward(heading, (between(0.7, 0.95) * length * unfit) / STEAM.seconds)
      .toward(heading + Math.PI / 2, plusMinus(0.3 * width * unfit))
      .tumble(2)
      .go();
}

function heat(tick: ZoneTick): void {
  const { vfx, zone, kit, radius } = tick;
  if (zone.ex?.ll) vent(tick, zone.ex.la ?? 0, zone.ex.ll, zone.ex.lw ?? radius);
  for (let left = due(tick, 3); left > 0; left--)
    vfx
      .sprite('circle_02', zone.x, zone.y, 2)
      .flat()
      .life(0.7)
      .size(0.3 * radius, 0.8 * radius)
      .tint(kit.accent)
      .alpha(0.35)
      .go();
  // These start 220 up and sink at 120 a second for 1.4 s, so they end about 52 above the floor.
  for (let left = due(tick, 10); left > 0; left--)
    over(tick, 'circle_05', 0.9, 220)
      .solid()
      .life(1.4)
      .size(9, 5)
      .tint(kit.hot, kit.accent)
      .alpha(0.9)
      .drift(10)
      .rise(-120)
      .go();
}

function decoy(tick: ZoneTick): void {
  const { vfx, zone, kit, radius } = tick;
  for (let left = due(tick, 14); left > 0; left--) {
    const angle = anyAngle();
    vfx
      .sprite('twirl_01', zone.x, zone.y, between(6, 70))
      .away(angle, radius * between(0.2, 1))
      .life(0.7)
      .size(30, 8)
      .tint(kit.mid, kit.dark)
      .alpha(0.8)
      .toward(angle + Math.PI / 2, 70)
      .rise(30)
      .tumble()
      .spin(8)
      .go();
  }
}

function inkpool(tick: ZoneTick): void {
  const { zone, kit } = tick;
  for (let left = due(tick, 9); left > 0; left--)
    over(tick, 'circle_03', 0.9, 4)
      .life(0.8)
      .size(8, 22)
      .tint(kit.mid, kit.dark)
      .alpha(0.9)
      .rise(between(25, 70))
      .go();
  // The closing sparks count down to a blast and stop when arming ends; the bubbles above go on.
  if (zone.mode !== 'blast' || armingLeft(zone) <= 0) return;
  for (let left = due(tick, 20); left > 0; left--)
    closingSpark(tick, 10, 1.6).life(0.6).size(16, 4).tint(kit.accent, kit.mid).rise(60).go();
}

/** What stands in it says enough. */
function still(): void {}

/** The sparks leap higher as the moment comes nearer. */
function arm(tick: ZoneTick): void {
  const { zone, kit } = tick;
  const wait = armingLeft(zone);
  if (wait <= 0) return;
  // With a delay of 1 s and 0.25 s left this is 0.75, and the sparks rise at 100. The floor of
  // 0.05 keeps the divisor away from zero.
  const progress = 1 - wait / Math.max(0.05, zone.delay);
  for (let left = due(tick, 24); left > 0; left--)
    closingSpark(tick, 8, 1.8)
      .life(0.55)
      .size(14, 4)
      .tint(kit.hot, kit.mid)
      .rise(40 + 80 * progress)
      .go();
}
