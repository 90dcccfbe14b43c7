// Sparkhorn's spirit herd: each runner draws a thin wave and a bolt behind it, and strikes whom it meets with lightning.
import type { Minion, Point } from '../../../../game/sim';
import { ACROSS } from '../directions';
import type { EffectTools } from '../effect-tools';
import { flatColor } from '../kits';
import { GOLD, lightningFlash } from './lightning';

const WAVE = { width: 116, behind: 46, color: flatColor(0xffe88a) } as const;
const BOLT = { size: 112, behind: 82, flickers: 14 } as const;
const STROKE = { height: 520, slant: 70, width: 11, jitter: 34, seconds: 0.22 } as const;

export function herdWaves(vfx: EffectTools, minions: readonly Minion[], clock: number): void {
  for (const minion of minions) {
    if (minion.kind !== 'herd') continue;
    const { x, y, a } = minion;
    bolt(vfx, minion, clock);
    vfx
      .sprite('slash_03', x, y, 3)
      .flat()
      .solid()
      .away(a, -WAVE.behind)
      .size(WAVE.width)
      .tint(WAVE.color)
      .unlined()
      .point(a)
      .go();
  }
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

/** On the foe that a runner has met: the flash of lightning, and its stroke from the sky. */
export function herdStrike({ vfx, x, y, sender }: Point & { vfx: EffectTools; sender: Point }): void {
  lightningFlash(vfx, { x, y }, Math.atan2(y - sender.y, x - sender.x));
  vfx.boltsAdd
    .span(x + STROKE.slant, y, STROKE.height, x, y, 20)
    .bolt(STROKE.width, STROKE.jitter, GOLD, STROKE.seconds);
}
