// Hail that strikes: one cluster of ice that breaks out and sinks back. Ten may fall side by side, so each is all there is.
import { anyAngle, between, random } from '../../chance';
import { fitSize } from '../../fit/hit-fit';
import { groundForIce, ICE_PILLARS, ICE_TONE } from '../../ice-pillars';
import type { CastContext } from '../types';

const ICE = { widthShare: 2.1, seconds: 0.9 } as const;
const SPLINTERS = { count: 5, size: 0.5, seconds: 0.4 } as const;

export function icefall({ vfx, x, y, reach, kit }: CastContext): void {
  const unit = reach / (vfx.sizeFactor * fitSize(1));
  vfx.supers.pop(x, y, kit.mid, 0.6);
  vfx.ring(x, y, 8, (1.15 * reach) / fitSize(1), 0.3, kit.mid, 0.7);
  if (groundForIce(vfx.state, x, y, reach) !== 'open') return;
  vfx
    .sprite('circle_05', x, y, 2)
    .flat()
    .solid()
    .life(ICE.seconds)
    .size(2.2 * unit)
    .tint(vfx.ground.shadow)
    .alpha(0.5)
    .go();
  const { sprite, lean } = ICE_PILLARS[Math.floor(random() * ICE_PILLARS.length)];
  vfx
    .sprite(sprite, x, y, 0)
    .solid()
    .life(ICE.seconds)
    .size(0.6 * ICE.widthShare * unit, ICE.widthShare * unit)
    .tint(ICE_TONE)
    .turn(lean)
    .go();
  for (let left = vfx.count(SPLINTERS.count); left > 0; left--)
    vfx
      .sprite('star_06', x, y, 14)
      .solid()
      .life(SPLINTERS.seconds)
      .size(SPLINTERS.size * unit, 0.1 * unit)
      .tint(kit.mid, kit.dark)
      .alpha(1, 1)
      .toward(anyAngle(), between(120, 260) / fitSize(1))
      .rise(between(120, 220), 700)
      .stretch(1.3)
      .go();
}
