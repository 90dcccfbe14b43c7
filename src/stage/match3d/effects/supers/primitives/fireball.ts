// One burst in the middle: a white-hot heart in a ball of fire, out of which smoke rolls and glowing stones fly.
import { TAU } from '../../../../../game/core/numbers';
import { anyAngle, between, plusMinus } from '../../chance';
import { fitSize } from '../../fit/hit-fit';
import type { ColorRole } from '../../kit-tables';
import { colorOf, type Tone } from '../../kits';
import { SHARD_SLOTS } from '../../solids/spike-field';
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
/** Speeds and sizes in shares of the reach. */
const STONES = { count: 8, speed: [2.6, 4], lift: [260, 420], size: [0.1, 0.17], glow: 0.2 } as const;
const CRUST = colorOf(0x4a2a24);

export function fireball(context: CastContext): void {
  const { vfx, x, y, reach, kit } = context;
  const unit = reach / (vfx.sizeFactor * fitSize(1));
  vfx.supers.pop(x, y, kit.mid);
  vfx
    .sprite('circle_01', x, y, 3)
    .flat()
    .life(WAVE.seconds)
    .size(WAVE.size[0] * unit, WAVE.size[1] * unit)
    .tint(kit.hot, kit.mid)
    .go();
  throwStones(context);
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

function throwStones({ vfx, x, y, reach, kit }: CastContext): void {
  const count = vfx.count(STONES.count);
  const first = anyAngle();
  for (let stone = 0; stone < count; stone++) {
    const heading = first + (stone / count) * TAU + plusMinus(0.2);
    const speed = between(...STONES.speed) * reach;
    vfx.spikes.shard('rock', Math.round(SHARD_SLOTS.rock * vfx.countFactor), {
      x: x + 0.5 * reach * Math.cos(heading),
      y: y + 0.5 * reach * Math.sin(heading),
      z: HEIGHT * reach,
      vx: speed * Math.cos(heading),
      vy: speed * Math.sin(heading),
      vz: between(...STONES.lift),
      size: between(...STONES.size) * reach,
      color: CRUST,
      tip: kit.mid,
      glow: STONES.glow,
    });
  }
}

function toneOf(kit: CastContext['kit'], color: ColorRole | number): Tone {
  return typeof color === 'number' ? color : kit[color];
}
