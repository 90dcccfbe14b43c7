// Lightning that meets a foe: a flash round it and a zigzag through it, whichever storm super it came from.
import type { Point } from '../../../../game/sim';
import { anyAngle, between } from '../chance';
import { ACROSS } from '../directions';
import type { EffectTools } from '../effect-tools';
import { flatColor } from '../kits';

export const GOLD = 0xffc61a;
const WHITE_HOT = flatColor(0xfffbe0);
/** Four fighters wide. It lies under the foe, who must be seen. */
const FLASH = { seconds: 0.26, from: 230, to: 380, color: flatColor(0xfff27a) } as const;
const ZIGZAG = { seconds: 0.28, from: 200, to: 250, height: 50 } as const;
const SPARKS = 5;

export function lightningFlash(vfx: EffectTools, { x, y }: Point, heading: number): void {
  vfx.supers.pop(x, y, GOLD, 1.3);
  vfx.sprite('star_08', x, y, 4).flat().life(FLASH.seconds).size(FLASH.from, FLASH.to).tint(FLASH.color).go();
  vfx
    .sprite('storm_bolt', x, y, ZIGZAG.height)
    .solid()
    .life(ZIGZAG.seconds)
    .size(ZIGZAG.from, ZIGZAG.to)
    .point(heading + ACROSS)
    .go();
  for (let left = vfx.count(SPARKS); left > 0; left--)
    vfx
      .sprite('spark_05', x, y, 40)
      .life(between(0.3, 0.5))
      .size(26, 8)
      .tint(WHITE_HOT, GOLD)
      .toward(anyAngle(), between(200, 380))
      .rise(between(60, 200), 500)
      .drag(2)
      .tumble(6)
      .go();
}
