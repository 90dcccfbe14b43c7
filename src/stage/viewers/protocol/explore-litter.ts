// What weather leaves on bare rock: dry cracks, pebbles and a few tufts, so that no wide step looks like a blank plate.
import { withOpacity } from '../../../game/core/colour';
import { lerp } from '../../../game/core/numbers';
import type { Spot } from '../../../game/meta/world/field';
import type { Pen } from '../../fx2d/canvas';
import { growTuft } from './explore-bank';
import { paintDryCrack } from './explore-charge';
import { layPebble } from './explore-cliff';
import { isInside } from './explore-outline';

interface Litter {
  pebble: string;
  tuft: string;
  ink: string;
}

/** World units: so much land has one of each. */
const AREA = { crack: 26_000, pebbles: 11_000, tuft: 15_000 };
const PEBBLES = { most: 3, apart: 18, smallest: 4.5, largest: 9 };
const TUFT = { shortest: 17, longest: 27, shade: 0.3 };

/**
 * Cracks, pebbles and tufts are drawn in this order from one `chance`, so reordering the loops
 * changes the whole picture for a given seed. Later kinds also cover earlier ones.
 */
export function strewLitter(pen: Pen, edge: readonly Spot[], litter: Litter, chance: () => number): void {
  const { pebble, tuft, ink } = litter;
  for (const spot of spotsOn(edge, AREA.crack, chance)) paintDryCrack(pen, spot, ink, chance);
  for (const { x, y } of spotsOn(edge, AREA.pebbles, chance)) {
    // Rounding up gives one to three pebbles: a draw of 0.5 makes 1.5, hence two. Only a draw of
    // exactly 0 lays none.
    for (let left = Math.ceil(PEBBLES.most * chance()); left > 0; left--) {
      const aside = () => PEBBLES.apart * lerp(-1, 1, chance());
      const size = lerp(PEBBLES.smallest, PEBBLES.largest, chance());
      // Only the middle of a group is tested against the edge, so a pebble up to 18 aside may land
      // beyond it. `paintMesas` clips to the step before it calls this.
      layPebble(pen, { x: x + aside(), y: y + 0.6 * aside() }, size, pebble);
    }
  }
  for (const { x, y } of spotsOn(edge, AREA.tuft, chance)) {
    const height = lerp(TUFT.shortest, TUFT.longest, chance());
    // The shade goes down first, a little to the lower right, so that the tuft covers all but its
    // rim.
    pen.fillStyle = withOpacity(ink, TUFT.shade);
    growTuft(pen, x + 2.5, y + 1.5, height);
    pen.fillStyle = tuft;
    growTuft(pen, x, y, height);
  }
}

/**
 * The count comes from the box around the edge, and spots outside the edge are then dropped, which
 * keeps the density even for any shape. A box of 520 by 200 draws four spots for cracks. The edge
 * must have corners, as an empty one has no finite box.
 */
function spotsOn(edge: readonly Spot[], area: number, chance: () => number): Spot[] {
  const [across, down] = [edge.map(({ x }) => x), edge.map(({ y }) => y)];
  const [left, right] = [Math.min(...across), Math.max(...across)];
  const [top, bottom] = [Math.min(...down), Math.max(...down)];
  return Array.from({ length: Math.round(((right - left) * (bottom - top)) / area) }, () => ({
    x: lerp(left, right, chance()),
    y: lerp(top, bottom, chance()),
  })).filter((spot) => isInside(edge, spot));
}
