// Embergecko's magma mines: thrown in an arc, they lie as glowing stones in a ring of fire, and flicker once they are live.
import { clamp01, lerp } from '../../../../game/core/numbers';
import type { Fighter, Point, ZoneEffect } from '../../../../game/sim';
import type { EffectTools } from '../effect-tools';
import { MAGMA, putBoulder } from '../solids/boulder';
import { armingLeft } from '../solids/zone-discs';

const STONE = { radius: 24, turns: 9 } as const;
const THROW = { height: 170, fromHeight: 40 } as const;
const RING = { width: 118, turns: 1.4 } as const;
const FLAME = { size: 84, height: 74, flickers: 11 } as const;

const place: Point = { x: 0, y: 0 };

export function magmaMine(
  vfx: EffectTools,
  mine: ZoneEffect,
  thrower: Fighter | undefined,
  clock: number,
): void {
  const { x, y, maxT, t, ex } = mine;
  const flown = ex?.lob && thrower ? clamp01((maxT - t) / ex.lob) : 1;
  if (flown < 1) {
    place.x = lerp(thrower?.x ?? x, x, flown);
    place.y = lerp(thrower?.y ?? y, y, flown);
    const height = THROW.height * 4 * flown * (1 - flown) + THROW.fromHeight * (1 - flown);
    putBoulder(vfx.spikes, place, STONE.radius, height, STONE.turns * (1 - flown), MAGMA);
    return;
  }
  vfx
    .sprite('fire_ring', x, y, 3)
    .flat()
    .solid()
    .size(RING.width)
    .turn(RING.turns * clock)
    .go();
  putBoulder(vfx.spikes, mine, STONE.radius, 0, 0, MAGMA);
  if (armingLeft(mine) > 0) return;
  vfx
    .sprite('fire_tongue', x, y, FLAME.height)
    .solid()
    .size(FLAME.size * (1 + 0.1 * Math.sin(FLAME.flickers * clock + x)))
    .turn(0.12 * Math.sin(0.7 * FLAME.flickers * clock + y))
    .go();
}
