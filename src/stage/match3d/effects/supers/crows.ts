// The wings of summoned crows: pale crescents with a bright edge under the dark birds.
import type { Minion } from '../../../../game/sim';
import type { EffectTools } from '../effect-tools';
import { elementKit } from '../kits';

const WINGS = { width: 165, beat: 0.08, edge: 1.2 } as const;

/** All edges lie under all wings, so that a flock has one outline. */
export function crowWings(vfx: EffectTools, minions: readonly Minion[], clock: number): void {
  const { hot, accent } = elementKit('shadow');
  for (const [scale, tint] of [
    [WINGS.edge, accent],
    [1, hot],
  ] as const)
    for (const { kind, id, x, y, a } of minions) {
      if (kind !== 'crow') continue;
      vfx
        .sprite('slash_02', x, y, 3)
        .flat()
        .solid()
        .away(a, -0.1 * WINGS.width)
        .size(scale * WINGS.width * (1 + WINGS.beat * Math.sin(16 * clock + id)))
        .tint(tint)
        .point(a)
        .go();
    }
}
