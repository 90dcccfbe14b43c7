// Rocks that fall one after the other along a strip: one lane on the ground, and boulders that land, roll on and break.
import type { DuelEffect, ZoneEffect } from '../../../../game/sim';
import { fitSize } from '../fit/hit-fit';
import type { Brush } from '../particles/brush';
import { armingLeft } from '../solids/zone-discs';
import type { ZoneTick } from './zone-tick';

/** Red-brown, so that no ground has their colour. */
const STONE = {
  rim: 0xffe6bc,
  /** Colour, width and height above the middle, in widths of the rock. */
  faces: [
    [0x6b2c18, 1, 0],
    [0xa84e2c, 0.8, 0.07],
    [0xdd8a58, 0.5, 0.15],
  ],
} as const;
const FALL = { seconds: 0.3, height: 460, widthInRadii: 1.4 } as const;
const SHADOW = { seconds: 0.5, widthInRadii: 1.7, color: 0x1c0a06, alpha: 0.75 } as const;
/** Seconds that a boulder lies where it struck before it breaks. */
export const WHOLE_FOR = 0.15;
/** What a blast has left to live when it strikes. */
const LEFT_AT_BLOW = 0.35;
const ROLL = { widthInRadii: 1.7, turns: 7 } as const;

/** Where the disc under this zone ends. A row of rocks has one lane, from the next of them to the last. */
export function endOfDisc(zone: ZoneEffect, effects: readonly DuelEffect[]): ZoneEffect | undefined {
  if (zone.ex?.fl !== 'rock') return zone;
  let next: ZoneEffect | undefined;
  let last: ZoneEffect | undefined;
  for (const other of effects) {
    if (other.kind !== 'zone' || other.o !== zone.o || other.ex?.fl !== 'rock' || armingLeft(other) <= 0)
      continue;
    next ??= other;
    last = other;
  }
  if (zone === next) return last;
  return zone === last ? zone : undefined;
}

/** Its shadow grows before it, it drops onto a blast and lies there for a moment; the rest rolls along with a zone. */
export function boulder(tick: ZoneTick): void {
  const { zone, radius } = tick;
  if (zone.mode !== 'blast') {
    if (zone.t < zone.maxT - WHOLE_FOR)
      rock(tick, ROLL.widthInRadii * radius, 0, ROLL.turns * (zone.maxT - zone.t));
    return;
  }
  const wait = armingLeft(zone);
  if (wait > SHADOW.seconds || (wait === 0 && zone.t < LEFT_AT_BLOW - WHOLE_FOR)) return;
  shadow(tick, 1 - wait / SHADOW.seconds);
  const fallen = 1 - wait / FALL.seconds;
  if (fallen > 0) rock(tick, FALL.widthInRadii * radius, FALL.height * (1 - fallen ** 2), 5 * wait);
}

function shadow({ vfx, zone, radius }: ZoneTick, grown: number): void {
  vfx
    .sprite('smoke_08', zone.x, zone.y, 2)
    .flat()
    .solid()
    .size(((0.3 + 0.7 * grown) * SHADOW.widthInRadii * radius) / fitSize(1))
    .tint(SHADOW.color)
    .alpha(SHADOW.alpha * (0.4 + 0.6 * grown))
    .go();
}

/** A rim of light, the dark sides, and the faces that catch more and more of the sun. */
function rock(tick: ZoneTick, width: number, height: number, turn: number): void {
  const middle = height + 0.34 * width;
  layer(tick, 1.06 * width, middle + 0.04 * width, turn)
    .tint(STONE.rim)
    .go();
  for (const [color, share, up] of STONE.faces)
    layer(tick, share * width, middle + up * width, turn)
      .tint(color)
      .unlined()
      .go();
}

function layer({ vfx, zone }: ZoneTick, width: number, height: number, turn: number): Brush {
  return vfx
    .sprite('dirt_01', zone.x, zone.y, height)
    .solid()
    .size(width / fitSize(1))
    .turn(turn);
}
