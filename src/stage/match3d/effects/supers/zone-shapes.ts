// The standing shapes of zones: a few large sprites, drawn anew in every frame, which say at a glance what a zone does.
import { lerp, TAU } from '../../../../game/core/numbers';
import { heroRef } from '../../../kit3d/page/hero-ref';
import { anyAngle, between } from '../chance';
import { fitSize } from '../fit/hit-fit';
import { colorOf, kitSprites } from '../kits';
import type { Brush } from '../particles/brush';
import type { SpriteName } from '../particles/sprites';
import { armingLeft } from '../solids/zone-discs';
import { due, over, type ZoneTick } from './zone-tick';

const WELL = { vortex: 0.94, spin: 3.4, shutsFor: 0.2, shortestOpening: 0.15 } as const;
const TWISTER = { coils: 4, height: 84, foot: 2.1, top: 0.6, spin: 9 } as const;
const CLOUD = { height: 190, width: 1.8, backColor: 0x7f9cd6, color: 0xc2d6f4, fallsFor: 0.24 } as const;
/** For a page that is not told the plan of another player's mark. */
const NEST = { radius: 100 } as const;
/** The glint lies on the shoulder that the sun touches: its size in bubbles, and its way from the middle in radii. */
const BUBBLE = { alpha: 0.6, glint: 0.36, aside: 0.62 } as const;
const UPPER_LEFT = -0.75 * Math.PI;
const SCREEN = { puffs: 8, turns: 0.35, orbit: 0.66, size: 0.92, sparks: 9 } as const;
/** From the cloud's dark hem to its light. Widths are in those of a puff. */
const SCREEN_LAYERS = [
  { color: 0x3a3046, width: 1.5, alpha: 0.2 },
  { color: 0x8a7e96, width: 1.3, alpha: 0.24 },
  { color: 0xf4ecf2, width: 0.9, alpha: 0.36 },
] as const;
const MUD = { color: colorOf(0x7a5228), cover: 0.92 } as const;
/** What turns in it, and glistens: widths in its radii, and turns in radians a second. */
const QUAGMIRE = [
  ['twirl_03', 0xa87c40, 1.55, 1.1],
  ['twirl_01', 0xe8cf98, 0.9, 1.9],
] as const;
/** Widths and places in radii, from the shade at the rim to the lighter middle. */
const MIST_LAYERS = [
  { width: 2.1, role: 'dark', alpha: 0.42 },
  { width: 1.55, role: 'mid', alpha: 0.5 },
] as const;
const MIST = { puffs: 5, turns: 0.3, orbit: 0.86, size: 0.36, alpha: 0.2 } as const;

/** Lies under the fighters for this frame. */
function onFloor({ vfx, zone }: ZoneTick, sprite: SpriteName, size: number, turn: number): void {
  vfx
    .sprite(sprite, zone.x, zone.y, 3)
    .flat()
    .solid()
    .size(size / fitSize(1))
    .turn(turn)
    .go();
}

/** A line of light that begins at this share of the radius. */
function streak({ vfx, zone, kit, radius }: ZoneTick, angle: number, share: number, height: number): Brush {
  return vfx
    .sprite('trace_04', zone.x, zone.y, height)
    .away(angle, share * radius)
    .tint(kit.hot, kit.accent)
    .stretch(4);
}

/** A hole with a vortex in it: it opens while the zone arms, turns while it draws in, and shuts at the end. */
export function well(tick: ZoneTick): void {
  const { zone, radius } = tick;
  const age = zone.maxT - zone.t;
  const opened = Math.min(1, (age + tick.dt) / Math.max(WELL.shortestOpening, zone.delay));
  const width = 2.16 * radius * opened * (2 - opened) * Math.min(1, zone.t / WELL.shutsFor);
  onFloor(tick, 'sha_pit', width, 0);
  onFloor(tick, 'sha_vortex', WELL.vortex * width, -WELL.spin * age);
  onFloor(tick, 'sha_depth', width, Math.PI);
  for (let left = due(tick, 22); left > 0; left--) {
    const angle = anyAngle();
    streak(tick, angle, 1.1, 14)
      .life(0.45)
      .size(20, 8)
      .toward(angle, -2.1 * radius)
      .toward(angle - Math.PI / 2, radius)
      .go();
  }
}

/** What a well held bursts out of the same place. */
export function spit(tick: ZoneTick): void {
  const { zone, radius } = tick;
  const left = zone.t / zone.maxT;
  onFloor(tick, 'sha_flames', 2.3 * radius * (1 - left ** 3), -2 * left);
  for (let streaks = due(tick, 70); streaks > 0; streaks--) {
    const angle = anyAngle();
    streak(tick, angle, 0.4, 20)
      .life(0.35)
      .size(22, 8)
      .toward(angle, 3 * radius)
      .drag(1.5)
      .go();
  }
}

/** Coils that narrow upwards, so that each is seen from above. */
export function twister({ vfx, zone, kit, radius }: ZoneTick): void {
  const age = zone.maxT - zone.t;
  for (let coil = 0; coil < TWISTER.coils; coil++) {
    const share = coil / (TWISTER.coils - 1);
    vfx
      .sprite('twirl_02', zone.x, zone.y, 6 + share * TWISTER.height)
      .flat()
      .away(3 * age - 2 * share, (0.12 * share * radius) / fitSize(1))
      .size((lerp(TWISTER.foot, TWISTER.top, share) * radius) / fitSize(1))
      .tint(kit.hot)
      .turn(TWISTER.spin * age - 1.3 * coil)
      .go();
  }
}

/** It hangs over the zone and rains into it, wherever the zone drifts. */
export function rainCloud(tick: ZoneTick): void {
  const { zone, kit, radius } = tick;
  const width = (CLOUD.width * radius * Math.min(1, 0.4 + 3 * (zone.maxT - zone.t), 4 * zone.t)) / fitSize(1);
  cloud(tick, 1.1 * width, CLOUD.height + 26, CLOUD.backColor);
  cloud(tick, width, CLOUD.height, CLOUD.color);
  for (let drops = due(tick, 70); drops > 0; drops--)
    over(tick, 'trace_04', 0.9, CLOUD.height)
      .life(CLOUD.fallsFor)
      .size(15)
      .tint(kit.hot, kit.mid)
      .alpha(1, 0.9)
      .rise(-CLOUD.height / CLOUD.fallsFor)
      .stretch(5)
      .go();
  for (let splashes = due(tick, 14); splashes > 0; splashes--)
    over(tick, 'water_crown', 0.85, 8).life(0.3).size(16, between(26, 36)).go();
}

function cloud({ vfx, zone }: ZoneTick, width: number, height: number, color: number): void {
  vfx.sprite('smoke_09', zone.x, zone.y, height).solid().size(width).tint(color).go();
}

/** Two calm tones on the floor, and a few faint puffs that drift along the rim. */
export function mist({ vfx, zone, kit, radius }: ZoneTick): void {
  const age = zone.maxT - zone.t;
  const size = (radius * Math.min(1, 3 * age, 3 * zone.t)) / fitSize(1);
  const turn = MIST.turns * age;
  for (const { width, role, alpha } of MIST_LAYERS)
    vfx
      .sprite('scorch_03', zone.x, zone.y, 3)
      .flat()
      .solid()
      .size(width * size)
      .tint(kit[role])
      .alpha(alpha)
      .turn(turn)
      .go();
  for (let puff = 0; puff < MIST.puffs; puff++)
    vfx
      .sprite('smoke_05', zone.x, zone.y, 4)
      .flat()
      .solid()
      .away((puff / MIST.puffs) * TAU + turn, MIST.orbit * size)
      .size(MIST.size * size * (1 + 0.15 * Math.sin(2 * age + 2 * puff)))
      .tint(kit.hot)
      .alpha(MIST.alpha)
      .go();
}

/** Soft smoke on the floor, through which the ground still shows. It hides no fighter. */
export function smokescreen(tick: ZoneTick): void {
  const { vfx, zone, kit, radius } = tick;
  const age = zone.maxT - zone.t;
  const grown = Math.min(1, 0.4 + 4 * age, 4 * zone.t) / fitSize(1);
  for (const { color, width, alpha } of SCREEN_LAYERS)
    for (let puff = 0; puff <= SCREEN.puffs; puff++) {
      const angle = (puff / SCREEN.puffs) * TAU + SCREEN.turns * age;
      const middle = puff === SCREEN.puffs;
      vfx
        .sprite('smoke_02', zone.x, zone.y, 3)
        .flat()
        .solid()
        .away(angle, middle ? 0 : SCREEN.orbit * radius * grown)
        .size(SCREEN.size * width * radius * grown * (1 + 0.05 * Math.sin(3 * age + 2 * puff)))
        .tint(color)
        .alpha(alpha)
        .turn(2 * puff)
        .go();
    }
  for (let left = due(tick, SCREEN.sparks); left > 0; left--)
    over(tick, 'spark_05', 0.9, 8)
      .life(0.7)
      .size(20, 5)
      .tint(kit.accent)
      .rise(between(50, 120))
      .tumble()
      .go();
}

/** Wet mud that turns inwards, and glistens. */
export function quagmire({ vfx, zone, radius }: ZoneTick): void {
  const age = zone.maxT - zone.t;
  const grown = radius * Math.min(1, 4 * age, 4 * zone.t);
  const isOwn = zone.o === heroRef.i;
  vfx.zones.dangers.add(zone.x, zone.y, grown, MUD.color, { cover: MUD.cover, foes: !isOwn, seed: zone.o });
  const width = grown / fitSize(1);
  for (const [sprite, color, share, turns] of QUAGMIRE)
    vfx
      .sprite(sprite, zone.x, zone.y, 3)
      .flat()
      .solid()
      .size(share * width)
      .tint(color)
      .unlined()
      .turn(turns * age)
      .go();
}

/** Where its owner will appear with a blast. The ring inside closes as the moment comes nearer. */
export function nest(tick: ZoneTick): void {
  const { zone } = tick;
  const wait = armingLeft(zone);
  if (wait <= 0) return;
  const width = 2 * (zone.arr?.r ?? NEST.radius);
  const { rune, ring } = kitSprites(tick.kit.id);
  onFloor(tick, rune, 1.1 * width, 0.5 * wait);
  onFloor(tick, ring, width * lerp(0.4, 1.25, wait / zone.delay), 2 * wait);
}

/** A sphere of slow time, with a glint on its shoulder. */
export function bubble({ vfx, zone, kit, radius }: ZoneTick): void {
  const age = zone.maxT - zone.t;
  const size =
    (2.1 * radius * (1 + 0.02 * Math.sin(4 * age)) * Math.min(1, 5 * age, 6 * zone.t)) / fitSize(1);
  vfx.sprite('circle_02', zone.x, zone.y, 20).solid().size(size).tint(kit.mid).alpha(BUBBLE.alpha).go();
  vfx
    .sprite('slash_02', zone.x, zone.y, 20)
    .away(UPPER_LEFT, (BUBBLE.aside * radius) / fitSize(1))
    .size(BUBBLE.glint * size)
    .tint(kit.hot)
    .alpha(0.8)
    .turn(0.7)
    .go();
}
