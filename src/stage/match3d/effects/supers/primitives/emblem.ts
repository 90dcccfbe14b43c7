// A painted shape that springs open on the ground, about three fighters wide, and turns as it breaks up.
import type { ColorRole } from '../../kit-tables';
import { WHITE } from '../../kits';
import type { SpriteName } from '../../particles/sprites';
import type { CastContext } from '../types';

const WIDTH = { from: 180, to: 240 } as const;
const USUAL_SECONDS = 0.6;

export function emblem(
  { vfx, x, y, aim, kit }: CastContext,
  options?: { sprite: SpriteName; seconds?: number; color?: ColorRole; alpha?: number },
): void {
  if (!options) return;
  vfx
    .sprite(options.sprite, x, y, 4)
    .flat()
    .solid()
    .life(options.seconds ?? USUAL_SECONDS)
    .size(WIDTH.from / vfx.sizeFactor, WIDTH.to / vfx.sizeFactor)
    .tint(options.color ? kit[options.color] : WHITE)
    .alpha(options.alpha ?? 1)
    .point(aim)
    .spin(1.5)
    .go();
}
