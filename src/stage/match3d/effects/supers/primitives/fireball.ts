// One burst in the middle: a white-hot heart in a ball of fire, out of which smoke rolls.
import { TAU } from '../../../../../game/core/numbers';
import { between } from '../../chance';
import { fitSize } from '../../fit/hit-fit';
import type { ColorRole } from '../../kit-tables';
import type { Tone } from '../../kits';
import { ACCENT, type CastContext, DARK, HOT, MID } from '../types';

interface Shell {
  puffs: number;
  /** Shares of the reach: how far from the middle they begin, and how wide they are at first and at last. */
  away: number;
  size: readonly [number, number];
  color: ColorRole | number;
  endColor: ColorRole | number;
  seconds: number;
  /** How fast they rise and roll outward. */
  rise: number;
  roll: number;
}

/** Lighter than the smoke of the fire kits, which would end as black rags. */
const SOOT = 0x4a3a38;
const ASH = 0x8a7a74;
/** From the outermost, which the others cover. */
const SHELLS: readonly Shell[] = [
  {
    puffs: 7,
    away: 0.5,
    size: [0.8, 1.35],
    color: SOOT,
    endColor: ASH,
    seconds: 0.8,
    rise: 70,
    roll: 60,
  },
  { puffs: 7, away: 0.42, size: [0.95, 1.2], color: MID, endColor: DARK, seconds: 0.55, rise: 50, roll: 50 },
  { puffs: 5, away: 0.2, size: [0.95, 0.9], color: ACCENT, endColor: MID, seconds: 0.42, rise: 45, roll: 20 },
  { puffs: 1, away: 0, size: [1.1, 0.7], color: HOT, endColor: ACCENT, seconds: 0.32, rise: 30, roll: 0 },
];
const WAVE = { seconds: 0.3, size: [1.6, 3.1] } as const;
const HEIGHT = 0.35;

export function fireball({ vfx, x, y, reach, kit }: CastContext): void {
  const unit = reach / (vfx.sizeFactor * fitSize(1));
  vfx.supers.pop(x, y, kit.mid);
  vfx
    .sprite('circle_01', x, y, 3)
    .flat()
    .life(WAVE.seconds)
    .size(WAVE.size[0] * unit, WAVE.size[1] * unit)
    .tint(kit.hot, kit.mid)
    .go();
  for (const { puffs, away, size, color, endColor, seconds, rise, roll } of SHELLS) {
    const count = vfx.count(puffs);
    for (let puff = 0; puff < count; puff++) {
      const angle = ((puff + between(0, 0.5)) / count) * TAU;
      const scale = unit * between(0.85, 1.1);
      vfx
        .sprite('smoke_05', x, y, HEIGHT * reach)
        .solid()
        .away(angle, (away * reach) / fitSize(1))
        .life(seconds * between(0.85, 1.1))
        .size(size[0] * scale, size[1] * scale)
        .tint(toneOf(kit, color), toneOf(kit, endColor))
        .unlined()
        .toward(angle, roll)
        .rise(rise)
        .drag(1.6)
        .tumble(0.6)
        .go();
    }
  }
}

function toneOf(kit: CastContext['kit'], color: ColorRole | number): Tone {
  return typeof color === 'number' ? color : kit[color];
}
