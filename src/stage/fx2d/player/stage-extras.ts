// What an evolved creature adds to its super: a shock ring, and in its last form the rune of its element.
import { sizeTo } from '../engine';
import { during } from './beats';
import { easeOut, fade, IMPACT, progress } from './timing';
import type { SuperContext } from './types';

/** Faint, for the super itself is what counts. */
const RUNE_ALPHA = 0.3;

export function stageExtras({ kit, reach, sprite }: SuperContext, stage: number): (time: number) => void {
  if (stage < 1) return () => {};
  const ring = sprite('shock_ring');
  ring.tint = kit.hot;
  const rune = stage > 1 ? sprite(kit.rune) : undefined;
  if (rune) rune.tint = kit.mid;
  // Behind what the recipe has made.
  rune?.parent?.addChildAt(rune, 0);

  return (time) => {
    const widening = progress(time, IMPACT + 0.1, IMPACT + 0.75);
    sizeTo(ring, reach * 2.6 * easeOut(widening));
    ring.alpha = during(widening, 0.7 * (1 - widening));
    if (!rune) return;
    const turning = progress(time, IMPACT, IMPACT + 1.1);
    sizeTo(rune, reach * 1.7 * (0.6 + 0.4 * easeOut(Math.min(1, 3 * turning))));
    rune.rotation = 1.3 * time;
    rune.alpha = during(turning, Math.min(1, 6 * turning) * RUNE_ALPHA * fade(turning, 0.55, 1));
  };
}
