// A boulder that breaks where it lands.
import { anyAngle, between } from '../../chance';
import { fitSize } from '../../fit/hit-fit';
import type { CastContext } from '../types';

const BLOW = { flash: 0xfff0cc, dust: 0xc48c62, lit: 0xd0703c, chips: 0x7a3018 } as const;

/** A flash, a crack in the ground, and pieces that fly off. */
export function shatter({ vfx, x, y, reach }: CastContext): void {
  const unit = reach / (vfx.sizeFactor * fitSize(1));
  vfx
    .sprite('ear_crack', x, y, 2)
    .flat()
    .solid()
    .life(1.1)
    .size(1.5 * unit, 2 * unit)
    .tumble()
    .go();
  vfx
    .sprite('star_08', x, y, 40)
    .life(0.2)
    .size(1.2 * unit, 2.4 * unit)
    .tint(BLOW.flash)
    .go();
  vfx
    .sprite('ear_dustring', x, y, 3)
    .flat()
    .solid()
    .life(0.4)
    .size(0.9 * unit, 2 * unit)
    .tint(BLOW.dust)
    .tumble(1)
    .go();
  for (let left = vfx.count(9); left > 0; left--)
    vfx
      .sprite('dirt_01', x, y, 30)
      .solid()
      .life(between(0.45, 0.7))
      .size(between(0.3, 0.5) * unit, 0.16 * unit)
      .tint(BLOW.lit, BLOW.chips)
      .toward(anyAngle(), (between(2.6, 4.4) * reach) / fitSize(1))
      .rise(between(160, 380), 1100)
      .drag(1)
      .tumble(12)
      .go();
}
