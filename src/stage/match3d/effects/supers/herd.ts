// Sparkhorn's spirit herd: each runner draws a streak of light behind it, and strikes whom it meets with lightning.
import type { Minion, Point } from '../../../../game/sim';
import { placeInHerd } from '../../scene/zones/minions/herd-formation';
import type { EffectTools } from '../effect-tools';
import { flatColor } from '../kits';
import { GOLD, lightningFlash } from './lightning';

const STREAK = { width: 38, long: 4, behind: 88, color: flatColor(0xffd24a), alpha: 0.7 } as const;
const STROKE = { height: 520, slant: 70, width: 11, jitter: 34, seconds: 0.22 } as const;

const place: Point = { x: 0, y: 0 };

export function herdStreaks(vfx: EffectTools, minions: readonly Minion[]): void {
  for (const minion of minions) {
    if (minion.kind !== 'herd') continue;
    placeInHerd(minion, minions, place);
    vfx
      .sprite('circle_05', place.x, place.y, 3)
      .flat()
      .solid()
      .away(minion.a, -STREAK.behind)
      .size(STREAK.width)
      .stretch(STREAK.long)
      .tint(STREAK.color)
      .alpha(STREAK.alpha)
      .point(minion.a)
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
