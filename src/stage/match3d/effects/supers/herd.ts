// Sparkhorn's spirit herd: each runner draws a streak of lightning behind it, and strikes whom it meets with lightning.
import type { Minion, Point } from '../../../../game/sim';
import { placeInHerd } from '../../scene/zones/minions/herd-formation';
import { ACROSS } from '../directions';
import type { EffectTools } from '../effect-tools';
import { flatColor } from '../kits';
import { GOLD, lightningFlash } from './lightning';

const STREAK = { width: 62, long: 2.9, behind: 96, color: flatColor(0xffd24a), alpha: 0.8 } as const;
const SPARK = { size: 112, behind: 78, height: 12, flickers: 14 } as const;
const STROKE = { height: 420, slant: 40, width: 20, jitter: 40, seconds: 0.28 } as const;

const place: Point = { x: 0, y: 0 };

export function herdStreaks(vfx: EffectTools, minions: readonly Minion[], clock: number): void {
  for (const minion of minions) {
    if (minion.kind !== 'herd') continue;
    placeInHerd(minion, minions, place);
    vfx
      .sprite('trace_04', place.x, place.y, 3)
      .flat()
      .solid()
      .away(minion.a, -STREAK.behind)
      .size(STREAK.width)
      .stretch(STREAK.long)
      .tint(STREAK.color)
      .alpha(STREAK.alpha)
      .point(minion.a)
      .go();
    const flipped = Math.floor(SPARK.flickers * clock + minion.id) % 2;
    vfx
      .sprite('storm_bolt', place.x, place.y, SPARK.height)
      .flat()
      .solid()
      .away(minion.a, -SPARK.behind)
      .size(SPARK.size)
      .point(minion.a + ACROSS + flipped * Math.PI)
      .go();
  }
}

/** On the foe that a runner has met: the flash of lightning, and its stroke from the sky. */
export function herdStrike({ vfx, x, y, sender }: Point & { vfx: EffectTools; sender: Point }): void {
  lightningFlash(vfx, { x, y }, Math.atan2(y - sender.y, x - sender.x));
  vfx.boltsAdd
    .span(x + STROKE.slant, y, STROKE.height, x, y, 20)
    .bolt(STROKE.width, STROKE.jitter, GOLD, STROKE.seconds);
}
