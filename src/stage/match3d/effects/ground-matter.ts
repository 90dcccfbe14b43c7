// What lies loose on the ground: the colours of everything that feet, blows and falls raise from it.
import { mixHex } from '../../kit3d/geometry/colors';
import { type ArenaLook, floorHue } from '../looks';

export interface GroundMatter {
  /** A puff of it as it rises, and as it settles. */
  readonly raised: number;
  readonly settled: number;
  /** What drifts over it. */
  readonly haze: number;
  /** Under and round everything that hurts. */
  readonly shadow: number;
  /** Where it was burnt: earth turns black, snow melts to ice. */
  readonly burnt: number;
  /** Whether fire leaves charred cracks in it. */
  readonly chars: boolean;
}

export const EARTH: GroundMatter = {
  raised: 0xdccfae,
  settled: 0xb9ab8a,
  haze: 0xdcc9a0,
  shadow: 0x120814,
  burnt: 0x000000,
  chars: true,
};
const SNOW: GroundMatter = {
  raised: 0xffffff,
  settled: 0xf0f0ff,
  haze: 0xf4f9ff,
  shadow: 0x173a8c,
  burnt: 0x3b78d0,
  chars: false,
};

/** Earth has the tint of its arena's floor. */
export function groundMatter({ id, floorTint }: Pick<ArenaLook, 'id' | 'floorTint'>): GroundMatter {
  if (floorHue(id).isSnow) return SNOW;
  return {
    ...EARTH,
    raised: mixHex(EARTH.raised, floorTint, 0.6),
    settled: mixHex(EARTH.settled, floorTint, 0.3),
  };
}
