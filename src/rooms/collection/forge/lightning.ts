// The two lines of the forge: the bow of a beam, and the jagged path of a bolt.
import { plusMinus } from '../../../game/core/chance';
import { lerp } from '../../../game/core/numbers';

export interface Point {
  x: number;
  y: number;
}

/** Path data. It rises above the higher end by `rise` of the distance across, less `sag` pixels. */
export function bow(from: Point, to: Point, rise: number, sag = 0): string {
  const top = Math.min(from.y, to.y) - rise * Math.abs(to.x - from.x) + sag;
  return `M${from.x} ${from.y}Q${(from.x + to.x) / 2} ${top} ${to.x} ${to.y}`;
}

/** Path data, different at every call. It strays most in its middle. */
export function bolt(from: Point, to: Point, segments: number, reach: number): string {
  const angle = Math.atan2(to.y - from.y, to.x - from.x);
  const corners = Array.from({ length: segments + 1 }, (_, corner) => {
    const share = corner / segments;
    const stray = plusMinus(Math.random, reach) * Math.sin(Math.PI * share);
    return `${lerp(from.x, to.x, share) - Math.sin(angle) * stray} ${lerp(from.y, to.y, share) + Math.cos(angle) * stray}`;
  });
  return `M${corners.join('L')}`;
}
