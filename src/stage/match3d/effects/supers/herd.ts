// Sparkhorn's spirit herd: each runner pushes a thin, glowing wave before it, and leaves a bolt behind.
import type { Minion } from '../../../../game/sim';
import { ACROSS } from '../directions';
import type { EffectTools } from '../effect-tools';
import { flatColor } from '../kits';
import type { Brush } from '../particles/brush';
import type { SpriteName } from '../particles/sprites';

const WAVE = { width: 136, ahead: 12 } as const;
const BOLT = { size: 120, behind: 74, flickers: 14 } as const;
const WHITE_HOT = flatColor(0xb8b49a);
const GOLD = 0xffc61a;

export function herdWaves(vfx: EffectTools, minions: readonly Minion[], clock: number): void {
  for (const minion of minions) {
    if (minion.kind !== 'herd') continue;
    bolt(vfx, minion, clock);
    wave(vfx, 'slash_02', minion).solid().tint(GOLD).unlined().go();
    wave(vfx, 'slash_03', minion).tint(WHITE_HOT).unlined().go();
  }
}

function wave(vfx: EffectTools, sprite: SpriteName, { x, y, a }: Minion): Brush {
  return vfx.sprite(sprite, x, y, 3).flat().away(a, WAVE.ahead).size(WAVE.width).point(a);
}

/** The painted bolt lies across; it flips over as it flickers. */
function bolt(vfx: EffectTools, { id, x, y, a }: Minion, clock: number): void {
  const flipped = Math.floor(BOLT.flickers * clock + id) % 2;
  vfx
    .sprite('storm_bolt', x, y, 3)
    .flat()
    .solid()
    .away(a, -BOLT.behind)
    .size(BOLT.size)
    .point(a + ACROSS + Math.PI * flipped)
    .go();
}
