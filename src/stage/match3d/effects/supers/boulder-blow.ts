// What a boulder does to the ground: a flash and a ring of dust as it lands, and the pieces that it breaks into.
import { Color } from 'three';
import { TAU } from '../../../../game/core/numbers';
import type { Point } from '../../../../game/sim';
import { anyAngle, between } from '../chance';
import type { EffectTools } from '../effect-tools';
import { flatColor } from '../kits';
import { GRANITE } from '../solids/boulder';
import { SHARD_SLOTS } from '../solids/spike-field';

/** Sizes are in radii of the blast. */
const FLASH = { seconds: 0.16, from: 1.6, to: 3.4, color: flatColor(0xffe27a) } as const;
const DUST = { seconds: 0.6, from: 1.5, to: 2.6, color: 0xfff3d8, settled: 0xe8cfa4 } as const;
/** The painted ring is as brown as the ground. */
const PALE = new Color(1.5, 1.55, 1.7);
const PUFFS = { small: 2, large: 5, size: 0.75 } as const;
const CRACK = { seconds: 0.9, width: 1.9 } as const;
/** The last and largest of a row flies into most pieces; the others must leave it room. */
const PIECES = { small: 3, large: 9, smallSlots: 5 } as const;
const LARGE_FROM_RADIUS = 100;

/** The ring ends where the blow did. */
export function thud(vfx: EffectTools, { x, y }: Point, radius: number): void {
  vfx.supers.pop(x, y, DUST.color);
  vfx
    .sprite('star_08', x, y, 40)
    .life(FLASH.seconds)
    .size(FLASH.from * radius, FLASH.to * radius)
    .tint(FLASH.color)
    .go();
  vfx
    .sprite('ear_dustring', x, y, 3)
    .flat()
    .solid()
    .life(DUST.seconds)
    .size(DUST.from * radius, DUST.to * radius)
    .tint(PALE)
    .tumble()
    .go();
}

export function shatter(vfx: EffectTools, place: Point, radius: number): void {
  const large = radius >= LARGE_FROM_RADIUS;
  if (large)
    vfx
      .sprite('ear_crack', place.x, place.y, 1.5)
      .flat()
      .solid()
      .life(CRACK.seconds)
      .size(CRACK.width * radius)
      .tumble()
      .go();
  puffs(vfx, place, radius, vfx.count(large ? PUFFS.large : PUFFS.small));
  pieces(vfx, place, radius, large);
}

function puffs(vfx: EffectTools, { x, y }: Point, radius: number, count: number): void {
  for (let left = count; left > 0; left--)
    vfx
      .sprite('smoke_05', x, y, 14)
      .solid()
      .life(between(0.35, 0.5))
      .size(0.5 * PUFFS.size * radius, PUFFS.size * radius)
      .tint(DUST.color, DUST.settled)
      .toward(anyAngle(), between(1.2, 2) * radius)
      .rise(between(20, 60))
      .drag(3)
      .tumble(1)
      .go();
}

function pieces(vfx: EffectTools, { x, y }: Point, radius: number, large: boolean): void {
  const slots = vfx.countFactor * (large ? SHARD_SLOTS.rock : PIECES.smallSlots);
  const count = vfx.count(large ? PIECES.large : PIECES.small);
  const first = anyAngle();
  for (let piece = 0; piece < count; piece++) {
    const heading = first + (piece / count) * TAU + between(-0.2, 0.2);
    const speed = between(2, 3.2) * radius;
    vfx.spikes.shard('rock', Math.round(slots), {
      x: x + 0.3 * radius * Math.cos(heading),
      y: y + 0.3 * radius * Math.sin(heading),
      z: 0.5 * radius,
      vx: speed * Math.cos(heading),
      vy: speed * Math.sin(heading),
      vz: between(180, 340),
      size: between(0.17, 0.27) * radius,
      color: GRANITE.side,
      tip: GRANITE.top,
      glow: 0,
    });
  }
}
