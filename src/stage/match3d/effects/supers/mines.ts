// Embergecko's magma mines: thrown in an arc, they lie as dark stones in a ring of fire. Their cracks brighten
// once they are live, and most of all before a foe who comes near.
import { clamp01, lerp } from '../../../../game/core/numbers';
import { type DuelState, isFoe, type Point, type ZoneEffect } from '../../../../game/sim';
import type { EffectTools } from '../effect-tools';
import { MAGMA_GLOWS, putBoulder } from '../solids/boulder';
import { armingLeft } from '../solids/zone-discs';

const STONE = { radius: 24, turns: 9 } as const;
const THROW = { height: 170, fromHeight: 40 } as const;
const RING = { width: 118, turns: 1.4 } as const;
const FLAME = { size: 84, height: 74, flickers: 11 } as const;

/** From how far away a foe makes it brighter, and how bright it is while it waits. */
const HEAT = { from: 150, live: 0.45 } as const;

const place: Point = { x: 0, y: 0 };

export function magmaMine(vfx: EffectTools, state: DuelState, mine: ZoneEffect, clock: number): void {
  const { x, y, maxT, t, ex } = mine;
  const thrower = state.fighters[mine.o];
  const flown = ex?.lob && thrower ? clamp01((maxT - t) / ex.lob) : 1;
  if (flown < 1) {
    place.x = lerp(thrower?.x ?? x, x, flown);
    place.y = lerp(thrower?.y ?? y, y, flown);
    const height = THROW.height * 4 * flown * (1 - flown) + THROW.fromHeight * (1 - flown);
    putBoulder(vfx.spikes, place, STONE.radius, height, STONE.turns * (1 - flown), MAGMA_GLOWS[0]);
    return;
  }
  vfx
    .sprite('fire_ring', x, y, 3)
    .flat()
    .solid()
    .size(RING.width)
    .turn(RING.turns * clock)
    .go();
  const isLive = armingLeft(mine) <= 0;
  const heat = isLive ? Math.max(HEAT.live, nearnessOfFoes(state, mine)) : 0;
  putBoulder(vfx.spikes, mine, STONE.radius, 0, 0, MAGMA_GLOWS[Math.round(heat * (MAGMA_GLOWS.length - 1))]);
  if (!isLive) return;
  vfx
    .sprite('fire_tongue', x, y, FLAME.height)
    .solid()
    .size(FLAME.size * (1 + 0.1 * Math.sin(FLAME.flickers * clock + x)))
    .turn(0.12 * Math.sin(0.7 * FLAME.flickers * clock + y))
    .go();
}

/** From 0 to 1, where it goes off. */
function nearnessOfFoes(state: DuelState, { x, y, r, o }: ZoneEffect): number {
  let nearness = 0;
  for (const foe of state.fighters) {
    if (!foe.alive || foe.hidden || foe.invisibleT > 0 || !isFoe(state, o, foe)) continue;
    const away = Math.hypot(foe.x - x, foe.y - y) - foe.r - r;
    nearness = Math.max(nearness, clamp01(1 - away / HEAT.from));
  }
  return nearness;
}
