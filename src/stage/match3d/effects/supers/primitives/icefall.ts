// Hail that strikes: one cluster of ice that breaks out and sinks back. Ten may fall side by side, so each is all there is.
import { anyAngle, between, random } from '../../chance';
import type { EffectTools } from '../../effect-tools';
import { fitSize } from '../../fit/hit-fit';
import { besideFighters, groundForIce } from '../../ice-pillars';
import { clearColor, type ElementKit } from '../../kits';
import type { CastContext } from '../types';

const ICE = { widthShare: 0.75, seconds: 0.7, leastRoom: 0.5 } as const;
const SPLINTERS = { count: 5, size: 0.5, seconds: 0.4 } as const;

export function icefall({ vfx, x, y, reach, kit }: CastContext): void {
  const { state } = vfx;
  const unit = reach / (vfx.sizeFactor * fitSize(1));
  vfx.supers.pop(x, y, kit.mid, 0.6);
  splinters(vfx, x, y, kit, unit);
  // On whom it struck the blow itself shows. Ice there would melt with the fighter into one heap.
  if (groundForIce(state, x, y, reach) !== 'open' || besideFighters(state, { x, y }) < ICE.leastRoom) return;
  vfx.ice.add(
    { x, y, size: ICE.widthShare * unit * vfx.sizeFactor, seed: Math.floor(6 * random()) },
    ICE.seconds,
  );
}

function splinters(vfx: EffectTools, x: number, y: number, kit: ElementKit, unit: number): void {
  for (let left = vfx.count(SPLINTERS.count); left > 0; left--)
    vfx
      .sprite('star_06', x, y, 14)
      .solid()
      .life(SPLINTERS.seconds)
      .size(SPLINTERS.size * unit, 0.1 * unit)
      .tint(clearColor(kit.mid), clearColor(kit.dark))
      .alpha(1, 1)
      .toward(anyAngle(), between(120, 260) / fitSize(1))
      .rise(between(120, 220), 700)
      .stretch(1.3)
      .go();
}
