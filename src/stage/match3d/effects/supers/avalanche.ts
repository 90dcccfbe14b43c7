// Rocks that fall one after the other along a strip: one lane on the ground, and boulders that land, roll on and break.
import type { DuelEffect, ZoneEffect } from '../../../../game/sim';
import { fitSize } from '../fit/hit-fit';
import type { Brush } from '../particles/brush';
import type { SpriteName } from '../particles/sprites';
import { armingLeft } from '../solids/zone-discs';
import type { ZoneTick } from './zone-tick';

/** Red-brown, so that no ground has their colour. */
const STONE = { edge: 0xffe0b4, body: 0x7a2f18, faces: 0xc0603a } as const;
const FALL = { seconds: 0.25, height: 620, widthInRadii: 1.4 } as const;
const ROLL = { widthInRadii: 2.1, turns: 7 } as const;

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

/** It drops onto a blast in its last moment, and rolls along with a zone that moves. */
export function boulder(tick: ZoneTick): void {
  const { zone, radius } = tick;
  const wait = armingLeft(zone);
  if (zone.mode !== 'blast') rock(tick, ROLL.widthInRadii * radius, 0, ROLL.turns * (zone.maxT - zone.t));
  else if (wait > 0 && wait < FALL.seconds)
    rock(tick, FALL.widthInRadii * radius, (FALL.height * wait) / FALL.seconds, 8 * wait);
}

/** A light edge above, the dark body, and the faces that catch the light. */
function rock(tick: ZoneTick, width: number, height: number, turn: number): void {
  layer(tick, 'smoke_08', width, height + 0.42 * width, turn)
    .tint(STONE.edge)
    .go();
  layer(tick, 'smoke_08', width, height + 0.36 * width, turn)
    .tint(STONE.body)
    .go();
  layer(tick, 'dirt_01', 0.86 * width, height + 0.4 * width, turn)
    .tint(STONE.faces)
    .unlined()
    .go();
}

function layer(
  { vfx, zone }: ZoneTick,
  sprite: SpriteName,
  width: number,
  height: number,
  turn: number,
): Brush {
  return vfx
    .sprite(sprite, zone.x, zone.y, height)
    .solid()
    .size(width / fitSize(1))
    .turn(turn);
}
