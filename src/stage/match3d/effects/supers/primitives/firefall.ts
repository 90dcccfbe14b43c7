// Flames that stand up in a circle round one burning ring.
import { TAU } from '../../../../../game/core/numbers';
import { between } from '../../chance';
import { fitSize } from '../../fit/hit-fit';
import type { CastContext } from '../types';

/**
 * The two shares are of the reach: where the flames stand, and how wide each is at first.
 */
const FLAMES = { count: 6, ringShare: 0.85, widthShare: 1.35, seconds: 0.5 } as const;

export function firefall({ vfx, x, y, reach, kit }: CastContext): void {
  // Sizes are divided by both factors, the distance of the flames only by `fitSize(1)`. Mixing
  // them up would part the flames from the ring.
  const unit = reach / (vfx.sizeFactor * fitSize(1));
  vfx.supers.pop(x, y, kit.mid);
  vfx
    .sprite('fire_ring', x, y, 3)
    .flat()
    .solid()
    .life(0.4)
    .size(2.3 * unit, 3.3 * unit)
    .spin(2)
    .go();
  const count = vfx.count(FLAMES.count);
  // Six flames stand 60 degrees apart, each shifted by up to 0.3 radians, about 17 degrees, so
  // they look uneven but never change places.
  for (let flame = 0; flame < count; flame++)
    vfx
      .sprite('fire_tongue', x, y, 0.4 * reach)
      .solid()
      .away((flame / count) * TAU + between(0, 0.3), (FLAMES.ringShare * reach) / fitSize(1))
      .life(FLAMES.seconds * between(0.8, 1.1))
      .size(FLAMES.widthShare * unit, 0.7 * FLAMES.widthShare * unit)
      .turn(between(-0.12, 0.12))
      .rise(between(30, 80))
      .go();
}
