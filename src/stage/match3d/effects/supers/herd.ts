// Sparkhorn's spirit herd: each runner pushes a wave of lightning before it, and leaves a bolt behind.
import type { Minion } from '../../../../game/sim';
import { ACROSS } from '../directions';
import type { EffectTools } from '../effect-tools';
import { flatColor } from '../kits';
import type { Brush } from '../particles/brush';

const WAVE = { width: 132, ahead: 14, edge: 1.18 } as const;
const BOLT = { size: 120, behind: 74, flickers: 14 } as const;
const PALE = flatColor(0xfffbd8);
const GOLD = flatColor(0xffb400);

export function herdWaves(vfx: EffectTools, minions: readonly Minion[], clock: number): void {
  for (const minion of minions) {
    if (minion.kind !== 'herd') continue;
    bolt(vfx, minion, clock);
    wave(vfx, minion, WAVE.edge * WAVE.width)
      .tint(GOLD)
      .go();
    wave(vfx, minion, WAVE.width).tint(PALE).unlined().go();
  }
}

function wave(vfx: EffectTools, { x, y, a }: Minion, width: number): Brush {
  return vfx.sprite('slash_02', x, y, 3).flat().solid().away(a, WAVE.ahead).size(width).point(a);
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
